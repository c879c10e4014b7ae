using System.Numerics;

namespace Kestrin.Data;

/// <summary>Which abilities of the running attack or skill a strike carries, and whom it may meet.</summary>
public abstract class AbilityNotifyData : AnimSetNotifyData
{
    public bool stiffenTiming;
    public float valueRate = 1;

    [Named(typeof(UGameDefine.ETargetType))]
    public int targetType;

    [Named(typeof(UGameDefine.EAbilityGroupType))]
    public int abilityGroup;
    public bool abilityIndex_1 = true,
        abilityIndex_2,
        abilityIndex_3,
        instAbilityIndex_1,
        instAbilityIndex_2,
        instAbilityIndex_3,
        useCondition_1,
        useCondition_2;
}

/// <summary>A strike that lands at once, with its sound and the effect shown on who is struck.</summary>
public abstract class HitNotifyData : AbilityNotifyData
{
    [Asset(UGameDefine.EPreLoadType.SoundFXID)]
    public int soundFXTableID;

    [Asset(UGameDefine.EPreLoadType.FXPath)]
    public string? hitDirFXPrefabName;
    public string hitDirFXPrefabGUID = "",
        hitDirBoneName = "";
    public bool hitDirFXAttach;

    [InElement("hitDirOffset")]
    public float hitDirOffSetX,
        hitDirOffSetY,
        hitDirOffSetZ;

    [InElement("hitDirFXScale")]
    public float hitDirFxScaleX,
        hitDirFxScaleY,
        hitDirFxScaleZ;

    [InElement("hitDirFXRotation")]
    public float hitDirFxRotateX,
        hitDirFxRotateY,
        hitDirFxRotateZ;
}

/// <summary>Strikes the pawns in a hit zone in front of the attacker.</summary>
public sealed class NotifyHit : HitNotifyData
{
    public bool bUseHeadRotation,
        bCollisionBoxShape;
    public float NearDistance,
        FarDistance,
        HeightMin,
        HeightMax,
        CenterAngle,
        Angle;

    [InElement("Offset")]
    public float offsetX,
        offsetY,
        offsetZ;
}

/// <summary>Strikes the current target, or the attacker itself, once.</summary>
public sealed class NotifyTargetHit : HitNotifyData
{
    public float hitDistance = 3;
    public bool nonReflect;
}

/// <summary>Ends a looping skill animation once enough pawns stand in a zone.</summary>
public sealed class NotifyTargetCheck : AnimSetNotifyData
{
    public float NearDistance,
        FarDistance,
        HeightMin,
        HeightMax,
        CenterAngle,
        Angle;

    [InElement("Offset")]
    public float offsetX,
        offsetY,
        offsetZ;

    [Named(typeof(UGameDefine.ETargetCheckNotifyType))]
    public int target_1,
        target_2,
        target_3;
    public int index_1,
        count_1,
        index_2,
        count_2,
        index_3,
        count_3;
    public bool isPlayingAnim;
    public string animName = "None";
    public bool bDisableCheck;
}

/// <summary>Refreshes the stored position of the skill target.</summary>
public sealed class NotifyTargetPosition : AnimSetNotifyData;

/// <summary>Fires a projectile that carries a hit record.</summary>
public sealed class NotifyFireProjectile : AbilityNotifyData
{
    [InElement("offsetPosition")]
    public float offsetPosX,
        offsetPosY,
        offsetPosZ;

    [InElement("offsetRotation")]
    public float offsetRotateX,
        offsetRotateY,
        offsetRotateZ;
    public bool isTargetDirection;

    [Asset(UGameDefine.EPreLoadType.PrefabPath)]
    public string? projectileName;
    public string projectileGUID = "";
    public bool useCustomPosition,
        useCustomRotation;
    public int customActiveSkillTableID;
    public bool useCustomScale;
    public float customSpawnScaleRate = 1;
}

/// <summary>Spawns an area explosion that carries a hit record.</summary>
public sealed class NotifyFireAreaExplosion : AbilityNotifyData
{
    [InElement("spawnOffset")]
    public float spawnOffsetX,
        spawnOffsetY,
        spawnOffsetZ;
    public bool isAutoTarget,
        isTraceGround = true;

    [Named(typeof(EAreaExplosionPositionType))]
    public int positionTraceType;

    [Asset(UGameDefine.EPreLoadType.PrefabPath)]
    public string? areaExplosionName;
    public string areaExplosionGUID = "";
    public bool ignoreScale,
        useCustomPosition;
    public float customSpawnX,
        customSpawnY,
        customSpawnZ;
    public bool useCustomRotation;
    public Quaternion customSpawnRotation = Quaternion.Identity;
    public int customActiveSkillTableID;
    public bool useCustomScale;
    public float customSpawnScaleRate = 1;
}

/// <summary>Spawns a spirit actor with its own action set.</summary>
public sealed class NotifyFireSpiritPawn : AnimSetNotifyData
{
    [Asset(UGameDefine.EPreLoadType.PrefabPath)]
    public string? spiritPawnPrefabName;
    public string spiritPawnPrefabGUID = "";
    public bool isAutoTarget,
        isHittedStop;

    [InElement("offset")]
    public float offsetX,
        offsetY,
        offsetZ;
    public bool isBillboard;

    [InElement("rotation")]
    public float rotationX,
        rotationY,
        rotationZ;

    [InElement("scale")]
    public float scaleX,
        scaleY,
        scaleZ;
    public string startAnim = "";
}

/// <summary>Sets the flight speed of a spirit actor.</summary>
public sealed class NotifySpiritSpeed : AnimSetNotifyData
{
    public float speed,
        accel,
        maxSpeed = 20,
        minSpeed;
}
