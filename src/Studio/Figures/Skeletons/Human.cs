namespace Kestrin.Studio.Figures;

/// <summary>The skeleton that all heroes share: 1.80 m tall, arms hanging.</summary>
public static class Human
{
    /// <summary>The thing in the hand lies in a space of its own: y along the thing, z away from the forearm.</summary>
    public static readonly Matrix4x4 HandSpace = Matrix4x4.CreateRotationX(MathF.PI / 2);

    const string Bones = """
        root     -        0     0    0      0    .1   0
        hips     root     0    .82   0      0    .92  0
        spine    hips     0    .92   0      0   1.06  0
        chest    spine    0   1.06   0      0   1.30  0
        neck     chest    0   1.34  -.01    0   1.42  0
        head     neck     0   1.42   0      0   1.75  0
        clav.L   chest   .04  1.30   0     .19  1.29  0
        arm.L    clav.L  .19  1.28   0     .19  1.03  0
        fore.L   arm.L   .19  1.03   0     .19   .79  0
        hand.L   fore.L  .19   .79   0     .19   .69  0
        prop.L   hand.L  .19   .715  0     .19   .715 .1
        thigh.L  hips    .095  .80   0     .095  .44  0
        shin.L   thigh.L .095  .44   0     .095  .09  0
        foot.L   shin.L  .095  .09   0     .095  .03  .10
        toe.L    foot.L  .095  .03  .10    .095  .03  .18
        cape1    chest    0   1.28 -.14     0    .95 -.18
        cape2    cape1    0    .95 -.18     0    .62 -.22
        cape3    cape2    0    .62 -.22     0    .3  -.26
        hair1    head     0   1.62 -.17     0   1.40 -.22
        hair2    hair1    0   1.40 -.22     0   1.15 -.24
        skirt    hips     0    .80   0      0    .45  0
        front.L  skirt    0    .80   0      0    .45  0
        rear.L   skirt    0    .80   0      0    .45  0
        fingers.L hand.L .19   .712  0     .19   .62  0
        string   prop.L  .19   .92   0     .19   .92  0
        arrow    string  .19   .92   0     .19   .92  0
        """;

    public static Skeleton NewSkeleton() => new(Bones);

    /// <summary>The standard body, to look up numbers and joints.</summary>
    public static readonly Skeleton Standard = NewSkeleton();

    public static readonly int Root = Standard["root"],
        Hips = Standard["hips"],
        Spine = Standard["spine"],
        Chest = Standard["chest"],
        Head = Standard["head"],
        Skirt = Standard["skirt"],
        Cape = Standard["cape1"],
        String = Standard["string"],
        Arrow = Standard["arrow"];

    /// <summary>What swings by itself, each bone after its parent.</summary>
    public static readonly int[] Cloth =
    [
        .. new[] { "skirt", "cape1", "cape2", "cape3", "hair1", "hair2" }.Select(name => Standard[name]),
    ];

    public static readonly Side Right = new(Standard, "R", 0),
        Left = new(Standard, "L", 1);
    public static readonly Side[] Sides = [Right, Left];

    /// <summary>How much of a vertex follows this bone; the skirt's panels count for the skirt.</summary>
    public static float ShareOf(int bone, Vertex vertex) =>
        vertex
            .Influences.Where(influence =>
                influence.Bone == bone
                || bone == Skirt && Sides.Any(side => influence.Bone == side.SkirtFront || influence.Bone == side.SkirtRear)
            )
            .Sum(influence => influence.Weight);
}
