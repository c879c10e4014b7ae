using System.Numerics;

namespace Kestrin.Engine;

/// <summary>What falls on to the ground of a place and never moves: shadows of its props, pools of lamp light.</summary>
public sealed class GroundMap
{
    /// <summary>The rectangle that it covers: smallest x and z, then width and depth, in metres.</summary>
    public Vector4 Area { get; init; }

    /// <summary>What throws shadows, with its placement.</summary>
    public List<(Mesh Mesh, Matrix4x4 Placement)> Casters { get; } = [];

    /// <summary>Place and radius of lamps; their pools lie on the ground below.</summary>
    public List<Vector4> Lamps { get; } = [];

    /// <summary>What the graphics device keeps of it.</summary>
    public IDisposable? OnDevice { get; set; }

    ~GroundMap()
    {
        if (OnDevice is { } device)
            World.Post(device.Dispose);
    }
}
