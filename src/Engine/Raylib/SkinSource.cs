using System.Numerics;

namespace Kestrin.Engine;

/// <summary>What skinning needs of a mesh, prepared once.</summary>
sealed class SkinSource : IDisposable
{
    public readonly Mesh Mesh;
    public readonly MeshEdges Edges;

    /// <summary>A few large triangles of about the same outline, for shadows.</summary>
    public readonly ushort[] Coarse;

    Task<SkinSource>? round;

    SkinSource(Mesh mesh, ushort[] coarse)
    {
        Mesh = mesh;
        Edges = new MeshEdges(mesh);
        Coarse = coarse;
    }

    /// <summary>The same for a near look. It is made in the background; until then the figure shows as it is.</summary>
    public SkinSource Round
    {
        get
        {
            // Rounding keeps the numbers of the old vertices, so the shadow's triangles fit both.
            round ??= Task.Run(() => new SkinSource(Rounding.Of(Mesh), Coarse));
            return round.IsCompleted ? round.Result : this;
        }
    }

    public static SkinSource Of(Mesh mesh)
    {
        if (mesh.OnDevice is not SkinSource source)
            mesh.OnDevice = source = new SkinSource(mesh, Simplify(mesh));
        return source;
    }

    /// <summary>
    /// All vertices of a bone within a cell that look the same way become one of them. The two sides of a thin pole stay apart,
    /// or nothing of it would be left.
    /// </summary>
    static ushort[] Simplify(Mesh mesh)
    {
        var size = MathF.Max(0.05f, (mesh.Max - mesh.Min).Length() / 12);
        var first = new Dictionary<(byte, int, int, int, int), ushort>();
        var kept = new ushort[mesh.VertexCount];
        for (var i = 0; i < mesh.VertexCount; i++)
        {
            var cell = mesh.Positions[i] / size;
            var normal = mesh.Normals![i];
            var side = (normal.X < 0 ? 1 : 0) + (normal.Y < 0 ? 2 : 0) + (normal.Z < 0 ? 4 : 0);
            var key = (
                mesh.BoneIndices![i * 4],
                (int)MathF.Floor(cell.X),
                (int)MathF.Floor(cell.Y),
                (int)MathF.Floor(cell.Z),
                side
            );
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
