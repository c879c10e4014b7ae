namespace Kestrin.Studio;

static class Curve
{
    /// <summary>Puts smooth rows between the given ones, number by number.</summary>
    public static float[][] Smooth(float[][] rows, int between) =>
        between == 0
            ? rows
            : [.. Enumerable.Range(0, (rows.Length - 1) * (between + 1) + 1).Select(i => At(rows, i / (between + 1f)))];

    /// <summary>A row between two others: 1.5 lies halfway from the second to the third.</summary>
    public static float[] At(float[][] rows, float place)
    {
        int i = Math.Clamp((int)place, 0, rows.Length - 2);
        var (a, b, c, d) = (rows[Math.Max(0, i - 1)], rows[i], rows[i + 1], rows[Math.Min(rows.Length - 1, i + 2)]);
        return b.Select((_, k) => CatmullRom(a[k], b[k], c[k], d[k], place - i)).ToArray();
    }

    static float CatmullRom(float a, float b, float c, float d, float t) =>
        .5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t);

    /// <summary>Bends sine or cosine towards a box: 2 is round, 4 nearly square.</summary>
    public static float Square(float value, float squareness) => MathF.Sign(value) * MathF.Pow(MathF.Abs(value), 2 / squareness);
}
