/*
 * Turns the Part tree of DrawingReader into the indented text of a scene. Write makes one writer
 * per drawing, Scene writes the frame, and Inside goes through the parts of one widget, folding
 * bars, list cells and even rows before it writes single parts. Group and Block lead back to
 * Inside for whatever a group holds. Drawings count y downwards from the upper left, while scenes
 * count it upwards from the middle of the surrounding widget, so every position is worked out
 * against a surrounding Box. Output, depth, taken ids and the repeat count are shared state, which
 * makes the order of calls matter.
 */
using System.Text;
using Kestrin.Studio.Pictures;

namespace Kestrin.Studio.Screens;

/// <summary>
/// Writes the first version of a scene from the drawing of its screen: the same widgets with their names, places, texts and
/// colours. A person adds the controllers, and puts templates where cells repeat.
/// </summary>
public sealed class SceneWriter
{
    /// <summary>Groups that stand for what is no widget of this screen.</summary>
    private static readonly Dictionary<string, string> elsewhere = new()
    {
        ["scene"] = "the place behind it",
        ["screen"] = "the screen behind it",
        ["top-bar"] = "the top bar has a scene of its own",
    };

    /// <summary>
    /// Beginnings of piece names that a player can press; IsTouched compares against them, and
    /// Group then writes a button where it would write a sprite.
    /// </summary>
    private static readonly string[] touched = ["button-", "side-tab-", "tab-", "segment-on", "place-add", "pointer-"];

    /// <summary>What is drawn below this line stays at the lower edge of a taller window.</summary>
    private const float ActionRowTop = 600;

    private readonly ContentFolder content;
    private readonly string screen;
    private readonly PieceLibrary library;
    private readonly ScreenTexts texts;
    private readonly AtlasRow[] atlases;
    private readonly Dictionary<string, string> visuals;
    /// <summary>
    /// Ids given out in this scene. Each writer starts with none, so they are unique within one
    /// scene only.
    /// </summary>
    private readonly HashSet<string> ids = [];
    private readonly StringBuilder output = new();
    /// <summary>
    /// Nesting level for Line, at two spaces each. Whoever raises it has to lower it again before
    /// writing the closing tag.
    /// </summary>
    private int depth;

    private SceneWriter(ContentFolder content, string screen)
    {
        this.content = content;
        this.screen = screen;
        library = new(content);
        texts = new(content);
        atlases = [.. PictureList.Atlases(content)];
        // Maps the second column to the first. The heading is skipped, lines with a single field,
        // such as an empty last one, are dropped, and the first of equal keys wins.
        visuals = content
            .Text("tables/figures.csv")
            .Split('\n')
            .Skip(1)
            .Select(line => line.Split(';'))
            .Where(row => row.Length > 1)
            .DistinctBy(row => row[1])
            .ToDictionary(row => row[1], row => row[0]);
    }

    /// <summary>Makes the file of a new scene; one that is there already stays as it is.</summary>
    public static string WriteNew(ContentFolder content, string screen, string name, string? group = null)
    {
        string file = $"scenes/{name}.xml";
        // Compares bare file names across all subfolders, so a scene of that name in another
        // folder also counts as there.
        string? there = content
            .Files("scenes", "*.xml", deep: true)
            .FirstOrDefault(f => Path.GetFileName(f) == Path.GetFileName(file));
        if (there != null)
            throw new ContentException(new(there, 0, "there is such a scene already"));
        // The whole text is made before the file is touched, so a drawing that fails leaves no
        // half-written scene.
        string scene = Write(content, screen, group);
        File.WriteAllText(content.FullPath(file), scene);
        return content.FullPath(file);
    }

    /// <param name="screen">The drawing's name: "mail" for screens/mail.svg.</param>
    /// <param name="group">Only this group of it, "top-bar" for example.</param>
    public static string Write(ContentFolder content, string screen, string? group = null)
    {
        string file = $"screens/{screen}.svg";
        if (!content.Has(file))
            throw new ContentException(new(file, 0, "there is no such drawing"));
        var writer = new SceneWriter(content, screen);
        Part drawn = new DrawingReader(writer.library, content.Xml(file)).Read();
        writer.Scene(
            group is null
                ? drawn.Parts
                : [Find(drawn, group) ?? throw new ContentException(new(file, 0, $"there is no group '{group}'"))],
            group
        );
        return writer.output.ToString();
    }

    /// <summary>
    /// Depth first: a part is tested before what it holds, and the search stops at the first match
    /// in drawing order.
    /// </summary>
    private static Part? Find(Part part, string name) =>
        part.Name == name ? part : part.Parts.Select(p => Find(p, name)).FirstOrDefault(p => p is not null);

    private void Scene(List<Part> parts, string? group)
    {
        Line("""<scene layer="UI">""");
        depth++;
        Line("""<use template="screen">""");
        depth++;
        Line("""<object id="ctrl" />""");
        Box whole = new(0, 0, 1280, 720);
        // Box.Y is the middle, so this compares the upper edge: a part from 590 to 700 stays in
        // the main block, one from 600 to 700 moves. Only the outermost parts are looked at, and
        // never when a single group was asked for.
        List<Part> actionRow = group is null ? parts.FindAll(part => part.Box.Y - part.Box.Height / 2 >= ActionRowTop) : [];
        // The group's own name is passed along so that Inside writes a group like top-bar when it
        // was asked for, and does not replace it by a remark.
        Inside([.. parts.Except(actionRow)], whole, group ?? "");
        if (actionRow.Count > 0)
        {
            Line("""<use template="edge/bottom">""");
            // Block indents the content and writes the closing tag that belongs to the line above.
            Block(actionRow, whole, "", "use");
        }
        depth--;
        Line("</use>");
        depth--;
        Line("</scene>");
    }

    /// <summary>Writes what lies in a widget whose middle is that of the box.</summary>
    private void Inside(List<Part> parts, Box around, string name, bool isList = false)
    {
        // The tests go from special to general, and each tells how many parts it used up; one less
        // is added to i, as the loop adds the last. Bar has already written its widget when it
        // returns more than 0, whereas Cells and Row only count.
        for (int i = 0; i < parts.Count; i++)
        {
            Part part = parts[i];
            if (part.Kind == PartKind.Group && part.Name != name && elsewhere.TryGetValue(part.Name, out string? why))
                Line($"<!-- {part.Name}: {why} -->");
            else if (Bar(parts, i, around) is var taken && taken > 0)
                i += taken - 1;
            else if (isList && Cells(parts, i) is var cells && cells > 1)
            {
                // Only the first cell is written. The remark keeps the number of the others and
                // the step between the first two, for the person who puts in a template.
                Write(part, box => At(box, around), around, name);
                Line(
                    $"<!-- {cells - 1} more like it, {Number(parts[i + 1].Box.X - part.Box.X)} {Number(part.Box.Y - parts[i + 1].Box.Y)} apart -->"
                );
                i += cells - 1;
            }
            else if (Row(parts, i) is var count && count > 2)
            {
                // Reached with three or more equal parts; two are written one by one.
                Repeat(parts, i, count, around);
                i += count - 1;
            }
            else
                Write(part, box => At(box, around), around, name);
        }
    }

    /// <param name="at">Writes where a rectangle lies; in repeats that depends on the number.</param>
    private void Write(Part part, Func<Box, string> at, Box around, string group)
    {
        switch (part.Kind)
        {
            case PartKind.Group:
                Group(part, at, around, group);
                break;
            case PartKind.Piece:
                Line($"<sprite {Id(part.Name)}{Sprite(part)}{at(part.Box)} />");
                break;
            case PartKind.Text:
                Line($"<label {Id(part.Name)}{Label(part, at, around, group)} />");
                break;
            case PartKind.Picture:
                Line($"<texture {Id(part.Name)}{Picture(part)}size=\"{Size(part.Box)}\"{at(part.Box)} />");
                break;
            default:
                // Tiny shapes go without a remark, and so do those without size that DrawingReader
                // leaves for unknown pieces and transforms.
                if (part.Box is { Width: > 3, Height: > 3 })
                    Line($"<!-- a shape that is no piece of the kit, {Size(part.Box)}{at(part.Box)} -->");
                break;
        }
    }

    private void Group(Part group, Func<Box, string> at, Box around, string outer)
    {
        // A group without a name passes on the one around it, because texts are looked up by
        // screen and group name.
        string name = group.Name == "" ? outer : group.Name;
        if (group.Clip is { } clip)
        {
            // What it holds is placed from the middle of the visible part. The element name scroll
            // also makes Block treat the content as a list.
            Line($"<scroll {Id(group.Name)}clip=\"0 0 {Size(clip)}\"{at(clip)}>");
            Block(group.Parts, clip, name, "scroll");
            return;
        }
        if (group.Parts is [{ Kind: PartKind.Text or PartKind.Picture or PartKind.Piece } only])
        {
            // A group around a single part is dissolved: the part takes the group's name, and the
            // opacities multiply, so 0.5 within 0.5 gives 0.25.
            var named = new Part(only.Kind, only.Box)
            {
                Name = group.Name,
                Shows = only.Shows,
                Color = only.Color,
                Alpha = only.Alpha * group.Alpha,
                Serif = only.Serif,
                Bold = only.Bold,
                FontSize = only.FontSize,
                Align = only.Align,
                Effect = only.Effect,
            };
            // A lone piece that can be pressed goes on to the branch below, which makes it a
            // button; written here it would be a mere sprite.
            if (!IsTouched(only))
            {
                Write(named, at, around, name);
                return;
            }
        }
        // What lies behind everything else is the widget itself.
        if (group.Parts[0] is { Kind: PartKind.Piece } back && group.Parts.Skip(1).All(p => back.Box.Covers(p.Box, 24)))
        {
            // The back becomes the element, so size, place and the middle for all the rest come
            // from its box and not from the group's. The slack of 24 lets a dot stick out: a back
            // that ends at 100 still covers a part that ends at 124.
            List<Part> rest = group.Parts[1..];
            string place = at(back.Box);
            if (
                IsTouched(back)
                && back.Shows.StartsWith("button-", StringComparison.Ordinal)
                && !back.Shows.StartsWith("button-round", StringComparison.Ordinal)
                && rest.Count(p => p.Kind == PartKind.Text) == 1
            )
            {
                // Only a button with exactly one text fits the template, which takes that text as
                // an attribute. With none or several, the parts are written inside a plain button
                // further down.
                Part text = rest.First(p => p.Kind == PartKind.Text);
                rest.Remove(text);
                // The second word of the piece's name: button-secondary-disabled gives secondary,
                // which is not written out, and its ending adds off="true".
                string kind = back.Shows.Split('-')[1];
                string style = Style(text);
                Line(
                    $"<use template=\"kit/button\" {Id(group.Name)}{(kind == "secondary" ? "" : $"kind=\"{kind}\" ")}size=\"{Size(back.Box)}\"{place}"
                        + $" text=\"{Text(text, name)}\"{(style == "button" ? "" : $" style=\"{style}\"")}{(MathF.Abs(text.Box.X - back.Box.X) > 6 ? $" shift=\"{Number(text.Box.X - back.Box.X)}\"" : "")}"
                        + (back.Shows.EndsWith("-disabled", StringComparison.Ordinal) ? " off=\"true\"" : ""),
                    rest.Count == 0
                );
                // With nothing left, the line above has already closed the element, and Block
                // would add a second closing tag.
                if (rest.Count > 0)
                    Block(rest, back.Box, name, "use");
                return;
            }
            string element = IsTouched(back) ? "button" : "sprite";
            Line($"<{element} {Id(group.Name)}{Sprite(back)}{place}", rest.Count == 0);
            if (rest.Count > 0)
                Block(rest, back.Box, name, element);
            return;
        }
        // No part serves as the back, so a bare container holds the parts; only a widget carries
        // alpha. Id ends with a space and the position begins with one, hence the trim.
        Line(
            group.Alpha < 1
                ? $"<widget {Id(group.Name)}alpha=\"{Number(group.Alpha, 2)}\"{at(group.Box)}>"
                : $"<object {Id(group.Name)}{at(group.Box).TrimStart()}>"
        );
        Block(group.Parts, group.Box, name, group.Alpha < 1 ? "widget" : "object");
    }

    /// <summary>
    /// Expects the opening tag of the same element to be written already, at the present depth.
    /// </summary>
    private void Block(List<Part> parts, Box around, string name, string element)
    {
        depth++;
        Inside(parts, around, name, isList: element == "scroll");
        depth--;
        Line($"</{element}>");
    }

    /// <summary>A bar's back with its fill becomes one widget that has a value.</summary>
    private int Bar(List<Part> parts, int i, Box around)
    {
        // Takes a bar-back and the bar pieces right after it, up to the next bar-back, so that two
        // bars in a row stay apart.
        if (parts[i] is not { Kind: PartKind.Piece, Shows: "bar-back" } back)
            return 0;
        int count = 1;
        Part? fill = null;
        while (
            i + count < parts.Count
            && parts[i + count] is { Kind: PartKind.Piece } next
            && next.Shows.StartsWith("bar-", StringComparison.Ordinal)
            && next.Shows != "bar-back"
        )
        {
            // The last piece other than a tail counts as the fill, and its name gives the kind.
            if (next.Shows != "bar-tail")
                fill = next;
            count++;
        }
        // A fill of 100 on a back of 206 gives 100 / 200 = 0.5. The clamp keeps a fill that is
        // drawn too wide at 1.
        string value = fill is null ? "0" : Number(Math.Clamp(fill.Box.Width / (back.Box.Width - 6), 0, 1), 2);
        Line(
            $"<use template=\"kit/bar\" {(fill is null ? "" : $"kind=\"{fill.Shows["bar-".Length..]}\" ")}size=\"{Size(back.Box)}\" value=\"{value}\"{At(back.Box, around)} />"
        );
        return count;
    }

    /// <summary>How many cells of a list begin here: equal names, whatever their examples show.</summary>
    private static int Cells(List<Part> parts, int from)
    {
        // Parts without a name never form a list, so they count as 1 and are written singly.
        int count = 1;
        while (parts[from].Name != "" && from + count < parts.Count && parts[from + count].Name == parts[from].Name)
            count++;
        return count;
    }

    /// <summary>How many parts from here on are the same thing in equal steps.</summary>
    private int Row(List<Part> parts, int from)
    {
        Part first = parts[from];
        // Two more parts must follow, as a shorter run is not folded anyway; this also makes the
        // look at the next part valid.
        if (first.Kind is not (PartKind.Group or PartKind.Piece) || from + 2 >= parts.Count)
            return 1;
        // The signature ignores which icon, picture or free text a cell shows. Cells that differ
        // only there are folded into one, and the examples of the first are those that get
        // written.
        string shape = Shape(first, first.Box);
        float x = parts[from + 1].Box.X - first.Box.X,
            y = parts[from + 1].Box.Y - first.Box.Y;
        // Every part is measured from the first, so small errors of drawing do not add up. Middles
        // at 100, 220, 340 and 470 have the step 120: the fourth should be at 460, is 10 off, and
        // the count ends at 3.
        int count = 1;
        while (
            from + count < parts.Count
            && parts[from + count] is var next
            && Math.Abs(next.Box.X - first.Box.X - x * count) < 1
            && Math.Abs(next.Box.Y - first.Box.Y - y * count) < 1
            && Shape(next, next.Box) == shape
        )
            count++;
        return count;
    }

    /// <summary>What makes two cells equal: their widgets and texts of the tables, not what only serves as an example.</summary>
    private string Shape(Part part, Box from) =>
        part.Kind switch
        {
            PartKind.Group => $"{part.Name}({string.Join(' ', part.Parts.Select(p => Shape(p, part.Box)))})",
            PartKind.Text => texts.Find(screen, part.Name, part.Shows) ?? "text",
            PartKind.Picture => "picture",
            _ => library.IsIcon(part.Shows) ? "icon" : $"{part.Shows}{part.Box.Width:f0}",
        };

    private void Repeat(List<Part> parts, int from, int count, Box around)
    {
        Part first = parts[from];
        // The y step is turned round, since scenes count upwards.
        float stepX = parts[from + 1].Box.X - first.Box.X,
            stepY = first.Box.Y - parts[from + 1].Box.Y;
        // Numbers that count the cells stay right.
        foreach (var (text, next) in Texts(first).Zip(Texts(parts[from + 1])))
            if (text.Shows == "1" && next.Shows == "2")
                text.Shows = CellNumber;
        Line($"<repeat count=\"{count}\">");
        depth++;
        // A repeat inside a counted one sets -1, which makes Id leave out ids. The old value comes
        // back afterwards, so that later siblings get theirs again.
        int outer = repeated;
        repeated = outer > 0 ? -1 : count;
        // Only the cell itself moves with the number. What it holds goes through Inside and keeps
        // a fixed place from the cell's middle.
        Write(first, box => $" at=\"{Steps(box.X - around.X, stepX)} {Steps(around.Y - box.Y, stepY)}\"", around, first.Name);
        repeated = outer;
        depth--;
        Line("</repeat>");
    }

    /// <summary>
    /// Text lets this value through untouched, while braces in any other text are turned into round
    /// brackets.
    /// </summary>
    private const string CellNumber = "{i}";

    private static IEnumerable<Part> Texts(Part part) => part.Kind == PartKind.Text ? [part] : part.Parts.SelectMany(Texts);

    /// <summary>How often what is being written will be there; -1 within two repeats, where no id can tell the copies apart.</summary>
    private int repeated;

    /// <summary>
    /// The number i starts at 1, so one step is taken off the start: start -240 and step 120 give
    /// {i * 120 - 360}, which is -240 for the first cell. A step below 0.5 counts as none.
    /// </summary>
    private static string Steps(float start, float step) =>
        MathF.Abs(step) < 0.5f
            ? Number(start)
            : $"{{i * {Number(step)} {(start - step < 0 ? '-' : '+')} {Number(MathF.Abs(start - step))}}}";

    private static bool IsTouched(Part piece) =>
        piece.Kind == PartKind.Piece && touched.Any(start => piece.Shows.StartsWith(start, StringComparison.Ordinal));

    /// <summary>
    /// Reserves the id as well, so call it once for each element written; a second call gives
    /// another id. A second "slot" becomes slot2, but slotB{i} in a repeat, because slot2{i} would
    /// begin with slot21 and look like the 21st slot.
    /// </summary>
    private string Id(string name)
    {
        if (name == "")
            return "";
        if (repeated < 0)
            return "";
        string id = name;
        for (int n = 2; !Reserve(id); n++)
            id = repeated > 0 ? $"{name}{(char)('A' + n - 1)}" : $"{name}{n}";
        return repeated > 0 ? $"id=\"{id}{{i}}\" " : $"id=\"{id}\" ";
    }

    private bool Reserve(string id)
    {
        // In a repeat all the numbered ids are wanted together: "cell" three times needs cell1 to
        // cell3. If one is taken, none is reserved, and Id tries the next name.
        string[] wanted = repeated > 0 ? [.. Enumerable.Range(1, repeated).Select(i => $"{id}{i}")] : [id];
        if (wanted.Any(ids.Contains))
            return false;
        ids.UnionWith(wanted);
        return true;
    }

    private string Sprite(Part piece)
    {
        string atlas = PictureList.AtlasOf(piece.Shows, library.IsIcon(piece.Shows), atlases) ?? PictureList.KitAtlas;
        // A colour wins over alpha, and one that is not opaque carries its alpha in its last two
        // digits. Opaque white is left out.
        string color =
            piece.Color != "" && piece.Color != "FFFFFF" ? $" color=\"{ColorName(piece.Color)}\""
            : piece.Alpha < 1 ? $" alpha=\"{Number(piece.Alpha, 2)}\""
            : "";
        return $"sprite=\"{atlas["atlas/".Length..]}/{piece.Shows}\" size=\"{Size(piece.Box)}\"{color}";
    }

    private string Picture(Part picture)
    {
        // Takes links of the form kind:key. Any other link, or a key that is not in the table,
        // leaves the texture without a picture but with its size and place.
        string[] link = picture.Shows.Split(':');
        return link.Length == 2 && visuals.TryGetValue(link[1], out string? visual)
            ? $"picture=\"textures/{(link[0] == "figure" ? "figures" : "portraits")}/unit_{visual}\" "
            : "";
    }

    private string Label(Part text, Func<Box, string> at, Box around, string group)
    {
        // Drawn from the left, but meant to be centred: on a button's face, below an icon.
        bool centred = text.Align == 0 || (text.Align < 0 && MathF.Abs(text.Box.X - around.X) < 1.5f && around.Width < 300);
        // Other languages need a third more room.
        float room = MathF.Ceiling(text.Box.Width * 1.33f / 4) * 4 + 4;
        // A centred text of width 90 would like a room of 124; in a widget of 110 it gets 102. It
        // never gets less than its own width and 4, even where that goes beyond the margin of 8.
        if (centred && text.Box.Width < around.Width)
            room = Math.Max(text.Box.Width + 4, Math.Min(room, around.Width - 8));
        // The point lies on the side that the pivot names, so the additional room grows away from
        // the drawn edge.
        float x =
            centred ? text.Box.X
            : text.Align > 0 ? text.Box.Right
            : text.Box.Left;
        string style = Style(text),
            pivot = centred ? ""
            : text.Align > 0 ? " pivot=\"Right\""
            : " pivot=\"Left\"";
        string size = Math.Abs(text.FontSize - StyleSize(style)) < 1 ? "" : $" fontSize=\"{Number(text.FontSize)}\"";
        // An effect without a leading space is only the mark of an outline that found no text
        // above it, and is not written.
        return $"text=\"{Text(text, group)}\" style=\"{style}\"{size} color=\"{ColorName(text.Color)}\"{(text.Effect.StartsWith(' ') ? text.Effect : "")} size=\"{Number(room)} {Number(text.Box.Height)}\"{pivot}{at(new(x, text.Box.Y, 0, 0))}";
    }

    private string Text(Part text, string group)
    {
        if (text.Shows == CellNumber)
            return CellNumber;
        // Find may give several keys joined by a slash, and the first is used. A leading @ marks a
        // key, so a drawn text that starts with one gets a second.
        string value =
            texts.Find(screen, group, text.Shows) is { } keys ? "@" + keys.Split('/')[0]
            : text.Shows.StartsWith('@') ? "@" + text.Shows
            : text.Shows;
        // The ampersand has to go first, or those of the other entities would be escaped again.
        return value.Replace("&", "&amp;").Replace("<", "&lt;").Replace("\"", "&quot;").Replace('{', '(').Replace('}', ')');
    }

    /// <summary>
    /// The exact colour of the drawing is not kept; the scene gets the name of the nearest one in
    /// the palette.
    /// </summary>
    internal static string ColorName(string hex) => Engine.Palette.Nearest(Engine.Color.Hex(hex));

    /// <summary>
    /// The first match counts, so within each kind the sizes must fall: serif at 30 is a title,
    /// serif at 22 a button.
    /// </summary>
    private static string Style(Part text) =>
        text switch
        {
            { Serif: true, FontSize: > 36 } => "huge",
            { Serif: true, FontSize: > 25 } => "title",
            { Serif: true } => "button",
            { Bold: true, FontSize: > 16.5f } => "label",
            { Bold: true } => "small",
            { FontSize: > 16.5f } => "text",
            _ => "note",
        };

    /// <summary>
    /// Label leaves out fontSize when the drawn size is less than 1 from these numbers, so they
    /// have to follow any change of the styles. Both "small" and "note" fall to the last line.
    /// </summary>
    private static float StyleSize(string style) =>
        style switch
        {
            "huge" => 46,
            "title" => 28,
            "button" => 22,
            "label" or "text" => 18,
            _ => 15,
        };

    /// <summary>
    /// A middle at 700, 300 in a box around 640, 360 gives at="60 60". The attribute is left out
    /// when both round to 0.
    /// </summary>
    private static string At(Box box, Box around)
    {
        string x = Number(box.X - around.X),
            y = Number(around.Y - box.Y);
        return x == "0" && y == "0" ? "" : $" at=\"{x} {y}\"";
    }

    private static string Size(Box box) => $"{Number(box.Width)} {Number(box.Height)}";

    /// <summary>
    /// Halves go away from zero, so 2.5 becomes 3 and -2.5 becomes -3. A small negative such as
    /// -0.3 would print as -0, which At would not recognise as zero.
    /// </summary>
    private static string Number(float value, int digits = 0)
    {
        string text = MathF
            .Round(value, digits, MidpointRounding.AwayFromZero)
            .ToString(System.Globalization.CultureInfo.InvariantCulture);
        return text == "-0" ? "0" : text;
    }

    private void Line(string text) => output.Append(' ', depth * 2).Append(text).Append('\n');

    /// <summary>The start of an element that closes at once when it is empty.</summary>
    private void Line(string start, bool isEmpty) => Line(start + (isEmpty ? " />" : ">"));
}
