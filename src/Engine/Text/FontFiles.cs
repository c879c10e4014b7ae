using SkiaSharp;

namespace Kestrin.Engine;

/// <summary>The font files of this system by name, and the closest ones where the wanted ones are missing.</summary>
static class FontFiles
{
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

    static readonly Lazy<Dictionary<string, string>> files = new(Search);
    static readonly Dictionary<(string, int), FontFace?> faces = [];

    internal static bool Exists(string font) =>
        known.ContainsKey(font) || files.Value.ContainsKey(font) || files.Value.ContainsKey(font.Replace(" ", ""));

    /// <summary>The faces of a font: its own first, then those that help out. Empty on a system without any font.</summary>
    internal static IEnumerable<FontFace> Faces(string font)
    {
        var bold =
            font.EndsWith("Bold", StringComparison.OrdinalIgnoreCase)
            || font.EndsWith("Black", StringComparison.OrdinalIgnoreCase);
        var wanted = known.TryGetValue(font, out var named) ? named : [font, font.Replace(" ", ""), .. bold ? plainBold : plain];
        var own = wanted.Select(name => Open(name)).FirstOrDefault(face => face != null);
        if (own != null)
            yield return own;
        // The collection holds Japanese first, Korean second; each has all of Hangul, kana and the Chinese signs.
        if (Open(bold ? "NotoSansCJK-Bold" : "NotoSansCJK-Regular", 1) is { } asian)
            yield return asian;
        foreach (var name in bold ? restBold : rest)
            if (Open(name) is { } face && face != own)
                yield return face;
    }

    /// <summary>The last resort for rare characters: any font of the system.</summary>
    internal static FontFace? Holding(int character)
    {
        foreach (var name in files.Value.Keys)
            if (Open(name) is { } face && face.Glyph(character) != 0)
                return face;
        return null;
    }

    static FontFace? Open(string name, int index = 0)
    {
        if (faces.TryGetValue((name, index), out var face))
            return face;
        if (files.Value.TryGetValue(name, out var file) && SKTypeface.FromFile(file, index) is { } typeface)
            face = new FontFace(typeface);
        return faces[(name, index)] = face;
    }

    static IEnumerable<string> Folders()
    {
        yield return "/usr/share/fonts";
        yield return "/usr/local/share/fonts";
        yield return "/Library/Fonts";
        yield return "/System/Library/Fonts";
        yield return Environment.GetFolderPath(Environment.SpecialFolder.Fonts);
        yield return Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "fonts");
    }

    static Dictionary<string, string> Search()
    {
        var found = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        var options = new EnumerationOptions { RecurseSubdirectories = true, IgnoreInaccessible = true };
        foreach (var folder in Folders().Where(Directory.Exists))
        foreach (var file in Directory.EnumerateFiles(folder, "*", options))
            if (Path.GetExtension(file).ToLowerInvariant() is ".ttf" or ".otf" or ".ttc")
                found.TryAdd(Path.GetFileNameWithoutExtension(file), file);
        if (found.Count == 0)
            Log.Error("This system has no fonts: texts stay empty");
        return found;
    }
}
