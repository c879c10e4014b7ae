/*
 * Simulates cloth as damped springs and writes the resulting joints and turns into the frames of
 * an action. The constructor measures once where the mesh hangs on each cloth bone; Follow then
 * walks the frames in time order, and for each bone takes the keyed turn, lets Advance move the
 * swinging point and lets Hang turn the bone towards it. The swings carry over from frame to
 * frame, so frames cannot be done singly or out of order. The rest of the body must be placed
 * beforehand, and Human.Cloth must name a parent before its children, as a child's joint depends
 * on its parent's finished turn.
 */
namespace Kestrin.Studio.Figures;

/// <summary>
/// Capes, scarves, hair and skirts follow late. Each bone is one swinging point: the middle of what hangs on it,
/// pulled back to where the bone would carry it.
/// </summary>
sealed class Cloth
{
    const int StepsPerFrame = 6;

    /// <param name="Pull">Spring towards the carried place.</param>
    /// <param name="Drag">What the air takes.</param>
    /// <param name="Hang">Weight that shows when the parent tilts.</param>
    /// <param name="Limit">The largest swing in degrees.</param>
    /// <param name="Aside">The largest swing to the side.</param>
    /// <param name="Inwards">How far it may swing towards the back of the body.</param>
    readonly record struct Fabric(float Pull, float Drag, float Hang, float Limit, float Aside, float Inwards);

    /// <summary>
    /// Aside and Inwards are compared with components of unit vectors, so a 9 can never be reached
    /// and switches that limit off.
    /// </summary>
    static readonly Fabric Skirt = new(260, 10, 0, 14, 9, 9),
        Hair = new(150, 8.5f, 14, 48, 9, .06f);
    static readonly Fabric Shoulders = new(110, 8, 30, 60, .30f, .04f),
        Hem = new(110, 8, 30, 34, .20f, .04f);

    readonly Skeleton skeleton;
    readonly BodyFrame stand;

    /// <summary>From the joint to the middle of what hangs on each bone; nothing for bones without cloth.</summary>
    readonly Dictionary<int, Vector3> middles = [];

    public Cloth(Mesh mesh, Skeleton skeleton, BodyFrame stand)
    {
        this.skeleton = skeleton;
        this.stand = stand;
        foreach (int bone in Human.Cloth)
        {
            var hanging = mesh
                .Corners.Select(corner => mesh.Vertices[corner])
                .Select(vertex => (vertex.Position, Weight: Human.ShareOf(bone, vertex)))
                .Where(point => point.Weight > .25f)
                .ToArray();
            // Corners repeat a vertex for each triangle that uses it, so this sum grows with
            // triangles as well as with weights. Bones that carry next to nothing get no middle
            // and merely follow their keys.
            float weight = hanging.Sum(point => point.Weight);
            if (weight <= 1)
                continue;
            var sum = hanging.Aggregate(Vector3.Zero, (sum, point) => sum + point.Position * point.Weight);
            var middle = sum / weight - skeleton.Rest[bone];
            // A middle this close to the joint gives no steady direction to swing in.
            if (middle.Length() > .04f)
                middles[bone] = middle;
        }
    }

    static Fabric FabricOf(int bone) =>
        bone == Human.Skirt ? Skirt
        : Human.Standard.Names[bone].StartsWith("hair") ? Hair
        : bone == Human.Cape ? Shoulders
        : Hem;

    /// <summary>
    /// Kept in the figure's space for one call of Follow; Advance and Hang change the same
    /// instance.
    /// </summary>
    sealed class Swing
    {
        public Vector3 Point,
            Speed,
            Carried;
    }

    /// <summary>Swings all cloth through an action, after some rounds or some standing to warm up.</summary>
    public void Follow(BodyFrame[] frames, Pose[] poses, Performance action)
    {
        // Negative steps are the warm-up: three rounds of a loop, so that its start already has
        // the swing of its end, or 24 times the first frame for other actions.
        int warmUp = action.Loops ? 3 * action.Frames : 24;
        var swings = new Dictionary<int, Swing>();
        for (int step = -warmUp; step < frames.Length; step++)
        {
            int i =
                step >= 0 ? step
                : action.Loops ? Timeline.Wrap(step, frames.Length, true)
                : 0;
            // Warm-up works on a copy, so only the steps from 0 on write to the caller's frames.
            var frame = step >= 0 ? frames[i] : frames[i].Copy();
            foreach (int bone in Human.Cloth)
            {
                frame.At[bone] = frame.Joint(bone);
                var keyed = Angles.Turn(poses[i].Get(skeleton.Names[bone]));
                if (bone == Human.Cape)
                    keyed = Stream(frame, keyed, i, action);
                frame.Turns[bone] = Quaternion.Normalize(frame.Turns[skeleton.Parents[bone]] * keyed);
                if (!middles.TryGetValue(bone, out var middle))
                    continue;

                var rest = Vector3.Transform(middle, keyed);
                if (!swings.TryGetValue(bone, out var swing))
                {
                    // Starting at the carried place without speed avoids a jolt on the first step.
                    var start = frame.Point(bone, middle);
                    swings[bone] = swing = new() { Point = start, Carried = start };
                }
                Advance(swing, bone, frame, frame.Point(bone, middle), poses[i].Get("wind"));
                // Swing fades over the last eight frames so that the clip ends on its keyed cloth:
                // with 31 poses it is 1 at step 22, .5 at 26 and 0 at 30. Loops and added clips
                // keep it whole.
                float ending = action.Loops || action.Adds ? 1 : Math.Clamp((frames.Length - 1 - step) / 8f, 0, 1);
                Hang(swing, bone, frame, keyed, rest, ending);
            }
        }
    }

    /// <summary>A scarf that stands off sideways streams behind as soon as its hero moves.</summary>
    Quaternion Stream(BodyFrame frame, Quaternion keyed, int i, Performance action)
    {
        if (action.Adds || action.Name is "Emotion" or "Victory")
            return keyed;
        if (!middles.TryGetValue(Human.Cape, out var middle))
            return keyed;
        // Cloth whose middle lies mostly below or behind the joint is no sideways scarf and keeps
        // its keys.
        if (MathF.Abs(middle.X) < .5f * middle.Length())
            return keyed;
        // In a clip of 30 frames the streaming is full from frame 3 to 20 and gone at 26; the
        // later negative values are clamped below.
        float amount =
            action.Stays ? i / 3f
            : action.Loops ? 1
            : MathF.Min(i / 3f, (action.Frames - 4 - i) / 6f);
        var behind = Vector3.Normalize(new(MathF.Sign(middle.X) * .25f, .06f, -1));
        var target = frame.ToBone(Human.Chest, frame.Direction(Human.Root, behind));
        var turn = Geometry.TurnBetween(Vector3.Normalize(Vector3.Transform(middle, keyed)), target);
        return Quaternion.Normalize(Quaternion.Slerp(Quaternion.Identity, turn, Math.Clamp(amount, 0, 1)) * keyed);
    }

    void Advance(Swing swing, int bone, BodyFrame frame, Vector3 carried, Vector3 wind)
    {
        var fabric = FabricOf(bone);
        int parent = skeleton.Parents[bone];
        // Zero while the parent leans as in the stand pose, whose hang the carried place already
        // contains. Leaning forward by 90 degrees gives (0, -1, 1), which draws cloth carried out
        // backwards down again.
        var tilt = frame.Direction(parent, stand.ToBone(parent, Vector3.UnitY)) - Vector3.UnitY;
        const float time = 1f / (Timeline.FramesPerSecond * StepsPerFrame);
        for (int step = 1; step <= StepsPerFrame; step++)
        {
            // The target glides from the last carried place to the new one, so a fast move does
            // not hit the spring as one jump.
            var target = Vector3.Lerp(swing.Carried, carried, step / (float)StepsPerFrame);
            // Wind acts through the drag: a steady wind shifts the cape's resting point by 8/110
            // of its value.
            var pull = fabric.Pull * (target - swing.Point) - fabric.Drag * (swing.Speed - wind) + fabric.Hang * tilt;
            // Speed is updated before the point, in that order, which keeps the spring stable at
            // this step length.
            swing.Speed += time * pull;
            swing.Point += time * swing.Speed;
        }
        swing.Carried = carried;
    }

    /// <summary>Turns a bone towards its swinging point, as far as cloth, back, legs and ground allow.</summary>
    /// <param name="rest">Where the middle hangs without swinging, in the parent's axes.</param>
    void Hang(Swing swing, int bone, BodyFrame frame, Quaternion keyed, Vector3 rest, float ending)
    {
        int parent = skeleton.Parents[bone];
        float length = rest.Length();
        rest /= length;
        var way = swing.Point - frame.At[bone];
        // Too near the joint the direction would be mostly noise, so the carried place stands in.
        if (way.Length() < .02f)
            way = swing.Carried - frame.At[bone];
        var direction = Limited(Vector3.Normalize(frame.ToBone(parent, way)), rest, FabricOf(bone));
        direction = Vector3.Normalize(Vector3.Lerp(rest, direction, ending));

        // Storing the limited point makes the next frame swing on from what is shown. Legs and
        // ground come afterwards and may push beyond the fabric's limits.
        swing.Point = frame.At[bone] + frame.Direction(parent, direction) * length;
        if (bone != Human.Skirt)
        {
            var point = Human.Standard.Names[bone] is "cape2" or "cape3" ? OffTheLegs(swing.Point, frame) : swing.Point;
            point = OffTheGround(point, frame.At[bone], length, frame);
            // Only the direction of the pushed point is kept; the length is restored, so cloth
            // never stretches.
            direction = Vector3.Normalize(frame.ToBone(parent, point - frame.At[bone]));
            swing.Point = frame.At[bone] + frame.Direction(parent, direction) * length;
        }
        // The rest direction already contains the keyed turn, so the swing is applied on top of
        // it, in the parent's axes.
        frame.Turns[bone] = Quaternion.Normalize(frame.Turns[parent] * Geometry.TurnBetween(rest, direction) * keyed);
    }

    static Vector3 Limited(Vector3 direction, Vector3 rest, Fabric fabric)
    {
        // A first, looser cut; changing X below and normalizing shifts Z again, hence the second
        // cut with the fabric's own value.
        direction = Outside(direction, rest.Z + MathF.Max(fabric.Inwards, .06f));
        float aside = direction.X - rest.X;
        if (MathF.Abs(aside) > fabric.Aside && MathF.Abs(rest.X) < .5f)
            direction = Vector3.Normalize(direction with { X = rest.X + MathF.Sign(aside) * fabric.Aside });
        direction = Outside(direction, rest.Z + fabric.Inwards);
        // The clamp guards Acos against a dot product rounded just beyond 1, which would give NaN.
        float angle = MathF.Acos(Math.Clamp(Vector3.Dot(direction, rest), -1, 1)) * 180 / MathF.PI;
        if (angle <= fabric.Limit)
            return direction;
        // The blend only approximates the limit: 68 degrees at a limit of 34 lands on it exactly,
        // other ratios land near it.
        return Vector3.Normalize(Vector3.Lerp(rest, direction, fabric.Limit / angle));
    }

    static Vector3 Outside(Vector3 direction, float inwards) =>
        direction.Z > inwards ? Vector3.Normalize(direction with { Z = inwards }) : direction;

    static Vector3 Behind(BodyFrame frame) => frame.Direction(Human.Hips, -Vector3.UnitZ);

    static Vector3 OffTheLegs(Vector3 point, BodyFrame frame)
    {
        var behind = Behind(frame);
        foreach (var side in Human.Sides)
        {
            ReadOnlySpan<(int, int, float)> bones = [(side.Thigh, side.Shin, .13f), (side.Shin, side.Foot, .11f)];
            foreach (var (from, to, radius) in bones)
            {
                // Points from the cloth to the nearest spot on the bone; its part along the back
                // direction tells how far the cloth must go to draw level.
                var leg = Geometry.NearestOnSegment(point, frame.At[from], frame.At[to]) - point;
                float ahead = Vector3.Dot(leg, behind),
                    aside = (leg - behind * ahead).Length();
                if (aside >= radius)
                    continue;
                // Distance to the rear surface of the leg: radius .13, aside .05 and ahead .02
                // give .02 + .12 = .14. A negative result means the point is already behind it.
                float need = ahead + MathF.Sqrt(radius * radius - aside * aside);
                if (need is > 0 and < .5f)
                    point += behind * need;
            }
        }
        return point;
    }

    static Vector3 OffTheGround(Vector3 point, Vector3 joint, float length, BodyFrame frame)
    {
        const float ground = .03f;
        if (point.Y >= ground)
            return point;
        var behind = Behind(frame);
        var flat = (point - joint) with { Y = 0 };
        // Leans the trail backwards, unless the body lies so flat that its back points mostly up
        // or down.
        if (new Vector2(behind.X, behind.Z).Length() > .3f)
            flat += behind with { Y = 0 } * .25f;
        // The cloth lies down at its full length: a joint at .43 has a drop of .4, and a length of
        // .5 then reaches .3 along the ground. If the drop exceeds the length, the reach is 0.
        float drop = joint.Y - ground,
            reach = MathF.Sqrt(MathF.Max(0, length * length - drop * drop));
        return (joint + Geometry.NormalizeOr(flat, behind) * reach) with { Y = ground };
    }
}
