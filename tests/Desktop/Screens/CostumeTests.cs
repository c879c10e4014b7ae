/*
 * Follows costumes from the shop to the wearer: buying, wearing, hiding, handing over and expiry,
 * seen in the shop, the lobby and battle. A test prepares the purse or wardrobe on the server
 * through Open, then steers the client with scripts and compares the figure's visual id with the
 * costume's or the hero's own. LobbyMenuData.Shared carries the hero to be shown and must be set
 * before Menus.GoTo. Restart makes the client read its state from the server again.
 */
using Kestrin.Client;
using Kestrin.Client.Battle;
using Kestrin.Client.Costume.Shop;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Desktop.Tests;

public sealed class CostumeTests : ScreenTest
{
    /// <summary>
    /// Ids of looks: a figure in costume carries 707 instead of the hero's own 701.
    /// </summary>
    const int Linnet = 701,
        LaundryDay = 707;

    /// <summary>
    /// Looked up anew at each use, so the tests see the data as it stands after the latest answer.
    /// </summary>
    static UNetworkUnitData Hero => Player.netPlayerData.FindUnitData(Player.netPlayerData.FindUnitToUnitNo(Linnet))!;

    static bool IsLaundryDay(ALobbyPawn figure) => figure.UnitVisualTableID == LaundryDay;

    /// <summary>The figure on the cards of the screens on which heroes grow.</summary>
    static void ExpectFigure(int look)
    {
        var card = new SceneObject("card").Add<UICharacterStatInform>();
        card.figureTexture = new SceneObject("figure", card.Object).Add<TextureWidget>();
        card.SetCharacterStatByData(Hero);
        // Compares the picture object itself, so it relies on Resources.Load returning the same
        // object for the same path.
        Assert.Same(Resources.Load<Picture>($"textures/figures/unit_{look}"), card.figureTexture.Picture);
    }

    [Fact]
    public void ABoughtCostumeIsWornInLobbyAndBattle()
    {
        // One more than the price of 15,000, so exactly 1 must be left after the restart.
        Open("CostumeMain", call => call.Info.Gold = 15_001, progress: 20051);
        Play(
            """
            wait themeGrid/000
            sleep 0.5
            check texts
            click Linnet
            wait grid/0001/price/buy1Btn
            sleep 1
            expect 0/2
            check texts
            click grid/0001/price/buy1Btn
            click Price/buy1Btn
            sleep 1
            expect The costume is yours. Put it on now?
            click OK
            wait wearerGrid/0001
            sleep 0.5
            click wearerGrid/0001
            expect Put this costume on Linnet?
            click OK
            sleep 1
            expect 1/2
            key escape
            wait themeGrid
            sleep 0.5
            key escape
            wait Lobby
            """
        );
        // The figure may still be loading when the lobby appears, so its look is awaited.
        Until(() => World.FindAll<ALobbyPawn>().Any(IsLaundryDay), "the costume in the lobby");

        Restart("Ways");
        Assert.Equal(1, Player.playerWallet.GetUserReource(EWalletType.Gold));
        Player.playerSceneData.firstStageSceneTableID = 20051;
        // The scene changes only in the callback, once the server has let the player in.
        UGameProtocol.instance.Req_StageEnterReq(
            () =>
                Player.SetLoadingToNextScene(
                    ESceneModeType.Scene_InGameStage,
                    Server.Game.Tables.GetStageScene(20051)!.scene_file
                ),
            null,
            20051,
            ESceneModeType.Scene_InGameStage
        );
        Play("wait Battle");
        Assert.Contains(World.FindAll<ARemotePawn>(), hero => hero.UnitVisualTableID == LaundryDay);
    }

    [Fact]
    public void AnOwnedHeroBuysHidesAndTakesOffItsCostume()
    {
        Open("Ways", call => call.Info.Gold = 15_000);
        LobbyMenuData.Shared.CurrentTargetUnitUID = Hero.unitNo;
        Menus.GoTo(SceneName.HeroInfomation);
        Play(
            "wait costumeButton\nsleep 1\nclick costumeButton\nwait grid/0002/price/buy1Btn\nsleep 1\nexpect Costume shop\nexpect Wearing it now"
        );
        Play("click grid/0002/price/buy1Btn");
        var shop = World.Find<MainCtrl>()!;
        var cell = World.FindAll<CostumeSlot>().First(slot => slot.CostumeInfoTable.id == LaundryDay);
        // Two purchases in a row, as from a double click. The purse holds the price of one, and
        // the count at the end of the test proves that only one costume was bought.
        shop.CheckPurchase(cell);
        shop.CheckPurchase(cell);
        Play("sleep 1\nclick OK\nsleep 1\ncheck texts\nclick lightOnOffBtn");
        Assert.True(cell.IsWearingSlot);
        Assert.True(IsLaundryDay(shop.unitCtrl.spwanPosition[0].PreviewUnit!));
        ExpectFigure(LaundryDay);

        // Hiding is not taking off: the costume stays on the hero with isShow false, while figure
        // and card return to the hero's own look.
        Play("click costumeOnOffBtn\nsleep 1");
        Assert.False(cell.CostumeData.isShow);
        Assert.False(IsLaundryDay(shop.unitCtrl.spwanPosition[0].PreviewUnit!));
        ExpectFigure(Linnet);
        Play("click grid/0001/wearBtn\nsleep 1");
        // The first cell stands for the hero's own look, and wearing that leaves no costume
        // number.
        Assert.Equal(0, Hero.EquipCostumeNo);

        // The other costume costs more rubies than a new player has.
        Play("click grid/0003/price/buy1Btn\nclick Price/buy1Btn\nsleep 1\nexpect not At the counter");
        // Holds for both the doubled purchase above and this one, which must not go through.
        Assert.Single(Player.netPlayerData.costumeDatas);
    }

    [Fact]
    public void ACostumeChangesItsWearerAndAnAwakenedHeroItsLook()
    {
        const int awakenedLinnet = 702;
        Open(
            "Ways",
            call =>
            {
                call.Gifts.AddHero(awakenedLinnet, 6);
                // The item that brings a costume has the costume's id plus 70,000, here 70,707.
                call.Gifts.Give(eTableType.ITEM, 70000 + LaundryDay, 1);
                // The costume starts on the other hero, so the change has to take it away from
                // there.
                call.Info._listCostumeInfo[0].UnitNo = call.Info._listUnitInfo.Find(hero => hero._nUnitId == Linnet)!._nUnitNo;
            }
        );
        var second = Player.netPlayerData.FindUnitToUnitNo(awakenedLinnet);
        LobbyMenuData.Shared.CurrentTargetUnitUID = second;
        Menus.GoTo(SceneName.HeroInfomation);
        Play("wait costumeButton\nsleep 1\nclick costumeButton\nwait changeBtn\nsleep 1");
        var shop = World.Find<MainCtrl>()!;
        var spot = shop.unitCtrl.spwanPosition[0];
        Assert.Equal(awakenedLinnet, spot.PreviewUnit!.UnitVisualTableID);
        Play("click costumeOnOffBtn\nsleep 1");
        // Without a costume, the same button switches an awakened hero between its new look, 702,
        // and the earlier one, 701.
        Assert.Equal(Linnet, spot.PreviewUnit!.UnitVisualTableID);

        Play("click changeBtn\nsleep 0.5\ncheck texts");
        LoseRequest(() => Play("click Change"));
        Play("click Try again\nsleep 1\nexpect Wearing it now");
        // The costume has one wearer at a time: the first hero is left without, on the client, and
        // the server names the second. The lost request and its retry must not change that.
        Assert.Equal(0, Hero.EquipCostumeNo);
        Assert.True(IsLaundryDay(spot.PreviewUnit!));
        OnServer(call => Assert.Equal(second, call.Info._listCostumeInfo[0].UnitNo));

        var stone = shop.crystalCtrl.rootObj.Below<MeshRenderer>()!;
        var lit = stone.Materials[0].Color;
        shop.crystalCtrl.SetReleaseColor();
        // The colour is noted before the call, since the same material is changed in place.
        Assert.NotEqual(lit, stone.Materials[0].Color);
    }

    [Fact]
    public void ADoubleClickStopsAtTheWarningAndMissingHonourLeadsToTheStore()
    {
        Open("CostumeMain", call => call.Info.Gold = 15_000);
        Play("wait themeGrid/000\nsleep 0.5\nclick Tansy\nwait buy1Btn\nsleep 1\nclick buy1Btn\nsleep 0.5");
        // Both presses hit the same point. By the second one the warning lies there, and it must
        // not be taken for consent.
        Play("press 640,516\nrelease\nwait warning\npress 640,516\nrelease\nsleep 0.5");
        Assert.Empty(Player.netPlayerData.costumeDatas);
        Play("click warning/Window/Price/buy1Btn\nsleep 1\nclick OK");
        Assert.Equal("Laundry Day: Tansy", World.Find<CostumeSlot>() is { HasCostume: true } cell ? cell.nameLabel.Text : "");
        // The purchase through the warning's own button is reported with the full price.
        Assert.Equal("15000", $"{LastEvent("BuyCostume")["UseGold"]}");

        OnServer(call => call.Info.Gold = 9_000);
        // The client has to start again to learn of the 9,000 that were set on the server alone.
        Restart("CostumeMain");
        Play(
            "wait themeGrid/001\nsleep 0.5\nclick themeGrid/001\nclick Nilo\nwait buy2Btn\nsleep 1\nclick buy2Btn\nclick Price/buy2Btn"
        );
        // The two back keys come a tenth of a second apart and must still end at the costume from
        // which the shop was opened.
        Play(
            "sleep 0.5\ncheck texts\nclick To the shop\nwait spot1\nsleep 1\nkey escape\nsleep 0.1\nkey escape\nwait buy2Btn\nsleep 1\nexpect Market Morning: Nilo"
        );
    }

    [Fact]
    public void KoreanTextsFitInBookAndShop()
    {
        // Chosen before the first screen opens, so that its texts are built in Korean. Each new
        // page or tab is then checked after it has had time to appear.
        ChooseLanguage("Korean");
        Open("CostumeMain");
        Play(
            "wait themeGrid/003\nsleep 0.5\nclick themeGrid/003\ncheck texts\nclick heroGrid/0001\nwait buy1Btn\nsleep 1\ncheck texts"
        );
        Menus.GoTo(SceneName.HeroBook);
        Play(
            "wait heroCard\nsleep 0.5\ncheck texts\nclick collectCard\nwait Reward_1_0001\ncheck texts\nclick setsTab\ncheck texts"
        );
        Play(
            "click heroTab\nclick groupTable/0001/grid/0001\nwait statTab\nsleep 1.5\nclick statTab\ncheck texts\nclick skillTab\ncheck texts"
        );
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheMonthsCostumeEndsUnlessItWasBought(bool buys)
    {
        Open("CostumeMain", call => call.Info.Ruby = 240);
        Play(
            "wait themeGrid/003\nsleep 0.5\nclick themeGrid/003\nclick heroGrid/0001\nwait buy1Btn\nsleep 1\nexpect Limited\ncheck texts"
        );
        var cell = World.Find<CostumeSlot>()!;
        if (buys)
            Play(
                "click buy1Btn\nclick Price/buy1Btn\nwait warning\ncheck texts\nclick warning/Window/Price/buy1Btn\nsleep 1\nclick OK\nsleep 1\nexpect Nobody to wear it"
            );
        // 32 days are more than the longest month, so the offer has ended whatever day the clock
        // started on.
        Play("later 32d\nsleep 1.5");
        // The mark of a costume not owned shows only if it was not bought. The button to buy it
        // has to be gone in both cases.
        Assert.Equal(!buys, cell.noPurchaseObj.ActiveInHierarchy);
        Assert.False(cell.price.buy1Btn.Object.ActiveInHierarchy);
    }
}
