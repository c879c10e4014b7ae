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
    public int VertexCount,
        IndexCount;
    public Vector3 Min,
        Max;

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
        if (VertexCount == 0)
            Min = Max = Vector3.Zero;
    }

    /// <summary>Room for quads that face the camera and are set anew in each frame.</summary>
    public static Mesh Quads(int count)
    {
        var mesh = new Mesh { Dynamic = true };
        mesh.MakeRoom(count);
        return mesh;
    }

    /// <summary>Makes room for so many quads; what was in it is lost.</summary>
    internal void MakeRoom(int quads)
    {
        Positions = new Vector3[quads * 4];
        Uvs = new Vector2[quads * 4];
        Colors = new uint[quads * 4];
        Indices = new int[quads * 6];
        ReadOnlySpan<int> corners = [0, 1, 2, 0, 2, 3];
        ReadOnlySpan<Vector2> whole = [new(0, 1), new(0, 0), new(1, 0), new(1, 1)];
        for (var i = 0; i < Indices.Length; i++)
            Indices[i] = i / 6 * 4 + corners[i % 6];
        for (var i = 0; i < Uvs.Length; i++)
            Uvs[i] = whole[i % 4];
        VertexCount = quads * 4;
        IndexCount = quads * 6;
    }

    /// <summary>Half its width and half its height reach from the middle to the edges.</summary>
    internal void SetQuad(int quad, Vector3 middle, Vector3 right, Vector3 up, uint color)
    {
        var at = quad * 4;
        Positions[at] = middle - right - up;
        Positions[at + 1] = middle - right + up;
        Positions[at + 2] = middle + right + up;
        Positions[at + 3] = middle + right - up;
        Colors.AsSpan(at, 4).Fill(color);
    }

    /// <summary>Many meshes in one, each at its place; they need the same attributes.</summary>
    public static Mesh Merge(IReadOnlyList<(Mesh Mesh, Matrix4x4 Placement)> parts)
    {
        int vertices = parts.Sum(part => part.Mesh.VertexCount),
            indices = parts.Sum(part => part.Mesh.IndexCount);
        var first = parts[0].Mesh;
        var all = new Mesh
        {
            Positions = new Vector3[vertices],
            Indices = new int[indices],
            Normals = first.Normals == null ? null : new Vector3[vertices],
            Uvs = first.Uvs == null ? null : new Vector2[vertices],
            Colors = first.Colors == null ? null : new uint[vertices],
            Outline = first.Outline == null ? null : new Vector4[vertices],
        };
        foreach (var (mesh, placement) in parts)
        {
            var start = all.VertexCount;
            for (var i = 0; i < mesh.VertexCount; i++)
            {
                all.Positions[start + i] = Vector3.Transform(mesh.Positions[i], placement);
                if (all.Normals != null && mesh.Normals != null)
                    all.Normals[start + i] = Vectors.Unit(Vector3.TransformNormal(mesh.Normals[i], placement));
                if (all.Outline != null && mesh.Outline != null)
                    all.Outline[start + i] = new Vector4(
                        Vectors.Unit(Vector3.TransformNormal(mesh.Outline[i].AsVector3(), placement)),
                        mesh.Outline[i].W
                    );
            }
            if (all.Uvs != null)
                mesh.Uvs?.AsSpan(0, mesh.VertexCount).CopyTo(all.Uvs.AsSpan(start));
            if (all.Colors != null)
                mesh.Colors?.AsSpan(0, mesh.VertexCount).CopyTo(all.Colors.AsSpan(start));
            for (var i = 0; i < mesh.IndexCount; i++)
                all.Indices[all.IndexCount + i] = mesh.Indices[i] + start;
            all.VertexCount += mesh.VertexCount;
            all.IndexCount += mesh.IndexCount;
        }
        all.Measure();
        return all;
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
        if (OnDevice is { } device)
            World.Post(device.Dispose);
    }
}
