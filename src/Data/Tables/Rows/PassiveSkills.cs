/*
 * Describes passive skills as three linked rows: the skill, the condition under which it holds,
 * and its effects. The skill row names the other two by id and carries the texts and icon. An
 * effect row stores its buff codes as text, and AfterParse turns them into typed lists, so the
 * code strings must be filled before it runs and the lists are of use only afterwards.
 * SetDebuffList does that work through Once, Overlap and Group, which map a code to an enum value
 * or to further codes.
 */
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Data;

/// <summary>A passive skill: a leader's, a stage's or a title's.</summary>
public sealed class UTable_PassiveSkill : CSVData
{
    /// <summary>
    /// 0 opts out of the check in CountsBeside. With 3 here, a leader's skill of 3 cancels this
    /// one, while a leader's skill of 5, or none at all, lets it count.
    /// </summary>
    public int prevent_overlap; // of skills with the same number one counts

    [Row<UTable_PassiveSkillCondition>]
    public int leader_skill_condition;
    public int leader_skill_time_value;

    [Row<UTable_PassiveSkillAbility>]
    public int leader_skill_ability;

    [Sprite]
    public int icon_id;

    [Text]
    public int ui_string,
        note_ui_string;

    /// <summary>A tag hero's skill does nothing beside a leader's of the same kind.</summary>
    public bool CountsBeside(UTable_PassiveSkill? leaders) => prevent_overlap == 0 || prevent_overlap != leaders?.prevent_overlap;

    public string GetLeaderSkillName() => GameText(ui_string);

    public string GetLeaderSkillDec() => GameText(note_ui_string);

    public override void CollectionAssetData(List<FAssetInfo> assets)
    {
        Collect(assets, Tables.GetGameImgTable, icon_id);
        Collect(assets, Tables.GetPassiveSkillAbilityTable, leader_skill_ability);
    }
}

/// <summary>Up to three effects of a passive skill.</summary>
public sealed class UTable_PassiveSkillAbility : CSVData
{
    /// <summary>
    /// The effects lie side by side in numbered columns: type, two values, code list and buff
    /// visual with the same number belong together.
    /// </summary>
    public EPassiveAbilityType ability1;
    public float ability1_ivalue1,
        ability1_ivalue2;
    public string ability1_list = ""; // codes of buffs, between slashes

    [Row<UTable_BuffVisual>]
    public int ability1_buff_visual_id;
    public EPassiveAbilityType ability2;
    public float ability2_ivalue1,
        ability2_ivalue2;
    public string ability2_list = ""; // codes of buffs, between slashes

    [Row<UTable_BuffVisual>]
    public int ability2_buff_visual_id;
    public EPassiveAbilityType ability3;
    public float ability3_ivalue1,
        ability3_ivalue2;
    public string ability3_list = ""; // codes of buffs, between slashes

    [Row<UTable_BuffVisual>]
    public int ability3_buff_visual_id;

    /// <summary>The buffs and debuffs on a target that the effects ask for.</summary>
    public List<EOnceApplyType> onceApplyTypes1 { get; } = [];
    /// <summary>
    /// Filled from ability2_list by AfterParse. The pairs of once and overlap lists share the
    /// number of their effect and stay empty if no code matches.
    /// </summary>
    public List<EOnceApplyType> onceApplyTypes2 { get; } = [];
    public List<EOnceApplyType> onceApplyTypes3 { get; } = [];
    public List<EOverlapApplyType> overlapApplyTypes1 { get; } = [];
    public List<EOverlapApplyType> overlapApplyTypes2 { get; } = [];
    public List<EOverlapApplyType> overlapApplyTypes3 { get; } = [];

    /// <summary>
    /// Each call adds to the lists without clearing them, so a second run on the same row would
    /// double the entries.
    /// </summary>
    public override void AfterParse()
    {
        SetDebuffList(ability1_list, onceApplyTypes1, overlapApplyTypes1);
        SetDebuffList(ability2_list, onceApplyTypes2, overlapApplyTypes2);
        SetDebuffList(ability3_list, onceApplyTypes3, overlapApplyTypes3);
    }

    /// <summary>
    /// Adds to lists that the caller owns. For the codes 1 and 902 the first list gains AtkUp, and
    /// the second gains Heal_Dot and List_TeamMaxHp_Heal_Dot. A code that no table knows, such as
    /// 311, is dropped without an error, and a repeated code is added again.
    /// </summary>
    public static void SetDebuffList(
        string inString,
        List<EOnceApplyType> inOnceApplyType,
        List<EOverlapApplyType> inOverlapApplyTypes
    )
    {
        foreach (var code in CellText.Ints(inString))
            Add(code);

        // Tries a code as a single effect and then as a group, whose members come back through
        // here. Recursion ends after one step because no group lists another group; keep it so, as
        // a group that reached itself would never finish. Code 901 yields eleven once entries and
        // LagBuff.
        void Add(int code)
        {
            if (Once(code) is { } once)
                inOnceApplyType.Add(once);
            if (Overlap(code) is { } overlap)
                inOverlapApplyTypes.Add(overlap);
            foreach (var member in Group(code))
                Add(member);
        }
    }

    /// <summary>
    /// Ranges are mapped by offset, so code 3 gives AtkUp + 2. This relies on the enum members
    /// after AtkUp, Shield_HP, AtkDown and Silence standing in the order of the codes; inserting a
    /// member there would shift the results.
    /// </summary>
    static EOnceApplyType? Once(int code) =>
        code switch
        {
            >= 1 and <= 9 => EOnceApplyType.AtkUp + (code - 1),
            10 => EOnceApplyType.SpeedUp,
            11 => EOnceApplyType.CoolAcc,
            >= 201 and <= 204 => EOnceApplyType.Shield_HP + (code - 201),
            >= 301 and <= 308 => EOnceApplyType.AtkDown + (code - 301),
            309 => EOnceApplyType.SpeedDown,
            310 => EOnceApplyType.CoolDeacc,
            >= 312 and <= 315 => EOnceApplyType.Silence + (code - 312),
            319 => EOnceApplyType.WeakPoint,
            _ => null,
        };

    /// <summary>
    /// Shares no code with Once: 14 and 320 sit among the numbers of ordinary buffs and debuffs but
    /// are matched here alone. Code 403 gives Burn + 2, so the order of the enum matters here too.
    /// </summary>
    static EOverlapApplyType? Overlap(int code) =>
        code switch
        {
            14 => EOverlapApplyType.LagBuff,
            102 => EOverlapApplyType.Heal_Dot,
            104 => EOverlapApplyType.List_TeamMaxHp_Heal_Dot,
            320 => EOverlapApplyType.LagDebuff,
            >= 401 and <= 404 => EOverlapApplyType.Burn + (code - 401),
            _ => null,
        };

    /// <summary>Codes that stand for all buffs, heals over time, shields, debuffs, damage over time.</summary>
    static int[] Group(int code) =>
        code switch
        {
            901 => [1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 14],
            902 => [102, 104],
            903 => [201, 202, 203, 204],
            904 => [301, 302, 303, 304, 305, 306, 307, 308, 309, 310, 312, 313, 314, 315, 319, 320],
            905 => [401, 402, 403, 404],
            _ => [],
        };

    public override void CollectionAssetData(List<FAssetInfo> assets) =>
        Collect(assets, Tables.GetBuffVisualTable, ability1_buff_visual_id, ability2_buff_visual_id, ability3_buff_visual_id);
}

/// <summary>When a passive skill holds.</summary>
public sealed class UTable_PassiveSkillCondition : CSVData
{
    public EPassiveSkillConditionType skill_condition;
    public float ivalue1,
        ivalue2;
}
