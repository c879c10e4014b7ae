using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Keeps its object at the same distance from the screen's upper or lower edge, whatever the screen's height.</summary>
public sealed class UIAdjustTopAndBottomAnchor : ScreenFit
{
    public enum EAnchor
    {
        Top,
        Bottom,
    }

    public EAnchor anchorType;

    /// <summary>How far it has been moved up so far. Copies of the object take it along, so they don't move twice.</summary>
    [Authored]
    float appliedShift;

    /// <summary>The local y after the shift.</summary>
    public float originalPosY { get; private set; }

    public override void OnStarted() => Refit();

    protected override void Fit()
    {
        var outward = (ScreenRatio.Current - ScreenRatio.Design) * ScreenRatio.ratioCount;
        // Whole units keep the texts below it sharp.
        var shift = MathF.Ceiling(outward) * (anchorType == EAnchor.Top ? 1 : -1);
        Transform.LocalPosition += new Vector3(0, shift - appliedShift, 0);
        appliedShift = shift;
        originalPosY = Transform.LocalPosition.Y;
    }
}
