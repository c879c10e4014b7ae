namespace Kestrin.Engine;

/// <summary>Plays one of the actor's animation clips. It goes on by itself afterwards, until another one is played.</summary>
public sealed class PoseClip : CutsceneClip
{
    public string Clip = "";
    public float Speed = 1;

    /// <summary>Where in the animation it begins.</summary>
    public float Offset;

    ClipPlayer? Player => Actor?.Below<ClipPlayer>();

    public override bool IsValid => Clip != "";

    public override string Label => Clip;

    public override void OnEnter() => Player?.CrossFade(Clip, BlendIn);

    public override void OnUpdate(float time)
    {
        if (Player is not { } player || player[Clip] is not { } state)
            return;
        // A jump may have passed another pose meanwhile.
        if (!state.Enabled)
            player.Play(Clip);
        time = Offset + time * Speed;
        state.Time =
            state.Wrap == WrapMode.Loop && state.Length > 0 ? time - MathF.Floor(time / state.Length) * state.Length : time;
    }

    protected internal override void OnPassed()
    {
        Player?.Play(Clip);
        OnUpdate(Length);
    }
}

/// <summary>Shows the actor while it lasts, or hides it.</summary>
public sealed class ActiveClip : CutsceneClip
{
    public bool Shows = true;

    public override void OnUpdate(float time) => Actor?.SetActive(Shows);

    public override void OnExit() => Actor?.SetActive(!Shows);

    public override void OnReverse() => Actor?.SetActive(!Shows);

    protected internal override void OnPassed() => OnExit();
}

/// <summary>Plays a sound on its track's speaker, in step with the cut-scene.</summary>
public sealed class SoundClip : CutsceneClip
{
    /// <summary>A smaller difference between sound and picture is not worth a jump, in seconds.</summary>
    const float Slack = 0.15f;

    public AudioClip? Clip;
    public float Volume = 1,
        Pan;

    /// <summary>Where in the sound it begins.</summary>
    public float Offset;
    public bool Loops;

    public override bool IsValid => Clip.Lives();

    public override string Label => Clip?.Name ?? "no sound";

    public override void OnEnter()
    {
        var speaker = Speaker;
        speaker.Clip = Clip;
        speaker.Loop = Loops;
        speaker.Volume = Volume * Audio.EffectVolume;
        speaker.Pan = Pan;
        speaker.Stop();
    }

    public override void OnUpdate(float time)
    {
        var speaker = Speaker;
        speaker.Volume = Volume * Weight(time) * Audio.EffectVolume;
        if (Cutscene.IsPaused)
        {
            speaker.Pause();
            return;
        }
        if (!Clip.Lives() || Clip.Length == 0)
            return;
        var wanted = Offset + time;
        if (Loops)
            wanted %= (float)Clip.Length;
        if (wanted >= Clip.Length)
            return;
        if (MathF.Abs(speaker.Time - wanted) is > Slack and var off && off < Clip.Length - Slack)
            speaker.Time = wanted;
        if (!speaker.IsPlaying)
            speaker.Play();
    }

    public override void OnExit() => Speaker.Stop();

    public override void OnReverse() => Speaker.Stop();
}
