using System.Numerics;

namespace Kestrin.Engine;

/// <summary>Shakes an object about its place, less and less, and puts it back.</summary>
public sealed class ShakePosition : Motion
{
    /// <summary>How far it goes at first, along each axis.</summary>
    public Vector3 Amount;
    public float Duration = 0.5f;

    Vector3 start;
    double passed;
    bool shaking;

    public static ShakePosition Begin(SceneObject o, Vector3 amount, float duration)
    {
        var shake = o.GetOrAdd<ShakePosition>();
        shake.Amount = amount;
        shake.Duration = duration;
        shake.passed = 0;
        shake.Enabled = true;
        return shake;
    }

    protected override void Advance(double seconds)
    {
        if (!shaking)
            start = Transform.LocalPosition;
        shaking = true;
        passed += seconds;
        if (passed < Duration)
        {
            // Three unequal frequencies look random, and leave the game's random numbers alone.
            var t = (float)passed * 60;
            Transform.LocalPosition =
                start
                + Amount
                    * new Vector3(MathF.Sin(t * 1.3f), MathF.Sin(t * 1.7f + 1), MathF.Sin(t * 1.1f + 2))
                    * (1 - (float)passed / Duration);
            return;
        }
        Stop();
        Enabled = false;
    }

    public override void OnDisabled()
    {
        base.OnDisabled();
        Stop();
    }

    void Stop()
    {
        if (shaking)
            Transform.LocalPosition = start;
        shaking = false;
        passed = 0;
    }
}
