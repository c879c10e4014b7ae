namespace Kestrin.Engine;

/// <summary>What the program keeps on the device: lasting data, and a cache that may be emptied at any time.</summary>
public static class Storage
{
    /// <summary>In memory until the program names a folder.</summary>
    public static IFiles Data { get; private set; } = new MemoryFiles();
    public static IFiles Cache { get; private set; } = new MemoryFiles();

    /// <summary>The folders, without a separator at the end; empty when nothing is kept on the disk.</summary>
    public static string DataFolder { get; private set; } = "";
    public static string CacheFolder { get; private set; } = "";

    /// <summary>Where a program of this name keeps its data unless the player says otherwise.</summary>
    public static string UserFolder(string program) =>
        Path.Combine(
            // A home that can't be used is told by the game once it writes there.
            Environment.GetFolderPath(
                Environment.SpecialFolder.LocalApplicationData,
                Environment.SpecialFolderOption.DoNotVerify
            ),
            program
        );

    /// <summary>Creates or replaces a file. Answers why that can't be done, or nothing.</summary>
    public static string? TryWrite(this IFiles files, string name, ReadOnlySpan<byte> content)
    {
        try
        {
            files.Write(name, content);
            return null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return e.Message;
        }
    }

    public static void Use(string folder)
    {
        var data = Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder));
        var cache = Path.Combine(data, "cache");
        Use(new DiskFiles(data), new DiskFiles(cache));
        DataFolder = data;
        CacheFolder = cache;
    }

    public static void Use(IFiles data, IFiles cache)
    {
        Data = data;
        Cache = cache;
        DataFolder = "";
        CacheFolder = "";
        Preferences.Forget();
        DownloadCache.Forget();
    }
}
