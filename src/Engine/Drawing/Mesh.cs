using System.Numerics;

namespace Kestrin.Engine;

/// <summary>
/// Triangles to draw, in the world's left-handed axes, front faces clockwise. The device takes the arrays over when the mesh is
/// first drawn and after each <see cref="Touch"/>; of each only the first <see cref="VertexCount"/> or
/// <see cref="IndexCount"/> count, so that they can be reused while their content grows and shrinks.
/// </summary>
public sealed class Mesh : EngineObject, IDisposable
{
    public Vector3[] Positions = [];
    public Vector3[]? Normals;
    public Vector2[]? Uvs;

    /// <summary>As <see cref="Color.Packed"/>.</summary>
    public uint[]? Colors;

    /// <summary>Four bones a vertex, with their weights.</summary>
    public byte[]? BoneIndices;
    public float[]? BoneWeights;

    /// <summary>Where the outline of this vertex goes (xyz), and how wide it is there (w).</summary>
    public Vector4[]? Outline;
    public int[] Indices = [];
    public int VertexCount, IndexCount;
    public Vector3 Min, Max;

    /// <summary>Its content changes often.</summary>
    public bool Dynamic;

    public int Version { get; private set; } = 1;
    public IDisposable? OnDevice { get; set; }

    public void Touch() => Version++;

    public void Measure()
    {
        Min = new Vector3(float.MaxValue);
        Max = new Vector3(float.MinValue);
        for (var i = 0; i < VertexCount; i++)
        {
            Min = Vector3.Min(Min, Positions[i]);
            Max = Vector3.Max(Max, Positions[i]);
        }
        if (VertexCount == 0) Min = Max = Vector3.Zero;
    }

    public void Dispose()
    {
        OnDevice?.Dispose();
        OnDevice = null;
        GC.SuppressFinalize(this);
    }

    /// <summary>Nobody refers to it any more: the device must let go of its part, too, which only the main thread may do.</summary>
    ~Mesh()
    {
        if (OnDevice is { } device) World.Post(device.Dispose);
    }
}
