using System.Numerics;
using System.Runtime.InteropServices;

namespace Kestrin.Engine;

public enum TextEffect
{
    None,
    Shadow,
    Outline,
}

/// <summary>
/// What happens when a text and its label differ in size: the text shrinks; what has no room is left out; the label takes the
/// text's size, as it does anyway while nobody has given it one; the label takes the text's height.
/// </summary>
public enum Overflow
{
    Shrink,
    Clamp,
    Free,
    ResizeHeight,
}

/// <summary>
/// Shows a text, aligned by its pivot. Codes in it (<see cref="Markup"/>) set colours and underline. Its size is right as soon as
/// the text is set.
/// </summary>
public class Label : Widget
{
    /// <summary>No text of the game should be drawn smaller.</summary>
    public const int LegibleSize = 15;
    const int SmallestSize = 8;
    const float WidestOutline = 6;

    [Authored]
    string text = "",
        style = "";

    [Authored]
    DynamicFont? font;

    [Authored]
    BitmapFont? bitmapFont;

    [Authored]
    int fontSize,
        maxLines;

    [Authored]
    Overflow overflow;

    [Authored]
    bool markup = true,
        gradient,
        sized;

    [Authored]
    float effectDistance;

    [Authored]
    TextEffect effect;

    [Authored]
    Color effectColor = Color.Black,
        gradientTop = Color.White,
        gradientBottom = new(0.7f, 0.7f, 0.7f);

    readonly TextLayout layout = new();
    bool settled,
        settling;
    int shown = int.MaxValue;
    float size,
        lineHeight;

    public string Text
    {
        get => text;
        set => Relay(ref text, value ?? "");
    }

    /// <summary>Font and size by use: see <see cref="TextStyle"/>. A font or size of its own goes before.</summary>
    public string Style
    {
        get => style;
        set => Relay(ref style, value ?? "");
    }
    public DynamicFont? Font
    {
        get => font;
        set => Relay(ref font, value);
    }
    public BitmapFont? BitmapFont
    {
        get => bitmapFont.Alive();
        set => Relay(ref bitmapFont, value);
    }
    public int FontSize
    {
        get => fontSize > 0 ? fontSize : TextStyle.Named(style).Size;
        set => Relay(ref fontSize, value);
    }
    public Overflow Overflow
    {
        get => overflow;
        set => Relay(ref overflow, value);
    }

    /// <summary>0 for as many as fit.</summary>
    public int MaxLines
    {
        get => maxLines;
        set => Relay(ref maxLines, value);
    }

    /// <summary>Off: codes print as they stand.</summary>
    public bool UsesMarkup
    {
        get => markup;
        set => Relay(ref markup, value);
    }

    public TextEffect Effect
    {
        get => effect;
        set => Repaint(ref effect, value);
    }
    public Color EffectColor
    {
        get => effectColor;
        set => Repaint(ref effectColor, value);
    }

    /// <summary>Sets the effect with its colour.</summary>
    public Color OutlineColor
    {
        get => effectColor;
        set
        {
            Effect = TextEffect.Outline;
            EffectColor = value;
        }
    }
    public Color ShadowColor
    {
        get => effectColor;
        set
        {
            Effect = TextEffect.Shadow;
            EffectColor = value;
        }
    }

    /// <summary>How far the shadow lies below, or how wide the outline is. Without any, the outline grows with the text.</summary>
    public float EffectDistance
    {
        get => effectDistance;
        set => Repaint(ref effectDistance, value);
    }
    public bool Gradient
    {
        get => gradient;
        set => Repaint(ref gradient, value);
    }
    public Color GradientTop
    {
        get => gradientTop;
        set => Repaint(ref gradientTop, value);
    }
    public Color GradientBottom
    {
        get => gradientBottom;
        set => Repaint(ref gradientBottom, value);
    }

    /// <summary>How many characters are drawn; the room for the others stays. Codes don't count.</summary>
    public int ShownCharacters
    {
        get => shown;
        set => Repaint(ref shown, value);
    }

    public int CharacterCount
    {
        get
        {
            Settle();
            return layout.Glyphs.Count;
        }
    }

    /// <summary>The size of the text itself, whatever the label's.</summary>
    public Vector2 TextSize
    {
        get
        {
            Settle();
            return new Vector2(layout.Width, layout.Lines.Count * lineHeight);
        }
    }

    public int LineCount
    {
        get
        {
            Settle();
            return layout.Lines.Count;
        }
    }

    /// <summary>The size the text is drawn in: less than asked for when it had to shrink.</summary>
    public float DrawnSize
    {
        get
        {
            Settle();
            return size;
        }
    }

    /// <summary>Why a player can't read all of the text; nothing when they can.</summary>
    public string? Illegibility
    {
        get
        {
            Settle();
            if (layout.Glyphs.Count == 0)
                return null;
            if (size < LegibleSize)
                return $"'{Markup.Visible(text)}' is drawn in size {size}, below {LegibleSize}";
            var isCut = layout.Lines[^1].End < layout.Glyphs.Count || layout.Width > Width + 1;
            return isCut ? $"'{Markup.Visible(text)}' is cut off" : null;
        }
    }

    DynamicFont ActiveFont => BitmapFont?.DynamicFont ?? font ?? DynamicFont.Named(TextStyle.Named(style).Font);

    public override Material? Material
    {
        get
        {
            if (OwnMaterial is not { } own)
                return PictureMaterials.Of(GlyphSheet.Picture);
            own.MainPicture = GlyphSheet.Picture;
            return own;
        }
    }

    public override void Resize(int newWidth, int newHeight)
    {
        if (!settling)
        {
            settled = false;
            sized = true;
        }
        base.Resize(newWidth, newHeight);
    }

    /// <summary>Where a character begins, in the label's space: its left end on the baseline's middle line. For carets.</summary>
    public Vector2 PlaceOf(int character)
    {
        Settle();
        var top = Top(Rect);
        for (var i = 0; i < layout.Lines.Count; i++)
        {
            var line = layout.Lines[i];
            if (i < layout.Lines.Count - 1 && character >= layout.Lines[i + 1].First)
                continue;
            var x = character < line.End ? layout.Glyphs[character].X : line.Width;
            return new Vector2(Left(Rect, line.Width) + x, top - (i + 0.5f) * lineHeight);
        }
        return new Vector2(Left(Rect, 0), top - lineHeight / 2);
    }

    void Relay<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        settled = false;
        MarkChanged();
    }

    void Repaint<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        MarkChanged();
    }

    private protected override void Settle()
    {
        if (settled || settling)
            return;
        settling = true;
        var used = ActiveFont;
        layout.Read(text, used, markup);
        switch (sized || overflow != Overflow.Shrink ? overflow : Overflow.Free)
        {
            case Overflow.Free:
                Break(used, FontSize, 0);
                Resize((int)MathF.Ceiling(layout.Width), (int)MathF.Ceiling(layout.Lines.Count * lineHeight));
                break;
            case Overflow.ResizeHeight:
                Break(used, FontSize, Width);
                Balance();
                Resize(Width, (int)MathF.Ceiling(layout.Lines.Count * lineHeight));
                break;
            case Overflow.Clamp:
                Break(used, FontSize, Width);
                while (layout.Lines.Count > 1 && !FitsHeight)
                    layout.Lines.RemoveAt(layout.Lines.Count - 1);
                break;
            default:
                Shrink(used);
                Balance();
                break;
        }
        if (maxLines > 0 && layout.Lines.Count > maxLines)
            layout.Lines.RemoveRange(maxLines, layout.Lines.Count - maxLines);
        settling = false;
        settled = true;
    }

    void Break(DynamicFont used, float asked, float limit)
    {
        size = asked;
        lineHeight = (used.Ascent + used.Descent) * size;
        layout.Break(size, maxLines == 1 ? 0 : limit);
    }

    /// <summary>
    /// No single word stands below the others. The lines of a centred text become about equally long for that, and two sentences get
    /// a line each where neither is much shorter. Elsewhere the last line takes one more word.
    /// </summary>
    void Balance()
    {
        var lines = layout.Lines.Count;
        if (lines < 2 || layout.BreaksWords || maxLines > 0 && lines > maxLines)
            return;
        if (Pivot.Offset().X != 0.5f)
        {
            AccompanyLastWord();
            return;
        }
        if (lines == 2 && layout.SentenceEnd is var end and > 0)
        {
            layout.Break(size, Width, end);
            if (layout.Lines is [var first, var second] && Math.Min(first.Width, second.Width) > 0.4f * layout.Width)
                return;
            layout.Break(size, Width);
        }
        float narrow = 0,
            wide = layout.Width;
        while (wide - narrow > 4)
        {
            var middle = (narrow + wide) / 2;
            layout.Break(size, middle);
            if (layout.Lines.Count > lines || layout.BreaksWords)
                narrow = middle;
            else
                wide = middle;
        }
        layout.Break(size, wide);
    }

    void AccompanyLastWord()
    {
        var lines = layout.Lines.Count;
        if (layout.CompanyForLastWord is not (> 0 and var end))
            return;
        layout.Break(size, Width, end);
        if (layout.Lines.Count > lines || layout.Lines[^1].Width > 1.25f * layout.Lines[^2].Width)
            layout.Break(size, Width);
    }

    /// <summary>The last line needs room for its letters only.</summary>
    bool FitsHeight => (layout.Lines.Count - 1) * lineHeight + size <= Height + 1;

    void Shrink(DynamicFont used)
    {
        int good = SmallestSize,
            asked = FontSize;
        Break(used, asked, Width);
        if (Fits)
            return;
        var bad = asked;
        while (bad - good > 1)
        {
            var middle = (good + bad) / 2;
            Break(used, middle, Width);
            if (Fits)
                good = middle;
            else
                bad = middle;
        }
        Break(used, Math.Min(good, asked), Width);
    }

    bool Fits =>
        FitsHeight && !layout.BreaksWords && layout.Width <= Width + 1 && (maxLines == 0 || layout.Lines.Count <= maxLines);

    float Left(Vector4 rect, float width) => rect.X + (rect.Z - rect.X - width) * Pivot.Offset().X;

    float Top(Vector4 rect)
    {
        var height = layout.Lines.Count * lineHeight;
        return rect.W - (rect.W - rect.Y - height) * (1 - Pivot.Offset().Y);
    }

    internal override bool IsCrisp => true;

    public override void Fill(List<Vector3> vertices, List<Vector2> uvs, List<uint> colors)
    {
        Settle();
        var alpha = FinalAlpha;
        if (effect != TextEffect.None)
        {
            var edge =
                effect != TextEffect.Outline ? 0
                : effectDistance > 0 ? effectDistance
                : MathF.Min(size / 9f, WidestOutline);
            var shift =
                effect != TextEffect.Shadow ? 0
                : effectDistance > 0 ? effectDistance
                : 1;
            Paint(vertices, uvs, colors, edge, shift, alpha, effectColor);
        }
        Paint(vertices, uvs, colors, 0, 0, alpha, null);
    }

    /// <summary>All glyphs once, in their own colours or all in one. Places are rounded to the window's pixels.</summary>
    void Paint(List<Vector3> vertices, List<Vector2> uvs, List<uint> colors, float edge, float shift, float alpha, Color? only)
    {
        var scale = Graphics.Scale;
        var rect = Rect;
        var pixels = Math.Max(1, (int)MathF.Round(size * scale));
        var quarters = Math.Clamp((int)MathF.Round(edge * scale * 4), 0, 255);
        var down = shift > 0 ? Math.Max(1, MathF.Round(shift * scale)) : 0;
        var glyphs = CollectionsMarshal.AsSpan(layout.Glyphs);
        var baseline = Top(rect) - ActiveFont.Ascent * size;
        var plain = only is { } all ? all with { A = all.A * alpha } : Color with { A = alpha };
        var plainPacked = plain.Packed;
        foreach (var line in layout.Lines)
        {
            var left = Left(rect, line.Width);
            var row = MathF.Round(baseline * scale) - down;
            var end = Math.Min(line.End, shown);
            for (var i = line.First; i < end; i++)
            {
                ref var placed = ref glyphs[i];
                var color = plain;
                var packed = plainPacked;
                if (only == null && placed.Color is { } own)
                {
                    color = own with { A = own.A * alpha };
                    packed = color.Packed;
                }
                var start = (left + placed.X) * scale;
                if (placed.Underlined)
                    Underline(placed, start, row, scale, color, packed);
                if (placed.Glyph.Face is not { } face)
                    continue;
                // Small letters may begin within a pixel, which keeps their distances even; wide signs have room enough.
                var phase = placed.Character < 0x2E80 ? (int)((start - MathF.Floor(start)) * 4) : 0;
                var glyph = GlyphSheet.Get(face, placed.Glyph.Number, pixels, phase, quarters);
                if (glyph.Uv == default)
                    continue;
                var column = placed.Character < 0x2E80 ? MathF.Floor(start) : MathF.Round(start);
                var place = (glyph.Place + new Vector4(column, row, column, row)) / scale;
                Add(place, new Vector4(glyph.Uv.X, glyph.Uv.W, glyph.Uv.Z, glyph.Uv.Y), color, packed, baseline);
            }
            baseline -= lineHeight;
        }

        void Underline(in PlacedGlyph placed, float start, float row, float scale, Color color, uint packed)
        {
            float thick = Math.Max(1, MathF.Round(size * scale / 16)),
                below = row - 2 * thick;
            var right = start + placed.Glyph.Advance * size * scale;
            Add(new Vector4(start, below - thick, right, below) / scale, GlyphSheet.White, color, packed, baseline);
        }

        void Add(Vector4 place, Vector4 uv, Color color, uint packed, float baseline)
        {
            Quads.Add(vertices, uvs, colors, place, uv, packed);
            if (!gradient || only != null)
                return;
            var bottom = baseline - 0.2f * size;
            uint lower = (color * Color.Lerp(gradientBottom, gradientTop, (place.Y - bottom) / size)).Packed;
            uint upper = (color * Color.Lerp(gradientBottom, gradientTop, (place.W - bottom) / size)).Packed;
            var four = CollectionsMarshal.AsSpan(colors)[^4..];
            four[0] = lower;
            four[1] = upper;
            four[2] = upper;
            four[3] = lower;
        }
    }
}
