/*
 * Interpolates rows of numbers with Catmull-Rom curves that pass through each given row, and
 * reshapes sine and cosine values for boxier outlines.
 */
namespace Kestrin.Studio.Figures;

static class Curve
{
    /// <summary>Puts smooth rows between the given ones, number by number.</summary>
    public static float[][] Smooth(float[][] rows, int between)
    {
        if (between == 0) return rows;
        var result = new List<float[]>();
        for (int i = 0; i < rows.Length - 1; i++)
        {
            // The end rows stand in for their missing neighbours. All rows need the same length,
            // as k runs over b. Three rows with between = 1 give 2 * 2 + 1 = 5 rows.
            var (a, b, c, d) = (rows[Math.Max(0, i - 1)], rows[i], rows[i + 1], rows[Math.Min(rows.Length - 1, i + 2)]);
            for (int step = 0; step <= between; step++)
            {
                float t = step / (between + 1f);
                result.Add(b.Select((_, k) => CatmullRom(a[k], b[k], c[k], d[k], t)).ToArray());
            }
        }
        // Each stretch stops short of its end row, so the last one is added here.
        result.Add(rows[^1]);
        return [.. result];
    }

    static float CatmullRom(float a, float b, float c, float d, float t) =>
        .5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t);

    /// <summary>Bends sine or cosine towards a box: 2 is round, 4 nearly square.</summary>
    public static float Square(float value, float squareness) =>
        MathF.Sign(value) * MathF.Pow(MathF.Abs(value), 2 / squareness);
}
