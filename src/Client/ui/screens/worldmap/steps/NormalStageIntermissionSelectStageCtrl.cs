/*
 * Lists the stages of one realm and keeps the chosen one in selectStageSlot. MakeContents fills
 * the list, reusing rows made earlier, and then focuses a stage. A click and a focus both end in
 * OnBtnStageSlot, which refuses a locked stage and keeps the choice made before. From there
 * OnBtnNextStep hands the chosen row to the team step, while OnBtnCloseWindow leaves the steps and
 * gives the map its look back. The lookups by stage search the listed realm's rows alone, so
 * MakeContents has to run before them.
 */
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Client.UPlayerSceneData;
using static Kestrin.Client.WorldMap.MapParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.WorldMap;

/// <summary>The first step before a battle: a realm's stages, with the one to play next chosen.</summary>
public sealed class NormalStageIntermissionSelectStageCtrl : UIBaseCtrl
{
    public SceneObject rootWindow,
        preStageSlot;
    public Table table;
    public ScrollView scrollView;
    public Label nameLabel;

    /// <summary>The badges, by difficulty.</summary>
    public SceneObject[] difficultyRoot;
    public Label[] difficulyNameLabel;

    /// <summary>The realm, above the blurred map.</summary>
    public TextureWidget islandTexture;
    public Label realmNameLabel,
        realmStarsLabel;

    /// <summary>The rows of every realm that was opened; those of the others are hidden.</summary>
    readonly List<StageListInSlot> stageSlotList = [];
    /// <summary>
    /// The rows of the listed realm, in the order of its StageAttributeTableList. The select marks
    /// and the lookups work on these.
    /// </summary>
    readonly List<StageListInSlot> currentStageSlotList = [];
    /// <summary>
    /// Null from the moment a list is rebuilt until an open stage is chosen.
    /// </summary>
    StageInfoBase? selectStageSlot;

    /// <summary>The realm whose stages are listed.</summary>
    public StageInfoMapIconSlot? SelectSlot { get; private set; }

    public override void OnCreated() => Object.Add<AfterFit>().Fitted = KeepInSight;

    public override void OnDisabled() => rootWindow.SetActive(false);

    public void MakeContents(StageInfoMapIconSlot realm)
    {
        SelectSlot = realm;
        rootWindow.SetActive(true);
        MakeSlot(realm);
        // Needs the rows that MakeSlot has just listed.
        FocusCurrentStage(realm);
        SetName(realm);
        SetDifficultyName(realm);
        realm.AdjustIcon();
        Hud.SetShowBlurHideObject(false);
    }

    void SetName(StageInfoMapIconSlot realm)
    {
        nameLabel.Text = Text(realm.ThemaGroupTable?.ui_string ?? 0);
        // Name and picture are read off the map icon's own widgets, so the icon has to be filled
        // before this runs.
        realmNameLabel.Text = realm.nameLabel.Text;
        realmStarsLabel.Text = $"{realm.Stars} / {realm.ThemaGroupTable?.rank_max_count}";
        islandTexture.Picture = realm.islandTexture.Picture;
        islandTexture.Color = realm.islandTexture.Color;
    }

    void SetDifficultyName(StageInfoMapIconSlot realm)
    {
        ShowOnly(difficultyRoot, Progress.selectDifficult);
        foreach (var label in difficulyNameLabel)
            label.Text = realm.ThemaGroupTable?.GetNormalWorldDifficulyName(realm.themaGroupID) ?? "";
    }

    void MakeSlot(StageInfoMapIconSlot realm)
    {
        // A choice from the realm shown before must not survive, or OnBtnNextStep could go on with
        // a stage that is no longer listed.
        selectStageSlot = null;
        currentStageSlotList.Clear();
        stageSlotList.ForEach(slot => slot.Object.SetActive(false));
        for (var i = 0; i < realm.StageAttributeTableList.Count; i++)
        {
            var stage = realm.StageAttributeTableList[i].stage_id;
            // Rows are found by their stage, so a realm that is opened again gets its old rows
            // back, and the template is used just for a stage without one.
            var slot = stageSlotList.Find(slot => slot.StageID == stage) ?? stageSlotList.AddSlot(table, preStageSlot);
            slot.Object.SetActive(true);
            slot.MakeSlot(realm);
            slot.SetStageAttributeTableList(i);
            slot.selectBtn.Clicked.Set(() => OnBtnStageSlot(slot));
            currentStageSlotList.Add(slot);
        }
        // Names follow the stage ids, padded so that they compare as text in number order: for the
        // ids 205 and 201, the row of 201 becomes 001 and that of 205 becomes 002. The list itself
        // keeps its order.
        foreach (var (position, slot) in currentStageSlotList.OrderBy(slot => slot.StageID).Index())
            slot.Name = $"{position + 1:000}";
        Realms.SetStageRank(currentStageSlotList);
        table.Reposition();
    }

    void FocusCurrentStage(StageInfoMapIconSlot realm)
    {
        // An id of 0 leads to the last row; an id that is not listed falls back to the first row.
        // The realm's ThemaGroupTable must not be null here.
        var next = Progress.GetThemeInLastClearNextStageID(realm.themaGroupID, realm.ThemaGroupTable!);
        var slot = next == 0 ? GetLastStageSlot() : GetLinkTargetSlot(next) ?? currentStageSlotList.FirstOrDefault();
        // During this tutorial its own stage takes precedence, but if that stage is not listed the
        // choice above stands.
        if (Player.isTutorialRunning && Player.currentTutorialID == (int)TUTORIAL_ID.AutoAdventure)
            slot =
                GetLinkTargetSlot(Tables.GetTutorialConditionTable(Player.currentTutorialID)?.tutorial_condition_value ?? 0)
                ?? slot;
        // Null when the realm has no rows.
        if (slot != null)
            Choose(slot);
    }

    /// <summary>Whoever comes back from a stage's team still means that stage.</summary>
    public void ReturnTo(StageInfoBase stage)
    {
        if (GetLinkTargetSlot(stage.StageID) is { } slot)
            Choose(slot);
    }

    /// <summary>
    /// The list scrolls to a locked stage too, though OnBtnStageSlot then only shows its message
    /// and the earlier choice stays.
    /// </summary>
    void Choose(StageInfoBase slot)
    {
        OnBtnStageSlot(slot);
        ScrollTo(slot);
    }

    /// <summary>A lower window shows fewer rows.</summary>
    void KeepInSight()
    {
        if (rootWindow.ActiveSelf && selectStageSlot.Lives())
            ScrollTo(selectStageSlot);
    }

    /// <summary>The row stands a fifth of the view above its middle, as far as the list's ends allow.</summary>
    void ScrollTo(StageInfoBase slot)
    {
        // Scrolling starts from the reset position, so the distance below does not depend on where
        // the player had scrolled to.
        scrollView.ResetPosition();
        var panel = scrollView.Panel!;
        var row = panel.Transform.FromWorld(slot.Transform.Position).Y - panel.FinalClipRegion.Y;
        // With a view 500 high, the row should stand at +100. A row at -300 gives a shift of 100 +
        // 300 = 400. A row at +150 gives -50, which is cut to 0, so the list stays at its
        // beginning.
        scrollView.MoveBy(new(0, Math.Max(0, panel.ViewSize.Y * 0.2f - row)));
        scrollView.RestrictNow();
    }

    public void OnBtnStageSlot(StageInfoBase slot)
    {
        if (slot.SlotState == StageInfoBase.EStageState.Impossible)
        {
            UISystemDialog.ShowSlideMessage(TextKey.Err_Popup_Msg_StageLock);
            return;
        }
        selectStageSlot = slot;
        currentStageSlotList.ForEach(row => row.SetSelectMark(row == slot));
        table.Reposition();
        scrollView.RestrictNow();
    }

    public void OnBtnNextStep()
    {
        if (selectStageSlot == null)
            return;
        // The team step compares this id with its own stage to decide whether auto play may go on.
        Progress.firstStageSceneTableID = selectStageSlot.StageID;
        rootWindow.SetActive(false);
        Steps.OpenWindow(INTERMISSION_STEP.TeamSetting, selectStageSlot);
    }

    public void OnBtnCloseWindow()
    {
        // Read before the next line resets it, because the end of the method depends on it.
        var wasOpen = Steps.currentStep != INTERMISSION_STEP.None;
        Steps.currentStep = INTERMISSION_STEP.None;
        rootWindow.SetActive(false);
        Realms.DeleteBlur();
        Hud.SetShowBlurHideObject(true);
        Hud.SetHUDPanelDepthHigh();
        Hud.AttachDifficultPanel(true);
        Map.lastStageClearRewardCtrl.RefreshIcon();
        Map.regionBuffCtrl.RefreshIcon();
        Map.SetMarkDepth(NormalStageIntermissionCtrl.MarksBehind);
        // With no step open, the map's look is still restored above, but back button, map icons
        // and title stay as they are.
        if (!wasOpen)
            return;
        Bar?.SetTopBarBackBtnEvent(Steps);
        Realms.AdjustMapIcon();
        Map.SetTitleName();
    }

    /// <summary>The row to go on with after a battle.</summary>
    public StageInfoBase? GetHitorySlot() =>
        Progress.stageReturnType switch
        {
            EReturnLobbyType.Retry => GetLinkTargetSlot(ConvertTutorialToOriginal()),
            EReturnLobbyType.NextStage => GetLinkTargetSlot(
                SelectSlot?.ThemaGroupTable?.GetNextStageID(ConvertTutorialToOriginal()) ?? 0
            ),
            _ => null,
        };

    /// <summary>A tutorial plays a copy of a stage.</summary>
    static int ConvertTutorialToOriginal()
    {
        // The id of a tutorial's map is turned back into the stage it stands for. If a row has map
        // 9001 and condition value 101, a played 9001 gives 101, while a played 101 matches no map
        // and is returned unchanged. Rows with map 0 are passed over, or they would match a played
        // id of 0.
        var played = Progress.firstStageSceneTableID;
        var tutorial = Tables
            .GetTutorialConditionTableList()
            .Find(row => row.tutorial_map_id != 0 && row.tutorial_map_id == played);
        return tutorial?.tutorial_condition_value ?? played;
    }

    /// <summary>
    /// Null for a stage of another realm, even if its hidden row still exists.
    /// </summary>
    public StageInfoBase? GetLinkTargetSlot(int stageId) => currentStageSlotList.Find(slot => slot.StageID == stageId);

    /// <summary>
    /// Last in the realm's table order, which need not be the highest stage id; null for an empty
    /// list.
    /// </summary>
    public StageInfoBase? GetLastStageSlot() => currentStageSlotList.LastOrDefault();
}
