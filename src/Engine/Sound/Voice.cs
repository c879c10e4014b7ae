namespace Kestrin.Engine;

/// <summary>
/// A clip that sounds. The world keeps its time; the device reads what is set here from its own thread and follows.
/// </summary>
public sealed class Voice(AudioClip clip, AudioSource? source = null, float share = 1)
{
    /// <summary>Room for what is lost when sixty parts of a second are added up.</summary>
    const double Rounding = 1e-6;

    public AudioClip Clip { get; } = clip;

    AudioClip? take;

    /// <summary>What the device plays of it. Chosen when that asks, so that a voice that isn't heard uses up no take.</summary>
    internal AudioClip Take => take ??= Clip.NextTake();

    /// <summary>Where it comes from; nothing for a sound that is equal everywhere.</summary>
    internal AudioSource? Source { get; } = source;

    /// <summary>Its part of the source's volume.</summary>
    internal float Share { get; } = share;

    /// <summary>As it is heard: volume and place of the source are in it. A pan of -1 is left, 1 is right.</summary>
    public float Volume { get; set; } = 1;
    public float Pan { get; set; }
    public float Pitch { get; set; } = 1;
    public bool Loops { get; set; }
    public bool IsPaused { get; set; }

    /// <summary>Somebody ended it; the device need not play the rest.</summary>
    public bool IsStopped { get; private set; }

    /// <summary>Stopped, or played to its end.</summary>
    public bool IsOver { get; private set; }

    /// <summary>Seconds from the clip's start.</summary>
    public double Time { get; private set; }

    /// <summary>Rises with every change of <see cref="Time"/> that is none of its own.</summary>
    public int Jumps { get; private set; }

    internal void JumpTo(double time)
    {
        if (Clip.Length > 0)
            Time = Loops ? time - Math.Floor(time / Clip.Length) * Clip.Length : Math.Clamp(time, 0, Clip.Length);
        Jumps++;
    }

    public void Stop() => IsStopped = IsOver = true;

    internal void Advance(double seconds)
    {
        if (IsPaused || IsOver)
            return;
        Time += seconds * Math.Max(0, Pitch);
        if (Time < Clip.Length - Rounding)
            return;
        if (Loops && Clip.Length > 0)
            Time %= Clip.Length;
        else
        {
            Time = Clip.Length;
            IsOver = true;
        }
    }
}
