using System.Globalization;
using System.Numerics;

namespace Kestrin.Engine;

/// <summary>What the text beside a figure says of a clip.</summary>
/// <param name="Frames">30 a second.</param>
/// <param name="Strike">The frame of the blow, 0 when there is none.</param>
/// <param name="Leap">Until this frame a creature gathers itself for its blow; 0 when nobody says.</param>
/// <param name="Path">Where the root is after each frame, in metres: x to the figure's left, z ahead. Empty while it stays.</param>
/// <param name="Glow">How brightly glowing parts shine, from frame 0 on. Empty while they always do.</param>
public sealed record ClipNote(string Name, int Frames, int Strike, int Leap, bool Loops, bool Holds, Vector2[] Path, float[] Glow)
{
    public static readonly ClipNote None = new("", 0, 0, 0, false, false, [], []);

    /// <summary>The notes of a whole sheet by the clips' names.</summary>
    public static Dictionary<string, ClipNote> Read(string sheet)
    {
        var notes = new Dictionary<string, ClipNote>();
        var name = "";
        foreach (var line in sheet.Split('\n'))
        {
            var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
            if (words.Length > 2 && words[0] == "clip" && int.TryParse(words[2], CultureInfo.InvariantCulture, out var frames))
            {
                notes[name = words[1]] = new(
                    name,
                    frames,
                    Frame(words, "strike"),
                    Frame(words, "leap"),
                    words.Contains("loop"),
                    words.Contains("hold"),
                    [],
                    []
                );
            }
            else if (words.Length > 1 && notes.TryGetValue(name, out var note))
            {
                if (words[0] == "glow")
                    notes[name] = note with { Glow = Numbers(words) };
                if (words[0] == "path")
                    notes[name] = note with { Path = [.. Numbers(words).Chunk(2).Select(p => new Vector2(p[0], p[1]))] };
            }
        }
        return notes;
    }

    static int Frame(string[] words, string name) =>
        Array.IndexOf(words, name) is > 0 and var at ? int.Parse(words[at + 1], CultureInfo.InvariantCulture) : 0;

    static float[] Numbers(string[] words) => [.. words.Skip(1).Select(word => float.Parse(word, CultureInfo.InvariantCulture))];
}
