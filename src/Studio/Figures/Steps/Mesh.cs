/*
 * Merges the triangles of a figure's parts into one indexed vertex list and reshapes them from the
 * standard skeleton to the figure's proportions on the way. The constructor reads the skeleton's
 * Scale and Rest, so Proportions.Apply has to run before it if the body is to have its own shape.
 * Posed then blends the finished vertices by the bone matrices and leaves the mesh itself
 * unchanged.
 */
namespace Kestrin.Studio.Figures;

public readonly record struct Vertex
{
    public Vector3 Position { get; init; }
    public Vector3 Normal { get; init; }
    public Vector3 Color { get; init; }
    public Influence[] Influences { get; init; }

    /// <summary>The direction and width in which the outline is pushed out.</summary>
    public Vector3 Outline { get; init; }
    public float OutlineWidth { get; init; }

    /// <summary>Shines by itself: 1 always, <see cref="Ember"/> until the spark has left, 0 not at all.</summary>
    public float Glow { get; init; }
    public const float Ember = 254 / 255f;

    /// <summary>Vertices of one point share its openness.</summary>
    public int Point { get; init; }

    /// <summary>
    /// Blends the positions that each bone alone would give. The weights have to add up to 1, or
    /// the point is drawn towards the origin or away from it.
    /// </summary>
    public Vector3 Posed(Matrix4x4[] bones)
    {
        var position = Vector3.Zero;
        foreach (var (bone, weight) in Influences)
            position += weight * Vector3.Transform(Position, bones[bone]);
        return position;
    }
}

/// <summary>All parts of a figure as one mesh, in the figure's own proportions.</summary>
public sealed class Mesh
{
    /// <summary>
    /// A point on a crease or a colour change becomes several vertices, one for each normal and
    /// colour, which still carry the same Point.
    /// </summary>
    readonly Dictionary<(int Point, Vector3 Normal, Vector3 Color), int> known = [];

    public List<Vertex> Vertices { get; } = [];

    /// <summary>Three vertices for each triangle.</summary>
    public List<int> Corners { get; } = [];

    /// <summary>How freely light reaches each vertex, 0 to 1.</summary>
    public float[] Openness { get; set; } = [];

    public Mesh(List<Part> parts, Skeleton skeleton)
    {
        int firstPoint = 0;
        foreach (var part in parts)
        {
            foreach (var triangle in part.Triangles)
                Add(part, triangle, firstPoint, skeleton);
            // Point numbers run on from part to part: after a part of 10 points, point 3 of the
            // next one is 13. Equal numbers in two parts therefore never merge.
            firstPoint += part.Points.Count;
        }
    }

    void Add(Part part, Triangle triangle, int firstPoint, Skeleton skeleton)
    {
        var face = part.Normal(triangle);
        // A triangle without a normal is dropped, so Corners may hold fewer triangles than the
        // parts do.
        if (face == default)
            return;
        foreach (int point in (ReadOnlySpan<int>)[triangle.A, triangle.B, triangle.C])
        {
            var key = (firstPoint + point, part.Normals.At(point, face), triangle.Color);
            if (!known.TryGetValue(key, out int vertex))
            {
                // The count before the vertex is added is the index that it will get.
                known[key] = vertex = Vertices.Count;
                Vertices.Add(NewVertex(part, point, key, skeleton));
            }
            Corners.Add(vertex);
        }
    }

    static Vertex NewVertex(Part part, int point, (int Point, Vector3 Normal, Vector3 Color) key, Skeleton skeleton)
    {
        Vector3 position = default,
            normal = default,
            outline = default;
        foreach (var (bone, weight) in part.Influences[point])
        {
            var scale = skeleton.Scale[bone];
            // Scales about the bone's joint, then moves the joint to its rest place. With a joint
            // at height 1.0, a rest at 1.2 and a scale of 1.5, a point at 1.1 lands at 1.2 + .1 *
            // 1.5 = 1.35.
            position += weight * (skeleton.Rest[bone] + (part.Points[point] - skeleton.Joints[bone]) * scale);
            // Normals are divided where positions are multiplied, which keeps them upright on a
            // stretched surface. No scale may be zero here.
            normal += weight * key.Normal / scale;
            outline += weight * part.Normals.Outline[point] / scale;
        }
        return new()
        {
            Position = position,
            Normal = Vector3.Normalize(normal),
            Color = key.Color,
            Influences = part.Influences[point],
            Outline = Vector3.Normalize(outline),
            OutlineWidth = part.Outline,
            Glow =
                !part.Glows ? 0
                : skeleton.Names[part.Bones[0]] == "spark" ? 1
                : Vertex.Ember,
            Point = key.Point,
        };
    }

    /// <summary>The vertices and normals as the bones have moved them.</summary>
    public (Vector3[] Positions, Vector3[] Normals) Posed(Matrix4x4[] bones)
    {
        // The inverse transpose keeps normals upright under uneven scaling. A matrix that can't be
        // inverted leaves them as they are.
        var normalBones = bones
            .Select(matrix => Matrix4x4.Invert(matrix, out var inverse) ? Matrix4x4.Transpose(inverse) : Matrix4x4.Identity)
            .ToArray();
        var positions = new Vector3[Vertices.Count];
        var normals = new Vector3[Vertices.Count];
        for (int i = 0; i < positions.Length; i++)
        {
            positions[i] = Vertices[i].Posed(bones);
            var normal = Vector3.Zero;
            // Each turned normal is brought to length 1 before it is weighted, so a bone that
            // scales gets no more say than its weight.
            foreach (var (bone, weight) in Vertices[i].Influences)
                normal += weight * Vector3.Normalize(Vector3.TransformNormal(Vertices[i].Normal, normalBones[bone]));
            normals[i] = Vector3.Normalize(normal);
        }
        return (positions, normals);
    }
}
