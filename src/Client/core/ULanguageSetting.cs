using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>The language in which tables and voices are looked up, in lower case like their files.</summary>
public static class ULanguageSetting
{
    public static string CurrentLanguage => Tables.Language;

    /// <summary>Holds the tables whose texts differ by language.</summary>
    public static string LanguageTableAssetBundle => $"encrypt/language-{CurrentLanguage}.bundle";

    public static void SetLanguage(string language)
    {
        Tables.Language = language;
        SceneTexts.Language = CurrentLanguage;
    }

    /// <summary>Voices are spoken in three languages.</summary>
    public static string GetVoiceLanguage(string language) =>
        language is nameof(Language.Korean) or nameof(Language.Japanese) ? language.ToLowerInvariant() : "english";
}
