/*
 * Builds the ground and the flat marks upon it, all into one Surface. The constructor reads the
 * profiles and calls Draw, so the ground is there before Spots, Stroke or Pool add to it. Those
 * three work out outlines in road coordinates and hand them to Flat, which lays each corner on the
 * ground by asking Height. Pools and strokes are counted, and each later one is raised a little,
 * so the order of calls decides what lies on top.
 */
namespace Kestrin.Studio.Places;

/// <summary>
/// The ground: the flat road and, on either side, a profile drawn along it. A profile row is
/// "distance from the road's edge, height, colour from here outwards, wobble of this border".
/// </summary>
public sealed class Land
{
    const float Before = 22,
        Behind = 46;

    /// <summary>
    /// One row of a profile. Distance and Wobble are multiplied by the road's Reach, so a profile
    /// narrows and widens with it. Rows must come in rising Distance, as Height takes the last one
    /// that is not beyond the point.
    /// </summary>
    readonly record struct Band(float Distance, float Height, Vector3 Color, float Wobble);

    readonly Road road;
    readonly Palette palette;
    readonly Band[] left,
        right;
    int pools,
        strokes; // later ones lie on top of earlier ones

    public Surface Surface { get; } = new();

    public Land(Road road, IEnumerable<XElement> profiles, Palette palette)
    {
        this.road = road;
        this.palette = palette;
        left = right = [];
        // A profile that names no side sets both, and a later one replaces an earlier one whole. A
        // "left" after such a one changes the left and keeps the right.
        foreach (var e in profiles)
        {
            var bands = Xml.WordRows(e.Text("p"))
                .Select(r => new Band(Xml.Number(r[0]), Xml.Number(r[1]), palette[r[2]], r.Length > 3 ? Xml.Number(r[3]) : 0))
                .ToArray();
            if (e.Text("side") != "right")
                left = bands;
            if (e.Text("side") != "left")
                right = bands;
        }
        Draw();
    }

    /// <summary>Height of the ground at a point given in road coordinates.</summary>
    public float Height(float x, float z)
    {
        // Metres from the edge, divided by Reach. With half width 3, Reach 1 and rows at distance
        // 0, height 0 and distance 4, height 2, x = 4 gives outside 1, t .25 and height .5. Short
        // of the first row the ground is at 0; beyond the last it stays level.
        var outside = (MathF.Abs(x) - road.HalfWidth(z)) / MathF.Max(road.Reach(z), .01f);
        if (outside <= 0)
            return 0;
        var bands = x < 0 ? left : right;
        var i = Array.FindLastIndex(bands, b => b.Distance <= outside);
        if (i < 0)
            return 0;
        if (i == bands.Length - 1)
            return bands[i].Height;
        var t = (outside - bands[i].Distance) / (bands[i + 1].Distance - bands[i].Distance);
        return bands[i].Height + (bands[i + 1].Height - bands[i].Height) * t;
    }

    void Draw()
    {
        var ground = new Part { Crease = 34 };
        var first = road.Start - (road.Ends ? 0 : Before);
        // Whole steps only, so the far end can be off by half a step. A road from 0 to 60 with
        // step 2 and without Ends starts at -22 and reaches 106: 128 / 2 = 64 pieces.
        var count = (int)MathF.Round((road.End + (road.Ends ? 0 : Behind) - first) / road.Step);
        float z(int row) => first + row * road.Step;

        for (var i = 0; i < count; i++)
        {
            var (a, b) = (z(i), z(i + 1));
            Strip(
                ground,
                road.World(-road.HalfWidth(a), a),
                road.World(-road.HalfWidth(b), b),
                road.World(road.HalfWidth(a), a),
                road.World(road.HalfWidth(b), b),
                palette["road"]
            );
        }
        foreach (var (bands, side) in new[] { (left, -1f), (right, 1f) })
        {
            var grid = new int[bands.Length, count + 1];
            for (var k = 0; k < bands.Length; k++)
            for (var i = 0; i <= count; i++)
            {
                // The weights in Wobble add up to 1, so a border strays by no more than its own
                // Wobble times Reach. The terms with k and side shift the wave, or all borders
                // would swing together. Heights of wobbling rows vary by up to a quarter as well;
                // Height knows only the plain profile.
                var wave = bands[k].Wobble * Wobble(i * 1.7f + k * 5.3f + side);
                var x = side * (road.HalfWidth(z(i)) + (bands[k].Distance + wave) * road.Reach(z(i)));
                grid[k, i] = ground.Add(
                    road.World(x, z(i), bands[k].Height * (1 + .25f * Math.Sign(bands[k].Wobble) * Wobble(i * .9f + k * 2)))
                );
            }
            // A row's colour fills the strip out to the next row. The last row is just the outer
            // border, so a profile needs two rows to be seen.
            for (var k = 0; k < bands.Length - 1; k++)
            for (var i = 0; i < count; i++)
            {
                var (a, b, c, d) = (grid[k, i], grid[k, i + 1], grid[k + 1, i + 1], grid[k + 1, i]);
                // The sides mirror each other, so one takes its corners in reverse; that way both
                // face the same way as the road.
                if (side < 0)
                    ground.Add(a, b, c, d, bands[k].Color);
                else
                    ground.Add(d, c, b, a, bands[k].Color);
            }
        }
        Surface.Add(ground);

        static float Wobble(float t) => MathF.Sin(t * 1.3f) * .6f + MathF.Sin(t * 2.9f + 1) * .4f;
    }

    static void Strip(Part ground, Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector3 color) =>
        ground.Add(ground.Add(c), ground.Add(d), ground.Add(b), ground.Add(a), color);

    /// <summary>
    /// Flat marks that tell what one walks on. Slabs lie in rows across the road; blobs are strewn where "band"
    /// says, in metres outside the road's edge (negative: on the road).
    /// </summary>
    public void Spots(XElement e)
    {
        // The same seed gives the same marks. Each draw shifts those after it, so one more call to
        // random in Slabs or Blobs moves marks in places already laid out.
        var random = new Random(e.Whole("seed", 1));
        var colors = e.Text("mat", "road-1").Split(' ').Select(m => palette[m]).ToArray();
        var from = e.Number("from", road.Start);
        var to = e.Number("to", road.End);
        if (e.Text("shape") == "slab")
            Slabs(e, random, colors, from, to);
        else
            Blobs(e, random, colors, from, to);
    }

    void Slabs(XElement e, Random random, Vector3[] colors, float from, float to)
    {
        var size = e.Pair("size", new Vector2(1.2f, .8f));
        var gap = e.Number("gap", .06f);
        var chance = e.Number("chance", .4f);
        var row = 0;
        // Both sizes are loop steps and must be above zero.
        for (var z = from; z < to; z += size.Y, row++)
        {
            var half = road.HalfWidth(z + size.Y / 2) - e.Number("margin", .25f);
            for (var x = -half - (row % 2) * size.X * e.Number("bond", .5f); x < half; x += size.X)
            {
                if (random.NextSingle() > chance)
                    continue;
                var (a, b) = (MathF.Max(x, -half) + gap / 2, MathF.Min(x + size.X, half) - gap / 2);
                // Slabs are cut at the road's edge, and scraps under 30 % of a slab are left out.
                // With the defaults an odd row starts with half a slab: .6 less the gap of .06 is
                // .54, above .36, so it stays.
                if (b - a < size.X * .3f)
                    continue;
                Flat(
                    [new(a, z + gap / 2), new(a, z + size.Y - gap / 2), new(b, z + size.Y - gap / 2), new(b, z + gap / 2)],
                    colors[random.Next(colors.Length)],
                    .012f
                );
            }
        }
    }

    void Blobs(XElement e, Random random, Vector3[] colors, float from, float to)
    {
        var band = e.Pair("band", new Vector2(-3, 0));
        var radius = e.Pair("r", new Vector2(.1f, .4f));
        var sides = e.Whole("sides", 7);
        for (var i = 0; i < e.Whole("n", 30); i++)
        {
            var z = from + (to - from) * random.NextSingle();
            var side = e.Text("side") switch
            {
                "left" => -1,
                "right" => 1,
                _ => random.Next(2) * 2 - 1,
            };
            var x = side * (road.HalfWidth(z) + band.X + (band.Y - band.X) * random.NextSingle());
            // Squaring favours small blobs: a draw of .5 gives .1 + .3 * .25 = .175 m with the
            // default radii.
            var r = radius.X + (radius.Y - radius.X) * MathF.Pow(random.NextSingle(), 2);
            var lift = MathF.Abs(x) < road.HalfWidth(z) ? .014f : .05f; // beside the road the ground is uneven
            // Blobs drawn one after another get different heights, so they do not flicker where
            // they overlap.
            Blob(x, z, r * 1.3f, r * .8f, sides, random.Next(), colors[random.Next(colors.Length)], lift + i % 5 * .002f);
        }
    }

    /// <summary>
    /// Corners round an ellipse, each set to between .8 and 1.15 of its radius. The same seed and
    /// number of sides give the same dents at any size, so the three layers of a pool fit into each
    /// other.
    /// </summary>
    void Blob(float x, float z, float rx, float rz, int sides, int seed, Vector3 color, float lift)
    {
        // Seed 0 draws a true circle.
        var random = new Random(seed);
        var points = Enumerable
            .Range(0, sides)
            .Select(i =>
            {
                var a = i * MathF.Tau / sides;
                var k = seed == 0 ? 1 : .8f + .35f * random.NextSingle();
                return new Vector2(x + MathF.Sin(a) * rx * k, z + MathF.Cos(a) * rz * k);
            })
            .ToArray();
        Flat(points, color, lift);
    }

    /// <summary>A painted line: wheel tracks, chalk, rails. Follows the bends of the road.</summary>
    public void Stroke(XElement e)
    {
        var points = Xml.Rows(e.Text("p")).Select(r => new Vector2(r[0], r[1])).ToArray();
        var half = e.Number("w", .12f) / 2;
        var color = palette[e.Text("mat", "road-.3")];
        var dash = e.Number("dash", 1f); // the share of each piece that is drawn
        var lift = .022f + strokes++ * .003f;
        for (var i = 0; i < points.Length - 1; i++)
        {
            var (a, b) = (points[i], points[i + 1]);
            // Neighbouring points must differ, or there is no direction to normalize.
            var along = Vector2.Normalize(b - a);
            var side = new Vector2(along.Y, -along.X) * half;
            // 5 m with pieces of 2 m gives 2 pieces of 2.5 m, and a dash of .5 draws 1.25 m of
            // each. Solid lines are cut up too, because only the corners of a piece follow the
            // road and the ground.
            var pieces = Math.Max(1, (int)((b - a).Length() / e.Number("piece", 2f)));
            for (var k = 0; k < pieces; k++)
            {
                var (from, to) = (Vector2.Lerp(a, b, k / (float)pieces), Vector2.Lerp(a, b, (k + dash) / pieces));
                Flat([from - side, to - side, to + side, from + side], color, lift);
            }
        }
    }

    /// <summary>Water, ice, rugs: a dark rim, a light edge and the surface. "at" in road coordinates.</summary>
    public void Pool(XElement e)
    {
        var at = e.Pair("at", Vector2.Zero);
        var r = e.Pair("r", new Vector2(2, 1.5f));
        var seed = e.Whole("seed", 3);
        var sides = e.Whole("sides", 15);
        var color = palette[e.Text("mat", "water")];
        // A pool's layers lie at .04, .042 and .044, and the next pool starts at .048, so its rim
        // covers the surface of the one before.
        var lift = .04f + pools++ * .008f;
        Blob(at.X, at.Y, r.X + .09f, r.Y + .09f, sides, seed, palette[e.Text("rim", "edge")], lift);
        Blob(at.X, at.Y, r.X, r.Y, sides, seed, palette[e.Text("edge", e.Text("mat", "water") + "+1")], lift + .002f);
        Blob(at.X, at.Y - .06f, r.X - .16f, r.Y - .16f, sides, seed, color, lift + .004f);
    }

    /// <summary>
    /// Turns an outline into a fan of triangles round its first point, so the points must come in
    /// order around the shape. Each corner gets its own ground height plus the lift.
    /// </summary>
    void Flat(Vector2[] points, Vector3 color, float lift)
    {
        // A part of its own, so that corner numbers start at 0 and match the points, and a flip
        // turns this mark alone.
        var mark = new Part();
        foreach (var p in points)
            mark.Add(road.World(p.X, p.Y, Height(p.X, p.Y) + lift));
        for (var i = 1; i < points.Length - 1; i++)
            mark.Add(0, i, i + 1, color);
        // The whole area tells which side is up; single triangles of a dented shape may lie the other way round.
        if (mark.Triangles.Sum(t => mark.Cross(t).Y) < 0)
            mark.Flip();
        Surface.Add(mark);
    }
}
