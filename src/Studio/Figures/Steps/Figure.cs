namespace Kestrin.Studio.Figures;

/// <summary>A finished figure: mesh, skeleton and the way it moves.</summary>
public sealed class Figure
{
    public const int MostTriangles = 2500;

    readonly IMover mover;

    public string Name { get; }
    public string Title { get; }
    public Skeleton Skeleton { get; }
    public Mesh Mesh { get; }

    /// <summary>The size in the game, 1 = as modelled.</summary>
    public float Size { get; }

    public bool IsBoss { get; }

    /// <summary>The angle from which the figure is told best, in degrees.</summary>
    public float Yaw { get; }

    public BonePose[] Stand => mover.Stand;

    /// <summary>Height in the stand pose, without the things that the figure holds.</summary>
    public float BodyHeight
    {
        get
        {
            var bones = BonePose.SkinMatrices(Stand, Skeleton);
            return Mesh
                .Vertices.Where(vertex => Skeleton.Kind(Skeleton.Names[vertex.Influences[0].Bone]) is not ("prop" or "tool"))
                .Max(vertex => vertex.Posed(bones).Y);
        }
    }

    /// <param name="name">The name of a figure, or of a variant or costume of it, such as <c>ida-woken</c>.</param>
    public Figure(Library library, string name)
    {
        var words = name.Split('-', 2);
        if (!library.Figures.TryGetValue(words[0], out var text))
            throw new FormatException($"There is no figure '{name}'.");
        Name = name;
        Title = text.Text("title", name);
        Size = text.Element("body")?.Number("size", 1) ?? 1;
        IsBoss = text.Flag("boss");
        Yaw = text.Number("yaw", -24);

        bool isCreature = text.Attribute("skeleton") != null;
        Skeleton = isCreature
            ? new(library.Skeletons[text.Text("skeleton")].Value, text.Element("joints")?.Value ?? "")
            : Human.NewSkeleton();
        if (!isCreature)
            Proportions.Apply(Skeleton, text.Element("body"));

        var parts = FigureReader.Read(library, text, Skeleton, words.ElementAtOrDefault(1) ?? "");
        Bury.Run(parts, Skeleton);
        foreach (var part in parts)
        {
            part.Normals = new(part);
            part.Influences = part.Points.Select(point => Weights.Of(part, point, Skeleton)).ToArray();
        }
        Simplify.Run(parts, MostTriangles);
        Mesh = new(parts, Skeleton);
        mover = isCreature
            ? new CreatureMover(library.Clips, text, Mesh, Skeleton)
            : new HumanMover(library.Clips, text, Mesh, Skeleton);
        Mesh.Openness = Openness.Measure(Mesh, BonePose.SkinMatrices(Stand, Skeleton));
    }

    public BakedClip[] BakeClips() => mover.Actions.Select(mover.Bake).ToArray();

    /// <summary>How deep hands and things lie inside the body in each frame; nothing for creatures.</summary>
    public float[] TouchDepths(string action) => mover.TouchDepths(action);
}
