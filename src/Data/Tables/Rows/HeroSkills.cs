/*
 * Describes a hero's skills, how the hero fights unsteered, and the area marked while a skill is
 * dragged. A skill row names up to five level rows, and a level row names abilities, conditions
 * and decals; CollectionAssetData hands its asset list on along this chain of ids. Cells with
 * several values arrive as text, and AfterParse turns them into arrays or vectors. It has to run
 * before those properties are read, because until then they are empty or zero and nothing reports
 * it. Descriptions and effects are looked up through Tables at each call instead.
 */
using System.Numerics;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Data;

/// <summary>A hero's skill; its levels are rows of their own.</summary>
public sealed class UTable_RemoteSkill : CSVData
{
    /// <summary>
    /// The length of both drop arrays, however many ids the cell holds.
    /// </summary>
    public const int MAX_DROP_ITEM = 4;

    public ECooltimeType cool_type;
    public int cool_type_value;

    [Row<UTable_RemoteSkillLevel>]
    public int level1,
        level2,
        level3,
        level4,
        level5;
    public float distance,
        drag_distance;

    [Texture]
    public int icon_id;
    public ESkillAIType ai_type;
    public float ai_type_value;
    public int use_rate,
        tier1,
        tier2,
        tier3,
        tier4,
        tier5;

    [Row<UTable_MonsterDrop>]
    public string str_striker_drop_1 = "",
        str_striker_drop_2 = ""; // up to four, between slashes

    /// <summary>What falls when the tag hero uses the skill; unused places are 0.</summary>
    public int[] striker_drop_1 { get; private set; } = [];
    public int[] striker_drop_2 { get; private set; } = [];

    /// <summary>
    /// Levels count from 1, so inLevel 3 gives level3. The result is an id, which the caller still
    /// has to look up.
    /// </summary>
    public int GetRemoteSkillLevelTableID(int inLevel) => Pick(inLevel, level1, level2, level3, level4, level5);

    /// <summary>
    /// Needs both text fields to be filled already. A later change to the text does not reach the
    /// arrays unless this runs again.
    /// </summary>
    public override void AfterParse()
    {
        striker_drop_1 = SplitDropItemID(str_striker_drop_1);
        striker_drop_2 = SplitDropItemID(str_striker_drop_2);
    }

    /// <summary>
    /// Array.Resize both pads and cuts: "11/12" becomes 11, 12, 0, 0, while a fifth id would be
    /// dropped without a message. Readers can therefore index 0 to 3 without checking the length,
    /// but must treat 0 as no drop.
    /// </summary>
    static int[] SplitDropItemID(string text)
    {
        var ids = CellText.Ints(text);
        Array.Resize(ref ids, MAX_DROP_ITEM);
        return ids;
    }

    /// <summary>
    /// Reads the drop arrays and not their text, so before AfterParse the drops would be missing
    /// from the list without an error.
    /// </summary>
    public override void CollectionAssetData(List<FAssetInfo> assets)
    {
        Collect(assets, Tables.GetGameImgTable, icon_id);
        Collect(assets, Tables.GetRemoteSkillLevelTable, level1, level2, level3, level4, level5);
        Collect(assets, Tables.GetMonsterDropTable, [.. striker_drop_1, .. striker_drop_2]);
    }
}

/// <summary>One level of a hero's skill: clips, aim, cooldowns, effects, texts.</summary>
public sealed class UTable_RemoteSkillLevel : CSVData
{
    public string start_anim1 = "",
        start_anim2 = "",
        start_anim3 = "",
        start_anim4 = "",
        start_anim5 = ""; // one for each stack
    public string loop_anim = "",
        end_anim = "";
    public int loop_time; // ms
    public float rush_speed,
        rush_accel,
        rush_max_speed;
    public string tag_skill_anim = "";
    public EDraggableSkillType drag_type;

    [Row<UTable_DragDecal>]
    public int drag_decal_id1,
        drag_decal_id2,
        drag_decal_id3;
    public EDragLineType drag_line;
    public int skill_cool_time1,
        skill_cool_time2,
        skill_cool_time3,
        skill_cool_time4,
        skill_cool_time5; // one for each stack
    public int chain_skill_point;

    [Row<UTable_ActiveSkillAbility>]
    public string skill_ability1 = "",
        skill_ability2 = ""; // ids between slashes

    // Ids between slashes.
    [Row<UTable_InstantAbility>]
    public string instant_ability1 = "",
        instant_ability2 = "",
        instant_ability3 = "";

    [Row<UTable_AbilityCondition>]
    public string condition1 = "",
        condition2 = ""; // ids between slashes

    [Text]
    public int ui_string,
        note_ui_string;

    // Fill the places {0}, {1} ... of the description.
    public string ability1_note = "",
        ability2_note = "",
        ability3_note = "",
        ability4_note = "",
        ability5_note = "",
        ability6_note = "",
        ability7_note = "",
        ability8_note = "",
        ability9_note = "",
        ability10_note = "";
    public int break_point;

    [Row<UTable_ConditionExpain>]
    public int drag_icon,
        tooltip_icon1,
        tooltip_icon2,
        tooltip_icon3,
        tooltip_icon4,
        tooltip_icon5;

    /// <summary>
    /// The private setter stops others from replacing these arrays, but not from writing to their
    /// elements; such a write would be seen by all later readers of the row.
    /// </summary>
    public int[] Skill_Abilitys1 { get; private set; } = [];
    public int[] Skill_Abilitys2 { get; private set; } = [];
    public int[] Instant_abilitys1 { get; private set; } = [];
    public int[] Instant_abilitys2 { get; private set; } = [];
    public int[] Instant_abilitys3 { get; private set; } = [];
    public int[] Condition1_Array { get; private set; } = [];
    public int[] Condition2_Array { get; private set; } = [];

    /// <summary>
    /// The order is the meaning: ability1_note stands at index 0 and fills {0}, ability10_note
    /// fills {9}. Each read builds a new array, so keep it in a local variable in code that runs
    /// often.
    /// </summary>
    string[] Notes =>
        [
            ability1_note,
            ability2_note,
            ability3_note,
            ability4_note,
            ability5_note,
            ability6_note,
            ability7_note,
            ability8_note,
            ability9_note,
            ability10_note,
        ];

    /// <summary>
    /// The effect checks and CollectionAssetData read only these arrays, never the text cells, so a
    /// new list column needs a line here as well as its property.
    /// </summary>
    public override void AfterParse()
    {
        Skill_Abilitys1 = CellText.Ints(skill_ability1);
        Skill_Abilitys2 = CellText.Ints(skill_ability2);
        Instant_abilitys1 = CellText.Ints(instant_ability1);
        Instant_abilitys2 = CellText.Ints(instant_ability2);
        Instant_abilitys3 = CellText.Ints(instant_ability3);
        Condition1_Array = CellText.Ints(condition1);
        Condition2_Array = CellText.Ints(condition2);
    }

    /// <summary>
    /// Stacks count from 1. The fallback turns a null into empty text, so callers need no null
    /// check.
    /// </summary>
    public string GetStackChnage_StartAnim(int inStack) =>
        Pick(inStack, start_anim1, start_anim2, start_anim3, start_anim4, start_anim5) ?? "";

    /// <summary>
    /// The cells are whole numbers and are only converted to float, not scaled, so the result is in
    /// the unit of the columns.
    /// </summary>
    public float GetStackCoolTime(int inStack) =>
        Pick(inStack, skill_cool_time1, skill_cool_time2, skill_cool_time3, skill_cool_time4, skill_cool_time5);

    /// <param name="inIndex">From 0.</param>
    public int GetConditionID(int inIndex) =>
        Pick(inIndex + 1, tooltip_icon1, tooltip_icon2, tooltip_icon3, tooltip_icon4, tooltip_icon5);

    public string GetSkillDec() => Describe(Notes);

    /// <summary>The description with the values marked in a colour that differ from another level's.</summary>
    public string GetSkillDescWithDifferentColor(UTable_RemoteSkillLevel inPreLevelTable, string inDifferentColor) =>
        Describe([.. Notes.Zip(inPreLevelTable.Notes, (now, before) => now == before ? now : $"{inDifferentColor}{now}[-]")]);

    /// <summary>
    /// Both description methods end here and differ only in the notes they pass, which must keep
    /// the order of Notes. For the coloured one, a note 120 against 100 in the other level becomes
    /// the colour tag, 120 and the closing [-]. Notes are compared as text, so 1.0 and 1 count as
    /// different. A description that counts as none gives "" and nothing is filled in.
    /// </summary>
    string Describe(string[] notes)
    {
        var text = GameText(note_ui_string);
        return CellText.IsNone(text) ? "" : Fill(text, notes);
    }

    /// <summary>
    /// Reports the first wrong place, or null if there is none. A text with {0} and {2} fails at 2
    /// because {1} is missing, and one that has {1} but no {0} fails at 1. A note that no place
    /// uses is not reported. Only the bare form {0} is found, so a place with a format, such as
    /// {0:F1}, goes unseen.
    /// </summary>
    internal override string? Mistake()
    {
        // Looks the text up, so the text table has to be loaded before rows are checked.
        var text = GameText(note_ui_string);
        for (var place = 0; place < Notes.Length; place++)
            if (
                text.Contains($"{{{place}}}")
                && (CellText.IsNone(Notes[place]) || place > 0 && !text.Contains($"{{{place - 1}}}"))
            )
                return $"the description's place {{{place}}} has no value, or one before it is missing";
        return null;
    }

    public bool IsContainBuffShield() => Effects.Any(effect => effect.Category == ESkillAbilityCategory.Shield);

    public bool IsContainBuffClear() => HasBuff(EImmedApplyType.BuffClear);

    /// <summary>
    /// Healing can be written in two ways: as an ability of the category Heal, or as a Buff whose
    /// name is one of these three kinds. A new healing kind has to be added here, or the skill will
    /// not count as healing.
    /// </summary>
    public bool IsContainBuffHeal() =>
        Effects.Any(effect => effect.Category == ESkillAbilityCategory.Heal)
        || HasBuff(EImmedApplyType.List_Heal)
        || HasBuff(EImmedApplyType.List_Heal_Fix)
        || HasBuff(EImmedApplyType.Heal);

    /// <summary>
    /// Matches the effect's name with the name of the enum member, in exact case. Renaming a member
    /// of EImmedApplyType therefore changes the result without a compile error.
    /// </summary>
    bool HasBuff(EImmedApplyType kind) =>
        Effects.Any(effect => effect.Category == ESkillAbilityCategory.Buff && effect.Name == kind.ToString());

    /// <summary>
    /// Joins the effects of all abilities from both cells; an id without a row adds none. The
    /// sequence is lazy and starts afresh at each use: Any stops at the first match, but
    /// IsContainBuffHeal can walk it, lookups included, up to four times.
    /// </summary>
    IEnumerable<(ESkillAbilityCategory Category, string Name)> Effects =>
        Skill_Abilitys1.Concat(Skill_Abilitys2).SelectMany(id => Tables.GetActiveSkillAbility(id)?.Effects ?? []);

    public override void CollectionAssetData(List<FAssetInfo> assets)
    {
        Collect(assets, Tables.GetActiveSkillAbility, [.. Skill_Abilitys1, .. Skill_Abilitys2]);
        Collect(assets, Tables.GetInstantAbility, [.. Instant_abilitys1, .. Instant_abilitys2, .. Instant_abilitys3]);
        Collect(assets, Tables.GetAbilityCondition, [.. Condition1_Array, .. Condition2_Array]);
        Collect(assets, Tables.GetDragDecalTable, drag_decal_id1, drag_decal_id2, drag_decal_id3);
        // drag_icon goes along with the tooltip icons because it is an id of the same table,
        // though GetConditionID returns only the five tooltip icons.
        Collect(
            assets,
            Tables.GetConditionExpain,
            drag_icon,
            tooltip_icon1,
            tooltip_icon2,
            tooltip_icon3,
            tooltip_icon4,
            tooltip_icon5
        );
    }
}

/// <summary>How a hero fights when nobody steers it.</summary>
public sealed class UTable_RemoteAI : CSVData
{
    public float enemy_search_area,
        escape_range;
    public int escape_delay;
    public string escape_anim = "";
    public float escape_distance;
    public int escape_time;
    public float attack_distance;
    public bool first_attack;
    public float attack_cycle_time_min,
        attack_cycle_time_max;
    public EDefaultAttackType attack_mode;
    public string attack_anim_1 = "",
        attack_anim_2 = "",
        attack_anim_3 = "",
        attack_anim_4 = "",
        attack_anim_5 = "";
}

/// <summary>Ground mark and hit area while a skill is dragged to its target.</summary>
public sealed class UTable_DragDecal : CSVData
{
    public EDragableType drag_type;
    public EHitAreaType hit_check;
    public bool scale;
    public float area_far_distance,
        area_near_distance;
    public int area_angle; // degrees; from 360 on a full circle
    public float area_offset,
        linear_distance,
        linear_width;
    public string drag_effect_prefab = "";

    [Vector]
    public string drag_effect_offset = "",
        drag_effect_scale = "";
    public int drag_effect_rotation;

    public Vector3 effect_offset { get; private set; }
    public Vector3 effect_scale { get; private set; }

    /// <summary>
    /// Parses both vectors once and keeps them, so reading them later costs nothing, but a change
    /// to the text afterwards has no effect.
    /// </summary>
    public override void AfterParse()
    {
        effect_offset = CellText.Vector(drag_effect_offset);
        effect_scale = CellText.Vector(drag_effect_scale);
    }

    public override void CollectionAssetData(List<FAssetInfo> assets) =>
        AddAssetData(EGameAssetType.Template, assets, drag_effect_prefab);
}
