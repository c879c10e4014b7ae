/*
 * Measures the distance between convex shapes and builds overlap tests and sweeps on it. The
 * factories store a shape as a kind, four vectors and a radius, and Farthest is how Gap sees that
 * shape. Gap hands its simplex to Nearest, which passes it on to OnLine, OnTriangle and Keep;
 * these rewrite the spans in place, so that corners, the other body's points and shares stay
 * matched by index. Meets asks Gap once, Sweep again after each step of a moved copy.
 */
using System.Numerics;

namespace Kestrin.Engine;

/// <summary>
/// A convex body in the world: a point, a line, a triangle or an oriented box, widened by a radius. Everything that overlaps
/// or sweeps goes through the distance between two of them.
/// </summary>
readonly struct Solid
{
    /// <summary>Closer than this is touching.</summary>
    const float Touching = 1e-4f;

    /// <summary>
    /// A sphere or box has its centre in a. For capsules and triangles b and c are points like a,
    /// but for boxes b, c and d are half axes; slots that a kind doesn't use stay zero.
    /// </summary>
    readonly Vector3 a,
        b,
        c,
        d;
    /// <summary>
    /// 0 is a sphere, 1 a capsule, 2 a triangle, 3 a box.
    /// </summary>
    readonly int kind;

    public float Radius { get; }

    Solid(int kind, Vector3 a, Vector3 b, Vector3 c, Vector3 d, float radius)
    {
        this.kind = kind;
        this.a = a;
        this.b = b;
        this.c = c;
        this.d = d;
        Radius = radius;
    }

    public static Solid Sphere(Vector3 center, float radius) => new(0, center, default, default, default, radius);

    public static Solid Capsule(Vector3 from, Vector3 to, float radius) => new(1, from, to, default, default, radius);

    public static Solid Triangle(Vector3 a, Vector3 b, Vector3 c) => new(2, a, b, c, default, 0);

    /// <summary>The axes are half as long as the box.</summary>
    public static Solid Box(Vector3 center, Vector3 x, Vector3 y, Vector3 z) => new(3, center, x, y, z, 0);

    /// <summary>
    /// Extents are half sizes, since the turned axes go unchanged into the other overload.
    /// </summary>
    public static Solid Box(Vector3 center, Vector3 extents, Quaternion rotation) =>
        Box(
            center,
            Vector3.Transform(new Vector3(extents.X, 0, 0), rotation),
            Vector3.Transform(new Vector3(0, extents.Y, 0), rotation),
            Vector3.Transform(new Vector3(0, 0, extents.Z), rotation)
        );

    /// <summary>
    /// A box reaches along a world axis as far as its half axes do together, whatever their signs:
    /// (1, 1, 0), (-1, 1, 0) and (0, 0, 1) give half sizes (2, 2, 1). Triangles and boxes leave out
    /// the radius, which their factories set to 0.
    /// </summary>
    public Bounds Bounds
    {
        get
        {
            var wide = new Vector3(Radius);
            return kind switch
            {
                0 => Bounds.Around(a, wide),
                1 => new Bounds(Vector3.Min(a, b) - wide, Vector3.Max(a, b) + wide),
                2 => new Bounds(Vector3.Min(a, Vector3.Min(b, c)), Vector3.Max(a, Vector3.Max(b, c))),
                _ => Bounds.Around(a, Vector3.Abs(b) + Vector3.Abs(c) + Vector3.Abs(d)),
            };
        }
    }

    /// <summary>
    /// Only points shift; the axes of a box are directions from its centre and would change its
    /// shape.
    /// </summary>
    public Solid Moved(Vector3 way) => new(kind, a + way, kind is 1 or 2 ? b + way : b, kind == 2 ? c + way : c, d, Radius);

    /// <summary>The core's point that lies farthest in this direction.</summary>
    Vector3 Farthest(Vector3 way)
    {
        // Leaves out the radius, which Gap takes off at the end. The direction needs no unit
        // length, and a zero one still gives a point of the core.
        switch (kind)
        {
            case 0:
                return a;
            case 1:
                return Vector3.Dot(way, b - a) > 0 ? b : a;
            case 2:
                float first = Vector3.Dot(way, a),
                    second = Vector3.Dot(way, b),
                    third = Vector3.Dot(way, c);
                return first >= second && first >= third ? a
                    : second >= third ? b
                    : c;
            default:
                return a
                    + (Vector3.Dot(way, b) < 0 ? -b : b)
                    + (Vector3.Dot(way, c) < 0 ? -c : c)
                    + (Vector3.Dot(way, d) < 0 ? -d : d);
        }
    }

    public bool Meets(in Solid other) => Gap(other, out _, out _) <= 0;

    /// <summary>
    /// Where this body, moved along the direction, first touches the other (conservative advancement); at 0 when it does already.
    /// </summary>
    public bool Sweep(in Solid other, Vector3 direction, float length, out float at, out Vector3 point, out Vector3 normal)
    {
        // Counted in multiples of direction, so this and length are distances only when direction
        // has length 1. Two spheres of radius 0.5, 5 apart and heading straight on: the first gap
        // is 4, at becomes 4, the next gap is 0 and the sweep hits. After a miss the out values
        // are no result.
        at = 0;
        // Each step goes as far as the gap surely allows, so that it closes in without ever passing through.
        for (var i = 0; i < 64; i++)
        {
            var gap = Moved(direction * at).Gap(other, out var way, out point);
            // Points from the other body back to this one; overlapping cores give no such
            // direction, so the way back along the sweep serves.
            normal = way == Vector3.Zero ? -direction : -way;
            if (gap <= Touching)
                return true;
            // How much of the gap one unit of travel closes. At zero or below, a plane between the
            // two convex bodies keeps them apart for good; the small limit also keeps the division
            // finite.
            var closing = Vector3.Dot(direction, way);
            if (closing < 1e-6f)
                return false;
            at += gap / closing;
            if (at > length)
                return false;
        }
        point = normal = default;
        return false;
    }

    /// <summary>
    /// The distance between the surfaces, 0 or less when they touch; the direction from this one to the other, and the
    /// other's nearest point.
    /// </summary>
    float Gap(in Solid other, out Vector3 way, out Vector3 point)
    {
        // GJK: the point of the two cores' Minkowski difference that is nearest to the origin, found with a simplex of up to four
        // points.
        Span<Vector3> corners = stackalloc Vector3[4],
            theirs = stackalloc Vector3[4];
        // Weights of the corners, adding up to 1. The same weights on theirs give the other body's
        // nearest point.
        Span<float> shares = stackalloc float[4];
        theirs[0] = other.Farthest(a - other.a);
        corners[0] = theirs[0] - Farthest(theirs[0] - a);
        shares[0] = 1;
        var count = 1;
        var nearest = corners[0];
        for (var i = 0; i < 32; i++)
        {
            var square = nearest.LengthSquared();
            if (square < 1e-12f)
                break;
            // The difference is other minus this, so the two bodies are asked in opposite
            // directions for its corner farthest towards the origin.
            var theirPoint = other.Farthest(-nearest);
            var corner = theirPoint - Farthest(nearest);
            // Ends when the new corner brings no real gain towards the origin or is held already,
            // as adding it twice would only flatten the simplex.
            if (square - Vector3.Dot(nearest, corner) <= 1e-6f * square || corners[..count].Contains(corner))
                break;
            // At most three corners are held here, because a count of 4 ends the loop below; so
            // four slots are enough.
            corners[count] = corner;
            theirs[count++] = theirPoint;
            count = Nearest(corners, theirs, shares, count, out var next);
            if (count == 4 || next.LengthSquared() >= square)
            {
                if (count == 4)
                    nearest = Vector3.Zero;
                break;
            }
            nearest = next;
        }
        point = Vector3.Zero;
        for (var i = 0; i < count; i++)
            point += theirs[i] * shares[i];
        var distance = nearest.Length();
        // Radius 0.5 at x = 0 against radius 1 at x = 3: the distance is 3, way (1, 0, 0), point x
        // = 2 and the gap 1.5. Overlapping cores give a zero way and minus both radii, however
        // deep they lie.
        way = distance > 1e-6f ? nearest / distance : Vector3.Zero;
        point -= way * other.Radius;
        return distance <= 1e-6f ? -Radius - other.Radius : distance - Radius - other.Radius;
    }

    /// <summary>Keeps those corners that hold the point nearest to the origin; all four when the origin lies among them.</summary>
    static int Nearest(Span<Vector3> corners, Span<Vector3> theirs, Span<float> shares, int count, out Vector3 nearest)
    {
        if (count == 2)
            return OnLine(corners, theirs, shares, out nearest);
        if (count == 3)
            return OnTriangle(corners, theirs, shares, out nearest);

        // Four rows, one for each face: its three corners, then the corner opposite.
        Span<int> sides = [0, 1, 2, 3, 0, 2, 3, 1, 0, 3, 1, 2, 1, 3, 2, 0];
        Span<Vector3> side = stackalloc Vector3[3],
            sideTheirs = stackalloc Vector3[3],
            best = stackalloc Vector3[3],
            bestTheirs = stackalloc Vector3[3];
        Span<float> sideShares = stackalloc float[3],
            bestShares = stackalloc float[3];
        nearest = Vector3.Zero;
        var kept = 4;
        var least = float.MaxValue;
        for (var i = 0; i < 16; i += 4)
        {
            Vector3 a = corners[sides[i]],
                b = corners[sides[i + 1]],
                c = corners[sides[i + 2]],
                opposite = corners[sides[i + 3]];
            var normal = Vector3.Cross(b - a, c - a);
            // Equal signs put the origin on the same side of the face as the opposite corner, so
            // the face is skipped. If all four are skipped, kept stays 4 and the origin is inside.
            float inside = Vector3.Dot(normal, opposite - a),
                origin = -Vector3.Dot(normal, a);
            // Of four corners that nearly lie in one plane no side tells inside from outside.
            if (inside * origin > 0 && inside * inside > 1e-8f * normal.LengthSquared() * (opposite - a).LengthSquared())
                continue;
            // A copy, because OnTriangle reorders its spans and later faces still need the corners
            // in place.
            side[0] = a;
            side[1] = b;
            side[2] = c;
            for (var k = 0; k < 3; k++)
                sideTheirs[k] = theirs[sides[i + k]];
            var used = OnTriangle(side, sideTheirs, sideShares, out var candidate);
            if (candidate.LengthSquared() >= least)
                continue;
            least = candidate.LengthSquared();
            nearest = candidate;
            kept = used;
            side.CopyTo(best);
            sideTheirs.CopyTo(bestTheirs);
            sideShares.CopyTo(bestShares);
        }
        if (kept == 4)
        {
            shares.Fill(0.25f);
            return 4;
        }
        best.CopyTo(corners);
        bestTheirs.CopyTo(theirs);
        bestShares.CopyTo(shares);
        return kept;
    }

    static int OnLine(Span<Vector3> corners, Span<Vector3> theirs, Span<float> shares, out Vector3 nearest)
    {
        Vector3 a = corners[0],
            along = corners[1] - a;
        var square = along.LengthSquared();
        // For (-1, 1, 0) and (3, 1, 0) t is 4 / 16 = 0.25, the shares are 0.75 and 0.25 and the
        // nearest point is (0, 1, 0). Corners that coincide give 0 and keep the first.
        var t = square > 0 ? -Vector3.Dot(a, along) / square : 0;
        if (t <= 0)
            return Keep(corners, theirs, shares, 0, out nearest);
        if (t >= 1)
            return Keep(corners, theirs, shares, 1, out nearest);
        shares[0] = 1 - t;
        shares[1] = t;
        nearest = a + along * t;
        return 2;
    }

    static int OnTriangle(Span<Vector3> corners, Span<Vector3> theirs, Span<float> shares, out Vector3 nearest)
    {
        Vector3 a = corners[0],
            b = corners[1],
            c = corners[2],
            ab = b - a,
            ac = c - a;
        float d1 = -Vector3.Dot(ab, a),
            d2 = -Vector3.Dot(ac, a);
        if (d1 <= 0 && d2 <= 0)
            return Keep(corners, theirs, shares, 0, out nearest);
        float d3 = -Vector3.Dot(ab, b),
            d4 = -Vector3.Dot(ac, b);
        if (d3 >= 0 && d4 <= d3)
            return Keep(corners, theirs, shares, 1, out nearest);
        float d5 = -Vector3.Dot(ab, c),
            d6 = -Vector3.Dot(ac, c);
        if (d6 >= 0 && d5 <= d6)
            return Keep(corners, theirs, shares, 2, out nearest);
        // Weights of c, b and a before they are divided by their sum; one at zero or below means
        // the origin isn't inside the edge opposite that corner.
        float vc = d1 * d4 - d3 * d2,
            vb = d5 * d2 - d1 * d6,
            va = d3 * d6 - d5 * d4;
        if (vc <= 0 && d1 >= 0 && d3 <= 0)
            return OnLine(corners, theirs, shares, out nearest);
        if (vb <= 0 && d2 >= 0 && d6 <= 0)
        {
            // OnLine reads slots 0 and 1, so c takes the place of the corner that drops out, along
            // with its point in theirs.
            corners[1] = corners[2];
            theirs[1] = theirs[2];
            return OnLine(corners, theirs, shares, out nearest);
        }
        if (va <= 0 && d4 - d3 >= 0 && d5 - d6 >= 0)
        {
            corners[0] = corners[2];
            theirs[0] = theirs[2];
            return OnLine(corners, theirs, shares, out nearest);
        }
        var sum = va + vb + vc;
        // Without area there are no weights to divide, so the first edge answers.
        if (sum <= 0)
            return OnLine(corners, theirs, shares, out nearest);
        shares[0] = va / sum;
        shares[1] = vb / sum;
        shares[2] = vc / sum;
        nearest = a * shares[0] + b * shares[1] + c * shares[2];
        return 3;
    }

    /// <summary>
    /// Moves the chosen corner to the front, since only as many slots as the returned count are
    /// read afterwards.
    /// </summary>
    static int Keep(Span<Vector3> corners, Span<Vector3> theirs, Span<float> shares, int which, out Vector3 nearest)
    {
        corners[0] = corners[which];
        theirs[0] = theirs[which];
        shares[0] = 1;
        nearest = corners[0];
        return 1;
    }
}
