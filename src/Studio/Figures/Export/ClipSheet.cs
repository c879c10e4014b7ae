/*
 * Turns each baked clip into one to three lines of text under a fixed legend; the path and glow
 * lines appear only when the clip has something to tell.
 */
using System.Globalization;

namespace Kestrin.Studio.Figures;

/// <summary>Writes the text file beside a figure, with a <see cref="Engine.ClipNote"/> for each clip.</summary>
public static class ClipSheet
{
    const string Legend = """
        # clip NAME FRAMES [strike FRAME] [leap FRAME] [loop | hold], 30 frames a second
        # path: x and z of the root after each frame, in metres
        # glow: how brightly the glowing parts shine, from frame 0 on
        """;

    public static void Write(Figure figure, IEnumerable<BakedClip> clips, string path) =>
        File.WriteAllLines(path, clips.SelectMany(clip => Lines(figure, clip)).Prepend(Legend));

    static IEnumerable<string> Lines(Figure figure, BakedClip clip)
    {
        // Zero means no strike or leap, and the word is then left out.
        var strike = clip.Strike > 0 ? $" strike {clip.Strike}" : "";
        var leap = clip.Leap > 0 ? $" leap {clip.Leap}" : "";
        yield return $"clip {clip.Name} {clip.Frames}{strike}{leap}{(clip.Loops ? " loop" : clip.Holds ? " hold" : "")}";

        // Frame 0 is skipped, so the first pair belongs to frame 1. Positions are scaled to the
        // figure's size, and a root that stays within a millimetre on both axes gets no path.
        var path = clip.Poses.Skip(1).Select(pose => pose[0].Position * figure.Size).SelectMany(p => new[] { p.X, p.Z });
        if (path.Any(number => MathF.Abs(number) > .001f))
            yield return $"path {Join(path)}";
        if (clip.Glow != null)
            yield return $"glow {Join(clip.Glow)}";
    }

    /// <summary>
    /// The invariant culture keeps the decimal point, whatever the computer's language.
    /// </summary>
    static string Join(IEnumerable<float> numbers) =>
        string.Join(' ', numbers.Select(number => number.ToString("0.###", CultureInfo.InvariantCulture)));
}
