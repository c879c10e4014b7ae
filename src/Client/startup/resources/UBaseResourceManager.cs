using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Knows every asset that was asked for, by its type and its key.</summary>
public abstract class UBaseResourceManager : Component
{
    Dictionary<Type, UOperationEntity> loadedResourcesOp = [];

    public virtual void Initialize() =>
        loadedResourcesOp = UStatices.AssetTypes.ToDictionary(type => type, type => new UOperationEntity(type));

    /// <summary>Forgets all keys, and stops holding the assets.</summary>
    public virtual void Reset()
    {
        foreach (var entity in loadedResourcesOp.Values)
            entity.Reset();
        Resources.GiveAllBack();
    }

    /// <summary>Nothing for a type that no asset has.</summary>
    public FLoadAssetOperation? LoadAssetOperation(string? inAssetBundleName, string inAssetName, Type type, bool isAsync) =>
        loadedResourcesOp.GetValueOrDefault(type)?.CreateOperation(inAssetBundleName, inAssetName, isAsync);

    /// <summary>The key of an asset, which is not loaded by that; invalid for one that doesn't exist.</summary>
    [Obsolete(Uncalled.SoFar)]
    public int GetResourcePathToKey(Type type, string inPath)
    {
        var path = UAssetBundleManager.FindPath(inPath) ?? inPath;
        return
            UAssetBundleManager.FindAsset(path, out var bundle) && LoadAssetOperation(bundle, path, type, isAsync: false) != null
            ? loadedResourcesOp[type].KeyOf(path)
            : UResourceDelegator.INVALID_RESOURCE_KEY;
    }

    public object? LoadResource(Type type, int key) => loadedResourcesOp.GetValueOrDefault(type)?.LoadResource(key);

    /// <summary>For a manager whose assets come in numbered packages; bundles have names.</summary>
    public virtual int FindAssetPathToPackageID(string path) => UResourceDelegator.INVALID_RESOURCE_KEY;
}
