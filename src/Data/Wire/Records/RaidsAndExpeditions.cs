/*
 * Lays out raid, ranking, puzzle and expedition data as messages. Each class derived from Protocol
 * overrides Fields, which hands its fields to the Wire one after another; passing them by ref lets
 * one method serve both for reading a value and for storing a new one. The order of the calls and
 * the Wire method picked for each field make up the layout, so sender and receiver have to change
 * together. Rows and nested records go through List and Record. _EXPEDITION_PANEL stands outside
 * this scheme, having neither the base class nor a Fields method.
 */
namespace Kestrin.Data;

/// <summary>The region raid dragon.</summary>
public sealed class _DRAGON_RAID_INFO : Protocol
{
    public int Id,
        StageGroupId;
    /// <summary>
    /// A total such as 3,000,000,000 is beyond the int limit of 2,147,483,647, so code that copies
    /// or adds up this value needs a long as well.
    /// </summary>
    public long TotalDamage; // damage dealt to it by all players

    public override void Fields(Wire wire)
    {
        wire.Int(ref Id);
        wire.Int(ref StageGroupId);
        wire.Long(ref TotalDamage);
    }
}

/// <summary>The player's region raid record (the slayer record).</summary>
public sealed class _DRAGON_RAID_USER_INFO : Protocol
{
    public long UserNo;
    public int StageGroupId;
    /// <summary>
    /// Nothing here derives one figure from another: whoever fills the record sets both of these,
    /// and also LateRank and LateDamagePoint further down, which are sent beside Rank and
    /// DamagePoint as values of their own.
    /// </summary>
    public long DamagePoint,
        TotalDamage;
    public int Rank;
    public byte PlayYn; // played (1) or not (0)
    public int PlayCnt;
    public byte ShowRewardYn; // reward still to be shown (1)
    public int LateRank;
    public long LateDamagePoint;
    /// <summary>
    /// Starts empty instead of null, so a new record can be looped over or added to at once.
    /// </summary>
    public List<_TEAM_INFO> listTeamUnit = []; // team slots used

    public override void Fields(Wire wire)
    {
        wire.Long(ref UserNo);
        wire.Int(ref StageGroupId);
        wire.Long(ref DamagePoint);
        wire.Long(ref TotalDamage);
        wire.Int(ref Rank);
        wire.Byte(ref PlayYn);
        wire.Int(ref PlayCnt);
        wire.Byte(ref ShowRewardYn);
        wire.Int(ref LateRank);
        wire.Long(ref LateDamagePoint);
        wire.List(ref listTeamUnit);
    }
}

/// <summary>A past region raid result.</summary>
public sealed class _DRAGON_RAID_HISTORY : Protocol
{
    public long Score;
    public int Rank;

    public override void Fields(Wire wire)
    {
        wire.Long(ref Score);
        wire.Int(ref Rank);
    }
}

/// <summary>One row of the region raid ranking.</summary>
public sealed class _DRAGON_RAID_RANK : Protocol
{
    public long UserNo;
    public string UserName = "";
    public int UserLevel,
        Rank;
    public long Score;
    public List<_UNIT_RECORD> ListTeam = []; // heroes of that team
    public int LeaderUnitId;
    public _COSTUME_INFO LeaderCostume = new(); // leader hero's costume
    public string GuildName = "";

    public override void Fields(Wire wire)
    {
        wire.Long(ref UserNo);
        // The name goes before the level here, while _PUZZLE_USER sends the level first. Copying
        // calls from one ranking row to another would misplace the values that follow.
        wire.Text(ref UserName);
        wire.Int(ref UserLevel);
        wire.Int(ref Rank);
        wire.Long(ref Score);
        wire.List(ref ListTeam);
        wire.Int(ref LeaderUnitId);
        wire.Record(ref LeaderCostume);
        wire.Text(ref GuildName);
    }
}

/// <summary>One row of the wave event ranking.</summary>
public sealed class _WAVE_RANKER_INFO : Protocol
{
    public long UserNo;
    public int WaveCount;
    public string UserName = "";
    public int LeaderUnitId,
        LeaderUnitExp;
    public byte LeaderUnitGrade,
        LeaderUnitUltimateGrade;
    /// <summary>
    /// Created with the row, so Record gets an existing object even when no costume was assigned.
    /// </summary>
    public _COSTUME_INFO LeaderCostume = new(); // leader hero's costume
    public List<_REWARD_ITEM> Rewards = [];
    public string GuildName = "";

    public override void Fields(Wire wire)
    {
        wire.Long(ref UserNo);
        wire.Int(ref WaveCount);
        wire.Text(ref UserName);
        wire.Int(ref LeaderUnitId);
        wire.Int(ref LeaderUnitExp);
        wire.Byte(ref LeaderUnitGrade);
        wire.Byte(ref LeaderUnitUltimateGrade);
        wire.Record(ref LeaderCostume);
        wire.List(ref Rewards);
        wire.Text(ref GuildName);
    }
}

/// <summary>One reward piece of the block puzzle.</summary>
public sealed class _PUZZLE_PIECE : Protocol
{
    public int ItemId;
    /// <summary>
    /// Both counts are bytes and hold 0 to 255. An unchecked cast from a larger int wraps around:
    /// 300 would become 300 - 256 = 44.
    /// </summary>
    public byte PieceMax,
        BaseRewardCount;

    public override void Fields(Wire wire)
    {
        wire.Int(ref ItemId);
        wire.Byte(ref PieceMax);
        wire.Byte(ref BaseRewardCount);
    }
}

/// <summary>One row of the puzzle ranking.</summary>
public sealed class _PUZZLE_USER : Protocol
{
    public long UserNo;
    public int UserLevel;
    public string UserName = "";
    /// <summary>
    /// Score is an int in this ranking but a long in _DRAGON_RAID_RANK, so code shared by both has
    /// to use the wider type.
    /// </summary>
    public int Rank,
        Score,
        LeaderUnitId;
    public _COSTUME_INFO LeaderCostume = new(); // leader hero's costume
    public float PlayTime;

    public override void Fields(Wire wire)
    {
        wire.Long(ref UserNo);
        wire.Int(ref UserLevel);
        wire.Text(ref UserName);
        wire.Int(ref Rank);
        wire.Int(ref Score);
        wire.Int(ref LeaderUnitId);
        wire.Record(ref LeaderCostume);
        // A float keeps about seven significant digits, so compare play times with a tolerance and
        // not for exact equality.
        wire.Float(ref PlayTime);
    }
}

/// <summary>One expedition card.</summary>
public sealed class _EXPEDITION_CARD : Protocol
{
    public long CardNo;
    public int CardId;
    public eCardType CardType;
    public eCardStatusType CardStatusType;
    public int ExpeditionId,
        ResourceId,
        ResourceQty;
    public eGuildBonus GuildBonusType;
    public int GuildBonusValue;
    /// <summary>
    /// DateTime cannot be null; a date nobody set is 0001-01-01 00:00, and Fields passes it on like
    /// any other.
    /// </summary>
    public DateTime BeginDateTime,
        EndDateTime;

    public override void Fields(Wire wire)
    {
        wire.Long(ref CardNo);
        wire.Int(ref CardId);
        // The enum variable itself is passed, without a cast. Int would be a different call for
        // the same field and would change the layout.
        wire.Byte(ref CardType);
        wire.Byte(ref CardStatusType);
        wire.Int(ref ExpeditionId);
        wire.Int(ref ResourceId);
        wire.Int(ref ResourceQty);
        wire.Byte(ref GuildBonusType);
        wire.Int(ref GuildBonusValue);
        wire.Date(ref BeginDateTime);
        wire.Date(ref EndDateTime);
    }

    /// <summary>
    /// Declaring the constructor below removes the implicit one. This keeps it possible to create
    /// an empty card and let Fields fill it.
    /// </summary>
    public _EXPEDITION_CARD() { }

    /// <summary>
    /// Sets five fields only. Resource, guild bonus and both dates keep their defaults until the
    /// caller assigns them. The ids cardId and expeditionId are both int, so swapping them still
    /// compiles.
    /// </summary>
    public _EXPEDITION_CARD(long cardNo, int cardId, int expeditionId, eCardType cardType, eCardStatusType statusType)
    {
        CardNo = cardNo;
        CardId = cardId;
        ExpeditionId = expeditionId;
        CardType = cardType;
        CardStatusType = statusType;
    }
}

/// <summary>A rewarded panel of an area exploration card.</summary>
public sealed class _EXPEDITION_CARD_REWARD_PANEL : Protocol
{
    /// <summary>
    /// The record carries just this pair; item and quantity of the panel are not part of it.
    /// </summary>
    public long CardNo;
    public int PanelId;

    public override void Fields(Wire wire)
    {
        wire.Long(ref CardNo);
        wire.Int(ref PanelId);
    }
}

/// <summary>One exploration reward.</summary>
public sealed class _EXPEDITION_EXPLORE_REWARD : Protocol
{
    public eTableType ItemTableType;
    public int ItemId,
        ItemQty,
        ItemOption;

    public override void Fields(Wire wire)
    {
        wire.Byte(ref ItemTableType);
        wire.Int(ref ItemId);
        wire.Int(ref ItemQty);
        wire.Int(ref ItemOption);
    }

    public _EXPEDITION_EXPLORE_REWARD() { }

    /// <summary>
    /// Fills all four fields, in the order Fields sends them. The last three are ints, so the
    /// compiler does not notice a mix-up between id, quantity and option.
    /// </summary>
    public _EXPEDITION_EXPLORE_REWARD(eTableType itemType, int itemId, int itemQty, int itemOption)
    {
        ItemTableType = itemType;
        ItemId = itemId;
        ItemQty = itemQty;
        ItemOption = itemOption;
    }
}

/// <summary>One panel of an exploration grid. Never sent.</summary>
public sealed class _EXPEDITION_PANEL
{
    public int PanelId;
    public ePanelType Type;
    public int ActionPoint,
        ItemId,
        ItemQty;
}
