/*
 * Launches projectiles, area explosions and spirit pawns at a frame of an action. Each notify asks
 * StrikerOf for the pawn that strikes, works out a place and turn from its Data, and has that pawn
 * spawn the thing. The two that carry a hit can take place, turn, size and skill from the base
 * class instead. They draw an FHitData from the pool just before the spawn call, and give it back
 * themselves when that call returns false.
 */
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>
/// Launches something that carries a hit. The fire points of a stage own such notifies too, and give them a place, turn, size and
/// skill of their own; in an animation set these are never used.
/// </summary>
public abstract class UNotify_FireBase<T> : UAnimNotify<T>
    where T : AbilityNotifyData
{
    public bool useCustomPosition { get; set; }
    public bool useCustomRotation { get; set; }
    public bool useCustomScale { get; set; }
    public Vector3 CustomSpawnPosition { get; set; }
    /// <summary>
    /// Set explicitly, as a default Quaternion is all zeros, which is no rotation.
    /// </summary>
    public Quaternion CustomSpawnRotation { get; set; } = Quaternion.Identity;
    public float CustomSpawnScaleRate { get; set; } = 1;

    /// <summary>0 for the skill that the owner is using.</summary>
    public int CustomActiveSkillTableID { get; set; }

    protected int SkillOf(AAnimActor owner) =>
        CustomActiveSkillTableID != 0 ? CustomActiveSkillTableID : owner.ActiveSkillTableID;
}

public sealed class UNotify_FireProjectile : UNotify_FireBase<NotifyFireProjectile>
{
    const string MuzzleBone = "Fx_Center";

    public SceneObject? projectile => RequiredTemplate(Data.projectileName);

    public override void Notify(AAnimActor owner)
    {
        if (projectile is not { } template || StrikerOf(owner) is not { } instigator)
            return;
        var rotation = useCustomRotation ? CustomSpawnRotation : owner.ActorRotation;
        var offset = new Vector3(Data.offsetPosX, Data.offsetPosY, Data.offsetPosZ);
        // A custom place takes the offset turned but unscaled. From the bone it is scaled as well,
        // so an offset of 1 at scale 2 lies 2 away. Without either there is no shot, and the
        // method leaves before a hit is drawn from the pool.
        Vector3 position;
        if (useCustomPosition)
            position = CustomSpawnPosition + Vector3.Transform(offset, rotation);
        else if (owner.GetBoneTransform(MuzzleBone) is { } muzzle)
            position = muzzle.Position + Vector3.Transform(offset * owner.ActorScale, rotation);
        else
            return;
        // The right factor of the product turns first, so the data's angles are relative to the
        // base rotation. They bend the flight only; the offset above has been turned without them.
        var turn = rotation * Angles.Turn(Data.offsetRotateX, Data.offsetRotateY, Data.offsetRotateZ);

        var hit = FHitData.UseHitDataPool(instigator, owner.ActorPosition, SkillOf(owner), Data, inSoundFXID: 0);
        hit.isCustomScale = useCustomScale;
        hit.customScaleRate = CustomSpawnScaleRate;
        if (!instigator.SpawnProjectile(template, position, Vector3.Transform(Vector3.UnitZ, turn), Data.isTargetDirection, hit))
            hit.UnUseHitData();
    }
}

public sealed class UNotify_FireAreaExplosion : UNotify_FireBase<NotifyFireAreaExplosion>
{
    public SceneObject? areaExplosion => RequiredTemplate(Data.areaExplosionName);

    public override void Notify(AAnimActor owner)
    {
        if (StrikerOf(owner) is not { } instigator)
            return;
        var offset = new Vector3(Data.spawnOffsetX, Data.spawnOffsetY, Data.spawnOffsetZ);
        // The X scale serves for all three axes here, while a projectile's offset is scaled axis
        // by axis.
        if (!Data.ignoreScale)
            offset *= owner.ActorScale.X;
        // A custom place is used as it is, without the offset, though the offset still goes to the
        // spawn call.
        var position = useCustomPosition
            ? CustomSpawnPosition
            : owner.ActorCenterPosition + owner.Transform.DirectionToWorld(offset);

        var hit = FHitData.UseHitDataPool(
            instigator,
            position,
            SkillOf(owner),
            Data,
            useCustomRotation,
            CustomSpawnRotation,
            useCustomScale,
            CustomSpawnScaleRate
        );
        // A custom rotation switches auto-targeting off, so that the given turn is not overruled
        // by a target.
        var isSpawned = instigator.SpawnAreaExplosion(
            areaExplosion,
            position,
            offset,
            hit,
            isAutoTarget: Data.isAutoTarget && !useCustomRotation,
            Data.isTraceGround,
            isNotifyCall: true,
            (EAreaExplosionPositionType)Data.positionTraceType
        );
        if (!isSpawned)
            hit.UnUseHitData();
    }
}

/// <summary>Releases a spirit, whose own actions strike for the pawn.</summary>
public sealed class UNotify_FireSpiritPawn : UAnimNotify<NotifyFireSpiritPawn>
{
    public SceneObject? spiritPawnPrefab => RequiredTemplate(Data.spiritPawnPrefabName);

    public override void Notify(AAnimActor owner)
    {
        // The owner must be a pawn itself, yet the spirit is released by, placed at and scaled
        // with the pawn that StrikerOf returns.
        if (owner is not APawn || StrikerOf(owner) is not { } pawn)
            return;
        var offset = new Vector3(Data.offsetX, Data.offsetY, Data.offsetZ) * pawn.ActorScale;
        pawn.SpawnSpiritPawn(
            spiritPawnPrefab,
            pawn.ActorPosition + pawn.Transform.DirectionToWorld(offset),
            Angles.Turn(Data.rotationX, Data.rotationY, Data.rotationZ),
            new Vector3(Data.scaleX, Data.scaleY, Data.scaleZ),
            Data.startAnim,
            Data.isAutoTarget,
            Data.isBillboard,
            Data.isHittedStop
        );
    }
}
