/*
 * Keeps texts as UTF-8 bytes by path, where a path given twice keeps its last text.
 */
using System.Text;
using Kestrin.Engine;

namespace Kestrin.Tests;

/// <summary>Files of content that a test writes.</summary>
public sealed class MemorySource : IResourceSource
{
    readonly Dictionary<string, byte[]> files = [];

    public MemorySource(params (string Path, string Text)[] files)
    {
        foreach (var (path, text) in files)
            this.files[path] = Encoding.UTF8.GetBytes(text);
    }

    public IReadOnlyCollection<string> Paths => files.Keys;

    /// <summary>
    /// Hands out the stored array itself. An unknown path throws.
    /// </summary>
    public byte[] Read(string path) => files[path];
}
