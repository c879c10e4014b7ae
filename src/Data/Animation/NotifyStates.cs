namespace Kestrin.Data;

/// <summary>Sets the action state and hit reactions while open.</summary>
public sealed class NotifyState : AnimSetNotifyData
{
    public UGameDefine.EStateType stateType;
    public bool ignoreRecoil,
        ignoreStatusBar;
}

/// <summary>Makes the actor hittable while open.</summary>
public sealed class NotifyHittable : AnimSetNotifyData;

/// <summary>Makes the actor not hittable while open.</summary>
public sealed class NotifyNotHittable : AnimSetNotifyData;

/// <summary>Lets the actor move while open.</summary>
public sealed class NotifyMovable : AnimSetNotifyData;

/// <summary>Keeps the actor from moving while open.</summary>
public sealed class NotifyNotMovable : AnimSetNotifyData;

/// <summary>Keeps the actor from blocking other movers while open.</summary>
public sealed class NotifyNotBlocking : AnimSetNotifyData;

/// <summary>Keeps the pawn from switching to its idle or move action while open.</summary>
public sealed class NotifyIgnoreIdle : AnimSetNotifyData;

/// <summary>Hides the actor's body while open.</summary>
public sealed class NotifyHiddenCHA : AnimSetNotifyData;

/// <summary>Ghost mode of monsters.</summary>
public sealed class NotifyGhostState : AnimSetNotifyData
{
    public EGhostType GhostType;
}

/// <summary>Skill immunity of monsters while open.</summary>
public sealed class NotifySkillImmune : AnimSetNotifyData
{
    public ERimColorPriority rimColor = ERimColorPriority.SkillImmune_NC;
}

/// <summary>Scripted death.</summary>
public sealed class NotifyDie : AnimSetNotifyData
{
    public bool isSkipDeathAct;
}

/// <summary>Announces the coming skill of a strong monster.</summary>
public sealed class NotifyPreSpot : AnimSetNotifyData;

/// <summary>Opens the break spot of a strong monster.</summary>
public sealed class NotifySpot : AnimSetNotifyData
{
    public float skillSpotTime = 1.5f;
    public ERimColorPriority rimColor;
}

/// <summary>Opens the break spot with the SkillImmune_NC rim colour and the weak-point cue.</summary>
public sealed class NotifySpotNC : AnimSetNotifyData
{
    public float skillSpotTime = 3;
    public ERimColorPriority rimColor = ERimColorPriority.SkillImmune_NC;
}

/// <summary>Marks a stretch with the ReserveSkill rim light and the cancel-spot state.</summary>
public sealed class NotifyCancelSpot : AnimSetNotifyData;
