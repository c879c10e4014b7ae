using System.Numerics;

namespace Kestrin.Engine;

public enum BarDirection
{
    LeftToRight,
    RightToLeft,
    BottomToTop,
    TopToBottom,
}

/// <summary>A share from 0 to 1, shown by how much of the foreground is there.</summary>
public class ProgressBar : Component
{
    [Authored]
    float value;

    [Authored]
    Widget? foreground;

    /// <summary>Moves to the end of the foreground.</summary>
    public SceneObject? Thumb;
    public BarDirection Direction;
    public EventList Changed = new();

    /// <summary>Left, bottom, right and top of the full foreground, in its parent's space.</summary>
    Vector4? full;

    /// <summary>The bar whose list is running.</summary>
    public static ProgressBar? Current { get; private set; }

    public Widget? Foreground
    {
        get => foreground.Alive();
        set
        {
            foreground = value;
            full = null;
            Show();
        }
    }

    /// <summary>Held between 0 and 1; what is no number counts as 0.</summary>
    public float Value
    {
        get => value;
        set
        {
            value = value >= 0 ? MathF.Min(value, 1) : 0;
            if (this.value == value)
                return;
            this.value = value;
            Show();
            var outer = Current;
            Current = this;
            Changed.Fire();
            Current = outer;
        }
    }

    protected bool IsUpright => Direction is BarDirection.BottomToTop or BarDirection.TopToBottom;
    protected bool IsReversed => Direction is BarDirection.RightToLeft or BarDirection.TopToBottom;

    public override void OnCreated() => Show();

    /// <summary>The part of the way that the foreground covers.</summary>
    protected virtual (float From, float To) Covered => (0, value);

    /// <summary>The foreground's whole place, in its parent's space: left, bottom, right, top.</summary>
    protected Vector4 Full
    {
        get
        {
            if (full is { } known)
                return known;
            if (Foreground is not { } shown)
                return default;
            var rect = shown.Rect;
            var at = shown.Transform.LocalPosition;
            full = rect + new Vector4(at.X, at.Y, at.X, at.Y);
            return full.Value;
        }
    }

    protected void Show()
    {
        if (Foreground is { } shown)
        {
            if (shown is Sprite { Mode: SpriteMode.Filled } sprite)
                sprite.FillAmount = value;
            else
                Cover(shown);
        }
        if (!Thumb.Lives())
            return;
        var area = Full;
        var t = IsReversed ? 1 - value : value;
        var at = Thumb.Transform.LocalPosition;
        if (IsUpright)
            at.Y = area.Y + (area.W - area.Y) * t;
        else
            at.X = area.X + (area.Z - area.X) * t;
        Thumb.Transform.LocalPosition = at;
    }

    void Cover(Widget shown)
    {
        var area = Full;
        var (from, to) = Covered;
        if (IsReversed)
            (from, to) = (1 - to, 1 - from);
        float width = area.Z - area.X,
            height = area.W - area.Y;
        var part = IsUpright
            ? new Vector4(area.X, area.Y + height * from, area.Z, area.Y + height * to)
            : new Vector4(area.X + width * from, area.Y, area.X + width * to, area.W);
        shown.Resize((int)MathF.Round(part.Z - part.X), (int)MathF.Round(part.W - part.Y));
        var offset = shown.Pivot.Offset();
        shown.Transform.LocalPosition = new Vector3(
            part.X + offset.X * (part.Z - part.X),
            part.Y + offset.Y * (part.W - part.Y),
            shown.Transform.LocalPosition.Z
        );
    }
}
