/*
 * Collects coloured lines from anywhere in the code and draws them as thin quads turned towards
 * the camera. The static Draw stores a line in a single shared component, which it creates when
 * none lives. OnFrame drops lines whose time is over, and the drawing method rebuilds the mesh
 * from the rest each time it runs for the main camera.
 */
using System.Numerics;

namespace Kestrin.Engine;

/// <summary>Lines in the world for developers, above everything that the main camera draws.</summary>
public sealed class DebugLines : Component, IDrawable
{
    static DebugLines? instance;

    /// <summary>Half as wide as a line, in shares of half the height that the camera sees.</summary>
    const float Width = 0.0025f;

    readonly List<(Vector3 From, Vector3 To, Color Color, double Until)> lines = [];
    readonly DrawCall call = new() { Material = new Material(Shaders.Widget) { MainPicture = Picture.White } };

    /// <summary>Shows a line for a number of seconds, at least for one frame.</summary>
    public static void Draw(Vector3 from, Vector3 to, Color color, double seconds = 0)
    {
        if (!instance.Lives())
        {
            var holder = new SceneObject("Debug lines");
            World.KeepOverLoads(holder);
            instance = holder.Add<DebugLines>();
        }
        instance.lines.Add((from, to, color, Clock.GameTime + seconds));
    }

    /// <summary>Lines that are to be seen now.</summary>
    public static int Count => instance.Alive()?.lines.Count ?? 0;

    /// <summary>
    /// The strict comparison keeps a line of 0 seconds while game time still equals the time at
    /// which it was added.
    /// </summary>
    public override void OnFrame() => lines.RemoveAll(static line => line.Until < Clock.GameTime);

    public override void OnDestroyed()
    {
        call.Mesh.Dispose();
        // Cleared only by its own holder, so a newer instance stays registered.
        if (instance == this)
            instance = null;
    }

    void IDrawable.Draw(Camera camera, DrawList list)
    {
        if (lines.Count == 0 || camera != Camera.Main)
            return;
        // Four corners for each line, which the loop fills in the same order as the list.
        call.Reserve(lines.Count * 4);
        var eye = camera.Transform.Position;
        var forward = camera.Transform.Forward;
        var at = 0;
        var slope = MathF.Tan(camera.FieldOfView * Angles.ToRadians / 2);
        foreach (var (from, to, color, _) in lines)
        {
            // Perpendicular to both the line and the view, so the quad shows its broad side. A
            // line that points straight at the eye gives zero and collapses to no width.
            var side = Vectors.Unit(Vector3.Cross(to - from, camera.Orthographic ? forward : (from + to) / 2 - eye)) * Width;
            var (near, far) = (side * Reach(from), side * Reach(to));
            call.Mesh.Positions[at] = from - near;
            call.Mesh.Positions[at + 1] = from + near;
            call.Mesh.Positions[at + 2] = to + far;
            call.Mesh.Positions[at + 3] = to - far;
            call.Mesh.Colors.AsSpan(at, 4).Fill(color.Packed);
            at += 4;
        }
        call.Mesh.Touch();
        // The corners are world positions already, hence the identity matrix.
        list.Add(
            new DrawItem
            {
                Mesh = call.Mesh,
                Material = call.Material,
                Matrix = Matrix4x4.Identity,
                Queue = 5000,
            }
        );

        // Half the visible height at the depth of the point, which keeps the width on screen
        // constant. With a field of view of 60 degrees and a depth of 10 it is about 5.77, so the
        // side is 0.0144. Without Abs, an end behind the eye would swap its corners and twist the
        // quad.
        float Reach(Vector3 point) => camera.Orthographic ? camera.Size : slope * MathF.Abs(Vector3.Dot(point - eye, forward));
    }
}
