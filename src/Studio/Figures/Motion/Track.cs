/*
 * Gives the value of one channel at a frame, whole or fractional, from its marks. Both public
 * methods go through one private interpolation, which finds the marks on either side and blends
 * them by the later mark's ease, or by a smooth cubic if that is empty. A loop treats the marks as
 * an endless ring. There must be at least one mark, and they must be in order of frame.
 */
namespace Kestrin.Studio.Figures;

public readonly record struct Mark(float Frame, string Ease, Vector3 Value);

/// <summary>One channel over time.</summary>
public sealed class Track(Mark[] marks, int frames, bool loops)
{
    public Vector3 At(float frame) => At(frame, mark => mark.Value);

    /// <summary>Hands swing on arcs: their distance from the shoulder is eased on its own.</summary>
    public Vector3 AtOnArc(float frame, Vector3 shoulder)
    {
        var way = At(frame) - shoulder;
        // Halfway from (1, 0, 0) to (0, 1, 0) round a shoulder at zero, a straight line would pull
        // the hand in to .71; the eased lengths keep it at 1.
        float distance = At(frame, mark => new((mark.Value - shoulder).Length())).X;
        return shoulder + (way.Length() < .03f ? way : Vector3.Normalize(way) * distance);
    }

    Vector3 At(float frame, Func<Mark, Vector3> value)
    {
        if (marks.Length == 1)
            return value(marks[0]);
        if (!loops && frame <= marks[0].Frame)
            return value(marks[0]);
        if (!loops && frame >= marks[^1].Frame)
            return value(marks[^1]);

        int before = Array.FindLastIndex(marks, mark => mark.Frame <= frame + 1e-4f);
        (float Frame, Vector3 Value) Around(int i)
        {
            if (!loops)
                i = Math.Clamp(i, 0, marks.Length - 1);
            // With 3 marks in a loop of 30 frames, -1 becomes mark 2 thirty frames early, and 3
            // becomes mark 0 thirty frames late.
            int round = (int)MathF.Floor(i / (float)marks.Length);
            var mark = marks[i - round * marks.Length];
            return (mark.Frame + round * frames, value(mark));
        }
        var (start, end) = (Around(before), Around(before + 1));
        // Two marks on one frame leave no span; t = 1 then takes the later one without dividing by
        // zero.
        float span = end.Frame - start.Frame,
            t = span <= 0 ? 1 : (frame - start.Frame) / span;
        var ease = marks[(before + 1 + marks.Length) % marks.Length].Ease;
        if (ease != "")
            return start.Value + (end.Value - start.Value) * Eased(ease, t);

        var first = Around(before - 1);
        var last = Around(before + 2);
        var leave = Slope(first, start, end) * span;
        var arrive = Slope(start, end, last) * span;
        float t2 = t * t,
            t3 = t2 * t;
        return start.Value * (2 * t3 - 3 * t2 + 1)
            + leave * (t3 - 2 * t2 + t)
            + end.Value * (3 * t2 - 2 * t3)
            + arrive * (t3 - t2);
    }

    static float Eased(string ease, float t) =>
        ease switch
        {
            "in" => t * t,
            "snap" => t * t * t,
            "out" => 1 - MathF.Pow(1 - t, 3),
            "linear" => t,
            "inout" => t * t * (3 - 2 * t),
            _ => throw new FormatException($"There is no ease '{ease}'."),
        };

    /// <summary>
    /// The speed at the middle of three keys. Outside loops, turning points are still and nothing overshoots.
    /// </summary>
    Vector3 Slope((float Frame, Vector3 Value) a, (float Frame, Vector3 Value) b, (float Frame, Vector3 Value) c)
    {
        // At the ends of an open track the outer key is the end key again, so motion starts and
        // stops at rest.
        if (b.Frame <= a.Frame || c.Frame <= b.Frame)
            return default;
        var slope = (c.Value - a.Value) / (c.Frame - a.Frame);
        if (loops)
            return slope;
        var before = (b.Value - a.Value) / (b.Frame - a.Frame);
        var after = (c.Value - b.Value) / (c.Frame - b.Frame);
        static float Limit(float slope, float before, float after)
        {
            if (before * after <= 0)
                return 0;
            // Within three times the flatter side a cubic cannot overshoot: with 2 before and .5
            // after, the slope stays within 1.5.
            float limit = 3 * MathF.Min(MathF.Abs(before), MathF.Abs(after));
            return Math.Clamp(slope, -limit, limit);
        }
        return new(Limit(slope.X, before.X, after.X), Limit(slope.Y, before.Y, after.Y), Limit(slope.Z, before.Z, after.Z));
    }
}
