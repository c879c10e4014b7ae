using Kestrin.Client.Growth;
using Kestrin.Data;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UStringDefine;

namespace Kestrin.Client.HeroInformation;

/// <summary>Selling the hero.</summary>
public sealed partial class UnitInformationCtrl
{
    const int GoldImage = 6004;

    /// <summary>Names the price and asks.</summary>
    public void UnitSell()
    {
        if (Account.FindUnitData(CurrentTargetUnitNO) is not { } hero)
            return;
        UISystemDialog.ShowPopupDialog_CommonCash(
            EStrID.UnitSell,
            EStrID.IsSellUnit,
            EStrID.Sell,
            EStrID.Cancel,
            GoldImage,
            Tables.GetUnitPriceTable(hero.unitGrade)?.price ?? 0,
            () => ConnectServer_UnitSell(hero)
        );
    }

    void ConnectServer_UnitSell(UNetworkUnitData hero)
    {
        var oldGold = Player.playerWallet.GetUserReource(EWalletType.Gold);
        UGameProtocol.instance.Req_ItemSellReq(
            () => SuccessConnectServer_UnitSell(hero, oldGold),
            null,
            EServerSellItemType.Unit,
            [hero.unitNo]
        );
    }

    void SuccessConnectServer_UnitSell(UNetworkUnitData sold, int oldGold)
    {
        SaveLocalGoAndStopTeamEdit(sold.unitNo);
        // The lobby is built anew, without the hero.
        Player.isLoadedLobbyUnit = false;
        CommonSceneManager.Instance.DestroyScene(SceneName.Lobby);
        GrowthLog.Sold([sold], oldGold);
        UISystemDialog.ShowPopupDialog_One(EStrID.UnitSell, EStrID.SuccessUnitSell, EStrID.Confirm, CompleteUnitSell);
    }

    void CompleteUnitSell() => TopBar?.OnBtnBack();
}
