namespace Kestrin.Engine;

/// <summary>Holds files of content: a folder, a bundle. Asked from any thread.</summary>
public interface IResourceSource
{
    /// <summary>All files, '/' between folders: "pictures/kit/button.png".</summary>
    IReadOnlyCollection<string> Paths { get; }

    byte[] Read(string path);

    /// <summary>Where a person finds the file, for messages.</summary>
    string Describe(string path) => path;
}

/// <summary>One file of a source.</summary>
public sealed record ResourceFile(IResourceSource Source, string Path)
{
    public string Name => System.IO.Path.GetFileNameWithoutExtension(Path);
    public string Extension => System.IO.Path.GetExtension(Path).ToLowerInvariant();

    public byte[] Bytes() => Source.Read(Path);

    public string Text()
    {
        using var reader = new StreamReader(new MemoryStream(Bytes()));
        return reader.ReadToEnd();
    }

    public override string ToString() => Source.Describe(Path);
}
