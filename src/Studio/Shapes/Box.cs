namespace Kestrin.Studio;

/// <summary>
/// Stands on its place. <c>top</c> shrinks the upper face: "1 0" makes a gable roof, ".8" a tapering pot; <c>cover</c> colours
/// it. The lower face is left out, since nobody sees it; <c>closed</c> keeps it.
/// </summary>
static class Box
{
    public static void Build(Part part, XElement shape, Palette palette)
    {
        var size = shape.Vector("size", Vector3.One);
        var top = shape.Pair("top", Vector2.One);
        var color = palette[shape.Text("mat", "main")];
        foreach (var (y, shrink) in (ReadOnlySpan<(float, Vector2)>)[(0, Vector2.One), (size.Y, top)])
        foreach (var (x, z) in (ReadOnlySpan<(int, int)>)[(1, 1), (1, -1), (-1, -1), (-1, 1)])
            part.Add(new Vector3(x * shrink.X * size.X / 2, y, z * shrink.Y * size.Z / 2));
        for (int i = 0; i < 4; i++)
        {
            int next = (i + 1) % 4;
            part.Add(i, next, next + 4, i + 4, color);
        }
        part.Add(4, 5, 6, 7, shape.Attribute("cover") is { } cover ? palette[cover.Value] : color);
        if (shape.Flag("closed"))
            part.Add(3, 2, 1, 0, color);
    }
}
