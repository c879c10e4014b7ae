/*
 * Lays icons, kit pieces or built textures out on one page with captions and saves it as a PNG.
 * Icons, Kit and Pictures give Page the names, a function that measures a name and one that draws
 * it into its place. Page measures all names first, for the bitmap's height depends on the last
 * row, and then draws them in the same order.
 */
using SkiaSharp;

namespace Kestrin.Studio.Pictures;

/// <summary>Contact sheets of icons, pieces and pictures, for artists.</summary>
static class PictureSheets
{
    private const int Width = 1400,
        Gap = 12,
        Caption = 18;

    private static readonly SKColor panel = new(0x26, 0x30, 0x4D),
        paper = new(0xE6, 0xDF, 0xC7);

    /// <summary>Large for the shape, small on dark and light ground for the test whether it is still read.</summary>
    public static void Icons(StepFolders folders, string file)
    {
        var library = new PieceLibrary(folders.Content);
        const int large = 96,
            small = 32;
        // A cell is 128 by 96: the large icon at the left, beside it a small one on the dark page
        // and, 48 pixels lower, one on a light patch. The measured size must cover what is drawn,
        // for Page keeps only that much free.
        Page(
            file,
            library.Names.Where(library.IsIcon),
            _ => (large + small, large),
            (canvas, name, place) =>
            {
                Drawing drawing = Drawing.Of(library.Find(name)!, library);
                Draw(canvas, drawing, place.Left, place.Top, large);
                using var light = new SKPaint { Color = paper };
                canvas.DrawRect(SKRect.Create(place.Left + large, place.Top + large / 2, small, small), light);
                Draw(canvas, drawing, place.Left + large, place.Top, small);
                Draw(canvas, drawing, place.Left + large, place.Top + large / 2, small);
            }
        );
    }

    public static void Kit(StepFolders folders, string file)
    {
        var library = new PieceLibrary(folders.Content);
        Page(
            file,
            library.Names.Where(name => !library.IsIcon(name)),
            name =>
            {
                Piece piece = library.Find(name)!;
                return ((int)piece.Width, (int)piece.Height);
            },
            (canvas, name, place) =>
            {
                Piece piece = library.Find(name)!;
                Draw(canvas, Drawing.Of(piece, library), place.Left, place.Top, piece.Width);
            }
        );
    }

    /// <summary>All textures as they were built.</summary>
    public static void Pictures(StepFolders folders, string file)
    {
        const int height = 100;
        string[] names =
        [
            .. PictureList
                .Pictures(folders.Content)
                .Where(p => p.Atlas is null && !Path.HasExtension(p.Target))
                .Select(p => p.Target)
                .Where(target => File.Exists(Path.Combine(folders.Output, target + ".png"))),
        ];
        // Decoded up front because Page asks for widths before it draws. The drawing function
        // disposes its picture, which works only because Page draws each name once, after all
        // measuring.
        var pictures = names.ToDictionary(name => name, name => SKBitmap.Decode(Path.Combine(folders.Output, name + ".png")));
        // All are 100 high and keep their proportions: 512 by 256 becomes 200 wide.
        Page(
            file,
            names,
            name => (pictures[name].Width * height / pictures[name].Height, height),
            (canvas, name, place) =>
            {
                using SKBitmap picture = pictures[name];
                canvas.DrawBitmap(
                    picture,
                    new SKRect(0, 0, picture.Width, picture.Height),
                    place,
                    new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear)
                );
            }
        );
    }

    private static void Draw(SKCanvas canvas, Drawing drawing, float x, float y, float width)
    {
        // Save and Restore keep one drawing's shift and scale from adding to the next one's.
        canvas.Save();
        canvas.Translate(x, y);
        canvas.Scale(width / drawing.Width);
        drawing.Paint(canvas);
        canvas.Restore();
    }

    /// <summary>Lays things out row by row, each with its name below.</summary>
    public static void Page(
        string file,
        IEnumerable<string> names,
        Func<string, (int Width, int Height)> measure,
        Action<SKCanvas, string, SKRect> draw
    )
    {
        using var font = new SKFont(
            Fonts.Provider.FromFamilyName("Lato", SKFontStyleWeight.Normal, SKFontStyleWidth.Normal, SKFontStyleSlant.Upright),
            12
        );
        var places = new List<(string Name, SKRect Place)>();
        float x = Gap,
            y = Gap,
            row = 0;
        foreach (string name in names)
        {
            var (width, height) = measure(name);
            // A long caption widens its cell, so that it doesn't run into the next one.
            float cell = Math.Max(width, font.MeasureText(Caption(name)));
            // A cell that would pass the right margin starts a new row, unless it is the first in
            // its row, where a new one gives no more room. With cells of 128 the ninth starts at
            // 1132; the tenth would start at 1272 and need 1412, so it moves down.
            if (x + cell + Gap > Width && x > Gap)
                (x, y, row) = (Gap, y + row + PictureSheets.Caption + Gap, 0);
            places.Add((name, SKRect.Create(x, y, width, height)));
            x += cell + Gap;
            row = Math.Max(row, height);
        }
        using var page = new SKBitmap(Width, (int)(y + row) + PictureSheets.Caption + Gap);
        using var canvas = new SKCanvas(page);
        canvas.Clear(panel);
        using var text = new SKPaint { Color = paper, IsAntialias = true };
        foreach (var (name, place) in places)
        {
            draw(canvas, name, place);
            canvas.DrawText(Caption(name), place.Left, place.Bottom + 14, SKTextAlign.Left, font, text);
        }
        PictureFile.Write(page, file);

        // Without a slash LastIndexOf gives -1 and the whole name stays. This function hides the
        // constant, hence PictureSheets.Caption above.
        static string Caption(string name) => name[(name.LastIndexOf('/') + 1)..];
    }
}
