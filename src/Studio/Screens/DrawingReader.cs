/*
 * Turns the SVG of a screen into a tree of Part objects whose boxes are all in the drawing's
 * outermost units. Read walks the elements and hands down a Place, the sum of the moves and scales
 * so far, so that each box is final when its Part is made. Groups get their box only after their
 * children are read. What cannot be shown with a piece, text or picture becomes a Shape, which
 * carries just a box. SceneWriter consumes the result and relies on groups never being empty.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml.Linq;
using Kestrin.Studio.Pictures;
using SkiaSharp;

namespace Kestrin.Studio.Screens;

/// <summary>Reads the drawing of a screen: groups with the widgets' names, made of the kit's pieces, icons, texts and pictures.</summary>
sealed partial class DrawingReader(PieceLibrary library, XElement root)
{
    /// <summary>
    /// Serves Clip, which looks up clip paths by id. The first of equal ids wins, as ToDictionary
    /// would throw on the second.
    /// </summary>
    private readonly Dictionary<string, XElement> byId = root.Descendants()
        .Where(e => e.Attribute("id") is not null)
        .DistinctBy(e => e.Attribute("id")!.Value)
        .ToDictionary(e => e.Attribute("id")!.Value);

    /// <summary>Where a drawing's units lie: only moving and scaling happen to widgets.</summary>
    private readonly record struct Place(float X, float Y, float ScaleX, float ScaleY)
    {
        public Box Box(float x, float y, float width, float height)
        {
            // Both corners are mapped before the box is built, because a negative scale swaps
            // them. With X 100 and ScaleX -1, x 10 and width 20 give the corners 90 and 70, hence
            // Left 70 and Width 20.
            float left = X + x * ScaleX,
                top = Y + y * ScaleY,
                right = left + width * ScaleX,
                bottom = top + height * ScaleY;
            return new(Math.Min(left, right), Math.Min(top, bottom), Math.Abs(right - left), Math.Abs(bottom - top));
        }

        /// <summary>
        /// The inner place is applied first, then this one, so the order matters: a move by 10
        /// inside a place at X 100 with scale 2 ends at 120.
        /// </summary>
        public Place Then(Place inner) =>
            new(X + inner.X * ScaleX, Y + inner.Y * ScaleY, ScaleX * inner.ScaleX, ScaleY * inner.ScaleY);
    }

    public Part Read()
    {
        // The size is fixed here and not read from the drawing; SceneWriter measures from the same
        // 1280 by 720.
        var screen = new Part(PartKind.Group, new(0, 0, 1280, 720));
        foreach (XElement element in root.Elements())
            Read(element, screen, new(0, 0, 1, 1));
        return screen;
    }

    private void Read(XElement element, Part parent, Place place)
    {
        // A transform other than moving and scaling, such as a rotation, ends the reading of this
        // element and all it holds. A Shape without size stays in its place.
        if (Transform(element) is not { } own)
        {
            parent.Parts.Add(new(PartKind.Shape, new(place.X, place.Y, 0, 0)));
            return;
        }
        place = place.Then(own);
        float number(string name) => Number(element, name);
        string text(string name) => element.Attribute(name)?.Value ?? "";
        // Number gives 0 for a missing attribute, which would make everything without an opacity
        // invisible.
        float alpha = element.Attribute("opacity") is null ? 1 : number("opacity");
        switch (element.Name.LocalName)
        {
            case "g":
                var group = new Part(PartKind.Group, default)
                {
                    Name = text("class").Split(' ')[0],
                    Alpha = alpha,
                    Clip = Clip(element, place),
                };
                foreach (XElement inner in element.Elements())
                    Read(inner, group, place);
                // An empty group is dropped: Aggregate would throw on it, and SceneWriter takes
                // the first part of a group without asking.
                if (group.Parts.Count == 0)
                    break;
                group.Box = group.Parts.Select(p => p.Box).Aggregate((a, b) => a.With(b));
                // The clip replaces the union, since the content of a list may reach far beyond
                // what can be seen.
                if (group.Clip is { } clip)
                    group.Box = clip;
                // A group without a name only moved what it holds.
                if (group.Name == "" && group.Clip is null && alpha == 1)
                    parent.Parts.AddRange(group.Parts);
                else
                    parent.Parts.Add(group);
                break;
            case "use":
                string name = text("href").TrimStart('#');
                Piece? piece = library.Find(name);
                if (piece is null)
                {
                    parent.Parts.Add(new(PartKind.Shape, place.Box(0, 0, 0, 0)));
                    break;
                }
                // A missing width is the piece's own, and a missing height follows its
                // proportions: a piece of 40 by 20 used at width 100 becomes 50 high.
                float width = element.Attribute("width") is null ? piece.Width : number("width");
                float height = element.Attribute("height") is null ? width * piece.Height / piece.Width : number("height");
                parent.Parts.Add(
                    new(PartKind.Piece, place.Box(number("x"), number("y"), width, height))
                    {
                        Shows = name,
                        Name = text("class"),
                        Alpha = alpha,
                    }
                );
                break;
            case "image":
                Box box = place.Box(number("x"), number("y"), number("width"), number("height"));
                parent.Parts.Add(
                    new(PartKind.Picture, text("href").StartsWith("figure:", StringComparison.Ordinal) ? Whole(box) : box)
                    {
                        Shows = text("href"),
                    }
                );
                break;
            case "text":
                // Drawn twice, the lower one is its shadow or, with a stroke, its outline.
                Part written = Text(element, place, alpha, null);
                // Two texts belong together when their words are equal and their middles are less
                // than 5 apart, both axes added: 2 across and 2 down match, 3 and 3 do not. The
                // last match is taken, being the one drawn just before.
                if (
                    parent.Parts.LastOrDefault(p =>
                        p.Kind == PartKind.Text
                        && p.Shows == written.Shows
                        && Math.Abs(p.Box.X - written.Box.X) + Math.Abs(p.Box.Y - written.Box.Y) < 5
                    ) is
                    { } below
                )
                {
                    // The lower text leaves the list and survives only as the Effect of the upper
                    // one. That property can be set only at creation, so the text is read a second
                    // time.
                    parent.Parts.Remove(below);
                    written = Text(element, place, alpha, below);
                }
                parent.Parts.Add(written);
                break;
            case "rect":
                parent.Parts.Add(
                    Plain(
                        element,
                        place.Box(number("x"), number("y"), number("width"), number("height")),
                        alpha,
                        Corner(number("rx"))
                    )
                );
                break;
            case "circle":
                float r = number("r");
                parent.Parts.Add(Plain(element, place.Box(number("cx") - r, number("cy") - r, 2 * r, 2 * r), alpha, "disc"));
                break;
            case "ellipse":
                float rx = number("rx"),
                    ry = number("ry");
                parent.Parts.Add(Plain(element, place.Box(number("cx") - rx, number("cy") - ry, 2 * rx, 2 * ry), alpha, "disc"));
                break;
            case "path":
                // Tight bounds follow the curve itself; control points outside it do not widen the
                // box.
                using (SKPath? path = SKPath.ParseSvgPathData(text("d")))
                    if (path?.TightBounds is { } b)
                        parent.Parts.Add(new(PartKind.Shape, place.Box(b.Left, b.Top, b.Width, b.Height)));
                break;
        }
    }

    /// <summary>Pictures of whole figures are three wide and four high; here the figure was cut out. It keeps its feet on the ground.</summary>
    private static Box Whole(Box drawn)
    {
        // The larger of the two heights wins, so the result never cuts into what was drawn. A box
        // of 90 by 100 becomes 90 by 120, one of 60 by 100 becomes 75 by 100; the bottom and the
        // horizontal middle stay.
        float height = Math.Max(drawn.Height, drawn.Width * 4 / 3),
            width = height * 3 / 4;
        return new(drawn.X - width / 2, drawn.Bottom - height, width, height);
    }

    /// <summary>A plain shape becomes a white piece with a colour; gradients and rings of ink are art.</summary>
    private static Part Plain(XElement element, Box box, float alpha, string piece)
    {
        // Only a hex fill counts as plain. A reference such as url(#id), the word none or no fill
        // at all leads to a Shape.
        string fill = element.Attribute("fill")?.Value ?? "";
        return fill.StartsWith('#')
            ? new(PartKind.Piece, box) { Shows = piece, Color = Color(fill, alpha) }
            : new(PartKind.Shape, box);
    }

    /// <summary>
    /// Each limit belongs to the next larger corner: a radius of 6 gives round-8. A rectangle
    /// without rx has radius 0 and is plain.
    /// </summary>
    private static string Corner(float radius) =>
        radius switch
        {
            < 2 => "plain",
            < 6 => "round-4",
            < 10 => "round-8",
            < 16 => "round-12",
            _ => "round-20",
        };

    private static string Color(string fill, float alpha)
    {
        // Short colours are doubled digit by digit, and alpha is added only below 1: #abc at alpha
        // 0.5 becomes AABBCC80.
        string digits = fill[1..].ToUpperInvariant();
        if (digits.Length == 3)
            digits = string.Concat(digits.Select(d => $"{d}{d}"));
        return alpha < 1 ? $"{digits}{(int)MathF.Round(alpha * 255):X2}" : digits;
    }

    private static Part Text(XElement element, Place place, float alpha, Part? below)
    {
        string value = element.Value,
            family = element.Attribute("font-family")?.Value ?? "";
        float size = Number(element, "font-size"),
            x = Number(element, "x"),
            y = Number(element, "y");
        int weight = (int)Number(element, "font-weight");
        bool serif = family.Contains("Averia");
        using var font = new SKFont(
            Fonts.Provider.FromFamilyName(family, (SKFontStyleWeight)weight, SKFontStyleWidth.Normal, SKFontStyleSlant.Upright),
            size
        );
        float width = font.MeasureText(value);
        int align = element.Attribute("text-anchor")?.Value switch
        {
            "middle" => 0,
            "end" => 1,
            _ => -1,
        };
        // Undoes the anchor to find the left edge. With x 100 and width 40 it is 100 for left, 80
        // for middle and 60 for end.
        float left = x - width * (align + 1) / 2;
        // A stroked text takes the colour of its stroke, because it is expected to lie below
        // another and lend it that colour. Its Effect is then the bare word outline, a mark for
        // the upper text; a finished attribute starts with a space, and SceneWriter tells them
        // apart by that.
        bool outlined = element.Attribute("stroke") is not null;
        // A line is 1.4 times as high as its letters are large; the middle of capitals lies 0.36 above the base line.
        return new(PartKind.Text, place.Box(left, y - size * 1.06f, width, size * 1.4f))
        {
            Name = element.Attribute("class")?.Value ?? "",
            Shows = value,
            Serif = serif,
            Bold = weight >= 600,
            FontSize = size * place.ScaleY,
            Align = align,
            Color = Color(element.Attribute(outlined ? "stroke" : "fill")?.Value is ['#', ..] fill ? fill : "#FFFFFF", alpha),
            Effect =
                outlined ? "outline"
                : below is null ? ""
                : $" {(below.Effect == "outline" ? "outline" : "shadow")}=\"{SceneWriter.ColorName(below.Color)}\"",
        };
    }

    private Box? Clip(XElement group, Place place)
    {
        // Expects the form url(#name) and cuts out the name: url(#list) gives list. An unknown
        // name means no clip.
        if (
            group.Attribute("clip-path")?.Value is not { } clip
            || !byId.TryGetValue(clip["url(#".Length..^1], out XElement? shape)
        )
            return null;
        // Only a rectangle directly inside the clip path is used. It is measured in the group's
        // place, which already holds the group's own transform.
        return shape.Elements(PieceLibrary.Svg + "rect").FirstOrDefault() is { } rect
            ? place.Box(Number(rect, "x"), Number(rect, "y"), Number(rect, "width"), Number(rect, "height"))
            : null;
    }

    private static Place? Transform(XElement element)
    {
        // Steps are joined from left to right: translate(10,20) scale(2) gives the place 10, 20
        // with scale 2, so the point 5, 5 lands on 20, 30. Without a transform the place changes
        // nothing, and null means that it cannot be expressed.
        var place = new Place(0, 0, 1, 1);
        foreach (Match step in Step().Matches(element.Attribute("transform")?.Value ?? ""))
        {
            float[] n =
            [
                .. step.Groups[2]
                    .Value.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries)
                    .Select(v => float.Parse(v, CultureInfo.InvariantCulture)),
            ];
            // With a single number, a move leaves y alone, while a scale applies to both axes.
            if (step.Groups[1].Value == "translate")
                place = place.Then(new(n[0], n.Length > 1 ? n[1] : 0, 1, 1));
            else if (step.Groups[1].Value == "scale")
                place = place.Then(new(0, 0, n[0], n.Length > 1 ? n[1] : n[0]));
            else
                return null;
        }
        return place;
    }

    /// <summary>
    /// Missing and unreadable values both give 0, so a caller that needs another default has to
    /// look for the attribute first.
    /// </summary>
    private static float Number(XElement element, string name) =>
        float.TryParse(element.Attribute(name)?.Value, NumberStyles.Float, CultureInfo.InvariantCulture, out float value)
            ? value
            : 0;

    [GeneratedRegex(@"([a-zA-Z]+)\(([^)]*)\)")]
    private static partial Regex Step();
}
