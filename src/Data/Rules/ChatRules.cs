namespace Kestrin.Data;

/// <summary>Forbidden words in what players write to others.</summary>
public static class ChatRules
{
    /// <summary>Stands for a forbidden word, however short that is.</summary>
    public const string Masked = "***";

    /// <summary>How long a text of this many letters can be once it is masked.</summary>
    public static int LongestMasked(int letters) => letters * Masked.Length;
}
