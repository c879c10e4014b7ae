using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>
/// One asset of one type. There is one operation for each, which everybody who asks for the asset gets; the asset itself is held by
/// the engine's <see cref="Resources"/>.
/// </summary>
public abstract class FLoadAssetOperation(string fullPathAsset, Type assetType) : FLoadOperation
{
    protected Type AssetType => assetType;

    public string GetAssetName => fullPathAsset;

    /// <summary>Empty for what lies in none.</summary>
    public virtual string GetAssetBundleName => "";

    public virtual bool IsLoadedAsset => Resources.Holds(assetType, fullPathAsset);

    /// <summary>Loads it unless that is done; nothing as long as its bundle isn't there.</summary>
    public virtual object? GetAsset() => Resources.Load(assetType, fullPathAsset);

    public T? GetAsset<T>()
        where T : class => GetAsset() as T;

    /// <summary>Stops holding the asset. The next call loads it again, if nobody else has kept it.</summary>
    public virtual void Clear() => Resources.GiveBack(assetType, fullPathAsset);
}

/// <summary>Done when the bundle is there.</summary>
public class FLoadAssetImmedOperation(string assetbundleName, string fullPathAsset, Type assetType)
    : FLoadAssetOperation(fullPathAsset, assetType)
{
    public override string GetAssetBundleName => assetbundleName;

    public override bool IsDone => UAssetBundleManager.IsSettled(assetbundleName);
}

/// <summary>Also reads the asset before it is done, which is not before the next frame.</summary>
public class FLoadAssetAsyncOperation(string assetbundleName, string fullPathAsset, Type assetType)
    : FLoadAssetImmedOperation(assetbundleName, fullPathAsset, assetType)
{
    AssetLoad? request;

    FLoadAssetBundle? LoadedBundle => UAssetBundleManager.GetLoadedAssetBundle(GetAssetBundleName, out _);

    /// <summary>Without its bundle there is nothing to wait for.</summary>
    public override bool IsDone => request?.IsDone ?? (base.IsDone && LoadedBundle == null);

    public override bool IsLoadedAsset => request?.Asset != null;

    public override bool Update()
    {
        // Somebody asks anew, and the asset has left with its bundle.
        if (request?.Asset is EngineObject asset && !asset.Lives())
            request = null;
        if (request != null)
            return false;
        request = LoadedBundle?.assetbundle.LoadAsync(AssetType, GetAssetName);
        return !IsDone && request == null;
    }

    public override object? GetAsset() => request?.Asset;

    public override void Clear()
    {
        request = null;
        base.Clear();
    }
}

/// <summary>Makes the manifest in this bundle the one that counts.</summary>
public sealed class FAssetBundleManifestOperation(string assetbundleName)
    : FLoadAssetAsyncOperation(assetbundleName, BundleManifest.AssetName, typeof(BundleManifest))
{
    bool hasEnded;

    public override bool IsDone => hasEnded;

    public override bool Update()
    {
        base.Update();
        hasEnded = base.IsDone;
        if (hasEnded)
            UAssetBundleManager.AssetBundleManifest = GetAsset<BundleManifest>();
        return !hasEnded;
    }
}

/// <summary>For a game that runs without downloads: every asset is at hand.</summary>
public sealed class FLoadAssetSimulationOperation(string fullPathAsset, Type assetType)
    : FLoadAssetOperation(fullPathAsset, assetType)
{
    public override bool IsDone => true;
}
