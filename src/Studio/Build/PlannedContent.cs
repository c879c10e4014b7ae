using Kestrin.Engine;

namespace Kestrin.Studio;

/// <summary>
/// Everything that the Studio is going to build, by name, without building it: enough to see whether a scene names a picture or
/// a sprite that will never be there.
/// </summary>
public sealed class PlannedContent(ContentFolder content) : IResourceSource
{
    static readonly byte[] picture = new Picture(1, 1, [255, 255, 255, 255]).ToPng(),
        model = EmptyModel(),
        text = "<planned />"u8.ToArray();

    /// <summary>Each output, with its text where that is known.</summary>
    readonly Dictionary<string, string?> planned = ContentPipeline
        .Builders.SelectMany(builder => OutputsOf(builder, content))
        .DistinctBy(output => output.Path)
        .ToDictionary();

    public IReadOnlyCollection<string> Paths => planned.Keys;

    static (string Path, string? Text)[] OutputsOf(IBuilder builder, ContentFolder content)
    {
        try
        {
            return [.. builder.Steps(content).SelectMany(step => step.Outputs.Select(path => (path, step.Text)))];
        }
        catch (Exception e) when (e is ContentException or IOException)
        {
            return []; // the builder's own check says why
        }
    }

    public byte[] Read(string path)
    {
        if (path.EndsWith(".png", StringComparison.Ordinal))
            return picture;
        if (path.EndsWith(".glb", StringComparison.Ordinal))
            return model;
        if (planned.GetValueOrDefault(path) is { } written)
            return System.Text.Encoding.UTF8.GetBytes(written);
        if (content.Has(path))
            return File.ReadAllBytes(content.FullPath(path)); // reaches the game as it is written
        if (!path.StartsWith("atlas/", StringComparison.Ordinal))
            return text;
        var sheet = new MemoryStream();
        using (var text = new StreamWriter(sheet))
            Pictures.PictureBuilder.Planned(content, Path.ChangeExtension(path, null)).Write(text);
        return sheet.ToArray();
    }

    /// <summary>A glTF file with one empty node: header, then the length and kind of its only part.</summary>
    static byte[] EmptyModel()
    {
        var nodes = """{"asset":{"version":"2.0"},"scene":0,"scenes":[{"nodes":[0]}],"nodes":[{"name":"planned"}]}"""u8;
        var length = (nodes.Length + 3) / 4 * 4;
        var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        foreach (var number in (uint[])[0x46546C67, 2, (uint)length + 20, (uint)length, 0x4E4F534A])
            writer.Write(number);
        writer.Write(nodes);
        for (var i = nodes.Length; i < length; i++)
            writer.Write((byte)' ');
        return file.ToArray();
    }
}
