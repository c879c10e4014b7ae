using SkiaSharp;
using Svg.Skia.TypefaceProviders;

namespace Kestrin.Studio.Pictures;

/// <summary>The game's two fonts from the system's font folders; the SVG renderer finds none by itself.</summary>
sealed class Fonts : ITypefaceProvider
{
    public static readonly Fonts Provider = new();

    private static readonly string[] Folders =
    [
        "/usr/share/fonts",
        "/Library/Fonts",
        Environment.GetFolderPath(Environment.SpecialFolder.Fonts),
        Path.Combine(AppContext.BaseDirectory, "fonts"),
    ];

    private readonly Lazy<Dictionary<string, string>> files = new(() =>
    {
        var found = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        foreach (string folder in Folders.Where(Directory.Exists))
        foreach (string file in Directory.EnumerateFiles(folder, "*.?t?", SearchOption.AllDirectories))
            found.TryAdd(Path.GetFileNameWithoutExtension(file), file);
        return found;
    });
    private readonly Dictionary<string, SKTypeface?> typefaces = [];

    /// <summary>For texts of any language: the serif font, or one that has Hangul and the Chinese signs.</summary>
    public SKTypeface? Writing(string text)
    {
        SKTypeface? serif = FromFamilyName("Averia", SKFontStyleWeight.Bold, SKFontStyleWidth.Normal, SKFontStyleSlant.Upright);
        if (serif == null)
            return null;
        using (var font = new SKFont(serif))
            if (font.ContainsGlyphs(text))
                return serif;
        lock (typefaces)
        {
            const string asian = "NotoSansCJK-Bold";
            if (!typefaces.TryGetValue(asian, out SKTypeface? typeface))
                typefaces[asian] = typeface = files.Value.TryGetValue(asian, out string? path)
                    ? SKTypeface.FromFile(path, 1)
                    : serif;
            return typeface;
        }
    }

    public SKTypeface? FromFamilyName(
        string fontFamily,
        SKFontStyleWeight fontWeight,
        SKFontStyleWidth fontWidth,
        SKFontStyleSlant fontStyle
    )
    {
        bool bold = fontWeight >= SKFontStyleWeight.SemiBold;
        string file =
            fontFamily.Contains("Averia") ? $"AveriaSerifGWF-{(bold ? "Bold" : "Regular")}"
            : fontWeight >= SKFontStyleWeight.ExtraBold ? "Lato-Black"
            : $"Lato-{(bold ? "Bold" : "Regular")}";
        lock (typefaces)
        {
            if (!typefaces.TryGetValue(file, out SKTypeface? typeface))
                typefaces[file] = typeface = files.Value.TryGetValue(file, out string? path) ? SKTypeface.FromFile(path) : null;
            return typeface;
        }
    }
}
