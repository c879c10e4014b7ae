namespace Kestrin.Studio;

/// <summary>Builds one kind of content. A new kind is one such class and its line in <see cref="ContentPipeline.Builders"/>.</summary>
public interface IBuilder
{
    /// <summary>What "--only" takes: "figures".</summary>
    string Kind { get; }

    /// <summary>
    /// Folders of this project whose code decides the results: when a source file in them changes, all steps run again.
    /// </summary>
    IReadOnlyList<string> Sources { get; }

    /// <summary>Called at each start, so it should be quick: it lists the work and leaves the reading to the steps.</summary>
    IEnumerable<BuildStep> Steps(ContentFolder content);

    /// <summary>Looks for mistakes that a build would not notice.</summary>
    IEnumerable<Mistake> Check(ContentFolder content) => [];

    /// <summary>Pages that show the built content to a person.</summary>
    IEnumerable<ContactSheet> Sheets => [];
}

/// <summary>Draws a page from built content into the PNG file that it is given.</summary>
public sealed record ContactSheet(string Name, Action<StepFolders, string> Draw);
