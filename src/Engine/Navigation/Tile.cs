using System.Numerics;

namespace Kestrin.Engine;

/// <summary>A piece of a tile's outline, with the inside on its left. <c>Next</c> is the tile beyond it, or -1 for a wall.</summary>
readonly record struct Border(Vector2 A, Vector2 B, int Next)
{
    internal Vector2 Nearest(Vector2 point)
    {
        var edge = B - A;
        var length = edge.LengthSquared();
        return length == 0 ? A : A + edge * Math.Clamp(Vector2.Dot(point - A, edge) / length, 0, 1);
    }
}

/// <summary>A convex piece of walkable ground seen from above: x and z, corners counter-clockwise. Its height rises evenly.</summary>
sealed class Tile
{
    /// <summary>Narrower pieces are left out; what they leave open counts as closed.</summary>
    internal const float Gap = 0.002f;

    readonly Vector3 rise;

    internal readonly Vector2[] Corners;
    internal readonly Vector2 Min,
        Max;
    internal readonly int Area;
    internal Border[] Borders = [];

    Tile(Vector2[] corners, Vector3 rise, int area)
    {
        Corners = corners;
        this.rise = rise;
        Area = area;
        (Min, Max) = (corners[0], corners[0]);
        foreach (var corner in corners)
            (Min, Max) = (Vector2.Min(Min, corner), Vector2.Max(Max, corner));
    }

    /// <summary>Four corners in order around it; two tiles when they don't lie in one plane or form a dent.</summary>
    internal static IEnumerable<Tile> Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, int area)
    {
        if (
            Triangle(a, b, c, area) is { } half
            && MathF.Abs(half.Height(new(d.X, d.Z)) - d.Y) < 0.01f
            && Make([new(a.X, a.Z), new(b.X, b.Z), new(c.X, c.Z), new(d.X, d.Z)], half.rise, area) is { } whole
            && whole.IsConvex
        )
        {
            yield return whole;
            yield break;
        }
        if (Triangle(a, b, c, area) is { } first)
            yield return first;
        if (Triangle(a, c, d, area) is { } second)
            yield return second;
    }

    /// <summary>Nothing for one that stands upright or has no area.</summary>
    internal static Tile? Triangle(Vector3 a, Vector3 b, Vector3 c, int area)
    {
        var normal = Vector3.Cross(b - a, c - a);
        if (MathF.Abs(normal.Y) < 1e-6f)
            return null;
        var rise = new Vector3(-normal.X / normal.Y, -normal.Z / normal.Y, 0);
        rise.Z = a.Y - rise.X * a.X - rise.Y * a.Z;
        return Make([new(a.X, a.Z), new(b.X, b.Z), new(c.X, c.Z)], rise, area);
    }

    static Tile? Make(Vector2[] corners, Vector3 rise, int area)
    {
        float twice = 0,
            longest = 0;
        for (var i = 0; i < corners.Length; i++)
        {
            var next = corners[(i + 1) % corners.Length];
            twice += Cross(corners[i], next);
            longest = MathF.Max(longest, (next - corners[i]).Length());
        }
        if (MathF.Abs(twice) < longest * Gap)
            return null;
        if (twice < 0)
            Array.Reverse(corners);
        return new Tile(corners, rise, area);
    }

    bool IsConvex
    {
        get
        {
            for (var i = 0; i < Corners.Length; i++)
            {
                var (a, b, c) = (Corners[i], Corners[(i + 1) % Corners.Length], Corners[(i + 2) % Corners.Length]);
                if (Cross(b - a, c - b) < 0)
                    return false;
            }
            return true;
        }
    }

    internal static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;

    internal float Height(Vector2 point) => rise.X * point.X + rise.Y * point.Y + rise.Z;

    internal bool Holds(Vector2 point)
    {
        if (point.X < Min.X || point.X > Max.X || point.Y < Min.Y || point.Y > Max.Y)
            return false;
        for (var i = 0; i < Corners.Length; i++)
        {
            var (a, b) = (Corners[i], Corners[i + 1 < Corners.Length ? i + 1 : 0]);
            if (Cross(b - a, point - a) < 0)
                return false;
        }
        return true;
    }

    internal Vector2 Nearest(Vector2 point)
    {
        if (Holds(point))
            return point;
        var best = Corners[0];
        var distance = float.MaxValue;
        for (var i = 0; i < Corners.Length; i++)
        {
            var near = new Border(Corners[i], Corners[i + 1 < Corners.Length ? i + 1 : 0], -1).Nearest(point);
            var away = (near - point).LengthSquared();
            if (away < distance)
            {
                best = near;
                distance = away;
            }
        }
        return best;
    }

    /// <summary>What is left when a convex hole, its corners counter-clockwise, is cut out.</summary>
    internal IEnumerable<Tile> Without(Vector2[] hole)
    {
        var left = new List<Tile>();
        var rest = Corners;
        for (var i = 0; i < hole.Length; i++)
        {
            var (a, b) = (hole[i], hole[(i + 1) % hole.Length]);
            if (Side(rest, b, a) is { } outside)
                left.Add(outside);
            if (Side(rest, a, b) is not { } inside)
                return [this];
            rest = inside.Corners;
        }
        return left;
    }

    /// <summary>The part of the corners to the left of the line from a to b.</summary>
    Tile? Side(Vector2[] corners, Vector2 a, Vector2 b)
    {
        var kept = new List<Vector2>(corners.Length + 1);
        var line = b - a;
        for (var i = 0; i < corners.Length; i++)
        {
            var (from, to) = (corners[i], corners[(i + 1) % corners.Length]);
            float before = Cross(line, from - a),
                after = Cross(line, to - a);
            if (before >= 0)
                kept.Add(from);
            if (before > 0 && after < 0 || before < 0 && after > 0)
                kept.Add(Vector2.Lerp(from, to, before / (before - after)));
        }
        return kept.Count < 3 ? null : Make([.. kept], rise, Area);
    }
}
