/*
 * Binds the generic tween to single properties of an object: the base class works out how far the
 * way has gone, Blend mixes From and To by that share, and the Value setter writes the result. The
 * Begin shortcuts start from the current value.
 */
using System.Numerics;

namespace Kestrin.Engine;

/// <summary>Moves an object within its parent.</summary>
public sealed class TweenPosition : Tween<Vector3>
{
    public override Vector3 Value
    {
        get => Transform.LocalPosition;
        set => Transform.LocalPosition = value;
    }

    protected override Vector3 Blend(Vector3 a, Vector3 b, float t) => Vector3.Lerp(a, b, t);

    public static TweenPosition Begin(SceneObject o, float duration, Vector3 to) => Begin<TweenPosition>(o, duration, to);
}

/// <summary>Turns an object by its angles, so that it may go round more than once.</summary>
public sealed class TweenRotation : Tween<Vector3>
{
    public override Vector3 Value
    {
        get => Transform.LocalAngles;
        set => Transform.LocalAngles = value;
    }

    /// <summary>
    /// Blends raw angles, not the shortest turn: from 0 to 720 it stands at 360 halfway.
    /// </summary>
    protected override Vector3 Blend(Vector3 a, Vector3 b, float t) => Vector3.Lerp(a, b, t);
}

public sealed class TweenScale : Tween<Vector3>
{
    /// <summary>
    /// Without this both ends would be zero and an unset tween would shrink its object to nothing.
    /// </summary>
    public TweenScale() => From = To = Vector3.One;

    public override Vector3 Value
    {
        get => Transform.LocalScale;
        set => Transform.LocalScale = value;
    }

    protected override Vector3 Blend(Vector3 a, Vector3 b, float t) => Vector3.Lerp(a, b, t);

    public static TweenScale Begin(SceneObject o, float duration, Vector3 to) => Begin<TweenScale>(o, duration, to);
}

/// <summary>Of the camera on the same object, in degrees.</summary>
public sealed class TweenFieldOfView : Tween<float>
{
    public override float Value
    {
        get => Get<Camera>()?.FieldOfView ?? 0;
        set
        {
            if (Get<Camera>() is { } camera)
                camera.FieldOfView = value;
        }
    }

    /// <summary>
    /// Not clamped, so a curve may overshoot: 40 to 60 at 1.1 gives 62.
    /// </summary>
    protected override float Blend(float a, float b, float t) => a + (b - a) * t;
}
