namespace Kestrin.Studio;

static class Geometry
{
    public static float DistanceToSegment(Vector3 point, Vector3 start, Vector3 end) =>
        (point - NearestOnSegment(point, start, end)).Length();

    public static Vector3 NearestOnSegment(Vector3 point, Vector3 start, Vector3 end)
    {
        var along = end - start;
        float t = Vector3.Dot(point - start, along) / MathF.Max(along.LengthSquared(), 1e-9f);
        return start + along * Math.Clamp(t, 0, 1);
    }

    /// <summary>The distance at which a ray meets a triangle, or a negative number.</summary>
    /// <param name="fromBehind">The ray leaves the body here instead of entering it.</param>
    public static float Hit(Vector3 origin, Vector3 ray, Vector3 a, Vector3 b, Vector3 c, out bool fromBehind)
    {
        var edge1 = b - a;
        var edge2 = c - a;
        var cross = Vector3.Cross(ray, edge2);
        float determinant = Vector3.Dot(edge1, cross);
        fromBehind = determinant < 0;
        if (MathF.Abs(determinant) < 1e-12f)
            return -1;
        var start = origin - a;
        float u = Vector3.Dot(start, cross) / determinant;
        if (u < 0 || u > 1)
            return -1;
        var cross2 = Vector3.Cross(start, edge1);
        float v = Vector3.Dot(ray, cross2) / determinant;
        return v < 0 || u + v > 1 ? -1 : Vector3.Dot(edge2, cross2) / determinant;
    }

    /// <summary>Directions evenly spread over the upper half of a ball, z being up.</summary>
    public static Vector3[] UpperHalf(int count) =>
        [
            .. Enumerable
                .Range(0, count)
                .Select(i =>
                {
                    float up = 1 - (i + .5f) / count,
                        side = MathF.Sqrt(1 - up * up),
                        angle = i * 2.39996f;
                    return new Vector3(side * MathF.Cos(angle), side * MathF.Sin(angle), up);
                }),
        ];

    /// <summary>Turns directions whose z is up so that z becomes the normal.</summary>
    public static Vector3 Above(Vector3 normal, Vector3 direction)
    {
        var side = Vector3.Normalize(Vector3.Cross(normal, MathF.Abs(normal.Y) < .9f ? Vector3.UnitY : Vector3.UnitX));
        return side * direction.X + Vector3.Cross(normal, side) * direction.Y + normal * direction.Z;
    }

    /// <summary>The shortest turn from one direction to another.</summary>
    public static Quaternion TurnBetween(Vector3 from, Vector3 to)
    {
        float dot = Vector3.Dot(from, to);
        return dot < -.999f ? Quaternion.Identity : Quaternion.Normalize(new(Vector3.Cross(from, to), 1 + dot));
    }

    public static Vector3 NormalizeOr(Vector3 vector, Vector3 otherwise) =>
        vector.LengthSquared() > 1e-12f ? Vector3.Normalize(vector) : otherwise;
}
