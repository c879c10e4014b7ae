using System.Globalization;
using System.Reflection;
using System.Text.Json;

namespace Kestrin.Engine;

/// <summary>
/// The colours of the interface. Scene files write <see cref="BrassLight"/> as "brass-light", and with an
/// opacity in per cent as "brass-light/40".
/// </summary>
public static class Palette
{
    // Grounds, from dark to light
    public static readonly Color Ink = Color.Hex("141A2A");
    public static readonly Color Night = Color.Hex("1E2740");
    public static readonly Color Panel = Color.Hex("26304D");
    public static readonly Color PanelRaised = Color.Hex("33406A");
    public static readonly Color Edge = Color.Hex("41507F");
    public static readonly Color Secondary = Color.Hex("4A5A8C");
    public static readonly Color Steel = Color.Hex("6F80B5");
    public static readonly Color Haze = Color.Hex("8C86A8");
    public static readonly Color DuskLight = Color.Hex("F4DCDC");
    public static readonly Color Moonlight = Color.Hex("B8C4F0");
    public static readonly Color Plum = Color.Hex("4A3560");
    public static readonly Color PlumLight = Color.Hex("6A4F84");
    public static readonly Color Lilac = Color.Hex("D2A6F5");

    // Texts
    public static readonly Color Parchment = Color.Hex("E6DFC7");
    public static readonly Color Note = Color.Hex("C6C1AB");
    public static readonly Color Quiet = Color.Hex("A9A58F");
    public static readonly Color Disabled = Color.Hex("8B8FA0");
    public static readonly Color Unchanged = Color.Hex("EDEDED");
    public static readonly Color PlayerName = Color.Hex("9DB2E8");
    public static readonly Color Deadline = Color.Hex("FF4848");
    public static readonly Color Silver = Color.Hex("C8C8C8");
    public static readonly Color Charcoal = Color.Hex("222222");

    // Frames, titles and what is chosen
    public static readonly Color Brass = Color.Hex("E6C04D");
    public static readonly Color BrassLight = Color.Hex("FCD254");
    public static readonly Color BrassPale = Color.Hex("FDE6A1");
    public static readonly Color BrassDeep = Color.Hex("5A4514");
    public static readonly Color Umber = Color.Hex("4F3022");
    public static readonly Color Amber = Color.Hex("F08A2C");

    // The main action, its label and the label's shadow
    public static readonly Color Go = Color.Hex("3FA66B");
    public static readonly Color GoText = Color.Hex("F4FFF6");
    public static readonly Color GoDark = Color.Hex("27744B");

    // Changes of values
    public static readonly Color Gain = Color.Hex("D3F14E");
    public static readonly Color Heal = Color.Hex("9CF0B4");
    public static readonly Color Loss = Color.Hex("FF5A4A");
    public static readonly Color LossLight = Color.Hex("FF8E80");
    public static readonly Color Warning = Color.Hex("FF0000");
    public static readonly Color Awakened = Color.Hex("F492FF");

    // Battle styles
    public static readonly Color Attack = Color.Hex("E2574C");
    public static readonly Color Defence = Color.Hex("4C8FE2");
    public static readonly Color Support = Color.Hex("5CC26E");

    // The two sides of a war: grounds behind their texts, and their names
    public static readonly Color OursDark = Color.Hex("27486F");
    public static readonly Color TheirsDark = Color.Hex("712C27");

    // Realms
    public static readonly Color Selvas = Color.Hex("6BAF5E");
    public static readonly Color Myers = Color.Hex("5D7FD6");
    public static readonly Color Inua = Color.Hex("8AD0D9");
    public static readonly Color Jin = Color.Hex("D9694A");
    public static readonly Color Traga = Color.Hex("B98A4E");
    public static readonly Color UnderCity = Color.Hex("5F5488");
    public static readonly Color Kestrin = Color.Hex("807BB9");

    // Bodies in a battle are multiplied by these, so they are pale.
    public static readonly Color TintFrozen = Color.Hex("A5DCFF");
    public static readonly Color TintBurning = Color.Hex("FFC9A0");
    public static readonly Color TintBleeding = Color.Hex("FFB9B9");
    public static readonly Color TintPoisoned = Color.Hex("C8F5A0");
    public static readonly Color TintShocked = Color.Hex("FFF5A0");

    // Stays below the colours: it reads their values.
    static readonly Dictionary<string, Color> byName = typeof(Palette)
        .GetFields(BindingFlags.Public | BindingFlags.Static)
        .Concat(typeof(Color).GetFields(BindingFlags.Public | BindingFlags.Static))
        .ToDictionary(field => JsonNamingPolicy.KebabCaseLower.ConvertName(field.Name), field => (Color)field.GetValue(null)!);

    /// <summary>"ink" or "ink/66"; also the plain colours of <see cref="Color"/>, such as "white".</summary>
    public static bool TryFind(ReadOnlySpan<char> text, out Color color)
    {
        var slash = text.IndexOf('/');
        if (!byName.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(slash < 0 ? text : text[..slash], out color))
            return false;
        if (slash < 0)
            return true;
        if (!float.TryParse(text[(slash + 1)..], CultureInfo.InvariantCulture, out var percent) || percent is < 0 or > 100)
            return false;
        color = color.WithAlpha(percent / 100);
        return true;
    }

    /// <summary>The name of the most similar colour, with the opacity of the given one.</summary>
    public static string Nearest(Color color)
    {
        var name = byName.Where(entry => entry.Value.A == 1).MinBy(entry => Distance(entry.Value, color)).Key;
        return color.A < 1 ? $"{name}/{color.A * 100:0}" : name;
    }

    static float Distance(Color a, Color b) => MathF.Abs(a.R - b.R) + MathF.Abs(a.G - b.G) + MathF.Abs(a.B - b.B);
}
