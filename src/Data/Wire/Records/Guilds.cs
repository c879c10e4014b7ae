/*
 * Describes guild data as it travels over the wire: the guild itself, its members, board, bans,
 * bonuses, emblems, raid stages, rankings and quests. Each Protocol record holds plain public
 * fields and one Fields method, which hands them by reference to a Wire in a fixed order. That
 * order is the record's layout, so adding, moving or retyping a call changes what the other side
 * must expect. The records share no state and do no checking; whoever fills one sets its fields
 * before Fields runs. Fields marked NotSent are left out of Fields, and the point record at the
 * end takes no part in the wire at all.
 */
namespace Kestrin.Data;

/// <summary>One guild.</summary>
public sealed class _GUILD : Protocol
{
    public long GuildNo;
    public List<int> EmblemId = []; // ids of the emblem parts (symbol, edge, crown)
    public int Exp,
        Point;
    public bool AutoReg; // join requests are accepted automatically
    public string Name = "";
    public string IntroMsg = "";
    public string MasterName = "";
    public string NoticeMsg = "";
    public byte Language;
    public int CurrentMemberCount,
        MaxMemberCount;
    public int MaxSecondMasterCount; // limit of deputy masters

    /// <summary>
    /// Region does not appear in Fields, so a guild filled from the wire keeps the enum's default
    /// here until other code sets it.
    /// </summary>
    [NotSent]
    public eRegion Region;

    [NotSent]
    public DateTime ChangeEmblemDate; // date-time of the last emblem change

    /// <summary>
    /// Needed because the constructor below suppresses the implicit parameterless one; without it
    /// an empty guild could not be created and then filled through Fields.
    /// </summary>
    public _GUILD() { }

    /// <summary>A guild about to be founded.</summary>
    public _GUILD(string name, List<int> emblemID, string introMsg, bool autoReg, string masterName, eRegion region, byte lang)
    {
        Name = name;
        // The list is stored by reference, not copied, so a later change to the caller's list also
        // changes this guild.
        EmblemId = emblemID;
        IntroMsg = introMsg;
        AutoReg = autoReg;
        MasterName = masterName;
        Region = region;
        Language = lang;
        // A new guild starts with room for one deputy. GuildNo, CurrentMemberCount and
        // MaxMemberCount are not set here and stay 0 until the caller fills them.
        MaxSecondMasterCount = 1;
        // Backdated by one day, so the new guild already counts as having changed its emblem 24
        // hours ago: founded at 10:00 UTC, it holds 10:00 UTC of the day before. The value is in
        // UTC, so compare it with UTC times.
        ChangeEmblemDate = DateTime.UtcNow.AddDays(-1);
    }

    /// <summary>
    /// Region and ChangeEmblemDate are left out on purpose, matching their NotSent marks. Exp and
    /// Point are neighbouring ints, so swapping their calls would still compile but exchange the
    /// two values.
    /// </summary>
    public override void Fields(Wire wire)
    {
        wire.Long(ref GuildNo);
        wire.Numbers(ref EmblemId);
        wire.Int(ref Exp);
        wire.Int(ref Point);
        wire.Bool(ref AutoReg);
        wire.Text(ref Name);
        wire.Text(ref IntroMsg);
        wire.Text(ref MasterName);
        wire.Text(ref NoticeMsg);
        wire.Byte(ref Language);
        wire.Int(ref CurrentMemberCount);
        wire.Int(ref MaxMemberCount);
        wire.Int(ref MaxSecondMasterCount);
    }
}

/// <summary>One guild member.</summary>
public sealed class _GUILD_MEMBER : Protocol
{
    public long GuildNo,
        UserNo;
    public int UserLevel,
        Point,
        AccumPoint,
        LeaderUnitId,
        LeaderUnitLevel;
    public byte LeaderUnitGrade;
    public byte LeaderUnitUltimate; // leader hero awakening grade
    public eGuildPosition Position;
    public bool IsAttendance; // did the daily guild attendance
    public DateTime LoginDateTime;
    public string Comment = "";
    public string UserName = "";
    /// <summary>
    /// Starts as a real object, not null. An untouched costume has the number and id 0 but ShowYn
    /// 1, because _COSTUME_INFO sets that default itself.
    /// </summary>
    public _COSTUME_INFO LeaderUnitCostume = new();
    public int WeeklyPoint,
        DominationPoint;

    /// <summary>
    /// One attribute covers both fields of this declaration. The levels go out through UserLevel
    /// and LeaderUnitLevel instead, and nothing here derives them from the experience, so the
    /// filling code must set both levels.
    /// </summary>
    [NotSent]
    public int UserExp,
        LeaderUnitExp;

    /// <summary>
    /// Only the IsAttendance flag is sent. Fields does not work it out from this time, so the flag
    /// must be set before the record is written.
    /// </summary>
    [NotSent]
    public DateTime AttendanceDateTime; // date-time of the last check-in

    public override void Fields(Wire wire)
    {
        wire.Long(ref GuildNo);
        wire.Long(ref UserNo);
        wire.Int(ref UserLevel);
        wire.Int(ref Point);
        wire.Int(ref AccumPoint);
        wire.Int(ref LeaderUnitId);
        wire.Int(ref LeaderUnitLevel);
        wire.Byte(ref LeaderUnitGrade);
        wire.Byte(ref LeaderUnitUltimate);
        wire.Byte(ref Position);
        wire.Bool(ref IsAttendance);
        wire.Date(ref LoginDateTime);
        wire.Text(ref Comment);
        wire.Text(ref UserName);
        // The costume is a nested record with its own Fields, so a change to the layout of
        // _COSTUME_INFO reaches member rows and both ranking records below as well.
        wire.Record(ref LeaderUnitCostume);
        wire.Int(ref WeeklyPoint);
        wire.Int(ref DominationPoint);
    }
}

/// <summary>One guild board entry (also the body of a guild chat line).</summary>
public sealed class _GUILD_BOARD : Protocol
{
    public string Message = "";
    /// <summary>
    /// The writer is identified by name and rank alone; the entry carries no user number with which
    /// to look up the account.
    /// </summary>
    public string MemberName = ""; // writer's nickname
    public eGuildPosition MemberPosition; // writer's rank
    public DateTime RegDateTime;

    public override void Fields(Wire wire)
    {
        wire.Text(ref Message);
        wire.Text(ref MemberName);
        wire.Byte(ref MemberPosition);
        wire.Date(ref RegDateTime);
    }
}

/// <summary>A guild ban of the account.</summary>
public sealed class _GUILD_BAN : Protocol
{
    public long GuildNo;
    public DateTime EndDateTime;

    public override void Fields(Wire wire)
    {
        wire.Long(ref GuildNo);
        wire.Date(ref EndDateTime);
    }
}

/// <summary>One active guild skill bonus.</summary>
public sealed class _GUILD_BONUS : Protocol
{
    public int BonusId;
    public eGuildBonus BonusType;
    /// <summary>
    /// A whole number, so a fraction such as 2.5 percent cannot be held.
    /// </summary>
    public int BonusPer; // bonus amount in percent

    public override void Fields(Wire wire)
    {
        wire.Int(ref BonusId);
        wire.Byte(ref BonusType);
        wire.Int(ref BonusPer);
    }
}

/// <summary>An emblem owned by a guild.</summary>
public sealed class _GUILD_EMBLEM : Protocol
{
    public long GuildNo;
    /// <summary>
    /// A single part id, unlike the list of the same name in _GUILD, so a guild owning three parts
    /// needs three of these records.
    /// </summary>
    public int EmblemId;
    public DateTime RegDateTime,
        EndDateTime;

    public override void Fields(Wire wire)
    {
        wire.Long(ref GuildNo);
        wire.Int(ref EmblemId);
        // Both times have the same type, so the compiler would not notice if these two calls were
        // swapped; the start must stay before the end.
        wire.Date(ref RegDateTime);
        wire.Date(ref EndDateTime);
    }
}

/// <summary>One guild raid boss stage.</summary>
public sealed class _GUILD_RAID_STAGE_INFO : Protocol
{
    public int Id;
    public long StageNo;
    public int StageGroupId;
    public DateTime BeginDateTime,
        EndDateTime;
    public int BossHP; // boss hit points left
    public string PlayingUserName = ""; // nickname of the member fighting it now

    public override void Fields(Wire wire)
    {
        wire.Int(ref Id);
        wire.Long(ref StageNo);
        wire.Int(ref StageGroupId);
        wire.Date(ref BeginDateTime);
        wire.Date(ref EndDateTime);
        wire.Int(ref BossHP);
        wire.Text(ref PlayingUserName);
    }
}

/// <summary>One row of a guild raid ranking.</summary>
public sealed class _GUILD_MEMBER_RANK : Protocol
{
    public long UserNo;
    /// <summary>
    /// Rankings carry the account experience, where _GUILD_MEMBER sends a ready level, so the two
    /// numbers must not be mixed up when copying between the records.
    /// </summary>
    public int UserExp;
    public string UserName = "";
    public int GuildPoint,
        Rank,
        Score,
        LeaderUnitId,
        LeaderUnitLevel;
    public byte LeaderUnitGrade;
    public byte LeaderUnitUltimate; // leader hero awakening grade
    public _COSTUME_INFO LeaderCostume = new(); // leader hero's costume
    public eGuildPosition Position;

    public override void Fields(Wire wire)
    {
        wire.Long(ref UserNo);
        wire.Int(ref UserExp);
        wire.Text(ref UserName);
        wire.Int(ref GuildPoint);
        wire.Int(ref Rank);
        wire.Int(ref Score);
        wire.Int(ref LeaderUnitId);
        wire.Int(ref LeaderUnitLevel);
        wire.Byte(ref LeaderUnitGrade);
        wire.Byte(ref LeaderUnitUltimate);
        wire.Record(ref LeaderCostume);
        wire.Byte(ref Position);
    }

    /// <summary>
    /// Fills the row in one call, overwriting earlier values. LeaderCostume is not a parameter and
    /// keeps what it held. Several neighbouring parameters are ints (point, rank, score), so
    /// arguments passed in the wrong order still compile. The Obsolete mark makes the compiler
    /// report any caller.
    /// </summary>
    [Obsolete(Uncalled.SoFar)]
    public void SetGuildMemberRank(
        long userNo,
        int userExp,
        string userName,
        int point,
        int rank,
        int score,
        int leaderUnitId,
        int leaderUnitLevel,
        byte leaderUnitGrade,
        byte leaderUnitUlti,
        eGuildPosition position
    )
    {
        UserNo = userNo;
        UserExp = userExp;
        UserName = userName;
        GuildPoint = point;
        Rank = rank;
        Score = score;
        LeaderUnitId = leaderUnitId;
        LeaderUnitLevel = leaderUnitLevel;
        LeaderUnitGrade = leaderUnitGrade;
        LeaderUnitUltimate = leaderUnitUlti;
        Position = position;
    }
}

/// <summary>The rankings in which a guild names its best member, in the order of the banners.</summary>
public enum eGuildRankType : byte
{
    /// <summary>
    /// Numbering starts at 1 and the rest count up from it, so DRAGON_RAID is 4 and
    /// GUILD_DOMINATION 5. A default value of 0 therefore names no ranking. Add new rankings at the
    /// end: one inserted after PVP would shift GUILD_RAID from 2 to 3 and all that follow with it.
    /// </summary>
    PVP = 1,
    GUILD_RAID,
    WEEKLY_GUILD_POINT,
    DRAGON_RAID,
    GUILD_DOMINATION,
}

/// <summary>The guild's best member in one ranking.</summary>
public sealed class _GUILD_TOP_RANK : Protocol
{
    public long UserNo;
    public int UserExp;
    public string UserName = "";
    /// <summary>
    /// Value is the member's result in whichever ranking the record stands for. The record does not
    /// hold an eGuildRankType, so the ranking must be known from where the record is placed.
    /// </summary>
    public int Value,
        LeaderUnitId,
        LeaderUnitLevel;
    public byte LeaderUnitGrade;
    public byte LeaderUnitUltimate; // leader hero awakening grade
    public _COSTUME_INFO LeaderCostume = new(); // leader hero's costume

    public override void Fields(Wire wire)
    {
        wire.Long(ref UserNo);
        wire.Int(ref UserExp);
        wire.Text(ref UserName);
        wire.Int(ref Value);
        wire.Int(ref LeaderUnitId);
        wire.Int(ref LeaderUnitLevel);
        wire.Byte(ref LeaderUnitGrade);
        wire.Byte(ref LeaderUnitUltimate);
        wire.Record(ref LeaderCostume);
    }

    /// <summary>
    /// Works like SetGuildMemberRank: it replaces the listed fields and leaves LeaderCostume as it
    /// was.
    /// </summary>
    [Obsolete(Uncalled.SoFar)]
    public void SetGuildTopRank(
        long userNo,
        int userExp,
        string userName,
        int value,
        int leaderUnitId,
        int leaderUnitLevel,
        byte leaderUnitGrade,
        byte leaderUnitUlti
    )
    {
        UserNo = userNo;
        UserExp = userExp;
        UserName = userName;
        Value = value;
        LeaderUnitId = leaderUnitId;
        LeaderUnitLevel = leaderUnitLevel;
        LeaderUnitGrade = leaderUnitGrade;
        LeaderUnitUltimate = leaderUnitUlti;
    }
}

/// <summary>One guild quest.</summary>
public sealed class _SPECIAL_QUEST_INFO : Protocol
{
    public int QuestId;
    public int Qty; // progress count
    public byte ProgressType;
    public DateTime BeginDateTime;
    public bool IsActive; // taken by the member

    public override void Fields(Wire wire)
    {
        wire.Int(ref QuestId);
        wire.Int(ref Qty);
        wire.Byte(ref ProgressType);
        wire.Date(ref BeginDateTime);
        wire.Bool(ref IsActive);
    }
}

/// <summary>Guild and member points before and after an operation. Never sent.</summary>
public sealed class _GUILD_POINT
{
    /// <summary>
    /// Prev and Current are stored separately and nothing here keeps them in step, so the code
    /// running the operation must fill both sides. With 100 before and 130 after, the gain of 30 is
    /// left for the reader to subtract.
    /// </summary>
    public int PrevGuildPoint,
        CurrentGuildPoint,
        PrevGuildMemberPoint,
        CurrentGuildMemberPoint;
}
