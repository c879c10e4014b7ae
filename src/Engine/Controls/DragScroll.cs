using System.Numerics;

namespace Kestrin.Engine;

/// <summary>Hands the pulls at its collider on to a scroll view: the nearest above, unless it is linked to another or to none.</summary>
public sealed class DragScroll : Component, IPress, IDrag
{
    [Authored]
    ScrollView? view;

    [Authored]
    bool linked;

    /// <summary>Setting it, to nothing as well, ends the search for the nearest.</summary>
    public ScrollView? View
    {
        get => view.Alive() ?? (linked ? null : Above<ScrollView>());
        set
        {
            // What was pulled must not wait for its release for ever.
            if (UICamera.IsPressed(Object) && View is { } former && former != value)
                former.OnPress(false);
            view = value;
            linked = true;
        }
    }

    public void OnPress(bool pressed)
    {
        if (Enabled)
            View?.OnPress(pressed);
    }

    public void OnDrag(Vector2 delta)
    {
        if (Enabled)
            View?.OnDrag(delta);
    }
}
