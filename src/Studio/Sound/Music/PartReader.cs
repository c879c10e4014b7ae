using System.Globalization;
using System.Text.RegularExpressions;

namespace Kestrin.Studio.Sound.Music;

/// <summary>Turns the chords, melodies and patterns of a piece into notes. Places and lengths are quarters.</summary>
sealed partial class PartReader(Scale scale, double bar, IReadOnlyDictionary<string, string> phrases)
{
    private const string Letters = "drmfslt"; // do, re, mi, fa, so, la, ti

    private readonly List<(double At, Chord Chord)> chords = [];
    private readonly List<(double At, string Phrase)> themes = [];

    public double Bar => bar;
    public IReadOnlyList<(double At, Chord Chord)> Chords => chords;
    public IReadOnlyList<(double At, string Phrase)> Themes => themes;

    /// <returns>The length of the section.</returns>
    public double ReadChords(string text, double start)
    {
        string[] bars = text.Split('|');
        for (int i = 0; i < bars.Length; i++)
        {
            string[] names = bars[i].Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (names.Length == 0)
                throw new FormatException($"bar {i + 1} has no chord");
            for (int n = 0; n < names.Length; n++)
                chords.Add((start + (i + (double)n / names.Length) * bar, new Chord(names[n], scale)));
        }
        return bars.Length * bar;
    }

    /// <summary>Reads notes like <c>s,3 d r2</c>: a syllable, its octave, its length in eighths.</summary>
    /// <param name="shift">Steps of the scale by which everything is moved.</param>
    public void ReadMelody(Track track, string text, int shift, double start, double length)
    {
        // A quoted phrase is marked with its name, so that its place is known.
        text = Quote()
            .Replace(
                text,
                match =>
                    phrases.TryGetValue(match.Groups[1].Value, out string? phrase)
                        ? $"@{match.Groups[1].Value} {phrase}"
                        : throw new FormatException($"the theme has no phrase '{match.Groups[1].Value}'")
            );
        string[] bars = text.Split('|');
        if (Math.Abs(bars.Length * bar - length) > 0.01)
            throw new FormatException($"{bars.Length} bars, but the chords have {length / bar}");
        for (int i = 0; i < bars.Length; i++)
        {
            double place = 0;
            foreach (string word in bars[i].Split(' ', StringSplitOptions.RemoveEmptyEntries))
            {
                if (word[0] == '@')
                    themes.Add((start + i * bar + place, word[1..]));
                else
                    place += ReadNote(track, word, shift, start + i * bar + place, isFirst: place == 0);
            }
            if (Math.Abs(place - bar) > 0.01)
                throw new FormatException($"bar {i + 1} ('{bars[i].Trim()}') has {place * 2} eighths instead of {bar * 2}");
        }
    }

    /// <summary>
    /// Reads signs of equal length. Digits are steps above the chord's root (0 the tenth), b its bass,
    /// x the whole chord or a drum, X louder, o softer; - holds on and . is silent.
    /// </summary>
    /// <param name="repeats">Whether the pattern comes again until the section ends.</param>
    public void ReadPattern(Track track, string text, bool repeats, double start, double length)
    {
        string[] bars = [.. text.Split('|').Select(b => b.Replace(" ", ""))];
        for (int i = 0; i * bar < length - 0.01 && (repeats || i < bars.Length); i++)
        {
            string signs = bars[i % bars.Length];
            double step = bar / signs.Length;
            for (int n = 0; n < signs.Length; n++)
            {
                if (signs[n] is '.' or '-')
                    continue;
                int held = 1 + signs[(n + 1)..].TakeWhile(sign => sign == '-').Count();
                double at = start + i * bar + n * step;
                int[] keys = [.. Keys(track, signs[n], chords.Last(c => c.At <= at + 0.001).Chord)];
                double accent = signs[n] switch
                {
                    'X' => 4,
                    'o' => -6,
                    _ => n == 0 ? 1 : 0,
                };
                accent -= 10 * Math.Log10(keys.Length); // a chord is as loud as one note
                track.Notes.AddRange(keys.Select(key => new Note(at, held * step, key, accent, Sung: false)));
            }
        }
    }

    /// <returns>The length of the note or rest.</returns>
    private double ReadNote(Track track, string word, int shift, double at, bool isFirst)
    {
        Match note = Sung().Match(word);
        if (!note.Success)
            throw new FormatException($"'{word}' is no note");
        char letter = word[0];
        string eighths = note.Groups["length"].Value;
        double length = (eighths.Length > 0 ? double.Parse(eighths, CultureInfo.InvariantCulture) : 1) / 2;
        if (letter == '-' && track.Notes.Count > 0)
        {
            track.Notes[^1] = track.Notes[^1] with { Length = track.Notes[^1].Length + length };
        }
        else if (letter != 'z')
        {
            int octave = note.Groups["octave"].Value.Sum(mark => mark == ',' ? -1 : 1);
            int sharp = note.Groups["sharp"].Value switch
            {
                "+" => 1,
                "b" => -1,
                _ => 0,
            };
            int key =
                12 * (track.Octave + 1) + scale.Tonic + scale.HalfSteps(Letters.IndexOf(letter) + 7 * octave + shift) + sharp;
            track.Notes.Add(new Note(at, length, key, isFirst ? 1 : 0, Sung: true));
        }
        return length;
    }

    private IEnumerable<int> Keys(Track track, char sign, Chord chord)
    {
        if (track.Drum > 0)
            return [track.Drum];
        // Every root lies in the track's own octave, so chords change with the smallest moves.
        int Place(int halfSteps) => 12 * (track.Octave + 1) + ((scale.Tonic + halfSteps) % 12 + 12) % 12;
        return sign switch
        {
            'b' => [Place(chord.Bass)],
            'x' or 'X' or 'o' => chord.Tones.Select(Place).Order(),
            '0' => [Place(chord.Root) + chord.HalfSteps(10)],
            >= '1' and <= '9' => [Place(chord.Root) + chord.HalfSteps(sign - '0')],
            _ => throw new FormatException($"'{sign}' means nothing in a pattern"),
        };
    }

    [GeneratedRegex(@"\{([^}]+)\}")]
    private static partial Regex Quote();

    [GeneratedRegex(@"^[drmfsltz-](?<sharp>[+b]?)(?<octave>[,']*)(?<length>[0-9.]*)$")]
    private static partial Regex Sung();
}
