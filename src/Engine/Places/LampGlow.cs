/*
 * Draws a camera-facing, additively blended quad for each lamp, all in one mesh and one draw item.
 * OnCreated sets up the material with a disc picture that all instances share; Draw then rewrites
 * the quads from the camera's axes each time, and does nothing without lamps or a current
 * atmosphere that glows.
 */
using System.Numerics;

namespace Kestrin.Engine;

/// <summary>A soft disc of light round each lamp of a place, as bright as the hour asks.</summary>
public class LampGlow : Renderer
{
    /// <summary>Place and radius of each lamp's light.</summary>
    public Vector4[] Lamps = [];

    static Picture? disc;
    /// <summary>
    /// Made at the first draw that has something to show, with one quad for each lamp, so Lamps
    /// must have its final length by then.
    /// </summary>
    Mesh? mesh;

    public override void OnCreated() =>
        SharedMaterials = [new Material(Shaders.Additive) { MainPicture = disc ??= MakeDisc(128) }];

    public override (Vector3 Middle, float Radius) Bounds => (Transform.Position, float.MaxValue);

    protected override void Draw(DrawList list, Camera camera, float distance)
    {
        if (Atmosphere.Current is not { Glow: > 0 } light || Lamps.Length == 0)
            return;
        mesh ??= Mesh.Quads(Lamps.Length);
        Vector3 right = camera.Transform.Right,
            up = camera.Transform.Up,
            forward = camera.Transform.Forward,
            eye = camera.Transform.Position;
        for (var i = 0; i < Lamps.Length; i++)
        {
            var at = Transform.ToWorld(Lamps[i].AsVector3());
            // 0 up to Near, 1 from Far on. With Near 10 and Far 50, a lamp 30 away gets 0.5 and
            // keeps 65% of the glow; the farthest keep 30%.
            var far = Math.Clamp(((at - eye).Length() - light.Near) / Math.Max(1, light.Far - light.Near), 0, 1);
            var half = Lamps[i].W * 0.42f;
            mesh.SetQuad(
                i,
                at - forward * 0.3f,
                right * half,
                up * half,
                light.Lamp.WithAlpha(light.Glow * (1 - 0.7f * far)).Packed
            );
        }
        mesh.Touch();
        list.Add(
            new DrawItem
            {
                Mesh = mesh,
                Material = MaterialOf(0),
                Matrix = Matrix4x4.Identity,
                Queue = Queue,
                Distance = distance,
            }
        );
    }

    static Picture MakeDisc(int size)
    {
        var pixels = new byte[size * size * 4];
        for (var i = 0; i < size * size; i++)
        {
            var away = new Vector2(i % size + 0.5f - size / 2f, i / size + 0.5f - size / 2f).Length() / (size / 2f);
            pixels.AsSpan(i * 4, 3).Fill(255);
            // White throughout, only alpha falls off: 107 at the middle, 37 halfway out, 0 from
            // the rim to the corners.
            pixels[i * 4 + 3] = (byte)(0.42f * MathF.Pow(Smooth(1 - away), 1.5f) * 255);
        }
        return new Picture(size, size, pixels) { Name = "Glow" };

        static float Smooth(float t) => (t = Math.Clamp(t, 0, 1)) * t * (3 - 2 * t);
    }
}
