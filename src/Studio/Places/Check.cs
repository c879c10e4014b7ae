/*
 * Tests a built place and yields one line of text for each rule it breaks; nothing is tested until
 * the caller walks through the result. Run counts triangles first and stops there for a place with
 * a "main" point. Otherwise it asks Walk for free ground and for a way to the goal, then lets
 * Hidden look for props in the line of sight. Points are in road coordinates and go through World
 * before Walk sees them.
 */
namespace Kestrin.Studio.Places;

/// <summary>What a place must keep to so that one can play in it.</summary>
static class Check
{
    const int MostTriangles = 20000;

    public static IEnumerable<string> Run(Place place)
    {
        if (place.Triangles > MostTriangles)
            yield return $"{place.Triangles} triangles, at most {MostTriangles}";
        if (place.Points.ContainsKey("main"))
            yield break; // a stage to look at, nobody walks

        var walk = place.Walk;
        foreach (var (name, points) in place.Points)
        foreach (var p in points)
            if (!walk.Free(World(place, p), .6f))
                yield return $"point {name} at {p.X} {p.Y} is not on free ground";
        var start = place.Points["start"][0];
        // The fallback is looked up before the call, so "victory" must exist even where "portal"
        // does.
        var goal = place.Points.GetValueOrDefault("portal", place.Points["victory"])[0];
        if (!walk.Connected(World(place, start), World(place, goal), 1))
            yield return "no way from start to goal for a circle of 1 m radius";
        // One prop can hide heroes from many spots, so equal texts are reported once.
        foreach (var hidden in Hidden(place).Distinct())
            yield return $"{hidden} stands between camera and road";
    }

    static Vector2 World(Place place, Vector2 p)
    {
        var v = place.Road.World(p.X, p.Y);
        return new(v.X, v.Z);
    }

    /// <summary>Looks along the road, as a camera behind the party does, at heroes around the leader, all along the road.</summary>
    static IEnumerable<string> Hidden(Place place)
    {
        var walk = place.Walk;
        var first = place.Points["start"][0].Y;
        var last = place.Points.GetValueOrDefault("portal", place.Points["escape"]).Max(p => p.Y);
        for (var z = first; z <= last; z += 3)
            foreach (var x in new[] { -2.5f, 0, 2.5f })
            {
                var eye = EyeBehind(place.Road, x, z);
                foreach (var (dx, dz) in new[] { (0f, 0f), (-2, 1), (2, 1), (0, -2), (0, 5) })
                {
                    var hero = new Vector2(x + dx, z + dz);
                    // Only spots where a hero has room to stand count.
                    if (!walk.Free(World(place, hero), .5f))
                        continue;
                    var chest = place.Road.World(hero.X, hero.Y, 1.1f);
                    foreach (var i in place.Instances)
                        if (Hits(i, eye, chest))
                            yield return $"{i.Prop.Name} at {i.At.X:0.#} {i.At.Y:0.#}";
                }
            }
    }

    /// <summary>12 m behind and 10 m above a point 2 m ahead of the leader.</summary>
    static Vector3 EyeBehind(Road road, float x, float z) => road.World(x, z + 2) + new Vector3(0, 10, -12);

    /// <summary>
    /// Moves the line into the prop's own space instead of moving all its triangles into the world.
    /// The matrix keeps proportions along a line, so a hit at .5 is halfway from eye to chest in
    /// both spaces, and only hits between 0 and 1 lie between them.
    /// </summary>
    static bool Hits(Instance instance, Vector3 from, Vector3 to)
    {
        Matrix4x4.Invert(instance.Matrix, out var back);
        var (start, end) = (Vector3.Transform(from, back), Vector3.Transform(to, back));
        var corners = instance.Prop.Surface.Corners;
        for (var i = 0; i < corners.Count; i += 3)
            if (
                Geometry.Hit(start, end - start, corners[i].Position, corners[i + 1].Position, corners[i + 2].Position, out _)
                is > 0
                    and < 1
            )
                return true;
        return false;
    }
}
