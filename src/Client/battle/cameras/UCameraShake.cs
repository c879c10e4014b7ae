using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>How a shake swings. It stands on a template that is read, never copied.</summary>
public class UCameraShake : Component
{
    [AuthoredRecord]
    public sealed class ROscillator
    {
        public FOscillator pitch = new(),
            yaw = new(),
            roll = new();
    }

    [AuthoredRecord]
    public sealed class VOscillator
    {
        public FOscillator x = new(),
            y = new(),
            z = new();
    }

    /// <summary>Starting it again prolongs the one that runs.</summary>
    public bool isSingleInstance;

    /// <summary>In real seconds.</summary>
    public float OscillationDuration = 0.5f,
        OscillationBlendInTime = 0.1f,
        OscillationBlendOutTime = 0.2f;
    public ROscillator rotOscillation = new();
    public VOscillator locOscillation = new();
    public FOscillator fovOscillation = new();

    public float GetRotOscillationMagnitude() =>
        new Vector3(rotOscillation.pitch.amplitude, rotOscillation.yaw.amplitude, rotOscillation.roll.amplitude).Length();

    public float GetLocOscillationMagnitude() =>
        new Vector3(locOscillation.x.amplitude, locOscillation.y.amplitude, locOscillation.z.amplitude).Length();
}
