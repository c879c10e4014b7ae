/*
 * Plays a boss stage to its end with a recorder in place of the sound device, and judges what was
 * heard. After each step of the world the recorder mixes one sixtieth of a second; whenever a
 * second is full, it notes the level and whether it was overloaded. The test then asks for certain
 * sounds, a fair median level and few overloaded seconds.
 */
using Kestrin.Client.Battle;
using Kestrin.Engine;

namespace Kestrin.Desktop.Tests;

/// <summary>Listens to a whole stage through the real mixer.</summary>
public class BattleSoundTests : ScreenTest
{
    sealed class Recorder : ISoundDevice
    {
        readonly Mixer mixer = new();
        readonly float[] second = new float[AudioClip.Rate * AudioClip.Channels];
        int recorded;

        public HashSet<string> Heard { get; } = [];

        /// <summary>The mean level of each second, in decibels below full scale.</summary>
        public List<double> Levels { get; } = [];

        /// <summary>Seconds in which more than a hundredth of the samples had to be compressed.</summary>
        public int Overloaded { get; private set; }

        public void Play(Voice voice)
        {
            // Of a sound with several takes, chance chooses one.
            Heard.Add(voice.Clip.Name.TrimEnd("-0123456789".ToCharArray()));
            mixer.Add(voice);
        }

        public void RecordFrame()
        {
            // Sixty frames fill the buffer and bring the position back to 0, which marks a full
            // second. The length must therefore be divisible by 60, or a later slice would reach
            // past the end and throw.
            var frame = second.Length / 60;
            mixer.Mix(second.AsSpan(recorded, frame));
            recorded = (recorded + frame) % second.Length;
            if (recorded > 0)
                return;
            // The mean of the squares is a power, hence the factor 10: a mean of 0.01 gives -20. A
            // silent second gives negative infinity, which still sorts as the quietest.
            Levels.Add(10 * Math.Log10(second.Average(sample => sample * sample)));
            if (second.Count(sample => MathF.Abs(sample) > 0.8f) > second.Length / 100)
                Overloaded++;
        }

        public void Dispose() => mixer.Dispose();
    }

    [Fact]
    public void ABossStageIsNeitherSilentNorOverloaded()
    {
        Open("Preparing", progress: 40011);
        using var recorder = new Recorder();
        var before = Audio.Device;
        Audio.Device = recorder;
        var run = new StageRun(20091, playsAlone: true);
        run.Enter();
        // The limit of 400 seconds ends a run that gets stuck; it then fails as not won.
        for (var end = Clock.RealTime + 400; !run.IsOver && Clock.RealTime < end; run.Watch())
        {
            World.Step();
            recorder.RecordFrame();
        }
        Audio.Device = before;
        Assert.True(run.IsWon);
        string[] moments =
        [
            "myers",
            "boss_enters",
            "swing_staff",
            "hit_staff",
            "weak_point",
            "skill_launch",
            "chain_skill_start",
            "shout_middle",
            "hero_2011_summoned",
            "boss_sneezes",
            "clear",
        ];
        // Names were stored without trailing digits and dashes, so "hit_staff-2" counts as
        // "hit_staff", while the number inside "hero_2011_summoned" stays.
        Assert.Empty(moments.Except(recorder.Heard));
        Assert.NotEmpty(Resources.Load<AudioClip>("sound/fx/hit_staff")!.Takes);
        Assert.InRange(recorder.Levels.Order().ElementAt(recorder.Levels.Count / 2), -26, -14);
        // Whole division: 100 seconds allow two overloaded ones, and fewer than 40 allow none.
        Assert.InRange(recorder.Overloaded, 0, recorder.Levels.Count / 40);
    }
}
