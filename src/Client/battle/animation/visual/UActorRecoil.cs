using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>Pushes the body of a pawn that is hit back, and swells it, for a moment.</summary>
public sealed class UActorRecoil : Component
{
    Transform? recoilTransform;
    Vector3 originalLocalPosition,
        originalLocalScale;
    float remainingRecoilTime;

    /// <summary>Where the clip had put the bone in the last frame, and where the recoil moved it then.</summary>
    Vector3 posed,
        pushed;

    /// <summary>It moves the body without swelling it.</summary>
    public bool IsDisableScaleFactor { get; set; }
    public bool IsPlayingRecoil { get; private set; }

    static UGameplayResourceDatas? Tuning => UGameplayInfo.instance?.gameplayRes;

    public void OnPreStart()
    {
        recoilTransform = Tuning is { } tuning ? Object.Child(tuning.recoilBoneName)?.Transform : null;
        if (recoilTransform != null)
            Record(recoilTransform);
    }

    /// <summary>A second hit neither restarts nor lengthens it.</summary>
    public void PlayActorRecoil()
    {
        if (IsPlayingRecoil || !recoilTransform.Lives() || Tuning is not { } tuning)
            return;
        Record(recoilTransform);
        IsPlayingRecoil = true;
        remainingRecoilTime = tuning.recoilTime;
    }

    public void IntactlyRecoil()
    {
        if (!recoilTransform.Lives())
            return;
        recoilTransform.LocalPosition = originalLocalPosition;
        recoilTransform.LocalScale = originalLocalScale;
    }

    void Record(Transform bone)
    {
        originalLocalPosition = posed = pushed = bone.LocalPosition;
        originalLocalScale = bone.LocalScale;
    }

    public override void OnLate()
    {
        if (!IsPlayingRecoil || !recoilTransform.Lives())
            return;
        remainingRecoilTime -= (float)Clock.Delta;
        if (remainingRecoilTime < 0 || Tuning is not { recoilTime: > 0 } tuning)
        {
            IntactlyRecoil();
            IsPlayingRecoil = false;
            return;
        }
        var progress = Math.Clamp(1 - remainingRecoilTime / tuning.recoilTime, 0, 1);
        var strength = 2 * Math.Min(progress, 1 - progress);
        // Where no clip has written the bone since, the pushes must not add up.
        if (recoilTransform.LocalPosition != pushed)
            posed = recoilTransform.LocalPosition;
        recoilTransform.LocalPosition = pushed = posed - Vector3.UnitZ * (tuning.recoilDist * strength);
        if (!IsDisableScaleFactor)
            recoilTransform.LocalScale = originalLocalScale * (1 + tuning.recoilScale * strength);
    }
}
