namespace Kestrin.Studio.Figures;

/// <summary>Shares the points of a part among its own bones, by their distance.</summary>
static class Weights
{
    public static Influence[] Of(Part part, Vector3 point, Skeleton skeleton)
    {
        if (part.Bones.Length == 1)
            return [new(part.Bones[0], 1)];
        if (part.IsTaut)
            return OfString(part, point, skeleton);

        var distances = part.Bones.Select(bone => Distance(bone, point, skeleton)).ToArray();
        float nearest = distances.Min();
        float Pull(float distance) => MathF.Pow(MathF.Max(0, 1 - (distance - nearest) / part.Blend), 2);
        var strongest = part
            .Bones.Select((bone, i) => new Influence(bone, Pull(distances[i])))
            .Where(influence => influence.Weight > .01f)
            .OrderByDescending(influence => influence.Weight)
            .Take(4)
            .ToArray();
        if (part.Bones.Any(bone => skeleton.Names[bone] == "skirt"))
            strongest = IntoPanels(strongest, point);
        float sum = strongest.Sum(influence => influence.Weight);
        return strongest.Select(influence => influence with { Weight = influence.Weight / sum }).ToArray();
    }

    /// <summary>Skirts hang in four panels, each before or behind a leg, so that knees can lift them.</summary>
    static Influence[] IntoPanels(Influence[] influences, Vector3 point)
    {
        bool Hangs(int bone) => bone == Human.Skirt || Human.Sides.Any(side => bone == side.Thigh);

        float share = influences.Where(influence => Hangs(influence.Bone)).Sum(influence => influence.Weight);
        float front = BeyondSeam(point.Z);
        var panels = Human.Sides.SelectMany(side =>
            new Influence[]
            {
                new(side.SkirtFront, share * front * BeyondSeam(point.X * side.Sign)),
                new(side.SkirtRear, share * (1 - front) * BeyondSeam(point.X * side.Sign)),
            }
        );
        return influences
            .Where(influence => !Hangs(influence.Bone))
            .Concat(panels)
            .Where(influence => influence.Weight > .01f)
            .OrderByDescending(influence => influence.Weight)
            .Take(4)
            .ToArray();
    }

    /// <summary>How much of the cloth at this distance from a seam belongs to the panel beyond it.</summary>
    public static float BeyondSeam(float distance)
    {
        const float overlap = .07f;
        return Math.Clamp((distance / overlap + 1) / 2, 0, 1);
    }

    public static int Nearest(int[] bones, Vector3 point, Skeleton skeleton) =>
        bones.MinBy(bone => Distance(bone, point, skeleton));

    static float Distance(int bone, Vector3 point, Skeleton skeleton) =>
        Geometry.DistanceToSegment(point, skeleton.Joints[bone], skeleton.Tips[bone]);

    /// <summary>A string stays straight between its ends and the bone that pulls it.</summary>
    static Influence[] OfString(Part part, Vector3 point, Skeleton skeleton)
    {
        var middle = skeleton.Joints[part.Bones[1]];
        float pull = 1 - (point - middle).Length() / part.Points.Max(p => (p - middle).Length());
        return pull < .01f ? [new(part.Bones[0], 1)] : [new(part.Bones[0], 1 - pull), new(part.Bones[1], pull)];
    }
}
