/*
 * Holds the rows of two raid modes: stages, boxes and points for the guild raid, and bosses,
 * advice and rewards for the region raid. Most of it is plain data that points to stages,
 * monsters, units or rewards by number. The few methods follow a guild stage through its group to
 * an entry panel, or gather numbered columns into arrays of fixed length.
 */
namespace Kestrin.Data;

/// <summary>A stage of the guild raid.</summary>
public sealed class UTable_GuildRaidStage : CSVData
{
    [Row<UTable_StageEnter>]
    public int stage_id;

    [Row<UTable_StageGroup>]
    public int stage_group_id;
    public int stage_type,
        suppression_clear_stars,
        suppression_time_limit;

    [Row<UTable_Monster>]
    public int suppression_boss_id;
    public int suppression_point_value;

    /// <summary>
    /// Null if the group has no row. GetStageEnterTable builds on this: it goes by the group's
    /// stage_1 and not by stage_id, and asks for stage 0 when the group is missing.
    /// </summary>
    public UTable_StageGroup? GetStageGroupTable() => Tables.GetStageGroupTable(stage_group_id);

    /// <summary>The first stage of the group.</summary>
    public UTable_StageEnter? GetStageEnterTable() => Tables.GetStageEnterTable(GetStageGroupTable()?.stage_1 ?? 0);
}

/// <summary>A box to win in the guild raid.</summary>
public sealed class UTable_GuildRaidRewardBox : CSVData
{
    [Sprite]
    public int reward_icon_id;

    [Text]
    public int reward_string_id,
        reward_condition_string_id;
    public int reward_condition;

    /// <summary>
    /// Matched against item_id of the chest rows, not against their own ids.
    /// </summary>
    [Row<UTable_ChestInfo>(nameof(UTable_ChestInfo.item_id))]
    public int reward_id;
}

/// <summary>Points for a place in the guild raid.</summary>
[Unbroken]
public sealed class UTable_GuildRaidRankReward : CSVData
{
    public int reward_point;
}

/// <summary>A boss of the region raid.</summary>
public sealed class UTable_RegionRaidBossSchedule : CSVData
{
    [Row<UTable_StageEnter>]
    public int stage_id;

    [Row<UTable_StageGroup>]
    public int stage_group_id;
    /// <summary>
    /// A long, since an int ends at about 2.1 billion.
    /// </summary>
    public long max_damage;
    public int reward_boost_1,
        reward_boost_2,
        reward_boost_3;

    /// <summary>
    /// The column's heading is the name that the bool property below uses, so the field has another
    /// name and the attribute ties it to the column.
    /// </summary>
    [ColumnName("isPlayOn")]
    public int play_on;

    /// <summary>
    /// Only 1 means yes; 0, 2 or a negative number mean no.
    /// </summary>
    public bool isPlayOn => play_on == 1;
}

/// <summary>Advice against a boss of the region raid.</summary>
public sealed class UTable_RegionRaidBossTip : CSVData
{
    [Row<UTable_StageEnter>]
    public int stage_id;

    [Text]
    public int desc_ui_string;
    public int brake_point,
        recommend_type;

    [Image]
    public int weak_point_visual_1;

    [Text]
    public int weak_point_ui_string_1;

    [Image]
    public int weak_point_visual_2;

    [Text]
    public int weak_point_ui_string_2;

    [Row<UTable_Unit>]
    public int recommend_unit_1,
        recommend_unit_2,
        recommend_unit_3,
        recommend_unit_4,
        recommend_unit_5;

    /// <summary>
    /// Index 0 or 1 here and in GetWeakPointUIStringList means the same weak point, so both must
    /// keep their order.
    /// </summary>
    public int[] GetWeakPointVisualIDList() => [weak_point_visual_1, weak_point_visual_2];

    public int[] GetWeakPointUIStringList() => [weak_point_ui_string_1, weak_point_ui_string_2];

    /// <summary>
    /// Has five entries whatever the columns hold; a column of 0 stays in its place as 0.
    /// </summary>
    public int[] GetRecommendUnitList() =>
        [recommend_unit_1, recommend_unit_2, recommend_unit_3, recommend_unit_4, recommend_unit_5];
}

/// <summary>The reward for places in the region raid.</summary>
public sealed class UTable_RegionRaidRankReward : CSVData
{
    public int ui_string,
        min_rank,
        max_rank,
        reward_ui_string;

    [Row<UTable_RewardGroup>(nameof(UTable_RewardGroup.group_id))]
    public int reward_id;
    public int theme_rank_group;
}
