namespace Kestrin.Engine;

/// <summary>Shows and sets which part of something long is to be seen.</summary>
public sealed class ScrollBar : Slider
{
    [Authored]
    float barSize = 1;

    /// <summary>From the bar's middle to the place where it was grasped.</summary>
    float grip;

    /// <summary>However long the list is, the thumb can be grasped.</summary>
    public float SmallestSize = 0.08f;

    /// <summary>The list that it moves.</summary>
    internal ScrollView? View;

    /// <summary>The part that is to be seen, from 0 to 1.</summary>
    public float BarSize
    {
        get => barSize;
        set
        {
            value = value >= 0 ? MathF.Min(value, 1) : 0;
            if (barSize == value)
                return;
            barSize = value;
            Show();
        }
    }

    /// <summary>Of the whole bar.</summary>
    public float Alpha
    {
        get => Get<Panel>()?.Alpha ?? Get<Widget>()?.Alpha ?? Foreground?.Alpha ?? 1;
        set
        {
            if (Get<Panel>() is { } panel)
                panel.Alpha = value;
            else if ((Get<Widget>() ?? Foreground) is { } widget)
                widget.Alpha = value;
        }
    }

    protected override (float From, float To) Covered => (Value * (1 - barSize), Value * (1 - barSize) + barSize);

    /// <summary>The bar stays where it is grasped. Beside it, its middle comes to the pointer.</summary>
    protected override void Grasp(float share)
    {
        var (from, to) = Covered;
        grip = share >= from && share <= to ? share - (from + to) / 2 : 0;
    }

    protected override float ValueAt(float share) => barSize >= 1 ? 0 : (share - grip - barSize / 2) / (1 - barSize);
}
