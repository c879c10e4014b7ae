using System.Numerics;

namespace Kestrin.Engine;

/// <summary>A bar that the pointer sets.</summary>
public class Slider : ProgressBar, IPress, IDrag
{
    /// <summary>The number of places where it may stand; 0 or 1 for anywhere.</summary>
    public int Steps;

    /// <summary>How far a notch of the wheel sets it, unless it stands in steps.</summary>
    const float PerNotch = 0.05f;

    bool held;

    public void OnPress(bool pressed)
    {
        held = pressed;
        if (!held || ShareAtPointer() is not { } share)
            return;
        Grasp(share);
        Follow();
    }

    /// <summary>What pulls and holds nothing is the wheel: up is more.</summary>
    public void OnDrag(Vector2 delta)
    {
        if (held)
            Follow();
        else if (IsActive)
            Value = Math.Clamp(Value + (Steps > 1 ? MathF.Sign(delta.Y) / (Steps - 1f) : delta.Y * PerNotch), 0, 1);
    }

    /// <summary>The pointer has come down at this place on the way.</summary>
    protected virtual void Grasp(float share) { }

    /// <summary>The value for a place on the way, from 0 to 1.</summary>
    protected virtual float ValueAt(float share) => share;

    void Follow()
    {
        if (ShareAtPointer() is not { } share)
            return;
        var value = Math.Clamp(ValueAt(share), 0, 1);
        Value = Steps > 1 ? MathF.Round(value * (Steps - 1)) / (Steps - 1) : value;
    }

    float? ShareAtPointer()
    {
        if (!IsActive || UICamera.CurrentTouch is not { } touch || Foreground?.Object.Parent is not { } space)
            return null;
        if (
            UICamera.CurrentCamera?.Camera is not { } camera
            || !space.Transform.Meet(camera.ScreenRay(touch.Position), out var point)
        )
            return null;
        var area = Full;
        var share = IsUpright ? (point.Y - area.Y) / (area.W - area.Y) : (point.X - area.X) / (area.Z - area.X);
        return IsReversed ? 1 - share : share;
    }
}
