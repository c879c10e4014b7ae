/*
 * Describes the rows of the guild war: tiles, items, leagues, rank rewards and seasons. Tiles and
 * items derive from DominionRow, which searches their roles; the subclasses only supply the Roles
 * array, built from their numbered columns. Both also return their costs as two lists that are
 * matched by index. Tiles further sort themselves into buildings and important buildings by the
 * number of their type. The remaining classes hold data only.
 */
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Data;

/// <summary>What tiles and items of the war share: up to three roles, each with a value and a passive skill.</summary>
public abstract class DominionRow : CSVData
{
    /// <summary>
    /// Gives the three slots in column order. Both subclasses build a new array on each read, so a
    /// change to the array does not reach the row.
    /// </summary>
    protected abstract (int Type, int Value, int Skill)[] Roles { get; }

    /// <summary>
    /// Tells a missing role from a role whose value is 0, which GetRoleValue alone cannot do. Slots
    /// left at type 0 are searched too, so a role type numbered 0 would match them.
    /// </summary>
    public bool HasRoleType(GUILD_DOMINION_ROLE_TYPE inRoleType) => Array.Exists(Roles, role => role.Type == (int)inRoleType);

    /// <summary>
    /// Takes the first slot of that type, so a second slot with the same type is ignored. When none
    /// matches, Array.Find returns a default tuple and the result is 0, not an exception. With
    /// slots (4, 30, 900) and (6, 5, 901), role type 6 gives 5 and role type 7 gives 0.
    /// </summary>
    public int GetRoleValue(GUILD_DOMINION_ROLE_TYPE inRoleType) => Array.Find(Roles, role => role.Type == (int)inRoleType).Value;

    /// <summary>
    /// Searches as GetRoleValue does, so both answer from the same slot; 0 means no such role or a
    /// role without a skill.
    /// </summary>
    public int GetPassiveSkillTableID(GUILD_DOMINION_ROLE_TYPE inRoleType) =>
        Array.Find(Roles, role => role.Type == (int)inRoleType).Skill;
}

/// <summary>A kind of tile on the war's map.</summary>
public sealed class UTable_DominionTile : DominionRow
{
    public int tile_group;

    [Values<GUILD_DOMINION_TILE_TYPE>]
    public int tile_type;
    public int tile_lv,
        develop_group;

    [Text]
    public int ui_string,
        note_ui_string;

    [Sprite]
    public int resource_tile_id,
        resource_icon_id;

    [Texture]
    public int resource_thumbnail_id;

    [Row<UTable_StageScene>]
    public int map_id;

    /// <summary>
    /// Refers to tiles by their develop_group and not by their id, as function_next_id does, so one
    /// value can stand for several tiles.
    /// </summary>
    [Row<UTable_DominionTile>(nameof(develop_group))]
    public int function_develop;

    [Row<UTable_DominionTile>]
    public int function_next_id;
    public int function_attack,
        function_have,
        function_item,
        defense_team,
        dominion_point,
        role_count;

    [Values<GUILD_DOMINION_ROLE_TYPE>]
    public int role_01_type,
        role_02_type,
        role_03_type;
    public int role_01_value,
        role_02_value,
        role_03_value,
        cost_count;

    [Row<UTable_Item>]
    public int cost_01_type,
        cost_02_type,
        cost_03_type,
        cost_04_type;
    public int cost_01_value,
        cost_02_value,
        cost_03_value,
        cost_04_value,
        cost_pay_type,
        cost_pay_value;

    [Row<UTable_PassiveSkill>]
    public int passive_skill_id_1,
        passive_skill_id_2,
        passive_skill_id_3;

    /// <summary>
    /// Joins type, value and skill by the number in their names. role_count is not consulted, so
    /// the three slots are present even when fewer are filled.
    /// </summary>
    protected override (int Type, int Value, int Skill)[] Roles =>
        [
            (role_01_type, role_01_value, passive_skill_id_1),
            (role_02_type, role_02_value, passive_skill_id_2),
            (role_03_type, role_03_value, passive_skill_id_3),
        ];

    /// <summary>
    /// Entry i belongs to entry i of GetCostValueList. Both lists have four entries whatever
    /// cost_count says, so unfilled costs appear as 0, and cost_pay_type is not among them.
    /// </summary>
    public List<int> GetCostTypeList() => [cost_01_type, cost_02_type, cost_03_type, cost_04_type];

    public List<int> GetCostValueList() => [cost_01_value, cost_02_value, cost_03_value, cost_04_value];

    /// <summary>
    /// Relies on the numeric order of the enum: both ends count, and whatever is numbered between
    /// them is a building. IsImportant starts from this range and leaves out three kinds, so a new
    /// kind numbered inside it counts as important unless it is excluded there.
    /// </summary>
    public bool IsBuilding() =>
        tile_type is >= (int)GUILD_DOMINION_TILE_TYPE.StartingBase and <= (int)GUILD_DOMINION_TILE_TYPE.Temple_ReflectShield;

    /// <summary>A base or a temple.</summary>
    public bool IsImportant() =>
        IsBuilding()
        && (GUILD_DOMINION_TILE_TYPE)tile_type
            is not (GUILD_DOMINION_TILE_TYPE.Farm or GUILD_DOMINION_TILE_TYPE.Woodworking or GUILD_DOMINION_TILE_TYPE.StonePit);
}

/// <summary>An item that guilds use in the war.</summary>
public sealed class UTable_DominionItem : DominionRow
{
    [Text]
    public int ui_string,
        note_ui_string;

    [Sprite]
    public int icon_id;

    [Values<GUILD_DOMINION_TARGET_TYPE>]
    public int target_type;
    public int item_category;

    [Values<GUILD_DOMINION_KEEP_TYPE>]
    public int keep_type;
    public int keep_value,
        view_item,
        role_count;

    [Values<GUILD_DOMINION_ROLE_TYPE>]
    public int role_01_type,
        role_02_type,
        role_03_type;
    public int role_01_value,
        role_02_value,
        role_03_value;
    public string monster_prefab = "";
    public int price_value,
        cost_count;

    [Row<UTable_Item>]
    public int cost_01_type,
        cost_02_type,
        cost_03_type,
        cost_04_type;
    public int cost_01_value,
        cost_02_value,
        cost_03_value,
        cost_04_value,
        cost_pay_type,
        cost_pay_value;

    [Row<UTable_PassiveSkill>]
    public int passive_skill_id_1,
        passive_skill_id_2,
        passive_skill_id_3;

    /// <summary>
    /// Repeats the tile's mapping over this class's own columns; a fourth role would have to be
    /// added to both.
    /// </summary>
    protected override (int Type, int Value, int Skill)[] Roles =>
        [
            (role_01_type, role_01_value, passive_skill_id_1),
            (role_02_type, role_02_value, passive_skill_id_2),
            (role_03_type, role_03_value, passive_skill_id_3),
        ];

    public List<int> GetCostTypeList() => [cost_01_type, cost_02_type, cost_03_type, cost_04_type];

    public List<int> GetCostValueList() => [cost_01_value, cost_02_value, cost_03_value, cost_04_value];

    /// <summary>
    /// Compares the raw numbers of GUILD_DOMINION_TARGET_TYPE, so renumbering that enum would
    /// change the answer unnoticed. For example, 3 and 5 give true, while 0, 4, 6 and 7 give false.
    /// </summary>
    public bool HasSelectTarget() => target_type is 1 or 2 or 3 or 5 or 8;
}

/// <summary>A league of the guild war.</summary>
[Unbroken]
public sealed class UTable_DominionLeague : CSVData
{
    [Text]
    public int ui_string,
        note_ui_string;

    [Sprite]
    public int league_icon_id;

    [Image]
    public int icon_id,
        icon_id_2;
    public int league_grade,
        map_group,
        league_point_min,
        league_point_max,
        league_point_reset,
        dominion_cost_type,
        dominion_cost_value,
        function_ox_build,
        function_ox_enhance,
        function_ox_item,
        reward_guild_point_attack,
        reward_guild_point_clear,
        reward_guild_point_defense,
        reward_guild_point_safe,
        reward_guild_point_natural,
        reward_guild_point_build,
        reward_guild_point_item;

    [Row<UTable_ChestInfo>]
    public int reward_win_chest_id,
        reward_lose_chest_id,
        reward_draw_chest_id;

    [Row<UTable_CostumeInfo>]
    public int reward_season_costume_id;
    public int reward_season_id,
        bot_group;
}

/// <summary>The rewards for places in the guild war.</summary>
public sealed class UTable_DominionRank : CSVData
{
    [Text]
    public int ui_string;
    public int dominion_type,
        min_rank,
        max_rank;

    [Row<UTable_Item>]
    public int reward_item_id;

    [Image]
    public int reward2_icon_id;

    [Text]
    public int reward2_ui_string;
    public int reward_id,
        reward_season_emblem;

    [Texture]
    public int reward_emblem_resource_id;
}

/// <summary>A season of the guild war.</summary>
public sealed class UTable_DominionSeason : CSVData
{
    public int season_number;
    /// <summary>
    /// The dates stay as text and are not parsed or checked here, so whoever reads them must also
    /// handle an empty string.
    /// </summary>
    public string season_start_day = "",
        season_end_day = "",
        account_day = "",
        account_start_date = "",
        account_end_date = "";
}
