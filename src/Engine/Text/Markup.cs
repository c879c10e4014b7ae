using System.Text;

namespace Kestrin.Engine;

/// <summary>
/// Codes in texts: [RRGGBB] or [RRGGBBAA] until [-], [u] until [/u]; a backslash with an n breaks the line. Other brackets
/// print as they stand, and nothing reaches beyond its text.
/// </summary>
public static class Markup
{
    /// <summary>Takes no room and keeps what stands around it from being read as a code.</summary>
    internal const char Joiner = '\u2060';

    /// <summary>Makes the codes in a text print as they stand: names and texts that players wrote.</summary>
    public static string Plain(string? text) =>
        string.IsNullOrEmpty(text) ? "" : text.Replace("[", $"[{Joiner}").Replace("\\n", $"\\{Joiner}n");

    /// <summary>What a reader sees of a text.</summary>
    public static string Visible(string? text)
    {
        if (string.IsNullOrEmpty(text))
            return "";
        var seen = new StringBuilder(text.Length);
        var reader = new MarkupReader(text, true);
        while (reader.Next(out var character))
            if (character != Joiner)
                seen.Append(char.ConvertFromUtf32(character));
        return seen.ToString();
    }
}
