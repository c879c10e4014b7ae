using System.Numerics;

namespace Kestrin.Engine;

/// <summary>
/// On a camera with perspective in the middle of a page: widgets at this distance before it look as on any other page, nearer ones
/// larger, and those that turn do so in depth.
/// </summary>
[Order(HookOrder.AfterFit)]
public sealed class DeepPage : Component
{
    public float Distance = 1344;

    public override void OnLate()
    {
        if (Get<Camera>() is { } camera && Above<UIRoot>() is { } root)
            camera.FieldOfView = 2 * MathF.Atan(root.DesignHeight / 2f / Distance) / Angles.ToRadians;
    }
}
