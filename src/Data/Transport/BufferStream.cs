namespace Kestrin.Data;

/// <summary>
/// A fixed store of bytes on their way, written at one end and read at the other. Sockets write into it and frames are read from it in
/// place.
/// </summary>
public sealed class BufferStream(int capacity = 2 * Frames.Largest)
{
    readonly byte[] buffer = new byte[capacity];
    int offsetR,
        offsetW,
        backupOffsetR,
        backupOffsetW;

    public int Capacity => capacity;
    public int Readable => offsetW - offsetR;
    public int Writable => capacity - offsetW;

    /// <summary>Valid until <see cref="Optimize"/>.</summary>
    public ArraySegment<byte> ReadableArraySegment => new(buffer, offsetR, Readable);

    public ArraySegment<byte> WritableArraySegment => new(buffer, offsetW, Writable);

    /// <summary>Copies as many bytes as there are, and leaves them to be read again.</summary>
    public int Peek(Span<byte> target)
    {
        var count = Math.Min(target.Length, Readable);
        ReadableArraySegment.AsSpan(0, count).CopyTo(target);
        return count;
    }

    public int Read(Span<byte> target)
    {
        var count = Peek(target);
        OnRead(count);
        return count;
    }

    /// <exception cref="ArgumentException">There is too little room.</exception>
    public void Write(ReadOnlySpan<byte> source)
    {
        source.CopyTo(WritableArraySegment);
        OnWrite(source.Length);
    }

    /// <summary>Counts bytes that were read in place. False, and nothing happens, when there are fewer.</summary>
    public bool OnRead(int count)
    {
        if (count < 0 || count > Readable)
            return false;
        offsetR += count;
        if (Readable == 0)
            Reset();
        return true;
    }

    /// <summary>Counts bytes that were written in place. False, and nothing happens, when there is no room for them.</summary>
    public bool OnWrite(int count)
    {
        if (count < 0 || count > Writable)
            return false;
        offsetW += count;
        return true;
    }

    /// <summary>Moves the bytes to the beginning, so that all the room lies behind them.</summary>
    public void Optimize()
    {
        var count = Readable;
        ReadableArraySegment.AsSpan().CopyTo(buffer);
        offsetR = 0;
        offsetW = count;
    }

    /// <summary>Notes both places for <see cref="Restore"/>.</summary>
    public void Save()
    {
        backupOffsetR = offsetR;
        backupOffsetW = offsetW;
    }

    public void Restore()
    {
        offsetR = backupOffsetR;
        offsetW = backupOffsetW;
    }

    public void Reset() => offsetR = offsetW = 0;
}
