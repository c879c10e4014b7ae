using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

public sealed class UNotify_Sound : UAnimNotify<NotifySound>
{
    public AudioClip? sound => Asset<AudioClip>(Data.soundName);

    public override void Notify(AAnimActor owner)
    {
        if (sound is not { } clip)
            return;
        // A chain skill may be skipped forward, past the end of a sound.
        var end = StartFrame / UAnimNotifySystem.ANIMATION_FPS;
        if (ChainSkillHero(owner) is { MyAnimComp: { } player } && end + clip.Length < player.CurrentAnimTime)
            return;
        UGameStatices.Play2DSound(owner, clip, Data.volumeScale);
    }
}

/// <summary>A line of the voice table. In a battle all such lines share one source, so that heroes don't talk at once.</summary>
public sealed class UNotify_Voice : UAnimNotify<NotifyVoice>
{
    public AudioClip? sound { get; private set; }

    protected override void OnLoaded() => LoadAsset();

    /// <summary>In the voice language of this moment.</summary>
    public void LoadAsset()
    {
        if (Tables.GetVoiceTable(Data.tableID) is { localize_voice_file: not "" } row)
            sound = row.GetAudioClip();
    }

    public override void Notify(AAnimActor owner)
    {
        if (!UGameStatices.IsPlayVoice() || sound == null)
            return;
        var speaker = owner.Object;
        if (UGameplayInfo.instance is { skillVoice: { } shared, gameplayRes: { } tuning })
        {
            if (tuning.voicePlayType == VoicePlayType.Keep && shared.IsPlaying)
                return;
            if (tuning.voicePlayType == VoicePlayType.Change)
                shared.Stop();
            speaker = shared.Object;
        }
        UGameStatices.PlayVoice(speaker, sound, Data.volumeScale);
    }

    public override void Dispose() => sound = null;
}

/// <summary>One of up to three cries, and now and then none.</summary>
public sealed class UNotify_CommonVoice : UAnimNotify<NotifyCommonVoice>
{
    readonly List<AudioClip> voices = [];

    protected override void OnLoaded() => SetVoiceList();

    public void SetVoiceList()
    {
        voices.Clear();
        foreach (var name in (string?[])[Data.voice1Name, Data.voice2Name, Data.voice3Name])
            if (GetXMLAttributeResource<AudioClip>(name) is { } voice)
                voices.Add(voice);
    }

    public override void Notify(AAnimActor owner)
    {
        if (UGameplayInfo.instance?.gameplayRes is not { } tuning)
            return;
        // Both are drawn with the voices off too: an option must not change how a seed's battle goes.
        var isSilent = Rng.Int(0, 100) < tuning.commonVoiceRandom;
        var choice = Rng.Unit();
        if (!isSilent && voices.Count > 0 && UGameStatices.IsPlayVoice())
            UGameStatices.PlayVoice(owner, voices[Math.Min((int)(choice * voices.Count), voices.Count - 1)], Data.volumeScale);
    }

    public override void Dispose() => voices.Clear();
}
