using System.Numerics;
using Raylib_cs;

namespace Kestrin.Engine;

/// <summary>
/// With less than high quality a place is drawn with fewer pixels than the window has and then enlarged. Texts, bars and buttons lie
/// over it and stay sharp.
/// </summary>
sealed class CoarsePlace(RaylibGraphics device, SmoothEdges edges)
{
    DeviceTexture? picture;
    int width,
        height;

    /// <summary>Pixels of a place for each of the window's, along a side.</summary>
    public static float Detail =>
        Device.QualityLevel switch
        {
            Device.MediumQuality => 0.7f,
            Device.LowQuality => 0.55f,
            _ => 1,
        };

    /// <summary>What is drawn from now on goes into a smaller picture.</summary>
    public void Begin(int windowWidth, int windowHeight, float detail)
    {
        int newWidth = Math.Max(1, (int)MathF.Round(windowWidth * detail)),
            newHeight = Math.Max(1, (int)MathF.Round(windowHeight * detail));
        if (picture == null || (width, height) != (newWidth, newHeight))
        {
            (width, height) = (newWidth, newHeight);
            picture?.Dispose();
            picture = DeviceTexture.Target(width, height, device, withDepth: true);
        }
        Rlgl.EnableFramebuffer(picture.Frame);
        Rlgl.Viewport(0, 0, width, height);
        Rlgl.Scissor(0, 0, width, height);
    }

    public void SmoothEdges() => edges.BlurAlongEdges((0, 0, width, height), picture!.Frame);

    /// <summary>Fills the window's viewport with the place.</summary>
    public void Enlarge() => device.Lay(picture!, Vector2.One);
}
