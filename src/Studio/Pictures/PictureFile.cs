using SkiaSharp;

namespace Kestrin.Studio.Pictures;

static class PictureFile
{
    public static void Write(SKBitmap picture, string file)
    {
        using SKPixmap pixmap = picture.PeekPixels();
        // Half a second less for each large picture than with the smallest file, at a tenth more size.
        using SKData data =
            pixmap.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, 4))
            ?? throw new IOException($"{Path.GetFileName(file)} can't be written as PNG");
        using FileStream stream = File.Create(file);
        data.SaveTo(stream);
    }
}
