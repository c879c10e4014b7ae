using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>An asset that is being loaded from a bundle. Tasks can wait for it.</summary>
/// <param name="bundle">Nothing when there is nothing to wait for.</param>
public abstract class FLoadOperation(string? bundle) : IKeepWaiting
{
    /// <summary>Also when the bundle can't be had.</summary>
    public bool IsDone => bundle == null || UAssetBundleManager.IsSettled(bundle);

    public bool KeepWaiting => !IsDone;
}

public sealed class FLoadAssetOperation(string? bundle, string path, Type type) : FLoadOperation(bundle)
{
    /// <summary>Nothing as long as it isn't there.</summary>
    public object? GetAsset() => IsDone ? Resources.Load(type, path) : null;

    public T? GetAsset<T>()
        where T : class => GetAsset() as T;
}

public sealed class FLoadSceneOperation(string bundle, string scene) : FLoadOperation(bundle)
{
    public void LoadLevel() => World.Load(scene);

    public void LoadLevelAdditive() => World.LoadAdditive(scene);
}
