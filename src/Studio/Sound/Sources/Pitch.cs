using System.Globalization;

namespace Kestrin.Studio.Sound.Sources;

/// <summary>A path through one or more frequencies, in equal steps of time and even to the ear.</summary>
readonly struct Pitch(params double[] hertz)
{
    private static readonly int[] SemitonesOfLetter = [9, 11, 0, 2, 4, 5, 7];

    public double Start => hertz[0];
    public bool Slides => hertz.Length > 1;

    /// <param name="share">0 at the start of the sound, 1 at its end.</param>
    public double At(double share)
    {
        if (hertz.Length == 1)
            return hertz[0];
        double place = Math.Clamp(share, 0, 1) * (hertz.Length - 1);
        int step = Math.Min((int)place, hertz.Length - 2);
        return hertz[step] * Math.Pow(hertz[step + 1] / hertz[step], place - step);
    }

    public Pitch Times(double factor) => new([.. hertz.Select(h => h * factor)]);

    public static double OfKey(int key) => 440 * Math.Pow(2, (key - 69) / 12.0);

    /// <summary>Reads "A4", "F#5>D5" or "900>300".</summary>
    public static Pitch Parse(string text) => new([.. text.Split('>').Select(ParseOne)]);

    /// <summary>Reads "F#5" or "Bb3"; 60 is the C in the middle of a piano. Null for anything else.</summary>
    public static int? ParseKey(string text)
    {
        if (text.Length < 2 || text[0] is < 'A' or > 'G' || !char.IsDigit(text[^1]))
            return null;
        int key = SemitonesOfLetter[text[0] - 'A'] + 12 * (text[^1] - '0' + 1);
        return text[1..^1] switch
        {
            "" => key,
            "#" => key + 1,
            "b" => key - 1,
            _ => null,
        };
    }

    private static double ParseOne(string text) =>
        ParseKey(text) is { } key ? OfKey(key) : double.Parse(text, CultureInfo.InvariantCulture);
}
