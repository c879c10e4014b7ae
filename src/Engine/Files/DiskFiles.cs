namespace Kestrin.Engine;

/// <summary>Files in a folder of the player's device.</summary>
public sealed class DiskFiles(string root) : IFiles
{
    const string Unfinished = ".new";
    readonly string root = Path.TrimEndingDirectorySeparator(Path.GetFullPath(root));

    public IEnumerable<string> Names =>
        !Directory.Exists(root)
            ? []
            : Directory
                .EnumerateFiles(root, "*", SearchOption.AllDirectories)
                .Where(file => !file.EndsWith(Unfinished, StringComparison.Ordinal))
                .Select(file => Path.GetRelativePath(root, file).Replace('\\', '/'))
                .ToArray();

    public byte[]? Read(string name)
    {
        try
        {
            return File.ReadAllBytes(At(name));
        }
        catch (Exception e) when (e is FileNotFoundException or DirectoryNotFoundException)
        {
            return null;
        }
    }

    public Stream? Open(string name) =>
        Exists(name) ? new FileStream(At(name), FileMode.Open, FileAccess.Read, FileShare.Read | FileShare.Delete) : null;

    public void Write(string name, ReadOnlySpan<byte> content)
    {
        var path = At(name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        using (var file = File.Create(path + Unfinished))
        {
            file.Write(content);
            file.Flush(flushToDisk: true);
        }
        File.Move(path + Unfinished, path, overwrite: true);
    }

    public bool Delete(string name)
    {
        if (!Exists(name))
            return false;
        File.Delete(At(name));
        return true;
    }

    public bool Exists(string name) => File.Exists(At(name));

    public long SizeOf(string name) => new FileInfo(At(name)) is { Exists: true } file ? file.Length : 0;

    /// <summary>Names may come from a server: none leads out of the folder.</summary>
    string At(string name)
    {
        var path = Path.GetFullPath(Path.Combine(root, name));
        return path.StartsWith(root + Path.DirectorySeparatorChar, StringComparison.Ordinal)
            ? path
            : throw new ArgumentException($"'{name}' leads out of its folder.");
    }
}
