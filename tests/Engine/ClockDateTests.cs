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
        Assert.Equal(3600, Clock.SetBack, 0.01);
        Clock.KeepUpWith(later.AddSeconds(0.05));
        Assert.Equal(0, Clock.SetBack);
        Assert.Equal(stepped, Clock.SinceStart);
    }
}
