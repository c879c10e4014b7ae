using System.Collections;
using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Shows its widget for a moment whenever it is switched on.</summary>
public sealed class UIFadeOutAtStart : Component
{
    public override void OnEnabled() => RestartTask(nameof(Fade));

    IEnumerator Fade()
    {
        // This also ends a fade that was under way when it was hidden.
        TweenAlpha.Begin(Object, 0, 1);
        yield return Wait.Seconds(0.2);
        TweenAlpha.Begin(Object, 0.5f, 0);
    }
}

/// <summary>Grows from nothing whenever it is switched on.</summary>
public sealed class UIShowDirection : Component
{
    public override void OnEnabled() => RestartTask(nameof(Grow));

    IEnumerator Grow()
    {
        TweenScale.Begin(Object, 0, Vector3.Zero);
        yield return Wait.Seconds(0.1);
        TweenScale.Begin(Object, 0.3f, Vector3.One).Method = TweenMethod.EaseOut;
    }
}

/// <summary>Lets its window fade in and grow a little whenever it opens.</summary>
public sealed class WindowOpening : Component
{
    const float Seconds = 0.12f,
        FirstScale = 0.96f,
        FirstAlpha = 0.3f;

    public override void OnEnabled()
    {
        // Tutorials mark places in a window as soon as it is there.
        if (Player.isTutorialRunning || Get<Widget>() is not { } window)
            return;
        Transform.LocalScale = new Vector3(FirstScale, FirstScale, 1);
        window.Alpha = FirstAlpha;
        TweenScale.Begin(Object, Seconds, Vector3.One).Method = TweenMethod.EaseOut;
        TweenAlpha.Begin(Object, Seconds, 1);
    }

    public override void OnDisabled()
    {
        Transform.LocalScale = Vector3.One;
        Get<Widget>()?.Alpha = 1;
    }
}
