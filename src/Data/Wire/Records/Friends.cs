namespace Kestrin.Data;

/// <summary>The relation to one friend.</summary>
public class _FRIEND_BASE_INFO : Protocol
{
    public long nUserNo;
    public byte nUserFRank;
    public int nUserFRankExp; // friendship rank experience
    public eFriendState nState;
    public eFriend nFriendType; // in-game or social-network friend
    public DateTime regDateTime; // when the relation was made
    public DateTime pointSendDateTime; // last time friendship points were sent to this friend
    public DateTime withFriendDateTime; // last time this friend was taken into a stage

    public override void Fields(Wire wire)
    {
        wire.Long(ref nUserNo);
        wire.Byte(ref nUserFRank);
        wire.Int(ref nUserFRankExp);
        wire.Byte(ref nState);
        wire.Byte(ref nFriendType);
        wire.Date(ref regDateTime);
        wire.Date(ref pointSendDateTime);
        wire.Date(ref withFriendDateTime);
    }

    /// <summary>Starts a relation, with the daily gifts open.</summary>
    public void Init(long userNo, eFriendState state, eFriend friendType, DateTime regDateTime)
    {
        nUserNo = userNo;
        nState = state;
        nFriendType = friendType;
        nUserFRank = 1;
        this.regDateTime = regDateTime;
        pointSendDateTime = withFriendDateTime = DateTime.UtcNow.AddDays(-1);
    }

    public void Copy(_FRIEND_BASE_INFO copyFrom)
    {
        nUserNo = copyFrom.nUserNo;
        nState = copyFrom.nState;
        nFriendType = copyFrom.nFriendType;
        nUserFRank = copyFrom.nUserFRank;
        nUserFRankExp = copyFrom.nUserFRankExp;
        regDateTime = copyFrom.regDateTime;
        pointSendDateTime = copyFrom.pointSendDateTime;
        withFriendDateTime = copyFrom.withFriendDateTime;
    }
}

/// <summary>A friend with profile and lent heroes.</summary>
public sealed class _FRIEND_USER_INFO : _FRIEND_BASE_INFO
{
    public string UserName = "";
    public int UserExp;
    public DateTime LoginDateTime;
    public List<_FRIENDS_UNIT> Unit = [];
    public string GuildName = "";

    public override void Fields(Wire wire)
    {
        base.Fields(wire);
        wire.Text(ref UserName);
        wire.Int(ref UserExp);
        wire.Date(ref LoginDateTime);
        wire.List(ref Unit);
        wire.Text(ref GuildName);
    }
}

/// <summary>A hero that a friend lends.</summary>
public sealed class _FRIENDS_UNIT : Protocol
{
    public long NO;
    public int ID,
        Exp;
    public byte Grade,
        UltimateGrade,
        SlotNo,
        Skill1Level,
        Skill2Level;
    public _COSTUME_INFO Costume = new();

    public override void Fields(Wire wire)
    {
        wire.Long(ref NO);
        wire.Int(ref ID);
        wire.Int(ref Exp);
        wire.Byte(ref Grade);
        wire.Byte(ref UltimateGrade);
        wire.Byte(ref SlotNo);
        wire.Byte(ref Skill1Level);
        wire.Byte(ref Skill2Level);
        wire.Record(ref Costume);
    }
}

/// <summary>A search hit for the friend search.</summary>
public class _FRIEND_SEARCH_INFO : Protocol
{
    public string UserName = "";
    public long UserNo;
    public int UserExp,
        GroupID;
    public DateTime LoginDateTime;
    public _FRIENDS_UNIT Unit = new(); // the user's leader hero

    public override void Fields(Wire wire)
    {
        wire.Text(ref UserName);
        wire.Long(ref UserNo);
        wire.Int(ref UserExp);
        wire.Int(ref GroupID);
        wire.Date(ref LoginDateTime);
        wire.Record(ref Unit);
    }
}

/// <summary>A social-network friend found in the game.</summary>
public sealed class _FRIEND_OUT_GAME_INFO : _FRIEND_SEARCH_INFO
{
    public string UserPlatformID = ""; // the friend's id on the social network
    public eFriendState StateType;

    public override void Fields(Wire wire)
    {
        base.Fields(wire);
        wire.CountedText(ref UserPlatformID);
        wire.Byte(ref StateType);
    }
}

/// <summary>The highest tower floor a friend cleared.</summary>
public sealed class _FRIEND_CLEAR_TOWER_STAGE : Protocol
{
    public long UserNo;
    public string UserName = "";
    public int UserExp,
        UnitID,
        StageID;
    public _COSTUME_INFO UnitCostume = new(); // leader hero's costume
    public string GuildName = "";

    public override void Fields(Wire wire)
    {
        wire.Long(ref UserNo);
        wire.Text(ref UserName);
        wire.Int(ref UserExp);
        wire.Int(ref UnitID);
        wire.Int(ref StageID);
        wire.Record(ref UnitCostume);
        wire.Text(ref GuildName);
    }
}

/// <summary>Another player's account as shown when visiting.</summary>
public sealed class _VISIT_USER_INFO : Protocol
{
    public long _nUserNo;
    public int _nExp,
        _nPvpRank,
        _nPvpScore;
    public bool _bFriend;
    public List<_UNIT_INFO> _listUnitInfo = [];
    public List<_TEAM_INFO> _listTeamInfo = [];
    public List<_ORB_INFO> _listOrbInfo = []; // worn orbs and emblems
    public Dictionary<int, int> _dicClearedStage = []; // cleared stages: stage group id to highest cleared stage id
    public string _szUserName = "";
    public string _szGuildName = "";
    public List<_COSTUME_INFO> _listCostume = [];
    public List<int> _listGuildEmblem = []; // guild emblem part ids

    public override void Fields(Wire wire)
    {
        wire.Long(ref _nUserNo);
        wire.Int(ref _nExp);
        wire.Int(ref _nPvpRank);
        wire.Int(ref _nPvpScore);
        wire.Bool(ref _bFriend);
        wire.List(ref _listUnitInfo);
        wire.List(ref _listTeamInfo);
        wire.List(ref _listOrbInfo);
        wire.Map(ref _dicClearedStage, static (wire, ref value) => wire.Int(ref value));
        wire.Text(ref _szUserName);
        wire.Text(ref _szGuildName);
        wire.List(ref _listCostume);
        wire.Numbers(ref _listGuildEmblem);
    }

    /// <summary>Shows an account to a visitor: its collections are shared, and of the orbs only the worn ones count.</summary>
    public void SetBaseInfo(_USER_INFO user, bool isFriend)
    {
        _nUserNo = user.UserNo;
        _szUserName = user.UserName;
        _nExp = user.Exp;
        _bFriend = isFriend;
        _dicClearedStage = user._dicClearedStage;
        _listUnitInfo = user._listUnitInfo;
        _listTeamInfo = user._listTeamInfo;
        _listCostume = user._listCostumeInfo;
        _listOrbInfo = user._listOrbInfo.FindAll(orb => orb.UnitNo > 0);
    }
}

/// <summary>One mail with its attached item.</summary>
public sealed class _MAIL_INFO : Protocol
{
    public long MailNo;
    public long RecvUserNo; // receiver's account number
    public long FromUserNo; // sender's account number, 0 for the system
    public string FromUserName = ""; // sender's name
    public string Title = "";
    public eMail MailType;
    public eMailRecv RecvType; // why the mail was sent
    public eTableType TableType; // item table of the attachment
    public int ItemId;
    public int ItemOpt; // attachment option
    public int ItemQty;
    public DateTime DelDateTime; // when the mail expires
    public int DBId; // database id

    public override void Fields(Wire wire)
    {
        wire.Long(ref MailNo);
        wire.Long(ref RecvUserNo);
        wire.Long(ref FromUserNo);
        wire.Text(ref FromUserName);
        wire.Text(ref Title);
        wire.Byte(ref MailType);
        wire.Byte(ref RecvType);
        wire.Byte(ref TableType);
        wire.Int(ref ItemId);
        wire.Int(ref ItemOpt);
        wire.Int(ref ItemQty);
        wire.Date(ref DelDateTime);
        wire.Int(ref DBId);
    }
}
