namespace Kestrin.Studio.Figures;

/// <summary>Looks for mistakes that are easy to make in the texts and hard to see in a small picture.</summary>
public static class Checks
{
    /// <summary>Of a thousand pixels, this many may show the inside of a part.</summary>
    const float MostHoles = 25;
    const float DeepestTouch = .09f,
        WidestSeam = .01f,
        FastestJoint = .7f;

    /// <summary>Two silhouettes may share this much of their area.</summary>
    const float MostAlike = .75f;

    public static IEnumerable<string> Faults(Figure figure)
    {
        var clips = figure.BakeClips();
        return Size(figure).Concat(Holes(figure, clips)).Concat(clips.SelectMany(clip => Motion(figure, clip)));
    }

    static IEnumerable<string> Size(Figure figure)
    {
        int triangles = figure.Mesh.Corners.Count / 3;
        if (triangles > Figure.MostTriangles)
            yield return $"{triangles} triangles";
        float height = figure.BodyHeight * figure.Size;
        var (least, most) = figure.IsBoss ? (3.6f, 5.8f) : (1, 3.4f);
        if (height < least || height > most)
            yield return $"{height:0.00} m tall";
    }

    /// <summary>Looks round the figure in some poses for surfaces that are seen from behind.</summary>
    static IEnumerable<string> Holes(Figure figure, BakedClip[] clips)
    {
        var worst = 0f;
        var where = "";
        foreach (var clip in clips.Where(clip => clip.Name is "Idle" or "Run" or "Attack_01" or "Die"))
        {
            int frame = clip.Strike > 0 ? clip.Strike : clip.Frames / 2;
            var positions = figure.Mesh.Posed(BonePose.SkinMatrices(clip.Poses[frame], figure.Skeleton)).Positions;
            for (float yaw = 10; yaw < 360; yaw += 60)
            {
                var picture = new Picture(positions, figure.Mesh.Corners, (yaw, 10), Scale(figure));
                int seen = picture.Triangles.Count(triangle => triangle != Picture.Nothing);
                float holes = 1000f * picture.AreBacks.Count(isBack => isBack) / seen;
                if (holes > worst)
                {
                    worst = holes;
                    where = $"{clip.Name}, frame {frame}, turned by {yaw}";
                }
            }
        }
        if (worst > MostHoles)
            yield return $"{worst:0} ‰ holes ({where})";
    }

    static float Scale(Figure figure) => Picture.Height * .8f / figure.Mesh.Vertices.Max(vertex => vertex.Position.Y);

    static IEnumerable<string> Motion(Figure figure, BakedClip clip)
    {
        var joints = clip.Poses.Select(pose => Joints(figure, pose)).ToArray();
        if (clip.Loops && joints[0].Zip(joints[^1], Vector3.Distance).Max() > WidestSeam * figure.BodyHeight)
            yield return $"{clip.Name} jumps where it joins";
        // nothing but a strike may be as fast as that
        int jump = Enumerable
            .Range(1, clip.Frames)
            .FirstOrDefault(frame =>
                (clip.Strike == 0 || Math.Abs(frame - clip.Strike) > 1)
                && joints[frame].Zip(joints[frame - 1], Vector3.Distance).Max() > FastestJoint * figure.BodyHeight
            );
        if (jump > 0)
            yield return $"{clip.Name} jumps at frame {jump}";

        var depths = figure.TouchDepths(clip.Name);
        int deepest = Array.IndexOf(depths, depths.DefaultIfEmpty().Max());
        if (deepest >= 0 && depths[deepest] > DeepestTouch)
            yield return $"{clip.Name}: hand or thing {depths[deepest] * 100:0} cm inside the body at frame {deepest}";
    }

    /// <summary>Where the bones are, seen from the moving root. Sparks and arrows fly as they like.</summary>
    static Vector3[] Joints(Figure figure, BonePose[] pose)
    {
        var bones = BonePose.SkinMatrices(pose, figure.Skeleton);
        var path = bones[0].Translation with { Y = 0 };
        return Enumerable
            .Range(0, bones.Length)
            .Where(bone => figure.Skeleton.Names[bone] is not ("spark" or "string" or "arrow"))
            .Select(bone => Vector3.Transform(figure.Skeleton.Rest[bone], bones[bone]) - path)
            .ToArray();
    }

    /// <summary>Compares the outlines of all figures of a cast: each must be told apart in black.</summary>
    public static IEnumerable<(string Name, string Other, int Percent)> Likeness(IReadOnlyList<Figure> figures)
    {
        var shapes = figures
            .Select(figure =>
                new Picture(
                    figure.Mesh.Posed(BonePose.SkinMatrices(figure.Stand, figure.Skeleton)).Positions,
                    figure.Mesh.Corners,
                    (figure.Yaw, 0),
                    Scale(figure)
                ).Triangles
            )
            .ToArray();
        for (int a = 0; a < shapes.Length; a++)
        for (int b = a + 1; b < shapes.Length; b++)
        {
            int both = 0,
                any = 0;
            for (int i = 0; i < shapes[a].Length; i++)
            {
                bool inA = shapes[a][i] != Picture.Nothing,
                    inB = shapes[b][i] != Picture.Nothing;
                if (inA && inB)
                    both++;
                if (inA || inB)
                    any++;
            }
            if (both > MostAlike * any)
                yield return (figures[a].Name, figures[b].Name, 100 * both / any);
        }
    }
}
