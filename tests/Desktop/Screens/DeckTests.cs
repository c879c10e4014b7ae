using Kestrin.Client;
using Kestrin.Engine;
using Kestrin.Server;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Desktop.Tests;

public sealed class DeckTests : ScreenTest
{
    const string PassNews = """
        wait weekWindow 60
        key escape
        wait monthWindow
        key escape
        sleep 1

        """;

    [Fact]
    public void ADeckAtRestMakesNoGarbage()
    {
        Open("Lobby");
        Play(PassNews);
        // News are looked for once a second; between that a deck at rest makes no garbage.
        var littering = 0;
        for (var i = 0; i < 300; i++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            World.Step();
            if (GC.GetAllocatedBytesForCurrentThread() > before)
                littering++;
        }
        Assert.InRange(littering, 0, 15);
    }

    [Fact]
    public void AGuideMissionPaysOnceAndGivesWayToTheNext()
    {
        Open("Lobby", call => call.Goals.Did(Goal.ClearStage, 10011));
        var rubies = Player.playerWallet.GetUserReource(EWalletType.Cash);
        Play(
            PassNews
                + """
                sleep 4
                expect Clear Fern Gate
                expect 1/1
                click guideMissionBtn
                wait storyConfirm
                expect Tock
                click storyConfirm
                sleep 1
                expect not Clear Fern Gate
                """
        );
        Assert.Equal(rubies + 10, Player.playerWallet.GetUserReource(EWalletType.Cash));
        OnServer(call => Assert.Equal(rubies + 10, call.Info.Ruby + call.Info.FreeRuby));
    }

    /// <summary>The top bar goes with its messages, and nobody can close them any more.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ARewardsMessageHoldsNothingBackOnceTheLobbyIsLeft(bool isOpen)
    {
        Open("Lobby", call => call.Goals.Did(Goal.ClearStage, 10011));
        Play(PassNews + "sleep 4");
        var rubies = Player.playerWallet.GetUserReource(EWalletType.Cash);
        World.Find("guideMissionBtn")!.Get<Button>()!.Click();
        if (isOpen)
            Play("wait storyConfirm");
        Assert.Equal(isOpen, Player.achieveManager.isDisableNotice);
        UIBaseCtrl.DestroyDontDestroyObject();
        Until(() => Player.playerWallet.GetUserReource(EWalletType.Cash) == rubies + 10);
        Play("sleep 0.2");
        Assert.False(Player.achieveManager.isDisableNotice);
    }
}
