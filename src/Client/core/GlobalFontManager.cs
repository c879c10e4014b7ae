using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>A font that texts of one language are drawn in; languages without one keep the fonts of the texts' styles.</summary>
[AuthoredRecord]
public sealed class GlobalFontInfo
{
    /// <summary>Name of a <see cref="Data.Language"/>.</summary>
    public string language = "";
    public DynamicFont? font;
    public SceneObject? fontPrefab;
}

/// <summary>The game's language. Texts on the screen follow it when <see cref="UpdateAllFonts"/> tells them.</summary>
public sealed class GlobalFontManager : SingletonForGameObject<GlobalFontManager>
{
    static readonly Dictionary<Language, string> codes = new()
    {
        [Language.Korean] = "ko_KR",
        [Language.Japanese] = "ja_JP",
        [Language.English] = "en",
        [Language.Thai] = "th_TH",
        [Language.SimplifiedChinese] = "zh_CN",
        [Language.TraditionalChinese] = "zh_TW",
        [Language.Turkish] = "tr_TR",
        [Language.Arabic] = "ar_EG",
        [Language.French] = "fr_FR",
        [Language.Italian] = "it_IT",
        [Language.German] = "de_DE",
        [Language.Spanish] = "es_ES",
        [Language.Portuguese] = "pt_PT",
        [Language.Indonesian] = "id_ID",
        [Language.Russian] = "ru_RU",
    };

    /// <summary>Counts until a language is chosen.</summary>
    public string defaultLanguage = nameof(Language.English);
    public DynamicFont? fallbackFont;
    public SceneObject? fallbackFontPrefab;
    public GlobalFontInfo[] globalFontInfo = [];

    string currentLanguage = "";

    /// <summary>Name of a <see cref="Data.Language"/>.</summary>
    public string CurrentLanguage
    {
        get => currentLanguage != "" ? currentLanguage : defaultLanguage;
        set
        {
            currentLanguage = value;
            ULanguageSetting.SetLanguage(value);
        }
    }

    public DynamicFont? CurrentFont => Info is { } info ? info.font : fallbackFont;
    public SceneObject? CurrentFontPrefab => (Info is { } info ? info.fontPrefab : fallbackFontPrefab).Alive();

    GlobalFontInfo? Info => Array.Find(globalFontInfo, info => info.language == CurrentLanguage);

    protected override void Initialize()
    {
        if (fallbackFont != null && fallbackFontPrefab.Alive()?.Get<BitmapFont>() is { } font)
            font.DynamicFont = fallbackFont;
    }

    /// <summary>What the player chose; at the very first start what the device speaks.</summary>
    public void SetDefaultLanguage()
    {
        ChooseFirstLanguage(UGameStatices.GetCurrentDeviceLanguage());
        CurrentLanguage = UClientGameDataUtil.clientData.gameLanguage;
    }

    /// <summary>Unless the player has chosen one: this language, with Japanese voices when it isn't Korean.</summary>
    public static void ChooseFirstLanguage(Language language)
    {
        var settings = UClientGameDataUtil.clientData;
        if (!UGameStatices.IsNullString(settings.gameLanguage))
            return;
        settings.gameLanguage = $"{language}";
        if (language == Language.Korean)
            return;
        settings.gameVoice = Language.Japanese;
        UStatices.SetEnableVoice(Language.Japanese);
    }

    /// <summary>For addresses of web pages.</summary>
    public string GetLanguageCode() => codes.GetValueOrDefault(UGameStatices.GetLanguage(currentLanguage), "en");

    public static void UpdateAllFonts()
    {
        foreach (var text in World.FindAll<GlobalFont>())
            text.SetFont();
    }
}
