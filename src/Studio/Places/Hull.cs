namespace Kestrin.Studio.Places;

/// <summary>
/// The body of a ship, along x, with its deck at height 0. <c>p</c> holds cross-sections: x, half the width, the height of the
/// bulwark and that of the keel. <c>trim</c> colours the bulwark, <c>mats</c> the planks from there down, in turn.
/// </summary>
static class Hull
{
    const int Planks = 7;

    /// <summary>Of the bulwark, in metres: how thick it is, and how far its colour reaches down outside.</summary>
    const float Wall = .35f,
        Band = 1.1f;

    /// <summary>How boxy a cross-section is: 2 round, 4 nearly square.</summary>
    const float Squareness = 2.8f;

    public static void Build(Part part, XElement shape, Palette palette)
    {
        var planks = palette.Many(shape.Text("mats", "wood"));
        var trim = palette[shape.Text("trim", "gold")];
        Vector3[] half =
        [
            palette[shape.Text("deck", "wood")],
            planks[0],
            trim,
            trim,
            .. Enumerable.Range(0, Planks).Select(i => planks[i % planks.Length]),
        ];
        Vector3[] colors = [.. half, .. half.Reverse()];
        var rings = Curve
            .Smooth(Xml.Rows(shape.Text("p")), shape.Whole("smooth"))
            .Select(row => Ring(row[0], MathF.Max(0, row[1]), row[2], row[3]).Select(part.Add).ToArray())
            .ToArray();
        foreach (var (ring, next) in rings.Zip(rings.Skip(1)))
            for (var i = 0; i < colors.Length; i++)
                part.Add(ring[i], ring[(i + 1) % ring.Length], next[(i + 1) % ring.Length], next[i], colors[i]);
    }

    /// <summary>From the middle of the deck over the bulwark to the keel, and back on the other side.</summary>
    static IEnumerable<Vector3> Ring(float x, float width, float top, float keel)
    {
        var inner = MathF.Max(0, width - Wall);
        var waist = MathF.Max(keel, top - Band);
        // Where the ends curve up, the deck rises with them instead of cutting through the planks.
        var deck = MathF.Max(0, waist);
        List<Vector3> side = [new(x, deck, 0), new(x, deck, inner), new(x, top, inner), new(x, top, width)];
        for (var i = 0; i <= Planks; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.PI / 2 * i / Planks);
            side.Add(new(x, float.Lerp(waist, keel, Curve.Square(sin, Squareness)), width * Curve.Square(cos, Squareness)));
        }
        return side.Concat(side[1..^1].Select(point => point with { Z = -point.Z }).Reverse());
    }
}
