/*
 * Handles an item that the hero wears, from the choice of actions to taking it off. The first
 * popup leads to the removal question, to building up or to changing options. The question shows
 * the price and sends the request if the gold suffices; closing it leads back to the first popup.
 */
using Kestrin.Client.Growth;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Orbs.Popup.MainCtrl;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.USoundDefine;

namespace Kestrin.Client.Orbs.Popup;

/// <summary>An item that the hero wears, and what can be done with it.</summary>
public sealed class ClearCtrl : ItemPopup
{
    public Label titleLabel;

    protected override void Show() => titleLabel.Text = SlotName;

    public void ClearOrb() => LeadTo(POPUP_TYPE.ClearConfirm);

    public void BuildUpOrb() => LeadTo(POPUP_TYPE.BuildUp);

    public void OnBtnOptionChange() => LeadTo(POPUP_TYPE.OptionChange);

    public override void CloseWindow()
    {
        router.screen.sortCtrl.ApplySort();
        Shut();
    }
}

/// <summary>Taking an item off costs gold.</summary>
public sealed class ClearConfirmCtrl : ItemPopup
{
    public Label titleLabel,
        descLabel;
    public GrowthPrice price;

    /// <summary>
    /// The server day on which the price was shown; a press compares it with the present day.
    /// </summary>
    DateTime shownOn;

    protected override void Show()
    {
        shownOn = DailyEvents.ServerDay;
        titleLabel.Text = Gear.Text(TextKey.Orb_Clear, TextKey.Emblem_Clear);
        descLabel.Text = Gear.Text(TextKey.Orb_Clear_Confirm, TextKey.Emblem_Clear_Confirm);
        // An item without table data shows a price of 0.
        price.Show(item.LocalData?.unequip_cost ?? 0);
    }

    public override void ReDrawRunningPlayerResource()
    {
        // Showing again renews the price and the day together, so the two stay in step.
        if (IsActivePopup())
            Show();
    }

    public void OnBtnClear()
    {
        // This comes first, so that a window from an earlier day leads neither to the gold hint
        // nor to a request.
        if (DailyEvents.CloseOutdated(this, shownOn))
            return;
        // Too little gold opens the guide to more and sends nothing.
        if (!price.IsAffordable)
        {
            CommonTopMenuPopupManager.getOperatorPopup?.OpenWindow(GetOperatorContentType.GuideGoldCharge);
            return;
        }
        if (BeginRequest())
            UGameProtocol.instance.Req_UnequipOrbReq(ResponseOrbUnEquipSuccess, ResponseOrbUnEquipFail, Record.OrbNo);
    }

    public void ResponseOrbUnEquipFail() => isRequesting = false;

    public void ResponseOrbUnEquipSuccess(object answer)
    {
        UGameStatices.Play2DSound(ESoundID.UI_Unequip_Orb);
        OrbLog.TakenOff(Record, logOldGold);
        Shut();
        RunningSceneInPlayerResourceUpdate();
    }

    public override void CloseWindow() => LeadTo(POPUP_TYPE.Clear);
}
