/*
 * Shows a stage's boss and the player's team, and leads on to the friend step or out to other
 * screens. MakeContents stores the stage in selectStageSlot, which the title, the buttons and the
 * team's half read, so it has to run before them. If auto play is on, it ends by starting
 * CheckAutoPlay, which enters the battle through FriendStep without opening that step. Derived
 * classes supply the friend step, the way to open it and the place where the open step is noted.
 */
using System.Collections;
using Kestrin.Client.Preview;
using Kestrin.Client.WorldMap.Popup;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Client.WorldMap.MapParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.WorldMap;

/// <summary>
/// The second step before a battle, in either world: the boss at the left, the team at the right. The team's half stays while
/// the friend step takes the place of the boss.
/// </summary>
public abstract partial class StageTeamStep : WorldMapStageInterMission, IStageTeam
{
    public SceneObject teamSettingRoot,
        bossInfoRoot;
    public BossPanel bossPanel;

    /// <summary>The realm behind the step.</summary>
    public TextureWidget backgroundTexture;
    public Button autoPlayBtn,
        bossClearGuideBtn;
    public Button? statisticsBtn;

    /// <summary>The rows of buttons. They close up, as each kind of stage hides some.</summary>
    public Grid[] sideRoads;

    public StageInfoBase selectStageSlot { get; private set; } = null!;

    public abstract EAdventureType AdventureType { get; }

    protected abstract StageReadyFriendSettingCtrl FriendStep { get; }

    /// <summary>The statistics' tab for this world's stages.</summary>
    protected virtual int StatisticsType => 1;

    /// <summary>
    /// Compares by the stage's first attribute row, so that list must not be empty.
    /// </summary>
    protected virtual bool IsStatisticsPage(UTable_ContentsStatistics page) =>
        page.stage_group == selectStageSlot.StageAttributeTableList[0].stage_group_id;

    protected abstract void OpenFriendStep();

    /// <summary>Notes which step is open, before another screen is shown.</summary>
    protected abstract void RememberStep();

    public virtual void MakeContents(StageInfoBase stageSlot)
    {
        // Set before the calls below, which all read it.
        selectStageSlot = stageSlot;
        teamSettingRoot.SetActive(true);
        bossInfoRoot.SetActive(true);
        SetTitleName();
        SetBossInfo();
        SetTeamInfo();
        statisticsBtn?.Object.SetActive(!stageSlot.isSecretStage);
        bossClearGuideBtn.Object.SetActive(stageSlot.StageEnterTable!.boss_guide_string != 0);
        // Asked for after the buttons above were shown or hidden, since the layout depends on
        // which of them are visible.
        foreach (var row in sideRoads)
            row.RepositionPending = true;
        if (!Progress.isAutoPlay)
            return;
        // Auto play goes on only with the stage noted in Progress; opening any other stage ends
        // it.
        if (stageSlot.StageID == Progress.firstStageSceneTableID)
            RestartTask(nameof(CheckAutoPlay));
        else
            Progress.SetDisableAutoPlay();
    }

    void SetBossInfo()
    {
        var realm = UGameStatices.GetRealmType(selectStageSlot.themaGroupID);
        backgroundTexture.Picture = UGameStatices.GetUnitInformBackImg(realm);
        // Auto play is offered only for a stage that has been cleared.
        autoPlayBtn.Object.SetActive(Progress.IsClearStage(selectStageSlot.StageID));
        bossPanel.Show(selectStageSlot.StageEnterTable!, selectStageSlot.themaGroupID);
        bossPanel.ShowConditions(Realms.GetSelectStageClearTypeData(selectStageSlot.StageID), realm);
    }

    public override void OnDisabled() => OnBtnCloseWindow();

    public void OnBtnCloseWindow()
    {
        teamSettingRoot.SetActive(false);
        bossInfoRoot.SetActive(false);
    }

    /// <summary>
    /// Stays true during the friend step, because OnBtnNextStep hides only the boss's half.
    /// </summary>
    public bool ActiveTeamSettingStep() => teamSettingRoot.ActiveSelf;

    public virtual string GetTitleName() => Text(selectStageSlot.StageEnterTable!.boss_ui_string);

    public void SetTitleName() => Bar?.SetTitleName(GetTitleName());

    protected IEnumerator CheckAutoPlay()
    {
        yield return World.Find<AutoPlayCtrl>()?.CheckAutoPlay();
        // Asked again, because auto play may have been turned off during the wait.
        if (Progress.isAutoPlay)
            FriendStep.OnBtnNextStepFromAutoPlay(selectStageSlot);
    }

    public void OnBtnNextStep()
    {
        bossInfoRoot.SetActive(false);
        OpenFriendStep();
    }

    public void OnBtnGoToTeamManager() => LeaveFor(SceneName.HeroManagement1);

    public void OnBtnGoToStatistics()
    {
        // Without a matching page both sub types become 0, so values from an earlier visit don't
        // linger.
        var page = Tables.GetContentsStatisticsTableList(StatisticsType).Find(IsStatisticsPage);
        Player.goToStatisticsType = StatisticsType;
        Player.goToStatisticsSubTypeMiddle = page?.middle ?? 0;
        Player.goToStatisticsSubTypeBottom = page?.bottom ?? 0;
        LeaveFor(SceneName.Statistics);
    }

    /// <summary>The map will open this step again.</summary>
    void LeaveFor(SceneName screen)
    {
        // Everything is noted before GoTo leaves. GetHitorySlot of the stage list, for one, needs
        // both this id and Retry to find the row again.
        Progress.firstStageSceneTableID = selectStageSlot.StageID;
        Progress.stageGroupID = selectStageSlot.StageAttributeTableList[0].stage_group_id;
        Progress.stageReturnType = UPlayerSceneData.EReturnLobbyType.Retry;
        RememberStep();
        Menus.GoTo(screen);
    }

    public void OnBtnTeamInfo() => OpenWindowOnce("TeamInfomationWindow", "TeamInfomationCtrl");

    public void OnBtnLinkReward() => Popups.OpenWindow(POPUP_TYPE.RewardInfo, selectStageSlot);

    public void OnBtnBossClearGuide() => Popups.OpenWindow(POPUP_TYPE.BossClearGuide, selectStageSlot);

    public void OnBtnAutoPlay() => Popups.OpenWindow(POPUP_TYPE.AutoPlay, selectStageSlot);
}
