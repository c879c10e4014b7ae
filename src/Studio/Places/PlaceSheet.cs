/*
 * Turns a built Place into the XML that stands beside its model. Write puts the elements together,
 * with Light for the times of day and Block for the blockers; small helpers turn colours, numbers
 * and points into attribute text. The positions come in with x to the left, so Point and Flat
 * negate it on the way out, and any new position must pass through them too.
 */
using System.Globalization;

namespace Kestrin.Studio.Places;

/// <summary>
/// Writes what the game must know of a place beside its look: where one can walk, what stands in the way, marks, lamps, and
/// the light of each time of day. In the game's axes: x to the right of who walks along the road, z ahead.
/// </summary>
static class PlaceSheet
{
    static readonly string[] Times = ["Day", "Dusk", "Night"];

    /// <summary>
    /// Drift elements name nodes of the model, so their numbering must stay that of PlaceWriter.
    /// The index is taken before flats without a turn are dropped: if only the second of two flats
    /// turns, its node is still "Flat 2". Marks are in road coordinates and need World first, while
    /// lamps and blockers go straight to Point and Flat.
    /// </summary>
    public static XElement Write(Place place, XElement text, string realm) =>
        new(
            "place",
            new XAttribute("name", place.Name),
            new XAttribute("title", place.Title),
            new XAttribute("realm", realm),
            new XAttribute("model", PlaceBuilder.Model(place.Name)),
            Scenes(text).Select(s => new XElement("scene", new XAttribute("id", s.Id), new XAttribute("time", s.Time))),
            Times.Select(place.Time).Select(Light),
            new XElement("walk", new XAttribute("p", Rows(place.Walk.Strip.Select(s => Flat(s.Left) + " " + Flat(s.Right))))),
            place.Walk.Blockers.Select(Block),
            place.Points.Select(mark => new XElement(
                "mark",
                new XAttribute("name", mark.Key),
                new XAttribute("at", Rows(mark.Value.Select(p => Point(place.Road.World(p.X, p.Y)))))
            )),
            place.Lamps.Select(lamp => new XElement("lamp", new XAttribute("at", Point(lamp.At)), Number("r", lamp.Radius))),
            place
                .Flats.Select((flat, i) => (flat.Turn, Node: $"Flat {i + 1}"))
                .Where(flat => flat.Turn != 0)
                .Select(flat => new XElement("drift", new XAttribute("node", flat.Node), Number("turn", flat.Turn)))
        );

    /// <summary>The scenes of the tables that play here, from words like Day:10011 or Day:100000:versus.</summary>
    public static IEnumerable<(string Time, string Id, string Kind)> Scenes(XElement text) =>
        text.Words("scene")
            .Select(word => word.Split(':'))
            .Select(parts => (parts[0], parts[1], parts.ElementAtOrDefault(2) ?? ""));

    static XElement Light(TimeOfDay time) =>
        new(
            "time",
            new XAttribute("name", time.Name),
            Color("sun", time.Sun),
            Color("shade", time.Shade),
            Color("rim", time.Rim),
            Color("haze", time.Haze),
            Number("near", time.Near),
            Number("far", time.Far),
            Number("thick", time.Thick),
            Color("sky", time.Sky),
            Color("disc", time.Disc),
            Number("discright", time.DiscAt.X),
            Number("discup", time.DiscAt.Y),
            Color("lamp", time.Lamp),
            Number("glow", time.Glow)
        );

    /// <summary>
    /// A round blocker gets a radius and no yaw; a box gets full sizes, twice its halves. Yaw
    /// changes sign because mirroring x reverses the sense of a turn.
    /// </summary>
    static XElement Block(Blocker blocker)
    {
        var size = blocker.Size;
        var result = new XElement("block", new XAttribute("name", blocker.Name), new XAttribute("at", Flat(blocker.Middle)));
        if (size.Round)
            result.Add(Number("r", size.HalfWidth));
        else
            result.Add(
                new XAttribute("size", $"{Text(size.HalfWidth * 2)} {Text(size.HalfDepth * 2)}"),
                Number("yaw", -blocker.Yaw * Angles.ToDegrees)
            );
        return result;
    }

    static XAttribute Color(string name, Vector3 color)
    {
        // Adding a half makes the cast to int round: .5 gives 127.5 + .5 = 128, written 80.
        // Channels must lie in 0 to 1 to fit two hex digits each.
        var bytes = color * 255 + new Vector3(.5f);
        return new(name, $"#{(int)bytes.X:X2}{(int)bytes.Y:X2}{(int)bytes.Z:X2}");
    }

    static XAttribute Number(string name, float value) => new(name, Text(value));

    /// <summary>
    /// Adding 0 turns the negative zero that -p.X yields at x = 0 into plain 0, so that no "-0" is
    /// written for it. At most three decimals stay: 1.23456 becomes 1.235.
    /// </summary>
    static string Text(float value) => (value + 0f).ToString("0.###", CultureInfo.InvariantCulture);

    static string Rows(IEnumerable<string> rows) => string.Join("; ", rows);

    /// <summary>glTF counts x to the left.</summary>
    static string Point(Vector3 p) => $"{Text(-p.X)} {Text(p.Y)} {Text(p.Z)}";

    static string Flat(Vector2 p) => $"{Text(-p.X)} {Text(p.Y)}";
}
