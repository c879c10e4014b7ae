namespace Kestrin.Data;

/// <summary>What a request travels in.</summary>
public sealed class ProtocolReq : Protocol
{
    public long UserNo;
    public uint PacketNo;

    /// <summary>Missing after reading when its id is unknown.</summary>
    public Protocol? Protocol;

    public override void Fields(Wire wire)
    {
        wire.Long(ref UserNo);
        wire.UInt(ref PacketNo);
        wire.Message(ref Protocol);
    }
}

/// <summary>What an answer or a push travels in.</summary>
public sealed class ProtocolRes : Protocol
{
    public long UserNo;
    public uint PacketNo;
    public ResultCode Result;

    /// <summary>Missing after reading when its id is unknown.</summary>
    public Protocol? Protocol = new();

    public override void Fields(Wire wire)
    {
        wire.Long(ref UserNo);
        wire.UInt(ref PacketNo);
        wire.UShort(ref Result);
        wire.Message(ref Protocol);
    }
}

public sealed class EmptyProtocol() : Protocol(Packet.Empty);

public sealed class EmptyReq() : Protocol(Packet.EmptyReq);

public sealed class EmptyRes() : Protocol(Packet.EmptyRes);
