/*
 * Answers the client's requests for the normal, costume and guild shops: lists of goods, single
 * packages, name tests and purchases. A purchase comes as two requests, and both go through Find
 * and Check; only the second pays, hands over and counts. Goods are looked up anew for each
 * request, so the price charged is the present one. Waits and limits both rest on the account's
 * _listPackageInfo, which Count writes and NextSale, Limit and ForgetOldPurchases read. Parcels
 * keeps its running packages in that same list.
 */
using Kestrin.Data;

namespace Kestrin.Server;

[Operations]
static class ShopOperations
{
    /// <summary>Names of the pages.</summary>
    static readonly (ShopPage Page, int Text)[] Pages =
    [
        (ShopPage.ForYou, 2000017010),
        (ShopPage.Parcels, 2000017020),
        (ShopPage.Summoning, 2000017030),
        (ShopPage.UsefulThings, 2000017040),
        (ShopPage.Supplies, 2000017050),
        (ShopPage.ForRubies, TextKey.ShopPageRubies),
        (ShopPage.SkyPearls, 2000017060),
        (ShopPage.Festival, TextKey.ButtonShop),
    ];

    /// <summary>
    /// Sent for the normal shop only. The page's number is part of the picture's name, so a new
    /// banner needs a picture named after it.
    /// </summary>
    static readonly ShopPage[] Banners = [ShopPage.Summoning, ShopPage.Parcels, ShopPage.ForRubies];

    const int PlacesAtOnce = 8;

    static ShopGoodsRes List(Call call, ShopGoodsReq request)
    {
        if (request.ShopCateType == eShopCateType.GUILD)
            Guild.Of(call);
        var goods = Shelf(call, request.ShopCateType);
        return new ShopGoodsRes
        {
            GoodsCate = [.. Pages.Select(page => new _GOODS_CATE { GoodsCateId = (int)page.Page, StringId = page.Text })],
            Goods = [.. goods.Select((one, order) => one.ToRecord(call.Tables, order + 1, NextSale(call, one)))],
            GoodsItem = [.. goods.SelectMany(one => one.ItemRecords(call.Tables))],
            ShopBanner =
                request.ShopCateType == eShopCateType.NORMAL
                    ?
                    [
                        .. Banners.Select(page => new _SHOP_BANNER
                        {
                            CateId = (int)page,
                            BannerUrl = $"events/shop-{(int)page}.png",
                        }),
                    ]
                    : [],
            GoodsLimit = [.. goods.SelectMany(GuildGoods.Limits)],
            OperationEventGoodsLimit = [.. goods.Select(one => Limit(call, one)).OfType<_SHOP_OPERATION_EVENT_GOODS_LIMIT>()],
        };
    }

    static ShopGoodsPackageRes ListPackage(Call call, ShopGoodsPackageReq request)
    {
        var goods =
            Array.Find(PackageGoods.All, goods => goods.Id == (int)request.ShopPackageCate)
            ?? throw new Refusal(ResultCode.eNOT_EXIST_BILLING_GOODS);
        // Has to run before the answer is put together, because the answer carries this same list
        // of rewards.
        Parcels.ForgetUnowned(call);
        return new ShopGoodsPackageRes
        {
            Goods = goods.ToRecord(call.Tables, 1, NextSale(call, goods)),
            ExAchieve = call.Info._listExAchieveInfo,
        };
    }

    /// <summary>The first of two steps only tests whether the second will go well.</summary>
    static ShopGoodsBuyRes TestPurchase(Call call, ShopGoodsBuyReq request)
    {
        Check(call, Find(call, request.GoodsId));
        return new ShopGoodsBuyRes();
    }

    /// <summary>
    /// The order matters: everything is checked, then paid, then handed over and counted, and only
    /// then is the answer filled, so that it shows the account after the purchase.
    /// </summary>
    static ShopGoodsBuyResultRes Buy(Call call, ShopGoodsBuyResultReq request)
    {
        var goods = Find(call, request.GoodsId);
        // Repeated although TestPurchase did the same, since time, purse or limits may have
        // changed between the two requests. It also tests the whole price before the loop below
        // takes the first part of it.
        Check(call, goods);
        foreach (var (kind, amount) in goods.Price)
            call.Purse.Pay(kind, amount, Missing(kind));
        var answer = new ShopGoodsBuyResultRes();
        switch (goods.Id)
        {
            case Goods.MorePlaces:
                // The last purchase may bring fewer than eight places: with a maximum of 100, an
                // account with 96 ends at 100 and not at 104.
                call.Info.UnitSlotMaxCount = (short)Math.Min(call.Info.UnitSlotMaxCount + PlacesAtOnce, MostPlaces(call));
                break;
            case Goods.NewName:
                CheckName(call, request.NewName);
                call.Store.Rename(call.Account, request.NewName);
                break;
            case GuildGoods.SecretDoor:
                answer.OpenGuildSecretStageGroupId = GuildGoods.OpenDoor(call);
                break;
            case GuildGoods.NewName:
                GuildGoods.Rename(call, request.NewName);
                break;
            // Costumes are known by their page because their numbers come from the tables and
            // cannot be case labels.
            case var _ when goods.Page == ShopPage.Costumes:
                call.Gifts.Give(eTableType.ITEM, goods.Content[0].Item, 1);
                // Relies on Give having added the new costume at the end of the list. Check has
                // already refused a costume that the account owns.
                answer.Costume = call.Info._listCostumeInfo[^1];
                break;
            default:
                // A chest is opened once and its result kept, so the client is shown exactly what
                // the loop below mails.
                answer.BuyGoodsList =
                    goods.Chest != 0
                        ? new Chests(call).Open(goods.Chest)
                        :
                        [
                            .. goods.Content.Select(item => new _OBTAIN_ITEM
                            {
                                TableType = item.Table,
                                ItemId = item.Item,
                                ItemQty = item.Count,
                            }),
                        ];
                foreach (var item in answer.BuyGoodsList)
                    call.Post.Send(call.Account, eMailRecv.SHOP, item.TableType, item.ItemId, item.ItemQty);
                break;
        }
        // Must come before CurrentGoods and the limit are filled in below, as both read the record
        // that this updates.
        Count(call, goods);
        answer.Achieve = call.Goals.Changed();
        answer.UserBase = call.Snapshot().ToCopy();
        // Also when they are as before: the client's events report what is left after the purchase.
        answer.OperationEventMoney = TokenEvent.Owned(call);
        answer.Stamina = [call.Staminas[eStaminaType.SpecialPvp]];
        if (goods.Page == ShopPage.Guild)
        {
            answer.Guild = Guild.Of(call).Show(call);
            answer.GuildMember = Guild.Of(call).Show(call, Guild.Of(call).Require(call));
        }
        // Places count from 1, as in List. IndexOf gives -1 for goods outside Goods.All, which
        // makes their place 0.
        answer.CurrentGoods = [goods.ToRecord(call.Tables, Array.IndexOf(Goods.All, goods) + 1, NextSale(call, goods))];
        if (Limit(call, goods) is { } limit)
            answer.CurrentOperationEventGoodsLimit = [limit];
        return answer;
    }

    static DuplicateCheckUserNicknameRes TestName(Call call, DuplicateCheckUserNicknameReq request)
    {
        CheckName(call, request.szNickname);
        return new DuplicateCheckUserNicknameRes();
    }

    /// <summary>
    /// Used for the test and again for the purchase, as a name can be taken in between. The three
    /// causes share one code, so the client cannot tell them apart.
    /// </summary>
    static void CheckName(Call call, string name) =>
        Refusal.Unless(
            Login.IsName(name) && Login.IsDecent(call.Tables, name) && call.Store.FindAccount(name) is null,
            ResultCode.eINVALID_NICKNAME
        );

    static List<Goods> Shelf(Call call, eShopCateType shop) =>
        shop switch
        {
            eShopCateType.NORMAL => [.. Goods.All],
            eShopCateType.COSTUME => Goods.Costumes(call.Tables, call.Now),
            eShopCateType.GUILD => GuildGoods.Shelf(call),
            _ => [],
        };

    /// <summary>
    /// All three shelves are built on each call, before the search begins, so GuildGoods.Shelf also
    /// runs for players who buy something else. Guild goods come back with the guild's discount
    /// already in their price.
    /// </summary>
    static Goods Find(Call call, int id) =>
        Shelf(call, eShopCateType.NORMAL)
            .Concat(Shelf(call, eShopCateType.COSTUME))
            .Concat(Shelf(call, eShopCateType.GUILD))
            .FirstOrDefault(goods => goods.Id == id)
        ?? throw new Refusal(ResultCode.eNOT_EXIST_BILLING_GOODS);

    /// <summary>
    /// The order decides which refusal a player sees when several apply. Goods for money are turned
    /// away first, since their price of 0 would pass the test of the purse.
    /// </summary>
    static void Check(Call call, Goods goods)
    {
        Refusal.Unless(!goods.IsForMoney, ResultCode.eNOT_EXIST_BILLING_GOODS);
        if (goods.Page == ShopPage.Guild)
            GuildGoods.Check(call, goods);
        foreach (var (kind, amount) in goods.Price)
            Refusal.Unless(call.Purse.Has(kind) >= amount, Missing(kind));
        Refusal.Unless(NextSale(call, goods) <= call.Now, ResultCode.eLIMIT_REBUY_GOODS_TIME_NOT_ENOUGH);
        // Goods without a row in the limit table have no limit. With a limit of 3, counts of 0 to
        // 2 pass and 3 is refused.
        Refusal.Unless(
            Limit(call, goods) is not { } limit || limit.BuyCount < limit.MaxBuyCount,
            ResultCode.eSHOP_BUY_COUNT_OVER
        );
        Refusal.Unless(
            goods.Id != Goods.MorePlaces || call.Info.UnitSlotMaxCount < MostPlaces(call),
            ResultCode.eUNIT_INVEN_MAX_COUNT
        );
        Refusal.Unless(goods.Page != ShopPage.Costumes || !OwnsCostume(call, goods), ResultCode.eSHOP_ALREADY_COSTUME);
    }

    /// <summary>
    /// The account keeps costume numbers while the goods carry item numbers, so each owned costume
    /// is translated through its table. One without a row gives null, which matches no goods.
    /// </summary>
    public static bool OwnsCostume(Call call, Goods goods) =>
        call.Info._listCostumeInfo.Exists(owned => call.Tables.GetCostumeInfoTable(owned.CostumeId)?.item_id == goods.Id);

    static int MostPlaces(Call call) => call.Tables.GetDefineTableValue(UGameDefine.DEFINE_VALUE.UNIT_INVEN_MAX);

    /// <summary>
    /// Currencies without a code of their own, such as DOMINION_POINT, end in the general one.
    /// </summary>
    static ResultCode Missing(eShopPriceType kind) =>
        kind switch
        {
            eShopPriceType.GOLD => ResultCode.eSHOP_BUY_NOT_ENOUGH_GOLD,
            eShopPriceType.RUBY => ResultCode.eSHOP_BUY_NOT_ENOUGH_RUBY,
            eShopPriceType.HONOR => ResultCode.eSHOP_BUY_NOT_ENOUGH_HONOR_POINT,
            eShopPriceType.GUILD_POINT => ResultCode.eGUILD_NOT_ENOUGH_GUILD_POINT,
            eShopPriceType.GUILD_MEMBER_POINT => ResultCode.eGUILD_NOT_ENOUGH_GUILD_MEMBER_POINT,
            _ => ResultCode.eCOST_NOT_ENOUGH,
        };

    // Limits of a day or a month, and rests between two purchases

    static _SHOP_OPERATION_EVENT_GOODS_LIMIT? Limit(Call call, Goods goods) =>
        call.Tables.GetGoodsLimit(goods.Id) is not { } row
            ? null
            : new()
            {
                GoodsId = goods.Id,
                MaxBuyCount = row.limit_value,
                BuyCount = Purchases(call, goods) is { } bought && !IsOutdated(call, bought) ? bought.BuyCount : 0,
            };

    /// <summary>The day or month in which the purchases counted is over.</summary>
    static bool IsOutdated(Call call, _PACKAGE_INFO bought) =>
        call.Tables.GetGoodsLimit(bought.GoodsId)?.IsMonthly == true
            ? bought.BuyDate < call.Now.Date.AddDays(1 - call.Now.Day) || Calendar.IsFromWrongClock(bought.BuyDate, call.Now)
            : Calendar.IsNewDay(bought.BuyDate, call.Now);

    /// <summary>
    /// A rest runs from the moment of purchase: with one day, goods bought at 18:00 are free again
    /// at 18:00 the next day. Without a rest or a purchase the answer is yesterday's midnight, a
    /// time that has passed and so never blocks a sale.
    /// </summary>
    static DateTime NextSale(Call call, Goods goods) =>
        goods.Rest > TimeSpan.Zero && Purchases(call, goods) is { } bought
            ? bought.BuyDate + goods.Rest
            : call.Now.Date.AddDays(-1);

    /// <summary>
    /// Counts goods without a limit too, because NextSale needs the date of purchase.
    /// </summary>
    static void Count(Call call, Goods goods)
    {
        if (Purchases(call, goods) is not { } bought)
            call.Info._listPackageInfo.Add(bought = new _PACKAGE_INFO { GoodsId = goods.Id, GoodsGroupId = goods.Id });
        // Has to precede the new date, since IsOutdated judges by the old one. After two purchases
        // yesterday under a daily limit, today's first sets the count to 1, and the next to 2.
        bought.BuyCount = IsOutdated(call, bought) ? 1 : bought.BuyCount + 1;
        bought.BuyDate = Calendar.Latest(bought.BuyDate, call.Now);
    }

    /// <summary>The client hides goods whose limit it believes to be reached, so purchases of other days have to go.</summary>
    public static void ForgetOldPurchases(Call call) =>
        call.Info._listPackageInfo.RemoveAll(bought =>
            IsOutdated(call, bought)
            && !ParcelRules.Groups.ContainsKey((ePackageCate)bought.GoodsId)
            && (
                Array.Find(Goods.All, goods => goods.Id == bought.GoodsId) is not { } goods
                || bought.BuyDate + goods.Rest <= call.Now
                || Calendar.IsFromWrongClock(bought.BuyDate, call.Now)
            )
        );

    static _PACKAGE_INFO? Purchases(Call call, Goods goods) =>
        call.Info._listPackageInfo.Find(bought => bought.GoodsId == goods.Id);
}
