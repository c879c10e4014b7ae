using System.Buffers.Binary;

namespace Kestrin.Data;

/// <summary>
/// The frames of the chat and territory war connections, for both sides: a 32-bit length that counts itself, the cipher
/// mode, which is always plain, and an envelope. In a request four more bytes come before the envelope.
/// </summary>
public static class Frames
{
    /// <summary>The largest frame, with its length.</summary>
    public const int Largest = 16384;

    public const int LengthSize = 4;

    /// <summary>The next whole frame without its length, valid until the next one is asked for or more is received.</summary>
    /// <exception cref="InvalidDataException">The length is none.</exception>
    public static bool TryTake(this BufferStream received, out ArraySegment<byte> content)
    {
        content = default;
        var bytes = received.ReadableArraySegment;
        if (bytes.Count >= LengthSize)
        {
            var length = BinaryPrimitives.ReadUInt32LittleEndian(bytes);
            if (length is < LengthSize or > Largest)
                throw new InvalidDataException($"a frame of {length} bytes");
            if (length <= bytes.Count)
            {
                content = bytes[LengthSize..(int)length];
                return received.OnRead((int)length);
            }
        }
        received.Optimize();
        return false;
    }

    /// <param name="content">A frame without its length.</param>
    /// <exception cref="InvalidDataException">The frame holds no request.</exception>
    public static ProtocolReq ReadRequest(ArraySegment<byte> content) => Read<ProtocolReq>(content, isRequest: true);

    /// <param name="content">A frame without its length.</param>
    /// <exception cref="InvalidDataException">The frame holds no answer.</exception>
    public static ProtocolRes ReadAnswer(ArraySegment<byte> content) => Read<ProtocolRes>(content, isRequest: false);

    static T Read<T>(ArraySegment<byte> content, bool isRequest)
        where T : Protocol, new()
    {
        var wire = Wire.Reader(content);
        Head(wire, isRequest);
        return Protocol.Deserialize<T>(wire);
    }

    internal static void Head(Wire wire, bool isRequest)
    {
        byte mode = 0;
        var unused = 0;
        wire.Byte(ref mode);
        if (isRequest)
            wire.Int(ref unused);
    }
}
