/*
 * Turns a list of elements into a place: colours, road and ground first, then named points, then
 * marks, backdrops and props. The order matters, since Put asks Land for the height to stand on
 * and Scatter reads the Instances placed so far. Apart from scatter, elements are handled in the
 * order given. Put is the one way in for props, used directly and by Row and Scatter, and fills
 * both Instances and Lamps. Colours by the hour are left to Time, which reads the elements again
 * when asked.
 */
namespace Kestrin.Studio.Places;

/// <summary>A prop on its spot, kept for checks and for cameras that look from the side.</summary>
public sealed record Instance(Prop Prop, Matrix4x4 Matrix, Vector2 At, float Yaw, float Size)
{
    /// <summary>
    /// Measured from the spot it stands on, not from the road's level.
    /// </summary>
    public float Top => Prop.Height * Size;

    /// <summary>A balloon overhead would put the whole deck into the shade.</summary>
    public bool Floats => Matrix.Translation.Y > 4;
}

/// <summary>The colours of one time of day. Nothing else of a place changes with the hour.</summary>
public sealed record TimeOfDay(
    string Name,
    Vector3 Sun,
    Vector3 Shade,
    Vector3 Haze,
    float Near,
    float Far,
    float Thick,
    Vector3 Sky,
    Vector3 Disc,
    Vector2 DiscAt,
    Vector3 Lamp,
    float Glow,
    Vector3 Rim
);

/// <summary>A place as built from its text and its kit.</summary>
public sealed class Place
{
    public string Name { get; }
    public string Title { get; }
    public string Kit { get; }
    public Road Road { get; }
    public Land Land { get; }
    public List<Flat> Flats { get; } = [];
    public List<Instance> Instances { get; } = [];
    public List<Lamp> Lamps { get; } = [];
    /// <summary>
    /// In road coordinates: X across the road, Y along it.
    /// </summary>
    public Dictionary<string, Vector2[]> Points { get; } = [];
    /// <summary>
    /// Built on first use and then kept. It is handed the whole place, so ask for it only once the
    /// constructor is through.
    /// </summary>
    public Walk Walk => walk ??= new Walk(this, All("walk").Last());
    /// <summary>
    /// A prop counts again for each of its instances, even if they share one surface.
    /// </summary>
    public int Triangles =>
        Land.Surface.Triangles + Flats.Sum(f => f.Surface.Triangles) + Instances.Sum(i => i.Prop.Surface.Triangles);

    readonly XElement[] elements;
    readonly Palette palette;
    Walk? walk;

    public Place(XElement text, XElement[] elements, IReadOnlyDictionary<string, XElement> props)
    {
        Name = text.Text("name");
        Title = text.Text("title");
        Kit = text.Text("kit");
        this.elements = elements;
        palette = new Palette(All("colors").SelectMany(e => e.Attributes()));
        // The last "road" wins, and so does the last "points" below: they replace earlier ones
        // whole and are not merged. Without any, Last throws.
        Road = new Road(All("road").Last());
        Land = new Land(Road, All("land"), palette);
        foreach (var a in All("points").Last().Attributes())
            Points[a.Name.LocalName] = Xml.Rows(a.Value).Select(r => new Vector2(r[0], r[1])).ToArray();

        var library = new PropLibrary(props, palette);
        // Strewn things come last and look for room between the others.
        foreach (var e in elements.OrderBy(e => e.Name == "scatter"))
            switch (e.Name.LocalName)
            {
                case "spots":
                    Land.Spots(e);
                    break;
                case "pool":
                    Land.Pool(e);
                    break;
                case "stroke":
                    Land.Stroke(e);
                    break;
                case "flat":
                    Flats.Add(Horizon.Cut(e, Road, palette));
                    break;
                case "use":
                    Put(library, e, e.Pair("at", Vector2.Zero));
                    break;
                case "row":
                    Row(library, e);
                    break;
                case "scatter":
                    Scatter(library, e);
                    break;
            }
    }

    /// <summary>
    /// Keeps the order of the elements. PlaceBook puts the common ones first, then the kit's, then
    /// the place's own, so the last match is the most particular one.
    /// </summary>
    IEnumerable<XElement> All(string name) => elements.Where(e => e.Name.LocalName == name);

    /// <summary>
    /// Each key comes from the last layer of that name which has it. If the common layer sets sun
    /// and haze and the place's own only haze, the sun is the common one and the haze the place's.
    /// A key that no layer has makes Last throw.
    /// </summary>
    public TimeOfDay Time(string name)
    {
        var layers = All("time").Where(t => t.Text("name") == name).ToArray();
        string get(string key) => layers.Last(t => t.Attribute(key) != null).Text(key);
        Vector3 color(string key) => Palette.Hex(get(key));
        float number(string key) => Xml.Number(get(key));
        return new(
            name,
            color("sun"),
            color("shade"),
            color("haze"),
            number("near"),
            number("far"),
            number("thick"),
            color("sky"),
            color("disc"),
            new(number("discright"), number("discup")),
            color("lamp"),
            number("glow"),
            color("rim")
        );
    }

    /// <summary>
    /// "turn" 0 looks back at whoever comes along the road, 90 looks across it; that holds on both sides.
    /// </summary>
    void Put(PropLibrary library, XElement e, Vector2 at, float size = 1, float turn = 0)
    {
        var prop = library.Get(e);
        // The element's own turn and the caller's add up, as the two sizes below multiply.
        var angle = e.Number("turn", 0f) + turn;
        var towardsRoad = at.X > 0 ? -1 : 1;
        // On a straight piece, turn 90 gives a yaw of 90 degrees for x above 0 and 270 otherwise,
        // so the two sides mirror each other. Taking off the bend turns the prop along with the
        // road.
        var yaw = (180 + towardsRoad * angle - Road.Bend(at.Y)) * Angles.ToRadians;
        size *= e.Number("size", 1f);
        // "level" replaces the height of the ground, while "y" is added to whichever of the two
        // applies.
        var height = e.Number("level", Land.Height(at.X, at.Y)) + e.Number("y", 0f);
        // Applied from left to right: scaled and turned about its own origin first, then moved.
        // Moving first would swing the prop round the middle of the world.
        var matrix =
            Matrix4x4.CreateScale(size)
            * Matrix4x4.CreateRotationY(yaw)
            * Matrix4x4.CreateTranslation(Road.World(at.X, at.Y, height));
        Instances.Add(new(prop, matrix, at, yaw, size));
        foreach (var lamp in prop.Lamps)
            Lamps.Add(new(Vector3.Transform(lamp.At, matrix), lamp.Radius * size));
    }

    /// <summary>The same thing again and again along the road's edge: lamps, fences, kerbs.</summary>
    void Row(PropLibrary library, XElement e)
    {
        // Must be above zero, or the loop below does not end.
        var step = e.Number("step", 4f);
        // Each gap is "from, to" along the road, both ends included, with an optional -1 or 1 for
        // one side only. Things after a gap keep their places, as z steps on through it.
        var gaps = e.Attribute("skip") is { } skip ? Xml.Rows(skip.Value) : [];
        // Put adds the element's "turn" itself, so this is only the default for a row without one.
        var turn = e.Attribute("turn") == null ? 90 : 0;
        // "shift" moves the right side only: from 0 with step 4 and shift 2, the left stands at 0,
        // 4, 8 and the right at 2, 6, 10.
        foreach (
            var side in e.Text("side", "both") switch
            {
                "left" => [-1],
                "right" => [1],
                _ => new[] { -1, 1 },
            }
        )
            for (
                var z = e.Number("from", Road.Start) + (side > 0 ? e.Number("shift", 0f) : 0);
                z <= e.Number("to", Road.End);
                z += step
            )
                if (!gaps.Any(g => z >= g[0] && z <= g[1] && (g.Length < 3 || g[2] == side)))
                    Put(library, e, new(side * (Road.HalfWidth(z) + e.Number("off", .5f)), z), 1, turn);
    }

    /// <summary>Small things strewn beside the road, never on top of each other or of larger props.</summary>
    void Scatter(PropLibrary library, XElement e)
    {
        var random = new Random(e.Whole("seed", 1));
        var band = e.Pair("band", new Vector2(.5f, 6));
        var sizes = e.Pair("sizes", new Vector2(.8f, 1.25f));
        var names = e.Text("prop").Split(' ');
        // Circles to keep clear of, in road coordinates. A prop with a footprint 2 m wide and 1 m
        // deep at size 1 gets 1 + .2 = 1.2 m; one without a footprint gets .4.
        var taken = Instances
            .Select(i => (i.At, Radius: i.Prop.Footprint is { } f ? MathF.Max(f.HalfWidth, f.HalfDepth) * i.Size + .2f : .4f))
            .ToList();
        var (from, to) = (e.Number("from", Road.Start), e.Number("to", Road.End));
        // A crowded band may end up with fewer than "n" things, since the search gives up after
        // 2000 tries.
        for (var (placed, tries) = (0, 0); placed < e.Whole("n", 20) && tries < 2000; tries++)
        {
            var z = from + (to - from) * random.NextSingle();
            var side = e.Text("side") switch
            {
                "left" => -1,
                "right" => 1,
                _ => random.Next(2) * 2 - 1,
            };
            // The power draws things towards the band's inner border: a draw of .5 becomes .38,
            // which is about 2.6 m from the edge with the default band.
            var at = new Vector2(
                side * (Road.HalfWidth(z) + band.X + (band.Y - band.X) * MathF.Pow(random.NextSingle(), 1.4f)),
                z
            );
            var size = sizes.X + (sizes.Y - sizes.X) * random.NextSingle();
            var name = names[random.Next(names.Length)];
            var turn = random.NextSingle() * 360;
            var room = e.Number("room", .5f);
            // All numbers for a try are drawn before this test, so a rejected try uses as many as
            // a placed one and the later candidates stay the same.
            if (taken.Any(t => (t.At - at).Length() < t.Radius + room * size))
                continue;
            taken.Add((at, room * size));
            // Put reads the prop's name from the element. The copy takes the chosen name, so the
            // list of names stays whole in the text, which PlaceBook keeps for the next build.
            var one = new XElement(e);
            one.SetAttributeValue("prop", name);
            Put(library, one, at, size, turn);
            placed++;
        }
    }
}
