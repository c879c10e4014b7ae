using SkiaSharp;
using Svg.Skia.TypefaceProviders;

namespace Kestrin.Studio.Pictures;

/// <summary>The game's two fonts from the system's font folders; the SVG renderer finds none by itself.</summary>
sealed class Fonts : ITypefaceProvider
{
    public static readonly Fonts Provider = new();

    private static readonly string[] Folders =
    [
        "/usr/share/fonts", "/Library/Fonts", Environment.GetFolderPath(Environment.SpecialFolder.Fonts),
        Path.Combine(AppContext.BaseDirectory, "fonts"),
    ];

    private readonly Lazy<Dictionary<string, string>> files = new(() =>
    {
        var found = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        foreach (string folder in Folders.Where(Directory.Exists))
            foreach (string file in Directory.EnumerateFiles(folder, "*.?tf", SearchOption.AllDirectories))
                found.TryAdd(Path.GetFileNameWithoutExtension(file), file);
        return found;
    });
    private readonly Dictionary<string, SKTypeface?> typefaces = [];

    public SKTypeface? FromFamilyName(string fontFamily, SKFontStyleWeight fontWeight, SKFontStyleWidth fontWidth, SKFontStyleSlant fontStyle)
    {
        bool bold = fontWeight >= SKFontStyleWeight.SemiBold;
        string file = fontFamily.Contains("Averia") ? $"AveriaSerifGWF-{(bold ? "Bold" : "Regular")}"
            : fontWeight >= SKFontStyleWeight.ExtraBold ? "Lato-Black" : $"Lato-{(bold ? "Bold" : "Regular")}";
        lock (typefaces)
        {
            if (!typefaces.TryGetValue(file, out SKTypeface? typeface))
                typefaces[file] = typeface = files.Value.TryGetValue(file, out string? path) ? SKTypeface.FromFile(path) : null;
            return typeface;
        }
    }
}
