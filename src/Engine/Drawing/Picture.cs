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
    (bool IsWhole, Task<PictureLevels?> Decoding)? prepared;
    bool isMeasured;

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
            pixels = new byte[Width * Height * 4];
            if (!Decode(file, Width, Height, pixels))
                NoteDamage();
            return pixels;
        }
        private set => pixels = value;
    }

    /// <summary>
    /// The device has it at half its size. So backgrounds are shown in a window of the usual size; the rest would only take time and
    /// memory.
    /// </summary>
    public bool IsHalved { get; set; }

    /// <summary>In pixels. Smaller pictures move about, and between the window's pixels half of theirs would be less sharp.</summary>
    const int LeastBackground = 2_000_000;

    /// <summary>Pixels for each of the window's from which on half of them show the same picture.</summary>
    public const float DoubleDensity = 1.97f;

    /// <summary>A window that springs open stretches its pictures for a moment, which needs no others.</summary>
    public const float LeastDoubleDensity = 1.75f;

    public bool IsBackground => Width * Height >= LeastBackground;

    /// <summary>It keeps the file that it was read from.</summary>
    public bool IsFile => file != null;

    /// <summary>It will be drawn soon: decodes it in the background.</summary>
    /// <param name="density">Its pixels for each of the window's; nothing when that is not known yet.</param>
    public void Prepare(float? density = null)
    {
        if (file is not { } kept)
            return;
        var wasHalved = IsHalved;
        if (density is { } known)
        {
            IsHalved = known >= DoubleDensity && IsBackground && (IsHalved || !isMeasured);
            isMeasured = true;
        }
        if (pixels != null || OnDevice != null && IsHalved == wasHalved || prepared is { } begun && (begun.IsWhole || IsHalved))
            return;
        var half = IsHalved;
        prepared = (
            !half,
            Task.Run(() =>
                half
                    ? PictureLevels.Decode(kept, Width, Height, 2)?.Without(1)
                    : PictureLevels.Decode(kept, Width, Height, density == null ? 2 : 1)
            )
        );
    }

    /// <summary>What the device takes over; nothing for a camera's target.</summary>
    public PictureLevels? TakeLevels()
    {
        PictureLevels? levels = null;
        if (pixels == null && file != null)
        {
            levels =
                prepared is { } begun && (begun.IsWhole || IsHalved)
                    ? begun.Decoding.Result
                    : PictureLevels.Decode(file, Width, Height, IsHalved ? 2 : 1);
            if (levels == null)
                NoteDamage();
        }
        prepared = null;
        levels ??= Pixels is { } all ? PictureLevels.Of(all, Width, Height) : null;
        return IsHalved ? levels?.Without(1) : levels;
    }

    /// <summary>The device has let go of it.</summary>
    internal void LeaveDevice()
    {
        OnDevice = null;
        isMeasured = false;
    }

    /// <summary>It stays empty.</summary>
    void NoteDamage()
    {
        Log.Error($"The picture {Name} is damaged");
        file = null;
        pixels = new byte[Width * Height * 4];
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

    /// <summary>
    /// A PNG or JPG file's content as a picture; nothing when it is damaged or larger than the limit. Once the device has it, only
    /// the file is kept, which is far smaller.
    /// </summary>
    public static Picture? Decode(ReadOnlySpan<byte> file, int largest = 8192)
    {
        var picture = new Picture
        {
            Width = 1,
            Height = 1,
            Pixels = new byte[4],
        };
        if (!picture.Load(file, largest))
            return null;
        picture.file = file.ToArray();
        return picture;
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

        unsafe bool Take(SKCodec codec)
        {
            if (codec.Info.Width > largest || codec.Info.Height > largest)
                return false;
            var read = new byte[codec.Info.Width * codec.Info.Height * 4];
            fixed (byte* to = read)
                if (!Decode(codec, (nint)to))
                    return false;
            Replace(codec.Info.Width, codec.Info.Height, read);
            return true;
        }
    }

    /// <summary>Decodes a file into pixels that are there already; false when it is damaged or of another size.</summary>
    public static unsafe bool Decode(ReadOnlySpan<byte> file, int width, int height, Span<byte> pixels)
    {
        fixed (byte* start = pixels)
        {
            var to = (nint)start;
            return Read(file, codec => codec.Info.Width == width && codec.Info.Height == height && Decode(codec, to));
        }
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

    static bool Decode(SKCodec codec, nint pixels)
    {
        var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        return codec.GetPixels(info, pixels) is SKCodecResult.Success or SKCodecResult.IncompleteInput;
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
        IsHalved = false;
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
        if (file == null)
            return;
        pixels = null;
        if (prepared is { Decoding: { IsCompleted: true } decoding })
        {
            decoding.Result?.Dispose();
            prepared = null;
        }
    }

    /// <summary>Half as large, each pixel the mean of four: pictures drawn too large get smooth edges so.</summary>
    public Picture? Halved()
    {
        if (Pixels == null || Width < 2 || Height < 2)
            return null;
        var half = new byte[Width / 2 * (Height / 2) * 4];
        PictureLevels.Halve(Pixels, Width, Height, half);
        return new Picture(Width / 2, Height / 2, half);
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
        // Hidden widgets may refer to it for as long as they live.
        pixels = file = null;
        GC.SuppressFinalize(this);
    }

    /// <summary>Nobody refers to it any more: the device must let go of its part, too, which only the main thread may do.</summary>
    ~Picture()
    {
        if (OnDevice is { } device)
            World.Post(device.Dispose);
    }
}
