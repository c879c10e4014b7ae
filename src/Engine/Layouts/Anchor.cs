using System.Numerics;

namespace Kestrin.Engine;

/// <summary>Puts its object at a side, corner or the middle of what a UI camera sees, once.</summary>
public sealed class Anchor : Component
{
    /// <summary>Without one, the camera that sees its layer.</summary>
    public Camera? UICamera;
    public Pivot Side = Pivot.Center;

    /// <summary>From there on, in units of its parent.</summary>
    public Vector2 Offset;

    public override void OnStarted() => Place();

    public void Place()
    {
        if ((UICamera.Alive() ?? Camera.Seeing(Object.Layer)) is not { } camera)
            return;
        var share = Side.Offset();
        var distance = Vector3.Dot(Transform.Position - camera.Transform.Position, camera.Transform.Forward);
        Transform.Position = camera.ViewportToWorld(new Vector3(share, distance));
        Transform.LocalPosition += new Vector3(Offset, 0);
    }
}
