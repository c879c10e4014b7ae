using Kestrin.Engine;

namespace Kestrin.Engine.Tests;

public class PictureLevelsTests : WorldTest
{
    /// <summary>Four columns and three rows; red counts from 0 in steps of 10, the rest is the same everywhere.</summary>
    static readonly Picture steps = new(
        4,
        3,
        [.. Enumerable.Range(0, 12).SelectMany(i => (byte[])[(byte)(i * 10), 255, 7, 128])]
    );

    [Fact]
    public void EachLevelIsTheMeanOfTheOneBefore()
    {
        using var levels = PictureLevels.Of(steps.Pixels, 4, 3);
        Assert.Equal((4, 3, 3), (levels.Width, levels.Height, levels.Count));
        // The third row of an odd height is left out: half of 3 is 1.
        Assert.Equal([25, 255, 7, 128, 45, 255, 7, 128, 35, 255, 7, 128], levels.Pixels[(4 * 3 * 4)..].ToArray());
    }

    [Fact]
    public void ADeviceGetsABackgroundNoLargerThanItIsShown()
    {
        var picture = Picture.Keep(new Picture(2000, 1000, new byte[2000 * 1000 * 4]).ToPng())!;
        picture.Prepare(density: 2);
        using (var half = picture.TakeLevels()!)
            Assert.Equal((1000, 500, 1), (half.Width, half.Height, half.Count));
        // Another widget shows it larger; then the first one comes again.
        picture.Prepare(density: 1.5f);
        picture.Prepare(density: 2);
        using var whole = picture.TakeLevels()!;
        Assert.Equal((2000, 1000), (whole.Width, whole.Height));
    }

    [Fact]
    public void AFetchedPictureNeedsOnlyItsFileToBeDrawnAgain()
    {
        var picture = Picture.Decode(steps.ToPng())!;
        picture.ForgetPixels();
        Assert.True(picture.IsFile);
        using var levels = picture.TakeLevels()!;
        Assert.Equal(steps.Pixels, levels.Pixels[..(4 * 3 * 4)].ToArray());
    }
}
