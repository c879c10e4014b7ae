namespace Kestrin.Engine;

/// <summary>How far a pointer may stray, in units of the logical screen, and what a wheel does in its place.</summary>
public static class TouchLimits
{
    /// <summary>Farther than this from where it went down, and it drags.</summary>
    public const float Drag = 4;

    /// <summary>Once farther than this, and its release is no click any more.</summary>
    public const float Click = 12;

    /// <summary>A press so soon after a click is the second half of a double click, in seconds.</summary>
    public const double DoubleClick = 0.4;

    /// <summary>How much a notch of the wheel parts two fingers.</summary>
    public const float PinchPerNotch = 30;

    /// <summary>How far a notch of the wheel scrolls.</summary>
    public const float ScrollPerNotch = 80;
}
