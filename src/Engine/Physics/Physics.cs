using System.Numerics;

namespace Kestrin.Engine;

/// <summary>
/// What stands where, asked by shape. All answers follow the present transforms, layers and flags, and hold triggers too.
/// Colliders of widgets are met by <see cref="Pick"/> and <see cref="Collider.Raycast"/> only. Lists that are handed in are
/// emptied and filled; without one a new list comes back.
/// </summary>
public static class Physics
{
    /// <summary>Farther than anything stands.</summary>
    const float Endless = 1e5f;

    /// <summary>All that are enabled on active objects, in creation order.</summary>
    static readonly List<Collider> colliders = [];

    internal static List<Collider> Colliders => colliders;

    internal static void Enter(Collider collider)
    {
        if (collider.IsListed || !collider.IsActive)
            return;
        collider.IsListed = true;
        var at = colliders.Count;
        while (at > 0 && colliders[at - 1].Sequence > collider.Sequence)
            at--;
        colliders.Insert(at, collider);
    }

    internal static void Leave(Collider collider)
    {
        if (collider.IsListed)
            colliders.Remove(collider);
        collider.IsListed = false;
    }

    static bool Counts(Collider collider, int mask) =>
        Layers.Holds(mask, collider.Object.Layer) && collider.IsActive && !collider.OnWidget;

    /// <summary>The nearest hit.</summary>
    public static bool Ray(Ray ray, out Hit hit, float length = float.PositiveInfinity, int mask = Layers.Everything)
    {
        hit = default;
        ray = ray with { Direction = Vectors.Unit(ray.Direction) };
        foreach (var collider in colliders)
            if (
                Counts(collider, mask)
                && collider.Bounds.Meets(ray, length)
                && collider.Raycast(ray, out var met, length)
                && (hit.Collider == null || met.Distance < hit.Distance)
            )
            {
                hit = met;
                length = met.Distance;
            }
        return hit.Collider != null;
    }

    /// <summary>Every collider on the way, nearest first.</summary>
    public static List<Hit> RayAll(
        Ray ray,
        float length = float.PositiveInfinity,
        int mask = Layers.Everything,
        List<Hit>? into = null
    )
    {
        into = Empty(into);
        ray = ray with { Direction = Vectors.Unit(ray.Direction) };
        foreach (var collider in colliders)
            if (Counts(collider, mask) && collider.Bounds.Meets(ray, length) && collider.Raycast(ray, out var met, length))
                InsertByDistance(into, met);
        return into;
    }

    /// <summary>
    /// The nearest thing below a point of the logical screen that this camera draws, of the world or of its widgets. Through a
    /// <see cref="UICamera"/> it is the one that a touch would find.
    /// </summary>
    public static bool Pick(Camera camera, Vector2 point, out Hit hit, float length = 1000, int mask = Layers.Everything)
    {
        if (camera.Get<UICamera>() is { } touching)
            return touching.Pick(point, out hit, mask);
        hit = default;
        var ray = camera.ScreenRay(point);
        mask &= camera.CullingMask;
        foreach (var collider in colliders)
            if (
                Layers.Holds(mask, collider.Object.Layer)
                && collider.Raycast(ray, out var met, length)
                && (hit.Collider == null || met.Distance < hit.Distance)
            )
                hit = met;
        return hit.Collider != null;
    }

    /// <summary>In creation order, as all overlaps and sweeps: it decides who is struck first.</summary>
    public static List<Collider> OverlapSphere(
        Vector3 center,
        float radius,
        int mask = Layers.Everything,
        List<Collider>? into = null
    ) => Overlap(Solid.Sphere(center, radius), mask, into);

    public static List<Collider> OverlapBox(
        Vector3 center,
        Vector3 extents,
        Quaternion rotation,
        int mask = Layers.Everything,
        List<Collider>? into = null
    ) => Overlap(Solid.Box(center, extents, rotation), mask, into);

    /// <summary>Whether anything touches the sphere.</summary>
    public static bool CheckSphere(Vector3 center, float radius, int mask = Layers.Everything)
    {
        var solid = Solid.Sphere(center, radius);
        var around = solid.Bounds;
        foreach (var collider in colliders)
            if (Counts(collider, mask) && collider.Bounds.Meets(around) && collider.Meets(solid))
                return true;
        return false;
    }

    /// <summary>What it touches at the start comes at distance 0.</summary>
    public static List<Hit> SweepSphere(
        Vector3 center,
        float radius,
        Vector3 direction,
        float length,
        int mask = Layers.Everything,
        List<Hit>? into = null
    ) => Sweep(Solid.Sphere(center, radius), direction, length, mask, into);

    public static List<Hit> SweepBox(
        Vector3 center,
        Vector3 extents,
        Quaternion rotation,
        Vector3 direction,
        float length,
        int mask = Layers.Everything,
        List<Hit>? into = null
    ) => Sweep(Solid.Box(center, extents, rotation), direction, length, mask, into);

    static List<Collider> Overlap(in Solid solid, int mask, List<Collider>? into)
    {
        into = Empty(into);
        var around = solid.Bounds;
        foreach (var collider in colliders)
            if (Counts(collider, mask) && collider.Bounds.Meets(around) && collider.Meets(solid))
                into.Add(collider);
        return into;
    }

    static List<Hit> Sweep(in Solid solid, Vector3 direction, float length, int mask, List<Hit>? into)
    {
        into = Empty(into);
        length = MathF.Min(length, Endless);
        direction = Vectors.Unit(direction);
        var around = solid.Bounds.Along(direction * length);
        foreach (var collider in colliders)
            if (Counts(collider, mask) && collider.Bounds.Meets(around) && collider.Sweep(solid, direction, length, out var hit))
                into.Add(hit);
        return into;
    }

    static List<T> Empty<T>(List<T>? list)
    {
        list ??= [];
        list.Clear();
        return list;
    }

    static void InsertByDistance(List<Hit> hits, in Hit hit)
    {
        var at = hits.Count;
        while (at > 0 && hits[at - 1].Distance > hit.Distance)
            at--;
        hits.Insert(at, hit);
    }
}
