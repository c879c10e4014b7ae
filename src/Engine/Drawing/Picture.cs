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
    Task<byte[]?>? decoding;

    public int Width { get; private set; }
    public int Height { get; private set; }

    /// <summary>
    /// Nothing for a camera's target, whose content stays on the device. A picture that keeps its file is decoded when it is asked
    /// for them.
    /// </summary>
    public byte[]? Pixels
    {
        get
        {
            if (pixels != null || file == null)
                return pixels;
            pixels = decoding != null ? decoding.Result : DecodeFile(file, Width, Height);
            decoding = null;
            if (pixels == null)
            {
                Log.Error($"The picture {Name} is damaged");
                file = null;
                pixels = new byte[Width * Height * 4];
            }
            return pixels;
        }
        private set => pixels = value;
    }

    /// <summary>It keeps the file that it was read from.</summary>
    public bool IsFile => file != null;

    /// <summary>It will be drawn soon: decodes it in the background.</summary>
    public void Prepare()
    {
        if (pixels == null && file is { } kept && decoding == null && OnDevice == null)
            decoding = Task.Run(() => DecodeFile(kept, Width, Height));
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

    /// <summary>
    /// The same for a file that stays as it is. It is decoded when the picture is first drawn, and only the file is kept once the
    /// device has it: many screens lie hidden, and fresh memory takes more time than the decoding.
    /// </summary>
    public static Picture? Keep(byte[] file) =>
        Read(
            file,
            codec => new Picture
            {
                Width = codec.Info.Width,
                Height = codec.Info.Height,
                file = file,
            }
        );

    /// <summary>Takes over a PNG or JPG file's content with its size. A failure keeps the old picture.</summary>
    public bool Load(ReadOnlySpan<byte> file, int largest = 8192)
    {
        try
        {
            return Read(file, Take);
        }
        catch (Exception e) when (e is ArgumentException or InvalidOperationException)
        {
            return false;
        }

        bool Take(SKCodec codec)
        {
            if (codec.Info.Width > largest || codec.Info.Height > largest)
                return false;
            var read = new byte[codec.Info.Width * codec.Info.Height * 4];
            if (!Decode(codec, read))
                return false;
            Replace(codec.Info.Width, codec.Info.Height, read);
            return true;
        }
    }

    /// <summary>Decodes a file into pixels that are there already; false when it is damaged or of another size.</summary>
    public static bool Decode(ReadOnlySpan<byte> file, int width, int height, byte[] pixels) =>
        Read(file, codec => codec.Info.Width == width && codec.Info.Height == height && Decode(codec, pixels));

    static byte[]? DecodeFile(byte[] file, int width, int height)
    {
        var read = new byte[width * height * 4];
        return Decode(file, width, height, read) ? read : null;
    }

    /// <summary>Reads a file where it lies, without a copy. Nothing when it holds no picture.</summary>
    static unsafe T? Read<T>(ReadOnlySpan<byte> file, Func<SKCodec, T> use)
    {
        fixed (byte* at = file)
        {
            using var data = SKData.Create((nint)at, file.Length);
            using var codec = SKCodec.Create(data);
            return codec == null ? default : use(codec);
        }
    }

    static unsafe bool Decode(SKCodec codec, byte[] pixels)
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
