using Kestrin.Data;

namespace Kestrin.Client;

public static class ChestLines
{
    /// <summary>A chest's groups of hero pieces, the best first.</summary>
    static readonly int[] summonGroups = [5, 4, 3, 2, 1];

    /// <summary>A line for each kind of pieces that is in it for certain.</summary>
    public static List<string> Certain(UTable_ChestInfo chest) =>
        [
            .. summonGroups
                .Where(n => chest.GetSummonGroup(n) != 0 && chest.GetSummonGroupString(n) != 0 && chest.GetSummonGroupMin(n) != 0)
                .Select(n => $"{Tables.GetGameStringTableText(chest.GetSummonGroupString(n))} x{chest.GetSummonGroupMin(n):N0}"),
        ];
}
