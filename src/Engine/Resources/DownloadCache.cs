using System.Text;

namespace Kestrin.Engine;

/// <summary>
/// Downloaded content, known by the last part of its address and its hash: the folders before it change with every version of
/// the game. When it grows beyond its limit, what was not used for the longest time leaves first.
/// </summary>
public static class DownloadCache
{
    const string Folder = "downloads/",
        UsesFile = "downloads.txt";

    static List<string>? uses;
    static long limit = 4L << 30;
    static bool changed;

    /// <summary>It may be used. Nothing has to be prepared here, so it always is.</summary>
    public static bool IsReady => true;

    /// <summary>In bytes.</summary>
    public static long Limit
    {
        get => limit;
        set
        {
            limit = Math.Max(0, value);
            Shrink();
        }
    }

    public static long Size => Storage.Cache.Names.Where(IsOurs).Sum(Storage.Cache.SizeOf);

    public static bool Holds(string address, Hash128 hash) => Storage.Cache.Exists(KeyOf(address, hash));

    public static void MarkUsed(string address, Hash128 hash)
    {
        var key = KeyOf(address, hash);
        if (!Storage.Cache.Exists(key))
            return;
        if (Uses.Count > 0 && Uses[^1] == key)
            return;
        Uses.Remove(key);
        Uses.Add(key);
        changed = true;
    }

    public static void Clear()
    {
        foreach (var name in Storage.Cache.Names.Where(IsOurs))
            Storage.Cache.Delete(name);
        Uses.Clear();
        changed = true;
    }

    /// <summary>For content that is read in parts, after <see cref="HoldsSound"/>.</summary>
    public static Stream? Open(string address, Hash128 hash) => Storage.Cache.Open(KeyOf(address, hash));

    internal static byte[]? Read(string address, Hash128 hash) => Storage.Cache.Read(KeyOf(address, hash));

    /// <summary>It is there and unchanged; what has changed since it was kept is dropped. Any thread may ask.</summary>
    public static bool HoldsSound(string address, Hash128 hash)
    {
        var key = KeyOf(address, hash);
        using (var kept = Storage.Cache.Open(key))
        {
            if (kept == null)
                return false;
            if (hash == default || IsSound(kept, hash))
                return true;
        }
        Log.Warn($"{LastSegment(address)} is damaged and will be fetched again");
        Storage.Cache.Delete(key);
        return false;
    }

    /// <summary>What the disk can't read any more is no better than what it has altered.</summary>
    static bool IsSound(Stream content, Hash128 hash)
    {
        try
        {
            return Hash128.Of(content) == hash;
        }
        catch (IOException)
        {
            return false;
        }
    }

    public static void Keep(string address, Hash128 hash, byte[] content)
    {
        Write(address, hash, content);
        MarkUsed(address, hash);
    }

    /// <summary>For any thread; the main one says afterwards that it was used.</summary>
    /// <exception cref="IOException">There is no room.</exception>
    internal static void Write(string address, Hash128 hash, byte[] content) =>
        Storage.Cache.Write(KeyOf(address, hash), content);

    /// <summary>"a.bundle" of "https://server/version_2/a.bundle?5".</summary>
    internal static string LastSegment(string address)
    {
        var end = address.IndexOfAny(['?', '#']);
        if (end >= 0)
            address = address[..end];
        return address[(address.LastIndexOfAny(['/', '\\']) + 1)..];
    }

    /// <summary>Writes down in which order things were used, at most once a frame.</summary>
    internal static void Step()
    {
        if (!changed)
            return;
        Shrink();
        changed = false;
        if (Storage.Cache.TryWrite(UsesFile, Encoding.UTF8.GetBytes(string.Join('\n', Uses))) is { } error)
            Log.Warn($"{UsesFile}: {error}");
    }

    internal static void Forget()
    {
        uses = null;
        changed = false;
    }

    static List<string> Uses =>
        uses ??= Storage.Cache.Read(UsesFile) is { } text
            ? [.. Encoding.UTF8.GetString(text).Split('\n', StringSplitOptions.RemoveEmptyEntries)]
            : [];

    static bool IsOurs(string name) => name.StartsWith(Folder, StringComparison.Ordinal);

    static string KeyOf(string address, Hash128 hash) => $"{Folder}{hash}-{Uri.EscapeDataString(LastSegment(address))}";

    static void Shrink()
    {
        var size = Size;
        if (size <= limit)
            return;
        foreach (var name in Storage.Cache.Names.Where(IsOurs).OrderBy(name => Uses.IndexOf(name)).ToArray())
        {
            size -= Storage.Cache.SizeOf(name);
            Storage.Cache.Delete(name);
            Uses.Remove(name);
            changed = true;
            if (size <= limit)
                return;
        }
    }
}
