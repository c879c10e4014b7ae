/*
 * Asks before one orb or emblem is sold, then sends the sale. The question for valuable items
 * leads on to the plain confirmation, which sends the request with the item's number. Success logs
 * the sale, shuts the popup and refreshes the player's resources; failure leaves it open.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Orbs.Popup.MainCtrl;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Orbs.Popup;

/// <summary>One more question before a valuable item is sold.</summary>
public sealed class HighGradeConfirmCtrl : ItemPopup
{
    public Label titleLabel;

    protected override void Show() => titleLabel.Text = Gear.Text(TextKey.Orb_Sell, TextKey.Emblem_Sell);

    public void OnBtnReg() => LeadTo(POPUP_TYPE.SellConfirm);
}

/// <summary>Sells one item.</summary>
public sealed class SellConfirmCtrl : ItemPopup
{
    public Label titleLabel,
        contentLabel,
        sellCostLabel;

    protected override void Show()
    {
        titleLabel.Text = Gear.Text(TextKey.Orb_Sell, TextKey.Emblem_Sell);
        contentLabel.Text = Gear.Text(TextKey.Orb_Sell_Confirm, TextKey.Emblem_Sell_Confirm);
        // Without table data the value is null, which formats as an empty text, so the cost stays
        // blank.
        sellCostLabel.Text = $"{item.LocalData?.sell_cost:N0}";
    }

    public void OnBtnSellConfirm()
    {
        if (BeginRequest())
            UGameProtocol.instance.Req_ItemSellReq(
                ResponseSellSuccess,
                ResponseSellFail,
                EServerSellItemType.Orb,
                [Record.OrbNo]
            );
    }

    /// <summary>
    /// Lowering the flag lets the player press again after a refusal.
    /// </summary>
    public void ResponseSellFail() => isRequesting = false;

    public void ResponseSellSuccess()
    {
        OrbLog.Sold([Record], logOldGold);
        Shut();
        RunningSceneInPlayerResourceUpdate();
    }

    public override void CloseWindow() => LeadTo(POPUP_TYPE.NoneEquipSelect);
}
