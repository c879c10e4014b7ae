/*
 * Describes the messages for summoning units, orbs and crystals, for turning pieces into a unit,
 * and for the festival store. Requests carry little more than ids, or nothing at all, while
 * responses return balances together with the lists of things obtained. Each Fields override
 * passes its members by ref in a fixed sequence, which both ends must share. The classes only hold
 * and lay out data; no cost or result is worked out here.
 */
namespace Kestrin.Data;

public sealed class SummonListReq() : Protocol(Packet.SummonListReq);

public sealed class SummonListRes() : Protocol(Packet.SummonListRes)
{
    public List<_SUMMON> listSummon = [];

    public override void Fields(Wire wire) => wire.List(ref listSummon);
}

public sealed class SummonReq() : Protocol(Packet.SummonReq)
{
    public int summonId;
    /// <summary>
    /// Sent between the two ids as a Bool. Both ids go out whatever its value, so a reader must not
    /// skip summonUnitId when this is false.
    /// </summary>
    public bool isReSummon;
    public int summonUnitId;

    public override void Fields(Wire wire)
    {
        wire.Int(ref summonId);
        wire.Bool(ref isReSummon);
        wire.Int(ref summonUnitId);
    }
}

public sealed class SummonRes() : Protocol(Packet.SummonRes)
{
    /// <summary>
    /// Six balances in one run of ints. SummonUnitPieceRes starts with the same first four but then
    /// moves on to a long, so the two layouts part after FriendshipPoint.
    /// </summary>
    public int Gold,
        Ruby,
        FreeRuby,
        FriendshipPoint,
        SummonPoint,
        FestivalCoin;
    public eSummonCate SummonCate;
    public List<_COLLECT_ITEM_INFO> CollectItem = [];
    /// <summary>
    /// Result numbers are longs in a list, so one response can report several summons;
    /// FestivalStoreBuyRes has a single long in their place.
    /// </summary>
    public List<long> ResultsNo = [];
    public List<_UNIT_INFO> Unit = [];
    public List<_ORB_INFO> Orb = [];
    public List<_CRYSTAL_INFO> Crystal = [];
    public List<_ACHIEVE_INFO> ActiveAchievement = [];
    public List<_SUMMON> Summon = [];
    public List<int> listUnitBookGradeAchieveUnitMaxLevelCateId = [];
    public bool bUnitBookUnitAchieveComplete;

    /// <summary>
    /// Mixes List for records with Numbers for the long and int lists, so choose the call by
    /// element type when adding a list. The order is that of the declarations.
    /// </summary>
    public override void Fields(Wire wire)
    {
        wire.Int(ref Gold);
        wire.Int(ref Ruby);
        wire.Int(ref FreeRuby);
        wire.Int(ref FriendshipPoint);
        wire.Int(ref SummonPoint);
        wire.Int(ref FestivalCoin);
        wire.Byte(ref SummonCate);
        wire.List(ref CollectItem);
        wire.Numbers(ref ResultsNo);
        wire.List(ref Unit);
        wire.List(ref Orb);
        wire.List(ref Crystal);
        wire.List(ref ActiveAchievement);
        wire.List(ref Summon);
        wire.Numbers(ref listUnitBookGradeAchieveUnitMaxLevelCateId);
        wire.Bool(ref bUnitBookUnitAchieveComplete);
    }
}

public sealed class SummonUnitPieceReq() : Protocol(Packet.SummonUnitPieceReq)
{
    public int itemId;

    public override void Fields(Wire wire) => wire.Int(ref itemId);
}

public sealed class SummonUnitPieceRes() : Protocol(Packet.SummonUnitPieceRes)
{
    public int Gold,
        Ruby,
        FreeRuby,
        FriendshipPoint;
    /// <summary>
    /// Names one unit by number, while the records themselves are in UnitInven.
    /// </summary>
    public long SummonUnitNo;
    public List<_UNIT_INFO> UnitInven = [];
    public List<_COLLECT_ITEM_INFO> CollectItem = [];
    public List<int> listUnitBookGradeAchieveUnitMaxLevelCateId = [];
    public bool bUnitBookUnitAchieveComplete;

    public override void Fields(Wire wire)
    {
        wire.Int(ref Gold);
        wire.Int(ref Ruby);
        wire.Int(ref FreeRuby);
        wire.Int(ref FriendshipPoint);
        wire.Long(ref SummonUnitNo);
        wire.List(ref UnitInven);
        wire.List(ref CollectItem);
        wire.Numbers(ref listUnitBookGradeAchieveUnitMaxLevelCateId);
        wire.Bool(ref bUnitBookUnitAchieveComplete);
    }
}

public sealed class ChoiceSummonListReq() : Protocol(Packet.ChoiceSummonListReq)
{
    public int summonId;

    public override void Fields(Wire wire) => wire.Int(ref summonId);
}

public sealed class ChoiceSummonListRes() : Protocol(Packet.ChoiceSummonListRes)
{
    /// <summary>
    /// Plain unit ids, not unit records; a receiver has to look up the details elsewhere.
    /// </summary>
    public List<int> listUnitId = [];

    public override void Fields(Wire wire) => wire.Numbers(ref listUnitId);
}

public sealed class AlarmSummonTicktReq() : Protocol(Packet.AlarmSummonTicktReq);

public sealed class AlarmSummonTicktRes() : Protocol(Packet.AlarmSummonTicktRes)
{
    /// <summary>
    /// Two independent flags, giving four combinations on the wire; nothing here stops IsFreeSummon
    /// from being true while IsExist is false.
    /// </summary>
    public bool IsExist,
        IsFreeSummon;

    public override void Fields(Wire wire)
    {
        wire.Bool(ref IsExist);
        wire.Bool(ref IsFreeSummon);
    }
}

public sealed class UseSummonPointReq() : Protocol(Packet.UseSummonPointReq);

public sealed class UseSummonPointRes() : Protocol(Packet.UseSummonPointRes)
{
    public int SummonPoint;

    public override void Fields(Wire wire) => wire.Int(ref SummonPoint);
}

public sealed class FestivalStoreReq() : Protocol(Packet.FestivalStoreReq);

public sealed class FestivalStoreRes() : Protocol(Packet.FestivalStoreRes)
{
    /// <summary>
    /// The price type precedes the amount, and an amount such as 300 means nothing without it. An
    /// unset type is the enum's zero value.
    /// </summary>
    public eShopPriceType PriceType;
    public int PriceQty;

    public override void Fields(Wire wire)
    {
        wire.Byte(ref PriceType);
        wire.Int(ref PriceQty);
    }
}

public sealed class FestivalStoreBuyReq() : Protocol(Packet.FestivalStoreBuyReq);

public sealed class FestivalStoreBuyRes() : Protocol(Packet.FestivalStoreBuyRes)
{
    /// <summary>
    /// Balances arrive as one record here, whereas SummonRes lists them as separate ints, so code
    /// that reads balances can't treat the two responses alike.
    /// </summary>
    public _USER_WEALTH_INFO UserWealth = new();
    public eSummonCate SummonCate;
    public long ResultNo;
    public List<_COLLECT_ITEM_INFO> CollectItem = [];
    public List<_UNIT_INFO> Unit = [];
    public List<_ORB_INFO> Orb = [];
    public List<_CRYSTAL_INFO> Crystal = [];
    public List<_ACHIEVE_INFO> ActiveAchievement = [];

    public override void Fields(Wire wire)
    {
        wire.Record(ref UserWealth);
        wire.Byte(ref SummonCate);
        wire.Long(ref ResultNo);
        wire.List(ref CollectItem);
        wire.List(ref Unit);
        wire.List(ref Orb);
        wire.List(ref Crystal);
        wire.List(ref ActiveAchievement);
    }
}
