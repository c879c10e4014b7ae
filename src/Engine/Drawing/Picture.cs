using SkiaSharp;

namespace Kestrin.Engine;

/// <summary>
/// A picture in memory; the graphics device takes it over when it is first drawn and again when its <see cref="Version"/> has
/// changed. Rows from the top, bytes in the order red, green, blue, alpha, colours not multiplied by alpha.
/// </summary>
public sealed class Picture : EngineObject, IDisposable
{
    int changedTop,
        changedEnd;
    byte[]? pixels,
        file;

    public int Width { get; private set; }
    public int Height { get; private set; }

    /// <summary>
    /// Nothing for a camera's target, whose content stays on the device. Other pictures that the device has are decoded anew.
    /// </summary>
    public byte[]? Pixels
    {
        get
        {
            if (pixels != null || file == null)
                return pixels;
            var read = new byte[Width * Height * 4];
            return Decode(file, Width, Height, read) ? pixels = read : null;
        }
        private set => pixels = value;
    }
    public int Version { get; private set; } = 1;

    /// <summary>A camera draws into it.</summary>
    public bool IsTarget { get; private init; }
    public bool Smooth { get; set; } = true;
    public bool Repeats { get; set; }

    /// <summary>What the graphics device keeps of it; the device sets and frees it.</summary>
    public IDisposable? OnDevice { get; set; }

    public Picture(int width, int height, byte[] pixels)
    {
        if (width <= 0 || height <= 0 || pixels.Length != width * height * 4)
            throw new ArgumentException("The pixels don't fit the size.");
        Width = width;
        Height = height;
        Pixels = pixels;
    }

    Picture() { }

    public static readonly Picture White = new(1, 1, [255, 255, 255, 255]) { Name = "White" };

    /// <summary>Pink and black squares: nobody overlooks that a picture is missing.</summary>
    public static readonly Picture Missing = new(2, 2, [255, 0, 200, 255, 0, 0, 0, 255, 0, 0, 0, 255, 255, 0, 200, 255])
    {
        Name = "Missing",
        Smooth = false,
    };

    public static Picture Target(int width, int height) =>
        new()
        {
            Width = Math.Max(1, width),
            Height = Math.Max(1, height),
            IsTarget = true,
        };

    /// <summary>A PNG or JPG file's content as a picture; nothing when it is damaged or larger than the limit.</summary>
    public static Picture? Decode(ReadOnlySpan<byte> file, int largest = 8192)
    {
        var picture = new Picture
        {
            Width = 1,
            Height = 1,
            Pixels = new byte[4],
        };
        return picture.Load(file, largest) ? picture : null;
    }

    /// <summary>The same for a file that stays as it is: once the device has the picture, only the file is kept of it.</summary>
    public static Picture? DecodeAndKeep(byte[] file)
    {
        if (Decode(file) is not { } picture)
            return null;
        picture.file = file;
        return picture;
    }

    /// <summary>Takes over a PNG or JPG file's content with its size. A failure keeps the old picture.</summary>
    public bool Load(ReadOnlySpan<byte> file, int largest = 8192)
    {
        try
        {
            using var data = SKData.CreateCopy(file);
            using var codec = SKCodec.Create(data);
            if (codec == null || codec.Info.Width > largest || codec.Info.Height > largest)
                return false;
            var pixels = new byte[codec.Info.Width * codec.Info.Height * 4];
            if (!Read(codec, pixels))
                return false;
            Replace(codec.Info.Width, codec.Info.Height, pixels);
            return true;
        }
        catch (Exception e) when (e is ArgumentException or InvalidOperationException)
        {
            return false;
        }
    }

    /// <summary>Decodes a file into pixels that are there already; false when it is damaged or of another size.</summary>
    public static bool Decode(ReadOnlySpan<byte> file, int width, int height, byte[] pixels)
    {
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data);
        return codec != null && codec.Info.Width == width && codec.Info.Height == height && Read(codec, pixels);
    }

    static unsafe bool Read(SKCodec codec, byte[] pixels)
    {
        var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        fixed (byte* to = pixels)
            return codec.GetPixels(info, (nint)to) is SKCodecResult.Success or SKCodecResult.IncompleteInput;
    }

    public void Replace(int width, int height, byte[] pixels)
    {
        Width = width;
        Height = height;
        Pixels = pixels;
        Touch();
    }

    /// <summary>Its pixels have been written to.</summary>
    public void Touch() => Touch(0, Height);

    /// <summary>Some rows of its pixels have been written to; the device takes over no others.</summary>
    public void Touch(int top, int rows)
    {
        pixels = Pixels;
        file = null;
        (changedTop, changedEnd) =
            changedEnd == 0 ? (top, top + rows) : (Math.Min(changedTop, top), Math.Max(changedEnd, top + rows));
        Version++;
    }

    /// <summary>The rows written to since the device asked last.</summary>
    internal (int Top, int Rows) TakeChanges()
    {
        var changes = (changedTop, changedEnd - changedTop);
        changedTop = changedEnd = 0;
        return changes;
    }

    /// <summary>Lets go of pixels that can be decoded again: the device has them, or nobody draws them yet.</summary>
    public void ForgetPixels()
    {
        if (file != null)
            pixels = null;
    }

    /// <summary>Half as large, each pixel the mean of four: pictures drawn too large get smooth edges so.</summary>
    public Picture? Halved()
    {
        if (Pixels == null || Width < 2 || Height < 2)
            return null;
        int width = Width / 2,
            height = Height / 2,
            row = Width * 4;
        var half = new byte[width * height * 4];
        for (var i = 0; i < half.Length; i++)
        {
            var at = i / (width * 4) * 2 * row + i / 4 % width * 8 + i % 4;
            half[i] = (byte)((Pixels[at] + Pixels[at + 4] + Pixels[at + row] + Pixels[at + row + 4] + 2) / 4);
        }
        return new Picture(width, height, half);
    }

    public byte[] ToPng() => Encode(SKEncodedImageFormat.Png, 100);

    /// <param name="quality">From 0 to 100.</param>
    public byte[] ToJpg(int quality = 85) => Encode(SKEncodedImageFormat.Jpeg, quality);

    byte[] Encode(SKEncodedImageFormat format, int quality)
    {
        if (Pixels == null)
            return [];
        var info = new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        using var image = SKImage.FromPixelCopy(info, Pixels);
        using var data = image.Encode(format, quality);
        return data.ToArray();
    }

    public void Dispose()
    {
        OnDevice?.Dispose();
        OnDevice = null;
        GC.SuppressFinalize(this);
    }

    /// <summary>Nobody refers to it any more: the device must let go of its part, too, which only the main thread may do.</summary>
    ~Picture()
    {
        if (OnDevice is { } device)
            World.Post(device.Dispose);
    }
}
