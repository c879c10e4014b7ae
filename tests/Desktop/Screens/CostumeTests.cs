using Kestrin.Client;
using Kestrin.Client.Battle;
using Kestrin.Client.Costume.Shop;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Desktop.Tests;

public sealed class CostumeTests : ScreenTest
{
    const int Linnet = 701,
        LaundryDay = 707;

    static UNetworkUnitData Hero => Player.netPlayerData.FindUnitData(Player.netPlayerData.FindUnitToUnitNo(Linnet))!;

    static bool IsLaundryDay(ALobbyPawn figure) => figure.UnitVisualTableID == LaundryDay;

    [Fact]
    public void ABoughtCostumeIsWornInLobbyAndBattle()
    {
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
        Until(() => World.FindAll<ALobbyPawn>().Any(IsLaundryDay), "the costume in the lobby");

        Restart("Ways");
        Assert.Equal(1, Player.playerWallet.GetUserReource(EWalletType.Gold));
        Player.playerSceneData.firstStageSceneTableID = 20051;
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
        shop.CheckPurchase(cell);
        shop.CheckPurchase(cell);
        Play("sleep 1\nclick OK\nsleep 1\ncheck texts\nclick lightOnOffBtn");
        Assert.True(cell.IsWearingSlot);
        Assert.True(IsLaundryDay(shop.unitCtrl.spwanPosition[0].PreviewUnit!));

        Play("click costumeOnOffBtn\nsleep 1");
        Assert.False(cell.CostumeData.isShow);
        Assert.False(IsLaundryDay(shop.unitCtrl.spwanPosition[0].PreviewUnit!));
        Play("click grid/0001/wearBtn\nsleep 1");
        Assert.Equal(0, Hero.EquipCostumeNo);

        // The other costume costs more rubies than a new player has.
        Play("click grid/0003/price/buy1Btn\nclick Price/buy1Btn\nsleep 1\nexpect not At the counter");
        Assert.Single(Player.netPlayerData.costumeDatas);
    }

    [Fact]
    public void KoreanTextsFitInBookAndShop()
    {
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
        Play("later 32d\nsleep 1.5");
        Assert.Equal(!buys, cell.noPurchaseObj.ActiveInHierarchy);
        Assert.False(cell.price.buy1Btn.Object.ActiveInHierarchy);
    }
}
