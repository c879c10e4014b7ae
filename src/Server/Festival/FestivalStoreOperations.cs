/*
 * Sells one random festival prize at a fixed price. Show and Buy use the same Price, so the sum
 * shown is the sum charged. Buy takes the payment, draws the kind of prize by the weights in
 * Kinds, and only then picks and hands out the prize itself. AddOrb and Give each return the
 * number the client is told as the result.
 */
using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>The festival shop: one price for a random prize.</summary>
[Operations]
static class FestivalStoreOperations
{
    const int Price = 30;

    /// <summary>Kinds of prizes with their chance in percent.</summary>
    static readonly (eSummonCate Kind, int Chance)[] Kinds =
    [
        (eSummonCate.Material, 55),
        (eSummonCate.Orb, 25),
        (eSummonCate.Unit, 18),
        (eSummonCate.Title, 2),
    ];

    /// <summary>
    /// Weights by grade minus one. Buy offers only grades 3 and 4, so they read 90 and 10 here.
    /// </summary>
    static readonly int[] HeroGrades = [0, 0, 90, 10];

    static FestivalStoreRes Show(Call call, FestivalStoreReq request) =>
        new() { PriceType = eShopPriceType.FESTIVAL_COIN, PriceQty = Price };

    static FestivalStoreBuyRes Buy(Call call, FestivalStoreBuyReq request)
    {
        call.Purse.Pay(eShopPriceType.FESTIVAL_COIN, Price);
        // Asked before the draw, when the kind is still unknown, so a full hero inventory refuses
        // the purchase even if an orb would have come.
        Refusal.Unless(call.Gifts.HasRoomForHeroes(1), ResultCode.eUNIT_INVEN_FULL);
        var kind = call.Draw([.. Kinds], kind => kind.Chance).Kind;
        var titles = call
            .Tables.GetItemTableList()
            .FindAll(item => item.type == (int)eItemType.UNIT_TITLE && !call.Info._listAcquiredTitle.Contains(item.id));
        // A player who has all titles gets crystals instead.
        if (kind == eSummonCate.Title && titles.Count == 0)
            kind = eSummonCate.Material;
        // The number's meaning depends on the kind: the new hero's or orb's own number, or else an
        // item id. The last case gives two of item 5, 9, 13 or 17.
        var result = kind switch
        {
            eSummonCate.Unit => call
                .Gifts.AddHero(
                    call.Draw(SummonPool.Heroes(call.Tables, call.Draw([3, 4], grade => HeroGrades[grade - 1])), _ => 1)
                )
                ._nUnitNo,
            eSummonCate.Orb => AddOrb(call),
            eSummonCate.Title => Give(call, titles[call.Random.Next(titles.Count)].id, 1),
            _ => Give(call, 5 + 4 * call.Random.Next(4), 2),
        };
        var info = call.Info;
        return new FestivalStoreBuyRes
        {
            UserWealth = info.GetWealth(),
            SummonCate = kind,
            ResultNo = result,
            Unit = info._listUnitInfo,
            Orb = info._listOrbInfo,
            Crystal = info._listCrystalInfo,
            // The client replaces its titles with those among these items, so all of them are listed.
            CollectItem =
            [
                .. info._listCollectItemInfo,
                .. info._listAcquiredTitle.Select(title => new _COLLECT_ITEM_INFO
                {
                    Id = title,
                    CateId = eItemType.UNIT_TITLE,
                    Qty = 1,
                }),
            ],
            ActiveAchievement = call.Goals.Changed(),
        };
    }

    static long AddOrb(Call call)
    {
        var orbs = call.Tables.GetOrbTableList().Rows.Where(orb => orb.slot <= 4 && orb.grade is 3 or 4).ToList();
        var orb = orbs[call.Random.Next(orbs.Count)].id;
        // Room depends on the orb, so it can be checked only after the pick.
        Refusal.Unless(call.Gifts.HasRoomForOrb(orb), ResultCode.eORB_INVEN_FULL);
        return call.Gifts.AddOrb(orb).OrbNo;
    }

    static long Give(Call call, int item, int count)
    {
        call.Gifts.Give(eTableType.ITEM, item, count);
        return item;
    }
}
