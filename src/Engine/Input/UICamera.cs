using System.Numerics;

namespace Kestrin.Engine;

/// <summary>
/// Lets the pointer touch what the camera on the same object draws. The highest camera that finds something under the pointer
/// takes the touch.
/// </summary>
public class UICamera : Component
{
    /// <summary>The layers that take touches, among those that the camera draws.</summary>
    public int EventMask = Layers.Everything;

    /// <summary>While it is off only the first finger counts.</summary>
    public bool MultiTouch = true;

    static readonly List<Widget> widgets = [];

    Camera? camera;

    public Camera? Camera => camera.Lives() && camera.Object == Object ? camera : camera = Get<Camera>();

    /// <summary>The touch that is being told of; nothing outside of such a notice.</summary>
    public static PointerTouch? CurrentTouch { get; internal set; }

    /// <summary>The camera through which the current touch found its object; nothing outside of a notice.</summary>
    public static UICamera? CurrentCamera { get; internal set; }

    /// <summary>Where the last touch was.</summary>
    public static Vector2 LastPosition { get; internal set; }

    /// <summary>What the mouse is above.</summary>
    public static SceneObject? Hovered => Touches.MouseTouch.Under.Alive();

    /// <summary>The time of this frame for widgets, whatever the game's clock does.</summary>
    public static float RealDelta => (float)Clock.RealDelta;

    /// <summary>Whether a finger or the mouse holds this object down.</summary>
    public static bool IsPressed(SceneObject o) => Touches.IsPressed(o);

    /// <summary>What a touch at this point of the logical screen would find.</summary>
    public static SceneObject? At(Vector2 point)
    {
        Touches.GatherCameras();
        return Touches.Find(point, out var hit, out _) ? hit.Object : null;
    }

    /// <summary>
    /// The topmost collider under a point of the logical screen: that of the topmost widget, unless its panel clips it away
    /// there; colliders without a widget come after those, nearest first.
    /// </summary>
    public bool Pick(Vector2 point, out Hit hit, int mask = Layers.Everything)
    {
        hit = default;
        if (Camera is not { } eye || eye.Target.Lives())
            return false;
        var area = eye.PixelViewport;
        if (point.X < area.X || point.Y < area.Y || point.X > area.X + area.Z || point.Y > area.Y + area.W)
            return false;
        var ray = eye.ScreenRay(point);
        var length = eye.Far - eye.Near;
        mask &= EventMask & eye.CullingMask;
        var best = default(Place);
        foreach (var collider in Physics.Colliders)
        {
            if (
                !Layers.Holds(mask, collider.Object.Layer)
                || !collider.Bounds.Meets(ray, length)
                || !collider.Raycast(ray, out var met, length)
            )
                continue;
            var place = PlaceOf(collider);
            // Also an area without widgets belongs to its screen: else another screen's camera would take touches with it.
            if (collider.Object.Above<Panel>() != null && !Panels.IsShownBy(eye, collider.Object))
                continue;
            if (hit.Collider != null && !IsAbove(place, met.Distance, best, hit.Distance) || !IsShown(collider.Object, met.Point))
                continue;
            hit = met;
            best = place;
        }
        return hit.Collider != null;
    }

    readonly record struct Place(SceneObject Object, Panel? Panel, int Depth);

    static Place PlaceOf(Collider collider)
    {
        var o = collider.Object;
        var panel = o.Above<Panel>();
        if (o.Get<Widget>() is { } widget)
            return new Place(o, panel, widget.Depth);
        // A holder of widgets lies as deep as the lowest of them, so that what it holds stays above it.
        widgets.Clear();
        o.AllBelow(widgets);
        // An empty list still belongs to its page; without a panel it would take the touches of all windows above it.
        if (widgets.Count == 0)
            return new Place(o, o.Get<Panel>(), 0);
        var depth = int.MaxValue;
        foreach (var below in widgets)
            depth = Math.Min(depth, below.Depth);
        return new Place(o, panel, depth);
    }

    static bool IsAbove(in Place a, float distanceA, in Place b, float distanceB)
    {
        if (a.Panel == null || b.Panel == null)
            return a.Panel != null || b.Panel == null && distanceA < distanceB;
        if (a.Panel != b.Panel)
            return a.Panel.Depth != b.Panel.Depth
                ? a.Panel.Depth > b.Panel.Depth
                : HierarchyOrder.Instance.Compare(a.Panel, b.Panel) > 0;
        return a.Depth != b.Depth ? a.Depth > b.Depth : HierarchyOrder.Instance.Compare(a.Object, b.Object) > 0;
    }

    static bool IsShown(SceneObject o, Vector3 point)
    {
        for (var at = o; at != null; at = at.Parent)
            if (at.Get<Panel>() is { } panel && !panel.Shows(point))
                return false;
        return true;
    }
}
