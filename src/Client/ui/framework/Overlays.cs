using System.Collections;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Windows above a screen, one of each kind at a time. At hand in every file of the client.</summary>
public static class Overlays
{
    public static bool IsWindowOnItsWay => World.Find<Opening>() != null;

    /// <summary>Lays a window that shows itself over the screen: once, however often the button is pressed.</summary>
    public static void OpenWindowOnce(string scene, string tag, Action<UIBaseCtrl>? then = null)
    {
        var name = $"Opening {scene}";
        if (World.Find(name) == null && World.FindByTag(tag) == null)
            new SceneObject(name).Add<Opening>().Begin(UIBaseCtrl.OpenWindowScene(scene, tag, then: then));
    }

    /// <summary>The same for a screen that may be gone before the window is there; it is not called back then.</summary>
    public static void OpenWindowOnce(this UIBaseCtrl from, string scene, string tag, Action<UIBaseCtrl>? then = null) =>
        OpenWindowOnce(
            scene,
            tag,
            window =>
            {
                if (from.Lives())
                    then?.Invoke(window);
            }
        );

    /// <summary>Copies a window's template, unless such a window is open.</summary>
    public static T? OpenOver<T>(string holder, string template)
        where T : UIBaseCtrl
    {
        if (World.Find<T>() != null || Templates.Find(template) is not { } window)
            return null;
        return World.Copy(window, new SceneObject(holder)).Below<T>();
    }

    /// <summary>Stands in the world while a window's scene loads. Nothing can be touched meanwhile, or a second window could open with it.</summary>
    sealed class Opening : Component
    {
        public void Begin(IEnumerator load)
        {
            UISystemDialog.ShowPushDelayUI();
            StartTask(Run(load));
        }

        public override void OnDestroyed() => UISystemDialog.ShowPopDelayUI();

        IEnumerator Run(IEnumerator load)
        {
            try
            {
                yield return load;
            }
            finally
            {
                World.Destroy(Object);
            }
        }
    }
}
