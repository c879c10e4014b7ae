using System.Numerics;

namespace Kestrin.Engine;

/// <summary>A picture that lies on the ground round its object: rings, aims, areas. Its material is see-through or added.</summary>
public class Decal : Renderer
{
    static readonly Mesh quad = MakeQuad();

    /// <summary>Width along x and length along z, in metres.</summary>
    public Vector2 Size = Vector2.One;

    static Mesh MakeQuad()
    {
        var mesh = Mesh.Quads(1);
        mesh.Dynamic = false;
        mesh.SetQuad(0, Vector3.Zero, Vector3.UnitX / 2, Vector3.UnitZ / 2, uint.MaxValue);
        return mesh;
    }

    public override (Vector3 Middle, float Radius) Bounds =>
        (Transform.Position, Size.Length() / 2 * Vector3.Abs(Transform.WorldScale).Length());

    protected override void Draw(DrawList list, Camera camera, float distance)
    {
        var matrix = Matrix4x4.CreateScale(Size.X, 1, Size.Y) * Transform.Matrix;
        // Lifted a little, and more so far away, where the depth of two planes is harder to tell apart.
        matrix.Translation += Vector3.UnitY * (0.01f + distance * 0.001f);
        var material = MaterialOf(0);
        // On the ground, thus behind everything else that one can see through. Among each other they keep their materials' order.
        var own = 2600 + material.Queue - Shaders.Queue(material.Shader);
        list.Add(
            new DrawItem
            {
                Mesh = quad,
                Material = material,
                Matrix = matrix,
                Queue = QueueAmongWidgets is > 0 and var queue ? queue : own,
                Distance = distance,
            }
        );
    }
}
