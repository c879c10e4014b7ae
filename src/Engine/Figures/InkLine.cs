using System.Numerics;

namespace Kestrin.Engine;

/// <summary>From where a figure is seen, and how large the device's pixels are there.</summary>
/// <param name="Pixel">The size of a pixel in the world, at the figure's distance.</param>
/// <param name="Width">Of the ink line, in pixels.</param>
public readonly record struct InkView(Vector3 Eye, float Pixel, float Width);

/// <summary>
/// The ink line of a figure: a stroke along each edge at which its surface turns away from the eye. Strokes are rectangles, in
/// which the shader draws a line with round ends and soft borders; so it is even and unbroken, and hides the steps of the
/// figure's own edge. <see cref="Mesh.Outline"/> holds, in pixels: the way along and across the stroke, its length and width.
/// </summary>
public sealed class InkLine
{
    /// <summary>In pixels: how far a stroke reaches over the figure, and how far it lies before it so that it can.</summary>
    const float Overlap = 0.9f,
        Lift = 1f;

    /// <summary>A stroke slopes away from the eye, so the line is thinner between parts that lie close upon each other.</summary>
    const float Sink = 1.6f;

    /// <summary>Edges become one stroke while their corners stray less than this from it, in pixels.</summary>
    const float Stray = 0.45f;

    /// <summary>Of a corner's straying to or from the eye only this share counts: it hardly shows.</summary>
    const float DepthShare = 0.12f;

    int[] leaving = [],
        found = [];
    bool[] isDrawn = [];

    public Mesh Strokes { get; } = new() { Dynamic = true };

    /// <param name="at">Where the vertices of the mesh are now.</param>
    /// <param name="isFront">For each triangle, whether it looks at the eye.</param>
    public void Trace(Mesh mesh, MeshEdges edges, ReadOnlySpan<Vector3> at, ReadOnlySpan<bool> isFront, in InkView view)
    {
        Strokes.VertexCount = Strokes.IndexCount = 0;
        Strokes.Touch();
        if (mesh.Outline is not { } lines)
            return;
        var count = Find(mesh, edges, at, isFront);
        if (Strokes.Positions.Length < count * 4)
        {
            Strokes.MakeRoom(count * 3 / 2);
            Strokes.Uvs = null;
            Strokes.Colors = null;
            Strokes.Outline = new Vector4[Strokes.Positions.Length];
            Strokes.VertexCount = Strokes.IndexCount = 0;
        }
        foreach (var edge in found.AsSpan(0, count))
        {
            if (isDrawn[edge])
                continue;
            var from = at[mesh.Indices[edge]];
            var sight = Vectors.Unit(from - view.Eye);
            var to = at[mesh.Indices[MeshEdges.Next(Follow(edge, mesh, edges, at, sight, view.Pixel))]];
            AddStroke(from, to, sight, view.Pixel, view.Width * MathF.Min(1, lines[mesh.Indices[edge]].W));
        }
    }

    /// <summary>Gathers the edges that get a line, and gives their number.</summary>
    int Find(Mesh mesh, MeshEdges edges, ReadOnlySpan<Vector3> at, ReadOnlySpan<bool> isFront)
    {
        if (found.Length < mesh.IndexCount)
        {
            found = new int[mesh.IndexCount];
            leaving = new int[mesh.IndexCount];
            isDrawn = new bool[mesh.IndexCount];
        }
        leaving.AsSpan(0, edges.PointCount).Fill(-1);
        var count = 0;
        for (var edge = 0; edge < mesh.IndexCount; edge++)
        {
            var opposite = edges.Opposite[edge];
            if (!isFront[edge / 3] || opposite < 0 || isFront[opposite / 3] || mesh.Outline![mesh.Indices[edge]].W <= 0)
                continue;
            var next = MeshEdges.Next(edge);
            var corner = at[mesh.Indices[edge]];
            var normal = Vector3.Cross(at[mesh.Indices[next]] - corner, at[mesh.Indices[MeshEdges.Next(next)]] - corner);
            // The bottom of a fold is hidden by the fold itself.
            if (Vector3.Dot(normal, at[mesh.Indices[MeshEdges.Next(MeshEdges.Next(opposite))]] - corner) > 0)
                continue;
            found[count++] = leaving[edges.Points[edge]] = edge;
            isDrawn[edge] = false;
        }
        return count;
    }

    /// <summary>Goes on from an edge as far as the line is straight, and gives the last edge of that stroke.</summary>
    int Follow(int edge, Mesh mesh, MeshEdges edges, ReadOnlySpan<Vector3> at, Vector3 sight, float pixel)
    {
        var from = at[mesh.Indices[edge]];
        var strayed = 0f;
        while (true)
        {
            isDrawn[edge] = true;
            var next = leaving[edges.Points[MeshEdges.Next(edge)]];
            if (next < 0 || isDrawn[next])
                return edge;
            var corner = Flatten(at[mesh.Indices[next]] - from, sight);
            var end = Flatten(at[mesh.Indices[MeshEdges.Next(next)]] - from, sight);
            var share = Math.Clamp(Vector3.Dot(corner, end) / MathF.Max(end.LengthSquared(), 1e-12f), 0, 1);
            strayed += Vector3.Distance(corner, end * share);
            if (strayed > Stray * pixel)
                return edge;
            edge = next;
        }
    }

    static Vector3 Flatten(Vector3 way, Vector3 sight) => way - sight * (Vector3.Dot(way, sight) * (1 - DepthShare));

    void AddStroke(Vector3 from, Vector3 to, Vector3 sight, float pixel, float width)
    {
        var seen = to - from - sight * Vector3.Dot(to - from, sight);
        var length = seen.Length() / pixel;
        if (length < Stray)
            return;
        var along = seen / length;
        var outwards = Vector3.Cross(sight, along);
        var reach = width + 0.5f;
        var lift = -sight * pixel * Lift;
        Corner(from + lift, -reach, -Overlap, 0);
        var sink = sight * pixel * reach * Sink;
        Corner(from + sink, -reach, reach, 0);
        Corner(to + sink, reach, reach, length);
        Corner(to + lift, reach, -Overlap, length);
        Strokes.IndexCount += 6;

        void Corner(Vector3 end, float beyond, float across, float way)
        {
            Strokes.Positions[Strokes.VertexCount] = end + along * beyond + outwards * across;
            Strokes.Outline![Strokes.VertexCount++] = new Vector4(way + beyond, across, length, width);
        }
    }
}
