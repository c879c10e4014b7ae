/*
 * Runs the secret stage window: SecretStageInfoCtrl switches between the list and create tabs, and
 * SecretStageListCtrl builds the cards of live doors and the stage rows of the chosen one.
 * Choosing a row stores it in the host's SelectStageSlot, which reveals the next button, and going
 * on copies the door's identity into Progress before the team step opens. After a battle that
 * stored identity is used to find the same door and stage again. The rows exist only while their
 * category is chosen, so a selection is dropped before they are destroyed.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Client.UPlayerSceneData;
using static Kestrin.Client.WorldMap.MapParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.WorldMap.Popup;

/// <summary>The window of the secret stages: one tab lists those that are open, the other opens a new one.</summary>
public sealed class SecretStageInfoCtrl : UIPopupCtrl, ISecretStages
{
    public enum TOP_TOGGLE_TYPE
    {
        List,
        Create,
    }

    /// <summary>Both by <see cref="TOP_TOGGLE_TYPE"/>.</summary>
    public SceneObject[] contentRoot;
    public Toggle[] topToggle;
    public Button nextBtn;
    public SecretStageListCtrl listCtrl;
    public SecretStageCreateCtrl createCtrl;

    /// <summary>
    /// The next button follows this value, so clearing the selection also hides the button.
    /// </summary>
    public SecretSlot? SelectStageSlot
    {
        get;
        set
        {
            field = value;
            nextBtn.Object.SetActive(value != null);
        }
    }

    public void OpenWindow()
    {
        Open();
        // A scene link may demand one of the tabs; otherwise the list is shown if at least one
        // door is live, and the create tab if none is.
        var showsList = Player.currentRiruVivSceneDetail switch
        {
            MISS_KIM_LINK_SCENE_DETAIL.Scene_WorldMap_Secret => true,
            MISS_KIM_LINK_SCENE_DETAIL.Scene_WorldMap_Secret_Create => false,
            _ => Progress.secretStageDatas.Exists(SecretStageListCtrl.IsLive),
        };
        // The link is used up here, so the next opening chooses its tab by the live doors again.
        Player.currentRiruVivSceneDetail = MISS_KIM_LINK_SCENE_DETAIL.None;
        SwapContent(showsList ? TOP_TOGGLE_TYPE.List : TOP_TOGGLE_TYPE.Create);
    }

    /// <summary>Shows a tab, filled anew.</summary>
    public void SwapContent(TOP_TOGGLE_TYPE inType)
    {
        SelectStageSlot = null;
        ShowOnly(contentRoot, (int)inType);
        foreach (var (tab, toggle) in topToggle.Index())
        {
            // The old handler is removed before the value is set, so that setting up the toggles
            // cannot trigger another swap.
            toggle.Changed.Clear();
            toggle.Value = tab == (int)inType;
            toggle.Changed.Set(() =>
            {
                // A toggle that is being switched off, or whose tab is already showing, must not
                // fill the tab again.
                if (toggle.Value && !contentRoot[tab].ActiveSelf)
                    SwapContent((TOP_TOGGLE_TYPE)tab);
            });
        }
        if (inType == TOP_TOGGLE_TYPE.List)
            listCtrl.MakeContents();
        else
            createCtrl.MakeContents();
    }

    public void SetToggleListFocus() => SwapContent(TOP_TOGGLE_TYPE.List);

    public void OpenCreateConfirm(UISecretPieceSlot piece) => createCtrl.confirmCtrl.OpenWindow(piece);

    /// <summary>
    /// Leaving for the map destroys the slots and restores the panels, back button and mark depth.
    /// OnBtnNextStep calls the base method instead, because the chosen row is still needed and the
    /// map is not coming back yet.
    /// </summary>
    public override void CloseWindow()
    {
        listCtrl.DeleteSlot();
        Steps.currentStep = INTERMISSION_STEP.None;
        Hud.SetActiveObject4SecretDungeon(true);
        Hud.SecretStageInit();
        Hud.AttachDifficultPanel(true);
        Bar?.SetTopBarBackBtnEvent(Steps);
        Map.SetMarkDepth(NormalStageIntermissionCtrl.MarksBehind);
        base.CloseWindow();
    }

    public void OnBtnNextStep()
    {
        if (SelectStageSlot is not { } stage)
            return;
        base.CloseWindow();
        OpenTeamStep(stage);
    }

    static void OpenTeamStep(SecretSlot stage)
    {
        // These values outlive the window: IsPlayed recognises the door by its number and opener,
        // and GetHistorySlot finds the row by the stage id.
        Progress.firstStageSceneTableID = stage.StageID;
        Progress.currentSecretStageNO = stage.StageData.secretDungeonNo;
        Progress.currentSecretStageOpenerNo = stage.StageData.openUserNo;
        Progress.currentSecretStageOpenUserName = stage.StageData.openUserName;
        Progress.currentOwnerType = stage.StageData.ownerType;
        Steps.OpenWindow(INTERMISSION_STEP.TeamSetting, stage);
    }

    /// <summary>After a battle: the same stage again, or the next one, while the door is still open.</summary>
    public void JumpingToTeamSettingStep()
    {
        // Read before it is reset, because it decides below whether to go one step further, to the
        // friends.
        var left = Player.normalStageInterMissionStep;
        Player.normalStageInterMissionStep = INTERMISSION_STEP.None;
        // Must come before GetHistorySlot, which searches the cards and rows built here.
        listCtrl.MakeCategorySlot();
        if (listCtrl.GetHistorySlot() is { } stage)
        {
            OpenTeamStep(stage);
            if (left == INTERMISSION_STEP.FriendSetting)
                Steps.teamSettingCtrl.OnBtnNextStep();
            Hud.AttachDifficultPanel(false);
            Hud.SetActiveObject4SecretDungeon(false);
        }
        else
            Progress.SetDisableAutoPlay();
    }
}

/// <summary>The tab of the open secret stages, and the stages of the chosen one.</summary>
public sealed class SecretStageListCtrl : UIBaseCtrl
{
    public SecretStageInfoCtrl host;

    /// <summary>The lists, and the notice that no door is open.</summary>
    public SceneObject stageRoot,
        stageNoRoot;
    public SceneObject preCategorySlot,
        preStageSlot;
    public Grid categoryGrid;
    public Table stageTable;
    public ScrollView categoryScrollView,
        stageScrollView;

    readonly List<SecretSlot> stageSlotList = [];
    SecretCategorySlot? chosenCategory;

    public List<SecretCategorySlot> CategoryList { get; } = [];

    /// <summary>
    /// Uses the same limit as the card's countdown: a door with exactly zero seconds left is
    /// closed.
    /// </summary>
    public static bool IsLive(FSecretMap door) => SecretCategorySlot.SecondsLeftOf(door) > 0;

    /// <summary>
    /// Both values must match; the dungeon number alone is not taken as enough to identify a door.
    /// </summary>
    static bool IsPlayed(SecretCategorySlot slot) =>
        slot.StageData.secretDungeonNo == Progress.currentSecretStageNO
        && slot.StageData.openUserNo == Progress.currentSecretStageOpenerNo;

    public void MakeContents()
    {
        var isAnyLive = Progress.secretStageDatas.Exists(IsLive);
        stageRoot.SetActive(isAnyLive);
        stageNoRoot.SetActive(!isAnyLive);
        if (isAnyLive)
            Hud.SetSecretOpenMark();
        MakeCategorySlot();
    }

    public void MakeCategorySlot()
    {
        DeleteSlot();
        foreach (var door in Progress.secretStageDatas.Where(IsLive))
        {
            var slot = CategoryList.AddSlot(categoryGrid, preCategorySlot);
            slot.MakeSlot(door);
            // The name is a sort key: dungeon 2 with group 300 gives 203000, dungeon 10 with the
            // same group 1003000. The leading zeros make ordinal text order agree with the order
            // of the numbers.
            slot.Name = $"{door.secretDungeonNo * 100000 + door.stageGroupID * 10:00000000000}";
            slot.selectBtn.Clicked.Set(() => OnBtnCategorySlot(slot));
            // The task is started on this controller, since the card has just deactivated itself.
            slot.TimedOut = () => StartTask(DropClosedDoor(slot));
        }
        categoryGrid.Reposition();
        categoryScrollView.ResetPosition();
        // The door played last is preferred, then the one with the lowest sort key. With no live
        // door neither is found and the stage list stays empty.
        if ((CategoryList.Find(IsPlayed) ?? CategoryList.MinBy(slot => slot.Name, StringComparer.Ordinal)) is { } chosen)
            OnBtnCategorySlot(chosen);
    }

    /// <summary>A closed door takes its stages with it, a frame later: the window may just be opening.</summary>
    IEnumerator DropClosedDoor(SecretCategorySlot closed)
    {
        yield return null;
        // The window may have been closed or switched to the other tab during that frame, and then
        // there is nothing to rearrange.
        if (!stageRoot.ActiveInHierarchy)
            yield break;
        // Losing the chosen door rebuilds the whole tab, which picks another door or shows the
        // notice. Losing a different one just closes the gap and keeps the player's selection.
        if (closed == chosenCategory)
            host.SetToggleListFocus();
        else
            categoryGrid.Reposition();
        Hud.SecretStageInit();
    }

    public void DeleteSlot()
    {
        CategoryList.DestroyCells();
        stageSlotList.DestroyCells();
    }

    public void OnBtnCategorySlot(SecretCategorySlot inSlot)
    {
        // Cleared first, because the selected row is among those destroyed below.
        host.SelectStageSlot = null;
        chosenCategory = inSlot;
        foreach (var slot in CategoryList)
            slot.SetSelectMark(slot == inSlot);
        stageSlotList.DestroyCells();
        foreach (var (i, stage) in inSlot.StageGroupTable.GetStageSceneIDs().Index())
        {
            var row = stageSlotList.AddSlot(stageTable, preStageSlot);
            row.MakeSlot(stage);
            // Must follow MakeSlot, whose plain stamina cost it overwrites with the one for this
            // door.
            row.SetStamina(inSlot.StageData);
            row.Name = $"secret{i}";
            row.selectBtn.Clicked.Set(() => OnBtnStageSlot(row));
        }
        Realms.SetStageRank(stageSlotList);
        stageTable.Reposition();
        stageScrollView.ResetPosition();
    }

    public void OnBtnStageSlot(SecretSlot inSlot)
    {
        // A locked stage leaves the earlier selection and the next button as they were.
        if (inSlot.SlotState == StageInfoBase.EStageState.Impossible)
            return;
        GroupStageRow.Choose(stageSlotList, inSlot, stageTable);
        host.SelectStageSlot = inSlot;
    }

    public SecretSlot? GetHistorySlot()
    {
        // The time check runs just for a retry or a next stage, so other returns show no notice.
        if (Progress.stageReturnType is not (EReturnLobbyType.Retry or EReturnLobbyType.NextStage) || IsTimeOutStage())
            return null;
        var played = stageSlotList.Find(row => row.StageID == Progress.firstStageSceneTableID);
        if (played == null || Progress.stageReturnType == EReturnLobbyType.Retry)
            return played;
        // If stage 12 was played and 13 follows it in the group, Retry returns the row of 12 and
        // NextStage the row of 13. Without a row for the next id the result is null, and the
        // caller turns auto play off.
        return stageSlotList.Find(row => row.StageID == played.StageGroupTable.GetNextStageID(played.StageID));
    }

    /// <summary>Whether the door played last has closed, which the player is told. The server may have dropped it from the list.</summary>
    public bool IsTimeOutStage()
    {
        // Cards are made for live doors, so a missing card means closed, provided MakeCategorySlot
        // has just run.
        if (CategoryList.Exists(IsPlayed))
            return false;
        Notify(TextKey.Str_Notification, TextKey.StageTimeOut);
        return true;
    }
}
