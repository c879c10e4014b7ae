namespace Kestrin.Data;

/// <summary>One tile of the war map.</summary>
public sealed class GUILD_DOMINATION_MAP : Protocol
{
    public string MapKey = ""; // key of the war map the tile belongs to
    public int X; // tile column
    public int Y; // tile row
    public long UserNo; // user number of the tile's holder
    public string UserName = ""; // holder's name
    public long GuildNo; // holding guild's number
    public string GuildName = ""; // holding guild's name
    public List<int> EmblemId = [];
    public eGuildDominationMapState State; // headquarters, base or occupied tile
    public eGuildDominationLocationState LocationState; // protection or battle on the tile
    public eGuildDominationTileType TileType; // terrain or building
    public int TileId;
    public eGuildDominationItem Item; // item in effect on the tile
    public int RemainItemQty;
    public DateTime EndItemTime; // when the item's effect ends
    public DateTime UpdateDateTime; // last change of the tile
    public DateTime ResourceDateTime;
    public eGuildDominationMarking Marking; // attack or defence marking
    public eGuildDominationMarkingNumber MarkingNumber;
    public List<_Guild_Domination_Defense_Team> ListTeam = []; // defence teams placed on the tile
    public string EventUserName = ""; // name of the user of the last event
    public long EventGuildNo; // guild of the last event
    public eDominationMessageType MessageType; // kind of the last event
    public long RecentBattleUser; // user number of the most recent battle's player

    public override void Fields(Wire wire)
    {
        wire.Text(ref MapKey);
        wire.Int(ref X);
        wire.Int(ref Y);
        wire.Long(ref UserNo);
        wire.Text(ref UserName);
        wire.Long(ref GuildNo);
        wire.Text(ref GuildName);
        wire.Numbers(ref EmblemId);
        wire.Byte(ref State);
        wire.Byte(ref LocationState);
        wire.Byte(ref TileType);
        wire.Int(ref TileId);
        wire.Byte(ref Item);
        wire.Int(ref RemainItemQty);
        wire.Date(ref EndItemTime);
        wire.Date(ref UpdateDateTime);
        wire.Date(ref ResourceDateTime);
        wire.Byte(ref Marking);
        wire.Byte(ref MarkingNumber);
        wire.List(ref ListTeam);
        wire.Text(ref EventUserName);
        wire.Long(ref EventGuildNo);
        wire.Byte(ref MessageType);
        wire.Long(ref RecentBattleUser);
    }
}

/// <summary>A tile reference.</summary>
public sealed class GUILD_DOMINATION_SIMPLE_MAP : Protocol
{
    public string MapKey = "";
    public int X,
        Y;

    public override void Fields(Wire wire)
    {
        wire.Text(ref MapKey);
        wire.Int(ref X);
        wire.Int(ref Y);
    }
}

/// <summary>A guild's territory war standing.</summary>
public sealed class _Guild_Domination : Protocol
{
    public long GuildNo;
    public eRegion Region;
    public eGuildDominationLeague League;
    public int Score,
        Vc,
        WinCnt,
        LoseCnt;
    public bool DailyShowRewardYn; // daily reward still to be shown
    public eDominationDailyResultType DailyResult;
    public byte DailyPlayYn; // played today (1) or not (0)
    public bool ShowRewardYn; // reward still to be shown
    public byte PlayYn; // takes part (1) or not (0)
    public int PlayCnt; // number of wars played
    public int LateRank; // rank of the previous season
    public eGuildDominationLeague LateLeague; // league of the previous season
    public DateTime UpdateDatetime;

    public _Guild_Domination() { }

    /// <summary>A guild's first standing.</summary>
    public _Guild_Domination(long guildNo, eRegion region)
    {
        GuildNo = guildNo;
        Region = region;
        League = eGuildDominationLeague.BRONZE_2;
        Score = 1000;
    }

    public override void Fields(Wire wire)
    {
        wire.Long(ref GuildNo);
        wire.Byte(ref Region);
        wire.Byte(ref League);
        wire.Int(ref Score);
        wire.Int(ref Vc);
        wire.Int(ref WinCnt);
        wire.Int(ref LoseCnt);
        wire.Bool(ref DailyShowRewardYn);
        wire.Byte(ref DailyResult);
        wire.Byte(ref DailyPlayYn);
        wire.Bool(ref ShowRewardYn);
        wire.Byte(ref PlayYn);
        wire.Int(ref PlayCnt);
        wire.Int(ref LateRank);
        wire.Byte(ref LateLeague);
        wire.Date(ref UpdateDatetime);
    }
}

/// <summary>A guild as listed in the territory war lobby.</summary>
public sealed class _Guild_Domination_Lobby_Info : Protocol
{
    public long GuildNo;
    public string GuildName = "";
    public int GuildLevel;
    public string GuildMasterName = "";
    public int GuildMasterLevel;
    public List<int> EmblemId = [];
    public eGuildDominationLeague League;
    public int GuildRank,
        Score,
        WinCnt,
        LoseCnt;
    public eDominationDailyResultType DailyResult;
    public byte DailyPlayYn; // played today (1) or not (0)
    public byte PlayYn; // takes part (1) or not (0)
    public int NowGameScore;

    public override void Fields(Wire wire)
    {
        wire.Long(ref GuildNo);
        wire.Text(ref GuildName);
        wire.Int(ref GuildLevel);
        wire.Text(ref GuildMasterName);
        wire.Int(ref GuildMasterLevel);
        wire.Numbers(ref EmblemId);
        wire.Byte(ref League);
        wire.Int(ref GuildRank);
        wire.Int(ref Score);
        wire.Int(ref WinCnt);
        wire.Int(ref LoseCnt);
        wire.Byte(ref DailyResult);
        wire.Byte(ref DailyPlayYn);
        wire.Byte(ref PlayYn);
        wire.Int(ref NowGameScore);
    }
}

/// <summary>A guild's entry into one war.</summary>
public sealed class _Guild_Domination_Enter : Protocol
{
    public long GuildNo,
        EnemyGuildNo;
    public string MapKey = "";
    public bool IsUnearnedWin; // won without a fight
    public bool FastEnd; // ended early
    public long WinGuildNo;
    public int DominationServer;
    public DateTime UpdateDatetime;

    public override void Fields(Wire wire)
    {
        wire.Long(ref GuildNo);
        wire.Long(ref EnemyGuildNo);
        wire.Text(ref MapKey);
        wire.Bool(ref IsUnearnedWin);
        wire.Bool(ref FastEnd);
        wire.Long(ref WinGuildNo);
        wire.Int(ref DominationServer);
        wire.Date(ref UpdateDatetime);
    }
}

/// <summary>A guild waiting for a war match.</summary>
public sealed class _Guild_Domination_Queue : Protocol
{
    public long GuildNo;
    public eRegion Region = eRegion.Asia;
    public int Mp = 1000; // points of the entry (1000 at creation)
    public DateTime RegDateTime;

    [NotSent]
    public bool Join;

    public override void Fields(Wire wire)
    {
        wire.Long(ref GuildNo);
        wire.Byte(ref Region);
        wire.Int(ref Mp);
        wire.Date(ref RegDateTime);
    }
}

/// <summary>One past war of the guild.</summary>
public sealed class _Guild_Domination_History : Protocol
{
    public long EnemyGuildNo;
    public string EnemyGuildName = "";
    public int EnemyLevel;
    public List<int> EnemyEmblemId = []; // opponent emblem part ids
    public int Score,
        EnemyScore;

    public override void Fields(Wire wire)
    {
        wire.Long(ref EnemyGuildNo);
        wire.Text(ref EnemyGuildName);
        wire.Int(ref EnemyLevel);
        wire.Numbers(ref EnemyEmblemId);
        wire.Int(ref Score);
        wire.Int(ref EnemyScore);
    }
}

/// <summary>One member's contribution in a past war.</summary>
public sealed class _Guild_Domination_History_Rank : Protocol
{
    public long userNo;
    public int userExp;
    public string userName = "";
    public eGuildPosition position;
    public int dominionPoint,
        totalDominationPoint,
        rank,
        leaderUnitId,
        leaderUnitLevel;
    public byte leaderUnitGrade;
    public byte leaderUnitUltimate; // leader hero awakening grade
    public _COSTUME_INFO leaderCostume = new(); // leader hero's costume

    public override void Fields(Wire wire)
    {
        wire.Long(ref userNo);
        wire.Int(ref userExp);
        wire.Text(ref userName);
        wire.Byte(ref position);
        wire.Int(ref dominionPoint);
        wire.Int(ref totalDominationPoint);
        wire.Int(ref rank);
        wire.Int(ref leaderUnitId);
        wire.Int(ref leaderUnitLevel);
        wire.Byte(ref leaderUnitGrade);
        wire.Byte(ref leaderUnitUltimate);
        wire.Record(ref leaderCostume);
    }
}

/// <summary>One guild in the territory war ranking.</summary>
public sealed class _Guild_Domination_Rank : Protocol
{
    public long GuildNo;
    public string GuildName = "";
    public int Level;
    public List<int> ListGuildEmblem = []; // emblem part ids
    public int Rank,
        Score;

    public override void Fields(Wire wire)
    {
        wire.Long(ref GuildNo);
        wire.Text(ref GuildName);
        wire.Int(ref Level);
        wire.Numbers(ref ListGuildEmblem);
        wire.Int(ref Rank);
        wire.Int(ref Score);
    }
}

/// <summary>The player's own territory war state.</summary>
public sealed class _Guild_Domination_User : Protocol
{
    public long UserNo,
        GuildNo;
    public int DominationPoint,
        LifeMana,
        WisdomMana,
        AspireMana;
    public int UnitReset; // hero use resets done
    public bool PlayYn; // takes part
    public bool ShowRewardYn; // reward still to be shown
    public int LateDominationPoint,
        TotalDominationPoint;
    public byte RegionMatch; // matched across regions (1) or not (0)

    [NotSent]
    public int LateRank;

    public override void Fields(Wire wire)
    {
        wire.Long(ref UserNo);
        wire.Long(ref GuildNo);
        wire.Int(ref DominationPoint);
        wire.Int(ref LifeMana);
        wire.Int(ref WisdomMana);
        wire.Int(ref AspireMana);
        wire.Int(ref UnitReset);
        wire.Bool(ref PlayYn);
        wire.Bool(ref ShowRewardYn);
        wire.Int(ref LateDominationPoint);
        wire.Int(ref TotalDominationPoint);
        wire.Byte(ref RegionMatch);
    }
}

/// <summary>What one member did on one war map.</summary>
public sealed class _Guild_Domination_User_Action : Protocol
{
    public string MapKey = "";
    public long UserNo;
    public int Attact,
        Clear,
        Defense;
    public int Natural; // natural tiles taken
    public int Build,
        Item,
        DefenseSuccess;
    public int Point; // points earned

    public override void Fields(Wire wire)
    {
        wire.Text(ref MapKey);
        wire.Long(ref UserNo);
        wire.Int(ref Attact);
        wire.Int(ref Clear);
        wire.Int(ref Defense);
        wire.Int(ref Natural);
        wire.Int(ref Build);
        wire.Int(ref Item);
        wire.Int(ref DefenseSuccess);
        wire.Int(ref Point);
    }
}

/// <summary>One member's standing in the running war.</summary>
public sealed class _Guild_Domination_Current_Rank : Protocol
{
    public string UserName = "";
    public int Rank;
    public _Guild_Domination_User_Action UserAction = new(); // the member's action counts

    public override void Fields(Wire wire)
    {
        wire.Text(ref UserName);
        wire.Int(ref Rank);
        wire.Record(ref UserAction);
    }
}

/// <summary>One hero of a defending team on a tile.</summary>
public sealed class _Guild_Domination_Defense_Team : Protocol
{
    public long UserNo; // owner's account number
    public string UserName = ""; // owner's nickname
    public int UserExp; // owner's account experience
    public long UnitNo;
    public int UnitId;
    public eTeamType TeamType;
    public int TeamSlot,
        UnitLevel,
        UnitGrade;
    public int UltimateGrade; // hero awakening grade
    public _COSTUME_INFO Costume = new(); // hero's costume
    public int OrderNo;

    public override void Fields(Wire wire)
    {
        wire.Long(ref UserNo);
        wire.Text(ref UserName);
        wire.Int(ref UserExp);
        wire.Long(ref UnitNo);
        wire.Int(ref UnitId);
        wire.Byte(ref TeamType);
        wire.Int(ref TeamSlot);
        wire.Int(ref UnitLevel);
        wire.Int(ref UnitGrade);
        wire.Int(ref UltimateGrade);
        wire.Record(ref Costume);
        wire.Int(ref OrderNo);
    }
}

/// <summary>A defending team placed on a map tile.</summary>
public sealed class _Guild_Domination_Team_Arrangement : Protocol
{
    public GUILD_DOMINATION_SIMPLE_MAP TargetMap = new(); // the tile (map key and coordinates)
    public eTeamType TeamType;

    public override void Fields(Wire wire)
    {
        wire.Record(ref TargetMap);
        wire.Byte(ref TeamType);
    }
}

/// <summary>The defender met when attacking a tile.</summary>
public sealed class _Guild_Domination_Battle_User : Protocol
{
    public long UserNo; // defender's account number
    public string UserName = ""; // defender's nickname
    public int BotId,
        BotGroup;
    public bool IsBot;
    public long enemyTeamId;
    public eTeamType enemyTeamType; // defending team preset
    public List<_TEAM_INFO> enemyTeam = [];
    public List<_UNIT_INFO> enemyUnit = [];
    public List<_COSTUME_INFO> costume = [];
    public List<_ORB_INFO> enemyOrb = []; // orbs and emblems
    public int OrderNo; // order of its team on the tile

    public override void Fields(Wire wire)
    {
        wire.Long(ref UserNo);
        wire.Text(ref UserName);
        wire.Int(ref BotId);
        wire.Int(ref BotGroup);
        wire.Bool(ref IsBot);
        wire.Long(ref enemyTeamId);
        wire.Byte(ref enemyTeamType);
        wire.List(ref enemyTeam);
        wire.List(ref enemyUnit);
        wire.List(ref costume);
        wire.List(ref enemyOrb);
        wire.Int(ref OrderNo);
    }
}

/// <summary>The order of one defending team.</summary>
public sealed class _Guild_Domination_Defense_Team_Order : Protocol
{
    public long UserNo; // owner's account number
    public long TeamId;
    public byte TeamType; // team preset (eTeamType numbering)
    public int Order;

    public override void Fields(Wire wire)
    {
        wire.Long(ref UserNo);
        wire.Long(ref TeamId);
        wire.Byte(ref TeamType);
        wire.Int(ref Order);
    }
}

/// <summary>The result of a battle against one defending team.</summary>
public sealed class _Guild_Domination_DefenseTeam_Battle_Result : Protocol
{
    public long UserNo; // owner's account number
    public long TeamId;
    public byte Result;

    public override void Fields(Wire wire)
    {
        wire.Long(ref UserNo);
        wire.Long(ref TeamId);
        wire.Byte(ref Result);
    }
}

/// <summary>Mana added by a building.</summary>
public sealed class _Guild_Domination_Add_Mana : Protocol
{
    public eGuildDominationBuildingRole TypeMana; // building role that produced it
    public int AddMana; // amount added

    public override void Fields(Wire wire)
    {
        wire.Byte(ref TypeMana);
        wire.Int(ref AddMana);
    }
}

/// <summary>A member's hero use limits.</summary>
public sealed class _Guild_Domination_User_Unit_Use_Limit : Protocol
{
    public long UserNo;
    public List<_UNIT_USE_LIMIT> ListUnitLimit = [];

    public override void Fields(Wire wire)
    {
        wire.Long(ref UserNo);
        wire.List(ref ListUnitLimit);
    }
}

/// <summary>An event of the war map pushed to the members.</summary>
public sealed class _Guild_Domination_Battle_End_Event : Protocol
{
    public long GuildNo;
    public string AttackUserName = "";
    public string DefenseUserName = "";
    public int TileId;
    public int X; // tile column
    public int Y; // tile row
    public eDominationMessageType MessageType;
    public long BeforeGuildNo; // guild that held the tile before

    public override void Fields(Wire wire)
    {
        wire.Long(ref GuildNo);
        wire.Text(ref AttackUserName);
        wire.Text(ref DefenseUserName);
        wire.Int(ref TileId);
        wire.Int(ref X);
        wire.Int(ref Y);
        wire.Byte(ref MessageType);
        wire.Long(ref BeforeGuildNo);
    }
}

/// <summary>A best player shown at the end of a war.</summary>
public sealed class _Guild_Domination_Game_End_Mvp : Protocol
{
    public string UserName = "";
    public long GuildNo;
    public string GuildName = "";
    public int Point;
    public eGuildDominationPointType Type; // which count made the player best
    public int leaderUnitId,
        leaderUnitLevel;
    public _COSTUME_INFO leaderCostume = new(); // leader hero's costume

    public override void Fields(Wire wire)
    {
        wire.Text(ref UserName);
        wire.Long(ref GuildNo);
        wire.Text(ref GuildName);
        wire.Int(ref Point);
        wire.Byte(ref Type);
        wire.Int(ref leaderUnitId);
        wire.Int(ref leaderUnitLevel);
        wire.Record(ref leaderCostume);
    }
}

/// <summary>One ranking row shown at the end of a war.</summary>
public sealed class _Guild_Domination_Game_End_Rank : Protocol
{
    public string UserName = "";
    public int UserLevel;
    public long GuildNo;
    public string GuildName = "";
    public int Rank,
        Point;

    public override void Fields(Wire wire)
    {
        wire.Text(ref UserName);
        wire.Int(ref UserLevel);
        wire.Long(ref GuildNo);
        wire.Text(ref GuildName);
        wire.Int(ref Rank);
        wire.Int(ref Point);
    }
}

/// <summary>A guild's pending territory war rewards.</summary>
public sealed class _Guild_Domination_Reward : Protocol
{
    public bool WeeklyShowRewardYn,
        DailyShowRewardYn;
    public eDominationDailyResultType DailyResult;
    public int DominationScore,
        DailyScore,
        DailyPoint;
    public eGuildDominationLeague LateLeague; // league of the previous season
    public int LateRank; // rank of the previous season
    public long EnmeyGuildNo;

    public override void Fields(Wire wire)
    {
        wire.Bool(ref WeeklyShowRewardYn);
        wire.Bool(ref DailyShowRewardYn);
        wire.Byte(ref DailyResult);
        wire.Int(ref DominationScore);
        wire.Int(ref DailyScore);
        wire.Int(ref DailyPoint);
        wire.Byte(ref LateLeague);
        wire.Int(ref LateRank);
        wire.Long(ref EnmeyGuildNo);
    }
}

/// <summary>The daily territory war result with its rewards.</summary>
public sealed class _Guild_Domination_Reward_Daily : Protocol
{
    public int DominationScore,
        DailyScore,
        DailyPoint;
    public eDominationDailyResultType DailyResult;
    public string EnemyGuildName = "";
    public int EnemyGuildLevel;
    public List<_OBTAIN_ITEM> ListRewardItem = [];

    public override void Fields(Wire wire)
    {
        wire.Int(ref DominationScore);
        wire.Int(ref DailyScore);
        wire.Int(ref DailyPoint);
        wire.Byte(ref DailyResult);
        wire.Text(ref EnemyGuildName);
        wire.Int(ref EnemyGuildLevel);
        wire.List(ref ListRewardItem);
    }
}

/// <summary>The weekly territory war result with its rewards.</summary>
public sealed class _Guild_Domination_Reward_Weekly : Protocol
{
    public int WeeklyRank,
        WeeklyUserRank;
    public int LeagueEmblem; // league emblem id
    public int RankEmblem; // rank emblem id
    public List<_OBTAIN_ITEM> ListRewardItem = [];

    public override void Fields(Wire wire)
    {
        wire.Int(ref WeeklyRank);
        wire.Int(ref WeeklyUserRank);
        wire.Int(ref LeagueEmblem);
        wire.Int(ref RankEmblem);
        wire.List(ref ListRewardItem);
    }
}

/// <summary>The season territory war result with its rewards.</summary>
public sealed class _Guild_Domination_Reward_Season : Protocol
{
    public int SeasonRank;
    public int RankEmblem; // rank emblem id
    public List<_OBTAIN_ITEM> ListRewardItem = [];

    public override void Fields(Wire wire)
    {
        wire.Int(ref SeasonRank);
        wire.Int(ref RankEmblem);
        wire.List(ref ListRewardItem);
    }
}

/// <summary>A territory war server's load report.</summary>
public sealed class _Domination_Server : Protocol
{
    public int UserCount;
    public DateTime HeartBeat; // time of the last heartbeat

    public override void Fields(Wire wire)
    {
        wire.Int(ref UserCount);
        wire.Date(ref HeartBeat);
    }
}
