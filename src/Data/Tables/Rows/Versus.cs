/*
 * Holds the rows of the versus mode: leagues by score, rewards by rank, the teams that the game
 * plays itself, and the special leagues with their team limits and tactics. Leagues and ranks are
 * ranges whose rows are checked against the row before them. A bot row is turned into the same
 * unit and team records as a player's, and the two lists fit together only through the unit
 * numbers. A special league points to its limits by id, and the limit row unpacks its four column
 * pairs into a list.
 */
namespace Kestrin.Data;

/// <summary>A league of the versus mode.</summary>
[Unbroken]
public sealed class UTable_PVP : CSVData
{
    [Sprite]
    public int icon_id;

    [Text]
    public int ui_string,
        note_ui_string;
    public int min_score,
        max_score;

    [Sprite]
    public int reward_icon_id;

    [Text]
    public int reward_ui_string;
    public int reward_id,
        pvp_group;

    [Row<UTable_Achieve>]
    public int pvp_achieve;
    public int pvp_league_grade;

    /// <summary>
    /// Both ends belong to the league, so a score equal to max_score is still inside.
    /// </summary>
    public bool IsInclude(int inScore) => min_score <= inScore && inScore <= max_score;

    /// <summary>
    /// Reports the first problem only: the reward is looked at when the range has none. The
    /// neighbour is found as id - 1, so the ids must follow the order of the scores; the first
    /// league has no neighbour and passes null.
    /// </summary>
    internal override string? Mistake() =>
        Gap(min_score, max_score, Tables.GetPVPTable(id - 1)?.max_score) ?? UTable_RewardGroup.NotOne(Tables, reward_id);
}

/// <summary>The reward for places in the versus ranking.</summary>
public sealed class UTable_PvPRank : CSVData
{
    [Text]
    public int ui_string;
    public int min_rank,
        max_rank;

    [Sprite]
    public int reward_icon_id;

    [Text]
    public int reward_ui_string;
    public int reward_id,
        pvp_rank_group;

    public bool IsInclude(int inRank) => min_rank <= inRank && inRank <= max_rank;

    /// <summary>
    /// Works as for the leagues, with the neighbour taken from the rank table by id - 1.
    /// </summary>
    internal override string? Mistake() =>
        Gap(min_rank, max_rank, Tables.GetPvPRankTable(id - 1)?.max_rank) ?? UTable_RewardGroup.NotOne(Tables, reward_id);
}

/// <summary>A team that the game plays itself. Its records look like a player's to every screen.</summary>
public abstract class UTable_Bot : CSVData
{
    public int bot_group,
        bot_score,
        bot_grade,
        bot_ultimate;

    /// <summary>
    /// Leader, first sub, second sub and striker are places 0 to 3 in Team. Both record lists are
    /// built in that order, so reordering Team changes slots and unit numbers alike.
    /// </summary>
    [Row<UTable_Unit>]
    public int bot_leader_unit_id;
    public int bot_leader_unit_lv;

    [Row<UTable_Unit>]
    public int bot_sub1_unit_id;
    public int bot_sub1_unit_lv;

    [Row<UTable_Unit>]
    public int bot_sub2_unit_id;
    public int bot_sub2_unit_lv;

    [Row<UTable_Unit>]
    public int bot_striker_unit_id;
    public int bot_striker_unit_lv;

    (int Unit, int Level)[] Team =>
        [
            (bot_leader_unit_id, bot_leader_unit_lv),
            (bot_sub1_unit_id, bot_sub1_unit_lv),
            (bot_sub2_unit_id, bot_sub2_unit_lv),
            (bot_striker_unit_id, bot_striker_unit_lv),
        ];

    /// <summary>
    /// Bots own no units, so the unit number is made up from the place: the leader gets 1, the
    /// striker 4. Experience is the exp_min of the unit_exp row with the bot's grade and the hero's
    /// level, or 0 without such a row. Any bot_ultimate other than 0 means an ultimate grade equal
    /// to bot_grade.
    /// </summary>
    public List<_UNIT_INFO> GetUnitInfoList() =>
        [
            .. Team.Select(
                (hero, place) =>
                    new _UNIT_INFO
                    {
                        _nUnitNo = place + 1,
                        _nUnitId = hero.Unit,
                        _nLevel = hero.Level,
                        _nExp =
                            Tables.GetUnitExpTableList().Find(row => row.grade == bot_grade && row.level == hero.Level)?.exp_min
                            ?? 0,
                        _nGrade = (byte)bot_grade,
                        _nUltimateGrade = (byte)(bot_ultimate != 0 ? bot_grade : 0),
                        _nSkillLevel1 = 1,
                        _nSkillLevel2 = 1,
                    }
            ),
        ];

    /// <summary>
    /// TeamSlot counts from 0 but UnitNo from 1. UnitNo must stay the same place + 1 as in
    /// GetUnitInfoList, or the slots would point to other units.
    /// </summary>
    public List<_TEAM_INFO> GetTeamInfoList(eTeamType type) =>
        [
            .. Team.Select(
                (hero, place) =>
                    new _TEAM_INFO
                    {
                        TeamType = (byte)type,
                        TeamSlot = (byte)place,
                        UnitNo = place + 1,
                        UnitID = hero.Unit,
                    }
            ),
        ];
}

/// <summary>A rival of the versus leagues.</summary>
public sealed class UTable_PVPBot : UTable_Bot;

/// <summary>A rival of the special leagues.</summary>
public sealed class UTable_SpecialPVPBot : UTable_Bot;

/// <summary>A special league with rules of its own.</summary>
public sealed class UTable_SpecialPVP : CSVData
{
    public int sp_league_group; // 0: the normal versus mode
    public int sp_league_number; // 1 to 5

    [Row<UTable_PVPTeamLimit>]
    public int team_limit_id;

    [Text]
    public int sp_banner_title_id,
        sp_banner_subtitle_id;

    [Texture]
    public int sp_banner_img_id;

    [Text]
    public int sp_guide_main_id,
        sp_guide_sub_id;

    [Texture]
    public int sp_league_img_id;

    [Text]
    public int sp_league_title_id;
    public int sp_league_lock,
        bot_group_id,
        pvp_group_id;

    /// <summary>
    /// Refers to the column pvp_rank_group, not to the id of a rank row, so several rows can belong
    /// to one league.
    /// </summary>
    [Row<UTable_PvPRank>(nameof(UTable_PvPRank.pvp_rank_group))]
    public int pvp_rank_group_id;
    public int pvp_achieve_group_id;

    public bool IsSpecialPVP() => sp_league_group != 0;

    /// <summary>
    /// An id of 0 stands for no limits, so ask this before looking up the limit row.
    /// </summary>
    public bool IsNotUseTeamLimit() => team_limit_id == 0;

    /// <summary>
    /// Adds the league number to PVP: 0 gives PVP itself, 2 the value two above it. The special
    /// teams must therefore follow PVP in eTeamType in league order.
    /// </summary>
    public eTeamType GetTeamType() => (eTeamType)(byte)((int)eTeamType.PVP + sp_league_number);
}

/// <summary>What a team of a special league must keep to.</summary>
public sealed class UTable_PVPTeamLimit : CSVData
{
    [Values<LimitType>]
    public int limit_type_1;
    public int limit_value_1;

    [Values<LimitType>]
    public int limit_type_2;
    public int limit_value_2;

    [Values<LimitType>]
    public int limit_type_3;
    public int limit_value_3;

    [Values<LimitType>]
    public int limit_type_4;
    public int limit_value_4;

    /// <summary>
    /// The tables store these as numbers, from None as 0 to AllowDuplicateUnit as 7. Inserting or
    /// moving a member would change the meaning of existing rows.
    /// </summary>
    public enum LimitType
    {
        None,
        UnitGroup,
        BattbleType,
        BornGrade,
        Ultimate,
        SpecificLeaderUnit,
        SpecificUnit,
        AllowDuplicateUnit,
    }

    public sealed record SpecialTeamLimitData(LimitType limitType, int limitValue);

    /// <summary>
    /// The value decides whether a pair counts, not the type. The pairs (1, 5), (0, 0), (6, 1001),
    /// (7, 0) give two limits, UnitGroup 5 and SpecificUnit 1001; the last is dropped for its 0.
    /// Without any limit the list is empty, not null.
    /// </summary>
    public List<SpecialTeamLimitData> GetLimitData()
    {
        ReadOnlySpan<(int Type, int Value)> pairs =
        [
            (limit_type_1, limit_value_1),
            (limit_type_2, limit_value_2),
            (limit_type_3, limit_value_3),
            (limit_type_4, limit_value_4),
        ];
        var limits = new List<SpecialTeamLimitData>();
        foreach (var (type, value) in pairs)
            if (value != 0)
                limits.Add(new SpecialTeamLimitData((LimitType)type, value));
        return limits;
    }
}

/// <summary>A set of tactics that can be unlocked.</summary>
public sealed class UTable_PVPTacticsInfo : CSVData
{
    public int slot_1_rate,
        slot_2_rate,
        slot_3_rate;

    [Text]
    public int name_string_id,
        detail_string_id;
    public int visible,
        open_type,
        unlock_price_type,
        unlock_price_value,
        max_upgrade;
}
