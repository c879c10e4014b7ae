using System.Numerics;
using Raylib_cs;

namespace Kestrin.Engine;

/// <summary>
/// Anti-aliasing where no graphics card does it. A figure in a window of its own is drawn larger and shrunk; a whole
/// place is too large for that, so its finished picture is blurred along its edges.
/// </summary>
sealed class SmoothEdges(RaylibGraphics device)
{
    /// <summary>What a figure's window is enlarged by, and while there is time for it, one that fills a larger screen.</summary>
    const float Usual = 2,
        Large = 1.5f;

    /// <summary>Windows of more pixels would take too long when they are drawn larger.</summary>
    const int MostPixels = 1280 * 720,
        MostWithTime = 1920 * 1200;

    /// <summary>Four looks at a pixel's corners tell which way an edge runs; two more, along it, give the colour.</summary>
    const string AlongEdgesFragment = """
        in vec2 at; out vec4 result; uniform sampler2D picture; uniform vec2 pixel;
        float light(vec2 uv) { return dot(textureLod(picture, uv, 0.0).rg, vec2(0.4, 0.6)); }
        void main() {
            vec2 uv = at * 0.5 + 0.5, corner = pixel * 0.5, other = vec2(corner.x, -corner.y);
            float rising = light(uv + corner) - light(uv - corner), falling = light(uv + other) - light(uv - other);
            vec2 along = vec2(rising - falling, -rising - falling), size = abs(along);
            if (max(size.x, size.y) < 0.035) discard;
            along *= min(1.0 / (min(size.x, size.y) * 2.5 + 0.004), 1.3 / max(size.x, size.y)) * pixel;
            result = vec4((textureLod(picture, uv + along, 0.0).rgb + textureLod(picture, uv - along, 0.0).rgb) * 0.5, 0.7);
        }
        """;

    readonly ShaderProgram alongEdges = new(ShaderSources.ScreenVertex, AlongEdgesFragment);

    readonly ScreenCopy copy = new(device);
    DeviceTexture? large;
    int largeWidth,
        largeHeight,
        usedWidth,
        usedHeight;

    /// <summary>How much larger a figure's window is drawn; 1 when that would take too long.</summary>
    public static float EnlargementOf(int width, int height, bool hasTime) =>
        width * height <= MostPixels ? Usual
        : hasTime && width * height <= MostWithTime ? Large
        : 1;

    /// <summary>What is drawn from now on goes into a clear, larger picture of a window of this size.</summary>
    public void BeginLarge(int width, int height, float enlargement)
    {
        usedWidth = (int)(width * enlargement);
        usedHeight = (int)(height * enlargement);
        if (large == null || largeWidth < usedWidth || largeHeight < usedHeight)
        {
            large?.Dispose();
            largeWidth = Math.Max(largeWidth, usedWidth);
            largeHeight = Math.Max(largeHeight, usedHeight);
            large = DeviceTexture.Target(largeWidth, largeHeight, device, withDepth: true);
        }
        Rlgl.EnableFramebuffer(large.Frame);
        Rlgl.Viewport(0, 0, usedWidth, usedHeight);
        Rlgl.Scissor(0, 0, usedWidth, usedHeight);
        Rlgl.ClearColor(0, 0, 0, 0);
        Rlgl.ClearScreenBuffers();
    }

    /// <summary>Lays the larger picture into the viewport; its colours are premultiplied.</summary>
    public void Shrink() => device.Lay(large!, new Vector2(usedWidth / (float)largeWidth, usedHeight / (float)largeHeight));

    /// <param name="frame">What has been drawn into; 0 for the window.</param>
    public void BlurAlongEdges((int X, int Y, int Width, int Height) area, uint frame = 0)
    {
        var picture = copy.Take(area, frame);
        Rlgl.EnableFramebuffer(frame);
        Rlgl.EnableScissorTest();
        alongEdges.Use();
        alongEdges.Set("pixel", new Vector2(1f / area.Width, 1f / area.Height));
        device.DrawOver(picture);
    }
}
