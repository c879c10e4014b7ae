/*
 * Plays sounds through UGameStatices and music through ABGMModuleComponent, moves the world on by
 * steps, then looks at which audio sources are left or how loud the music is. The constructor
 * resets the client data and halves the effect volume before each test; clock scale, language and
 * configuration are set by the tests that need them.
 */
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.USoundDefine;

namespace Kestrin.Client.Tests;

public class SoundTests : WorldTest
{
    /// <summary>Half a second.</summary>
    readonly AudioClip clip = new(new short[AudioClip.Rate * AudioClip.Channels / 2]) { Name = "Ping" };

    public SoundTests()
    {
        UClientGameDataUtil.ResetClientData();
        UClientGameDataUtil.clientData.effectVolume = 0.5f;
    }

    [Theory]
    [InlineData(1)]
    [InlineData(3)]
    [InlineData(0)]
    public void A_sound_goes_when_it_has_ended_however_fast_the_game_runs(double speed)
    {
        Clock.Scale = speed;
        UGameStatices.Play2DSound(clip);
        var source = World.Find("Sound Clip Ping")!.Get<AudioSource>()!;
        Assert.Equal((0.5f, 0f), (source.Volume, source.SpatialBlend));
        // The clip lasts half a second, so its source must live after 20 steps and be gone after
        // 40, at triple speed and with the clock at 0 alike.
        for (var i = 0; i < 20; i++)
            World.Step();
        Assert.True(source.Lives());
        for (var i = 0; i < 20; i++)
            World.Step();
        Assert.False(source.Lives());
    }

    [Fact]
    public void A_sound_that_repeats_is_ended_by_its_id()
    {
        foreach (var _ in (int[])[1, 2])
            UGameStatices.PlayAudioClip(clip, Vector3.Zero, 1, $"SoundFx{(ESoundID)203}", isLoop: true);
        // Two sources loop under the same id; one stop ends one of them and leaves the other.
        UGameStatices.Stop2dSound((ESoundID)203);
        World.Step();
        Assert.Single(World.FindAll<AudioSource>());
    }

    [Fact]
    public void Voices_need_a_language_and_a_configuration_that_has_them()
    {
        SettingConfigScript.KestrinConfig = null;
        UClientGameDataUtil.clientData.gameVoice = Language.Japanese;
        Assert.False(UGameStatices.IsPlayVoice());
        SettingConfigScript.KestrinConfig = new FKestrinConfig { settings = [new FSetting { enableLanguage = true }] };
        Assert.True(UGameStatices.IsPlayVoice());
        SettingConfigScript.KestrinConfig = null;
    }

    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 0.25f)]
    public void Ducked_music_waits_for_a_paused_game_and_a_fade_does_not(bool isDucked, float volume)
    {
        var holder = new SceneObject("Music");
        holder.Add<AudioSource>();
        var music = holder.Add<ABGMModuleComponent>();
        Clock.Scale = 0;
        Steps(1);
        if (isDucked)
            music.OnBgmVolumeUpdate(0.25f, 0.1f);
        else
            music.FadeVolume(0.25f, 0.1f);
        Steps(20);
        // The scale goes back without a further step, so the volume read next is what the paused
        // steps left: 1 when ducked, 0.25 after a fade.
        Clock.Scale = 1;
        Assert.Equal(volume, music.CurrentVolume);
    }
}
