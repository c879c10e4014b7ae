using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>The reward for a hero that reaches the maximum level of a grade, once for each kind of hero and grade.</summary>
static class TopLevel
{
    const int GoldForGrade = 1000;

    /// <returns>What lies in the mailbox now; an empty entry when there was a present before.</returns>
    public static _OBTAIN_ITEM Reward(Call call, _UNIT_INFO hero)
    {
        var category = call.Tables.GetUnitTable(hero._nUnitId)!.max_level_category_id;
        if (!call.Get<HeroBook>().TopLevels.Add(category * 10 + hero._nGrade))
            return new _OBTAIN_ITEM();
        var gold = GoldForGrade * hero._nGrade;
        call.Post.Send(call.Account, eMailRecv.UNIT_MAX_LEVEL, eTableType.ITEM, Items.Gold, gold, hero._nUnitId);
        return new _OBTAIN_ITEM
        {
            TableType = eTableType.ITEM,
            ItemId = Items.Gold,
            ItemQty = gold,
        };
    }
}
