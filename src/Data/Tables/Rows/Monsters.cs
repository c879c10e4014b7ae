/*
 * Describes monsters at a given level, their skills, the things they drop and the ranks for
 * breaking their guard. A monster row names its skills, passive skills and drops by id, and
 * CollectionAssetData passes these ids on with one asset list, to which prefabs, sounds and AI
 * files are added. Skill rows hold one id in each column, so they need no parsing step. Drop rows
 * do: their colours are made from text in AfterParse and are not set before it.
 */
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Data;

/// <summary>A monster at one level.</summary>
public sealed class UTable_Monster : CSVData
{
    /// <summary>
    /// Has to be a constant because an attribute uses it below. It sets how many columns
    /// passive_skill_id takes, so it must change together with the table.
    /// </summary>
    public const int MAX_PASSIVE_SKILL = 5;

    [Row<UTable_Unit>, Row<UTable_UnitVisual>]
    public int unit_id;
    public EMonsterGradeType monster_grade;
    public EUnitBattleStyleType mon_battle_type;
    public bool collision_check;
    public string monster_ai = "";
    public float scale,
        hit_fx_scale,
        move_speed,
        rotation_speed;
    public bool first_attack;
    public int attack_wait_time; // ms
    public int guard_stack; // break points
    public int guard_brake_time; // ms
    public float guard_brake_damage; // factor on damage while broken

    /// <summary>
    /// The normal attack comes from the same table as the skills, but SkillCount leaves it out. An
    /// id of 0 is an empty place: with skill_id_1, skill_id_2 and skill_id_4 filled, SkillCount
    /// gives 3, and the skill of skill_id_4 is the third slot for the AI file and not the fourth.
    /// </summary>
    [Row<UTable_MonsterSkill>]
    public int normal_attack_id,
        skill_id_1,
        skill_id_2,
        skill_id_3,
        skill_id_4,
        skill_id_5,
        skill_id_6,
        skill_id_7,
        skill_id_8,
        skill_id_9,
        skill_id_10;

    /// <summary>
    /// One array stands for several columns here, unlike the numbered fields around it, so it can
    /// be handed to Collect as it is.
    /// </summary>
    [Columns(MAX_PASSIVE_SKILL), Row<UTable_PassiveSkill>]
    public int[] passive_skill_id = [];
    public string spirit_pawn_1 = "",
        spirit_pawn_xml_1 = "",
        spirit_pawn_2 = "",
        spirit_pawn_xml_2 = "";
    public int level_mark,
        health,
        attack,
        armor,
        critical,
        resist;

    /// <summary>
    /// Each drop id belongs to the ratio of the same number, here and in the four pairs below.
    /// </summary>
    [Row<UTable_MonsterDrop>]
    public int drop_item_1_id;
    public float drop_item_1_ratio;

    [Row<UTable_MonsterDrop>]
    public int drop_item_2_id;
    public float drop_item_2_ratio;

    [Row<UTable_MonsterDrop>]
    public int drop_item_3_id;
    public float drop_item_3_ratio;

    [Row<UTable_MonsterDrop>]
    public int drop_item_4_id;
    public float drop_item_4_ratio;

    [Row<UTable_MonsterDrop>]
    public int drop_item_5_id;
    public float drop_item_5_ratio;

    /// <summary>An AI file counts its slots over the skills that are there, without the gaps.</summary>
    public int SkillCount() =>
        new[]
        {
            skill_id_1,
            skill_id_2,
            skill_id_3,
            skill_id_4,
            skill_id_5,
            skill_id_6,
            skill_id_7,
            skill_id_8,
            skill_id_9,
            skill_id_10,
        }.Count(id => id != 0);

    /// <summary>
    /// Lists the skill columns by hand, so a new one must be added both here and in SkillCount.
    /// Empty places are passed on as 0 and not filtered out first.
    /// </summary>
    public override void CollectionAssetData(List<FAssetInfo> assets)
    {
        Collect(
            assets,
            Tables.GetMonsterSkillTable,
            normal_attack_id,
            skill_id_1,
            skill_id_2,
            skill_id_3,
            skill_id_4,
            skill_id_5,
            skill_id_6,
            skill_id_7,
            skill_id_8,
            skill_id_9,
            skill_id_10
        );
        Collect(assets, Tables.GetPassiveSkillTable, passive_skill_id);
        Collect(
            assets,
            Tables.GetMonsterDropTable,
            drop_item_1_id,
            drop_item_2_id,
            drop_item_3_id,
            drop_item_4_id,
            drop_item_5_id
        );
        AddAssetData(EGameAssetType.Template, assets, spirit_pawn_1, spirit_pawn_2);
        AddAssetData(EGameAssetType.Text, assets, monster_ai);
    }
}

/// <summary>A monster's skill.</summary>
public sealed class UTable_MonsterSkill : CSVData
{
    public string start_anim = "",
        loop_anim = "",
        end_anim = "";
    public int loop_time; // ms
    public float rush_speed,
        rush_accel,
        rush_max_speed;

    [Row<UTable_DragDecal>]
    public int drag_decal_id1,
        drag_decal_id2,
        drag_decal_id3;

    /// <summary>
    /// One id in each column, where a hero's skill level has text with several ids; the two kinds
    /// of cell cannot be exchanged.
    /// </summary>
    [Row<UTable_ActiveSkillAbility>]
    public int skill_ability1,
        skill_ability2;

    [Row<UTable_InstantAbility>]
    public int instant_ability1,
        instant_ability2,
        instant_ability3;

    [Row<UTable_AbilityCondition>]
    public int condition1,
        condition2;

    /// <summary>
    /// Asks the same four tables as a hero's skill level does, but takes the ids straight from the
    /// columns, so it does not depend on AfterParse.
    /// </summary>
    public override void CollectionAssetData(List<FAssetInfo> assets)
    {
        Collect(assets, Tables.GetActiveSkillAbility, skill_ability1, skill_ability2);
        Collect(assets, Tables.GetInstantAbility, instant_ability1, instant_ability2, instant_ability3);
        Collect(assets, Tables.GetAbilityCondition, condition1, condition2);
        Collect(assets, Tables.GetDragDecalTable, drag_decal_id1, drag_decal_id2, drag_decal_id3);
    }
}

/// <summary>Something that falls in battle and helps whoever picks it up.</summary>
public sealed class UTable_MonsterDrop : CSVData
{
    public EDropItemEfficacyType type;
    public int count; // for HP_PER a percentage
    public string drop_item_prefeb = "",
        effect = "",
        drain_effect = "",
        drain_effect_bone = "",
        drain_effect_sound = "";

    [Text]
    public int ui_string;
    public string text_color = "",
        effect_color = ""; // red/green/blue/alpha, 0 to 255

    /// <summary>
    /// Filled by AfterParse. The setter is public, so other code can replace the colour, but
    /// text_color keeps its old text and a new AfterParse would overwrite the change.
    /// </summary>
    public Color Text_Color { get; set; }
    public Color Effect_Color { get; set; }

    /// <summary>
    /// Makes each colour from four numbers in the order red, green, blue, alpha: "255/0/0/255" is a
    /// full, opaque red.
    /// </summary>
    public override void AfterParse()
    {
        Text_Color = CellText.Color(text_color);
        Effect_Color = CellText.Color(effect_color);
    }

    /// <summary>
    /// Reached from monsters, break ranks and the skills of heroes, since all three pass their drop
    /// ids to this table.
    /// </summary>
    public override void CollectionAssetData(List<FAssetInfo> assets)
    {
        AddAssetData(EGameAssetType.Template, assets, drop_item_prefeb, effect, drain_effect);
        AddAssetData(EGameAssetType.Sound, assets, drain_effect_sound);
    }
}

/// <summary>A rank for breaking a monster's guard, with its drops.</summary>
public sealed class UTable_BreakRank : CSVData
{
    public int condition_damage,
        condition_combo;

    [Sprite]
    public int break_rank_image_id;

    [Row<UTable_MonsterDrop>]
    public int drop_item_1_id;
    /// <summary>
    /// A whole number, where the drop ratios of UTable_Monster are floats, so do not copy values
    /// between the two tables unchecked.
    /// </summary>
    public int drop_item_1_ratio;

    [Row<UTable_MonsterDrop>]
    public int drop_item_2_id;
    public int drop_item_2_ratio;

    [Row<UTable_MonsterDrop>]
    public int drop_item_3_id;
    public int drop_item_3_ratio;

    [Row<UTable_MonsterDrop>]
    public int drop_item_4_id;
    public int drop_item_4_ratio;

    /// <summary>
    /// The rank's picture is an id of the image table and goes through it, as the drops go through
    /// theirs; this row names no asset file itself.
    /// </summary>
    public override void CollectionAssetData(List<FAssetInfo> assets)
    {
        Collect(assets, Tables.GetGameImgTable, break_rank_image_id);
        Collect(assets, Tables.GetMonsterDropTable, drop_item_1_id, drop_item_2_id, drop_item_3_id, drop_item_4_id);
    }
}
