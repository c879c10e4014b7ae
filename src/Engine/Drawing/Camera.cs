using System.Numerics;

namespace Kestrin.Engine;

public enum ClearKind
{
    Color,
    Depth,
    Nothing,
}

/// <summary>
/// Looks along its object's forward axis. Positions on the screen are in the logical screen (<see cref="Graphics"/>), origin bottom
/// left; z is the distance, above 0 in front.
/// </summary>
public class Camera : Component
{
    /// <summary>Cameras draw by rising depth, equal ones in creation order.</summary>
    public float Depth;

    /// <summary>Vertical, in degrees.</summary>
    public float FieldOfView = 60;
    public bool Orthographic;

    /// <summary>Half the height of what an orthographic camera sees.</summary>
    public float Size = 1;
    public float Near = 0.1f,
        Far = 1000;

    /// <summary>The part of the screen it draws into: x, y, width, height, each from 0 to 1.</summary>
    public Vector4 Viewport = new(0, 0, 1, 1);
    public int CullingMask = Layers.Everything;
    public Color Background = Color.Black;
    public ClearKind Clear = ClearKind.Depth;
    public Picture? Target;

    /// <summary>The first enabled camera on an active object tagged "MainCamera".</summary>
    public static Camera? Main => World.FindByTag("MainCamera", static o => o.Get<Camera>() is { Enabled: true })?.Get<Camera>();

    /// <summary>The topmost camera that draws a layer.</summary>
    public static Camera? Seeing(int layer) => World.FindAll<Camera>().Where(c => c.Enabled && c.Sees(layer)).MaxBy(c => c.Depth);

    public bool Sees(int layer) => Layers.Holds(CullingMask, layer);

    /// <summary>The part of the logical screen it draws into; all of its target when it has one.</summary>
    public Vector4 PixelViewport
    {
        get
        {
            float width = Target?.Width ?? Graphics.Width,
                height = Target?.Height ?? Graphics.Height;
            return new Vector4(Viewport.X * width, Viewport.Y * height, Viewport.Z * width, Viewport.W * height);
        }
    }

    public float Aspect => PixelViewport is { Z: var width, W: > 0 and var height } ? width / height : 1;

    /// <summary>Where its lines of sight meet; for parallel ones far behind it.</summary>
    public Vector3 Eye => Orthographic ? Transform.Position - Transform.Forward * (Size * 1000) : Transform.Position;

    /// <summary>How large a unit of the logical screen is in the world: at distance 1, or everywhere when it is orthographic.</summary>
    public float UnitSize => 2 / (Projection.M22 * PixelViewport.W);

    /// <summary>From the world to the camera's own axes, z forward.</summary>
    public Matrix4x4 View
    {
        get
        {
            var placed = Matrix4x4.CreateFromQuaternion(Transform.Rotation);
            placed.Translation = Transform.Position;
            Matrix4x4.Invert(placed, out var view);
            return view;
        }
    }

    /// <summary>From the camera's axes (z forward) to clip space: x and y from -1 to 1, depth from -1 (near) to 1.</summary>
    public Matrix4x4 Projection
    {
        get
        {
            float range = Far - Near,
                aspect = Aspect;
            if (Orthographic)
                return new Matrix4x4(
                    1 / (Size * aspect),
                    0,
                    0,
                    0,
                    0,
                    1 / Size,
                    0,
                    0,
                    0,
                    0,
                    2 / range,
                    0,
                    0,
                    0,
                    -(Far + Near) / range,
                    1
                );
            var focal = 1 / MathF.Tan(FieldOfView * Angles.ToRadians / 2);
            return new Matrix4x4(
                focal / aspect,
                0,
                0,
                0,
                0,
                focal,
                0,
                0,
                0,
                0,
                (Far + Near) / range,
                1,
                0,
                0,
                -2 * Far * Near / range,
                0
            );
        }
    }

    /// <summary>Along its view, above 0 in front.</summary>
    public float DistanceTo(Vector3 point) => Vector3.Dot(point - Transform.Position, Transform.Forward);

    /// <summary>Whether a sphere reaches into its picture.</summary>
    public bool CanSee(Vector3 middle, float radius)
    {
        var way = middle - Transform.Position;
        float z = Vector3.Dot(way, Transform.Forward),
            x = MathF.Abs(Vector3.Dot(way, Transform.Right)),
            y = MathF.Abs(Vector3.Dot(way, Transform.Up));
        if (z < Near - radius || z > Far + radius)
            return false;
        if (Orthographic)
            return y < Size + radius && x < Size * Aspect + radius;
        float high = MathF.Tan(FieldOfView * Angles.ToRadians / 2),
            wide = high * Aspect;
        return (y - high * z) < radius * MathF.Sqrt(1 + high * high) && (x - wide * z) < radius * MathF.Sqrt(1 + wide * wide);
    }

    public Vector3 WorldToViewport(Vector3 point)
    {
        var seen = Vector3.Transform(point, View);
        var clip = Vector4.Transform(new Vector4(seen, 1), Projection);
        var w = clip.W == 0 ? 1e-6f : clip.W;
        return new Vector3(clip.X / w / 2 + 0.5f, clip.Y / w / 2 + 0.5f, seen.Z);
    }

    public Vector3 WorldToScreen(Vector3 point)
    {
        var at = WorldToViewport(point);
        var area = PixelViewport;
        return new Vector3(area.X + at.X * area.Z, area.Y + at.Y * area.W, at.Z);
    }

    /// <summary>The point at this place of the viewport and this distance.</summary>
    public Vector3 ViewportToWorld(Vector3 point)
    {
        var height = Orthographic ? Size : MathF.Tan(FieldOfView * Angles.ToRadians / 2) * point.Z;
        var local = new Vector3((point.X * 2 - 1) * height * Aspect, (point.Y * 2 - 1) * height, point.Z);
        return Transform.Position + Vector3.Transform(local, Transform.Rotation);
    }

    public Vector3 ScreenToViewport(Vector3 point)
    {
        var area = PixelViewport;
        return new Vector3((point.X - area.X) / area.Z, (point.Y - area.Y) / area.W, point.Z);
    }

    public Vector3 ViewportToScreen(Vector3 point)
    {
        var area = PixelViewport;
        return new Vector3(area.X + point.X * area.Z, area.Y + point.Y * area.W, point.Z);
    }

    public Vector3 ScreenToWorld(Vector3 point) => ViewportToWorld(ScreenToViewport(point));

    public Ray ScreenRay(Vector2 point)
    {
        var near = ScreenToWorld(new Vector3(point, Near));
        var far = ScreenToWorld(new Vector3(point, Near + 1));
        return new Ray(near, Vectors.Unit(far - near));
    }
}

public readonly record struct Ray(Vector3 Origin, Vector3 Direction)
{
    public Vector3 At(float distance) => Origin + Direction * distance;
}
