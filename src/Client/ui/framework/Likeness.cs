using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Tutorials show a control above their dimming as a copy that only looks like it.</summary>
public static class Likeness
{
    /// <summary>The control's widgets as they look now, in the middle of the parent. Nothing of it runs or takes touches.</summary>
    public static SceneObject Make(SceneObject control, SceneObject parent)
    {
        // The copy's controllers must be gone before it is first active, or they would set it up anew.
        var holder = new SceneObject("Likeness", parent);
        holder.SetActive(false);
        var copy = World.Copy(control, holder);
        foreach (var part in copy.AllBelow<Component>(inactive: true))
            if (part is not (Transform or Widget))
                World.DestroyNow(part);
        copy.Transform.LocalPosition = Vector3.Zero;
        holder.SetLayerBelow(parent.Layer);
        holder.SetSiblingIndex(0);
        holder.SetActive(true);
        return holder;
    }
}
