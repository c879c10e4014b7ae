namespace Kestrin.Client.Battle;

/// <summary>How the numbers in the rows of abilities are read.</summary>
static class Amounts
{
    /// <summary>Halves go to the even neighbour.</summary>
    public static int Nearest(float value) => (int)MathF.Round(value);

    public static int Ceiling(float value) => (int)MathF.Ceiling(value);

    public static int Floor(float value) => (int)MathF.Floor(value);

    /// <summary>The factor that so many percent stand for.</summary>
    public static float Percent(float percent) => percent * 0.01f;

    public static float Seconds(float milliseconds) => milliseconds * 0.001f;

    /// <summary>A whole number from 0 to 99.</summary>
    public static int Roll() => Engine.Rng.Int(0, 100);

    /// <summary>The first, second, third or fourth value; 0 for any other place.</summary>
    public static float Listed(int place, params ReadOnlySpan<float> values) =>
        place >= 1 && place <= values.Length ? values[place - 1] : 0;
}
