/*
 * Tests the lobby: what it allocates at rest, how its heroes follow the team, and how a guide
 * mission's reward is paid. The tests run PassNews once the lobby is open, because the news
 * windows come up first and have to be closed. The mission tests complete the goal on the account
 * before the lobby opens, then compare the rubies before and after the claim.
 */
using Kestrin.Client;
using Kestrin.Client.Battle;
using Kestrin.Engine;
using Kestrin.Server;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Desktop.Tests;

public sealed class DeckTests : ScreenTest
{
    /// <summary>
    /// Closes the weekly and then the monthly news with escape. The blank last line leaves a line
    /// break at the end, so another script can be appended directly.
    /// </summary>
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
            // Counts steps that allocate, not bytes: up to 15 of the 300 may do so.
            if (GC.GetAllocatedBytesForCurrentThread() > before)
                littering++;
        }
        Assert.InRange(littering, 0, 15);
    }

    /// <summary>Whoever changes the team or a hero's looks need not tell the lobby.</summary>
    [Fact]
    public void TheDeckShowsTheTeamAsItIsNow()
    {
        Open("Lobby");
        Play(PassNews);
        var lobby = World.Find<Client.Lobby.MainCtrl>()!;
        var team = Player.netPlayerData.CurrStageTeamData;
        int[] heroes = [.. lobby.HeroSpawnUnitList.OfType<ALobbyPawn>().Select(pawn => pawn.UnitTableID)];
        Assert.True(Player.isLoadedLobbyUnit);

        (team[ETeamSlotType.TeamSlot_Leader], team[ETeamSlotType.TeamSlot_Secondary_1]) = (
            team[ETeamSlotType.TeamSlot_Secondary_1],
            team[ETeamSlotType.TeamSlot_Leader]
        );
        // Swapping two places in the team is enough to mark the loaded heroes as outdated; hiding
        // and showing the lobby then loads them in the new order.
        Assert.False(Player.isLoadedLobbyUnit);
        lobby.Hide();
        lobby.Active();
        Until(() => Player.isLoadedLobbyUnit);
        Assert.Equal(
            [heroes[1], heroes[0]],
            lobby.HeroSpawnUnitList.OfType<ALobbyPawn>().Take(2).Select(pawn => pawn.UnitTableID)
        );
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
        // The account keeps rubies in two amounts, and the wallet shows their sum.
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
        // Clicked directly, so that with isOpen false the lobby is torn down before the message
        // has opened.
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
