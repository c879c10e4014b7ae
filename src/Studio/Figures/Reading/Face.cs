/*
 * Draws a face as flat coloured triangles just in front of a finished head. Build draws eye, brow
 * and cheek once for each side, then the mouth once across the middle. The drawing methods work in
 * front-view coordinates for the left half; Fan and Stroke turn their outlines into triangles, and
 * Lay mirrors, scales and drops each point on to the head. The current side is shared state, so it
 * must be set before anything is drawn. The head is only read, and must already have its final
 * shape and place.
 */
namespace Kestrin.Studio.Figures;

/// <summary>Eyes, brows, cheeks and mouth: flat shapes laid from the front on to the head, in thin layers.</summary>
sealed class Face
{
    /// <param name="Tilt">How far the outer corner of the eye rises.</param>
    /// <param name="Lid">How far the eye is open.</param>
    /// <param name="Brow">How far the outer end of the brow rises.</param>
    readonly record struct Mood(float Tilt, float Lid, float Brow);

    /// <summary>
    /// Serene has no numbers because its eyes are closed and drawn by a method that takes no Mood.
    /// </summary>
    static readonly Dictionary<string, Mood> Moods = new()
    {
        ["calm"] = new(.04f, .85f, .02f),
        ["kind"] = new(-.10f, .80f, -.28f),
        ["merry"] = new(-.03f, 1, -.14f),
        ["sly"] = new(.12f, .62f, .22f),
        ["fierce"] = new(.16f, .72f, .34f),
        ["serene"] = default,
    };

    static readonly Vector3 Ink = Palette.Hex("#2B2233"),
        White = new(.98f, .96f, .92f);
    /// <summary>
    /// Both are factors on the skin colour, not colours of their own: Blush keeps the red and takes
    /// a fifth of the green, so it suits every skin.
    /// </summary>
    static readonly Vector3 Blush = new(1, .80f, .76f),
        Lip = new(.56f, .34f, .34f);

    readonly Part part,
        head;
    readonly Palette palette;
    readonly XElement shape;
    /// <summary>
    /// scale enlarges the whole face about the level of the eyes; size enlarges the open eyes
    /// alone, though the brows move up with them.
    /// </summary>
    readonly float scale,
        eyeX,
        eyeY,
        size;

    /// <summary>1 draws the left half of the face, -1 the right one.</summary>
    int side = 1;

    Face(Part part, Part head, XElement shape, Palette palette)
    {
        this.part = part;
        this.head = head;
        this.shape = shape;
        this.palette = palette;
        scale = shape.Number("k", 1);
        eyeX = shape.Number("x", .076f);
        eyeY = shape.Number("y", 1.565f);
        size = shape.Number("size", 1);
    }

    public static void Build(Part part, Part head, XElement shape, Palette palette)
    {
        var face = new Face(part, head, shape, palette);
        var mood = shape.Text("mood", "calm");
        foreach (int side in (int[])[1, -1])
        {
            face.side = side;
            if (mood == "serene")
                face.DrawClosedEye();
            else if (shape.Text("eyes") != "none")
                face.DrawEye(mood, Moods[mood]);
        }
        // The loop leaves side at -1. The mouth spans both halves and must not be mirrored, or the
        // sly smile would rise on the other side.
        face.side = 1;
        if (shape.Text("mouth", "1") == "1")
            face.DrawMouth(mood, eyeY: face.eyeY);
    }

    void DrawEye(string name, Mood mood)
    {
        float lid = mood.Lid * shape.Number("lid", 1),
            tilt = mood.Tilt;
        float width = .036f * size,
            height = .046f * size;
        // From here the layers count upwards from white to iris, pupil, highlight and lash, so
        // that each covers the one before.
        var eye = new Vector2(eyeX, eyeY);
        Fan(eye, Ellipse(eye, width, height, 12, lid, tilt), White, 1);
        // The iris sits a little low and towards the nose; Lay mirrors the shift, so both eyes
        // turn inwards alike.
        var iris = eye - new Vector2(.004f);
        var color = palette[shape.Text("eyes", "#4A7AC0")];
        Fan(iris, Ellipse(iris, width * .68f, height * .84f, 10, lid * .98f, tilt), color, 2);
        Fan(iris, Ellipse(iris, width * .36f, height * .50f, 8, lid, tilt), Ink, 3);
        // both highlights sit on the same side, where the light comes from
        var light = eye + new Vector2(side * -.011f, .016f * lid) * size;
        // Lay multiplies x by side once more, which cancels the side in the offset: both
        // highlights end up .011 * size towards negative x from their eye.
        Fan(light, Ellipse(light, .0095f * size, .011f * size, 6), Vector3.One, 4);
        // The upper lash line runs from the inner corner to past the outer one. Its heights are
        // shares of the lid opening, with the peak at 1.06 just above the white, so it follows a
        // lowered lid and the tilt.
        Stroke(
            Ink,
            5,
            [.003f, .007f, .009f, .0095f, .002f],
            eye + new Vector2(-width, height * lid * .35f - width * tilt),
            eye + new Vector2(-width * .6f, height * lid * .86f - width * .6f * tilt),
            eye + new Vector2(0, height * lid * 1.06f),
            eye + new Vector2(width * .7f, height * lid * .82f + width * .7f * tilt),
            eye + new Vector2(width * 1.35f, height * lid * .42f + width * 1.3f * tilt)
        );

        // The brow rides .026 above the open lid: a calm eye of normal size has its top at .046 *
        // .85 = .039, so the brow lies .065 above the eye's middle.
        float y = eyeY + height * lid + .026f,
            slant = mood.Brow,
            thick = shape.Number("browsize", 1);
        if (name == "merry")
            y += .012f;
        // Only one brow goes up, on the side away from the raised corner of the sly mouth.
        if (name == "sly" && side < 0)
            y += .014f;
        // The slant turns the brow about the eye's middle: at .34 the inner end drops .012 and the
        // outer end rises .015.
        Stroke(
            palette[shape.Text("brow", "hair-1")],
            2,
            [.0085f * thick, .0095f * thick, .008f * thick, .002f],
            new(eyeX - .036f, y - .036f * slant),
            new(eyeX - .010f, y + .006f - .010f * slant),
            new(eyeX + .018f, y + .007f + .018f * slant),
            new(eyeX + .044f, y - .004f + .044f * slant)
        );
        DrawCheek(.062f, .026f, .014f);
    }

    /// <summary>
    /// The lid is an arch of fixed measures, highest near the middle; the size, lid and browsize
    /// attributes have no effect on it.
    /// </summary>
    void DrawClosedEye()
    {
        Stroke(
            Ink,
            2,
            [.003f, .0065f, .0075f, .0065f, .002f],
            new(eyeX - .034f, eyeY - .012f),
            new(eyeX - .018f, eyeY + .010f),
            new(eyeX + .004f, eyeY + .016f),
            new(eyeX + .026f, eyeY + .006f),
            new(eyeX + .042f, eyeY - .018f)
        );
        Stroke(
            palette[shape.Text("brow", "hair-1")],
            2,
            [.006f, .011f, .010f, .003f],
            new(eyeX - .036f, eyeY + .050f),
            new(eyeX - .010f, eyeY + .062f),
            new(eyeX + .020f, eyeY + .060f),
            new(eyeX + .046f, eyeY + .042f)
        );
        DrawCheek(.052f, .028f, .016f);
    }

    void DrawCheek(float below, float width, float height)
    {
        // Any value but 1 leaves the cheeks plain. They use layer 0, beneath everything else on
        // the face.
        if (shape.Text("blush", "1") != "1")
            return;
        var cheek = new Vector2(eyeX + .024f, eyeY - below);
        Fan(cheek, Ellipse(cheek, width, height, 8), palette["skin"] * Blush, 0);
    }

    void DrawMouth(string mood, float eyeY)
    {
        // The mouth hangs at a fixed distance below the eyes, so moving the eyes moves it too.
        float y = eyeY - .098f;
        var lip = palette["skin"] * Lip;
        switch (mood)
        {
            case "merry":
                Fan(
                    new(0, y + .004f),
                    [
                        new(-.036f, y + .012f),
                        new(-.012f, y + .008f),
                        new(.012f, y + .008f),
                        new(.036f, y + .012f),
                        new(.024f, y - .010f),
                        new(0, y - .019f),
                        new(-.024f, y - .010f),
                    ],
                    lip * .8f,
                    1
                );
                // The teeth cover the upper part of the dark opening. Their top edge dips to y +
                // .007 at the middle, so the fan's centre at y + .006 still lies inside.
                Fan(
                    new(0, y + .006f),
                    [
                        new(-.028f, y + .010f),
                        new(0, y + .007f),
                        new(.028f, y + .010f),
                        new(.022f, y + .001f),
                        new(0, y - .001f),
                        new(-.022f, y + .001f),
                    ],
                    White,
                    2
                );
                break;
            case "sly":
                Stroke(
                    lip,
                    1,
                    [.002f, .0045f, .0045f, .002f],
                    new(-.022f, y - .002f),
                    new(0, y - .004f),
                    new(.022f, y + .002f),
                    new(.038f, y + .014f)
                );
                break;
            case "fierce":
                Stroke(
                    lip,
                    1,
                    [.002f, .0055f, .0055f, .002f],
                    new(-.030f, y - .008f),
                    new(-.012f, y),
                    new(.012f, y),
                    new(.030f, y - .008f)
                );
                break;
            // Calm, kind and serene share this faint smile, its corners .008 above the middle.
            default:
                Stroke(
                    lip,
                    1,
                    [.002f, .0045f, .0045f, .002f],
                    new(-.026f, y + .005f),
                    new(-.009f, y - .003f),
                    new(.009f, y - .003f),
                    new(.026f, y + .005f)
                );
                break;
        }
    }

    /// <summary>
    /// The lid flattens the upper half alone: with height .046 and lid .5 the top comes down to
    /// .023 while the bottom stays at -.046. The tilt shears instead of turning, raising points in
    /// proportion to x, so the width does not change.
    /// </summary>
    static Vector2[] Ellipse(Vector2 centre, float width, float height, int sides, float lid = 1, float tilt = 0) =>
        Enumerable
            .Range(0, sides)
            .Select(i =>
            {
                float angle = i * 2 * MathF.PI / sides,
                    x = MathF.Cos(angle) * width,
                    y = MathF.Sin(angle) * height;
                return centre + new Vector2(x, (y > 0 ? y * lid : y) + x * tilt);
            })
            .ToArray();

    /// <summary>A filled shape round its middle.</summary>
    void Fan(Vector2 middle, Vector2[] rim, Vector3 color, int layer)
    {
        // The rim is taken to be numbered straight on from the middle, so no other point may be
        // added in between. The middle must also see the whole rim, or triangles would overlap.
        int centre = Lay(middle, layer),
            first = centre + 1;
        foreach (var point in rim)
            Lay(point, layer);
        for (int i = 0; i < rim.Length; i++)
            AddFacing(centre, first + i, first + (i + 1) % rim.Length, color);
    }

    /// <summary>A line that swells and tapers: one half width for each point.</summary>
    void Stroke(Vector3 color, int layer, float[] widths, params Vector2[] line)
    {
        int first = part.Points.Count;
        for (int i = 0; i < line.Length; i++)
        {
            // The direction runs from the previous point to the next, which gives a joint the mean
            // of its two segments; an end uses its only one. Those two points must differ, or
            // normalizing gives NaN.
            var along = Vector2.Normalize(line[Math.Min(i + 1, line.Length - 1)] - line[Math.Max(i - 1, 0)]);
            var across = new Vector2(-along.Y, along.X) * widths[i];
            Lay(line[i] + across, layer);
            Lay(line[i] - across, layer);
        }
        // Each point of the line laid a pair, left and right, and each pair joins the next as two
        // triangles: 5 points give 10 corners and 8 triangles.
        for (int a = first; a < part.Points.Count - 2; a += 2)
        {
            AddFacing(a, a + 1, a + 3, color);
            AddFacing(a, a + 3, a + 2, color);
        }
    }

    /// <summary>Adds a triangle so that it looks forward.</summary>
    void AddFacing(int a, int b, int c, Vector3 color)
    {
        // Drawing the right half mirrored reverses the order of corners, and flat parts are not
        // turned right side out later, so it is settled here.
        var triangle = new Triangle(a, b, c, color);
        part.Triangles.Add(part.Cross(triangle).Z < 0 ? triangle with { B = c, C = b } : triangle);
    }

    int Lay(Vector2 point, int layer)
    {
        float x = point.X * side * scale,
            y = eyeY + (point.Y - eyeY) * scale;
        // The gap grows from .003 at layer 0 to .009 at layer 5, which keeps layers from lying in
        // one plane and flickering.
        return part.Add(new Vector3(x, y, HeadDepth(x, y) + (.003f + layer * .0012f) * scale));
    }

    /// <summary>The foremost point of the head at this place.</summary>
    float HeadDepth(float x, float y)
    {
        // A point beside the head's outline meets no triangle and gets depth 0.
        float front = 0;
        foreach (var triangle in head.Triangles)
        {
            var (a, b, c) = (head.Points[triangle.A], head.Points[triangle.B], head.Points[triangle.C]);
            float area = (b.Y - c.Y) * (a.X - c.X) + (c.X - b.X) * (a.Y - c.Y);
            // A triangle seen edge-on covers no area from the front and would divide by zero.
            if (MathF.Abs(area) < 1e-9f)
                continue;
            float u = ((b.Y - c.Y) * (x - c.X) + (c.X - b.X) * (y - c.Y)) / area;
            float v = ((c.Y - a.Y) * (x - c.X) + (a.X - c.X) * (y - c.Y)) / area;
            // The small tolerance keeps a point on the edge between two triangles from slipping
            // through both.
            if (u < -1e-3f || v < -1e-3f || u + v > 1.001f)
                continue;
            // The line of sight also meets the back of the head; the largest Z is the front.
            front = MathF.Max(front, u * a.Z + v * b.Z + (1 - u - v) * c.Z);
        }
        return front;
    }
}
