using System.Text;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>What both launchers do with the files of a patch on this device.</summary>
static class PatchFiles
{
    /// <summary>Resources that stand in for the local copies in a program that was installed with its downloads.</summary>
    const string BuiltIn = "Config/";

    /// <summary>The program's version with the patch number of this configuration, if there is one.</summary>
    public static FVersion VersionWith(FKestrinConfig? config)
    {
        var version = FVersion.Parse(IOSPlugin.GetBundleVersionString());
        return config == null ? version : version with { vPatchBuild = FVersion.Parse(config.gameVersion).vPatchBuild };
    }

    /// <summary>The local copy, or else the one that the program was installed with.</summary>
    public static byte[]? ReadLocalOrBuiltIn(string name) =>
        UStatices.ReadLocalFile(name) ?? Resources.Load<TextAsset>(BuiltIn + name)?.Bytes;

    public static FKestrinConfig? ReadConfig(byte[]? file) =>
        file == null ? null : SettingConfigScript.LoadSettingConfig(Encoding.ASCII.GetString(file));

    public static FManifestInfo? ReadManifest(byte[]? file)
    {
        if (file == null || Bundle.Load(file, UStatices.GetPlatformName) is not { } bundle)
            return null;
        var manifest = UStatices.GetManifestInfo(bundle.Load<BundleManifest>(BundleManifest.AssetName));
        bundle.Unload(withObjects: true);
        return manifest;
    }

    /// <summary>What is wrong with an enciphered bundle that has arrived, or nothing. The cache checks all others by itself.</summary>
    public static string? DamageOf(FDownloadInfoExt entry, byte[] file) =>
        Hash128.Of(file) == entry.hash128 ? null : $"{entry.assetBundleName} arrived damaged";

    /// <summary>Somebody may have emptied the cache, or deleted a part of it.</summary>
    public static bool IsAnyLost(FManifestInfo manifest) => UStatices.ChangeCheckVersion_AssetBundles(manifest, manifest, []);

    /// <summary>Deletes all that was downloaded.</summary>
    public static void ForgetDownloads(FManifestInfo? local)
    {
        DownloadCache.Clear();
        UStatices.DeleteLocalFile(UAssetHierarchy.AssetHierarchyFileName);
        foreach (var (name, _) in local?.datas ?? [])
            if (UStatices.IsEncryptAssetBundle(name))
                UStatices.DeleteLocalFile(UStatices.GetLocalDiskAssetBundleName(name));
    }

    /// <summary>What this version needs is the last to leave when the device's share is used up.</summary>
    public static void KeepInCache(FManifestInfo manifest, FKestrinConfig config)
    {
        foreach (var (name, hash) in manifest.datas)
            if (!UStatices.IsVoiceAssetBundle(name) || UStatices.IsDownloadVoiceAsset(name))
                DownloadCache.MarkUsed(name, hash);
        DownloadCache.Limit = config.cacheMemory * (1L << 20);
    }

    public static void LogConnectionError(string detail) =>
        KestrinLogAPI.ConnectionError(UGameStatices.GetNetworkTime(), "cdn", Device.Network, detail, Device.Model, Device.System);
}
