using System.Numerics;
using Kestrin.Client.Battle;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>The wait indicator, shown while the game waits for the server or loads a hero.</summary>
public sealed partial class UISystemDialog : IEndsWithSession
{
    /// <summary>An indicator that was never hidden hides itself after this many seconds of real time.</summary>
    public const float DELAY_UI_TIMEOUT_SEC = 30;

    /// <summary>It takes the touches at once, and is seen after this many seconds: most answers come sooner, and it would only flash.</summary>
    const double SeenAfter = 0.3;

    /// <summary>Below the middle of the screen. In a battle the heroes stand there, and at its end their leader's face.</summary>
    const float BelowHeroes = -290;

    public Sprite delayUI;

    /// <summary>Takes the touches of the whole screen.</summary>
    public SceneObject delayCover;

    /// <summary>What is seen of it.</summary>
    public Sprite waitSign;

    int addDelayUICount;
    double delayUIShowTime; // since when it shows

    public static bool IsWaitIndicatorShown => instance?.delayUI.Object.ActiveSelf == true;

    /// <summary>Shows or hides the indicator. It stays as long as others have pushed it, or a request needs it.</summary>
    public static void ShowDelayUI(bool isActive) => instance?.ShowWaitIndicator(isActive);

    public static void ShowPushDelayUI()
    {
        if (instance == null)
            return;
        instance.addDelayUICount++;
        instance.ShowWaitIndicator(true);
    }

    public static void ShowPopDelayUI()
    {
        if (instance == null)
            return;
        instance.addDelayUICount = Math.Max(0, instance.addDelayUICount - 1);
        instance.ShowWaitIndicator(false);
    }

    /// <summary>No answer of the ended session will come, so nothing waits for one, and no question about it is asked again.</summary>
    public void EndSession()
    {
        postponed.Clear();
        if (open is { MustBeAnswered: true })
            Answer(false, null);
        HideWaitIndicator();
    }

    void ShowWaitIndicator(bool on)
    {
        if (!on && UGameProtocol.Existing?.NeedsIndicator == true)
        {
            // The next request has the indicator's whole time.
            delayUIShowTime = Clock.SinceStart;
            on = true;
        }
        on |= addDelayUICount > 0;
        SetCover();
        if (delayUI.Object.ActiveSelf == on)
            return;
        delayUI.Alpha = 0;
        waitSign.Transform.LocalPosition = new Vector3(0, UGameplayInfo.instance.Lives() ? BelowHeroes : 0, 0);
        delayUI.Object.SetActive(on);
        delayUIShowTime = Clock.SinceStart;
    }

    /// <summary>The press that ends a series counts also while an answer is on its way.</summary>
    void SetCover() => delayCover.SetActive(addDelayUICount > 0 || UGameProtocol.Existing?.IsInSeries != true);

    void StepWaitIndicator()
    {
        if (!IsWaitIndicatorShown)
            return;
        SetCover();
        var shownFor = Clock.SinceStart - delayUIShowTime;
        if (shownFor >= SeenAfter)
            delayUI.Alpha = 1;
        if (shownFor >= DELAY_UI_TIMEOUT_SEC)
            HideWaitIndicator();
    }

    void HideWaitIndicator()
    {
        addDelayUICount = 0;
        delayUI.Object.SetActive(false);
    }
}
