namespace Kestrin.Engine;

/// <summary>Loose files of a folder: the Studio's output, or authored text files while developing.</summary>
public sealed class FolderSource : IResourceSource
{
    readonly string root;
    readonly string[] parts;

    /// <param name="parts">Only these files and folders below the root; all when none are given.</param>
    public FolderSource(string root, params string[] parts)
    {
        this.root = Path.GetFullPath(root);
        this.parts = parts.Length == 0 ? [""] : parts;
        Paths = List();
    }

    public IReadOnlyCollection<string> Paths { get; }

    public byte[] Read(string path) => File.ReadAllBytes(Path.Combine(root, path));

    public string Describe(string path) => $"{Path.GetFileName(root)}/{path}";

    string[] List()
    {
        var files = parts
            .Select(part => Path.Combine(root, part))
            .SelectMany(part =>
                Directory.Exists(part) ? Directory.EnumerateFiles(part, "*", SearchOption.AllDirectories)
                : File.Exists(part) ? [part]
                : []
            )
            .Select(file => Path.GetRelativePath(root, file).Replace('\\', '/'))
            .ToArray();
        Array.Sort(files, StringComparer.Ordinal);
        return files;
    }
}
