using System.Collections;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>A short text that fades in, stays and fades out. A new one takes its place at once.</summary>
public sealed class UISlideMessage : Component
{
    const float FadeTime = 0.3f;

    public Label decLabel;

    /// <summary>How long the text stays, in seconds.</summary>
    public float showTime = 1;

    /// <summary>It goes when the game's time stands.</summary>
    public bool isCheckTimeScale;

    public void SetDecMessage(GameText text)
    {
        InitMessage();
        decLabel.Text = text.ToString();
        Object.SetActive(true);
        StartTask(nameof(ShowText));
    }

    /// <summary>Stops the fades; the text stays as it is.</summary>
    public void InitMessage() => StopTask(nameof(ShowText));

    IEnumerator ShowText()
    {
        TweenAlpha.Begin(Object, 0, 0);
        TweenAlpha.Begin(Object, FadeTime, 1);
        yield return Wait.Seconds(FadeTime + showTime);
        TweenAlpha.Begin(Object, FadeTime, 0);
        yield return Wait.Seconds(FadeTime);
        Object.SetActive(false);
    }

    public override void OnFrame()
    {
        if (isCheckTimeScale && Clock.Delta == 0)
            Object.SetActive(false);
    }
}
