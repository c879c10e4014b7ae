using System.Numerics;
using System.Runtime.InteropServices;

namespace Kestrin.Engine;

public enum Clipping
{
    None,
    Hard,
    Soft,
}

/// <summary>
/// Draws the widgets below it, up to the next panel. Panels lie above each other by depth, whatever the depths of their
/// widgets. Only what changed since the last frame is filled and placed again.
/// </summary>
public sealed class Panel : Component, IDrawable, IWidgetSpace
{
    [Authored]
    int depth;

    [Authored]
    float alpha = 1;

    [Authored]
    Clipping clipping;

    [Authored]
    Vector4 clipRegion = new(0, 0, 400, 400);

    [Authored]
    Vector2 clipOffset;

    /// <summary>How far inside the region soft clipping begins to fade.</summary>
    public Vector2 Softness = new(8, 8);

    /// <summary>How far soft clipping reaches beyond the region, to the left, below, to the right and above.</summary>
    Vector4 unfaded;

    readonly List<Widget> widgets = [],
        ranked = [],
        covers = [];
    readonly List<DrawCall> calls = [],
        spare = [];
    Action<Panel>? clipMoved;
    bool regroup,
        unfilled;
    int hooks,
        top = Panels.FirstQueue;

    internal bool Stale,
        Unsorted;

    public int Depth
    {
        get => depth;
        set
        {
            if (depth == value)
                return;
            depth = value;
            Panels.Unsorted = true;
        }
    }

    public float Alpha
    {
        get => alpha;
        set
        {
            if (alpha == value)
                return;
            alpha = value;
            if (Object.InWorld)
                Widget.FadeBelow(Object);
        }
    }

    public Clipping Clipping
    {
        get => clipping;
        set => clipping = value;
    }

    /// <summary>Centre x and y, width, height, in the panel's space and without the offset.</summary>
    public Vector4 ClipRegion
    {
        get => clipRegion;
        set => clipRegion = value;
    }

    /// <summary>Moves the clip region alone. Scrolling moves the panel and this oppositely: <see cref="Scroll"/>.</summary>
    public Vector2 ClipOffset
    {
        get => clipOffset;
        set
        {
            if (clipOffset == value)
                return;
            clipOffset = value;
            clipMoved?.Invoke(this);
        }
    }

    /// <summary>One slot, called whenever the clip region has moved.</summary>
    public Action<Panel>? ClipMoved
    {
        get => clipMoved;
        set => clipMoved = value;
    }

    /// <summary>The clip region with its offset: centre x and y, width, height. Without clipping the whole screen.</summary>
    public Vector4 FinalClipRegion =>
        clipping == Clipping.None
            ? new Vector4(clipOffset, Graphics.Width, Graphics.Height)
            : clipRegion + new Vector4(clipOffset, 0, 0);

    public Vector2 ViewSize => new(FinalClipRegion.Z, FinalClipRegion.W);

    /// <summary>The final clip region as left, bottom, right, top.</summary>
    public Vector4 ClipRect
    {
        get
        {
            var region = FinalClipRegion;
            return new Vector4(
                region.X - region.Z / 2,
                region.Y - region.W / 2,
                region.X + region.Z / 2,
                region.Y + region.W / 2
            );
        }
    }

    /// <summary>The clip region as it is drawn, with its soft edge.</summary>
    Vector4 DrawnRect => clipping == Clipping.Soft ? ClipRect + unfaded * new Vector4(-1, -1, 1, 1) : ClipRect;

    /// <summary>An edge fades only as far as content lies beyond it, so that the first and the last row of a list show whole.</summary>
    internal void FadeTowards(Vector4 content)
    {
        var beyond = (content - ClipRect) * new Vector4(-1, -1, 1, 1);
        var soft = new Vector4(Softness, Softness.X, Softness.Y);
        unfaded = soft - Vector4.Clamp(beyond, Vector4.Zero, soft);
    }

    /// <summary>Of the final clip region, in the world: lower left, upper left, upper right, lower right.</summary>
    public Vector3[] Corners => Widget.CornersOf(ClipRect, Transform);

    /// <summary>In drawing order, as of the last frame.</summary>
    public IReadOnlyList<DrawCall> DrawCalls => calls;

    /// <summary>
    /// The place in the drawing order for an effect that stands on or below this object: above all widgets and below the next
    /// panel, but also below a cover (<see cref="BlurBehind"/>) that comes later.
    /// </summary>
    internal int QueueAbove(SceneObject o)
    {
        foreach (var cover in covers)
            if (cover.Call is { } call && HierarchyOrder.Instance.Compare(o, cover.Object) < 0)
                return call.Queue;
        return top;
    }

    /// <summary>The clip region and its soft edge in the world, for effects, which aren't drawn in the panel's own space.</summary>
    internal (Vector4? Clip, Vector2 SoftEdge) WorldClip
    {
        get
        {
            if (clipping == Clipping.None)
                return default;
            var rect = DrawnRect;
            Vector3 low = Transform.ToWorld(new(rect.X, rect.Y, 0)),
                high = Transform.ToWorld(new(rect.Z, rect.W, 0)),
                scale = Transform.WorldScale;
            return (
                new Vector4(low.X, low.Y, high.X, high.Y),
                clipping == Clipping.Soft ? Softness * new Vector2(scale.X, scale.Y) : Vector2.Zero
            );
        }
    }

    /// <summary>In drawing order, as of the last frame.</summary>
    public IReadOnlyList<Widget> Widgets => widgets;

    /// <summary>Moves the content and keeps the clip region where it is on the screen.</summary>
    public void Scroll(Vector2 way)
    {
        if (way == Vector2.Zero)
            return;
        Transform.LocalPosition += new Vector3(way, 0);
        ClipOffset -= way;
    }

    /// <summary>Whether a point in the world lies in what the clip region leaves visible.</summary>
    public bool Shows(Vector3 point)
    {
        if (clipping == Clipping.None)
            return true;
        var local = Transform.FromWorld(point);
        var rect = ClipRect;
        return local.X >= rect.X && local.X <= rect.Z && local.Y >= rect.Y && local.Y <= rect.W;
    }

    internal override void Attend(bool present)
    {
        if (present)
            Panels.Add(this);
        else
            Panels.Remove(this);
        if (present || widgets.Count + ranked.Count > 0)
            Transform.TellRehung();
        if (present)
            return;
        foreach (var widget in widgets)
            if (widget.Host == this)
                widget.Host = null;
        foreach (var widget in ranked)
        {
            widget.Host = null;
            widget.Unranked = false;
        }
        widgets.Clear();
        ranked.Clear();
        covers.Clear();
        foreach (var call in calls)
            call.GiveBack();
        calls.Clear();
        Stale = Unsorted = regroup = false;
    }

    internal void Take(Widget widget)
    {
        if (widget.Host != this)
        {
            widget.Host?.Drop(widget);
            widget.Host = this;
        }
        widget.Unchecked = widget.Unfilled = widget.Unplaced = true;
        Rank(widget);
    }

    internal void Drop(Widget widget)
    {
        if (widget.Unranked)
            ranked.Remove(widget);
        widget.Unranked = false;
        widget.Host = null;
        widget.Call = null;
        Stale = Unsorted = true;
    }

    /// <summary>Its place among the others is looked for again.</summary>
    internal void Rank(Widget widget)
    {
        if (widget.Unranked)
            return;
        widget.Unranked = true;
        ranked.Add(widget);
        Stale = Unsorted = true;
    }

    /// <summary>Brings order and draw calls up to date.</summary>
    internal void Arrange()
    {
        if (!Stale)
            return;
        Stale = false;
        if (Unsorted)
            Sort();
        foreach (var widget in CollectionsMarshal.AsSpan(widgets))
        {
            unfilled |= widget.Unfilled | widget.Unplaced;
            if (!widget.Unchecked)
                continue;
            widget.Unchecked = false;
            var material = MaterialOf(widget);
            if (material == widget.Seen)
                continue;
            widget.Seen = material;
            regroup = true;
        }
        if (regroup)
            Group();
    }

    static Material? MaterialOf(Widget widget)
    {
        try
        {
            return widget.Material;
        }
        catch (Exception e)
        {
            World.Report(widget, nameof(widget.Material), e);
            return null;
        }
    }

    /// <summary>Newcomers and widgets with another depth or place find their rank; the others keep their order.</summary>
    void Sort()
    {
        Unsorted = false;
        regroup = true;
        var kept = 0;
        for (var i = 0; i < widgets.Count; i++)
            if (widgets[i] is { Unranked: false } widget && widget.Host == this)
                widgets[kept++] = widget;
        widgets.RemoveRange(kept, widgets.Count - kept);
        ranked.Sort(Compare);
        foreach (var widget in ranked)
        {
            widget.Unranked = false;
            widgets.Add(widget);
        }
        for (int old = kept - 1, young = ranked.Count - 1, to = widgets.Count - 1; young >= 0; to--)
            widgets[to] = old >= 0 && Compare(widgets[old], ranked[young]) > 0 ? widgets[old--] : ranked[young--];
        ranked.Clear();
        hooks = 0;
        foreach (var widget in widgets)
            if (widget.BeforeDraw != null)
                hooks++;
    }

    static int Compare(Widget a, Widget b) =>
        a.Depth != b.Depth ? a.Depth.CompareTo(b.Depth) : HierarchyOrder.Instance.Compare(a, b);

    void Group()
    {
        regroup = false;
        unfilled = true;
        spare.AddRange(calls);
        calls.Clear();
        covers.Clear();
        DrawCall? call = null;
        for (var i = 0; i < widgets.Count; i++)
        {
            var widget = widgets[i];
            widget.Call = null;
            if (widget.Seen == null)
                continue;
            if (call == null || call.Material != widget.Seen || widget.OwnMaterial != null)
            {
                call = NextCall(widget.Seen);
                call.First = i;
            }
            call.Count = i - call.First + 1;
            if (widget.Seen.Shader == Shaders.WidgetOverBlur)
                covers.Add(widget);
            widget.Call = call;
        }
        foreach (var unused in spare)
            unused.GiveBack();
        spare.Clear();
    }

    /// <summary>One that had this material before keeps its mesh, else a new one.</summary>
    DrawCall NextCall(Material material)
    {
        var at = spare.Count - 1;
        while (at >= 0 && spare[at].Material != material)
            at--;
        var call = at >= 0 ? spare[at] : DrawCall.Take(material);
        if (at >= 0)
            spare.RemoveAt(at);
        call.Picture = material.MainPicture;
        call.Mesh.VertexCount = -1;
        calls.Add(call);
        return call;
    }

    internal void Number(ref int queue)
    {
        foreach (var call in calls)
            call.Queue = queue++;
        top = queue;
        if (hooks == 0)
            return;
        foreach (var widget in widgets)
            if (widget is { BeforeDraw: { } hook, Call: { } call })
                try
                {
                    hook(call);
                }
                catch (Exception e)
                {
                    World.Report(widget, nameof(Widget.BeforeDraw), e);
                }
    }

    public void Draw(Camera camera, DrawList list)
    {
        if (calls.Count == 0 || !Panels.IsShownBy(camera, Object))
            return;
        var matrix = Snapped(camera);
        foreach (var call in calls)
        {
            if (call.Mesh.VertexCount <= 0 || call.Picture is { Destroyed: true })
                continue;
            list.Add(
                new DrawItem
                {
                    Mesh = call.Mesh,
                    Material = call.Material,
                    Matrix = matrix,
                    Queue = call.Queue,
                    // Particles of the same queue come first.
                    Distance = float.MinValue,
                    Clip = clipping == Clipping.None ? null : DrawnRect,
                    SoftEdge = clipping == Clipping.Soft ? Softness : Vector2.Zero,
                }
            );
        }
    }

    /// <summary>Moved to the nearest pixel, so that texts and thin lines stay sharp wherever the panel was scrolled or slid to.</summary>
    Matrix4x4 Snapped(Camera camera)
    {
        var matrix = Transform.Matrix;
        if (!camera.Orthographic || matrix.M12 != 0 || matrix.M21 != 0)
            return matrix;
        var pixels = Graphics.Height * Graphics.Scale / (2 * camera.Size);
        matrix.M41 = MathF.Round(matrix.M41 * pixels) / pixels;
        matrix.M42 = MathF.Round(matrix.M42 * pixels) / pixels;
        return matrix;
    }

    /// <summary>The sheet that the labels' glyphs lie on has changed, or the size in which they are drawn.</summary>
    internal void RefillLabels()
    {
        foreach (var widget in widgets)
            if (widget is Label)
            {
                widget.MarkChanged();
                // Its place is rounded to the window's pixels, too.
                widget.Unplaced = true;
            }
        Arrange();
    }

    /// <summary>Fills and places what has changed.</summary>
    internal void Fill()
    {
        if (!unfilled)
            return;
        unfilled = false;
        foreach (var call in calls)
        {
            var changed = false;
            var grown = call.Mesh.VertexCount < 0;
            var held = CollectionsMarshal.AsSpan(widgets).Slice(call.First, call.Count);
            foreach (var widget in held)
            {
                if (!widget.Unfilled && !widget.Unplaced || widget.Call != call)
                    continue;
                changed |= Refresh(widget);
                grown |= widget.Shape!.Vertices.Count > widget.SlotSize;
            }
            if (grown)
                Allot(call, held);
            else if (!changed)
                continue;
            foreach (var widget in held)
                if (widget.Call == call && (grown || widget.Unfilled || widget.Unplaced))
                {
                    Write(widget, call.Mesh);
                    widget.Unfilled = widget.Unplaced = false;
                }
            call.Mesh.Touch();
        }
    }

    /// <summary>True when it has to be written to the mesh again.</summary>
    bool Refresh(Widget widget)
    {
        if (widget.Unplaced)
        {
            // Reading the version makes the transform tell of its next movement.
            _ = widget.Transform.Version;
            var placing = widget.Transform.Within(Object);
            if (widget.IsCrisp && placing is { M11: 1, M22: 1 })
            {
                placing.M41 = MathF.Round(placing.M41 * Graphics.Scale) / Graphics.Scale;
                placing.M42 = MathF.Round(placing.M42 * Graphics.Scale) / Graphics.Scale;
            }
            if (placing == widget.Placing)
                widget.Unplaced = false;
            else
                widget.Placing = placing;
        }
        if (widget.Unfilled)
        {
            var shape = widget.Shape ??= new Shape();
            shape.Clear();
            if (widget.FinalAlpha > 0)
                try
                {
                    widget.Fill(shape.Vertices, shape.Uvs, shape.Colors);
                }
                catch (Exception e)
                {
                    World.Report(widget, nameof(Widget.Fill), e);
                    shape.Clear();
                }
        }
        return widget.Unfilled || widget.Unplaced;
    }

    /// <summary>Gives each widget its vertices, with some room, so that a longer text does not move all others.</summary>
    static void Allot(DrawCall call, ReadOnlySpan<Widget> held)
    {
        var slot = 0;
        foreach (var widget in held)
        {
            if (widget.Call != call)
                continue;
            var needed = widget.Shape!.Vertices.Count;
            widget.Slot = slot;
            widget.SlotSize = needed <= 4 ? needed : needed + needed / 4 + 3 & ~3;
            slot += widget.SlotSize;
        }
        call.Reserve(slot);
    }

    static void Write(Widget widget, Mesh mesh)
    {
        var shape = widget.Shape!;
        var count = Math.Min(shape.Vertices.Count, Math.Min(shape.Uvs.Count, shape.Colors.Count)) & ~3;
        var positions = mesh.Positions.AsSpan(widget.Slot, widget.SlotSize);
        var source = CollectionsMarshal.AsSpan(shape.Vertices);
        ref readonly var placing = ref widget.Placing;
        for (var i = 0; i < count; i++)
            positions[i] = Vector3.Transform(source[i], placing);
        positions[count..].Clear();
        CollectionsMarshal.AsSpan(shape.Uvs)[..count].CopyTo(mesh.Uvs.AsSpan(widget.Slot));
        CollectionsMarshal.AsSpan(shape.Colors)[..count].CopyTo(mesh.Colors.AsSpan(widget.Slot));
    }
}
