/*
 * Runs a raid boss's lobby over the world map. OpenWindow takes the chosen island's slot, shows a
 * view, starts the map's zoom and asks the server for the lobby data; the reply callbacks store
 * the result and refresh the ranking. Views change through SwapView, and CloseWindow undoes what
 * opening did to the map, the HUD and the back button. StageSlot tells whether the lobby is open,
 * so requests and closing depend on it. The boss info step at the end reads its stage from the
 * same lobby and leads on to the team view.
 */
using System.Collections;
using Kestrin.Client.Units;
using Kestrin.Client.WorldMap;
using Kestrin.Client.WorldMap.Popup;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Client.WorldMap.MapParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.RegionRaid;

/// <summary>A raid boss's lobby over the map: the ranking, then the team.</summary>
public sealed class MainCtrl : UIBaseCtrl
{
    public SceneObject rootObject;

    /// <summary>By <see cref="REGION_RAID_VIEW"/>.</summary>
    public SceneObject[] rootView;
    public RegionRaidStageCtrl stageCtrl;
    public UIRegionRaidTeamSetting teamCtrl;
    public UIRegionRaidRankingInfoCtrl rankingInfoCtrl;
    public UIRegionRaidAchievementPopupCtrl achievementPopup;
    public UIRegionRaidBossGuidePopupCtrl bossGuidePopup;
    public UIRegionRaidRankerTeamInfoCtrl rankerPopup;
    public Label enterCountLabel;

    UIScrollUnitManage? scrollManage;
    /// <summary>
    /// True once the server itself has answered that the season is being counted, which sets that
    /// case apart from a request that failed for another reason.
    /// </summary>
    bool isSettlingConfirmed;

    public REGION_RAID_VIEW currentViewType { get; private set; } = REGION_RAID_VIEW.None;

    /// <summary>Nothing while the window is closed.</summary>
    public StageInfoRegionRaidIconSlot? StageSlot { get; private set; }
    public UTable_StageEnter? RaidBossStageEnterTable => StageSlot?.StageEnterTable;

    /// <summary>The season is being counted, or the lobby's request has failed.</summary>
    public bool IsSeasonCalculateTime { get; set; }
    public StageDragonRaidLobbyRes? RegionRaidLobbyRes { get; private set; }

    public override void OnCreated() => rootObject.SetActive(false);

    public override void OnDisabled() => CloseWindow();

    public void OpenWindow(REGION_RAID_VIEW view, StageInfoRegionRaidIconSlot slot)
    {
        rootObject.SetActive(true);
        // Set before SwapView and the request: the team view takes its stage id from here, and
        // without a slot no request is sent.
        StageSlot = slot;
        SetCommonBackBtn();
        RegionRaidLobbyRes = null;
        IsSeasonCalculateTime = false;
        isSettlingConfirmed = false;
        rankingInfoCtrl.Init();
        teamCtrl.Init();
        SwapView(view);
        slot.AdjustIcon();
        Hud.SetShowBlurHideObject(false);
        UpdateEnterCount();
        RequestRegionRaidLobbyInfo();
    }

    public void CloseWindow()
    {
        // A repeated call, such as OnDisabled after Leave, ends here. The slot is cleared before
        // the clean-up, so a call made during it returns as well.
        if (StageSlot is not { } slot)
            return;
        StageSlot = null;
        SetReturnBackEvent();
        // Keeps the flag if the server confirmed the counting and drops it after any other
        // failure, so the island can be tried again. For example, true with an unconfirmed failure
        // becomes false.
        IsSeasonCalculateTime &= isSettlingConfirmed;
        // Closing also runs from OnDisabled, when other objects may be gone already, hence the
        // Alive checks and the lookup of the HUD.
        slot.Alive()?.ResetIconPosition();
        stageCtrl.Alive()?.DeleteBlur();
        World.Find<WorldMap.HUD.MainCtrl>()?.SetShowBlurHideObject(true);
        SwapView(REGION_RAID_VIEW.None);
        scrollManage = null;
        rootObject.SetActive(false);
        foreach (var popup in (UIPopupCtrl[])[achievementPopup, bossGuidePopup, rankerPopup])
            popup.Alive()?.CloseWindow();
    }

    public void UpdateEnterCount() =>
        enterCountLabel.Text = Text(
            TextKey.GuildRaidTryCountDesc,
            Map.RegionRaidWorldMapInfo == null ? 0 : Player.playerWallet.GetStaminaCount(EStaminaType.RegionRaid),
            Tables.GetDefineTableValue(DEFINE_VALUE.REGION_RAID_MAX_COUNT)
        );

    /// <summary>The tries are full again at midnight.</summary>
    public override void ReDrawRunningPlayerResource()
    {
        if (StageSlot != null)
            UpdateEnterCount();
    }

    public void RefreshRegionRaidLobbyInfo(Action finished) => RequestRegionRaidLobbyInfo(finished);

    /// <summary>
    /// Sends nothing while the lobby is closed. The finished callback runs after a successful
    /// reply, once the data is stored and the ranking redrawn; a failure doesn't run it.
    /// </summary>
    public void RequestRegionRaidLobbyInfo(Action? finished = null)
    {
        if (StageSlot is { } slot)
            UGameProtocol.instance.Req_StageDragonRaidLobbyReq(
                slot.StageID,
                response => OnResponseRegionRaidLobbyResSuccess(response, finished),
                OnResponseRegionRaidLobbyResFail
            );
    }

    void OnResponseRegionRaidLobbyResSuccess(object? response, Action? finished)
    {
        RegionRaidLobbyRes = response as StageDragonRaidLobbyRes;
        IsSeasonCalculateTime = false;
        RefreshRanking();
        finished?.Invoke();
    }

    /// <summary>
    /// With the lobby open, any failure raises IsSeasonCalculateTime. If the reply comes after
    /// closing, StageSlot is null and only a confirmed counting raises it.
    /// </summary>
    void OnResponseRegionRaidLobbyResFail(object? code)
    {
        isSettlingConfirmed = code is ResultCode.eDRAGON_RAID_SEASON_CALCULATE_TIME;
        if (isSettlingConfirmed)
        {
            UISystemDialog.ShowPopupDialog_ErrorCode(TextKey.ErrorDragonRaidSeasonCalculateTime, Leave);
            // Forgets the boss at once, without waiting for the dialog to call Leave.
            Progress.stageRegionRaidButtonID = 0;
        }
        RegionRaidLobbyRes = null;
        IsSeasonCalculateTime = isSettlingConfirmed || StageSlot != null;
        RefreshRanking();
    }

    void RefreshRanking()
    {
        if (currentViewType == REGION_RAID_VIEW.RankingInfo)
            rankingInfoCtrl.OnUpdateCurrentView();
    }

    public void SwapView(REGION_RAID_VIEW type)
    {
        currentViewType = type;
        ShowOnly(rootView, (int)type);
        if (type == REGION_RAID_VIEW.TeamSetting)
            RestartTask(nameof(ShowTeam));
        else
            scrollManage.Alive()?.DisableUnitScroll();
        if (type == REGION_RAID_VIEW.RankingInfo)
            rankingInfoCtrl.SetRaidInfo();
    }

    IEnumerator ShowTeam()
    {
        // The unit scroll lives in a scene of its own, which is loaded only if it isn't in the
        // world yet.
        if (World.Find<UIScrollUnitManage>() == null)
            yield return OpenWindowScene(UGameStatices.CONST_UnitScrollView, UGameStatices.CONST_TAG_UnitScrollView);
        scrollManage = World.Find<UIScrollUnitManage>();
        // The player may have left the team view while the scene was loading. The scroll that has
        // just arrived is then switched off instead of filled.
        if (currentViewType != REGION_RAID_VIEW.TeamSetting)
            scrollManage?.DisableUnitScroll();
        else if (scrollManage != null)
        {
            teamCtrl.InitUnitScrollManage(scrollManage);
            InitUnitInfo();
        }
    }

    public void InitUnitInfo()
    {
        var (target, slot) = GetLobbyMenuData().TakeTargetUnit();
        // The stage id goes in before the team is set up; it is 0 if the lobby has closed.
        teamCtrl.StageID = StageSlot?.StageID ?? 0;
        teamCtrl.InitTeamSettinManage(target, slot);
    }

    /// <summary>The lobby opens on the same view when the player comes back from another screen.</summary>
    public void RememberView() => GetLobbyMenuData().regionRaidView = currentViewType;

    public void SetCommonBackBtn() => Bar?.SetBackBtnEvent(this, OnBtnBack);

    public void SetReturnBackEvent() => Bar?.SetTopBarBackBtnEvent(this);

    /// <summary>
    /// Steps back one view: from team to ranking, from ranking to the map. In any other view it
    /// does nothing.
    /// </summary>
    public void OnBtnBack()
    {
        if (!Object.ActiveInHierarchy)
            return;
        if (currentViewType == REGION_RAID_VIEW.TeamSetting)
        {
            SwapView(REGION_RAID_VIEW.RankingInfo);
            // On the way in, the end of the map's zoom brings in this menu. No zoom runs on the
            // way back, so it is forced here.
            rankingInfoCtrl.SetFadeInMenu(isForced: true);
            rankingInfoCtrl.OnUpdateCurrentView();
        }
        else if (currentViewType == REGION_RAID_VIEW.RankingInfo)
            Leave();
    }

    /// <summary>
    /// Closes and also forgets the boss. CloseWindow alone keeps the id, which lets Reopen find the
    /// same island after another screen.
    /// </summary>
    public void Leave()
    {
        CloseWindow();
        Progress.stageRegionRaidButtonID = 0;
    }
}

/// <summary>A raid boss against the raid team's leader, as a step between ranking and team.</summary>
public sealed class RegionRaidBossInfoCtrl : InfinityTower.BossInfoCtrl
{
    static MainCtrl? Lobby => World.Find<MainCtrl>();

    /// <summary>
    /// Shows nothing if there is no lobby or it is closed, since the stage is then null.
    /// </summary>
    public override void SetBossInfo()
    {
        if (Lobby?.RaidBossStageEnterTable is { } stage)
            Show(stage);
    }

    public void Show(UTable_StageEnter stage)
    {
        StageEnterTable = stage;
        MakeContents(Player.GetCurrentNetWorkTypeInUnitData(Player.netPlayerData.regionRaidTeamData[0]), stage);
        bossPanel.Show(stage, (int)STAGE_THEME_GROUP_ID.Region_Raid);
    }

    public override void OnBtnNextStep() => Lobby?.SwapView(REGION_RAID_VIEW.TeamSetting);
}
