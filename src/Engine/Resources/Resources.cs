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
        public readonly ILookup<string, string> ByName =
            source.Paths.ToLookup(path => Path.GetFileNameWithoutExtension(path), StringComparer.OrdinalIgnoreCase);
    }

    static readonly Dictionary<(Type Type, string Extension), Func<ResourceFile, object?>> readers = [];
    static readonly Dictionary<(Type, string), object?> loaded = [];
    static Entry[] entries = [];

    static Resources()
    {
        foreach (var extension in (string[])[".txt", ".csv", ".json", ".xml", ".bytes", ".xm", ".asset"])
            Reads(extension, file => new TextAsset(file.Bytes()));
        foreach (var extension in (string[])[".png", ".jpg", ".jpeg"]) Reads(extension, file => Picture.Decode(file.Bytes()));
        Reads(".xml", file => SceneFile.Read(file) is { Root.Name.LocalName: "template" } template ? template.BuildTemplate(SceneFile.LogMistake) : null);
    }

    /// <summary>Says how files with this extension become a <typeparamref name="T"/>. Called once, when the program starts.</summary>
    public static void Reads<T>(string extension, Func<ResourceFile, T?> read) where T : class => readers[(typeof(T), extension)] = read;

    public static void Add(IResourceSource source)
    {
        Remove(source);
        entries = [new Entry(source), .. entries];
        // What was missing may be there now.
        foreach (var (key, value) in loaded.ToArray())
            if (value == null) loaded.Remove(key);
    }

    public static void Remove(IResourceSource source) => entries = entries.Where(entry => entry.Source != source).ToArray();

    public static T? Load<T>(string? path) where T : class => (T?)Load(typeof(T), path);

    public static object? Load(Type type, string? path)
    {
        if (string.IsNullOrEmpty(path) || path == "None") return null;
        path = path.Replace('\\', '/').Trim('/');
        var key = (type, path.ToLowerInvariant());
        if (loaded.TryGetValue(key, out var known) && known is not EngineObject { Destroyed: true }) return known;
        return loaded[key] = Read(type, Files(path));
    }

    /// <summary>By bare file name, wherever it lies; of several the first in the newest source.</summary>
    public static T? LoadNamed<T>(string name) where T : class
    {
        var file = FilesNamed(name).FirstOrDefault(file => readers.ContainsKey((typeof(T), file.Extension)));
        return file == null ? null : Load<T>(Stem(file.Path));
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
    public static void Release(string? path = null)
    {
        if (path == null) loaded.Clear();
        else
            foreach (var key in loaded.Keys.Where(key => key.Item2.Equals(path, StringComparison.OrdinalIgnoreCase)).ToArray())
                loaded.Remove(key);
    }

    internal static void Reset()
    {
        entries = [];
        loaded.Clear();
    }

    static object? Read(Type type, IEnumerable<ResourceFile> files)
    {
        foreach (var file in files)
        {
            if (!readers.TryGetValue((type, file.Extension), out var read)) continue;
            try
            {
                var result = read(file);
                if (result is EngineObject { Name: "" } named) named.Name = file.Name;
                if (result == null) Log.Error($"{file} can't be read as {type.Name}");
                return result;
            }
            catch (Exception e)
            {
                Log.Error($"{file}", e);
                return null;
            }
        }
        return null;
    }

    static string Stem(string path) => path[..^Path.GetExtension(path).Length];
}
