namespace Kestrin.Client.Units;

/// <summary>Orders of the hero list. Some are the player's choice, others belong to a screen.</summary>
public enum ESortType
{
    TeamUp,
    TeamDown,
    GradeUp,
    GradeDown,
    LevelUp,
    LevelDown,
    Selvas,
    Myers,
    Inua,
    Jin,
    Traga,
    Stun,
    Aerial,
    Down,
    Knockback,
    Position,
    Support,
    Attack,
    Defence,
    BuildUp,
    Evolution,
    RaidUseUnitDown,
    Grade_1,
    Grade_2,
    Grade_3,
    Grade_4,
    Grade_5,
    Grade_6,
    GoAndStop,
    None,
}

/// <summary>What the hero list is shown for.</summary>
public enum EScrollType
{
    None = -1,
    UnitManage,
    Reinforce,
    ClassUp,
    SkillUp,
    UnitSell,
    Max,
}

/// <summary>The kind of screen that shows the list.</summary>
public enum ESceneType
{
    None,
    PvP,
    InfinityTower,
    GoAndStop,
    RegionRaid,
    GuildDominion,
}
