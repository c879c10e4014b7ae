using System.Numerics;
using SkiaSharp;

namespace Kestrin.Studio.Pictures;

/// <summary>Draws a single figure as in the game, with an ink line around all of it that ties it to the icons.</summary>
static class FigurePainter
{
    /// <summary>Pictures are drawn this much larger and shrunk, for clean edges.</summary>
    private const int Oversize = 2;

    private static readonly SKColor ink = new(0x14, 0x1A, 0x2A);

    /// <param name="line">Width in pixels of the ink around the figure.</param>
    public static SKBitmap Paint(PosedFigure figure, FigureView view, int width, int height, float line)
    {
        var raster = new Raster(width * Oversize, height * Oversize);
        Draw(
            raster,
            figure,
            Matrix4x4.CreateRotationY(view.Turn),
            view.Camera.Times(Oversize),
            StageLight.Studio,
            line * .75f * Oversize
        );
        using SKBitmap large = raster.ToBitmap();
        using SKBitmap drawn = Shrink(large, width, height);
        var outlined = new SKBitmap(drawn.Info);
        using var canvas = new SKCanvas(outlined);
        canvas.Clear();
        using var tint = SKColorFilter.CreateBlendMode(ink, SKBlendMode.SrcIn);
        using var paint = new SKPaint { ColorFilter = tint };
        const int directions = 12;
        for (int i = 0; i < directions; i++)
        {
            var (y, x) = MathF.SinCos(i * MathF.Tau / directions);
            canvas.DrawBitmap(drawn, x * line, y * line, new SKSamplingOptions(SKFilterMode.Linear), paint);
        }
        canvas.DrawBitmap(drawn, 0, 0, SKSamplingOptions.Default);
        return outlined;
    }

    /// <summary>The figure, then once more a little fatter and seen from inside: what sticks out are the lines between its parts.</summary>
    /// <param name="line">In pixels of the raster.</param>
    public static void Draw(Raster raster, PosedFigure figure, Matrix4x4 place, StageCamera camera, StageLight light, float line)
    {
        int count = figure.Positions.Length;
        Corner[] corners = new Corner[count],
            outline = new Corner[count];
        for (int i = 0; i < count; i++)
        {
            Vector3 at = Vector3.Transform(figure.Positions[i], place),
                normal = Vector3.TransformNormal(figure.Normals[i], place);
            corners[i] = new(at, normal, figure.Colors[i]);
            float width = line * camera.Distance(at) / camera.Focal;
            outline[i] = corners[i] with { At = at + Vector3.TransformNormal(figure.Outlines[i], place) * width };
        }
        int[] order = figure.Corners;
        for (int i = 0; i < order.Length; i += 3)
            raster.Triangle(camera, corners[order[i]], corners[order[i + 1]], corners[order[i + 2]], light, Surface.Figure);
        for (int i = 0; i < order.Length; i += 3)
            raster.Triangle(
                camera,
                outline[order[i]],
                outline[order[i + 1]],
                outline[order[i + 2]],
                light,
                Surface.Figure,
                fromBehind: true
            );
    }

    public static SKBitmap Shrink(SKBitmap large, int width, int height)
    {
        var small = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        large.ScalePixels(small, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Nearest));
        return small;
    }
}
