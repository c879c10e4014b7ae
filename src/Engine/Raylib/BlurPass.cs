/*
 * Copies the window's area, blurs it across and then down between two small targets, and lays the
 * result back over the same area. Run makes the targets and sets the shader and viewport that Pass
 * relies on.
 */
using System.Numerics;
using Raylib_cs;

namespace Kestrin.Engine;

/// <summary>Softens what has been drawn into the window so far, by way of two pictures of a quarter of its size.</summary>
sealed class BlurPass(RaylibGraphics device, ShaderProgram blur, Mesh screen)
{
    readonly ScreenCopy copy = new(device);
    DeviceTexture? first,
        second;
    (int Width, int Height) size;

    public void Run((int X, int Y, int Width, int Height) area, int strength)
    {
        int width = Math.Max(1, area.Width / 4),
            height = Math.Max(1, area.Height / 4);
        // Only a new size replaces the targets; an area that merely moves keeps them.
        if (size != (area.Width, area.Height))
        {
            size = (area.Width, area.Height);
            first?.Dispose();
            second?.Dispose();
            first = DeviceTexture.Target(width, height, device);
            second = DeviceTexture.Target(width, height, device);
        }
        var whole = copy.Take(area);

        blur.Use();
        Rlgl.Viewport(0, 0, width, height);
        var (dx, dy) = (new Vector2(1f / width, 0), new Vector2(0, 1f / height));
        Pass(whole, first!, dx);
        Pass(first!, second!, dy);
        // The first round also shrinks the copy; further ones blur its result again. Each round
        // ends in second, and a strength of 1 or less means one round.
        for (var i = 1; i < strength; i++)
        {
            Pass(second!, first!, dx);
            Pass(first!, second!, dy);
        }
        Rlgl.DisableFramebuffer();
        Rlgl.Viewport(area.X, area.Y, area.Width, area.Height);
        device.Lay(second!, Vector2.One);
        Rlgl.EnableScissorTest();
    }

    /// <summary>
    /// The two textures must differ, since one is read while the other is drawn into.
    /// </summary>
    void Pass(DeviceTexture from, DeviceTexture to, Vector2 way)
    {
        Rlgl.EnableFramebuffer(to.Frame);
        device.Bind(0, from.Id);
        blur.Set("way", way);
        DeviceMesh.Of(screen, device).Draw();
    }
}
