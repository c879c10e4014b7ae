using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client;

public enum EInitOscillatorOffset
{
    EOO_OffsetRandom,
    EOO_OffsetZero,
}

/// <summary>One axis of a shake.</summary>
[AuthoredRecord]
public sealed class FOscillator
{
    public float amplitude;
    public float frequency; // radians a second
    public EInitOscillatorOffset initialOffsetType;

    internal float FirstPhase() => initialOffsetType == EInitOscillatorOffset.EOO_OffsetZero ? 0 : Rng.Float(0, MathF.Tau);
}

/// <summary>How something shakes. Times are in seconds.</summary>
public sealed class UUIObjectShake : Component
{
    /// <summary>A second shake of this kind starts the first one anew.</summary>
    public bool isSingleInstance;
    public float OscillationDuration = 0.5f,
        OscillationBlendInTime = 0.1f,
        OscillationBlendOutTime = 0.2f;
    public FOscillator x = new(),
        y = new(),
        z = new();

    public float GetLocOscillationMagnitude() => new Vector3(x.amplitude, y.amplitude, z.amplitude).Length();
}

/// <summary>Works out where shakes move a thing to; its owner adds that to the place each frame.</summary>
public sealed class UUIObjectModifier_Shake : Component
{
    sealed class Running(UUIObjectShake source)
    {
        public readonly UUIObjectShake Source = source;
        public float Scale,
            Left = source.OscillationDuration;
        float age;
        Vector3 phase = new(source.x.FirstPhase(), source.y.FirstPhase(), source.z.FirstPhase());

        public Vector3 Advance(float seconds)
        {
            if (!Source.Lives())
                Left = 0;
            Left = Math.Max(0, Left - seconds);
            age += seconds;
            if (Left == 0 || Scale <= 0)
                return default;
            phase += seconds * new Vector3(Source.x.frequency, Source.y.frequency, Source.z.frequency);
            var weight = Math.Min(Part(age, Source.OscillationBlendInTime), Part(Left, Source.OscillationBlendOutTime));
            return Scale
                * weight
                * new Vector3(
                    Source.x.amplitude * MathF.Sin(phase.X),
                    Source.y.amplitude * MathF.Sin(phase.Y),
                    Source.z.amplitude * MathF.Sin(phase.Z)
                );
        }

        static float Part(float time, float whole) => whole > 0 ? Math.Min(1, time / whole) : 1;
    }

    readonly List<Running> activeShakes = [];

    public void AddCameraShake(UUIObjectShake? inShake, float inScale)
    {
        if (!inShake.Lives())
            return;
        var running = inShake.isSingleInstance ? activeShakes.Find(shake => shake.Source == inShake) : null;
        if (running == null)
            activeShakes.Add(running = new Running(inShake));
        running.Scale = inScale;
        running.Left = inShake.OscillationDuration;
    }

    /// <summary>Once a frame, on real time: the way from the thing's place. Of several shakes the last one counts.</summary>
    public Vector3 OnUpdateShake(Quaternion rotation)
    {
        var offset = Vector3.Zero;
        foreach (var shake in activeShakes)
            offset = shake.Advance((float)Clock.RealDelta);
        activeShakes.RemoveAll(shake => shake.Left == 0);
        return Vector3.Transform(offset, rotation);
    }

    public void ClearShake() => activeShakes.Clear();
}
