/*
 * Turns a row of stations, each a centre with a width and a depth, into a closed or open skin of
 * triangles and quads. Build reads the stations from the text and BuildBall computes them for an
 * ellipsoid; both then call AddRings and after it AddSkin. AddRings orients every station, puts
 * its points into the part and notes them in the shared list of rings, caps included. AddSkin
 * joins each ring to the next in that list, so the list must run from start to end.
 */
namespace Kestrin.Studio;

/// <summary>A skin drawn over a row of rings: limbs, robes, locks of hair, hats and balls.</summary>
sealed class Tube
{
    static readonly Vector3 InsideShade = new(.36f, .35f, .46f);

    readonly record struct Station(Vector3 Centre, float Width, float Depth)
    {
        /// <summary>
        /// Both radii must vanish; a ring that is flat in one direction only keeps all its points.
        /// </summary>
        public bool IsPoint => Width < 1e-4f && Depth < 1e-4f;
    }

    readonly Part part;
    readonly Station[] stations;
    /// <summary>
    /// Points holds one number for a tip and otherwise one for each side. A cap's rings carry the
    /// station of their end, from which AddSkin takes the colour.
    /// </summary>
    readonly List<(int[] Points, int Station)> rings = [];

    readonly int sides,
        folds;
    readonly float squareness,
        fold,
        spin,
        twist;
    readonly bool hasEvenFolds;

    /// <summary>Colours for the sides in turn, as on an umbrella or a balloon.</summary>
    readonly Vector3[] stripes;

    Tube(Part part, XElement shape, Station[] stations, Palette palette)
    {
        this.part = part;
        this.stations = stations;
        sides = shape.Whole("sides", 8);
        folds = shape.Whole("folds");
        fold = shape.Number("fold", .1f);
        spin = shape.Number("spin");
        twist = shape.Number("twist");
        squareness = shape.Number("sq", 2);
        hasEvenFolds = shape.Flag("even");
        stripes = palette.Many(shape.Text("stripes"));
    }

    /// <summary><c>p</c> holds the stations: x y z width [depth].</summary>
    public static void Build(Part part, XElement shape, Palette palette)
    {
        int between = shape.Whole("smooth");
        // A row of four numbers has no depth, so its width is used twice.
        var rows = Xml.Rows(shape.Text("p")).Select(row => row.Length == 4 ? [.. row, row[3]] : row).ToArray();
        var stations = Curve
            .Smooth(rows, between)
            .Select(row => new Station(new(row[0], row[1], row[2]), MathF.Max(0, row[3]), MathF.Max(0, row[4])));
        var tube = new Tube(part, shape, stations.ToArray(), palette);

        // One word serves both ends; two words name the start and the end.
        var caps = shape.Text("cap", "round").Split(' ');
        tube.AddRings(shape.Vector("front", Vector3.UnitZ), shape.Flag("level"), caps[0], caps[^1]);

        var colors = palette.Many(shape.Text("mats", shape.Text("mat", "main")));
        tube.AddSkin(colors, between + 1, shape.Whole("inside"));
    }

    /// <summary>An ellipsoid of the radii <c>r</c>; <c>from=".5"</c> makes the upper half, a dome.</summary>
    public static void BuildBall(Part part, XElement shape, Palette palette)
    {
        var radius = shape.Vector("r", new(.05f));
        int count = shape.Whole("rings", 5);
        float squareness = shape.Number("sqv", shape.Number("sq", 2)),
            from = shape.Number("from");
        var stations = Enumerable
            .Range(0, count + 1)
            .Select(i =>
            {
                // Goes from the bottom up: 0 degrees is the lowest point, 180 the top. With from
                // at .5 it starts at 90 degrees, the equator.
                float angle = MathF.PI * (from + (1 - from) * i / count);
                // The poles get an exact zero. The sine of MathF.PI is a tiny negative number, and
                // a broken power of that would be NaN.
                float width = i == count || i == 0 && from == 0 ? 0 : MathF.Pow(MathF.Sin(angle), 2 / squareness);
                var centre = new Vector3(0, -Curve.Square(MathF.Cos(angle), squareness) * radius.Y, 0);
                return new Station(centre, width * radius.X, width * radius.Z);
            });
        var tube = new Tube(part, shape, stations.ToArray(), palette);
        tube.AddRings(Vector3.UnitZ, level: true, "none", "none");
        tube.AddSkin(palette.Many(shape.Text("mats", shape.Text("mat", "main"))), 1, 0);
    }

    void AddRings(Vector3 front, bool level, string startCap, string endCap)
    {
        int last = stations.Length - 1;
        var axis = LevelAxis(level);
        Vector3 along = default,
            depth = default;
        for (int i = 0; i <= last; i++)
        {
            var direction = axis ?? Direction(i);
            // Keeps the previous direction where the new one is undefined or turns back by more
            // than about 100 degrees, since a ring flipped over would cross the skin.
            if (i > 0 && (float.IsNaN(direction.X) || Vector3.Dot(direction, along) < -.2f))
                direction = along;
            along = direction;
            // The front can't guide the first ring if it lies within about 26 degrees of the
            // tube's direction, so y takes over.
            if (i == 0)
                depth = MathF.Abs(Vector3.Dot(front, along)) > .9f ? Vector3.UnitY : front;
            // The depth is carried on from ring to ring and only made square to the new direction.
            // This keeps neighbouring rings from turning against each other.
            depth = Vector3.Normalize(depth - along * Vector3.Dot(depth, along));

            if (i == 0)
                AddCap(i, startCap, along, depth, -1);
            AddRing(i, stations[i], along, depth);
            if (i == last)
                AddCap(i, endCap, along, depth, 1);
        }
    }

    /// <summary>Rings of a straight tube, or of one marked as level, all lie in parallel planes.</summary>
    Vector3? LevelAxis(bool level)
    {
        var start = stations[0].Centre;
        // The line runs from the first station to the farthest one; the cross product below gives
        // each centre's distance from it.
        var axis = Vector3.Normalize(stations.MaxBy(s => (s.Centre - start).LengthSquared()).Centre - start);
        if (stations.All(s => Vector3.Cross(s.Centre - start, axis).Length() < 1e-4f))
            return axis;
        if (!level)
            return null;
        // A bent tube marked as level takes the main axis nearest to its line, with its sign: (.3,
        // -.8, .5) gives (0, -1, 0).
        var size = Vector3.Abs(axis);
        if (size.Y >= size.X && size.Y >= size.Z)
            return new(0, MathF.Sign(axis.Y), 0);
        return size.Z >= size.X ? new(0, 0, MathF.Sign(axis.Z)) : new(MathF.Sign(axis.X), 0, 0);
    }

    Vector3 Direction(int i)
    {
        // The tiny addition keeps two stations at the same place from giving NaN.
        Vector3 Step(int from) => Vector3.Normalize(stations[from + 1].Centre - stations[from].Centre + new Vector3(1e-7f));
        if (i == 0)
            return Step(0);
        if (i == stations.Length - 1)
            return Step(i - 1);
        // Two opposite steps can cancel out to NaN, which AddRings replaces.
        return Vector3.Normalize(Step(i - 1) + Step(i));
    }

    void AddCap(int i, string cap, Vector3 along, Vector3 depth, int side)
    {
        var end = stations[i];
        // The smaller radius sets the height, negative at the start so that the cap points away
        // from the tube. An end that is already a point gets no cap.
        float height = MathF.Min(end.Width, end.Depth) * side;
        if (cap == "none" || MathF.Abs(height) < 1e-4f)
            return;
        // A flat cap has its tip in the plane of the ring. Any word but none, flat and round gives
        // a cone. With both radii .1, a round cap has a shoulder of radius .072 at .062 and its
        // tip at .095.
        var tip = new Station(end.Centre + along * height * (cap == "flat" ? 0 : .95f), 0, 0);
        var shoulder = new Station(end.Centre + along * height * .62f, end.Width * .72f, end.Depth * .72f);
        if (side < 0)
            AddRing(i, tip, along, depth);
        if (cap == "round")
            AddRing(i, shoulder, along, depth);
        if (side > 0)
            AddRing(i, tip, along, depth);
    }

    void AddRing(int i, Station ring, Vector3 along, Vector3 depth)
    {
        if (ring.IsPoint)
        {
            rings.Add(([part.Add(ring.Centre)], i));
            return;
        }
        var width = Vector3.Cross(along, depth);
        float progress = i / (stations.Length - 1f);
        var points = new int[sides];
        for (int k = 0; k < sides; k++)
        {
            // Side 0 lies towards the depth. The spin turns all rings alike, while the twist grows
            // from nothing at the first station to its full value at the last.
            float angle = (k * 360f / sides + spin + twist * progress) * Angles.ToRadians;
            float wave = folds > 0 ? 1 + fold * (hasEvenFolds ? 1 : progress) * MathF.Cos(folds * angle) : 1;
            points[k] = part.Add(
                ring.Centre
                    + width * (ring.Width * wave * Curve.Square(MathF.Sin(angle), squareness))
                    + depth * (ring.Depth * wave * Curve.Square(MathF.Cos(angle), squareness))
            );
        }
        rings.Add((points, i));
    }

    /// <summary>One colour for each span between stations.</summary>
    /// <param name="inside">This many spans at the end lie in shadow.</param>
    void AddSkin(Vector3[] colors, int ringsPerSpan, int inside)
    {
        for (int i = 0; i + 1 < rings.Count; i++)
        {
            var (lower, station) = rings[i];
            var upper = rings[i + 1].Points;
            // The last station begins no span, so it counts with the one before. At 3 rings a span
            // and 10 stations, stations 3 to 5 are span 1, and station 9 counts as 8, in span 2.
            // The last colour serves all further spans.
            int span = Math.Min(station, stations.Length - 2) / ringsPerSpan;
            var color = colors[Math.Min(span, colors.Length - 1)];
            // Counts strips between neighbouring rings, so smoothed rings and caps count too: of 6
            // rings with 2 inside, strips 3 and 4 are darkened.
            if (i >= rings.Count - 1 - inside)
                color *= InsideShade;
            AddSpan(lower, upper, color);
        }
    }

    void AddSpan(int[] lower, int[] upper, Vector3 color)
    {
        if (lower.Length == 1 && upper.Length == 1)
            return;
        for (int i = 0; i < sides; i++)
        {
            int next = (i + 1) % sides;
            // Stripes replace the span's colour, its shade included.
            if (stripes.Length > 0)
                color = stripes[i % stripes.Length];
            if (lower.Length == 1)
                part.Add(lower[0], upper[next], upper[i], color);
            else if (upper.Length == 1)
                part.Add(lower[i], lower[next], upper[0], color);
            else
                part.Add(lower[i], lower[next], upper[next], upper[i], color);
        }
    }
}
