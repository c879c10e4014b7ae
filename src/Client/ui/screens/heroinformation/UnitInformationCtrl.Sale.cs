/*
 * Sells the hero shown on the page: it asks with name, price and a warning about worn gear, sends
 * the request, and tidies up once the server has agreed. The hero, and then the Consumption made
 * from it, are passed from step to step as arguments, so the sale stays with the hero that was
 * asked about even if CurrentTargetUnitNO changes meanwhile.
 */
using Kestrin.Client.Growth;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UStringDefine;

namespace Kestrin.Client.HeroInformation;

/// <summary>Selling the hero.</summary>
public sealed partial class UnitInformationCtrl
{
    const int GoldImage = 6004;

    /// <summary>Names the hero and what they bring, and asks.</summary>
    public void UnitSell()
    {
        if (Account.FindUnitData(CurrentTargetUnitNO) is not { } hero)
            return;
        var question = string.Format(
            Tables.GetGameStringTableText(EStrID.IsSellUnit),
            Tables.GetUnitTable(hero.unitTableID)?.GetUnitName()
        );
        // The extra line appears only for a hero that wears gear; the closing [-] ends the colour
        // begun by the palette code.
        if (ConfirmCtrl.WearsGear(hero))
            question += $"\n{Palette.Loss.Code}{Tables.GetGameStringTableText(TextKey.GearGoesWithThem)}[-]";
        UISystemDialog.ShowPopupDialog_CommonCash(
            EStrID.UnitSell,
            question,
            EStrID.Sell,
            EStrID.Cancel,
            GoldImage,
            Tables.GetUnitPriceTable(hero.unitGrade)?.price ?? 0,
            () => ConnectServer_UnitSell(hero)
        );
    }

    void ConnectServer_UnitSell(UNetworkUnitData hero)
    {
        // Made before sending, so that the numbers in the request and the clean-up on success come
        // from the same object.
        var sent = new Consumption([hero]);
        UGameProtocol.instance.Req_ItemSellReq(
            () => SuccessConnectServer_UnitSell(sent),
            null,
            EServerSellItemType.Unit,
            sent.UnitNos
        );
    }

    void SuccessConnectServer_UnitSell(Consumption sent)
    {
        sent.LeaveSavedTeams();
        // The lobby is built anew, without the hero.
        CommonSceneManager.Instance.DestroyScene(SceneName.Lobby);
        GrowthLog.Sold(sent);
        UISystemDialog.ShowPopupDialog_One(EStrID.UnitSell, EStrID.SuccessUnitSell, EStrID.Confirm, CompleteUnitSell);
    }

    void CompleteUnitSell() => TopBar?.OnBtnBack();
}
