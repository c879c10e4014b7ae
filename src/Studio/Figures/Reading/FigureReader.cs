/*
 * Turns the XML of a figure into a list of mesh parts bound to bones. Dress walks the elements and
 * calls itself for groups, library parts and mirrored halves, while a Place carries the inherited
 * matrix, bones and factors down. Each shape that remains goes to AddShape, which has it built in
 * its own coordinates, and Fasten then moves it on to the body. Order in the text matters: a face
 * needs its head fastened and listed before it.
 */
namespace Kestrin.Studio.Figures;

/// <summary>Walks through the text of a figure and puts its parts on, placed, mirrored and bound to bones.</summary>
sealed class FigureReader
{
    /// <summary>What a group hands down to its shapes.</summary>
    readonly record struct Place(
        Matrix4x4 Matrix,
        string[] Bones,
        string Hand,
        bool IsMirrored,
        float Outline,
        float Keep,
        float? Blend
    );

    readonly Library library;
    readonly Palette palette;
    readonly Skeleton skeleton;
    readonly string variant;
    readonly List<Part> parts = [];
    /// <summary>
    /// Counts the shapes with jitter so far, to give each its own default seed.
    /// </summary>
    int shaken;

    FigureReader(Library library, XElement figure, Skeleton skeleton, string variant)
    {
        this.library = library;
        this.skeleton = skeleton;
        this.variant = variant;
        // A variant without a costume hands the palette null here.
        palette = Palette.OfFigure(figure, library.Costumes.GetValueOrDefault(variant));
    }

    /// <param name="variant">Shapes with <c>only="…"</c> are worn by this variant alone: elite or woken.</param>
    public static List<Part> Read(Library library, XElement figure, Skeleton skeleton, string variant)
    {
        var reader = new FigureReader(library, figure, skeleton, variant);
        var place = new Place(Matrix4x4.Identity, ["root"], "", false, 1, 1, null);
        try
        {
            foreach (var element in figure.Elements())
                reader.Dress(element, place);
            if (skeleton.Has("spark"))
                reader.AddSpark(place);
            return reader.parts;
        }
        catch (FormatException mistake)
        {
            // The messages thrown deeper down do not say which figure is being read, so its name
            // is put in front.
            throw new FormatException($"{figure.Text("name")}: {mistake.Message}", mistake);
        }
    }

    void Dress(XElement element, Place place)
    {
        // An element without the attribute falls back to the current variant and so is always
        // worn.
        if (element.Text("only", variant) != variant)
            return;
        switch (element.Name.LocalName)
        {
            // These hold data about the figure and put no shape on it.
            case "colors" or "body" or "joints" or "pose":
                return;
            case "wear":
                Wear(element.Value, place);
                return;
            case "use":
                Dress(Expand(element), place);
                return;
        }
        // The half goes through Dress again, so Half must return null for it. In a mirrored place
        // nothing is split, since the flag is already set and the other side has had its own pass.
        if (!place.IsMirrored && Template.Half(element) is { } half)
        {
            Dress(half, place);
            Dress(half, place with { IsMirrored = true });
            return;
        }
        foreach (var matrix in Template.Places(element))
        {
            var inner = Inner(element, place, matrix);
            if (element.Name.LocalName != "group")
                AddShape(element, inner);
            else
                foreach (var child in element.Elements())
                    Dress(child, inner);
        }
    }

    /// <summary>Adds a creature's spark at the joint of that name.</summary>
    void AddSpark(Place place)
    {
        var joint = skeleton.Joints[skeleton["spark"]];
        // The spark takes the same way as a part named in the text, so the library must have a
        // part of that name.
        Dress(
            new XElement("use", new XAttribute("part", "spark")),
            place with
            {
                Matrix = Matrix4x4.CreateTranslation(joint),
                Bones = ["spark"],
            }
        );
    }

    /// <summary>Words like <c>boots/leather/white</c>: part, colour, trim.</summary>
    void Wear(string text, Place place)
    {
        foreach (var word in Xml.Words(text))
        {
            var names = word.Split('/');
            var use = new XElement("use", new XAttribute("part", names[0]));
            if (names.Length > 1)
                use.SetAttributeValue("mat", names[1]);
            if (names.Length > 2)
                use.SetAttributeValue("trim", names[2]);
            Dress(use, place);
        }
    }

    XElement Expand(XElement use)
    {
        if (!library.Parts.TryGetValue(use.Text("part"), out var part))
            throw new FormatException($"There is no part '{use.Text("part")}'.");
        var copy = Template.Fill(part, use);
        // Placement belongs to the use, not to the part. A null value removes the attribute, so an
        // at or rot on the part's own root is dropped even when the use gives none.
        foreach (var name in (string[])["at", "rot", "scale", "bones", "mirror", "hand", "line", "keep", "blend"])
            copy.SetAttributeValue(name, use.Attribute(name)?.Value);
        return copy;
    }

    static Place Inner(XElement element, Place place, Matrix4x4 matrix)
    {
        // The element's own matrix comes first and its group's after it. Bones come from the
        // element itself, else from the hand it names, else from the group. Outline and keep
        // multiply, so line .5 inside line .5 gives .25, while a blend replaces the inherited one.
        return new(
            matrix * place.Matrix,
            element.Attribute("bones") != null ? element.Words("bones")
                : element.Attribute("hand") != null ? ["prop." + element.Text("hand")]
                : place.Bones,
            element.Text("hand", place.Hand),
            place.IsMirrored,
            place.Outline * element.Number("line", 1),
            place.Keep * element.Number("keep", 1),
            element.Attribute("blend") != null ? element.Number("blend") : place.Blend
        );
    }

    void AddShape(XElement shape, Place place)
    {
        var kind = shape.Name.LocalName;
        // Only shape is replaced; kind stays "lock", which is why the switch below names both.
        if (kind == "lock")
        {
            // a lock of hair is a tube with other defaults
            shape = new XElement("tube", shape.Attributes()).WithDefaults(
                ("mat", "hair"),
                ("sides", "6"),
                ("smooth", "1"),
                ("cap", "none")
            );
        }
        bool isFace = kind == "face",
            isHead = shape.Flag("head");
        bool isTaut = shape.Flag("taut"),
            glows = shape.Flag("glow");
        var part = new Part
        {
            Outline = isFace ? 0 : place.Outline,
            Crease = isFace ? 180 : shape.Number("crease", kind == "plate" ? 32 : 65),
            Blend = place.Blend ?? .07f,
            Keep = place.Keep,
            IsHead = isHead,
            IsFlat = isFace,
            IsTaut = isTaut,
            Glows = glows,
            IsWhole = isHead || isFace || isTaut || glows || shape.Flag("whole"),
        };
        switch (kind)
        {
            case "tube" or "lock":
                Tube.Build(part, shape, palette);
                break;
            case "ball":
                Tube.BuildBall(part, shape, palette);
                break;
            case "plate":
                Plate.Build(part, shape, palette);
                break;
            case "shell":
                Shell.Build(part, shape, palette);
                break;
            case "face":
                // The face is laid on the points of the first head as already fastened; First
                // throws if no head came before.
                Face.Build(part, parts.First(p => p.IsHead), shape, palette);
                // Bones inherited from a group are passed over: a face follows the head unless it
                // names bones itself.
                place = place with { Bones = shape.Attribute("bones") != null ? place.Bones : ["head"] };
                break;
            default:
                throw new FormatException($"There is no shape '{kind}'.");
        }
        // The counter moves on even when a seed is given, so adding a seed to one shape leaves the
        // others as they were. A new shape with jitter, however, shifts the default seeds of those
        // after it. Mirrored halves get different numbers, and so differ unless a seed is set.
        if (shape.Number("jitter") is > 0 and var jitter)
            part.Shake(jitter, shape.Whole("seed", ++shaken));
        Fasten(part, place);
        parts.Add(part);
    }

    /// <summary>Moves a part to its place on the standard body and turns it right side out.</summary>
    void Fasten(Part part, Place place)
    {
        var bones = place.IsMirrored ? place.Bones.Select(Skeleton.Mirrored) : place.Bones;
        // The mirror comes after the place, so it flips across the middle of the body, or of the
        // hand's own space for a thing that is held.
        var matrix = place.Matrix * Matrix4x4.CreateScale(place.IsMirrored ? -1 : 1, 1, 1);
        if (place.Hand != "")
        {
            var prop = "prop." + place.Hand;
            if (place.IsMirrored)
                prop = Skeleton.Mirrored(prop);
            // A held thing is mirrored before it moves to the hand, so it needs the joint of the
            // opposite hand, not a reflected position.
            matrix *= Human.HandSpace * Matrix4x4.CreateTranslation(skeleton.Joints[skeleton[prop]]);
        }
        part.Bones = bones.Select(name => skeleton[name]).ToArray();
        part.Transform(matrix);
        // Triangles with a repeated corner have no area and no direction to face.
        part.Triangles.RemoveAll(t => t.A == t.B || t.B == t.C || t.A == t.C);
        // Mirroring turns a part inside out, so this must follow the transform. Flat parts are
        // open sheets that were already turned forward when drawn.
        if (!part.IsFlat)
            part.TurnRightSideOut();
    }
}
