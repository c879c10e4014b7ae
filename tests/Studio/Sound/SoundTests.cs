/*
 * Checks the sound builder by writing a small effects text into a content fixture, building or
 * checking it, and comparing the mistakes, the counts or the decoded audio with what is expected.
 * The encoder is also tested alone, by a round trip through memory. xUnit makes a new instance for
 * each test case, so each has its own fixture, which Dispose releases.
 */
using Kestrin.Studio.Sound;
using NVorbis;

namespace Kestrin.Studio.Tests.Sound;

public sealed class SoundTests : IDisposable
{
    private readonly ContentFixture content = new();

    public void Dispose() => content.Dispose();

    private void Effects(string text) => content.Write("sound/effects.txt", "group menu -24\ngroup reward -18\n" + text);

    [Fact]
    public void EachTakeIsAFileThatCanBeHeard()
    {
        Effects("coins menu takes=2\n  coin D6 A5 gap=48\n");
        Assert.Empty(content.Build(new SoundBuilder()).Mistakes);
        foreach (string name in (string[])["coins", "coins-2"])
        {
            using var ogg = new VorbisReader(content.Out($"sound/fx/{name}.ogg"));
            var samples = new float[ogg.TotalSamples * ogg.Channels];
            Assert.Equal(samples.Length, ogg.ReadSamples(samples, 0, samples.Length));
            Assert.InRange(ogg.TotalTime.TotalSeconds, 0.1, 3);
            Assert.InRange(samples.Max(), 0.02f, 0.9f);
        }
    }

    /// <summary>Without its first hundredths of a second each sound begins with a click, and music stumbles where it starts over.</summary>
    [Fact]
    public void TheFileHoldsTheSoundFromItsFirstSampleToItsLast()
    {
        var clip = new Clip(10000);
        for (int i = 0; i < clip.Length; i++)
            clip.Left[i] = clip.Right[i] = (float)(0.5 * Math.Sin(i / 100.0) * (1 - i / 10000.0));
        using var file = new MemoryStream();
        Ogg.Write(clip, file);
        file.Position = 0;
        using var ogg = new VorbisReader(file);
        // There is room for one frame more than the clip has, so a file that came out too long
        // would read as more than 20000 values and fail, just as one too short would.
        var read = new float[(clip.Length + 1) * 2];
        Assert.Equal(clip.Length * 2, ogg.ReadSamples(read));
        Assert.InRange(clip.Left.Index().Max(sample => Math.Abs(sample.Item - read[sample.Index * 2])), 0, 0.03);
    }

    [Fact]
    public void AChangeRendersOnlyItsOwnSound()
    {
        Effects("press menu\n  knock A4\ntap menu\n  knock D4\n");
        content.Build(new SoundBuilder());
        // The added line moves both sounds down, yet press must count as kept: only tap has
        // changed, from D4 to D5.
        Effects("# a line more\npress menu\n  knock A4\ntap menu\n  knock D5\n");
        BuildResult second = content.Build(new SoundBuilder());
        Assert.Equal((1, 1), (second.Built, second.Kept));
    }

    [Theory]
    [InlineData("press menu\n  kazoo A4\n", "sound/effects.txt:4: nobody in the band plays 'kazoo'")]
    [InlineData("press menu lvl=3\n  knock A4\n", "sound/effects.txt:3: nothing here is called 'lvl'")]
    [InlineData("gift reward\n  horn D4 F4 gap=90\n", "sound/effects.txt: gift: F4 isn't in D major")]
    [InlineData("press menu\n  knock A4\n", "tables/CSVTable/resource_sound_fx.csv:4: nobody has written sound/fx/tap")]
    public void MistakesAreNamedWithTheirPlace(string effects, string mistake)
    {
        Effects(effects);
        content.Write(
            "tables/CSVTable/resource_sound_fx.csv",
            "id;regionKey;bgm_file;volume\nint;text;text;float\n1;default;sound/fx/press;1\n2;default;sound/fx/tap;1\n"
        );
        Assert.Contains(mistake, content.Check(new SoundBuilder()));
    }
}
