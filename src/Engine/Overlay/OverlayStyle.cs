namespace Kestrin.Engine;

/// <summary>How a part of the overlay looks. Change one with <c>Overlay.Style("Box") with { ... }</c>.</summary>
public sealed record OverlayStyle
{
    public int FontSize { get; set; } = 14;
    public Color TextColor { get; set; } = Color.White;
    public Pivot Alignment { get; set; } = Pivot.TopLeft;
    public bool WordWrap { get; set; }

    /// <summary>Colours as "&lt;color=yellow&gt;..&lt;/color&gt;"; otherwise such codes print as they stand.</summary>
    public bool RichText { get; set; }

    /// <summary>Inside its edge, and around it within rows and columns.</summary>
    public float Padding { get; set; }
    public float Margin { get; set; }

    /// <summary>A stretched picture, or without one a plain colour; clear shows nothing.</summary>
    public Picture? Background { get; set; }
    public Picture? PressedBackground { get; set; }
    public Color Fill { get; set; } = Color.Clear;
    public Color PressedFill { get; set; } = Color.Clear;
    public Color Edge { get; set; } = Color.Clear;

    internal bool IsSolid => Background != null || Fill.A > 0;
}

/// <summary>A set of styles by name; letter case does not matter.</summary>
public sealed class OverlaySkin
{
    readonly Dictionary<string, OverlayStyle> styles = new(StringComparer.OrdinalIgnoreCase);

    public OverlaySkin()
    {
        var edge = new Color(1, 1, 1, 0.25f);
        this["Label"] = new OverlayStyle { RichText = true };
        this["Box"] = new OverlayStyle
        {
            Fill = new Color(0.08f, 0.1f, 0.16f, 0.75f),
            Edge = edge,
            Padding = 4,
            Alignment = Pivot.Top,
        };
        this["Button"] = new OverlayStyle
        {
            Fill = new Color(0.25f, 0.31f, 0.5f, 0.9f),
            PressedFill = new Color(0.16f, 0.2f, 0.34f, 0.95f),
            Edge = edge,
            Padding = 4,
            Margin = 2,
            Alignment = Pivot.Center,
        };
        this["Area"] = new OverlayStyle();
    }

    /// <summary>An unknown name looks like a label.</summary>
    public OverlayStyle this[string name]
    {
        get => styles.GetValueOrDefault(name) ?? styles["Label"];
        set => styles[name] = value;
    }
}
