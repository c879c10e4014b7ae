namespace Kestrin.Studio;

/// <summary>How much a bone moves a point.</summary>
public readonly record struct Influence(int Bone, float Weight);

public readonly record struct Triangle(int A, int B, int C, Vector3 Color);

/// <summary>One simple shape. Figures and props are heaps of them: they overlap and are never fused.</summary>
public sealed class Part
{
    public List<Vector3> Points { get; } = [];
    public List<Triangle> Triangles { get; set; } = [];

    /// <summary>The bones that may move this part.</summary>
    public int[] Bones { get; set; } = [];

    /// <summary>How far, in metres, two bones share the points between them.</summary>
    public float Blend { get; init; } = .07f;

    /// <summary>Edges sharper than this, in degrees, stay hard.</summary>
    public float Crease { get; init; } = 65;

    /// <summary>Width of the dark outline, 1 = normal.</summary>
    public float Outline { get; init; } = 1;

    /// <summary>How much the simplifier cares, 1 = normal.</summary>
    public float Keep { get; init; } = 1;

    /// <summary>The face is laid on to this part.</summary>
    public bool IsHead { get; init; }

    /// <summary>A flat mark on another part: no outline, no volume.</summary>
    public bool IsFlat { get; init; }

    /// <summary>Shines by itself, untouched by light and shade.</summary>
    public bool Glows { get; init; }

    /// <summary>A string between two fixed ends; its last bone pulls the middle.</summary>
    public bool IsTaut { get; init; }

    /// <summary>Measured before anything is simplified away, so that both stay exact.</summary>
    public Normals Normals { get; set; } = null!;
    public Influence[][] Influences { get; set; } = [];

    /// <summary>Is never simplified.</summary>
    public bool IsWhole { get; init; }

    public int Add(Vector3 point)
    {
        Points.Add(point);
        return Points.Count - 1;
    }

    public void Add(int a, int b, int c, Vector3 color) => Triangles.Add(new(a, b, c, color));

    /// <summary>The square a b c d, seen with its corners anticlockwise.</summary>
    public void Add(int a, int b, int c, int d, Vector3 color)
    {
        Add(a, b, c, color);
        Add(a, c, d, color);
    }

    /// <summary>Twice the triangle's area, along its normal.</summary>
    public Vector3 Cross(Triangle t) => Vector3.Cross(Points[t.B] - Points[t.A], Points[t.C] - Points[t.A]);

    /// <summary>The direction in which a triangle looks, or zero for one without area.</summary>
    public Vector3 Normal(Triangle t)
    {
        var cross = Cross(t);
        return cross.LengthSquared() < 1e-16f ? default : Vector3.Normalize(cross);
    }

    public void Transform(Matrix4x4 matrix)
    {
        for (int i = 0; i < Points.Count; i++)
            Points[i] = Vector3.Transform(Points[i], matrix);
    }

    /// <summary>Shapes may be written in any direction; a negative volume means inside out.</summary>
    public void TurnRightSideOut()
    {
        var middle = Points.Aggregate((a, b) => a + b) / Points.Count;
        double volume = Triangles.Sum(t => (double)Vector3.Dot(Points[t.A] - middle, Cross(t)));
        if (volume < 0)
            Flip();
    }

    /// <summary>Moves each point at random, by this much at most.</summary>
    public void Shake(float size, int seed)
    {
        var random = new Random(seed);
        float Next() => (random.NextSingle() - .5f) * 2 * size;
        for (int i = 0; i < Points.Count; i++)
            Points[i] += new Vector3(Next(), Next(), Next());
    }

    public void Flip() => Triangles = Triangles.ConvertAll(t => t with { B = t.C, C = t.B });
}
