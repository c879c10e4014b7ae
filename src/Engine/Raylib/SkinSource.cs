using System.Numerics;

namespace Kestrin.Engine;

/// <summary>What skinning needs of a mesh, prepared once.</summary>
sealed class SkinSource : IDisposable
{
    public readonly Mesh Mesh;

    /// <summary>Vertices at one place share a number, whatever their normals and colours: seams are no edges.</summary>
    public readonly ushort[] Welded;
    public readonly int WeldedCount;

    /// <summary>A few large triangles of about the same outline, for shadows.</summary>
    public readonly ushort[] Coarse;

    SkinSource(Mesh mesh)
    {
        Mesh = mesh;
        Welded = new ushort[mesh.VertexCount];
        var known = new Dictionary<Vector3, ushort>();
        for (var i = 0; i < mesh.VertexCount; i++)
        {
            if (!known.TryGetValue(mesh.Positions[i], out var number))
                known.Add(mesh.Positions[i], number = (ushort)known.Count);
            Welded[i] = number;
        }
        WeldedCount = known.Count;
        Coarse = Simplify(mesh);
    }

    public static SkinSource Of(Mesh mesh)
    {
        if (mesh.OnDevice is not SkinSource source)
            mesh.OnDevice = source = new SkinSource(mesh);
        return source;
    }

    /// <summary>All vertices of a bone within a cell become one of them.</summary>
    static ushort[] Simplify(Mesh mesh)
    {
        var size = MathF.Max(0.05f, (mesh.Max - mesh.Min).Length() / 18);
        var first = new Dictionary<(byte, int, int, int), ushort>();
        var kept = new ushort[mesh.VertexCount];
        for (var i = 0; i < mesh.VertexCount; i++)
        {
            var cell = mesh.Positions[i] / size;
            var key = (mesh.BoneIndices![i * 4], (int)MathF.Floor(cell.X), (int)MathF.Floor(cell.Y), (int)MathF.Floor(cell.Z));
            if (!first.TryGetValue(key, out kept[i]))
                first.Add(key, kept[i] = (ushort)i);
        }
        var triangles = new HashSet<(ushort, ushort, ushort)>();
        for (var i = 0; i < mesh.IndexCount; i += 3)
        {
            ushort a = kept[mesh.Indices[i]],
                b = kept[mesh.Indices[i + 1]],
                c = kept[mesh.Indices[i + 2]];
            if (a == b || b == c || c == a)
                continue;
            while (a > b || a > c)
                (a, b, c) = (b, c, a);
            triangles.Add((a, b, c));
        }
        return triangles.SelectMany(t => new[] { t.Item1, t.Item2, t.Item3 }).ToArray();
    }

    public void Dispose() { }
}
