using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>An effect that appears on its owner: hung on a bone, or loose in the world and as large as the owner.</summary>
public abstract class UNotify_EffectBase<T> : UAnimNotify<T>
    where T : EffectNotifyData
{
    protected SceneObject? Template => Asset<SceneObject>(Data.effectPrefabName);

    Vector3 Offset => new(Data.offsetX, Data.offsetY, Data.offsetZ);
    Vector3 Scale => new(Data.scaleX, Data.scaleY, Data.scaleZ);
    Quaternion Turn => Angles.Turn(Data.rotationX, Data.rotationY, Data.rotationZ);

    protected Transform BoneOr(AAnimActor owner) => owner.GetBoneOrSelf(Data.attachDummyBoneName);

    /// <param name="turn">The effect's own rotation is added to this one.</param>
    /// <param name="frame">In which the offset is meant.</param>
    /// <param name="further">How far ahead of the offset, in which case the owner's size moves it no further.</param>
    protected SceneObject? Spawn(AAnimActor owner, Vector3 origin, Quaternion turn, Quaternion frame, float? further = null)
    {
        if (Data.bAttachToBoneDirectly)
            return UGameStatices.SpawnAttachEffect(Template, owner.Object, Data.attachDummyBoneName, Offset, Turn, Scale);
        var offset = Vector3.Transform(Offset, frame);
        offset = further is { } way ? offset + Vector3.Transform(new Vector3(0, 0, way), frame) : offset * owner.ActorScale;
        return UGameStatices.SpawnEffect(Template, origin + offset, turn * Turn, Scale * owner.ActorScale);
    }

    /// <summary>Before the head, at the height of the feet or of a bone: where the owner looks, not where it walks.</summary>
    protected static (Vector3 Origin, Quaternion Frame) Ahead(AAnimActor owner, bool usesHead, Transform at)
    {
        if (!usesHead || owner.MyAnimComp?.RotateTargetBone is not { } head)
            return (at.Position, owner.ActorRotation);
        return (head.Position with { Y = at.Position.Y }, owner.MyAnimComp.RotateTargetRotation);
    }
}

/// <summary>Ends by itself.</summary>
public sealed class UNotify_Effect : UNotify_EffectBase<NotifyEffect>
{
    public override void Notify(AAnimActor owner)
    {
        // What belongs to the skipped part of a chain skill doesn't come late.
        var hero = ChainSkillHero(owner);
        if (hero is { isChainSkillCameraSkip: true } && hero.chainCameraSkipFrame > StartFrame)
            return;
        var at = BoneOr(owner);
        var (origin, frame) = Ahead(owner, Data.bUseHeadRotation, at);
        var turn =
            Data.bUseHeadRotation ? owner.MyAnimComp!.RotateTargetRotation
            : Data.bApplyBoneRotation ? at.Rotation
            : owner.ActorRotation;
        if (Spawn(owner, origin, turn, frame) is { } effect)
            hero?.chainCameraEffect.Add(effect);
    }
}

/// <summary>Ends with the window, or with any other such window of its owner.</summary>
public sealed class UNotify_EffectLife : UNotify_EffectBase<NotifyEffectLife>
{
    /// <summary>How much farther ahead it lies for each size by which the owner is larger than usual.</summary>
    const float FurtherBySize = 1.5f;

    public override void Notify(AAnimActor owner)
    {
        var (origin, frame) = Ahead(owner, Data.bUseHeadRotation, owner.Transform);
        var turn = Data.bUseHeadRotation ? owner.MyAnimComp!.RotateTargetRotation : owner.ActorRotation;
        float? further = Data.bDynamicInterpolation ? (owner.ActorScale.Z - 1) * FurtherBySize : null;
        if (Spawn(owner, origin, turn, frame, further) is { } effect)
            owner.OnNotifyEffectLife(effect);
    }

    public override void NotifyEnd(AAnimActor owner)
    {
        if (Template != null)
            owner.OnEndEffectLife();
    }
}

/// <summary>Ends after a time; firing again under the same key only lengthens it.</summary>
public sealed class UNotify_EffectTimeLife : UNotify_EffectBase<NotifyEffectTimeLife>
{
    public override void Notify(AAnimActor owner)
    {
        if (owner.EffectTimeLifeContainsKey(Data.uniqueKey))
            owner.OnNotifyEffectTimeLife(Data.uniqueKey, null, Data.time);
        else if (Spawn(owner, BoneOr(owner).Position, owner.ActorRotation, owner.ActorRotation) is { } effect)
            owner.OnNotifyEffectTimeLife(Data.uniqueKey, effect, Data.time);
    }
}

/// <summary>Appears on the target of the pawn's skill, and ends with the window.</summary>
public sealed class UNotify_TargetEffect : UNotify_EffectBase<NotifyTargetEffect>
{
    public override void Notify(AAnimActor owner)
    {
        if (LivingPawn(owner) is not { IsActiveSkill: true } pawn || pawn.MySkillSystem?.SkillTarget.Alive() is not { } target)
            return;
        var at = BoneOr(target);
        var turn = Data.bApplyBoneRotation ? at.Rotation : target.ActorRotation;
        if (Spawn(target, at.Position, turn, target.ActorRotation) is { } effect)
            pawn.OnNotifyTargetEffect(target, effect);
    }

    public override void NotifyEnd(AAnimActor owner) => (owner as APawn)?.OnNotifyEndTargetEffect();
}

/// <summary>Shows the ground that a strong monster's skill is about to strike.</summary>
public sealed class UNotify_SpraySkillDecal : UAnimNotify<NotifySpraySkillDecal>
{
    static ASpraySkillDecalManager? Decals => UGameplayInfo.instance?.spraySkillDecalMng;

    public override void Notify(AAnimActor owner)
    {
        if (StrongMonster(owner) is { IsDeath: false } monster)
            Decals?.SpawnDecal(monster, new Vector3(Data.offsetX, Data.offsetY, Data.offsetZ));
    }

    /// <summary>A monster still ends its blow when the party has fallen. The ground then warns nobody, unless the party is revived.</summary>
    public override void NotifyTick(AAnimActor owner, float prevFrame, float currentFrame)
    {
        if (StrongMonster(owner) is { } monster)
            Decals?.ShowDecal(monster, UInGamePlayerData.instance is not { IsGameplayOver: true });
    }

    public override void NotifyEnd(AAnimActor owner)
    {
        if (StrongMonster(owner) is { } monster)
            Decals?.DestroyDecal(monster);
    }
}

/// <summary>Leaves an image of the owner's pose behind.</summary>
public sealed class UNotify_MotionShot : UAnimNotify<NotifyMotionShot>
{
    public override void Notify(AAnimActor owner) =>
        owner.OnMotionShot(
            Asset<SceneObject>(Data.motionShotPrefabName),
            Data.duration,
            new Vector3(Data.offsetX, Data.offsetY, Data.offsetZ),
            new Vector3(Data.rotationX, Data.rotationY, Data.rotationZ)
        );
}
