/*
 * Runs the two shops whose goods change with time: the time shop and the ruby shop. Every request
 * goes through Stall, which refills a shop that is due, so there is no timer and a shop nobody
 * visits stays as it was. Fill draws new goods and forgets what was bought; OpenSlot and Renew are
 * for the time shop alone. Purchases are kept by place, counted from 1, and last until the next
 * filling. Requests that cost something end in Balances, which reports what is left after paying.
 */
using Kestrin.Data;

namespace Kestrin.Server;

[Operations]
static class TimeShopOperations
{
    const int TimeShopId = 1;
    const int RubyShopId = 2;
    /// <summary>
    /// Equals OpenAtFirst plus the number of SlotPrices, 7 + 3. Buy relies on this: were more
    /// places open than filled, it would reach past the end of the goods.
    /// </summary>
    const int Slots = 10;
    const int RubySlots = 8;
    const int OpenAtFirst = 7;
    const int RenewalPrice = 20;

    /// <summary>Rubies for the eighth, ninth and tenth place.</summary>
    static readonly int[] SlotPrices = [40, 80, 120];

    /// <summary>
    /// Renewal times are counted from midnight, so a span that divides the day evenly keeps all
    /// intervals equal.
    /// </summary>
    static readonly TimeSpan TimeShopRests = TimeSpan.FromHours(3);
    static readonly TimeSpan RubyShopRests = TimeSpan.FromDays(1);

    /// <summary>What may lie there: a table's row, how many, its price.</summary>
    sealed record Ware(eTableType Table, int Item, int Count, eShopPriceType Currency, int Price);

    /// <summary>
    /// The price is for the whole lot: three of item 5 cost 4,500 gold together. Buy knows refusal
    /// codes for gold and rubies only, so another currency needs a change there. The list must hold
    /// at least as many wares as Slots.
    /// </summary>
    static readonly Ware[] TimeWares =
    [
        new(eTableType.ITEM, 5, 3, eShopPriceType.GOLD, 4_500),
        new(eTableType.ITEM, 9, 3, eShopPriceType.GOLD, 4_500),
        new(eTableType.ITEM, 13, 3, eShopPriceType.GOLD, 4_500),
        new(eTableType.ITEM, 17, 3, eShopPriceType.GOLD, 4_500),
        new(eTableType.ITEM, Items.SummonTicket, 2, eShopPriceType.GOLD, 6_000),
        new(eTableType.ITEM, Items.Stamina, 30, eShopPriceType.RUBY, 12),
        new(eTableType.ITEM, 100, 2, eShopPriceType.GOLD, 3_000),
        new(eTableType.ITEM, 101, 2, eShopPriceType.GOLD, 3_000),
        new(eTableType.ITEM, 102, 2, eShopPriceType.GOLD, 3_000),
        new(eTableType.ITEM, 103, 2, eShopPriceType.GOLD, 3_000),
        new(eTableType.ITEM, 104, 2, eShopPriceType.GOLD, 3_000),
        new(eTableType.ITEM, 50431, 3, eShopPriceType.RUBY, 45),
        new(eTableType.ITEM, 50331, 3, eShopPriceType.RUBY, 45),
        new(eTableType.ITEM, 50131, 3, eShopPriceType.RUBY, 45),
        new(eTableType.UNIT, 531, 1, eShopPriceType.GOLD, 18_000),
        new(eTableType.UNIT, 231, 1, eShopPriceType.GOLD, 18_000),
        new(eTableType.UNIT, 841, 1, eShopPriceType.GOLD, 9_000),
        new(eTableType.UNIT, 851, 1, eShopPriceType.GOLD, 9_000),
        new(eTableType.UNIT, 861, 1, eShopPriceType.GOLD, 9_000),
        new(eTableType.UNIT, 844, 1, eShopPriceType.GOLD, 45_000),
        new(eTableType.UNIT, 854, 1, eShopPriceType.GOLD, 45_000),
        new(eTableType.UNIT, 864, 1, eShopPriceType.GOLD, 45_000),
        new(eTableType.UNIT, 811, 3, eShopPriceType.GOLD, 3_000),
        new(eTableType.UNIT, 821, 3, eShopPriceType.GOLD, 3_000),
        new(eTableType.UNIT, 831, 3, eShopPriceType.GOLD, 3_000),
        new(eTableType.ORB, 1015, 1, eShopPriceType.RUBY, 60),
        new(eTableType.ORB, 2025, 1, eShopPriceType.RUBY, 60),
        new(eTableType.ORB, 3034, 1, eShopPriceType.GOLD, 12_000),
        new(eTableType.ORB, 4044, 1, eShopPriceType.GOLD, 12_000),
    ];

    /// <summary>
    /// Priced in rubies throughout. Some wares also lie in the time shop on other terms: here 60
    /// stamina cost 20 rubies, there 30 cost 12.
    /// </summary>
    static readonly Ware[] RubyWares =
    [
        new(eTableType.ITEM, Items.HighSummonTicket, 1, eShopPriceType.RUBY, 45),
        new(eTableType.ITEM, Items.RainbowStone, 1, eShopPriceType.RUBY, 90),
        new(eTableType.ITEM, Items.OptionTicket, 3, eShopPriceType.RUBY, 25),
        new(eTableType.UNIT, 871, 1, eShopPriceType.RUBY, 60),
        new(eTableType.UNIT, 845, 1, eShopPriceType.RUBY, 120),
        new(eTableType.UNIT, 855, 1, eShopPriceType.RUBY, 120),
        new(eTableType.UNIT, 865, 1, eShopPriceType.RUBY, 120),
        new(eTableType.ITEM, Items.Stamina, 60, eShopPriceType.RUBY, 20),
        new(eTableType.ITEM, Items.Gold, 20_000, eShopPriceType.RUBY, 35),
        new(eTableType.ORB, 1015, 1, eShopPriceType.RUBY, 50),
        new(eTableType.ORB, 2025, 1, eShopPriceType.RUBY, 50),
        new(eTableType.ITEM, 50151, 5, eShopPriceType.RUBY, 110),
        new(eTableType.ITEM, 50451, 5, eShopPriceType.RUBY, 110),
        new(eTableType.ITEM, 50551, 5, eShopPriceType.RUBY, 110),
    ];

    static TimeShopGoodsRes List(Call call, TimeShopGoodsReq request)
    {
        // Both shops are fetched before the answer is built, so a due one is refilled first and
        // its goods and renewal time belong together.
        var time = Stall(call, TimeShopId);
        var ruby = Stall(call, RubyShopId);
        return new TimeShopGoodsRes
        {
            TimeShop =
            [
                new()
                {
                    // The left name is the field of the record being filled, the right one the
                    // constant of this class.
                    TimeShopId = TimeShopId,
                    MaxSlotCount = Slots,
                    DefaultOpenSlotCount = OpenAtFirst,
                    OpenSlotCount = (byte)time.OpenedSlots,
                    RenewalTime = time.NextRenewal,
                    RenewalPriceType = IsRenewalFree(call, time) ? eShopPriceType.NONE : eShopPriceType.RUBY,
                    RenewalPriceQty = IsRenewalFree(call, time) ? 0 : RenewalPrice,
                    OpenSlotPrice =
                    [
                        .. SlotPrices.Select(
                            (price, slot) =>
                                new _TIMESHOP_OPEN_SLOT_PRICE
                                {
                                    CloseSlotIndex = (byte)(slot + 1),
                                    SlotPriceType = eShopPriceType.RUBY,
                                    SlotPriceQty = price,
                                }
                        ),
                    ],
                    Goods = time.Goods,
                    PuchasedGoodsIds = time.Bought,
                },
                new()
                {
                    TimeShopId = RubyShopId,
                    MaxSlotCount = (byte)ruby.Goods.Count,
                    DefaultOpenSlotCount = (byte)ruby.Goods.Count,
                    RenewalTime = ruby.NextRenewal,
                    Goods = ruby.Goods,
                    PuchasedGoodsIds = ruby.Bought,
                },
            ],
        };
    }

    /// <summary>
    /// Even this question can change the goods, because Stall refills the shop if its time has
    /// come.
    /// </summary>
    static TimeShopNextRenewalTimeRes TellRenewal(Call call, TimeShopNextRenewalTimeReq request) =>
        new() { NextRenewalTime = { [TimeShopId] = Stall(call, TimeShopId).NextRenewal } };

    static TimeShopSlotOpenRes OpenSlot(Call call, TimeShopSlotOpenReq request)
    {
        var stall = Stall(call, request.TimeShopId);
        // With 0, 1 or 2 places bought, the next costs 40, 80 or 120 rubies. At 3 the price list
        // is used up, and this test keeps the index below within it.
        Refusal.Unless(request.TimeShopId == TimeShopId && stall.OpenedSlots < SlotPrices.Length, ResultCode.eBUY_LIMIT_OVER);
        call.Purse.Pay(eShopPriceType.RUBY, SlotPrices[stall.OpenedSlots], ResultCode.eSHOP_BUY_NOT_ENOUGH_RUBY);
        // Only after paying, so a refusal for want of rubies opens nothing. Fill leaves this count
        // alone, so opened places outlast every renewal.
        stall.OpenedSlots++;
        return Balances(call, new TimeShopSlotOpenRes());
    }

    static TimeShopRenewalRes Renew(Call call, TimeShopRenewalReq request)
    {
        var stall = Stall(call, request.TimeShopId);
        // The ruby shop gets past Stall but cannot be renewed early.
        Refusal.Unless(request.TimeShopId == TimeShopId, ResultCode.eBUY_LIMIT_OVER);
        if (IsRenewalFree(call, stall))
            stall.LastFreeRenewal = call.Now;
        else
            call.Purse.Pay(eShopPriceType.RUBY, RenewalPrice, ResultCode.eSHOP_BUY_NOT_ENOUGH_RUBY);
        // NextRenewal stays as it is, so goods from an early renewal still go at the regular time.
        Fill(call, stall, TimeWares, Slots);
        return Balances(call, new TimeShopRenewalRes());
    }

    /// <summary>The first early renewal of a day costs nothing.</summary>
    static bool IsRenewalFree(Call call, TimeShop stall) => Calendar.IsNewDay(stall.LastFreeRenewal, call.Now);

    static TimeShopBuyGoodsRes Buy(Call call, TimeShopBuyGoodsReq request)
    {
        // If the shop has just fallen due, this puts new goods there, and the number the player
        // sent no longer fits. The purchase is then refused instead of selling something unseen.
        var stall = Stall(call, request.TimeShopId);
        var slot = request.TimeShopSlotId;
        // Seven to ten places in the time shop; in the ruby shop all that are filled. The range is
        // tested before the goods are looked at, so a slot of 0 or 11 is refused and never used as
        // an index.
        var open = request.TimeShopId == TimeShopId ? OpenAtFirst + stall.OpenedSlots : stall.Goods.Count;
        // The goods' number tells whether the player still sees what lies there now.
        Refusal.Unless(
            slot >= 1
                && slot <= open
                && stall.Goods[slot - 1].nGoodsId == request.TimeShopGoodsId
                && !stall.Bought.ContainsKey(slot),
            ResultCode.eSHOP_BUY_COUNT_OVER
        );
        var goods = stall.Goods[slot - 1];
        call.Purse.Pay(
            goods.nPriceType,
            goods.nPriceQty,
            goods.nPriceType == eShopPriceType.GOLD ? ResultCode.eSHOP_BUY_NOT_ENOUGH_GOLD : ResultCode.eSHOP_BUY_NOT_ENOUGH_RUBY
        );
        // The key is the place and not the goods' number. It blocks a second purchase from that
        // place until Fill clears it.
        stall.Bought[slot] = goods.nGoodsId;
        call.Post.Send(call.Account, eMailRecv.SHOP, goods.nItemType, goods.nItemId, goods.nItemQty);
        call.Goals.Did(Goal.TimeShop);
        return Balances(call, new TimeShopBuyGoodsRes());
    }

    /// <summary>The shop, with new goods when they are due.</summary>
    static TimeShop Stall(Call call, int id)
    {
        var stalls = call.Get<TimeShops>();
        // Any other number is refused here, so callers can take it that they hold one of the two
        // shops.
        var (stall, wares, count, rests) = id switch
        {
            TimeShopId => (stalls.Time, TimeWares, Slots, TimeShopRests),
            RubyShopId => (stalls.Ruby, RubyWares, RubySlots, RubyShopRests),
            _ => throw new Refusal(ResultCode.eBUY_LIMIT_OVER),
        };
        if (!Calendar.HasCome(stall.NextRenewal, call.Now, rests))
            return stall;
        Fill(call, stall, wares, count);
        // The next full step after now, counted from midnight. At 10:20 with three hours, 3.44 is
        // cut to 3 and raised to 4, which gives 12:00; at 12:00 sharp it is 15:00. For the ruby
        // shop it is the coming midnight. However many steps were missed, one filling makes up for
        // them.
        stall.NextRenewal = call.Now.Date + rests * (Math.Floor(call.Now.TimeOfDay / rests) + 1);
        return stall;
    }

    static void Fill(Call call, TimeShop stall, Ware[] wares, int count)
    {
        // Shuffle changes the array it is given, and the wares are shared by all accounts, so it
        // works on a copy.
        var order = wares.ToArray();
        call.Random.Shuffle(order);
        // Bought goes by place, so old entries would mark the new goods as sold.
        stall.Bought.Clear();
        // Takes the first of the shuffled wares, so none lies there twice unless the list itself
        // repeats it. The remainder keeps the running number within an int: 2,147,483,650 becomes
        // 3.
        stall.Goods =
        [
            .. order
                .Take(count)
                .Select(ware => new _TIMESHOP_GOODS
                {
                    nGoodsId = (int)(call.Store.NextNo() % int.MaxValue),
                    nItemType = ware.Table,
                    nItemId = ware.Item,
                    nItemQty = ware.Count,
                    nNameStringId = NameOf(call.Tables, ware),
                    nPriceType = ware.Currency,
                    nPriceQty = ware.Price,
                }),
        ];
    }

    /// <summary>
    /// A ware without a row in its table fails here with a null reference while the shop is being
    /// filled, so every entry added above must exist in the tables. Whatever is neither UNIT nor
    /// ORB is looked up as an item.
    /// </summary>
    static int NameOf(UGameTableManager tables, Ware ware) =>
        ware.Table switch
        {
            eTableType.UNIT => tables.GetUnitTable(ware.Item)!.ui_string,
            eTableType.ORB => tables.GetOrbTable(ware.Item)!.ui_string,
            _ => tables.GetItemTable(ware.Item)!.ui_string,
        };

    /// <summary>
    /// Called last, after paying and after Goals.Did, so that the balances and changed goals
    /// include the request itself. It returns the type it was given, so callers can pass the answer
    /// straight on.
    /// </summary>
    static T Balances<T>(Call call, T answer)
        where T : TimeShopBalanceRes
    {
        var info = call.Info;
        answer.BalanceGold = info.Gold;
        answer.BalanceRuby = info.Ruby;
        answer.BalanceFreeRuby = info.FreeRuby;
        answer.BalanceHornorPoint = info.HonorPoint;
        answer.Achieve = call.Goals.Changed();
        return answer;
    }
}
