using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>
/// Keeps widgets that belong side by side, such as a currency and its amount, in the middle of what they lie on, however long the
/// text is. They keep their distances. What is hidden or has no text takes no room.
/// </summary>
[Order(HookOrder.Fit)]
public sealed class CentredRow : Component
{
    public Widget[] row;

    public override void OnLate()
    {
        var left = float.MaxValue;
        var right = float.MinValue;
        foreach (var part in row)
        {
            if (!part.Object.ActiveSelf || part is Label { Text: "" })
                continue;
            var drawn = part.Rect;
            // A text fills only a part of its label, on the side of the pivot.
            if (part is Label label)
            {
                var room = drawn.Z - drawn.X - label.TextSize.X;
                var before = -drawn.X / (drawn.Z - drawn.X) * room;
                drawn.X += before;
                drawn.Z = drawn.X + label.TextSize.X;
            }
            left = MathF.Min(left, part.Transform.LocalPosition.X + drawn.X);
            right = MathF.Max(right, part.Transform.LocalPosition.X + drawn.Z);
        }
        // Whole units keep the texts sharp.
        var shift = MathF.Round((left + right) / 2);
        if (left > right || shift == 0)
            return;
        foreach (var part in row)
            part.Transform.LocalPosition -= new Vector3(shift, 0, 0);
    }
}
