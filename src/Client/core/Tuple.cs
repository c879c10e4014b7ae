namespace Kestrin.Client;

/// <summary>A pair that never changes and is held by reference. Pairs with equal items are equal.</summary>
public sealed record Tuple<T1, T2>(T1 Item1, T2 Item2)
{
    public override int GetHashCode() => unchecked(17 * 23 * 23 + 23 * (Item1?.GetHashCode() ?? 0) + (Item2?.GetHashCode() ?? 0));

    public override string ToString() => $"Tuple({Item1}, {Item2})";
}
