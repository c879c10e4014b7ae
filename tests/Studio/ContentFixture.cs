/*
 * Gives a test its own content folder and, beside it, the output folder out, both under one
 * temporary root that Dispose deletes. Tests write texts, build or check them, and look at the
 * results through Out.
 */
namespace Kestrin.Studio.Tests;

/// <summary>A small content folder of its own, built into a folder beside it.</summary>
public sealed class ContentFixture : IDisposable
{
    private readonly string root = Directory.CreateTempSubdirectory("content").FullName;

    public ContentFixture() => Content = new(Path.Combine(root, "content"));

    public ContentFolder Content { get; }

    public void Dispose() => Directory.Delete(root, recursive: true);

    public string Out(string file) => Path.Combine(root, "out", file);

    public void Write(string file, string text)
    {
        // File.WriteAllText makes no folders, so the parent is created first; one that exists
        // already does no harm.
        string path = Content.FullPath(file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }

    public BuildResult Build(params IBuilder[] builders) => ContentPipeline.Build(builders, Content, Out(""));

    public string[] Check(IBuilder builder) => [.. ContentPipeline.Check([builder], Content).Select(m => m.ToString())];

    /// <summary>The repository's own content.</summary>
    public static ContentFolder Real { get; } = new(Checkout.Path("content"));
}
