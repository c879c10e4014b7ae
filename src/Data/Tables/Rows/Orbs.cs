/*
 * Holds the rows behind orbs and emblems: the piece itself, its main ability by enchant level, the
 * options it can gain, set bonuses, enchant steps, grades and screen categories. An orb row
 * carries numbers that lead to its grade, ability and set rows, while its prefix_group_id is
 * matched against the group_id of option rows. Numbers from ability and option rows become text in
 * UTable_OrbTable.ValueText, which picks the format by the ability's number, so a change there
 * reaches both.
 */
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Data;

/// <summary>An orb (slots 1 to 4) or emblem (slots 5 to 8).</summary>
public sealed class UTable_OrbTable : CSVData
{
    public int slot;

    [Row<UTable_OrbGrade>]
    public int grade;

    [Row<UTable_OrbAbilityTable>]
    public int orb_ability;

    [Row<UTable_OrbSetTable>]
    public int set_category;

    [Text]
    public int ui_string;

    [Sprite]
    public int in_icon_id,
        out_icon_id;

    [Row<UTable_OrbPrefixTable>(nameof(UTable_OrbPrefixTable.group_id))]
    public int prefix_group_id;
    public Unread unused_10;
    public int sell_cost,
        unequip_cost;
    public Unread unused_13,
        unused_14;

    public string GetOrbName(int inBuildUpLevel)
    {
        // The grade row is fetched just to prove that it exists; an unknown grade gives an empty
        // name. Otherwise level 3 gives the name followed by +3, while 0 and below leave the name
        // bare.
        if (Tables.GetOrbGradeTable(grade) == null)
            return "";
        return inBuildUpLevel >= 1 ? $"{GameText(ui_string)} +{inBuildUpLevel}" : GameText(ui_string);
    }

    public UTable_OrbAbilityTable? GetAbilityTable() => Tables.GetOrbAbilityTable(orb_ability);

    /// <summary>
    /// A grade without a row falls back to string id 0 instead of failing on null.
    /// </summary>
    public string GetGradeName() => GameText(Tables.GetOrbGradeTable(grade)?.ui_string_id ?? 0);

    public string GetOrbSlotName() => Fill(Tables.GetGameStringTableText(UStringDefine.EStrID.OrbSlotName), slot);

    /// <summary>Emblem slots 5 to 8 are shown as 1 to 4.</summary>
    public string GetEmblemSlotName() => Fill(Tables.GetGameStringTableText(UStringDefine.EStrID.EmblemSlotName), slot - 4);

    public override void CollectionAssetData(List<FAssetInfo> assets) => Collect(assets, Tables.GetGameImgTable, in_icon_id);

    /// <summary>A value of an orb as players read it: the first three kinds are points, the rest percent.</summary>
    public static string ValueText(int ability, float value, string percent = "%") =>
        ability switch
        {
            >= 1 and <= 3 => MathF.Round(value).ToString("0"),
            >= 4 and <= 15 => value.ToString("N1") + percent,
            _ => "",
        };
}

/// <summary>The main value of an orb at each enchant level.</summary>
public sealed class UTable_OrbAbilityTable : CSVData
{
    /// <summary>
    /// Decides how ValueText writes this row's numbers. A kind outside 1 to 15 gives empty text, so
    /// a new kind needs a case there before its values show.
    /// </summary>
    [Values<EItemAbilityType>]
    public int ability;

    [Text]
    public int ui_string;
    public float basic,
        level_1,
        level_2,
        level_3,
        level_4,
        level_5,
        level_6,
        level_7,
        level_8,
        level_9,
        level_10,
        level_11,
        level_12,
        level_13,
        level_14,
        level_15;

    [Sprite]
    public int prefix_icon;

    /// <summary>
    /// Levels 1 to 15 take the column of that number; anything else, such as 0 or 16, gives basic.
    /// The check keeps Pick within its fifteen values, whose order must follow the levels.
    /// </summary>
    public float GetPoint(int inEnchantGrade) =>
        inEnchantGrade is < 1 or > 15
            ? basic
            : Pick(
                inEnchantGrade,
                level_1,
                level_2,
                level_3,
                level_4,
                level_5,
                level_6,
                level_7,
                level_8,
                level_9,
                level_10,
                level_11,
                level_12,
                level_13,
                level_14,
                level_15
            );

    /// <summary>
    /// With ability 4, 12.34 is written as 12.3 and a percent sign. With ability 2, 12.5 is written
    /// as 12, because MathF.Round takes halves to the even neighbour.
    /// </summary>
    public string GetValueString(float inValue) => UTable_OrbTable.ValueText(ability, inValue);

    public string GetBasicValueString() => GetValueString(basic);
}

/// <summary>An option that an orb can gain.</summary>
public sealed class UTable_OrbPrefixTable : CSVData
{
    [Text]
    public int ui_string,
        note_ui_string;

    [Values<EItemAbilityType>]
    public int ability;
    public float basic;
    public float upgrade; // once the orb is fully enchanted
    /// <summary>
    /// Orb and enchant rows name this number and not an option's own id, so several options can
    /// belong to one group.
    /// </summary>
    public int group_id;
    public Unread unused_8;

    [Sprite]
    public int prefix_icon;

    public string GetBasicValueString() => UTable_OrbTable.ValueText(ability, basic);

    public string GetUpgradeValueString() => UTable_OrbTable.ValueText(ability, upgrade);

    /// <summary>
    /// Passes an empty percent sign, so 4.5 stays a bare 4.5 for the percent kinds. The upgrade
    /// value replaces basic at full enchant and is not added to it.
    /// </summary>
    public string GetTrueValueString(bool isMaxEnchant) => UTable_OrbTable.ValueText(ability, isMaxEnchant ? upgrade : basic, "");
}

/// <summary>The bonus for wearing a whole set.</summary>
public sealed class UTable_OrbSetTable : CSVData
{
    [Image]
    public int img_id;

    [Sprite]
    public int icon_id;

    [Text]
    public int ui_string,
        note_ui_string;

    [Values<EItemAbilityType>]
    public int ability;
    public float set_ability1,
        set_ability2,
        set_ability3,
        set_ability4;

    public override void CollectionAssetData(List<FAssetInfo> assets) => Collect(assets, Tables.GetGameImgTable, img_id);
}

/// <summary>A step of enchanting with its chances.</summary>
public sealed class UTable_OrbLevelProbabilityTable : CSVData
{
    public int orb_type,
        orb_grade,
        enchant_level,
        enchant_ratio,
        compensation_ratio,
        cost,
        add_option;

    [Row<UTable_OrbPrefixTable>(nameof(UTable_OrbPrefixTable.group_id))]
    public int prefix_group_id;

    /// <summary>
    /// Any number but 0 counts as yes.
    /// </summary>
    public bool HasAddOption() => add_option != 0;
}

/// <summary>A grade of orbs.</summary>
public sealed class UTable_OrbGrade : CSVData
{
    [Text]
    public int ui_string_id;
    public int slot_icon_id;
}

/// <summary>A category of the orb screens.</summary>
public sealed class UTable_OrbEnter : CSVData
{
    public int type;

    [Image]
    public int icon_id;

    [Text]
    public int ui_string;

    [Row<UTable_OrbSetTable>]
    public int set_category;
}
