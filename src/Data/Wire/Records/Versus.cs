/*
 * Carries versus data as records whose Fields method lists their members once, so the same call
 * order writes them to a Wire or reads them back. The bytes hold no field names or tags, which
 * makes that order the format: moving, adding or dropping a call shifts what follows unless both
 * ends change together. Larger records nest smaller ones through Wire.Record and Wire.List, which
 * call the inner Fields in turn. Two plain classes at the end do not derive from Protocol and hold
 * values in memory only.
 */
namespace Kestrin.Data;

/// <summary>The player's versus standing.</summary>
public sealed class _PVP : Protocol
{
    public int Score,
        Rank;
    public ePvpLeagueType League;
    public short WinCount;
    public short ContinueWinCount; // current win streak
    public short DefeatCount;
    public string Comment = ""; // the player's versus comment
    public string GuildName = "";

    /// <summary>
    /// With both texts empty this takes 23 bytes: 4 + 4 for the ints, 1 for the league, 3 × 2 for
    /// the counts, and a 4-byte zero length for each text.
    /// </summary>
    public override void Fields(Wire wire)
    {
        wire.Int(ref Score);
        wire.Int(ref Rank);
        // Only the low byte of the enumeration travels, so a league value above 255 would arrive
        // as a different one.
        wire.Byte(ref League);
        wire.Short(ref WinCount);
        wire.Short(ref ContinueWinCount);
        wire.Short(ref DefeatCount);
        wire.Text(ref Comment);
        wire.Text(ref GuildName);
    }

    /// <summary>
    /// Wire.List and Wire.Record require a parameterless constructor, and the compiler supplies
    /// none once the other constructor is declared.
    /// </summary>
    public _PVP() { }

    /// <summary>
    /// GuildName is not a parameter and stays empty until the caller sets it.
    /// </summary>
    public _PVP(int score, int rank, ePvpLeagueType league, short winCnt, short continueWinCnt, short defeatCount, string comment)
    {
        Score = score;
        Rank = rank;
        League = league;
        WinCount = winCnt;
        ContinueWinCount = continueWinCnt;
        DefeatCount = defeatCount;
        // A null is tolerated here: Wire.Text writes it as length 0 and, even while writing, sets
        // the field to "".
        Comment = comment;
    }
}

/// <summary>A versus opponent or ranking row.</summary>
public sealed class _PVP_USER : Protocol
{
    public long userNo;
    public int userExp;
    public string userName = "";
    public int rank,
        score,
        leaderUnitId;
    public _COSTUME_INFO leaderCostume = new(); // leader hero's costume
    public string GuildName = "";
    public bool isBot;

    public override void Fields(Wire wire)
    {
        wire.Long(ref userNo);
        wire.Int(ref userExp);
        wire.Text(ref userName);
        wire.Int(ref rank);
        wire.Int(ref score);
        wire.Int(ref leaderUnitId);
        // Reading fills the costume object already in the field, so anything else that holds that
        // object sees the new values. Only a null is replaced by a new one, which keeps the
        // costume's place in the bytes.
        wire.Record(ref leaderCostume);
        wire.Text(ref GuildName);
        wire.Bool(ref isBot);
    }

    /// <summary>
    /// Leaves leaderCostume, GuildName and isBot as they were, so a reused object keeps those from
    /// its previous user.
    /// </summary>
    [Obsolete(Uncalled.SoFar)]
    public void SetPvpUser(long userNo, int userExp, string userName, int rank, int score, int leaderUnitId)
    {
        this.userNo = userNo;
        this.userExp = userExp;
        this.userName = userName;
        this.rank = rank;
        this.score = score;
        this.leaderUnitId = leaderUnitId;
    }
}

/// <summary>One candidate opponent in the versus match list.</summary>
public sealed class _PVP_USER_FOR_MATCH_LIST : Protocol
{
    public long UserNo;
    public string UserName = "";
    public string GuildName = "";
    public int AccountLevel,
        Score;
    public ePvpLeagueType PvpLeague;
    /// <summary>
    /// Holds a whole record, the slot id together with the tactics text, despite the name.
    /// </summary>
    public _PVP_STRATEGY StrategyId = new(); // the opponent's saved tactics
    public eMatchStatus MatchStatus; // state of the match against this candidate
    public bool IsBot;
    public List<_TEAM_INFO> Team = [];
    public List<_UNIT_INFO> Unit = [];
    public List<_ORB_INFO> Orb = []; // orbs and emblems

    public override void Fields(Wire wire)
    {
        wire.Long(ref UserNo);
        wire.Text(ref UserName);
        wire.Text(ref GuildName);
        wire.Int(ref AccountLevel);
        wire.Int(ref Score);
        wire.Byte(ref PvpLeague);
        wire.Record(ref StrategyId);
        wire.Byte(ref MatchStatus);
        wire.Bool(ref IsBot);
        // Each list starts with a 16-bit count, so three empty or null lists take 6 bytes. More
        // than 65,535 elements throws on writing, and a null element fails when its Fields is
        // called. Reading puts a new list in the field instead of refilling the old one.
        wire.List(ref Team);
        wire.List(ref Unit);
        wire.List(ref Orb);
    }
}

/// <summary>One saved versus tactics entry.</summary>
public sealed class _PVP_STRATEGY : Protocol
{
    public byte StrategyId; // tactics slot id
    /// <summary>
    /// Travels as ordinary text and is not parsed here, so malformed JSON passes through and shows
    /// up only where it is used.
    /// </summary>
    public string StrategyInfo = ""; // tactics as JSON text

    public override void Fields(Wire wire)
    {
        wire.Byte(ref StrategyId);
        wire.Text(ref StrategyInfo);
    }
}

/// <summary>The results of the player's defence team.</summary>
public sealed class _PVP_DEFENSE_RESULT : Protocol
{
    /// <summary>
    /// The totals travel as their own numbers; nothing here derives them from DefenseInfo or checks
    /// them against its length.
    /// </summary>
    public int TotalWin,
        TotalLose;
    public List<_PVP_DEFENSE_INFO> DefenseInfo = []; // the attackers met

    public override void Fields(Wire wire)
    {
        wire.Int(ref TotalWin);
        wire.Int(ref TotalLose);
        wire.List(ref DefenseInfo);
    }
}

/// <summary>One attacker met by the defence team.</summary>
public sealed class _PVP_DEFENSE_INFO : Protocol
{
    public long UserNo; // attacker's account number
    public int AccountLevel; // attacker's level
    public string UserName = "";
    public string GuildName = "";
    public int LeaderUnitId,
        Score;
    public ePvpLeagueType League;
    public eMatchStatus PvpStatus;

    public override void Fields(Wire wire)
    {
        wire.Long(ref UserNo);
        wire.Int(ref AccountLevel);
        wire.Text(ref UserName);
        wire.Text(ref GuildName);
        wire.Int(ref LeaderUnitId);
        wire.Int(ref Score);
        wire.Byte(ref League);
        wire.Byte(ref PvpStatus);
    }
}

/// <summary>The standing at the end of a past season.</summary>
public sealed class _PVP_HISTORY : Protocol
{
    public int LeagueGroup,
        Score,
        Rank;
    public ePvpLeagueType League;

    public override void Fields(Wire wire)
    {
        wire.Int(ref LeagueGroup);
        wire.Int(ref Score);
        wire.Int(ref Rank);
        wire.Byte(ref League);
    }

    /// <summary>
    /// Needed by Wire.List and Wire.Record, which create the object first and then let Fields fill
    /// it.
    /// </summary>
    public _PVP_HISTORY() { }

    public _PVP_HISTORY(int leagueGroup, int score, int rank, ePvpLeagueType league)
    {
        LeagueGroup = leagueGroup;
        Score = score;
        Rank = rank;
        League = league;
    }
}

/// <summary>One versus season reward.</summary>
public sealed class _PVP_REWARD : Protocol
{
    public int LeagueGroup;
    public ePvpReward RewardType; // by rank (0) or by league (1)
    public eTableType TableType;
    public int ItemID,
        ItemQty;

    public override void Fields(Wire wire)
    {
        wire.Int(ref LeagueGroup);
        wire.Byte(ref RewardType);
        // Both enumerations take one byte each, so a reward is always 4 + 1 + 1 + 4 + 4 = 14
        // bytes. A value without a name is passed on unchanged, not rejected.
        wire.Byte(ref TableType);
        wire.Int(ref ItemID);
        wire.Int(ref ItemQty);
    }

    public _PVP_REWARD() { }

    public _PVP_REWARD(int leagueGroup, ePvpReward rewardType, eTableType tableType, int itemID, int itemQty)
    {
        LeagueGroup = leagueGroup;
        RewardType = rewardType;
        TableType = tableType;
        ItemID = itemID;
        ItemQty = itemQty;
    }
}

/// <summary>A versus league reference sent with versus requests.</summary>
public sealed class _PVP_LEAGUE : Protocol
{
    public int LeagueGroup,
        LeagueNumber;

    public override void Fields(Wire wire)
    {
        wire.Int(ref LeagueGroup);
        wire.Int(ref LeagueNumber);
    }
}

/// <summary>One scheduled versus season.</summary>
public sealed class _PVP_SCHEDULE : Protocol
{
    public int Id,
        LeagueGroup;
    public DateTime StartDate;
    public DateTime EndDate; // season end

    public override void Fields(Wire wire)
    {
        wire.Int(ref Id);
        wire.Int(ref LeagueGroup);
        // A date takes 8 bytes and keeps its kind. A local time travels as UTC, so a reader in
        // another time zone sees the same moment with a different clock time.
        wire.Date(ref StartDate);
        wire.Date(ref EndDate);
    }
}

/// <summary>The player's score in one special league.</summary>
public sealed class _SPECIAL_PVP_LEAGUE_SCORE_INFO : Protocol
{
    public int Score,
        Rank;
    public ePvpLeagueType League;
    public int SpecialPvpLeagueNumber;

    /// <summary>
    /// The league byte sits between the rank and the league number, so the last int starts at
    /// offset 9 of the 13 bytes.
    /// </summary>
    public override void Fields(Wire wire)
    {
        wire.Int(ref Score);
        wire.Int(ref Rank);
        wire.Byte(ref League);
        wire.Int(ref SpecialPvpLeagueNumber);
    }
}

/// <summary>Server-side versus statistics of one user. Never sent.</summary>
public sealed class _PVP_STATS
{
    /// <summary>
    /// Wire.Record and Wire.List accept only Protocol types, so fields can be added or reordered
    /// here without changing a message.
    /// </summary>
    public long UserNo;
    public int LeaderUnitID;
    public string Comment = "";
    public bool IsPlayed;
    public int PlayCount,
        Rank,
        Score;
    public ePvpLeagueType League;
    public short WinCount,
        WinStreakCount,
        LoseCount,
        LoseStreakCount;
    public bool IsShowReward;
    public int LateRank,
        LateScore;
    public ePvpLeagueType LateLeague;
    public string GameToken = "";
    public int OpponentScore,
        leagueGroup,
        leagueNumber;
}

/// <summary>Weekly versus reset moment. Never sent.</summary>
public sealed class PvpResetTime
{
    /// <summary>
    /// Both start at 0, so an object never filled in looks the same as one set to day 0, hour 0.
    /// </summary>
    public int ResetDayOfWeek,
        ResetHour;
}
