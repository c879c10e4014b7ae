using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>Pushes the body of a pawn that is hit back, and swells it, for a moment.</summary>
public sealed class UActorRecoil : Component
{
    Transform? recoilTransform;
    float remainingRecoilTime;

    /// <summary>Where the clip had put the bone in the last frame, and where the recoil moved it then.</summary>
    Vector3 posed,
        pushed;

    /// <summary>How large the clip had made the bone, and how large the recoil.</summary>
    Vector3 posedScale,
        swollen;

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

    /// <summary>Leaves the bone as its clip has it. The pose in which it was hit has long passed, and would show for a frame.</summary>
    public void IntactlyRecoil()
    {
        if (!recoilTransform.Lives())
            return;
        recoilTransform.LocalPosition = posed;
        recoilTransform.LocalScale = posedScale;
    }

    void Record(Transform bone)
    {
        posed = pushed = bone.LocalPosition;
        posedScale = swollen = bone.LocalScale;
    }

    public override void OnLate()
    {
        if (!IsPlayingRecoil || !recoilTransform.Lives())
            return;
        // Where no clip has written the bone since, the pushes must not add up.
        if (recoilTransform.LocalPosition != pushed)
            posed = recoilTransform.LocalPosition;
        if (recoilTransform.LocalScale != swollen)
            posedScale = recoilTransform.LocalScale;
        remainingRecoilTime -= (float)Clock.Delta;
        if (remainingRecoilTime < 0 || Tuning is not { recoilTime: > 0 } tuning)
        {
            IntactlyRecoil();
            IsPlayingRecoil = false;
            return;
        }
        var progress = Math.Clamp(1 - remainingRecoilTime / tuning.recoilTime, 0, 1);
        var strength = 2 * Math.Min(progress, 1 - progress);
        recoilTransform.LocalPosition = pushed = posed - Vector3.UnitZ * (tuning.recoilDist * strength);
        if (!IsDisableScaleFactor)
            recoilTransform.LocalScale = swollen = posedScale * (1 + tuning.recoilScale * strength);
    }
}
