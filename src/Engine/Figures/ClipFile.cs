using System.Globalization;
using System.Xml.Linq;

namespace Kestrin.Engine;

/// <summary>
/// Reads authored clips, for widgets, rigs and props:
/// <code>
/// &lt;clip length="0.5" wrap="loop"&gt;
///   &lt;event at="0.3" call="OnShown" with="Gold" /&gt;
///   &lt;move of="Window/Title" position="0: 0 0 0; 0.5: 0 100 0" alpha="0: 0; 0.2: 1" ease="linear" /&gt;
/// &lt;/clip&gt;
/// </code>
/// "of" is a path below the animated object, itself without it. Colours are written as RRGGBB, flags as 0 and 1. Curves are
/// smooth, or "linear", or in a "step".
/// </summary>
public static class ClipFile
{
    public static Clip? Read(XElement clip)
    {
        if (clip.Name != "clip")
            return null;
        var tracks = clip.Elements("move").SelectMany(Tracks).ToArray();
        var events = clip.Elements("event")
            .Select(e => new ClipEvent(
                Number((string?)e.Attribute("at") ?? "0"),
                (string?)e.Attribute("call") ?? throw new FormatException("an event has no call"),
                (string?)e.Attribute("with")
            ))
            .OrderBy(e => e.Time)
            .ToArray();
        return new Clip
        {
            Name = (string?)clip.Attribute("name") ?? "",
            Length = clip.Attribute("length") is { } length
                ? Number(length.Value)
                : tracks.SelectMany(track => track.Curves).Select(curve => curve.Length).DefaultIfEmpty(0).Max(),
            Wrap = (string?)clip.Attribute("wrap") == "loop" ? WrapMode.Loop : WrapMode.Once,
            Values = tracks,
            Events = events,
        };
    }

    static IEnumerable<ValueTrack> Tracks(XElement move)
    {
        var path = (string?)move.Attribute("of") ?? "";
        var ease = (string?)move.Attribute("ease") ?? "smooth";
        foreach (var value in move.Attributes())
            if (value.Name.LocalName is not ("of" or "ease"))
                yield return new ValueTrack(path, value.Name.LocalName, Curves(value.Value, ease));
    }

    /// <summary>"time: value; time: value", a curve for each part of the values.</summary>
    public static Curve[] Curves(string text, string ease = "smooth")
    {
        var keys = text.Split(';', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries)
            .Select(key =>
            {
                var colon = key.IndexOf(':');
                return (Time: colon < 0 ? 0 : Number(key[..colon]), Parts: Parts(key[(colon + 1)..]));
            })
            .ToArray();
        if (keys.Length == 0)
            throw new FormatException("a curve has no keys");
        return Enumerable
            .Range(0, keys.Max(key => key.Parts.Length))
            .Select(part =>
                Curve.Through(keys.Select(key => (key.Time, key.Parts[Math.Min(part, key.Parts.Length - 1)])).ToArray(), ease)
            )
            .ToArray();
    }

    static float[] Parts(string text)
    {
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (words is [{ Length: 6 or 8 or 7 or 9 } one] && Color.TryParse(one, out var color))
            return [color.R, color.G, color.B, color.A];
        return Array.ConvertAll(words, Number);
    }

    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
