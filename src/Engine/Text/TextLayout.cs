using System.Runtime.InteropServices;

namespace Kestrin.Engine;

/// <summary>One character to draw; x counts from the start of its line, in units.</summary>
struct PlacedGlyph
{
    public FontGlyph Glyph;
    public int Character;
    public float X;
    public Color? Color;
    public bool Underlined;
}

readonly record struct TextLine(int First, int End, float Width);

/// <summary>
/// Breaks a text into lines. Measures depend on font and size only, never on the window, so that every run lays out the same.
/// Lists are reused: a text that changes each frame costs no garbage.
/// </summary>
sealed class TextLayout
{
    internal readonly List<PlacedGlyph> Glyphs = [];
    internal readonly List<TextLine> Lines = [];

    internal float Width { get; private set; }

    /// <summary>A word had to be broken for want of room.</summary>
    internal bool BreaksWords { get; private set; }

    internal void Read(string text, DynamicFont font, bool hasCodes)
    {
        Glyphs.Clear();
        var reader = new MarkupReader(text, hasCodes);
        while (reader.Next(out var character))
        {
            if (character is Markup.Joiner or '\u200B' or '\uFEFF')
                continue;
            Glyphs.Add(
                new PlacedGlyph
                {
                    Character = character,
                    Glyph = character == '\n' ? default : font[character == '\t' ? ' ' : character],
                    Color = reader.Color,
                    Underlined = reader.Underlined,
                }
            );
        }
    }

    /// <summary>
    /// The space between two sentences that is nearest to the text's middle; -1 when it has only one. "Crit. damage" is none.
    /// </summary>
    internal int SentenceEnd
    {
        get
        {
            var end = -1;
            for (var i = 1; i < Glyphs.Count - 1; i++)
                if (
                    Glyphs[i].Character == ' '
                    && Glyphs[i - 1].Character is ('.' or '!' or '?')
                    && Glyphs[i + 1].Character is not (>= 'a' and <= 'z')
                    && (end < 0 || Math.Abs(2 * i - Glyphs.Count) < Math.Abs(2 * end - Glyphs.Count))
                )
                    end = i;
            return end;
        }
    }

    /// <summary>When a single word stands alone on the last line: the space before the word that could join it, else -1.</summary>
    internal int CompanyForLastWord
    {
        get
        {
            if (Lines is not [.., var before, var last] || before.End != last.First || SpaceBefore(last.End - 1, last.First) >= 0)
                return -1;
            var end = SpaceBefore(before.End - 1, before.First);
            while (end > 0 && IsWithinPhrase(end))
                end = SpaceBefore(end, before.First);
            return end;
        }
    }

    /// <summary>"a hat", "20 hats", "네 개" and "grade A" are read as one.</summary>
    bool IsWithinPhrase(int space)
    {
        var isOneSign = space == 1 || Glyphs[space - 2].Character is ' ' or '\n';
        return isOneSign
            || IsDigit(Glyphs[space - 1].Character)
            || Glyphs[space + 1].Character is >= 'A' and <= 'Z' && Glyphs[space + 2].Character == ' ';
    }

    /// <summary>The last space before this character at which a line may end; -1 when there is none from the first one on.</summary>
    int SpaceBefore(int character, int first)
    {
        var glyphs = CollectionsMarshal.AsSpan(Glyphs);
        for (var i = character - 1; i > first; i--)
            if (glyphs[i].Character == ' ' && !IsBeforeUnit(glyphs, i))
                return i;
        return -1;
    }

    /// <summary>Lines of at most this width; 0 breaks only where the text says so.</summary>
    /// <param name="end">A space at which a line ends in any case.</param>
    internal void Break(float size, float limit, int end = -1)
    {
        Lines.Clear();
        Width = 0;
        BreaksWords = false;
        var glyphs = CollectionsMarshal.AsSpan(Glyphs);
        // Where the line could end, and how wide it would be then.
        int first = 0,
            chance = -1;
        float x = 0,
            chanceWidth = 0;
        for (var i = 0; i < glyphs.Length; i++)
        {
            ref var glyph = ref glyphs[i];
            if (glyph.Character == '\n')
            {
                End(first, i, x);
                first = i + 1;
                chance = -1;
                x = 0;
                continue;
            }
            if (i == end)
            {
                glyph.X = x;
                End(first, i + 1, x);
                first = i + 1;
                chance = -1;
                x = 0;
                continue;
            }
            var advance = glyph.Glyph.Advance * size;
            if (glyph.Character == ' ')
            {
                if (!IsBeforeUnit(glyphs, i))
                {
                    chance = i + 1;
                    chanceWidth = x;
                }
            }
            else if (i > first && IsWide(glyph.Character) && !IsClosing(glyph.Character) && !IsOpening(glyphs[i - 1].Character))
            {
                chance = i;
                chanceWidth = x;
            }
            else if (i > first && glyphs[i - 1].Character is '-' or '/')
            {
                chance = i;
                chanceWidth = x;
            }

            if (limit > 0 && x + advance > limit + 0.01f && i > first && glyph.Character != ' ')
            {
                if (chance <= first)
                {
                    chance = i;
                    chanceWidth = x;
                    BreaksWords = true;
                }
                End(first, chance, chanceWidth);
                // Back to what now begins the next line.
                i = chance - 1;
                first = chance;
                chance = -1;
                x = 0;
                continue;
            }
            glyph.X = x;
            x += advance;
        }
        End(first, glyphs.Length, x);
    }

    void End(int first, int end, float width)
    {
        width = Math.Max(0, width);
        Lines.Add(new TextLine(first, end, width));
        Width = Math.Max(Width, width);
    }

    /// <summary>"1.2 s" stays together: a unit of one letter would stand alone at the start of the next line.</summary>
    static bool IsBeforeUnit(ReadOnlySpan<PlacedGlyph> glyphs, int space) =>
        space > 0
        && IsDigit(glyphs[space - 1].Character)
        && space + 1 < glyphs.Length
        && IsLetter(glyphs[space + 1].Character)
        && (space + 2 == glyphs.Length || !IsLetter(glyphs[space + 2].Character));

    static bool IsDigit(int character) => character is >= '0' and <= '9';

    static bool IsLetter(int character) => character is >= 'a' and <= 'z' or >= 'A' and <= 'Z';

    /// <summary>Chinese and Japanese break between any two signs; Korean keeps its words.</summary>
    static bool IsWide(int character) =>
        character is >= 0x2E80 and < 0xA000 or >= 0xFF00 and < 0xFFEF or >= 0x20000 and < 0x40000;

    static bool IsClosing(int character) =>
        character is 0x3001 or 0x3002 or 0x300D or 0x300F or 0x3011 or 0x30FC or 0xFF01 or 0xFF09 or 0xFF0C or 0xFF1F;

    static bool IsOpening(int character) => character is 0x300C or 0x300E or 0x3010 or 0xFF08 or '(' or '[';
}
