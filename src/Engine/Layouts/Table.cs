using System.Numerics;

namespace Kestrin.Engine;

/// <summary>Places its children in rows and columns that are as large as their content, from its own place to the right and down.</summary>
public sealed class Table : Layout
{
    /// <summary>0 for one endless row.</summary>
    public int Columns;

    /// <summary>On each side of each cell.</summary>
    public Vector2 Padding;

    /// <summary>Rows follow upward instead.</summary>
    public bool Upward;

    public override void Reposition()
    {
        RepositionPending = false;
        var list = GetChildList();
        var columns = Columns > 0 ? Columns : Math.Max(1, list.Count);
        var bounds = new Vector4[list.Count];
        var widths = new float[columns];
        var heights = new float[(list.Count + columns - 1) / columns];
        for (var i = 0; i < list.Count; i++)
        {
            // What holds no widget takes no room.
            if (!WidgetBounds.Around(list[i].Object, Transform, out var rect))
                rect = default;
            else
                rect -= new Vector4(
                    list[i].LocalPosition.X,
                    list[i].LocalPosition.Y,
                    list[i].LocalPosition.X,
                    list[i].LocalPosition.Y
                );
            bounds[i] = rect;
            widths[i % columns] = Math.Max(widths[i % columns], rect.Z - rect.X);
            heights[i / columns] = Math.Max(heights[i / columns], rect.W - rect.Y);
        }
        float x = 0,
            y = 0;
        for (var i = 0; i < list.Count; i++)
        {
            var top = Upward ? y + heights[i / columns] + 2 * Padding.Y : y;
            list[i].LocalPosition = new Vector3(
                x + Padding.X - bounds[i].X,
                top - Padding.Y - bounds[i].W,
                list[i].LocalPosition.Z
            );
            x += widths[i % columns] + 2 * Padding.X;
            if ((i + 1) % columns != 0)
                continue;
            x = 0;
            y += (heights[i / columns] + 2 * Padding.Y) * (Upward ? 1 : -1);
        }
    }
}
