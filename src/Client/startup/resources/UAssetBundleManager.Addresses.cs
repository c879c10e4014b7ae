using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Where the downloads are. All devices share one folder.</summary>
public sealed partial class UAssetBundleManager
{
    const string DeviceFolder = "android/";

    /// <summary>The server hands the downloads out itself unless the settings name another place.</summary>
    public static string GetConstURL =>
        GameSettings.Current.contentRoot is { Length: > 0 } root ? root : $"http://{GameServers.Gate}/patch/";

    public static string GetRootGameConfigURL => GetConstURL + DeviceFolder + "configs/";
    public static string GetRootGameDataURL => GetConstURL + DeviceFolder + "gamedatas/";

    /// <summary>The folder of the game's data as the configuration wants them.</summary>
    public static string GetVersionURL =>
        GetRootGameDataURL
        + UStatices.GetCDNPatchFolderName(FVersion.Parse(SettingConfigScript.KestrinConfig?.gameVersion ?? Device.Version))
        + "/";

    public static string GetIntroMovieURL => $"{GetConstURL}streaming_movie/intro_{ULanguageSetting.CurrentLanguage}.mp4";
}
