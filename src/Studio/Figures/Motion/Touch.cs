namespace Kestrin.Studio.Figures;

/// <summary>What hands and the things in them may touch: the body as capsules, the things as points.</summary>
sealed class Touch
{
    readonly record struct Capsule(int Bone, Vector3 Start, Vector3 End, float Radius);

    /// <summary>Points of a thing lie about this far apart.</summary>
    const float Grain = .08f;

    readonly Skeleton skeleton;
    readonly Capsule[] body;
    readonly Vector3[][] things;

    /// <summary>The outermost points of the thing in each hand, from the joint that holds it.</summary>
    public Vector3[][] Hulls { get; }

    /// <summary>The outermost points of hips, spine and chest, to lay them on the ground.</summary>
    public (int Bone, Vector3[] Points)[] Trunk { get; }

    /// <summary>How deep each hand lies in the body when the figure just stands; that much is always allowed.</summary>
    public float[] Allowed { get; } = new float[2];

    public Touch(Mesh mesh, Skeleton skeleton)
    {
        this.skeleton = skeleton;
        body = [.. NewBody()];
        things = Human.Sides.Select(side => PointsOfThing(mesh, side.Prop)).ToArray();
        Hulls = Human.Sides.Select(side => Outermost(PointsOn(mesh, side.Prop), 2)).ToArray();
        Trunk = new[] { Human.Hips, Human.Spine, Human.Chest }
            .Select(bone => (bone, Outermost(PointsOn(mesh, bone), 1)))
            .Where(part => part.Item2.Length > 0)
            .ToArray();
    }

    public bool IsEmpty(Side side) => things[side.Index].Length == 0;

    IEnumerable<Capsule> NewBody()
    {
        Capsule On(int bone, Vector3 start, Vector3 end, float radius)
        {
            var joint = skeleton.Joints[bone];
            var scale = skeleton.Scale[bone];
            return new(bone, (start - joint) * scale, (end - joint) * scale, radius * MathF.Min(scale.X, scale.Z));
        }
        yield return On(Human.Chest, new(-.075f, 1.20f, 0), new(.075f, 1.20f, 0), .108f);
        yield return On(Human.Spine, new(-.04f, 1.00f, 0), new(.04f, 1.00f, 0), .104f);
        yield return On(Human.Hips, new(-.05f, .82f, 0), new(.05f, .82f, 0), .108f);
        yield return On(Human.Head, new(0, 1.57f, 0), new(0, 1.66f, -.01f), .168f);
        foreach (var side in Human.Sides)
        {
            yield return On(side.Thigh, new(side.Sign * .090f, .78f, 0), new(side.Sign * .095f, .46f, 0), .074f);
            yield return On(side.Shin, new(side.Sign * .095f, .42f, 0), new(side.Sign * .095f, .12f, 0), .060f);
        }
    }

    Vector3[] PointsOn(Mesh mesh, int bone) =>
        mesh
            .Vertices.Where(vertex => vertex.Influences.MaxBy(influence => influence.Weight).Bone == bone)
            .Select(vertex => vertex.Position - skeleton.Rest[bone])
            .ToArray();

    /// <summary>Points along all edges of what is fastened to this bone.</summary>
    Vector3[] PointsOfThing(Mesh mesh, int prop)
    {
        var cells = new Dictionary<(int, int, int), Vector3>();
        Vector3 Corner(int corner) => mesh.Vertices[mesh.Corners[corner]].Position - skeleton.Rest[prop];
        for (int i = 0; i < mesh.Corners.Count; i++)
        {
            if (mesh.Vertices[mesh.Corners[i]].Influences[0].Bone != prop)
                continue;
            var (start, end) = (Corner(i), Corner(i / 3 * 3 + (i + 1) % 3));
            int steps = 1 + (int)((end - start).Length() / .06f);
            for (int step = 0; step <= steps; step++)
            {
                var point = Vector3.Lerp(start, end, step / (float)steps);
                var cell = point / Grain;
                cells.TryAdd(((int)MathF.Floor(cell.X), (int)MathF.Floor(cell.Y), (int)MathF.Floor(cell.Z)), point);
            }
        }
        return [.. cells.Values];
    }

    /// <summary>The points that lie farthest out in each direction of a small grid.</summary>
    static Vector3[] Outermost(Vector3[] points, int grid)
    {
        if (points.Length == 0)
            return [];
        var steps = Enumerable.Range(-grid, 2 * grid + 1);
        var directions = from x in steps from y in steps from z in steps select new Vector3(x, y, z);
        return directions
            .Where(direction => direction != default)
            .Select(direction => points.MaxBy(point => Vector3.Dot(point, direction)))
            .Distinct()
            .ToArray();
    }

    /// <summary>How deep a hand, or what it holds, lies inside the body, and the shortest way out.</summary>
    public (float Depth, Vector3 Way) Depth(BodyFrame frame, Side side)
    {
        const float handRadius = .03f;
        var deepest = 0f;
        var way = Vector3.UnitY;
        foreach (var (bone, start, end, radius) in body)
        {
            var (a, b) = (frame.Point(bone, start), frame.Point(bone, end));
            void Test(Vector3 point, float reach)
            {
                var aside = point - Geometry.NearestOnSegment(point, a, b);
                float distance = aside.Length(),
                    depth = radius + reach - distance;
                if (depth <= deepest)
                    return;
                deepest = depth;
                way = distance > 1e-4f ? aside / distance : Vector3.UnitY;
            }
            Test(frame.At[side.Prop], handRadius);
            foreach (var point in things[side.Index])
                Test(frame.Point(side.Prop, point), 0);
        }
        return (deepest, way);
    }
}
