using System.Numerics;

namespace Kestrin.Data;

/// <summary>A text of the launcher, there before any download.</summary>
public sealed class UTable_AppStrings : CSVData
{
    public string game_string = "";

    public override bool IsIgnoreRegionKey => true;
}

/// <summary>A text of the game.</summary>
[Holds<UStringDefine.EStrID>]
public sealed class UTable_GameStrings : CSVData
{
    public string game_string = "";

    public override bool IsIgnoreRegionKey => true;

    internal override string? Mistake() => CellText.IsNone(game_string) ? "the text is missing" : null;
}

/// <summary>A line of a cut-scene with the voices that speak it.</summary>
public sealed class UTable_CutsceneStrings : CSVData
{
    public string cutscene_string = "";
    public List<int> voices = [];

    public override bool IsIgnoreRegionKey => true;
}

/// <summary>The font size of a text style in each language.</summary>
public sealed class UTable_LanguageFontSize : CSVData
{
    public int kor_size,
        usa_size,
        jpn_size,
        fra_size,
        ita_size,
        ger_size,
        esp_size,
        por_size,
        tur_size,
        ina_size,
        tha_size,
        tcn_size,
        rus_size,
        scn_size;

    public override bool IsIgnoreRegionKey => true;

    /// <summary>The size for the current language; languages without a column of their own share the English one.</summary>
    public int GetLocalizeFontSize() =>
        Enum.TryParse<Language>(Tables.Language, true, out var language)
            ? language switch
            {
                Language.Korean => kor_size,
                Language.Japanese => jpn_size,
                Language.Thai => tha_size,
                Language.SimplifiedChinese => scn_size,
                Language.TraditionalChinese => tcn_size,
                Language.Turkish => tur_size,
                Language.French => fra_size,
                Language.Italian => ita_size,
                Language.German => ger_size,
                Language.Spanish => esp_size,
                Language.Portuguese => por_size,
                Language.Indonesian => ina_size,
                Language.Russian => rus_size,
                _ => usa_size,
            }
            : usa_size;
}

/// <summary>A word that names or chat lines may not hold.</summary>
public abstract class UTable_Filtering : CSVData
{
    public string filtering = "";

    public override bool IsIgnoreRegionKey => true;
}

public sealed class UTable_Filtering_ID_TypeA : UTable_Filtering;

public sealed class UTable_Filtering_ID_TypeB : UTable_Filtering;

public sealed class UTable_Filtering_TypeA : UTable_Filtering;

public sealed class UTable_Filtering_TypeB : UTable_Filtering;

/// <summary>A ready-made phrase of the chat.</summary>
public sealed class UTable_QuickChat : CSVData
{
    public int quick_chat_type;

    [Text]
    public int quick_stringid;

    public override bool IsIgnoreRegionKey => true;
}

/// <summary>A tooltip with its place on the screen.</summary>
public sealed class UTable_ToolTip : CSVData
{
    [Text]
    public int title_ui_string,
        desc_ui_string;
    public float position_x,
        position_y;

    public string GetTitle() => GameText(title_ui_string);

    public string GetDesc() => GameText(desc_ui_string);

    public Vector3 GetPosition() => new(position_x, position_y, 0);
}
