using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>An effect that appears on its owner: hung on a bone, or loose in the world and as large as the owner.</summary>
public abstract class UNotify_EffectBase<T> : UAnimNotify<T>
    where T : EffectNotifyData
{
    protected SceneObject? Template => Templates.Find(UGameStatices.SubStringAssetsPath(Data.effectPrefabName ?? ""));

    Vector3 Offset => new(Data.offsetX, Data.offsetY, Data.offsetZ);
    Vector3 Scale => new(Data.scaleX, Data.scaleY, Data.scaleZ);
    Quaternion Turn => Angles.Turn(Data.rotationX, Data.rotationY, Data.rotationZ);

    protected Transform BoneOr(AAnimActor owner) =>
        (UGameStatices.IsNullString(Data.attachDummyBoneName) ? null : owner.GetBoneTransform(Data.attachDummyBoneName))
        ?? owner.Transform;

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
        var at = BoneOr(owner);
        var (origin, frame) = Ahead(owner, Data.bUseHeadRotation, at);
        var turn =
            Data.bUseHeadRotation ? owner.MyAnimComp!.RotateTargetRotation
            : Data.bApplyBoneRotation ? at.Rotation
            : owner.ActorRotation;
        Spawn(owner, origin, turn, frame);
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

/// <summary>Leaves an image of the owner's pose behind.</summary>
public sealed class UNotify_MotionShot : UAnimNotify<NotifyMotionShot>
{
    public override void Notify(AAnimActor owner) =>
        owner.OnMotionShot(
            Templates.Find(UGameStatices.SubStringAssetsPath(Data.motionShotPrefabName ?? "")),
            Data.duration,
            new Vector3(Data.offsetX, Data.offsetY, Data.offsetZ),
            new Vector3(Data.rotationX, Data.rotationY, Data.rotationZ)
        );
}
