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

    public static byte[] Request(Protocol message, long userNo, int packetNo) =>
        Frame(
            new ProtocolReq
            {
                UserNo = userNo,
                PacketNo = (uint)packetNo,
                Protocol = message,
            },
            isRequest: true
        );

    public static byte[] Answer(Protocol message, ResultCode result = ResultCode.Success, long userNo = 0) =>
        Frame(
            new ProtocolRes
            {
                UserNo = userNo,
                Result = result,
                Protocol = message,
            },
            isRequest: false
        );

    /// <param name="content">A frame without its length.</param>
    /// <exception cref="InvalidDataException">The frame holds no request.</exception>
    public static ProtocolReq ReadRequest(ArraySegment<byte> content) => Read<ProtocolReq>(content, isRequest: true);

    /// <param name="content">A frame without its length.</param>
    /// <exception cref="InvalidDataException">The frame holds no answer.</exception>
    public static ProtocolRes ReadAnswer(ArraySegment<byte> content) => Read<ProtocolRes>(content, isRequest: false);

    static byte[] Frame(Protocol envelope, bool isRequest)
    {
        var wire = Wire.Writer();
        var length = 0;
        wire.Int(ref length);
        Head(wire, isRequest);
        Protocol.Serialize(wire, envelope);
        if (wire.Position > Largest)
            throw new InvalidOperationException($"a frame of {wire.Position} bytes: {Largest} are the limit");
        var frame = wire.Written.ToArray();
        BinaryPrimitives.WriteInt32LittleEndian(frame, frame.Length);
        return frame;
    }

    static T Read<T>(ArraySegment<byte> content, bool isRequest)
        where T : Protocol, new()
    {
        var wire = Wire.Reader(content);
        Head(wire, isRequest);
        return Protocol.Deserialize<T>(wire);
    }

    static void Head(Wire wire, bool isRequest)
    {
        byte mode = 0;
        var unused = 0;
        wire.Byte(ref mode);
        if (isRequest)
            wire.Int(ref unused);
    }
}
