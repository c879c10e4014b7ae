using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>What has to be downloaded to get from one manifest to the next.</summary>
public static partial class UStatices
{
    public static FManifestInfo? GetManifestInfo(BundleManifest? manifest) =>
        manifest == null ? null : new([.. manifest.Names.Select(name => new FDownloadInfo(name, manifest.HashOf(name)))]);

    /// <summary>Adds what is missing of the bundles that serve every language. True when the list holds something then.</summary>
    /// <param name="local">Of what is installed, if anything is.</param>
    public static bool ChangeCheckVersion_AssetBundles(
        FManifestInfo? local,
        FManifestInfo server,
        List<FDownloadInfoExt> downloads
    ) => AddMissing(local, server, downloads, name => !IsLocalizeAssetBundle(name));

    /// <summary>The same for the bundles of the player's language.</summary>
    public static bool ChangeCheckVersion_LanguageAssetBundles(
        FManifestInfo? local,
        FManifestInfo server,
        List<FDownloadInfoExt> downloads
    ) =>
        AddMissing(
            local,
            server,
            downloads,
            name => IsOfThisLanguage(name) && (!IsVoiceAssetBundle(name) || IsDownloadVoiceAsset(name))
        );

    /// <summary>The same for enciphered bundles: all others come by themselves when they are needed.</summary>
    public static bool ChangeCheckVersion_EncryptAssetBundles(
        FManifestInfo? local,
        FManifestInfo server,
        List<FDownloadInfoExt> downloads
    ) =>
        AddMissing(
            local,
            server,
            downloads,
            name => IsEncryptAssetBundle(name) && (!IsLocalizeAssetBundle(name) || IsOfThisLanguage(name))
        );

    static bool IsOfThisLanguage(string name) => IsCurrentLanguageAssetBundle(ULanguageSetting.CurrentLanguage, name);

    static bool AddMissing(
        FManifestInfo? local,
        FManifestInfo server,
        List<FDownloadInfoExt> downloads,
        Func<string, bool> isWanted
    )
    {
        foreach (var (name, hash) in server.datas.Where(bundle => isWanted(bundle.assetBundleName)))
        {
            var old = local?.datas.Find(bundle => bundle.assetBundleName == name);
            var isChanged = old != null && old.hash128 != hash;
            if (isChanged)
                Log.Info($"Change AssetBundle Name: {name}, Hash - Old: {old!.hash128}, New: {hash}");
            if (!IsPresent(name, hash))
                downloads.Add(new(name, hash, local == null || isChanged ? DownloadMethod.CDN : DownloadMethod.StreamAssets));
        }
        return downloads.Count > 0;
    }

    /// <summary>On this device, whole and unchanged.</summary>
    static bool IsPresent(string name, Hash128 hash) =>
        IsEncryptAssetBundle(name)
            ? ReadLocalFile(GetLocalDiskAssetBundleName(name)) is { } file && Hash128.Of(file) == hash
            : DownloadCache.Holds(name, hash);
}

/// <summary>A bundle of a manifest.</summary>
public sealed record FDownloadInfo(string assetBundleName, Hash128 hash128);

/// <summary>The bundles of a version of the game's data, in the manifest's order.</summary>
public sealed record FManifestInfo(List<FDownloadInfo> datas)
{
    public void Clear() => datas.Clear();
}

/// <param name="method">Whether it may lie in the folder of downloads that was installed with the program.</param>
public sealed record FDownloadInfoExt(string assetBundleName, Hash128 hash128, DownloadMethod method);
