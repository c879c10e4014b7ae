using System.Text.RegularExpressions;

namespace Kestrin.Studio;

/// <summary>
/// The colours of one figure or place by name; <c>hair-1</c> is a shade darker, <c>hair+1</c> one lighter. Steps add up:
/// <c>$mat+.5</c> may become <c>leaf-1+.5</c>.
/// </summary>
public sealed partial class Palette
{
    [GeneratedRegex(@"[+-][\d.]+")]
    private static partial Regex Step();

    static readonly Vector3 Shade = new(.70f, .70f, .82f);
    static readonly Vector3 Cream = new(1, .97f, .88f);

    static readonly XAttribute[] Materials =
    [
        new("leather", "#7C5438"),
        new("metal", "#AEB7C6"),
        new("gold", "#E6C04D"),
        new("white", "#F1EAD6"),
        new("black", "#33364A"),
        new("wood", "#8A5E3B"),
    ];

    static readonly Dictionary<string, string> Realms = new()
    {
        ["Selvas"] = "#6BAF5E",
        ["Myers"] = "#5D7FD6",
        ["Inua"] = "#8AD0D9",
        ["Jin"] = "#D9694A",
        ["Traga"] = "#B98A4E",
        ["Under City"] = "#6A7390",
        ["Kestrin"] = "#8079B8",
        ["none"] = "#8890A0",
    };

    readonly Dictionary<string, Vector3> colors = [];

    /// <summary>Later colours overrule earlier ones; a value may name a colour that is already known.</summary>
    public Palette(IEnumerable<XAttribute> texts)
    {
        foreach (var text in texts)
            colors[text.Name.LocalName] = this[text.Value];
    }

    /// <summary>The colours of a figure, in its own clothes or in a costume.</summary>
    public static Palette OfFigure(XElement figure, XElement? costume)
    {
        XAttribute own(string name, string otherwise) => new(name, figure.Text(name, otherwise));
        // a costume comes first, for the figure makes further colours from main and signal
        var dyes = costume?.Element("colors")?.Attributes().ToArray() ?? [];
        var clothes = figure.Element("colors")?.Attributes() ?? [];
        return new([
            .. Materials,
            new("main", Realms[figure.Text("realm", "none")]),
            own("signal", "#F0B040"),
            own("skin", "#EDBB94"),
            own("hair", "#5A3A2A"),
            .. dyes,
            .. clothes.Where(color => dyes.All(dye => dye.Name != color.Name)),
        ]);
    }

    public Vector3 this[string text]
    {
        get
        {
            if (text[0] == '#')
                return Hex(text);
            var name = text.Split('+', '-')[0];
            float steps = Step().Matches(text).Sum(step => Xml.Number(step.Value));
            if (!colors.TryGetValue(name, out var color))
                throw new FormatException($"There is no colour '{name}'.");
            for (float left = MathF.Abs(steps); left > 0; left--)
            {
                float part = MathF.Min(1, left);
                color = steps < 0 ? color * Vector3.Lerp(Vector3.One, Shade, part) : Vector3.Lerp(color, Cream, .28f * part);
            }
            return color;
        }
    }

    public Vector3[] Many(string text) => Xml.Words(text).Select(name => this[name]).ToArray();

    public static Vector3 Hex(string text)
    {
        int value = Convert.ToInt32(text[1..], 16);
        return new Vector3(value >> 16 & 255, value >> 8 & 255, value & 255) / 255;
    }
}
