/*
 * Describes the messages for player versus player matches: opponent lists, ranks, match start and
 * result, schedule, rewards and defence results. Fields passes the members by ref to the wire in a
 * fixed order that both ends must share. A few responses also have Set methods, which fill a group
 * of related members in one call and leave the rest for the caller to assign directly. Those
 * methods should run before the message is written, since they only store values. Several requests
 * carry a whole league record, which goes first.
 */
namespace Kestrin.Data;

public sealed class PvpUserReq() : Protocol(Packet.PvpUserReq)
{
    public _PVP_LEAGUE League = new();

    public override void Fields(Wire wire) => wire.Record(ref League);
}

public sealed class PvpUserRes() : Protocol(Packet.PvpUserRes)
{
    public _PVP Pvp = new();
    public List<_PVP_USER_FOR_MATCH_LIST> MatchList = [];
    public List<_PVP_STRATEGY> HaveStrategy = [];
    public DateTime ChangeMatchListTime;
    /// <summary>
    /// The same record type is the whole content of PvpDefenseResultRes, so changing that record
    /// affects both responses.
    /// </summary>
    public _PVP_DEFENSE_RESULT NewPvpDefenseResult = new();

    public override void Fields(Wire wire)
    {
        wire.Record(ref Pvp);
        wire.List(ref MatchList);
        wire.List(ref HaveStrategy);
        wire.Date(ref ChangeMatchListTime);
        wire.Record(ref NewPvpDefenseResult);
    }
}

public sealed class PvpRankReq() : Protocol(Packet.PvpRankReq)
{
    public _PVP_LEAGUE League = new();
    public eRankType rankType;

    public override void Fields(Wire wire)
    {
        wire.Record(ref League);
        wire.Byte(ref rankType);
    }
}

public sealed class PvpRankRes() : Protocol(Packet.PvpRankRes)
{
    /// <summary>
    /// The response carries its own rank type ahead of the list, so the list can be interpreted
    /// without keeping the PvpRankReq that asked for it.
    /// </summary>
    public eRankType rankType;
    public List<_PVP_USER> pvpRank = [];
    public DateTime EndDateTime;

    public override void Fields(Wire wire)
    {
        wire.Byte(ref rankType);
        wire.List(ref pvpRank);
        wire.Date(ref EndDateTime);
    }
}

public sealed class PvpMatchReq() : Protocol(Packet.PvpMatchReq)
{
    public _PVP_LEAGUE League = new();
    public long TargetUserNo;
    /// <summary>
    /// Travels next to the target number, so the receiver gets both the number and whether it is
    /// meant as a bot's. The flag is sent even when false.
    /// </summary>
    public bool IsBot;
    public eTeamType SelectedTeamType;

    public override void Fields(Wire wire)
    {
        wire.Record(ref League);
        wire.Long(ref TargetUserNo);
        wire.Bool(ref IsBot);
        wire.Byte(ref SelectedTeamType);
    }
}

public sealed class PvpMatchRes() : Protocol(Packet.PvpMatchRes)
{
    public int pvpStaminaQty;
    public DateTime pvpStaminaDateTime;
    public _PVP_USER opponentUser = new();
    public List<_TEAM_INFO> opponentTeam = [];
    public List<_UNIT_INFO> opponentUnit = [];
    public List<_ORB_INFO> opponentOrb = [];
    public string opponentUserComment = "";
    public string token = "";
    /// <summary>
    /// Not covered by SetOpponent or SetStamina, and neither are the stamina and achievement lists.
    /// They stay empty unless assigned directly.
    /// </summary>
    public List<_COSTUME_INFO> costume = [];
    public List<_STAMINA_INFO> stamina = [];
    public List<_ACHIEVE_INFO> achieveList = [];
    public _PVP_STRATEGY opponentTeamStrategy = new();

    /// <summary>
    /// The wire order follows the declarations and not the parameter order of SetOpponent: the
    /// comment and token come after the opponent's lists, and the strategy comes last, behind the
    /// costume, stamina and achievement lists.
    /// </summary>
    public override void Fields(Wire wire)
    {
        wire.Int(ref pvpStaminaQty);
        wire.Date(ref pvpStaminaDateTime);
        wire.Record(ref opponentUser);
        wire.List(ref opponentTeam);
        wire.List(ref opponentUnit);
        wire.List(ref opponentOrb);
        wire.Text(ref opponentUserComment);
        wire.Text(ref token);
        wire.List(ref costume);
        wire.List(ref stamina);
        wire.List(ref achieveList);
        wire.Record(ref opponentTeamStrategy);
    }

    /// <summary>
    /// Sets the amount and its date together so that they stay a pair. The separate stamina list is
    /// not touched.
    /// </summary>
    public void SetStamina(int staminaQty, DateTime staminaDateTime)
    {
        pvpStaminaQty = staminaQty;
        pvpStaminaDateTime = staminaDateTime;
    }

    /// <summary>
    /// Replaces the seven opponent members in one call. The lists are stored by reference, so a
    /// later change to a list the caller kept also shows up in this message. The first two
    /// parameters are both strings, token and then comment, so swapping them would compile.
    /// </summary>
    public void SetOpponent(
        string token,
        string comment,
        _PVP_USER pvpUser,
        List<_TEAM_INFO> team,
        List<_UNIT_INFO> unit,
        List<_ORB_INFO> orb,
        _PVP_STRATEGY strategy
    )
    {
        // The parameter hides the field of the same name; without this. the line would assign the
        // parameter to itself and the field would stay an empty string.
        this.token = token;
        opponentUserComment = comment;
        opponentUser = pvpUser;
        opponentTeam = team;
        opponentUnit = unit;
        opponentOrb = orb;
        opponentTeamStrategy = strategy;
    }
}

public sealed class PvpResultReq() : Protocol(Packet.PvpResultReq)
{
    public _PVP_LEAGUE League = new();
    public ePvpResultType resultType;
    /// <summary>
    /// Starts as null in spite of its type, and goes through RawText, whereas the token in
    /// PvpMatchRes starts empty and goes through Text.
    /// </summary>
    public string token = null!;
    public eTeamType SelectedTeamType;

    /// <summary>
    /// The result type and the team type are both enums sent as bytes, with the token between them;
    /// that order keeps each on its own side of the text.
    /// </summary>
    public override void Fields(Wire wire)
    {
        wire.Record(ref League);
        wire.Byte(ref resultType);
        wire.RawText(ref token);
        wire.Byte(ref SelectedTeamType);
    }
}

public sealed class PvpResultRes() : Protocol(Packet.PvpResultRes)
{
    public int score,
        rank;
    /// <summary>
    /// The counts are shorts with a maximum of 32767, so a caller holding ints must convert them,
    /// and a larger value would not fit.
    /// </summary>
    public short winCount,
        continueWinCount,
        defeatCount;
    public int honorPoint;
    /// <summary>
    /// Only the league type is sent, as one enum value, while PvpResultReq carries a full league
    /// record.
    /// </summary>
    public ePvpLeagueType league;
    public List<_ACHIEVE_INFO> listAchieveInfo = [];
    /// <summary>
    /// SetResult leaves this and the next record alone, so they keep their constructed defaults
    /// until assigned. They are sent either way.
    /// </summary>
    public _REWARD_ITEM BonusReward = new();
    public _COLLECT_ITEM_INFO OperationEventMoney = new();

    /// <summary>
    /// The first seven calls match the parameters of SetResult in order; the last three cover the
    /// members it doesn't set.
    /// </summary>
    public override void Fields(Wire wire)
    {
        wire.Int(ref score);
        wire.Int(ref rank);
        wire.Short(ref winCount);
        wire.Short(ref continueWinCount);
        wire.Short(ref defeatCount);
        wire.Int(ref honorPoint);
        wire.Byte(ref league);
        wire.List(ref listAchieveInfo);
        wire.Record(ref BonusReward);
        wire.Record(ref OperationEventMoney);
    }

    /// <summary>
    /// Stores seven values without checking or combining them. Neighbouring parameters share types,
    /// so SetResult(5, 1200, ...) compiles and stores score 5 and rank 1200 even if the reverse was
    /// meant; named arguments prevent such a mix-up.
    /// </summary>
    public void SetResult(
        int score,
        int rank,
        short winCount,
        short continueWinCount,
        short defeatCount,
        int honorPoint,
        ePvpLeagueType league
    )
    {
        // The parameters have the same names as the fields, so this. is what makes these lines
        // write to the message. Dropping it would leave the field at 0.
        this.score = score;
        this.rank = rank;
        this.winCount = winCount;
        this.continueWinCount = continueWinCount;
        this.defeatCount = defeatCount;
        this.honorPoint = honorPoint;
        this.league = league;
    }
}

public sealed class PvpUserCommentReq() : Protocol(Packet.PvpUserCommentReq)
{
    public string comment = "";

    public override void Fields(Wire wire) => wire.Text(ref comment);
}

public sealed class PvpUserCommentRes() : Protocol(Packet.PvpUserCommentRes);

public sealed class PvpScheduleReq() : Protocol(Packet.PvpScheduleReq);

public sealed class PvpScheduleRes() : Protocol(Packet.PvpScheduleRes)
{
    /// <summary>
    /// Both schedules share one type, so only their order in Fields, current and then next, tells
    /// them apart.
    /// </summary>
    public _PVP_SCHEDULE nowSchedule = new();
    public _PVP_SCHEDULE nextSchedule = new();

    public override void Fields(Wire wire)
    {
        wire.Record(ref nowSchedule);
        wire.Record(ref nextSchedule);
    }
}

public sealed class SpecialPvpScoreReq() : Protocol(Packet.SpecialPvpScoreReq)
{
    public int LeagueGroup;

    public override void Fields(Wire wire) => wire.Int(ref LeagueGroup);
}

public sealed class SpecialPvpScoreRes() : Protocol(Packet.SpecialPvpScoreRes)
{
    public List<_SPECIAL_PVP_LEAGUE_SCORE_INFO> listSpecialPvpLeagueScore = [];

    public override void Fields(Wire wire) => wire.List(ref listSpecialPvpLeagueScore);
}

public sealed class PvpRewardReq() : Protocol(Packet.PvpRewardReq);

public sealed class PvpRewardRes() : Protocol(Packet.PvpRewardRes)
{
    public List<_PVP_HISTORY> History = [];
    /// <summary>
    /// Sent between the two lists and independent of them: the reward list goes out even when this
    /// is false, so the receiver must read it in both cases.
    /// </summary>
    public bool IsShowReward;
    public List<_PVP_REWARD> Reward = [];

    public override void Fields(Wire wire)
    {
        wire.List(ref History);
        wire.Bool(ref IsShowReward);
        wire.List(ref Reward);
    }
}

public sealed class PvpFriendMatchReq() : Protocol(Packet.PvpFriendMatchReq)
{
    public long targetUserNo;

    public override void Fields(Wire wire) => wire.Long(ref targetUserNo);
}

/// <summary>
/// Carries the same opponent data as PvpMatchRes but no token, stamina or achievement list. An
/// added opponent member has to go into both classes and both SetOpponent methods.
/// </summary>
public sealed class PvpFriendMatchRes() : Protocol(Packet.PvpFriendMatchRes)
{
    public _PVP_USER opponentUser = new();
    public List<_TEAM_INFO> opponentTeam = [];
    public List<_UNIT_INFO> opponentUnit = [];
    public List<_ORB_INFO> opponentOrb = [];
    public string opponentUserComment = "";
    public List<_COSTUME_INFO> costume = [];
    public _PVP_STRATEGY opponentTeamStrategy = new();

    public override void Fields(Wire wire)
    {
        wire.Record(ref opponentUser);
        wire.List(ref opponentTeam);
        wire.List(ref opponentUnit);
        wire.List(ref opponentOrb);
        wire.Text(ref opponentUserComment);
        wire.List(ref costume);
        wire.Record(ref opponentTeamStrategy);
    }

    /// <summary>
    /// Takes no token, so the first argument is the comment, whereas in PvpMatchRes it is the
    /// second. The costume list is not set here, and the lists passed in are shared with the
    /// caller, not copied.
    /// </summary>
    public void SetOpponent(
        string comment,
        _PVP_USER pvpUser,
        List<_TEAM_INFO> team,
        List<_UNIT_INFO> unit,
        List<_ORB_INFO> orb,
        _PVP_STRATEGY strategy
    )
    {
        opponentUserComment = comment;
        opponentUser = pvpUser;
        opponentTeam = team;
        opponentUnit = unit;
        opponentOrb = orb;
        opponentTeamStrategy = strategy;
    }
}

public sealed class ChangePvpMatchListReq() : Protocol(Packet.ChangePvpMatchListReq)
{
    public _PVP_LEAGUE League = new();
    public bool IsFree;

    public override void Fields(Wire wire)
    {
        wire.Record(ref League);
        wire.Bool(ref IsFree);
    }
}

public sealed class ChangePvpMatchListRes() : Protocol(Packet.ChangePvpMatchListRes)
{
    /// <summary>
    /// Free ruby comes before ruby here, while the time shop balance response sends ruby first.
    /// Both are ints, so copying the order from there would swap the balances with no error.
    /// </summary>
    public int BalanceFreeRuby,
        BalanceRuby;
    public List<_PVP_USER_FOR_MATCH_LIST> NewMatchList = [];
    public DateTime ChangeDateTime;

    public override void Fields(Wire wire)
    {
        wire.Int(ref BalanceFreeRuby);
        wire.Int(ref BalanceRuby);
        wire.List(ref NewMatchList);
        wire.Date(ref ChangeDateTime);
    }
}

public sealed class PvpDefenseResultReq() : Protocol(Packet.PvpDefenseResultReq)
{
    public _PVP_LEAGUE League = new();

    public override void Fields(Wire wire) => wire.Record(ref League);
}

public sealed class PvpDefenseResultRes() : Protocol(Packet.PvpDefenseResultRes)
{
    public _PVP_DEFENSE_RESULT PvpDefenseResult = new();

    public override void Fields(Wire wire) => wire.Record(ref PvpDefenseResult);
}

/// <summary>
/// The class name follows its Packet member in upper case, unlike the neighbouring messages. It
/// sends a single region value as a byte.
/// </summary>
public sealed class PROTOCOL_AGENT_WEB_PVP_CLEAR_REQUEST() : Protocol(Packet.PROTOCOL_AGENT_WEB_PVP_CLEAR_REQUEST)
{
    public eRegion Region;

    public override void Fields(Wire wire) => wire.Byte(ref Region);
}
