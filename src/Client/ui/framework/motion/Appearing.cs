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
