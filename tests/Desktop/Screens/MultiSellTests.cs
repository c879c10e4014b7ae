/*
 * Sells heroes in bulk and checks the rules of choosing, the confirmations and the result on
 * client and server. Visit prepares the heroes and opens the sale, Picker and the scripts choose
 * among them, and the tests compare gold, heroes and registration. The registration is kept when
 * the scene is left, so the second test can change the heroes in between and come back.
 */
using Kestrin.Client;
using Kestrin.Client.UnitMultiSell;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Desktop.Tests;

public sealed class MultiSellTests : GrowthScreenTest
{
    [Fact]
    public void TwentyFreeHeroesOfTheChosenGradeAreSoldOnce()
    {
        List<long> sellable = [];
        Visit(
            SceneName.HeroSell,
            call =>
            {
                Add(call, Apprentice, 1, grade: 2);
                call.Gifts.AddHero(Stranger, 2)._bLock = true;
                // Two more than the 20 that fit in one sale. The Apprentice and the locked hero
                // share the grade but must not be chosen.
                sellable = Add(call, Stranger, 22, grade: 2);
                return call.Gifts.AddHero(Stranger, 1);
            }
        );
        Play("click sellBtn");
        Expect(TextKey.ResistSellUnit);
        Picker.Toggle(Target);
        Play("click registerBtn\ncheck texts\nclick chooseBtn");
        Expect(TextKey.Select_At_Least_One);
        Play("click gradeToggle6\nclick chooseBtn");
        Expect(TextKey.Register_NoUnitToTheCondition);
        Play("click gradeToggle2\nclick chooseBtn");
        var chosen = Picker.Chosen;
        // Target, toggled before, has given way to the choice by grade, so toggling it again
        // exceeds the limit.
        Assert.Equal(20, chosen.Intersect(sellable).Count());
        Picker.Toggle(Target);
        Expect(TextKey.UnitSellMaxNoti);

        var count = Player.netPlayerData.unitDatas.Count;
        // The same spot is pressed twice, yet gold may rise only once, by 20 * 300 = 6,000.
        Play("click sellBtn\nsleep 0.5\ncheck texts\npress 640,514\nrelease\npress 640,514\nrelease");
        Expect(TextKey.SuccessUnitSell);
        Play("sleep 0.3\nkey escape\nexpect 0/20");
        Assert.Equal(StartGold + 20 * 300, Gold);
        Assert.Equal(count - 20, Player.netPlayerData.unitDatas.Count);
        Assert.DoesNotContain(chosen, Player.netPlayerData.unitDatas.ContainsKey);
        AssertSameAsServer();
        LeaveByBackKey();
    }

    [Fact]
    public void AHighGradeAsksTwiceAndTheRegistrationOutlastsAVisit()
    {
        List<long> heroes = [];
        Visit(
            SceneName.HeroSell,
            call =>
            {
                heroes = Add(call, Stranger, 3, grade: 3);
                return call.Gifts.AddHero(Hero);
            }
        );
        heroes.ForEach(Tap);
        Play("click sellBtn");
        // Grade 3 brings this extra question before the usual confirmation.
        Assert.IsType<SellHighGradeConfirmCtrl>(UIBaseCtrl.GetActivePopup());
        Play("click goOnBtn");
        Assert.IsType<SellConfirmCtrl>(UIBaseCtrl.GetActivePopup());
        Play("key escape");
        LeaveByBackKey();

        // One registered hero disappears and another is locked while the scene is closed. Only the
        // third may still be registered on return.
        Player.netPlayerData.unitDatas.Remove(heroes[0]);
        Player.netPlayerData.unitDatas[heroes[1]].isLockUnit = true;
        GoTo(SceneName.HeroSell);
        Assert.Equal([heroes[2]], Picker.Chosen);
        Tap(heroes[1]);
        Expect(TextKey.CantSellLockUnit);

        var sale = World.Find<UIUnitSellManage>()!;
        // The slice starts at the locked hero, hence false before true.
        Assert.Equal([false, true], heroes[1..].Select(hero => sale.IsAbleToSell(hero, inIsShowMsg: false)));
        sale.UnRegisterUnit(heroes[2]);
        Assert.Empty(Picker.Chosen);
        sale.ConfirmRegister(heroes[2]);
        Assert.Equal([heroes[2]], Picker.Chosen);
    }
}
