/*
 * Messages for running an existing guild: members and their ranks, the board, notice and texts,
 * attendance, emblem, bonuses and language. Most requests start with GuildNo and add the user or
 * value to change, and the responses carry refreshed guild, member, board or bonus data rather
 * than a bare success flag. Each class gives its Packet value to Protocol, and Fields passes the
 * data to Wire in layout order. Permission checks and the changes themselves are not made here.
 */
namespace Kestrin.Data;

public sealed class GuildBanReq() : Protocol(Packet.GuildBanReq)
{
    public long GuildNo,
        UserNo;

    public override void Fields(Wire wire)
    {
        // Guild first, user second. Both are longs, so a swap compiles: with guild 7 and user 42,
        // the far end would take 42 as the guild and 7 as the user.
        wire.Long(ref GuildNo);
        wire.Long(ref UserNo);
    }
}

public sealed class GuildBanRes() : Protocol(Packet.GuildBanRes)
{
    /// <summary>
    /// A list of members, not just the banned one, so a receiver can replace the list it shows.
    /// Both second-master responses have the same shape.
    /// </summary>
    public List<_GUILD_MEMBER> listMemberInfo = [];

    public override void Fields(Wire wire) => wire.List(ref listMemberInfo);
}

public sealed class GuildEscapeReq() : Protocol(Packet.GuildEscapeReq)
{
    public long GuildNo,
        UserNo;

    public override void Fields(Wire wire)
    {
        wire.Long(ref GuildNo);
        wire.Long(ref UserNo);
    }
}

public sealed class GuildEscapeRes() : Protocol(Packet.GuildEscapeRes)
{
    /// <summary>
    /// The answer is about the user, not the guild: it carries a user base record and no member
    /// list.
    /// </summary>
    public _USER_BASE_INFO UserBase = new();

    public override void Fields(Wire wire) => wire.Record(ref UserBase);
}

public sealed class GuildWriteBoardReq() : Protocol(Packet.GuildWriteBoardReq)
{
    public long GuildNo;
    public string Message = "";

    public override void Fields(Wire wire)
    {
        wire.Long(ref GuildNo);
        wire.Text(ref Message);
    }
}

public sealed class GuildWriteBoardRes() : Protocol(Packet.GuildWriteBoardRes)
{
    /// <summary>
    /// Same shape as GuildLoadBoardRes, so one handler can treat the board after a write and after
    /// a load alike. The two remain separate classes because their Packet values differ.
    /// </summary>
    public List<_GUILD_BOARD> Board = [];

    public override void Fields(Wire wire) => wire.List(ref Board);
}

public sealed class GuildLoadBoardReq() : Protocol(Packet.GuildLoadBoardReq)
{
    public long GuildNo;

    public override void Fields(Wire wire) => wire.Long(ref GuildNo);
}

public sealed class GuildLoadBoardRes() : Protocol(Packet.GuildLoadBoardRes)
{
    public List<_GUILD_BOARD> Board = [];

    public override void Fields(Wire wire) => wire.List(ref Board);
}

public sealed class GuildNoticeReq() : Protocol(Packet.GuildNoticeReq)
{
    public long GuildNo;
    public string Notice = "";

    public override void Fields(Wire wire)
    {
        wire.Long(ref GuildNo);
        wire.Text(ref Notice);
    }
}

public sealed class GuildNoticeRes() : Protocol(Packet.GuildNoticeRes)
{
    /// <summary>
    /// The notice comes back inside a _GUILD record, not as a string of its own.
    /// GuildWriteIntroduceTextRes and GuildChangeJoinTypeRes answer in the same way.
    /// </summary>
    public _GUILD GuildInfo = new();

    public override void Fields(Wire wire) => wire.Record(ref GuildInfo);
}

public sealed class GuildNominateSecondMasterReq() : Protocol(Packet.GuildNominateSecondMasterReq)
{
    public long GuildNo,
        UserNo;

    public override void Fields(Wire wire)
    {
        wire.Long(ref GuildNo);
        wire.Long(ref UserNo);
    }
}

public sealed class GuildNominateSecondMasterRes() : Protocol(Packet.GuildNominateSecondMasterRes)
{
    public List<_GUILD_MEMBER> listMemberInfo = [];

    public override void Fields(Wire wire) => wire.List(ref listMemberInfo);
}

public sealed class GuildRemoveSecondMasterReq() : Protocol(Packet.GuildRemoveSecondMasterReq)
{
    public long GuildNo,
        UserNo;

    public override void Fields(Wire wire)
    {
        wire.Long(ref GuildNo);
        wire.Long(ref UserNo);
    }
}

public sealed class GuildRemoveSecondMasterRes() : Protocol(Packet.GuildRemoveSecondMasterRes)
{
    public List<_GUILD_MEMBER> listMemberInfo = [];

    public override void Fields(Wire wire) => wire.List(ref listMemberInfo);
}

public sealed class GuildChangeJoinTypeReq() : Protocol(Packet.GuildChangeJoinTypeReq)
{
    public long GuildNo;
    /// <summary>
    /// A plain bool holds the new setting, so the request states the wanted value and is not a
    /// toggle: sending true twice asks for true both times.
    /// </summary>
    public bool AutoReg;

    public override void Fields(Wire wire)
    {
        wire.Long(ref GuildNo);
        wire.Bool(ref AutoReg);
    }
}

public sealed class GuildChangeJoinTypeRes() : Protocol(Packet.GuildChangeJoinTypeRes)
{
    public _GUILD GuildInfo = new();

    public override void Fields(Wire wire) => wire.Record(ref GuildInfo);
}

public sealed class GuildDelegateMasterReq() : Protocol(Packet.GuildDelegateMasterReq)
{
    /// <summary>
    /// The second number is the user who is to become master. The sender is not named in the
    /// fields, so code handling this must learn who asked from elsewhere.
    /// </summary>
    public long GuildNo,
        NewMasterUserNo;

    public override void Fields(Wire wire)
    {
        wire.Long(ref GuildNo);
        wire.Long(ref NewMasterUserNo);
    }
}

public sealed class GuildDelegateMasterRes() : Protocol(Packet.GuildDelegateMasterRes)
{
    public _GUILD GuildInfo = new();
    public List<_GUILD_MEMBER> listMemberInfo = [];

    public override void Fields(Wire wire)
    {
        // Both the guild and its members are sent, guild first, whereas the second-master
        // responses send only the member list.
        wire.Record(ref GuildInfo);
        wire.List(ref listMemberInfo);
    }
}

public sealed class GuildWriteIntroduceTextReq() : Protocol(Packet.GuildWriteIntroduceTextReq)
{
    public long GuildNo;
    public string Message = "";

    public override void Fields(Wire wire)
    {
        wire.Long(ref GuildNo);
        wire.Text(ref Message);
    }
}

public sealed class GuildWriteIntroduceTextRes() : Protocol(Packet.GuildWriteIntroduceTextRes)
{
    public _GUILD GuildInfo = new();

    public override void Fields(Wire wire) => wire.Record(ref GuildInfo);
}

public sealed class GuildWriteUserCommentReq() : Protocol(Packet.GuildWriteUserCommentReq)
{
    public long GuildNo;
    public string Comment = "";

    public override void Fields(Wire wire)
    {
        wire.Long(ref GuildNo);
        wire.Text(ref Comment);
    }
}

public sealed class GuildWriteUserCommentRes() : Protocol(Packet.GuildWriteUserCommentRes)
{
    /// <summary>
    /// The comment is written for one user, yet the response carries a member list, so it is
    /// handled like the other member list responses.
    /// </summary>
    public List<_GUILD_MEMBER> listGuildMember = [];

    public override void Fields(Wire wire) => wire.List(ref listGuildMember);
}

public sealed class GuildCheckAttendanceReq() : Protocol(Packet.GuildCheckAttendanceReq)
{
    public long GuildNo;

    public override void Fields(Wire wire) => wire.Long(ref GuildNo);
}

public sealed class GuildCheckAttendanceRes() : Protocol(Packet.GuildCheckAttendanceRes)
{
    /// <summary>
    /// This starts as null, unlike the new() defaults in the other responses, because null is a
    /// meaningful state here: a fresh object with neither record set is the valid "neither" case.
    /// Code that reads the pair must test for null first.
    /// </summary>
    public _GUILD GuildInfo = null!;
    public _GUILD_MEMBER GuildMember = null!; // both or neither: an answer with only one of the two carries two empty records
    public List<_ACHIEVE_INFO> GuildAchieveInfo = [];

    public override void Fields(Wire wire)
    {
        // One Records call takes both fields, so it can see whether the pair is complete. Two
        // Record calls would treat them one by one and lose the rule that they go together. The
        // achievement list is passed in either case.
        wire.Records(ref GuildInfo, ref GuildMember);
        wire.List(ref GuildAchieveInfo);
    }
}

public sealed class GuildEscapeDelayTimeReq() : Protocol(Packet.GuildEscapeDelayTimeReq);

public sealed class GuildEscapeDelayTimeRes() : Protocol(Packet.GuildEscapeDelayTimeRes)
{
    /// <summary>
    /// DateTime is a value type and cannot be null. Left unset it is DateTime.MinValue, 1 January
    /// of year 1, which a comparison with the current time sees as already past.
    /// </summary>
    public DateTime EndDateTime;

    public override void Fields(Wire wire) => wire.Date(ref EndDateTime);
}

public sealed class GuildChangeEmblemReq() : Protocol(Packet.GuildChangeEmblemReq)
{
    public long GuildNo;
    /// <summary>
    /// A list in spite of the singular name: an emblem is described by several ints, passed in list
    /// order through Numbers. GuildCreateReq has the same form.
    /// </summary>
    public List<int> NewEmblemId = [];

    public override void Fields(Wire wire)
    {
        wire.Long(ref GuildNo);
        wire.Numbers(ref NewEmblemId);
    }
}

public sealed class GuildChangeEmblemRes() : Protocol(Packet.GuildChangeEmblemRes)
{
    public _GUILD GuildInfo = new();

    public override void Fields(Wire wire) => wire.Record(ref GuildInfo);
}

public sealed class GuildBonusReq() : Protocol(Packet.GuildBonusReq)
{
    public long GuildNo;

    public override void Fields(Wire wire) => wire.Long(ref GuildNo);
}

public sealed class GuildBonusRes() : Protocol(Packet.GuildBonusRes)
{
    public List<_GUILD_BONUS> Bonus = [];

    public override void Fields(Wire wire) => wire.List(ref Bonus);
}

public sealed class GuildBonusOpenReq() : Protocol(Packet.GuildBonusOpenReq)
{
    public long GuildNo;
    public int BonusId;

    public override void Fields(Wire wire)
    {
        wire.Long(ref GuildNo);
        wire.Int(ref BonusId);
    }
}

public sealed class GuildBonusOpenRes() : Protocol(Packet.GuildBonusOpenRes)
{
    public _GUILD Guild = new();
    public List<_GUILD_BONUS> Bonus = [];

    public override void Fields(Wire wire)
    {
        // The guild goes before the bonus list. GuildBonusRes has the list alone, so a handler for
        // opening a bonus has a guild record to refresh as well.
        wire.Record(ref Guild);
        wire.List(ref Bonus);
    }
}

public sealed class GuildChangeLanguageReq() : Protocol(Packet.GuildChangeLanguageReq)
{
    /// <summary>
    /// A raw byte, 0 to 255, with no enum to name the values. Unlike most requests here this one
    /// has no GuildNo, so the guild must be worked out from who is asking.
    /// </summary>
    public byte Language;

    public override void Fields(Wire wire) => wire.Byte(ref Language);
}

public sealed class GuildChangeLanguageRes() : Protocol(Packet.GuildChangeLanguageRes)
{
    public _GUILD GuildInfo = new();

    public override void Fields(Wire wire) => wire.Record(ref GuildInfo);
}
