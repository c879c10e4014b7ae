/*
 * Plays one camera rig at a time and writes its pose into the FCameraTransformData that the camera
 * hands in. Both AddCameraAnim methods copy a template and pass the copy to ReInitCameraAnim,
 * which replaces a running rig and resets the clocks. While sourceAnim is set, ALocalPlayerCamera
 * calls OnUpdateAnim instead of following, and UpdateCameraModifier goes through BlendIn,
 * CameraAnim, CameraDelay, BlendOut and Finished; StopCameraAnim then clears up. Callbacks may
 * change sourceAnim in the middle of this, so code that runs after one must check it again.
 */
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Battle.ALocalCamera;

namespace Kestrin.Client.Battle;

/// <summary>
/// Hands the camera to a rig: it blends in, rides the rig's bone, waits, and blends back to following. Every callback may start
/// another rig or stop this one.
/// </summary>
public class UCameraModifier_Anim : Component
{
    UCameraAnim? sourceAnim;
    Transform? attachTransform;
    bool isAttachCamera,
        timeScale;
    float cameraAnimTimeDelay,
        currentBlendInTime,
        currentBlendOutTime,
        animSpeedRate = 1;
    Action? onStartBlendOut,
        onStartDelay,
        onFinished;
    Vector3 startBlendingPosition,
        endBlendingPosition;
    Quaternion startBlendingRotation,
        endBlendingRotation;
    ALocalCamera? ownerLocalCam;

    public ECameraAnimState cameraAnimState { get; private set; } = ECameraAnimState.Finished;
    public float CameraAnimTimeRemaining { get; private set; }
    /// <summary>
    /// Stays true for a rig that was destroyed along with its parent, until OnUpdateAnim has ended
    /// it and called onFinished.
    /// </summary>
    public bool IsActiveCameraAnim => sourceAnim != null;

    public override void OnCreated() => ownerLocalCam = Get<ALocalCamera>();

    /// <summary>Nothing, and no callback, when there is no parent or no usable rig.</summary>
    /// <param name="isAttach">The rig moves and grows with the parent; else it only starts there.</param>
    /// <param name="timeScale">It runs in the battle's time instead of real time.</param>
    public UCameraAnim? AddCameraAnim(
        Transform? attachParent,
        bool isAttach,
        bool isTraceGround,
        SceneObject? template,
        Action? onFinished = null,
        Action? onStartBlendOut = null,
        Action? onStartDelay = null,
        float speedRate = 1,
        bool timeScale = false
    )
    {
        if (!attachParent.Lives() || CopyRig(template) is not { } rig)
            return null;
        ReInitCameraAnim(
            rig,
            attachParent,
            isAttach,
            isTraceGround,
            onFinished,
            onStartBlendOut,
            onStartDelay,
            speedRate,
            timeScale
        );
        return rig;
    }

    public UCameraAnim? AddCameraAnim(UNotify_CameraAnim? notify, Transform? attachParent, Action? onFinished)
    {
        if (notify == null || !attachParent.Lives() || CopyRig(notify.camAnimPrefab) is not { } rig)
            return null;
        // Written before ReInitCameraAnim, which reads the duration and the blend-in time at once.
        rig.cameraAnimDuration = notify.Data.duration;
        rig.cameraAnimBlendInTime = notify.Data.blendInTime;
        rig.cameraAnimBlendOutTime = notify.Data.blendOutTime;
        ReInitCameraAnim(
            rig,
            attachParent,
            notify.Data.isAttach,
            isTraceGround: false,
            onFinished,
            onStartBlendOut: null,
            onStartDelay: null,
            notify.Data.camAnimSpeed,
            timeScale: true
        );
        return rig;
    }

    /// <summary>
    /// Checks the template before copying it: without the bone, UCameraAnim.OnCreated would leave
    /// the rig with no clip.
    /// </summary>
    static UCameraAnim? CopyRig(SceneObject? template) =>
        template.Alive()?.Get<UCameraAnim>() is { } rig && rig.Object.FindBelow(UCameraAnim.CONST_MoveableBoneName) != null
            ? World.Copy(rig)
            : null;

    public void AddCameraAnimDuration(float time) => CameraAnimTimeRemaining += time;

    /// <summary>
    /// Must follow AddCameraAnim, which zeroes the delay. onStartDelay is early enough, as the
    /// count begins with the next update.
    /// </summary>
    public void AddCameraAnimDelay(float time) => cameraAnimTimeDelay += time;

    /// <summary>
    /// A rig that is replaced midway loses its callbacks uncalled, its onFinished too.
    /// </summary>
    void ReInitCameraAnim(
        UCameraAnim rig,
        Transform attachParent,
        bool isAttach,
        bool isTraceGround,
        Action? onFinished,
        Action? onStartBlendOut,
        Action? onStartDelay,
        float speedRate,
        bool timeScale
    )
    {
        var wasCinematic = sourceAnim is { isCinematic: true };
        World.Destroy(sourceAnim?.Object);
        sourceAnim = rig;
        rig.Name = $"_InstanceCameraAnim({rig.Name})";
        // The clip must stand still during the blend, because the pose to blend to is taken only
        // once, below.
        rig.CamAnimation?.PlayAutomatically = false;
        rig.StopCameraAnim();
        Place(rig, attachParent, isAttach, isTraceGround);

        startBlendingPosition = Transform.Position;
        startBlendingRotation = Transform.Rotation;
        endBlendingPosition = GetCameraWorldOffsetPosition();
        endBlendingRotation = rig.CameraBoneWorldRotation;
        CameraAnimTimeRemaining = rig.cameraAnimDuration;
        currentBlendInTime = currentBlendOutTime = cameraAnimTimeDelay = 0;
        animSpeedRate = speedRate;
        cameraAnimState = ECameraAnimState.BlendIn;
        // Without a blend the clip starts at once, which also keeps BlendIn from dividing by 0.
        // StartClip changes the state and uses the speed, so both are set before it.
        if (rig.cameraAnimBlendInTime <= 0)
            StartClip(rig);

        this.onFinished = onFinished;
        this.onStartBlendOut = onStartBlendOut;
        this.onStartDelay = onStartDelay;
        this.timeScale = timeScale;
        // A plain rig that takes over from a cinematic one must release the pawns: nobody else would.
        if (rig.isCinematic || wasCinematic)
            UGameplayInfo.instance?.OnCinematicMode(rig.isCinematic);
    }

    void Place(UCameraAnim rig, Transform parent, bool isAttach, bool isTraceGround)
    {
        // The ray starts 10 above the parent. A parent at height 3 over ground at 0 gives (0, -3,
        // 0); without a hit the rig stays at the parent's height.
        var toGround = Vector3.Zero;
        if (
            isTraceGround
            && UGameStatices.RaycastBestBaseCollider(parent.Position + Vector3.UnitY * 10, -Vector3.UnitY, 999, out var hit)
        )
            toGround = hit.Point - parent.Position;
        attachTransform = parent;
        isAttachCamera = isAttach;
        if (isAttach)
        {
            rig.Object.SetParent(parent.Object);
            UGameStatices.ZeroTransform(rig.Transform);
            rig.Transform.LocalPosition = toGround;
            return;
        }
        rig.Transform.Position = parent.Position + toGround;
        rig.Transform.Rotation = parent.Rotation;
    }

    void StartClip(UCameraAnim rig)
    {
        cameraAnimState = ECameraAnimState.CameraAnim;
        rig.PlayCameraAnim(animSpeedRate);
    }

    /// <summary>Where the rig holds the camera; a rig at a large figure keeps its distance from it.</summary>
    public Vector3 GetCameraWorldOffsetPosition()
    {
        if (!sourceAnim.Lives())
            return Vector3.Zero;
        // Lengthens the arm from root to bone. An arm of (0, 3, 4), a parent scaled by 2 and an
        // offset of 1 give 5 * 2 + 1 = 11, so the camera stands at (0, 6.6, 8.8) from the root.
        var root = sourceAnim.Transform.Position;
        var arm = sourceAnim.CameraBoneWorldPosition - root;
        // An attached rig has the parent's scale in its bone's world position already; one that
        // only starts there took over just position and rotation.
        var scale = !isAttachCamera && attachTransform.Lives() ? attachTransform.WorldScale.X : 1;
        return root + Vectors.Unit(arm) * (arm.Length() * scale + sourceAnim.cameraOffsetDistance);
    }

    public Quaternion GetCameraTargetRotation(Vector3 position) =>
        sourceAnim.Lives() ? Angles.Look(sourceAnim.Transform.Position - position) : Quaternion.Identity;

    public void OnUpdateAnim(FCameraTransformData data)
    {
        if (sourceAnim == null)
            return;
        // An attached rig goes with its parent; who waits for its end must still hear of it.
        if (!sourceAnim.Lives())
            cameraAnimState = ECameraAnimState.Finished;
        else
        {
            // Pawns multiply the scaled time by the speed once more, and the clip must be where their actions are.
            if (timeScale && cameraAnimState != ECameraAnimState.BlendIn)
                sourceAnim.SetClipSpeed(animSpeedRate * (float)Clock.Scale);
            UpdateCameraModifier(sourceAnim, (float)(timeScale ? Clock.Delta * Clock.Scale : Clock.RealDelta), data);
        }
        // If a callback has stopped the rig, sourceAnim is null; if one has started another, the
        // state is no longer Finished. Either way there is nothing left to end.
        if (sourceAnim != null && cameraAnimState == ECameraAnimState.Finished)
            StopCameraAnim(false);
    }

    void UpdateCameraModifier(UCameraAnim rig, float seconds, FCameraTransformData data)
    {
        switch (cameraAnimState)
        {
            case ECameraAnimState.BlendIn:
                currentBlendInTime += seconds;
                if (currentBlendInTime > rig.cameraAnimBlendInTime)
                    StartClip(rig);
                Blend(data, currentBlendInTime / rig.cameraAnimBlendInTime);
                break;
            case ECameraAnimState.CameraAnim:
                // A timed rig ends when its count falls below 0, whatever its clip does. Any other
                // ends with the clip, which PlayCameraAnim plays only once, or at its first update
                // here if it has no clip.
                var isTimed = rig.eventFinishType == ECameraAnimFinish.Duration;
                if (isTimed)
                    CameraAnimTimeRemaining -= seconds;
                if (isTimed ? CameraAnimTimeRemaining < 0 : !rig.IsPlayingCameraAnim())
                {
                    // Set before the callback, which may start another rig whose state must not be
                    // overwritten.
                    cameraAnimState = ECameraAnimState.CameraDelay;
                    onStartDelay?.Invoke();
                }
                Ride(rig, data);
                break;
            case ECameraAnimState.CameraDelay:
                // The camera keeps riding the bone meanwhile. Even without a delay this phase
                // takes at least one update.
                cameraAnimTimeDelay -= seconds;
                if (cameraAnimTimeDelay < 0)
                {
                    cameraAnimState = ECameraAnimState.BlendOut;
                    // Stored before the callback too, since a rig started there sets its own start
                    // pose.
                    startBlendingPosition = data.position;
                    startBlendingRotation = data.rotation;
                    onStartBlendOut?.Invoke();
                }
                Ride(rig, data);
                break;
            case ECameraAnimState.BlendOut:
                currentBlendOutTime += seconds;
                // A blend-out of 0.0001 or less is over at once, so the division below is never by
                // 0. Of 0.2 seconds, 0.05 gone make a share of 0.25.
                var isOver = rig.cameraAnimBlendOutTime <= 0.0001f || currentBlendOutTime > rig.cameraAnimBlendOutTime;
                if (isOver)
                    cameraAnimState = ECameraAnimState.Finished;
                // Worked out anew in each update, because the followed target may move during the
                // blend.
                ownerLocalCam?.CalculateCameraTransform(out endBlendingPosition, out endBlendingRotation);
                Blend(data, isOver ? 1 : currentBlendOutTime / rig.cameraAnimBlendOutTime);
                break;
        }
    }

    void Blend(FCameraTransformData data, float share)
    {
        data.position = Vectors.Lerp(startBlendingPosition, endBlendingPosition, share);
        data.rotation = Angles.Blend(startBlendingRotation, endBlendingRotation, share);
    }

    /// <summary>When a callback has just replaced or stopped the rig, the pose stays for this frame.</summary>
    void Ride(UCameraAnim rig, FCameraTransformData data)
    {
        if (sourceAnim != rig)
            return;
        data.position = GetCameraWorldOffsetPosition();
        data.rotation = rig.CameraBoneWorldRotation;
    }

    /// <param name="force">Without the callback for the end.</param>
    public void StopCameraAnim(bool force)
    {
        var rig = sourceAnim;
        var battle = UGameplayInfo.instance;
        if (rig is { isCinematic: true })
            battle?.OnCinematicMode(false);
        if (battle is { isChainSkillCamera: true })
            battle.OnFinishedChainSkillCamera();
        // Cleared before the call, so that a callback which stops the rig again is not called
        // twice, and one which starts another rig does not lose the new onFinished.
        var finished = onFinished;
        onFinished = null;
        if (!force)
            finished?.Invoke();
        // The callback has replaced or stopped the rig, which destroyed it; the fields now belong
        // to what came after.
        if (sourceAnim != rig)
            return;
        rig.Alive()?.StopCameraAnim();
        World.Destroy(rig?.Object);
        sourceAnim = null;
        attachTransform = null;
        onStartBlendOut = onStartDelay = null;
    }

    /// <summary>Jumps to where the hero's action would be at the rig's end, and gives the camera back to the leader.</summary>
    [Obsolete(Uncalled.SoFar)]
    public void SkipChainSkillCamera()
    {
        if (sourceAnim == null)
            return;
        // With a rig of 2 seconds, an action at 1.2 jumps to 2, and one at 2.5 stays where it is.
        if (
            UGameplayInfo.instance
            is not { isTagChainSkill: true, isChainSkillCamera: true, ActuatorChainSkillPawn: { } hero } battle
        )
            return;
        // Never backwards: the action would fire its notifies a second time.
        if (hero.Get<UAnimComponent>() is { } player)
            player.SkipChainSkillAnimation(Math.Max(sourceAnim.cameraAnimDuration, player.CurrentAnimTime));
        StopCameraAnim(false);
        // Comes last, to prevail over whatever the callbacks of the stop did to the target.
        // Without a leader the camera follows nobody.
        battle.localCamera?.SetChangeTarget(hero.LeaderPawn?.Transform, true);
    }
}
