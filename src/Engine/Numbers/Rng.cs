using System.Numerics;

namespace Kestrin.Engine;

/// <summary>The one random number generator; the same seed gives the same run.</summary>
public static class Rng
{
    static Random random = new();

    public static void Seed(int seed) => random = new Random(seed);

    /// <summary>From a to b without b; a when there is no room between them.</summary>
    public static int Int(int a, int b) => b <= a ? a : random.Next(a, b);

    /// <summary>From a to b, both included.</summary>
    public static float Float(float a, float b) => a + (b - a) * (random.Next(1 << 24) / (float)((1 << 24) - 1));

    public static float Unit() => Float(0, 1);

    public static Quaternion Rotation()
    {
        while (true)
        {
            var q = new Quaternion(Float(-1, 1), Float(-1, 1), Float(-1, 1), Float(-1, 1));
            var length = q.LengthSquared();
            if (length is > 0.01f and <= 1)
                return Quaternion.Normalize(q);
        }
    }
}
