/*
 * Holds one node of the overlay's tree and lays the tree out in two passes. Begin takes in this
 * frame's values and joins the node to its parent. Measure then asks the children for their sizes
 * and keeps the result in each node, and Arrange hands out places from those sizes, so it must
 * come second. Begin leaves Offset, Place, Visible and Content as they were, which carries them
 * over to the next frame.
 */
using System.Numerics;
using System.Text;

namespace Kestrin.Engine;

/// <summary>
/// Column, Row and Scroll hold children; a scroll view stacks them like a column.
/// </summary>
enum OverlayKind
{
    Text,
    Button,
    Column,
    Row,
    Scroll,
    Gap,
}

/// <summary>
/// One thing on the overlay. It is used again by the call at the same place of the next frame, so that a button knows where it
/// was seen when it is pressed.
/// </summary>
sealed class OverlayPart
{
    /// <summary>
    /// Shared by all parts; Codes empties it at its start, so its calls must not overlap.
    /// </summary>
    static readonly StringBuilder codes = new();

    readonly Label label = SceneObject.Template("overlay").Add<Label>();
    readonly List<OverlayPart> children = [];
    /// <summary>
    /// The text last given to the label, and whether its codes were read; null at first, so that
    /// the first Write sets even an empty text.
    /// </summary>
    string? read;
    bool readCodes;

    internal OverlayKind Kind;
    internal OverlayStyle Style = null!;
    internal string Text = "";
    internal OverlayPart? Parent;

    /// <summary>Its own place within its parent; nothing when the parent finds one for it.</summary>
    internal ScreenRect? Fixed;
    /// <summary>
    /// A size asked for counts on each axis only above 0, except for a gap, which takes it as it
    /// is. Offset moves the content of a scroll view left and up.
    /// </summary>
    internal Vector2 Asked,
        Offset;
    /// <summary>
    /// Takes a share of the free room. Begin resets it, so it has to be set again after each Begin.
    /// </summary>
    internal bool Grows;

    /// <summary>As last seen on the screen, and the part of it that its parents leave visible.</summary>
    internal ScreenRect Place,
        Visible;

    /// <summary>Of a scroll view: how large all that it holds is.</summary>
    internal Vector2 Content;
    /// <summary>
    /// Wanted size with margins, left by Measure for the parent's Arrange.
    /// </summary>
    Vector2 size;

    internal bool IsGroup => Kind is OverlayKind.Column or OverlayKind.Row or OverlayKind.Scroll;
    /// <summary>
    /// Buttons and scroll views do so even when nothing of them is drawn, gaps never, the rest only
    /// with a background or fill.
    /// </summary>
    internal bool TakesPointer => Kind is OverlayKind.Button or OverlayKind.Scroll || Kind != OverlayKind.Gap && Style.IsSolid;
    internal Label Label => label;

    internal void Begin(OverlayKind kind, OverlayStyle style, string text, OverlayPart? parent, ScreenRect? place, Vector2 asked)
    {
        Kind = kind;
        Style = style;
        Text = text;
        Parent = parent;
        Fixed = place;
        Asked = asked;
        Grows = false;
        // A parent must begin before its children, or this would drop those already joined to it.
        children.Clear();
        parent?.children.Add(this);
        if (kind is OverlayKind.Text or OverlayKind.Button)
            Write();
    }

    void Write()
    {
        label.FontSize = Style.FontSize;
        label.Color = Style.TextColor;
        label.Pivot = Style.Alignment;
        // Style values are set every time, but the text is translated only when it or the way of
        // reading it changed.
        if (read == Text && readCodes == Style.RichText)
            return;
        read = Text;
        readCodes = Style.RichText;
        label.Text = readCodes ? Codes(Text) : Markup.Plain(Text);
    }

    /// <summary>From the overlay's codes to those of labels.</summary>
    static string Codes(string text)
    {
        codes.Clear();
        for (var i = 0; i < text.Length; i++)
        {
            // A "<" without a ">" gives an empty code and so prints as it stands.
            var end = text[i] == '<' ? text.IndexOf('>', i) : -1;
            var code = end < 0 ? "" : text[(i + 1)..end];
            if (code.StartsWith("color=", StringComparison.Ordinal) && Named(code[6..].Trim('"')) is { } color)
                codes.Append($"[{color.ToString()[1..]}]");
            else if (code == "/color")
                codes.Append("[-]");
            else if (code is not ("b" or "/b" or "i" or "/i"))
            {
                // A "[" would open a code of the label, so it is escaped. An unknown code or
                // colour prints too, one character per round.
                codes.Append(text[i] == '[' ? Markup.Plain("[") : text[i]);
                continue;
            }
            // Skips the whole code. Those for bold and italic leave nothing behind: "<b>Go</b>"
            // becomes "Go".
            i = end;
        }
        return codes.ToString();
    }

    static Color? Named(string name)
    {
        try
        {
            return MarkupValues.ReadColor(name);
        }
        catch (FormatException)
        {
            return null;
        }
    }

    /// <summary>How much room it wants, with its margins, when there is this much width; 0 for any.</summary>
    internal Vector2 Measure(float room)
    {
        var edge = 2 * Style.Padding;
        // With a room of 200, padding 4 and margin 2, 200 - 8 - 4 = 188 is left inside. A width
        // asked for includes the padding but not the margin.
        var inner = Asked.X > 0 ? Asked.X - edge : MathF.Max(0, room - edge - 2 * Style.Margin);
        size = Kind switch
        {
            OverlayKind.Gap => Asked,
            OverlayKind.Text or OverlayKind.Button => MeasureText(inner) + new Vector2(edge),
            _ => MeasureChildren(inner) + new Vector2(edge),
        };
        // The children were measured for their own sizes and for Content, but the view itself
        // wants no room beyond what is asked for.
        if (Kind == OverlayKind.Scroll)
            size = default;
        if (Asked.X > 0)
            size.X = Asked.X;
        if (Asked.Y > 0)
            size.Y = Asked.Y;
        return size += new Vector2(2 * Style.Margin);
    }

    /// <summary>
    /// A room of 0 or less sets no limit. Empty text still takes a line's height, 17.5 at font size
    /// 14.
    /// </summary>
    internal Vector2 MeasureText(float room)
    {
        if (Text.Length == 0)
            return new Vector2(0, Style.FontSize * 1.25f);
        // The natural width is tried first; the label is given a fixed width only when wrapping is
        // on and the text is too wide.
        label.Overflow = Overflow.Free;
        if (!Style.WordWrap || room <= 0 || label.TextSize.X <= room)
            return label.TextSize;
        label.Overflow = Overflow.ResizeHeight;
        label.Resize((int)room, label.Height);
        return label.TextSize;
    }

    Vector2 MeasureChildren(float room)
    {
        var sum = Vector2.Zero;
        foreach (var child in children)
        {
            // Fixed children are measured as well, because their own Arrange needs the sizes below
            // them, but they add nothing to the sum.
            var wanted = child.Measure(Kind == OverlayKind.Row ? 0 : child.Fixed?.Width ?? room);
            if (child.Fixed != null)
                continue;
            // Children of 50 x 20 and 30 x 40 make 80 x 40 in a row and 50 x 60 in a column.
            sum =
                Kind == OverlayKind.Row
                    ? new Vector2(sum.X + wanted.X, MathF.Max(sum.Y, wanted.Y))
                    : new Vector2(MathF.Max(sum.X, wanted.X), sum.Y + wanted.Y);
        }
        return Content = sum;
    }

    internal void Arrange(ScreenRect place, in ScreenRect visible)
    {
        Place = Fixed == null ? place.Inset(Style.Margin) : place;
        Visible = Place.Within(visible);
        if (!IsGroup)
            return;
        var inner = Place.Inset(Style.Padding);
        // A scroll view cuts its content at the padding, other groups only at what is visible of
        // themselves.
        var shown = Kind == OverlayKind.Scroll ? inner.Within(Visible) : Visible;
        var row = Kind == OverlayKind.Row;
        float free = row ? inner.Width : inner.Height,
            growing = 0;
        foreach (var child in children)
        {
            if (child.Fixed != null)
                continue;
            free -= row ? child.size.X : child.size.Y;
            if (child.Grows)
                growing++;
        }
        // With 100 inside and two growing children of 30 and 20, 50 is free and each gets 25 more.
        // When the children need too much, the share is 0 and they run past the end.
        var share = growing > 0 ? MathF.Max(0, free) / growing : 0;
        var at = new Vector2(inner.X, inner.Y) - (Kind == OverlayKind.Scroll ? Offset : default);
        foreach (var child in children)
        {
            if (child.Fixed is { } own)
            {
                var origin = new Vector2(inner.X, inner.Y) - (Kind == OverlayKind.Scroll ? Offset : default);
                child.Arrange(own with { X = origin.X + own.X, Y = origin.Y + own.Y }, shown);
                // MeasureChildren left the fixed children out, so Content is complete only after
                // this loop.
                if (Kind == OverlayKind.Scroll)
                    Content = Vector2.Max(Content, new Vector2(own.Right, own.Bottom));
                continue;
            }
            var length = (row ? child.size.X : child.size.Y) + (child.Grows ? share : 0);
            child.Arrange(
                row ? new ScreenRect(at.X, at.Y, length, inner.Height) : new ScreenRect(at.X, at.Y, inner.Width, length),
                shown
            );
            if (row)
                at.X += length;
            else
                at.Y += length;
        }
    }
}
