using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Bundles by their names, and whether they are on this device.</summary>
public static partial class UStatices
{
    const string STR_ABTAG_ENCRYPT_NAME = "encrypt/",
        STR_ABTAG_LANGUAGE_NAME = "language-",
        STR_ABTAG_VOICELOCALIZE_NAME = "voiceloc-",
        STR_ABTAG_STREAMING_NAME = "streaming-",
        STR_ABTAG_STREAMING_SCENE_NAME = "streaming-res/scres-",
        STR_ABTAG_STREAMING_OUT_GAME_SCENE = "streaming-scene/sc-",
        STR_ABTAG_OUTGAMERES_NAME = "outgameres",
        STR_ABTAG_INGAMERES_NAME = "ingameres";

    /// <summary>Needed before any scene out of a bundle.</summary>
    public const string STR_ASSETBUNDLE_INGAMERES_NAME = $"{STR_ABTAG_INGAMERES_NAME}.bundle",
        STR_ASSETBUNDLE_OUTGAMERES_NAME = $"{STR_ABTAG_OUTGAMERES_NAME}.bundle";

    /// <summary>The manifest of a patch is called as the platform, on the server and here.</summary>
    public static string GetPlatformName => Device.Platform;

    /// <summary>Kept as a file of its own, and deciphered when it is loaded.</summary>
    public static bool IsEncryptAssetBundle(string name) => name.Contains(STR_ABTAG_ENCRYPT_NAME);

    /// <summary>Of use in one language only.</summary>
    public static bool IsLocalizeAssetBundle(string name) => name.Contains(STR_ABTAG_LANGUAGE_NAME) || IsVoiceAssetBundle(name);

    public static bool IsCurrentLanguageAssetBundle(string language, string name) =>
        name.Contains(STR_ABTAG_LANGUAGE_NAME) && name.Contains(language);

    public static bool IsVoiceAssetBundle(string name) => name.Contains(STR_ABTAG_VOICELOCALIZE_NAME);

    public static bool IsCurrentVoiceAssetBundle(string language, string name) =>
        IsVoiceAssetBundle(name) && name.Contains(language.ToLowerInvariant());

    /// <summary>Loaded when it is needed, and given back between scenes. All others are loaded at the start and stay.</summary>
    public static bool IsStreamingAssetBundle(string name) => name.Contains(STR_ABTAG_STREAMING_NAME);

    public static bool IsStreamingOutGameSceneResAssetBundle(string name) => name.Contains(STR_ABTAG_STREAMING_SCENE_NAME);

    public static bool IsStreamingOutGameSceneAssetBundle(string name) => name.Contains(STR_ABTAG_STREAMING_OUT_GAME_SCENE);

    /// <summary>Holds what all scenes of the menus share.</summary>
    public static bool IsSceneBaseAseetBundle(string name) => name.Contains(STR_ABTAG_OUTGAMERES_NAME);

    /// <summary>The file of an enciphered bundle.</summary>
    public static string GetLocalDiskAssetBundleName(string name) => name.Replace('/', '-');

    /// <summary>Whether the player has asked for the voices that this bundle holds.</summary>
    public static bool IsDownloadVoiceAsset(string name)
    {
        for (var language = Language.Korean; language <= Language.Russian; language++)
            if (name.Contains($"{language}".ToLowerInvariant()))
                return VoiceHasKey(language);
        return false;
    }

    public static string GetConfigFolderName(FVersion version) => $"config_version_{version.vMajor}_{version.vAppBuild}";

    public static string GetCDNPatchFolderName(FVersion version) =>
        $"gamedata_version_{version.vMajor}_{version.vAppBuild}_{version.vPatchBuild}";
}
