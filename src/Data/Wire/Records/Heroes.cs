namespace Kestrin.Data;

/// <summary>One owned hero.</summary>
public sealed class _UNIT_INFO : Protocol
{
    public long _nUnitNo; // hero number (unique per owned hero)
    public int _nUnitId;
    public byte _nGrade;
    public byte _nUltimateGrade; // awakening grade, 0 none
    public int _nLevel,
        _nExp,
        _nSkillLevel1,
        _nSkillLevel2;
    public int _nTitleId; // worn title id, 0 none
    public long _nExploreCardNo; // expedition card the hero is away on, 0 none
    public bool _bLock; // locked against selling and use as material
    public DateTime _dtGuildRaidUseDatetime;
    public byte _nUltimateShow; // non-zero: show the hero in its pre-awakening look; 0: the awakened look
    public bool _dominationDefense,
        _dominationBattle;
    public DateTime _dtGuildDominationUseDatetime;

    public override void Fields(Wire wire)
    {
        wire.Long(ref _nUnitNo);
        wire.Int(ref _nUnitId);
        wire.Byte(ref _nGrade);
        wire.Byte(ref _nUltimateGrade);
        wire.Int(ref _nLevel);
        wire.Int(ref _nExp);
        wire.Int(ref _nSkillLevel1);
        wire.Int(ref _nSkillLevel2);
        wire.Int(ref _nTitleId);
        wire.Long(ref _nExploreCardNo);
        wire.Bool(ref _bLock);
        wire.Date(ref _dtGuildRaidUseDatetime);
        wire.Byte(ref _nUltimateShow);
        wire.Bool(ref _dominationDefense);
        wire.Bool(ref _dominationBattle);
        wire.Date(ref _dtGuildDominationUseDatetime);
    }

    /// <summary>Makes this a fresh hero; its number stays.</summary>
    public void SetUnit(int id, byte grade)
    {
        _nUnitId = id;
        _nGrade = grade;
        _nUltimateGrade = 0;
        _nLevel = 1;
        _nExp = 0;
        _nSkillLevel1 = 1;
        _nSkillLevel2 = 1;
        _nTitleId = 0;
        _nExploreCardNo = 0;
        _bLock = false;
        _nUltimateShow = 0;
        _dominationDefense = false;
        _dominationBattle = false;
        _dtGuildRaidUseDatetime = _dtGuildDominationUseDatetime = DateTime.UtcNow.AddDays(-1);
    }

    public void SetClassup()
    {
        _nGrade++;
        _nLevel = 1;
        _nExp = 0;
    }

    public void SetLock(bool isLock) => _bLock = isLock;

    public void SetUltimateShow(byte show) => _nUltimateShow = show;
}

/// <summary>One slot of one team preset.</summary>
public sealed class _TEAM_INFO : Protocol
{
    public long UnitNo; // hero number in the slot, 0 empty
    public byte TeamType; // team preset, an eTeamType value
    public byte TeamSlot; // slot index within its team
    public int UnitID;

    public override void Fields(Wire wire)
    {
        wire.Long(ref UnitNo);
        wire.Byte(ref TeamType);
        wire.Byte(ref TeamSlot);
        wire.Int(ref UnitID);
    }
}

/// <summary>One owned orb or emblem.</summary>
public sealed class _ORB_INFO : Protocol
{
    public long OrbNo;
    public long UnitNo; // hero number of the wearer, 0 not worn
    public int OrbID;
    public byte EnchantGrade;
    public int EnchantBonusRate,
        PrefixID;

    // The four option ids, one per option slot, written as exactly four 32-bit numbers without a count.
    public int[] Option = new int[4];
    public eOrb OrbType; // orb kind, an eOrb value (ORB 1, ORB_EX 2)
    public bool IsNew; // not yet seen by the player
    public byte ChangedOptionSlot; // option slot changed by the last option reroll

    public _ORB_INFO() { }

    /// <summary>An orb just obtained, which the player has not seen yet.</summary>
    public _ORB_INFO(int orbId, eOrb orbType, int prefixId)
    {
        OrbID = orbId;
        OrbType = orbType;
        PrefixID = prefixId;
        IsNew = true;
    }

    public override void Fields(Wire wire)
    {
        wire.Long(ref OrbNo);
        wire.Long(ref UnitNo);
        wire.Int(ref OrbID);
        wire.Byte(ref EnchantGrade);
        wire.Int(ref EnchantBonusRate);
        wire.Int(ref PrefixID);
        foreach (ref var id in Option.AsSpan(0, 4))
            wire.Int(ref id);
        wire.Byte(ref OrbType);
        wire.Bool(ref IsNew);
        wire.Byte(ref ChangedOptionSlot);
    }
}

/// <summary>One owned costume.</summary>
public sealed class _COSTUME_INFO : Protocol
{
    public long CostumeNo;
    public int CostumeId;
    public long UserNo;
    public long UnitNo; // hero number wearing it, 0 none
    public byte ShowYn = 1; // 1 show the costume, 0 hide it

    public override void Fields(Wire wire)
    {
        wire.Long(ref CostumeNo);
        wire.Int(ref CostumeId);
        wire.Long(ref UserNo);
        wire.Long(ref UnitNo);
        wire.Byte(ref ShowYn);
    }
}

/// <summary>One stack of items (base of the four item records below).</summary>
public class _ITEM_INFO : Protocol
{
    public int Id,
        Qty;
    public eItemType CateId;

    public override void Fields(Wire wire)
    {
        wire.Int(ref Id);
        wire.Int(ref Qty);
        wire.Byte(ref CateId);
    }

    public _ITEM_INFO() { }

    public _ITEM_INFO(int id, int qty, eItemType cateId)
    {
        Id = id;
        Qty = qty;
        CateId = cateId;
    }
}

/// <summary>A stack of crystals; exactly the members of _ITEM_INFO.</summary>
public sealed class _CRYSTAL_INFO : _ITEM_INFO
{
    public _CRYSTAL_INFO() { }

    public _CRYSTAL_INFO(int id, int qty, eItemType cateId)
        : base(id, qty, cateId) { }
}

/// <summary>A stack of collectable items; exactly the members of _ITEM_INFO.</summary>
public sealed class _COLLECT_ITEM_INFO : _ITEM_INFO
{
    public _COLLECT_ITEM_INFO() { }

    public _COLLECT_ITEM_INFO(int id, int qty, eItemType cateId)
        : base(id, qty, cateId) { }
}

/// <summary>A stack of orb option change tickets; exactly the members of _ITEM_INFO.</summary>
public sealed class _ORB_OPTION_TICKET : _ITEM_INFO
{
    public _ORB_OPTION_TICKET() { }

    public _ORB_OPTION_TICKET(int id, int qty, eItemType cateId)
        : base(id, qty, cateId) { }
}

/// <summary>A stack of operation event items.</summary>
public sealed class _OPERATION_EVENT_ITEM : _ITEM_INFO
{
    public DateTime UpdateDateTime; // time of the last change

    public override void Fields(Wire wire)
    {
        base.Fields(wire);
        wire.Date(ref UpdateDateTime);
    }

    public _OPERATION_EVENT_ITEM() { }

    public _OPERATION_EVENT_ITEM(int id, int qty, eItemType cateId)
        : base(id, qty, cateId) { }
}

/// <summary>An item reference: table, id and quantity.</summary>
public class _BASE_ITEM : Protocol
{
    public eTableType TableType;
    public int ItemId; // id in that table
    public int ItemQty;

    public override void Fields(Wire wire)
    {
        wire.Byte(ref TableType);
        wire.Int(ref ItemId);
        wire.Int(ref ItemQty);
    }

    public _BASE_ITEM() { }

    public _BASE_ITEM(eTableType tableType, int itemId, int itemQty)
    {
        TableType = tableType;
        ItemId = itemId;
        ItemQty = itemQty;
    }
}

/// <summary>An item obtained (from mail, boxes or shops); exactly the members of _BASE_ITEM.</summary>
public sealed class _OBTAIN_ITEM : _BASE_ITEM;

/// <summary>One reward.</summary>
public sealed class _REWARD_ITEM : Protocol
{
    public long ItemNo; // number of the created hero or orb, 0 for stackable items
    public int ItemID,
        ItemQty;
    public int ItemOpt; // option (grade of a rewarded hero or orb)
    public eTableType TableType;

    public override void Fields(Wire wire)
    {
        wire.Long(ref ItemNo);
        wire.Int(ref ItemID);
        wire.Int(ref ItemQty);
        wire.Int(ref ItemOpt);
        wire.Byte(ref TableType);
    }

    public void Clear()
    {
        ItemNo = 0;
        ItemID = 0;
        ItemQty = 0;
        ItemOpt = 0;
        TableType = default;
    }

    [Obsolete(Uncalled.SoFar)]
    public _REWARD_ITEM FromCopy(_BASE_ITEM item)
    {
        ItemNo = 0;
        ItemID = item.ItemId;
        ItemQty = item.ItemQty;
        ItemOpt = 0;
        TableType = item.TableType;
        return this;
    }
}

/// <summary>Territory war use limits of one hero.</summary>
public sealed class _UNIT_USE_LIMIT : Protocol
{
    public long _nUnitNo;
    public int _nUnitId;
    public bool _dominationDefense,
        _dominationBattle;
    public DateTime _dtGuildDominationUseDatetime,
        _dominationBattleStartTime;

    public override void Fields(Wire wire)
    {
        wire.Long(ref _nUnitNo);
        wire.Int(ref _nUnitId);
        wire.Bool(ref _dominationDefense);
        wire.Bool(ref _dominationBattle);
        wire.Date(ref _dtGuildDominationUseDatetime);
        wire.Date(ref _dominationBattleStartTime);
    }

    /// <summary>Lifts the limits of this hero.</summary>
    public void SetUnit()
    {
        _dominationDefense = false;
        _dominationBattle = false;
        _dtGuildDominationUseDatetime = DateTime.UtcNow.AddDays(-1);
        _dominationBattleStartTime = default;
    }
}

/// <summary>One hero book entry.</summary>
public sealed class _UNIT_BOOK_INFO : Protocol
{
    public int UnitId,
        UnitCateId;
    public byte UnitNation;

    public override void Fields(Wire wire)
    {
        wire.Int(ref UnitId);
        wire.Int(ref UnitCateId);
        wire.Byte(ref UnitNation);
    }

    public _UNIT_BOOK_INFO() { }

    public _UNIT_BOOK_INFO(int unitId, int unitCateId, byte unitNation)
    {
        UnitId = unitId;
        UnitCateId = unitCateId;
        UnitNation = unitNation;
    }
}

/// <summary>A hero that reached the maximum level.</summary>
public sealed class _MAX_LEVEL_UNIT_INFO : Protocol
{
    public long UnitNo;
    public int UnitCateId;

    public override void Fields(Wire wire)
    {
        wire.Long(ref UnitNo);
        wire.Int(ref UnitCateId);
    }

    public _MAX_LEVEL_UNIT_INFO() { }

    public _MAX_LEVEL_UNIT_INFO(long unitNo, int cateId)
    {
        UnitNo = unitNo;
        UnitCateId = cateId;
    }
}

/// <summary>One blocked hero or item entry.</summary>
public sealed class _UNIT_BLACK_LIST : Protocol
{
    public int Id,
        BlackListUnitId,
        BlackListItemId;

    public override void Fields(Wire wire)
    {
        wire.Int(ref Id);
        wire.Int(ref BlackListUnitId);
        wire.Int(ref BlackListItemId);
    }
}

/// <summary>One comment on a hero's comment board.</summary>
public sealed class _UNIT_COMMENT : Protocol
{
    public long CommentNo;
    public bool BestIcon;
    public int UnitID; // hero id of the writer's hero
    public int UnitCateID; // hero category id the board belongs to
    public int UnitLevel; // level of the writer's hero
    public byte UnitGrade; // grade of the writer's hero
    public byte UnitUltimateGrade; // awakening grade of the writer's hero
    public long UserNo; // writer's account number
    public string UserName = ""; // writer's nickname
    public int UserLevel; // writer's account level
    public string Comment = "";
    public int LikeQty;
    public int CostumeId; // costume id of the writer's hero

    public override void Fields(Wire wire)
    {
        wire.Long(ref CommentNo);
        wire.Bool(ref BestIcon);
        wire.Int(ref UnitID);
        wire.Int(ref UnitCateID);
        wire.Int(ref UnitLevel);
        wire.Byte(ref UnitGrade);
        wire.Byte(ref UnitUltimateGrade);
        wire.Long(ref UserNo);
        wire.Text(ref UserName);
        wire.Int(ref UserLevel);
        wire.Text(ref Comment);
        wire.Int(ref LikeQty);
        wire.Int(ref CostumeId);
    }

    public _UNIT_COMMENT() { }

    public _UNIT_COMMENT(
        long commentNo,
        bool best,
        int unitID,
        int unitCateID,
        int unitLevel,
        byte unitGrade,
        byte unitUltimateGrade,
        long userNo,
        string userName,
        string comment,
        int likeQty,
        int userLevel,
        int costumeId
    )
    {
        CommentNo = commentNo;
        BestIcon = best;
        UnitID = unitID;
        UnitCateID = unitCateID;
        UnitLevel = unitLevel;
        UnitGrade = unitGrade;
        UnitUltimateGrade = unitUltimateGrade;
        UserNo = userNo;
        UserName = userName;
        Comment = comment;
        LikeQty = likeQty;
        UserLevel = userLevel;
        CostumeId = costumeId;
    }
}

/// <summary>Vote counts of one hero category. Never sent.</summary>
public sealed class _UNIT_RATING
{
    public int UnitCateId,
        VoteGoodCount,
        VoteBadCount;
    public eUnitVote UserVote;
}
