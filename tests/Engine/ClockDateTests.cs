/*
 * Feeds Clock.KeepUpWith later and earlier dates and checks how UtcNow and TimesSet respond while
 * SinceStart stays put.
 */
namespace Kestrin.Engine.Tests;

public sealed class ClockDateTests : WorldTest
{
    [Fact]
    public void TheDateMakesUpForLostStepsAndNeverGoesBack()
    {
        Steps(3);
        var stepped = Clock.SinceStart;
        var later = Clock.UtcNow.AddSeconds(5);
        Clock.KeepUpWith(later);
        Assert.Equal(0, Clock.TimesSet);
        // The date an hour back comes twice, yet TimesSet grows just from 0 to 1 and UtcNow holds
        // at later.
        Clock.KeepUpWith(later.AddHours(-1));
        Clock.KeepUpWith(later.AddHours(-1));
        Assert.Equal((later, 1), (Clock.UtcNow, Clock.TimesSet));
        Clock.KeepUpWith(later.AddSeconds(0.05));
        Assert.Equal(2, Clock.TimesSet);
        Clock.KeepUpWith(later.AddSeconds(90));
        Assert.Equal((later.AddSeconds(90), 3), (Clock.UtcNow, Clock.TimesSet));
        Assert.Equal(stepped, Clock.SinceStart);
    }
}
