using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>The screen's height divided by its width, as the pages of widgets reckon it.</summary>
public static class ScreenRatio
{
    public const float Design = 0.5625f;

    /// <summary>Design pixels by which an edge moves for each unit of the ratio.</summary>
    public const float ratioCount = 637.3166f;

    /// <summary>One phone's screen reports its width without the strip for its keys.</summary>
    const int ReportedWidth = 2789,
        TrueWidth = 2960;

    public static float Current => Of(Graphics.Width, Graphics.Height);

    public static float Of(float width, float height)
    {
        var ratio = height / width;
        if (width == ReportedWidth)
            return 2 * ratio - height / TrueWidth;
        return ratio <= 0.5f ? Design : ratio;
    }
}
