using Kestrin.Engine;

namespace Kestrin.Studio;

/// <summary>
/// Everything that the workshop is going to build, by name, without building it: enough to see whether a scene names a picture or
/// a sprite that will never be there.
/// </summary>
public sealed class PlannedContent(ContentFolder content) : IResourceSource
{
    static readonly byte[] picture = new Picture(1, 1, [255, 255, 255, 255]).ToPng();

    public IReadOnlyCollection<string> Paths { get; } =
        [.. Workshop.Builders.SelectMany(builder => builder.Steps(content)).SelectMany(step => step.Outputs).Distinct()];

    public byte[] Read(string path)
    {
        if (path.EndsWith(".png", StringComparison.Ordinal)) return picture;
        if (content.Has(path)) return File.ReadAllBytes(content.FullPath(path)); // reaches the game as it is written
        if (!path.StartsWith("atlas/", StringComparison.Ordinal)) return [];
        var sheet = new MemoryStream();
        using (var text = new StreamWriter(sheet)) Pictures.PictureBuilder.Planned(content, Path.ChangeExtension(path, null)).Write(text);
        return sheet.ToArray();
    }
}
