namespace Kestrin.Engine.Tests;

public sealed class ClockDateTests : WorldTest
{
    [Fact]
    public void TheDateMakesUpForLostStepsAndNeverGoesBack()
    {
        Steps(3);
        var stepped = Clock.SinceStart;
        var later = Clock.UtcNow.AddSeconds(90);
        Clock.KeepUpWith(later);
        Clock.KeepUpWith(later.AddHours(-1));
        Assert.Equal(later, Clock.UtcNow);
        Assert.Equal(stepped, Clock.SinceStart);
    }
}
