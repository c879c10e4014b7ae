/*
 * Drives the window that combines three LowQ_Onyx into one MidQ_Onyx and splits it again, with
 * scripted clicks and reads of the player's wallet. Both tests begin with OpenWindow, which sets
 * the gold and gives the three LowQ_Onyx before the scene opens. The amount of gold then decides
 * whether the combination goes through or the player is sent to look for gold.
 */
using Kestrin.Client;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Desktop.Tests;

public sealed class CrystalTests : ScreenTest
{
    static int Owned(EMaterial material) => Player.playerWallet.GetUltimateMaterialCount(material);

    void OpenWindow(int gold)
    {
        Open(
            "HeroManagement1",
            call =>
            {
                call.Gifts.Give(eTableType.ITEM, (int)EMaterial.LowQ_Onyx, 3);
                call.Info.Gold = gold;
            }
        );
        Play("wait teamFightingPowerLabel\nsleep 0.5");
        // The window is opened by its tag instead of a click, so the controller must exist
        // already: the script before it waits for the scene's label.
        World.Find<Client.TeamSetting.HeroManageCtrl>()!.OpenWindowOnce("UltimateItem", UGameStatices.CONST_TAG_UltimateItemCtrl);
        Play("wait LowQ_Onyx\nsleep 0.5");
    }

    [Fact]
    public void ThreeBecomeOneAndThatOneThreeAgain()
    {
        OpenWindow(1000);
        Play(
            """
            click buildUpBtn
            click Lengend_Rainbow
            expect This is the best there is
            click LowQ_Onyx
            expect 3/3
            click buildUpBtn
            wait obtainedName
            sleep 2
            expect 0/3
            click buildUpBtn
            expect You need more of this material to combine it.
            """
        );
        Assert.Equal((0, 1), (Owned(EMaterial.LowQ_Onyx), Owned(EMaterial.MidQ_Onyx)));
        Play(
            """
            click decompositionToggle
            expect not 0/3
            click LowQ_Onyx
            expect can't be split
            click MidQ_Onyx
            expect 1/1
            check texts
            click buildUpBtn
            sleep 0.5
            key escape
            sleep 2
            """
        );
        Assert.Equal((3, 0), (Owned(EMaterial.LowQ_Onyx), Owned(EMaterial.MidQ_Onyx)));
        // Combining and splitting cost 400 gold together: 1000 - 400 = 600.
        Assert.Equal(600, Player.playerWallet.GetUserReource(EWalletType.Gold));
        Assert.False(UISystemDialog.IsWaitIndicatorShown);
    }

    [Fact]
    public void WithoutGoldThePlayerLearnsWhereToGetIt()
    {
        OpenWindow(199);
        Play("click LowQ_Onyx");
        // The price turns to the loss colour once the material is chosen, before the purchase is
        // tried.
        Assert.Equal(Palette.Loss, World.Find<Client.UltimateItem.ItemListCtrl>()!.buildUpBtnCostLabel.Color);
        Play("click buildUpBtn\nsleep 0.5");
        Assert.NotNull(World.Find<Client.HowToGet.GetOperatorPopupCtrl>());
        Assert.Equal(3, Owned(EMaterial.LowQ_Onyx));
        Play("click go1\nsleep 2");
        Assert.Equal(SceneName.WorldMap, CommonSceneManager.Instance.CurrentActiveScene());
        Assert.Null(UIBaseCtrl.GetActivePopup());
    }
}
