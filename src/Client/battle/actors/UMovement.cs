using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

// UNBUILT(heroes)
public class UMovement : Component
{
    public float rotationSpeedRate { get; set; } = 1;
    public bool isSkillRush { get; protected set; }
    public bool IsDisableMove { get; set; }
    public bool IsUpdateRootMotion { get; set; } = true;
    public virtual Vector3 Velocity => Vector3.Zero;
    public virtual Vector3 Direction => Transform.Forward;
    public virtual Vector3 Destination => Vector3.Zero;

    public virtual void UpdateMovement(float DeltaTime) { }

    public virtual void StartForceMoving(Vector3 inEndPos, float inDuration, Action? inFinished) { }

    public virtual void EndForceMoving(bool bIgnoreDelegate) { }

    public virtual void StartSkillRush(float inVelocity, float inAccel, float inMaxSpeed) { }

    public virtual void EndSkillRush() { }
}
