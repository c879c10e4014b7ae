using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Kestrin.Engine;

/// <summary>
/// Where a drawn glyph lies on the sheet (left, top, right, bottom, from 0 to 1), and around its origin in pixels, y up (left,
/// bottom, right, top).
/// </summary>
readonly record struct SheetGlyph(Vector4 Uv, Vector4 Place);

/// <summary>
/// One picture with all glyphs that labels show at present, drawn when they are first needed, in the window's own pixels.
/// When it is full it grows or begins anew without the texts that are gone; <see cref="Version"/> then tells labels to fill
/// themselves again.
/// </summary>
static class GlyphSheet
{
    const int Smallest = 1024,
        Usual = 2048,
        Largest = 4096,
        Gap = 1;

    /// <summary>A usual sheet that is full so many seconds after its beginning is too small for what is shown: large windows need more.</summary>
    const double Soon = 20;

    static double begun;

    /// <summary>Of the window at the sheet's beginning. While a window is drawn larger, the letters of every size on the way lie on it.</summary>
    static float scale;

    static readonly Dictionary<ulong, SheetGlyph> glyphs = [];
    static SKBitmap pad = new(new SKImageInfo(128, 128, SKColorType.Alpha8));
    static int size = Smallest,
        x,
        y,
        rowHeight;

    internal static Picture Picture { get; private set; } = Begin();
    internal static int Version { get; private set; } = 1;

    /// <summary>The middle of a few white pixels.</summary>
    internal static Vector4 White => new Vector4(2, 2, 2, 2) / size;

    static Picture Begin()
    {
        var pixels = new byte[size * size * 4];
        // Only alpha tells the glyphs: blurred edges keep the label's colour.
        MemoryMarshal.Cast<byte, uint>(pixels.AsSpan()).Fill(0x00FFFFFF);
        for (var row = 0; row < 4; row++)
        for (var column = 0; column < 4; column++)
            pixels[(row * size + column) * 4 + 3] = 255;
        x = 4 + Gap;
        y = 0;
        rowHeight = 4;
        var picture = new Picture(size, size, pixels) { Name = "Glyphs" };
        picture.Touch();
        return picture;
    }

    /// <summary>
    /// A glyph at a size in pixels, begun at a quarter of a pixel (0 to 3), with an edge around it, in quarters of a pixel.
    /// </summary>
    internal static SheetGlyph Get(FontFace face, ushort glyph, int pixels, int phase, int edge)
    {
        var key =
            (ulong)face.Number << 42 | (ulong)glyph << 26 | (ulong)(uint)pixels << 10 | (ulong)(uint)phase << 8 | (uint)edge;
        if (glyphs.TryGetValue(key, out var known))
            return known;
        var drawn = Draw(face, glyph, pixels, phase / 4f, edge / 4f);
        return glyphs[key] = drawn;
    }

    static SheetGlyph Draw(FontFace face, ushort glyph, int pixels, float phase, float edge)
    {
        using var path = face.Outline(glyph, pixels);
        if (path == null || path.IsEmpty)
            return default;
        var bounds = path.TightBounds;
        int left = (int)MathF.Floor(bounds.Left + phase - edge),
            top = (int)MathF.Floor(bounds.Top - edge);
        int width = (int)MathF.Ceiling(bounds.Right + phase + edge) - left,
            height = (int)MathF.Ceiling(bounds.Bottom + edge) - top;
        if (width <= 0 || height <= 0 || width >= Smallest || height >= Smallest)
            return default;
        Reserve(width, height);
        if (pad.Width < width || pad.Height < height)
            pad = new SKBitmap(new SKImageInfo(Math.Max(pad.Width, width), Math.Max(pad.Height, height), SKColorType.Alpha8));
        pad.Erase(SKColors.Transparent);
        using (var canvas = new SKCanvas(pad))
        using (var paint = new SKPaint { IsAntialias = true, Color = SKColors.White })
        {
            canvas.Translate(phase - left, -top);
            if (edge > 0)
            {
                paint.Style = SKPaintStyle.StrokeAndFill;
                paint.StrokeWidth = edge * 2;
                paint.StrokeJoin = SKStrokeJoin.Round;
            }
            canvas.DrawPath(path, paint);
        }
        var source = pad.GetPixelSpan();
        var target = Picture.Pixels!;
        for (var row = 0; row < height; row++)
        for (var column = 0; column < width; column++)
            target[((y + row) * size + x + column) * 4 + 3] = source[row * pad.RowBytes + column];
        Picture.Touch(y, height);
        var drawn = new SheetGlyph(
            new Vector4(x, y, x + width, y + height) / size,
            new Vector4(left, -top - height, left + width, -top)
        );
        x += width + Gap;
        return drawn;
    }

    static void Reserve(int width, int height)
    {
        if (x + width > size)
        {
            x = 0;
            y += rowHeight + Gap;
            rowHeight = 0;
        }
        if (y + height > size)
        {
            if (size < Usual || Clock.SinceStart - begun < Soon && scale == Graphics.Scale)
                size = Math.Min(size * 2, Largest);
            begun = Clock.SinceStart;
            scale = Graphics.Scale;
            glyphs.Clear();
            World.Destroy(Picture);
            Picture = Begin();
            Version++;
        }
        rowHeight = Math.Max(rowHeight, height);
    }
}
