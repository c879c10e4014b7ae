/*
 * Buys in the cash store and checks prices, mails, limits, windows and the ways in and out. Most
 * tests start with `Enter`, which gives the account its rubies and closes the first offer; `Press`
 * then opens the window of one of the goods and a script goes on from there. What was paid is read
 * from the client's wallet, and what was delivered from the server's mails through `Letters`. Two
 * small SDKs at the end of the country tests answer for the platform, and they are taken out again
 * in `finally`.
 */
using Kestrin.Client;
using Kestrin.Client.CashStore;
using Kestrin.Client.HalvornS;
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Server;
using static Kestrin.Data.UGameDefine;
using PackageScene = Kestrin.Client.CashStore.PackageProduct.Ctrl.MainCtrl;

namespace Kestrin.Desktop.Tests;

public sealed class StoreTests : ScreenTest
{
    static CashStoreMainCtrl Store => World.Find<CashStoreMainCtrl>()!;
    static int Rubies => Player.playerWallet.GetUserReource(EWalletType.Cash);

    /// <summary>Opens the store and closes the day's offer.</summary>
    void Enter(int rubies, Action<Call>? given = null)
    {
        // The rubies are set first and `given` runs after them, so a test can still override them
        // or add other currencies.
        Open(
            "Shop",
            call =>
            {
                call.Info.FreeRuby = rubies;
                given?.Invoke(call);
            }
        );
        Play("wait spot1\nsleep 0.6\ncheck texts\nkey escape\nsleep 0.1");
    }

    void Press(int goods)
    {
        // Clicks the button of the cell itself, so it works for cells that a script couldn't reach
        // by name. It throws when the goods aren't in the store or have no button; the pause lets
        // the window open.
        Store.GetProduct(goods)!.GetPurchaseBtn()!.Click();
        Play("sleep 0.2");
    }

    int Letters(int item)
    {
        var count = 0;
        // Counts letters, not amounts: a letter with ten tickets counts as one. The count is
        // filled in before `OnServer` returns, so it can be given back at once.
        OnServer(call => count = call.Account.Mails.Count(mail => mail.RecvType == eMailRecv.SHOP && mail.ItemId == item));
        return count;
    }

    [Fact]
    public void ADoubleClickBuysOnceAndOneRubyShortLeadsToTheRubyTab()
    {
        // One short of two purchases at 120: the first leaves 119, so the second must fail for a
        // single ruby.
        Enter(rubies: 239);
        Press(111);
        Play("check texts");
        var buy = World.Find<PurchaseSingleProductPopupCtrl>()!.purchaseBtn;
        buy.Click();
        buy.Click();
        // A third attempt past the button, to show that the purchase itself refuses a second run
        // and not only the button.
        Store.popupCtrl.productPurchaseCtrl.PurchaseProduct(Store.GetProduct(111)!);
        Play("sleep 0.1\nwait It's yours, and waiting in your mail.\nsleep 0.3\nclick OK\nsleep 0.2");
        Assert.Equal((119, 1), (Rubies, Letters(Items.SummonTicket)));
        Assert.NotNull(Store.GetProduct(Goods.MorePlaces));

        Press(111);
        // With 119 rubies the purchase turns into a list of ways to get more, and the third one
        // leads to the ruby tab.
        Play("click buyBtn\nwait way3\nsleep 0.2\nclick go3\nsleep 0.2");
        Assert.Equal(CashStoreMainCtrl.CATEGORY_TOGGLE.Ruby, Store.CurrentCategoryToggle);
        Press(131);
        Play("click buyBtn\nsleep 0.3\nexpect You need more honour points\nclick OK\nsleep 0.2");
        // After the refusal nothing may stay open, or the next click in the store would go to a
        // forgotten window.
        Assert.Null(UIBaseCtrl.GetActivePopup());
    }

    [Fact]
    public void TheAmountOwnedBearsTheCurrencysIconSinceItStandsBelowTheGoods()
    {
        Enter(rubies: 0);
        Press(110);
        var popup = World.Find<PurchaseSingleProductPopupCtrl>()!;
        Play("expect Owned : ");
        Assert.NotEmpty(popup.held.icon.SpriteName);
        // Both icons must be the same, as the amount owned is in the currency of the price. The
        // check before it rules out two empty names that would also be equal.
        Assert.Equal(popup.price.icon.SpriteName, popup.held.icon.SpriteName);
        Play("key escape\nsleep 0.2");

        Press(111);
        Play("expect not Owned : ");
    }

    [Fact]
    public void ALostPurchaseIsPaidAndDeliveredOnce()
    {
        Enter(rubies: 100);
        Press(113);
        // The first request never gets through, and the purchase is then repeated by hand. 100 -
        // 40 = 60 and one letter show that it was booked once.
        LoseRequest(() => Play("click buyBtn"));
        Play("click Try again\nwait It's yours, and waiting in your mail.");
        Assert.Equal((60, 1), (Rubies, Letters(Items.Gold)));
    }

    /// <summary>One row for each popup that buys.</summary>
    [Theory]
    [InlineData(113, "buyBtn", 40)]
    [InlineData(Goods.MorePlaces, "placesBtn", 30)]
    [InlineData(Goods.NewName, "buyBtn", 100)]
    [InlineData(101, "boxBtn", 25)]
    [InlineData(506, "spot2/002/buyBtn", 120)]
    [InlineData(512, "specialBtn", 50)]
    [InlineData(514, "lowCostBtn", 30)]
    public void ADoubleClickALostAnswerAndTheBackKeyPayAndDeliverOnce(int goods, string button, int price)
    {
        Enter(rubies: 1000);
        // Goods numbered above 500 lie on the package tab and must be brought into view first.
        if (goods > 500)
            Play("click tab2Package\nsleep 0.1");
        // Monthly packages have no cell of their own to press: 505 opens the window they share,
        // and the button's path picks the one that is meant.
        Press(Packages.IsMonthly(goods) ? 505 : goods);
        // A new name can't be bought before it has been checked, so this row has to go through the
        // check to reach the buying window.
        if (goods == Goods.NewName)
            Play("type Lee\nclick checkBtn\nwait This name is free. It suits you.\nclick nameConfirmBtn\nsleep 0.1");
        var buy = Driver.Find(button)!.Get<Button>()!;
        buy.Click();
        buy.Click();
        // The first of the two requests only asks; the second pays.
        var client = AWebClientModule.instance!.client;
        // Lets the first request be sent and answered undisturbed, so that the lost answer hits
        // the second, which is the one that pays.
        client.Process();
        client.Await();
        LoseAnswerImpatiently();
        Until(() => !Store.popupCtrl.productPurchaseCtrl.IsBusy);

        var left = 1000 - price;
        Assert.Equal((left, SceneName.Shop), (Rubies, CommonSceneManager.Instance.CurrentActiveScene()));
        var report = LastEvent("ItemBuy");
        // The event has to tell the price, the rubies before and the rubies after. For goods 113
        // that is "40 1000 960"; a second booking would show in the last number.
        Assert.Equal($"{price} 1000 {left}", $"{report["UseRuby"]} {report["BefRuby"]} {report["MyRuby"]}");
        Server.Game.Run(() =>
        {
            // Looked up by the name that the client now has. After the purchase of a new name the
            // account is found only if both sides have taken it over.
            var account = Server.Game.Store.FindAccount(Player.netPlayerData.userNick)!;
            Assert.Equal(left, account.Info.FreeRuby);
            Assert.Equal(1, account.Info._listPackageInfo.Find(bought => bought.GoodsId == goods)!.BuyCount);
            // The places grow from 60 to 68, once, and stay at 60 for all other goods.
            Assert.Equal(goods == Goods.MorePlaces ? 68 : 60, account.Info.UnitSlotMaxCount);
            var letters = account.Mails.Where(mail => mail.RecvType == eMailRecv.SHOP).Select(mail => mail.ItemId).ToList();
            // Each item in the goods must have come in exactly one letter; none means undelivered
            // and two means delivered twice.
            foreach (var (_, item, _) in Array.Find(Goods.All, one => one.Id == goods)!.Content)
                Assert.Single(letters, item);
        });
    }

    [Fact]
    public void EveryCurrencyBuysOnceAndThenRunsShort()
    {
        // Each currency is enough for one purchase but not for a second, so every case sees both a
        // sale and a refusal.
        Enter(
            rubies: 0,
            call =>
            {
                call.Info.FriendshipPoint = 900;
                call.Info.HonorPoint = 300;
                call.Gifts.Give(eTableType.ITEM, 70, 120);
                call.Gifts.Give(eTableType.ITEM, Items.EventMoney, 120);
            }
        );
        (string Tab, int Goods)[] cases =
        [
            ("tab3Summon", 110),
            ("tab6Ruby", 131),
            ("tab7RegionRaid", 114),
            ("tab8OperationEvent", 121),
        ];
        foreach (var (tab, goods) in cases)
        {
            Play($"click {tab}\nsleep 0.1");
            Press(goods);
            Play("check texts\nclick buyBtn\nwait It's yours, and waiting in your mail.\nsleep 0.3\nclick OK\nsleep 0.2");
            Press(goods);
            // The second try must end with a message other than the thanks, and after it is closed
            // no window may be left for the next tab.
            Play("click buyBtn\nwait OK\nsleep 0.3\nexpect not It's yours\nclick OK\nsleep 0.2");
            Assert.Null(UIBaseCtrl.GetActivePopup());
        }
        // Three of the four purchases bring a high summon ticket and one brings rubies. The event
        // money, of which 120 were given, is used up.
        Assert.Equal((3, 1), (Letters(Items.HighSummonTicket), Letters(Items.Ruby)));
        Assert.Equal(0, Player.netPlayerData.GetCollectItemInfoCount(Items.EventMoney));
    }

    [Fact]
    public void ASoldOutBoxIsBackAtMidnightWhileTheStoreIsOpen()
    {
        Enter(rubies: 0, call => call.Info.Gold = 80_000);
        Press(103);
        Play("click boxBtn\nwait gifts\nclick closeBtn\nclick tab2Package\nsleep 0.1");
        // One purchase sells the box out, and it leaves the list. A day later, with the store
        // still open, it must be back without the scene being entered again.
        Assert.Null(Store.GetProduct(103));
        Play("later 1d\nsleep 8");
        Assert.NotNull(Store.GetProduct(103));
    }

    [Fact]
    public void APackageOpensFromTheCounterAndNoneWhileCashProductsAreOff()
    {
        Enter(rubies: 0);
        var shop = new ShopGoodsRes { Goods = Store.CategoryInProductList, GoodsItem = Store.ProductList };
        // Sells from the counter with the store's own lists, as a caller elsewhere would with an
        // answer from the server.
        PurchaseCounter.Sell(shop.Goods.Find(goods => goods.GoodsId == 529)!, shop);
        Play("wait purchaseBtn");
        // The success of a cash purchase is reported by hand, since no payment is made here. The
        // window must then close by itself.
        World.Find<PackageScene>()!.ResponsePurchaseSuccessCashItem(null, null);
        Play("sleep 0.3\nclick OK\nsleep 2");
        Assert.Null(World.Find<PackageScene>());
        Assert.True(PackageScene.IsOpenPackage(ePackageCate.PACKAGE_LEVEL_FIFTEEN));

        Player.IsCashProductOff = true;
        // The ruby tab is asked for while cash products are off, so the store has to fall back to
        // the summon tab.
        Player.goToCashStoreCategory = CASH_STORE_DIRECT_CATEGORY.Ruby;
        Store.SetProductCategoryToggle();
        Play("sleep 0.1\nexpect not For you");
        Assert.Equal(CashStoreMainCtrl.CATEGORY_TOGGLE.Summon, Store.CurrentCategoryToggle);
    }

    [Theory]
    [InlineData("KR", "asia", true, false, false)]
    [InlineData("TW", "asia", false, true, false)]
    [InlineData("JP", "Japan", false, false, true)]
    public void TheSmallPrintFollowsTheCountry(string country, string region, bool terms, bool note, bool rules)
    {
        Open("Preparing");
        // The configuration is static and would reach later tests, so it is put back in `finally`
        // even when a check fails.
        var usual = SettingConfigScript.KestrinConfig;
        try
        {
            SettingConfigScript.KestrinConfig = new() { settings = [new() { type = "DEV" }] };
            // Set before the session is created, so that the session already sees the country and
            // region of this row.
            Bridge.Use(new RegionalSdk(country, region));
            Client.HalvornS.Session.CreateSession();
            Menus.GoTo(SceneName.Shop);
            Play("wait spot1\nsleep 0.6\ncheck texts");
            var print = Store.popupCtrl.monthlyCtrl.smallPrint;
            // In each row exactly one of the three is shown, so the comparison also catches a text
            // that appears in the wrong country.
            Assert.Equal(
                (terms, note, rules),
                (print.clauseRoot.ActiveSelf, print.taiwanRuleDesc.ActiveSelf, Store.japanRuleBtn.ActiveSelf)
            );
        }
        finally
        {
            SettingConfigScript.KestrinConfig = usual;
            Bridge.Use(null);
        }
    }

    /// <summary>
    /// Answers only the two questions about country and region; for other operations it gives null.
    /// </summary>
    internal sealed class RegionalSdk(string country, string region) : INativeSdk
    {
        public object? Call(string operation, params object?[] arguments) =>
            operation switch
            {
                "hvg_session_getJoinedCountryCode" => country,
                "hvg_session_getRegion" => region,
                _ => null,
            };
    }

    /// <summary>Young players tell their age on a page of the publisher, which they may also close without a word.</summary>
    sealed class AskingSdk : INativeSdk
    {
        readonly RegionalSdk usual = new("JP", "Japan");
        object? listener;

        /// <summary>
        /// The age level that the next answer reports. It starts at -1, with which the store asks
        /// the player; the test sets 2 to go on to the sale.
        /// </summary>
        public int Told { get; set; } = -1;
        public int Asked { get; private set; }

        public object? Call(string operation, params object?[] arguments)
        {
            switch (operation)
            {
                case "hvg_terms_of_service_setTermsOfServiceListener":
                    // The last argument is the number of the handler. It is kept because the
                    // answer is due at a later operation, which doesn't name the listener again;
                    // without it `Answer` would write a broken message.
                    listener = arguments[^1];
                    return null;
                case "hvg_terms_of_service_execute":
                    Answer(listener, $"\"responseType\":1,\"responseDictionary\":{{\"buyLimitLevel\":{Told}}}");
                    return 0;
                // Counts the page as asked and closes it at once, as a player would who says
                // nothing.
                case "hvg_uiview_show":
                    Asked++;
                    Answer(arguments[^1], $"\"uiviewState\":{(int)UIViewState.CLOSED}");
                    return null;
                default:
                    return usual.Call(operation, arguments);
            }
        }

        /// <summary>
        /// Answers in the next frame and not within the call, so the caller has finished its own
        /// work before its handler runs.
        /// </summary>
        static void Answer(object? handler, string fields) =>
            CallbackManager.HalvornGameObject.CallbackNextFrame($"{{\"handlerNum\":{handler},{fields}}}");
    }

    [Fact]
    public void InJapanNothingIsSoldBeforeTheAgeIsKnownAndItIsAskedOnce()
    {
        // Enough for two purchases at 120. Just one is made, so 120 must be left at the end.
        Open("Preparing", call => call.Info.FreeRuby = 240);
        var sdk = new AskingSdk();
        try
        {
            Bridge.Use(sdk);
            HVSDKController.Instance.InitSession();
            Menus.GoTo(SceneName.Shop);
            Play("wait spot1\nsleep 0.6\nkey escape\nsleep 0.1");
            Press(111);
            // The age is still unknown after the page was closed, so it was asked once and no
            // buying window opened.
            Assert.Equal((1, null), (sdk.Asked, UIBaseCtrl.GetActivePopup()));
            sdk.Told = 2;
            Press(111);
            Play("click buyBtn\nwait It's yours, and waiting in your mail.\nsleep 0.3\nclick OK\nsleep 0.2");
            Press(111);
            // The third press must not ask again: the count stays at 2, and the buying window
            // opens directly.
            Assert.Equal((2, 120), (sdk.Asked, Rubies));
            Assert.NotNull(UIBaseCtrl.GetActivePopup());
        }
        finally
        {
            Bridge.Use(null);
        }
    }

    [Fact]
    public void APackageWhoseRequestIsRefusedLeavesTheStoreOpen()
    {
        Enter(rubies: 0);
        Play("click tab2Package\nsleep 0.1");
        // The first press has its request refused and must leave no half-open window. The second
        // press shows that the same cell still works.
        RefuseRequest(() => Press(529));
        Assert.Null(World.Find<PackageScene>());
        Press(529);
        Play("wait purchaseBtn\nkey escape\nsleep 0.1");
        Assert.Null(UIBaseCtrl.GetActivePopup());
    }

    [Fact]
    public void ThePictureOfGoodsSellsThemToo()
    {
        Enter(rubies: 120);
        // Presses at a point on the picture and not on the button of the cell; 120 rubies pay for
        // exactly one.
        Play("press 388,330\nrelease\nsleep 0.2\nclick buyBtn\nwait It's yours, and waiting in your mail.");
        Assert.Equal((0, 1), (Rubies, Letters(Items.SummonTicket)));
    }

    [Fact]
    public void EveryTabShowsIconsAndEveryPackageItsWindow()
    {
        Enter(rubies: 0);
        foreach (var tab in Enum.GetValues<CashStoreMainCtrl.CATEGORY_TOGGLE>())
        {
            Store.SetToggleFocus((int)tab);
            Play("sleep 0.1\ncheck texts");
            Assert.NotEmpty(Store.DrawProductList);
            // A cell has several icons for different kinds of goods, and exactly one may be
            // active: none leaves a blank cell and two lie over each other.
            Assert.All(
                Store.DrawProductList.OfType<CashStoreItemSlot>(),
                cell => Assert.Single(cell.iconRoot.Append(cell.eventProductItemRoot!), icon => icon.ActiveSelf)
            );
        }
        Play("click tab2Package\nsleep 0.1");
        // A list of its own, taken before the windows are opened, so the loop isn't disturbed if
        // the store draws its cells again.
        var shown = Store.DrawProductList.FindAll(cell => cell.PriceType == eShopPriceType.CASH);
        Assert.Equal(17, shown.Count);
        foreach (var id in shown.Select(cell => cell.productServerData.GoodsId))
        {
            Press(id);
            Play("wait purchaseBtn\ncheck texts");
            // Three of the packages already belong to the player and say so. For the others the
            // button leads to the notice that no money is taken.
            Play(
                id is 501 or 525 or 545
                    ? "expect Yours already"
                    : "click purchaseBtn\nsleep 0.2\nexpect the game takes none\nclick OK\nsleep 0.2"
            );
            Play("key escape\nsleep 0.1");
            Assert.Null(World.Find<PackageScene>());
        }
        // Opening the windows marks the ten-day offer as seen today, while the big sale must stay
        // unmarked.
        Assert.Equal(Packages.Today, UClientGameDataUtil.clientData.package10DayToday);
        Assert.NotEqual(Packages.Today, UClientGameDataUtil.clientData.packageBigSale);
    }

    [Fact]
    public void BoxesAndPackagesCountDownAndSoldOutOnesLeave()
    {
        Enter(rubies: 1000);
        Press(101);
        Play("check texts\nclick boxBtn\nwait gifts\ncheck texts\nclick closeBtn\nclick tab2Package\nsleep 0.1");
        var box = (CashStoreItemSlot)Store.GetProduct(101)!;
        Assert.Equal(("Left: 2/3", false), (box.goodsLimitCount!.Text, box.GetPurchaseBtn()!.IsGrey));
        // The count is raised on the client and the screen told to refresh, to see the button turn
        // grey without two more purchases.
        Store.OperationEventGoodsLimit.Find(limit => limit.GoodsId == 101)!.BuyCount = 3;
        UIBaseCtrl.RunningSceneInPlayerResourceUpdate();
        Assert.True(box.GetPurchaseBtn()!.IsGrey);
        const string Done = "\nwait It's yours, and waiting in your mail.\nsleep 0.3\nclick OK\nsleep 0.2";
        // Three purchases use up the limit of 512, which must then leave the list.
        for (var n = 0; n < 3; n++)
        {
            Press(512);
            Play("check texts\nclick specialBtn" + Done);
        }
        Assert.Null(Store.GetProduct(512));
        Press(514);
        Play("check texts\nclick lowCostBtn" + Done);
        Press(505);
        Play("click spot2/002/buyBtn" + Done);
        Assert.Null(UIBaseCtrl.GetActivePopup());
        // The box once, 512 three times, 514 once and the monthly package once: 1000 - 25 - 150 -
        // 30 - 120 = 675.
        Assert.Equal(1000 - 25 - 3 * 50 - 30 - 120, Rubies);
    }

    [Fact]
    public void OnlyACheckedNameCanBeBoughtAndThenItRests()
    {
        Enter(rubies: 300);
        Press(Goods.NewName);
        var popup = Store.popupCtrl.nickNameDuplicateCheckPopupCtrl;
        // This name is taken. The message must still stand in the window after the dialog has been
        // closed.
        Play("type Ada\nclick checkBtn\nwait OK\nsleep 0.5\nkey escape\nsleep 0.2");
        Assert.Equal("Another ship has that name. Try a new one.", popup.checkResultLabel.Text);
        // Thirteen letters, one more than allowed. The last step selects them all, so that the
        // next name replaces them.
        Play("type Persephonessa\nclick checkBtn\nexpect A name takes 2 to 12 characters.\nkey leftcontrol+a");
        Play("type Lee\nclick checkBtn\nwait This name is free. It suits you.\ntype Leena");
        // The name was changed after its check, so the earlier result no longer counts and the
        // button must be off until it is checked again.
        Assert.False(popup.confirmBtn.IsEnabled);
        // Read from the field, since typing adds to what already stands there and the result isn't
        // simply the last word typed.
        var name = popup.nameInput.Value;
        Play("click checkBtn\nwait This name is free. It suits you.\nclick nameConfirmBtn\nsleep 0.1\nclick buyBtn");
        Play("wait It's yours. Have fun with it.\nsleep 0.3\nclick OK\nsleep 0.2\nexpect Back in\ncheck texts");
        Assert.Equal(name, Player.netPlayerData.userNick);
        Press(Goods.NewName);
        // The name has just been changed and now has to rest, so the press must not open the
        // window again.
        Assert.False(popup.IsActivePopup());

        Press(Goods.MorePlaces);
        Play("expect 68\nclick placesBtn\nwait It's yours. Have fun with it.");
        Assert.Equal(68, Player.netPlayerData.unitInvenMaxCount);
    }

    [Fact]
    public void MissingGoldIsBoughtOnTheSpotOrInTheStoreAndTheWayLeadsBack()
    {
        // 40 rubies, just the price of the gold that is bought on the spot.
        Open("TimeShop", call => call.Info.FreeRuby = 40);
        Play("wait productRefreshBtn\nsleep 3.5");
        CommonTopMenuPopupManager.getOperatorPopup?.OpenWindow(GetOperatorContentType.GuideGoldCharge);
        Play("wait goods3\ncheck texts\nclick goods3/purchaseRubyBtn\nsleep 0.2\nclick buyBtn");
        Play("wait It's yours, and waiting in your mail.\nsleep 0.3\nclick OK\nsleep 0.3");
        Assert.Equal((0, 1), (Rubies, Letters(Items.Gold)));
        // The counter must leave once the purchase is done, so that the player is back at the
        // stall.
        Assert.Null(World.Find<PurchaseCounter>());

        CommonTopMenuPopupManager.getOperatorPopup?.OpenWindow(GetOperatorContentType.GuideGoldCharge);
        // The second way out goes through the store, on its gold tab. The back key at the end must
        // return to the time store and not to the lobby.
        Play("wait goods3\nclick go2\nwait spot1\nsleep 0.6\nkey escape\nsleep 0.1");
        Assert.Equal(CashStoreMainCtrl.CATEGORY_TOGGLE.Charge, Store.CurrentCategoryToggle);
        Play("key escape\nwait productRefreshBtn");
    }

    [Fact]
    public void TheLobbyOffersItsPackagesInTurnAndNoMoreThanAllowed()
    {
        Open("Preparing", call => call.Info.Exp = 1_000_000);
        // The row holds how many packages the lobby may offer. It is shared with other tests, so
        // the old value comes back in `finally`.
        var limit = UGameTableManager.Instance.GetDefineTable(79)!;
        var usual = limit.value;
        limit.value = 2;
        try
        {
            UIBaseCtrl.GetLobbyMenuData().lobbyPackage =
            [
                (int)ePackageCate.PACKAGE_TOP_10,
                (int)ePackageCate.PACKAGE_LEVEL_FIVE,
                (int)ePackageCate.PACKAGE_EVENT,
            ];
            Menus.GoTo(SceneName.Lobby);
            Play("wait Thank you\nsleep 1");
            // Other windows may come before the packages. They are closed one by one until the
            // first package appears or nothing is open.
            while (World.Find<PackageScene>() == null && UIBaseCtrl.GetActivePopup() != null)
                Play("key escape\nsleep 1");
            // The limit is 2, so the third package of the list must not appear.
            Play("wait Favourites\nkey escape\nwait Lantern Parcel\nkey escape\nsleep 1\nexpect not Festive Parcel");
        }
        finally
        {
            limit.value = usual;
        }
        var settings = UClientGameDataUtil.clientData;
        // The two packages that were shown carry today's mark, the third has none, and the index
        // has moved on to 2.
        Assert.Equal(
            (Packages.Today, Packages.Today, "", 2),
            (
                settings.packageTop10,
                settings.packageProductAccountLevel,
                settings.packageProductEvent,
                settings.lobbyPackageShowIndex
            )
        );
    }

    [Fact]
    public void ASummonThatCannotBeRepeatedLeadsToTheRubyTabAndBack()
    {
        Open("HeroSummon", call => call.Info.FreeRuby = 60);
        const string Summon = "wait summonRubyBtn\nsleep 1\nclick summonRubyBtn\n";
        Play(Summon + "wait confirmBtn\nclick confirmBtn");
        Play(Summon + "sleep 0.5\nclick confirmSummonBtn\nwait skipBtn\nsleep 0.5\nclick skipBtn\nwait againBtn\nsleep 3");
        // The picture of a hero doesn't come with each summon, so it is touched only if it is
        // there.
        World.Find<Client.Summon.HeroSummonIllustCtrl>()?.OnBtnTouch();
        Play("sleep 0.1\nclick againBtn\nsleep 0.5\nclick Yes\nwait storeBtn\nclick storeBtn");
        Play("wait spot1\nsleep 0.6\nkey escape\nsleep 0.1");
        // The rubies don't reach for a second summon, so the store opens on its ruby tab, and the
        // back key leads to the summon again.
        Assert.Equal(CashStoreMainCtrl.CATEGORY_TOGGLE.Ruby, Store.CurrentCategoryToggle);
        Play("key escape\nwait summonRubyBtn");
    }

    [Fact]
    public void TheRareWindowsOpenAndClose()
    {
        Open("ShopWidgets");
        // Goes through the windows in one run, closing each before the next is opened, so that a
        // window left open would catch the following click.
        Play(
            """
            sleep 0.2
            expect Left: 3/3
            click rulesBtn
            click tab2
            expect Rubies count only in this game
            click CloseButton
            click monthlyBtn
            wait spot3/003
            click spot3/003/buyBtn
            sleep 0.3
            expect product code: 507
            click OK
            sleep 0.3
            click CloseButton
            sleep 0.1
            click questionBtn
            wait purchaseBtn
            click YesButton
            sleep 0.1
            """
        );
        Assert.Null(World.Find<PackageScene>());
    }
}
