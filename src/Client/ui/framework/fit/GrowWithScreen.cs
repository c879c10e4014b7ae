using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>
/// Lets a page, or one panel of it, use the room of a window taller than 16:9. It is cut at a height: what lies above the cut moves
/// up, what lies below it moves down, and panels, lists and places that it crosses grow. Pictures, texts and buttons keep their size.
/// </summary>
public sealed class GrowWithScreen : ScreenFit
{
    /// <summary>The height of the cut in the object's own space. It should cross nothing that can't grow.</summary>
    public float cut;

    readonly List<(Transform Moved, int Way)> moved = [];
    readonly List<Widget> grown = [];
    readonly List<Panel> lists = [];
    readonly List<(Transform Bar, float Height)> bars = [];
    float applied;
    bool known;

    /// <summary>Not later: code that shows a page asks for its sizes at once, and the window may have changed meanwhile.</summary>
    public override void OnEnabled() => Refit();

    protected override void Fit()
    {
        if (!known)
        {
            known = true;
            if (Get<Widget>() is { } own)
                grown.Add(own);
            SortBelow(Object, cut);
        }
        var shift = MathF.Max(0, MathF.Ceiling((ScreenRatio.Current - ScreenRatio.Design) * ScreenRatio.ratioCount));
        var more = shift - applied;
        applied = shift;
        if (more == 0)
            return;
        foreach (var (part, way) in moved)
            part.LocalPosition += new Vector3(0, way * more, 0);
        foreach (var widget in grown)
        {
            widget.Resize(widget.Width, widget.Height + (int)(2 * more));
            if (widget.Get<BoxCollider>() is { } box)
                box.Size += new Vector3(0, 2 * more, 0);
        }
        foreach (var (bar, height) in bars)
            bar.LocalScale = new Vector3(1, (height + 2 * shift) / height, 1);
        foreach (var list in lists)
        {
            list.ClipRegion += new Vector4(0, 0, 0, 2 * more);
            // The first row stays at the upper edge.
            foreach (var row in list.Object.Children)
                row.Transform.LocalPosition += new Vector3(0, more, 0);
            list.ClipMoved?.Invoke(list);
            // One that was scrolled may now end above the lower edge.
            list.Get<ScrollView>()?.FollowHeight();
        }
    }

    /// <summary>Says what becomes of an object that the cut crosses.</summary>
    void Sort(SceneObject o, float height)
    {
        if (o.Get<ScrollBar>() != null)
        {
            if (o.Get<BoxCollider>() is { } box)
                bars.Add((o.Transform, box.Size.Y));
        }
        else if (o.Get<Panel>() is { Clipping: not Clipping.None } list)
            lists.Add(list);
        else if (o.Get<Widget>() is not { } widget)
            SortBelow(o, height);
        else if (CanGrow(widget))
        {
            grown.Add(widget);
            SortBelow(o, height);
        }
    }

    void SortBelow(SceneObject o, float height)
    {
        foreach (var child in o.Children)
        {
            if (child.Get<ScreenFit>() != null || IsWindow(child))
                continue;
            var place = child.Transform.LocalPosition.Y;
            var (low, high) = Extent(child);
            // What finds its place by itself must not be taken along.
            if (child.Below<ScreenFit>(inactive: true) != null)
                Sort(child, height - place);
            else if (place + low >= height)
                moved.Add((child.Transform, 1));
            else if (place + high <= height)
                moved.Add((child.Transform, -1));
            else
                Sort(child, height - place);
        }
    }

    /// <summary>Something of its own above the page, such as the choice of an order.</summary>
    static bool IsWindow(SceneObject o) => o.Get<Panel>() is { Clipping: Clipping.None } && o.Get<ScrollBar>() == null;

    static bool CanGrow(Widget widget) =>
        widget.Get<Button>() == null
        && (
            widget is Sprite sprite ? sprite.Shown?.Border is { Top: > 0 } or { Bottom: > 0 } : widget.GetType() == typeof(Widget)
        );

    /// <summary>From the lowest to the highest point of what an object may ever show, from its own place.</summary>
    static (float Low, float High) Extent(SceneObject o)
    {
        if (o.Get<Panel>() is { Clipping: not Clipping.None } list)
            return (list.ClipRect.Y, list.ClipRect.W);
        var (low, high) = (float.MaxValue, float.MinValue);
        if (o.Get<Widget>() is { } widget)
            (low, high) = (widget.Rect.Y, widget.Rect.W);
        foreach (var child in o.Children)
        {
            if (child.Get<ScreenFit>() != null)
                continue;
            var place = child.Transform.LocalPosition.Y;
            var (from, to) = Extent(child);
            low = MathF.Min(low, place + from);
            high = MathF.Max(high, place + to);
        }
        return low <= high ? (low, high) : (0, 0);
    }
}
