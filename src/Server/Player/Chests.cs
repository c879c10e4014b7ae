using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>Draws what lies in chests: something of the chest's currency, and items out of up to five groups.</summary>
sealed class Chests(Call call)
{
    const int Groups = 5;

    /// <summary>The least of the chest's currency, and every item that it may hold.</summary>
    public static IEnumerable<(eTableType Table, int Item, int Count)> Possible(UGameTableManager tables, int item)
    {
        if (tables.GetChestInfoTableList().Find(chest => chest.item_id == item) is not { } chest)
            yield break;
        if (chest.get_wealth != 0)
            yield return (eTableType.ITEM, chest.get_wealth, chest.wealth_min);
        var groups = Enumerable.Range(1, Groups).Select(chest.GetSummonGroup).ToList();
        foreach (var row in tables.GetChestItemTableList().Where(row => groups.Contains(row.group_id)))
            yield return ((eTableType)row.item_type, row.item_id, 1);
    }

    /// <summary>What lies in one chest; nobody has it yet.</summary>
    public List<_OBTAIN_ITEM> Open(int item)
    {
        var found = new List<_OBTAIN_ITEM>();
        if (call.Tables.GetChestInfoTableList().Find(chest => chest.item_id == item) is not { } chest)
            return found;
        if (chest.get_wealth != 0)
            found.Add(
                new()
                {
                    TableType = eTableType.ITEM,
                    ItemId = chest.get_wealth,
                    ItemQty = call.Random.Next(chest.wealth_min, chest.wealth_max + 1),
                }
            );
        foreach (var group in DrawGroups(chest))
            if (
                call.Draw(call.Tables.GetChestItemTableList().FindAll(row => row.group_id == group), row => row.item_ratio) is
                { } row
            )
                found.Add(
                    new()
                    {
                        TableType = (eTableType)row.item_type,
                        ItemId = row.item_id,
                        ItemQty = 1,
                    }
                );
        return found;
    }

    /// <summary>Each group's least share first, the rest by chance.</summary>
    IEnumerable<int> DrawGroups(UTable_ChestInfo chest)
    {
        var left = call.Random.Next(chest.group_min, chest.group_max + 1);
        for (var group = 1; group <= Groups; group++)
        for (var n = 0; n < chest.GetSummonGroupMin(group) && left > 0; n++, left--)
            yield return chest.GetSummonGroup(group);
        for (; left > 0; left--)
            yield return chest.GetSummonGroup(call.Draw(Enumerable.Range(1, Groups).ToList(), chest.GetSummonGroupRatio));
    }
}
