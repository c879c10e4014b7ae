/*
 * Answers the requests about summoning: listing offers, drawing heroes, gear or crystals,
 * combining pieces into a hero, trading mileage for a ticket and reminding of what is available. A
 * summon finds its offer, checks it, pays, notes it in the player's Summons state, then hands over
 * to the method for its category. That state carries the next free time, the last offer, the used
 * ones and the count of heroes from one request to the next. Responses are filled from call.Info
 * after payment and gifts.
 */
using Kestrin.Data;

namespace Kestrin.Server;

[Operations]
static class SummonOperations
{
    /// <summary>The hero of every account's first summon.</summary>
    const int First = 2011;

    const int PiecesToHero = 2;
    /// <summary>
    /// Splits the gear table: slots up to 4 belong to orb offers, higher ones to emblem offers.
    /// </summary>
    const int LastOrbSlot = 4;
    /// <summary>
    /// Item ids from 3 to 18, both ends included, form the range for crystal draws.
    /// </summary>
    const int FirstCrystal = 3;
    const int LastCrystal = 18;

    /// <summary>The last hero of the first ten has at least this grade.</summary>
    const int FirstTenGrade = 4;

    static SummonListRes List(Call call, SummonListReq request) => new() { listSummon = Offers(call) };

    static ChoiceSummonListRes ListChoices(Call call, ChoiceSummonListReq request) =>
        new() { listUnitId = Choices(call, Find(request.summonId)) };

    static SummonRes Summon(Call call, SummonReq request)
    {
        var offer = Find(request.summonId);
        Refusal.Unless(offer.IsOpen(call), ResultCode.eSUMMON_FAIL);
        // The category decides which room check applies, what is drawn and which inventory the
        // response carries; kinds not named here give heroes.
        var category = offer.Kind switch
        {
            SummonKind.Orb or SummonKind.Emblem => eSummonCate.Orb,
            SummonKind.Crystal => eSummonCate.Material,
            _ => eSummonCate.Unit,
        };
        Refusal.Unless(category != eSummonCate.Unit || call.Gifts.HasRoomForHeroes(offer.Results), ResultCode.eUNIT_INVEN_FULL);
        // The chosen hero comes from the client, so it must be in the same list that ListChoices
        // returns.
        Refusal.Unless(
            offer.Kind != SummonKind.Select || Choices(call, offer).Contains(request.summonUnitId),
            ResultCode.eSUMMON_TABLE_SUMMON_UNIT
        );
        var state = call.Get<Summons>();
        if (offer.Kind == SummonKind.DailyFree)
        {
            Refusal.Unless(Calendar.HasCome(state.NextFree, call.Now), ResultCode.eFREESUMMON_NOT_ENOUGH_SUMMON_TIME);
            // Midnight, not 24 hours later: a free summon at 23:50 sets a time ten minutes ahead.
            state.NextFree = call.Now.Date.AddDays(1);
        }
        // The client's flag isn't enough for the discount; the previous summon must have been of
        // this offer. Compare before state.Last is overwritten below, or it would match every
        // time.
        var isRepeat = request.isReSummon && state.Last == offer.Id;
        call.Purse.Pay(offer.Currency, isRepeat ? SummonRules.RepeatPrice(offer.Price, offer.RepeatDiscount) : offer.Price);
        state.Last = offer.Id;
        if (offer.IsOnce)
            state.Used.Add(offer.Id);

        var results = category switch
        {
            eSummonCate.Orb => [SummonGear(call, offer)],
            eSummonCate.Material => [SummonCrystal(call)],
            _ => SummonHeroes(call, offer, request.summonUnitId),
        };
        if (offer.GivesMileage)
            call.Gifts.AddMileage(offer.Tries);
        if (category == eSummonCate.Unit)
            call.Goals.Did(Goal.Summon, offer.Goal, offer.Tries);
        if (offer.Tries == 10)
            call.Goals.Did(Goal.TenSummon);

        var info = call.Info;
        // Created after the heroes are added, so that the book is judged with them in it.
        var book = new BookRewards(call);
        return new SummonRes
        {
            Gold = info.Gold,
            Ruby = info.Ruby,
            FreeRuby = info.FreeRuby,
            FriendshipPoint = info.FriendshipPoint,
            SummonPoint = info.SummonPoint,
            FestivalCoin = info.FestivalCoin,
            SummonCate = category,
            Orb = category == eSummonCate.Orb ? info._listOrbInfo : [],
            Crystal = category == eSummonCate.Material ? info._listCrystalInfo : [],
            ResultsNo = results,
            Unit = info._listUnitInfo,
            CollectItem = info._listCollectItemInfo,
            Summon = Offers(call),
            ActiveAchievement = call.Goals.Changed(),
            listUnitBookGradeAchieveUnitMaxLevelCateId = book.ReadyCategories(),
            bUnitBookUnitAchieveComplete = book.HasReadyCollection(),
        };
    }

    /// <summary>
    /// Returns the numbers of the new units, not their table ids. A chosen hero comes before the
    /// fixed first one, and still raises the count, so the fixed hero is then no longer given.
    /// </summary>
    static List<long> SummonHeroes(Call call, Offer offer, int chosen)
    {
        var state = call.Get<Summons>();
        var results = new List<long>();
        for (var n = 1; n <= offer.Results; n++)
        {
            var isPromised = offer.Kind == SummonKind.FirstTen && n == offer.Results;
            var id =
                offer.Kind == SummonKind.Select ? chosen
                : state.Heroes == 0 ? First
                : SummonDraws.Hero(call, offer, isPromised ? FirstTenGrade : 1);
            // Counting inside the loop limits the fixed hero to one: on a new account's ten-hero
            // summon, n = 1 gives First and n = 2 already draws.
            state.Heroes++;
            results.Add(call.Gifts.AddHero(id)._nUnitNo);
        }
        return results;
    }

    static long SummonGear(Call call, Offer offer)
    {
        // The comparison with the slot is evaluated first, then matched with the kind: slot 5
        // gives false, which fits an emblem offer but not an orb offer.
        var kind = call.Tables.GetOrbAllList().FindAll(row => row.slot <= LastOrbSlot == (offer.Kind == SummonKind.Orb));
        // Grades come from the rows found, so a drawn grade has gear to pick from. Those beyond
        // the odds are dropped, as they would index past the array: with five odds, grade 6 is
        // left out.
        var grades = kind.Select(row => row.grade).Where(grade => grade <= offer.Odds.Length).Distinct().ToList();
        var drawn = call.Draw(grades, grade => offer.Odds[grade - 1]);
        var gear =
            call.Draw(kind.FindAll(row => row.grade == drawn), _ => 1) ?? throw new Refusal(ResultCode.eSUMMON_TABLE_SUMMON_ORB);
        Refusal.Unless(call.Gifts.HasRoomForOrb(gear.id), call.Gifts.NoRoomForOrb(gear.id));
        return call.Gifts.AddOrb(gear.id).OrbNo;
    }

    /// <summary>
    /// Returns the item id, whereas the other two summon methods return numbers of individual units
    /// or orbs.
    /// </summary>
    static long SummonCrystal(Call call)
    {
        // The upper bound of Next is exclusive, hence the + 1 that lets 18 come up.
        var item = call.Random.Next(FirstCrystal, LastCrystal + 1);
        call.Gifts.Give(eTableType.ITEM, item, 1);
        return item;
    }

    static SummonUnitPieceRes SummonFromPieces(Call call, SummonUnitPieceReq request)
    {
        // The pattern refuses both an item without a row and a row of another combine type.
        if (call.Tables.GetItemCombineTable(request.itemId) is not { combine_type: PiecesToHero } row)
            throw new Refusal(ResultCode.eSUMMON_TABLE_SUMMON_UNIT);
        Refusal.Unless(call.Gifts.HasRoomForHeroes(1), ResultCode.eUNIT_INVEN_FULL);
        call.Purse.Take(request.itemId, row.require_qty, ResultCode.eSUMMON_FAIL);
        call.Purse.Pay(row.require_cost, ResultCode.eSUMMON_FAIL);
        var hero = call.Gifts.AddHero(row.combine_item_id);
        var info = call.Info;
        var book = new BookRewards(call);
        return new SummonUnitPieceRes
        {
            Gold = info.Gold,
            Ruby = info.Ruby,
            FreeRuby = info.FreeRuby,
            FriendshipPoint = info.FriendshipPoint,
            SummonUnitNo = hero._nUnitNo,
            UnitInven = info._listUnitInfo,
            CollectItem = info._listCollectItemInfo,
            listUnitBookGradeAchieveUnitMaxLevelCateId = book.ReadyCategories(),
            bUnitBookUnitAchieveComplete = book.HasReadyCollection(),
        };
    }

    /// <summary>Full mileage becomes a ticket for a hero of one's choice.</summary>
    static UseSummonPointRes ExchangeMileage(Call call, UseSummonPointReq request)
    {
        var price = call.Tables.GetDefineTableValue(UGameDefine.DEFINE_VALUE.MILEAGE_MAX_COUNT);
        Refusal.Unless(call.Info.SummonPoint >= price, ResultCode.eCOST_NOT_ENOUGH);
        // Takes the price, not the whole balance, so points above it remain: 130 points at a price
        // of 100 leave 30.
        call.Info.SummonPoint -= price;
        call.Post.Send(call.Account, eMailRecv.SUMMON_POINT_REWARD, eTableType.ITEM, Items.ChoiceTicket, 1);
        return new UseSummonPointRes { SummonPoint = call.Info.SummonPoint };
    }

    /// <summary>
    /// Tickets are recognised by their place in the enum, from SUMMON_NORMAL_TICKET upwards, so its
    /// order matters here.
    /// </summary>
    static AlarmSummonTicktRes Remind(Call call, AlarmSummonTicktReq request) =>
        new()
        {
            IsExist = Offer.All.Any(offer =>
                offer.Currency >= eShopPriceType.SUMMON_NORMAL_TICKET && call.Purse.Has(offer.Currency) > 0
            ),
            IsFreeSummon = Calendar.HasCome(call.Get<Summons>().NextFree, call.Now),
        };

    static Offer Find(int id) => Array.Find(Offer.All, offer => offer.Id == id) ?? throw new Refusal(ResultCode.eSUMMON_FAIL);

    /// <summary>
    /// Numbered after filtering, so the order has no gaps: if the second of three offers is closed,
    /// the third is shown as 2.
    /// </summary>
    static List<_SUMMON> Offers(Call call) =>
        [.. Offer.All.Where(offer => offer.IsOpen(call)).Select((offer, order) => offer.ToRecord(call, order + 1))];

    /// <summary>
    /// Offers of other kinds have an empty list; selectable heroes are those of grade 5.
    /// </summary>
    static List<int> Choices(Call call, Offer offer) => offer.Kind == SummonKind.Select ? SummonPool.Heroes(call.Tables, 5) : [];
}
