namespace Kestrin.Studio.Places;

/// <summary>
/// Ambient occlusion: sends short rays from every corner. Where they soon hit something, corners lie in a nook and the shader
/// lets the shade begin earlier. The ground counts as a hit too: it roots a prop where it stands.
/// </summary>
static class Openness
{
    static readonly Vector3[] Rays = Geometry.UpperHalf(24);

    public static void Measure(Surface surface)
    {
        var corners = surface.Corners;
        var size = corners.Max(c => c.Position.Length());
        var reach = Math.Clamp(size * .15f, .25f, .9f);
        var values = new Dictionary<(Vector3, Vector3), float>();
        foreach (var c in corners)
            values[(c.Position, c.Normal)] = 0;
        var keys = values.Keys.ToArray();
        var results = new float[keys.Length];
        Parallel.For(0, keys.Length, i => results[i] = Free(corners, keys[i].Item1, keys[i].Item2, reach));
        for (var i = 0; i < keys.Length; i++)
            values[keys[i]] = results[i];
        for (var i = 0; i < corners.Count; i++)
            corners[i] = corners[i] with { Open = values[(corners[i].Position, corners[i].Normal)] };
    }

    static float Free(List<Corner> corners, Vector3 point, Vector3 normal, float reach)
    {
        var start = point + normal * .01f;
        float sum = 0,
            weights = 0;
        foreach (var ray in Rays)
        {
            weights += ray.Z;
            sum += ray.Z * MathF.Sqrt(Distance(corners, start, Geometry.Above(normal, ray), reach) / reach);
        }
        return sum / weights;
    }

    static float Distance(List<Corner> corners, Vector3 start, Vector3 ray, float nearest)
    {
        if (ray.Y < -1e-3f && start.Y > 0)
            nearest = MathF.Min(nearest, -start.Y / ray.Y);
        for (var i = 0; i < corners.Count; i += 3)
        {
            // What shines puts nothing into the shade.
            if (corners[i].Glows || (corners[i].Position - start).LengthSquared() > 400)
                continue;
            var distance = Geometry.Hit(start, ray, corners[i].Position, corners[i + 1].Position, corners[i + 2].Position, out _);
            if (distance > 1e-4f && distance < nearest)
                nearest = distance;
        }
        return nearest;
    }
}
