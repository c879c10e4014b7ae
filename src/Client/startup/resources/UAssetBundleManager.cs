using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>
/// Loads bundles, with those that they need: the resident ones at the start, "streaming-" ones when something in them is asked for.
/// Streaming bundles are counted, and go with everything that was loaded from them when nobody holds them any more. What lies on
/// the device is also found without asking here; see <see cref="Resources.Seeks"/>.
/// </summary>
public sealed partial class UAssetBundleManager : Component
{
    public sealed class FLoadAssetBundle(Bundle bundle)
    {
        public readonly Bundle assetbundle = bundle;
        internal int referenceCount = 1;
    }

    sealed class Download
    {
        public Transfer? Transfer;
        public int Failures;
        public double Next; // when it is tried again
    }

    /// <summary>Seconds between the tries of a download; after the last one it has failed.</summary>
    static readonly double[] pauses = [0.2, 1, 3];

    static readonly Dictionary<string, FLoadAssetBundle> loadedAssetBundles = [];
    public static IEnumerable<string> LoadedNames => loadedAssetBundles.Keys;
    static readonly Dictionary<string, Download> downloadingRequests = [];
    static readonly Dictionary<string, string> downloadingErrors = [];

    /// <summary>By path, and by the bare name of the first asset that has it.</summary>
    static readonly Dictionary<string, string> assetNameToBundleNames = [],
        assetNameToAssetPaths = [];

    /// <summary>None before the launcher has ended, and when the game runs without one: all assets are at hand then.</summary>
    public static BundleManifest? AssetBundleManifest { get; private set; }

    /// <summary>What could not be loaded.</summary>
    public static IReadOnlyDictionary<string, string> DownloadingErrors => downloadingErrors;

    /// <summary>The resident bundles are there, or have failed for good.</summary>
    public static bool IsIdle => downloadingRequests.Count == 0;

    /// <summary>Begins to load the resident bundles of the chosen languages.</summary>
    public static void Initialize(BundleManifest manifest, UAssetHierarchy hierarchy)
    {
        _ = UResourceDelegator.Instance;
        AssetBundleManifest = manifest;
        downloadingErrors.Clear();
        assetNameToBundleNames.Clear();
        assetNameToAssetPaths.Clear();
        foreach (var (bundle, assets) in hierarchy.dicAssetHierarchy)
        {
            if (manifest.HashOf(bundle) == default)
                continue;
            foreach (var path in assets)
                if (assetNameToBundleNames.TryAdd(path, bundle))
                    assetNameToAssetPaths.TryAdd(NameOf(path), path);
        }
        Resources.Seeks = Bring;
        var texts = ULanguageSetting.CurrentLanguage;
        var voices = $"{UClientGameDataUtil.clientData.gameVoice}";
        foreach (var name in manifest.Names)
            if (
                !UStatices.IsStreamingAssetBundle(name)
                && (
                    !UStatices.IsLocalizeAssetBundle(name)
                    || UStatices.IsCurrentLanguageAssetBundle(texts, name)
                    || UStatices.IsCurrentVoiceAssetBundle(voices, name)
                )
            )
                Start(name);
    }

    /// <summary>Forgets everything, when the game begins anew.</summary>
    public static void Clear()
    {
        Resources.Seeks = null;
        foreach (var download in downloadingRequests.Values)
            download.Transfer?.Dispose();
        foreach (var bundle in loadedAssetBundles.Values)
            bundle.assetbundle.Unload(withObjects: true);
        AssetBundleManifest = null;
        downloadingRequests.Clear();
        loadedAssetBundles.Clear();
        downloadingErrors.Clear();
        assetNameToBundleNames.Clear();
        assetNameToAssetPaths.Clear();
    }

    public override void OnDestroyed() => Clear();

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
        if (Storage.Data.Read(file) is not { } content)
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
            Storage.Data.Delete(file);
            downloadingErrors[name] = "its file is damaged";
        }
    }

    public override void OnFrame()
    {
        if (downloadingRequests.Count == 0)
            return;
        foreach (var (name, download) in downloadingRequests.ToArray())
        {
            if (download.Transfer == null && Clock.SinceStart >= download.Next)
                download.Transfer = Transfer.GetCached(GetVersionURL + name, AssetBundleManifest!.HashOf(name));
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

    /// <summary>Loads the streaming bundle with this asset at once when it lies on the device. Otherwise it is on its way.</summary>
    static bool Bring(string path)
    {
        if (!assetNameToBundleNames.TryGetValue(path, out var name) || loadedAssetBundles.ContainsKey(name))
            return false;
        var address = GetVersionURL + name;
        var hash = AssetBundleManifest!.HashOf(name);
        if (!DownloadCache.HoldsSound(address, hash) || Bundle.Load(DownloadCache.Open(address, hash)!, name) is not { } bundle)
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

    public static bool GetAssetNameToAssetBundleName(string path, out string? bundle) =>
        assetNameToBundleNames.TryGetValue(path, out bundle);

    /// <summary>Loads what holds the asset; nothing for an unknown one. A path that has moved is found by the asset's name.</summary>
    public static FLoadAssetOperation? LoadAssetOp(string inPath, Type type) => LoadAssetOpOnly(FindPath(inPath) ?? inPath, type);

    /// <summary>As <see cref="LoadAssetOp"/>, but only by the very path.</summary>
    public static FLoadAssetOperation? LoadAssetOpOnly(string inPath, Type type)
    {
        if (AssetBundleManifest == null)
            return new(null, inPath, type);
        var path = inPath.ToLowerInvariant();
        if (!assetNameToBundleNames.TryGetValue(path, out var bundle))
        {
            Log.Error($"LoadAssetOp() - not found AssetBundle to Asset: {path}");
            return null;
        }
        var operation = new FLoadAssetOperation(bundle, path, type);
        if (GetLoadedAssetBundle(bundle, out _) == null)
            LoadAssetBundle(bundle);
        return operation;
    }

    /// <summary>The path under which the asset is known now.</summary>
    internal static string? FindPath(string inPath)
    {
        var path = inPath.ToLowerInvariant();
        if (assetNameToBundleNames.ContainsKey(path))
            return path;
        if (!assetNameToAssetPaths.TryGetValue(NameOf(path), out var moved))
            return null;
        Log.Warn($"{inPath} now lies at {moved}");
        return moved;
    }

    /// <summary>Nothing for a scene that needs no waiting.</summary>
    public static FLoadSceneOperation? LoadSceneOp(string sceneName)
    {
        var scene = sceneName.ToLowerInvariant();
        if (AssetBundleManifest == null)
            return null;
        if (!assetNameToBundleNames.TryGetValue(scene, out var bundle))
        {
            Log.Error($"LoadAssetOp() - not found AssetBundle to Scene: {sceneName}");
            return null;
        }
        if (!UStatices.IsStreamingAssetBundle(bundle))
            return null;
        if (GetLoadedAssetBundle(bundle, out _) == null)
            LoadAssetBundle(bundle);
        return new(bundle, scene);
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
        foreach (var (name, bundle) in loadedAssetBundles.ToArray())
        {
            if (
                kept.Contains(name)
                || UStatices.IsStreamingOutGameSceneResAssetBundle(name)
                || UStatices.IsStreamingOutGameSceneAssetBundle(name)
            )
                continue;
            bundle.referenceCount = 1;
            Release(name);
        }
    }
}
