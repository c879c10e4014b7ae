using System.Numerics;

namespace Kestrin.Engine;

/// <summary>An upright sheet of foil, whose colours run over it as it turns. Its material says how strongly it shines.</summary>
public sealed class Foil : Renderer
{
    static readonly Mesh sheet = MakeSheet();

    public Vector2 Size = Vector2.One;

    static Mesh MakeSheet()
    {
        var mesh = Mesh.Quads(1);
        mesh.Dynamic = false;
        mesh.SetQuad(0, Vector3.Zero, Vector3.UnitX / 2, Vector3.UnitY / 2, uint.MaxValue);
        return mesh;
    }

    public override (Vector3 Middle, float Radius) Bounds =>
        (Transform.Position, Size.Length() / 2 * Vector3.Abs(Transform.WorldScale).Length());

    protected override void Draw(DrawList list, Camera camera, float distance) =>
        list.Add(
            new DrawItem
            {
                Mesh = sheet,
                Material = MaterialOf(0),
                Matrix = Matrix4x4.CreateScale(Size.X, Size.Y, 1) * Transform.Matrix,
                Queue = Queue,
                Distance = distance,
            }
        );
}
