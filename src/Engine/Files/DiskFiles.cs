using System.Collections.Concurrent;

namespace Kestrin.Engine;

/// <summary>Files in a folder of the player's device.</summary>
public sealed class DiskFiles(string root) : IFiles
{
    const string Unfinished = ".new",
        PutAside = ".unread";
    readonly string root = Path.TrimEndingDirectorySeparator(Path.GetFullPath(root));

    /// <summary>Paths of files that could not be read, perhaps only because another program was using them for a moment.</summary>
    readonly ConcurrentDictionary<string, bool> unread = [];

    public IEnumerable<string> Names =>
        !Directory.Exists(root)
            ? []
            : Directory
                .EnumerateFiles(root, "*", SearchOption.AllDirectories)
                .Where(file => !file.EndsWith(Unfinished, StringComparison.Ordinal))
                .Select(file => Path.GetRelativePath(root, file).Replace('\\', '/'))
                .ToArray();

    public byte[]? Read(string name) => Try(File.ReadAllBytes, At(name));

    public Stream? Open(string name) =>
        Try(path => new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.Read | FileShare.Delete), At(name));

    public void Write(string name, ReadOnlySpan<byte> content)
    {
        var path = At(name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        try
        {
            using (var file = File.Create(path + Unfinished))
            {
                file.Write(content);
                file.Flush(flushToDisk: true);
            }
            // What was never read may be whole, and is not to be lost for the sake of what stands in for it.
            if (unread.TryRemove(path, out _) && File.Exists(path))
                File.Move(path, path + PutAside, overwrite: true);
            File.Move(path + Unfinished, path, overwrite: true);
        }
        catch
        {
            // On a full disk the part that was written would take the last room from all other files.
            File.Delete(path + Unfinished);
            throw;
        }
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

    /// <summary>Nothing without the file. One that can't be read, for instance another user's, counts as missing, too.</summary>
    T? Try<T>(Func<string, T> read, string path)
        where T : class
    {
        try
        {
            var content = read(path);
            unread.TryRemove(path, out _);
            return content;
        }
        catch (Exception e) when (e is FileNotFoundException or DirectoryNotFoundException)
        {
            return null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"{path} can't be read: {e.Message}");
            unread[path] = true;
            return null;
        }
    }

    /// <summary>Names may come from a server: none leads out of the folder.</summary>
    string At(string name)
    {
        var path = Path.GetFullPath(Path.Combine(root, name));
        return path.StartsWith(root + Path.DirectorySeparatorChar, StringComparison.Ordinal)
            ? path
            : throw new ArgumentException($"'{name}' leads out of its folder.");
    }
}
