using System.Numerics;

namespace Kestrin.Engine;

/// <summary>Which triangles of a mesh meet. A corner, an index into the mesh's indices, also stands for the edge that leaves it.</summary>
public sealed class MeshEdges
{
    /// <summary>For each corner: vertices at one place share a number, whatever their normals and colours.</summary>
    public int[] Points { get; }
    public int PointCount { get; }

    /// <summary>For each edge the same edge of the neighbouring triangle, which runs the other way; -1 at a border.</summary>
    public int[] Opposite { get; }

    public MeshEdges(Mesh mesh)
    {
        Points = new int[mesh.IndexCount];
        var known = new Dictionary<Vector3, int>();
        for (var corner = 0; corner < Points.Length; corner++)
        {
            var position = mesh.Positions[mesh.Indices[corner]];
            known.TryAdd(position, known.Count);
            Points[corner] = known[position];
        }
        PointCount = known.Count;

        Opposite = new int[mesh.IndexCount];
        Array.Fill(Opposite, -1);
        var waiting = new Dictionary<(int From, int To), int>();
        for (var edge = 0; edge < Points.Length; edge++)
            if (waiting.Remove((Points[Next(edge)], Points[edge]), out var other))
            {
                Opposite[edge] = other;
                Opposite[other] = edge;
            }
            else
                waiting[(Points[edge], Points[Next(edge)])] = edge;
    }

    /// <summary>The corner at which an edge ends.</summary>
    public static int Next(int corner) => corner % 3 == 2 ? corner - 2 : corner + 1;
}
