/*
 * Checks the video player against a small film that the constructor writes to a temporary file and
 * CleanUp deletes. Tests load that file, step the world and compare the player's state, the list
 * of events or the pixels shown. Load only begins the work: ready and error are reported in the
 * following step, so handlers set after Load still hear them. The film lasts 0.4 seconds, or 24
 * steps at 60 a second.
 */
namespace Kestrin.Engine.Tests;

public sealed class VideoTests : WorldTest
{
    readonly string path = Path.GetTempFileName();
    readonly List<string> said = [];
    readonly VideoPlayer player;

    public VideoTests()
    {
        // Four pictures, each brighter than the last, at ten a second.
        var pictures = Enumerable
            .Range(1, 4)
            .Select(i => new Picture(16, 8, Enumerable.Repeat((byte)(i * 60), 16 * 8 * 4).ToArray()).ToJpg())
            .ToArray();
        using (var file = File.Create(path))
            VideoFile.Write(file, 16, 8, 10, pictures);
        player = new SceneObject("Film").Add<VideoPlayer>();
        player.Object.Add<TextureWidget>();
    }

    /// <summary>
    /// Events are written down as text in the order they come, so one comparison checks their kind,
    /// number and order.
    /// </summary>
    void Listen()
    {
        player.Ready.Set(() => said.Add("ready"));
        player.Ended.Set(() => said.Add("end"));
        player.Failed = (code, extra) => said.Add($"error {code} {extra}");
    }

    protected override void CleanUp()
    {
        File.Delete(path);
    }

    [Fact]
    public void AFilmIsReadyInTheNextFrameAndEndsAfterItsLength()
    {
        player.Load(path);
        player.Play();
        Listen();
        Assert.Equal(VideoState.NOT_READY, player.State);
        Steps(1);
        Assert.Equal(["ready"], said);
        Assert.True(player.IsPlaying);
        // The first step made the film ready, so these 23 bring the count to 24 and it still
        // plays; one more ends it.
        Steps(23);
        Assert.True(player.IsPlaying);
        Steps(1);
        Assert.Equal(["ready", "end"], said);
        Assert.Equal(VideoState.END, player.State);
        player.Play();
        player.Stop();
        Assert.Equal((VideoState.STOPPED, 0), (player.State, player.Time));
        player.Unload();
        // Without a loaded film, Play has no effect on the state, even after a step.
        player.Play();
        Steps(1);
        Assert.Equal(VideoState.NOT_READY, player.State);
    }

    [Fact]
    public void ItShowsItsPicturesInTime()
    {
        var device = new NoGraphics { Draws = true };
        Graphics.Device = device;
        try
        {
            player.Load(path);
            player.Play();
            Steps(10);
            var shown = player.Get<TextureWidget>()!.Picture!;
            Assert.Equal((16, 8), (shown.Width, shown.Height));
            // One step to get ready and nine of playing are 0.15 seconds, which is the second
            // picture with its value of 120. After 12 more it is 0.35 seconds, the fourth picture
            // with 240. The ranges leave room for JPEG loss.
            Assert.InRange(shown.Pixels![0], 115, 125);
            Steps(12);
            Assert.InRange(shown.Pixels![0], 235, 245);
            player.Unload();
            Assert.Null(player.Get<TextureWidget>()!.Picture);
        }
        finally
        {
            // The device is static, so it would otherwise stay in place for later tests.
            Graphics.Device = new NoGraphics();
        }
    }

    /// <summary>
    /// A deleted file gives code 1. Text that is no film, and the real film cut short by its last
    /// ten bytes, both give code 2.
    /// </summary>
    [Theory]
    [InlineData("", 1)]
    [InlineData("KSTV and then nothing", 2)]
    [InlineData(null, 2)]
    public void EveryLoadEndsInAnEvent(string? content, int code)
    {
        if (content == "")
            File.Delete(path);
        else if (content != null)
            File.WriteAllText(path, content);
        else
            File.WriteAllBytes(path, File.ReadAllBytes(path)[..^10]);
        player.Load(path);
        Listen();
        Steps(1);
        Assert.Equal([$"error {code} 0"], said);
        Assert.Equal(VideoState.ERROR, player.State);
    }
}
