using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>
/// What a pawn sends into the world. Each answers false when it has spawned nothing; the hit record then stays the caller's, who
/// gives it back.
/// </summary>
public partial class APawn
{
    /// <summary>An explosion looks for the ground from so far above its place, and lies so far above what it finds.</summary>
    const float GroundSearchHeight = 10,
        GroundClearance = 0.1f;

    /// <param name="isTargetDirection">It flies towards its target, if there is one, instead of in the given direction.</param>
    public bool SpawnProjectile(
        SceneObject? inPrefab,
        Vector3 inPosition,
        Vector3 inDirection,
        bool isTargetDirection,
        FHitData inHitData
    )
    {
        var target = (MySkillSystem != null && inHitData.skillTableID != 0 ? MySkillSystem.SkillTarget : GetEnemy()).Alive();
        if (isTargetDirection && target != null)
            inDirection = UGameStatices.GetDirection2D(inPosition, target.ActorPosition);
        if (Spawn<AProjectile>(inPrefab, null, inPosition, Angles.Look(inDirection)) is not { } projectile)
            return false;
        projectile.FireProjectile(this, inDirection, target, inHitData);
        return true;
    }

    public bool SpawnAreaExplosion(
        SceneObject? inPrefab,
        Vector3 inPosition,
        Vector3 inOffset,
        FHitData inHitData,
        bool isAutoTarget,
        bool isTraceGround,
        bool isNotifyCall,
        EAreaExplosionPositionType inPositionType
    ) =>
        SpawnAreaExplosion(
            inPrefab,
            inPosition,
            inOffset,
            inHitData,
            inTarget: null,
            isAutoTarget,
            isTraceGround,
            isNotifyCall,
            inPositionType
        );

    /// <param name="inOffset">In the pawn's axes; it counts only when the explosion is moved to a target.</param>
    /// <param name="isAutoTarget">It goes off where the running skill was aimed, or else at the pawn's enemy.</param>
    public bool SpawnAreaExplosion(
        SceneObject? inPrefab,
        Vector3 inPosition,
        Vector3 inOffset,
        FHitData inHitData,
        AActor? inTarget,
        bool isAutoTarget,
        bool isTraceGround,
        bool isNotifyCall,
        EAreaExplosionPositionType inPositionType
    )
    {
        var offset = Transform.DirectionToWorld(inOffset);
        if (isAutoTarget && isNotifyCall && MySkillSystem is { IsActiveSkill: true } skills && inHitData.skillTableID != 0)
        {
            inTarget = skills.SkillTarget.Alive();
            if (!Vectors.IsZero(skills.SkillTargetPosition))
                inPosition = skills.SkillTargetPosition + offset;
        }
        else if (isAutoTarget)
        {
            inTarget = GetEnemy().Alive();
            if (inTarget != null)
                inPosition = inTarget.ActorCenterPosition + offset;
        }

        var above = inPosition + Vector3.UnitY * GroundSearchHeight;
        if (isTraceGround && UGameStatices.RaycastBestBaseCollider(above, -Vector3.UnitY, float.PositiveInfinity, out var ground))
            inPosition = ground.Point + Vector3.UnitY * GroundClearance;

        var rotation = inHitData.isCustomRotation
            ? inHitData.customRotation
            : Angles.Look(UGameStatices.GetDirection2D(ActorPosition, inPosition));
        if (Spawn<AAreaExplosion>(inPrefab, Effects.Root, inPosition, rotation) is not { } explosion)
            return false;
        explosion.PositionType = inPositionType;
        explosion.FireAreaExplosion(this, inTarget, inHitData);
        return true;
    }

    [Obsolete(Uncalled.SoFar)]
    public virtual bool GetAreaExplosionTarget(out AActor? out_Target, out Vector3 out_SpawnLocation)
    {
        out_Target = GetEnemy().Alive();
        out_SpawnLocation = out_Target?.ActorPosition ?? Vector3.Zero;
        return !Vectors.IsZero(out_SpawnLocation);
    }

    /// <param name="isBillboard">It faces the camera instead of where the pawn looks.</param>
    /// <param name="isHittedStop">It ends where it has struck.</param>
    public bool SpawnSpiritPawn(
        SceneObject? inPrefab,
        Vector3 inPosition,
        Quaternion inRotation,
        Vector3 inScale,
        string inStartAnimName,
        bool isAutoTarget,
        bool isBillboard,
        bool isHittedStop
    )
    {
        if (isAutoTarget && MySkillSystem is { IsActiveSkill: true } skills)
            inPosition = Vectors.IsZero(skills.SkillTargetPosition) ? inPosition : skills.SkillTargetPosition;
        else if (isAutoTarget)
            inPosition = GetEnemy().Alive()?.ActorPosition ?? inPosition;

        var facing =
            isBillboard && UGameplayInfo.instance?.localCamera is { } camera
                ? Angles.Look(UGameStatices.GetDirection2D(inPosition, camera.Transform.Position))
                : ActorRotation;
        if (Spawn<ASpiritPawn>(inPrefab, null, inPosition, facing * inRotation) is not { } spirit)
            return false;
        spirit.Transform.LocalScale = inScale;
        spirit.Get<UAnimComponent>()?.defaultActionName = inStartAnimName;
        spirit.Object.Send(nameof(PreStart));
        spirit.Object.Send(nameof(PreStart_InitializeCSV));
        spirit.FireSpiritPawn(this, ActiveSkillTableID, isHittedStop);
        return true;
    }

    /// <summary>A template of the wrong kind is not copied at all: nothing would ever remove the copy.</summary>
    T? Spawn<T>(SceneObject? template, SceneObject? parent, Vector3 position, Quaternion rotation)
        where T : Component
    {
        if (!template.Lives())
            return null;
        if (template.Get<T>() != null)
            return World.Copy(template, parent, position, rotation).Get<T>();
        Log.ErrorOnce($"{Name} can't fire {template.Name}: it is no {typeof(T).Name}");
        return null;
    }

    // --- what all of its strikes share ---

    /// <summary>A shock breaks off this frame of its normal attack. Asking sets the shock off.</summary>
    public bool IsAttackShocked() =>
        IsStateType(UGameDefine.EStateType.State_Attack) && MyActiveSkillBuff?.AttackProcessingShock() == true;

    /// <summary>
    /// The layers on which this actor's blows find pawns: its own. The camera of a chain skill moves everybody else to another, and
    /// after a long frame the blow may come before they are back.
    /// </summary>
    public static int StrikeLayersOf(AActor striker) =>
        1 << striker.Object.Layer
        | (UGameplayInfo.instance is { isChainSkillCamera: true } ? Layers.Mask(UGameStatices.CONST_LAYER_ACTOR_SKILL) : 0);

    /// <summary>It stops for a moment, because its blow has landed.</summary>
    public void StartHitStop()
    {
        if (UGameplayInfo.instance?.gameplayRes is { } tuning)
            MyStiffenComp?.StartStiffen(tuning.stiffenDuration, tuning.stiffenBlendInTime, tuning.stiffenSpeedRate);
    }
}
