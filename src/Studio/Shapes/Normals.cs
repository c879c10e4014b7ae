namespace Kestrin.Studio;

/// <summary>The directions in which the points of a part look.</summary>
public sealed class Normals
{
    /// <summary>One normal for each smooth side of a point, so that creases stay hard.</summary>
    readonly List<Vector3>[] smooth;

    /// <summary>The mean of all sides: along it the outline is pushed out, without gaps at creases.</summary>
    public Vector3[] Outline { get; }

    public Normals(Part part)
    {
        var faces = part.Triangles.Select(part.Normal).ToArray();
        var around = new List<(Vector3 Normal, float Angle)>[part.Points.Count];
        for (int i = 0; i < around.Length; i++)
            around[i] = [];
        for (int i = 0; i < faces.Length; i++)
        {
            var t = part.Triangles[i];
            around[t.A].Add((faces[i], Angle(part, t.A, t.B, t.C)));
            around[t.B].Add((faces[i], Angle(part, t.B, t.C, t.A)));
            around[t.C].Add((faces[i], Angle(part, t.C, t.A, t.B)));
        }
        float crease = MathF.Cos(part.Crease * Angles.ToRadians);
        smooth = around.Select(sides => Smooth(sides, crease)).ToArray();
        Outline = around
            .Select(sides => sides.Aggregate(Vector3.Zero, (sum, side) => sum + side.Normal * side.Angle))
            .Select(sum => Geometry.NormalizeOr(sum, Vector3.UnitY))
            .ToArray();
    }

    /// <summary>The normal of a point as part of a triangle that looks this way.</summary>
    public Vector3 At(int point, Vector3 face) =>
        smooth[point].Count == 0 ? face : smooth[point].MaxBy(normal => Vector3.Dot(normal, face));

    static List<Vector3> Smooth(List<(Vector3 Normal, float Angle)> sides, float crease)
    {
        var result = new List<Vector3>();
        foreach (var (face, _) in sides)
        {
            var sum = Vector3.Zero;
            foreach (var (other, angle) in sides)
                if (Vector3.Dot(other, face) >= crease)
                    sum += other * angle;
            if (sum.LengthSquared() < 1e-12f)
                continue;
            var normal = Vector3.Normalize(sum);
            if (!result.Any(known => Vector3.Dot(known, normal) > .999f))
                result.Add(normal);
        }
        return result;
    }

    static float Angle(Part part, int corner, int next, int last)
    {
        var (a, b) = (part.Points[next] - part.Points[corner], part.Points[last] - part.Points[corner]);
        float lengths = a.Length() * b.Length();
        return lengths < 1e-12f ? 0 : MathF.Acos(Math.Clamp(Vector3.Dot(a, b) / lengths, -1, 1));
    }
}
