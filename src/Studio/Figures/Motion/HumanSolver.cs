namespace Kestrin.Studio.Figures;

/// <summary>
/// Turns a pose into places and turns of all bones. Hands and feet reach for targets,
/// which are told for the standard body and grow with arms and legs.
/// </summary>
sealed class HumanSolver(Skeleton skeleton, Touch touch, Skirt skirt)
{
    const float StandardLeg = .71f;

    /// <summary>What hangs on the hips, each bone after its parent.</summary>
    static readonly int[] Trunk =
    [
        .. Xml.Words("spine chest neck head hair1 hair2 cape1 cape2 cape3 skirt clav.L clav.R")
            .Select(name => Human.Standard[name]),
    ];

    readonly ArmSolver arms = new(skeleton, touch);

    /// <summary>Leg length of this hero, 1 = standard. Paths and steps grow with it.</summary>
    readonly float legLength =
        (skeleton.Length(Human.Left.Thigh, Human.Left.Shin) + skeleton.Length(Human.Left.Shin, Human.Left.Foot)) / StandardLeg;

    /// <summary>The stand pose as its text gives it: arms in the figure's own space, and nothing gives way.</summary>
    public BodyFrame Stand(Pose pose)
    {
        var frame = PlaceTrunkAndLegs(pose);
        foreach (var side in Order(pose))
            arms.PlaceFreely(side, pose, frame);
        arms.PlaceString(pose, frame);
        return frame;
    }

    /// <summary>The stand pose with its arms told in the space of the chest, which carries them from now on.</summary>
    public Pose Carried(Pose stand)
    {
        var frame = PlaceTrunk(stand);
        var result = new Pose(stand);
        foreach (var side in Human.Sides)
            arms.Carry(side, stand, frame, result);
        return result;
    }

    /// <param name="isLevel">Whether an arm aims in the figure's space instead of the chest's.</param>
    /// <param name="shifts">How far each hand gives way to body and ground; without it, that is measured.</param>
    public BodyFrame Solve(Pose pose, Func<Side, bool> isLevel, Vector3[]? shifts = null)
    {
        var frame = PlaceTrunkAndLegs(pose);
        foreach (var side in Order(pose))
            arms.Place(side, pose, frame, isLevel(side), shifts?[side.Index]);
        arms.PlaceString(pose, frame);
        return frame;
    }

    /// <summary>A hand that holds the other one's thing comes second.</summary>
    static Side[] Order(Pose pose) => pose.Amount(Human.Right.Hold) > 0 ? [Human.Left, Human.Right] : [Human.Right, Human.Left];

    BodyFrame PlaceTrunkAndLegs(Pose pose)
    {
        var frame = PlaceTrunk(pose);
        foreach (var side in Human.Sides)
            PlaceLeg(side, pose, frame);
        return frame;
    }

    BodyFrame PlaceTrunk(Pose pose)
    {
        var frame = new BodyFrame(skeleton);
        frame.At[Human.Root] = skeleton.Rest[Human.Root] + pose.Get("go") * legLength;
        frame.Turns[Human.Root] = Angles.Turn(pose.Get("root"));
        frame.Attach(Human.Hips, Angles.Turn(pose.Get("hips")));
        frame.At[Human.Hips] += frame.Direction(Human.Root, pose.Get("sink")) * legLength;
        AttachTrunk(pose, frame);

        float lying = Math.Clamp(pose.Amount("floor"), 0, 1);
        if (lying > 0)
        {
            float lowest = touch.Trunk.Min(part => part.Points.Min(point => frame.Point(part.Bone, point).Y));
            frame.At[Human.Hips].Y -= lying * lowest;
            AttachTrunk(pose, frame);
        }
        return frame;
    }

    void AttachTrunk(Pose pose, BodyFrame frame)
    {
        foreach (int bone in Trunk)
            frame.Attach(bone, Angles.Turn(pose.Get(skeleton.Names[bone])));
    }

    void PlaceLeg(Side side, Pose pose, BodyFrame frame)
    {
        bool lies = pose.Amount("floor") >= .5f;
        var turn = pose.Get(side.FootTurn);
        var step = (pose.Get(side.Ankle) - skeleton.Joints[side.Foot]) * legLength;
        var ankle = frame.Point(Human.Root, step + skeleton.Rest[side.Foot]);
        frame.Turns[side.Foot] = Quaternion.Normalize(frame.Turns[Human.Root] * Angles.Turn(turn));
        if (skirt.IsRobe)
        {
            ankle = skirt.KeepInside(ankle, side, frame);
            if (lies)
                frame.Turns[side.Foot] = frame.Turns[Human.Skirt] * Angles.Turn(new(30, 0, 0));
        }
        float sole = SoleHeight(side, frame);
        if (!lies)
            ankle.Y = MathF.Max(ankle.Y, sole);

        frame.At[side.Thigh] = frame.Joint(side.Thigh);
        var knee = pose.TryGetValue(side.Knee, out var keyed) ? keyed : side.KneeAlongFoot(pose);
        var leg = Limb.Reach(
            frame.At[side.Thigh],
            ankle,
            skeleton.Length(side.Thigh, side.Shin),
            skeleton.Length(side.Shin, side.Foot),
            frame.Direction(Human.Root, knee),
            isLeg: true
        );
        frame.Turns[side.Thigh] = leg.UpperTurn;
        frame.Turns[side.Shin] = leg.LowerTurn;
        frame.At[side.Shin] = leg.Middle;
        frame.At[side.Foot] = leg.End;

        // while the heel is up, the toes stay flat on the ground
        float flat = Math.Clamp(1 - (ankle.Y - sole) / .05f, 0, 1) * Math.Clamp(turn.X, 0, 50);
        frame.Attach(side.Toe, Angles.Turn(pose.Get(side.ToeTurn) - new Vector3(flat, 0, 0)));
    }

    /// <summary>How high the ankle must be for heel and toes to stay above the ground.</summary>
    float SoleHeight(Side side, BodyFrame frame)
    {
        float size = skeleton.Scale[side.Foot].X;
        float heel = frame.Direction(side.Foot, new Vector3(0, -.09f, -.08f) * size).Y;
        float toes = frame.Direction(side.Foot, new Vector3(0, -.09f, .11f) * size).Y;
        return .002f - MathF.Min(0, MathF.Min(heel, toes));
    }
}
