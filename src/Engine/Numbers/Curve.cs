/*
 * Describes a value that changes over time through keys with a slope on either side. The factories
 * Constant, Line and Through work out the slopes beforehand, so At only has to find the two keys
 * around a time and blend them. An infinite slope marks a stretch that holds its value instead of
 * blending. At relies on the keys standing in ascending time, which nothing here sorts or checks.
 */
namespace Kestrin.Engine;

/// <summary>
/// Slopes are value per unit of time: InSlope shapes the stretch before the key, OutSlope the one
/// after it.
/// </summary>
public record struct CurveKey(float Time, float Value, float InSlope = 0, float OutSlope = 0);

/// <summary>A cubic Hermite curve through its keys, held flat outside them; by default the line from (0, 0) to (1, 1).</summary>
[AuthoredRecord]
public sealed class Curve
{
    public CurveKey[] Keys = [new(0, 0, 1, 1), new(1, 1, 1, 1)];

    public Curve() { }

    public Curve(params CurveKey[] keys) => Keys = keys;

    public static Curve Constant(float value) => new(new CurveKey(0, value));

    public static Curve Line(float fromTime, float from, float toTime, float to)
    {
        // With both slopes equal to the rise between the keys, the cubic becomes a straight line.
        var slope = toTime == fromTime ? 0 : (to - from) / (toTime - fromTime);
        return new Curve(new CurveKey(fromTime, from, slope, slope), new CurveKey(toTime, to, slope, slope));
    }

    /// <summary>Through these points: "smooth" without overshooting, "linear", or in a "step" that holds each value to the next.</summary>
    public static Curve Through((float Time, float Value)[] points, string ease = "smooth")
    {
        var keys = new CurveKey[points.Length];
        for (var i = 0; i < keys.Length; i++)
        {
            float before = i > 0 ? Slope(i - 1) : 0,
                after = i < keys.Length - 1 ? Slope(i) : 0;
            // For "smooth", the harmonic mean stays near the flatter side: slopes 1 and 3 give
            // 1.5. The test for a product of zero or less also keeps its divisor from being zero.
            var (into, outOf) = ease switch
            {
                "linear" => (before, after),
                "step" => (float.PositiveInfinity, float.PositiveInfinity),
                // At a peak, and at both ends, the curve lies flat.
                "smooth" => before * after <= 0
                    ? (0, 0)
                    : (2 * before * after / (before + after), 2 * before * after / (before + after)),
                _ => throw new FormatException($"'{ease}' is no kind of curve: smooth, linear or step"),
            };
            keys[i] = new CurveKey(points[i].Time, points[i].Value, into, outOf);
        }
        return new Curve(keys);

        float Slope(int i) =>
            points[i + 1].Time == points[i].Time
                ? 0
                : (points[i + 1].Value - points[i].Value) / (points[i + 1].Time - points[i].Time);
    }

    /// <summary>
    /// The time of the last key, counted from 0 and not from the first key.
    /// </summary>
    public float Length => Keys.Length == 0 ? 0 : Keys[^1].Time;

    public float At(float time)
    {
        if (Keys.Length == 0)
            return 0;
        if (time <= Keys[0].Time)
            return Keys[0].Value;
        if (time >= Keys[^1].Time)
            return Keys[^1].Value;
        var next = 1;
        // Ends at the last key at the latest, since time lies before it. Of keys with equal times
        // the last one counts, so span below stays above zero.
        while (Keys[next].Time <= time)
            next++;
        ref var a = ref Keys[next - 1];
        ref var b = ref Keys[next];
        var span = b.Time - a.Time;
        var t = (time - a.Time) / span;
        // Has to come before the sum, where infinity times zero would give NaN.
        if (float.IsInfinity(a.OutSlope) || float.IsInfinity(b.InSlope))
            return a.Value;
        float t2 = t * t,
            t3 = t2 * t;
        // Slopes are multiplied by span because t runs from 0 to 1. The default curve at 0.5 gives
        // 0 + 0.125 + 0.5 - 0.125 = 0.5.
        return (2 * t3 - 3 * t2 + 1) * a.Value
            + (t3 - 2 * t2 + t) * span * a.OutSlope
            + (3 * t2 - 2 * t3) * b.Value
            + (t3 - t2) * span * b.InSlope;
    }
}
