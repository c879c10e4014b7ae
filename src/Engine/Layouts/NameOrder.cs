namespace Kestrin.Engine;

/// <summary>
/// How grids and tables order what they place: letter case does not count, runs of digits count by their value, however long, so
/// that "2" comes before "10". Names that differ in neither are equal.
/// </summary>
public sealed class NameOrder : IComparer<string>
{
    public static readonly NameOrder Instance = new();

    public int Compare(string? a, string? b)
    {
        a ??= "";
        b ??= "";
        int i = 0,
            j = 0;
        while (i < a.Length && j < b.Length)
        {
            if (char.IsAsciiDigit(a[i]) && char.IsAsciiDigit(b[j]))
            {
                ReadOnlySpan<char> x = Digits(a, ref i),
                    y = Digits(b, ref j);
                var byValue = x.Length != y.Length ? x.Length.CompareTo(y.Length) : x.SequenceCompareTo(y);
                if (byValue != 0)
                    return byValue;
                continue;
            }
            var byLetter = char.ToLowerInvariant(a[i++]).CompareTo(char.ToLowerInvariant(b[j++]));
            if (byLetter != 0)
                return byLetter;
        }
        return (a.Length - i).CompareTo(b.Length - j);
    }

    /// <summary>Without leading zeros; longer ones are then larger.</summary>
    static ReadOnlySpan<char> Digits(string text, ref int at)
    {
        while (at < text.Length && text[at] == '0')
            at++;
        var from = at;
        while (at < text.Length && char.IsAsciiDigit(text[at]))
            at++;
        return text.AsSpan(from, at - from);
    }
}
