/*
 * Plays the summon screen against a server side that the tests can prepare: draws by ticket, ruby,
 * mileage and pieces, the opening of the cards, and the refusals when a box or the ship is full.
 * The callback given to Open sets up the account through its Call (gifts, rubies, places, mails),
 * then scripts starting with Ready work the screen. Results are read from the client's Player data
 * and in one case compared with the server's own list. Some tests go round the buttons and call
 * SummonCinematic.Show directly, to choose the heroes that appear. Others lose, delay or spoil an
 * answer to see that the screen recovers.
 */
using Kestrin.Client;
using Kestrin.Client.Proving;
using Kestrin.Client.Summon;
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Server;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Desktop.Tests;

public sealed class SummonTests : ScreenTest
{
    /// <summary>
    /// Waits a little longer after the button has appeared, and ends with a line break so that
    /// commands can be appended to it.
    /// </summary>
    const string Ready = "wait summonRubyBtn\nsleep 1\n";

    /// <summary>
    /// Counts afresh at each use, so a test has to keep the number from before a summon in a
    /// variable of its own.
    /// </summary>
    static int Heroes => Player.netPlayerData.unitDatas.Count;

    [Fact]
    public void TenCardsAreOpenedOneByOneOrAllAndADoubleClickSummonsOnce()
    {
        // Twenty tickets pay for two draws of ten. The second click below could therefore be paid
        // for, and it isn't a lack of tickets that holds it back.
        Open("HeroSummon", call => call.Gifts.Give(eTableType.ITEM, Items.SummonTicket, 20));
        Play(Ready);
        var before = Heroes;
        var ten = World.Find<SummonSlotCtrl>()!.Below<SummonListSlot>()!.summonBtn10;
        // Both clicks come without a step of the world between them. If the second counted too,
        // the number of heroes below would be 20 higher instead of 10.
        ten.Click();
        ten.Click();
        Play(
            """
            wait allOpenBtn
            expect not Ida
            click Card1
            wait nextBtn
            expect Ida
            check texts
            click nextBtn
            wait allOpenBtn
            click allOpenBtn
            wait againBtn
            """
        );
        Assert.Equal(before + 10, Heroes);
        // The repeat is hurried through with the back key: it skips the show, opens the cards and
        // leaves the result. Summon ten must no longer be offered, as the 20 tickets are spent.
        Play(
            """
            click againBtn
            wait skipBtn
            sleep 0.5
            key escape
            wait allOpenBtn
            key escape
            wait confirmBtn
            expect not Summon ten
            key escape
            wait summonRubyBtn
            """
        );
        Assert.Equal(before + 20, Heroes);
        Assert.False(Player.achieveManager.isDisableNotice);
        // The client's count could be right by its own bookkeeping alone, so the server's list is
        // compared as well.
        OnServer(call => Assert.Equal(before + 20, call.Info._listUnitInfo.Count));
    }

    [Fact]
    public void OpeningAllCardsTurnsThoseOfNewRareHeroesToo()
    {
        const int Common = 231,
            Rare = 441,
            Best = 151;
        Open("HeroSummon");
        Play(Ready);
        // Common counts as already owned, Rare and Best are entered as new, so the ten cards below
        // mix both kinds.
        Player.netPlayerData.SetAcquiredUnitList4Summon([Common]);
        Player.netPlayerData.AddNewUnit4Summon(Rare);
        Player.netPlayerData.AddNewUnit4Summon(Best);
        // Six chosen cards and four common ones make a full draw of ten. Rare comes twice, so a
        // new hero also appears as a repeat.
        int[] heroes = [Common, Rare, Common, Rare, Common, Best, .. Enumerable.Repeat(Common, 4)];
        SummonCinematic.Show(SUMMON_TYPE.Default, heroes, SceneName.HeroSummon);
        // Nobody steps forward: the way out is there as soon as all cards lie open.
        Play("wait allOpenBtn\nclick allOpenBtn\nwait confirmBtn\nexpect not Open all");
        // Opening all cards at once must take the mark of being new from both heroes, just as if
        // they had been looked at.
        Assert.All([Rare, Best], hero => Assert.False(Player.netPlayerData.IsNewUnit4Summon(hero)));
        Play("click confirmBtn\nwait summonRubyBtn");
    }

    [Fact]
    public void AnImpatientBackKeyDoesNotHideWhoWasSummoned()
    {
        Open("HeroSummon", call => call.Gifts.Give(eTableType.ITEM, Items.SummonTicket, 10));
        Play(Ready);
        World.Find<SummonSlotCtrl>()!.Below<SummonListSlot>()!.summonBtn10.Click();
        // Waits for the moment when the answer has come but the next screen isn't there yet, so
        // that the back key falls exactly into this gap.
        Until(() => CommonSceneManager.Instance.IsScreenOnItsWay, "the answer");
        Play("key escape\nwait allOpenBtn");
    }

    [Fact]
    public void AnErrorWhileAnAnswerIsHandledLeavesTheButtonsAlive()
    {
        // Announced before anything runs; the error is provoked by the unusable answer further
        // down.
        ExpectError("answer SummonRes");
        Open("HeroSummon", call => call.Gifts.Give(eTableType.ITEM, Items.SummonTicket, 20));
        Play(Ready);
        var ten = World.Find<SummonSlotCtrl>()!.Below<SummonListSlot>()!.summonBtn10;
        ten.Click();
        // The request that the click has just added is the last one waiting. The made-up answer is
        // handed in together with it, so that it is handled as the reply to this very click.
        var asked = AWebClientModule.instance!.client.Waiting.Last();
        // An answer reported as a success but without its CollectItem makes the handling fail
        // halfway.
        UGameProtocol.instance.Receive(new SummonRes { CollectItem = null! }, ResultCode.Success, asked);
        Play("sleep 1");
        // The same button must work again. Twenty tickets are enough for this draw even if the
        // first one was paid for.
        ten.Click();
        Play("wait allOpenBtn");
    }

    [Fact]
    public void ARubySummonAsksFirstAndItsRepeatOffersTheShopToThePoor()
    {
        Open("HeroSummon", call => call.Info.FreeRuby = 60);
        // The first click leads to the hero without a question. The second, in the next script,
        // has to be confirmed with confirmSummonBtn.
        Play(Ready + "click summonRubyBtn\nwait confirmBtn\nexpect Ida\nclick confirmBtn");
        Play(
            Ready
                + "click summonRubyBtn\nsleep 0.5\nclick confirmSummonBtn\nwait skipBtn\nsleep 0.5\nclick skipBtn\nwait againBtn\nsleep 3"
        );
        // Of the 60 rubies, 50 are gone after the two summons. The 10 left don't pay for a repeat,
        // which is why the shop is offered next.
        Assert.Equal(10, Player.playerWallet.GetUserReource(EWalletType.Cash));
        // The hero's picture may have gone already, in which case there is nothing to touch.
        World.Find<HeroSummonIllustCtrl>()?.OnBtnTouch();
        Play("sleep 0.1\nclick againBtn\nsleep 0.5\nclick Yes\nwait noProducts");

        var shop = World.Find<SummonPurchaseCtrl>()!;
        // The goods arrive in the order 3, 1, 2. By order of arrival the second would be 1, but
        // entry 002 must select the goods with id 2, as checked below.
        shop.ResponseStoreInfoSuccess(
            new ShopGoodsRes { Goods = [SummonBench.Rubies(3), SummonBench.Rubies(1), SummonBench.Rubies(2)] }
        );
        Play("sleep 0.5\nclick 002/buyBtn\nsleep 0.5\nclick clauseLinkBtn\nsleep 0.5\ncheck texts\nkey escape\nsleep 0.5");
        // The longer path tells the button of the confirmation from the buyBtn of the goods in the
        // list.
        Play("click purchaseConfirm/window/Window/buyBtn");
        Assert.Equal(2, shop.selectProduct?.productServerData.GoodsId);
    }

    [Fact]
    public void ADrawThatEndsWhileTheScreenIsShownMakesWayForTheNext()
    {
        // Lists the ids of the event draws that the screen holds at the moment of the call, so
        // that two calls can be compared.
        static List<int> Draws() =>
            [
                .. World
                    .Find<Kestrin.Client.Summon.MainCtrl>()!
                    .ServerSummonList.Where(offer => offer.summonType == (byte)SummonSlotBase.SUMMON_TYPE.Event)
                    .Select(offer => offer.summonId),
            ];

        Open("HeroSummon");
        Play(Ready + "click draw2\nclick summonRubyTenBtn");
        var ended = Draws();
        Play("later 7d\nsleep 8");
        // Seven days on, the old draws are still listed while the player is in the middle of one.
        // They are replaced only after the back key, by two others with none of the old ids.
        Assert.Equal(ended, Draws());
        Play("key escape\nsleep 2");
        Assert.Empty(ended.Intersect(Draws()));
        Assert.Equal(2, Draws().Count);
    }

    [Fact]
    public void FullMileageIsExchangedAndATicketBringsTheChosenHero()
    {
        Open(
            "HeroSummon",
            call =>
            {
                // Exactly the full mileage, so that the exchange must leave 0/100.
                call.Info.SummonPoint = 100;
                call.Gifts.Give(eTableType.ITEM, Items.ChoiceTicket, 1);
            }
        );
        Play(
            Ready
                + """
                click exchangeBtn
                sleep 0.5
                click mileageOk
                sleep 1
                expect Mileage 0/100
                click 0004/single
                wait selectBtn
                sleep 0.5
                click selectBtn
                sleep 0.5
                """
        );
        // Looks for the button by its caption, as the dialog has two of them and the position
        // doesn't tell which one agrees.
        UISystemDialog
            .instance!.twoBtn_Dialog.Object.AllBelow<Button>()
            .First(button => button.Below<Label>()?.Text == "Summon")
            .Click();
        Play("wait touchBtn\nexpect Alder");
        // The voice belongs to hero 151, the same as the name Alder on the screen, so picture and
        // sound fit the chosen hero.
        Assert.Contains(Audio.Voices, voice => voice.Clip.Name == "hero_151_summoned");
        Play("click touchBtn\nsleep 0.5\nclick confirmBtn\nwait summonRubyBtn");
    }

    static void GivePiecesOfTwo(Call call)
    {
        // Goes through the ids from 1 and stops at the first recipe with combine_type 2. Ids
        // without a row give null and are passed over; without any such recipe First throws.
        var recipe = Enumerable.Range(1, 100_000).Select(call.Tables.GetItemCombineTable).First(row => row?.combine_type == 2)!;
        call.Gifts.Give(eTableType.ITEM, recipe.id, 2 * recipe.require_qty);
        call.Purse.AddGold(recipe.require_cost);
    }

    [Fact]
    public void AHeroOfPiecesComesQuietlyToWhoHasGoneOn()
    {
        Open("HeroSummon", GivePiecesOfTwo);
        Play(Ready + "click pieceTab\nsleep 0.5");
        var before = Heroes;
        var module = AWebClientModule.instance!;
        World.Find<HeroPieceSummonSlot>()!.summonBtn.Click();
        // Lets the client work once on the request before the module is switched off. The answer
        // can then be taken in only after the player has left the screen.
        module.client.Process();
        module.Enabled = false; // a slow line
        Play("click btnGoBack\nsleep 1");
        module.Enabled = true;
        Play("sleep 2");
        // Both parts count: the hero has been added, and the late answer hasn't pulled the player
        // out of the lobby.
        Assert.Equal((before + 1, SceneName.Lobby), (Heroes, CommonSceneManager.Instance.CurrentActiveScene()));
    }

    [Fact]
    public void ItemsAndPiecesAreSummonedAgainWhileTheyLast()
    {
        Open(
            "HeroSummon",
            call =>
            {
                // Two tickets: one for the first summon, one for nextSummonBtn. After that Summon
                // once must be gone and the tab must say that there are no tickets.
                call.Gifts.Give(eTableType.ITEM, Items.OrbTicket, 2);
                GivePiecesOfTwo(call);
            }
        );
        Play(
            Ready
                + """
                click itemTab
                sleep 0.5
                click 0001/single
                wait nextSummonBtn
                click nextSummonBtn
                sleep 1
                wait itemConfirmBtn
                expect not Summon once
                click itemConfirmBtn
                wait pieceTab
                sleep 1
                expect No tickets for orbs or emblems yet. The shop sells some.
                click pieceTab
                sleep 0.5
                """
        );
        var before = Heroes;
        // Pressing and moving 70 down must scroll the list, although the finger went down on a
        // slot. The press at the same point without moving, further below, opens the hero's sheet
        // instead.
        Play("press 200,170\nmove 200,240");
        Assert.True(World.Find<HeroPieceSummonSlot>()!.Above<ScrollView>()!.IsDragged);
        Play("release\nsleep 1");
        Play("press 200,170\nwait heroSheet 2\nrelease\nsleep 0.5\nkey escape\nsleep 0.5");
        Play("click 0001/summonBtn\nwait againBtn\nclick againBtn\nwait skipBtn\nwait confirmBtn\nexpect not Summon once");
        // One hero from the first summon and one from its repeat. The pieces were meant for two,
        // so no third is offered.
        Assert.Equal(before + 2, Heroes);
    }

    /// <summary>
    /// Orbs and emblems differ in ticket, slot and button but run through the same steps; slot
    /// picks the piece that fills the box in question.
    /// </summary>
    [Theory]
    [InlineData(Items.OrbTicket, 1, "0001/single", "Your orb box is full")]
    [InlineData(Items.EmblemTicket, 5, "0002/single", "Your emblem box is full")]
    public void AFullBoxIsNamedAndCostsNoTicket(int ticket, int slot, string button, string told)
    {
        Open(
            "HeroSummon",
            call =>
            {
                call.Gifts.Give(eTableType.ITEM, ticket, 1);
                var gear = call.Tables.GetOrbAllList().Find(row => row.slot == slot)!.id;
                // Fills the box until the server itself sees no more room, so the test doesn't
                // depend on the size of the box.
                while (call.Gifts.HasRoomForOrb(gear))
                    call.Gifts.AddOrb(gear);
            }
        );
        Play(Ready + $"click itemTab\nsleep 0.5\nclick {button}\nsleep 1\nexpect {told}\nkey escape\nsleep 0.5");
        // The single ticket is still there after the refusal, and the second try must give the
        // same message again.
        Assert.Equal(1, Player.netPlayerData.GetCollectItemInfoCount(ticket));
        Play($"click {button}\nsleep 1\nexpect {told}");
    }

    [Fact]
    public void RefusalsLeaveTheScreenUsableAndItsTextsFitInKorean()
    {
        Open(
            "HeroSummon",
            call =>
            {
                call.Info.FreeRuby = 450;
                // Leaves one free place. A draw of ten needs ten, hence the 9 that the message
                // asks for.
                call.Info.UnitSlotMaxCount = (short)(call.Info._listUnitInfo.Count + 1);
            }
        );
        // Nobody is asked for rubies first.
        Play(Ready + "click summonRubyTenBtn\nsleep 0.5\nexpect Send at least 9 on shore leave");
        Play("key escape\nsleep 0.5");
        // Changed only now because the message above is expected in English; from here on just the
        // fit of the texts is checked.
        ULanguageSetting.SetLanguage("Korean");
        Play("click draw2\nsleep 0.5\ncheck texts\nclick summonRubyBtn\nwait confirmBtn\nsleep 1\ncheck texts");
    }

    [Fact]
    public void TheChosenHerosPopupLeadsBackToTheChoice()
    {
        Open("Ways", call => call.Gifts.Give(eTableType.ITEM, Items.ChoiceTicket, 1));
        // The first escape closes only the hero's popup and brings back the choice with its
        // selectBtn. The second closes the choice, after which no popup may be active.
        Play("click ConfirmChosenHero\nwait chosenBtn\nsleep 1\nkey escape\nwait selectBtn\nsleep 1\nkey escape\nsleep 0.5");
        Assert.Null(UIBaseCtrl.GetActivePopup());
    }

    [Fact]
    public void LostRequestsAreAskedAgainAndTheHeroOutlivesARestart()
    {
        Open("Ways");
        var before = Heroes;
        // Loses the request for the screen itself; further down the request of a summon is lost in
        // the same way. Both are repeated with Try again.
        LoseRequest(() => Menus.GoTo(SceneName.HeroSummon));
        Play("click Try again\n" + Ready);
        LoseRequest(() => World.Find<SummonRubyCtrl>()!.summonRubyBtn.Click());
        Play("click Try again\nwait heroStaticBtn\nsleep 1\nclick heroStaticBtn\nwait EvaluateWindow\nsleep 1\nkey escape");
        Play("sleep 1\nclick heroesBtn\nsleep 3");
        Assert.Equal(SceneName.HeroManagement1, CommonSceneManager.Instance.CurrentActiveScene());
        Restart("HeroSummon");
        // One hero more, not two: the repeated request counted once, and the hero is still there
        // after the restart.
        Assert.Equal(before + 1, Heroes);
    }

    [Fact]
    public void AHeroOfFiveStarsStandsInTheDarkUntilTheLightsGoOn()
    {
        const int Alder = 151;
        Open("HeroSummon");
        Play(Ready);
        SummonCinematic.Show(SUMMON_TYPE.Default, [Alder], SceneName.HeroSummon);
        // The name must be missing while the curtains are there and may be read only once
        // confirmBtn has come.
        Play("wait curtains\nsleep 1\nexpect not Alder\nwait confirmBtn\nexpect Alder");

        // While the hero's things shake, the flash still covers the whole screen.
        var scene = World.Find<SummonCinematicCtrl>()!;
        // The position is kept before the shaking starts and compared while it goes on, after a
        // sleep of only 0.1.
        var place = scene.sprite_SkipFX.Transform.Position;
        scene.heroEvents.ShakeScreen();
        Play("sleep 0.1");
        Assert.Equal(place, scene.sprite_SkipFX.Transform.Position);
    }

    [Fact]
    public void AGiftOfTheMapCannotBeRepeatedAndLeadsBackThere()
    {
        Open("HeroSummon");
        Play(Ready);
        Player.lastStageRewardGuideText = TextKey.Summon_Confirm;
        // The last argument is where confirmBtn leads, here the map and not the summon screen. As
        // a reward it must offer no Summon once.
        SummonCinematic.Show(SUMMON_TYPE.RewardOnly, [2011], SceneName.WorldMap);
        // The hero book pays nothing for a hero that nobody has raised yet.
        Assert.False(Player.IsHeroBookNoticeHero());
        Play("wait confirmBtn\nexpect Invite this hero aboard?\nexpect not Summon once\nclick confirmBtn\nsleep 3");
        Assert.Equal(SceneName.WorldMap, CommonSceneManager.Instance.CurrentActiveScene());
    }

    [Theory]
    [InlineData("leftButton", SceneName.Shop)]
    [InlineData("rightButton", SceneName.HeroManagement1)]
    public void AFullShipLeadsToMorePlacesOrToTheHeroes(string button, SceneName screen)
    {
        Open(
            "HeroSummon",
            call =>
            {
                // Adds heroes until not even one more has room, so a single summon is refused with
                // the request to send at least 1 away.
                while (call.Gifts.HasRoomForHeroes(1))
                    call.Gifts.AddHero(111);
            }
        );
        Play(
            $"wait summonRubyBtn\nsleep 1\nclick summonRubyBtn\nexpect Send at least 1 on shore leave\ncheck texts\nclick {button}\nsleep 2"
        );
        Assert.Equal(screen, CommonSceneManager.Instance.CurrentActiveScene());
    }

    [Fact]
    public void ALetterOfThreeHeroesNeedsThreePlacesAndMakesWayForTheHeroes()
    {
        Open(
            "HeroSummon",
            call =>
            {
                // Stops as soon as three no longer fit. With one hero added at a time that leaves
                // two places, so the letter's three heroes need 1 more, the number in the message.
                while (call.Gifts.HasRoomForHeroes(3))
                    call.Gifts.AddHero(111);
                // Removes the other letters, so that the receive button clicked below belongs to
                // the one sent here.
                call.Account.Mails.Clear();
                call.Post.Send(call.Account, eMailRecv.NOTIFY, eTableType.UNIT, 111, 3);
            }
        );
        Play("sleep 1\nclick mailBtn\nwait receive\nsleep 0.5\nclick receive\nexpect Send at least 1 on shore leave");
        // The letters must close as well when the player goes on to the heroes, or their window
        // would lie over the new screen.
        Play("click rightButton\nsleep 2\nexpect not News from the ship.");
        Assert.Equal(SceneName.HeroManagement1, CommonSceneManager.Instance.CurrentActiveScene());
    }
}
