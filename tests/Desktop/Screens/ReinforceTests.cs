/*
 * Tests how heroes are used up as materials to strengthen another one. Each test prepares the
 * account on the server in a callback, opens the screen, and lets a script choose materials and
 * confirm. The close button marks the point where the result has arrived, and only then are the
 * client's heroes, gold and experience compared with the values from before or with the server's.
 * The last test covers the choosing itself, on three screens that share the picker.
 */
using Kestrin.Client;
using Kestrin.Client.Growth;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Desktop.Tests;

public sealed class ReinforceTests : GrowthScreenTest
{
    /// <summary>
    /// The number of a hero given as material, not a control on the screen.
    /// </summary>
    const int Button = 701;

    [Fact]
    public void AHeroGainsExperienceAndTheMaterialsAreConsumed()
    {
        Open(
            "Ways",
            call =>
            {
                // Three materials for five places, which is why the automatic choice must read
                // 3/5.
                for (var i = 0; i < 3; i++)
                    call.Gifts.AddHero(Button);
            }
        );
        var hero = Player.netPlayerData.CurrStageTeamData[0];
        var gold = Player.playerWallet.GetUserReource(EWalletType.Gold);
        var heroCount = Player.netPlayerData.unitDatas.Count;
        Play(
            """
            wait Ways
            click ReinforceLeader
            wait heroListPlace
            click autoSelectBtn
            expect 3/5
            """
        );
        Assert.False(Picker.Get<ClipPlayer>()!.IsPlaying(), "The materials fly before they are consumed");
        // Read before confirming, while the screen still shows the promised gain.
        var worth = World.Find<Client.Reinforce.ReinforceCtrl>()!.Exp;
        // Puts an orb on the first chosen material, in the client's data only. The client must
        // drop it together with its wearer, so the orbs are expected to be empty afterwards.
        Player.netPlayerData.orbDatas[1] = new UNetworkOrbData(1, 0) { useUnitNo = World.Find<MaterialPicker>()!.Chosen[0] };
        Play(
            """
            click reinforceBtn
            click confirmBtn
            """
        );
        Until(() => World.Find("closeBtn") != null);
        Assert.Equal(heroCount - 3, Player.netPlayerData.unitDatas.Count);
        Assert.Empty(Player.netPlayerData.orbDatas);
        OnServer(call =>
        {
            // The reinforce may go better than promised.
            Assert.Equal(heroCount - 3, call.Info._listUnitInfo.Count);
            // The gain may be the promised one, half as much again or double: 100 allows 100, 150
            // or 200. The hero's total is compared with the gain alone, so the hero must have
            // started without experience.
            Assert.Contains(
                call.Info._listUnitInfo.Find(unit => unit._nUnitNo == hero)!._nExp,
                new[] { worth, worth * 3 / 2, worth * 2 }
            );
            Assert.Equal(call.Info.Gold, Player.playerWallet.GetUserReource(EWalletType.Gold));
            Assert.True(call.Info.Gold < gold);
        });
    }

    [Fact]
    public void AHeroAtMaximumLevelLeavesTheScreenWithItsReward()
    {
        Open(
            "Ways",
            call =>
            {
                var leader = call.Info._listUnitInfo[0];
                // One point short of the maximum, so the bar reads 7829/7830 and the single
                // material is enough to fill it.
                Kestrin.Server.Levels.Train(call.Tables, leader, LevelRules.MaxHeroExp(call.Tables, leader._nGrade)!.Value - 1);
                call.Gifts.AddHero(Button);
            }
        );
        Play(
            """
            click ReinforceLeader
            wait heroListPlace
            expect 7829/7830
            click autoSelectBtn
            expect Lv. 30
            expect 0/8100
            click reinforceBtn
            click confirmBtn
            """
        );
        Until(() => World.Find("closeBtn") != null);
        Play("click closeBtn");
        // The screen must be left first; the message about the maximum level is awaited after
        // that.
        Until(() => CommonSceneManager.Instance.CurrentActiveScene() != SceneName.HeroUpgrade);
        Until(() => World.Find<Client.Lobby.UISystemMessage_HeroMaxLevel>()?.IsActivePopup() == true);
    }

    [Fact]
    public void OnMondayTheEventsPriceIsShownAndPaid()
    {
        // The clock moves before the visit, so that the screen opens on the day of the event.
        Clock.Skip(TimeSpan.FromDays(2));
        Visit(
            SceneName.HeroUpgrade,
            call =>
            {
                Add(call, Apprentice, 2);
                return call.Gifts.AddHero(Hero, 5);
            }
        );
        Play("click autoSelectBtn\nclick slot1\nexpect -20%\nclick boost1/toolTipBtn\nexpect Open classroom\nkey escape");
        var price = World.Find<GrowthPrice>()!;
        // Copied now, because the choice is consumed below and the shown price belongs to the
        // current one. At 176 for each material, two would cost 352.
        var cost = price.cost;
        Assert.Equal(Picker.Chosen.Count * 176, cost);

        // The back key can't leave while the materials merge.
        Play(
            "click reinforceBtn\nclick confirmBtn\nwait disableClickObj\nkey escape\nwait skipBtn\nclick skipBtn\nwait closeBtn\ncheck texts"
        );
        Assert.Equal(StartGold - cost, Gold);
        // After closing, the choice must be empty, so another press brings the message about
        // missing materials instead of a second payment.
        Play($"expect {Client.Units.HeroValues.Of(TargetHero).Health}\nclick closeBtn\nexpect 0/5\nclick reinforceBtn");
        Expect(TextKey.NoMaterialUnit);
        AssertSameAsServer();
        LeaveByBackKey();
    }

    [Theory]
    [InlineData(SceneName.HeroUpgrade)]
    [InlineData(SceneName.HeroClassup)]
    [InlineData(SceneName.HeroSell)]
    public void AHeroWhoJoinsFromALetterCanBeChosenAtOnce(SceneName screen)
    {
        long chosen = 0;
        Visit(
            screen,
            call =>
            {
                // With the other letters gone, receiving this one must leave the box empty, as the
                // script expects.
                call.Account.Mails.Clear();
                call.Post.Send(call.Account, eMailRecv.NOTIFY, eTableType.UNIT, Stranger, 1);
                chosen = Add(call, Stranger, 1)[0];
                return AtMaxLevel(call, call.Gifts.AddHero(Hero, 3));
            }
        );
        // Chosen before the letter is opened, so that the test also shows that the arrival of a
        // new hero leaves the choice alone.
        Picker.ResistMaterialUnit(chosen);
        Play(
            "click mailBtn\nwait receive\nsleep 0.5\nclick receive\nclick unitSummonBtn\nexpect No mail\nclick CloseButton\nsleep 0.5"
        );
        Assert.Equal([chosen], Picker.Chosen);
        // Takes the highest unit number as the newcomer's, which relies on numbers growing with
        // each new hero.
        var joined = Player.netPlayerData.unitDatas.Keys.Max();
        Assert.Contains(World.FindAll<Client.Units.UIScrollUnitItem>(), cell => cell.scrollUnitNO == joined);
    }
}
