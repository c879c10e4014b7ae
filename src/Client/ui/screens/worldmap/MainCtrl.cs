using System.Collections;
using Kestrin.Client.Lobby;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Client.UPlayerSceneData;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UGameDefine.MISS_KIM_LINK_SCENE_DETAIL;

namespace Kestrin.Client.WorldMap;

/// <summary>
/// The world map: the realms, the map's back and the region raid. Each showing asks the server anew, then restores the world and
/// the step that the player has left, or follows a link. It stays loaded during battles.
/// </summary>
public sealed class MainCtrl : UIScreenCtrl
{
    public HUD.MainCtrl hud;
    public NormalStageCtrl normalStageCtrl;
    public NormalStageIntermissionCtrl intermissionCtrl;
    public LastStageClearRewardCtrl lastStageClearRewardCtrl;
    public RegionBuffCtrl regionBuffCtrl;
    public Popup.MainCtrl popupCtrl;
    public GuideMissionSimpleCtrl guideMissionCtrl;

    /// <summary>By <see cref="EAdventureType"/>; the other worlds are entered when their scenes are attached.</summary>
    public SceneObject?[] worldRoot;

    /// <summary>Hidden whenever the screen is left.</summary>
    public SceneObject[] disableObjects = [];
    public SceneObject bossCameraRoot;

    public EAdventureType currentWorldType { get; set; }
    public StageWorldMapRes? WorldMapInfo { get; private set; }

    /// <summary>Nothing while the raid's season is being counted.</summary>
    public StageDragonRaidWorldMapRes? RegionRaidWorldMapInfo { get; private set; }
    public bool IsRegionRaidCalculateTime { get; private set; }

    /// <summary>The set-up is over and the mask has been lifted.</summary>
    public bool IsReady { get; private set; }

    public static IReverseWorld? ReverseWorld => World.Find<IReverseWorld>();

    /// <summary>Nothing until its scene is attached.</summary>
    public RegionRaid.RegionRaidStageCtrl? RegionRaidWorld =>
        worldRoot[(int)EAdventureType.RegionRaidMode].Alive()?.Get<RegionRaid.RegionRaidStageCtrl>();

    protected internal override int TitleKey => TextKey.WorldMap;
    protected internal override string TopMenuTitle => GetTitleName();

    /// <summary>A link to the festival leads over the map, whose answer tells which of its doors are open.</summary>
    bool passesOnToFestival;

    static MISS_KIM_LINK_SCENE_DETAIL Link => Player.currentRiruVivSceneDetail;
    static bool IsReturning => Progress.stageReturnType is EReturnLobbyType.Retry or EReturnLobbyType.NextStage;

    static bool LinksToReverseWorld =>
        Link
            is Scene_WorldMap_EventStage
                or Scene_WorldMap_EventStage_ClassUp_Ragoon
                or Scene_WorldMap_advent
                or Scene_WorldMap_Giant
                or Scene_WorldMap_Weekly;

    protected override IEnumerator SetUp()
    {
        IsReady = false;
        passesOnToFestival = Link == Scene_WorldMap_Festival;
        UGameStatices.UiCameraMulitTouch(false);
        currentWorldType = Progress.adventureType;
        if (ABGMModuleComponent.instance is { } music)
            music.OnPlayBGM(music.lobbyBGM_ID);
        Player.isInfiniTowerEnterTutorial = false;

        yield return RequestWorldMapInfo();
        if (WorldMapInfo == null)
        {
            // The dialog with the reason stays open over the screen that the player came from.
            Progress.SetDisableAutoPlay();
            Progress.stageReturnType = EReturnLobbyType.None;
            TopBar?.OnBtnBack();
            yield break;
        }
        yield return CheckReverseScene();
        yield return CheckStageDifficultyScene();
        // A link is forgotten when the set-up ends, so its popup has to be there by then.
        var linksToSecrets = Link is Scene_WorldMap_Secret or Scene_WorldMap_Secret_Create;
        if (Progress.isAutoPlay || linksToSecrets || IsReturning && Progress.currentSecretStageNO != 0)
            yield return popupCtrl.Load();
        yield return RequestGuideMission();
        SequenceEnd();
    }

    protected override void Run()
    {
        IsReady = true;
        if (TutorialCheck())
            return;
        if (Player.isChronicleStroyPlay)
            RestartTask(nameof(PlayStory));
        else if (passesOnToFestival)
            hud.OnBtnGoAndStop();
    }

    /// <summary>A window that is open, or comes with an answer, would cover the story or hold it still from below.</summary>
    IEnumerator PlayStory()
    {
        while (GetActivePopup() != null || UGameProtocol.instance.IsUsingDelegate)
            yield return null;
        PlayStoryOnWorldMap();
    }

    public override void OnDisabled()
    {
        base.OnDisabled();
        foreach (var hidden in disableObjects)
            hidden.Alive()?.SetActive(false);
    }

    IEnumerator RequestWorldMapInfo()
    {
        WorldMapInfo = null;
        object? answer = null;
        yield return UGameProtocol.instance.RequestWorldMapInfo(result => answer = result, null);
        if (answer is StageWorldMapRes info)
            ResponseWorldMapInfoSuccess(info);
    }

    void ResponseWorldMapInfoSuccess(StageWorldMapRes info)
    {
        WorldMapInfo = info;
        normalStageCtrl.StageRankList = info.StageRank;
        Progress.SetSecretStage(info.SecretStage);
        Progress.SetOpenWeekStageList(info.DynamicStage);
        Progress.SetNextOpenWeekStageList(info.NextDynamicStage);
        Progress.SetWeekStageEventList(info.StageEvent);
        Player.festivalOpenContentsList.Clear();
        Player.festivalOpenContentsList.AddRange(info.FestivalStage.Select(kind => (int)kind));
        Player.playerWallet.SetStamina(
            EStaminaType.RegionRaid,
            info.DragonRaidStamina.Qty,
            info.DragonRaidStamina.UpdateDateTime
        );
        SetRegionRaidInfo(new() { OpenDragon = info.OpenDragon, DragonRaidStamina = info.DragonRaidStamina });
        Player.operationEvent = info.ActiveOperationEvent;
        Player.netPlayerData.SetFaceBookInviteAchievementList(info.ActiveExAcheive);
        Player.friendDataManage.SettingFriendList(info.Friends);
        if (info.ActiveAcheive.Count > 0)
            Player.achieveManager.OnChangeAchieveInfo(info.ActiveAcheive);
    }

    void SetRegionRaidInfo(StageDragonRaidWorldMapRes info)
    {
        IsRegionRaidCalculateTime = info.OpenDragon.Id == 0;
        RegionRaidWorldMapInfo = IsRegionRaidCalculateTime ? null : info;
    }

    /// <summary>A raid season may have ended or begun since the map was opened. A refusal leaves all as it is.</summary>
    public IEnumerator RefreshRegionRaidInfo()
    {
        object? answer = null;
        yield return UGameProtocol.instance.Req_StageDragonRaidWorldMapReq(result => answer = result, null);
        if (answer is StageDragonRaidWorldMapRes info)
            SetRegionRaidInfo(info);
    }

    IEnumerator CheckReverseScene()
    {
        if (LinksToReverseWorld || Progress.adventureType == EAdventureType.ReverseMode)
        {
            if (hud.isLoadedReverseWolrd)
                ReverseWorld?.MakeContents();
            else
                yield return hud.LoadReverseWorld();
        }
        else if (Link == Scene_WorldMapRegionRaid || Progress.adventureType == EAdventureType.RegionRaidMode)
        {
            if (IsRegionRaidCalculateTime)
            {
                Progress.adventureType = EAdventureType.NormalMode;
                Progress.stageRegionRaidButtonID = 0;
                currentWorldType = EAdventureType.NormalMode;
                // The raid can't be tried again, and the normal world would open a step of its own instead.
                Progress.stageReturnType = EReturnLobbyType.None;
            }
            else if (!hud.isLoadedRegionRaidWorld)
                yield return hud.LoadRegionRaidWorld();
        }
    }

    /// <summary>Loads the layer that will be shown while the mask is still down.</summary>
    IEnumerator CheckStageDifficultyScene()
    {
        if (
            Player.linkStageTableID == 0
            && IsReturning
            && Progress is { currentSecretStageNO: 0, adventureType: EAdventureType.NormalMode }
            && Tables.GetThemaGroupTable(Progress.stageThemaButtonID) is { } theme
            && theme.GetStageType() == UTable_ThemaGroup.EStageType.ADVENTURE
            && NormalStageCtrl.DifficultyOf(theme.stage_1) is { } played
        )
            Settings.adventureLevelOfDifficulty = (int)played;
        yield return normalStageCtrl.LoadLayer(NormalStageCtrl.FirstDifficulty);
    }

    /// <summary>A refusal leaves the panel as it is.</summary>
    IKeepWaiting RequestGuideMission() =>
        UGameProtocol.instance.RequestGuideAchieve(answer => guideMissionCtrl.Response((GuideAchieveRes)answer), null);

    /// <summary>Refreshes the guide mission's panel, after a reward was claimed.</summary>
    public void RequestGuideMissionExtern() => RequestGuideMission();

    void SequenceEnd()
    {
        // The player waits for the story. What the stage has opened or earned is told after it.
        if (!Player.isChronicleStroyPlay)
            TopBar?.systemMessageManager.CheckMessageOtherScene();
        normalStageCtrl.MakeContents();
        hud.Init();
        hud.SecretStageInit();
        hud.SetStageRankInfo();
        lastStageClearRewardCtrl.MakeContents();
        regionBuffCtrl.MakeContents();
        hud.ForceChangeNormalWorld();
        SetTitleName();
        if (Player.isTutorialRunning && Player.currentTutorialID == (int)TUTORIAL_ID.PromiseTower)
            Player.currentRiruVivSceneDetail = Scene_WorldMap_PromiseTower;
        RestoreWorld();
        FollowLink();
    }

    /// <summary>The normal world is on the screen by now; links and linked stages begin there.</summary>
    void RestoreWorld()
    {
        var hasDestination = Link is not (None or Scene_WorldMapRegionRaid);
        if (hasDestination || Player.linkStageTableID != 0)
            Progress.adventureType = EAdventureType.NormalMode;
        if (Progress.adventureType != EAdventureType.RegionRaidMode)
            GetLobbyMenuData().regionRaidView = REGION_RAID_VIEW.None;

        if (Progress.adventureType == EAdventureType.ReverseMode)
            hud.OnBtnReverseWorld(SetStep);
        else if (Progress.adventureType == EAdventureType.RegionRaidMode)
            hud.OnBtnRegionRaidWorld(SetStep);
        else
        {
            hud.SetRegionRaidButton(EAdventureType.NormalMode);
            // A step that was left for the link's sake doesn't come back at a later visit.
            if (hasDestination)
                Progress.stageReturnType = EReturnLobbyType.None;
            else
                SetStep();
        }
        RefreshTopMenu();
    }

    void FollowLink()
    {
        switch (Link)
        {
            case Scene_WorldMap_Secret or Scene_WorldMap_Secret_Create:
                hud.OnBtnSecretStage();
                break;
            case Scene_WorldMap_StageRankPopup:
                hud.OnBtnStageRank();
                break;
            case var link when LinksToReverseWorld:
                hud.OnBtnReverseWorld(() => ReverseWorld?.OpenLink(link));
                break;
            case Scene_WorldMap_PromiseTower:
                CloseAllSteps();
                normalStageCtrl.infinityTowerMapIcon.AdjustIconToPromiseTower();
                break;
            case Scene_WorldMap_Weekly_Tutorial or Scene_WorldMap_Advent_Tutorial or Scene_WorldMap_Giant_Tutorial:
                CloseAllSteps();
                break;
        }
    }

    void CloseAllSteps()
    {
        intermissionCtrl.CloseAllIntermission();
        ReverseWorld?.CloseAllIntermission();
    }

    /// <summary>Opens the linked stage, or the team step that the player returns to. Either happens once.</summary>
    public void SetStep()
    {
        if (Player.linkStageTableID != 0)
            normalStageCtrl.JumpingToSelectStageStep();
        else if (!IsReturning)
            return;
        else if (Progress.currentSecretStageNO != 0)
            World.Find<ISecretStages>()?.JumpingToTeamSettingStep();
        else if (currentWorldType == EAdventureType.NormalMode)
            normalStageCtrl.JumpingToTeamSettingStep();
        else if (currentWorldType == EAdventureType.ReverseMode)
            ReverseWorld?.JumpingToTeamSettingStep();
        else if (!IsRegionRaidCalculateTime)
            RegionRaidWorld?.JumpingToTeamSettingStep();
        Progress.stageReturnType = EReturnLobbyType.None;
    }

    /// <summary>The region raid is drawn over the normal world, whose root stays on.</summary>
    public void SetWorldSwap(EAdventureType inType)
    {
        for (var world = EAdventureType.NormalMode; (int)world < worldRoot.Length; world++)
        {
            var liesBelow = inType == EAdventureType.RegionRaidMode && world == EAdventureType.NormalMode;
            worldRoot[(int)world].Alive()?.SetActive(world == inType || liesBelow);
        }
        currentWorldType = inType;
        RefreshTopMenu();
    }

    public string GetTitleName() =>
        currentWorldType switch
        {
            EAdventureType.NormalMode when intermissionCtrl.currentStep >= INTERMISSION_STEP.TeamSetting =>
                intermissionCtrl.teamSettingCtrl.GetTitleName(),
            EAdventureType.NormalMode => Text(TextKey.WorldMap),
            EAdventureType.ReverseMode => ReverseWorld?.StepTitle ?? Text(TextKey.ReverseWorldMap),
            EAdventureType.RegionRaidMode => Text(TextKey.Region_Raid),
            _ => "",
        };

    public void SetTitleName() => TopBar?.SetTitleName(GetTitleName());

    public void RefreshTopMenu() => TopBar?.ReDrawRunningPlayerResource();

    /// <summary>For windows that have hidden the boss.</summary>
    public void CheckBossMainCameraDisable()
    {
        if (IsActiveScene())
            CallLater(nameof(BossMainCameraOn), 0.2);
    }

    void BossMainCameraOn() => bossCameraRoot.SetActive(true);

    /// <summary>The panel depth of the marks on the realms' icons.</summary>
    public void SetMarkDepth(int depth)
    {
        lastStageClearRewardCtrl.UpdatePanelDepth(depth);
        regionBuffCtrl.UpdatePanelDepth(depth);
    }
}
