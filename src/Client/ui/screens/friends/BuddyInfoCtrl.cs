using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>The profile of the friend who is visited.</summary>
public sealed partial class BuddyInfoCtrl : UIBaseCtrl
{
    public SceneObject? rootWindow;

    public bool isOpend => rootWindow.Lives() && rootWindow.ActiveSelf;

    public void OpenWindow() => rootWindow.Alive()?.SetActive(true);

    public void CloseWindow() => rootWindow.Alive()?.SetActive(false);
}
