using System.Collections;
using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Lets a popup spring up a little whenever it is shown: it grows too large and settles.</summary>
public sealed class PopupScaleShowInEffect : Component
{
    const float FadeStep = 0.055f; // a frame

    public Vector3 firstFrom = new(0.95f),
        firstTo = new(1.05f),
        secondFrom = new(1.05f),
        secondTo = Vector3.One;
    public float firstDuration = 0.1f,
        firstStartDelay,
        secondDuration = 0.15f,
        secondStartDelay = 0.1f;
    public TweenMethod firstMethod = TweenMethod.EaseInOut,
        secondMethod = TweenMethod.EaseIn;

    /// <summary>The popup stands hidden in its scene at first.</summary>
    public bool isRootActive;

    public override void OnCreated()
    {
        if (isRootActive)
            Object.SetActive(false);
    }

    public override void OnEnabled()
    {
        // Others would pull at the same scale, and those below would spoil the spring.
        foreach (var tween in Object.AllBelow<TweenScale>())
            World.Destroy(tween);
        // The first comes last: each shows its beginning at once.
        StartSecondEffect();
        StartFirstEffect();
    }

    void StartFirstEffect() => Play(firstFrom, firstTo, firstDuration, firstStartDelay, firstMethod);

    void StartSecondEffect() => Play(secondFrom, secondTo, secondDuration, secondStartDelay, secondMethod);

    /// <summary>Fades the popup's widgets in; its background covers the screen at once.</summary>
    public void StartFadeInEffect()
    {
        List<Widget> fading = [];
        foreach (var widget in Object.AllBelow<Widget>())
            if (widget is Sprite && widget.Object.Tag == UGameStatices.CONST_TAG_UIBackground)
                widget.Resize(1800, 1200);
            else if (widget is Sprite or Label or TextureWidget)
                fading.Add(widget);
        StartTask(FadeIn(fading));
    }

    static IEnumerator FadeIn(List<Widget> widgets)
    {
        for (var alpha = FadeStep; ; alpha += FadeStep)
        {
            foreach (var widget in widgets.Where(widget => widget.Lives()))
                widget.Alpha = Math.Min(alpha, 1);
            if (alpha >= 1)
                yield break;
            yield return null;
        }
    }

    void Play(Vector3 from, Vector3 to, float duration, float delay, TweenMethod method)
    {
        var tween = Object.Add<TweenScale>();
        tween.From = from;
        tween.To = to;
        tween.Duration = duration;
        tween.Delay = delay;
        tween.Method = method;
        tween.Replay();
    }
}
