using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Kestrin.Studio.Pictures;

/// <summary>A corner of a triangle: where it is, how it faces the light, its colour (alpha as <see cref="StageLight"/> reads it).</summary>
readonly record struct Corner(Vector3 At, Vector3 Normal, Vector4 Color)
{
    public static Corner Between(Corner a, Corner b, float share) =>
        new(Vector3.Lerp(a.At, b.At, share), Vector3.Lerp(a.Normal, b.Normal, share), Vector4.Lerp(a.Color, b.Color, share));
}

/// <summary>From where a picture is seen. Right and up are those of the picture; a focal length in pixels is its scale at one metre.</summary>
readonly record struct StageCamera(Vector3 Eye, Vector3 Right, Vector3 Up, Vector3 Forward, float Focal, Vector2 Middle)
{
    public static StageCamera LookAt(Vector3 eye, Vector3 target, float fieldOfView, int width, int height)
    {
        Vector3 forward = Vector3.Normalize(target - eye),
            right = Vector3.Normalize(Vector3.Cross(forward, Vector3.UnitY));
        return new(
            eye,
            right,
            Vector3.Cross(right, forward),
            forward,
            height / 2f / MathF.Tan(fieldOfView * MathF.PI / 360),
            new(width / 2f, height / 2f)
        );
    }

    public StageCamera Times(int scale) => this with { Focal = Focal * scale, Middle = Middle * scale };

    public float Distance(Vector3 p) => Vector3.Dot(p - Eye, Forward);
}

/// <summary>A software rasteriser with a depth buffer.</summary>
sealed class Raster(int width, int height)
{
    private const float NearPlane = 0.3f;

    private readonly float[] near = new float[width * height];
    private readonly uint[] pixels = new uint[width * height];

    public int Width => width;
    public int Height => height;

    /// <summary>What nothing covers yet, row by row.</summary>
    public void Background(Func<int, int, Vector3> color)
    {
        for (int y = 0; y < height; y++)
        for (int x = 0; x < width; x++)
            pixels[y * width + x] = Pack(color(x, y));
    }

    /// <param name="fromBehind">Draws the faces that look away, for outlines; otherwise only those that look at us.</param>
    public void Triangle(
        in StageCamera camera,
        in Corner a,
        in Corner b,
        in Corner c,
        StageLight light,
        Surface surface,
        bool fromBehind = false
    )
    {
        float da = camera.Distance(a.At),
            db = camera.Distance(b.At),
            dc = camera.Distance(c.At);
        if (da < NearPlane && db < NearPlane && dc < NearPlane)
            return;
        if (da >= NearPlane && db >= NearPlane && dc >= NearPlane)
        {
            Fill(camera, a, b, c, light, surface, fromBehind);
            return;
        }
        // What reaches behind the camera is cut off in front of it: three or four corners remain.
        Span<Corner> kept = [a, b, c, default];
        ReadOnlySpan<Corner> corners = [a, b, c];
        ReadOnlySpan<float> distances = [da, db, dc];
        int count = 0;
        for (int i = 0; i < 3; i++)
        {
            int next = (i + 1) % 3;
            if (distances[i] >= NearPlane)
                kept[count++] = corners[i];
            if (distances[i] >= NearPlane != distances[next] >= NearPlane)
                kept[count++] = Corner.Between(
                    corners[i],
                    corners[next],
                    (NearPlane - distances[i]) / (distances[next] - distances[i])
                );
        }
        for (int i = 2; i < count; i++)
            Fill(camera, kept[0], kept[i - 1], kept[i], light, surface, fromBehind);
    }

    private void Fill(
        in StageCamera camera,
        in Corner a,
        in Corner b,
        in Corner c,
        StageLight light,
        Surface surface,
        bool fromBehind
    )
    {
        Vector3 pa = Project(camera, a.At),
            pb = Project(camera, b.At),
            pc = Project(camera, c.At);
        float area = Cross(pa, pb, pc);
        // Pixels count downward, so a face that looks at us turns clockwise. Painted flats have no back.
        if (area == 0 || (surface != Surface.Flat && area > 0 != fromBehind))
            return;
        int left = Math.Max(0, (int)MathF.Ceiling(Math.Min(pa.X, Math.Min(pb.X, pc.X)) - .5f));
        int right = Math.Min(width - 1, (int)MathF.Floor(Math.Max(pa.X, Math.Max(pb.X, pc.X)) - .5f));
        int top = Math.Max(0, (int)MathF.Ceiling(Math.Min(pa.Y, Math.Min(pb.Y, pc.Y)) - .5f));
        int bottom = Math.Min(height - 1, (int)MathF.Floor(Math.Max(pa.Y, Math.Max(pb.Y, pc.Y)) - .5f));
        for (int y = top; y <= bottom; y++)
        for (int x = left; x <= right; x++)
        {
            var pixel = new Vector3(x + .5f, y + .5f, 0);
            float u = Cross(pixel, pb, pc) / area,
                v = Cross(pa, pixel, pc) / area,
                w = 1 - u - v;
            if (u < 0 || v < 0 || w < 0)
                continue;
            // The inverse distance runs evenly over the picture, everything else over the triangle itself.
            u = u * pa.Z;
            v = v * pb.Z;
            w = w * pc.Z;
            float z = u + v + w;
            int at = y * width + x;
            if (z <= near[at])
                continue;
            near[at] = z;
            Vector3 place = (u * a.At + v * b.At + w * c.At) / z;
            Vector4 color = (u * a.Color + v * b.Color + w * c.Color) / z;
            pixels[at] = Pack(
                fromBehind
                    ? light.Line(place, color, surface)
                    : light.Shade(place, Vector3.Normalize(u * a.Normal + v * b.Normal + w * c.Normal), color, surface)
            );
        }
    }

    public SKBitmap ToBitmap()
    {
        var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        MemoryMarshal.AsBytes(pixels.AsSpan()).CopyTo(bitmap.GetPixelSpan());
        return bitmap;
    }

    /// <summary>Pixel, and the inverse of the distance.</summary>
    private static Vector3 Project(in StageCamera camera, Vector3 p)
    {
        Vector3 d = p - camera.Eye;
        float inverse = 1 / Vector3.Dot(d, camera.Forward);
        return new(
            camera.Middle.X + Vector3.Dot(d, camera.Right) * camera.Focal * inverse,
            camera.Middle.Y - Vector3.Dot(d, camera.Up) * camera.Focal * inverse,
            inverse
        );
    }

    private static uint Pack(Vector3 color)
    {
        Vector3 c = Vector3.Clamp(color, Vector3.Zero, Vector3.One) * 255 + new Vector3(.5f);
        return (uint)c.X | (uint)c.Y << 8 | (uint)c.Z << 16 | 0xFF000000;
    }

    private static float Cross(Vector3 a, Vector3 b, Vector3 c) => (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);
}
