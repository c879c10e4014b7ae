/*
 * Messages for the handshake, sign-in, channel and time sync, client logs and repeated answers.
 * Each class hands its packet id to Protocol, and its Fields passes the fields by reference to
 * Wire, so one method serves both reading and writing. The order of the calls in Fields is the
 * layout of the message, so both ends must agree on it; the order of the declarations has no
 * effect on it. Classes without a Fields of their own add nothing to what Protocol provides.
 * ReTransmissionRes has no layout of its own and borrows that of the message inside it.
 */
namespace Kestrin.Data;

public sealed class HandShakeReq() : Protocol(Packet.HandShakeReq)
{
    public short VersionMajor,
        VersionMinor;
    public byte SignType;

    public override void Fields(Wire wire)
    {
        // Both versions are shorts, so swapping these two calls would raise no error but would
        // exchange the values.
        wire.Short(ref VersionMajor);
        wire.Short(ref VersionMinor);
        wire.Byte(ref SignType);
    }
}

public sealed class HandShakeRes() : Protocol(Packet.HandShakeRes)
{
    public uint Key1,
        Key2,
        Key3,
        Key4;
    /// <summary>
    /// The answer has a build and a patch where HandShakeReq has a minor version, so VersionMajor
    /// is the one version field found in both.
    /// </summary>
    public short VersionMajor,
        VersionBuild,
        VersionPatch;
    public DateTime KestrinDateTime;

    public override void Fields(Wire wire)
    {
        wire.UInt(ref Key1);
        wire.UInt(ref Key2);
        wire.UInt(ref Key3);
        wire.UInt(ref Key4);
        wire.Short(ref VersionMajor);
        wire.Short(ref VersionBuild);
        wire.Short(ref VersionPatch);
        // Ticks is a separate call from the Date that RecommendTeamInfoRes uses for its DateTime,
        // so the two can't be exchanged on one side alone.
        wire.Ticks(ref KestrinDateTime);
    }
}

public sealed class AuthReq() : Protocol(Packet.AuthReq)
{
    public eOSType OS;
    public string DeviceID = "";
    public string HalvornPID = "";
    public string HalvornGameToken = "";

    public override void Fields(Wire wire)
    {
        wire.Byte(ref OS);
        wire.CountedText(ref DeviceID);
        wire.CountedText(ref HalvornPID);
        wire.CountedText(ref HalvornGameToken);
    }
}

public sealed class AuthRes() : Protocol(Packet.AuthRes)
{
    public List<_HV_CHANNEL_INFO> ChannelList = [];
    public bool IsNewUser;
    public string SecurityToken = "";

    public override void Fields(Wire wire)
    {
        // The list goes first, so the flag and the token have no fixed position: where they start
        // depends on the channels before them.
        wire.List(ref ChannelList);
        wire.Bool(ref IsNewUser);
        wire.CountedText(ref SecurityToken);
    }
}

public sealed class ChannelSyncUserDataReq() : Protocol(Packet.ChannelSyncUserDataReq)
{
    public string HalvornPID = "";
    public string Region = "";
    public _HV_CHANNEL_INFO HalvornCID = new();

    public override void Fields(Wire wire)
    {
        wire.CountedText(ref HalvornPID);
        wire.CountedText(ref Region);
        wire.Record(ref HalvornCID);
    }
}

public sealed class ChannelSyncUserDataRes() : Protocol(Packet.ChannelSyncUserDataRes)
{
    public uint Hash;
    public long UserNo;
    public int UserExp;
    public string HalvornPID = "";
    public string UserName = "";

    public override void Fields(Wire wire)
    {
        // Hash comes before UserNo here, while LogInRes sends UserNo first.
        wire.UInt(ref Hash);
        wire.Long(ref UserNo);
        wire.Int(ref UserExp);
        // Text is used here although ChannelSyncUserDataReq sends its HalvornPID with CountedText,
        // so the call can't be copied from one to the other.
        wire.Text(ref HalvornPID);
        wire.Text(ref UserName);
    }
}

public sealed class LogInReq() : Protocol(Packet.LogInReq)
{
    public string HalvornPID = "";
    public _HV_CHANNEL_INFO HalvornCID = new();
    public string UserName = "";
    public eOSType OSType;
    public string StoreType = "";
    /// <summary>
    /// Starts as null although the type says otherwise: null! only quiets the compiler. Set it
    /// before writing the message; the other strings here start empty.
    /// </summary>
    public string Region = null!;
    public int TitleId;
    public string CertValue = "";
    public string CountryCode = "";

    public override void Fields(Wire wire)
    {
        wire.Text(ref HalvornPID);
        wire.Record(ref HalvornCID);
        wire.Text(ref UserName);
        wire.Byte(ref OSType);
        wire.Text(ref StoreType);
        // Region goes through RawText while the other strings of this message go through Text.
        wire.RawText(ref Region);
        wire.Int(ref TitleId);
        wire.Text(ref CertValue);
        wire.Text(ref CountryCode);
    }
}

public sealed class LogInRes() : Protocol(Packet.LogInRes)
{
    public long UserNo;
    public uint Hash;
    public int Timezone;
    public DateTime KestrinDateTime;
    public string UserName = "";
    public _BLOCK_INFO UserBlock = new();
    public bool CertOK;

    public override void Fields(Wire wire)
    {
        wire.Long(ref UserNo);
        wire.UInt(ref Hash);
        wire.Int(ref Timezone);
        wire.Ticks(ref KestrinDateTime);
        // CountedText here, where LogInReq uses Text for its UserName.
        wire.CountedText(ref UserName);
        wire.Record(ref UserBlock);
        wire.Bool(ref CertOK);
    }
}

public sealed class ReTransmissionReq() : Protocol(Packet.ReTransmissionReq)
{
    public uint PacketNo;

    public override void Fields(Wire wire) => wire.UInt(ref PacketNo);
}

/// <summary>An earlier answer once more, without its id: a reader has to put a message of the right class here first.</summary>
public sealed class ReTransmissionRes() : Protocol(Packet.ReTransmissionRes)
{
    /// <summary>
    /// A writer sets this to the answer to repeat. A reader sets it to an empty message of the
    /// expected class, because the data doesn't say which class it is.
    /// </summary>
    public Protocol? protocol;

    public override void Fields(Wire wire)
    {
        // Checked in both directions, before Wire is touched, so a missing message stops the call
        // with nothing half done.
        if (protocol is null)
            throw new InvalidDataException("no message to repeat");
        // Runs the Fields of the inner message. With a KestrinTimeSyncRes inside, the result is
        // Timezone and then KestrinDateTime, with nothing added around them.
        protocol.Fields(wire);
    }
}

public sealed class KestrinTimeSyncReq() : Protocol(Packet.KestrinTimeSyncReq);

public sealed class KestrinTimeSyncRes() : Protocol(Packet.KestrinTimeSyncRes)
{
    public int Timezone;
    public DateTime KestrinDateTime;

    public override void Fields(Wire wire)
    {
        // The same two calls in the same order as the Timezone and KestrinDateTime pair inside
        // LogInRes.
        wire.Int(ref Timezone);
        wire.Ticks(ref KestrinDateTime);
    }
}

public sealed class SynchronizeChannelInfoReq() : Protocol(Packet.SynchronizeChannelInfoReq)
{
    public _HV_CHANNEL_INFO HalvornCID = new();

    public override void Fields(Wire wire) => wire.Record(ref HalvornCID);
}

public sealed class SynchronizeChannelInfoRes() : Protocol(Packet.SynchronizeChannelInfoRes);

public sealed class ClientLogReq() : Protocol(Packet.ClientLogReq)
{
    public string log = "";

    public override void Fields(Wire wire) => wire.CountedText(ref log);
}

public sealed class ClientLogRes() : Protocol(Packet.ClientLogRes);

/// <summary>
/// Has the same layout as PROTOCOL_AGENT_WEB_GET_RES_PACKET_RESPONSE, so only the packet id tells
/// the two apart.
/// </summary>
public sealed class PROTOCOL_WEB_AGENT_REG_RES_PACKET_ASYNC_REQUEST()
    : Protocol(Packet.PROTOCOL_WEB_AGENT_REG_RES_PACKET_ASYNC_REQUEST)
{
    public long UserNo;
    public ProtocolRes Response = new();

    public override void Fields(Wire wire)
    {
        wire.Long(ref UserNo);
        // Response has a fixed type, so a reader need not prepare it first as it must for
        // ReTransmissionRes.
        wire.Record(ref Response);
    }
}

public sealed class PROTOCOL_WEB_AGENT_GET_RES_PACKET_REQUEST() : Protocol(Packet.PROTOCOL_WEB_AGENT_GET_RES_PACKET_REQUEST)
{
    public long UserNo;
    /// <summary>
    /// A uint, as in ReTransmissionReq, so a number taken from there fits without conversion.
    /// </summary>
    public uint PacketNo;

    public override void Fields(Wire wire)
    {
        wire.Long(ref UserNo);
        wire.UInt(ref PacketNo);
    }
}

public sealed class PROTOCOL_AGENT_WEB_GET_RES_PACKET_RESPONSE() : Protocol(Packet.PROTOCOL_AGENT_WEB_GET_RES_PACKET_RESPONSE)
{
    public long UserNo;
    public ProtocolRes Response = new();

    public override void Fields(Wire wire)
    {
        wire.Long(ref UserNo);
        wire.Record(ref Response);
    }
}
