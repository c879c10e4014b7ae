using Kestrin.Client;
using Kestrin.Engine;

namespace Kestrin.Desktop.Tests;

/// <summary>Short runs of the random player, which has a watch of its own on the log. The benchmarks' command "random" makes long ones.</summary>
public sealed class RandomPlayerTests
{
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(3)]
    public void NothingGoesWrong(int seed)
    {
        using var player = new RandomPlayer(seed, BuiltContent.Files);
        player.Play(seconds: 70);
        Assert.True(player.Findings.Count == 0, string.Join('\n', player.Findings));
        Assert.Contains("Lobby", player.ReachedScenes);
    }

    [Fact]
    public void ErrorsAndAWrongAccountAreFound()
    {
        using var player = new RandomPlayer(seed: 1, BuiltContent.Files)
        {
            Trace = _ =>
            {
                Log.ErrorOnce("planted");
                ULocalPlayer.Instance.netPlayerData.unitInvenMaxCount = -1;
            },
        };
        player.Play(seconds: 40);
        Assert.Contains(player.Findings, finding => finding.Fault.Contains("planted"));
        Assert.Contains(player.Findings, finding => finding.Fault.Contains("room for heroes"));
    }
}
