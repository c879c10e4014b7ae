/*
 * Fills the search tab with either the voyages on offer or the one under way. CheckCardState is
 * the centre: it looks for an airship card under way, shows the matching root, and builds the
 * slots anew. It runs when the tab opens, when resources are redrawn and when the countdown ends.
 * The buttons open popups for starting and calling back, or fetch a finished voyage from the
 * server.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Expedition.ExpeditionCards;
using static Kestrin.Data.USoundDefine;

namespace Kestrin.Client.Expedition;

/// <summary>The voyages to choose from, or the one that runs.</summary>
public sealed class ExpeditionCardSearchCtrl : ExpeditionPanel
{
    public enum CONTENTS
    {
        SearchCardList,
        Progress,
    }

    public SceneObject[] contentRoot;
    public SceneObject preCardSlot,
        exploreCardZone,
        preRewardCardSlot;
    public Grid grid,
        rewardCardGrid;
    public Button completeSearchCardBtn,
        exploreCancelBtn;
    public Label exploreTimeLeftLabel;

    /// <summary>What shows while the airship is away, and when it is back.</summary>
    public SceneObject awayRoot,
        backRoot;

    readonly List<AirShipCardSlot> slotList = [];
    readonly List<AreaPreviewSlot> rewardSlotList = [];
    AirShipCardSlot? exploreSelectCardSlotBase;

    public void MakeContent()
    {
        // The tab also gets this call while the other one is chosen, and then must leave the view
        // alone.
        if (!screen.airShipCtrl.IsChosen(AirShipCtrl.CATEGORY_TOGGLE.ExploreSearch))
            return;
        screen.airShipCtrl.CategorySwap(AirShipCtrl.CATEGORY_TOGGLE.ExploreSearch);
        CheckCardState();
    }

    public override void ReDrawRunningPlayerResource() => CheckCardState();

    public void CheckCardState()
    {
        // The countdown belongs to the card shown before; it is started again below if a voyage is
        // still away.
        StopTask(nameof(UpdateTimeLeft));
        slotList.DestroyCells();
        // The slot it refers to was destroyed with the list, so the buttons must not find it any
        // more.
        exploreSelectCardSlotBase = null;
        var running = screen.ServerCardList.Find(card => card.CardType == eCardType.AIRSHIP && IsUnderWay(card));
        // The client marks the voyage as finished by its own clock. With 0 seconds left, EXPLORE
        // becomes EXPLORE_COMPLETE, and CreateExploreState then shows the button to complete it
        // instead of the one to cancel it.
        if (running is { CardStatusType: eCardStatusType.EXPLORE } && SecondsLeft(running) <= 0)
            running.CardStatusType = eCardStatusType.EXPLORE_COMPLETE;
        CategorySwap(running == null ? CONTENTS.SearchCardList : CONTENTS.Progress);
        if (running == null)
            CreateSlot();
        else
            CreateExploreState(running);
        screen.airShipCtrl.SetNewMark();
    }

    public void CategorySwap(CONTENTS content) => ShowOnly(contentRoot, (int)content);

    void CreateSlot()
    {
        // The index is counted over the whole card list before the filter. An airship card behind
        // two area cards is named AirshipCard2, even if it is the first one shown.
        foreach (var (index, card) in screen.ServerCardList.Index().Where(entry => entry.Item.CardType == eCardType.AIRSHIP))
        {
            var cell = slotList.AddCell(grid.Object, preCardSlot);
            cell.Object.Name = $"AirshipCard{index}";
            cell.MakeSlot(card);
            cell.selectBtn.Clicked.Set(() => OnBtnSelectSlot(cell));
        }
        grid.Reposition();
    }

    /// <summary>
    /// Uses the same list as the offers, so the next CheckCardState clears this cell, too.
    /// </summary>
    AirShipCardSlot CreateExploreSelectCard(_EXPEDITION_CARD card)
    {
        var cell = slotList.AddCell(exploreCardZone, preCardSlot);
        cell.MakeSlot(card);
        cell.selectBtn.Enabled = false;
        return cell;
    }

    void CreateExploreState(_EXPEDITION_CARD card)
    {
        var cell = exploreSelectCardSlotBase = CreateExploreSelectCard(card);
        var isAway = card.CardStatusType == eCardStatusType.EXPLORE;
        SetExploreBtnState(isAway);
        AreaPreviewSlot.MakeAll(rewardSlotList, rewardCardGrid, preRewardCardSlot, cell.ExpeditionAirshipTable);
        // Emptied first, because no countdown writes to it when the voyage is back.
        exploreTimeLeftLabel.Text = "";
        // An inactive panel starts no countdown; the next CheckCardState while it is active does.
        if (isAway && IsActive)
            StartTask(nameof(UpdateTimeLeft), card);
    }

    void SetExploreBtnState(bool isAway)
    {
        exploreCancelBtn.Object.SetActive(isAway);
        awayRoot.SetActive(isAway);
        completeSearchCardBtn.Object.SetActive(!isAway);
        backRoot.SetActive(!isAway);
    }

    /// <summary>
    /// Being a named method lets StopTask find the countdown by name. At its end CheckCardState
    /// runs again and turns the view to the finished state.
    /// </summary>
    IEnumerator UpdateTimeLeft(_EXPEDITION_CARD card) => CountDown(card, exploreTimeLeftLabel, CheckCardState);

    public void OnBtnSelectSlot(AirShipCardSlot cell)
    {
        // Cards in another state ignore the press, so the start popup opens just for a waiting
        // voyage.
        if (cell.ServerCardData.CardStatusType == eCardStatusType.WAIT)
            screen.popupCtrl.OpenWindow(Popup.POPUP_TYPE.AirshipExploreStartConfirm, cell);
    }

    public void OnBtnSeachCancel()
    {
        if (exploreSelectCardSlotBase is { } cell)
            screen.popupCtrl.OpenWindow(Popup.POPUP_TYPE.TimeCardCancel, cell);
    }

    public void OnBtnSearchComplete()
    {
        // The slot is taken into a local, so the answer is handled with the slot that was pressed,
        // even if the list has been rebuilt meanwhile. A refusal reloads the screen.
        if (exploreSelectCardSlotBase is { } cell)
            screen.Request.Send<ExpeditionEndAirshipRes>(
                (done, failed) => Requests.RequestExpeditionAirshipExploreDone(done, failed, cell.ServerCardData.CardNo),
                answer => ResponseAirshipExploreDoneSuccess(answer, cell),
                screen.Reload
            );
    }

    void ResponseAirshipExploreDoneSuccess(ExpeditionEndAirshipRes answer, AirShipCardSlot cell)
    {
        screen.ServerCardListReset(answer.Card);
        screen.UserResourceUpdate(answer.UserBase);
        // The result opens only if the player is still in this scene; the sound and the log follow
        // either way.
        if (screen.IsActiveScene())
            screen.popupCtrl.OpenWindow(Popup.POPUP_TYPE.AirshipExploreResult, answer);
        UGameStatices.Play2DSound(ESoundID.UI_Expedition_Clear);
        // A missing table row is logged as 0 seconds. Reward cards with the ids 5 and 7 are
        // written as "1-5-1,1-7-1".
        KestrinLogAPI.ExpeditionAirshipEnd(
            cell.ExpeditionAirshipTable?.finish_time_sec ?? 0,
            string.Join(",", answer.RewardCard.Select(card => $"1-{card.CardId}-1"))
        );
    }
}
