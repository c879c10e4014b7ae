using System.IO.Compression;
using System.Text;

namespace Kestrin.Engine;

/// <summary>
/// Many files of content in one. While a bundle is loaded its content is part of the <see cref="Resources"/>.
/// <para>
/// The file: "KSTB", version 1, number of files; for each its path, its length in the bundle and its length unpacked, which
/// are equal when it is stored as it is; then the contents in that order. What follows is not looked at.
/// </para>
/// </summary>
public sealed class Bundle : EngineObject, IResourceSource, IDisposable
{
    const int Version = 1;
    static readonly byte[] mark = "KSTB"u8.ToArray();
    static readonly List<Bundle> loaded = [];

    readonly record struct Place(long At, int Length, int FullLength);

    readonly Dictionary<string, Place> places = [];
    readonly ILookup<string, string> byName;
    readonly Stream stream;

    Bundle(Stream stream)
    {
        this.stream = stream;
        using var reader = new BinaryReader(stream, Encoding.UTF8, leaveOpen: true);
        if (!reader.ReadBytes(mark.Length).AsSpan().SequenceEqual(mark))
            throw new InvalidDataException("this is no bundle");
        if (reader.ReadByte() is var version and not Version)
            throw new InvalidDataException($"version {version} is unknown");
        var found = new List<(string Path, int Length, int FullLength)>();
        for (var count = reader.ReadInt32(); found.Count < count; )
            found.Add((reader.ReadString(), reader.ReadInt32(), reader.ReadInt32()));
        var at = stream.Position;
        foreach (var (path, length, fullLength) in found)
        {
            if (length < 0 || fullLength < length || at + length > stream.Length)
                throw new InvalidDataException("its sizes don't fit");
            if (!IsSound(path) || !places.TryAdd(path, new Place(at, length, fullLength)))
                throw new InvalidDataException($"'{path}' is no name for a file");
            at += length;
        }
        byName = places.Keys.ToLookup(path => Path.GetFileNameWithoutExtension(path), StringComparer.OrdinalIgnoreCase);
    }

    public IReadOnlyCollection<string> Paths => places.Keys;

    /// <summary>Nothing, and a line in the log, for damaged bytes. Zeros at the end do no harm.</summary>
    public static Bundle? Load(byte[] bytes, string name = "") => Load(new MemoryStream(bytes, writable: false), name);

    /// <summary>Keeps the stream open until it is unloaded.</summary>
    public static Bundle? Load(Stream stream, string name = "")
    {
        try
        {
            var bundle = new Bundle(stream) { Name = name };
            loaded.Add(bundle);
            Resources.Add(bundle);
            return bundle;
        }
        catch (Exception e) when (e is InvalidDataException or IOException or ArgumentException or FormatException)
        {
            Log.Error($"The bundle '{name}' can't be loaded: {e.Message}");
            stream.Dispose();
            return null;
        }
    }

    /// <summary>An asset by its path or its bare file name; letter case does not count.</summary>
    public T? Load<T>(string name)
        where T : class => (T?)Load(typeof(T), name);

    public object? Load(Type type, string name)
    {
        if (Destroyed)
            return null;
        foreach (
            var path in byName[Path.GetFileNameWithoutExtension(name)].Where(path => !name.Contains('/') || IsAt(path, name))
        )
            if (Resources.Load(type, new ResourceFile(this, path)) is { } asset)
                return asset;
        return null;
    }

    static bool IsAt(string path, string name) =>
        path.StartsWith(name, StringComparison.OrdinalIgnoreCase) && (path.Length == name.Length || path[name.Length] == '.');

    /// <summary>Done in the next frame, with the asset or nothing.</summary>
    public AssetLoad LoadAsync(Type type, string name)
    {
        var load = new AssetLoad();
        World.Post(() => load.Finish(Load(type, name)));
        return load;
    }

    /// <param name="withObjects">Destroys what was loaded from it, too; otherwise that lives on.</param>
    public void Unload(bool withObjects)
    {
        if (!loaded.Remove(this))
            return;
        Resources.Remove(this, withObjects);
        Dispose();
    }

    public void Dispose()
    {
        Destroyed = true;
        lock (stream)
            stream.Dispose();
    }

    public byte[] Read(string path)
    {
        var place = places[path];
        var content = new byte[place.Length];
        lock (stream)
        {
            stream.Position = place.At;
            stream.ReadExactly(content);
        }
        if (place.Length == place.FullLength)
            return content;
        using var packed = new DeflateStream(new MemoryStream(content), CompressionMode.Decompress);
        // Nothing can be packed more tightly than this, so a wrong length in a damaged file costs little memory.
        if (place.FullLength / 1100 <= place.Length)
        {
            var unpacked = new byte[place.FullLength];
            if (
                packed.ReadAtLeast(unpacked, unpacked.Length, throwOnEndOfStream: false) == unpacked.Length
                && packed.ReadByte() < 0
            )
                return unpacked;
        }
        throw new InvalidDataException($"{Describe(path)} is damaged");
    }

    public string Describe(string path) => $"{Name}/{path}";

    /// <summary>Writes a bundle; the same files give the same bytes.</summary>
    public static void Write(Stream to, IEnumerable<(string Path, byte[] Content)> files)
    {
        var packed = files
            .OrderBy(file => file.Path, StringComparer.Ordinal)
            .Select(file => (file.Path, Content: Pack(file.Content), FullLength: file.Content.Length))
            .ToArray();
        using var writer = new BinaryWriter(to, Encoding.UTF8, leaveOpen: true);
        writer.Write(mark);
        writer.Write((byte)Version);
        writer.Write(packed.Length);
        foreach (var (path, content, fullLength) in packed)
        {
            if (!IsSound(path))
                throw new ArgumentException($"'{path}' is no name for a file in a bundle");
            writer.Write(path);
            writer.Write(content.Length);
            writer.Write(fullLength);
        }
        foreach (var file in packed)
            writer.Write(file.Content);
    }

    public static byte[] Write(IEnumerable<(string Path, byte[] Content)> files)
    {
        var stream = new MemoryStream();
        Write(stream, files);
        return stream.ToArray();
    }

    internal static void Reset()
    {
        foreach (var bundle in loaded.ToArray())
            bundle.Unload(withObjects: false);
    }

    /// <summary>Pictures and sounds are packed already and stay as they are.</summary>
    static byte[] Pack(byte[] content)
    {
        var packed = new MemoryStream();
        using (var packer = new DeflateStream(packed, CompressionLevel.Optimal, leaveOpen: true))
            packer.Write(content);
        return packed.Length < content.Length * 0.9 ? packed.ToArray() : content;
    }

    static bool IsSound(string path) =>
        path != "" && !path.Contains('\\') && !path.Contains(':') && path.Split('/').All(part => part is not ("" or "." or ".."));
}

/// <summary>An asset on its way.</summary>
public sealed class AssetLoad : Operation
{
    public object? Asset { get; private set; }

    internal void Finish(object? asset)
    {
        Asset = asset;
        Finish();
    }
}
