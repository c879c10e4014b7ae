namespace Kestrin.Engine;

/// <summary>All that sounds. Voices run on real time, with the true lengths of their clips, also when nobody hears them.</summary>
public static class Audio
{
    /// <summary>
    /// Seconds within which a sound that begins again is heard only once: a blow that strikes five isn't five times as loud.
    /// </summary>
    const double AtOnce = 0.05;

    static readonly List<Voice> voices = [];
    static double last;

    public static ISoundDevice Device { get; set; } = new NoSound();

    /// <summary>The player's volume for sounds that the game doesn't start itself: those of touched widgets and of cut-scenes.</summary>
    public static float EffectVolume { get; set; } = 1;

    /// <summary>What sounds now, in the order in which it began.</summary>
    public static IReadOnlyList<Voice> Voices => voices;

    /// <summary>A sound that is equal everywhere and belongs to no object.</summary>
    public static Voice? Play(AudioClip? clip, float volume = 1, float pitch = 1) =>
        clip.Lives() ? Start(new Voice(clip) { Volume = volume, Pitch = pitch }) : null;

    internal static Voice Start(Voice voice)
    {
        voice.Source?.Place(voice);
        var isHeard = !HasJustBegun(voice.Clip);
        voices.Add(voice);
        if (isHeard)
            Device.Play(voice);
        return voice;
    }

    static bool HasJustBegun(AudioClip clip)
    {
        foreach (var voice in voices)
            if (voice.Clip == clip && voice is { Time: < AtOnce, Loops: false, IsOver: false, IsPaused: false })
                return true;
        return false;
    }

    internal static void Step()
    {
        var passed = Clock.SinceStart - last;
        last = Clock.SinceStart;
        if (voices.Count == 0)
            return;
        AudioListener.Place();
        var kept = 0;
        for (var i = 0; i < voices.Count; i++)
        {
            var voice = voices[i];
            voice.Advance(passed);
            if (voice.IsOver)
                continue;
            voice.Source?.Place(voice);
            voices[kept++] = voice;
        }
        voices.RemoveRange(kept, voices.Count - kept);
    }

    internal static void Reset()
    {
        foreach (var voice in voices)
            voice.Stop();
        voices.Clear();
        last = 0;
        EffectVolume = 1;
    }
}
