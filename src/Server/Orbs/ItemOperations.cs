/*
 * Sells heroes and orbs for gold, and turns crystals into better ones or back by the recipes of
 * the combine table. OperationTable finds the handlers by their parameters. Each changes the
 * caller's account through Purse or the lists in Info, then answers with the lists and the gold as
 * they are afterwards. Checks may come after changes, because a Refusal makes OperationTable undo
 * the whole operation.
 */
using Kestrin.Data;

namespace Kestrin.Server;

[Operations]
static class ItemOperations
{
    const int MaterialToBetter = 3;

    static ItemSellRes Sell(Call call, ItemSellReq request)
    {
        Refusal.Unless(
            request.listItemNo.Count is > 0 and <= UGameDefine.ITEM_SELL_REG_MAX_COUNT,
            ResultCode.eITEMSELL_INVALID_ID
        );
        var income = request.ItemType switch
        {
            (byte)eTableType.UNIT => SellHeroes(call, request.listItemNo),
            (byte)eTableType.ORB => SellOrbs(call, request.listItemNo),
            _ => throw new Refusal(ResultCode.eITEMSELL_INVALID_ID),
        };
        call.Purse.AddGold(income);
        return new ItemSellRes
        {
            listUnitInfo = call.Info._listUnitInfo,
            listOrbInfo = call.Info._listOrbInfo,
            listCostumeInfo = call.Info._listCostumeInfo,
            nIncomeGold = income,
            nBalanceGold = call.Info.Gold,
        };
    }

    /// <summary>The request names the material that is used up.</summary>
    static CombineCrystalRes Combine(Call call, CombineCrystalReq request)
    {
        var recipe = call.Tables.GetItemCombineTable(request.targetCrystalId);
        if (recipe is not { combine_type: MaterialToBetter })
            throw new Refusal(ResultCode.eCOMBINE_CRYSTAL_TABLE_ITEM_MATERIAL);
        // If the crystals then turn out to be too few, the Refusal from Take undoes this payment
        // as well.
        call.Purse.Pay(recipe.require_cost, ResultCode.eCOMBINE_CRYSTAL_NOT_ENOUGH_COST);
        call.Purse.Take(recipe.id, recipe.require_qty, ResultCode.eCOMBINE_CRYSTAL_NOT_ENOUGH_CRYSTAL);
        call.Purse.Put(recipe.combine_item_id, 1);
        return new CombineCrystalRes
        {
            listCrystal = call.Info._listCrystalInfo,
            combineCrystalId = recipe.combine_item_id,
            balanceGold = call.Info.Gold,
        };
    }

    /// <summary>A better material becomes again what it was made of. The Rainbow Stone stays one.</summary>
    static DismantleCrystalRes Dismantle(Call call, DismantleCrystalReq request)
    {
        // Reads the recipes backwards, by what they produce. Where a recipe makes one crystal out
        // of five, this takes the one and puts back five, for the same fee as combining.
        var recipe = call
            .Tables.GetItemCombineTableList()
            .Find(row => row.combine_type == MaterialToBetter && row.combine_item_id == request.targetCrystalId);
        if (recipe is null || request.targetCrystalId == Items.RainbowStone)
            throw new Refusal(ResultCode.eCOMBINE_CRYSTAL_TABLE_ITEM_MATERIAL);
        call.Purse.Pay(recipe.require_cost, ResultCode.eCOMBINE_CRYSTAL_NOT_ENOUGH_COST);
        call.Purse.Take(request.targetCrystalId, 1, ResultCode.eCOMBINE_CRYSTAL_NOT_ENOUGH_CRYSTAL);
        call.Purse.Put(recipe.id, recipe.require_qty);
        return new DismantleCrystalRes
        {
            listCrystal = call.Info._listCrystalInfo,
            dismantleCrystalId = recipe.id,
            balanceGold = call.Info.Gold,
        };
    }

    static int SellHeroes(Call call, List<long> numbers)
    {
        var consumption = new HeroConsumption(call);
        var heroes = consumption.Choose(numbers, ResultCode.eITEMSELL_INVALID_ID);
        consumption.Consume(heroes);
        // The chosen heroes are still held here after Consume, so their grades can be priced; a
        // grade without a price brings 0.
        return heroes.Sum(hero => call.Tables.GetUnitPriceTable(hero._nGrade)?.price ?? 0);
    }

    static int SellOrbs(Call call, List<long> numbers)
    {
        // A number sent twice would find the same orb twice and be paid twice: for 7, 7 the
        // distinct count is 1, not 2.
        Refusal.Unless(numbers.Distinct().Count() == numbers.Count, ResultCode.eITEMSELL_INVALID_ID);
        var orbs = numbers.ConvertAll(no => call.Orb(no, ResultCode.eITEMSELL_INVALID_ID));
        // UnitNo holds the hero that wears the orb; only orbs that nobody wears can be sold.
        Refusal.Unless(orbs.TrueForAll(orb => orb.UnitNo == 0), ResultCode.eITEMSELL_INVALID_ID);
        call.Info._listOrbInfo.RemoveAll(orbs.Contains);
        return orbs.Sum(orb => call.Tables.GetOrbTable(orb.OrbID)?.sell_cost ?? 0);
    }
}
