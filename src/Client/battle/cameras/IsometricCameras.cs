using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>Glides to a fixed offset from a target; its heirs say which.</summary>
public class UIsometricCamera : Component
{
    /// <summary>Where it begins; zero leaves it as the scene has it.</summary>
    public Vector3 startPosition,
        startRotation;

    /// <summary>Percent of the remaining way in each frame.</summary>
    public float SmoothMove = 3,
        SmoothRot = 3;
    public float CamDegree = 36,
        CamDegreeOffset,
        CamDistance = 5;
    public SceneObject? TargetObject;

    public Transform? TargetTransform { get; private set; }
    public Transform MyTrans => Transform;

    /// <summary>The level and the upright part of <see cref="CamDistance"/>.</summary>
    protected float Reach => CamDistance * MathF.Cos(CamDegree * Angles.ToRadians);
    protected float Rise => CamDistance * MathF.Sin(CamDegree * Angles.ToRadians);
    protected Vector3 TargetPosition => TargetTransform.Alive()?.Position ?? Vector3.Zero;

    public override void OnStarted()
    {
        if (startPosition != Vector3.Zero)
            Transform.Position = startPosition;
        if (startRotation != Vector3.Zero)
            Transform.Rotation = Angles.Turn(startRotation);
        ChangeTarget(TargetObject, true);
    }

    public void ChangeTarget(SceneObject? target, bool immediately)
    {
        TargetObject = target;
        TargetTransform = target?.Transform;
        if (!immediately)
            return;
        CalcTargetToCamTransform(out var position, out var rotation);
        Transform.Position = position;
        Transform.Rotation = rotation;
    }

    public override void OnFrame()
    {
        if (!TargetTransform.Lives())
            return;
        CalcTargetToCamTransform(out var position, out var rotation);
        Transform.Position = Vectors.Lerp(Transform.Position, position, SmoothMove * 0.01f);
        Transform.Rotation = ALocalCamera.Approach(Transform.Rotation, rotation, SmoothRot * 0.01f);
    }

    public virtual void CalcTargetToCamTransform(out Vector3 position, out Quaternion rotation)
    {
        position = Vector3.Zero;
        rotation = Quaternion.Identity;
    }

    /// <summary>True once the camera stands at its distance and angle from the target.</summary>
    public virtual bool IsCamDistanceLerping() => true;

    protected bool StandsAt(Vector3 fromTarget) =>
        Vector3.DistanceSquared(Transform.Position, TargetPosition + fromTarget) < 1e-5f;
}

/// <summary>Looks down on the target from its side.</summary>
public class UIsometricHorizonCamera : UIsometricCamera
{
    public float CamHeight = 10;

    public override void CalcTargetToCamTransform(out Vector3 position, out Quaternion rotation)
    {
        base.CalcTargetToCamTransform(out position, out rotation);
        if (!TargetTransform.Lives())
            return;
        position = TargetPosition + new Vector3(CamDistance, CamHeight, 0);
        rotation = Angles.Look(TargetPosition - position);
    }

    public override bool IsCamDistanceLerping() => StandsAt(new Vector3(Reach, Rise, 0));
}

/// <summary>Looks down on the target from behind it.</summary>
public class UIsometricVertCamera : UIsometricCamera
{
    public override void CalcTargetToCamTransform(out Vector3 position, out Quaternion rotation)
    {
        position = TargetPosition + new Vector3(0, Rise, -Reach);
        rotation = Angles.Turn(CamDegree + CamDegreeOffset, 0, 0);
    }

    public override bool IsCamDistanceLerping() => StandsAt(new Vector3(0, Rise, -Reach));
}
