using System.Runtime.InteropServices;
using Raylib_cs;

namespace Kestrin.Engine;

/// <summary>What has been drawn into the window so far, as a texture that a shader can read.</summary>
sealed partial class ScreenCopy(RaylibGraphics device)
{
    const uint ReadFrame = 0x8CA8,
        DrawFrame = 0x8CA9;
    const int ColorBuffer = 0x4000;

    DeviceTexture? copy;
    (int Width, int Height) size;

    // The binding of this one has lost its parameters.
    [LibraryImport("raylib", EntryPoint = "rlBlitFramebuffer")]
    private static partial void CopyFrame(
        int fromLeft,
        int fromBottom,
        int fromRight,
        int fromTop,
        int left,
        int bottom,
        int right,
        int top,
        int buffers
    );

    /// <summary>Leaves the scissor test off and the copy as the frame that is drawn into.</summary>
    /// <param name="frame">What has been drawn into; 0 for the window.</param>
    public DeviceTexture Take((int X, int Y, int Width, int Height) area, uint frame = 0)
    {
        if (copy == null || size != (area.Width, area.Height))
        {
            size = (area.Width, area.Height);
            copy?.Dispose();
            copy = DeviceTexture.Target(area.Width, area.Height, device);
        }
        Rlgl.DisableScissorTest();
        Rlgl.BindFramebuffer(ReadFrame, frame);
        Rlgl.BindFramebuffer(DrawFrame, copy.Frame);
        CopyFrame(area.X, area.Y, area.X + area.Width, area.Y + area.Height, 0, 0, area.Width, area.Height, ColorBuffer);
        return copy;
    }
}
