using SharpGLTF.Schema2;

namespace Kestrin.Studio.Scenes;

/// <summary>A flat band with a core of one colour and borders of another: the arc of a blow, an arrow, a wave. It lies at height 0.</summary>
static class Streak
{
    const int ArcPoints = 24,
        RingPoints = 48;

    /// <summary>A cut across the band, with z ahead.</summary>
    readonly record struct Cut(Vector2 Middle, Vector2 Across, float HalfWidth);

    public static void Write(XElement streak, string path)
    {
        var cuts = Cuts(streak.Text("shape"));
        var border = streak.Number("border", .02f);
        var core = Bytes(streak.Text("color"));
        var rim = Bytes(streak.Text("dark"));

        // Six points a cut: the colours meet sharply, so each of the three lanes has its own two.
        var points = cuts.SelectMany(cut =>
                Lanes(cut.HalfWidth, Math.Max(0, cut.HalfWidth - border)).Select(way => cut.Middle + cut.Across * way)
            )
            .ToArray();
        var corners = new List<int>();
        for (var at = 0; at < points.Length - 6; at += 2)
            corners.AddRange([at, at + 1, at + 7, at, at + 7, at + 6]);

        var name = streak.Text("name");
        var model = ModelRoot.CreateModel();
        var primitive = new GlbPrimitive(model, name, "mark");
        primitive.Add("POSITION", GlbPrimitive.Float3, points.Select(p => new Vector3(p.X, 0, p.Y)));
        primitive.Add("NORMAL", GlbPrimitive.Float3, points.Select(_ => Vector3.UnitY));
        primitive.Add("COLOR_0", GlbPrimitive.Color, points.Select((_, i) => GlbPrimitive.Bytes(i % 6 is 2 or 3 ? core : rim)));
        primitive.AddCorners(corners);
        model.UseScene(name).CreateNode(name).CreateNode("Streak").Mesh = primitive.Mesh;
        model.SaveGLB(path);

        static Vector4 Bytes(string color) => new Vector4(Palette.Hex(color), 1) * 255;
        static float[] Lanes(float outer, float inner) => [-outer, -inner, -inner, inner, inner, outer];
    }

    static Cut[] Cuts(string shape) =>
        shape switch
        {
            // Thin where the blow began, and widest just behind its tip.
            "arc" => Around(-55, 55, ArcPoints, part => .15f * MathF.Sin(MathF.PI * part * part)),
            "ring" => Around(0, 360, RingPoints, _ => .05f),
            "arrow" =>
            [
                Along(-.85f, .11f),
                Along(-.66f, .11f),
                Along(-.58f, .035f),
                Along(0, .035f),
                Along(-.02f, .13f),
                Along(.28f, 0),
            ],
            _ => throw new FormatException($"There is no streak with the shape '{shape}'."),
        };

    static Cut Along(float ahead, float halfWidth) => new(new Vector2(0, ahead), Vector2.UnitX, halfWidth);

    /// <summary>Its outer edge is one metre from the middle.</summary>
    static Cut[] Around(float from, float to, int steps, Func<float, float> halfWidth) =>
        [
            .. Enumerable
                .Range(0, steps + 1)
                .Select(i =>
                {
                    var part = i / (float)steps;
                    var (sin, cos) = MathF.SinCos((from + (to - from) * part) * Angles.ToRadians);
                    var outwards = new Vector2(sin, cos);
                    return new Cut(outwards * (1 - halfWidth(part)), outwards, halfWidth(part));
                }),
        ];
}
