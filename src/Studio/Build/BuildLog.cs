using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text.Json;

namespace Kestrin.Studio;

/// <summary>What the last build made: kept in the output folder, so that the next build can leave alone what still holds.</summary>
sealed class BuildLog
{
    const string FileName = ".build.json";

    public sealed record Output(long Size, long Written, string Hash);

    public sealed record Entry(string Key, Dictionary<string, Output> Outputs);

    public ConcurrentDictionary<string, Entry> Steps { get; init; } = [];

    public static BuildLog Load(string folder)
    {
        try
        {
            return JsonSerializer.Deserialize<BuildLog>(File.ReadAllBytes(Path.Combine(folder, FileName))) ?? new();
        }
        catch (Exception e) when (e is IOException or JsonException)
        {
            return new(); // the first build, or one that was cut short: build everything
        }
    }

    public void Save(string folder)
    {
        var file = Path.Combine(folder, FileName);
        File.WriteAllBytes(file + "~", JsonSerializer.SerializeToUtf8Bytes(this));
        File.Move(file + "~", file, overwrite: true);
    }

    public static Output Describe(string file)
    {
        var info = new FileInfo(file);
        return new(info.Length, info.LastWriteTimeUtc.Ticks, HashOf(file));
    }

    /// <summary>Whether the file is still the one that was written, without reading it.</summary>
    public static bool IsUnchanged(string file, Output output)
    {
        var info = new FileInfo(file);
        return info.Exists && info.Length == output.Size && info.LastWriteTimeUtc.Ticks == output.Written;
    }

    public static string HashOf(string file)
    {
        using var stream = File.OpenRead(file);
        return Convert.ToHexString(SHA256.HashData(stream));
    }
}
