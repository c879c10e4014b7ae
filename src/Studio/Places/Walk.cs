namespace Kestrin.Studio.Places;

/// <summary>A prop that stands in the way, in road coordinates turned into a plain circle or box on the ground.</summary>
public sealed record Blocker(string Name, Vector2 Middle, float Yaw, Footprint Size)
{
    /// <summary>Metres from a point to the blocker's edge, negative inside.</summary>
    public float Distance(Vector2 point)
    {
        var d = point - Middle;
        if (Size.Round)
            return d.Length() - Size.HalfWidth;
        var (sin, cos) = MathF.SinCos(Yaw);
        var local = new Vector2(
            MathF.Abs(d.X * cos - d.Y * sin) - Size.HalfWidth,
            MathF.Abs(d.X * sin + d.Y * cos) - Size.HalfDepth
        );
        return Vector2.Max(local, Vector2.Zero).Length() + MathF.Min(MathF.Max(local.X, local.Y), 0);
    }
}

/// <summary>
/// The ground on which one may walk: a strip of quads along the road, inside its edges, flat at height 0.
/// Blockers are not cut out of it; whoever makes the navigation mesh carves them.
/// Everything here is in glTF axes: x to the left of who walks along the road, y of a Vector2 is z.
/// </summary>
public sealed class Walk
{
    public List<(Vector2 Left, Vector2 Right)> Strip { get; } = [];
    public List<Blocker> Blockers { get; } = [];

    /// <param name="text">Its "margin" keeps off the sides, and "from" and "to" end it before the road does.</param>
    public Walk(Place place, XElement text)
    {
        var road = place.Road;
        var margin = text.Number("margin", .4f);
        var whole = road.IsRound || !place.Points.ContainsKey("portal");
        var from = text.Number("from", whole ? road.Start : place.Points["start"][0].Y - 4);
        var to = text.Number("to", whole ? road.End : place.Points["portal"][0].Y + 4.5f);
        for (var z = from; z <= to; z += whole ? road.Step : 4)
        {
            var half = road.HalfWidth(z) - margin;
            if (half > .5f)
                Strip.Add((Flat(road.World(-half, z)), Flat(road.World(half, z))));
        }
        foreach (var i in place.Instances)
        {
            if (i.Prop.Footprint is not { } f || i.Floats)
                continue;
            var size = f with { HalfWidth = f.HalfWidth * i.Size, HalfDepth = f.HalfDepth * i.Size };
            var blocker = new Blocker(i.Prop.Name, Flat(i.Matrix.Translation), i.Yaw, size);
            if (Near(blocker))
                Blockers.Add(blocker);
        }
    }

    static Vector2 Flat(Vector3 v) => new(v.X, v.Z);

    /// <summary>Whether the blocker reaches the strip, give or take half a metre.</summary>
    bool Near(Blocker b)
    {
        if (Strip.Count < 2)
            return false;
        var z = Math.Clamp(b.Middle.Y, Strip[0].Left.Y, Strip[^1].Left.Y);
        var (left, right) = Edges(z);
        return b.Distance(new(Math.Clamp(b.Middle.X, right, left), z)) < .5f;
    }

    /// <summary>Where the strip ends on either side at this z within it; x counts to the left.</summary>
    (float Left, float Right) Edges(float z)
    {
        var i = Math.Max(1, Strip.FindIndex(s => s.Left.Y >= z));
        var (a, b) = (Strip[i - 1], Strip[i]);
        var t = (z - a.Left.Y) / (b.Left.Y - a.Left.Y);
        return (a.Left.X + (b.Left.X - a.Left.X) * t, a.Right.X + (b.Right.X - a.Right.X) * t);
    }

    public bool Inside(Vector2 p)
    {
        if (Strip.Count < 2 || p.Y < Strip[0].Left.Y || p.Y > Strip[^1].Left.Y)
            return false;
        var (left, right) = Edges(p.Y);
        return p.X <= left && p.X >= right;
    }

    public bool Free(Vector2 p, float radius) => Inside(p) && Blockers.All(b => b.Distance(p) >= radius);

    /// <summary>A flood fill of the ground from one point, in steps of half a metre.</summary>
    public bool Connected(Vector2 from, Vector2 to, float radius)
    {
        var seen = new HashSet<(int, int)>();
        var open = new Queue<(int X, int Z)>([((int)(from.X * 2), (int)(from.Y * 2))]);
        while (open.TryDequeue(out var c))
        {
            var at = new Vector2(c.X, c.Z) / 2;
            if (!seen.Add(c) || (at != from && !Free(at, radius)))
                continue;
            if ((at - to).Length() < 1)
                return true;
            foreach (var (x, z) in new[] { (1, 0), (-1, 0), (0, 1), (0, -1) })
                open.Enqueue((c.X + x, c.Z + z));
        }
        return false;
    }
}
