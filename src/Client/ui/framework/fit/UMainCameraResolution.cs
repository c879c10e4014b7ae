using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Narrows the viewport of the camera on its object, so that its picture has a shape between 16:9 and 16:10.</summary>
public sealed class UMainCameraResolution : ScreenFit
{
    /// <summary>The most that the picture grows above and below, in design pixels.</summary>
    const float anchorMaxPixel = 40;

    Vector4? whole;

    public override void OnCreated() => Refit();

    protected override void Fit()
    {
        if (Get<Camera>() is { } camera)
            camera.Viewport = Letterbox(whole ??= camera.Viewport, Graphics.Width, Graphics.Height);
    }

    public static Vector4 Letterbox(Vector4 viewport, float width, float height)
    {
        var band = Math.Clamp((height / width - ScreenRatio.Design) * ScreenRatio.ratioCount, 0, anchorMaxPixel);
        var scaleX = width / Graphics.Width;
        var scaleY = height / (Graphics.DesignHeight + 2 * band);
        var margin = MathF.Abs(scaleX - scaleY) / 2 / MathF.Max(scaleX, scaleY);
        var kept = 1 - 2 * margin;
        return scaleX > scaleY
            ? viewport with
            {
                X = viewport.X * kept + margin,
                Z = viewport.Z * kept,
            }
            : viewport with
            {
                Y = viewport.Y * kept + margin,
                W = viewport.W * kept,
            };
    }
}
