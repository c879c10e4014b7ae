/*
 * Gathers effects from three sources: XML files of their own, effect lines of the table, and its
 * mark and streak lines, which become models. Steps copies the first, writes a template for each
 * of the second and a GLB for each of the third, while Names lists all three by path without
 * extension. Both get the effect lines from Lines, which has already spread those with a star over
 * the elements; Check looks at them as written.
 */
namespace Kestrin.Studio.Scenes;

/// <summary>Effects by the names that tables and animation sets use: templates of their own, or lines of the table effects.xml.</summary>
public sealed class EffectBuilder : IBuilder
{
    const string Folder = "fx",
        Table = $"{Folder}/effects.xml",
        Cast = "cast_";

    public string Kind => "effects";
    public IReadOnlyList<string> Sources => ["Scenes", "Shapes"];

    /// <summary>All effects that there are, as "fx/hit_light".</summary>
    public static HashSet<string> Names(ContentFolder content) =>
        [
            .. OwnFiles(content).Select(file => file[..^".xml".Length]),
            .. Lines(content).Select(PathOf),
            .. Models(content).Select(PathOf),
        ];

    static string PathOf(XElement effect) => $"{Folder}/{effect.Text("name")}";

    /// <summary>
    /// The table lies in the same folder but is no effect itself, so it must not be copied or named
    /// as one.
    /// </summary>
    static IEnumerable<string> OwnFiles(ContentFolder content) => content.Files(Folder, "*.xml").Where(file => file != Table);

    /// <summary>
    /// Content without the table has no lines, which is no mistake.
    /// </summary>
    static IEnumerable<XElement> Written(ContentFolder content) =>
        content.Has(Table) ? content.Xml(Table).Elements("effect") : [];

    /// <summary>A line with a star in its name stands for one effect of each element, and those are the lines "cast_…".</summary>
    static IEnumerable<XElement> Lines(ContentFolder content)
    {
        XElement[] lines = [.. Written(content)];
        XElement[] casts = [.. lines.Where(line => line.Text("name").StartsWith(Cast, StringComparison.Ordinal))];
        // With lines cast_fire and cast_ice, hit_* gives hit_fire and hit_ice. In the first, a
        // tint of just a star takes the tint of cast_fire, and a value glow_* becomes glow_fire.
        // The cast lines themselves stay in the result; without any of them, a line with a star
        // gives no effect.
        return lines.SelectMany(line => line.Text("name").Contains('*') ? casts.Select(cast => ForCast(line, cast)) : [line]);
    }

    /// <summary>A value that is only a star is the cast's; within a value the star is the cast's element.</summary>
    static XElement ForCast(XElement line, XElement cast) =>
        new(
            line.Name,
            line.Attributes()
                .Select(value => new XAttribute(
                    value.Name,
                    value.Value == "*"
                        ? cast.Text(value.Name.LocalName)
                        : value.Value.Replace("*", cast.Text("name")[Cast.Length..])
                ))
        );

    static IEnumerable<XElement> Models(ContentFolder content) =>
        content.Has(Table) ? content.Xml(Table).Elements().Where(line => line.Name.LocalName is "mark" or "streak") : [];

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
            // The written file holds a single use of the template that "like" names. The remaining
            // attributes are handed on to it, while "like" is dropped because it has become the
            // path.
            var use = new XElement(
                "use",
                new XAttribute("template", $"effects/{effect.Text("like")}"),
                new XAttribute("name", effect.Text("name")),
                effect.Attributes().Where(value => value.Name != "name" && value.Name != "like")
            );
            yield return BuildStep.Writing(PathOf(effect) + ".xml", new XElement("template", use).ToString());
        }
        foreach (var mark in Models(content))
        {
            var file = PathOf(mark) + ".glb";
            // Models lets only mark and streak through, so whatever is not a streak here is a
            // mark. A third kind would need its own case.
            Action<XElement, string> write = mark.Name == "streak" ? Streak.Write : GroundMark.Write;
            // The key is the line's own text, so any edit to the line changes it.
            yield return new(PathOf(mark), [], [file], folders => write(mark, folders.Out(file))) { Key = mark.ToString() };
        }
    }

    public IEnumerable<ContactSheet> Sheets => [new("effects", Studio.Sheets.EffectSheets.Draw)];

    public IEnumerable<Mistake> Check(ContentFolder content)
    {
        // Taken before stars are filled in, so a mistake in a line with a star is reported once
        // and not again for each element.
        foreach (var effect in Written(content))
        {
            var template = $"templates/effects/{effect.Text("like")}.xml";
            // The attributes on the template's root are the ones an effect may set, and null means
            // that there is no such template. If an effect sets tint and the root has no tint,
            // that is a mistake.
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
