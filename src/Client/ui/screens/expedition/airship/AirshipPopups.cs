/*
 * Holds three popups around an airship voyage: one to start it, one to call it back, and one to
 * show the area cards it brought. The first two are opened with a card's slot, send that card's
 * number to the server, and replace the screen's card list with the one in the answer. The third
 * sends nothing and lists the cards it is given.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Expedition.ExpeditionCards;

namespace Kestrin.Client.Expedition;

/// <summary>Shows a voyage once more, and sends the airship off.</summary>
public sealed class AirshipExploreStartConfirmCtrl : ExpeditionPopup
{
    /// <summary>Shows the voyage's dial, time, count and grades.</summary>
    public AirShipCardSlot voyageCard;
    public SceneObject preExploreSlot;
    public Grid grid;

    readonly List<AreaPreviewSlot> rewardCardList = [];

    public void OpenWindow(ExpeditionSlotBase slot)
    {
        Open(slot);
        voyageCard.MakeSlot(slot.ServerCardData);
        // The card is a preview here, so it must not react to a press as it does in the list.
        voyageCard.selectBtn.Enabled = false;
        if (voyageCard.ExpeditionAirshipTable is { } voyage)
            voyageCard.timeLabel.Text =
                TimeText(ExpeditionRules.VoyageSeconds(voyage, slot.ServerCardData)) + Say(TextKey.Expedition_Search);
        // The table comes from voyageCard, so this has to follow its MakeSlot.
        AreaPreviewSlot.MakeAll(rewardCardList, grid, preExploreSlot, voyageCard.ExpeditionAirshipTable);
    }

    public void OnBtnStart() =>
        screen.Request.Send<ExpeditionBeginAirshipRes>(
            (done, failed) => Requests.RequestExpeditionAirshipExplore(done, failed, voyageCard.ServerCardData.CardNo),
            ResponseExploreStartSuccess
        );

    /// <summary>
    /// The window closes first; voyageCard is still read afterwards for the log, which is left out
    /// when the card has no table row.
    /// </summary>
    void ResponseExploreStartSuccess(ExpeditionBeginAirshipRes answer)
    {
        CloseWindow();
        screen.ServerCardListReset(answer.Card);
        RunningSceneInPlayerResourceUpdate();
        Player.LocalPushMgr.SetAirShipData(answer.Card);
        if (voyageCard.ExpeditionAirshipTable is { } voyage)
            KestrinLogAPI.ExpeditionAirshipStart(voyage.finish_time_sec);
        TutorialCheck();
    }
}

/// <summary>Asks before the airship is called back. It closes by itself when the voyage ends meanwhile.</summary>
public sealed class AirshipExploreCancelCtrl : ExpeditionPopup
{
    public Label timeLeftLabel,
        titleLabel,
        desc1Label,
        desc2Label;

    public void OpenWindow(ExpeditionSlotBase slot)
    {
        // Ends the countdown of an earlier opening, which could otherwise close this window when
        // the other card's time is up.
        StopAllTasks();
        Open(slot);
        StartTask(CountDown(slot.ServerCardData, timeLeftLabel, CloseWindow));
    }

    /// <summary>
    /// Picks one of two sets of texts: those for a time card, or those for a voyage to be stopped.
    /// </summary>
    public void SetDesc(bool isTimeCard)
    {
        titleLabel.Text = Say(isTimeCard ? TextKey.Expedition_TimeCard_Cancel_Title : TextKey.Expedition_Stop);
        desc1Label.Text = Say(isTimeCard ? TextKey.Expedition_TimeCard_Cancel_Desc1 : TextKey.Expedition_Stop_Confirm);
        desc2Label.Text = Say(
            isTimeCard ? TextKey.Expedition_TimeCard_Cancel_Desc2 : TextKey.Expedition_AirshipCard_Cancel_Desc2
        );
    }

    public void OnBtnCancel()
    {
        // Nothing is sent when no slot is selected. The card is taken now, so the request keeps
        // its number even if the selection changes.
        if (selectSlotBase is { ServerCardData: var card })
            screen.Request.Send<ExpeditionCancelAirshipRes>(
                (done, failed) => Requests.RequestExpeditionAirShipExploreCancel(done, failed, card.CardNo),
                ResponseCancelSuccess
            );
    }

    void ResponseCancelSuccess(ExpeditionCancelAirshipRes answer)
    {
        screen.ServerCardListReset(answer.Card);
        RunningSceneInPlayerResourceUpdate();
        // The popup of an area team shares this cancel window's answer, so it is closed along with
        // it.
        screen.popupCtrl.areaExploreNowDoneAndCancelConfirmCtrl.CloseWindow();
        CloseWindow();
    }
}

/// <summary>The area cards that the airship has brought.</summary>
public sealed class AirshipRewardResultCtrl : ExpeditionPopup
{
    public override bool IsNotice => true;

    public SceneObject preRewardCardSlot;
    public Grid grid;

    readonly List<AreaSlot> rewardAddList = [];

    public void OpenWindow(List<_EXPEDITION_CARD> rewardList)
    {
        Open();
        // Cells of the previous result go first, or the new cards would be added behind them.
        rewardAddList.DestroyCells();
        foreach (var card in rewardList)
        {
            var cell = rewardAddList.AddCell(grid.Object, preRewardCardSlot);
            cell.MakeSlot(card);
            // Has to follow MakeSlot, which sets the area that the text is read from and may start
            // a countdown that SetGetDesc stops.
            cell.SetGetDesc();
        }
        grid.Reposition();
        RunningSceneInPlayerResourceUpdate();
    }
}
