/*
 * Heroes are given up here for new ones, either directly in Mix or by way of ComposeGauge, which
 * MeltHeroes fills and Hatch spends. Mix and MeltHeroes share an order: HeroConsumption.Choose
 * vets the heroes, the purse pays, and only then does Consume remove them. Mix and Hatch both get
 * their hero from Newcomer, which draws from the summon pool of one grade and adds the result to
 * the player's heroes.
 */
using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Server;

/// <summary>Hero composition: two or three heroes for one, or many for points in the gauge that yields a new hero.</summary>
[Operations]
static class ComposeOperations
{
    /// <summary>Grades of scouted heroes, in percent.</summary>
    static readonly (int Grade, int Weight)[] Hatched = [(3, 60), (4, 30), (5, 10)];

    static UnitMixRes Mix(Call call, UnitMixReq request)
    {
        var consumption = new HeroConsumption(call);
        var sources = consumption.Choose(request.SourceNos, ResultCode.eREINFORCE_INVALID_SOURCE_UNIT_ID);
        Refusal.Unless(sources.Count is 2 or 3, ResultCode.eUNIT_COMPOSE_NOT_EQUAL_COUNT);
        // The grade compared is the one in the unit table, not the hero's current _nGrade. A hero
        // without a table row fails the pattern as well and is refused with the same code.
        Refusal.Unless(
            sources.TrueForAll(hero =>
                call.Tables.GetUnitTable(hero._nUnitId) is { ExclusiveType: EXCLUSIVE_TYPE.None } row
                && row.grade == request.MixGrade
            ),
            ResultCode.eREINFORCE_INVALID_SOURCE_UNIT_ID
        );
        // A null price means that this grade can't be mixed with this number of heroes.
        var price =
            ComposeRules.MixPrice(call.Tables, request.MixGrade, sources.Count)
            ?? throw new Refusal(ResultCode.eUNIT_COMPOSE_NOT_EQUAL_COUNT);
        call.Purse.Pay(call.Boosts.Price(price, eGuildBonus.UNIT_MIX_COST_DOWN), ResultCode.eREINFORCE_NOT_ENOUGH_GOLD);

        // Removes the heroes from the player's list only; sources still holds them, so their
        // categories can be read below. At least two go and one comes, so Mix asks for no free
        // room.
        consumption.Consume(sources);
        // Somebody of the same birth grade, and never one of those who were given away.
        var newcomer = Newcomer(call, request.MixGrade, [.. sources.Select(hero => CategoryOf(call, hero._nUnitId))]);
        call.Goals.Did(Goal.Swap);
        var book = new BookRewards(call);
        return new UnitMixRes
        {
            AcquiredUnitId = newcomer._nUnitId,
            UserUnitInfo = call.Info._listUnitInfo,
            UserWealth = call.Info.GetWealth(),
            UnitBookGradeAchieveMaxCateIds = book.ReadyCategories(),
            UnitBookAchieve = book.HasReadyCollection(),
        };
    }

    static UnitMeltRes MeltHeroes(Call call, UnitMeltReq request)
    {
        var consumption = new HeroConsumption(call);
        var sources = consumption.Choose(request.SourceNos, ResultCode.eREINFORCE_INVALID_SOURCE_UNIT_ID);
        Refusal.Unless(sources.Count is > 0 and <= PIONEER_REG_MAX_COUNT, ResultCode.eUNIT_COMPOSE_NOT_EQUAL_COUNT);
        Refusal.Unless(
            sources.TrueForAll(hero => call.Tables.GetUnitTable(hero._nUnitId)!.ExclusiveType == EXCLUSIVE_TYPE.None),
            ResultCode.eREINFORCE_INVALID_SOURCE_UNIT_ID
        );
        // Here the current grade of each hero counts, for the price and for the points.
        var grades = sources.ConvertAll(hero => (int)hero._nGrade);
        call.Purse.Pay(
            call.Boosts.Price(ComposeRules.MeltPrice(call.Tables, grades), eGuildBonus.UNIT_MELT_COST_DOWN),
            ResultCode.eREINFORCE_NOT_ENOUGH_GOLD
        );

        consumption.Consume(sources);
        Purse.Add(ref call.Info.ComposeGauge, ComposeRules.MeltPoints(call.Tables, grades), ComposeRules.GaugeTop(call.Tables));
        return new UnitMeltRes { UserUnitInfo = call.Info._listUnitInfo, UserWealth = call.Info.GetWealth() };
    }

    static UnitHatchRes Hatch(Call call, UnitHatchReq request)
    {
        var price = ComposeRules.HatchPoints(call.Tables);
        Refusal.Unless(call.Info.ComposeGauge >= price, ResultCode.eUNIT_COMPOSE_NOT_ENOUGH_GAUGE);
        // Nobody is given away here, so the newcomer needs a free place. Both checks come before
        // the gauge is lowered.
        Refusal.Unless(call.Gifts.HasRoomForHeroes(1), ResultCode.eUNIT_INVEN_FULL);
        call.Info.ComposeGauge -= price;
        // The empty set excludes nobody: the whole pool of the drawn grade is open.
        var newcomer = Newcomer(call, call.Draw([.. Hatched], choice => choice.Weight).Grade, []);
        call.Goals.Did(Goal.Recruit);
        var book = new BookRewards(call);
        return new UnitHatchRes
        {
            ComposeGauge = call.Info.ComposeGauge,
            AcquiredUnitId = newcomer._nUnitId,
            UserUnitInfo = call.Info._listUnitInfo,
            UnitBookGradeAchieveMaxCateIds = book.ReadyCategories(),
            UnitBookAchieve = book.HasReadyCollection(),
        };
    }

    /// <summary>The same for a hero's awakened form.</summary>
    static int CategoryOf(Call call, int unitId) => call.Tables.GetUnitTable(unitId)!.unit_category_ID;

    /// <summary>
    /// Every candidate has the same weight. With categories 10, 11 and 12 in the pool and 10 and 11
    /// excluded, only heroes of 12 are drawn. If the exclusion leaves nobody, the draw falls back
    /// to the whole pool, so an excluded category can then come up.
    /// </summary>
    static _UNIT_INFO Newcomer(Call call, int grade, HashSet<int> except)
    {
        var heroes = SummonPool.Heroes(call.Tables, grade);
        var others = heroes.FindAll(id => !except.Contains(CategoryOf(call, id)));
        return call.Gifts.AddHero(call.Draw(others.Count > 0 ? others : heroes, _ => 1));
    }
}
