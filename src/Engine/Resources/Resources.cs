using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using System.Xml;
using System.Xml.Linq;

namespace Kestrin.Engine;

/// <summary>
/// Content by path and type. Paths have no extension and letter case does not count. What is empty, "None", unknown or of
/// another type gives nothing. Sources may be added at any time; the one added last is asked first.
/// </summary>
public static class Resources
{
    /// <summary>A source's files by path and by bare name, both without extension.</summary>
    sealed class Entry(IResourceSource source)
    {
        public readonly IResourceSource Source = source;
        public readonly ILookup<string, string> ByPath = source.Paths.ToLookup(Stem, StringComparer.OrdinalIgnoreCase);
        public readonly ILookup<string, string> ByName = source.Paths.ToLookup(
            path => Path.GetFileNameWithoutExtension(path),
            StringComparer.OrdinalIgnoreCase
        );
    }

    static readonly Dictionary<(Type Type, string Extension), Func<ResourceFile, object?>> readers = [];
    static readonly Dictionary<Type, Func<string, object?>> makers = [];
    static readonly Dictionary<(Type, string), object?> loaded = [];
    static readonly Dictionary<(Type, ResourceFile File), object?> loadedFiles = [];

    /// <summary>Given back, but possibly still in use: the next load gets the same thing as long as it exists.</summary>
    static readonly Dictionary<(Type, ResourceFile File), WeakReference> givenBack = [];
    static readonly Dictionary<Hash128, WeakReference<Picture>> pictures = [];
    static readonly ConcurrentDictionary<Hash128, Picture> prepared = [];
    static Entry[] entries = [];

    /// <summary>
    /// Called for a path that no source has: it may add a source, and then returns true. Files that lie ready on the device thus
    /// need no preparation, only time.
    /// </summary>
    public static Func<string, bool>? Seeks { get; set; }

    static Resources()
    {
        foreach (var extension in (string[])[".txt", ".csv", ".json", ".xml", ".bytes", ".xm", ".asset"])
            Reads(extension, file => new TextAsset(file.Bytes()));
        Reads(".bytes", ReadPicture);
        foreach (var extension in (string[])[".png", ".jpg", ".jpeg"])
            Reads(extension, file => ReadPicture(file) ?? throw new FormatException("the picture is damaged"));
        Reads(BundleManifest.Extension, file => BundleManifest.Read(file.Text()));
        Reads(".ogg", file => new AudioClip(file.Bytes()) { Takes = FurtherTakes(file) });
        Reads(".glb", ModelFile.Read);
        Reads(".xml", file => MaterialFile.Read(XElement.Parse(file.Text())));
        Reads(".xml", file => ClipFile.Read(XElement.Parse(file.Text())));
        Reads(
            ".xml",
            file =>
                SceneFile.Read(file) is { Root.Name.LocalName: "template" } template
                    ? template.BuildTemplate(SceneFile.LogMistake)
                    : null
        );
        Reads(".txt", Atlas.Read);
        Reads(".txt", file => Load<SceneObject>(Stem(file.Path))?.Get<Atlas>());
        Makes(DynamicFont.Find);
    }

    /// <summary>Says how to get a <typeparamref name="T"/> that no file stands for, by its name.</summary>
    public static void Makes<T>(Func<string, T?> make)
        where T : class => makers[typeof(T)] = make;

    /// <summary>Says how files with this extension become a <typeparamref name="T"/>. Called once, when the program starts.</summary>
    public static void Reads<T>(string extension, Func<ResourceFile, T?> read)
        where T : class => readers[(typeof(T), extension)] = read;

    public static void Add(IResourceSource source)
    {
        Remove(source);
        entries = [new Entry(source), .. entries];
        // What was missing may be there now.
        foreach (var (key, value) in loaded.ToArray())
            if (value == null)
                loaded.Remove(key);
    }

    /// <param name="withObjects">Destroys what was loaded from it, too; otherwise that lives on.</param>
    public static void Remove(IResourceSource source, bool withObjects = false)
    {
        if (!Array.Exists(entries, entry => entry.Source == source))
            return;
        entries = entries.Where(entry => entry.Source != source).ToArray();
        foreach (var key in givenBack.Keys.Where(key => key.File.Source == source).ToArray())
            TakeBack(key);
        foreach (var (key, value) in loadedFiles.ToArray())
        {
            if (key.File.Source != source)
                continue;
            loadedFiles.Remove(key);
            foreach (var (path, _) in loaded.Where(pair => pair.Value == value).ToArray())
                loaded.Remove(path);
            if (withObjects && !(value is Picture && loadedFiles.ContainsValue(value)))
                World.DestroyNow(value as EngineObject);
        }
    }

    public static T? Load<T>(string? path)
        where T : class => (T?)Load(typeof(T), path);

    public static object? Load(Type type, string? path)
    {
        if (string.IsNullOrEmpty(path) || path == "None")
            return null;
        path = path.Replace('\\', '/').Trim('/');
        var key = (type, path.ToLowerInvariant());
        if (loaded.TryGetValue(key, out var known) && known is not EngineObject { Destroyed: true })
            return known;
        var found = First();
        if (found == null && Seeks?.Invoke(key.Item2) == true)
            found = First();
        return loaded[key] = found ?? makers.GetValueOrDefault(type)?.Invoke(path);

        object? First() => Files(path).Select(file => Load(type, file)).FirstOrDefault(asset => asset != null);
    }

    /// <summary>It has been loaded by this path and not been given back.</summary>
    public static bool Holds(Type type, string path) =>
        loaded.GetValueOrDefault((type, path.ToLowerInvariant())) is { } asset && asset is not EngineObject { Destroyed: true };

    /// <summary>Exactly this file; nothing when it holds no such thing.</summary>
    public static object? Load(Type type, ResourceFile file)
    {
        if (!readers.TryGetValue((type, file.Extension), out var read))
            return null;
        TakeBack((type, file));
        if (loadedFiles.TryGetValue((type, file), out var known) && known is not EngineObject { Destroyed: true })
            return known;
        object? result = null;
        try
        {
            result = read(file);
            if (result is EngineObject { Name: "" } named)
                named.Name = file.Name;
        }
        catch (Exception e) when (e is FormatException or XmlException or InvalidDataException or EndOfStreamException)
        {
            Log.Error($"{file}: {e.Message}");
        }
        catch (Exception e)
        {
            Log.Error($"{file}", e);
        }
        return loadedFiles[(type, file)] = result;
    }

    /// <summary>All files with this path, whatever their extension, newest source first. May be asked from any thread.</summary>
    public static IEnumerable<ResourceFile> Files(string path) =>
        entries.SelectMany(entry => entry.ByPath[path].Select(file => new ResourceFile(entry.Source, file)));

    public static IEnumerable<ResourceFile> FilesNamed(string name) =>
        entries.SelectMany(entry => entry.ByName[name].Select(file => new ResourceFile(entry.Source, file)));

    /// <summary>All files below a folder.</summary>
    public static IEnumerable<ResourceFile> FilesBelow(string folder) =>
        from entry in entries
        from path in entry.Source.Paths
        where path.StartsWith(folder, StringComparison.OrdinalIgnoreCase)
        select new ResourceFile(entry.Source, path);

    /// <summary>Forgets what was loaded, so that the next <see cref="Load"/> reads again; what is in use stays as it is.</summary>
    public static void Release()
    {
        loaded.Clear();
        loadedFiles.Clear();
        givenBack.Clear();
    }

    /// <summary>Stops holding one thing: its memory becomes free once nothing else refers to it.</summary>
    public static void GiveBack(Type type, string path)
    {
        loaded.Remove((type, path.ToLowerInvariant()));
        foreach (var file in Files(path))
            if (loadedFiles.Remove((type, file), out var value) && value != null)
                givenBack[(type, file)] = new(value);
    }

    /// <summary>As <see cref="GiveBack"/>, for all that was loaded.</summary>
    // Never inlined, so that no variable of the caller's keeps a thing alive.
    [MethodImpl(MethodImplOptions.NoInlining)]
    public static void GiveAllBack()
    {
        foreach (var (key, value) in loadedFiles)
            if (value != null)
                givenBack[key] = new(value);
        loaded.Clear();
        loadedFiles.Clear();
    }

    static void TakeBack((Type, ResourceFile) key)
    {
        if (givenBack.Remove(key, out var weak) && weak.Target is { } alive)
            loadedFiles.TryAdd(key, alive);
    }

    /// <summary>
    /// Gives back the memory of everything loaded that nothing refers to any more. Done in the next frame; for loading screens, as
    /// it stops the game for some hundredths of a second.
    /// </summary>
    public static Operation ReleaseUnused()
    {
        var done = new Operation();
        World.Post(() =>
        {
            GiveAllBack();
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: true);
            foreach (var key in givenBack.Keys.ToArray())
                TakeBack(key);
            done.Finish();
        });
        return done;
    }

    internal static void Reset()
    {
        entries = [];
        Seeks = null;
        Release();
    }

    /// <summary>Decodes a picture file in the background for the first who loads it. May be called from any thread.</summary>
    public static void Prepare(byte[] file)
    {
        if (Picture.Keep(file) is not { } picture)
            return;
        picture.Prepare();
        prepared[Hash128.Of(file)] = picture;
    }

    /// <summary>What the game is installed with comes again in its downloads: equal pictures are decoded, and kept, once.</summary>
    static Picture? ReadPicture(ResourceFile file)
    {
        var bytes = file.Bytes();
        var hash = Hash128.Of(bytes);
        if (pictures.TryGetValue(hash, out var known) && known.TryGetTarget(out var same) && !same.Destroyed)
            return same;
        if ((prepared.TryRemove(hash, out var ready) ? ready : Picture.Keep(bytes)) is not { } picture)
            return null;
        pictures[hash] = new(picture);
        return picture;
    }

    /// <summary>Pictures of screens that are loaded but hidden keep only their files; they are decoded anew when first drawn.</summary>
    internal static void ForgetPixels()
    {
        foreach (var known in pictures.Values)
            if (known.TryGetTarget(out var picture))
                picture.ForgetPixels();
    }

    /// <summary>Beside "coins" lie "coins-2" and "coins-3".</summary>
    static AudioClip[] FurtherTakes(ResourceFile first)
    {
        var takes = new List<AudioClip>();
        while (
            Files($"{Stem(first.Path)}-{takes.Count + 2}").FirstOrDefault() is { } file
            && Load(typeof(AudioClip), file) is AudioClip take
        )
            takes.Add(take);
        return [.. takes];
    }

    static string Stem(string path) => path[..^Path.GetExtension(path).Length];
}
