/*
 * Turns the colour words of a figure into RGB vectors with components from 0 to 1. The table fills
 * in order: fixed materials, then main, signal, skin and hair, then the colours of costume and
 * figure. Those last are read through the indexer, so they can only refer to names already in the
 * table.
 */
namespace Kestrin.Studio.Figures;

/// <summary>The colours of one figure by name; <c>hair-1</c> is a shade darker, <c>hair+1</c> one lighter.</summary>
public sealed class Palette
{
    static readonly Vector3 Shade = new(.70f, .70f, .82f);
    static readonly Vector3 Cream = new(1, .97f, .88f);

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

    readonly Dictionary<string, Vector3> colors = new()
    {
        ["leather"] = Hex("#7C5438"),
        ["metal"] = Hex("#AEB7C6"),
        ["gold"] = Hex("#E6C04D"),
        ["white"] = Hex("#F1EAD6"),
        ["black"] = Hex("#33364A"),
        ["wood"] = Hex("#8A5E3B"),
    };

    public Palette(XElement figure, XElement? costume)
    {
        colors["main"] = Hex(Realms[figure.Text("realm", "none")]);
        colors["signal"] = Hex(figure.Text("signal", "#F0B040"));
        colors["skin"] = Hex(figure.Text("skin", "#EDBB94"));
        colors["hair"] = Hex(figure.Text("hair", "#5A3A2A"));
        // a costume comes first, for the figure makes further colours from main and signal
        var dyes = costume?.Element("colors")?.Attributes().ToArray() ?? [];
        var ownColors = figure.Element("colors")?.Attributes() ?? [];
        // A dye replaces the figure's colour of the same name. If a costume dyes main red, a
        // figure's colour given as main-1 becomes dark red.
        foreach (var color in dyes.Concat(ownColors.Where(own => dyes.All(dye => dye.Name != own.Name))))
            colors[color.Name.LocalName] = this[color.Value];
    }

    public Vector3 this[string text]
    {
        get
        {
            if (text[0] == '#') return Hex(text);
            int sign = text.IndexOfAny(['+', '-']);
            var name = sign < 0 ? text : text[..sign];
            float steps = sign < 0 ? 0 : Xml.Number(text[sign..]);
            if (!colors.TryGetValue(name, out var color)) throw new FormatException($"There is no colour '{name}'.");
            // Whole steps come first, then the remainder: hair-1.5 multiplies by Shade once, then
            // by (.85, .85, .91), halfway to it. A lighter step covers 28 % of the way left to
            // Cream, so it cannot overshoot.
            for (float left = MathF.Abs(steps); left > 0; left--)
            {
                float part = MathF.Min(1, left);
                color = steps < 0
                    ? color * Vector3.Lerp(Vector3.One, Shade, part)
                    : Vector3.Lerp(color, Cream, .28f * part);
            }
            return color;
        }
    }

    public Vector3[] Many(string text) => Xml.Words(text).Select(name => this[name]).ToArray();

    public static Vector3 Hex(string text)
    {
        // Expects six digits: #6BAF5E gives 107, 175 and 94 before the division, while #FFF is
        // read as 000FFF, almost pure blue.
        int value = Convert.ToInt32(text[1..], 16);
        return new Vector3(value >> 16 & 255, value >> 8 & 255, value & 255) / 255;
    }
}
