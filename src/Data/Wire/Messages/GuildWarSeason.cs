/*
 * Carries the requests and replies around a guild domination season: its state, lobby, joining and
 * entering, rewards, history, ranks, maps and final result. Types come in Req and Res pairs with
 * separate Packet ids. Where a type has content, Fields passes it to Wire in the order the other
 * end must follow; where it has none, the class keeps the Fields it inherits from Protocol. Such a
 * request adds no user or guild number of its own, so the answering side has to know the sender by
 * other means.
 */
namespace Kestrin.Data;

public sealed class GuildDominationInfoReq() : Protocol(Packet.GuildDominationInfoReq);

public sealed class GuildDominationInfoRes() : Protocol(Packet.GuildDominationInfoRes)
{
    public eGuildDominationState DominationState;
    public bool IsDominationJoin;
    public int SeasonNumber;
    /// <summary>
    /// Two independent flags, with the daily one first in Fields. Both are bools, so a swap would
    /// compile and go unnoticed.
    /// </summary>
    public bool DominationDailyRewardYn,
        DominationRewardYn;

    public override void Fields(Wire wire)
    {
        wire.Byte(ref DominationState);
        wire.Bool(ref IsDominationJoin);
        wire.Int(ref SeasonNumber);
        wire.Bool(ref DominationDailyRewardYn);
        wire.Bool(ref DominationRewardYn);
    }
}

public sealed class GuildDominationLobbyReq() : Protocol(Packet.GuildDominationLobbyReq);

public sealed class GuildDominationLobbyRes() : Protocol(Packet.GuildDominationLobbyRes)
{
    /// <summary>
    /// Both sides use the same record type, so the compiler cannot catch a mix-up. The own guild
    /// goes first, here and in Fields.
    /// </summary>
    public _Guild_Domination_Lobby_Info GuildInfo = new();
    public _Guild_Domination_Lobby_Info EnemyGuildInfo = new();
    public eGuildDominationState State;
    public bool IsJoin,
        IsUnearnedWin;
    /// <summary>
    /// This is an enum in spite of the Is prefix, so it goes through Byte and not Bool.
    /// </summary>
    public eGuildDominationCurrentState IsCurrentState;
    public int CurrentEnterUser,
        CurrentEnemyUser,
        SeasonNumber;
    /// <summary>
    /// The end comes before the start, both here and in Fields. Keep that order when editing, since
    /// both are dates and a reversal would still compile.
    /// </summary>
    public DateTime endTime,
        startTime;

    public override void Fields(Wire wire)
    {
        wire.Record(ref GuildInfo);
        wire.Record(ref EnemyGuildInfo);
        wire.Byte(ref State);
        wire.Bool(ref IsJoin);
        wire.Bool(ref IsUnearnedWin);
        wire.Byte(ref IsCurrentState);
        wire.Int(ref CurrentEnterUser);
        wire.Int(ref CurrentEnemyUser);
        wire.Int(ref SeasonNumber);
        wire.Date(ref endTime);
        wire.Date(ref startTime);
    }
}

public sealed class GuildDominationRewardReq() : Protocol(Packet.GuildDominationRewardReq)
{
    /// <summary>
    /// A plain byte rather than an enum, so the type does not limit which values can be set. The
    /// reply opens with the same member.
    /// </summary>
    public byte RewardType;

    public override void Fields(Wire wire) => wire.Byte(ref RewardType);
}

public sealed class GuildDominationRewardRes() : Protocol(Packet.GuildDominationRewardRes)
{
    public byte RewardType;
    public eGuildDominationLeague League;
    public _Guild_Domination_Reward_Daily DailyReward = new();
    public _Guild_Domination_Reward_Season SeasonReward = new();
    public _USER_INFO UserInfo = new();
    public _GUILD_MEMBER GuildMember = new();

    /// <summary>
    /// There is no branch on RewardType: the daily and the season record both go through Wire
    /// whichever reward was asked for. The one that does not apply stays the blank record made by
    /// its initialiser, unless the sender fills it.
    /// </summary>
    public override void Fields(Wire wire)
    {
        wire.Byte(ref RewardType);
        wire.Byte(ref League);
        wire.Record(ref DailyReward);
        wire.Record(ref SeasonReward);
        wire.Record(ref UserInfo);
        wire.Record(ref GuildMember);
    }
}

public sealed class GuildDominationHistoryReq() : Protocol(Packet.GuildDominationHistoryReq);

public sealed class GuildDominationHistoryRes() : Protocol(Packet.GuildDominationHistoryRes)
{
    public string GuildName = "";
    public string MasterName = "";
    public int Level;
    /// <summary>
    /// An emblem is a list of ints and so uses Numbers, while the two lists below hold records and
    /// use List.
    /// </summary>
    public List<int> EmblemId = [];
    public List<_Guild_Domination_History> ListHistory = [];
    public List<_Guild_Domination_History_Rank> ListUserHistoryRank = [];

    public override void Fields(Wire wire)
    {
        wire.Text(ref GuildName);
        wire.Text(ref MasterName);
        wire.Int(ref Level);
        wire.Numbers(ref EmblemId);
        wire.List(ref ListHistory);
        wire.List(ref ListUserHistoryRank);
    }
}

public sealed class GuildDominationLobbyRankReq() : Protocol(Packet.GuildDominationLobbyRankReq);

public sealed class GuildDominationLobbyRankRes() : Protocol(Packet.GuildDominationLobbyRankRes)
{
    /// <summary>
    /// Both lists share one element type, so only their order in Fields tells the range ranks from
    /// the top ranks.
    /// </summary>
    public List<_Guild_Domination_Rank> listRangeRank = [];
    public List<_Guild_Domination_Rank> listTopRank = [];

    public override void Fields(Wire wire)
    {
        wire.List(ref listRangeRank);
        wire.List(ref listTopRank);
    }
}

public sealed class GuildDominationJoinReq() : Protocol(Packet.GuildDominationJoinReq);

/// <summary>
/// Returns no updated state. The join flag is found in GuildDominationInfoRes and
/// GuildDominationLobbyRes.
/// </summary>
public sealed class GuildDominationJoinRes() : Protocol(Packet.GuildDominationJoinRes);

public sealed class GuildDominationEnterReq() : Protocol(Packet.GuildDominationEnterReq);

public sealed class GuildDominationEnterRes() : Protocol(Packet.GuildDominationEnterRes)
{
    public string mapKey = "";
    /// <summary>
    /// The same record type is the whole content of GuildDominationTcpServerRes, so server details
    /// can also be requested without entering again.
    /// </summary>
    public _CHAT_SERVER_INFO dominationServer = new();
    public _Guild_Domination_User dominationUser = new();
    public DateTime endTime;

    public override void Fields(Wire wire)
    {
        wire.Text(ref mapKey);
        wire.Record(ref dominationServer);
        wire.Record(ref dominationUser);
        wire.Date(ref endTime);
    }
}

public sealed class GuildDominationMapReq() : Protocol(Packet.GuildDominationMapReq);

public sealed class GuildDominationMapRes() : Protocol(Packet.GuildDominationMapRes)
{
    public List<GUILD_DOMINATION_MAP> listMap = [];

    public override void Fields(Wire wire) => wire.List(ref listMap);
}

/// <summary>
/// Asks with the simple map record but is answered with the full GUILD_DOMINATION_MAP, so the two
/// cannot be assigned to each other directly.
/// </summary>
public sealed class GuildDominationMapXYReq() : Protocol(Packet.GuildDominationMapXYReq)
{
    public GUILD_DOMINATION_SIMPLE_MAP TargetMap = new();

    public override void Fields(Wire wire) => wire.Record(ref TargetMap);
}

public sealed class GuildDominationMapXYRes() : Protocol(Packet.GuildDominationMapXYRes)
{
    public GUILD_DOMINATION_MAP Map = new();
    /// <summary>
    /// Defense teams come only with this single-map reply; GuildDominationMapRes lists maps without
    /// a separate team list.
    /// </summary>
    public List<_Guild_Domination_Defense_Team> ListTeam = [];

    public override void Fields(Wire wire)
    {
        wire.Record(ref Map);
        wire.List(ref ListTeam);
    }
}

public sealed class GuildDominationMarkingReq() : Protocol(Packet.GuildDominationMarkingReq);

public sealed class GuildDominationMarkingRes() : Protocol(Packet.GuildDominationMarkingRes)
{
    /// <summary>
    /// The elements are themselves messages whose layout comes from GuildDominationMarking.Fields,
    /// so an edit there has to be checked against this reply as well.
    /// </summary>
    public List<PROTOCOL_GUILD_DOMINATION_MAP_MARKING> ListMarking = [];

    public override void Fields(Wire wire) => wire.List(ref ListMarking);
}

public sealed class GuildDominationUserHistoryReq() : Protocol(Packet.GuildDominationUserHistoryReq)
{
    /// <summary>
    /// Names the user explicitly, unlike GuildDominationHistoryReq, so the history of someone other
    /// than the sender can be requested.
    /// </summary>
    public long UserNo;

    public override void Fields(Wire wire) => wire.Long(ref UserNo);
}

public sealed class GuildDominationUserHistoryRes() : Protocol(Packet.GuildDominationUserHistoryRes)
{
    public _Guild_Domination_User_Action UserAction = new();

    public override void Fields(Wire wire) => wire.Record(ref UserAction);
}

public sealed class GuildDominationUserCurrentRankReq() : Protocol(Packet.GuildDominationUserCurrentRankReq)
{
    /// <summary>
    /// The reply does not repeat the league, so the caller has to remember which one it asked for.
    /// </summary>
    public eGuildDominationLeague League;

    public override void Fields(Wire wire) => wire.Byte(ref League);
}

public sealed class GuildDominationUserCurrentRankRes() : Protocol(Packet.GuildDominationUserCurrentRankRes)
{
    public List<_Guild_Domination_Current_Rank> ListUserCurrent = [];

    public override void Fields(Wire wire) => wire.List(ref ListUserCurrent);
}

public sealed class GuildDominationEndInfoReq() : Protocol(Packet.GuildDominationEndInfoReq);

public sealed class GuildDominationEndInfoRes() : Protocol(Packet.GuildDominationEndInfoRes)
{
    public eGuildDominationEndState GameEndState;
    /// <summary>
    /// Four ints in a row: scores before user counts, and own side before enemy in each pair. With
    /// scores 5 and 3 and counts 10 and 8, the sequence is 5, 3, 10, 8.
    /// </summary>
    public int TeamScore,
        EnemyTeamScore,
        UserCount,
        EnemyUserCount;
    public List<_Guild_Domination_Game_End_Mvp> ListMvp = [];
    public List<_Guild_Domination_Game_End_Rank> ListRank = [];

    public override void Fields(Wire wire)
    {
        wire.Byte(ref GameEndState);
        wire.Int(ref TeamScore);
        wire.Int(ref EnemyTeamScore);
        wire.Int(ref UserCount);
        wire.Int(ref EnemyUserCount);
        wire.List(ref ListMvp);
        wire.List(ref ListRank);
    }
}

public sealed class GuildDominationTcpServerReq() : Protocol(Packet.GuildDominationTcpServerReq);

public sealed class GuildDominationTcpServerRes() : Protocol(Packet.GuildDominationTcpServerRes)
{
    public _CHAT_SERVER_INFO dominationServer = new();

    public override void Fields(Wire wire) => wire.Record(ref dominationServer);
}
