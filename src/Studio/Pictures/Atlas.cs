/*
 * Packs bitmaps into one texture and writes a sheet that tells where each lies. Add only remembers
 * the bitmaps, so they must stay alive until Write, which picks a width, places the sprites in
 * rows, draws them and saves both files. At least one sprite must have been added, as the search
 * for the widest throws on an empty list.
 */
using Kestrin.Engine;
using SkiaSharp;

namespace Kestrin.Studio.Pictures;

/// <summary>Collects sprites and lays them out in one picture, the tallest first, row by row.</summary>
public sealed class Atlas
{
    /// <summary>Pixels for one widget unit: crisp on screens of 1920 × 1080 and more.</summary>
    public const int Scale = 2;

    /// <summary>Around each sprite, filled with its own edge, so that a neighbour never shines in.</summary>
    private const int Margin = 1;

    private readonly List<(string Name, SKBitmap Picture, SpriteBorder Border, float Width, float Height)> sprites = [];

    public void Add(string name, SKBitmap picture, SpriteBorder border, float width, float height) =>
        sprites.Add((name, picture, border, width, height));

    public void Write(string pictureFile, string sheetFile)
    {
        double area = sprites.Sum(s => (s.Picture.Width + 2.0 * Margin) * (s.Picture.Height + 2 * Margin));
        // A power of two that holds the widest sprite and is no less than the side of a square of
        // the same area: ten sprites of 100 × 100 need 10 · 102 · 102 = 104040 pixels, whose root
        // is 322.6, so the width becomes 512.
        int width = 64;
        while (width < Math.Sqrt(area) || width < sprites.Max(s => s.Picture.Width) + 2 * Margin)
            width *= 2;

        var laid = new List<AtlasSprite>();
        int x = 0,
            y = 0,
            row = 0;
        var ordered = sprites.OrderByDescending(s => s.Picture.Height).ThenBy(s => s.Name, StringComparer.Ordinal).ToArray();
        foreach (var (name, picture, border, shownWidth, shownHeight) in ordered)
        {
            // The sprite no longer fits beside the others, so a new row starts below the tallest
            // of this one.
            if (x + picture.Width + 2 * Margin > width)
                (x, y, row) = (0, y + row, 0);
            laid.Add(new(name, x + Margin, y + Margin, picture.Width, picture.Height, border, shownWidth, shownHeight));
            x += picture.Width + 2 * Margin;
            row = Math.Max(row, picture.Height + 2 * Margin);
        }

        // The height is rounded up to a multiple of 4: 102 becomes 104.
        using var atlas = new SKBitmap(width, (y + row + 3) / 4 * 4, SKColorType.Rgba8888, SKAlphaType.Premul);
        using (var canvas = new SKCanvas(atlas))
        {
            canvas.Clear();
            // laid and ordered have the same order, so one index serves both.
            for (int i = 0; i < laid.Count; i++)
                Draw(canvas, ordered[i].Picture, laid[i].X, laid[i].Y);
        }
        PictureFile.Write(atlas, pictureFile);
        using var sheet = new StreamWriter(sheetFile);
        new AtlasSheet([.. laid.OrderBy(s => s.Name, StringComparer.Ordinal)]).Write(sheet);
    }

    private static void Draw(SKCanvas canvas, SKBitmap picture, int x, int y)
    {
        int width = picture.Width,
            height = picture.Height;
        // The four edges go into the margin, one pixel wide; its corners stay clear.
        draw(0, 0, 1, height, x - Margin, y);
        draw(width - 1, 0, 1, height, x + width, y);
        draw(0, 0, width, 1, x, y - Margin);
        draw(0, height - 1, width, 1, x, y + height);
        draw(0, 0, width, height, x, y);

        void draw(int fromX, int fromY, int w, int h, int toX, int toY) =>
            canvas.DrawBitmap(
                picture,
                SKRect.Create(fromX, fromY, w, h),
                SKRect.Create(toX, toY, w, h),
                SKSamplingOptions.Default
            );
    }
}
