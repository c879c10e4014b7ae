using System.Numerics;

namespace Kestrin.Engine;

/// <summary>Adapts its object to the height of the logical screen: before its first frame, and whenever the window changes shape.</summary>
[Order(HookOrder.Fit)]
public abstract class ScreenFit : Component
{
    int fittedHeight;

    protected abstract void Fit();

    public override void OnLate() => Refit();

    protected void Refit()
    {
        if (fittedHeight == Graphics.Height)
            return;
        fittedHeight = Graphics.Height;
        Fit();
    }
}

/// <summary>
/// Lets a widget cover the whole screen; a picture keeps its shape and loses its sides. Scene files give it to every widget
/// of 1280 x 720.
/// </summary>
public sealed class FillScreen : ScreenFit
{
    public override void OnCreated() => Refit();

    protected override void Fit()
    {
        if (Get<Widget>() is not { } widget)
            return;
        var width = widget is TextureWidget ? Graphics.Width * Graphics.Height / Graphics.DesignHeight : Graphics.Width;
        widget.Resize(width, Graphics.Height);
        if (Get<BoxCollider>() is { } box)
            box.Size = new Vector3(widget.Size, 0);
    }
}

/// <summary>
/// Keeps a camera's viewport on the same widgets when the screen grows above and below them. Scene files give it to every camera
/// that has a viewport.
/// </summary>
public sealed class DesignViewport : ScreenFit
{
    Vector4? designed;

    protected override void Fit()
    {
        if (Get<Camera>() is not { } camera || camera.Target.Lives())
            return;
        var area = designed ??= camera.Viewport;
        var share = Graphics.DesignHeight / (float)Graphics.Height;
        camera.Viewport = area with { Y = area.Y * share + (1 - share) / 2, W = area.W * share };
    }
}
