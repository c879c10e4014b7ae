using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Between the screen and the world: the ground under a point, widgets over world positions.</summary>
public static partial class UGameStatices
{
    public static readonly int global_BaseMapLayer = Layers.Mask(CONST_LAYER_BASEGROUND);

    static readonly List<Hit> groundHits = [];

    /// <summary>On the ground: where the main camera looks, and to its right.</summary>
    public static bool GetMainCameraAxes(out Vector3 forward, out Vector3 horizontal)
    {
        var camera = Camera.Main;
        forward = camera == null ? Vector3.Zero : Vectors.Unit(camera.Transform.Forward.Flat());
        horizontal = new Vector3(forward.Z, 0, -forward.X);
        return camera != null;
    }

    /// <param name="offset">How far beyond the edges still counts, in shares of the screen.</param>
    public static bool IsCameraVisibleGameObject(Vector3 position, float offset)
    {
        if (Camera.Main is not { } camera)
            return false;
        var at = camera.WorldToViewport(position);
        return (at.Z > 0 || camera.Orthographic) && at.X > -offset && at.X < 1 + offset && at.Y > -offset && at.Y < 1 + offset;
    }

    /// <summary>The ground under the pointer.</summary>
    public static bool RaycastBestBaseMesh(out Hit hit) => RaycastBestBaseMesh(Input.Pointer, out hit);

    public static bool RaycastBestBaseMesh(Vector2 screenPosition, out Hit hit)
    {
        hit = default;
        return Camera.Main is { } camera
            && RaycastBestBaseCollider(camera.ScreenRay(screenPosition), float.PositiveInfinity, out hit);
    }

    public static bool RaycastBestBaseCollider(Vector3 origin, Vector3 direction, float distance, out Hit hit) =>
        RaycastBestBaseCollider(new Ray(origin, Vectors.Unit(direction)), distance, out hit);

    /// <summary>The highest ground on the ray, not the nearest: bridges lie above the river that they cross.</summary>
    public static bool RaycastBestBaseCollider(Ray ray, float distance, out Hit hit)
    {
        hit = default;
        foreach (var met in Physics.RayAll(ray, distance, global_BaseMapLayer, groundHits))
            if (hit.Collider == null || met.Point.Y > hit.Point.Y)
                hit = met;
        groundHits.Clear();
        return hit.Collider != null;
    }

    /// <summary>Puts a widget over a place in the world, on whole units so that it stays sharp.</summary>
    public static bool GetWorldToWidgetLocation(Camera? world, Camera? ui, Vector3 position, Transform? widget)
    {
        if (!world.Lives() || !ui.Lives() || !widget.Lives())
            return false;
        widget.Position = ui.ViewportToWorld(world.WorldToViewport(position));
        var local = widget.LocalPosition;
        widget.LocalPosition = new Vector3(MathF.Round(local.X), MathF.Round(local.Y), 0);
        return true;
    }

    /// <summary>
    /// The place at this height that lies under a widget, as far as 1000 away. A ray along the world's z axis finds none: battle
    /// cameras look aslant.
    /// </summary>
    [Obsolete(Uncalled.SoFar)]
    public static bool GetUILocationToWorldLocation(
        Camera? world,
        Camera? ui,
        Transform? widget,
        out Vector3 location,
        float height
    )
    {
        const float reach = 1000;
        location = Vector3.Zero;
        if (!world.Lives() || !ui.Lives() || !widget.Lives())
            return false;
        var at = world.ViewportToScreen(ui.WorldToViewport(widget.Position));
        var ray = world.ScreenRay(new Vector2(at.X, at.Y));
        var level = ray.Origin with { Y = height };
        return GetIntersectLocation2D(ray.Origin, ray.At(reach), level, level + ray.Direction.Flat() * reach, out location);
    }

    /// <summary>Scrolls a material's picture, whatever the game's clock does.</summary>
    public static void TextureAnim_Y(Material material, float speed)
    {
        const string picture = "_MainTex";
        var placing = material.GetPlacing(picture);
        material.SetOffset(picture, new Vector2(placing.Z, placing.W + (float)Clock.RealDelta * speed));
    }

    /// <summary>The screen's size at the game's start, in shares of the size that widgets are laid out for.</summary>
    public static Vector2 global_UIScale { get; private set; } = Vector2.One;
    public static float global_UIMinScale => Math.Min(global_UIScale.X, global_UIScale.Y);

    internal static void MeasureUIScale() =>
        global_UIScale = Graphics.Scale * new Vector2(1, Graphics.Height / (float)Graphics.DesignHeight);
}
