using SkiaSharp;

namespace Kestrin.Engine;

/// <summary>One opened font file. Measures hold for every size and do not depend on the window.</summary>
sealed class FontFace
{
    const int Em = 1024;
    static int numbers;

    readonly SKFont measured;
    readonly Dictionary<ushort, float> advances = [];

    internal SKTypeface Typeface { get; }

    internal int Number { get; } = ++numbers;

    /// <summary>
    /// Above and below the baseline, both positive, in shares of the size; together the height of a line. Capitals and digits
    /// stand exactly in its middle: that is what the eye centres by.
    /// </summary>
    internal float Ascent { get; }
    internal float Descent { get; }

    internal FontFace(SKTypeface typeface)
    {
        Typeface = typeface;
        measured = new SKFont(typeface, Em)
        {
            LinearMetrics = true,
            Hinting = SKFontHinting.None,
            Subpixel = true,
        };
        var metrics = measured.Metrics;
        var line = metrics.Descent - metrics.Ascent + metrics.Leading;
        Ascent = (line + metrics.CapHeight) / 2 / Em;
        Descent = line / Em - Ascent;
    }

    /// <summary>0 when it lacks the character.</summary>
    internal ushort Glyph(int character) => measured.GetGlyph(character);

    internal float Advance(ushort glyph)
    {
        if (advances.TryGetValue(glyph, out var known))
            return known;
        return advances[glyph] = measured.GetGlyphWidths([glyph])[0] / Em;
    }

    /// <summary>The outline at a size in pixels, fitted to the pixel rows there; nothing for blanks.</summary>
    internal SKPath? Outline(ushort glyph, float pixels)
    {
        using var font = new SKFont(Typeface, pixels) { Hinting = SKFontHinting.Slight, Subpixel = true };
        return font.GetGlyphPath(glyph);
    }
}
