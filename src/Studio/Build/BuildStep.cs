namespace Kestrin.Studio;

/// <summary>
/// One piece of work: the same inputs always give the same outputs, so it only runs when something it reads has changed.
/// </summary>
/// <param name="Name">Unique over all builders, shown in the progress: "figures/ida".</param>
/// <param name="Inputs">Content files that it reads.</param>
/// <param name="Outputs">Files that it writes, relative to the output folder.</param>
public sealed record BuildStep(string Name, IReadOnlyList<string> Inputs, IReadOnlyList<string> Outputs, Action<StepFolders> Work)
{
    /// <summary>Outputs of other steps that this one reads; it waits for them.</summary>
    public IReadOnlyList<string> Needs { get; init; } = [];

    /// <summary>
    /// What else decides the result. A step that reads one entry of a large file puts the entry's text here instead of the
    /// file into <see cref="Inputs"/>, so that a change to its neighbours leaves it alone.
    /// </summary>
    public string Key { get; init; } = "";

    /// <summary>What its only output is going to hold, when that is known beforehand: the checker then reads it, too.</summary>
    public string? Text { get; private init; }

    /// <summary>A step that only writes down a text that the builder has put together.</summary>
    public static BuildStep Writing(string file, string text) =>
        new(file, [], [file], folders => File.WriteAllText(folders.Out(file), text)) { Key = text, Text = text };
}

/// <summary>Where a step reads and writes.</summary>
public sealed record StepFolders(ContentFolder Content, string Output)
{
    /// <summary>The full path of an output file; its folder exists.</summary>
    public string Out(string file)
    {
        var path = Path.Combine(Output, file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        return path;
    }
}
