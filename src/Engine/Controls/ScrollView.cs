using System.Numerics;

namespace Kestrin.Engine;

public enum ScrollMovement
{
    Horizontal,
    Vertical,
    Free,
}

/// <summary>
/// Lets the content of the panel on the same object be pulled about below its clip region. It goes on for a while when it is let
/// go, and comes back when it has left the region.
/// </summary>
public sealed class ScrollView : Motion, IPress, IDrag
{
    public ScrollMovement Movement = ScrollMovement.Vertical;

    /// <summary>Brings the content back when it has left the clip region.</summary>
    public bool RestrictWithinPanel = true;

    /// <summary>Its whole clip region can be pulled, not just the cells in it.</summary>
    public bool TakesTouches = true;

    /// <summary>Which corner or side of the content is its start.</summary>
    public Pivot Start = Pivot.TopLeft;

    /// <summary>Runs when it was let go after it had been pulled, and when it has come to rest.</summary>
    public EventList Released = new(),
        Stopped = new();

    /// <summary>The share of speed that is gone after a second is 1 - 1 / e to this.</summary>
    const float Friction = 4;
    const float PullBack = 14,
        Slowest = 8,
        Readable = 150,
        Rounding = 0.5f,
        AtStart = 12;

    [Authored]
    ScrollBar? horizontalBar,
        verticalBar;
    Panel? panel;
    BoxCollider? area;
    Vector2 speed,
        moved;
    bool pressed,
        moving,
        settingBars;

    /// <summary>The panel's offset when the content was last touched.</summary>
    Vector2 touchedAt;

    /// <summary>How far the last change of the region's height has moved the content, and where that left it.</summary>
    (Vector2 Way, Vector2 To) pulledBack;

    public Panel? Panel => panel.Lives() && panel.Object == Object ? panel : panel = Get<Panel>();

    public ScrollBar? HorizontalBar
    {
        get => horizontalBar.Alive();
        set => Link(ref horizontalBar, value);
    }
    public ScrollBar? VerticalBar
    {
        get => verticalBar.Alive();
        set => Link(ref verticalBar, value);
    }

    /// <summary>Keeps one cell in the middle, so that the wheel moves by whole cells.</summary>
    internal CenterOnChild? Pages;

    /// <summary>The player pulls it.</summary>
    public bool IsDragged { get; private set; }

    /// <summary>Part of the content lies outside of the clip region, so that a pull has something to bring.</summary>
    public bool HasMore =>
        Panel is { } shown
        && WidgetBounds.Around(Object, Transform, out var content)
        && (
            Movement != ScrollMovement.Vertical && Width(content) - Width(shown.ClipRect) > Rounding
            || Movement != ScrollMovement.Horizontal && Height(content) - Height(shown.ClipRect) > Rounding
        );

    /// <summary>What would scroll when the wheel turns over this object.</summary>
    internal static ScrollView? For(SceneObject? o)
    {
        if (!o.Lives())
            return null;
        var view =
            o.Get<ScrollBar>()?.View.Alive() ?? (o.Above<DragScroll>() is { View: { } linked } ? linked : o.Above<ScrollView>());
        return view is { IsActive: true } ? view : null;
    }

    public override void OnCreated()
    {
        // The gaps between cells can be pulled as well.
        if (TakesTouches && Get<Collider>() == null)
            area = Object.Add<BoxCollider>();
        CoverRegion();
        Link(ref horizontalBar, horizontalBar);
        Link(ref verticalBar, verticalBar);
    }

    void Link(ref ScrollBar? known, ScrollBar? bar)
    {
        known.Alive()?.Changed.Remove(FollowBars);
        known = bar;
        if (!bar.Lives())
            return;
        bar.Changed.Add(FollowBars);
        bar.View = this;
    }

    /// <summary>The start of the content comes to the start of the clip region, at once.</summary>
    public void ResetPosition()
    {
        Halt();
        Panel?.Scroll(WayToStart());
        UpdateBars();
    }

    /// <summary>The content's start is to be seen.</summary>
    public bool ShowsStart => WayToStart().Length() < AtStart;

    Vector2 WayToStart()
    {
        if (Panel is not { } shown || !WidgetBounds.Around(Object, Transform, out var content))
            return Vector2.Zero;
        var view = shown.ClipRect;
        var start = Start.Offset();
        return Allowed(
            new Vector2(
                view.X - content.X + start.X * (Width(view) - Width(content)),
                view.Y - content.Y + start.Y * (Height(view) - Height(content))
            )
        );
    }

    /// <summary>Keeps in place what has moved within the content by this way.</summary>
    public void Follow(Vector2 way)
    {
        Panel?.Scroll(Allowed(-way));
        if (!IsDragged)
            RestrictNow();
        UpdateBars();
    }

    /// <summary>Shares of the way from the start to the end, from 0 to 1.</summary>
    public void SetDragAmount(float x, float y, bool bars = true)
    {
        Halt();
        GoTo(x, y);
        // A long list has only now filled its rows there, and the last may reach a little further than its place.
        GoTo(x, y);
        if (bars)
            UpdateBars();
    }

    void GoTo(float x, float y)
    {
        if (Panel is not { } shown || !WidgetBounds.Around(Object, Transform, out var content))
            return;
        var view = shown.ClipRect;
        var way = new Vector2(
            view.X - content.X - Math.Clamp(x, 0, 1) * MathF.Max(0, Width(content) - Width(view)),
            view.W - content.W + Math.Clamp(y, 0, 1) * MathF.Max(0, Height(content) - Height(view))
        );
        shown.Scroll(Allowed(way));
    }

    /// <summary>Brings content that has left the clip region back, at once.</summary>
    public void RestrictNow()
    {
        Panel?.Scroll(Missing());
        UpdateBars();
    }

    /// <summary>
    /// After a change of the region's height: brings content back that has left the region. Unless it is moved meanwhile, it returns
    /// to its place with the earlier height.
    /// </summary>
    public void FollowHeight()
    {
        if (Panel is not { } shown)
            return;
        if (shown.ClipOffset == pulledBack.To)
            shown.Scroll(-pulledBack.Way);
        // One that wasn't scrolled begins at the upper edge as it is.
        var way = shown.ClipOffset == Vector2.Zero ? Vector2.Zero : Missing() with { X = 0 };
        shown.Scroll(way);
        pulledBack = (way, shown.ClipOffset);
        UpdateBars();
    }

    /// <summary>Moves the content by units of the panel, as a finger would.</summary>
    public void MoveBy(Vector2 way)
    {
        if (Panel is not { } shown || (way = Allowed(way)) == Vector2.Zero)
            return;
        if (Get<SpringPanel>() is { } spring)
            spring.Enabled = false;
        // Outside of the region the content follows only half.
        if (RestrictWithinPanel)
        {
            var back = Missing();
            if (back.X * way.X < 0)
                way.X /= 2;
            if (back.Y * way.Y < 0)
                way.Y /= 2;
        }
        shown.Scroll(way);
        moved += way;
        moving = true;
        UpdateBars();
    }

    public void OnPress(bool down)
    {
        // One that was hidden while it was pulled is let go all the same.
        if (down && !IsActive)
            return;
        pressed = down;
        if (down)
        {
            // Who stops a list that is still flying past can't have chosen what lies there.
            if (speed.Length() > Readable)
                UICamera.CurrentTouch?.CancelClick();
            speed = moved = Vector2.Zero;
            touchedAt = Panel?.ClipOffset ?? Vector2.Zero;
            if (Get<SpringPanel>() is { } spring)
                spring.Enabled = false;
        }
        else if (IsDragged)
        {
            IsDragged = false;
            Released.Fire();
        }
    }

    /// <summary>The last pull was meant for something else: the content stands where it was before.</summary>
    public void TakeBackPull()
    {
        Halt();
        if (Panel is { } shown)
            shown.Scroll(shown.ClipOffset - touchedAt);
        RestrictNow();
    }

    public void OnDrag(Vector2 delta)
    {
        if (!IsActive || !pressed || UICamera.CurrentTouch is not { } touch || UICamera.CurrentCamera?.Camera is not { } camera)
            return;
        // Both ends on the panel's plane: it may be scaled, or tilted.
        if (
            !Transform.Meet(camera.ScreenRay(touch.Position), out var now)
            || !Transform.Meet(camera.ScreenRay(touch.Position - delta), out var before)
        )
            return;
        IsDragged = true;
        MoveBy((now - before) * new Vector2(Transform.LocalScale.X, Transform.LocalScale.Y));
    }

    internal void Roll(float notches)
    {
        if (notches == 0)
            return;
        if (Pages.Alive() is { IsActive: true } pages)
        {
            pages.Turn(notches);
            return;
        }
        var way = notches * TouchLimits.ScrollPerNotch;
        MoveBy(Movement == ScrollMovement.Horizontal ? new Vector2(way, 0) : new Vector2(0, -way));
    }

    protected override void Advance(double seconds)
    {
        var time = (float)seconds;
        if (!moving || time <= 0)
        {
            // Lists are filled and emptied without telling their view.
            UpdateBars();
            return;
        }
        if (pressed)
        {
            // The last moments count, so that a finger that rests first throws nothing.
            speed = Vector2.Lerp(speed, moved / time, 1 - MathF.Exp(-20 * time));
            moved = Vector2.Zero;
            return;
        }
        moved = Vector2.Zero;
        speed *= MathF.Exp(-Friction * time);
        if (speed.Length() < Slowest)
            speed = Vector2.Zero;
        Panel?.Scroll(speed * time);
        var back = RestrictWithinPanel ? Missing() : Vector2.Zero;
        if (back != Vector2.Zero)
        {
            speed *= MathF.Exp(-PullBack * time);
            Panel?.Scroll(back.Length() < 0.5f ? back : back * (1 - MathF.Exp(-PullBack * time)));
        }
        UpdateBars();
        if (speed != Vector2.Zero || back.Length() >= 0.5f)
            return;
        moving = false;
        Stopped.Fire();
    }

    /// <summary>The collider moves with the content and has to stay where the clip region is.</summary>
    void CoverRegion()
    {
        if (!area.Lives() || Panel is not { } shown)
            return;
        var region = shown.FinalClipRegion;
        area.Center = new Vector3(region.X, region.Y, 0);
        area.Size = new Vector3(region.Z, region.W, 0);
    }

    void Halt()
    {
        speed = moved = Vector2.Zero;
        moving = false;
        pulledBack = default;
        if (Get<SpringPanel>() is { } spring)
            spring.Enabled = false;
    }

    /// <summary>As much of a way as the content can go without leaving the clip region.</summary>
    public Vector2 Within(Vector2 way) => Allowed(way) + Missing(Allowed(way));

    /// <summary>The way that would bring the content back into the clip region, after it has gone the other one.</summary>
    Vector2 Missing(Vector2 gone = default)
    {
        if (Panel is not { } shown || !WidgetBounds.Around(Object, Transform, out var content))
            return Vector2.Zero;
        var view = shown.ClipRect;
        var start = Start.Offset();
        return Allowed(
            new Vector2(
                Missing(content.X + gone.X, content.Z + gone.X, view.X, view.Z, start.X),
                Missing(content.Y + gone.Y, content.W + gone.Y, view.Y, view.W, start.Y)
            )
        );
    }

    static float Missing(float from, float to, float low, float high, float start)
    {
        var room = high - low - (to - from);
        if (room >= 0)
            return low - from + room * start;
        return from > low ? low - from
            : to < high ? high - to
            : 0;
    }

    Vector2 Allowed(Vector2 way) =>
        new(Movement == ScrollMovement.Vertical ? 0 : way.X, Movement == ScrollMovement.Horizontal ? 0 : way.Y);

    /// <summary>After something else than the view has moved the content.</summary>
    public void UpdateBars()
    {
        CoverRegion();
        if (Panel is not { } shown || HorizontalBar == null && VerticalBar == null && shown.Clipping != Clipping.Soft)
            return;
        var view = shown.ClipRect;
        if (!WidgetBounds.Around(Object, Transform, out var content))
            content = view;
        shown.FadeTowards(content);
        settingBars = true;
        Show(HorizontalBar, Width(view), Width(content), view.X - content.X);
        Show(VerticalBar, Height(view), Height(content), content.W - view.W);
        settingBars = false;
    }

    static void Show(ScrollBar? bar, float view, float content, float passed)
    {
        if (bar == null)
            return;
        var hidden = content - view;
        bar.Object.SetActive(hidden > Rounding);
        bar.BarSize = content > 0 ? MathF.Max(view / content, bar.SmallestSize) : 1;
        bar.Value = hidden > Rounding ? passed / hidden : 0;
    }

    void FollowBars()
    {
        if (settingBars)
            return;
        SetDragAmount(HorizontalBar?.Value ?? 0, VerticalBar?.Value ?? 0, bars: false);
    }

    static float Width(Vector4 rect) => rect.Z - rect.X;

    static float Height(Vector4 rect) => rect.W - rect.Y;
}
