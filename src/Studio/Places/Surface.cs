namespace Kestrin.Studio.Places;

/// <summary>
/// One corner of a triangle as the shader wants it. Outline is the mean normal of the point, along which
/// the ink line is pushed out; Open tells how much free space the point has (0 buried, 1 free).
/// </summary>
public record struct Corner(Vector3 Position, Vector3 Normal, Vector3 Outline, float Line, Vector3 Color, float Open, bool Glows);

/// <summary>Finished triangles, three corners each.</summary>
public sealed class Surface
{
    public readonly List<Corner> Corners = [];
    public int Triangles => Corners.Count / 3;

    public void Add(Surface other, Vector3 shift)
    {
        foreach (var corner in other.Corners)
            Corners.Add(corner with { Position = corner.Position + shift });
    }

    public void Add(Part part)
    {
        var normals = new Normals(part);
        foreach (var triangle in part.Triangles)
        {
            var face = part.Normal(triangle);
            if (face == default)
                continue;
            foreach (int point in (ReadOnlySpan<int>)[triangle.A, triangle.B, triangle.C])
                Corners.Add(
                    new(
                        part.Points[point],
                        normals.At(point, face),
                        normals.Outline[point],
                        part.Outline,
                        triangle.Color,
                        1,
                        part.Glows
                    )
                );
        }
    }
}
