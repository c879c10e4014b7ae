using System.Globalization;

namespace Kestrin.Studio.Figures;

/// <summary>What the game must know of a clip beside its poses.</summary>
/// <param name="Strike">The frame of the blow, 0 when there is none.</param>
/// <param name="Path">Where the root is after each frame, in metres: x to the figure's left, z ahead. Empty while it stays.</param>
public sealed record ClipNote(string Name, int Frames, int Strike, bool Loops, bool Holds, Vector2[] Path);

/// <summary>The text file beside a figure, with a note for each clip.</summary>
public static class ClipSheet
{
    const string Legend = """
        # clip NAME FRAMES [strike FRAME] [loop | hold], 30 frames a second
        # path: x and z of the root after each frame, in metres
        # glow: how brightly the glowing parts shine, from frame 0 on
        """;

    public static void Write(Figure figure, IEnumerable<BakedClip> clips, string path) =>
        File.WriteAllLines(path, clips.SelectMany(clip => Lines(figure, clip)).Prepend(Legend));

    public static Dictionary<string, ClipNote> Read(string path)
    {
        var clips = new Dictionary<string, ClipNote>();
        var name = "";
        foreach (var words in File.ReadLines(path).Select(Xml.Words).Where(words => words.Length > 0))
            switch (words[0])
            {
                case "clip":
                    name = words[1];
                    int strike = Array.IndexOf(words, "strike");
                    clips[name] = new(name, int.Parse(words[2]), strike < 0 ? 0 : int.Parse(words[strike + 1]),
                        words.Contains("loop"), words.Contains("hold"), []);
                    break;
                case "path":
                    var places = words.Skip(1).Select(Xml.Number).Chunk(2).Select(pair => new Vector2(pair[0], pair[1]));
                    clips[name] = clips[name] with { Path = [.. places] };
                    break;
            }
        return clips;
    }

    static IEnumerable<string> Lines(Figure figure, BakedClip clip)
    {
        var strike = clip.Strike > 0 ? $" strike {clip.Strike}" : "";
        yield return $"clip {clip.Name} {clip.Frames}{strike}{(clip.Loops ? " loop" : clip.Holds ? " hold" : "")}";

        var path = clip.Poses.Skip(1).Select(pose => pose[0].Position * figure.Size).SelectMany(p => new[] { p.X, p.Z });
        if (path.Any(number => MathF.Abs(number) > .001f)) yield return $"path {Join(path)}";
        if (clip.Glow != null) yield return $"glow {Join(clip.Glow)}";
    }

    static string Join(IEnumerable<float> numbers) =>
        string.Join(' ', numbers.Select(number => number.ToString("0.###", CultureInfo.InvariantCulture)));
}
