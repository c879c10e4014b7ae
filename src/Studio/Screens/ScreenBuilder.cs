/*
 * Checks the drawings and gives no build steps, so mistakes are its whole result. Check first
 * looks for each reference of a drawing in the piece library and among the ids of the same
 * drawing. Then, only if both the table of drawn texts and that of the game's texts exist, it
 * compares their keys and looks for the drawing each row names.
 */
using Kestrin.Studio.Pictures;
using Kestrin.Studio.Tables;

namespace Kestrin.Studio.Screens;

/// <summary>The drawings of the screens. Nothing of them reaches the game: people make scenes from them.</summary>
public sealed class ScreenBuilder : IBuilder
{
    public string Kind => "screens";
    public IReadOnlyList<string> Sources => ["Screens"];

    public IEnumerable<BuildStep> Steps(ContentFolder content) => [];

    public IEnumerable<Mistake> Check(ContentFolder content)
    {
        var library = new PieceLibrary(content);
        foreach (string file in content.Files("screens", "*.svg"))
        {
            string[] lines = content.Text(file).Split('\n');
            // Gathered from the whole drawing first, so a reference may stand above the id it
            // names.
            var own = lines.SelectMany(line => line.Split("id=\"").Skip(1)).Select(part => part[..part.IndexOf('"')]).ToHashSet();
            for (int i = 0; i < lines.Length; i++)
                foreach (string name in PieceLibrary.References(lines[i]))
                    if (library.FileOf(name) is null && !own.Contains(name))
                        yield return new(file, i + 1, $"nobody has drawn {name}");
        }
        if (!content.Has(ScreenTexts.File) || !content.Has(TextFiles.Game))
            yield break;
        var known = TextFiles.Rows(content).Select(row => row.Key).ToHashSet();
        foreach (var (screen, _, id, text, line) in ScreenTexts.Rows(content))
        {
            if (!content.Has($"screens/{screen}.svg"))
                yield return new(ScreenTexts.File, line, $"there is no drawing {screen}");
            // One row may join keys: "a/b" is looked up as a and as b.
            foreach (string one in id.Split('/'))
                if (!known.Contains(one))
                    yield return new(ScreenTexts.File, line, $"there is no text {one} ({text})");
        }
    }
}
