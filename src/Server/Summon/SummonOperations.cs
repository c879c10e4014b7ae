using Kestrin.Data;

namespace Kestrin.Server;

[Operations]
static class SummonOperations
{
    /// <summary>The hero of every account's first summon.</summary>
    const int First = 2011;

    const int PiecesToHero = 2;

    static SummonListRes List(Call call, SummonListReq request) => new() { listSummon = Offers(call) };

    static ChoiceSummonListRes ListChoices(Call call, ChoiceSummonListReq request) =>
        new() { listUnitId = Choices(call, Find(request.summonId)) };

    static SummonRes Summon(Call call, SummonReq request)
    {
        var offer = Find(request.summonId);
        Refusal.Unless(call.Gifts.HasRoomForHeroes(offer.Tries), ResultCode.eUNIT_INVEN_FULL);
        Refusal.Unless(
            offer.Kind != SummonKind.Select || Choices(call, offer).Contains(request.summonUnitId),
            ResultCode.eSUMMON_TABLE_SUMMON_UNIT
        );
        var state = call.Get<Summons>();
        if (offer.Kind == SummonKind.DailyFree)
        {
            Refusal.Unless(Calendar.HasCome(state.NextFree, call.Now), ResultCode.eFREESUMMON_NOT_ENOUGH_SUMMON_TIME);
            state.NextFree = call.Now.Date.AddDays(1);
        }
        call.Purse.Pay(offer.Currency, offer.Price);

        var results = new List<long>();
        for (var n = 0; n < offer.Tries; n++)
        {
            var id =
                offer.Kind == SummonKind.Select ? request.summonUnitId
                : state.Heroes == 0 ? First
                : Draw(call, offer);
            state.Heroes++;
            results.Add(call.Gifts.AddHero(id)._nUnitNo);
        }
        if (offer.GivesMileage)
            call.Gifts.AddMileage(offer.Tries);
        call.Goals.Did(Goal.Summon, offer.Goal, offer.Tries);
        if (offer.Tries == 10)
            call.Goals.Did(Goal.TenSummon);

        var info = call.Info;
        var book = new BookRewards(call);
        return new SummonRes
        {
            Gold = info.Gold,
            Ruby = info.Ruby,
            FreeRuby = info.FreeRuby,
            FriendshipPoint = info.FriendshipPoint,
            SummonPoint = info.SummonPoint,
            FestivalCoin = info.FestivalCoin,
            SummonCate = eSummonCate.Unit,
            ResultsNo = results,
            Unit = info._listUnitInfo,
            CollectItem = info._listCollectItemInfo,
            Summon = Offers(call),
            ActiveAchievement = call.Goals.Changed(),
            listUnitBookGradeAchieveUnitMaxLevelCateId = book.ReadyCategories(),
            bUnitBookUnitAchieveComplete = book.HasReadyCollection(),
        };
    }

    static SummonUnitPieceRes SummonFromPieces(Call call, SummonUnitPieceReq request)
    {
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
        call.Info.SummonPoint -= price;
        call.Post.Send(call.Account, eMailRecv.SUMMON_POINT_REWARD, eTableType.ITEM, Items.ChoiceTicket, 1);
        return new UseSummonPointRes { SummonPoint = call.Info.SummonPoint };
    }

    static AlarmSummonTicktRes Remind(Call call, AlarmSummonTicktReq request) =>
        new()
        {
            IsExist =
                call.Purse.Count(Items.SummonTicket)
                    + call.Purse.Count(Items.HighSummonTicket)
                    + call.Purse.Count(Items.ChoiceTicket)
                > 0,
            IsFreeSummon = Calendar.HasCome(call.Get<Summons>().NextFree, call.Now),
        };

    static Offer Find(int id) => Array.Find(Offer.All, offer => offer.Id == id) ?? throw new Refusal(ResultCode.eSUMMON_FAIL);

    static List<_SUMMON> Offers(Call call) => [.. Offer.All.Select((offer, order) => offer.ToRecord(call, order + 1))];

    static List<int> Choices(Call call, Offer offer) => offer.Kind == SummonKind.Select ? SummonPool.Heroes(call.Tables, 5) : [];

    static int Draw(Call call, Offer offer)
    {
        var grade = call.Draw([.. Enumerable.Range(1, offer.Odds.Length)], grade => offer.Odds[grade - 1]);
        return call.Draw(SummonPool.Heroes(call.Tables, grade), _ => 1);
    }
}
