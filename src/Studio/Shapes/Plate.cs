/*
 * Turns rows of corners into a solid plate. Outline mirrors, smooths and orders the corners, Inset
 * draws them in for the bevelled faces, and Build stacks the results as rings from front to back,
 * joins them with walls and closes the ends through Triangulate or AddDome. Each ring has equally
 * many points in the same order, so point i of one ring belongs to point i of the next. Inset,
 * Triangulate and the direction of the walls rely on the anticlockwise order that Outline ensures.
 */
namespace Kestrin.Studio;

/// <summary>
/// A flat thing cut along an outline, with bevelled edges: blades, boards, badges. <c>open</c> leaves out the back.
/// </summary>
static class Plate
{
    /// <summary><c>p</c> holds the corners: x y [1 = a hard corner between smooth ones].</summary>
    public static void Build(Part part, XElement shape, Palette palette)
    {
        var color = palette[shape.Text("mat", "main")];
        var rim = shape.Attribute("rim") is { } edge ? palette[edge.Value] : color;
        var outline = Outline(Xml.Rows(shape.Text("p")), shape.Whole("smooth"), shape.Flag("sym"));
        float bevel = shape.Number("bevel", .01f);
        var face = bevel > 0 ? Inset(outline, bevel) : outline;
        int count = outline.Length;
        float half = shape.Number("thick", .03f) / 2,
            wall = shape.Number("wall"),
            bend = shape.Number("bend");

        void AddRing(Vector2[] corners, float z)
        {
            // Bending moves a point back by the square of its x: with bend 2, x = .1 sinks by .02.
            // Every ring sinks alike, so the thickness along z stays.
            foreach (var corner in corners)
                part.Add(new Vector3(corner, z - bend * corner.X * corner.X));
        }
        AddRing(face, half);
        // A wall is the share of the thickness that stays upright between the bevels: thick .03
        // and wall .5 put rings at .015, .0075, -.0075 and -.015. Without it the bevels meet in a
        // ridge at 0.
        if (wall > 0)
        {
            AddRing(outline, half * wall);
            AddRing(outline, -half * wall);
        }
        else if (bevel > 0)
            AddRing(outline, 0);
        AddRing(face, -half);

        // Where the last ring starts, taken before AddDome adds its middle points. Three rings of
        // 8 give 16, so the walls start at 0 and 8.
        int back = part.Points.Count - count;
        for (int ring = 0; ring < back; ring += count)
        for (int i = 0; i < count; i++)
        {
            int next = (i + 1) % count;
            part.Add(ring + i, ring + count + i, ring + count + next, ring + next, rim);
        }

        if (shape.Attribute("dome") != null)
            AddDome(part, shape, face, half, back, color);
        else
            foreach (var (a, b, c) in Triangulate(face))
            {
                part.Add(a, b, c, color);
                // The back swaps b and c so that it looks the other way.
                if (!shape.Flag("open"))
                    part.Add(back + a, back + c, back + b, color);
            }
    }

    /// <summary>Lifts the middle of both sides, or of the front alone.</summary>
    static void AddDome(Part part, XElement shape, Vector2[] face, float half, int back, Vector3 color)
    {
        var middle = face.Aggregate((a, b) => a + b) / face.Length;
        if (shape.Attribute("mid") is { } mid)
        {
            var numbers = Xml.Numbers(mid.Value);
            middle = new(numbers[0], numbers[1]);
        }
        float lift = shape.Number("dome");
        int front = part.Add(new Vector3(middle, half + lift));
        // With "flat" the rear point stays level with the back face, and only the front swells.
        int rear = part.Add(new Vector3(middle, -half - (shape.Flag("flat") ? 0 : lift)));
        for (int i = 0; i < face.Length; i++)
        {
            int next = (i + 1) % face.Length;
            part.Add(i, next, front, color);
            part.Add(back + next, back + i, rear, color);
        }
    }

    /// <summary>The corners, mirrored and smoothed, anticlockwise.</summary>
    static Vector2[] Outline(float[][] rows, int between, bool symmetric)
    {
        if (symmetric)
        {
            // Reversed, so that the outline runs on round to its start. Corners on the axis are
            // left out, or they would stand there twice.
            var mirrored = rows.Reverse().Where(row => MathF.Abs(row[0]) > 1e-5f).Select(row => (float[])[-row[0], .. row[1..]]);
            rows = [.. rows, .. mirrored];
        }
        int count = rows.Length;
        Vector2 At(int i) => new(rows[(i + count) % count][0], rows[(i + count) % count][1]);
        bool IsHard(int i) => rows[i % count].Length > 2;

        var result = new List<Vector2>();
        for (int i = 0; i < count; i++)
        {
            var before = At(i - 1);
            var start = At(i);
            var end = At(i + 1);
            var after = At(i + 2);
            result.Add(start);
            // Between two hard corners the edge stays straight and needs no points.
            if (IsHard(i) && IsHard(i + 1))
                continue;
            // A smooth corner takes its tangent from both neighbours, a hard one from this edge
            // alone, so the curve beyond it has no pull.
            var leave = IsHard(i) ? end - start : (end - before) / 2;
            var arrive = IsHard(i + 1) ? end - start : (after - start) / 2;
            for (int step = 1; step <= between; step++)
            {
                float t = step / (between + 1f),
                    t2 = t * t,
                    t3 = t2 * t;
                // A cubic Hermite curve: halfway, the weights are .5, .125, .5 and -.125.
                result.Add(
                    start * (2 * t3 - 3 * t2 + 1) + leave * (t3 - 2 * t2 + t) + end * (-2 * t3 + 3 * t2) + arrive * (t3 - t2)
                );
            }
        }
        // Twice the signed area; below zero the corners run clockwise.
        float area = 0;
        for (int i = 0; i < result.Count; i++)
            area += Cross(result[i], result[(i + 1) % result.Count]);
        if (area < 0)
            result.Reverse();
        return [.. result];
    }

    /// <summary>
    /// Shifts both edges of a corner inwards by the bevel. Neighbouring corners must differ, since
    /// an edge without length has no direction.
    /// </summary>
    static Vector2[] Inset(Vector2[] outline, float bevel)
    {
        int count = outline.Length;
        var result = new Vector2[count];
        for (int i = 0; i < count; i++)
        {
            var arriving = Vector2.Normalize(outline[i] - outline[(i + count - 1) % count]);
            var leaving = Vector2.Normalize(outline[(i + 1) % count] - outline[i]);
            var normal = new Vector2(-arriving.Y, arriving.X);
            var inwards = normal + new Vector2(-leaving.Y, leaving.X);
            float length = inwards.Length();
            // At a thin tip the two normals nearly cancel out, so the way back along both edges is
            // taken instead.
            inwards = length < .3f ? leaving - arriving : inwards / length;
            // Dividing by the cosine keeps the bevel's width: a right angle moves by .0141 for a
            // bevel of .01. The floor of .45 keeps sharp corners from shooting far inwards.
            result[i] = outline[i] + inwards * bevel / MathF.Max(.45f, Vector2.Dot(inwards, normal));
        }
        return result;
    }

    static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;

    /// <summary>Triangulates by ear clipping, always the ear with the shortest new edge.</summary>
    static List<(int, int, int)> Triangulate(Vector2[] corners)
    {
        float Side(int a, int b, int c) => Cross(corners[b] - corners[a], corners[c] - corners[a]);
        var left = Enumerable.Range(0, corners.Length).ToList();
        var result = new List<(int, int, int)>();
        while (left.Count > 3)
        {
            // Stays 0 if no corner qualifies, so each round still removes one and the loop ends.
            int best = 0;
            float shortest = float.MaxValue;
            for (int i = 0; i < left.Count; i++)
            {
                var (a, b, c) = Ear(i);
                float length = (corners[a] - corners[c]).Length();
                // Only corners that turn left can be ears; hollow and straight ones are passed
                // over.
                if (length >= shortest || Side(a, b, c) <= 0)
                    continue;
                // Corners on the edge count as inside, so an ear that touches another corner is
                // refused.
                bool IsInside(int k) => Side(a, b, k) >= 0 && Side(b, c, k) >= 0 && Side(c, a, k) >= 0;
                if (left.Any(k => k != a && k != b && k != c && IsInside(k)))
                    continue;
                best = i;
                shortest = length;
            }
            result.Add(Ear(best));
            left.RemoveAt(best);
        }
        // With three corners left, the ear at 1 is 0, 1, 2 in their order.
        result.Add(Ear(1));
        return result;

        (int, int, int) Ear(int i) => (left[(i + left.Count - 1) % left.Count], left[i], left[(i + 1) % left.Count]);
    }
}
