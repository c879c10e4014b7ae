namespace Kestrin.Studio.Figures;

/// <summary>
/// Inverse kinematics for an arm: brings a hand to its grip, turns what it holds, and keeps both out of body and ground.
/// </summary>
sealed class ArmSolver(Skeleton skeleton, Touch touch)
{
    const float StandardArm = .49f;

    /// <summary>How often a hand may try again, and how far the body may push it in all.</summary>
    const int MostTries = 6;
    const float FarthestPush = .16f;

    /// <summary>What turns curled fingers into stretched ones.</summary>
    static readonly Vector3 OpenFingers = new(.6f, 2.2f, 1.2f);

    /// <summary>Too small to see.</summary>
    static readonly Vector3 Hidden = new(.001f);

    /// <summary>What an arm reaches for, in the figure's space.</summary>
    readonly record struct Reach(Vector3 Grip, Vector3 Aim, Vector3 Edge, Vector3 Pole);

    /// <summary>Arm length of this hero, 1 = standard.</summary>
    readonly float armLength =
        (skeleton.Length(Human.Left.Arm, Human.Left.Fore) + skeleton.Length(Human.Left.Fore, Human.Left.Hand)) / StandardArm;

    /// <summary>Where the shoulder sits before it follows the hand.</summary>
    Vector3 Shoulder(Side side, BodyFrame frame) =>
        frame.Point(Human.Chest, skeleton.Rest[side.Arm] - skeleton.Rest[Human.Chest]);

    Vector3 FromShoulder(Side side, Pose pose) => (pose.Get(side.Grip) - skeleton.Joints[side.Arm]) * armLength;

    Vector3 GripInFigure(Side side, Pose pose, BodyFrame frame) =>
        frame.Point(Human.Root, skeleton.Rest[side.Arm] + FromShoulder(side, pose));

    /// <summary>Tells an arm of the stand pose in the space of the chest.</summary>
    public void Carry(Side side, Pose stand, BodyFrame frame, Pose result)
    {
        var grip = frame.ToBone(Human.Chest, GripInFigure(side, stand, frame) - Shoulder(side, frame));
        result[side.Grip] = skeleton.Joints[side.Arm] + grip / armLength;
        foreach (var channel in (string[])[side.Aim, side.Edge, side.Pole])
            if (channel != side.Edge || stand.ContainsKey(channel))
                result[channel] = frame.ToBone(Human.Chest, frame.Direction(Human.Root, stand.Get(channel)));
    }

    /// <summary>Places an arm as it is written, in the figure's space.</summary>
    public void PlaceFreely(Side side, Pose pose, BodyFrame frame)
    {
        Vector3 Turned(string channel) => frame.Direction(Human.Root, pose.Get(channel));
        var reach = new Reach(GripInFigure(side, pose, frame), Turned(side.Aim), Turned(side.Edge), Turned(side.Pole));
        reach = HoldOn(side, reach, pose, frame);
        FollowWithShoulder(side, reach.Grip, pose, frame);
        Bend(side, reach, pose, frame, isFree: true);
    }

    /// <param name="shift">How far the hand gives way; without it, that is measured and noted in the frame.</param>
    public void Place(Side side, Pose pose, BodyFrame frame, bool isLevel, Vector3? shift)
    {
        int aiming = isLevel ? Human.Root : Human.Chest;
        var reach = new Reach(
            Shoulder(side, frame) + frame.Direction(Human.Chest, FromShoulder(side, pose)),
            frame.Direction(aiming, pose.Get(side.Aim)),
            frame.Direction(aiming, pose.Get(side.Edge)),
            frame.Direction(Human.Chest, pose.Get(side.Pole))
        );
        reach = HoldOn(side, reach, pose, frame);
        FollowWithShoulder(side, reach.Grip, pose, frame);

        var wanted = reach.Grip;
        var grip = wanted + (shift ?? default);
        bool isHolding = pose.Amount(side.Hold) >= .5f;
        float pushed = 0;
        for (int tries = 0; ; tries++)
        {
            Bend(side, reach with { Grip = grip }, pose, frame, isFree: false);
            if (tries == MostTries)
                break;
            var way = OutOfTheGround(side, frame);
            if (shift == null && !isHolding && pushed < FarthestPush)
            {
                var push = OutOfTheBody(side, frame);
                pushed += push.Length();
                way += push;
            }
            if (way == default)
                break;
            grip += way;
        }
        frame.HandShifts[side.Index] = grip - wanted;
    }

    /// <summary>Takes hold of a point of the thing in the other hand, as firmly as the pose says.</summary>
    static Reach HoldOn(Side side, Reach reach, Pose pose, BodyFrame frame)
    {
        float firmness = Math.Clamp(pose.Amount(side.Hold), 0, 1);
        if (firmness == 0)
            return reach;
        int other = Human.Sides[1 - side.Index].Prop;
        var point = Vector3.Transform(pose.Get(side.HoldAt), Human.HandSpace);
        return reach with
        {
            Grip = Vector3.Lerp(reach.Grip, frame.Point(other, point), firmness),
            Aim = Vector3.Lerp(reach.Aim, frame.Direction(other, Vector3.UnitZ), firmness),
            Edge = reach.Edge * (1 - firmness),
        };
    }

    /// <summary>The shoulder rises and turns with a high or far reach.</summary>
    void FollowWithShoulder(Side side, Vector3 grip, Pose pose, BodyFrame frame)
    {
        var reach = frame.ToBone(Human.Chest, grip - Shoulder(side, frame)) / (.565f * armLength);
        float up = Math.Clamp(reach.Y, 0, 1),
            forward = Math.Clamp(reach.Z, -.6f, 1);
        var turn = pose.Get(side.Shoulder) + new Vector3(0, -side.Sign * 16 * forward, side.Sign * 24 * up);
        frame.Attach(side.Clavicle, Angles.Turn(turn));
        frame.At[side.Arm] = frame.Joint(side.Arm);
    }

    void Bend(Side side, Reach reach, Pose pose, BodyFrame frame, bool isFree)
    {
        float upper = skeleton.Length(side.Arm, side.Fore),
            lower = skeleton.Length(side.Fore, side.Hand);
        float hand = skeleton.Length(side.Hand, side.Prop);
        Limb BendTo(Vector3 wrist) => Limb.Reach(frame.At[side.Arm], wrist, upper, lower, reach.Pole, isLeg: false);

        // the wrist stands a hand's length behind the grip, along a forearm that depends on the wrist
        var wrist = reach.Grip;
        for (int i = 0; i < 5; i++)
            wrist = reach.Grip - BendTo(wrist).LowerDirection * hand;
        var arm = BendTo(wrist);
        frame.Turns[side.Arm] = arm.UpperTurn;
        frame.Turns[side.Fore] = arm.LowerTurn;
        frame.At[side.Fore] = arm.Middle;
        frame.At[side.Hand] = arm.End;

        var turn = HandTurn(reach, arm, isFree);
        if (pose.TryGetValue(side.Tilt, out var tilt))
        {
            var root = frame.Turns[Human.Root];
            turn = Quaternion.Normalize(root * Angles.Turn(tilt) * Quaternion.Inverse(root) * turn);
        }
        float open = HowOpen(side, pose, frame);
        bool isFreeToTurn = reach.Edge.Length() < .5f;
        if (isFreeToTurn)
            turn = PalmForward(side, arm, open) * turn;
        frame.Turns[side.Hand] = frame.Turns[side.Prop] = turn;
        frame.At[side.Prop] = arm.End + arm.LowerDirection * hand;
        frame.Attach(side.Fingers, Quaternion.Identity);
        frame.Scales[side.Fingers] = Vector3.Lerp(Vector3.One, OpenFingers, open);
    }

    /// <summary>Unless the clip says it, an empty hand opens as it rises above the shoulder.</summary>
    float HowOpen(Side side, Pose pose, BodyFrame frame)
    {
        if (pose.TryGetValue(side.Open, out var keyed))
            return keyed.X;
        if (!touch.IsEmpty(side))
            return 0;
        float height = (frame.At[side.Hand] - frame.At[side.Arm]).Y / (StandardArm * armLength);
        return Math.Clamp(height * 3, 0, 1);
    }

    /// <summary>A waving hand shows its palm, not its edge.</summary>
    static Quaternion PalmForward(Side side, Limb arm, float open) =>
        Quaternion.CreateFromAxisAngle(arm.LowerDirection, -side.Sign * open * MathF.PI / 2);

    /// <summary>The thing points along its aim; its front turns away from the forearm unless an edge is given.</summary>
    static Quaternion HandTurn(Reach reach, Limb arm, bool isFree)
    {
        var forearm = arm.LowerDirection;
        var thing = reach.Aim.LengthSquared() < 1e-6f ? forearm : Vector3.Normalize(reach.Aim);
        var away = forearm;
        if (!isFree)
        {
            // a thing in line with the forearm has no back there: fade over to the front of the forearm
            float along = Vector3.Dot(forearm, thing),
                inLine = Math.Clamp((MathF.Abs(along) - .7f) / .25f, 0, 1);
            inLine *= inLine * (3 - 2 * inLine);
            away = Vector3.Normalize(forearm - inLine * along * Vector3.Transform(Vector3.UnitZ, arm.LowerTurn));
        }
        var edge = reach.Edge + (1 - MathF.Min(1, reach.Edge.Length())) * away;
        var up = -Limb.Across(edge, thing, forearm.Y < -.9f ? Vector3.UnitZ : -Vector3.UnitY);
        return Limb.Basis(Vector3.Cross(up, thing), up, thing);
    }

    /// <summary>The string of a bow follows the hand that draws it, and an arrow lies on it.</summary>
    public void PlaceString(Pose pose, BodyFrame frame)
    {
        frame.Attach(Human.String, Quaternion.Identity);
        frame.Attach(Human.Arrow, Quaternion.Identity);
        frame.Scales[Human.Arrow] = Hidden;
        var grip = frame.At[Human.Left.Prop];
        var fingers = frame.At[Human.Right.Prop];
        var rest = grip - frame.At[Human.String];
        bool draws = pose.Amount(Human.Right.Hold) > .95f && (grip - fingers).Length() > rest.Length();
        if (!draws)
            return;
        var turn = Geometry.TurnBetween(Vector3.Normalize(rest), Vector3.Normalize(grip - fingers));
        frame.At[Human.String] = frame.At[Human.Arrow] = fingers;
        frame.Turns[Human.Arrow] = turn * frame.Turns[Human.Arrow];
        frame.Scales[Human.Arrow] = Vector3.One;
    }

    Vector3 OutOfTheGround(Side side, BodyFrame frame)
    {
        if (touch.Hulls[side.Index].Length == 0)
            return default;
        float lowest = touch.Hulls[side.Index].Min(point => frame.Point(side.Prop, point).Y);
        return lowest < -.01f ? new(0, -lowest, 0) : default;
    }

    Vector3 OutOfTheBody(Side side, BodyFrame frame)
    {
        var (depth, way) = touch.Depth(frame, side);
        float over = depth - touch.Allowed[side.Index];
        return over > .004f ? way * over : default;
    }
}
