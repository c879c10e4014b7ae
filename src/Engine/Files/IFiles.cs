using System.Collections.Concurrent;

namespace Kestrin.Engine;

/// <summary>
/// Small files that the program keeps, by name; '/' stands between folders. Writing replaces a file as a whole: after a crash
/// it holds the old content or the new.
/// </summary>
public interface IFiles
{
    byte[]? Read(string name);

    /// <summary>For files that are read in parts.</summary>
    Stream? Open(string name);
    void Write(string name, ReadOnlySpan<byte> content);
    bool Delete(string name);
    bool Exists(string name);
    IEnumerable<string> Names { get; }
    long SizeOf(string name);
}

/// <summary>For tests and tools: nothing reaches the disk.</summary>
public sealed class MemoryFiles : IFiles
{
    readonly ConcurrentDictionary<string, byte[]> files = [];

    public IEnumerable<string> Names => files.Keys.ToArray();

    /// <summary>How often something was written.</summary>
    public int Writes { get; private set; }

    public byte[]? Read(string name) => files.TryGetValue(name, out var content) ? content.ToArray() : null;

    public Stream? Open(string name) =>
        files.TryGetValue(name, out var content) ? new MemoryStream(content, writable: false) : null;

    public void Write(string name, ReadOnlySpan<byte> content)
    {
        files[name] = content.ToArray();
        Writes++;
    }

    public bool Delete(string name) => files.TryRemove(name, out _);

    public bool Exists(string name) => files.ContainsKey(name);

    public long SizeOf(string name) => files.TryGetValue(name, out var content) ? content.Length : 0;
}
