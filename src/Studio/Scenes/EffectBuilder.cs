namespace Kestrin.Studio.Scenes;

/// <summary>Effects by the names that tables and animation sets use: templates of their own, or lines of the table effects.xml.</summary>
public sealed class EffectBuilder : IBuilder
{
    const string Folder = "fx",
        Table = $"{Folder}/effects.xml";

    public string Kind => "effects";
    public IReadOnlyList<string> Sources => ["Scenes", "Shapes"];

    /// <summary>All effects that there are, as "fx/hit_light".</summary>
    public static HashSet<string> Names(ContentFolder content) =>
        [
            .. OwnFiles(content).Select(file => file[..^".xml".Length]),
            .. Lines(content).Select(PathOf),
            .. Marks(content).Select(PathOf),
        ];

    static string PathOf(XElement effect) => $"{Folder}/{effect.Text("name")}";

    static IEnumerable<string> OwnFiles(ContentFolder content) => content.Files(Folder, "*.xml").Where(file => file != Table);

    static IEnumerable<XElement> Lines(ContentFolder content) => content.Has(Table) ? content.Xml(Table).Elements("effect") : [];

    static IEnumerable<XElement> Marks(ContentFolder content) => content.Has(Table) ? content.Xml(Table).Elements("mark") : [];

    public IEnumerable<BuildStep> Steps(ContentFolder content)
    {
        foreach (var file in OwnFiles(content))
            yield return new(
                file,
                [file],
                [file],
                folders => File.Copy(content.FullPath(file), folders.Out(file), overwrite: true)
            );
        foreach (var effect in Lines(content))
        {
            var use = new XElement(
                "use",
                new XAttribute("template", $"effects/{effect.Text("like")}"),
                new XAttribute("name", effect.Text("name")),
                effect.Attributes().Where(value => value.Name != "name" && value.Name != "like")
            );
            yield return BuildStep.Writing(PathOf(effect) + ".xml", new XElement("template", use).ToString());
        }
        foreach (var mark in Marks(content))
        {
            var file = PathOf(mark) + ".glb";
            yield return new(PathOf(mark), [], [file], folders => GroundMark.Write(mark, folders.Out(file)))
            {
                Key = mark.ToString(),
            };
        }
    }

    public IEnumerable<ContactSheet> Sheets => [new("effects", Studio.Sheets.EffectSheets.Draw)];

    public IEnumerable<Mistake> Check(ContentFolder content)
    {
        foreach (var effect in Lines(content))
        {
            var template = $"templates/effects/{effect.Text("like")}.xml";
            var known = content.Has(template) ? content.Xml(template).Attributes().Select(value => value.Name).ToHashSet() : null;
            if (known == null)
                yield return new(Table, ContentFolder.LineOf(effect), $"There is no {template}.");
            else
                foreach (
                    var value in effect
                        .Attributes()
                        .Where(value => value.Name != "name" && value.Name != "like" && !known.Contains(value.Name))
                )
                    yield return new(Table, ContentFolder.LineOf(effect), $"{template} has no '{value.Name}'.");
        }
    }
}
