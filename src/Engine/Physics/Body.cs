using System.Numerics;

namespace Kestrin.Engine;

/// <summary>Falls and is pushed, freely: nothing stops it but code. It never turns.</summary>
public sealed class Body : Component
{
    /// <summary>World units per square second.</summary>
    public const float Gravity = 9.81f;

    public bool UseGravity = true;

    /// <summary>Moved by code alone.</summary>
    public bool IsKinematic;
    public bool FreezeRotation;
    public float Mass = 1;
    public Vector3 Velocity;

    Vector3 force;

    /// <summary>Pushes during the next step.</summary>
    public void AddForce(Vector3 push) => force += push;

    internal void Step(float seconds)
    {
        var push = force;
        force = Vector3.Zero;
        if (IsKinematic)
            return;
        if (Mass > 0)
            Velocity += push / Mass * seconds;
        if (UseGravity)
            Velocity -= new Vector3(0, Gravity * seconds, 0);
        if (Velocity != Vector3.Zero)
            Transform.Position += Velocity * seconds;
    }
}
