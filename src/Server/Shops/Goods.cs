using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>Something on a shelf of a shop.</summary>
/// <param name="Page">Page of the shop on which it lies.</param>
/// <param name="Text">Name.</param>
/// <param name="Icon">Row of the pictures.</param>
public sealed record Goods(
    int Id,
    ShopPage Page,
    int Text,
    int Description,
    int Icon,
    params (eShopPriceType Kind, int Amount)[] Price
)
{
    /// <summary>Items that a purchase sends by mail. Goods without any do something else, see <see cref="ShopOperations"/>.</summary>
    public (eTableType Table, int Item, int Count)[] Content { get; init; } = [];

    /// <summary>A chest whose contents come by mail, as they are drawn.</summary>
    public int Chest { get; init; }

    /// <summary>The first day of the only month in which it is sold.</summary>
    public DateTime? Month { get; init; }

    /// <summary>Place on the page of recommendations; 0 keeps it off.</summary>
    public int Recommended { get; init; }

    /// <summary>How long a buyer has to wait for the next one.</summary>
    public TimeSpan Rest { get; init; }

    /// <summary>Lowest position in the guild that may buy it; none for everybody.</summary>
    public eGuildPosition Buyer { get; init; }

    /// <summary>Text that tells who may buy it, or how often.</summary>
    public int Condition { get; init; }

    /// <summary>The icon's name where it isn't that of the picture.</summary>
    public string? IconName { get; init; }

    /// <summary>The package whose picture its window shows.</summary>
    public ePackageCate? Picture { get; init; }

    public bool IsForMoney => Price.Any(price => price.Kind == eShopPriceType.CASH);

    public const int MorePlaces = 20;
    public const int NewName = 21;

    /// <summary>What the normal shop sells. What would cost money is only shown.</summary>
    public static readonly Goods[] All =
    [
        new(111, ShopPage.Summoning, TextKey.MidTicket, 2000017100, 40000001, (eShopPriceType.RUBY, 120))
        {
            Content = [(eTableType.ITEM, Items.SummonTicket, 10)],
            Recommended = 1,
        },
        new(MorePlaces, ShopPage.UsefulThings, 1900000200, 1900000201, 60501004, (eShopPriceType.RUBY, 30)) { Recommended = 2 },
        new(103, ShopPage.Parcels, 1900001030, 1900001031, 40005001, (eShopPriceType.GOLD, 40_000))
        {
            Chest = 5003,
            Recommended = 3,
        },
        new(NewName, ShopPage.UsefulThings, 1900000210, 1900000211, 60501014, (eShopPriceType.RUBY, 100))
        {
            Recommended = 4,
            Rest = TimeSpan.FromDays(7),
        },
        new(110, ShopPage.Summoning, TextKey.HighTicket, 2000017090, 40000002, (eShopPriceType.FRIENDSHIP_POINT, 900))
        {
            Content = [(eTableType.ITEM, Items.HighSummonTicket, 1)],
            Recommended = 5,
        },
        new(116, ShopPage.Summoning, 1900010090, 1900010091, 40000020, (eShopPriceType.RUBY, 30))
        {
            Content = [(eTableType.ITEM, Items.OrbTicket, 1)],
        },
        new(117, ShopPage.Summoning, 1900010100, 1900010101, 40000021, (eShopPriceType.RUBY, 40))
        {
            Content = [(eTableType.ITEM, Items.EmblemTicket, 1)],
        },
        new(118, ShopPage.Summoning, 1900010110, 1900010111, 40000022, (eShopPriceType.RUBY, 15))
        {
            Content = [(eTableType.ITEM, Items.CrystalTicket, 1)],
        },
        new(112, ShopPage.Supplies, 400000350, 2000017110, 40000035, (eShopPriceType.RUBY, 20))
        {
            Content = [(eTableType.ITEM, Items.Stamina, 60)],
            Recommended = 6,
        },
        new(113, ShopPage.Supplies, 400000300, 2000017120, 40000030, (eShopPriceType.RUBY, 40))
        {
            Content = [(eTableType.ITEM, Items.Gold, 20_000)],
            Recommended = 7,
        },
        new(119, ShopPage.Supplies, 400000360, TextKey.VersusStaminaGoodsText, 40000036, (eShopPriceType.RUBY, 15))
        {
            Content = [(eTableType.ITEM, Items.VersusStamina, 5)],
        },
        new(131, ShopPage.ForRubies, TextKey.Ruby, TextKey.RubiesForHonourFew, 40000027, (eShopPriceType.HONOR, 300))
        {
            Content = [(eTableType.ITEM, Items.Ruby, 20)],
        },
        new(132, ShopPage.ForRubies, TextKey.Ruby, TextKey.RubiesForHonourMany, 40000027, (eShopPriceType.HONOR, 1_400))
        {
            Content = [(eTableType.ITEM, Items.Ruby, 100)],
        },
        new(101, ShopPage.Parcels, 1900001010, 1900001011, 40005102, (eShopPriceType.RUBY, 25)) { Chest = 5001, Recommended = 8 },
        new(102, ShopPage.Parcels, 1900001020, 1900001021, 40005101, (eShopPriceType.RUBY, 60)) { Chest = 5002 },
        new(114, ShopPage.SkyPearls, TextKey.HighTicket, 2000017090, 40000002, (eShopPriceType.DRAGON_CRYSTAL, 120))
        {
            Content = [(eTableType.ITEM, Items.HighSummonTicket, 1)],
        },
        new(141, ShopPage.SkyPearls, 1900010090, 1900010091, 40000020, (eShopPriceType.DRAGON_CRYSTAL, 30))
        {
            Content = [(eTableType.ITEM, Items.OrbTicket, 1)],
        },
        new(142, ShopPage.SkyPearls, 1900010100, 1900010101, 40000021, (eShopPriceType.DRAGON_CRYSTAL, 40))
        {
            Content = [(eTableType.ITEM, Items.EmblemTicket, 1)],
        },
        new(143, ShopPage.SkyPearls, 400000300, 2000017120, 40000030, (eShopPriceType.DRAGON_CRYSTAL, 40))
        {
            Content = [(eTableType.ITEM, Items.Gold, 20_000)],
        },
        new(144, ShopPage.UsefulThings, TextKey.OptionTicket, 400000691, 40000069, (eShopPriceType.RUBY, 10))
        {
            Content = [(eTableType.ITEM, Items.OptionTicket, 1)],
        },
        new(145, ShopPage.Supplies, TextKey.LampStairStamina, 400000371, 40000037, (eShopPriceType.RUBY, 15))
        {
            Content = [(eTableType.ITEM, Items.TowerStamina, 5)],
        },
        new(121, ShopPage.Festival, TextKey.HighTicket, 2000017090, 40000002, (eShopPriceType.EVENT_MONEY, 120))
        {
            Content = [(eTableType.ITEM, Items.HighSummonTicket, 1)],
        },
        new(122, ShopPage.Festival, 400000350, 2000017110, 40000035, (eShopPriceType.EVENT_MONEY, 40))
        {
            Content = [(eTableType.ITEM, Items.Stamina, 60)],
        },
        new(123, ShopPage.Festival, 400000300, 2000017120, 40000030, (eShopPriceType.EVENT_MONEY, 50))
        {
            Content = [(eTableType.ITEM, Items.Gold, 20_000)],
        },
        .. PackageGoods.All,
    ];

    /// <summary>A costume's goods have the number of its item, which no other goods bear.</summary>
    public static List<Goods> Costumes(UGameTableManager tables, DateTime now) =>
        [
            .. tables
                .GetCostumeInfoTableList()
                .Where(costume => CostumePrices.ContainsKey(costume.costume_group_id) && costume.id != WarCostume)
                .Where(costume =>
                    !MonthlyCostumes.Contains(costume.id) || costume.id == MonthlyCostumes[now.Month % MonthlyCostumes.Length]
                )
                .Select(costume => new Goods(
                    costume.item_id,
                    ShopPage.Costumes,
                    tables.GetItemTable(costume.item_id)!.ui_string,
                    tables.GetItemTable(costume.item_id)!.note_ui_string,
                    tables.GetItemTable(costume.item_id)!.icon_id,
                    CostumePrices[costume.costume_group_id]
                )
                {
                    Content = [(eTableType.ITEM, costume.item_id, 1)],
                    Month = MonthlyCostumes.Contains(costume.id) ? now.Date.AddDays(1 - now.Day) : null,
                }),
        ];

    /// <summary>A prize of the territory war.</summary>
    const int WarCostume = 718;

    /// <summary>Sold in turn, each for a month.</summary>
    static readonly int[] MonthlyCostumes = [437, 657];

    /// <summary>By occasion: laundry day, market morning, first snow, lantern night.</summary>
    static readonly Dictionary<int, (eShopPriceType, int)[]> CostumePrices = new()
    {
        [101] = [(eShopPriceType.GOLD, 15_000)],
        [102] = [(eShopPriceType.GOLD, 9_000), (eShopPriceType.HONOR, 80)],
        [103] = [(eShopPriceType.RUBY, 160)],
        [104] = [(eShopPriceType.RUBY, 240)],
    };

    public _GOODS ToRecord(UGameTableManager tables, int order, DateTime nextSale) =>
        new()
        {
            GoodsId = Id,
            GoodsCateId = (int)Page,
            GoodsGroupId = Id,
            Code = $"{Id}",
            PackageUrl = Picture == null ? "" : $"events/parcel-{(int)Picture}.png",
            OrderNo = (byte)order,
            StringId = Text,
            DetailStringId = Description,
            // The shop's cells hold an icon for each goods, under its file's name.
            IconId = Icon,
            IconPrefab = IconName ?? tables.GetGameImgTable(Icon)?.sprite ?? "",
            EventStringId = Condition,
            Price = [.. Price.Select(price => new _GOODS_PRICE { PriceType = price.Kind, Price = price.Amount })],
            IsSendMail = Chest != 0 || Content.Length > 0,
            RecommendValue = Recommended,
            RebuyTime = nextSale,
            ShowLimitYn = Month != null,
            ShowNewYn = Month != null,
            BuyStarttime = Month ?? default,
            BuyEndTime = Month?.AddMonths(1) ?? default,
        };

    /// <summary>The items inside, or all that a chest may hold. Other goods have an empty entry, since the client looks for one.</summary>
    public IEnumerable<_GOODS_ITEM> ItemRecords(UGameTableManager tables) =>
        (Chest != 0 ? Chests.Possible(tables, Chest) : Content)
            .DefaultIfEmpty((Table: eTableType.ITEM, Item: 0, Count: 1))
            .Select(item => new _GOODS_ITEM(Id, item.Item, item.Table, item.Count));
}

/// <summary>Pages of the normal shop as the client numbers them.</summary>
public enum ShopPage
{
    ForYou = 1,
    Parcels = 2,
    Summoning = 3,
    UsefulThings = 4,
    Supplies = 5,
    ForRubies = 6,
    SkyPearls = 7,
    Festival = 1000,
    Costumes = 10,
    Guild = 20,
}
