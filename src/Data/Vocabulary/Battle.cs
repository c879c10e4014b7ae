namespace Kestrin.Data;

/// <summary>Input mode of the party leader.</summary>
public enum ESwitchInput
{
    ESwitch_Nav,
    ESwitch_Joystick,
}

/// <summary>What the leader walks to in auto play.</summary>
public enum EAutoDestination
{
    PortalPoint,
    FarEnemy,
}

/// <summary>How a projectile hits.</summary>
public enum ProjHitType
{
    Overlap,
    Once,
    TickTime,
    NonHit,
}

/// <summary>What ends a projectile's flight.</summary>
public enum ProjLifeType
{
    Distance,
    Time,
}

/// <summary>How an area explosion hits.</summary>
public enum EAreaExplosionHitType
{
    None,
    Once,
    Normal,
    TimeHit,
    InOutBuff,
}

/// <summary>What an area explosion follows.</summary>
public enum EAreaExplosionPositionType
{
    None,
    TraceInstigator,
    TraceTarget,
}

/// <summary>Crowd-control kinds that passives resist; indexes unControlResist.</summary>
public enum EPassiveUncontrolResistType
{
    None,
    Aerial,
    Down,
    Knockback,
    Stun,
    Pull,
    TimeStop,
}

/// <summary>Debuff kinds that passives reflect; indexes debuffReflect.</summary>
public enum EPassiveReflectDebuffType
{
    None,
    Silence,
    SpeedDown,
    Burning,
    Poisoning,
    Bleeding,
    ElectricShock,
}

/// <summary>Why a skill icon is locked.</summary>
public enum EPriorityLockSkillIconType
{
    None,
    ChainSkillAction,
    Uncontrol,
    Silence,
    PlayingSkill,
    Max,
}

/// <summary>Animation phase of a skill.</summary>
public enum EActiveSkillAnimType
{
    None = -1,
    StartAnim = 0,
    LoopAnim = 1,
    EndAnim = 2,
    Complete = 3,
}

/// <summary>Reservation and cast state of a hero skill.</summary>
public enum EFlowSkillType
{
    None,
    Reserved,
    DragReserved,
    Activated,
    DragActivated,
}

/// <summary>Movement of a spawned tag hero.</summary>
public enum ETagRemoteMoveType
{
    None,
    SpawnMove,
    TargetMove,
}

/// <summary>Follow view of the battle camera.</summary>
public enum EFollowViewModeType
{
    None,
    RightSide,
    LeftSide,
    CenterBack,
}

/// <summary>Reasons to change an actor's colours; a lower value wins.</summary>
public enum EMatPriorityImpactType
{
    None = 0,
    ChangeMaterial = 1,
    InBufRange = 2,
    WeakBreakTimeTakeHit = 3,
    DraggableSkillTarget = 4,
    TakeCriticalHit = 5,
    TakeHit = 6,
    Freezing = 7,
    ElectricShock = 8,
    Burning = 9,
    Bleeding = 10,
    Poisoning = 11,
    Max = 12,
}
