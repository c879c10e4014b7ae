using System.Numerics;

namespace Kestrin.Engine;

/// <summary>Lets the camera on its object draw into the rectangle between two objects, as another camera sees them.</summary>
[Order(HookOrder.Framing)]
public sealed class Viewport : Component
{
    public Camera? SourceCamera;
    public SceneObject? TopLeft,
        BottomRight;

    /// <summary>What an orthographic camera would see over the whole screen's height.</summary>
    public float FullSize = 1;

    public override void OnLate()
    {
        if (!SourceCamera.Lives() || !TopLeft.Lives() || !BottomRight.Lives() || Get<Camera>() is not { } camera)
            return;
        var from = SourceCamera.WorldToScreen(TopLeft.Transform.Position);
        var to = SourceCamera.WorldToScreen(BottomRight.Transform.Position);
        float width = to.X - from.X,
            height = from.Y - to.Y;
        if (width <= 0 || height <= 0)
            return;
        camera.Viewport = new Vector4(
            from.X / Graphics.Width,
            to.Y / Graphics.Height,
            width / Graphics.Width,
            height / Graphics.Height
        );
        if (camera.Orthographic)
            camera.Size = FullSize * camera.Viewport.W;
    }
}
