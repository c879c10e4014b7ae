using SkiaSharp;

namespace Kestrin.Engine;

/// <summary>
/// Font files by name, and the closest ones where the wanted ones are missing. The game's labels and the Studio's pictures both
/// ask here, the latter from many threads.
/// </summary>
public sealed class FontFiles(IEnumerable<string> folders)
{
    /// <summary>The fonts of this system.</summary>
    public static FontFiles Installed { get; } = new(SystemFolders());

    static readonly string[] serif = ["georgia", "DejaVuSerif", "LiberationSerif-Regular", "times"];
    static readonly string[] serifBold = ["georgiab", "Georgia Bold", "DejaVuSerif-Bold", "LiberationSerif-Bold", "timesbd"];
    static readonly string[] plain = ["segoeui", "Helvetica", "DejaVuSans", "LiberationSans-Regular", "arial"];
    static readonly string[] plainBold =
    [
        "segoeuib",
        "Arial Bold",
        "DejaVuSans-Bold",
        "LiberationSans-Bold",
        "arialbd",
        "Helvetica",
    ];

    /// <summary>For each font its file without extension, then what to take instead.</summary>
    static readonly Dictionary<string, string[]> known = new(StringComparer.OrdinalIgnoreCase)
    {
        ["Averia Serif GWF"] = ["AveriaSerifGWF-Regular", .. serif],
        ["Averia Serif GWF Bold"] = ["AveriaSerifGWF-Bold", .. serifBold],
        ["Lato"] = ["Lato-Regular", .. plain],
        ["Lato Bold"] = ["Lato-Bold", .. plainBold],
        ["Lato Black"] = ["Lato-Black", "Lato-Heavy", .. plainBold],
    };

    /// <summary>Asked in this order for characters that a font lacks: Hangul, Japanese, Chinese; then signs and Thai.</summary>
    static readonly string[] rest =
    [
        "malgun",
        "AppleSDGothicNeo",
        "YuGothR",
        "msyh",
        "msjh",
        "Hiragino Sans GB",
        "DejaVuSans",
        "Loma",
        "NotoSansThai-Regular",
        "leelawui",
        "Thonburi",
        "seguisym",
        "Apple Symbols",
    ];
    static readonly string[] restBold =
    [
        "malgunbd",
        "AppleSDGothicNeo",
        "YuGothB",
        "msyhbd",
        "msjhbd",
        "Hiragino Sans GB",
        "DejaVuSans-Bold",
        "Loma-Bold",
        "NotoSansThai-Bold",
        "leelauib",
        "Thonburi",
        "seguisym",
        "Apple Symbols",
    ];

    readonly Lazy<SortedDictionary<string, string>> files = new(() => Search(folders));
    readonly Dictionary<(string, int), FontFace?> faces = [];

    internal bool Exists(string font) =>
        known.ContainsKey(font) || files.Value.ContainsKey(font) || files.Value.ContainsKey(font.Replace(" ", ""));

    /// <summary>The faces of a font: its own first, then those that help out. Empty on a system without any font.</summary>
    internal IEnumerable<FontFace> Faces(string font)
    {
        var bold =
            font.EndsWith("Bold", StringComparison.OrdinalIgnoreCase)
            || font.EndsWith("Black", StringComparison.OrdinalIgnoreCase);
        var wanted = known.TryGetValue(font, out var named) ? named : [font, font.Replace(" ", ""), .. bold ? plainBold : plain];
        var own = wanted.Select(name => Open(name)).FirstOrDefault(face => face != null) ?? Holding('A');
        if (own != null)
            yield return own;
        // The collection holds Japanese first, Korean second; each has all of Hangul, kana and the Chinese signs.
        if (Open(bold ? "NotoSansCJK-Bold" : "NotoSansCJK-Regular", 1) is { } asian)
            yield return asian;
        foreach (var name in bold ? restBold : rest)
            if (Open(name) is { } face && face != own)
                yield return face;
    }

    /// <summary>The closest typeface that has all signs of the text, or else the font's closest at all.</summary>
    /// <exception cref="InvalidDataException">There is no font whatever.</exception>
    public SKTypeface Typeface(string font, string text = "")
    {
        lock (faces)
        {
            var face =
                Faces(font).FirstOrDefault(face => text.EnumerateRunes().All(sign => face.Glyph(sign.Value) != 0))
                ?? Faces(font).FirstOrDefault()
                ?? throw new InvalidDataException($"this system has no font that could stand in for {font}");
            return face.Typeface;
        }
    }

    /// <summary>The last resort for rare characters: any font of the system.</summary>
    internal FontFace? Holding(int character)
    {
        foreach (var name in files.Value.Keys)
            if (Open(name) is { } face && face.Glyph(character) != 0)
                return face;
        return null;
    }

    FontFace? Open(string name, int index = 0)
    {
        lock (faces)
        {
            if (faces.TryGetValue((name, index), out var face))
                return face;
            if (files.Value.TryGetValue(name, out var file) && SKTypeface.FromFile(file, index) is { } typeface)
                face = new FontFace(typeface);
            return faces[(name, index)] = face;
        }
    }

    static IEnumerable<string> SystemFolders()
    {
        yield return "/usr/share/fonts";
        yield return "/usr/local/share/fonts";
        yield return "/Library/Fonts";
        yield return "/System/Library/Fonts";
        yield return Path.Combine(AppContext.BaseDirectory, "fonts");
        yield return Environment.GetFolderPath(Environment.SpecialFolder.Fonts);
        yield return Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "fonts");
    }

    static SortedDictionary<string, string> Search(IEnumerable<string> folders)
    {
        var found = new SortedDictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        var options = new EnumerationOptions { RecurseSubdirectories = true, IgnoreInaccessible = true };
        foreach (var folder in folders.Where(Directory.Exists))
        foreach (var file in Directory.EnumerateFiles(folder, "*", options))
            if (Path.GetExtension(file).ToLowerInvariant() is ".ttf" or ".otf" or ".ttc")
                found.TryAdd(Path.GetFileNameWithoutExtension(file), file);
        if (found.Count == 0)
            Log.Error("This system has no fonts: texts stay empty");
        return found;
    }
}
