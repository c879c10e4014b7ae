/*
 * Makes an SVG document self-contained and renders it with Skia. The constructor copies the
 * document, Resolve brings in the pieces that it uses, Fit turns their sizes into something that
 * works for groups, and the viewBox gives Width and Height. After that the document no longer
 * changes, and Paint renders it anew on each call, to a bitmap of a given size or onto a canvas. A
 * name that can't be resolved or a size that is no number ends in a FormatException.
 */
using System.Globalization;
using System.Xml.Linq;
using SkiaSharp;
using Svg.Skia;

namespace Kestrin.Studio.Pictures;

/// <summary>
/// An SVG document that may use any piece by its name: <c>&lt;use href="#item-gold" x="8" y="8" width="48"/&gt;</c>.
/// </summary>
public sealed class Drawing
{
    private readonly XElement root;

    public Drawing(XElement svg, PieceLibrary library)
    {
        root = new XElement(svg);
        Resolve(library);
        string[] box = (root.Attribute("viewBox")?.Value ?? "").Split(' ');
        if (box.Length != 4)
            throw new FormatException("the drawing needs a viewBox");
        Width = Number(box[2]);
        Height = Number(box[3]);
    }

    public static Drawing Of(Piece piece, PieceLibrary library) =>
        new(
            new XElement(
                PieceLibrary.Svg + "svg",
                new XAttribute("viewBox", FormattableString.Invariant($"0 0 {piece.Width} {piece.Height}")),
                new XElement(PieceLibrary.Svg + "use", new XAttribute("href", "#" + piece.Name))
            ),
            library
        );

    public float Width { get; }
    public float Height { get; }

    /// <summary>
    /// Shares of red, green and blue in the grey that a drawing with <c>data-grey</c> is turned into. A filter in the document would
    /// lose the outlines of pieces that are clipped.
    /// </summary>
    private float[]? Grey => root.Attribute("data-grey")?.Value.Split(' ').Select(Number).ToArray();

    /// <summary>Stretches the drawing over the whole bitmap.</summary>
    public SKBitmap Paint(int width, int height)
    {
        var bitmap = new SKBitmap(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear();
        canvas.Scale(width / Width, height / Height);
        Paint(canvas);
        return bitmap;
    }

    public void Paint(SKCanvas canvas)
    {
        using var svg = new SKSvg();
        svg.Settings.TypefaceProviders?.Insert(0, Fonts.Provider);
        // Without a size of its own the document is as large as its viewBox.
        if (svg.FromSvg(root.ToString(SaveOptions.DisableFormatting)) is not { } picture)
            return;
        if (Grey is not [var red, var green, var blue])
        {
            canvas.DrawPicture(picture);
            return;
        }
        // Red, green and blue all get the same weighted sum, and the last row keeps alpha: with
        // shares 0.3 0.6 0.1, pure red becomes a grey of 0.3.
        float[] shade = [red, green, blue, 0, 0];
        using var grey = SKColorFilter.CreateColorMatrix([.. shade, .. shade, .. shade, 0, 0, 0, 1, 0]);
        using var paint = new SKPaint { ColorFilter = grey };
        canvas.DrawPicture(picture, paint);
    }

    /// <summary>Puts the pieces that are used into the document, and theirs, until nothing is missing.</summary>
    private void Resolve(PieceLibrary library)
    {
        // Ids that the document has or has been given. They allow uses of its own elements, and a
        // piece whose name is here already isn't added again, which also ends circles of pieces.
        var known = root.DescendantsAndSelf().Attributes("id").Select(a => a.Value).ToHashSet();
        var defs = new XElement(PieceLibrary.Svg + "defs");
        var waiting = new Queue<XElement>([root]);
        while (waiting.TryDequeue(out XElement? part))
            foreach (XElement use in part.DescendantsAndSelf(PieceLibrary.Svg + "use").ToArray())
            {
                string name = use.Attribute("href")?.Value.TrimStart('#') ?? "";
                if (library.Find(name) is not { } piece)
                {
                    if (!known.Contains(name))
                        throw new FormatException($"nobody has drawn {name}");
                    continue;
                }
                if (known.Add(name))
                {
                    var shape = new XElement(piece.Shape);
                    shape.SetAttributeValue("id", name);
                    XElement[] helpers = [.. piece.Helpers.Select(h => new XElement(h))];
                    known.UnionWith(
                        helpers.Append(shape).SelectMany(h => h.DescendantsAndSelf()).Attributes("id").Select(a => a.Value)
                    );
                    defs.Add(helpers, shape);
                    // Queued only once they lie in defs: a shape may itself be a use, and
                    // ReplaceWith in Fit needs a parent.
                    foreach (XElement added in defs.Elements().TakeLast(helpers.Length + 1))
                        waiting.Enqueue(added);
                }
                Fit(use, piece);
            }
        root.AddFirst(defs);
    }

    /// <summary>SVG sizes only symbols by width and height; a group needs a scale, and a piece with slices is put together of nine.</summary>
    private static void Fit(XElement use, Piece piece)
    {
        // Without a width the use keeps the piece's own size, and SVG itself handles x and y.
        if (use.Attribute("width") is not { } wide)
            return;
        float x = Number(use.Attribute("x")?.Value ?? "0"),
            y = Number(use.Attribute("y")?.Value ?? "0"),
            width = Number(wide.Value);
        // A missing height keeps the proportions: a piece of 64 × 32 used with width 48 gets 24.
        float height = use.Attribute("height") is { } high ? Number(high.Value) : width * piece.Height / piece.Width;
        // The transform or the nested parts take over place and size; left here, x and y would
        // count twice.
        foreach (string name in (string[])["x", "y", "width", "height"])
            use.SetAttributeValue(name, null);
        if (piece.Border.IsEmpty || (width == piece.Width && height == piece.Height))
        {
            string place = FormattableString.Invariant(
                $"translate({x} {y}) scale({width / piece.Width} {height / piece.Height})"
            );
            // The use's own transform stays in front, so it acts on the piece after it is placed.
            // For x=8, y=8, width=48 and a piece of 64 × 64, the new part is translate(8 8)
            // scale(0.75 0.75).
            use.SetAttributeValue("transform", $"{use.Attribute("transform")?.Value} {place}".Trim());
            return;
        }
        // The group keeps the use's other attributes, such as an id or a transform. Each nested
        // svg shows one part of the piece through its viewBox, and can stretch it unevenly because
        // of preserveAspectRatio none.
        var parts = new XElement(PieceLibrary.Svg + "g", use.Attributes().Where(a => a.Name != "href"));
        foreach (var column in Parts(piece.Width, piece.Border.Left, piece.Border.Right, width))
        foreach (var row in Parts(piece.Height, piece.Border.Top, piece.Border.Bottom, height))
            parts.Add(
                new XElement(
                    PieceLibrary.Svg + "svg",
                    new XAttribute("x", Text(x + column.To)),
                    new XAttribute("y", Text(y + row.To)),
                    new XAttribute("width", Text(column.Size)),
                    new XAttribute("height", Text(row.Size)),
                    new XAttribute("viewBox", $"{Text(column.From)} {Text(row.From)} {Text(column.Length)} {Text(row.Length)}"),
                    new XAttribute("preserveAspectRatio", "none"),
                    new XElement(PieceLibrary.Svg + "use", use.Attribute("href"))
                )
            );
        use.ReplaceWith(parts);
    }

    /// <summary>Along one direction: what lies before, between and after the slices, and where it goes.</summary>
    private static IEnumerable<(float From, float Length, float To, float Size)> Parts(
        float whole,
        float before,
        float after,
        float size
    )
    {
        // For a piece 100 long with ends of 20: size 200 gives 20, 160 and 20, so only the middle
        // stretches; size 30 gives shrink 0.75, two ends of 15 and no middle. The 0.01 avoids a
        // division by zero when there are no slices this way.
        float shrink = Math.Min(1, size / Math.Max(before + after, 0.01f)); // smaller than both ends together
        if (before > 0)
            yield return (0, before, 0, before * shrink);
        if (size > before + after)
            yield return (before, whole - before - after, before, size - before - after);
        if (after > 0)
            yield return (whole - after, after, size - after * shrink, after * shrink);
    }

    private static string Text(float number) => number.ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// The invariant culture reads a dot as the decimal point on any machine; a unit, as in 48px,
    /// throws a FormatException.
    /// </summary>
    private static float Number(string text) => float.Parse(text, NumberStyles.Float, CultureInfo.InvariantCulture);
}
