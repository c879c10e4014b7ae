using System.Collections;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Covers the whole screen in one colour while scenes change.</summary>
public abstract class ScreenMaskCtrl : UIBaseCtrl
{
    const float FadeInTime = 0.15f;

    public SceneObject rootWindow;
    public Sprite maskSprite;

    /// <summary>From the first moment it shows until it has faded out. A new scene hides the mask and leaves this as it is.</summary>
    public bool IsVisible { get; private set; }

    /// <summary>Nothing behind it can be seen.</summary>
    public bool IsOpaque => rootWindow.ActiveInHierarchy && maskSprite.Alpha >= 1;

    public void Init() => rootWindow.SetActive(false);

    protected void Cover() => Fade(1, 1, 0, null);

    /// <summary>Ends when the mask covers everything. One that does so already stays as it is.</summary>
    public IEnumerator StartFadeIn(float inTime = FadeInTime)
    {
        Fade(IsOpaque ? 1 : 0, 1, inTime, null);
        yield return Wait.Seconds(inTime);
    }

    /// <summary>Nothing happens when it doesn't show.</summary>
    public void StartFadeOut(float inTime = 0.1f, Curve? inCurve = null)
    {
        if (IsVisible && Fade(1, 0, inTime, inCurve) is { } tween)
            tween.Finished.Set(Uncover);
    }

    void Uncover()
    {
        IsVisible = false;
        Init();
    }

    TweenAlpha? Fade(float from, float to, float time, Curve? curve)
    {
        IsVisible = true;
        rootWindow.SetActive(true);
        maskSprite.Alpha = from;
        var tween = TweenAlpha.Begin(maskSprite.Object, time, to);
        tween.RealTime = false;
        tween.Curve = curve;
        return tween;
    }
}

public sealed class BlackMaskCtrl : ScreenMaskCtrl
{
    public void VisibleBlackMask() => Cover();
}

public sealed class WhiteMaskCtrl : ScreenMaskCtrl
{
    public void VisibleWhiteMask() => Cover();
}
