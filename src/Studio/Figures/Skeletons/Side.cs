namespace Kestrin.Studio.Figures;

/// <summary>One side of the human body: the numbers of its bones and the names of its channels.</summary>
public sealed class Side
{
    public int Index { get; }

    /// <summary>+1 on the figure's left, where x grows.</summary>
    public float Sign { get; }

    // bones
    public int Clavicle { get; }
    public int Arm { get; }
    public int Fore { get; }
    public int Hand { get; }
    public int Prop { get; }
    public int Fingers { get; }
    public int Thigh { get; }
    public int Shin { get; }
    public int Foot { get; }
    public int Toe { get; }

    /// <summary>The panels of a skirt in front of this leg and behind it.</summary>
    public int SkirtFront { get; }
    public int SkirtRear { get; }

    // channels of the arm: where the grip is, which way the thing and its edge point, where the elbow goes
    public string Grip { get; }
    public string Aim { get; }
    public string Edge { get; }
    public string Pole { get; }

    /// <summary>A point of the other hand's thing that this hand holds, and how firmly.</summary>
    public string HoldAt { get; }
    public string Hold { get; }
    public string Tilt { get; }

    /// <summary>How far the hand is open, 0 to 1; unsaid, empty hands open as they rise.</summary>
    public string Open { get; }

    // other channels
    public string Shoulder { get; }
    public string Ankle { get; }
    public string FootTurn { get; }
    public string ToeTurn { get; }
    public string Knee { get; }

    readonly string[] armChannels;

    public Side(Skeleton skeleton, string letter, int index)
    {
        Index = index;
        Sign = letter == "L" ? 1 : -1;
        int Bone(string name) => skeleton[$"{name}.{letter}"];
        Clavicle = Bone("clav");
        Arm = Bone("arm");
        Fore = Bone("fore");
        Hand = Bone("hand");
        Prop = Bone("prop");
        Fingers = Bone("fingers");
        SkirtFront = Bone("front");
        SkirtRear = Bone("rear");
        Thigh = Bone("thigh");
        Shin = Bone("shin");
        Foot = Bone("foot");
        Toe = Bone("toe");
        Grip = letter;
        Aim = letter + "aim";
        Edge = letter + "edge";
        Pole = letter + "pole";
        HoldAt = "grip" + letter;
        Hold = "hold" + letter;
        Tilt = "tilt" + letter;
        Open = "open" + letter;
        Ankle = "foot" + letter;
        FootTurn = "turn" + letter;
        ToeTurn = "toe" + letter;
        Knee = "knee" + letter;
        Shoulder = "clav." + letter;
        armChannels = [Grip, Aim, Edge, Pole, HoldAt, Hold, Tilt, Open];
    }

    public IReadOnlyList<string> ArmChannels => armChannels;

    /// <summary>Whether this channel moves the arm of this side.</summary>
    public bool Moves(string channel) => armChannels.Contains(channel);

    /// <summary>Where the knee points when nothing else is said: along the foot.</summary>
    public Vector3 KneeAlongFoot(Pose pose) => Vector3.Transform(Vector3.UnitZ, Angles.Turn(new(0, pose.Get(FootTurn).Y, 0)));

    /// <summary>A key that moves a limb also says how its joint bends.</summary>
    /// <param name="own">What the key says itself, without named poses.</param>
    public void Complete(Pose pose, Pose own, bool isKey)
    {
        if (pose.ContainsKey(Grip) || pose.ContainsKey(HoldAt))
            pose.TryAdd(Pole, Pose.Default(Pole));
        if (pose.ContainsKey(Aim))
            pose.TryAdd(Edge, default);
        if (isKey && pose.ContainsKey(Ankle))
            pose.TryAdd(Knee, KneeAlongFoot(pose));
        if (pose.ContainsKey(HoldAt))
            pose.TryAdd(Hold, Vector3.One);
        else if (own.ContainsKey(Grip))
            pose.TryAdd(Hold, default);
        foreach (var direction in (string[])[Aim, Edge])
            if (pose.TryGetValue(direction, out var value))
                pose[direction] = Geometry.NormalizeOr(value, default);
    }
}
