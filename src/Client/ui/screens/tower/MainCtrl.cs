/*
 * Runs the tower's screen and moves it between the floors, the boss and the team. SetUp loads the
 * hero list, has FloorCtrl build the column, and then restores the view the player had left.
 * SwapView is the way between views: it switches the roots, refreshes the boss and team for
 * Player.selectInfinityTowerFloor, and leaves the cost to SetStamina. Play stores the stage in
 * Progress and asks the server; the success handler reads it back, logs the start and loads the
 * battle.
 */
using System.Collections;
using Kestrin.Client.TeamSetting;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Client.UPlayerSceneData;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.InfinityTower;

/// <summary>The tower: its floors, then a floor's boss, then the team. The back button leads through them the other way.</summary>
public sealed class MainCtrl : UIScreenCtrl
{
    /// <summary>By <see cref="INFINITY_TOWER_VIEW"/>. The team stays in sight beside the boss.</summary>
    public SceneObject[] rootView;
    public SceneObject teamSelectToggleMenu;

    /// <summary>Shown only while the team is edited.</summary>
    public SceneObject[] teamSettingMenu;
    public FloorCtrl floorCtrl;
    public BossInfoCtrl bossInfoCtrl;
    public UIInfinityTeamSettingManage teamCtrl;
    public Popup.MainCtrl popupCtrl;
    public Label floorLabel,
        staminaCountLabel;

    /// <summary>Shown while an event makes the floor cheaper.</summary>
    public SceneObject boostIcon;
    public SceneObject bossCameraRoot;

    /// <summary>
    /// The cost last shown by SetStamina, kept for the log that is sent when the battle starts.
    /// </summary>
    int logStaminaCount;

    public INFINITY_TOWER_VIEW currentViewType { get; private set; }

    protected internal override int TitleKey => TextKey.LampStair;

    public override void OnCreated()
    {
        // The boss comparison is renewed whenever the team control reports that a team is shown.
        teamCtrl.TeamShown += bossInfoCtrl.CompareTeam;
        base.OnCreated();
    }

    public override void Active()
    {
        // The screen opens at the floors; RestoreView may move it on at the end of SetUp.
        currentViewType = INFINITY_TOWER_VIEW.Tower;
        ShowOnly(rootView, (int)currentViewType);
        base.Active();
    }

    protected override IEnumerator SetUp()
    {
        Player.isInfiniTowerEnterTutorial = false;
        if (ABGMModuleComponent.instance is { } music)
            music.OnPlayBGM(music.lobbyBGM_ID);
        teamCtrl.Init();
        yield return ShowHeroList(teamCtrl.listPlace);
        // HeroList is read only after ShowHeroList has finished. The team control needs it, so the
        // set-up ends here without one.
        if (HeroList is not { } list)
            yield break;
        teamCtrl.InitUnitScrollManage(list);
        list.DisableUnitScroll();
        // Must come before RestoreView and SequenceEnd: the first looks up a slot made here, and
        // they reset infinityTowerView and stageReturnType, which the column reads to find the
        // floor played.
        yield return floorCtrl.MakeContent();
        SetCommonBackBtn();
        RestoreView();
        SequenceEnd();
    }

    /// <summary>The view that the player has left for a hero's page or the statistics.</summary>
    void RestoreView()
    {
        var data = GetLobbyMenuData();
        var kept = data.infinityTowerView;
        // Put back at once, so that a kept view is restored a single time.
        data.infinityTowerView = INFINITY_TOWER_VIEW.Tower;
        // With no open slot for the chosen floor, the player stays at the floors.
        if (kept == INFINITY_TOWER_VIEW.Tower || floorCtrl.GetFloorSlot(Player.selectInfinityTowerFloor) is not { } slot)
            return;
        SwapView(kept);
        // SwapView doesn't touch the cost, so it is set here from the slot.
        SetStamina(slot.NeedStaminaCount);
    }

    void SequenceEnd()
    {
        // A battle has emptied the back stack.
        if (Progress.stageReturnType == EReturnLobbyType.World || Progress.IsReturningTo(STAGE_THEME_GROUP_ID.Infinity))
        {
            // Lobby goes in first, so that WorldMap lies above it and is the nearer step back.
            GetLobbyMenuData().AddSceneStack(nameof(SceneName.Lobby));
            GetLobbyMenuData().AddSceneStack(nameof(SceneName.WorldMap));
        }
        // Cleared only now, after the column and the test above have read it.
        Progress.stageReturnType = EReturnLobbyType.None;
        TopBar?.systemMessageManager.CheckMessageOtherScene();
    }

    public void SwapView(INFINITY_TOWER_VIEW inType)
    {
        currentViewType = inType;
        ShowOnly(rootView, (int)inType);
        var editsTeam = inType == INFINITY_TOWER_VIEW.TeamSetting;
        if (inType != INFINITY_TOWER_VIEW.Tower)
        {
            // ShowOnly has just switched off all roots but one; the boss view needs the team's
            // root as well.
            rootView[(int)INFINITY_TOWER_VIEW.TeamSetting].SetActive(true);
            teamSelectToggleMenu.SetActive(true);
            floorLabel.Text = Floors.NameOf(Player.selectInfinityTowerFloor);
            foreach (var menu in teamSettingMenu)
                menu.SetActive(editsTeam);
            // The panel is filled only on the way to the boss view. InitUnitInfo runs for both
            // views and repeats the comparison, so the team view has it too.
            if (!editsTeam)
                bossInfoCtrl.SetBossInfo();
            InitUnitInfo();
        }
        // Outside the team view the hero list must not scroll.
        if (!editsTeam)
            HeroList?.DisableUnitScroll();
    }

    public void InitUnitInfo()
    {
        var (target, slot) = GetLobbyMenuData().TakeTargetUnit();
        // The team control gets its stage before it is set up, and the comparison comes last, so
        // that it sees the team as set up.
        teamCtrl.StageID = Floors.ChosenStage;
        teamCtrl.InitTeamSettinManage(target, slot);
        bossInfoCtrl.CompareTeam();
    }

    public void SetStamina(int inStaminaCount)
    {
        staminaCountLabel.Text = $"{inStaminaCount}";
        logStaminaCount = inStaminaCount;
        // Called only for its out value, whether the floor is cheaper now; the number shown is the
        // caller's. The floor must have been chosen before.
        UGameStatices.GetStageStaminaCount(Floors.Theme, Floors.ChosenStage, out var isCheaper);
        boostIcon.SetActive(isCheaper);
    }

    public void SetCommonBackBtn() => TopBar?.SetBackBtnEvent(this, OnBtnBack);

    public void OnBtnBack()
    {
        if (currentViewType != INFINITY_TOWER_VIEW.Tower)
        {
            // Relies on the order of the enum's values: the team leads back to the boss, and the
            // boss to the floors.
            SwapView(currentViewType - 1);
            return;
        }
        var data = GetLobbyMenuData();
        // WorldMap is added only if it isn't in the stack yet, and not after a direct link, which
        // has its own way back.
        if (!data.SceneStack.Contains(nameof(SceneName.WorldMap)) && !Player.isDirectLinkGoBackAchieve)
            data.AddSceneStack(nameof(SceneName.WorldMap));
        TopBar?.OnBtnBack();
        // Reset after the step back, so the link counts for one return only.
        Player.isDirectLinkGoBackAchieve = false;
    }

    public void OnBtnOpenPopBuddyRank() => popupCtrl.OpenWindow(Popup.MainCtrl.POPUP_TYPE.BuddyRank);

    public void OnBtnPlayInfinityTower()
    {
        if (Player.currentTutorialID == (int)TUTORIAL_ID.PromiseTower)
            Player.isInfiniTowerEnterTutorial = true;
        // Stored before the request, because OnSuccessEnterStage takes the stage from here.
        Progress.firstStageSceneTableID = Floors.ChosenStage;
        Progress.stageGroupID = Tables.GetStageAttributeTable(Floors.ChosenStage)!.stage_group_id;
        UGameProtocol.instance.Req_StageEnterReq(
            OnSuccessEnterStage,
            OnFailedEnterStage,
            Floors.ChosenStage,
            ESceneModeType.Scene_InGameInfinityTower
        );
    }

    void OnSuccessEnterStage()
    {
        var stage = Progress.firstStageSceneTableID;
        SendGamePlayStartLog(
            new()
            {
                PlayMode = UTable_ThemaGroup.EStageType.INFINITYTOWER,
                UseStaminaType = EStaminaType.Stamina_Tower,
                StaminaCount = logStaminaCount,
                StageId = stage,
                StageDifficult = 1,
            }
        );
        DestroyDontDestroyObject();
        CommonSceneManager.Instance.HideScenes();
        Player.SetLoadingToNextScene(ESceneModeType.Scene_InGameInfinityTower, Tables.GetStageScene(stage)!.scene_file);
    }

    static void OnFailedEnterStage(object result)
    {
        // Only a lack of stamina is told to the player here.
        if (result is ResultCode.eSTAGE_NOT_ENOUGH_STAMINA)
            Notify(TextKey.Stamina, TextKey.Stamina_Shortage);
    }

    /// <summary>The share of the cost that events take off the stage entered last; 0 unless that is a floor.</summary>
    [Obsolete(Uncalled.SoFar)]
    public static float GetBoostValue()
    {
        // A stage without a row counts as group 0.
        var group = Tables.GetStageAttributeTable(Progress.firstStageSceneTableID)?.stage_group_id ?? 0;
        if (Tables.GetThemaGroupTable(group)?.GetStageType() != UTable_ThemaGroup.EStageType.INFINITYTOWER)
            return 0;
        Player.GetStageEventValueAmount(group, out var stamina, out _, out _);
        return stamina;
    }

    /// <summary>For windows that have hidden the boss.</summary>
    public void CheckBossMainCameraDisable()
    {
        // Tested before the delay starts, so a screen that isn't active leaves its camera as it
        // is.
        if (IsActiveScene())
            CallLater(nameof(BossMainCameraOn), 0.2);
    }

    void BossMainCameraOn() => bossCameraRoot.SetActive(true);
}
