namespace Kestrin.Studio.Places;

/// <summary>A painted flat. One that drifts is a ring round its middle and turns by so many degrees a second.</summary>
public sealed record Flat(Surface Surface, Vector3 Middle, float Turn);

/// <summary>
/// The backdrop: flat silhouettes that stand around the place like a fence. "p" holds "metres along, height" and repeats; "cut"
/// says how the edge runs from one point to the next.
/// </summary>
static class Horizon
{
    public static Flat Cut(XElement e, Road road, Palette palette)
    {
        var surface = new Surface();
        var (from, to) = (road.Start - 10, road.End + 6);
        var distance = e.Number("d", 34);
        var middle = new Vector3(0, 0, (from + to) / 2);
        var drift = e.Number("drift");
        if (drift != 0)
        {
            distance = distance + (to - from) / 2;
            from = middle.Z;
            to = middle.Z;
        }
        // A second card behind the first, a little taller: the edge that catches the light.
        if (e.Attribute("rim") is { } rim)
            Cut(e, from, to, palette[rim.Value], distance + .6f, e.Number("lip", .45f), surface);
        Cut(e, from, to, palette[e.Text("mat", "far")], distance, 0, surface);
        return new(surface, middle, drift / distance * Angles.ToDegrees);
    }

    static void Cut(XElement e, float from, float to, Vector3 color, float distance, float taller, Surface surface)
    {
        var rows = Xml.Rows(e.Text("p"));
        var length = rows[^1][0];
        var bottom = e.Number("y", -3f);
        var edge = rows.Zip(rows.Skip(1))
            .SelectMany(pair => Edge(e.Text("cut", "peak"), pair.First, pair.Second, distance))
            .ToArray();

        var around = 2 * (to - from) + MathF.Tau * distance;
        var copies = Math.Max(1, (int)MathF.Round(around / length));
        var stretch = around / (copies * length);
        var random = new Random(e.Whole("seed", 1));
        var card = new Part { Crease = 0 };
        var first = -1;
        var last = -1;
        for (var copy = 0; copy < copies; copy++)
        {
            var grow = 1 + e.Number("vary", .25f) * (random.NextSingle() - .5f);
            foreach (var (x, height) in edge)
            {
                // The card behind is shifted aside too, so that the light lies on one side of each bump.
                var along = (copy * length + x) * stretch + taller * e.Number("aside");
                var at = Loop(along, from, to, distance);
                var low = card.Add(at with { Y = bottom });
                card.Add(at with { Y = bottom + height * grow + taller });
                if (last >= 0)
                    card.Add(last, low, low + 1, last + 1, color);
                else
                    first = low;
                last = low;
            }
        }
        card.Add(last, first, first + 1, last + 1, color);
        // Flats need no openness; the shader reads there how far they have faded into the haze.
        var start = surface.Corners.Count;
        surface.Add(card);
        for (var i = start; i < surface.Corners.Count; i++)
            surface.Corners[i] = surface.Corners[i] with { Open = e.Number("fade", .6f) };
    }

    static IEnumerable<(float X, float Height)> Edge(string cut, float[] a, float[] b, float distance) =>
        cut == "cloud" ? Arc(a, b, distance) : Slope(cut, a, b);

    /// <summary>A third of a circle from one point to the next; one that looks small from the middle gets fewer corners.</summary>
    static IEnumerable<(float X, float Height)> Arc(float[] a, float[] b, float distance)
    {
        var steps = Math.Clamp((int)((b[0] - a[0]) / distance * 80), 4, 9);
        const float half = 1.1f;
        var radius = (b[0] - a[0]) / 2 / MathF.Sin(half);
        for (var i = 0; i < steps; i++)
        {
            var (sin, cos) = MathF.SinCos(half * (2f * i / steps - 1));
            var t = .5f + sin / MathF.Sin(half) / 2;
            yield return (float.Lerp(a[0], b[0], t), float.Lerp(a[1], b[1], t) + radius * (cos - MathF.Cos(half)));
        }
    }

    static IEnumerable<(float X, float Height)> Slope(string cut, float[] a, float[] b)
    {
        var steps = cut switch
        {
            "peak" => 1,
            "hill" => 4,
            "lobe" => 6,
            _ => throw new FormatException($"unknown cut '{cut}'"),
        };
        for (var i = 0; i < steps; i++)
        {
            var t = i / (float)steps;
            var x = a[0] + (b[0] - a[0]) * (cut == "lobe" ? (1 - MathF.Cos(t * MathF.PI)) / 2 : t);
            var height = a[1] + (b[1] - a[1]) * (cut == "hill" ? t * t * (3 - 2 * t) : t);
            yield return (x, height + (cut == "lobe" ? MathF.Sin(t * MathF.PI) * (b[0] - a[0]) * .45f : 0));
        }
    }

    /// <summary>A running track around the road: along its left side, round the end and back.</summary>
    static Vector3 Loop(float s, float from, float to, float r)
    {
        var straight = to - from;
        var arc = MathF.PI * r;
        if (s < straight)
            return new(r, 0, from + s);
        s -= straight;
        if (s < arc)
            return new(r * MathF.Cos(s / r), 0, to + r * MathF.Sin(s / r));
        s -= arc;
        if (s < straight)
            return new(-r, 0, to - s);
        s -= straight;
        return new(-r * MathF.Cos(s / r), 0, from - r * MathF.Sin(s / r));
    }
}
