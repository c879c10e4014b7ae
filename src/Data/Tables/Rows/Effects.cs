/*
 * Rows for the effects of skills and for how they look on an actor. Conditions and linked
 * abilities name active or instant abilities by id, and these lead on to buff visuals with their
 * prefabs, sounds and icons. Reading fills the public fields in the order of their declaration,
 * then AfterParse turns texts into values. CollectionAssetData gathers the assets that a row
 * needs, and TableCheck asks Mistake for what the attributes can't express.
 */
using System.Numerics;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Data;

/// <summary>Up to three effects of an active skill.</summary>
public sealed class UTable_ActiveSkillAbility : CSVData
{
    public int total_percent;
    /// <summary>
    /// The same 14 columns stand here three times, once for each effect. In a table without
    /// regionKey the blocks start at columns 3, 17 and 31, counted from 1, so a column added to one
    /// block shifts those after it.
    /// </summary>
    public ESkillAbilityCategory ability1_category;
    /// <summary>
    /// Kept as text because the name may belong to any of several enums. Reading therefore accepts
    /// any word, and only Mistake finds one that doesn't exist.
    /// </summary>
    public string ability1 = "";
    /// <summary>
    /// Read with the invariant culture: the decimal sign is a point on every machine.
    /// </summary>
    public float ability1_ivalue1,
        ability1_ivalue2,
        ability1_ivalue3,
        ability1_ivalue4,
        ability1_ivalue5;
    public float ability1_time_value; // ms
    public int ability1_limit_value;
    /// <summary>
    /// The column may hold true, false or a whole number, of which only 0 is false.
    /// </summary>
    public bool ability1_clear;
    public int ability1_invalid;

    /// <summary>
    /// The id passes when either of the two tables has it, since TableCheck takes several rules on
    /// a field as alternatives.
    /// </summary>
    [Row<UTable_LinkedAbility>, Row<UTable_ActiveSkillAbility>]
    public int ability1_linked_ability;

    [Row<UTable_BuffVisual>]
    public int ability1_buff_visual_id;
    public float ability1_percent_value;
    public ESkillAbilityCategory ability2_category;
    public string ability2 = "";
    public float ability2_ivalue1,
        ability2_ivalue2,
        ability2_ivalue3,
        ability2_ivalue4,
        ability2_ivalue5;
    public float ability2_time_value; // ms
    public int ability2_limit_value;
    public bool ability2_clear;
    public int ability2_invalid;

    [Row<UTable_LinkedAbility>, Row<UTable_ActiveSkillAbility>]
    public int ability2_linked_ability;

    [Row<UTable_BuffVisual>]
    public int ability2_buff_visual_id;
    public float ability2_percent_value;
    public ESkillAbilityCategory ability3_category;
    public string ability3 = "";
    public float ability3_ivalue1,
        ability3_ivalue2,
        ability3_ivalue3,
        ability3_ivalue4,
        ability3_ivalue5;
    public float ability3_time_value; // ms
    public int ability3_limit_value;
    public bool ability3_clear;
    public int ability3_invalid;

    [Row<UTable_LinkedAbility>, Row<UTable_ActiveSkillAbility>]
    public int ability3_linked_ability;

    [Row<UTable_BuffVisual>]
    public int ability3_buff_visual_id;
    public float ability3_percent_value;

    /// <summary>
    /// Yields three pairs even when fewer effects are used; an unused one has the category None,
    /// which callers have to skip themselves.
    /// </summary>
    public IEnumerable<(ESkillAbilityCategory Category, string Name)> Effects =>
        [(ability1_category, ability1), (ability2_category, ability2), (ability3_category, ability3)];

    /// <summary>The kinds of damage and of buff, whose members an effect is named after.</summary>
    static readonly Type[] Families =
    [
        typeof(EDamageApplyType),
        typeof(EListDamageType),
        typeof(EDamageForConditionApplyType),
        typeof(EDamageForConditionDebuffApplyType),
        typeof(EImmedApplyType),
        typeof(EOnceApplyType),
        typeof(EOverlapApplyType),
    ];

    /// <summary>
    /// Looks for the first used effect whose name is a member of none of the families, and gives
    /// null when there is none. Enum.IsDefined compares names with their case, so a name that
    /// differs only in a capital is reported, and so is a number written as text. An effect of the
    /// category None may have any name. Further wrong names in the same row show only after the
    /// first is corrected.
    /// </summary>
    internal override string? Mistake() =>
        Effects
            .Where(effect => effect.Category != ESkillAbilityCategory.None)
            .Where(effect => !Families.Any(family => Enum.IsDefined(family, effect.Name)))
            .Select(effect => $"there is no effect '{effect.Name}'")
            .FirstOrDefault();

    public override void CollectionAssetData(List<FAssetInfo> assets)
    {
        // All three blocks are handed over without a look at their category.
        Collect(assets, Tables.GetBuffVisualTable, ability1_buff_visual_id, ability2_buff_visual_id, ability3_buff_visual_id);
        Collect(assets, Tables.GetLinkedAbility, ability1_linked_ability, ability2_linked_ability, ability3_linked_ability);
    }
}

/// <summary>A short effect that a hit hands out beside its abilities.</summary>
public sealed class UTable_InstantAbility : CSVData
{
    public EInstantCategory category;
    /// <summary>
    /// An enum here, so an unknown name already fails while the line is read and needs no check in
    /// Mistake.
    /// </summary>
    public EInstantBuff ability;
    public EInstantTarget target;
    public float ivalue1,
        ivalue2,
        ivalue3,
        ivalue4,
        ivalue5;
    /// <summary>
    /// A whole number, unlike the time of an active ability: 1.5 would fail to parse here.
    /// </summary>
    public int time_value; // ms
    public int invalid_value;

    [Row<UTable_BuffVisual>]
    public int buff_visual_id;
    public int percent_value;

    public override void CollectionAssetData(List<FAssetInfo> assets) =>
        Collect(assets, Tables.GetBuffVisualTable, buff_visual_id);
}

/// <summary>A condition and up to two effects that follow when it holds.</summary>
public sealed class UTable_AbilityCondition : CSVData
{
    public EConditionType condition;
    /// <summary>
    /// Whole numbers, whereas the values of the abilities are floats; a cell such as 0.5 makes the
    /// line fail.
    /// </summary>
    public int ivalue1,
        ivalue2,
        ivalue3,
        ivalue4;
    public EAbilityType ability_type1;
    public ETargetType ability1_target;

    /// <summary>
    /// The id alone doesn't tell which of the two tables it belongs to; ability_type1 has to be
    /// looked at with it.
    /// </summary>
    [Row<UTable_ActiveSkillAbility>, Row<UTable_InstantAbility>]
    public int avalue1;
    public EAbilityType ability_type2;
    public ETargetType ability2_target;

    [Row<UTable_ActiveSkillAbility>, Row<UTable_InstantAbility>]
    public int avalue2;

    public override void CollectionAssetData(List<FAssetInfo> assets)
    {
        // Only the type Buff sends the id to the active abilities. Under another type the same
        // number must not be looked up there, as it may mean a different row.
        if (ability_type1 == EAbilityType.Buff)
            Collect(assets, Tables.GetActiveSkillAbility, avalue1);
        if (ability_type2 == EAbilityType.Buff)
            Collect(assets, Tables.GetActiveSkillAbility, avalue2);
    }
}

/// <summary>Effects carried by an object that a skill spawns.</summary>
public sealed class UTable_LinkedAbility : CSVData
{
    public string prefab = "";
    public ETargetType target;
    public EAbilityType ability1_type;

    [Row<UTable_ActiveSkillAbility>, Row<UTable_InstantAbility>]
    public int ability1_id;
    public EAbilityType ability2_type;

    [Row<UTable_ActiveSkillAbility>, Row<UTable_InstantAbility>]
    public int ability2_id;

    /// <summary>
    /// Leaves it to CellText to say what counts as no name, so callers needn't compare the text
    /// themselves.
    /// </summary>
    public bool IsValidPrefabName() => !CellText.IsNone(prefab);

    /// <summary>
    /// Adds the row's own prefab and doesn't follow ability1_id and ability2_id. Active abilities
    /// refer to rows of this class, so following the ids back could run in a circle.
    /// </summary>
    public override void CollectionAssetData(List<FAssetInfo> assets) => AddAssetData(EGameAssetType.Template, assets, prefab);
}

/// <summary>Name, explanation and icon of an effect, for the skill screens.</summary>
public sealed class UTable_ConditionExpain : CSVData
{
    [Text]
    public int name_string,
        explain_string;

    [Sprite]
    public int icon_id;

    /// <summary>
    /// The row keeps only the id; the words are fetched through GameText at each call.
    /// </summary>
    public string GetNameString() => GameText(name_string);

    public string GetDescString() => GameText(explain_string);

    public override void CollectionAssetData(List<FAssetInfo> assets) => Collect(assets, Tables.GetGameImgTable, icon_id);
}

/// <summary>How a buff looks and sounds on an actor: colour, name, effects at the start, while it lasts and at the end.</summary>
public sealed class UTable_BuffVisual : CSVData
{
    public EMatPriorityImpactType material_color_type;

    [Text]
    public int ui_string;
    public string text_color = "",
        effect_color = ""; // red/green/blue/alpha, 0 to 255
    public string start_effect_prefeb = "",
        start_effect_bone = "";

    /// <summary>
    /// The rule holds for all three fields of the declaration. They stay text here, and AfterParse
    /// makes the vectors from them.
    /// </summary>
    [Vector]
    public string start_effect_offset = "",
        start_effect_scale = "",
        start_effect_rotation = "";

    [Row<UTable_SoundFX>]
    public int start_effect_sound_id;
    public int start_effect_group;
    public float start_effect_group_time; // ms
    public string loop_effect_prefeb = "",
        loop_effect_bone = "";

    [Vector]
    public string loop_effect_offset = "",
        loop_effect_scale = "",
        loop_effect_rotation = "";
    public bool ignore_scale_loop_effect;
    public int loop_effect_group;
    public string end_effect_prefeb = "",
        end_effect_bone = "";

    [Vector]
    public string end_effect_offset = "",
        end_effect_scale = "",
        end_effect_rotation = "";

    [Row<UTable_SoundFX>]
    public int end_effect_sound_id;
    public string cycle_anim = "",
        cycle_effect_prefeb = "",
        cycle_effect_bone = "";

    [Vector]
    public string cycle_effect_offset = "",
        cycle_effect_scale = "",
        cycle_effect_rotation = "";

    [Row<UTable_SoundFX>]
    public int cycle_effect_sound_id;
    public bool show_check;

    [Sprite]
    public int buff_icon_id;

    /// <summary>
    /// Under another rule than buff_icon_id, yet both ids are looked up with GetGameImgTable when
    /// assets are collected.
    /// </summary>
    [Image]
    public int state_icon_id;

    /// <summary>
    /// Read as a plain int, so any whole number loads; the rule about BuffIconType is weighed only
    /// by TableCheck.
    /// </summary>
    [Values<BuffIconType>]
    public int icon_type;

    /// <summary>
    /// These have to stay properties: RowShape takes every public instance field of the class for a
    /// column, so a public field here would be expected in the file and shift what follows.
    /// </summary>
    public Color Text_Color { get; set; }
    public Color Effect_Color { get; set; }
    public Vector3 Start_effect_offset_vector { get; set; }
    public Vector3 Start_effect_scale_vector { get; set; }
    public Vector3 Start_effect_rotation_vector { get; set; }
    public Vector3 Loop_effect_offset_vector { get; set; }
    public Vector3 Loop_effect_scale_vector { get; set; }
    public Vector3 Loop_effect_rotation_vector { get; set; }
    public Vector3 End_effect_offset_vector { get; set; }
    public Vector3 End_effect_scale_vector { get; set; }
    public Vector3 End_effect_rotation_vector { get; set; }
    public Vector3 Cycle_effect_offset_vector { get; set; }
    public Vector3 Cycle_effect_scale_vector { get; set; }
    public Vector3 Cycle_effect_rotation_vector { get; set; }

    /// <summary>
    /// Called by CSVParser when all columns are read and before the row is added. A FormatException
    /// thrown in here therefore keeps the row out of the table, and the mistake names the last
    /// column of the line, not the one whose text was wrong. The values are worked out once and
    /// don't follow a later change of the texts.
    /// </summary>
    public override void AfterParse()
    {
        Text_Color = CellText.Color(text_color);
        Effect_Color = CellText.Color(effect_color);
        Start_effect_offset_vector = CellText.Vector(start_effect_offset);
        Start_effect_scale_vector = CellText.Vector(start_effect_scale);
        Start_effect_rotation_vector = CellText.Vector(start_effect_rotation);
        Loop_effect_offset_vector = CellText.Vector(loop_effect_offset);
        Loop_effect_scale_vector = CellText.Vector(loop_effect_scale);
        Loop_effect_rotation_vector = CellText.Vector(loop_effect_rotation);
        End_effect_offset_vector = CellText.Vector(end_effect_offset);
        End_effect_scale_vector = CellText.Vector(end_effect_scale);
        End_effect_rotation_vector = CellText.Vector(end_effect_rotation);
        Cycle_effect_offset_vector = CellText.Vector(cycle_effect_offset);
        Cycle_effect_scale_vector = CellText.Vector(cycle_effect_scale);
        Cycle_effect_rotation_vector = CellText.Vector(cycle_effect_rotation);
    }

    public override void CollectionAssetData(List<FAssetInfo> assets)
    {
        // The prefabs of all four stages go in together. A new column for a prefab, sound or image
        // has to be named in this method too, or its asset is missing from the list.
        AddAssetData(
            EGameAssetType.Template,
            assets,
            start_effect_prefeb,
            loop_effect_prefeb,
            end_effect_prefeb,
            cycle_effect_prefeb
        );
        Collect(assets, Tables.GetSoundFXTable, start_effect_sound_id, end_effect_sound_id, cycle_effect_sound_id);
        Collect(assets, Tables.GetGameImgTable, buff_icon_id, state_icon_id);
    }
}
