using System.Text;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>What both launchers do with the files of a patch on this device.</summary>
static class PatchFiles
{
    /// <summary>Resources that stand in for the local copies in a program that was installed with its downloads.</summary>
    const string BuiltIn = "Config/";

    /// <summary>The manifest is called as the platform, on the server and here.</summary>
    public static string Manifest => Device.Platform;

    /// <summary>The program's version with the patch number of this configuration, if there is one.</summary>
    public static FVersion VersionWith(FKestrinConfig? config)
    {
        var version = FVersion.Parse(Device.Version);
        return config == null ? version : version with { vPatchBuild = FVersion.Parse(config.gameVersion).vPatchBuild };
    }

    /// <summary>The local copy, or else the one that the program was installed with.</summary>
    public static byte[]? ReadLocalOrBuiltIn(string name) =>
        Storage.Data.Read(name) ?? Resources.Load<TextAsset>(BuiltIn + name)?.Bytes;

    public static FKestrinConfig? ReadConfig(byte[]? file) =>
        file == null ? null : SettingConfigScript.LoadSettingConfig(Encoding.ASCII.GetString(file));

    public static BundleManifest? ReadManifest(byte[]? file)
    {
        if (file == null || Bundle.Load(file, Manifest) is not { } bundle)
            return null;
        var manifest = bundle.Load<BundleManifest>(BundleManifest.AssetName);
        bundle.Unload(withObjects: false);
        return manifest;
    }

    /// <summary>Deletes all that was downloaded.</summary>
    public static void ForgetDownloads(BundleManifest? local)
    {
        DownloadCache.Clear();
        Storage.Data.Delete(UAssetHierarchy.AssetHierarchyFileName);
        foreach (var name in local?.Names ?? [])
            if (UStatices.IsEncryptAssetBundle(name))
                Storage.Data.Delete(UStatices.GetLocalDiskAssetBundleName(name));
    }

    /// <summary>What this version needs is the last to leave when the device's share is used up.</summary>
    public static void KeepInCache(BundleManifest manifest, FKestrinConfig config)
    {
        foreach (var name in manifest.Names)
            if (!UStatices.IsVoiceAssetBundle(name) || UStatices.IsDownloadVoiceAsset(name))
                DownloadCache.MarkUsed(name, manifest.HashOf(name));
        DownloadCache.Limit = config.cacheMemory * (1L << 20);
    }

    /// <summary>Why the file could not be written, or nothing.</summary>
    public static string? Write(string name, byte[] content)
    {
        try
        {
            Storage.Data.Write(name, content);
            return null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return e.Message;
        }
    }

    public static void LogConnectionError(string detail) =>
        KestrinLogAPI.ConnectionError(UGameStatices.GetNetworkTime(), "cdn", Device.Network, detail, Device.Model, Device.System);
}
