/*
 * Raises a hero by one awakening step on the client's screen and compares what the panel promised
 * with what the player then has. Each test calls OpenAt, which prepares an account and leaves the
 * screen ready, and then sends scripts of clicks and waits through Play. Hero and Gold read the
 * client's player data anew at each access, so a value from before the step must be kept in a
 * local first.
 */
using Kestrin.Client;
using Kestrin.Client.Battle;
using Kestrin.Client.HowToGet;
using Kestrin.Client.Units;
using Kestrin.Client.WakeUp;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Desktop.Tests;

public sealed class WakeUpTests : ScreenTest
{
    /// <summary>
    /// Table ids of the hero before and after its change of look. OpenAt hands out the second from
    /// step 4 on.
    /// </summary>
    const int Plain = 2521,
        Awakened = 2522;

    /// <summary>
    /// The highest unitNo wins, so this is the hero from OpenAt only as long as no other has a
    /// larger number.
    /// </summary>
    static UNetworkUnitData Hero => Player.netPlayerData.unitDatas.Values.MaxBy(hero => hero.unitNo)!;
    static int Gold => Player.playerWallet.GetUserReource(EWalletType.Gold);

    void OpenAt(byte step, int grade = 6, int gold = 500_000, int crystals = 50)
    {
        Open(
            "Ways",
            call =>
            {
                call.Info.Gold = gold;
                var hero = call.Gifts.AddHero(step < 4 ? Plain : Awakened, grade);
                hero._nUltimateGrade = step;
                // The materials belong to the step after the given one: OpenAt(2) fills the purse
                // for step 3. A step without a successor has no row here.
                foreach (var material in WakeUpRules.Materials(WakeUpRules.Step(call.Tables, Plain, step + 1)!))
                    call.Purse.Put(material.ItemID, crystals);
            }
        );
        Play("click AwakenNewest\nwait wakeUpBtn\nsleep 1");
    }

    [Fact]
    public void AStepCostsAndBringsWhatThePanelSaid()
    {
        OpenAt(2);
        var panel = World.Find<UnitInfoCtrl>()!;
        // Promise and price are read before the click, because the panel moves on to the next step
        // afterwards.
        var promised = HeroValues.Of(panel.compareUnitInform.UnitData!).Health;
        var gain = promised - HeroValues.Of(Hero).Health;
        var left = Gold - panel.price.cost;
        Play(
            "click stepInfoBtn\ncheck texts\nkey escape\nclick wakeUpBtn\nclick confirmBtn\nsleep 0.3\nkey escape\nwait closeBtn\nsleep 1"
        );
        Play($"expect + {gain}\ncheck texts\nkey escape\nexpect Fourth step");
        Assert.False(Player.achieveManager.isDisableNotice);
        Restart("Ways");
        Assert.Equal(3, Hero.ultimateGrade);
        Assert.Equal(promised, HeroValues.Of(Hero).Health);
        Assert.Equal(left, Gold);
    }

    /// <summary>
    /// One case lets the presentation run out, the other cuts it short.
    /// </summary>
    [Theory]
    [InlineData("sleep 4")]
    [InlineData("key escape\nsleep 0.2")]
    public void ANewLookIsPresentedOnceAndThenItsEmblemPlaces(string intro)
    {
        OpenAt(3);
        Play("click wakeUpBtn\nclick confirmBtn\nwait finishBtn\nsleep 1");
        Assert.Equal([Plain, Plain], World.FindAll<ALobbyPawn>().Select(pawn => pawn.UnitTableID));
        Play(intro);
        Assert.Equal([Awakened, Awakened], World.FindAll<ALobbyPawn>().Select(pawn => pawn.UnitTableID));
        Play("click finishBtn\nwait goToEmblemBtn\nwait emblemMark3\nclick laterBtn\nexpect Fifth step");
        Assert.Equal(0, Player.wakeUpUnitTableID);
        Play("key escape\nwait buddyBtn");
    }

    [Fact]
    public void ThursdaysDiscountIsShownAndALostRequestTakesOneStep()
    {
        // The clock moves before the screen opens, so the panel is built on the day of the
        // discount.
        Clock.Skip(TimeSpan.FromDays(5));
        OpenAt(0);
        Play("expect -10%\nclick wakeUpBtn\nsleep 1");
        LoseRequest(() => Play("click confirmBtn"));
        Driver.Find("confirmButton")!.Get<Button>()!.Click();
        Assert.True(UISystemDialog.IsWaitIndicatorShown, "The confirm button is covered while the request is repeated");
        Play("wait closeBtn");
        // The full price is 5000, less 10% makes 4500. A repeated request that counted twice would
        // show in grade or gold.
        Assert.Equal((1, 500_000 - 4500), (Hero.ultimateGrade, Gold));
    }

    [Fact]
    public void NewEmblemPlacesLeadToTheEmblems()
    {
        OpenAt(3);
        Play("click wakeUpBtn\nclick confirmBtn\nwait finishBtn\nsleep 5\nclick finishBtn\nclick goToEmblemBtn\nwait emblemHint");
        var panel = World.Find<Client.Orbs.EquipCtrl>()!;
        Assert.Equal(Awakened, panel.UnitInfoData!.unitTableID);
        Assert.DoesNotContain(panel.emblemLock, padlock => padlock.ActiveSelf);
        Play("sleep 0.5\nkey escape\nexpect Fifth step");
    }

    [Fact]
    public void TheLastStepLeavesTheScreen()
    {
        OpenAt(5);
        Play("click wakeUpBtn\nclick confirmBtn\nclick skipBtn\nclick closeBtn\nwait buddyBtn");
    }

    /// <summary>
    /// Grade 5 is too low in all three cases, so each answer shows which lack is told first.
    /// </summary>
    [Theory]
    [InlineData(0, 0, "expect Some materials for this step are missing")]
    [InlineData(0, 50, "sleep 0.5")]
    [InlineData(500_000, 50, "expect Class-up first")]
    public void RefusalsComeInTheOrderMaterialsGoldGrade(int gold, int crystals, string answer)
    {
        OpenAt(5, grade: 5, gold, crystals);
        Play($"click wakeUpBtn\n{answer}");
        // Only the case with crystals but no gold may open this popup; with neither, the materials
        // are named instead.
        Assert.Equal(gold == 0 && crystals > 0, UIBaseCtrl.GetActivePopup() is GetOperatorPopupCtrl);
        Assert.Null(World.Find("confirmBtn"));
    }
}
