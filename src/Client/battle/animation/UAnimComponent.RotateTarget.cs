using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>Turns one bone, mostly the head, towards whom the actor has in view. Notifies switch it, monster data set it up.</summary>
public sealed partial class UAnimComponent
{
    /// <summary>For bones whose own axes don't look forward, in degrees.</summary>
    public Vector3 rotateDefaultRotationAngle;

    Transform? rotateTargetBone;
    string rotateTargetBoneName = "";
    bool enableRotateTarget;
    RotateType rotateTargetType = RotateType.Rotate_Target;

    /// <summary>The greatest share of the way that the look covers in a second.</summary>
    float rotateTargetSpeedRate = 1;
    Vector3 wantedDirection;
    float turningSpeed,
        turned;

    /// <summary>Where the bone looks now; zero for where its clip turns it.</summary>
    public Vector3 RotateTargetDirectionCurrent { get; private set; }

    public Quaternion RotateTargetRotation => enableRotateTarget ? Angles.Look(RotateTargetDirectionCurrent) : Transform.Rotation;

    public Transform? RotateTargetBone => rotateTargetBone.Alive();

    /// <summary>From rest, however far another bone had turned.</summary>
    public void TurnBone(string boneName, RotateType type, float speedRate)
    {
        enableRotateTarget = true;
        rotateTargetBoneName = boneName;
        rotateTargetSpeedRate = speedRate;
        rotateTargetType = type;
        turningSpeed = 0;
    }

    /// <summary>Goes on with the same bone in another way.</summary>
    public void TurnBone(RotateType type)
    {
        rotateTargetType = type;
        if (type == RotateType.Rotate_Disable)
            turningSpeed = 0;
    }

    void UpdateBoneRotateTarget()
    {
        if (
            rotateTargetBoneName != ""
            && rootBone.Lives()
            && (!rotateTargetBone.Lives() || rotateTargetBone.Name != rotateTargetBoneName)
        )
            rotateTargetBone = UGameStatices.FindChildrenGameObject(rootBone.Object, rotateTargetBoneName);
        if (!rotateTargetBone.Lives() || !enableRotateTarget || rotateTargetType == RotateType.Rotate_Reset)
        {
            turningSpeed = 0;
            RotateTargetDirectionCurrent = Vector3.Zero;
            return;
        }
        var passed = owner.InGameActorDeltaTime;
        wantedDirection = rotateTargetType switch
        {
            RotateType.Rotate_Target when owner.FocusActor.Lives() => UGameStatices.GetDirection2D(
                rotateTargetBone.Position,
                owner.FocusActor.ActorPosition
            ),
            RotateType.Rotate_Target or RotateType.Rotate_Disable => Vector3.Zero,
            RotateType.Rotate_FixDirection => RotateTargetDirectionCurrent,
            _ => wantedDirection,
        };
        turningSpeed = Math.Clamp(turningSpeed + passed, 0, rotateTargetSpeedRate);
        RotateTargetDirectionCurrent = Vectors.Lerp(RotateTargetDirectionCurrent, wantedDirection, turningSpeed * passed);
        if (Vectors.IsZero(RotateTargetDirectionCurrent))
            return;
        // Switched off, the bone eases back to its clip.
        turned = Math.Clamp(turned + (rotateTargetType == RotateType.Rotate_Disable ? -passed : passed), 0, 1);
        var look = Angles.Look(RotateTargetDirectionCurrent) * Angles.Turn(rotateDefaultRotationAngle);
        rotateTargetBone.Rotation = Angles.Blend(rotateTargetBone.Rotation, look, turned);
    }
}
