using System.Numerics;

namespace Kestrin.Engine;

/// <summary>
/// Plays sounds at its object: one clip of its own, and any number of others once over it. It falls silent when it is switched
/// off or destroyed.
/// </summary>
public class AudioSource : Component
{
    [Authored]
    AudioClip? clip;

    [Authored]
    bool loop;

    public float Volume = 1;
    public float Pitch = 1;

    /// <summary>From -1, left, to 1, right.</summary>
    public float Pan;

    /// <summary>0 is heard equally everywhere, 1 only from where the object stands.</summary>
    public float SpatialBlend;

    /// <summary>Full volume up to the first distance in metres, silence from the second on, a straight line between.</summary>
    public float MinDistance = 1,
        MaxDistance = 40;

    /// <summary>Begins whenever the object is switched on.</summary>
    public bool PlayOnEnable;

    readonly List<Voice> once = [];
    Voice? own;

    /// <summary>Another clip ends the one that plays.</summary>
    public AudioClip? Clip
    {
        get => clip.Alive();
        set
        {
            if (clip == value)
                return;
            own?.Stop();
            own = null;
            clip = value;
        }
    }

    public bool Loop
    {
        get => loop;
        set
        {
            loop = value;
            if (own != null)
                own.Loops = value;
        }
    }

    /// <summary>Seconds from the start of its own clip.</summary>
    public float Time
    {
        get => (float)(own?.Time ?? 0);
        set
        {
            if (own is not { IsOver: false })
                own = Prepare(paused: true);
            own?.JumpTo(value);
        }
    }

    /// <summary>Something of it is heard: its own clip, or one that it plays once.</summary>
    public bool IsPlaying =>
        own is { IsOver: false, IsPaused: false } || once.Exists(voice => voice is { IsOver: false, IsPaused: false });

    /// <summary>Plays its clip from the start, or goes on after a pause.</summary>
    public void Play()
    {
        if (!IsActive)
            return;
        if (own is { IsOver: false, IsPaused: true })
        {
            SetPaused(false);
            return;
        }
        own?.Stop();
        own = Prepare(paused: false);
    }

    /// <summary>Plays a clip over whatever plays.</summary>
    public void PlayOnce(AudioClip? sound, float volume = 1)
    {
        if (!IsActive || !sound.Lives())
            return;
        once.RemoveAll(voice => voice.IsOver);
        once.Add(Audio.Start(new Voice(sound, this, volume)));
    }

    public void Pause() => SetPaused(true);

    public void Stop()
    {
        own?.Stop();
        foreach (var voice in once)
            voice.Stop();
        own = null;
        once.Clear();
    }

    public override void OnEnabled()
    {
        if (PlayOnEnable)
            Play();
    }

    public override void OnDisabled() => Stop();

    Voice? Prepare(bool paused) =>
        Clip is { } sound && IsActive ? Audio.Start(new Voice(sound, this) { Loops = loop, IsPaused = paused }) : null;

    void SetPaused(bool paused)
    {
        if (own != null)
            own.IsPaused = paused;
        foreach (var voice in once)
            voice.IsPaused = paused;
    }

    /// <summary>Sets how one of its voices is heard from where the listener is.</summary>
    internal void Place(Voice voice)
    {
        var near = 1f;
        var pan = Pan;
        if (SpatialBlend > 0)
        {
            var away = Transform.Position - AudioListener.Position;
            var distance = away.Length();
            near = 1 - SpatialBlend * Math.Clamp((distance - MinDistance) / Math.Max(0.001f, MaxDistance - MinDistance), 0, 1);
            // Close by, a step to the side must not jump from one ear to the other.
            pan += SpatialBlend * Vector3.Dot(away, AudioListener.Right) / Math.Max(distance, 2 * MinDistance + 0.001f);
        }
        voice.Volume = Math.Max(0, Volume * voice.Share * near);
        voice.Pan = Math.Clamp(pan, -1, 1);
        voice.Pitch = Pitch;
    }
}
