using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>The one chat, below the dialogs' camera.</summary>
public sealed partial class UIChattingManager : UIBaseCtrl
{
    static UIChattingManager? current;

    public static UIChattingManager? instance => current.Alive();

    public SceneObject? chattingWindow;

    public override void OnCreated() => current = this;

    public void OpenChattingWindow() => chattingWindow.Alive()?.SetActive(true);
}
