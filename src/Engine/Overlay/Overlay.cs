using System.Numerics;

namespace Kestrin.Engine;

/// <summary>
/// Panels for developers, above everything else: <see cref="Component.OnOverlay"/> says anew in each frame what there is.
/// Things with a rectangle stand where it says, counted from the upper left of what holds them; the others follow each other.
/// </summary>
public static class Overlay
{
    static readonly Dictionary<Component, Page> pages = [];
    static readonly List<Page> shown = [];
    static readonly Hooks hooks = new();
    static readonly OverlaySkin usual = new();
    static Page? page;
    static OverlayPart? group,
        held,
        clicked;

    /// <summary>What one component shows. Its parts are used again in the next frame.</summary>
    sealed class Page
    {
        internal readonly List<OverlayPart> Parts = [];
        internal int Count;
    }

    /// <summary>The styles of the component that is drawing; the next one begins with the usual ones.</summary>
    public static OverlaySkin Skin { get; set; } = usual;

    public static OverlayStyle Style(string name) => Skin[name];

    /// <summary>How large a text is in a style, its padding included.</summary>
    public static Vector2 Measure(string text, OverlayStyle? style = null, float width = 0)
    {
        style ??= Style("Label");
        measure.Begin(OverlayKind.Text, style, text, null, null, new Vector2(width, 0));
        return measure.MeasureText(width > 0 ? width - 2 * style.Padding : 0) + new Vector2(2 * style.Padding);
    }

    static readonly OverlayPart measure = new();

    public static void Label(ScreenRect place, string text, OverlayStyle? style = null) =>
        Add(OverlayKind.Text, style ?? Style("Label"), text, place);

    public static void Box(ScreenRect place, string text = "", OverlayStyle? style = null) =>
        Add(OverlayKind.Text, style ?? Style("Box"), text, place);

    /// <summary>True in the frame in which it is released.</summary>
    public static bool Button(ScreenRect place, string text, OverlayStyle? style = null) =>
        Add(OverlayKind.Button, style ?? Style("Button"), text, place) == clicked && clicked != null;

    public static void Label(string text, OverlayStyle? style = null, float width = 0, float height = 0) =>
        Add(OverlayKind.Text, style ?? Style("Label"), text, null, width, height);

    public static void Box(string text, OverlayStyle? style = null, float width = 0, float height = 0) =>
        Add(OverlayKind.Text, style ?? Style("Box"), text, null, width, height);

    public static bool Button(string text, OverlayStyle? style = null, float width = 0, float height = 0) =>
        Add(OverlayKind.Button, style ?? Style("Button"), text, null, width, height) == clicked && clicked != null;

    public static void Space(float length) =>
        Add(
            OverlayKind.Gap,
            Style("Area"),
            "",
            null,
            group?.Kind == OverlayKind.Row ? length : 0,
            group?.Kind == OverlayKind.Row ? 0 : length
        );

    /// <summary>Takes what room is left.</summary>
    public static void FlexibleSpace() => Add(OverlayKind.Gap, Style("Area"), "", null).Grows = true;

    public static void BeginArea(ScreenRect place, OverlayStyle? style = null) =>
        group = Add(OverlayKind.Column, style ?? Style("Area"), "", place);

    public static void EndArea() => End();

    public static void BeginRow(OverlayStyle? style = null, float width = 0, float height = 0) =>
        group = Add(OverlayKind.Row, style ?? Style("Area"), "", null, width, height);

    public static void EndRow() => End();

    /// <summary>Shows a part of something longer; the wheel moves it. Returns how far it is moved now.</summary>
    public static Vector2 BeginScroll(Vector2 offset, ScreenRect? place = null, OverlayStyle? style = null, float height = 0)
    {
        var part = Add(OverlayKind.Scroll, style ?? Style("Area"), "", place, 0, height);
        part.Grows = place == null && height == 0;
        if (Input.Wheel != 0 && part.Visible.Contains(Pointer))
            offset.Y -= Input.Wheel * TouchLimits.ScrollPerNotch;
        var most = Vector2.Max(Vector2.Zero, part.Content - new Vector2(part.Place.Width, part.Place.Height));
        if (part.Place.Height > 0)
            offset = Vector2.Clamp(offset, Vector2.Zero, most);
        group = part;
        return part.Offset = offset;
    }

    public static void EndScroll() => End();

    static void End() => group = group?.Parent;

    static Vector2 Pointer => new(Input.Pointer.X, Graphics.Height - Input.Pointer.Y);

    static OverlayPart Add(
        OverlayKind kind,
        OverlayStyle style,
        string text,
        ScreenRect? place,
        float width = 0,
        float height = 0
    )
    {
        if (page == null)
            throw new InvalidOperationException("The overlay is drawn in the overlay hook only.");
        if (page.Count == page.Parts.Count)
            page.Parts.Add(new OverlayPart());
        var part = page.Parts[page.Count++];
        part.Begin(kind, style, text, group, place, new Vector2(width, height));
        return part;
    }

    /// <summary>What the pointer would press, of what was to be seen last.</summary>
    static OverlayPart? Find(Vector2 point)
    {
        for (var i = shown.Count - 1; i >= 0; i--)
        for (var k = shown[i].Count - 1; k >= 0; k--)
            if (shown[i].Parts[k] is { TakesPointer: true } part && part.Visible.Contains(point))
                return part;
        return null;
    }

    /// <summary>Widgets below a part of the overlay take no touches; the point counts from the lower left.</summary>
    internal static bool Covers(Vector2 point) =>
        shown.Count > 0 && Find(new Vector2(point.X, Graphics.Height - point.Y)) != null;

    /// <summary>All texts and buttons that are to be seen, for those who drive the game.</summary>
    public static IEnumerable<(string Text, ScreenRect Place, bool IsButton)> Shown()
    {
        foreach (var each in shown)
            for (var i = 0; i < each.Count; i++)
                if (each.Parts[i] is { Kind: OverlayKind.Text or OverlayKind.Button, Visible: { Width: > 0, Height: > 0 } } part)
                    yield return (Markup.Visible(part.Label.Text), part.Visible, part.Kind == OverlayKind.Button);
    }

    internal static void Enroll(Component component, bool runs)
    {
        if (runs)
            hooks.Add(component);
        else
        {
            hooks.Remove(component);
            pages.Remove(component);
        }
    }

    internal static void Reset()
    {
        shown.Clear();
        held = clicked = null;
    }

    internal static void Step()
    {
        if (hooks.Count == 0 && shown.Count == 0)
            return;
        clicked = null;
        if (shown.Count > 0)
        {
            if (Input.ButtonDown())
                held = Find(Pointer);
            if (Input.ButtonUp())
            {
                clicked = held == null || held != Find(Pointer) ? null : held;
                held = null;
            }
        }
        shown.Clear();
        hooks.Walk();
    }

    static void Show(Component component)
    {
        if (!component.ShowsOverlay)
            return;
        if (!pages.TryGetValue(component, out page))
            pages.Add(component, page = new Page());
        page.Count = 0;
        Skin = usual;
        // The whole screen holds what has no place of its own.
        group = Add(OverlayKind.Column, usual["Area"], "", ScreenRect.Screen);
        try
        {
            component.OnOverlay();
        }
        finally
        {
            // What came before an error shows.
            group = null;
            page.Parts[0].Measure(Graphics.Width);
            page.Parts[0].Arrange(ScreenRect.Screen, ScreenRect.Screen);
            shown.Add(page);
            page = null;
        }
    }

    internal static void Draw(IGraphics device)
    {
        if (shown.Count == 0)
            return;
        OverlayPainter.Begin();
        foreach (var each in shown)
            for (var i = 0; i < each.Count; i++)
                if (each.Parts[i] is { Visible: { Width: > 0, Height: > 0 } } part)
                    OverlayPainter.Paint(part, part == held);
        OverlayPainter.End(device);
    }

    sealed class Hooks() : Roster<Component>(nameof(Component.OnOverlay))
    {
        protected override ref int Place(Component component) => ref component.OverlayPlace;

        protected override void Turn(Component component) => Show(component);
    }
}
