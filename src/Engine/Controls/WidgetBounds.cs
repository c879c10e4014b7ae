using System.Numerics;

namespace Kestrin.Engine;

/// <summary>How much room widgets take.</summary>
public static class WidgetBounds
{
    static readonly List<Widget> widgets = [];

    /// <summary>Around all widgets that are shown on and below an object, in its own space or that of one above: left, bottom, right, top.</summary>
    public static bool Around(SceneObject o, Transform space, out Vector4 rect)
    {
        rect = new Vector4(float.MaxValue, float.MaxValue, float.MinValue, float.MinValue);
        widgets.Clear();
        o.AllBelow(widgets);
        if (widgets.Count == 0)
            return false;
        foreach (var widget in widgets)
        {
            var placing = widget.Transform.Within(space.Object);
            var own = widget.Rect;
            for (var i = 0; i < 4; i++)
            {
                var corner = Vector3.Transform(new Vector3(i < 2 ? own.X : own.Z, i % 2 == 0 ? own.Y : own.W, 0), placing);
                rect.X = MathF.Min(rect.X, corner.X);
                rect.Y = MathF.Min(rect.Y, corner.Y);
                rect.Z = MathF.Max(rect.Z, corner.X);
                rect.W = MathF.Max(rect.W, corner.Y);
            }
        }
        widgets.Clear();
        return true;
    }

    /// <summary>Makes a collider cover the widgets on and below its object.</summary>
    public static void FitToWidgets(this BoxCollider collider)
    {
        if (!Around(collider.Object, collider.Transform, out var rect))
            return;
        collider.Center = new Vector3((rect.X + rect.Z) / 2, (rect.Y + rect.W) / 2, 0);
        collider.Size = new Vector3(rect.Z - rect.X, rect.W - rect.Y, 0);
    }
}
