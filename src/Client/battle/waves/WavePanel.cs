using System.Collections;
using Kestrin.Engine;

namespace Kestrin.Client.GoAndStop.InGame;

/// <summary>One of the four panels over a wave's battle. Each is a scene that is loaded once and lasts for the whole run.</summary>
public abstract class WavePanel : UIBaseCtrl
{
    /// <summary>The top of the scene, and the part of it that is shown and hidden.</summary>
    public SceneObject rootObject,
        root;

    /// <summary>A camera that only serves to look at the scene by itself.</summary>
    public SceneObject? hideOnlyCam;

    public bool IsShown => this.Lives() && root.ActiveInHierarchy;

    public override void OnCreated() => hideOnlyCam?.SetActive(false);

    public virtual void SetShow(bool isShow) => root.SetActive(isShow);

    /// <summary>Lays the scene over the battle and hands its hidden panel on.</summary>
    public static IEnumerator Load<T>(string scene, Action<T> loaded)
        where T : WavePanel
    {
        yield return UResourceDelegator.LoadSceneAdditiveLevelCoroutine(scene);
        yield return null;
        if (World.Find<T>() is not { } panel)
            yield break;
        loaded(panel);
        panel.SetShow(false);
        World.KeepOverLoads(panel.rootObject);
    }
}
