/*
 * Walks a text once from front to back: Next skips carriage returns and lets TakeCode swallow any
 * codes, then hands out one code point, so Color and Underlined describe the character just
 * returned. Visible and TextLayout.Read call it until it returns false.
 */
using System.Runtime.CompilerServices;

namespace Kestrin.Engine;

/// <summary>Walks over the characters of a text and keeps what the codes between them say.</summary>
ref struct MarkupReader(ReadOnlySpan<char> text, bool hasCodes)
{
    const int Deepest = 16;

    readonly ReadOnlySpan<char> text = text;
    Colors colors;
    int at,
        depth;

    [InlineArray(Deepest)]
    struct Colors
    {
        Color first;
    }

    /// <summary>Of the character last read; nothing where the text has its own colour.</summary>
    internal Color? Color => depth > 0 ? colors[Math.Min(depth, Deepest) - 1] : null;

    internal bool Underlined { get; private set; }

    internal bool Next(out int character)
    {
        character = 0;
        while (at < text.Length)
            if (text[at] == '\r')
                at++;
            else if (!hasCodes || text[at] != '[' || !TakeCode())
                break;
        if (at >= text.Length)
            return false;
        character = text[at++];
        if (character == '\\' && hasCodes && at < text.Length && text[at] == 'n')
        {
            at++;
            character = '\n';
        }
        else if (char.IsHighSurrogate((char)character) && at < text.Length && char.IsLowSurrogate(text[at]))
            character = char.ConvertToUtf32((char)character, text[at++]);
        else if (char.IsSurrogate((char)character))
            character = 0xFFFD;
        return true;
    }

    bool TakeCode()
    {
        var rest = text[at..];
        // Ten characters hold the longest code, [RRGGBBAA]; with no ']' among them the '[' is
        // printed as it stands.
        var end = rest[..Math.Min(rest.Length, 10)].IndexOf(']');
        if (end < 0)
            return false;
        var code = rest[1..end];
        if (code is "-")
            depth = Math.Max(0, depth - 1);
        else if (code is "u")
            Underlined = true;
        else if (code is "/u")
            Underlined = false;
        else if (code.Length is 6 or 8 && code[0] != '#' && Engine.Color.TryParse(code, out var color))
        {
            // Beyond sixteen open colours only the depth grows, so that each [-] still closes its
            // own: at depth 17 the sixteenth colour shows, and one [-] leads back to 16.
            if (depth < Deepest)
                colors[depth] = color;
            depth++;
        }
        else
            return false;
        // Moves past the ']' too, since end counts from the '['; a refused code leaves the
        // position untouched.
        at += end + 1;
        return true;
    }
}
