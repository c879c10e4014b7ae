using System.Text;

namespace Kestrin.Client;

/// <summary>Writes punctuation and accented letters as the "%" codes of their UTF-8 bytes, and reads them back.</summary>
public static class EscapeString
{
    const string Punctuation = " \"'<>#%{}|^~[]$&+,/:;=?@_\n.-*€`!()\\…";
    const char FirstAccented = '\u00A1',
        LastAccented = '\u00FF';
    const int CodeLength = 3;

    static readonly Dictionary<char, string> codes = Punctuation
        .Concat(Enumerable.Range(FirstAccented, LastAccented - FirstAccented + 1).Select(letter => (char)letter))
        .ToDictionary(letter => letter, letter => string.Concat(Encoding.UTF8.GetBytes([letter]).Select(part => $"%{part:X2}")));

    /// <summary>A tab and a typographic apostrophe are read as their plain kin, but never written.</summary>
    static readonly Dictionary<string, char> letters = new(codes.ToDictionary(pair => pair.Value, pair => pair.Key))
    {
        ["%09"] = ' ',
        ["%E2%80%99"] = '\'',
    };

    public static string Escape(string text) =>
        string.Concat(text.Select(letter => codes.GetValueOrDefault(letter) ?? $"{letter}"));

    /// <summary>A code that is unknown, or cut off by the text's end, stays as it is.</summary>
    [Obsolete(Uncalled.SoFar)]
    public static string Unescape(string text)
    {
        var plain = new StringBuilder();
        for (var at = 0; at < text.Length; )
        {
            var piece = text.Substring(at, Math.Min(LengthOfPiece(text.AsSpan(at)), text.Length - at));
            plain.Append(letters.TryGetValue(piece, out var letter) ? $"{letter}" : piece);
            at += piece.Length;
        }
        return plain.ToString();
    }

    /// <summary>The first byte of a letter tells how many follow.</summary>
    static int LengthOfPiece(ReadOnlySpan<char> rest) =>
        rest switch
        {
            ['%', 'E', '2', ..] => 3 * CodeLength,
            ['%', 'C', '2' or '3', ..] => 2 * CodeLength,
            ['%', ..] => CodeLength,
            _ => 1,
        };
}
