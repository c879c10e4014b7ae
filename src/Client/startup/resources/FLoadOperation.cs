using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Something that is being loaded out of a bundle. Tasks can wait for it.</summary>
public abstract class FLoadOperation : IKeepWaiting
{
    /// <summary>Also when the bundle can't be had.</summary>
    public abstract bool IsDone { get; }

    public bool KeepWaiting => !IsDone;

    /// <summary>Takes the next step. The manager calls it once a frame as long as the answer is true.</summary>
    public virtual bool Update() => false;
}

/// <summary>Done when no bundle is on its way any more.</summary>
public sealed class FAllLoadAssetBundleOperation : FLoadOperation
{
    public override bool IsDone => UAssetBundleManager.IsIdle;
}

/// <summary>Brings the bundle of a scene. The scene itself is loaded by whoever has waited.</summary>
public abstract class FLoadSceneOperation(string sceneName) : FLoadOperation
{
    protected string SceneName => sceneName;

    public virtual void LoadLevel() => World.Load(sceneName);

    /// <summary>Lays it over the others.</summary>
    public virtual void LoadLevelAdditive() => World.LoadAdditive(sceneName);
}

public class FLoadSceneImmedOperation(string assetBundleName, string sceneName) : FLoadSceneOperation(sceneName)
{
    public override bool IsDone => UAssetBundleManager.IsSettled(assetBundleName);

    public override bool Update() => !IsDone;
}

/// <summary>Reads the scene beside the frames, and is done when the scene is there.</summary>
public sealed class FLoadSceneAsyncOperation(string assetBundleName, string sceneName)
    : FLoadSceneImmedOperation(assetBundleName, sceneName)
{
    SceneLoad? request;

    /// <summary>The scene can be asked for now.</summary>
    public bool HasBundle => base.IsDone;

    public override bool IsDone => request is { IsDone: true };

    public override bool Update() => request == null && !HasBundle;

    public override void LoadLevel() => request = World.LoadAsync(SceneName);

    public override void LoadLevelAdditive() => request = World.LoadAsync(SceneName, additive: true);
}

/// <summary>For a game that runs without downloads: every scene is at hand.</summary>
public sealed class FLoadSceneSimulationOperation(string sceneName) : FLoadSceneOperation(sceneName)
{
    public override bool IsDone => true;
}
