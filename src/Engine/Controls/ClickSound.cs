namespace Kestrin.Engine;

public enum SoundTrigger
{
    Click,
    Press,
    Release,
    HoverOn,
    HoverOff,
}

/// <summary>Sounds when its widget is touched.</summary>
public sealed class ClickSound : Component, IPress, IClick, IHover
{
    public AudioClip? Clip;

    /// <summary>Sounds instead when a toggle has just gone off.</summary>
    public AudioClip? OffClip;
    public SoundTrigger Trigger;
    public float Volume = 1,
        Pitch = 1;

    public void OnClick()
    {
        if (Get<Button>() is not { IgnoresClick: true })
            Play(SoundTrigger.Click);
    }

    public void OnPress(bool down) => Play(down ? SoundTrigger.Press : SoundTrigger.Release);

    public void OnHover(bool over) => Play(over ? SoundTrigger.HoverOn : SoundTrigger.HoverOff);

    void Play(SoundTrigger trigger)
    {
        // The sound plays on also when the click closes the widget's window.
        if (trigger != Trigger || !Enabled)
            return;
        Audio.Play(OffClip.Lives() && Get<Toggle>() is { Value: false } ? OffClip : Clip, Volume * Audio.EffectVolume, Pitch);
    }
}
