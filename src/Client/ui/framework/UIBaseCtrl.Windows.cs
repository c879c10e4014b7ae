using Kestrin.Engine;

namespace Kestrin.Client;

public abstract partial class UIBaseCtrl
{
    TaskHandle? openingWindow;

    /// <summary>Lays a window that shows itself over the screen: once, however often the button is pressed.</summary>
    public void OpenWindowOnce(string scene, string tag, Action<UIBaseCtrl>? then = null)
    {
        if (openingWindow is not { IsDone: false } && World.FindByTag(tag) == null && CommonSceneManager.IsHere(scene))
            openingWindow = StartTask(OpenWindowScene(scene, tag, then: then));
    }
}
