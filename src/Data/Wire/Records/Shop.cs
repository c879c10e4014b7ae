/*
 * Lays out the shop's messages: categories, products, banners, purchase counts, summon offers and
 * time stores. A record that is sent overrides Fields and passes its fields by ref to the Wire,
 * whose calls, in their order, form the layout that both ends must share. Price rows travel inside
 * _GOODS and so have no product id, whereas _GOODS_ITEM and _GOODS_LIMIT are records of their own
 * that name their product by GoodsId. _TIMESHOP likewise contains its slot prices and products.
 * _GOODS_SPECIAL and _COSTUME_GOODS have no Fields method of their own.
 */
namespace Kestrin.Data;

/// <summary>One shop category.</summary>
public sealed class _GOODS_CATE : Protocol
{
    public int GoodsCateId,
        StringId;

    public override void Fields(Wire wire)
    {
        wire.Int(ref GoodsCateId);
        wire.Int(ref StringId);
    }

    /// <summary>
    /// Needed because the constructor below suppresses the implicit one; it gives an empty category
    /// that Fields can fill.
    /// </summary>
    public _GOODS_CATE() { }

    /// <summary>
    /// Both arguments are ints, so a swapped call compiles and shows up only as a wrong category or
    /// text.
    /// </summary>
    public _GOODS_CATE(int cateId, int stringId)
    {
        GoodsCateId = cateId;
        StringId = stringId;
    }
}

/// <summary>One shop product.</summary>
public sealed class _GOODS : Protocol
{
    public int GoodsId,
        GoodsCateId,
        GoodsGroupId;
    /// <summary>
    /// A byte, so positions run from 0 to 255, unlike the int orderNo of _SUMMON.
    /// </summary>
    public byte OrderNo;
    public string Code = "";
    public List<_GOODS_PRICE> Price = []; // prices (one per currency)
    /// <summary>
    /// A single number without a currency, while Price can hold several rows. The record does not
    /// say which row it belongs to.
    /// </summary>
    public int DiscountPrice,
        IconId;
    public string IconPrefab = ""; // icon resource name
    public string PackageUrl = "";
    public int StringId,
        DetailStringId;
    public int EventStringId; // string id of the event label
    public eShopEventType EventType;
    public int EventIconId;
    /// <summary>
    /// These flags are bools and go through Bool; _COSTUME_GOODS keeps flags of the same names as
    /// bytes, so copying between the two needs a conversion.
    /// </summary>
    public bool IsSendMail,
        ShowNewYn,
        ShowLimitYn;
    public DateTime BuyStarttime; // sale start
    public DateTime BuyEndTime; // sale end
    /// <summary>
    /// Not nullable: a product without such a time still sends a date, which is 0001-01-01 00:00 if
    /// nobody set it. Code that shows it has to allow for that value.
    /// </summary>
    public DateTime RebuyTime; // when it can be bought again
    public int RecommendValue;

    public override void Fields(Wire wire)
    {
        wire.Int(ref GoodsId);
        wire.Int(ref GoodsCateId);
        wire.Int(ref GoodsGroupId);
        wire.Byte(ref OrderNo);
        wire.Text(ref Code);
        // Sits between Code and DiscountPrice and varies in length with the number of rows, so
        // where the later fields begin depends on how many prices there are.
        wire.List(ref Price);
        wire.Int(ref DiscountPrice);
        wire.Int(ref IconId);
        wire.Text(ref IconPrefab);
        wire.Text(ref PackageUrl);
        wire.Int(ref StringId);
        wire.Int(ref DetailStringId);
        wire.Int(ref EventStringId);
        wire.Byte(ref EventType);
        wire.Int(ref EventIconId);
        wire.Bool(ref IsSendMail);
        wire.Bool(ref ShowNewYn);
        wire.Bool(ref ShowLimitYn);
        wire.Date(ref BuyStarttime);
        wire.Date(ref BuyEndTime);
        wire.Date(ref RebuyTime);
        wire.Int(ref RecommendValue);
    }
}

/// <summary>One price of a product.</summary>
public sealed class _GOODS_PRICE : Protocol
{
    /// <summary>
    /// Type and amount belong together: a Price of 500 means nothing until PriceType names the
    /// currency.
    /// </summary>
    public eShopPriceType PriceType;
    public int Price;

    public override void Fields(Wire wire)
    {
        wire.Byte(ref PriceType);
        wire.Int(ref Price);
    }
}

/// <summary>One item inside a product.</summary>
public sealed class _GOODS_ITEM : Protocol
{
    public int GoodsId,
        ItemId;
    /// <summary>
    /// The field has the same name as its type. C# permits this, and inside the class the name
    /// stands for either one, depending on context; ref eTableType in Fields is the field.
    /// </summary>
    public eTableType eTableType;
    public int ItemQty;

    public override void Fields(Wire wire)
    {
        wire.Int(ref GoodsId);
        wire.Int(ref ItemId);
        wire.Byte(ref eTableType);
        wire.Int(ref ItemQty);
    }

    public _GOODS_ITEM() { }

    /// <summary>
    /// The parameter is called itemTableType, which leaves eTableType free to mean the field in the
    /// assignment below.
    /// </summary>
    public _GOODS_ITEM(int goodsId, int itemId, eTableType itemTableType, int itemQty)
    {
        GoodsId = goodsId;
        ItemId = itemId;
        eTableType = itemTableType;
        ItemQty = itemQty;
    }
}

/// <summary>A purchase limit of a product.</summary>
public sealed class _GOODS_LIMIT : Protocol
{
    public int GoodsId;
    public byte LimitType;
    public int LimitTypeValue;

    public override void Fields(Wire wire)
    {
        wire.Int(ref GoodsId);
        wire.Byte(ref LimitType);
        wire.Int(ref LimitTypeValue);
    }
}

/// <summary>A special product with its end time. Never sent.</summary>
public sealed class _GOODS_SPECIAL
{
    /// <summary>
    /// Without the Protocol base this class cannot be passed where a message is expected; it can
    /// only be used inside the program.
    /// </summary>
    public int GoodsId;
    public DateTime EndDateTime;
}

/// <summary>One shop banner.</summary>
public sealed class _SHOP_BANNER : Protocol
{
    public int CateId;
    public string BannerUrl = "";

    public override void Fields(Wire wire)
    {
        wire.Int(ref CateId);
        wire.Text(ref BannerUrl);
    }
}

/// <summary>A bought package.</summary>
public sealed class _PACKAGE_INFO : Protocol
{
    public int GoodsId,
        GoodsGroupId;
    public int BuyCount; // times bought
    public DateTime BuyDate; // last purchase

    /// <summary>
    /// Left out of Fields, so it does not travel. On a newly created package it is false, even
    /// after the wire has filled the rest, until SetActivate is called.
    /// </summary>
    [NotSent]
    public bool isActivate;

    public override void Fields(Wire wire)
    {
        wire.Int(ref GoodsId);
        wire.Int(ref GoodsGroupId);
        wire.Int(ref BuyCount);
        wire.Date(ref BuyDate);
    }

    /// <summary>
    /// Changes this object only; the other side does not learn of it through the record.
    /// </summary>
    public void SetActivate(bool activate) => isActivate = activate;

    public bool IsActivate() => isActivate;
}

/// <summary>Purchases of one event shop product.</summary>
public sealed class _SHOP_OPERATION_EVENT_GOODS_LIMIT : Protocol
{
    public int GoodsId;
    public int BuyCount; // times bought
    /// <summary>
    /// The remaining number is not stored. With BuyCount 3 and MaxBuyCount 5 the reader has to work
    /// out 5 - 3 = 2 itself.
    /// </summary>
    public int MaxBuyCount;

    public override void Fields(Wire wire)
    {
        wire.Int(ref GoodsId);
        wire.Int(ref BuyCount);
        wire.Int(ref MaxBuyCount);
    }
}

/// <summary>Purchases of one operation event product.</summary>
public sealed class _OPERATION_EVENT_GOODS_LIMIT : Protocol
{
    public int GoodsId;
    /// <summary>
    /// No maximum is sent with it, unlike in _SHOP_OPERATION_EVENT_GOODS_LIMIT, so this record
    /// alone cannot tell whether another purchase is allowed.
    /// </summary>
    public int BuyCount; // times bought

    public override void Fields(Wire wire)
    {
        wire.Int(ref GoodsId);
        wire.Int(ref BuyCount);
    }
}

/// <summary>A costume product. Never sent.</summary>
[NotSent]
public sealed class _COSTUME_GOODS : Protocol
{
    /// <summary>
    /// Does not override Fields, so a call to it runs the version inherited from Protocol, and none
    /// of these values is listed for the wire.
    /// </summary>
    public int UnitID,
        GoodsId;
    public byte OrderNo;
    public eShopPriceType PriceType;
    public int Price,
        IconId;
    public string IconPrefab = "";
    public int StringId,
        DetailStringId,
        EventStringId;
    public byte ShowNewYn,
        ShowLimitYn;
    public DateTime StartDateTime,
        EndDateTime;
}

/// <summary>One summon offer.</summary>
public sealed class _SUMMON : Protocol
{
    public int summonId;
    public byte summonType,
        summonGroup;
    public int iconId;
    public int uiString; // string id of the title
    public byte tryCount; // summon count per purchase
    /// <summary>
    /// Despite its name this holds a currency type and not an item number; itemQty is the amount
    /// that goes with it.
    /// </summary>
    public eShopPriceType itemId; // currency it costs
    public int itemQty,
        summonAgain;
    public byte luckyGrade;
    public DateTime beginDateTime;
    public DateTime endDateTime; // offer end
    public int haveAmount; // amount of the currency held
    public int chattingStringId;
    /// <summary>
    /// This string and the two below start as null, as null! only quiets the compiler. Until they
    /// are set, code reading them has to expect null.
    /// </summary>
    public string eventUrl = null!;
    public string tabUrl = null!;
    public string buttonColor = null!;
    public int tabStringId,
        pointStringId,
        explainStringId,
        guideUiString;
    /// <summary>
    /// A duration, not a clock time: 5400 means an hour and a half counted from when the value was
    /// set. It does not count down by itself, so a display has to subtract the time passed since
    /// then.
    /// </summary>
    public int freeSummonRemainSeconds; // seconds until the next free summon
    public int orderNo;

    public override void Fields(Wire wire)
    {
        wire.Int(ref summonId);
        wire.Byte(ref summonType);
        wire.Byte(ref summonGroup);
        wire.Int(ref iconId);
        wire.Int(ref uiString);
        wire.Byte(ref tryCount);
        wire.Byte(ref itemId);
        wire.Int(ref itemQty);
        wire.Int(ref summonAgain);
        wire.Byte(ref luckyGrade);
        wire.Date(ref beginDateTime);
        wire.Date(ref endDateTime);
        wire.Int(ref haveAmount);
        wire.Int(ref chattingStringId);
        // These three strings use RawText, while the strings of the other shop records use Text.
        // Reader and writer have to agree on the method as well as on the order.
        wire.RawText(ref eventUrl);
        wire.RawText(ref tabUrl);
        wire.RawText(ref buttonColor);
        wire.Int(ref tabStringId);
        wire.Int(ref pointStringId);
        wire.Int(ref explainStringId);
        wire.Int(ref guideUiString);
        wire.Int(ref freeSummonRemainSeconds);
        wire.Int(ref orderNo);
    }
}

/// <summary>One time store.</summary>
public sealed class _TIMESHOP : Protocol
{
    public int TimeShopId;
    public byte MaxSlotCount;
    /// <summary>
    /// Sent as a separate value beside OpenSlotCount; nothing here raises one when the other
    /// changes.
    /// </summary>
    public byte DefaultOpenSlotCount; // slots open from the start
    public byte OpenSlotCount;
    public DateTime RenewalTime;
    public eShopPriceType RenewalPriceType; // currency of a manual renewal
    public int RenewalPriceQty;
    public List<_TIMESHOP_OPEN_SLOT_PRICE> OpenSlotPrice = [];
    public List<_TIMESHOP_GOODS> Goods = []; // products on offer

    // Bought slots: slot number (counted from 1) to the product id bought in that slot.
    public Dictionary<int, int> PuchasedGoodsIds = [];

    public override void Fields(Wire wire)
    {
        wire.Int(ref TimeShopId);
        wire.Byte(ref MaxSlotCount);
        wire.Byte(ref DefaultOpenSlotCount);
        wire.Byte(ref OpenSlotCount);
        wire.Date(ref RenewalTime);
        wire.Byte(ref RenewalPriceType);
        wire.Int(ref RenewalPriceQty);
        wire.List(ref OpenSlotPrice);
        wire.List(ref Goods);
        // The lambda handles the value alone, and the key is left to Map. If product 501 was
        // bought in slot 2, the entry has key 2 and the lambda gets 501. A slot without a purchase
        // has no entry, so look it up with TryGetValue, as the indexer throws on a missing key.
        wire.Map(ref PuchasedGoodsIds, static (wire, ref value) => wire.Int(ref value));
    }
}

/// <summary>The price of opening one closed slot.</summary>
public sealed class _TIMESHOP_OPEN_SLOT_PRICE : Protocol
{
    /// <summary>
    /// Names the slot this price is for, so a row does not depend on its position in the
    /// OpenSlotPrice list.
    /// </summary>
    public byte CloseSlotIndex;
    public eShopPriceType SlotPriceType;
    public int SlotPriceQty;

    public override void Fields(Wire wire)
    {
        wire.Byte(ref CloseSlotIndex);
        wire.Byte(ref SlotPriceType);
        wire.Int(ref SlotPriceQty);
    }
}

/// <summary>One product of a time store.</summary>
public sealed class _TIMESHOP_GOODS : Protocol
{
    /// <summary>
    /// This is the kind of id that PuchasedGoodsIds stores as its value, which allows a bought slot
    /// to be matched to its product.
    /// </summary>
    public int nGoodsId;
    public eTableType nItemType;
    public int nItemId,
        nItemQty,
        nNameStringId;
    public eShopPriceType nPriceType;
    public int nPriceQty;

    public override void Fields(Wire wire)
    {
        wire.Int(ref nGoodsId);
        wire.Byte(ref nItemType);
        wire.Int(ref nItemId);
        wire.Int(ref nItemQty);
        wire.Int(ref nNameStringId);
        wire.Byte(ref nPriceType);
        wire.Int(ref nPriceQty);
    }
}
