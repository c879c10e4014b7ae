namespace Kestrin.Data;

public static class PuzzleRules
{
    /// <summary>The size of the board.</summary>
    public const int Columns = 10,
        Rows = 7;

    /// <summary>One game pays for no more pieces than these.</summary>
    public const int MostPieces = 400;

    /// <summary>How many pieces of each kind are paid for. When not all count, each kind has its share.</summary>
    public static int[] Paid(IEnumerable<int> collected, int most = MostPieces)
    {
        var kinds = collected.ToArray();
        var all = kinds.Sum(count => (long)count);
        var left = Math.Min(all, most);
        for (var kind = 0; kind < kinds.Length && all > 0; kind++)
        {
            var paid = kinds[kind] * left / all;
            all -= kinds[kind];
            left -= paid;
            kinds[kind] = (int)paid;
        }
        return kinds;
    }
}
