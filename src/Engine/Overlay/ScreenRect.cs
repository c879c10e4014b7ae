/*
 * Describes rectangles with y running down, for layout, clipping and finding what lies under a
 * point.
 */
using System.Numerics;

namespace Kestrin.Engine;

/// <summary>A part of the logical screen, counted from its upper left corner.</summary>
public readonly record struct ScreenRect(float X, float Y, float Width, float Height)
{
    public static ScreenRect Screen => new(0, 0, Graphics.Width, Graphics.Height);

    public float Right => X + Width;
    public float Bottom => Y + Height;
    public Vector2 Middle => new(X + Width / 2, Y + Height / 2);

    /// <summary>
    /// Right and bottom edges are outside, so rectangles side by side never share a point and an
    /// empty one holds none.
    /// </summary>
    public bool Contains(Vector2 point) => point.X >= X && point.X < Right && point.Y >= Y && point.Y < Bottom;

    public ScreenRect Inset(float edge) =>
        new(X + edge, Y + edge, MathF.Max(0, Width - 2 * edge), MathF.Max(0, Height - 2 * edge));

    public ScreenRect Within(in ScreenRect other)
    {
        float x = MathF.Max(X, other.X),
            y = MathF.Max(Y, other.Y);
        // Without overlap the size is 0: 0 to 10 within 20 to 30 gives X 20, width 0.
        return new(x, y, MathF.Max(0, MathF.Min(Right, other.Right) - x), MathF.Max(0, MathF.Min(Bottom, other.Bottom) - y));
    }
}
