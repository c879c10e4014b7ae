using System.Runtime.InteropServices;

namespace Kestrin.Engine;

/// <summary>
/// A picture as a graphics device takes it over: behind its pixels those of the same picture in half the size, and so on.
/// </summary>
public sealed class PictureLevels : IDisposable
{
    readonly LooseMemory memory;

    PictureLevels(int width, int height, int most)
    {
        Width = width;
        Height = height;
        var size = 0;
        for (var level = (Width: width, Height: height); ; level = Half(level))
        {
            size += level.Width * level.Height * 4;
            Count++;
            if (Count == most || level is (1, 1))
                break;
        }
        memory = new LooseMemory(size);
    }

    public int Width { get; private set; }
    public int Height { get; private set; }
    public int Count { get; private set; }
    public ReadOnlySpan<byte> Pixels => memory.Bytes;

    public void Dispose() => memory.Dispose();

    /// <summary>All of them, down to a single pixel.</summary>
    public static PictureLevels Of(ReadOnlySpan<byte> pixels, int width, int height)
    {
        var levels = new PictureLevels(width, height, int.MaxValue);
        pixels[..(width * height * 4)].CopyTo(levels.memory.Bytes);
        return levels.Fill();
    }

    /// <summary>Nothing when the file is damaged.</summary>
    public static PictureLevels? Decode(byte[] file, int width, int height, int count)
    {
        var levels = new PictureLevels(width, height, count);
        if (Picture.Decode(file, width, height, levels.memory.Bytes))
            return levels.Fill();
        levels.Dispose();
        return null;
    }

    /// <summary>Leaves out the largest, but for the last one.</summary>
    public PictureLevels Without(int levels)
    {
        for (; levels > 0 && Count > 1; levels--, Count--)
        {
            memory.Shorten(Width * Height * 4);
            (Width, Height) = Half((Width, Height));
        }
        return this;
    }

    PictureLevels Fill()
    {
        var level = (Width, Height);
        var pixels = memory.Bytes;
        for (var i = 1; i < Count; i++, level = Half(level))
        {
            var next = pixels[(level.Width * level.Height * 4)..];
            Halve(pixels, level.Width, level.Height, next);
            pixels = next;
        }
        return this;
    }

    static (int Width, int Height) Half((int Width, int Height) size) =>
        (Math.Max(1, size.Width / 2), Math.Max(1, size.Height / 2));

    /// <summary>Each pixel becomes the mean of four.</summary>
    public static void Halve(ReadOnlySpan<byte> pixels, int width, int height, Span<byte> half)
    {
        var size = Half((width, height));
        int right = width > 1 ? 1 : 0,
            down = height > 1 ? width : 0;
        var from = MemoryMarshal.Cast<byte, uint>(pixels);
        var to = MemoryMarshal.Cast<byte, uint>(half);
        for (var y = 0; y < size.Height; y++)
        {
            var above = from[(y * 2 * width)..];
            var below = above[down..];
            var row = to.Slice(y * size.Width, size.Width);
            for (var x = 0; x < row.Length; x++)
                row[x] = Mean(above[x * 2], above[x * 2 + right], below[x * 2], below[x * 2 + right]);
        }
    }

    /// <summary>Of each of the four bytes: two of them at a time have room to be added up.</summary>
    static uint Mean(uint a, uint b, uint c, uint d)
    {
        const uint even = 0x00FF00FF,
            rounding = 0x00020002;
        var low = (a & even) + (b & even) + (c & even) + (d & even) + rounding;
        var high = (a >> 8 & even) + (b >> 8 & even) + (c >> 8 & even) + (d >> 8 & even) + rounding;
        return low >> 2 & even | (high >> 2 & even) << 8;
    }
}
