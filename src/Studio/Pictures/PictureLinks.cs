using System.Collections.Concurrent;
using System.Text.RegularExpressions;
using System.Xml.Linq;
using SkiaSharp;

namespace Kestrin.Studio.Pictures;

/// <summary>
/// Figures and places in drawings: an image whose href is "figure:linnet", "bust:linnet", "face:linnet" or
/// "place:fern-gate/Day/linnet/rook" (who stands there is left out for a view along the road).
/// </summary>
static partial class PictureLinks
{
    private const string Pose = "Idle";

    /// <summary>Pixels of ink around a figure, for one widget unit.</summary>
    private const float Ink = 1.8f;

    private static readonly ConcurrentDictionary<string, WeakReference<PlaceModel>> places = new();

    /// <summary>The built files that a drawing's images are made from.</summary>
    public static IEnumerable<string> Needs(string svg) =>
        Link()
            .Matches(svg)
            .SelectMany(link =>
            {
                string[] names = link.Groups[2].Value.Split('/');
                return link.Groups[1].Value == "place"
                    ? [$"places/{names[0]}.glb", $"places/{names[0]}.xml", .. names[2..].Select(Model)]
                    : names[..1].Select(Model);
            })
            .Distinct();

    /// <summary>Paints the pictures and puts them into the document.</summary>
    public static void Embed(XElement svg, string output)
    {
        foreach (XElement image in svg.Descendants(PieceLibrary.Svg + "image"))
            if (image.Attribute("href") is { } href && Link().Match($"href=\"{href.Value}\"") is { Success: true } link)
            {
                int width = (int)(Atlas.Scale * (float)image.Attribute("width")!),
                    height = (int)(Atlas.Scale * (float)image.Attribute("height")!);
                using SKBitmap picture = Paint(link.Groups[1].Value, link.Groups[2].Value.Split('/'), output, width, height);
                // Uncompressed as far as may be: the picture is read again at once.
                using SKPixmap pixmap = picture.PeekPixels();
                using SKData? png = pixmap.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.None, 1));
                href.Value = "data:image/png;base64," + Convert.ToBase64String(png!.AsSpan());
            }
    }

    private static SKBitmap Paint(string kind, string[] names, string output, int width, int height)
    {
        if (kind == "place")
        {
            PlaceModel place = Place(output, names[0]);
            return PlacePainter.Paint(place, names[1], [.. names[2..].Select(name => Figure(output, name))], width, height);
        }
        PosedFigure figure = Figure(output, names[0]);
        FigureView view = kind switch
        {
            "bust" => FigureView.Bust(figure, width, height),
            "face" => FigureView.Face(figure, width, height),
            _ => FigureView.Whole(figure, width, height),
        };
        return FigurePainter.Paint(figure, view, width, height, Ink * Atlas.Scale);
    }

    /// <summary>Many pictures show the same place: it is read once for those that are painted at the same time.</summary>
    private static PlaceModel Place(string output, string name)
    {
        string file = Path.Combine(output, $"places/{name}");
        string key = $"{file} {File.GetLastWriteTimeUtc(file + ".glb").Ticks}";
        if (places.TryGetValue(key, out var known) && known.TryGetTarget(out PlaceModel? place))
            return place;
        place = new PlaceModel(file + ".glb", file + ".xml");
        places[key] = new(place);
        return place;
    }

    private static PosedFigure Figure(string output, string name) => new(Path.Combine(output, Model(name)), Pose, 0);

    private static string Model(string name) => $"figures/{name}.glb";

    [GeneratedRegex("""href="(figure|bust|face|place):([^"]+)""")]
    private static partial Regex Link();
}
