using System.Numerics;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.USoundDefine;

namespace Kestrin.Client;

/// <summary>
/// Sounds and voices, as loud as the player wants them. What comes from no actor is heard equally everywhere: a sound has an
/// object of its own that goes with it, or, when it repeats, with <see cref="Stop2dSound"/>.
/// </summary>
public static partial class UGameStatices
{
    static float EffectVolume => UClientGameDataUtil.clientData.effectVolume;

    /// <summary>The player has chosen a language for voices, and there are some.</summary>
    public static bool IsPlayVoice() =>
        UClientGameDataUtil.clientData.gameVoice != Language.None
        && SettingConfigScript.ActiveSetting is { enableLanguage: true };

    /// <summary>The most used one: a click, a reward, a warning.</summary>
    public static void Play2DSound(ESoundID id, bool isLoop = false)
    {
        if (FindSound((int)id) is var (clip, volume))
            PlayAudioClip(clip, Vector3.Zero, volume, NameOf(id), isLoop);
    }

    /// <summary>Ends one sound that repeats; asked for twice, it plays twice.</summary>
    public static void Stop2dSound(ESoundID id) => World.Destroy(World.Find(NameOf(id)));

    public static void Play2DSound(AudioClip? clip)
    {
        if (clip.Lives())
            PlayAudioClip(clip, Vector3.Zero, EffectVolume, $"Sound Clip {clip.Name}", false);
    }

    public static void Play2DSound(AActor? actor, AudioClip? clip, float volume = 1) =>
        PlayOnce(actor?.Object, clip, EffectVolume * volume);

    public static void PlayVoice(SceneObject? target, AudioClip? clip, float volume = 1) =>
        PlayOnce(target, clip, UClientGameDataUtil.clientData.voiceVolume * volume);

    public static void PlayVoice(AActor? actor, AudioClip? clip, float volume = 1) => PlayVoice(actor?.Object, clip, volume);

    /// <summary>On the target's own source. False when there is none, or no such sound.</summary>
    public static bool PlaySoundFX(SceneObject? target, int id, bool isLoop = false)
    {
        if (target.Alive()?.Get<AudioSource>() is not { } source || FindSound(id) is not var (clip, volume))
            return false;
        if (isLoop)
        {
            source.Clip = clip;
            source.Loop = true;
            source.Play();
        }
        else
            source.PlayOnce(clip, volume);
        return true;
    }

    public static bool PlaySoundFX(Vector3 position, int id)
    {
        if (FindSound(id) is not var (clip, volume))
            return false;
        PlayAudioClip(clip, position, volume, $"Sound {id}", false);
        return true;
    }

    public static AudioSource PlayAudioClip(AudioClip clip, Vector3 position, float volume, string name, bool isLoop)
    {
        var o = new SceneObject(name);
        o.Transform.Position = position;
        var source = o.Add<AudioSource>();
        source.Clip = clip;
        source.Volume = volume;
        source.Loop = isLoop;
        source.Play();
        if (!isLoop)
            World.Destroy(o, clip.Length, inTrueTime: true);
        return source;
    }

    static string NameOf(ESoundID id) => $"SoundFx{id}";

    static void PlayOnce(SceneObject? target, AudioClip? clip, float volume) =>
        target.Alive()?.Get<AudioSource>()?.PlayOnce(clip, volume);

    static (AudioClip Clip, float Volume)? FindSound(int id) =>
        Tables.GetSoundFXTable(id) is { } row && row.GetAudioClip() is { } clip ? (clip, row.volume * EffectVolume) : null;
}
