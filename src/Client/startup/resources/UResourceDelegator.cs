using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>
/// Where the game loads its assets and scenes: it prepares what a scene is going to need, and gives back what nobody needs any
/// more. It outlives scenes, and so do the tasks that run on it.
/// </summary>
public sealed partial class UResourceDelegator : Singleton<UResourceDelegator>
{
    /// <summary>Paths below it lead to what the game is installed with.</summary>
    const string Installed = "launcher/resources/";

    public override void OnCreated()
    {
        Object.GetOrAdd<UAssetBundleManager>();
        new SceneObject(AEffectGameObjectPool.ObjectName, Object).Add<AEffectGameObjectPool>();
    }

    /// <summary>What was built from the assets goes with them.</summary>
    public override void OnDestroyed()
    {
        UAnimNotifySystem.Reset();
        URootMotionSystem.Reset();
    }

    public static T? LoadResource<T>(string path)
        where T : class => (T?)LoadResource(typeof(T), path);

    public static object? LoadResource(Type type, string path)
    {
        if (UGameStatices.IsNullString(path))
            return null;
        if (path.StartsWith(Installed, StringComparison.OrdinalIgnoreCase))
            path = path[Installed.Length..];
        return Resources.Load(type, path)
            ?? (UAssetBundleManager.FindPath(path) is { } moved ? Resources.Load(type, moved) : null);
    }

    /// <summary>Releases this holder's reference; the asset stays while something else uses it.</summary>
    public static void ReleaseResource(Type type, string path) => Resources.GiveBack(type, path);

    public static void ReleaseResource(FAssetInfo asset)
    {
        if (assetTypes.TryGetValue(asset.assetType, out var type))
            ReleaseResource(type, asset.assetPath);
    }

    /// <summary>Stops holding all assets; those in use stay.</summary>
    public static void ClearResourceManager() => Resources.GiveAllBack();

    /// <summary>Before the game begins anew: all downloaded content goes.</summary>
    public static void Reset()
    {
        UAssetBundleManager.Clear();
        ReinstanceSingleton();
    }

    /// <summary>What is in use stays.</summary>
    public static Operation UnusedAssets() => Resources.ReleaseUnused();

    public static void GC_Collect()
    {
        GC.Collect();
        GC.WaitForPendingFinalizers();
    }

    public static void LoadSceneLevel(string name) => World.Load(name);

    /// <summary>Lays a scene over the others.</summary>
    public static void LoadSceneAdditiveLevel(string name) => World.LoadAdditive(name);

    public static SceneLoad LoadSceneLevelAsync(string name) => World.LoadAsync(name);

    /// <summary>It is there, or can be fetched.</summary>
    public static bool HasScene(string name) => World.HasScene(name) || IsInBundle(name);

    static bool IsInBundle(string name) =>
        UAssetBundleManager.AssetBundleManifest != null
        && UAssetBundleManager.GetAssetNameToAssetBundleName(name.ToLowerInvariant(), out _);

    /// <summary>Lays a scene over the others, once what holds it is there.</summary>
    public static System.Collections.IEnumerator LoadSceneAdditiveLevelCoroutine(string name)
    {
        yield return null;
        if (IsInBundle(name))
            yield return UAssetBundleManager.LoadSceneOp(name);
        yield return World.LoadAdditive(name);
    }
}
