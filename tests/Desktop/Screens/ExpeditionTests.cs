/*
 * Plays the expedition screen through its three kinds of work: houses that collect gold, the
 * airship's search for areas, and teams that walk a drawn path. Scripts are put together from
 * ToTeam, Path and SetOff, and hours are passed with later or Clock.Skip instead of waiting. The
 * results are read from the wallet, from the heroes marked as away, and from the end times in the
 * client's saved data. Some popups and states are opened or set through the screen's controllers
 * instead of by clicks.
 */
using System.Globalization;
using Kestrin.Client;
using Kestrin.Client.Expedition;
using Kestrin.Client.Expedition.Popup;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Desktop.Tests;

public sealed class ExpeditionTests : ScreenTest
{
    const string ToTeam = "wait upgradeBtn\nsleep 0.5\nclick airshipToggle\nclick AreaAdventureCard0\n";

    /// <summary>The first area's panels, row by row; the sixth is blocked.</summary>
    static string Path(params int[] panels) =>
        string.Concat(
            panels.Select(
                (panel, step) => $"{(step == 0 ? "press" : "move")} {184 + (panel - 1) % 4 * 203},{270 + (panel - 1) / 4 * 148}\n"
            )
        ) + "release\nsleep 0.6\n";

    /// <summary>
    /// Two heroes go round the blocked sixth panel to the goal, panel 12. Panel 7 lies in column 2
    /// and row 1, counted from 0, so the pointer moves to 184 + 2 * 203 = 590 and 270 + 148 = 418.
    /// </summary>
    static readonly string SetOff = $"click 001\nclick 002\nclick readyToExploreBtn\n{Path(1, 2, 3, 7, 8, 12)}click startBtn\n";

    static int Held(EWalletType type) => Player.playerWallet.GetUserReource(type);

    static int Away => Player.netPlayerData.unitDatas.Values.Count(hero => hero.exploreCardNo != 0);

    static FClientSaveData Saved => UClientGameDataUtil.clientData;

    [Fact]
    public void AHouseIsOpenedFillsAcrossARestartAndIsUpgraded()
    {
        // The stored end must not follow the language's way of writing dates.
        var dayFirst = (CultureInfo)CultureInfo.InvariantCulture.Clone();
        dayFirst.DateTimeFormat.ShortDatePattern = "dd/MM/yyyy";
        // Set before the scene opens, so that the end time is written under this culture; it is
        // read below under the invariant one. If the day were stored first, 5 March would come
        // back as 3 May.
        CultureInfo.CurrentCulture = dayFirst;
        Open("Expedition", progress: 30051);
        Play(
            "wait upgradeBtn\nsleep 0.5\nclick 3/upgradeBtn\nexpect Button Mint first\nclick 1/upgradeBtn\nsleep 0.5\nexpect Lv.1 Button Mint\nclick 1/getheringBtn\nexpect Collecting starts at 25"
        );
        CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        var end = DateTime.Parse(Saved.expeditionResourceEndTime.TrimStart('&'), CultureInfo.InvariantCulture);
        // The last argument is the number of decimals: the hours are rounded to tenths, so the
        // seconds the script has taken don't matter.
        Assert.Equal(8, (end - Player.GetNowTime()).TotalHours, 1);
        var gold = Held(EWalletType.Gold);

        Play("later 1h\nsleep 1.1\nexpect +50\nclick 1/getheringBtn\nsleep 0.5\nexpect +0");
        Assert.Equal(gold + 50, Held(EWalletType.Gold));
        Play(
            "click 1/upgradeBtn\nsleep 0.3\nclick buyLevelBtn\nsleep 0.5\nexpect Lv.3\ncheck texts\nkey escape\nexpect Lv.2 Button Mint"
        );
        // The hour's 50 gold came in, and level 2 cost 1000.
        Assert.Equal(gold + 50 - 1000, Held(EWalletType.Gold));

        Restart("Expedition");
        Play("wait upgradeBtn\nlater 20h\nsleep 1.1\nexpect +800\ncheck texts");
    }

    [Fact]
    public void AHouseRefusesALowLevelAndAnEmptyPurse()
    {
        Open("Expedition", call => call.Info.Gold = 0, progress: 20051);
        Play(
            """
            wait upgradeBtn
            sleep 0.5
            click 2/getheringBtn
            expect Opens at account level 8
            click 1/getheringBtn
            sleep 0.5
            click 1/upgradeBtn
            sleep 0.3
            click buyLevelBtn
            """
        );
        Assert.IsType<Client.HowToGet.GetOperatorPopupCtrl>(UIBaseCtrl.GetActivePopup());
    }

    [Fact]
    public void ThePopupsThatNoButtonOpensWorkToo()
    {
        Open("Expedition", progress: 20051);
        Play("wait upgradeBtn\nsleep 0.5");
        var screen = World.Find<Client.Expedition.Ctrl.MainCtrl>()!;
        screen.popupCtrl.OpenWindow(POPUP_TYPE.ResourceCardOpen, screen.resourceCtrl.CardList[0]);
        Play("sleep 0.3\nexpect Opens at account level 3\nclick confirmBtn\nsleep 0.5\nexpect Lv.1 Button Mint");
        screen.popupCtrl.OpenWindow(POPUP_TYPE.ResourceCardUpGradeMax, screen.resourceCtrl.CardList[0]);
        Play("sleep 0.3\nexpect 400 gold\ncheck texts\nkey escape");
        Assert.Null(UIBaseCtrl.GetActivePopup());

        var house = screen.resourceCtrl.CardList[0];
        // Climbs the upgrades until upgrade_id is 0, which marks the last level. MakeSlot has to
        // run inside the loop: it brings LocalExpeditionResource in line with the new CardId, and
        // without it the same upgrade_id would be read for ever.
        while (house.LocalExpeditionResource!.upgrade_id is not 0 and var next)
        {
            house.ServerCardData.CardId = next;
            house.MakeSlot(house.ServerCardData);
        }
        screen.popupCtrl.OpenWindow(POPUP_TYPE.ResourceCardUpGrade, house);
        Play("sleep 0.3\ncheck texts");
        Assert.True(screen.popupCtrl.resourceCardUpGradeCtrl.maxLevelRoot.ActiveInHierarchy);
    }

    [Fact]
    public void TheSpeakerKeepsQuietInATutorialsOwnStepsAndTheShipSetsOff()
    {
        Open("Expedition", progress: 20051);
        Play("wait upgradeBtn\nsleep 0.5");
        var screen = World.Find<Client.Expedition.Ctrl.MainCtrl>()!;
        var speaker = screen.npcTalkCtrl;
        // With a tutorial flow running the speaker hides. The task started here keeps watching, so
        // clearing the flag is enough to bring the speaker back.
        Player.isTutorialRunning = true;
        Player.currentTutorialFlowID = 1;
        speaker.StartTask(speaker.CheckTutorialState());
        Play("sleep 0.1");
        Assert.False(speaker.rootView.ActiveSelf);
        Player.isTutorialRunning = false;
        Play("sleep 0.1");
        Assert.True(speaker.rootView.ActiveSelf);

        screen.preAirShipCamera = new SceneObject("Ship");
        var movements = screen.preAirShipCamera.Add<Client.Battle.UAnimComponent>();
        var ship = screen.preAirShipCamera.Add<Client.Battle.AAirshipWorldActor>();
        screen.StartTask(screen.AirShipAnimation());
        // No step of the world lies between the start and this check, so the animation must set
        // the looping action before its first pause.
        Assert.Equal(ship.expedition_Loop, movements.defaultActionName);
    }

    [Fact]
    public void AGuildsBonusesShowInTheTimesAndEveryKindOfFindHasItsPicture()
    {
        Open("Expedition", progress: 20051);
        Play("wait upgradeBtn\nsleep 0.5");
        var screen = World.Find<Client.Expedition.Ctrl.MainCtrl>()!;
        var voyage = screen.ServerCardList[5];
        voyage.GuildBonusType = eGuildBonus.DECREASE_EXPEDITION_AIRSHIP;
        // Taken off in seconds: 8 hours are 28800 s, less 610 s leaves 28190 s, which is 7 h 49
        // min 50 s. The list shows it without the seconds.
        voyage.GuildBonusValue = 610;
        // This one is a percentage: a walk of 25 minutes less 20 percent gives the 20 min expected
        // below.
        Player.guildBonusList.Add(new _GUILD_BONUS { BonusType = eGuildBonus.DECREASE_EXPEDITION_CARD, BonusPer = 20 });
        Play(
            "click airshipToggle\nclick searchToggle\nexpect 7 h 49 min\ncheck texts\n"
                + "click AirshipCard5\nexpect 7 h 49 min 50 s\ncheck texts\nkey escape\nsleep 0.3\nclick areaToggle\nclick AreaAdventureCard0"
        );
        Play($"click 001\nclick 002\nclick readyToExploreBtn\n{Path(1, 2, 3, 7, 8, 12)}expect 20 min\nkey escape\nkey escape");

        List<_EXPEDITION_EXPLORE_REWARD> finds =
        [
            new()
            {
                ItemTableType = eTableType.ORB,
                ItemId = 1011,
                ItemQty = 1,
            },
            new()
            {
                ItemTableType = eTableType.ITEM,
                ItemId = 52521,
                ItemQty = 3,
            },
            new()
            {
                ItemTableType = eTableType.ITEM,
                ItemId = 20015,
                ItemQty = 1,
            },
        ];
        var result = screen.popupCtrl.areaExploreResultCtrl;
        result.OpenWindow(new ExpeditionEndAreaRes { Reward = finds });
        Play("sleep 0.3\ncheck texts");
        // Slots whose root is hidden are left out, so that the indexes below follow the order of
        // the finds.
        var cells = World.FindAll<AirShipRewardItemSlot>().Where(cell => cell.itemRoot.ActiveInHierarchy).ToList();
        Assert.NotEmpty(cells[0].orbIconSprite.SpriteName);
        Assert.NotNull(cells[1].unitPieceTexture.Picture);
        Assert.Equal(5, cells[2].gradeStartSprite.Width / cells[2].gradeStartSprite.Height);
    }

    [Fact]
    public void TheAirshipIsCalledBackSentAgainAndBringsAreas()
    {
        Open("Expedition", progress: 20051);
        const string Depart = "click AirshipCard5\nsleep 0.3\ncheck texts\nclick departBtn\nwait exploreCancelBtn\n";
        Play($"wait upgradeBtn\nsleep 0.5\nclick airshipToggle\nclick searchToggle\ncheck texts\n{Depart}");
        Assert.NotEmpty(Saved.expeditionAirshipEndTime);
        Play("click exploreCancelBtn\nsleep 0.3\ncheck texts\nclick recallBtn\nwait AirshipCard5");
        Assert.Empty(Saved.expeditionAirshipEndTime);

        // Here exploreCancelBtn opens the recall window and nothing is recalled: the eight hours
        // run out while it is open. Four days later the script takes the shortcut to the search
        // and finds the airship's card again.
        Play(
            $"""
            {Depart}
            click exploreCancelBtn
            later 8h
            wait completeSearchCardBtn
            sleep 1
            click completeSearchCardBtn
            wait doneBtn
            sleep 0.3
            key enter
            click areaToggle
            wait AreaAdventureCard2 1
            check texts
            later 4d
            sleep 1.1
            click cardSearchShortCutBtn
            wait AirshipCard5 1
            """
        );
        Assert.Empty(Saved.expeditionAirshipEndTime);
    }

    [Fact]
    public void APathMustBeWholeAndWithinTheTeamsPower()
    {
        Open("Expedition", progress: 20051);
        // The three paths fail in different ways: the first stops short and shows no time; the
        // second runs into the blocked panel 6; the third goes round it and reaches 12, but is too
        // far for one hero. SetOff's path has six panels as well and is walked by two.
        Play(
            $"""
            {ToTeam}
            click readyToExploreBtn
            expect Choose at least one hero
            click 004
            check texts
            click sortWindowBtn
            key escape
            click readyToExploreBtn
            {Path(1, 2)}
            expect 0 min
            {Path(1, 2, 6, 10, 11, 12)}
            click startBtn
            expect Draw a path to the goal first
            sleep 2
            {Path(1, 5, 9, 10, 11, 12)}
            expect can't walk that far
            check texts
            key escape
            expect Draw the path
            click btnGoBack
            expect Waits for a team
            """
        );
        Assert.Null(UIBaseCtrl.GetActivePopup());
        Assert.Equal(0, Away);
    }

    [Fact]
    public void AHeroFromALetterCanJoinTheTeamThatIsBeingChosen()
    {
        Open("Expedition", progress: 20051);
        Play($"{ToTeam}click 001");
        var popup = World.Find<ExpeditionUnitSelectCtrl>()!;
        // This hero arrives while the list is on top and is checked at once. The next one arrives
        // while the list is hidden, so its check has to wait until escape brings the list back.
        Receive(2521);
        // Here the path hides the list.
        Play("click readyToExploreBtn\nsleep 0.5");
        Receive(211);
        Play("key escape\nsleep 0.5");
        AssertListed(211);

        void Receive(int hero)
        {
            ReceiveHero(hero);
            if (popup.IsActivePopup())
                AssertListed(hero);
        }

        // Besides the new hero, the choice made before must survive in the list: one cell is
        // marked, and it is the same hero by unitNo.
        void AssertListed(int hero)
        {
            Assert.Contains(popup.HaveUnitList, cell => cell.UnitData.unitTableID == hero);
            var registered = Assert.Single(popup.HaveUnitList, cell => cell.isRegUnit);
            Assert.Equal(popup.RegUnitList[0].UnitData.unitNo, registered.UnitData.unitNo);
        }
    }

    [Fact]
    public void ATeamComesBackWithItsFindsAndExperienceAfterARestart()
    {
        Open("Expedition", progress: 20051);
        Play(ToTeam + SetOff + "wait AreaAdventureCard0");
        Assert.Equal(2, Away);
        var gold = Held(EWalletType.Gold);
        var exp = Player.netPlayerData.unitDatas.Values.Sum(hero => hero.unitExp);

        Restart("Expedition");
        Play(
            "wait upgradeBtn\nlater 25m\n"
                + ToTeam
                + "wait confirmBtn\nsleep 2\nexpect x500\ncheck texts\nkey enter\nexpect No area"
        );
        Assert.Equal(gold + 500, Held(EWalletType.Gold));
        Assert.Equal(exp + 2 * 200, Player.netPlayerData.unitDatas.Values.Sum(hero => hero.unitExp));
        Assert.Equal(0, Away);
        Assert.Empty(Saved.expeditionExploreEndTime);
    }

    [Fact]
    public void ATeamIsCalledBackOrHurriedAndARefusalChangesNothing()
    {
        Open("Expedition", progress: 20051);
        const string Visit =
            "wait AreaAdventureCard0\nclick AreaAdventureCard0\nwait nowDoneNeedRubyBtn\nsleep 0.3\ncheck texts\n";
        Play(ToTeam + SetOff + Visit + "click cancelBtn\nsleep 0.5\nexpect Waits for a team");
        Assert.Equal(0, Away);

        Play("click AreaAdventureCard0\n" + SetOff + Visit + "click nowDoneNeedRubyBtn\nwait hurryBtn\nsleep 0.3");
        var rubies = Held(EWalletType.Cash);
        // The rubies go on the server without the client being told, so the hurry button still
        // sends its request and the server refuses it. The team must stay away after that.
        OnServer(call => call.Purse.Pay(eShopPriceType.RUBY, rubies));
        Play("click hurryBtn\nsleep 0.5\nkey escape\nsleep 0.5");
        Assert.Equal(2, Away);
        OnServer(call => call.Gifts.Give(eTableType.ITEM, (int)FIXED_ITEM_ID.Ruby, rubies));
        var hurry = World.Find<AreaExploreRubyDoneCtrl>()!;
        hurry.OnBtnRubyDone();
        // Called twice in a row, like a double click: 5 rubies are paid, not 10.
        hurry.OnBtnRubyDone();
        Play("wait confirmBtn\nsleep 0.3\nkey escape");
        Assert.Equal(rubies - 5, Held(EWalletType.Cash));
        Assert.Null(UIBaseCtrl.GetActivePopup());
    }

    [Fact]
    public void ATeamThatIsAwayAgainAfterTheClockWasSetBackCostsNoRubies()
    {
        Open("Expedition", progress: 20051);
        // The price of hurrying is looked at, and not paid.
        Play(ToTeam + SetOff + "wait AreaAdventureCard0\nclick AreaAdventureCard0\nwait nowDoneNeedRubyBtn\nsleep 0.3");
        Play("click nowDoneNeedRubyBtn\nwait hurryBtn\nsleep 0.3\nkey escape\nsleep 0.3\nkey escape\nsleep 0.3");
        var rubies = Held(EWalletType.Cash);
        Clock.Skip(TimeSpan.FromMinutes(25));
        // The client has to notice the finished walk before the clock goes back, or the case would
        // not arise.
        Until(() => World.Find<AreaSlot>()!.ServerCardData.CardStatusType == eCardStatusType.EXPLORE_COMPLETE, "the team");
        // 25 - 20 leaves 5 minutes of the walk gone, so the team is on its way again, and a click
        // on the card must neither end the walk nor pay for hurrying.
        Clock.Skip(TimeSpan.FromMinutes(-20));
        Play("click AreaAdventureCard0\nsleep 0.5\nwait AreaAdventureCard0");
        Assert.Equal((rubies, 2), (Held(EWalletType.Cash), Away));
        Assert.Equal(eCardStatusType.EXPLORE, World.Find<AreaSlot>()!.ServerCardData.CardStatusType);
    }
}
