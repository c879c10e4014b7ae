/*
 * Two tweens, one for the opacity of widgets and panels, one for a widget's colour. Value reads
 * and writes the live object, Blend mixes two values, and Begin passes the concrete type to the
 * generic one.
 */
using System.Numerics;

namespace Kestrin.Engine;

/// <summary>
/// Fades the widget or panel on the object with all that is below; without one, the topmost widgets below it.
/// </summary>
public sealed class TweenAlpha : Tween<float>
{
    public TweenAlpha() => From = To = 1;

    public override float Value
    {
        // Reads one alpha where the setter may write several: children at 0.2 and 0.8 read as 0.2,
        // and the next write makes them equal.
        get => Of(Object) ?? 1;
        set => Fade(Object, value);
    }

    /// <summary>
    /// Not clamped: from 1 to 0.2, a t of 0.25 gives 0.8, and a t above 1 overshoots.
    /// </summary>
    protected override float Blend(float a, float b, float t) => a + (b - a) * t;

    public static TweenAlpha Begin(SceneObject o, float duration, float to) => Begin<TweenAlpha>(o, duration, to);

    static float? Of(SceneObject o)
    {
        if (o.Get<Widget>() is { } widget)
            return widget.Alpha;
        if (o.Get<Panel>() is { } panel)
            return panel.Alpha;
        foreach (var child in o.ChildList)
            if (Of(child) is { } alpha)
                return alpha;
        // Null sends the caller on to the next sibling.
        return null;
    }

    static void Fade(SceneObject o, float alpha)
    {
        // Same precedence as in Of, so that reading and writing meet the same component.
        if (o.Get<Widget>() is { } widget)
            widget.Alpha = alpha;
        else if (o.Get<Panel>() is { } panel)
            panel.Alpha = alpha;
        else
            foreach (var child in o.ChildList)
                Fade(child, alpha);
    }
}

public sealed class TweenColor : Tween<Color>
{
    public TweenColor() => From = To = Color.White;

    public override Color Value
    {
        get => Get<Widget>()?.Color ?? Color.White;
        set
        {
            // Without a widget the write is dropped, and reading gives white.
            if (Get<Widget>() is { } widget)
                widget.Color = value;
        }
    }

    protected override Color Blend(Color a, Color b, float t) => Color.Lerp(a, b, t);

    public static TweenColor Begin(SceneObject o, float duration, Color to) => Begin<TweenColor>(o, duration, to);
}
