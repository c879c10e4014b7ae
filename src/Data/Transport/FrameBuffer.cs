using System.Buffers.Binary;

namespace Kestrin.Data;

/// <summary>Cuts received bytes into frames, in place. It has room for an unfinished frame and a full one behind it.</summary>
public sealed class FrameBuffer
{
    readonly byte[] bytes = new byte[2 * Frames.Largest];
    int start;
    int end;

    /// <summary>Where the next bytes go. The frames taken before are overwritten.</summary>
    public Memory<byte> Free()
    {
        bytes.AsSpan(start, end - start).CopyTo(bytes);
        (start, end) = (0, end - start);
        return bytes.AsMemory(end);
    }

    /// <summary>Counts bytes that were received into <see cref="Free"/>.</summary>
    public void Received(int count) => end += count;

    /// <summary>The next whole frame without its length, valid until more is received.</summary>
    /// <exception cref="InvalidDataException">The length is none.</exception>
    public bool TryTake(out ArraySegment<byte> content)
    {
        content = default;
        if (end - start < Frames.LengthSize)
            return false;
        var length = BinaryPrimitives.ReadUInt32LittleEndian(bytes.AsSpan(start));
        if (length is < Frames.LengthSize or > Frames.Largest)
            throw new InvalidDataException($"a frame of {length} bytes");
        if (length > end - start)
            return false;
        content = new ArraySegment<byte>(bytes, start + Frames.LengthSize, (int)length - Frames.LengthSize);
        start += (int)length;
        return true;
    }
}
