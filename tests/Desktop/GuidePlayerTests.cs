using Kestrin.Engine;

namespace Kestrin.Desktop.Tests;

/// <summary>The beginning of what the benchmarks' command "missions" plays to the end.</summary>
public sealed class GuidePlayerTests
{
    [Fact]
    public void ANewcomerFinishesTwoChaptersOnTheFirstDay()
    {
        using var errors = new ErrorWatch();
        using var game = new GuideGame(BuiltContent.Files, errors, seed: 1);
        var finished = new List<string>();
        new GuidePlayer(game, finished.Add).Play(chapters: 2);
        Assert.Equal(2, finished.Count);
        Assert.Equal(game.Begun.Date, Clock.UtcNow.Date);
    }
}
