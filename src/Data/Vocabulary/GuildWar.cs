namespace Kestrin.Data;

/// <summary>Phase of the guild war.</summary>
public enum eGuildDominationState
{
    None,
    Apply,
    Battle,
    Match,
    DailyCalculate,
    WeeklyCalculate,
    SeasonCalculate,
    SeasonEnd,
}

/// <summary>State of the current war.</summary>
public enum eGuildDominationCurrentState
{
    None,
    Battle,
    FastWin,
    FastLose,
}

/// <summary>How a war ended.</summary>
public enum eGuildDominationEndState
{
    None,
    Win,
    Lose,
    Draw,
    FastWin,
    FastLose,
}

/// <summary>Setting or removing a mark.</summary>
public enum eGuildDominationMarkingAction
{
    None,
    Enter,
    Remove,
}

/// <summary>Kind of map mark.</summary>
public enum eGuildDominationMarking
{
    None,
    Attack,
    Defense,
}

/// <summary>Number of a map mark.</summary>
public enum eGuildDominationMarkingNumber
{
    None,
    Marking_1,
    Marking_2,
    Marking_3,
    Marking_4,
    Marking_5,
}

/// <summary>State of a map tile.</summary>
public enum eGuildDominationMapState
{
    None,
    Headquarters,
    Base,
    Occupation,
}

/// <summary>Protection or battle on a tile.</summary>
public enum eGuildDominationLocationState
{
    None,
    Protection,
    Battle,
}

/// <summary>Kind of map tile.</summary>
public enum eGuildDominationTileType
{
    None = 0,
    Hole = 1,
    Plain = 2,
    Forest = 3,
    Mountain = 4,
    Animal = 5,
    Desert = 6,
    Headquarters = 21,
    Base = 22,
    Farm = 23,
    Woodworking = 24,
    Quarry = 25,
    Barricade = 26,
    Armory = 27,
}

/// <summary>War items.</summary>
public enum eGuildDominationItem
{
    None = 0,
    Shield = 1,
    FruitStartLimit = 11,
    FruitInfluenceSelvasLimit = 12,
    FruitInfluenceInuaLimit = 13,
    FruitInfluenceJineLimit = 14,
    FruitInfluenceTragaLimit = 15,
    FruitInfluenceUndercityLimit = 16,
    Trap = 21,
    TrapSilenceOff = 22,
    MeteorRandom = 31,
    MeteorTarget = 32,
    StaminaRecovery = 41,
    StaminaRecoveryAll = 42,
    StaminaRecoveryPersonal = 45,
    UnitLimitRelease = 51,
    DamageIncreased = 61,
    DamageReceivedReduced = 62,
}

/// <summary>Daily result of the guild war.</summary>
public enum eDominationDailyResultType : byte
{
    NONE,
    WIN,
    DEFEAT,
    DRAW,
    MAX,
}

/// <summary>Lines of the guild war message log.</summary>
public enum eDominationMessageType
{
    None = 0,
    Attack = 1,
    Occupation = 2,
    Arrangement = 3,
    DefensiveSuccess = 4,
    Collect = 5,
    Reinforce = 6,
    ItemUse = 7,
    DefensiveFail = 8,
    AttackFail = 9,
    AttackRemove = 10,
}

/// <summary>Roles of war buildings and items on the server.</summary>
public enum eGuildDominationBuildingRole
{
    None = 0,
    LifeMana = 2,
    WisdomMana = 3,
    AspireMana = 4,
    BuffAttack = 11,
    BuffDefense = 12,
    Shield = 21,
    Meteor = 22,
    StarLimit = 31,
    InfluenceLimit = 32,
    StaminaRecovery = 41,
    StaminaRecoveryPersonal = 42,
    UnitLimitRelease = 51,
    DefenseMonster = 61,
}

/// <summary>Guild war leagues.</summary>
public enum eGuildDominationLeague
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

/// <summary>Reasons for guild war points.</summary>
public enum eGuildDominationPointType
{
    None,
    Attact,
    Clear,
    Defense,
    Natural,
    Build,
    Item,
    DefenseSuccess,
}
