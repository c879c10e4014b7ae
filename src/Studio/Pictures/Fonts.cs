using Kestrin.Engine;
using SkiaSharp;
using Svg.Skia.TypefaceProviders;

namespace Kestrin.Studio.Pictures;

/// <summary>Gives the SVG renderer the fonts that the game's labels use; it finds none by itself.</summary>
sealed class Fonts(FontFiles files) : ITypefaceProvider
{
    public static readonly Fonts Provider = new(FontFiles.Installed);

    /// <summary>For texts of any language: the serif font, or one that has the text's signs.</summary>
    public SKTypeface Writing(string text) => files.Typeface("Averia Serif GWF Bold", text);

    public SKTypeface FromFamilyName(
        string fontFamily,
        SKFontStyleWeight fontWeight,
        SKFontStyleWidth fontWidth,
        SKFontStyleSlant fontStyle
    )
    {
        var weight = fontWeight >= SKFontStyleWeight.SemiBold ? " Bold" : "";
        if (fontFamily.Contains("Averia"))
            return files.Typeface($"Averia Serif GWF{weight}");
        return files.Typeface(fontWeight >= SKFontStyleWeight.ExtraBold ? "Lato Black" : $"Lato{weight}");
    }
}
