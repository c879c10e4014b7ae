using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Where the downloads are. All devices share one folder.</summary>
public sealed partial class UAssetBundleManager
{
    const string DeviceFolder = "android/";

    /// <summary>Screens that are known to be wide, however they are turned.</summary>
    static readonly int[] widePixelCounts = [2220 * 1080, 2880 * 1440, 2960 * 1440];

    /// <summary>The server hands the downloads out itself unless the settings name another place.</summary>
    public static string GetConstURL =>
        GameSettings.Current.contentRoot is { Length: > 0 } root ? root : $"http://{GameServers.Gate}/patch/";

    public static string GetRootPacthURL => GetConstURL + DeviceFolder;
    public static string GetRootGameConfigURL => GetRootPacthURL + "configs/";
    public static string GetRootGameDataURL => GetRootPacthURL + "gamedatas/";

    /// <summary>The folder of the game's data as the configuration wants them.</summary>
    public static string GetVersionURL =>
        GetRootGameDataURL
        + UStatices.GetCDNPatchFolderName(
            FVersion.Parse(SettingConfigScript.KestrinConfig?.gameVersion ?? IOSPlugin.GetBundleVersionString())
        )
        + "/";

    public static string GetLoadingImgURL => GetConstURL + "gameloading/";

    public static string GetIntroMovieURL => GetIntroMovieURLByDevice(GetConstURL + "streaming_movie/intro.mp4");

    /// <summary>The movie for this screen and language: "intro.mp4" may become "intro_18x9_korean.mp4".</summary>
    public static string GetIntroMovieURLByDevice(string address) =>
        GetIntroMovieURLByDevice(address, Graphics.Width, Graphics.Height);

    public static string GetIntroMovieURLByDevice(string address, int width, int height)
    {
        var isWide = height > 0 && (width / height == 2 || widePixelCounts.Contains(width * height));
        return address.Insert(address.Length - ".mp4".Length, $"{(isWide ? "_18x9" : "")}_{ULanguageSetting.CurrentLanguage}");
    }
}
