/*
 * Builds a five-quad mesh, four sides and a top without a bottom, and hands it to the MeshRenderer
 * on the same object. The component keeps the mesh and disposes of it when destroyed.
 */
using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Proving;

/// <summary>Gives the renderer beside it a cube of one metre that stands on the ground, with a light top and darker sides.</summary>
public sealed class PlainBlock : Component
{
    public Color top = Color.White,
        sides = Color.Black;

    Mesh? mesh;

    public override void OnCreated()
    {
        Vector3[] ground = [new(-0.5f, 0, -0.5f), new(-0.5f, 0, 0.5f), new(0.5f, 0, 0.5f), new(0.5f, 0, -0.5f)];
        var up = Vector3.UnitY;
        mesh = Mesh.Quads(ground.Length + 1);
        for (var i = 0; i < ground.Length; i++)
        {
            // The remainder closes the ring: after corner 3 comes corner 0.
            var (from, to) = (ground[i], ground[(i + 1) % ground.Length]);
            SetFace(mesh, i, [to, to + up, from + up, from], sides);
        }
        SetFace(mesh, ground.Length, [.. ground.Select(corner => corner + up)], top);
        mesh.Dynamic = false;
        mesh.Measure();
        Get<MeshRenderer>()?.Meshes = [mesh];
    }

    /// <summary>
    /// A face owns as many vertices as it has corners, so with four corners face 2 fills places 8
    /// to 11.
    /// </summary>
    static void SetFace(Mesh mesh, int face, Vector3[] corners, Color color)
    {
        corners.CopyTo(mesh.Positions, face * corners.Length);
        mesh.Colors.AsSpan(face * corners.Length, corners.Length).Fill(color.Packed);
    }

    public override void OnDestroyed() => mesh?.Dispose();
}
