/*
 * Messages for finding, creating and joining guilds, and for reading guild and member data.
 * Joining can take two steps: GuildJoinReq asks, and GuildJoinResponseReq accepts or refuses a
 * user, with list messages for requests sent and received and a cancel message for withdrawing
 * one. Each class passes its Packet value to Protocol, and Fields hands its data to Wire in layout
 * order. GuildCreateRes and GuildInfoRes carry paired records that may be null together.
 */
namespace Kestrin.Data;

public sealed class GuildSearchReq() : Protocol(Packet.GuildSearchReq)
{
    public string szGuildName = "";

    public override void Fields(Wire wire) => wire.Text(ref szGuildName);
}

public sealed class GuildSearchRes() : Protocol(Packet.GuildSearchRes)
{
    public _GUILD GuildInfo = new();

    public override void Fields(Wire wire) => wire.Record(ref GuildInfo);
}

public sealed class GuildNameDuplicateCheckReq() : Protocol(Packet.GuildNameDuplicateCheckReq)
{
    public string szGuildName = "";

    public override void Fields(Wire wire) => wire.Text(ref szGuildName);
}

/// <summary>
/// The response adds no data of its own, so there is no field here that says whether the name is
/// taken. A handler must not expect one.
/// </summary>
public sealed class GuildNameDuplicateCheckRes() : Protocol(Packet.GuildNameDuplicateCheckRes);

public sealed class GuildCreateReq() : Protocol(Packet.GuildCreateReq)
{
    public string szGuildName = "";
    /// <summary>
    /// Despite the name this is a list of ints, so it goes through Numbers and may hold several
    /// entries or none.
    /// </summary>
    public List<int> nGuildEmblem = [];
    public bool bAutoJoin;
    public string szGuildIntroduceText = "";
    public byte Language;

    public override void Fields(Wire wire)
    {
        wire.Text(ref szGuildName);
        wire.Numbers(ref nGuildEmblem);
        wire.Bool(ref bAutoJoin);
        wire.Text(ref szGuildIntroduceText);
        wire.Byte(ref Language);
    }
}

public sealed class GuildCreateRes() : Protocol(Packet.GuildCreateRes)
{
    /// <summary>
    /// Null until assigned, so a creation that yields no guild can leave both fields alone. When it
    /// succeeds, set both before the message is handed to Wire.
    /// </summary>
    public _GUILD Guild = null!;
    public _USER_BASE_INFO UserBase = null!; // both or neither: an answer with only one of the two carries two empty records

    public override void Fields(Wire wire)
    {
        wire.Records(ref Guild, ref UserBase);
    }
}

public sealed class GuildJoinReq() : Protocol(Packet.GuildJoinReq)
{
    public long GuildNo;

    public override void Fields(Wire wire) => wire.Long(ref GuildNo);
}

public sealed class GuildJoinRes() : Protocol(Packet.GuildJoinRes)
{
    /// <summary>
    /// The flag does not alter the layout: the guild list and the user record are passed with
    /// either value. Read it to decide how to treat them, not whether they are present.
    /// </summary>
    public bool bAutoJoin;
    public List<_GUILD> listGuildInfo = [];
    public _USER_BASE_INFO UserBase = new();

    public override void Fields(Wire wire)
    {
        wire.Bool(ref bAutoJoin);
        wire.List(ref listGuildInfo);
        wire.Record(ref UserBase);
    }
}

public sealed class GuildJoinCancelReq() : Protocol(Packet.GuildJoinCancelReq)
{
    public long nGuildNo;

    public override void Fields(Wire wire) => wire.Long(ref nGuildNo);
}

public sealed class GuildJoinCancelRes() : Protocol(Packet.GuildJoinCancelRes)
{
    public List<_GUILD> listJoinRequestGuild = [];

    public override void Fields(Wire wire) => wire.List(ref listJoinRequestGuild);
}

public sealed class GuildJoinResponseReq() : Protocol(Packet.GuildJoinResponseReq)
{
    public long GuildNo,
        UserNo;
    /// <summary>
    /// Accepting and refusing share this one request. Left unset the flag is false, which is the
    /// refusal.
    /// </summary>
    public bool IsAccept;

    public override void Fields(Wire wire)
    {
        wire.Long(ref GuildNo);
        wire.Long(ref UserNo);
        wire.Bool(ref IsAccept);
    }
}

public sealed class GuildJoinResponseRes() : Protocol(Packet.GuildJoinResponseRes)
{
    public bool bAccept;
    public List<_GUILD_MEMBER> listGuildMember = [];
    public List<_GUILD_MEMBER> listRecvJoinReqUser = [];

    public override void Fields(Wire wire)
    {
        wire.Bool(ref bAccept);
        // Members first, then users still waiting. Both lists have the same element type, so
        // swapping the calls would compile and show applicants as members.
        wire.List(ref listGuildMember);
        wire.List(ref listRecvJoinReqUser);
    }
}

public sealed class GuildRecommendListReq() : Protocol(Packet.GuildRecommendListReq);

public sealed class GuildRecommendListRes() : Protocol(Packet.GuildRecommendListRes)
{
    public List<_GUILD> listGuildInfo = [];

    public override void Fields(Wire wire) => wire.List(ref listGuildInfo);
}

public sealed class GuildSendJoinRequestListReq() : Protocol(Packet.GuildSendJoinRequestListReq);

public sealed class GuildSendJoinRequestListRes() : Protocol(Packet.GuildSendJoinRequestListRes)
{
    public List<_GUILD> listGuildInfo = [];

    public override void Fields(Wire wire) => wire.List(ref listGuildInfo);
}

/// <summary>
/// This request names a guild because it asks for users who applied to it.
/// GuildSendJoinRequestListReq asks about the sender's own applications, so it has no fields and
/// its answer lists guilds.
/// </summary>
public sealed class GuildRecvJoinRequestListReq() : Protocol(Packet.GuildRecvJoinRequestListReq)
{
    public long GuildNo;

    public override void Fields(Wire wire) => wire.Long(ref GuildNo);
}

public sealed class GuildRecvJoinRequestListRes() : Protocol(Packet.GuildRecvJoinRequestListRes)
{
    public List<_GUILD_MEMBER> listJoinReqUser = [];

    public override void Fields(Wire wire) => wire.List(ref listJoinReqUser);
}

public sealed class GuildMemberListReq() : Protocol(Packet.GuildMemberListReq)
{
    public long nGuildNo;

    public override void Fields(Wire wire) => wire.Long(ref nGuildNo);
}

public sealed class GuildMemberListRes() : Protocol(Packet.GuildMemberListRes)
{
    public List<_GUILD_MEMBER> listGuildMember = [];

    public override void Fields(Wire wire) => wire.List(ref listGuildMember);
}

public sealed class GuildInfoReq() : Protocol(Packet.GuildInfoReq);

public sealed class GuildInfoRes() : Protocol(Packet.GuildInfoRes)
{
    public _GUILD Guild = null!;
    public _GUILD_MEMBER GuildMember = null!; // both or neither: an answer with only one of the two carries two empty records
    /// <summary>
    /// The record values are reached through the lambda, and Map handles the byte keys, which
    /// limits the map to 256 entries.
    /// </summary>
    public Dictionary<byte, _GUILD_TOP_RANK> GuildRank = [];
    public List<int> HaveEmblemIds = [];

    public override void Fields(Wire wire)
    {
        // The pair comes first, and the rank map and emblem ids follow even when both records are
        // null, so a user without a guild still gets a message of the same shape.
        wire.Records(ref Guild, ref GuildMember);
        wire.Map(ref GuildRank, static (wire, ref value) => wire.Record(ref value));
        wire.Numbers(ref HaveEmblemIds);
    }
}
