using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>Speaks a row of the voices, and cuts the one before it short.</summary>
public sealed class PlayVoice : GameClip
{
    public int tableID;

    public string? AssetPath => Tables.GetVoiceTable(tableID)?.localize_voice_file;

    public override void OnEnter() => Story.Speak(tableID);
}

/// <summary>Music on the track's own speaker, repeated for as long as the clip lasts. It goes on during a pause.</summary>
public sealed class PlayLoopBGM : GameClip
{
    /// <summary>A smaller difference between music and cut-scene is not worth a jump, in seconds.</summary>
    const float Slack = 0.15f;

    public AudioClip? audioClip;
    public float volume = 1,
        stereoPan,
        clipOffset;

    /// <summary>Seconds after which it begins anew; 0 for the music's whole length.</summary>
    public float repeatTime;

    float lastTime;

    public override bool IsValid => audioClip.Lives();

    public override void OnEnter()
    {
        Speaker.Clip = audioClip;
        Speaker.Loop = true;
        Speaker.Pan = stereoPan;
        Speaker.Play();
        Speaker.Time = clipOffset;
        lastTime = 0;
    }

    public override void OnUpdate(float time)
    {
        Speaker.Volume = volume * Weight(time) * UClientGameDataUtil.clientData.bgmVolume;
        var round = repeatTime > 0 ? repeatTime : (float)(audioClip?.Length ?? 0);
        var hasJumped = MathF.Abs(time - lastTime) > Slack;
        lastTime = time;
        if (round > 0 && hasJumped)
            Speaker.Time = (clipOffset + time) % round;
        else if (round > 0 && Speaker.Time >= round)
            Speaker.Time %= round;
    }

    public override void OnExit() => Speaker.Stop();

    public override void OnReverse() => Speaker.Stop();
}

/// <summary>Lets an event of the cut-scene fade the game's music in or out.</summary>
public sealed class MainBGMController : GameClip
{
    public bool activeState;

    /// <summary>Seconds of the fade.</summary>
    public float time;

    public void SetVolume() =>
        ABGMModuleComponent.instance?.FadeVolume(activeState ? UClientGameDataUtil.clientData.bgmVolume : 0, time);
}

/// <summary>Another piece of the game's music while it lasts, and then the menus' own.</summary>
public sealed class MusicClip : GameClip
{
    public int tableID;

    public override void OnEnter() => ABGMModuleComponent.instance?.OnPlayBGM(tableID);

    public override void OnExit()
    {
        if (ABGMModuleComponent.instance is { } music)
            music.OnPlayBGM(music.lobbyBGM_ID);
    }
}
