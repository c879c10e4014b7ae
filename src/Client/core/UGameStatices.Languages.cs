using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

public static partial class UGameStatices
{
    /// <summary>Marks of the pictures that differ by language.</summary>
    static readonly Dictionary<Language, string> pictureMarks = new()
    {
        [Language.Korean] = "KR",
        [Language.Japanese] = "JP",
        [Language.English] = "US",
        [Language.Thai] = "TH",
        [Language.SimplifiedChinese] = "SCN",
        [Language.TraditionalChinese] = "TCN",
        [Language.Turkish] = "TR",
        [Language.French] = "FR",
        [Language.Italian] = "IT",
        [Language.German] = "DE",
        [Language.Spanish] = "ES",
        [Language.Portuguese] = "PT",
        [Language.Indonesian] = "ID",
        [Language.Russian] = "RU",
    };

    static readonly Dictionary<Language, int> languageNames = new()
    {
        [Language.Korean] = TextKey.Korean,
        [Language.Japanese] = TextKey.Japanese,
        [Language.English] = TextKey.English,
        [Language.Thai] = TextKey.Thai,
        [Language.SimplifiedChinese] = TextKey.ChineseSimplified,
        [Language.TraditionalChinese] = TextKey.ChineseTraditional,
        [Language.Turkish] = TextKey.Turkish,
        [Language.French] = TextKey.French,
        [Language.Italian] = TextKey.Italian,
        [Language.German] = TextKey.German,
        [Language.Portuguese] = TextKey.Portuguese,
        [Language.Indonesian] = TextKey.Indonesian,
        [Language.Russian] = TextKey.Russian,
    };

    /// <summary>The language in which the game speaks.</summary>
    public static Language CurrentLanguage => GetLanguage(GlobalFontManager.Instance is { } fonts ? fonts.CurrentLanguage : "");

    /// <summary>Some pictures have a Chinese form.</summary>
    public static bool IsChinese => CurrentLanguage is Language.SimplifiedChinese or Language.TraditionalChinese;

    /// <summary>None for a name that is no language's.</summary>
    public static Language GetLanguage(string name) => Enum.TryParse<Language>(name, out var language) ? language : Language.None;

    /// <summary>The language that the game starts in on this device.</summary>
    public static Language GetCurrentDeviceLanguage() =>
        Device.Language switch
        {
            "ChineseSimplified" or "Chinese" => Language.SimplifiedChinese,
            "ChineseTraditional" => Language.TraditionalChinese,
            "Korean" or "Thai" or "Indonesian" or "Japanese" or "Turkish" => GetLanguage(Device.Language),
            _ => Language.English,
        };

    public static string GetLanguageName(Language language) =>
        Tables.GetGameStringTableText(languageNames.GetValueOrDefault(language, TextKey.AnyLanguage));

    /// <summary>Banners come in all languages: "a.jpg" becomes "a_KR.jpg".</summary>
    public static string CombineURLWithLanguage(string url)
    {
        var end = url.LastIndexOf(".jpg", StringComparison.Ordinal);
        return end < 0
            ? url
            : url.Insert(end, "_" + pictureMarks.GetValueOrDefault(GetLanguage(UClientGameDataUtil.clientData.gameLanguage)));
    }

    /// <summary>The key of the tables' regional rows. All regions play with the same rows, so there is none.</summary>
    public static string GetRegion() => "";

    public static string GetCountryCode() => "";
}
