using Kestrin.Studio.Sound.Sources;

namespace Kestrin.Studio.Sound.Music;

/// <summary>Seven steps above a tonic. Steps count from 0 and go on into other octaves.</summary>
sealed class Scale
{
    private static readonly Dictionary<string, int[]> Modes = new()
    {
        ["major"] = [0, 2, 4, 5, 7, 9, 11],
        ["minor"] = [0, 2, 3, 5, 7, 8, 10],
        ["dorian"] = [0, 2, 3, 5, 7, 9, 10],
        ["lydian"] = [0, 2, 4, 6, 7, 9, 11],
        ["mixolydian"] = [0, 2, 4, 5, 7, 9, 10],
    };

    private readonly int[] mode;

    /// <param name="text">For example "D major".</param>
    public Scale(string text)
    {
        string[] words = text.Split(' ');
        if (words.Length != 2 || !Modes.TryGetValue(words[1], out int[]? steps) || Pitch.ParseKey(words[0] + "0") is not { } key)
            throw new FormatException($"'{text}' is no key; try 'D major'");
        mode = steps;
        Tonic = key % 12;
    }

    /// <summary>0 for C to 11 for B.</summary>
    public int Tonic { get; }

    /// <summary>Half steps from the tonic to a step.</summary>
    public int HalfSteps(int step)
    {
        int octave = (int)Math.Floor(step / 7.0);
        return octave * 12 + mode[step - octave * 7];
    }

    public bool Contains(int key) => mode.Contains(((key - Tonic) % 12 + 12) % 12);
}
