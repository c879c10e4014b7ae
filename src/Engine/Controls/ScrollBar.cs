namespace Kestrin.Engine;

/// <summary>Shows and sets which part of something long is to be seen.</summary>
public sealed class ScrollBar : Slider
{
    [Authored]
    float barSize = 1;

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
        get => Get<Widget>()?.Alpha ?? Foreground?.Alpha ?? 1;
        set
        {
            if ((Get<Widget>() ?? Foreground) is { } widget)
                widget.Alpha = value;
        }
    }

    protected override (float From, float To) Covered => (Value * (1 - barSize), Value * (1 - barSize) + barSize);

    /// <summary>The bar's middle follows the pointer.</summary>
    protected override float ValueAt(float share) => barSize >= 1 ? 0 : (share - barSize / 2) / (1 - barSize);
}
