using System.Numerics;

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
        vertices.Add(new(place.X, place.Y, 0));
        vertices.Add(new(place.X, place.W, 0));
        vertices.Add(new(place.Z, place.W, 0));
        vertices.Add(new(place.Z, place.Y, 0));
        uvs.Add(new(uv.X, uv.Y));
        uvs.Add(new(uv.X, uv.W));
        uvs.Add(new(uv.Z, uv.W));
        uvs.Add(new(uv.Z, uv.Y));
        for (var i = 0; i < 4; i++) colors.Add(color);
    }
}
