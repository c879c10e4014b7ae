/*
 * Lays out a tooltip in two passes over its rows. The first decides which rows show and finds the
 * widest and the total height; the second places them from the top down inside the resized frame.
 * Fit must run again whenever a text changes.
 */
using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Stacks its rows and makes the sprite behind them as large as they are. Rows in which nothing is shown take no room.</summary>
public sealed class ToolTipBox : Component
{
    public Widget[] rows;

    /// <summary>Beside the rows, and above and below them.</summary>
    public Vector2 margin = new(18, 14);
    public float gap = 6;
    public int minWidth = 120,
        maxWidth = 404;

    public void Fit()
    {
        if (Get<Widget>() is not { } frame)
            return;
        var room = maxWidth - 2 * (int)margin.X;
        float width = minWidth - 2 * margin.X,
            height = 0;
        foreach (var row in rows)
        {
            row.Object.SetActive(row is Label text ? text.Text.Length > 0 : !IsEmpty(row.Object));
            if (!row.Object.ActiveSelf)
                continue;
            // Gives the text all the room there is before it is measured; by default 404 - 2 * 18
            // = 368.
            if (row is Label)
                row.Width = room;
            width = MathF.Max(width, row is Label { TextSize: var size } ? MathF.Ceiling(size.X) + 1 : row.Width);
            height += row.Height + gap;
        }
        // Takes off the gap counted after the last row: two rows of 20 give 52 - 6 = 46, plus
        // margins 74.
        frame.Size = new Vector2(width, height - gap) + 2 * margin;
        var top = frame.Rect.W - margin.Y;
        foreach (var row in rows)
        {
            if (!row.Object.ActiveSelf)
                continue;
            if (row is Label)
                row.Width = (int)width;
            var rect = row.Rect;
            row.Transform.LocalPosition = new Vector3(frame.Rect.X + margin.X - rect.X, top - rect.W, 0);
            top -= row.Height + gap;
        }
    }

    static bool IsEmpty(SceneObject row) => row.Children.Count > 0 && row.Children.All(part => !part.ActiveSelf);
}
