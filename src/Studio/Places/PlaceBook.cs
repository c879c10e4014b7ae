namespace Kestrin.Studio.Places;

/// <summary>All texts: props, kits and places.</summary>
sealed class PlaceBook
{
    public const string PropFile = "places/props.xml",
        PlaceFile = "places/places.xml";

    readonly XElement root;

    public Dictionary<string, XElement> Props { get; } = [];
    public XElement[] Places { get; }

    public PlaceBook(ContentFolder content)
    {
        foreach (var prop in content.Xml(PropFile).Elements("prop"))
            if (!Props.TryAdd(prop.Text("name"), prop))
                throw new ContentException(
                    new(PropFile, ContentFolder.LineOf(prop), $"There are two props '{prop.Text("name")}'.")
                );
        root = content.Xml(PlaceFile);
        Places = [.. root.Elements("place")];
    }

    public Place Build(XElement place)
    {
        try
        {
            return new Place(place, Elements(place), Props);
        }
        catch (FormatException e)
        {
            throw new ContentException(MistakeIn(place, e.Message), e);
        }
    }

    public static Mistake MistakeIn(XElement place, string reason) =>
        new(PlaceFile, ContentFolder.LineOf(place), $"{place.Text("name")}: {reason}");

    /// <summary>The realm whose kit the place uses.</summary>
    public string Realm(XElement place) => Kit(place)?.Text("realm") ?? "";

    XElement? Kit(XElement place) => root.Elements("kit").FirstOrDefault(kit => kit.Text("name") == place.Text("kit"));

    /// <summary>
    /// What all places share, then the kit, then the place itself. An element with an id takes the position
    /// of the earlier one with that id; without further attributes it only removes it.
    /// </summary>
    public XElement[] Elements(XElement place)
    {
        var result = new List<XElement>();
        foreach (var e in root.Elements("common").Elements().Concat(Kit(place)?.Elements() ?? []).Concat(place.Elements()))
        {
            var old = e.Attribute("id") is { } id ? result.FindIndex(r => r.Text("id") == id.Value) : -1;
            if (old < 0)
                result.Add(e);
            else if (e.Attributes().Count() > 1)
                result[old] = e;
            else
                result.RemoveAt(old);
        }
        return [.. result];
    }
}
