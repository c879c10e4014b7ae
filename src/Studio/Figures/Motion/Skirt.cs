namespace Kestrin.Studio.Figures;

/// <summary>The garment round the legs: its panels give way to the knees, a long robe keeps the feet inside.</summary>
sealed class Skirt
{
    const float RowHeight = .06f,
        WidestSwing = 1.4f;
    const int RowCount = 14;

    readonly Skeleton skeleton;

    /// <summary>How far the garment reaches in each row below the hips.</summary>
    readonly (float Front, float Back, float Side)[] rows = new (float, float, float)[RowCount];

    /// <summary>Length from the hips to the hem.</summary>
    readonly float length;

    /// <summary>What straight legs would need: so far the garment was cut to show them.</summary>
    Vector3[] cut = [default, default];

    public bool IsRobe { get; }

    public Skirt(Mesh mesh, Skeleton skeleton)
    {
        this.skeleton = skeleton;
        var vertices = mesh.Corners.Select(corner => mesh.Vertices[corner]).ToArray();
        foreach (var triangle in vertices.Chunk(3))
        {
            if (triangle.Any(vertex => Human.ShareOf(Human.Skirt, vertex) < .15f))
                continue;
            var corners = triangle.Select(vertex => vertex.Position - skeleton.Rest[Human.Skirt]).ToArray();
            for (int edge = 0; edge < 3; edge++)
            for (float t = 0; t < 1; t += .125f)
                Widen(Vector3.Lerp(corners[edge], corners[(edge + 1) % 3], t));
            length = MathF.Max(length, -corners.Min(corner => corner.Y));
        }
        int low = vertices.Count(vertex => vertex.Position.Y < .24f && Human.ShareOf(Human.Skirt, vertex) > .15f);
        IsRobe = low > 12 && rows[9].Front > .12f;
    }

    /// <summary>Notes how far a point of the garment reaches.</summary>
    void Widen(Vector3 point)
    {
        ref var row = ref rows[Row(-point.Y)];
        row.Front = MathF.Max(row.Front, point.Z);
        row.Back = MathF.Max(row.Back, -point.Z);
        row.Side = MathF.Max(row.Side, MathF.Abs(point.X));
    }

    static int Row(float depth) => Math.Clamp((int)(depth / RowHeight), 0, RowCount - 1);

    /// <summary>What an apron or a coat shows of straight legs is how its maker wanted it.</summary>
    public void FitTo(BodyFrame straight) => cut = Needs(straight);

    /// <summary>Moves an ankle to where the robe can hide it.</summary>
    public Vector3 KeepInside(Vector3 ankle, Side side, BodyFrame frame)
    {
        var scale = skeleton.Scale[Human.Skirt];
        var point = frame.ToBone(Human.Skirt, ankle - frame.At[Human.Skirt]);
        float down = Math.Clamp(-point.Y / (.71f * scale.Y), 0, 1),
            back = -.13f * scale.Z * down;
        float rest = skeleton.Rest[side.Foot].X;
        point.X = Math.Clamp(point.X, MathF.Min(rest * .5f, rest * 1.5f), MathF.Max(rest * .5f, rest * 1.5f));
        point.Y = MathF.Max(point.Y, -.73f * scale.Y);
        point.Z = Math.Clamp(point.Z, back, MathF.Max(back, (.13f * down - .06f) * scale.Z));
        return frame.Point(Human.Skirt, point);
    }

    /// <summary>Turns each panel until its leg fits behind it.</summary>
    public void GiveWay(BodyFrame[] frames, Pose[] poses, bool loops)
    {
        var needs = frames.Select(Needs).ToArray();
        for (int i = 0; i < frames.Length; i++)
            foreach (var side in Human.Sides)
            {
                // on the ground a skirt lies flat, and legs come out of it
                float lying = Math.Clamp(poses[i].Amount("floor"), 0, 1);
                var need = length < .1f ? default : Smoothed(needs, i, side, loops) * (1 - lying);
                var aside = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, need.Z * side.Sign);
                frames[i].Attach(side.SkirtFront, aside * Quaternion.CreateFromAxisAngle(Vector3.UnitX, -need.X));
                frames[i].Attach(side.SkirtRear, aside * Quaternion.CreateFromAxisAngle(Vector3.UnitX, need.Y));
                frames[i].Scales[side.SkirtFront] = frames[i].Scales[side.SkirtRear] = new(1, 1, 1 - .55f * lying);
            }
    }

    /// <summary>How far each side must turn to hold the legs: forwards, backwards, aside, in radians.</summary>
    Vector3[] Needs(BodyFrame frame)
    {
        var result = new Vector3[2];
        foreach (var leg in Human.Sides)
        {
            var hip = frame.At[leg.Thigh];
            var knee = frame.At[leg.Shin];
            var ankle = frame.At[leg.Foot];
            ReadOnlySpan<Vector3> places =
            [
                Vector3.Lerp(hip, knee, .4f),
                Vector3.Lerp(hip, knee, .7f),
                knee,
                Vector3.Lerp(knee, ankle, .35f),
                Vector3.Lerp(knee, ankle, .7f),
            ];
            float radius = .08f * skeleton.Scale[leg.Thigh].X;
            foreach (var place in places)
            {
                var point = frame.ToBone(Human.Skirt, place - frame.At[Human.Skirt]);
                foreach (var side in Human.Sides)
                {
                    // a leg near the middle lifts the other side's panel, too
                    float share = Weights.BeyondSeam(point.X * side.Sign + radius);
                    result[side.Index] = Vector3.Max(result[side.Index], Need(point, radius, side) * share);
                }
            }
        }
        return result;
    }

    Vector3 Need(Vector3 leg, float radius, Side side)
    {
        float far = leg.Length();
        if (far > length + .02f || far < RowHeight)
            return default;
        var row = rows[Row(far)];
        // a garment is round: beside the middle it reaches less far
        float beside = row.Side < .1f ? 0 : MathF.Min(.8f, MathF.Abs(leg.X) / row.Side);
        float roundness = MathF.Sqrt(1 - beside * beside),
            thickness = MathF.Asin(MathF.Min(1, radius / far));
        float Turn(float reach, float cloth) =>
            cloth < .05f ? 0 : MathF.Atan2(reach, -leg.Y) + thickness - MathF.Atan2(cloth, far);
        return new(Turn(leg.Z, row.Front * roundness), Turn(-leg.Z, row.Back * roundness), Turn(leg.X * side.Sign, row.Side));
    }

    /// <summary>The weighted mean of five frames, so that cloth never twitches.</summary>
    Vector3 Smoothed(Vector3[][] needs, int frame, Side side, bool loops)
    {
        var sum = Vector3.Zero;
        for (int i = -2; i <= 2; i++)
        {
            var need = needs[Timeline.Wrap(frame + i, needs.Length, loops)][side.Index] - cut[side.Index];
            sum += Vector3.Clamp(need, Vector3.Zero, new(WidestSwing)) * (3 - Math.Abs(i));
        }
        return sum / 9;
    }
}
