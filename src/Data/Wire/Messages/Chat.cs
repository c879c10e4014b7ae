/*
 * Describes the chat exchange: looking up chat servers, logging in, sending and receiving
 * messages, changing channel and the alive pair. ChatServerInfoRes supplies a login key and a
 * channel id, and PROTOCOL_CHAT_LOGIN_REQ has fields of the same types for them. As elsewhere, the
 * call order in Fields fixes the layout for both ends.
 */
namespace Kestrin.Data;

public sealed class ChatServerInfoReq() : Protocol(Packet.ChatServerInfoReq)
{
    public long guildNo;

    public override void Fields(Wire wire) => wire.Long(ref guildNo);
}

public sealed class ChatServerInfoRes() : Protocol(Packet.ChatServerInfoRes)
{
    public _CHAT_SERVER_INFO chatServer = new();
    public int channelID;
    public _CHAT_SERVER_INFO guildChatServer = new();
    public List<_CHAT_SERVER_INFO> listAllChatServer = [];
    /// <summary>
    /// Has the same unsigned type as nLoginKey in PROTOCOL_CHAT_LOGIN_REQ, so the key fits there
    /// without a cast. Change both types together.
    /// </summary>
    public uint nLoginKey;

    public override void Fields(Wire wire)
    {
        wire.Record(ref chatServer);
        wire.Int(ref channelID);
        wire.Record(ref guildChatServer);
        wire.List(ref listAllChatServer);
        wire.UInt(ref nLoginKey);
    }
}

public sealed class PROTOCOL_CHAT_LOGIN_REQ() : Protocol(Packet.PROTOCOL_CHAT_LOGIN_REQ)
{
    public long nUserNo;
    public uint nLoginKey;
    public int nChannelId;
    public string Region = "";

    public override void Fields(Wire wire)
    {
        wire.Long(ref nUserNo);
        wire.UInt(ref nLoginKey);
        wire.Int(ref nChannelId);
        wire.Text(ref Region);
    }
}

public sealed class PROTOCOL_CHAT_LOGIN_RES() : Protocol(Packet.PROTOCOL_CHAT_LOGIN_RES);

public sealed class PROTOCOL_CHAT_SEND_MESSAGE() : Protocol(Packet.PROTOCOL_CHAT_SEND_MESSAGE)
{
    public _CHAT_INFO chatInfo = new();

    public override void Fields(Wire wire) => wire.Record(ref chatInfo);
}

/// <summary>
/// Carries the same record as PROTOCOL_CHAT_SEND_MESSAGE and differs only in its packet id, so a
/// change to _CHAT_INFO alters both directions.
/// </summary>
public sealed class PROTOCOL_CHAT_RECEIVE_MESSAGE() : Protocol(Packet.PROTOCOL_CHAT_RECEIVE_MESSAGE)
{
    public _CHAT_INFO chatInfo = new();

    public override void Fields(Wire wire) => wire.Record(ref chatInfo);
}

public sealed class PROTOCOL_CHAT_CHANGE_CHANNEL_REQ() : Protocol(Packet.PROTOCOL_CHAT_CHANGE_CHANNEL_REQ)
{
    public int nChannelId;

    public override void Fields(Wire wire) => wire.Int(ref nChannelId);
}

public sealed class PROTOCOL_CHAT_CHANGE_CHANNEL_RES() : Protocol(Packet.PROTOCOL_CHAT_CHANGE_CHANNEL_RES)
{
    public int nChannelId;

    public override void Fields(Wire wire) => wire.Int(ref nChannelId);
}

public sealed class PROTOCOL_CHAT_ALIVE_REQ() : Protocol(Packet.PROTOCOL_CHAT_ALIVE_REQ);

public sealed class PROTOCOL_CHAT_ALIVE_RES() : Protocol(Packet.PROTOCOL_CHAT_ALIVE_RES);
