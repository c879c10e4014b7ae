/*
 * Renders a posed triangle mesh in software into a bitmap with a clear background. Paint makes a
 * painter three times as large as asked and calls Draw twice, for the faces and then for the dark
 * lines; both passes share the depth and pixels arrays, in which Fill keeps the nearest surface
 * for each pixel. Finish then lays the ink line around the result and shrinks it. A painter serves
 * one picture only, since its arrays are never cleared.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Kestrin.Studio.Pictures;

/// <summary>
/// Draws a figure without graphics card or display, in the look that it has in the game: two tones of light, a warm rim,
/// dark lines between its parts; and an ink line around all of it, which ties it to the icons.
/// </summary>
sealed class FigurePainter
{
    /// <summary>Pictures are drawn this much larger and shrunk, for clean edges.</summary>
    private const int Oversize = 3;

    /// <summary>
    /// Light and Back point towards their light, as Shade takes their dot product with the normal.
    /// Draw turns the normals but not these, so the light stays put when the figure turns.
    /// </summary>
    private static readonly Vector3
        Light = Vector3.Normalize(new(-.72f, .62f, .42f)),
        Back = Vector3.Normalize(new(.75f, .35f, -.35f)),
        Ink = new(0x14 / 255f, 0x1A / 255f, 0x2A / 255f);

    private readonly int width, height;
    private readonly float[] depth;
    private readonly uint[] pixels;

    private FigurePainter(int width, int height)
    {
        (this.width, this.height) = (width, height);
        depth = new float[width * height];
        Array.Fill(depth, float.MinValue);
        pixels = new uint[width * height];
    }

    /// <param name="ink">Width in pixels of the line around the figure.</param>
    public static SKBitmap Paint(PosedFigure figure, FigureView view, int width, int height, float ink)
    {
        var painter = new FigurePainter(width * Oversize, height * Oversize);
        var large = view with { PixelsPerMetre = view.PixelsPerMetre * Oversize, Origin = view.Origin * Oversize };
        painter.Draw(figure, large, line: 0);
        // The figure again, a little fatter and seen from inside: what sticks out are the lines between its parts.
        painter.Draw(figure, large, line: ink * 0.75f * Oversize / large.PixelsPerMetre);
        return painter.Finish(ink * Oversize);
    }

    private void Draw(PosedFigure figure, FigureView view, float line)
    {
        var turn = Matrix4x4.CreateRotationY(view.Turn);
        int count = figure.Positions.Length;
        var places = new Vector3[count];
        var normals = new Vector3[count];
        for (int i = 0; i < count; i++)
        {
            places[i] = view.Project(Vector3.Transform(figure.Positions[i] + figure.Outlines[i] * line, turn));
            normals[i] = Vector3.TransformNormal(figure.Normals[i], turn);
        }
        int[] corners = figure.Corners;
        for (int i = 0; i < corners.Length; i += 3)
        {
            int a = corners[i], b = corners[i + 1], c = corners[i + 2];
            // Twice the signed area. A triangle of area 0 passes neither test below, so Fill never
            // divides by zero.
            float area = Cross(places[a], places[b], places[c]);
            // Pixels count downward, so a face that looks at us turns clockwise.
            if (line > 0 ? area > 0 : area < 0)
                Fill(figure, places, normals, a, b, c, area, isLine: line > 0);
        }
    }

    private void Fill(PosedFigure figure, Vector3[] places, Vector3[] normals, int a, int b, int c, float area, bool isLine)
    {
        Vector3 pa = places[a], pb = places[b], pc = places[c];
        // Only pixels whose centre lies in the box: from 2.2 to 5.9 the columns are 2 to 5, with
        // centres from 2.5 to 5.5. The limits keep the loops inside the arrays.
        int left = Math.Max(0, (int)MathF.Ceiling(Math.Min(pa.X, Math.Min(pb.X, pc.X)) - .5f));
        int right = Math.Min(width - 1, (int)MathF.Floor(Math.Max(pa.X, Math.Max(pb.X, pc.X)) - .5f));
        int top = Math.Max(0, (int)MathF.Ceiling(Math.Min(pa.Y, Math.Min(pb.Y, pc.Y)) - .5f));
        int bottom = Math.Min(height - 1, (int)MathF.Floor(Math.Max(pa.Y, Math.Max(pb.Y, pc.Y)) - .5f));
        for (int y = top; y <= bottom; y++)
            for (int x = left; x <= right; x++)
            {
                var pixel = new Vector3(x + .5f, y + .5f, 0);
                // Weights of the three corners, which add up to 1. Dividing by the signed area
                // makes them positive inside for either direction of turning.
                float u = Cross(pixel, pb, pc) / area, v = Cross(pa, pixel, pc) / area, w = 1 - u - v;
                if (u < 0 || v < 0 || w < 0)
                    continue;
                float z = u * pa.Z + v * pb.Z + w * pc.Z;
                int at = y * width + x;
                // A greater z is nearer to the viewer, which is why depth starts at the least
                // possible value.
                if (z <= depth[at])
                    continue;
                depth[at] = z;
                Vector4 color = u * figure.Colors[a] + v * figure.Colors[b] + w * figure.Colors[c];
                var own = new Vector3(color.X, color.Y, color.Z);
                pixels[at] = Pack(isLine ? Vector3.Lerp(new(.075f, .085f, .14f), own * .22f, .35f)
                    : Shade(own, color.W, Vector3.Normalize(u * normals[a] + v * normals[b] + w * normals[c])));
            }
    }

    private static Vector3 Shade(Vector3 own, float open, Vector3 normal)
    {
        if (open > .99f)
            return own; // sparks and embers glow by themselves
        // The dot product is brought from -1..1 to 0..1 and lowered to as little as 45 % where
        // open is small. So a face right towards the light with open 0 reaches only 0.45 and stays
        // in the shade tone, which starts to give way at 0.50.
        float brightness = (Vector3.Dot(normal, Light) * .5f + .5f) * (.45f + .55f * Step(.25f, .75f, open));
        Vector3 tone = Vector3.Lerp(own * new Vector3(.62f, .60f, .76f), own * 1.04f, Step(.50f, .53f, brightness));
        tone = Vector3.Lerp(tone, own * new Vector3(.42f, .41f, .58f), (1 - Step(.20f, .24f, brightness)) * .8f);

        float edge = 1 - Math.Max(Vector3.Dot(normal, FigureView.Towards), 0);
        // All three factors must be above 0: the surface turns away from the viewer, faces Back
        // and is open enough.
        float rim = Step(.52f, .58f, edge) * Step(.05f, .25f, Vector3.Dot(normal, Back)) * Step(.3f, .6f, open);
        return Vector3.Lerp(tone, tone * .6f + new Vector3(1, .88f, .62f) * .62f, rim * .9f);
    }

    private SKBitmap Finish(float ink)
    {
        using var drawn = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        // Pack's byte order on a little-endian machine is that of Rgba8888. Alpha is 0 or 255
        // only, so the colours already count as premultiplied.
        MemoryMarshal.AsBytes(pixels.AsSpan()).CopyTo(drawn.GetPixelSpan());
        using var outlined = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using (var canvas = new SKCanvas(outlined))
        {
            canvas.Clear();
            var color = new SKColor((byte)(Ink.X * 255), (byte)(Ink.Y * 255), (byte)(Ink.Z * 255));
            // SrcIn keeps the figure's alpha but replaces its colours by ink; sixteen such
            // silhouettes moved around a circle, under the figure itself, form the line.
            using var tint = SKColorFilter.CreateBlendMode(color, SKBlendMode.SrcIn);
            using var paint = new SKPaint { ColorFilter = tint };
            const int directions = 16;
            for (int i = 0; i < directions; i++)
            {
                var (y, x) = MathF.SinCos(i * MathF.Tau / directions);
                canvas.DrawBitmap(drawn, MathF.Round(x * ink), MathF.Round(y * ink), SKSamplingOptions.Default, paint);
            }
            canvas.DrawBitmap(drawn, 0, 0, SKSamplingOptions.Default);
        }
        var result = new SKBitmap(new SKImageInfo(width / Oversize, height / Oversize, SKColorType.Rgba8888, SKAlphaType.Premul));
        outlined.ScalePixels(result, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Nearest));
        return result;
    }

    private static uint Pack(Vector3 color)
    {
        Vector3 c = Vector3.Clamp(color, Vector3.Zero, Vector3.One) * 255 + new Vector3(.5f);
        return (uint)c.X | (uint)c.Y << 8 | (uint)c.Z << 16 | 0xFF000000;
    }

    private static float Cross(Vector3 a, Vector3 b, Vector3 c) => (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);

    private static float Step(float from, float to, float value)
    {
        float t = Math.Clamp((value - from) / (to - from), 0, 1);
        return t * t * (3 - 2 * t);
    }
}
