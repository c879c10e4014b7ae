namespace Kestrin.Data;

/// <summary>How a ghost-state notify switches.</summary>
public enum EGhostType
{
    NotifyType,
    StartType,
    EndType,
}

/// <summary>Which action follows.</summary>
public enum ENextActionType
{
    ComboAttack,
    None,
}

/// <summary>How a bone turns during an action.</summary>
public enum RotateType
{
    Rotate_None,
    Rotate_Target,
    Rotate_Reset,
    Rotate_Disable,
    Rotate_FixDirection,
}

/// <summary>How a notify controls the animation of a scene object.</summary>
public enum ControlAnimationType
{
    ControlAnim_SetFrame,
    ControlAnim_Play,
}

/// <summary>Whether a scene object is switched on or off.</summary>
public enum ControlObjectEnableType
{
    Enable,
    Disable,
}

/// <summary>Rim lights; a lower value wins.</summary>
public enum ERimColorPriority
{
    None,
    SkillImmune_Red,
    SkillImmune_Blue,
    SkillImmune_NC,
    ReserveSkill,
    Max,
}
