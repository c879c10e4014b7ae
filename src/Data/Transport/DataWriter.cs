using System.Buffers.Binary;

namespace Kestrin.Data;

/// <summary>A frame to send, with one message. <see cref="Frames"/> says how frames are made.</summary>
/// <exception cref="InvalidOperationException">The message is too large for a frame.</exception>
public sealed class DataWriter
{
    readonly byte[] frame;

    /// <summary>A request.</summary>
    public DataWriter(Protocol message, long userNo)
    {
        PacketID = message.Packet;
        var envelope = new ProtocolReq
        {
            UserNo = userNo,
            PacketNo = (uint)NetGlobalData.PacketNo,
            Protocol = message,
        };
        frame = Write(envelope, isRequest: true);
    }

    /// <summary>An answer, or news that nobody has asked for.</summary>
    public DataWriter(ResultCode result, Protocol message, long userNo = 0)
    {
        PacketID = message.Packet;
        var envelope = new ProtocolRes
        {
            UserNo = userNo,
            Result = result,
            Protocol = message,
        };
        frame = Write(envelope, isRequest: false);
    }

    public Packet PacketID { get; }

    /// <summary>The whole frame.</summary>
    public byte[] GetStream() => frame;

    static byte[] Write(Protocol envelope, bool isRequest)
    {
        var wire = Wire.Writer();
        var length = 0;
        wire.Int(ref length);
        Frames.Head(wire, isRequest);
        Protocol.Serialize(wire, envelope);
        if (wire.Position > Frames.Largest)
            throw new InvalidOperationException($"a frame of {wire.Position} bytes: {Frames.Largest} are the limit");
        var frame = wire.Written.ToArray();
        BinaryPrimitives.WriteInt32LittleEndian(frame, frame.Length);
        return frame;
    }
}
