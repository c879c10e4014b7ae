namespace Kestrin.Data;

/// <summary>Kind of versus ranking.</summary>
public enum eRankType : byte
{
    NONE,
    PVP_TOP_100,
    PVP_RANK,
    PVP_FRIENDS,
    PVP_GUILD,
}

/// <summary>Result of a versus battle.</summary>
public enum ePvpResultType : byte
{
    NONE,
    WIN,
    DEFEAT,
    ESCAPE,
    MAX,
}

/// <summary>State of a versus match.</summary>
public enum eMatchStatus : byte
{
    None,
    Playing,
    Win,
    Lose,
}

/// <summary>Versus leagues.</summary>
public enum ePvpLeagueType : byte
{
    NONE = 0,
    BRONZE_2 = 1,
    BRONZE_1 = 2,
    SILVER_2 = 3,
    SILVER_1 = 4,
    GOLD_2 = 5,
    GOLD_1 = 6,
    PLATINUM_2 = 7,
    PLATINUM_1 = 8,
    DIAMOND_2 = 9,
    DIAMOND_1 = 10,
    MASTER_2 = 11,
    MASTER_1 = 12,
    GOD = 13,
    MAX = 14,
}

/// <summary>Kinds of versus season rewards.</summary>
public enum ePvpReward : byte
{
    Rank,
    League,
}

/// <summary>Tab of the versus tactics popup.</summary>
public enum EditMenu
{
    BasicAI,
    SkillSequence,
}
