/*
 * Buys at the time store, the ruby shop and the festival's wheel, and checks that each purchase is
 * paid once, on the screen and on the server. Tests set up the account through the callback of
 * `Open`, play scripts built from `Filled` and `Bought`, and read the results from `Shop`,
 * `Wealth` and `OnServer`. Client and server each hold their own counts, and several tests change
 * just one side to bring about a refusal.
 */
using Kestrin.Client;
using Kestrin.Client.TimeStore;
using Kestrin.Client.TimeStore.Popup;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Desktop.Tests;

/// <summary>The time store, the ruby shop and the festival's prize wheel.</summary>
public sealed class StallTests : ScreenTest
{
    /// <summary>
    /// Waits for the first cell and 3.5 seconds more before anything is clicked. Both scripts end
    /// with a line break, so that further steps can be joined to them.
    /// </summary>
    const string Filled = "wait grid/001\nsleep 3.5\n";
    const string Bought = "wait It's yours, and waiting in your mail.\nsleep 0.3\nclick OK\nwait sold\n";

    static _TIMESHOP Shop => World.Find<StallCtrl>()!.StoreInfo!;
    static int Rubies => Player.playerWallet.GetUserReource(EWalletType.Cash);
    /// <summary>
    /// Goods may cost rubies or gold, so the sum is compared and a test needn't know the currency:
    /// 200 rubies and 50,000 gold make 50,200, and any price comes off that.
    /// </summary>
    static int Wealth => Rubies + Player.playerWallet.GetUserReource(EWalletType.Gold);

    [Fact]
    public void GoodsAreSoldOnceAndStaySoldOverARestartUntilTheClockRunsOut()
    {
        Open(
            "TimeShop",
            call =>
            {
                call.Info.FreeRuby = 200;
                call.Info.Gold = 50_000;
            }
        );
        Play(Filled + "check texts\nclick grid/001\nsleep 0.1\ncheck texts");
        var goods = Shop.Goods[0];
        var buy = ((StallPopup)UIBaseCtrl.GetActivePopup()!).confirmBtn;
        // The second click arrives before the world has moved on. If both were to count, the
        // wealth below would be short by two prices.
        buy.Click();
        buy.Click();
        Play(Bought);
        Assert.Equal(50_200 - goods.nPriceQty, Wealth);

        var renewal = Shop.RenewalTime;
        ChooseLanguage("Korean");
        Restart("TimeShop");
        Play(Filled + "wait sold\nexpect not Sold\ncheck texts");
        // The same renewal time after a restart means that the stock wasn't drawn anew. Three
        // hours later it must have been: nothing is marked as sold and the first goods are
        // different.
        Assert.Equal(renewal, Shop.RenewalTime);
        Play("later 3h\nsleep 2\n" + Filled);
        Assert.Empty(Shop.PuchasedGoodsIds);
        Assert.NotEqual(goods.nGoodsId, Shop.Goods[0].nGoodsId);
    }

    /// <summary>
    /// A null price stands for goods, whose price is read from the shop and which arrive by mail.
    /// The given prices are for opening a place, 40, and for the second renewal, 20, after a free
    /// one; those send no mail.
    /// </summary>
    [Theory]
    [InlineData("TimeShop", "click grid/008", 40)]
    [InlineData("TimeShop", "click productRefreshBtn\nclick freeBtn\nsleep 4.5\nclick productRefreshBtn", 20)]
    [InlineData("TimeShop", "click grid/001", null)]
    [InlineData("RubyShop", "click grid/001", null)]
    public void ADoubleClickALostAnswerAndTheBackKeyPayOnce(string scene, string ask, int? price)
    {
        Open(
            scene,
            call =>
            {
                call.Info.FreeRuby = 200;
                call.Info.Gold = 50_000;
            }
        );
        Play(Filled + ask + "\nsleep 0.1");
        var left = 50_200 - (price ?? Shop.Goods[0].nPriceQty);
        var buy = ((StallPopup)UIBaseCtrl.GetActivePopup()!).confirmBtn;
        buy.Click();
        buy.Click();
        LoseAnswerImpatiently();
        Play("sleep 1");
        // The scene is part of the check because the back key must not leave the shop while the
        // purchase is under way.
        Assert.Equal((left, scene), (Wealth, $"{CommonSceneManager.Instance.CurrentActiveScene()}"));
        OnServer(call =>
        {
            Assert.Equal(left, call.Info.Gold + call.Info.FreeRuby + call.Info.Ruby);
            Assert.Equal(price == null ? 1 : 0, call.Account.Mails.Count(mail => mail.RecvType == eMailRecv.SHOP));
        });
    }

    [Fact]
    public void ARefusedPurchaseLeavesTheStallUsable()
    {
        Open("RubyShop", call => call.Info.FreeRuby = 500);
        Play(Filled + "click grid/001");
        // Only the server loses the rubies. The client still counts 500 and sends its request, so
        // the refusal comes from the server.
        OnServer(call => call.Info.FreeRuby = 0);
        Play("click buyBtn\nwait OK\nsleep 0.3\nclick OK\nsleep 0.3");
        OnServer(call => call.Info.FreeRuby = 500);
        // Buys without clicking the goods again, so the window must have stayed open and its
        // button must work after the refusal.
        Play("click buyBtn\n" + Bought);
    }

    [Fact]
    public void ARefusedListLeavesTheGoodsAndTheirClock()
    {
        Open("TimeShop");
        Play(Filled);
        // Remembered from before the refused request. The goods must still be shown after it, and
        // their clock must still run, so that three hours later others take their place.
        var goods = Shop.Goods[0].nGoodsId;
        RefuseRequest(World.Find<StallCtrl>()!.ResetScene);
        Play("wait grid/001\nlater 3h");
        Until(() => Shop.Goods[0].nGoodsId != goods);
    }

    [Fact]
    public void TheWheelCannotBeLeftBeforeItsPrizeIsShown()
    {
        Open("FestivalShop", call => call.Info.FestivalCoin = 60);
        Play("wait choiceBtn\nsleep 0.6\nclick choiceBtn\nsleep 0.5\nkey escape");
        Until(() => UGameProtocol.instance.AwaitsAnswer);
        LoseAnswerImpatiently();
        Play("wait continueGachaBtn");
        // A turn costs 30 coins. 30 left of 60 means that it was paid once, in spite of the back
        // key and the lost answer.
        OnServer(call => Assert.Equal(30, call.Info.FestivalCoin));
    }

    [Fact]
    public void TheWheelStandsStillWhileNoHeroHasAPlace()
    {
        Open(
            "FestivalShop",
            call =>
            {
                call.Info.FestivalCoin = 60;
                // As many places as heroes, so not one is free and the wheel must refuse before it
                // takes any coins.
                call.Info.UnitSlotMaxCount = (short)call.Info._listUnitInfo.Count;
            }
        );
        Play("wait choiceBtn\nsleep 0.6\nclick choiceBtn\nsleep 0.5");
        Assert.Equal(UISystemDialog.instance, UIBaseCtrl.GetActivePopup());
        Play("check texts\nkey escape\nsleep 4");
        Assert.Equal(
            (SceneName.FestivalShop, null),
            (CommonSceneManager.Instance.CurrentActiveScene(), UIBaseCtrl.GetActivePopup())
        );
        OnServer(call => Assert.Equal(60, call.Info.FestivalCoin));
        // The place is added on both sides, since the client checks its own count and would go on
        // refusing after a change on the server alone.
        OnServer(call => call.Info.UnitSlotMaxCount++);
        Player.netPlayerData.unitInvenMaxCount++;
        Play("click choiceBtn\nwait continueGachaBtn");
    }

    [Fact]
    public void ADrawnTitleJoinsThoseThatThePlayerHasAndWears()
    {
        var worn = 0;
        Open(
            "FestivalShop",
            call =>
            {
                worn = call.Tables.GetItemTableList().Find(item => item.type == (int)eItemType.UNIT_TITLE)!.id;
                call.Info._listAcquiredTitle.Add(worn);
                call.Info._listUnitInfo[0]._nTitleId = worn;
            }
        );
        Play("wait choiceBtn\nsleep 0.6");
        List<FestivalStoreBuyRes> draws = [];
        // Draws until the second title has come. The loop ends right on that draw, so the last
        // entry is a title and can be shown as the result below.
        while (draws.Count(draw => draw.SummonCate == eSummonCate.Title) < 2)
        {
            var count = draws.Count;
            // Refilled before each draw: coins for one turn, room for heroes and an empty orb
            // list, so that no number of draws runs into a shortage.
            OnServer(call =>
            {
                call.Info.FestivalCoin = 30;
                call.Info.UnitSlotMaxCount = 500;
                call.Info._listOrbInfo.Clear();
            });
            UGameProtocol.instance.RequestFestivalGacha(answer => draws.Add((FestivalStoreBuyRes)answer), null);
            Until(() => draws.Count > count);
        }
        World.Find<Client.Festival.Shop.MainCtrl>()!.OnResponseGachaSuccess(draws[^1]);
        Play("wait titleDescRoot\ncheck texts");
        // Compares the order as well as the content: the client must list the titles just as the
        // server does.
        OnServer(call => Assert.Equal(call.Info._listAcquiredTitle, Player.netPlayerData.titleDatas.Keys));
        // `Single` also fails when two heroes wear the title or none does, so a newly drawn title
        // must not disturb the one that is worn.
        var wearer = Player.netPlayerData.unitDatas.Values.Single(hero => hero.EquipTitle == worn);
        Assert.Equal(wearer.unitNo, Player.netPlayerData.titleDatas[worn].useUnitNo);
    }

    [Fact]
    public void PlacesOpenInOrderAndOnlyTheFirstRenewalIsFree()
    {
        // 60 rubies are just enough: 40 for the place and 20 for the paid renewal, with the free
        // one between them. The end at 0 proves both prices.
        Open("TimeShop", call => call.Info.FreeRuby = 60);
        Play(Filled + "click grid/009\nexpect Open the place before this one first.\nclick grid/008\nclick addBtn");
        Until(() => Shop.OpenSlotCount == 1);
        Assert.Equal(20, Rubies);
        foreach (var button in (string[])["freeBtn", "chargeBtn"])
        {
            // Read again in each round, because the renewal is recognised by the first goods
            // changing.
            var first = Shop.Goods[0].nGoodsId;
            Play($"sleep 0.1\nclick productRefreshBtn\nclick {button}");
            Until(() => Shop.Goods[0].nGoodsId != first);
            Play(Filled);
        }
        Assert.Equal(0, Rubies);
        Play("click productRefreshBtn\nwait way1");
    }

    [Fact]
    public void TheRubyShopSellsAndLeavesWhenItCloses()
    {
        Open("RubyShop", call => call.Info.FreeRuby = 500);
        // The client is told that the shop closes in an hour. Two hours later the stall must have
        // gone by itself.
        Player.worldEventList.Add(
            new _WORLD_EVENT { EventID = eWorldEvent.OPEN_RUBY_STORE, EndDateTime = Clock.UtcNow.AddHours(1) }
        );
        Play(
            Filled
                + "check texts\nclick grid/002\nclick buyBtn\n"
                + Bought
                + "sleep 0.1\nclick grid/002\nexpect That one is sold."
        );
        Assert.Equal(500 - Shop.Goods[1].nPriceQty, Rubies);
        Play("later 2h");
        Until(() => World.Find<StallCtrl>() == null);
    }

    [Fact]
    public void TheMapSaysWhenTheFestivalOpens()
    {
        Open("WorldMap");
        Play("wait goAndStopBtn\nsleep 1\nclick goAndStopBtn\nsleep 0.5\nexpect The festival opens after Myers 7.\ncheck texts");
        Assert.Equal(SceneName.WorldMap, CommonSceneManager.Instance.CurrentActiveScene());
    }

    [Fact]
    public void TheWheelTurnsWhileTheCoinsLast()
    {
        Open("FestivalLobby", call => call.Info.FestivalCoin = 60, progress: 20071);
        // The hub learns by itself what is open.
        Play("wait shopBtn\nsleep 0.6");
        Assert.NotEmpty(Player.festivalOpenContentsList);
        // Emptied and refilled on the client only, so that the same button is seen both refusing
        // and opening.
        Player.festivalOpenContentsList.Clear();
        Play("click shopBtn\nexpect The festival sleeps now.");
        Player.festivalOpenContentsList.Add((int)eCarolContentsType.STORE);
        // 60 coins last for two turns at 30. After the second there is no offer of another, and a
        // third try is refused; the back key then leads out step by step to the map.
        Play(
            """
            click shopBtn
            wait choiceBtn
            sleep 0.6
            click choiceBtn
            wait continueGachaBtn
            check texts
            click continueGachaBtn
            sleep 0.1
            wait closeBtn
            expect not Once more
            sleep 0.3
            key escape
            click choiceBtn
            expect You need more festival coins.
            key escape
            wait shopTent
            sleep 0.6
            key escape
            """
        );
        Until(() => CommonSceneManager.Instance.CurrentActiveScene() == SceneName.WorldMap);
        OnServer(call => Assert.Equal(0, call.Info.FestivalCoin));
    }
}
