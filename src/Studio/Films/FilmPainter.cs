/*
 * Turns a moment of a film into a JPEG. The constructor decodes the shots' pictures once, and
 * Paint then draws on one surface that it clears and reuses, so calls must not overlap and Dispose
 * comes after the last one. For a given time, Paint walks the shots in order, adding up their
 * seconds, and has PaintShot lay each visible one over those before, followed by its line from
 * PaintLine.
 */
using Kestrin.Studio.Pictures;
using SkiaSharp;

namespace Kestrin.Studio.Films;

/// <summary>Paints a film picture by picture.</summary>
sealed class FilmPainter : IDisposable
{
    /// <summary>One shot fades into the next, in seconds.</summary>
    const float Blend = 0.7f;
    const int Quality = 65;

    readonly Film film;
    readonly IReadOnlyDictionary<int, string> lines;
    readonly Dictionary<string, SKImage> pictures = [];
    readonly SKSurface surface;

    internal FilmPainter(Film film, IReadOnlyDictionary<int, string> lines, StepFolders folders)
    {
        this.film = film;
        this.lines = lines;
        surface = SKSurface.Create(new SKImageInfo(film.Width, film.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        foreach (var file in film.Shots.Select(shot => shot.Picture).Distinct())
        {
            using var encoded = SKImage.FromEncodedData(folders.Out(file)) ?? throw new FormatException($"{file} is no picture");
            pictures.Add(file, encoded.ToRasterImage(ensurePixelData: true)); // else it is decoded for every picture of the film
        }
    }

    internal byte[] Paint(float time)
    {
        surface.Canvas.Clear(SKColors.Black);
        var start = 0f;
        // A shot stays for Blend seconds after its end so that the next has something to cover:
        // with shots of 4 and 5 seconds, at 4.35 the first is still drawn in full and the second
        // over it at half strength.
        foreach (var shot in film.Shots)
        {
            var since = time - start;
            var end = shot.Seconds;
            start += shot.Seconds;
            if (since < 0 || since > end + Blend)
                continue;
            // The first one comes out of the dark, the others over the one before.
            var shown = Math.Clamp(since / Blend, 0, 1);
            // Nothing follows the last shot, so it sinks back into the black during its own last
            // 0.7 seconds.
            if (shot == film.Shots[^1])
                shown = Math.Min(shown, Math.Clamp((end - since) / Blend, 0, 1));
            PaintShot(shot, since / (end + Blend), shown);
            // The line starts 0.35 seconds into the shot and is gone at the shot's end, so two
            // lines never show at once.
            PaintLine(
                lines.GetValueOrDefault(shot.Line, ""),
                Math.Clamp(Math.Min(since / Blend - 0.5f, (end - since) / Blend), 0, 1)
            );
        }
        using var image = surface.Snapshot();
        using var data = image.Encode(SKEncodedImageFormat.Jpeg, Quality);
        return data.ToArray();
    }

    void PaintShot(Shot shot, float way, float shown)
    {
        var picture = pictures[shot.Picture];
        var view = View.Between(shot.From, shot.To, way * way * (3 - 2 * way));
        var width = view.Width * picture.Width;
        // The height follows from the film's shape, not from the view, so nothing is distorted;
        // top is then limited so that the cut doesn't pass the picture's lower edge.
        var height = width * film.Height / film.Width;
        var (left, top) = (view.Left * picture.Width, Math.Min(view.Top * picture.Height, picture.Height - height));
        using var paint = new SKPaint { Color = SKColors.White.WithAlpha((byte)(shown * 255)) };
        surface.Canvas.DrawImage(
            picture,
            new SKRect(left, top, left + width, top + height),
            new SKRect(0, 0, film.Width, film.Height),
            new SKSamplingOptions(SKFilterMode.Linear),
            paint
        );
    }

    void PaintLine(string line, float shown)
    {
        if (line == "" || shown <= 0)
            return;
        var size = film.Height / 19f;
        using var font = new SKFont(Fonts.Provider.Writing(line), size);
        var (x, y) = (film.Width / 2f, film.Height - size * 1.6f);
        using var dark = new SKPaint
        {
            Color = new SKColor(0x14, 0x1A, 0x2A, (byte)(shown * 230)),
            Style = SKPaintStyle.Stroke,
            StrokeWidth = size / 5,
            StrokeJoin = SKStrokeJoin.Round,
            IsAntialias = true,
        };
        using var bright = new SKPaint { Color = new SKColor(0xFF, 0xF6, 0xDC, (byte)(shown * 255)), IsAntialias = true };
        // Dark first: the letters then cover the inner half of the stroke and only an outline
        // remains.
        surface.Canvas.DrawText(line, x, y, SKTextAlign.Center, font, dark);
        surface.Canvas.DrawText(line, x, y, SKTextAlign.Center, font, bright);
    }

    public void Dispose()
    {
        foreach (var picture in pictures.Values)
            picture.Dispose();
        surface.Dispose();
    }
}
