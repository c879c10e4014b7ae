namespace Kestrin.Data;

/// <summary>Prices on the field of a territory war.</summary>
public static class WarFieldRules
{
    /// <summary>The kind of rising price that belongs to tired heroes.</summary>
    const int HeroResetPrices = 1;

    /// <summary>Rubies for letting a tired hero fight again. Each time in a war costs more, up to the last row.</summary>
    public static int? HeroResetPrice(UGameTableManager tables, int resetsSoFar) =>
        tables
            .GetCostChangeTableList()
            .Where(row => row.system_type == HeroResetPrices)
            .Take(resetsSoFar + 1)
            .LastOrDefault()
            ?.cost;
}
