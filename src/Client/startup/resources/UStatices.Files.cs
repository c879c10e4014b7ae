using System.Text;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Files in the game's folder on this device: downloads that lie in no cache, and old settings.</summary>
public static partial class UStatices
{
    public static bool IsLocalFileExist(string name) => Storage.Data.Exists(name);

    /// <summary>Creates or replaces it. Answers why that can't be done, or nothing.</summary>
    public static string? WriteLocalFile(string name, byte[] content) => Storage.Data.TryWrite(name, content);

    public static byte[]? ReadLocalFile(string name) => Storage.Data.Read(name);

    public static string? ReadLocalFileToString(string name) =>
        ReadLocalFile(name) is { } content ? Encoding.UTF8.GetString(content) : null;

    /// <summary>True when there was one.</summary>
    public static bool DeleteLocalFile(string name) => Storage.Data.Delete(name);
}
