/*
 * Messages of the guild chat and of the links between servers. A command often exists twice: a
 * TOOL_AGENT request and an AGENT_WEB request with the same fields, so the agent can hand the
 * operators' command on to the game servers. The game server's answers and most of the answers to
 * the tool carry a ServerId, which tells who answered. Each class gives its packet id to Protocol
 * and lists its fields to Wire in the order both ends must use. Layouts that look alike are
 * separate classes, so a change to one has to be repeated in its counterpart.
 */
namespace Kestrin.Data;

// Guild chat, and what the servers tell each other: WEB is the game server, AGENT the agent server, CHAT the chat server,
// TOOL the operators' tool.

public sealed class PROTOCOL_REMOVE_USER_INFO_REQ() : Protocol(Packet.PROTOCOL_REMOVE_USER_INFO_REQ)
{
    /// <summary>
    /// The user is named by a whole _SSID record, not by a bare user number as in the kick-out
    /// messages.
    /// </summary>
    public _SSID ssid = new();

    public override void Fields(Wire wire) => wire.Record(ref ssid);
}

public sealed class PROTOCOL_REMOVE_USER_INFO_RES() : Protocol(Packet.PROTOCOL_REMOVE_USER_INFO_RES);

public sealed class PROTOCOL_GUILD_CHAT_LOGIN_REQ() : Protocol(Packet.PROTOCOL_GUILD_CHAT_LOGIN_REQ)
{
    public long UserNo;
    public uint LoginKey;
    public long GuildNo;
    /// <summary>
    /// Null until it is set or read, despite its type. It is a string here, while the server
    /// messages below use the eRegion enum, so passing it on needs a conversion.
    /// </summary>
    public string Region = null!;

    public override void Fields(Wire wire)
    {
        wire.Long(ref UserNo);
        wire.UInt(ref LoginKey);
        wire.Long(ref GuildNo);
        // RawText, the same call LogInReq uses for its Region, and not the Text used for names and
        // notices.
        wire.RawText(ref Region);
    }
}

public sealed class PROTOCOL_GUILD_CHAT_LOGIN_RES() : Protocol(Packet.PROTOCOL_GUILD_CHAT_LOGIN_RES);

/// <summary>
/// Same layout as PROTOCOL_GUILD_CHAT_RECEIVE_MESSAGE, so one chatInfo can go from the message that
/// comes in to the one that goes out.
/// </summary>
public sealed class PROTOCOL_GUILD_CHAT_SEND_MESSAGE() : Protocol(Packet.PROTOCOL_GUILD_CHAT_SEND_MESSAGE)
{
    public _GUILD_CHAT_INFO chatInfo = new();

    public override void Fields(Wire wire) => wire.Record(ref chatInfo);
}

public sealed class PROTOCOL_GUILD_CHAT_RECEIVE_MESSAGE() : Protocol(Packet.PROTOCOL_GUILD_CHAT_RECEIVE_MESSAGE)
{
    public _GUILD_CHAT_INFO chatInfo = new();

    public override void Fields(Wire wire) => wire.Record(ref chatInfo);
}

public sealed class PROTOCOL_WEB_AGENT_CHAT_REG_REQ() : Protocol(Packet.PROTOCOL_WEB_AGENT_CHAT_REG_REQ)
{
    public long nUserNo;
    /// <summary>
    /// A uint here, as in the guild chat login, but a long in PROTOCOL_CHAT_AGENT_LOGIN_REQ. Each
    /// uint fits in a long, up to 4,294,967,295, so widen it before comparing the two.
    /// </summary>
    public uint nLoginKey;

    public override void Fields(Wire wire)
    {
        wire.Long(ref nUserNo);
        wire.UInt(ref nLoginKey);
    }
}

public sealed class PROTOCOL_CHAT_AGENT_LOGIN_REQ() : Protocol(Packet.PROTOCOL_CHAT_AGENT_LOGIN_REQ)
{
    /// <summary>
    /// Both numbers are longs, so this login key goes through Long and not UInt. Declaring it as
    /// uint would change the layout.
    /// </summary>
    public long nUserNo,
        nLoginKey;

    public override void Fields(Wire wire)
    {
        wire.Long(ref nUserNo);
        wire.Long(ref nLoginKey);
    }
}

/// <summary>
/// Adds no fields, so the chat server gets no user number back and must know which login the answer
/// belongs to.
/// </summary>
public sealed class PROTOCOL_CHAT_AGENT_LOGIN_RES() : Protocol(Packet.PROTOCOL_CHAT_AGENT_LOGIN_RES);

public sealed class PROTOCOL_CHAT_DATA_RELOAD_REQUEST() : Protocol(Packet.PROTOCOL_CHAT_DATA_RELOAD_REQUEST);

/// <summary>
/// Carries a ServerId, unlike the tool's and the chat server's reload requests, which add no
/// fields.
/// </summary>
public sealed class PROTOCOL_AGENT_WEB_DATA_RELOAD_REQUEST() : Protocol(Packet.PROTOCOL_AGENT_WEB_DATA_RELOAD_REQUEST)
{
    public int ServerId;

    public override void Fields(Wire wire) => wire.Int(ref ServerId);
}

public sealed class PROTOCOL_WEB_AGENT_DATA_RELOAD_RESPONSE() : Protocol(Packet.PROTOCOL_WEB_AGENT_DATA_RELOAD_RESPONSE)
{
    public int ServerId;

    public override void Fields(Wire wire) => wire.Int(ref ServerId);
}

/// <summary>
/// The class name ends in REQ but the packet id in REQUEST, so a search for one will not find the
/// other.
/// </summary>
public sealed class PROTOCOL_AGENT_CHAT_NOTIFY_REQ() : Protocol(Packet.PROTOCOL_AGENT_CHAT_NOTIFY_REQUEST)
{
    public string SenderName = "";
    public string NotifyMessage = "";
    public eRegion Region;
    /// <summary>
    /// Not part of PROTOCOL_TOOL_AGENT_NOTIFY_REQ. When a notice from there is passed on, this has
    /// to be set separately or it stays 0.
    /// </summary>
    public int ChattingType;

    public override void Fields(Wire wire)
    {
        wire.Text(ref SenderName);
        wire.Text(ref NotifyMessage);
        wire.Byte(ref Region);
        wire.Int(ref ChattingType);
    }
}

public sealed class PROTOCOL_AGENT_WEB_GUILD_INFO_SYNC_REQUEST() : Protocol(Packet.PROTOCOL_AGENT_WEB_GUILD_INFO_SYNC_REQUEST)
{
    public eRegion Region;
    public long GuildNo,
        UserNo;

    public override void Fields(Wire wire)
    {
        wire.Byte(ref Region);
        // Guild first, then user. Both are longs, so a swap would go unnoticed and name the wrong
        // guild and user.
        wire.Long(ref GuildNo);
        wire.Long(ref UserNo);
    }
}

/// <summary>
/// Reports the server but not the guild or user, so an answer can't be matched to one of several
/// open requests by its fields.
/// </summary>
public sealed class PROTOCOL_WEB_AGENT_GUILD_INFO_SYNC_RESPONSE() : Protocol(Packet.PROTOCOL_WEB_AGENT_GUILD_INFO_SYNC_RESPONSE)
{
    public int ServerId;

    public override void Fields(Wire wire) => wire.Int(ref ServerId);
}

/// <summary>
/// The same region and user as in the tool's request, in the same order, so the values can be
/// copied straight across.
/// </summary>
public sealed class PROTOCOL_AGENT_WEB_USER_UNREGIST_SYNC_REQUEST()
    : Protocol(Packet.PROTOCOL_AGENT_WEB_USER_UNREGIST_SYNC_REQUEST)
{
    public eRegion Region;
    public long UserNo;

    public override void Fields(Wire wire)
    {
        wire.Byte(ref Region);
        wire.Long(ref UserNo);
    }
}

public sealed class PROTOCOL_WEB_AGENT_USER_UNREGIST_SYNC_RESPONSE()
    : Protocol(Packet.PROTOCOL_WEB_AGENT_USER_UNREGIST_SYNC_RESPONSE)
{
    public int ServerId;

    public override void Fields(Wire wire) => wire.Int(ref ServerId);
}

public sealed class PROTOCOL_AGENT_WEB_PVP_SCORE_UPDATE_REQUEST() : Protocol(Packet.PROTOCOL_AGENT_WEB_PVP_SCORE_UPDATE_REQUEST)
{
    public eRegion Region;
    public long UserNo;
    /// <summary>
    /// A plain int with no sign of whether it replaces the score or is added to it; the layout is
    /// the same either way.
    /// </summary>
    public int PvpScore;

    public override void Fields(Wire wire)
    {
        wire.Byte(ref Region);
        wire.Long(ref UserNo);
        wire.Int(ref PvpScore);
    }
}

public sealed class PROTOCOL_WEB_AGENT_PVP_SCORE_UPDATE_RESPONSE() : Protocol(Packet.PROTOCOL_WEB_AGENT_PVP_SCORE_UPDATE_RESPONSE)
{
    public int ServerId;

    public override void Fields(Wire wire) => wire.Int(ref ServerId);
}

/// <summary>
/// Names the user without a region, unlike the unregister and score requests.
/// </summary>
public sealed class PROTOCOL_AGENT_WEB_USER_KICK_OUT_REQUEST() : Protocol(Packet.PROTOCOL_AGENT_WEB_USER_KICK_OUT_REQUEST)
{
    public long UserNo;

    public override void Fields(Wire wire) => wire.Long(ref UserNo);
}

public sealed class PROTOCOL_WEB_AGENT_USER_KICK_OUT_RESPONSE() : Protocol(Packet.PROTOCOL_WEB_AGENT_USER_KICK_OUT_RESPONSE)
{
    public int ServerId;

    public override void Fields(Wire wire) => wire.Int(ref ServerId);
}

public sealed class PROTOCOL_AGENT_WEB_ADD_PACKAGE_REQUEST() : Protocol(Packet.PROTOCOL_AGENT_WEB_ADD_PACKAGE_REQUEST)
{
    public long UserNo;
    /// <summary>
    /// The user number goes ahead of this, in the same order as in the tool's version of the
    /// request.
    /// </summary>
    public int GoodsId;

    public override void Fields(Wire wire)
    {
        wire.Long(ref UserNo);
        wire.Int(ref GoodsId);
    }
}

public sealed class PROTOCOL_WEB_AGENT_ADD_PACKAGE_RESPONSE() : Protocol(Packet.PROTOCOL_WEB_AGENT_ADD_PACKAGE_RESPONSE)
{
    public int ServerId;

    public override void Fields(Wire wire) => wire.Int(ref ServerId);
}

/// <summary>
/// Adds no fields, so the guild can't be taken from this message and has to be known from the
/// connection or an earlier login.
/// </summary>
public sealed class PROTOCOL_GUILD_CHAT_HISTORY_REQUEST() : Protocol(Packet.PROTOCOL_GUILD_CHAT_HISTORY_REQUEST);

public sealed class PROTOCOL_GUILD_CHAT_HISTORY_RESPONSE() : Protocol(Packet.PROTOCOL_GUILD_CHAT_HISTORY_RESPONSE)
{
    /// <summary>
    /// A list of _GUILD_BOARD, although the chatInfo of the send and receive messages is a single
    /// _GUILD_CHAT_INFO; the shared name does not mean a shared type.
    /// </summary>
    public List<_GUILD_BOARD> chatInfo = [];

    public override void Fields(Wire wire) => wire.List(ref chatInfo);
}

/// <summary>
/// The first three fields of PROTOCOL_AGENT_CHAT_NOTIFY_REQ in the same order, without the
/// ChattingType at its end.
/// </summary>
public sealed class PROTOCOL_TOOL_AGENT_NOTIFY_REQ() : Protocol(Packet.PROTOCOL_TOOL_AGENT_NOTIFY_REQ)
{
    public string SenderName = "";
    public string NotifyMessage = "";
    public eRegion Region;

    public override void Fields(Wire wire)
    {
        wire.Text(ref SenderName);
        wire.Text(ref NotifyMessage);
        wire.Byte(ref Region);
    }
}

/// <summary>
/// Adds no ServerId, unlike the other answers to the tool.
/// </summary>
public sealed class PROTOCOL_TOOL_AGENT_NOTIFY_RES() : Protocol(Packet.PROTOCOL_TOOL_AGENT_NOTIFY_RES);

public sealed class PROTOCOL_TOOL_AGENT_DATA_RELOAD_REQ() : Protocol(Packet.PROTOCOL_TOOL_AGENT_DATA_RELOAD_REQ);

public sealed class PROTOCOL_TOOL_AGENT_DATA_RELOAD_RES() : Protocol(Packet.PROTOCOL_TOOL_AGENT_DATA_RELOAD_RES)
{
    public int ServerId;

    public override void Fields(Wire wire) => wire.Int(ref ServerId);
}

public sealed class PROTOCOL_TOOL_AGENT_KICK_OUT_USER_REQ() : Protocol(Packet.PROTOCOL_TOOL_AGENT_KICK_OUT_USER_REQ)
{
    public long UserNo;

    public override void Fields(Wire wire) => wire.Long(ref UserNo);
}

public sealed class PROTOCOL_TOOL_AGENT_KICK_OUT_USER_RES() : Protocol(Packet.PROTOCOL_TOOL_AGENT_KICK_OUT_USER_RES)
{
    public int ServerId;

    public override void Fields(Wire wire) => wire.Int(ref ServerId);
}

/// <summary>
/// Matches PROTOCOL_AGENT_WEB_GUILD_INFO_SYNC_REQUEST field for field, so a new field here has to
/// be added there too if it is to reach the game server.
/// </summary>
public sealed class PROTOCOL_TOOL_AGENT_GUILD_INFO_SYNC_REQ() : Protocol(Packet.PROTOCOL_TOOL_AGENT_GUILD_INFO_SYNC_REQ)
{
    public eRegion Region;
    public long GuildNo,
        UserNo;

    public override void Fields(Wire wire)
    {
        wire.Byte(ref Region);
        wire.Long(ref GuildNo);
        wire.Long(ref UserNo);
    }
}

public sealed class PROTOCOL_TOOL_AGENT_GUILD_INFO_SYNC_RES() : Protocol(Packet.PROTOCOL_TOOL_AGENT_GUILD_INFO_SYNC_RES)
{
    public int ServerId;

    public override void Fields(Wire wire) => wire.Int(ref ServerId);
}

public sealed class PROTOCOL_TOOL_AGENT_USER_UNREGIST_SYNC_REQ() : Protocol(Packet.PROTOCOL_TOOL_AGENT_USER_UNREGIST_SYNC_REQ)
{
    /// <summary>
    /// The enum goes through Byte and comes first, ahead of the user number, as in the other
    /// requests that carry both.
    /// </summary>
    public eRegion Region;
    public long UserNo;

    public override void Fields(Wire wire)
    {
        wire.Byte(ref Region);
        wire.Long(ref UserNo);
    }
}

public sealed class PROTOCOL_TOOL_AGENT_USER_UNREGIST_SYNC_RES() : Protocol(Packet.PROTOCOL_TOOL_AGENT_USER_UNREGIST_SYNC_RES)
{
    public int ServerId;

    public override void Fields(Wire wire) => wire.Int(ref ServerId);
}

/// <summary>
/// Region, user and score keep the order of PROTOCOL_AGENT_WEB_PVP_SCORE_UPDATE_REQUEST, but the
/// two packet ids differ, so the tool's message can't be passed on as it is.
/// </summary>
public sealed class PROTOCOL_TOOL_AGENT_PVP_SCORE_UPDATE_REQ() : Protocol(Packet.PROTOCOL_TOOL_AGENT_PVP_SCORE_UPDATE_REQ)
{
    public eRegion Region;
    public long UserNo;
    public int PvpScore;

    public override void Fields(Wire wire)
    {
        wire.Byte(ref Region);
        wire.Long(ref UserNo);
        wire.Int(ref PvpScore);
    }
}

public sealed class PROTOCOL_TOOL_AGENT_PVP_SCORE_UPDATE_RES() : Protocol(Packet.PROTOCOL_TOOL_AGENT_PVP_SCORE_UPDATE_RES)
{
    public int ServerId;

    public override void Fields(Wire wire) => wire.Int(ref ServerId);
}

public sealed class PROTOCOL_TOOL_AGENT_ADD_PACKAGE_REQ() : Protocol(Packet.PROTOCOL_TOOL_AGENT_ADD_PACKAGE_REQ)
{
    public long UserNo;
    public int GoodsId;

    public override void Fields(Wire wire)
    {
        wire.Long(ref UserNo);
        wire.Int(ref GoodsId);
    }
}

public sealed class PROTOCOL_TOOL_AGENT_ADD_PACKAGE_RES() : Protocol(Packet.PROTOCOL_TOOL_AGENT_ADD_PACKAGE_RES)
{
    /// <summary>
    /// Stays 0 unless the answering side sets it, so 0 can't be told from a server whose id is 0.
    /// </summary>
    public int ServerId;

    public override void Fields(Wire wire) => wire.Int(ref ServerId);
}

/// <summary>
/// Adds no fields, so it carries no time of its own; the packet id is the whole request.
/// </summary>
public sealed class PROTOCOL_TOOL_AGENT_TIME_NOTIFY_REQ() : Protocol(Packet.PROTOCOL_TOOL_AGENT_TIME_NOTIFY_REQ);
