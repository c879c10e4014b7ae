/*
 * Parses the effects text line by line into Effect records, using the first word and the
 * indentation to tell groups, layers and effects apart. A group line must come before the effects
 * that use it, because its loudness is added while the effect is read. Format mistakes and missing
 * words end the reading with a ContentException that carries the file and line.
 */
using Kestrin.Studio.Sound.Sources;

namespace Kestrin.Studio.Sound.Effects;

/// <summary>
/// Reads <c>effects.txt</c>. A line at the margin begins an effect (<c>coins reward takes=3</c>),
/// indented lines are its layers (<c>coin D6 A6 gap=45 level=-4</c>); <c>group menu -24</c> sets a group's loudness.
/// </summary>
static class EffectReader
{
    public static List<Effect> Read(ContentFolder content, string file)
    {
        var groups = new Dictionary<string, double>();
        var effects = new List<Effect>();
        var layers = new List<Layer>();
        string[] lines = content.Text(file).Split('\n');
        for (int i = 0; i < lines.Length; i++)
        {
            // Only a # after a space starts a comment here, so one inside a word, as in F#5,
            // survives. TrimEnd also removes the carriage return of Windows line ends.
            string line = lines[i].TrimEnd().Split(" #")[0];
            if (string.IsNullOrWhiteSpace(line) || line[0] == '#')
                continue;
            string[] words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            try
            {
                if (words[0] == "group")
                {
                    groups[words[1]] = double.Parse(words[2]);
                }
                else if (char.IsWhiteSpace(line[0]))
                {
                    layers.Add(ReadLayer(words));
                }
                else
                {
                    // A new list, not a cleared one: the previous effect still holds its own. The
                    // new effect keeps a reference to this list, and the indented lines that
                    // follow fill it.
                    layers = [];
                    Effect effect = ReadEffect(words, groups, layers) with { Line = i + 1 };
                    if (effects.Any(e => e.Name == effect.Name))
                        throw new FormatException($"'{effect.Name}' exists already");
                    effects.Add(effect);
                }
            }
            catch (Exception mistake) when (mistake is FormatException or IndexOutOfRangeException)
            {
                throw new ContentException(new(file, i + 1, mistake.Message));
            }
        }
        return effects;
    }

    private static Effect ReadEffect(string[] words, Dictionary<string, double> groups, List<Layer> layers)
    {
        if (words.Length < 2 || !groups.TryGetValue(words[1], out double loudness))
            throw new FormatException("an effect needs a name and a group");
        var options = new Options(words.Skip(2));
        var effect = new Effect(words[0], words[1], layers)
        {
            Takes = (int)options.Take("takes", 1),
            Vary = options.Take("vary", 0),
            Loudness = loudness + options.Take("level", 0),
            Room = (options.Take("room", 14), options.Take("tail", 0.5)),
            Loop = options.Take("loop", 0) / 1000,
        };
        // Comes after the last Take, when only options that nothing above asked for can be left.
        options.ExpectNone();
        return effect;
    }

    private static Layer ReadLayer(string[] words)
    {
        if (!Band.All.ContainsKey(words[0]))
            throw new FormatException($"nobody in the band plays '{words[0]}'");
        // Pitches end at the first word with an equals sign, so they must stand before the
        // options.
        string[] pitches = [.. words.Skip(1).TakeWhile(w => !w.Contains('='))];
        if (pitches.Length == 0)
            throw new FormatException($"{words[0]} needs a pitch");
        // The result is dropped; parsing here lets a FormatException be reported with its line,
        // before EffectPlayer parses the same text for rendering.
        foreach (string pitch in pitches)
            Pitch.Parse(pitch);
        var options = new Options(words.Skip(1 + pitches.Length));
        // Times are written in milliseconds and become seconds, while force and pan are
        // percentages that become fractions: gap=45 gives 0.045 and pan=-50 gives -0.5. Level and
        // grow stay in decibels, below and above in Hz.
        var layer = new Layer(words[0], pitches)
        {
            At = options.Take("at", 0) / 1000,
            Gap = options.Take("gap", 0) / 1000,
            Hold = options.Take("hold", 150) / 1000,
            Stop = options.Take("stop", 0) / 1000,
            Times = (int)options.Take("times", 1),
            Scatter = options.Take("scatter", 0) / 1000,
            Level = options.Take("level", 0),
            Grow = options.Take("grow", 0),
            Force = options.Take("force", 60) / 100,
            Pan = options.Take("pan", 0) / 100,
            Below = options.Take("below", 0),
            Above = options.Take("above", 0),
        };
        options.ExpectNone();
        return layer;
    }
}
