/*
 * Lets rays, overlaps and sweeps meet the triangles of a mesh. Shape copies them into world space
 * and has Split build a tree of bounds over them; Refresh calls it again only when the transform,
 * the center or the measures have changed. Each query starts at node 0, passes over branches whose
 * bounds it misses, and tests single triangles in the leaves.
 */
using System.Numerics;

namespace Kestrin.Engine;

/// <summary>Ground and walls: triangles in a bounding volume hierarchy, hit from both sides.</summary>
public sealed class MeshCollider : Collider
{
    const int LeafSize = 4;

    public Mesh? Mesh;

    /// <summary>
    /// Each node stands before its whole branch. Second is 0 in a leaf, which is unambiguous
    /// because node 0 is the root and nobody's child.
    /// </summary>
    readonly List<Node> nodes = [];
    /// <summary>
    /// Three per triangle, in world space. The array never shrinks, so triangles tells how much of
    /// it is in use.
    /// </summary>
    Vector3[] corners = [];
    int triangles;

    /// <summary>A range of triangles with its bounds; a node with children has them next to it and at <c>Second</c>.</summary>
    record struct Node(Bounds Bounds, int First, int Count, int Second);

    /// <summary>
    /// Another mesh or a new version changes these numbers, which makes Refresh build the tree
    /// anew.
    /// </summary>
    protected override Vector4 Measures =>
        Mesh.Lives() ? new Vector4(Mesh.Version, Mesh.IndexCount, Mesh.VertexCount, Mesh.GetHashCode()) : default;

    private protected override Bounds Shape()
    {
        nodes.Clear();
        triangles = Mesh.Lives() ? Mesh.IndexCount / 3 : 0;
        if (corners.Length < triangles * 3)
            corners = new Vector3[triangles * 3];
        for (var i = 0; i < triangles * 3; i++)
            corners[i] = Transform.ToWorld(Center + Mesh!.Positions[Mesh.Indices[i]]);
        // Without triangles the tree stays empty, which is why queries look at the node count
        // before they start at node 0.
        if (triangles == 0)
            return Bounds.Around(Transform.ToWorld(Center), Vector3.Zero);
        Split(0, triangles);
        return nodes[0].Bounds;
    }

    /// <summary>
    /// Halves the range by count until at most LeafSize remain, and returns the index of its node.
    /// Ten triangles give the root at 0, five below node 1 and five below node 4, each five split
    /// into leaves of 2 and 3.
    /// </summary>
    int Split(int first, int count)
    {
        var around = Triangle(first).Bounds;
        for (var i = 1; i < count; i++)
            around = around.With(Triangle(first + i).Bounds);
        var at = nodes.Count;
        // Added before its children, so that the first child lands at the next index; Second is
        // filled in once the first branch is complete.
        nodes.Add(new Node(around, first, count, 0));
        if (count <= LeafSize)
            return at;

        var size = around.Size;
        var axis =
            size.X >= size.Y && size.X >= size.Z ? 0
            : size.Z >= size.Y ? 2
            : 1;
        // The sum of three corners orders triangles as their middles would. ToArray finishes
        // reading before the sorted corners overwrite the same range, where each half is then
        // contiguous.
        var order = Enumerable
            .Range(first, count)
            .OrderBy(i => corners[i * 3][axis] + corners[i * 3 + 1][axis] + corners[i * 3 + 2][axis])
            .SelectMany(i => new[] { corners[i * 3], corners[i * 3 + 1], corners[i * 3 + 2] })
            .ToArray();
        order.CopyTo(corners, first * 3);
        Split(first, count / 2);
        nodes[at] = nodes[at] with { Second = Split(first + count / 2, count - count / 2) };
        return at;
    }

    Solid Triangle(int i) => Solid.Triangle(corners[i * 3], corners[i * 3 + 1], corners[i * 3 + 2]);

    /// <summary>
    /// Relies on Raycast having refreshed the tree.
    /// </summary>
    private protected override bool Meet(in Ray ray, float length, out Hit hit)
    {
        hit = default;
        if (nodes.Count > 0)
            Meet(0, ray, ref length, ref hit);
        return hit.Collider != null;
    }

    /// <summary>
    /// Each hit shortens the length, so that later branches and triangles count only if they are no
    /// farther.
    /// </summary>
    void Meet(int at, in Ray ray, ref float length, ref Hit hit)
    {
        var node = nodes[at];
        if (!node.Bounds.Meets(ray, length))
            return;
        if (node.Second > 0)
        {
            Meet(at + 1, ray, ref length, ref hit);
            Meet(node.Second, ray, ref length, ref hit);
            return;
        }
        for (var i = node.First; i < node.First + node.Count; i++)
        {
            Vector3 a = corners[i * 3],
                ab = corners[i * 3 + 1] - a,
                ac = corners[i * 3 + 2] - a;
            var across = Vector3.Cross(ray.Direction, ac);
            // Near 0 when the ray runs along the triangle's plane or the triangle has no area; the
            // divisions below need more than that.
            var volume = Vector3.Dot(ab, across);
            if (MathF.Abs(volume) < 1e-12f)
                continue;
            var from = ray.Origin - a;
            // u and v weigh the second and third corner. For corners (0,0,0), (1,0,0), (0,1,0) and
            // a ray from (0.25,0.25,1) along (0,0,-1), both are 0.25 and the distance is 1.
            var u = Vector3.Dot(from, across) / volume;
            var side = Vector3.Cross(from, ab);
            var v = Vector3.Dot(ray.Direction, side) / volume;
            // A little over the edge, so that no ray slips through between two triangles.
            if (u < -1e-5f || v < -1e-5f || u + v > 1 + 2e-5f)
                continue;
            var distance = Vector3.Dot(ac, side) / volume;
            if (distance < 0 || distance > length)
                continue;
            length = distance;
            var normal = Vectors.Unit(Vector3.Cross(ab, ac));
            hit = new Hit(this, ray.At(distance), Vector3.Dot(normal, ray.Direction) > 0 ? -normal : normal, distance);
        }
    }

    internal override bool Meets(in Solid solid)
    {
        Refresh();
        return nodes.Count > 0 && Meets(0, solid, solid.Bounds);
    }

    bool Meets(int at, in Solid solid, in Bounds around)
    {
        var node = nodes[at];
        if (!node.Bounds.Meets(around))
            return false;
        if (node.Second > 0)
            return Meets(at + 1, solid, around) || Meets(node.Second, solid, around);
        for (var i = node.First; i < node.First + node.Count; i++)
            if (Triangle(i).Meets(solid))
                return true;
        return false;
    }

    /// <summary>
    /// A solid passes its own shape back to the overload above, which uses the tree. For any other
    /// collider, each triangle here is tested against it in turn.
    /// </summary>
    internal override bool Meets(Collider other)
    {
        if (other is SolidCollider solid)
            return solid.Meets(this);
        Refresh();
        for (var i = 0; i < triangles; i++)
            if (other.Meets(Triangle(i)))
                return true;
        return false;
    }

    internal override bool Sweep(in Solid solid, Vector3 direction, float length, out Hit hit)
    {
        Refresh();
        hit = default;
        if (nodes.Count > 0)
            Sweep(0, solid, direction, ref length, ref hit);
        return hit.Collider != null;
    }

    void Sweep(int at, in Solid solid, Vector3 direction, ref float length, ref Hit hit)
    {
        var node = nodes[at];
        // The box covers the solid's whole way, and shrinks as nearer hits shorten the length.
        if (!node.Bounds.Meets(solid.Bounds.Along(direction * length)))
            return;
        if (node.Second > 0)
        {
            Sweep(at + 1, solid, direction, ref length, ref hit);
            Sweep(node.Second, solid, direction, ref length, ref hit);
            return;
        }
        for (var i = node.First; i < node.First + node.Count; i++)
        {
            if (!solid.Sweep(Triangle(i), direction, length, out var distance, out var point, out var normal))
                continue;
            // At equal distance the first one found stays, such as among several triangles touched
            // at the start.
            if (hit.Collider != null && distance >= hit.Distance)
                continue;
            length = distance;
            hit = new Hit(this, point, normal, distance);
        }
    }
}
