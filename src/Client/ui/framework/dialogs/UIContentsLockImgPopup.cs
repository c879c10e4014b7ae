using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Shows for a moment, in a picture, what is still locked.</summary>
public sealed class UIContentsLockImgPopup : UIBaseCtrl
{
    const float FadeTime = 0.3f;

    /// <summary>
    /// Who presses something within so many seconds after it has gone by itself means to close it. Nobody can react faster to the
    /// sight of what lies below.
    /// </summary>
    const float ReactionTime = 0.15f;

    public SceneObject root;
    public float showTime = 2; // seconds
    public TextureWidget imgTexture;
    public Label titleLabel,
        descLabel;

    /// <summary>Called once when it closes, whichever way; set after it has opened.</summary>
    public Action? onCloseCallBack;

    public void Init() => root.SetActive(false);

    public void OpenWindow(UTable_ContentsLock row)
    {
        // Whoever waits for the picture before this one goes on.
        CallBack();
        row.SetImgPopup(imgTexture, titleLabel, descLabel);
        RestartTask(nameof(CheckHide));
        if (root?.Below<BlurCamera>() == null)
            SetBlurCamera(root);
    }

    IEnumerator CheckHide()
    {
        root.SetActive(true);
        TweenAlpha.Begin(root, 0, 0);
        TweenAlpha.Begin(root, FadeTime, 1);
        yield return Wait.Seconds(showTime);
        TweenAlpha.Begin(root, FadeTime, 0);
        yield return Wait.Seconds(FadeTime);
        if (root.Below<BlurCamera>() is { } blur)
            World.Destroy(blur.Object);
        // Unseen, it still takes the touches and the back key.
        yield return Wait.Seconds(ReactionTime);
        OnBtnCloseWindow();
    }

    public void OnBtnCloseWindow()
    {
        StopTask(nameof(CheckHide));
        Init();
        CallBack();
    }

    void CallBack()
    {
        var closed = onCloseCallBack;
        onCloseCallBack = null;
        closed?.Invoke();
    }
}
