using System.Numerics;

namespace Kestrin.Engine;

/// <summary>A box along the world's axes.</summary>
public readonly record struct Bounds(Vector3 Min, Vector3 Max)
{
    public Vector3 Center => (Min + Max) / 2;
    public Vector3 Size => Max - Min;

    public static Bounds Around(Vector3 center, Vector3 extents) => new(center - extents, center + extents);

    public bool Meets(in Bounds other) =>
        Min.X <= other.Max.X
        && other.Min.X <= Max.X
        && Min.Y <= other.Max.Y
        && other.Min.Y <= Max.Y
        && Min.Z <= other.Max.Z
        && other.Min.Z <= Max.Z;

    public Bounds With(in Bounds other) => new(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));

    /// <summary>Grown to hold its place after this way as well.</summary>
    public Bounds Along(Vector3 way) => new(Min + Vector3.Min(way, Vector3.Zero), Max + Vector3.Max(way, Vector3.Zero));

    /// <summary>Whether a ray meets it within the length.</summary>
    public bool Meets(in Ray ray, float length) => Enter(ray.Origin, ray.Direction, Min, Max, length, out _, out _);

    /// <summary>Where a line of any direction, also along a flat box, enters a box; at 0 when it starts inside.</summary>
    internal static bool Enter(
        Vector3 origin,
        Vector3 direction,
        Vector3 min,
        Vector3 max,
        float length,
        out float at,
        out int axis
    )
    {
        at = 0;
        axis = -1;
        var end = length;
        for (var i = 0; i < 3; i++)
        {
            if (MathF.Abs(direction[i]) < 1e-12f)
            {
                if (origin[i] < min[i] || origin[i] > max[i])
                    return false;
                continue;
            }
            float near = (min[i] - origin[i]) / direction[i],
                far = (max[i] - origin[i]) / direction[i];
            if (near > far)
                (near, far) = (far, near);
            if (near > at)
            {
                at = near;
                axis = i;
            }
            end = MathF.Min(end, far);
            if (at > end)
                return false;
        }
        return true;
    }
}
