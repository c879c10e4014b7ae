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

    public static Drawing Of(Piece piece, PieceLibrary library) => new(new XElement(PieceLibrary.Svg + "svg",
        new XAttribute("viewBox", FormattableString.Invariant($"0 0 {piece.Width} {piece.Height}")),
        new XElement(PieceLibrary.Svg + "use", new XAttribute("href", "#" + piece.Name))), library);

    public float Width { get; }
    public float Height { get; }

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
        if (svg.FromSvg(root.ToString(SaveOptions.DisableFormatting)) is { } picture)
            canvas.DrawPicture(picture);
    }

    /// <summary>Puts the pieces that are used into the document, and theirs, until nothing is missing.</summary>
    private void Resolve(PieceLibrary library)
    {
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
                    known.UnionWith(helpers.Append(shape).SelectMany(h => h.DescendantsAndSelf()).Attributes("id").Select(a => a.Value));
                    defs.Add(helpers, shape);
                    foreach (XElement added in defs.Elements().TakeLast(helpers.Length + 1))
                        waiting.Enqueue(added);
                }
                Fit(use, piece);
            }
        root.AddFirst(defs);
    }

    /// <summary>SVG sizes only symbols by width and height; a group needs a scale.</summary>
    private static void Fit(XElement use, Piece piece)
    {
        if (use.Attribute("width") is not { } width)
            return;
        float scaleX = Number(width.Value) / piece.Width;
        float scaleY = use.Attribute("height") is { } height ? Number(height.Value) / piece.Height : scaleX;
        string place = FormattableString.Invariant(
            $"translate({Number(use.Attribute("x")?.Value ?? "0")} {Number(use.Attribute("y")?.Value ?? "0")}) scale({scaleX} {scaleY})");
        foreach (string name in (string[])["x", "y", "width", "height"])
            use.SetAttributeValue(name, null);
        use.SetAttributeValue("transform", $"{use.Attribute("transform")?.Value} {place}".Trim());
    }

    private static float Number(string text) => float.Parse(text, NumberStyles.Float, CultureInfo.InvariantCulture);
}
