using System.Collections;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Fetches the configuration and makes it the present one. When it can't be had, the old one stays.</summary>
sealed class FConfigDownload
{
    /// <summary>For the small files that everything else depends on, in seconds.</summary>
    public const double TimeLimit = 25;

    /// <summary>The number keeps others from answering with an old copy.</summary>
    readonly string address =
        $"{UAssetBundleManager.GetRootGameConfigURL}{UStatices.GetConfigFolderName(FVersion.Parse(IOSPlugin.GetBundleVersionString()))}/"
        + $"{SettingConfigScript.ConfigFile}?{DateTime.Now.Ticks}";

    public byte[] File { get; private set; } = [];

    /// <summary>For the log; nothing when all went well.</summary>
    public string? Error { get; private set; }

    /// <summary>It has arrived, but makes no sense.</summary>
    public bool IsUnreadable { get; private set; }

    public IEnumerator Run()
    {
        using var transfer = Transfer.Get(address);
        var watch = new FWatchedTransfer(transfer, TimeLimit);
        yield return watch;
        if (watch.Error == null && SettingConfigScript.LoadSettingConfig(transfer.Text) is { } config)
        {
            SettingConfigScript.KestrinConfig = config;
            File = transfer.Bytes;
        }
        else
        {
            Error = $"fail download URL : {address}";
            Log.Warn($"No new configuration: {watch.Error ?? "it can't be read"}");
        }
        IsUnreadable = Error != null && watch.Error == null;
    }
}
