namespace Kestrin.Client;

/// <summary>The load operations of one kind of asset. Each has a number, its key, which stays until the game begins anew.</summary>
public sealed class UOperationEntity(Type resourceType)
{
    /// <summary>So many assets of a kind can be known at once; there are no operations for further ones.</summary>
    public const int CONST_MAX_KEY = 8192;

    readonly Dictionary<string, int> pathToKey = [];
    readonly List<FLoadAssetOperation> keyToOperations = [];

    /// <summary>The one that exists, or a new one. Whoever asks first decides whether the asset is read beside the frames.</summary>
    /// <param name="inAssetBundleName">Nothing for an asset that needs no bundle.</param>
    public FLoadAssetOperation? CreateOperation(string? inAssetBundleName, string inAssetName, bool isAsync)
    {
        if (UGameStatices.IsNullString(inAssetName))
            return null;
        var path = inAssetName.ToLowerInvariant();
        if (pathToKey.TryGetValue(path, out var key))
            return keyToOperations[key];
        if (keyToOperations.Count == CONST_MAX_KEY)
            return null;
        pathToKey.Add(path, keyToOperations.Count);
        FLoadAssetOperation made =
            inAssetBundleName == null ? new FLoadAssetSimulationOperation(path, resourceType)
            : isAsync ? new FLoadAssetAsyncOperation(inAssetBundleName, path, resourceType)
            : new FLoadAssetImmedOperation(inAssetBundleName, path, resourceType);
        keyToOperations.Add(made);
        return made;
    }

    public int KeyOf(string path) =>
        pathToKey.GetValueOrDefault(path.ToLowerInvariant(), UResourceDelegator.INVALID_RESOURCE_KEY);

    /// <summary>Nothing for a number that was never given out.</summary>
    public object? LoadResource(int key) => keyToOperations.ElementAtOrDefault(key)?.GetAsset();

    public void Reset()
    {
        pathToKey.Clear();
        keyToOperations.Clear();
    }
}
