using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>The sign that the game waits for the server or loads a hero.</summary>
public sealed partial class UISystemDialog : IEndsWithSession
{
    /// <summary>A sign that nobody took away again goes by itself, in seconds of true time.</summary>
    public const float DELAY_UI_TIMEOUT_SEC = 30;

    public Sprite delayUI;

    int addDelayUICount;
    double delayUIShowTime; // since when it shows

    public static bool IsWaitIndicatorShown => instance?.delayUI.Object.ActiveSelf == true;

    /// <summary>For requests. Stays as long as others have pushed it.</summary>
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

    /// <summary>Nobody waits for its answers any more.</summary>
    public void EndSession()
    {
        addDelayUICount = 0;
        ShowWaitIndicator(false);
    }

    void ShowWaitIndicator(bool on)
    {
        on |= addDelayUICount > 0;
        if (delayUI.Object.ActiveSelf == on)
            return;
        delayUI.Object.SetActive(on);
        delayUIShowTime = Clock.SinceStart;
    }

    public override void OnFrame()
    {
        if (!IsWaitIndicatorShown || Clock.SinceStart - delayUIShowTime < DELAY_UI_TIMEOUT_SEC)
            return;
        addDelayUICount = 0;
        ShowWaitIndicator(false);
    }
}
