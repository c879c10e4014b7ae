namespace Kestrin.Data;

/// <summary>Scales the actor's animation speed while open.</summary>
public sealed class NotifyAnimSpeed : AnimSetNotifyData
{
    public float animSpeed = 0.5f;
}

/// <summary>Switches to another action.</summary>
public sealed class NotifyChangeAnim : AnimSetNotifyData
{
    public string changeAnimName = "";
    public float blendFrame = 0.1f;
}

/// <summary>Lets the AI continue an attack combo.</summary>
public sealed class NotifyNextAction : AnimSetNotifyData
{
    public ENextActionType nextActionType;
}

/// <summary>Starts the extra action that an instant buff grants during a skill.</summary>
public sealed class NotifyBuffAddAnim : AnimSetNotifyData
{
    public string addAnimName = "";
}

/// <summary>Scales how fast the pawn turns.</summary>
public sealed class NotifyRotateSpeed : AnimSetNotifyData
{
    public float speedRate = 1;
}

/// <summary>Makes a bone aim at the pawn's focus.</summary>
public sealed class NotifyRotateTarget : AnimSetNotifyData
{
    public string boneName = "Bip001 Head";
    public RotateType rotateType = RotateType.Rotate_Target;
    public float rotateSpeedRate = 1;
    public bool isEnableNotifyEnd_RotateType;
    public RotateType notifyEnd_RotateType = RotateType.Rotate_Disable;
}

/// <summary>Plays a camera animation on the battle camera.</summary>
public sealed class NotifyCameraAnim : AnimSetNotifyData
{
    public string camAnimPrefabGUID = "";
    public bool isAttach;
    public float camAnimSpeed = 1,
        duration = 1,
        blendInTime = 0.1f,
        blendOutTime = 0.3f;

    [Asset(UGameDefine.EPreLoadType.PrefabPath)]
    public string? camAnimPrefabName;
}

/// <summary>Shakes the battle camera.</summary>
public sealed class NotifyCameraShake : AnimSetNotifyData
{
    public string shakePrefabGUID = "";
    public float shakeScale = 1;

    [Asset(UGameDefine.EPreLoadType.PrefabPath)]
    public string? shakePrefabName;
}

/// <summary>Changes the camera's background colour.</summary>
public sealed class NotifyChangeBgColor : AnimSetNotifyData
{
    [InElement("bgColor")]
    public float a,
        r,
        g,
        b;
}

/// <summary>Slows the rest of the world while the owner moves at full speed.</summary>
public sealed class NotifyBulletTime : AnimSetNotifyData;

/// <summary>Requests a short world slow-down during a chain skill.</summary>
public sealed class NotifyChainSkillGameSpeed : AnimSetNotifyData
{
    public float duration = 0.1f;
}

/// <summary>Hides the pawns between the camera and a hero.</summary>
public sealed class NotifyChainHiddenPicking : AnimSetNotifyData;

/// <summary>Marks the tag hero's part of a chain skill; nothing reacts to it.</summary>
public sealed class NotifyChainTagSkill : AnimSetNotifyData;
