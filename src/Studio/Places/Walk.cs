namespace Kestrin.Studio.Places;

/// <summary>A prop that stands in the way, in road coordinates turned into a plain circle or box on the ground.</summary>
public sealed record Blocker(string Name, Vector2 Middle, float Yaw, Footprint Size)
{
    /// <summary>Metres from a point to the blocker's edge, negative inside.</summary>
    public float Distance(Vector2 point)
    {
        var d = point - Middle;
        if (Size.Round) return d.Length() - Size.HalfWidth;
        var (sin, cos) = MathF.SinCos(Yaw);
        var local = new Vector2(MathF.Abs(d.X * cos - d.Y * sin) - Size.HalfWidth, MathF.Abs(d.X * sin + d.Y * cos) - Size.HalfDepth);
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

    public Walk(Place place, float margin)
    {
        var road = place.Road;
        var whole = !place.Points.ContainsKey("portal");
        var from = whole ? road.Start : place.Points["start"][0].Y - 4;
        var to = whole ? road.End : place.Points["portal"][0].Y + 2;
        for (var z = from; z <= to; z += whole ? road.Step : 4)
        {
            var half = road.HalfWidth(z) - margin;
            if (half > .5f) Strip.Add((Flat(road.World(-half, z)), Flat(road.World(half, z))));
        }
        foreach (var i in place.Instances)
        {
            if (i.Prop.Footprint is not { } f || i.Floats) continue;
            var size = f with { HalfWidth = f.HalfWidth * i.Size, HalfDepth = f.HalfDepth * i.Size };
            var blocker = new Blocker(i.Prop.Name, Flat(i.Matrix.Translation), i.Yaw, size);
            if (Near(blocker)) Blockers.Add(blocker);
        }
    }

    static Vector2 Flat(Vector3 v) => new(v.X, v.Z);

    bool Near(Blocker b) => Strip.Any(s => b.Distance(s.Left) < .5f || b.Distance(s.Right) < .5f || b.Distance((s.Left + s.Right) / 2) < .5f);

    public bool Inside(Vector2 p)
    {
        for (var i = 0; i < Strip.Count - 1; i++)
        {
            var (a, b) = (Strip[i], Strip[i + 1]);
            if (p.Y < a.Left.Y || p.Y > b.Left.Y) continue;
            var t = (p.Y - a.Left.Y) / (b.Left.Y - a.Left.Y);
            return p.X <= a.Left.X + (b.Left.X - a.Left.X) * t && p.X >= a.Right.X + (b.Right.X - a.Right.X) * t;
        }
        return false;
    }

    public bool Free(Vector2 p, float radius) => Inside(p) && Blockers.All(b => b.Distance(p) >= radius);

    /// <summary>Floods the ground from one point in steps of half a metre.</summary>
    public bool Connected(Vector2 from, Vector2 to, float radius)
    {
        var seen = new HashSet<(int, int)>();
        var open = new Queue<(int X, int Z)>([((int)(from.X * 2), (int)(from.Y * 2))]);
        while (open.TryDequeue(out var c))
        {
            var at = new Vector2(c.X, c.Z) / 2;
            if (!seen.Add(c) || (at != from && !Free(at, radius))) continue;
            if ((at - to).Length() < 1) return true;
            foreach (var (x, z) in new[] { (1, 0), (-1, 0), (0, 1), (0, -1) }) open.Enqueue((c.X + x, c.Z + z));
        }
        return false;
    }
}
