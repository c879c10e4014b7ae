/*
 * Finds drawn pieces by name in the content's SVG files and hands each out as a group that can
 * stand beside others in one document. The constructor only notes which file draws which name;
 * Find parses that whole file on first use and keeps its pieces for as long as the library lives.
 * ReadIcon and ReadKit build the pieces, and both let Prefix make the ids distinct. UsedBy works
 * on the raw text instead and follows references from one kit file to the next.
 */
using System.Collections.Concurrent;
using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml.Linq;
using Kestrin.Engine;

namespace Kestrin.Studio.Pictures;

/// <summary>
/// All icons (a file each, named like the icon) and pieces of the kit (groups with a data-size). Files are read when a
/// piece of theirs is first asked for.
/// </summary>
public sealed partial class PieceLibrary
{
    public const string Icons = "icons",
        Kit = "kit";
    public static readonly XNamespace Svg = "http://www.w3.org/2000/svg";

    private readonly ContentFolder content;
    /// <summary>
    /// From a piece's name to its file; many kit pieces may share one. Filled in the constructor
    /// and only read afterwards.
    /// </summary>
    private readonly Dictionary<string, string> files = [];
    /// <summary>
    /// By file, not by piece. Lazy makes threads that ask at the same time share one parse; a
    /// failure is kept too and thrown again at the next call.
    /// </summary>
    private readonly ConcurrentDictionary<string, Lazy<Dictionary<string, Piece>>> read = [];

    /// <summary>
    /// Icons go in first, so a kit group is refused whether an icon or another group already has
    /// its name.
    /// </summary>
    public PieceLibrary(ContentFolder content)
    {
        this.content = content;
        foreach (string file in content.Files(Icons, "*.svg"))
            files[Path.GetFileNameWithoutExtension(file)] = file;
        foreach (string file in content.Files(Kit, "*.svg"))
        foreach (Match piece in KitPiece().Matches(content.Text(file)))
            if (!files.TryAdd(piece.Groups[1].Value, file))
                throw new ContentException(
                    new(file, 0, $"{piece.Groups[1].Value} is drawn in {files[piece.Groups[1].Value]} too")
                );
    }

    /// <summary>In a fixed order.</summary>
    public IEnumerable<string> Names => files.Keys.Order(StringComparer.Ordinal);

    /// <summary>The file that draws a piece, or null when nobody has drawn it.</summary>
    public string? FileOf(string name) => files.GetValueOrDefault(name);

    /// <summary>
    /// The folder decides; an unknown name is no icon.
    /// </summary>
    public bool IsIcon(string name) => FileOf(name)?.StartsWith(Icons + "/", StringComparison.Ordinal) == true;

    public Piece? Find(string name) =>
        FileOf(name) is { } file
            ? read.GetOrAdd(
                file,
                f => new(() => f.StartsWith(Icons + "/", StringComparison.Ordinal) ? ReadIcon(f) : ReadKit(f))
            ).Value[name]
            : null;

    /// <summary>All names to which an SVG text refers, its own shapes included.</summary>
    public static IEnumerable<string> References(string svg) =>
        Reference().Matches(svg).Select(use => use.Groups[1].Value).Distinct();

    /// <summary>Pieces that an SVG text refers to, also by way of other pieces; names of shapes in the text itself are left out.</summary>
    public IEnumerable<string> UsedBy(string svg)
    {
        // A kit file's text is pushed only when a name is new, so pieces that refer to each other
        // don't loop. The whole file is searched, so references from its other pieces count as
        // well. Icons are listed but not followed.
        var found = new HashSet<string>();
        var texts = new Stack<string>([svg]);
        while (texts.TryPop(out string? text))
            foreach (string name in References(text))
            {
                if (files.ContainsKey(name) && found.Add(name) && !IsIcon(name))
                    texts.Push(content.Text(files[name]));
            }
        return found;
    }

    private Dictionary<string, Piece> ReadIcon(string file)
    {
        XElement root = content.Xml(file);
        string name = Path.GetFileNameWithoutExtension(file);
        // The elements still have a parent, so XElement copies them and the root stays as it was.
        // Attributes of the root itself don't come along.
        var shape = new XElement(Svg + "g", root.Elements());
        Prefix([shape], name);
        string[] box = (root.Attribute("viewBox")?.Value ?? "").Split(' ');
        if (box.Length != 4)
            throw new ContentException(new(file, ContentFolder.LineOf(root), "an icon needs a viewBox"));
        return new() { [name] = new(name, Number(box[2]), Number(box[3]), default, shape, [], file, 1) };
    }

    private Dictionary<string, Piece> ReadKit(string file)
    {
        // Only direct children of defs are seen, so a group that KitPiece finds must lie there, or
        // Find fails on its name.
        XElement[] shapes = [.. content.Xml(file).Elements(Svg + "defs").Elements()];
        var helpers = shapes
            .Where(s => s.Attribute("data-size") is null && s.Attribute("id") is not null)
            .ToDictionary(s => s.Attribute("id")!.Value);
        var pieces = new Dictionary<string, Piece>();
        foreach (XElement shape in shapes.Where(s => s.Attribute("data-size") is not null))
        {
            string name = shape.Attribute("id")!.Value;
            int line = ContentFolder.LineOf(shape);
            float[] size = Numbers(shape, "data-size", 2),
                slice = Numbers(shape, "data-slice", 4);
            var border = slice.Length == 4 ? new SpriteBorder(slice[0], slice[1], slice[2], slice[3]) : default;
            // Slices that just meet are refused too: 12 at the left and 12 at the right of a width
            // of 24.
            if (border.Left + border.Right >= size[0] || border.Top + border.Bottom >= size[1])
                throw new ContentException(new(file, line, $"{name}: its slices leave nothing to stretch"));
            // Copies, for two pieces may lean on the same helper, and each gets ids of its own.
            XElement own = new(shape);
            // Helpers must be gathered before Prefix runs, for they are looked up by their old
            // ids.
            XElement[] used = [.. Closure(own, helpers).Select(h => new XElement(h))];
            own.SetAttributeValue("id", null);
            // Shape and helpers go in together: Prefix changes only references to ids it finds
            // among the shapes it is given.
            Prefix([own, .. used], name);
            pieces[name] = new(name, size[0], size[1], border, own, used, file, line);

            float[] Numbers(XElement element, string attribute, int count)
            {
                string? text = element.Attribute(attribute)?.Value;
                if (text is null)
                    return [];
                float[] numbers = [.. text.Split(' ').Select(Number)];
                return numbers.Length == count
                    ? numbers
                    : throw new ContentException(new(file, line, $"{name}: {attribute} needs {count} numbers"));
            }
        }
        return pieces;
    }

    /// <summary>
    /// The list grows while it is walked, with -1 for the shape itself. If the shape refers to
    /// "shade" and that to "stops", step -1 adds the first, step 0 the second, and step 1 finds
    /// nothing more. Contains ends circles.
    /// </summary>
    private static List<XElement> Closure(XElement shape, Dictionary<string, XElement> helpers)
    {
        var found = new List<XElement>();
        for (int next = -1; next < found.Count; next++)
            foreach (string name in ReferencesIn(next < 0 ? shape : found[next]))
                if (helpers.TryGetValue(name, out XElement? helper) && !found.Contains(helper))
                    found.Add(helper);
        return found;
    }

    private static IEnumerable<string> ReferencesIn(XElement shape) =>
        shape
            .DescendantsAndSelf()
            .Attributes()
            .SelectMany(a => AttributeReference().Matches(a.Value).Select(m => m.Groups[1].Value));

    /// <summary>Ids hold within one file; in a picture of many pieces each needs names of its own.</summary>
    private static void Prefix(XElement[] shapes, string name)
    {
        // The ids are collected before any is changed. For the piece "button", id "shade" becomes
        // "button--shade" and "url(#shade)" becomes "url(#button--shade)". A colour such as
        // "#1E2A3C" matches the pattern too, but stays because it is no id here; so does a
        // reference to another piece.
        var all = shapes.SelectMany(s => s.DescendantsAndSelf()).ToArray();
        var ids = all.Attributes("id").Select(a => a.Value).ToHashSet();
        foreach (XAttribute attribute in all.Attributes())
            attribute.Value =
                attribute.Name == "id"
                    ? $"{name}--{attribute.Value}"
                    : AttributeReference()
                        .Replace(
                            attribute.Value,
                            m => ids.Contains(m.Groups[1].Value) ? m.Value.Replace("#", $"#{name}--") : m.Value
                        );
    }

    /// <summary>
    /// A point is the decimal sign whatever the machine's language. Two spaces in a row in a list
    /// give an empty text, which throws.
    /// </summary>
    private static float Number(string text) => float.Parse(text, NumberStyles.Float, CultureInfo.InvariantCulture);

    /// <summary>
    /// The id must come first and data-size right after it, one space apart, or the group isn't
    /// listed.
    /// </summary>
    [GeneratedRegex("""<g id="([^"]+)" data-size=""")]
    private static partial Regex KitPiece();

    [GeneratedRegex("""href="#([^"]+)""")]
    private static partial Regex Reference();

    /// <summary>
    /// Matches "#id" at the start of a value or after "url(", which stays outside the match.
    /// </summary>
    [GeneratedRegex("""(?<=^|url\()#([^)]+)""")]
    private static partial Regex AttributeReference();
}
