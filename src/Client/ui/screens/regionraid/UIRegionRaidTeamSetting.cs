/*
 * Edits the raid's team on top of the general team editor and starts the battle. The overrides
 * point the base class to the raid's team data, and Init adds the raid's own buttons. The start
 * button sends a request, and EnterBattle runs as its success callback. The ways out to a hero,
 * the store or the statistics first call lobby.RememberView, whereas entering the battle clears
 * the stored view.
 */
using Kestrin.Client.TeamSetting;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.RegionRaid;

/// <summary>The editor of the raid's team of six, from which the battle begins.</summary>
public sealed class UIRegionRaidTeamSetting : UITeamSettingManage
{
    /// <summary>The raid's page of the statistics.</summary>
    const int RaidStatistics = 4;
    /// <summary>
    /// Only shown and reported: the start request doesn't carry it.
    /// </summary>
    const int StaminaCount = 1;

    public MainCtrl lobby;
    public Button btn_RegionRaidStart,
        btn_BossGuidePopup,
        btn_GotoStatistics;
    public Label staminaCountLabel;

    protected override ESceneType ListScene => ESceneType.RegionRaid;
    protected override UNetworkTeamData Team => Player.netPlayerData.regionRaidTeamData;
    protected override eTeamType TeamType => eTeamType.DRAGON_RAID_1;

    protected override int FirstTeam() => 0;

    public override void Init()
    {
        base.Init();
        btn_RegionRaidStart.Clicked.Set(OnRegionRaidStartBtn);
        btn_BossGuidePopup.Clicked.Set(OnBossGuidePopupBtn);
        btn_GotoStatistics.Clicked.Set(OnGotoStatisticsBtn);
        staminaCountLabel.Text = $"{StaminaCount}";
    }

    protected override void ChangeUnitInformScene(long unitNo)
    {
        lobby.RememberView();
        base.ChangeUnitInformScene(unitNo);
    }

    public override void OnBtnGoToStore()
    {
        lobby.RememberView();
        base.OnBtnGoToStore();
    }

    public void OnBossGuidePopupBtn() => lobby.bossGuidePopup.OpenWindow();

    public void OnGotoStatisticsBtn()
    {
        lobby.RememberView();
        var group = Tables.GetStageAttributeTable(StageID)?.stage_group_id;
        // Without a page for the stage's group, both subtypes fall back to 0.
        var page = Tables.GetContentsStatisticsTableList(RaidStatistics).Find(row => row.stage_group == group);
        Player.goToStatisticsType = RaidStatistics;
        Player.goToStatisticsSubTypeMiddle = page?.middle ?? 0;
        Player.goToStatisticsSubTypeBottom = page?.bottom ?? 0;
        Menus.GoTo(SceneName.Statistics);
    }

    public void OnRegionRaidStartBtn() =>
        UGameProtocol.instance.Req_StageDragonRaidStartReq(() => EnterBattle(StageID), null, StageID);

    /// <summary>
    /// The stage and its group are stored in Progress before the loading is set off, and the stage
    /// must have a scene row by then.
    /// </summary>
    void EnterBattle(int stage)
    {
        DestroyDontDestroyObject();
        RegionRaidReports.Started(stage, StaminaCount, lobby.RegionRaidLobbyRes ?? new());
        GetLobbyMenuData().regionRaidView = REGION_RAID_VIEW.None;
        Progress.stageGroupID = (int)STAGE_THEME_GROUP_ID.Region_Raid;
        Progress.firstStageSceneTableID = stage;
        CommonSceneManager.Instance.HideScenes();
        Player.SetLoadingToNextScene(ESceneModeType.Scene_IngameRegionRaid, Tables.GetStageScene(stage)!.scene_file);
    }
}
