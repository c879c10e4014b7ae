/*
 * Turns the content library's figures into build steps that write a model and a clip sheet per
 * name, and reports mistakes in that content. Steps yields one step per name; when a step runs,
 * Build bakes the figure, writes both outputs and then lays an artist's files over them. Check
 * goes its own way with a library and figures of its own, and returns as mistakes the format
 * errors for which Build throws.
 */
namespace Kestrin.Studio.Figures;

/// <summary>
/// Every figure, with its woken or elite form and its costumes, becomes NAME.glb (mesh, skeleton, clips) and NAME.txt (what
/// the game must know of the clips). A file models/NAME.glb from an artist's tool takes the place of ours; it needs the
/// same clips, and a models/NAME.txt beside it when their timing differs.
/// </summary>
public sealed class FigureBuilder : IBuilder
{
    public string Kind => "figures";
    public IReadOnlyList<string> Sources => ["Figures", "Shapes"];

    public static string Model(string name) => $"figures/{name}.glb";

    public static string Clips(string name) => $"figures/{name}.txt";

    public IEnumerable<BuildStep> Steps(ContentFolder content)
    {
        var library = new Library(content);
        foreach (var name in library.AllNames)
        {
            var own = new[] { "glb", "txt" }
                .Select(kind => $"{Library.Folder}/models/{name}.{kind}")
                .Where(content.Has)
                .ToArray();
            yield return new($"figures/{name}", own, [Model(name), Clips(name)], folders => Build(library, name, own, folders))
            {
                Key = library.KeyOf(name),
            };
        }
    }

    static void Build(Library library, string name, string[] own, StepFolders folders)
    {
        try
        {
            // With both files supplied nothing is baked. With one, both outputs are baked and the
            // copy below, which must come last, replaces its namesake: a lone glb keeps the clip
            // sheet written here, and so our timing.
            if (own.Length < 2)
            {
                var figure = new Figure(library, name);
                var clips = figure.BakeClips();
                GlbWriter.Write(figure, clips, folders.Out(Model(name)));
                ClipSheet.Write(figure, clips, folders.Out(Clips(name)));
            }
            foreach (var file in own)
                File.Copy(folders.Content.FullPath(file), folders.Out("figures/" + Path.GetFileName(file)), true);
        }
        catch (Exception e) when (e.GetBaseException() is FormatException mistake)
        {
            // The filter looks at the innermost exception, so a FormatException wrapped in others
            // counts too; other errors pass through unchanged.
            throw new ContentException(library.MistakeIn(name, mistake.Message), e);
        }
    }

    public IEnumerable<ContactSheet> Sheets => Studio.Sheets.FigureSheets.All;

    public IEnumerable<Mistake> Check(ContentFolder content)
    {
        var library = new Library(content);
        foreach (var clip in library.Clips.WithoutStrike)
            yield return library.MistakeAt(clip.Text, $"The clip '{clip.Name}' has no strike frame.");
        foreach (var hero in library.Clips.Heroes.Keys.Where(name => !library.Figures.ContainsKey(name)))
            yield return new(Library.Folder, 0, $"There is no figure for the hero '{hero}'.");

        // AsOrdered keeps the mistakes in the order of the keys although the figures are inspected
        // in parallel. ToArray finishes them all first, because the likeness check compares
        // figures with one another.
        var built = library.Figures.Keys.AsParallel().AsOrdered().Select(name => Inspect(library, name)).ToArray();
        foreach (var mistake in built.SelectMany(figure => figure.Mistakes))
            yield return mistake;
        // A figure that could not be constructed is null, and OfType drops it from the comparison.
        foreach (var (name, other, alike) in Checks.Likeness([.. built.Select(figure => figure.Figure).OfType<Figure>()]))
            yield return library.MistakeIn(name, $"silhouette {alike} % like that of {other}");
        foreach (var file in content.Files($"{Library.Folder}/models", "*.glb"))
        foreach (var reason in OwnModel.Faults(content.FullPath(file), library))
            yield return new(file, 0, reason);
    }

    /// <summary>
    /// Hands a format error back as data, so one broken figure does not end the parallel query for
    /// the rest.
    /// </summary>
    static (Figure? Figure, Mistake[] Mistakes) Inspect(Library library, string name)
    {
        try
        {
            var figure = new Figure(library, name);
            return (figure, [.. Checks.Faults(figure).Select(fault => library.MistakeIn(name, fault))]);
        }
        catch (Exception e) when (e.GetBaseException() is FormatException mistake)
        {
            return (null, [library.MistakeIn(name, mistake.Message)]);
        }
    }
}
