using System.Numerics;

namespace Kestrin.Engine;

/// <summary>
/// Makes a figure fit to be seen from near: edges that stand for a curve get a point in their middle, on the curve that the
/// normals at their ends tell of. Flat faces and straight edges stay as they are, so few triangles are added.
/// </summary>
public sealed class Rounding
{
    /// <summary>Curves that bulge less than this, in metres, stay straight.</summary>
    const float LeastBulge = 0.002f;

    /// <summary>A longer edge is the side of a staff or a blade, whatever its round ends say.</summary>
    const float LongestArc = 0.5f;

    /// <summary>Eyes and mouths lie just above the skin, which would swallow them if it bulged within this distance.</summary>
    const float MarkRoom = 0.05f;

    readonly Mesh mesh;
    readonly MeshEdges edges;
    readonly Vector3[] marks;
    readonly List<(int From, int To, Vector3 At)> middles = [];
    readonly Dictionary<(int, int), int> known = [];
    readonly List<int> indices = [];

    Rounding(Mesh mesh)
    {
        this.mesh = mesh;
        edges = new MeshEdges(mesh);
        marks = [.. mesh.Positions.Take(mesh.VertexCount).Where((_, i) => mesh.Outline?[i].W == 0).Distinct()];
    }

    /// <summary>A rounder copy of a skinned mesh.</summary>
    public static Mesh Of(Mesh mesh) => new Rounding(mesh).Build();

    Mesh Build()
    {
        var curved = new Vector3?[mesh.IndexCount];
        for (var edge = 0; edge < curved.Length; edge++)
            if (edges.Opposite[edge] > edge)
                curved[edge] = curved[edges.Opposite[edge]] = Middle(edge, edges.Opposite[edge]);
        for (var first = 0; first < curved.Length; first += 3)
            Split(first, curved);

        var count = mesh.VertexCount + middles.Count;
        var round = new Mesh
        {
            Name = mesh.Name,
            Positions = [.. mesh.Positions.Take(mesh.VertexCount), .. middles.Select(middle => middle.At)],
            Normals = Extend(mesh.Normals, (a, b) => Vectors.Unit(a + b)),
            Colors = Extend(mesh.Colors, (a, b) => (a & b) + ((a ^ b) >> 1 & 0x7F7F7F7F)), // the mean of each byte
            Outline = Extend(mesh.Outline, (a, b) => (a + b) / 2),
            BoneIndices = new byte[count * 4],
            BoneWeights = new float[count * 4],
            Indices = [.. indices],
            VertexCount = count,
            IndexCount = indices.Count,
        };
        mesh.BoneIndices.AsSpan(0, mesh.VertexCount * 4).CopyTo(round.BoneIndices);
        mesh.BoneWeights.AsSpan(0, mesh.VertexCount * 4).CopyTo(round.BoneWeights);
        for (var i = 0; i < middles.Count; i++)
            ShareBones(middles[i].From, middles[i].To, round.BoneIndices, round.BoneWeights, (mesh.VertexCount + i) * 4);
        round.Measure();
        return round;
    }

    T[]? Extend<T>(T[]? values, Func<T, T, T> between) =>
        values == null ? null : [.. values.Take(mesh.VertexCount), .. middles.Select(m => between(values[m.From], values[m.To]))];

    /// <summary>The middle of the curve that an edge stands for; nothing for a straight one.</summary>
    Vector3? Middle(int edge, int opposite)
    {
        int from = mesh.Indices[edge],
            to = mesh.Indices[MeshEdges.Next(edge)];
        var way = mesh.Positions[to] - mesh.Positions[from];
        var leaving = Tangent(way, from, mesh.Indices[MeshEdges.Next(opposite)]);
        var arriving = Tangent(way, to, mesh.Indices[opposite]);
        var straight = Vectors.Unit(way);
        // An arc turns alike at both ends; where only one does, a straight part meets a round one.
        var turn = MathF.Sqrt(MathF.Max(0, Vector3.Dot(leaving - straight, straight - arriving)));
        turn = MathF.Min(turn, 1.3f * MathF.Min((leaving - straight).Length(), (arriving - straight).Length()));
        var bulge = Vectors.Unit(leaving - arriving) * turn * way.Length() / 4;
        var middle = mesh.Positions[from] + way / 2;
        if (bulge.Length() < LeastBulge || way.Length() > LongestArc)
            return null;
        if (marks.Any(mark => Vector3.Distance(mark, middle) < MarkRoom))
            return null;
        return middle + bulge;
    }

    /// <summary>The direction of an edge at one end, where it lies in the surfaces on both of its sides.</summary>
    Vector3 Tangent(Vector3 way, int vertex, int otherSide)
    {
        const float leastCrease = 0.3f,
            steepest = 0.8f;
        var straight = Vectors.Unit(way);
        Vector3 normal = mesh.Normals![vertex],
            other = mesh.Normals[otherSide];
        var crease = Vector3.Cross(normal, other);
        var mean = Vectors.Unit(normal + other);
        var tangent = Vectors.Unit(
            crease.Length() > leastCrease ? crease * Vector3.Dot(crease, straight) : straight - mean * Vector3.Dot(mean, straight)
        );
        // The normal of a spike's tip says nothing about its sides.
        return Vector3.Dot(tangent, straight) > steepest ? tangent : straight;
    }

    void Split(int first, Vector3?[] curved)
    {
        Span<int> around = stackalloc int[6];
        int count = 0,
            start = 0;
        for (var edge = first; edge < first + 3; edge++)
        {
            around[count++] = mesh.Indices[edge];
            if (curved[edge] is not { } at)
                continue;
            start = count;
            around[count++] = AddMiddle(mesh.Indices[edge], mesh.Indices[MeshEdges.Next(edge)], at);
        }
        if (count == 6)
        {
            foreach (var i in (ReadOnlySpan<int>)[0, 1, 5, 1, 2, 3, 3, 4, 5, 1, 3, 5])
                indices.Add(around[i]);
            return;
        }
        // A fan from a new point has no triangle that lies along one edge.
        for (var i = 1; i < count - 1; i++)
            indices.AddRange(around[start], around[(start + i) % count], around[(start + i + 1) % count]);
    }

    int AddMiddle(int from, int to, Vector3 at)
    {
        var key = (Math.Min(from, to), Math.Max(from, to));
        if (known.TryAdd(key, mesh.VertexCount + middles.Count))
            middles.Add((from, to, at));
        return known[key];
    }

    /// <summary>A point between two vertices follows the four bones that move these most.</summary>
    void ShareBones(int from, int to, byte[] bones, float[] weights, int place)
    {
        var heaviest = Enumerable
            .Range(from * 4, 4)
            .Concat(Enumerable.Range(to * 4, 4))
            .GroupBy(i => mesh.BoneIndices![i], i => mesh.BoneWeights![i])
            .Select(bone => (Bone: bone.Key, Weight: bone.Sum()))
            .OrderByDescending(bone => bone.Weight)
            .ThenBy(bone => bone.Bone)
            .Take(4)
            .ToArray();
        var sum = heaviest.Sum(bone => bone.Weight);
        for (var i = 0; i < heaviest.Length; i++)
        {
            bones[place + i] = heaviest[i].Bone;
            weights[place + i] = heaviest[i].Weight / sum;
        }
    }
}
