/*
 * Describes stages: what the entry panel shows, the numbers of a run, the battle scenes, and
 * extras such as previews, help and ranking rewards. UTable_StageEnter builds its texts from
 * string ids and finds its previews by stage id. UTable_StageScene forms a linked chain through
 * next_scene; GetLinkSceneIDs walks it, and Mistake uses that walk to report a loop. AfterParse on
 * a scene must run before its boss skill lists are read. The other rows are plain data joined by
 * stage, group or item numbers.
 */
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Data;

/// <summary>A stage as its entry panel shows it: boss, time limit, three conditions for stars.</summary>
public sealed class UTable_StageEnter : CSVData
{
    [Row<UTable_StageGrade>]
    public int stage_grade;

    [Text]
    public int ui_string;

    [Image]
    public int boss_icon_id;

    [Row<UTable_Monster>]
    public int boss_mon_id;
    public int boss_lv;

    [Text]
    public int boss_ui_string;
    public int fighting_power;

    [Row<UTable_PassiveSkillAbility>]
    public int boss_passive;

    [Text]
    public int boss_guide_string;
    public int time_limit; // ms
    public int alarm_time,
        alarm_tick;

    /// <summary>
    /// Read together with clear1_value, whose unit depends on this type: milliseconds for
    /// LimitTime, a BREAK_RANK number for BreakTimeRank, and otherwise a plain number or nothing.
    /// The second and third pairs work alike.
    /// </summary>
    [Values<STAGE_CLEAR_TYPE>]
    public int clear1_type;
    public int clear1_value;

    [Values<STAGE_CLEAR_TYPE>]
    public int clear2_type;
    public int clear2_value;

    [Values<STAGE_CLEAR_TYPE>]
    public int clear3_type;
    public int clear3_value,
        reward_type_1;

    [Image]
    public int reward_icon_1_id;

    [Text]
    public int reward_icon_1_note;
    public int preview_table_id_1;

    [Text]
    public int preview_ui_string_1;
    public int reward_type_2;

    [Image]
    public int reward_icon_2_id;
    public int reward_icon_2_note,
        preview_table_id_2;

    [Text]
    public int preview_ui_string_2;
    public int reward_type_3;

    [Image]
    public int reward_icon_3_id;
    public int reward_icon_3_note,
        preview_table_id_3;

    [Text]
    public int preview_ui_string_3;
    public int revive_count;

    [Row<UTable_PassiveSkill>]
    public int master_ability;

    /// <summary>
    /// Matched against ability_group_id, so one number can offer several kinds of help.
    /// </summary>
    [Row<UTable_StageAdvantage>(nameof(UTable_StageAdvantage.ability_group_id))]
    public int stage_advantageGroup;

    /// <summary>The stage's name, with its difficulty where the text has a place for it.</summary>
    public string GetStageNameGrade()
    {
        var name = GameText(ui_string);
        // The pattern turns away both a missing grade row, which gives null, and a grade whose
        // string id is 0. In either case the name is returned as it is, without going through
        // Fill.
        return Tables.GetStageGradeTable(stage_grade)?.ui_string is { } grade and not 0 ? Fill(name, GameText(grade)) : name;
    }

    /// <summary>
    /// Searches the whole preview table on each call and returns a new list in table order, empty
    /// if nothing matches. Keep the result rather than calling this in a loop.
    /// </summary>
    public List<UTable_StagePreview> GetStageRewardList() =>
        Tables.GetStagePreviewTableList().FindAll(reward => reward.stage_id == id && reward.table_type != 0);

    /// <summary>What one of the three stars asks for.</summary>
    public string GetStageClearTypeDesc(STAGE_CLEAR_TYPE_ORDER inStageClearTypeOrder)
    {
        // An order other than the three stars gives type 0 and value 0 instead of throwing.
        var (type, value) = inStageClearTypeOrder switch
        {
            STAGE_CLEAR_TYPE_ORDER.First => (clear1_type, clear1_value),
            STAGE_CLEAR_TYPE_ORDER.Second => (clear2_type, clear2_value),
            STAGE_CLEAR_TYPE_ORDER.Third => (clear3_type, clear3_value),
            _ => (0, 0),
        };
        // The string id is computed from the type's number, in two runs with different bases: a
        // type numbered 3 in the first run would read string 80253. Renumbering STAGE_CLEAR_TYPE
        // therefore changes which texts appear, and a new type outside both runs reads string 0.
        var text = GameText(
            type switch
            {
                >= (int)STAGE_CLEAR_TYPE.Clear and <= (int)STAGE_CLEAR_TYPE.BreakCount => 80250 + type,
                >= (int)STAGE_CLEAR_TYPE.ChainCount and <= (int)STAGE_CLEAR_TYPE.HeroGrade => 80275 + type,
                _ => 0,
            }
        );
        // Worked out for every type but used for LimitTime alone. 90000 gives 1 minute and 30
        // seconds; these are parts of a clock reading, not totals.
        var time = TimeSpan.FromMilliseconds(value);
        // Every case hands two values to Fill. A rank is passed as its enum value so that a name
        // can show instead of a number, and types that need no number pass empty strings, which
        // keeps a stray value in the table out of the text.
        return (STAGE_CLEAR_TYPE)type switch
        {
            STAGE_CLEAR_TYPE.LimitTime => Fill(text, time.Minutes, time.Seconds),
            STAGE_CLEAR_TYPE.BreakTimeRank => Fill(text, (BREAK_RANK)value, ""),
            STAGE_CLEAR_TYPE.Clear or STAGE_CLEAR_TYPE.NoChain or STAGE_CLEAR_TYPE.NoRevive or STAGE_CLEAR_TYPE.UseFriend => Fill(
                text,
                "",
                ""
            ),
            _ => Fill(text, value, ""),
        };
    }
}

/// <summary>A stage's numbers: kind, experience, gold, price.</summary>
[Row<UTable_StageEnter>, Row<UTable_StageScene>]
public sealed class UTable_StageAttribute : CSVData
{
    [Row<UTable_StageEnter>]
    public int stage_id;

    [Row<UTable_StageGroup>]
    public int stage_group_id;
    public int stage_type,
        unit_exp,
        account_exp,
        gold_min,
        gold_max;
    public Unread unused_9;
    public int stamina_count;
    public Unread unused_11,
        unused_12,
        unused_13;

    [Row<UTable_ItemCombine>]
    public int checkitem_id;

    [Row<UTable_StageGrade>]
    public int stage_grade;

    [Row<UTable_PlayerStageRankReward>]
    public int rank_reward_id;
}

/// <summary>A battle scene. A stage is a chain of them that starts at the scene with the stage's id.</summary>
public sealed class UTable_StageScene : CSVData
{
    [Text]
    public int stage_ui_string;
    public string scene_file = "";

    [Row<UTable_GameBGM>]
    public int scene_bgm_id;

    /// <summary>
    /// A scene of the same table. GetLinkSceneIDs stops when this number has no row, names the
    /// scene itself, or leads to a scene already visited.
    /// </summary>
    [Row<UTable_StageScene>]
    public int next_scene; // 0 ends the chain
    public string boss_camanim_prefab = "",
        spawn_prefeb = "";

    [Row<UTable_Monster>]
    public int boss_id;
    /// <summary>
    /// Slot, icon, title and detail with the same number describe one skill; AfterParse gathers
    /// them into lists.
    /// </summary>
    public int skill_slot1,
        skill_slot2,
        skill_slot3; // places in the boss's AI file

    [Texture]
    public int boss_skill_icon1,
        boss_skill_icon2,
        boss_skill_icon3;

    [Text]
    public int boss_skill_title1,
        boss_skill_title2,
        boss_skill_title3,
        boss_skill_detail1,
        boss_skill_detail2,
        boss_skill_detail3;
    public EFollowViewModeType camera_mode;
    /// <summary>
    /// Two sets of the same six camera values, one for each zoom state; GetCameraZoomData hands out
    /// one set whole.
    /// </summary>
    public float zoom_out_camera_offset,
        zoom_out_camera_height,
        zoom_out_camera_side_offset,
        zoom_out_camera_rotate_offset,
        zoom_out_camera_target_height,
        zoom_out_camera_distance,
        zoom_in_camera_offset,
        zoom_in_camera_height,
        zoom_in_camera_side_offset,
        zoom_in_camera_rotate_offset,
        zoom_in_camera_target_height,
        zoom_in_camera_distance;

    [Text]
    public int boss_string_title,
        boss_string_sub;
    public float boss_intro_animation_delay;

    /// <summary>Skills of the boss, three entries in each list or none.</summary>
    public List<int> bossSkillSlotNums { get; private set; } = [];
    /// <summary>
    /// Runs parallel to the other three lists: index 1 in each belongs to the second skill.
    /// </summary>
    public List<int> bossSkillSlotIconIDs { get; private set; } = [];
    public List<int> bossSkillSlotToolTipTitles { get; private set; } = [];
    public List<int> bossSkillSlotToolTipDescs { get; private set; } = [];

    public override void AfterParse()
    {
        // Without a boss the lists keep their empty start value, so their count tells whether
        // there is a boss to describe.
        if (boss_id == 0)
            return;
        // A slot of 0 is kept, so that the indexes of the four lists stay in step.
        bossSkillSlotNums = [skill_slot1, skill_slot2, skill_slot3];
        bossSkillSlotIconIDs = [boss_skill_icon1, boss_skill_icon2, boss_skill_icon3];
        bossSkillSlotToolTipTitles = [boss_skill_title1, boss_skill_title2, boss_skill_title3];
        bossSkillSlotToolTipDescs = [boss_skill_detail1, boss_skill_detail2, boss_skill_detail3];
    }

    /// <summary>
    /// Both tuples must follow the order of the out parameters, which differs from the order of the
    /// fields: rotateOffset comes second here. As all six are floats, the compiler would not notice
    /// two of them swapped.
    /// </summary>
    public void GetCameraZoomData(
        bool inZoomOut,
        out float offset,
        out float rotateOffset,
        out float height,
        out float sideOffset,
        out float targetHeight,
        out float distance
    ) =>
        (offset, rotateOffset, height, sideOffset, targetHeight, distance) = inZoomOut
            ? (
                zoom_out_camera_offset,
                zoom_out_camera_rotate_offset,
                zoom_out_camera_height,
                zoom_out_camera_side_offset,
                zoom_out_camera_target_height,
                zoom_out_camera_distance
            )
            : (
                zoom_in_camera_offset,
                zoom_in_camera_rotate_offset,
                zoom_in_camera_height,
                zoom_in_camera_side_offset,
                zoom_in_camera_target_height,
                zoom_in_camera_distance
            );

    /// <summary>The scenes of a stage from this one on. A chain that leads back ends there.</summary>
    /// <param name="tables">Those of the running game unless others are given, such as the server's.</param>
    public static int[] GetLinkSceneIDs(int scene, UGameTableManager? tables = null)
    {
        // The running game's tables are fetched only if the caller gives none.
        tables ??= UGameTableManager.Instance;
        var chain = new List<int>();
        // Stops at a missing row, at a scene that names itself, which is not added, or at one
        // already in the list. With 10 leading to 11 and 11 back to 10, the result is 10, 11;
        // without the last test the loop would never end.
        while (tables.GetStageScene(scene) is { } row && row.next_scene != scene && !chain.Contains(scene))
        {
            chain.Add(scene);
            scene = row.next_scene;
        }
        // Empty if the first scene has no row.
        return [.. chain];
    }

    /// <summary>
    /// The walk starts at the next scene, because from this one its own id would be in the list
    /// without any loop. If 10 and 11 lead to each other, the walk from 11 gives 11, 10 and so row
    /// 10 is reported. A scene that merely leads into a loop is not reported, nor is one that names
    /// itself. Passing Tables checks the row against its own set of tables. Null means no mistake.
    /// </summary>
    internal override string? Mistake() =>
        next_scene != id && GetLinkSceneIDs(next_scene, Tables).Contains(id) ? "its chain of scenes leads back to it" : null;

    /// <summary>
    /// Covers this scene alone; whoever needs a whole stage has to visit each scene of the chain.
    /// </summary>
    public override void CollectionAssetData(List<FAssetInfo> assets)
    {
        AddAssetData(EGameAssetType.Template, assets, spawn_prefeb, boss_camanim_prefab);
        Collect(assets, Tables.GetGameBGMTable, scene_bgm_id);
    }
}

/// <summary>The badge of a stage's difficulty.</summary>
public sealed class UTable_StageGrade : CSVData
{
    [Image]
    public int icon_id;

    [Text]
    public int ui_string;
}

/// <summary>A reward that a stage's panel shows.</summary>
public sealed class UTable_StagePreview : CSVData
{
    [Row<UTable_StageEnter>]
    public int stage_id;
    /// <summary>
    /// Also tells what kind of thing reward_id is, so the two must be changed together.
    /// </summary>
    public int table_type; // 0 hides it

    [Reward(nameof(table_type))]
    public int reward_id;

    [Text]
    public int ui_string;
}

/// <summary>A passive skill that a stage grants.</summary>
public sealed class UTable_StageAbility : CSVData
{
    [Row<UTable_StageEnter>]
    public int stage_id;
    public int condition_type,
        condition_value,
        target;

    [Row<UTable_PassiveSkill>]
    public int passive_id;
}

/// <summary>Help that can be bought for a stage.</summary>
[Unbroken]
public sealed class UTable_StageAdvantage : CSVData
{
    /// <summary>
    /// What stage_advantageGroup of a stage refers to; rows with the same number form one offer.
    /// </summary>
    public int ability_group_id,
        ability_type,
        ability_value;

    [Text]
    public int ability_string;

    [Row<UTable_Item>]
    public int item_id;
    public int ability_price;
}

/// <summary>Stamina that friends add to a secret stage.</summary>
public sealed class UTable_SecretStageStamina : CSVData
{
    public int secret_group,
        friend_rank_lv,
        add_stamina_count;
}

/// <summary>The price of reviving for the first, second and each further time.</summary>
public sealed class UTable_Revive : CSVData
{
    public int value;
}

/// <summary>A reward for a place in a stage's ranking.</summary>
public sealed class UTable_PlayerStageRankReward : CSVData
{
    /// <summary>
    /// Gives reward_item_id its meaning, as the same id can stand for different things under
    /// different types.
    /// </summary>
    public int reward_table_type;

    [Reward(nameof(reward_table_type))]
    public int reward_item_id;
    public int reward_item_count;
    public string rank_reward_datetime = "";
}
