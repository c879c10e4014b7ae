using System.Text.RegularExpressions;
using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>What players may type, and what others get to see of it.</summary>
public static partial class UGameStatices
{
    // Hangul; kana; kana's phonetic signs; Chinese radicals, strokes and signs; Thai; Bopomofo.
    const string Letters =
        "A-Za-z0-9\uAC00-\uD7AF\u3040-\u30FF\u31F0-\u31FF\u2E80-\u2EFF\u31C0-\u31EF\u3400-\u4DBF\u4E00-\u9FFF"
        + "\uF900-\uFAFF\u0E00-\u0E7F\u3100-\u312F\u31A0-\u31BF";

    // Single letters of Hangul, as they stand on the keyboard.
    const string Jamo = "\u3130-\u318F";

    [GeneratedRegex($"[^{Letters}]")]
    private static partial Regex NoLetter { get; }

    [GeneratedRegex($"[^\u0000-\u007F{Jamo}{Letters}]")]
    private static partial Regex NoChatting { get; }

    [GeneratedRegex($"[^ -~{Jamo}{Letters}]")]
    private static partial Regex NoGreeting { get; }

    /// <summary>Words stand apart in this language, so that whole ones can be looked for.</summary>
    static bool HasWords =>
        CurrentLanguage
            is not (
                Language.Korean
                or Language.Japanese
                or Language.Thai
                or Language.SimplifiedChinese
                or Language.TraditionalChinese
            );

    public static bool EnableLanguage(char c) => !NoLetter.IsMatch([c]);

    public static bool EnableIDChar(char c) => EnableLanguage(c);

    public static bool EnableChattingInput(char c) => !NoChatting.IsMatch([c]);

    /// <summary>A line while it is being typed: without the signs that chat doesn't take.</summary>
    public static string GetInputEditingText(string? text) => text == null ? "" : NoChatting.Replace(text, "");

    /// <summary>A greeting for opponents.</summary>
    public static string CombineAblePVPText(string text) => NoGreeting.Replace(text, "");

    /// <summary>Whether a player or a guild may bear this name.</summary>
    public static ECheckSpecialCharType IsIncludeFilteringID(string? name)
    {
        if (IsNullString(name))
            return ECheckSpecialCharType.EmptyString;
        if (name!.Length is < 2 or > 12)
            return ECheckSpecialCharType.NoticeStringLength;
        if (NoLetter.IsMatch(name))
            return ECheckSpecialCharType.SpecialCharAndSpace;
        var tables = Tables;
        return Holds(name, tables.GetFilteringIDTypeATables()) || HasWords && HasWord(name, tables.GetFilteringIDTypeBTables())
            ? ECheckSpecialCharType.Filtering
            : ECheckSpecialCharType.None;
    }

    public static bool IsIncludeFilteringText(string? text) =>
        !IsNullString(text)
        && (Holds(text!, Tables.GetFilteringTypeATables()) || HasWords && HasWord(text!, Tables.GetFilteringTypeBTables()));

    /// <summary>The text with what is forbidden masked; it is in lower case then.</summary>
    public static string GetFilteringText(string text)
    {
        if (!IsIncludeFilteringText(text))
            return text;
        var tables = Tables;
        if (HasWords)
        {
            var forbidden = tables.GetFilteringTypeBTables();
            text = string.Join(' ', text.Split(' ').Select(word => HasWord(word, forbidden) ? ChatRules.Masked : word));
        }
        text = text.ToLower();
        foreach (var part in tables.GetFilteringTypeATables())
            if (part.filtering != "")
                text = text.Replace(part.filtering.ToLower(), ChatRules.Masked);
        return text;
    }

    static bool Holds(string text, IEnumerable<UTable_Filtering> parts)
    {
        text = text.ToLower();
        return parts.Any(part => part.filtering != "" && text.Contains(part.filtering.ToLower()));
    }

    static bool HasWord(string text, IEnumerable<UTable_Filtering> words)
    {
        var typed = text.ToLower().Split(' ');
        return words.Any(word => word.filtering != "" && typed.Contains(word.filtering.ToLower()));
    }
}
