/*
 * Builds short films from a tiny content folder and looks at the resulting video files. The
 * constructor writes one line of text in two languages and one piece of music, Film or the test
 * itself adds the film that uses them, and RedPicture supplies the picture its shots show. Build
 * then runs all three builders together, while the test of mistakes runs the film builder's check
 * alone.
 */
using Kestrin.Engine;
using Kestrin.Studio.Films;
using Kestrin.Studio.Sound;

namespace Kestrin.Studio.Tests.Films;

public sealed class FilmTests : IDisposable
{
    private readonly ContentFixture content = new();

    public FilmTests()
    {
        // The line has a different text in each language, which is what makes the English and the
        // Korean film differ.
        content.Write(
            "texts/cutscene_string.csv",
            "id;English;Korean;voices;scene\nint;text;text;list;text\n1;Once;옛날;0;Start\n"
        );
        content.Write("sound/effects.txt", "group menu -24\nhum menu\n  horn D4 hold=900\n");
    }

    public void Dispose() => content.Dispose();

    /// <summary>Stands for the pictures that other steps build.</summary>
    private sealed class RedPicture : IBuilder
    {
        /// <summary>
        /// Two by two pixels of four bytes each, red and opaque, so that a film's colour is known
        /// wherever no text covers it.
        /// </summary>
        public string Kind => "red";
        public IReadOnlyList<string> Sources => [];

        public IEnumerable<BuildStep> Steps(ContentFolder content) =>
            [
                new(
                    "red.png",
                    [],
                    ["red.png"],
                    folders =>
                        File.WriteAllBytes(
                            folders.Out("red.png"),
                            new Picture(2, 2, [.. Enumerable.Repeat<byte[]>([255, 0, 0, 255], 4).SelectMany(p => p)]).ToPng()
                        )
                ),
            ];
    }

    /// <summary>
    /// At 10 pictures a second a shot of 2 seconds gives the 20 pictures that the first test
    /// counts.
    /// </summary>
    private void Film(string shot) =>
        content.Write("films/a.xml", $"""<film file="a" size="64 36" rate="10" music="sound/fx/hum">{shot}</film>""");

    [Fact]
    public void EachLanguageHasItsFilmWithPicturesAndSound()
    {
        Film("""<shot picture="red.png" seconds="2" from="0 0 1" to="0.5 0.5 0.5" line="1" />""");
        Assert.Empty(content.Build(new RedPicture(), new SoundBuilder(), new FilmBuilder()).Mistakes);
        var english = new VideoFile(File.ReadAllBytes(content.Out("a_english.mp4")));
        var korean = new VideoFile(File.ReadAllBytes(content.Out("a_korean.mp4")));
        Assert.Equal((64, 36, 20), (english.Width, english.Height, english.Count));
        Assert.InRange(english.Sound!.Length, 0.5, 2);
        // Picture 10 of 20 is in the middle of the shot, where the line is on view, so equal bytes
        // would mean that both films show the same language.
        Assert.False(english.Picture(10).SequenceEqual(korean.Picture(10)));
        var middle = Picture.Decode(english.Picture(10))!.Pixels!;
        // These are red and green of the first pixel; the bounds leave room for what encoding does
        // to pure 255 and 0.
        Assert.True(middle[0] > 240 && middle[1] < 20);
    }

    [Fact]
    public void FilmsAreHandedOutAsTheyAre()
    {
        content.Write(
            "films/a.xml",
            """<film file="streaming_movie/a" size="8 4" rate="2" music="sound/fx/hum"><shot picture="red.png" seconds="1" from="0 0 1" to="0 0 1" line="1" /></film>"""
        );
        content.Write("config/kestrinconfig.xml", "<config />");
        Assert.Empty(content.Build(new RedPicture(), new SoundBuilder(), new FilmBuilder()).Mistakes);
        ContentPipeline.Pack(content.Content.Root, content.Out(""), content.Out("patch"));
        Assert.True(File.Exists(content.Out("patch/streaming_movie/a_korean.mp4")));
        // No bundle claims the film, which fits its lying in the patch folder under its own name.
        Assert.Null(Kestrin.Studio.Bundles.BundlePlan.BundleOf("streaming_movie/a_korean.mp4"));
    }

    [Theory]
    [InlineData(
        """<shot picture="red.png" seconds="2" from="0 0 1" to="0.5 0.5 0.8" line="1" />""",
        "films/a.xml:1: 'to' leaves the picture"
    )]
    [InlineData("""<shot picture="red.png" seconds="2" from="0 0 1" to="0 0 1" line="7" />""", "films/a.xml: there is no line 7")]
    public void MistakesAreNamedWithTheirPlace(string shot, string mistake)
    {
        Film(shot);
        // The whole list is compared, so a second mistake fails too. Nothing builds red.png here,
        // and the film builder's check doesn't complain of that.
        Assert.Equal([mistake], content.Check(new FilmBuilder()));
    }
}
