/*
 * Tests sources, voices, the mixer and click sounds without a loudspeaker. One step lasts a
 * sixtieth of a second, so a sound of half a second ends with step 30. Tests of sources read
 * volume, pan and count from Audio.Voices, while those of the mixer hand it voices directly and
 * read the samples that Hear returns. Tone makes clips of one constant level, so a single sample
 * tells how loud a voice is.
 */
using System.Numerics;
using System.Runtime.CompilerServices;

namespace Kestrin.Engine.Tests;

public class AudioTests : WorldTest
{
    /// <summary>Every sample at half of full scale.</summary>
    static AudioClip Tone(double seconds)
    {
        // Seconds become whole frames before they are multiplied by the channels, so a clip never
        // ends in the middle of a frame.
        var samples = new short[(int)(seconds * AudioClip.Rate) * AudioClip.Channels];
        samples.AsSpan().Fill(short.MaxValue / 2);
        return new AudioClip(samples);
    }

    static AudioSource Source(AudioClip clip, string name = "Speaker")
    {
        var source = new SceneObject(name).Add<AudioSource>();
        source.Clip = clip;
        return source;
    }

    [Fact]
    public void ASourcePlaysExactlyAsLongAsItsClipWhateverTheGameSpeed()
    {
        var source = Source(Tone(0.5));
        // Game time stands still, but sound must go on in real time.
        Clock.Scale = 0;
        source.Play();
        Assert.True(source.IsPlaying);
        Steps(29);
        Assert.True(source.IsPlaying);
        Steps(1);
        Assert.False(source.IsPlaying);

        source.Pitch = 2;
        source.Play();
        // At twice the pitch, half a second is over after 15 steps.
        Steps(15);
        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void ASoundThatBeginsSeveralTimesAtOnceIsHeardOnce()
    {
        var clip = Tone(1);
        var device = new NoSound();
        Audio.Device = device;
        Audio.Play(clip);
        Audio.Play(clip);
        // Both voices exist, but the device was given only the first, since the second began in
        // the same moment.
        Assert.Equal((1, 2), (device.Played.Count, Audio.Voices.Count));
        Steps(6);
        Audio.Play(clip);
        Assert.Equal(2, device.Played.Count);
    }

    [Fact]
    public void ASoundWithSeveralTakesNeverPlaysOneTwiceInARow()
    {
        // The clip's own samples are silent, one take is positive and the other negative, so the
        // sign of the first sample tells which was played: 0, 1 or -1.
        var clip = new AudioClip(new short[2000])
        {
            Takes = [Tone(0.1), new AudioClip([.. Enumerable.Repeat((short)-9000, 2000)])],
        };
        using var mixer = new Mixer();
        var heard = new List<int>();
        for (var i = 0; i < 60; i++)
        {
            mixer.Add(new Voice(clip));
            // Begins at the same time, and is therefore left out.
            _ = new Voice(clip);
            heard.Add(Math.Sign(Hear(mixer, 6000)[0]));
        }
        Assert.Equal([-1, 0, 1], heard.Distinct().Order());
        // Pairs each take with the one after it; all three signs must turn up within the 60
        // rounds.
        Assert.DoesNotContain(heard.Zip(heard.Skip(1)), pair => pair.First == pair.Second);
        Assert.Equal(0.1, clip.Length, 0.001);
    }

    [Fact]
    public void PausesGoOnLoopsStartOverAndAJumpCounts()
    {
        var source = Source(Tone(1));
        source.Loop = true;
        source.Play();
        Steps(30);
        source.Pause();
        Steps(60);
        Assert.False(source.IsPlaying);
        // 30 steps make 0.5 seconds, and the 60 steps of the pause add nothing.
        Assert.Equal(0.5f, source.Time, 0.001f);
        source.Play();
        Steps(45);
        // 45 steps add 0.75 to 0.5; 1.25 in a loop of one second is 0.25.
        Assert.Equal(0.25f, source.Time, 0.001f);
        source.Time = 0.9f;
        source.Loop = false;
        // From 0.9 on, six steps are the last 0.1 seconds, and without the loop the source stops
        // there.
        Steps(6);
        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void SoundsLieOverEachOtherAndEndWithTheirObject()
    {
        var source = Source(Tone(5));
        source.Volume = 0.5f;
        source.Play();
        // The volume of a single sound is multiplied by that of its source, 0.5 x 0.5 = 0.25; the
        // missing clip after it adds no voice.
        source.PlayOnce(Tone(1), 0.5f);
        source.PlayOnce(null);
        Steps(1);
        Assert.Equal([0.5f, 0.25f], Audio.Voices.Select(voice => voice.Volume));
        World.Destroy(source.Object);
        Steps(2);
        Assert.Empty(Audio.Voices);

        var later = Source(Tone(1));
        // Set when the source is already enabled, so it has no effect until the object is switched
        // on again.
        later.PlayOnEnable = true;
        Assert.False(later.IsPlaying);
        later.Object.SetActive(false);
        // Playing on an inactive object must not leave a voice behind, or there would be two after
        // the object is switched on.
        later.Play();
        later.Object.SetActive(true);
        Assert.True(later.IsPlaying);
        Assert.Single(Audio.Voices);
    }

    [Fact]
    public void FarSoundsAreFaintAndComeFromTheirSide()
    {
        var ears = new SceneObject("Player").Add<AudioListener>();
        new SceneObject("Story").Add<AudioListener>();
        // Of two listeners the first one stays current.
        Assert.Same(ears, AudioListener.Current);
        ears.Transform.Position = new Vector3(10, 0, 0);
        var source = Source(Tone(5));
        source.SpatialBlend = 1;
        source.MinDistance = 1;
        source.MaxDistance = 11;
        source.Transform.Position = new Vector3(4, 0, 0);
        source.Play();
        Steps(1);
        // The distance is 6 in a range from 1 to 11, so (11 - 6) / 10 = 0.5 remains, all of it on
        // the left. At 40 the distance is 30, beyond the range, and the sound is silent.
        Assert.Equal((0.5f, -1f), (Audio.Voices[0].Volume, Audio.Voices[0].Pan));
        source.Transform.Position = new Vector3(40, 0, 0);
        Steps(1);
        Assert.Equal((0, 1f), (Audio.Voices[0].Volume, Audio.Voices[0].Pan));
    }

    [Fact]
    public void WidgetsSoundWhenTheyAreTouched()
    {
        var sound = new SceneObject("Button").Add<ClickSound>();
        sound.Clip = Tone(1);
        sound.Volume = 0.5f;
        sound.Pitch = 1.5f;
        Audio.EffectVolume = 0.5f;
        sound.OnPress(true);
        Assert.Empty(Audio.Voices);
        sound.OnClick();
        // The widget's volume is multiplied by that of all effects, 0.5 x 0.5, while the pitch
        // goes through unchanged.
        Assert.Equal((0.25f, 1.5f), (Audio.Voices[0].Volume, Audio.Voices[0].Pitch));
    }

    /// <summary>What a device would play: one block of frames after the other.</summary>
    static float[] Hear(Mixer mixer, int frames)
    {
        // Two samples a frame: even places are left, odd ones right.
        var heard = new float[frames * 2];
        mixer.Mix(heard);
        return heard;
    }

    [Fact]
    public void TheMixerAddsVoicesAndFollowsThem()
    {
        using var mixer = new Mixer { Volume = 1 };
        var left = new Voice(Tone(1)) { Pan = -1, Volume = 0.5f };
        var both = new Voice(Tone(0.5)) { Pitch = 2 };
        mixer.Add(left);
        mixer.Add(both);
        var heard = Hear(mixer, 1000);
        // The left voice gives 0.5 x 0.5 = 0.25 and the centred one its full 0.5 to either side:
        // 0.75 on the left, 0.5 on the right.
        Assert.Equal(0.75f, heard[0], 0.001f);
        Assert.Equal(0.5f, heard[1], 0.001f);

        // The second one has ended after a quarter of a second, at twice its speed.
        Hear(mixer, AudioClip.Rate / 4 - 1000 - 10);
        heard = Hear(mixer, 100);
        Assert.Equal(0.5f, heard[1], 0.001f);
        Assert.Equal(0, heard[^1]);

        // Twenty tones of 0.5 would add up to 10; the mix must stay within 1.
        for (var i = 0; i < 20; i++)
            mixer.Add(new Voice(Tone(0.001)));
        Assert.All(Hear(mixer, 100), sample => Assert.InRange(sample, 0, 1));

        left.Stop();
        heard = Hear(mixer, 1000);
        // A stopped voice fades out. Place 1000 is the left sample of frame 500, where about half
        // of 0.25 is left; at the end of the block nothing is.
        Assert.InRange(heard[1000], 0.1f, 0.15f);
        Assert.Equal(0, heard[^2], 0.001f);
    }

    [Fact]
    public void ALoopBeginsWithoutAClick()
    {
        using var mixer = new Mixer { Volume = 1 };
        mixer.Add(new Voice(Tone(1)) { Loops = true });
        // A looping voice rises from silence and reaches full level within 1000 frames, unlike the
        // other voices above, which start at full level.
        Assert.InRange(Hear(mixer, 1000)[0], 0, 0.01f);
        Assert.Equal(0.5f, Hear(mixer, 1000)[0], 0.001f);
    }

    [Fact]
    public void WithoutALoudspeakerNothingKeepsASoundAndItsScene()
    {
        var mixer = new Mixer();
        var before = AddWeakly(mixer);
        mixer.Dispose();
        // A mixer that is already disposed must not hold on to a voice added later either.
        var after = AddWeakly(mixer);
        GC.Collect();
        Assert.Equal((false, false), (before.IsAlive, after.IsAlive));
        // Keeps the mixer itself from being collected early, which would free its voices and prove
        // nothing.
        GC.KeepAlive(mixer);
    }

    // Never inlined, so that no variable of the test's keeps the voice alive.
    [MethodImpl(MethodImplOptions.NoInlining)]
    static WeakReference AddWeakly(Mixer mixer)
    {
        var voice = new Voice(Tone(0.1));
        mixer.Add(voice);
        return new WeakReference(voice);
    }

    [Fact]
    public void DamagedSoundsAreSilentAndSaidOnce()
    {
        ExpectError("The sound 'broken' is damaged");
        var clip = new AudioClip("OggS and nothing else"u8.ToArray()) { Name = "broken" };
        var source = Source(clip);
        source.Play();
        Steps(1);
        Assert.False(source.IsPlaying);
        Assert.Single(Errors, error => error.Contains("broken"));
    }
}
