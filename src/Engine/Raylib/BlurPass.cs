using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Kestrin.Engine;

/// <summary>Softens what has been drawn into the window so far, by way of two pictures of a quarter of its size.</summary>
sealed partial class BlurPass(RaylibGraphics device, ShaderProgram blur, Mesh screen)
{
    const uint ReadFrame = 0x8CA8,
        DrawFrame = 0x8CA9;
    const int ColorBuffer = 0x4000;

    DeviceTexture? whole,
        first,
        second;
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

    public void Run((int X, int Y, int Width, int Height) area, int strength)
    {
        int width = Math.Max(1, area.Width / 4),
            height = Math.Max(1, area.Height / 4);
        if (size != (area.Width, area.Height))
        {
            size = (area.Width, area.Height);
            whole?.Dispose();
            first?.Dispose();
            second?.Dispose();
            whole = DeviceTexture.Target(area.Width, area.Height, device);
            first = DeviceTexture.Target(width, height, device);
            second = DeviceTexture.Target(width, height, device);
        }
        Rlgl.DisableScissorTest();
        Rlgl.BindFramebuffer(ReadFrame, 0);
        Rlgl.BindFramebuffer(DrawFrame, whole!.Frame);
        CopyFrame(area.X, area.Y, area.X + area.Width, area.Y + area.Height, 0, 0, area.Width, area.Height, ColorBuffer);

        blur.Use();
        Rlgl.Viewport(0, 0, width, height);
        var (dx, dy) = (new Vector2(1f / width, 0), new Vector2(0, 1f / height));
        Pass(whole, first!, dx);
        Pass(first!, second!, dy);
        for (var i = 1; i < strength; i++)
        {
            Pass(second!, first!, dx);
            Pass(first!, second!, dy);
        }
        Rlgl.DisableFramebuffer();
        Rlgl.Viewport(area.X, area.Y, area.Width, area.Height);
        device.Bind(0, second!.Id);
        blur.Set("way", Vector2.Zero);
        DeviceMesh.Of(screen, device).Draw();
        Rlgl.EnableScissorTest();
    }

    void Pass(DeviceTexture from, DeviceTexture to, Vector2 way)
    {
        Rlgl.EnableFramebuffer(to.Frame);
        device.Bind(0, from.Id);
        blur.Set("way", way);
        DeviceMesh.Of(screen, device).Draw();
    }
}
