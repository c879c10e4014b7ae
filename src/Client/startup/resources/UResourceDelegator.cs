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

    /// <summary>In place of an asset's key.</summary>
    public const int INVALID_RESOURCE_KEY = -1;

    public UAssetBundleManager ResourceManager { get; private set; } = null!;

    public override void OnCreated()
    {
        ResourceManager = AddPart<UAssetBundleManager>($"_Instance_{nameof(UAssetBundleManager)}");
        AddPart<UGameAssetCollector>($"_Instance_{nameof(UGameAssetCollector)}");
        AddPart<AEffectGameObjectPool>(AEffectGameObjectPool.ObjectName);
    }

    T AddPart<T>(string name)
        where T : Component, new() => new SceneObject(name, Object).Add<T>();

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

    /// <summary>By the key that <see cref="UBaseResourceManager.GetResourcePathToKey"/> gives.</summary>
    public static object? LoadResource(Type type, int key) => Instance.ResourceManager.LoadResource(type, key);

    /// <summary>The operation of an asset, which the manager advances. Nothing when too many are known already.</summary>
    public static FLoadAssetOperation? LoadAssetOperation(
        string? inAssetBundleName,
        string inAssetName,
        Type type,
        bool isAsync
    ) => Instance.ResourceManager.LoadAssetOperation(inAssetBundleName, inAssetName, type, isAsync);

    public static int FindAssetPathToPackageID(string path) => Instance.ResourceManager.FindAssetPathToPackageID(path);

    /// <summary>Releases this holder's reference; the asset stays while something else uses it.</summary>
    public static void ReleaseResource(Type type, string path) => Resources.GiveBack(type, path);

    public static void ReleaseResource(FAssetInfo asset)
    {
        if (UStatices.GetConvertToAssetType(asset.assetType) is { } type)
            ReleaseResource(type, asset.assetPath);
    }

    /// <summary>Stops holding all assets; those in use stay.</summary>
    public static void ClearResourceManager() => Resources.GiveAllBack();

    /// <summary>Before the game begins anew: all downloaded content goes.</summary>
    public static void Reset()
    {
        UAssetBundleManager.UnloadAllAssetBundles();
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
        var load = World.LoadAdditive(name);
        var isAwaited = true;
        try
        {
            yield return load;
            isAwaited = false;
        }
        finally
        {
            // Whoever asked has gone: the scene would lie over the next screen, and nothing could close it.
            if (isAwaited)
                World.GiveUp(load);
        }
    }
}
