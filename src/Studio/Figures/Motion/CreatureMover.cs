namespace Kestrin.Studio.Figures;

/// <summary>
/// Bakes the shared clips of one kind of creature for one figure. Clips turn, stretch and shift bones on top of the
/// stand pose; a name without side moves both sides, mirrored. Then the figure is set down on its lowest point.
/// </summary>
sealed class CreatureMover : IMover
{
    /// <summary>How far a hinged jaw opens when the clip stretches it to double height.</summary>
    const float JawAngle = 34;

    readonly ClipLibrary clips;
    readonly Mesh mesh;
    readonly Skeleton skeleton;
    readonly string kind;
    readonly Pose stand;
    readonly bool flies,
        hasHingedJaw,
        isLefty;
    readonly Vector3 fall;
    readonly float height;
    readonly int spark,
        sparkCarrier;

    /// <summary>Vertices that stand on the ground: no sparks, no tools.</summary>
    readonly bool[] touchesGround;

    public BonePose[] Stand { get; }
    public IEnumerable<string> Actions => clips.Actions(kind);

    public CreatureMover(ClipLibrary clips, XElement figure, Mesh mesh, Skeleton skeleton)
    {
        this.clips = clips;
        this.mesh = mesh;
        this.skeleton = skeleton;
        kind = figure.Text("skeleton");
        stand = new(figure.Element("pose")?.Attributes() ?? []);
        flies = figure.Flag("hover");
        hasHingedJaw = figure.Text("jaw") == "hinge";
        isLefty = figure.Flag("lefty");
        fall = figure.Vector("fall", new(-84, 0, 0));
        height = mesh.Vertices.Max(vertex => vertex.Position.Y);

        // the spark starts at its carrier, but hangs on the root
        spark = skeleton["spark"];
        sparkCarrier = skeleton.Parents[spark];
        skeleton.Parents[spark] = 0;
        bool Stands(int bone) => bone != spark && Skeleton.Kind(skeleton.Names[bone]) != "tool";
        touchesGround = mesh.Vertices.Select(vertex => vertex.Influences.All(influence => Stands(influence.Bone))).ToArray();
        Stand = Solve([]);
    }

    public BakedClip Bake(string action)
    {
        var clip = clips.Body(action, [kind]);
        var start = clip.After == "" ? [] : LastPose(clips.Body(clip.After, [kind]));
        var tracks = clip
            .Channels.Union(start.Keys)
            .Select(channel => (Channel: channel, Track: Join(clip, channel, start)))
            .ToArray();
        Pose At(int frame) => new(tracks.Select(pair => KeyValuePair.Create(pair.Channel, pair.Track.At(frame))));
        var poses = Enumerable.Range(0, clip.Frames + 1).Select(At).ToArray();
        var glow = clip.Channels.Contains("glow") ? poses.Select(pose => pose.Amount("glow")).ToArray() : null;
        return new(action, clip.Frames, clip.Strike, clip.Loops, clip.Stays, poses.Select(Solve).ToArray(), glow, LeapOf(clip));
    }

    /// <summary>The last key before the blow to which the figure has stayed on the ground.</summary>
    static int LeapOf(Clip clip)
    {
        const float ground = .1f;
        var before = clip.Keys.Where(key => key.Frame < clip.Strike);
        return (int)before.TakeWhile(key => key.Pose.Get("move").Y < ground).Select(key => key.Frame).LastOrDefault();
    }

    /// <summary>Creatures may touch themselves as they like.</summary>
    public float[] TouchDepths(string action) => [];

    static Pose LastPose(Clip clip) =>
        new(clip.Channels.Select(channel => KeyValuePair.Create(channel, Join(clip, channel, []).At(clip.Frames))));

    /// <summary>A channel rests at both ends, unless the clip stays or follows another one.</summary>
    static Track Join(Clip clip, string channel, Pose start)
    {
        var marks = clip
            .Keys.Where(key => key.Pose.ContainsKey(channel))
            .Select(key => new Mark(key.Frame, key.Ease, key.Pose[channel]))
            .ToList();
        if (!clip.Loops)
        {
            if (marks.Count == 0 || marks[0].Frame > 0)
                marks.Insert(0, new(0, "inout", start.Get(channel)));
            if (!clip.Stays && marks[^1].Frame < clip.Frames)
                marks.Add(new(clip.Frames, "inout", Pose.Default(channel)));
        }
        return new([.. marks], clip.Frames, clip.Loops);
    }

    BonePose[] Solve(Pose clip)
    {
        var pose = new BonePose[skeleton.Count];
        for (int bone = 0; bone < pose.Length; bone++)
            pose[bone] = Solve(bone, clip);
        ReleaseSpark(pose, clip);
        SetDown(pose, clip);
        return pose;
    }

    BonePose Solve(int bone, Pose clip)
    {
        var name = skeleton.Names[bone];
        var axis = skeleton.Axes[bone];
        var (turn, scale, shift) = Read(clip, name);
        turn = Quaternion.Normalize(axis * turn * Quaternion.Conjugate(axis) * Read(stand, name).Turn);
        if (stand.TryGetValue(name + ".s", out var standing))
            scale *= standing;
        if (hasHingedJaw && name == "jaw")
        {
            turn = Angles.Turn(new((scale.Y - 1) * JawAngle, 0, 0)) * turn;
            scale = Vector3.One;
        }
        if (bone == 0)
            shift += clip.Get("move") with { Y = 0 };
        if (bone == 1)
            turn = Angles.Turn(fall * clip.Amount("fall")) * turn;
        int parent = skeleton.Parents[bone];
        var joint = skeleton.Rest[bone] - (parent < 0 ? default : skeleton.Rest[parent]);
        return new(joint + shift * height, turn, scale);
    }

    /// <summary>What a pose says about a bone: its own channels and those of both sides together.</summary>
    (Quaternion Turn, Vector3 Scale, Vector3 Shift) Read(Pose pose, string name)
    {
        // left-handers read the other side and mirror it
        bool flips = isLefty && pose != stand;
        if (flips)
            name = Skeleton.Mirrored(name);
        var turn = Angles.Turn(pose.Get(name));
        var scale = pose.Get(name + ".s");
        var shift = pose.Get(name + ".m");
        var both = Skeleton.Kind(name);
        if (both != name)
        {
            bool isRight = name.EndsWith(".R");
            var bothTurn = pose.Get(both);
            var bothShift = pose.Get(both + ".m");
            turn *= Angles.Turn(isRight ? new(bothTurn.X, -bothTurn.Y, -bothTurn.Z) : bothTurn);
            scale *= pose.Get(both + ".s");
            shift += isRight ? Flip(bothShift) : bothShift;
        }
        return flips ? (new(turn.X, -turn.Y, -turn.Z, turn.W), scale, Flip(shift)) : (turn, scale, shift);
    }

    static Vector3 Flip(Vector3 vector) => vector with { X = -vector.X };

    /// <summary>The spark leaves from its joint, but then stays upright and keeps its own size.</summary>
    void ReleaseSpark(BonePose[] pose, Pose clip)
    {
        var shift = Read(clip, "spark").Shift * height;
        var carrier = BonePose.SkinMatrices(pose, skeleton)[sparkCarrier];
        var place = Vector3.Transform(skeleton.Joints[spark], carrier) + shift;
        var root = pose[0];
        var size = pose[0].Scale.X;
        var upright = Quaternion.Inverse(root.Turn);
        pose[spark] = new(Vector3.Transform(place - root.Position, upright) / size, upright, pose[spark].Scale / size);
    }

    /// <summary>What stands on the ground stays on it, and what flies never sinks in.</summary>
    void SetDown(BonePose[] pose, Pose clip)
    {
        var bones = BonePose.SkinMatrices(pose, skeleton);
        float lowest = float.MaxValue;
        for (int i = 0; i < touchesGround.Length; i++)
            if (touchesGround[i])
                lowest = MathF.Min(lowest, mesh.Vertices[i].Posed(bones).Y);
        float air = flies ? clip.Amount("hover") : 0;
        float lift = MathF.Max(-lowest, (air - 1) * lowest + clip.Get("move").Y * height);
        pose[0] = pose[0] with { Position = pose[0].Position + new Vector3(0, lift, 0) };
    }
}
