using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Spins its object about its own axes.</summary>
public sealed class Rotate : Component
{
    public Vector3 axis;

    /// <summary>In degrees a second.</summary>
    public float rate;

    public override void OnFrame() => Transform.Rotate(axis * (float)Clock.Delta * rate);
}
