/*
 * Names the codes for hero data: team slots and presets, orbs, hero book goals, votes and
 * statistics. The enums are plain values without logic. Several overlap in meaning but not in
 * numbering, so a value has to stay with its own enum.
 */
namespace Kestrin.Data;

/// <summary>Which hero data to reload.</summary>
public enum eSyncUnitType
{
    All,
    UseGuildRaid,
}

/// <summary>Which statistics are asked for.</summary>
public enum eUnitStatisticsType
{
    None,
    Unit,
    Orb,
    Orb_Ex,
}

/// <summary>Option slot of an orb.</summary>
public enum eOrbOptionSlot
{
    /// <summary>
    /// Counts from 1, so a zero-based array needs the value minus one: Option_4 is index 3.
    /// </summary>
    Option_1 = 1,
    Option_2 = 2,
    Option_3 = 3,
    Option_4 = 4,
}

/// <summary>Orb or extra orb.</summary>
public enum eOrb : byte
{
    NONE,
    ORB,
    ORB_EX,
}

/// <summary>Orb categories.</summary>
public enum eOrbCateType
{
    Vitality = 1,
    Bravery = 2,
    IronWall = 3,
    Concetration = 4,
    Punishment = 5,
    Grit = 6,
    Resistance = 7,
    Precision = 8,
    Persistence = 9,
    Preservation = 10,
}

/// <summary>Slots of a five-hero team.</summary>
public enum eTeamExtendSlot : byte
{
    TEAM_LEADER,
    TEAM_MEMBER_1,
    TEAM_MEMBER_2,
    TEAM_MEMBER_3,
    TEAM_MEMBER_4,
    /// <summary>
    /// Equals 5, the number of slots above, so it can size an array but is no slot itself.
    /// </summary>
    MAX,
}

/// <summary>Team slots of the server.</summary>
public enum eTeamSlot : byte
{
    TEAM_LEADER,
    TEAM_MEMBER_1,
    TEAM_MEMBER_2,
    /// <summary>
    /// Shares the number 3 with TEAM_MEMBER_3 of eTeamExtendSlot, so a cast between the two enums
    /// turns one role into the other.
    /// </summary>
    TAG_LEADER,
    MAX,
}

/// <summary>Team presets.</summary>
public enum eTeamType : byte
{
    STAGE_1 = 0,
    STAGE_2 = 1,
    STAGE_3 = 2,
    STAGE_4 = 3,
    STAGE_5 = 4,
    STAGE_6 = 5,
    RAID_1 = 10,
    RAID_2 = 11,
    PVP = 20,
    /// <summary>
    /// League presets add the league number to the base of their block: PVP_LEAGUE_3 is 20 + 3 =
    /// 23, and PVP_LEAGUE_3_2 is 40 + 3 = 43.
    /// </summary>
    PVP_LEAGUE_1 = 21,
    PVP_LEAGUE_2 = 22,
    PVP_LEAGUE_3 = 23,
    PVP_LEAGUE_4 = 24,
    PVP_LEAGUE_5 = 25,
    PVP_DEFENSE = 30,
    PVP_DEFENSE_LEAGUE_1 = 31,
    PVP_DEFENSE_LEAGUE_2 = 32,
    PVP_DEFENSE_LEAGUE_3 = 33,
    PVP_DEFENSE_LEAGUE_4 = 34,
    PVP_DEFENSE_LEAGUE_5 = 35,
    PVP_2 = 40,
    PVP_LEAGUE_1_2 = 41,
    PVP_LEAGUE_2_2 = 42,
    PVP_LEAGUE_3_2 = 43,
    PVP_LEAGUE_4_2 = 44,
    PVP_LEAGUE_5_2 = 45,
    PVP_3 = 50,
    PVP_LEAGUE_1_3 = 51,
    PVP_LEAGUE_2_3 = 52,
    PVP_LEAGUE_3_3 = 53,
    PVP_LEAGUE_4_3 = 54,
    PVP_LEAGUE_5_3 = 55,
    DRAGON_RAID_1 = 100,
    GUILD_DOMINATION_TEAM_1 = 200,
    GUILD_DOMINATION_TEAM_2 = 201,
    GUILD_DOMINATION_TEAM_3 = 202,
    GUILD_DOMINATION_TEAM_4 = 203,
    GUILD_DOMINATION_TEAM_5 = 204,
    GUILD_DOMINATION_TEAM_6 = 205,
}

/// <summary>Hero book achievements.</summary>
public enum eUnitBookAchieveType
{
    Unit_Grade,
    Nation_Collect,
    Unit_Collect,
}

/// <summary>Vote on a hero.</summary>
public enum eUnitVote : byte
{
    NONE,
    GOOD,
    BAD,
    MAX,
}
