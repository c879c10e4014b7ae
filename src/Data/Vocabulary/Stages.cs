namespace Kestrin.Data;

/// <summary>How a secret stage was opened.</summary>
public enum eSecretStageOpenType : short
{
    eOPEN_TYPE_GAGE,
    eOPEN_TYPE_PIECE,
}

/// <summary>State of an expedition card.</summary>
public enum eCardStatusType : byte
{
    NONE = 0,
    CLOSE = 1,
    WAIT = 2,
    CREATE = 3,
    CREATE_COMPLETE = 4,
    EXPLORE = 7,
    EXPLORE_COMPLETE = 8,
}

/// <summary>Kinds of expedition cards.</summary>
public enum eCardType : byte
{
    NONE,
    AIRSHIP,
    RESOURCE,
    EXPLORE,
}

/// <summary>Panels of an area exploration.</summary>
public enum ePanelType : byte
{
    NONE,
    BEGIN,
    END,
    MOVE,
    EXPENSIVE_ACTION_POINT,
    CURE_ACTION_POINT,
    DISABLE_MOVE,
    ITEM,
}

/// <summary>Owner of a secret stage.</summary>
public enum eSecretStageOwnerType
{
    eSECRET_STAGE_OWNER_IS_USER = 1,
    eSECRET_STAGE_OWNER_IS_GUILD = 2,
}

/// <summary>Stage kinds of the server.</summary>
public enum eStageType : byte
{
    None = 0,
    Adventure = 1,
    InfinityTower = 2,
    Daily = 3,
    Weekly = 4,
    Pvp = 5,
    Cronicle = 6,
    Raid = 7,
    Secret = 8,
    Gigant = 9,
    Event = 10,
    Wave = 11,
    Dragon = 12,
    Domination = 13,
}

/// <summary>Stamina kinds of the server.</summary>
public enum eStaminaType
{
    None,
    Adventure,
    InfinityTower,
    Pvp,
    SpecialPvp,
    GuildRaid,
    DragonRaid,
    GuildDomination,
}
