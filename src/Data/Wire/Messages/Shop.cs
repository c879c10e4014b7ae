/*
 * Describes the requests and responses for the shop and the time shop as plain public fields plus
 * a Fields method that passes them to a Wire. The fields go by ref, so one call lets the wire take
 * a value out or put one in. The order of statements in Fields is the order in which the wire
 * meets the values, so sender and receiver must agree on it. The constructors hand a Packet value
 * to Protocol, which ties a class to its message id. Messages with no data of their own don't
 * override Fields, and three time shop responses inherit one shared layout.
 */
namespace Kestrin.Data;

public sealed class ShopGoodsReq() : Protocol(Packet.ShopGoodsReq)
{
    public eShopCateType ShopCateType;

    /// <summary>
    /// The enum goes through Byte here, while the enum in ShopGoodsPackageReq goes through Int. The
    /// wire form is picked at the call, so switching the method changes the message layout.
    /// </summary>
    public override void Fields(Wire wire) => wire.Byte(ref ShopCateType);
}

public sealed class ShopGoodsRes() : Protocol(Packet.ShopGoodsRes)
{
    public List<_GOODS_CATE> GoodsCate = [];
    public List<_GOODS> Goods = [];
    public List<_GOODS_ITEM> GoodsItem = [];
    public List<_GOODS_LIMIT> GoodsLimit = [];
    public List<_SHOP_BANNER> ShopBanner = [];
    public List<_SHOP_OPERATION_EVENT_GOODS_LIMIT> OperationEventGoodsLimit = [];

    public override void Fields(Wire wire)
    {
        wire.List(ref GoodsCate);
        wire.List(ref Goods);
        wire.List(ref GoodsItem);
        wire.List(ref GoodsLimit);
        wire.List(ref ShopBanner);
        wire.List(ref OperationEventGoodsLimit);
    }
}

public sealed class ShopGoodsBuyReq() : Protocol(Packet.ShopGoodsBuyReq)
{
    public int GoodsId;

    public override void Fields(Wire wire) => wire.Int(ref GoodsId);
}

/// <summary>
/// Adds no fields, so the packet id is the only thing this class supplies itself; the balances and
/// goods after a purchase are in ShopGoodsBuyResultRes.
/// </summary>
public sealed class ShopGoodsBuyRes() : Protocol(Packet.ShopGoodsBuyRes);

public sealed class ShopGoodsBuyResultReq() : Protocol(Packet.ShopGoodsBuyResultReq)
{
    public int GoodsId;
    public string NewName = "";

    public override void Fields(Wire wire)
    {
        wire.Int(ref GoodsId);
        wire.Text(ref NewName);
    }
}

public sealed class ShopGoodsBuyResultRes() : Protocol(Packet.ShopGoodsBuyResultRes)
{
    public _USER_BASE_INFO UserBase = new();
    public _GUILD Guild = new();
    public _GUILD_MEMBER GuildMember = new();
    public _COSTUME_INFO Costume = new();
    public List<_UNIT_INFO> Unit = [];
    public List<_ORB_INFO> Orb = [];
    public List<_OBTAIN_ITEM> BuyGoodsList = [];
    public int OpenGuildSecretStageGroupId;
    public List<_STAMINA_INFO> Stamina = [];
    public List<_ACHIEVE_INFO> Achieve = [];
    public _COLLECT_ITEM_INFO OperationEventMoney = new();
    /// <summary>
    /// This list and the two after it use the same element types as lists in ShopGoodsRes, so a
    /// change to one of those records alters both responses.
    /// </summary>
    public List<_GOODS> CurrentGoods = [];
    public List<_GOODS_LIMIT> CurrentGoodsLimit = [];
    public List<_SHOP_OPERATION_EVENT_GOODS_LIMIT> CurrentOperationEventGoodsLimit = [];

    /// <summary>
    /// Passes fourteen values in declaration order. A new member needs both a field and a call
    /// here, because a field without a call never reaches the wire.
    /// </summary>
    public override void Fields(Wire wire)
    {
        wire.Record(ref UserBase);
        wire.Record(ref Guild);
        wire.Record(ref GuildMember);
        wire.Record(ref Costume);
        wire.List(ref Unit);
        wire.List(ref Orb);
        wire.List(ref BuyGoodsList);
        wire.Int(ref OpenGuildSecretStageGroupId);
        wire.List(ref Stamina);
        wire.List(ref Achieve);
        wire.Record(ref OperationEventMoney);
        wire.List(ref CurrentGoods);
        wire.List(ref CurrentGoodsLimit);
        wire.List(ref CurrentOperationEventGoodsLimit);
    }
}

public sealed class ShopGoodsPackageReq() : Protocol(Packet.ShopGoodsPackageReq)
{
    public ePackageCate ShopPackageCate;

    public override void Fields(Wire wire) => wire.Int(ref ShopPackageCate);
}

public sealed class ShopGoodsPackageRes() : Protocol(Packet.ShopGoodsPackageRes)
{
    public _GOODS Goods = new();
    public List<_EXACHIEVE_INFO> ExAchieve = [];

    public override void Fields(Wire wire)
    {
        wire.Record(ref Goods);
        wire.List(ref ExAchieve);
    }
}

public sealed class TimeShopGoodsReq() : Protocol(Packet.TimeShopGoodsReq);

public sealed class TimeShopGoodsRes() : Protocol(Packet.TimeShopGoodsRes)
{
    public List<_TIMESHOP> TimeShop = [];

    public override void Fields(Wire wire) => wire.List(ref TimeShop);
}

public sealed class TimeShopSlotOpenReq() : Protocol(Packet.TimeShopSlotOpenReq)
{
    public int TimeShopId;

    public override void Fields(Wire wire) => wire.Int(ref TimeShopId);
}

/// <summary>
/// The derived class supplies the packet id, so the three responses built on this differ in id
/// alone. A field added here changes the layout of all three.
/// </summary>
public abstract class TimeShopBalanceRes(Packet packet) : Protocol(packet)
{
    public int BalanceGold,
        BalanceRuby,
        BalanceFreeRuby,
        BalanceHornorPoint;
    public List<_ACHIEVE_INFO> Achieve = [];

    public override void Fields(Wire wire)
    {
        wire.Int(ref BalanceGold);
        wire.Int(ref BalanceRuby);
        wire.Int(ref BalanceFreeRuby);
        wire.Int(ref BalanceHornorPoint);
        wire.List(ref Achieve);
    }
}

public sealed class TimeShopSlotOpenRes() : TimeShopBalanceRes(Packet.TimeShopSlotOpenRes);

public sealed class TimeShopRenewalReq() : Protocol(Packet.TimeShopRenewalReq)
{
    public int TimeShopId;

    public override void Fields(Wire wire) => wire.Int(ref TimeShopId);
}

public sealed class TimeShopRenewalRes() : TimeShopBalanceRes(Packet.TimeShopRenewalRes);

public sealed class TimeShopBuyGoodsReq() : Protocol(Packet.TimeShopBuyGoodsReq)
{
    public int TimeShopId;
    /// <summary>
    /// Slot ids are limited to 0 to 255. Widening the type also means replacing the Byte call that
    /// sits between the two Int calls below.
    /// </summary>
    public byte TimeShopSlotId;
    public int TimeShopGoodsId;

    public override void Fields(Wire wire)
    {
        wire.Int(ref TimeShopId);
        wire.Byte(ref TimeShopSlotId);
        wire.Int(ref TimeShopGoodsId);
    }
}

public sealed class TimeShopBuyGoodsRes() : TimeShopBalanceRes(Packet.TimeShopBuyGoodsRes);

public sealed class TimeShopNextRenewalTimeReq() : Protocol(Packet.TimeShopNextRenewalTimeReq);

public sealed class TimeShopNextRenewalTimeRes() : Protocol(Packet.TimeShopNextRenewalTimeRes)
{
    public Dictionary<int, DateTime> NextRenewalTime = [];

    /// <summary>
    /// Map is given a callback for the values only, which receives a ref so that a date can be
    /// replaced in place. The lambda is static and captures nothing, so it works on the wire passed
    /// to it.
    /// </summary>
    public override void Fields(Wire wire) => wire.Map(ref NextRenewalTime, static (wire, ref value) => wire.Date(ref value));
}
