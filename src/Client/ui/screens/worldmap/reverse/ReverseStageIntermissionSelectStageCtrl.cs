/*
 * Shows an island's groups and the stages of the chosen group, and hands the chosen stage to the
 * team step. MakeContents builds the categories and picks one; OnBtnWeeklySlotCategory fills in
 * its stages, or the reset panel if its clears are used up; a press on a stage stores it in
 * selectStageSlot, and OnBtnNextStep passes it on. KeepToday waits alongside for the next day and
 * goes on while later steps are shown, when only rootWindow is hidden. After a battle,
 * GetHitorySlot finds the stage to resume among the rows already built, so the list must be filled
 * before it is called.
 */
using System.Collections;
using Kestrin.Client.Growth;
using Kestrin.Client.WorldMap.Popup;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Client.UPlayerSceneData;
using static Kestrin.Client.WorldMap.MapParts;
using static Kestrin.Client.WorldMap.StageInfoBase;

namespace Kestrin.Client.WorldMap;

/// <summary>The first step on the map's back: an island's open and coming groups, and the stages of the chosen one.</summary>
public sealed class ReverseStageIntermissionSelectStageCtrl : UIBaseCtrl
{
    public ReverseStageIntermissionCtrl steps;
    public SceneObject rootWindow;
    public SceneObject preReverseStageCategorySlot,
        preWeeklyStageSlot,
        preGiantStageSlot;

    /// <summary>The lists, and the notice for an island with nothing open or coming.</summary>
    public SceneObject stageRoot,
        stageNoRoot;
    public ScrollView categoryScollView,
        stageScrollView;
    public Grid categoryGrid;
    public Table stageTable;
    public Label nameLabel,
        globalClearLabel;
    public Button nextStepBtn,
        ultimateItemBtn;

    /// <summary>Takes the place of the stages of a group whose clears are used up.</summary>
    public SceneObject clearCountMaxPanel;
    public Label clearCountDescLabel;
    public ReverseStageClearCountResetCtrl resetCtrl;

    /// <summary>
    /// Open and coming groups share one grid but not one list: only open ones can be chosen, marked
    /// or searched for the stage played last.
    /// </summary>
    readonly List<ReverseStageCategorySlot> currentSlotList = [],
        currentNextOpenSlotList = [];
    readonly List<GroupStageRow> currentStageSlotList = [];
    StageInfoBase selectSlot = null!;
    /// <summary>
    /// Null while nothing is chosen; SetStageSlot keeps the next button's visibility in step with
    /// it.
    /// </summary>
    StageInfoBase? selectStageSlot;

    public IReadOnlyList<ReverseStageCategorySlot> SlotList => currentSlotList;

    public override void OnDisabled() => rootWindow.SetActive(false);

    /// <summary>
    /// Needs an earlier MakeContents, whose island it shows again with the current data.
    /// </summary>
    public void Refresh() => MakeContents(selectSlot);

    public void MakeContents(StageInfoBase inSelectSlot)
    {
        selectSlot = inSelectSlot;
        rootWindow.SetActive(true);
        nameLabel.Text = Text(selectSlot.ThemaGroupTable!.ui_string);
        ultimateItemBtn.Object.SetActive(selectSlot.themaGroupID == (int)REVERSE_STAGE_TYPE.Week);
        MakeCategorySlot();
        Hud.SetShowBlurHideObject(false);
        // Refresh passes through here too, so after each renewal the wait starts over with the new
        // day.
        RestartTask(nameof(KeepToday));
    }

    /// <summary>At midnight groups open and close and the day's clears begin anew, also on a map that stays open.</summary>
    IEnumerator KeepToday()
    {
        yield return DailyEvents.NextDay(Progress.openWeekStageDay);
        // None means that the player has left the steps, and then no request is sent.
        if (steps.currentStep != INTERMISSION_STEP.None)
            UGameProtocol.instance.Req_DynamicStageListReq(_ => ShowToday(), null);
    }

    /// <summary>
    /// A visible list is rebuilt. If the player is already at a later step, they are sent back only
    /// when the chosen stage's group has closed; otherwise their preparation goes on undisturbed.
    /// </summary>
    void ShowToday()
    {
        if (rootWindow.ActiveSelf)
            Refresh();
        else if (steps.currentStep != INTERMISSION_STEP.None && !IsGroupOpen(Progress.firstStageSceneTableID))
            steps.ReturnToList();
    }

    /// <summary>
    /// A stage without an attribute row has a null group, which matches no open group, so it counts
    /// as closed.
    /// </summary>
    static bool IsGroupOpen(int stage) =>
        Progress.openWeekStageDatas.Exists(open => open.openStageGroupID == Tables.GetStageAttributeTable(stage)?.stage_group_id);

    void MakeCategorySlot()
    {
        stageRoot.SetActive(true);
        // Stages go together with the categories, because they belong to a choice that the rebuild
        // discards.
        ClearStages();
        currentSlotList.DestroyCells();
        currentNextOpenSlotList.DestroyCells();
        foreach (var open in Progress.openWeekStageDatas.Where(IsOfIsland))
        {
            var row = currentSlotList.AddSlot(categoryGrid, preReverseStageCategorySlot);
            row.MakeSlot(open);
            row.Name = $"{open.openStageGroupID}";
            row.selectBtn.Clicked.Set(() => OnBtnWeeklySlotCategory(row));
        }
        foreach (var coming in Progress.nextOpenWeekStageDatas.Where(IsOfIsland))
        {
            var row = currentNextOpenSlotList.AddSlot(categoryGrid, preReverseStageCategorySlot);
            row.MakeSlot(coming);
            row.SetNextOpen();
            row.Name = $"next_{coming.openStageGroupID}";
            row.selectBtn.Clicked.Set(() => OnBtnNextOpenWeeklySlotCategory(row));
        }
        categoryGrid.Reposition();
        categoryScollView.ResetPosition();
        // A coming group is enough to keep the lists; the notice needs both to be empty.
        var isEmpty = currentSlotList.Count + currentNextOpenSlotList.Count == 0;
        stageRoot.SetActive(!isEmpty);
        stageNoRoot.SetActive(isEmpty);

        // Prefers the group that holds the stage played last, so that a return from battle or a
        // refresh lands there. Otherwise the first open group is chosen, and with only coming
        // groups none is.
        var played = currentSlotList.FindLast(row =>
            row.StageGroupTable.GetStageSceneIDs().Contains(Progress.firstStageSceneTableID)
        );
        if ((played ?? currentSlotList.FirstOrDefault()) is { } chosen)
            OnBtnWeeklySlotCategory(chosen);
    }

    bool IsOfIsland(OpenWeekStageData group) => group.openThemaID == selectSlot.themaGroupID;

    /// <summary>
    /// Dropping the chosen stage also hides the next button, so a stage of the former group cannot
    /// be started from the new one.
    /// </summary>
    void ClearStages()
    {
        currentStageSlotList.DestroyCells();
        SetStageSlot(null);
        clearCountMaxPanel.SetActive(false);
        globalClearLabel.Text = "";
    }

    /// <summary>For links to a group; without one at this place, the first stays chosen.</summary>
    public void SelectCategorySlot(int inIndex)
    {
        if (currentSlotList.ElementAtOrDefault(inIndex) is { } category)
            OnBtnWeeklySlotCategory(category);
    }

    /// <summary>
    /// Marks the group, then shows one of two things: its stages, or for a used-up group the notice
    /// and the reset offer. In the second case no stage rows exist at all.
    /// </summary>
    public void OnBtnWeeklySlotCategory(ReverseStageCategorySlot category)
    {
        foreach (var row in currentSlotList)
            row.SetSelectMark(row == category);
        ClearStages();
        if (category.limitedType == StageLimitedType.Global)
            globalClearLabel.Text = category.ClearCount;
        // The empty list takes its bar away.
        stageScrollView.UpdateBars();
        stageScrollView.Object.SetActive(!category.IsUsedUp);
        if (category.IsUsedUp)
        {
            clearCountMaxPanel.SetActive(true);
            clearCountDescLabel.Text = Text(category.StageData.clearStringID);
            resetCtrl.MakeContents(category);
            return;
        }
        foreach (var stage in category.StageGroupTable.GetStageSceneIDs())
        {
            var row = currentStageSlotList.AddSlot(
                stageTable,
                category.isGiantStage ? preGiantStageSlot : preWeeklyStageSlot,
                "reward"
            );
            row.MakeSlot(stage);
            if (category.StageData.stageType is eStageType.Gigant or eStageType.Daily)
                row.SetNumber(currentStageSlotList.Count);
            row.selectBtn.Clicked.Set(() => OnBtnWeeklyStageSlot(row));
        }
        // Runs after the loop because it takes the whole list of rows at once.
        Realms.SetStageRank(currentStageSlotList);
        stageTable.Reposition();
        stageScrollView.ResetPosition();
    }

    /// <summary>
    /// A coming group cannot be chosen; a press only tells the time left. If it starts at 05:00 and
    /// it is 03:30, 5400 seconds are passed on.
    /// </summary>
    static void OnBtnNextOpenWeeklySlotCategory(ReverseStageCategorySlot coming)
    {
        var seconds = (coming.StageData.StartTime - Player.GetNowTime()).TotalSeconds;
        UISystemDialog.ShowSlideMessage(Text(TextKey.Remain_Time_With_Colon) + MakeTimeLeftStr(seconds));
    }

    public void OnBtnWeeklyStageSlot(StageInfoBase row)
    {
        // A locked stage leaves the earlier choice and the next button as they were.
        if (row.SlotState == EStageState.Impossible)
        {
            UISystemDialog.ShowSlideMessage(TextKey.Err_Popup_Msg_StageLock);
            return;
        }
        GroupStageRow.Choose(currentStageSlotList, row, stageTable);
        SetStageSlot(row);
    }

    public void SetStageSlot(StageInfoBase? row)
    {
        selectStageSlot = row;
        nextStepBtn.Object.SetActive(row != null);
    }

    public void OnBtnNextStep()
    {
        if (selectStageSlot is not { } stage)
            return;
        // Kept beyond this window: it decides which group and stage are found again after the
        // battle, and whether the group is still open at midnight.
        Progress.firstStageSceneTableID = stage.StageID;
        // Has to come before OpenWindow. The other way round, its reset to None would wipe out the
        // team step just set, and the back button and daily renewal would take the steps for
        // closed.
        CloseWindow();
        steps.OpenWindow(INTERMISSION_STEP.TeamSetting, stage);
        selectStageSlot = null;
    }

    /// <summary>
    /// Hides the list only, for moving on to another step. OnBtnCloseWindow is for leaving it and
    /// also brings back the hidden Hud objects and the top bar's back button.
    /// </summary>
    public void CloseWindow()
    {
        rootWindow.SetActive(false);
        steps.currentStep = INTERMISSION_STEP.None;
    }

    public void OnBtnCloseWindow()
    {
        CloseWindow();
        Hud.SetShowBlurHideObject(true);
        Bar?.SetTopBarBackBtnEvent(steps);
    }

    public void OnBtnUltimateItem() => OpenWindowOnce("UltimateItem", UGameStatices.CONST_TAG_UltimateItemCtrl);

    /// <summary>The stage to try again, or the one after a cleared one.</summary>
    public StageInfoBase? GetHitorySlot()
    {
        // IsUsedMaxStage comes last because it can show a notice and stop auto play, which should
        // happen only on a retry or next stage.
        if (Progress.stageReturnType is not (EReturnLobbyType.Retry or EReturnLobbyType.NextStage) || IsUsedMaxStage())
            return null;
        var played = currentStageSlotList.Find(row => row.StageID == Progress.firstStageSceneTableID);
        // A retry, or a stage not yet cleared, gives the same row again, and null if it is not in
        // the list. Once stage 2 of 3 is cleared, NextStage gives the row of stage 3; after the
        // last stage no row matches and the result is null.
        if (played == null || Progress.stageReturnType == EReturnLobbyType.Retry || !Progress.IsClearStage(played.StageID))
            return played;
        return currentStageSlotList.Find(row => row.StageID == played.StageGroupTable.GetNextStageID(played.StageID));
    }

    /// <summary>Whether the group played last has no clears left, which the player is told.</summary>
    public bool IsUsedMaxStage()
    {
        if (!currentSlotList.Exists(row => row.IsUsedUp && row.StageData.openStageGroupID == Progress.stageGroupID))
            return false;
        Progress.SetDisableAutoPlay();
        Notify(TextKey.Str_Notification, TextKey.StageUsedMax, () => Popups.OpenWindow(POPUP_TYPE.AutoPlayCancel));
        return true;
    }
}
