/*
 * Makes props from XML texts and keeps each built variant for reuse. Get returns a kept variant or
 * calls Build, which fills in the template, walks its elements with Place, and gathers the shapes
 * in one Surface and the lights in one list. Place calls itself for groups, halves and nested
 * props, handing down matrix and line factor, and leaves other elements to Shape. Mistakes in the
 * texts travel as FormatException, and Get puts the prop's name before those from Build.
 */
namespace Kestrin.Studio.Places;

/// <summary>A lamp inside a prop: by Dusk and Night it glows and lays a pool of light on the ground.</summary>
public readonly record struct Lamp(Vector3 At, float Radius);

/// <summary>What a prop takes up on the ground: half width and half depth, or a circle when both are equal.</summary>
public readonly record struct Footprint(float HalfWidth, float HalfDepth, bool Round);

public sealed record Prop(string Name, Surface Surface, List<Lamp> Lamps, Footprint? Footprint)
{
    /// <summary>
    /// Taken once when the record is made, so the surface must be full by then. Max would throw on
    /// an empty list, hence the 0.
    /// </summary>
    public float Height { get; } = Surface.Corners.Count == 0 ? 0 : Surface.Corners.Max(c => c.Position.Y);
}

/// <summary>Builds props from their texts. Every set of colours is built once and then placed many times.</summary>
sealed class PropLibrary(IReadOnlyDictionary<string, XElement> texts, Palette palette)
{
    readonly Dictionary<string, Prop> built = [];

    /// <summary>"use" may overrule the attributes of the prop, which its shapes read as $name.</summary>
    public Prop Get(XElement use)
    {
        var text = Find(use);
        var name = text.Text("name");
        // Holds the values in force for the prop's own attributes: a prop with name tree and leaf
        // green, used with leaf blue, gives tree|tree|blue. An attribute of the use that the prop
        // lacks does not make a new variant.
        var key = name + string.Concat(text.Attributes().Select(a => "|" + use.Text(a.Name.LocalName, a.Value)));
        if (built.TryGetValue(key, out var prop))
            return prop;
        try
        {
            return built[key] = Build(name, text, use);
        }
        catch (FormatException e)
        {
            throw new FormatException($"prop '{name}': {e.Message}", e);
        }
    }

    XElement Find(XElement use) =>
        texts.TryGetValue(use.Text("prop"), out var text)
            ? text
            : throw new FormatException($"There is no prop '{use.Text("prop")}'.");

    Prop Build(string name, XElement text, XElement use)
    {
        var surface = new Surface();
        var lamps = new List<Lamp>();
        foreach (var child in Template.Fill(text, use).Elements())
            Place(child, Matrix4x4.Identity, 1, surface, lamps);
        // Must follow the last shape, as Surface.Add gives each corner an openness of 1 without
        // looking at its surroundings.
        Openness.Measure(surface);
        return new(name, surface, lamps, ReadFootprint(text));
    }

    static Footprint? ReadFootprint(XElement text)
    {
        if (text.Attribute("block") is not { } block)
            return null;
        var n = Xml.Numbers(block.Value);
        // One number is a radius; two are full sizes and get halved, so "2 1" becomes halves of 1
        // and .5.
        return n.Length == 1 ? new(n[0], n[0], true) : new(n[0] / 2, n[1] / 2, false);
    }

    void Place(XElement e, Matrix4x4 parent, float line, Surface surface, List<Lamp> lamps)
    {
        if (Template.Half(e) is { } half)
        {
            Place(half, parent, line, surface, lamps);
            // Mirrors in x before the parent's matrix applies, so the copy lies across the
            // parent's own middle. The return comes before the line factor is multiplied, which
            // leaves that to the inner calls.
            Place(half, Matrix4x4.CreateScale(-1, 1, 1) * parent, line, surface, lamps);
            return;
        }
        line *= e.Number("line", 1);
        foreach (var matrix in Template.Places(e))
        {
            // Matrices here work on row vectors: the element's own placement applies first, then
            // the parent's.
            var place = matrix * parent;
            switch (e.Name.LocalName)
            {
                case "group":
                    foreach (var child in e.Elements())
                        Place(child, place, line, surface, lamps);
                    break;
                case "use":
                    // The nested prop is merged into this surface instead of going through Get, so
                    // its lights come along but its footprint does not.
                    foreach (var child in Template.Fill(Find(e), e).Elements())
                        Place(child, place, line, surface, lamps);
                    break;
                case "light":
                    // Only the position follows the matrix; the radius is not scaled.
                    lamps.Add(new(place.Translation, e.Number("r", 4)));
                    break;
                default:
                    surface.Add(Shape(e, place, line));
                    break;
            }
        }
    }

    Part Shape(XElement e, Matrix4x4 place, float line)
    {
        var kind = e.Name.LocalName;
        var part = new Part
        {
            Crease = e.Number("crease", kind is "plate" or "box" ? 30 : 50),
            Outline = line,
            Glows = e.Flag("glow"),
        };
        switch (kind)
        {
            case "tube":
                Tube.Build(part, e.WithDefaults(("cap", "flat"), ("even", "1")), palette);
                break;
            case "ball":
                Tube.BuildBall(part, e.WithDefaults(("even", "1")), palette);
                break;
            case "plate":
                Plate.Build(part, e.WithDefaults(("bevel", "0"), ("thick", ".05")), palette);
                break;
            case "box":
                Box.Build(part, e, palette);
                break;
            case "hull":
                Hull.Build(part, e, palette);
                break;
            default:
                throw new FormatException($"There is no shape '{kind}'.");
        }
        if (e.Number("jitter") is > 0 and var jitter)
            part.Shake(jitter, e.Whole("seed", 1));
        // Shaking comes before this, in the shape's own measures, so a scaled placement scales the
        // jitter too. Sides are turned last, since a mirroring matrix reverses the winding of the
        // triangles.
        part.Transform(place);
        part.TurnRightSideOut();
        return part;
    }
}
