using System.Globalization;
using Kestrin.Studio.Places;

namespace Kestrin.Studio.Zones;

/// <summary>A place as battles see it: its scenes and its marks. Quick to make, because it builds nothing of the place.</summary>
sealed class Ground
{
    readonly XElement points;
    readonly Road road;

    public XElement Text { get; }
    public string Name => Text.Text("name");

    Ground(PlaceBook book, XElement text)
    {
        var elements = book.Elements(text);
        Text = text;
        points = elements.Last(e => e.Name == "points");
        road = new Road(elements.Last(e => e.Name == "road"));
    }

    /// <summary>All places where heroes walk; the others are only looked at.</summary>
    public static Ground[] All(ContentFolder content)
    {
        if (!content.Has(PlaceBook.PlaceFile))
            return [];
        var book = new PlaceBook(content);
        return [.. book.Places.Select(text => new Ground(book, text)).Where(ground => ground.Has("start"))];
    }

    /// <summary>How the stage table calls the scene with this id.</summary>
    public static string SceneName(string id) => $"stage_{id}";

    public bool Has(string mark) => points.Attribute(mark) != null;

    /// <summary>The spots of a mark: x from the middle of the road, y along it.</summary>
    public Vector2[] Marks(string mark) =>
        Has(mark)
            ? [.. Xml.Rows(points.Text(mark)).Select(row => new Vector2(row[0], row[1]))]
            : throw new ContentException(PlaceBook.MistakeIn(Text, $"its battles need the point '{mark}'"));

    public Vector2 Mark(string mark) => Marks(mark)[0];

    /// <summary>A spot of the road as scene files write it, in the game's axes.</summary>
    public string At(Vector2 spot) => Numbers(spot.X + road.Middle(spot.Y), 0, spot.Y);

    public static string Numbers(params float[] values) =>
        string.Join(' ', values.Select(value => (value + 0f).ToString("0.##", CultureInfo.InvariantCulture)));
}
