using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Preview;

/// <summary>The touch area over a 3D figure. It reports drags, and zooms a camera by a pinch or the mouse wheel.</summary>
public sealed class UIDraggableUnits : Component, IPress, IDrag
{
    const float SmallestSize = 0.1f,
        NarrowestView = 25,
        WidestView = 60;

    public Vector2 scale = Vector2.One;

    /// <summary>Degrees of view, or units of an orthographic camera's size, for each pixel of a pinch.</summary>
    public float perspectiveZoomSpeed = 0.5f,
        orthoZoomSpeed = 0.5f;
    public Camera? pinchZoomCamera;
    public bool isStartPinchZoomMode;

    bool mPressed;
    int mTouchID;

    /// <summary>The area whose callback is running.</summary>
    public static UIDraggableUnits? current { get; private set; }

    public Action<Vector2>? onDraggable { get; set; }

    public void OnPress(bool pressed)
    {
        if (!Enabled || UICamera.CurrentTouch is not { } touch)
            return;
        if (pressed && !mPressed)
        {
            mPressed = true;
            mTouchID = touch.Id;
        }
        else if (!pressed && touch.Id == mTouchID)
            mPressed = false;
    }

    public void OnDrag(Vector2 delta)
    {
        if (!mPressed || UICamera.CurrentTouch?.Id != mTouchID || !Enabled || !Object.ActiveInHierarchy)
            return;
        current = this;
        onDraggable?.Invoke(delta * scale);
        current = null;
    }

    /// <summary>How much nearer two fingers have come to each other in this frame.</summary>
    public static float ClosedBy(Touch first, Touch second) =>
        Vector2.Distance(first.Position - first.Movement, second.Position - second.Movement)
        - Vector2.Distance(first.Position, second.Position);

    public override void OnFrame()
    {
        if (!isStartPinchZoomMode || !pinchZoomCamera.Lives() || Input.Touches is not [var first, var second])
            return;
        var closedBy = ClosedBy(first, second);
        var camera = pinchZoomCamera;
        if (camera.Orthographic)
            camera.Size = MathF.Max(SmallestSize, camera.Size + closedBy * orthoZoomSpeed);
        else
            camera.FieldOfView = Math.Clamp(camera.FieldOfView + closedBy * perspectiveZoomSpeed, NarrowestView, WidestView);
    }
}

/// <summary>Marks an area of a scene in which figures can be picked.</summary>
public sealed class UIPickingUnits : Component;
