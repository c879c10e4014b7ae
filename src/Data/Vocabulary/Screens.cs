namespace Kestrin.Data;

/// <summary>Guide box forms in the lobby.</summary>
public enum EVENT_BTN_TYPE
{
    Circle,
    Square,
    LongCircle,
    Rounding10px,
    Rounding25px,
    NoneBox,
    None,
}

/// <summary>Which touches the overlay lets through.</summary>
public enum TOUCH_EVENT_TYPE
{
    Disable,
    Enable,
}

/// <summary>Resident out-game screens; each name is the scene's name.</summary>
public enum SceneName
{
    Guild = 0,
    GuildRaidIntermission = 1,
    Buddy = 2,
    Lobby = 3,
    Achievements = 4,
    Compose = 5,
    CostumeMain = 6,
    CostumeShop = 7,
    PuzzleInterMission = 8,
    FestivalShop = 9,
    FestivalLobby = 10,
    GoAndStopInterMission = 11,
    Help = 12,
    HeroBook = 13,
    HeroBookInfomation = 14,
    HeroInfomation = 15,
    HeroClassup = 16,
    HeroManagement1 = 17,
    HeroOrb = 18,
    HeroOrbSell = 19,
    HeroSell = 20,
    HeroSkillLevelup = 21,
    HeroUltimate = 22,
    HeroUpgrade = 23,
    PVPInterMission = 24,
    RubyShop = 25,
    Shop = 26,
    HeroSummon = 27,
    TimeShop = 28,
    TitleBook = 29,
    WorldMap = 30,
    InfinityTowerInterMission = 31,
    Expedition = 32,
    Statistics = 33,
    GuildDominionLobby = 34,
    GuildDominionField = 35,
    None = 36,

    /// <summary>Behind <see cref="None"/>, so that it is loaded only when it is asked for.</summary>
    HeroStory = 37,
}

/// <summary>Edge the tooltip keeps to.</summary>
public enum RESOLUTION_TYPE
{
    None,
    Top,
    Bottom,
}
