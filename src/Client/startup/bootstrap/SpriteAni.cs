using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Plays numbered sprites once, with a sound if the object has one.</summary>
public sealed class SpriteAni : Component
{
    /// <summary>It ends with the sound.</summary>
    public bool stopAniWhenAudioEnd;

    /// <summary>In front of the sprites' numbers: "logo" for "logo01".</summary>
    public string preFix = "";
    public int frameMax = 25;
    public float frameRate = 0.06666f; // seconds for each

    int frame;
    double delta;

    public bool isPlaying { get; private set; }

    public void Play()
    {
        isPlaying = true;
        if (Get<AudioSource>() is not { } audio)
            return;
        audio.Play();
        if (stopAniWhenAudioEnd && audio.Clip is { } clip)
            CallLater(nameof(Stop), clip.Length);
    }

    public void Stop() => isPlaying = false;

    public override void OnFrame()
    {
        if (!isPlaying)
            return;
        if (frame == frameMax)
        {
            Stop();
            return;
        }
        delta += Clock.RealDelta;
        if (delta <= frameRate || Get<Sprite>() is not { } sprite)
            return;
        delta -= frameRate;
        sprite.SpriteName = $"{preFix}{++frame:00}";
        sprite.MakePixelPerfect();
    }
}
