/*
 * Exercises both halves of the compose screen: the exchange of several heroes for one, and the
 * scouts who fill a gauge that is then spent on a newcomer. OpenWith puts gold, gauge points and
 * heroes on the server and waits for the screen; the numbers of those heroes are kept in "given"
 * so that a test can follow each one. The tests mix clicks with direct calls to the panels, and
 * two of them restart to read the outcome afresh from the server.
 */
using Kestrin.Client;
using Kestrin.Client.Compose;
using Kestrin.Client.HowToGet;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Desktop.Tests;

public sealed class ComposeTests : ScreenTest
{
    const int GradeThree = 231,
        GradeFour = 441;

    readonly List<long> given = [];

    static int Gold => Player.playerWallet.GetUserReource(EWalletType.Gold);
    static int Points => Player.playerWallet.GetUserReource(EWalletType.PioneerPoint);
    static int Heroes => Player.netPlayerData.unitDatas.Count;

    void OpenWith(int points, params int[] heroes)
    {
        Open(
            "Compose",
            call =>
            {
                call.Info.Gold = 30_000;
                call.Info.ComposeGauge = (short)points;
                // AddRange keeps the order of the kinds passed in, so given[0] is the first hero
                // asked for.
                given.AddRange(heroes.Select(id => call.Gifts.AddHero(id)._nUnitNo));
            }
        );
        Play("wait pioneerBtn\nsleep 0.6");
    }

    /// <summary>
    /// Also proves that the screen is usable again: the back key must lead from it to the lobby.
    /// </summary>
    void WelcomeTheNewcomerAndLeave() =>
        Play("wait confirmBtn\nsleep 1\nclick confirmBtn\nwait pioneerBtn\nsleep 1\nkey escape\nwait buddyBtn");

    [Fact]
    public void ThreeHeroesAreSwappedForOneAtHalfThePrice()
    {
        OpenWith(0, GradeFour, GradeFour, GradeFour, GradeFour);
        var before = Heroes;
        Play("click changeBtn\nclick grade4Toggle\nclick mixBtn\nexpect Choose two heroes at least");
        var panel = World.Find<ChangeCtrl>()!;
        // Two heroes cost 40,000 and the purse holds 30,000, so the press on the mix button opens
        // a popup instead of making the swap.
        given[..2].ForEach(panel.materials.Toggle);
        Play("sleep 1\nexpect 40,000\ncheck texts\nclick mixBtn\nsleep 0.5");
        Assert.IsType<GetOperatorPopupCtrl>(UIBaseCtrl.GetActivePopup());
        Play("key escape");
        // The third hero takes the last place and the fourth is turned away. With three the price
        // halves to 20,000, which leaves 10,000 of the 30,000.
        given[2..].ForEach(panel.materials.Toggle);
        Play("expect All places are taken\nclick mixBtn\nsleep 0.5\nkey escape");
        // The back key came half a second after the press and must not leave the exchange while
        // the swap is under way.
        Assert.Equal(MainCtrl.MODE.Change, panel.mainCtrl.mode);
        WelcomeTheNewcomerAndLeave();

        Restart("Compose");
        Assert.Equal(10_000, Gold);
        // Three heroes go and one comes.
        Assert.Equal(before - 2, Heroes);
        Assert.Equal([given[3]], given.Where(Player.netPlayerData.unitDatas.ContainsKey));
    }

    [Fact]
    public void ARefusedSwapCanBeTriedAgainAfterItsMessageIsRead()
    {
        OpenWith(0, GradeFour, GradeFour, GradeFour);
        Play("click changeBtn\nclick grade4Toggle");
        var panel = World.Find<ChangeCtrl>()!;
        given.ForEach(panel.materials.Toggle);
        // The purse is emptied on the server after the heroes are chosen, so that the swap is
        // refused there.
        OnServer(call => call.Info.Gold = 0);
        Play("click mixBtn\nwait confirmButton\nsleep 0.5\npress 30,24\nrelease\nsleep 0.5");
        // The message lies over the back button.
        Assert.Equal(MainCtrl.MODE.Change, panel.mainCtrl.mode);
        OnServer(call => call.Info.Gold = 30_000);
        // The mix button is pressed without choosing again, so the three heroes must still be in
        // their places.
        Play("click OK\nclick mixBtn");
        WelcomeTheNewcomerAndLeave();
    }

    [Fact]
    public void ScoutsFillTheGaugeAndNoMoreAreTakenThanItNeeds()
    {
        // A full gauge has 1,000 points, so 100 are missing. Two of the three scouts cover them,
        // and the automatic choice must leave the third.
        OpenWith(900, GradeThree, GradeThree, GradeThree);
        var before = Heroes;
        Play(
            """
            click pioneerBtn
            click hatchBtn
            expect Recruiting opens a little further up
            click registBtn
            expect Choose at least one scout
            click allRegisterBtn
            click chooseBtn
            expect Choose a realm or a grade first
            click gradeToggle3
            click chooseBtn
            expect 100.00%
            check texts
            """
        );
        var scouts = World.Find<PioneerCtrl>()!.RegistUnitNos;
        Assert.Equal(2, scouts.Count);
        Play("click registBtn\nclick confirmButton\nsleep 3");
        Assert.DoesNotContain(scouts, Player.netPlayerData.unitDatas.ContainsKey);
        Assert.Equal(1000, Points);
        // The first request for the newcomer fails on the line. The gold and the heroes counted
        // after the restart show that the retry neither paid nor recruited twice.
        LoseRequest(() => Play("click hatchBtn"));
        Play("click Try again");
        WelcomeTheNewcomerAndLeave();

        Restart("Compose");
        Assert.Equal(0, Points);
        Assert.Equal(29_200, Gold);
        // Two scouts went and one newcomer came; 800 gold was spent on the whole.
        Assert.Equal(before - 1, Heroes);
    }

    [Fact]
    public void ALockAndAHighGradeAreAskedAboutAndTheBackKeyLeavesStepByStep()
    {
        OpenWith(0, GradeFour);
        Play("click pioneerBtn");
        var panel = World.Find<PioneerCtrl>()!;
        panel.OnClickScrollUnit(Player.netPlayerData.CurrStageTeamData[0]);
        Play("expect This hero is in a team");
        UGameProtocol.instance.Req_UnitLockReq(() => { }, null, given[0], true);
        // The lock must have reached the client's data, or the next click would simply choose the
        // hero.
        Until(() => Player.netPlayerData.FindUnitData(given[0])!.isLockUnit);
        panel.OnClickScrollUnit(given[0]);
        Play("click Unlock\nsleep 0.5");
        panel.OnClickScrollUnit(given[0]);
        // Unlocking does not choose the hero, and the click after it only raises the question
        // about the high grade. The hero counts once that is confirmed, with 15.00% on the gauge.
        Assert.Empty(panel.RegistUnitNos);
        Play("click confirmButton\nexpect 15.00%\nkey escape\nexpect Crew exchange\nclick pioneerBtn\nexpect 0.00%");
        // Leaving the scouts' page drops the choice, so it opens again at 0.00%.
        Assert.Empty(panel.RegistUnitNos);
        Play("key escape\nsleep 0.1\nkey escape\nwait buddyBtn");
    }
}
