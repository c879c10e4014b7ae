namespace Kestrin.Studio.Figures;

/// <summary>
/// One action as one hero performs it: the tracks of body and arms, joined to the hero's own stand pose.
/// </summary>
sealed class Performance
{
    /// <summary>The game cross-fades at the end of a clip, so the stand pose is reached this much earlier.</summary>
    const int CrossFade = 3;

    static readonly HashSet<string> OnTheGround = ["Aerial", "Down", "Down_Loop", "Down_Wake", "Die"];

    readonly Clip body;
    readonly Clip?[] arms;
    readonly ClipLibrary clips;
    readonly Moves moves;
    readonly Pose stand;
    readonly Key[] keys;
    readonly List<Key> layers = [];
    readonly HashSet<string> taken = [];
    readonly HashSet<Side> level = [];
    readonly Dictionary<string, Track> tracks = [];
    readonly bool startsByItself,
        endsByItself;
    readonly Vector3 standAim,
        standEdge,
        end;

    public string Name { get; }
    public int Frames { get; }
    public int Strike { get; }
    public bool Loops => body.Loops;
    public bool Adds => body.Adds;
    public bool Stays => body.Stays;

    /// <summary>The last frame that belongs to the action itself.</summary>
    int Last => Loops ? Frames : Frames - CrossFade;

    /// <param name="written">The stand pose as the figure's text gives it.</param>
    /// <param name="carried">The same with its arms told in the space of the chest.</param>
    public Performance(ClipLibrary clips, Moves moves, string name, Pose written, Pose carried)
    {
        this.clips = clips;
        this.moves = moves;
        Name = name;
        stand = new(carried);
        body = clips.Body(name, moves.Body.Concat(moves.Arms));
        arms = Human.Sides.Select(side => clips.Arm(name, moves.Arms, side)).ToArray();
        standAim = stand.Get(Human.Right.Aim);
        standEdge = stand.Get(Human.Right.Edge);

        var leader = Leader();
        Frames = leader is { Frames: > 0 } ? leader.Frames : body.Frames;
        Strike = leader is { Strike: > 0 } ? leader.Strike : body.Strike;

        LevelArms(written);
        foreach (var side in Human.Sides)
            TakeArm(side, arms[side.Index]);
        TakeBody(leader != null && arms.Contains(leader) ? leader : null);
        TakeBody(body);
        keys = [.. layers.OrderBy(key => key.Frame)];

        startsByItself = keys.Any(key => key.Frame == 0);
        endsByItself = Stays || keys.Any(key => key.Frame >= Last);
        end = (keys.LastOrDefault(key => key.Pose.ContainsKey("go")).Pose?["go"] ?? default) with { Y = 0 };
        var spoken = keys.SelectMany(key => key.Pose.Keys).ToHashSet();
        foreach (var channel in spoken.Union(Adds ? [] : stand.Keys))
            tracks[channel] = Join(channel, spoken);
    }

    bool StaysInHand(Side side) => moves.Keep.Contains(side.Grip) && !OnTheGround.Contains(Name);

    /// <summary>The arm layer that sets the timing: one made for this kind of weapon, the right hand first.</summary>
    Clip? Leader()
    {
        var (right, left) = (arms[0], arms[1]);
        if (right is { For.Length: > 0 })
            return right;
        return left is { For.Length: > 0 } ? left : right ?? left;
    }

    /// <summary>Arms that stay, or are told in the figure's space, aim as the stand pose is written.</summary>
    void LevelArms(Pose written)
    {
        foreach (var side in Human.Sides)
        {
            if (StaysInHand(side))
            {
                arms[side.Index] = null;
                level.Add(side);
                taken.UnionWith(side.ArmChannels);
            }
            if (Adds || arms[side.Index] is { IsLevel: true })
                level.Add(side);
            if (!level.Contains(side))
                continue;
            stand[side.Aim] = Geometry.NormalizeOr(written.Get(side.Aim), default);
            if (written.TryGetValue(side.Edge, out var edge))
                stand[side.Edge] = Geometry.NormalizeOr(edge, default);
        }
    }

    void TakeArm(Side side, Clip? layer)
    {
        if (layer == null)
            return;
        Add(layer, side.Moves);
        taken.UnionWith(side.ArmChannels);
    }

    /// <summary>What the arms have taken, the body no longer moves. An arm layer may move the body, too.</summary>
    void TakeBody(Clip? layer)
    {
        if (layer == null)
            return;
        bool isArms = layer != body;
        Add(layer, channel => !taken.Contains(channel) && !(isArms && Human.Sides.Any(side => side.Moves(channel))));
        taken.UnionWith(layer.Channels);
    }

    void Add(Clip layer, Func<string, bool> isWanted)
    {
        foreach (var key in layer.Keys)
        {
            var pose = new Pose();
            foreach (var (channel, value) in key.Pose)
                if (isWanted(channel))
                    pose[channel] = value;
            if (pose.Count > 0)
                layers.Add(new(Stretch(key.Frame, layer), key.Ease, pose));
        }
    }

    /// <summary>Bends the time of a layer so that strike meets strike.</summary>
    float Stretch(float frame, Clip layer)
    {
        var timing =
            layer.Frames > 0 ? layer
            : layer.For.Length > 0 ? body
            : clips.Body(Name, []);
        if (Frames == timing.Frames && Strike == timing.Strike)
            return frame;
        if (timing.Strike == 0 || Strike == 0)
            return frame * Frames / timing.Frames;
        if (frame <= timing.Strike)
            return frame * Strike / timing.Strike;
        return Strike + (frame - timing.Strike) * (Frames - Strike) / (timing.Frames - timing.Strike);
    }

    /// <summary>The track of one channel, from the stand pose and back to it where the clip leaves that open.</summary>
    Track Join(string channel, HashSet<string> spoken)
    {
        var marks = keys.Where(key => key.Pose.ContainsKey(channel))
            .Select(key => new Mark(key.Frame, key.Ease, key.Pose[channel]))
            .ToList();
        var rest = Adds ? default : Rest(channel);
        if (marks.Count == 0)
        {
            if (Loops || KeepsStill(channel, spoken))
                return new([new(0, "", KeepsStill(channel, spoken) ? rest : Pose.Default(channel))], Frames, Loops);
            marks.Add(new(keys[0].Frame, "", Pose.Default(channel)));
            if (keys[^1].Frame > keys[0].Frame)
                marks.Add(new(keys[^1].Frame, "", Pose.Default(channel)));
        }
        if (!Loops)
        {
            var first = marks[0];
            var last = marks[^1];
            var start =
                !startsByItself ? rest
                : StartsAtZero(channel) ? default
                : first.Value;
            if (first.Frame > 0)
                marks.Insert(0, new(0, "", start));
            if (last.Frame < Last)
                marks.Add(new(Last, "", endsByItself ? last.Value : Ending(channel, rest, last.Value)));
        }
        return new([.. marks], Frames, Loops);
    }

    Vector3 Rest(string channel)
    {
        var side = Human.Sides.FirstOrDefault(side => side.Knee == channel);
        return side != null && !stand.ContainsKey(channel) ? side.KneeAlongFoot(stand) : stand.Get(channel);
    }

    /// <summary>Whether a channel without keys stays as in the stand pose; others go to the standard one.</summary>
    bool KeepsStill(string channel, HashSet<string> spoken)
    {
        if (channel.StartsWith("cape") || channel.StartsWith("hair"))
            return true;
        var side = Human.Sides.FirstOrDefault(side => side.Moves(channel));
        if (side == null)
            return false;
        bool isAim = channel == side.Aim || channel == side.Edge;
        return Loops || StaysInHand(side) || !spoken.Any(side.Moves) || isAim && !spoken.Contains(side.Aim);
    }

    static bool StartsAtZero(string channel) => channel is "go" or "root" or "floor" or "wind" || channel.StartsWith("tilt");

    /// <summary>The stand pose at the place and after the full turns to which the clip has led.</summary>
    Vector3 Ending(string channel, Vector3 rest, Vector3 last) =>
        channel switch
        {
            "go" => last with { Y = 0 },
            "root" => new(0, MathF.Round(last.Y / 360) * 360, 0),
            "footL" or "footR" when !Adds => rest + end,
            _ => rest,
        };

    public Pose At(float frame)
    {
        var pose = Adds ? new Pose(stand) : new Pose();
        foreach (var (channel, track) in tracks)
        {
            var side = Human.Sides.FirstOrDefault(side => side.Grip == channel);
            if (Adds)
                pose[channel] = track.At(frame) + pose.Get(channel);
            else if (side != null)
                pose[channel] = track.AtOnArc(frame, Human.Standard.Joints[side.Arm]);
            else
                pose[channel] = track.At(frame);
        }
        // feet are told in the world in which the clip began
        if (pose.TryGetValue("go", out var path))
            foreach (var side in Human.Sides)
                pose[side.Ankle] = pose.Get(side.Ankle) - path with { Y = 0 };
        if (TurnsThing)
            TurnThing(pose, frame);
        return pose;
    }

    /// <summary>Whether this arm aims in the figure's space instead of the chest's.</summary>
    public bool IsLevel(Side side) => level.Contains(side) && !(side == Human.Right && TurnsThing);

    bool TurnsThing => moves.Aim != default && Name != "Idle";

    /// <summary>Some carry their thing in one way and strike with it in another.</summary>
    void TurnThing(Pose pose, float frame)
    {
        float amount = 1;
        if (!Loops && !Stays)
            amount = MathF.Min(amount, (Last - frame) / 5);
        if (!Loops && !startsByItself)
            amount = MathF.Min(amount, frame / 4);
        amount = Math.Clamp(amount, 0, 1);
        pose[Human.Right.Aim] = Vector3.Lerp(standAim, moves.Aim, amount);
        pose[Human.Right.Edge] = standEdge * (1 - amount);
    }
}
