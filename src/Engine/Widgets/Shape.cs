using System.Numerics;
using System.Runtime.InteropServices;

namespace Kestrin.Engine;

/// <summary>What a widget is drawn with, in its own space: four vertices for each of its rectangles.</summary>
sealed class Shape
{
    internal readonly List<Vector3> Vertices = new(4);
    internal readonly List<Vector2> Uvs = new(4);
    internal readonly List<uint> Colors = new(4);

    internal void Clear()
    {
        Vertices.Clear();
        Uvs.Clear();
        Colors.Clear();
    }
}

/// <summary>Helps to fill widgets: rectangles from the lower left corner, clockwise.</summary>
public static class Quads
{
    /// <summary>Places and texture coordinates as left, bottom, right, top; texture coordinates count from the top.</summary>
    public static void Add(List<Vector3> vertices, List<Vector2> uvs, List<uint> colors, Vector4 place, Vector4 uv, uint color)
    {
        var at = vertices.Count;
        CollectionsMarshal.SetCount(vertices, at + 4);
        CollectionsMarshal.SetCount(uvs, at + 4);
        CollectionsMarshal.SetCount(colors, at + 4);
        var v = CollectionsMarshal.AsSpan(vertices)[at..];
        v[0] = new(place.X, place.Y, 0);
        v[1] = new(place.X, place.W, 0);
        v[2] = new(place.Z, place.W, 0);
        v[3] = new(place.Z, place.Y, 0);
        var u = CollectionsMarshal.AsSpan(uvs)[at..];
        u[0] = new(uv.X, uv.Y);
        u[1] = new(uv.X, uv.W);
        u[2] = new(uv.Z, uv.W);
        u[3] = new(uv.Z, uv.Y);
        CollectionsMarshal.AsSpan(colors)[at..].Fill(color);
    }
}
