using System.Diagnostics.CodeAnalysis;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>
/// Loads bundles, with those that they need: the resident ones at the start, "streaming-" ones when something in them is asked for.
/// Streaming bundles are counted, and go with everything that was loaded from them when nobody holds them any more. What lies on
/// the device is also found without asking here; see <see cref="Resources.Seeks"/>.
/// </summary>
public sealed partial class UAssetBundleManager : UBaseResourceManager
{
    sealed class Download
    {
        public Transfer? Transfer;
        public int Failures;
        public double Next; // when it is tried again
    }

    /// <summary>Seconds between the tries of a download; after the last one it has failed.</summary>
    static readonly double[] pauses = [0.2, 1, 3];

    /// <summary>How long the game may stand still for a bundle that is missing in the midst of things.</summary>
    static readonly TimeSpan longestHalt = TimeSpan.FromSeconds(3);

    static readonly Dictionary<string, FLoadAssetBundle> loadedAssetBundles = [];
    public static IEnumerable<string> LoadedNames => loadedAssetBundles.Keys;
    static readonly Dictionary<string, Download> downloadingRequests = [];
    static readonly Dictionary<string, string> downloadingErrors = [];

    static readonly List<FLoadOperation> InProgressOperations = [];

    /// <summary>Bundles by what lies in them.</summary>
    static readonly Dictionary<string, string> assetNameToBundleNames = [];

    /// <summary>By the bare name of an asset: the path of the first that has it.</summary>
    static readonly Dictionary<string, string> assetNameToAssetPaths = [];

    static string[] bundleNames = [];

    /// <summary>None before the launcher has ended, and when the game runs without one: all assets are at hand then.</summary>
    public static BundleManifest? AssetBundleManifest { get; internal set; }

    /// <summary>What could not be loaded.</summary>
    public static IReadOnlyDictionary<string, string> DownloadingErrors => downloadingErrors;

    /// <summary>No bundle is on its way: each is there, or has failed for good.</summary>
    public static bool IsIdle => downloadingRequests.Count == 0;

    // --- the start, in this order ---

    /// <summary>Reads the manifest that the launcher has put on the device. Without a sound one there is none afterwards.</summary>
    public static FAssetBundleManifestOperation InitializeManifest()
    {
        _ = UResourceDelegator.Instance; // its manager advances the operation
        var name = UStatices.GetPlatformName;
        if (loadedAssetBundles.Remove(name, out var old))
            old.assetbundle.Unload(withObjects: false);
        if (UStatices.ReadLocalFile(name) is { } file && Bundle.Load(file, name) is { } bundle)
            loadedAssetBundles[name] = new(bundle);
        var operation = new FAssetBundleManifestOperation(name);
        InProgressOperations.Add(operation);
        return operation;
    }

    public static void InitializeAssetBundles()
    {
        if (AssetBundleManifest == null)
        {
            Log.Error("InitializeAssetTree() - Manifest == null");
            return;
        }
        bundleNames = AssetBundleManifest.Names;
        if (bundleNames.Length == 0)
            Log.Error("InitializeAssetTree() - bundleNames Count == 0");
    }

    /// <summary>Begins to load the resident bundles of the chosen languages.</summary>
    public static FAllLoadAssetBundleOperation LoadAllAssetBundles()
    {
        downloadingErrors.Clear();
        var texts = ULanguageSetting.CurrentLanguage;
        var voices = $"{UClientGameDataUtil.clientData.gameVoice}";
        foreach (var name in bundleNames)
            if (
                !UStatices.IsStreamingAssetBundle(name)
                && (
                    !UStatices.IsLocalizeAssetBundle(name)
                    || UStatices.IsCurrentLanguageAssetBundle(texts, name)
                    || UStatices.IsCurrentVoiceAssetBundle(voices, name)
                )
            )
                Start(name);
        return new();
    }

    /// <summary>From here on assets and scenes are found, and loaded when they are needed.</summary>
    public static void InitializeAssetHierarchy(UAssetHierarchy.FAssetHierarchyInfo info)
    {
        assetNameToBundleNames.Clear();
        assetNameToAssetPaths.Clear();
        foreach (var (bundle, assets) in info.dicAssetHierarchy)
        {
            if (FindAssetBundleKey(bundle) < 0)
                continue;
            foreach (var path in assets)
                if (assetNameToBundleNames.TryAdd(path, bundle))
                    assetNameToAssetPaths.TryAdd(NameOf(path), path);
        }
        Resources.Seeks = Bring;
    }

    public override void OnCreated() => Initialize();

    /// <summary>Forgets everything, when the game begins anew.</summary>
    public override void Reset()
    {
        Resources.Seeks = null;
        foreach (var download in downloadingRequests.Values)
            download.Transfer?.Dispose();
        foreach (var bundle in loadedAssetBundles.Values)
            bundle.assetbundle.Unload(withObjects: true);
        AssetBundleManifest = null;
        bundleNames = [];
        InProgressOperations.Clear();
        downloadingRequests.Clear();
        loadedAssetBundles.Clear();
        downloadingErrors.Clear();
        assetNameToBundleNames.Clear();
        assetNameToAssetPaths.Clear();
        base.Reset();
    }

    public override void OnDestroyed() => Reset();

    static string NameOf(string path) => path[(path.LastIndexOf('/') + 1)..];

    static string[] NeedsOf(string bundle) => AssetBundleManifest?.NeedsOf(bundle) ?? [];

    // --- loading ---

    /// <summary>Holds the bundle once more, and what it needs.</summary>
    public static void LoadAssetBundle(string name) => Load(name, []);

    /// <param name="seen">Dependencies may form a cycle.</param>
    static void Load(string name, HashSet<string> seen)
    {
        if (AssetBundleManifest == null || !seen.Add(name))
            return;
        Start(name);
        foreach (var needed in NeedsOf(name))
            Load(needed, seen);
    }

    static void Start(string name)
    {
        if (loadedAssetBundles.TryGetValue(name, out var loaded))
            loaded.referenceCount++;
        else if (UStatices.IsEncryptAssetBundle(name))
            Decipher(name);
        else if (downloadingRequests.TryAdd(name, new Download()))
            downloadingErrors.Remove(name);
    }

    /// <summary>The launcher has put the file there. One that can't be read is deleted, so that the next start fetches it.</summary>
    static void Decipher(string name)
    {
        var file = UStatices.GetLocalDiskAssetBundleName(name);
        if (UStatices.ReadLocalFile(file) is not { } content)
            downloadingErrors[name] = "its file is missing";
        else if (
            UBase64.DescryptBase64(
                System.Text.Encoding.ASCII.GetString(content),
                KestrinUtil.GetBundleKey(),
                KestrinUtil.GetBundleIV()
            )
                is { } plain
            && Bundle.Load(plain, name) is { } bundle
        )
            loadedAssetBundles[name] = new(bundle);
        else
        {
            UStatices.DeleteLocalFile(file);
            downloadingErrors[name] = "its file is damaged";
        }
    }

    public override void OnFrame()
    {
        if (downloadingRequests.Count > 0)
            StepDownloads();
        InProgressOperations.RemoveAll(operation => !operation.Update());
    }

    static void StepDownloads()
    {
        foreach (var (name, download) in downloadingRequests.ToArray())
        {
            if (download.Transfer == null && Clock.SinceStart >= download.Next)
                download.Transfer = Transfer.GetCached(GetVersionURL + name, GetAssetBundleManifestHash(name));
            if (download.Transfer is not { IsDone: true } transfer)
                continue;
            download.Transfer = null;
            transfer.Dispose();
            if (transfer.Error == null && transfer.Bundle is { } bundle)
                loadedAssetBundles[name] = new(bundle);
            else if (download.Failures < pauses.Length)
            {
                download.Next = Clock.SinceStart + pauses[download.Failures++];
                continue;
            }
            else
            {
                downloadingErrors[name] = transfer.Error ?? "it is no bundle";
                Log.Error($"The bundle {name} can't be had: {downloadingErrors[name]}");
            }
            downloadingRequests.Remove(name);
        }
    }

    /// <summary>Loads the streaming bundle with this asset at once. When it can't be had, it is on its way.</summary>
    static bool Bring(string path)
    {
        if (!assetNameToBundleNames.TryGetValue(path, out var name) || loadedAssetBundles.ContainsKey(name))
            return false;
        var address = GetVersionURL + name;
        var hash = GetAssetBundleManifestHash(name);
        if (!IsAtHand(name, address, hash) || Bundle.Load(DownloadCache.Open(address, hash)!, name) is not { } bundle)
        {
            Log.Warn($"{path} is not on the device yet");
            LoadAssetBundle(name);
            return false;
        }
        if (downloadingRequests.Remove(name, out var download))
            download.Transfer?.Dispose();
        DownloadCache.MarkUsed(address, hash);
        loadedAssetBundles[name] = new(bundle);
        return true;
    }

    /// <summary>
    /// What is damaged or lost on the device is fetched while the game stands still: without it the place or figure that is being
    /// built would be missing. What has failed, or is on its way already, holds nobody up.
    /// </summary>
    static bool IsAtHand(string name, string address, Hash128 hash)
    {
        if (DownloadCache.HoldsSound(address, hash))
            return true;
        if (UStatices.IsEncryptAssetBundle(name) || downloadingRequests.ContainsKey(name) || downloadingErrors.ContainsKey(name))
            return false;
        using var transfer = Transfer.GetCached(address, hash);
        transfer.Await(longestHalt);
        return transfer is { IsDone: true, Error: null };
    }

    /// <summary>Nothing until the bundle is loaded with all that it needs.</summary>
    /// <param name="error">Why it can't be had; empty while there is hope.</param>
    public static FLoadAssetBundle? GetLoadedAssetBundle(string name, out string error)
    {
        error = downloadingErrors.GetValueOrDefault(name, "");
        return NeedsOf(name).All(loadedAssetBundles.ContainsKey) ? loadedAssetBundles.GetValueOrDefault(name) : null;
    }

    /// <summary>The load has either succeeded or failed for good.</summary>
    internal static bool IsSettled(string name) =>
        !downloadingRequests.ContainsKey(name) && !NeedsOf(name).Any(downloadingRequests.ContainsKey);

    // --- assets and scenes ---

    public static bool GetAssetNameToAssetBundleName(string path, [NotNullWhen(true)] out string? bundle) =>
        assetNameToBundleNames.TryGetValue(path, out bundle);

    /// <summary>By the asset's bare name, wherever it lies.</summary>
    [Obsolete(Uncalled.SoFar)]
    public static bool GetOnlyAssetNameToAssetBundleName(string name, [NotNullWhen(true)] out string? bundle)
    {
        bundle = null;
        return GetAssetNameToAssetPath(name, out var path) && GetAssetNameToAssetBundleName(path, out bundle);
    }

    /// <summary>Where the first asset of this bare name lies.</summary>
    public static bool GetAssetNameToAssetPath(string name, [NotNullWhen(true)] out string? path) =>
        assetNameToAssetPaths.TryGetValue(name, out path);

    /// <summary>The bundle's place in the manifest, or -1.</summary>
    public static int FindAssetBundleKey(string name) => Array.IndexOf(bundleNames, name);

    /// <summary>All zero for an unknown bundle.</summary>
    public static Hash128 GetAssetBundleManifestHash(string name) => AssetBundleManifest?.HashOf(name) ?? default;

    /// <summary>Loads what holds the asset; nothing for an unknown one. A path that has moved is found by the asset's name.</summary>
    /// <param name="isAsync">The asset itself is read before the operation is done, too.</param>
    public static FLoadAssetOperation? LoadAssetOp(string inPath, Type type, bool isAsync = false) =>
        LoadAssetOpOnly(FindPath(inPath) ?? inPath, type, isAsync);

    /// <summary>Begins to load an asset that a table or an animation set names.</summary>
    public static FLoadAssetOperation? LoadAssetOp(FAssetInfo asset) =>
        UStatices.GetConvertToAssetType(asset.assetType) is { } type ? LoadAssetOp(asset.assetPath, type) : null;

    /// <summary>As <see cref="LoadAssetOp(string, Type, bool)"/>, but only by the very path.</summary>
    public static FLoadAssetOperation? LoadAssetOpOnly(string inPath, Type type, bool isAsync = false)
    {
        var path = inPath.ToLowerInvariant();
        if (!FindAsset(path, out var bundle))
        {
            Log.Error($"LoadAssetOp() - not found AssetBundle to Asset: {path}");
            return null;
        }
        if (UResourceDelegator.LoadAssetOperation(bundle, path, type, isAsync) is not { } operation)
            return null;
        Begin(bundle, operation);
        return operation;
    }

    /// <summary>False for an unknown asset. What the game is installed with is there, but lies in no bundle.</summary>
    internal static bool FindAsset(string path, out string? bundle) =>
        GetAssetNameToAssetBundleName(path, out bundle) || AssetBundleManifest == null || Resources.Files(path).Any();

    static void Begin(string? bundle, FLoadOperation operation)
    {
        if (bundle != null && GetLoadedAssetBundle(bundle, out _) == null)
            LoadAssetBundle(bundle);
        if (operation.Update())
            InProgressOperations.Add(operation);
    }

    /// <summary>The path under which the asset is known now.</summary>
    internal static string? FindPath(string inPath)
    {
        var path = inPath.ToLowerInvariant();
        if (assetNameToBundleNames.ContainsKey(path))
            return path;
        if (!GetAssetNameToAssetPath(NameOf(path), out var moved))
            return null;
        Log.Warn($"{inPath} now lies at {moved}");
        return moved;
    }

    /// <summary>Nothing for an unknown scene, and for one that is always at hand.</summary>
    /// <param name="isAsync">The operation also reads the scene, beside the frames.</param>
    public static FLoadSceneOperation? LoadSceneOp(string sceneName, bool isAsync = false)
    {
        var scene = sceneName.ToLowerInvariant();
        if (AssetBundleManifest == null)
            return new FLoadSceneSimulationOperation(scene);
        if (!GetAssetNameToAssetBundleName(scene, out var bundle))
        {
            Log.Error($"LoadAssetOp() - not found AssetBundle to Scene: {sceneName}");
            return null;
        }
        if (!UStatices.IsStreamingAssetBundle(bundle))
            return null;
        var operation = isAsync ? new FLoadSceneAsyncOperation(bundle, scene) : new FLoadSceneImmedOperation(bundle, scene);
        Begin(bundle, operation);
        return operation;
    }

    // --- giving back; resident bundles stay ---

    public static void UnloadAssetBundle(string name)
    {
        if (!loadedAssetBundles.ContainsKey(name))
            return;
        Release(name);
        foreach (var needed in NeedsOf(name))
            Release(needed);
    }

    public static void UnloadAssetBundleForAssetName(string path)
    {
        if (assetNameToBundleNames.TryGetValue(path.ToLowerInvariant(), out var bundle))
            UnloadAssetBundle(bundle);
    }

    static void Release(string name)
    {
        if (
            !UStatices.IsStreamingAssetBundle(name)
            || !loadedAssetBundles.TryGetValue(name, out var bundle)
            || --bundle.referenceCount > 0
        )
            return;
        loadedAssetBundles.Remove(name);
        bundle.assetbundle.Unload(withObjects: true);
    }

    /// <summary>All streaming bundles, whoever holds them.</summary>
    public static void UnloadAllAssetBundles() => UnloadAll(_ => false);

    static void UnloadAll(Func<string, bool> isKept)
    {
        foreach (var (name, bundle) in loadedAssetBundles.ToArray())
        {
            if (isKept(name))
                continue;
            bundle.referenceCount = 1;
            Release(name);
        }
    }

    /// <summary>Between scenes: all streaming bundles but those of the menus' scenes and of the heroes in the present team.</summary>
    public static void UnloadAssetBundleForStreaming()
    {
        var kept = UResourceDelegator
            .CurrentTeamVisuals()
            .Select(visual => assetNameToBundleNames.GetValueOrDefault(visual.unit_prefeb.ToLowerInvariant()))
            .OfType<string>()
            .ToHashSet();
        foreach (var name in kept.ToArray())
            kept.UnionWith(NeedsOf(name));
        UnloadAll(name =>
            kept.Contains(name)
            || UStatices.IsStreamingOutGameSceneResAssetBundle(name)
            || UStatices.IsStreamingOutGameSceneAssetBundle(name)
        );
    }
}

/// <summary>A loaded bundle, and how many hold it.</summary>
public sealed class FLoadAssetBundle(Bundle bundle)
{
    public readonly Bundle assetbundle = bundle;
    internal int referenceCount = 1;
}
