using SharpGLTF.Schema2;

namespace Kestrin.Studio.Scenes;

/// <summary>
/// Paint on the ground that shows where a skill will strike: an even tint with a bright edge. It is one metre large and lies at
/// height 0; the tables scale it.
/// </summary>
static class GroundMark
{
    const float Fill = .28f,
        Edge = .9f;

    /// <summary>Points on a full circle.</summary>
    const int Round = 48;

    public static void Write(XElement mark, string path)
    {
        var outline = Outline(mark);
        var middle = outline.Aggregate((a, b) => a + b) / outline.Length;
        var inner = outline.Select(p => p + Vector2.Normalize(middle - p) * mark.Number("edge", .06f)).ToArray();
        var color = Palette.Hex(mark.Text("color"));

        // Three rings: the tint inside, the edge between the other two.
        var points = inner.Append(middle).Concat(inner).Concat(outline).ToArray();
        int count = outline.Length,
            edge = count + 1;
        var corners = new List<int>();
        for (int i = 0; i < count; i++)
        {
            int next = (i + 1) % count;
            corners.AddRange([
                count,
                i,
                next,
                edge + i,
                edge + count + i,
                edge + count + next,
                edge + i,
                edge + count + next,
                edge + next,
            ]);
        }

        var model = ModelRoot.CreateModel();
        var primitive = new GlbPrimitive(model, mark.Text("name"), "mark");
        primitive.Add("POSITION", GlbPrimitive.Float3, points.Select(p => new Vector3(p.X, 0, p.Y)));
        primitive.Add("NORMAL", GlbPrimitive.Float3, points.Select(_ => Vector3.UnitY));
        primitive.Add(
            "COLOR_0",
            GlbPrimitive.Color,
            points.Select((_, i) => GlbPrimitive.Bytes(new Vector4(color, i < edge ? Fill : Edge) * 255))
        );
        primitive.AddCorners(corners);
        var root = model.UseScene(mark.Text("name")).CreateNode(mark.Text("name"));
        root.CreateNode("Mark").Mesh = primitive.Mesh;
        model.SaveGLB(path);
    }

    /// <summary>Anticlockwise seen from above, with z ahead and x to the left.</summary>
    static Vector2[] Outline(XElement mark)
    {
        switch (mark.Text("shape"))
        {
            case "circle":
                return Arc(0, 360 - 360f / Round, Round);
            case "cone":
                float half = mark.Number("angle", 60) / 2;
                return [Vector2.Zero, .. Arc(-half, half, 12)];
            case "line":
                return [new(-.5f, -.5f), new(.5f, -.5f), new(.5f, .44f), new(0, .5f), new(-.5f, .44f)];
            default:
                throw new FormatException($"There is no mark with the shape '{mark.Text("shape")}'.");
        }
    }

    static Vector2[] Arc(float from, float to, int points) =>
        [
            .. Enumerable
                .Range(0, points)
                .Select(i =>
                {
                    var (sin, cos) = MathF.SinCos((from + (to - from) * i / (points - 1)) * Angles.ToRadians);
                    return new Vector2(sin, cos);
                }),
        ];
}
