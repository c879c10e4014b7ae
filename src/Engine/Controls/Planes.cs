using System.Numerics;

namespace Kestrin.Engine;

public static class Planes
{
    /// <summary>Where a ray meets an object's own plane of x and y, in its space: widgets may lie on a tilted one.</summary>
    public static bool Meet(this Transform transform, in Ray ray, out Vector2 point)
    {
        point = default;
        if (!Matrix4x4.Invert(transform.Matrix, out var inverse))
            return false;
        var origin = Vector3.Transform(ray.Origin, inverse);
        var direction = Vector3.TransformNormal(ray.Direction, inverse);
        if (MathF.Abs(direction.Z) < 1e-9f)
            return false;
        var at = origin - direction * (origin.Z / direction.Z);
        point = new Vector2(at.X, at.Y);
        return true;
    }
}
