/*
 * Lets the player try a hero's skills in a battle of its own. Enter writes the wished hero into
 * the player's scene data and loads the scene; Complete_PostAwake reads it back there and sets up
 * the monsters, the hero and a copy. While the trial runs, OnFrame keeps refilling the chain
 * gauge, and giving up from the pause menu chooses the page to return to by
 * buddySkillPreviewUnitNo. The HUD class reuses the adventure HUD and hides the parts that have no
 * use here. Many overrides call a Base method in place of the parent's override.
 */
using System.Numerics;
using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>A battle without stakes, in which the player tries one hero's skills on monsters that stand still. Only the pause menu ends it.</summary>
public class UGameplayInfo_SkillPreview : UGameplayInfo_Adventrue
{
    const int PreviewStage = 100003,
        LevelsPerGrade = 10;

    /// <summary>Leaves the menus for the trial.</summary>
    /// <param name="buddyUnitNo">The visited player's hero, whose page opens afterwards; without one it is the book's page.</param>
    public static void Enter(
        int unitTableID,
        int grade,
        int ultimateGrade,
        int level,
        int mainSkillLevel,
        int subSkillLevel,
        long buddyUnitNo = 0
    )
    {
        // Checked before anything is written, so without the stage's row the menus and the scene
        // data stay as they were.
        if (Tables.GetStageScene(PreviewStage) is not { } stage)
            return;
        UIBaseCtrl.DestroyDontDestroyObject();
        var battle = Player.playerSceneData;
        // These values are the hand-over to PlaceHeroAndCopy, so they must be complete before the
        // scene loads.
        battle.skillPreviewUnitTableID = unitTableID;
        battle.skillPreviewUnitGrade = grade;
        battle.skillPreviewUnitUltimateGrade = ultimateGrade;
        battle.skillPreviewUnitLevel = level;
        battle.skillPreviewMainSkillLevel = mainSkillLevel;
        battle.skillPreviewSubSkillLevel = subSkillLevel;
        battle.firstStageSceneTableID = PreviewStage;
        battle.stageGroupID = 0;
        // A stage's step that was left on the map would open again at another stage.
        battle.stageReturnType = UPlayerSceneData.EReturnLobbyType.None;
        // Kept for the way out: 0 leads OnUserGiveupGameplay to the book, any other number to the
        // hero's page.
        Player.buddySkillPreviewUnitNo = buddyUnitNo;
        Player.SetLoadingToNextScene(ESceneModeType.Scene_InGameSkillPreview, stage.scene_file);
        CommonSceneManager.Instance.HideScenes();
    }

    /// <summary>
    /// FSkillDateRemote.StartCooltime reads this and cuts each started cool-down to one second.
    /// </summary>
    public override bool IsTrial => true;

    public override void Complete_PostAwake()
    {
        PostAwake_BuildMonsters();
        // With a search radius of 0 the monsters find no enemy. This needs the monsters built just
        // above.
        foreach (var monster in SceneSpawnMonsters)
            monster.MyVuzuAI?.findEnemyRadius = 0;
        PlaceHeroAndCopy();
        StartParty();
        BaseComplate_PostAwake();
    }

    /// <summary>The copy is the tag hero, so that the chain skill can be tried, too.</summary>
    void PlaceHeroAndCopy()
    {
        var wish = Player.playerSceneData;
        // For an unknown hero nobody is placed, though the rest of the set-up still runs.
        if (Tables.GetUnitTable(wish.skillPreviewUnitTableID) is not { } row)
            return;
        // The wish can raise the grade but not take it below the table's.
        var grade = Math.Max(row.grade, wish.skillPreviewUnitGrade);
        // A hero that can't be awakened gets 0, whatever was asked for.
        var awakened = row.IsUltimateUp() ? wish.skillPreviewUnitUltimateGrade : 0;
        // Keeps the level within the grade: a row of grade 3 with a wish for grade 2 and level 45
        // gives grade 3 and level 30.
        var level = Math.Min(wish.skillPreviewUnitLevel, grade * LevelsPerGrade);
        // The unit data takes experience, not a level, so the level is converted; without a result
        // it starts from 0.
        var exp = LevelRules.HeroExpAt(Tables, grade, level) ?? 0;
        var netUnitDataLeader = new UNetworkUnitData(
            1,
            row.id,
            grade,
            awakened,
            exp,
            wish.skillPreviewMainSkillLevel,
            wish.skillPreviewSubSkillLevel
        );
        // Shares grade, awakening and experience with the leader but passes no skill levels, which
        // leaves them to the constructor's defaults.
        var netUnitDataTagLeader = new UNetworkUnitData(2, row.id, grade, awakened, exp);

        // The copy is placed at the leader's position, so without a leader there is no copy
        // either.
        if (
            Create(PlayerSpawnPosition, netUnitDataLeader, ETeamSlotType.TeamSlot_Leader, "(Local_Leader)")
            is not ARemoteLeaderPawn leader
        )
            return;
        CalculateFollowPosition(leader);
        Create(leader.ActorPosition, netUnitDataTagLeader, ETeamSlotType.TeamSlot_TagForLeader, "(Local_Tag_for_Leader)");

        // Both pawns get the spawn point's rotation, or none at all when the scene has no such
        // point.
        ARemotePawn? Create(Vector3 place, UNetworkUnitData unit, ETeamSlotType slot, string name) =>
            PostAwake_SkillPreview_CreateRemotePawn(
                place,
                RemoteSpawnPoint?.Transform.Rotation ?? Quaternion.Identity,
                unit,
                ESpawnActorType.Spawn_LocalRemote,
                slot,
                name
            );
    }

    public ARemotePawn? PostAwake_SkillPreview_CreateRemotePawn(
        Vector3 position,
        Quaternion rotation,
        UNetworkUnitData unit,
        ESpawnActorType spawnType,
        ETeamSlotType slot,
        string objectName
    ) => CreateRemotePawn(unit, unit.unitTableID, position, rotation, spawnType, slot, objectName);

    public override void OnFrame()
    {
        BaseUpdate();
        // Refills the gauge as soon as it is inactive again, so the chain skill can be tried
        // repeatedly. The pattern also fails without a leader or gauge, and then nothing happens.
        if (LeaderRemotePawn is { ChainGaugeUI.CurrentState: UIChainGauge.EChainGaugeState.EInactive } leader)
            leader.SetChainGauge(leader.ChainGaugeMax, false);
    }

    /// <summary>
    /// Empty on purpose of the override: the parent's reaction to the finished spawn doesn't run in
    /// a trial.
    /// </summary>
    public override void OnFinishedSpawnKismet() { }

    public override void OnShowPauseMenu()
    {
        BaseOnShowPauseMenu();
        // The base call comes first, since the texts below are written over the menu it shows.
        if (gameplayHUD?.uiPauseMenu is not { } menu)
            return;
        Write(menu.quitLabel, Tables.GetGameStringTableText(TextKey.Return));
        // There is neither a stage's name nor a clock.
        Write(menu.stageName, LeaderRemotePawn?.UnitTable?.GetUnitName() ?? "");
        menu.flowRoot?.SetActive(false);
    }

    public override void OnContinueGameplay() => BaseOnContinueGameplay();

    public override void OnUserGiveupGameplay()
    {
        BaseOnUserGiveupGamePlay();
        OnContinueGameplay();
        OnLeaveStage();
        Player.isReturnLobbyOrWorldMapEnter = true;
        // 0 means that no visited player's hero was given to Enter.
        if (Player.buddySkillPreviewUnitNo == 0)
        {
            Player.SetLoadingToNextScene(ESceneModeType.Scene_HeroBook_Information, UGameStatices.CONST_HeroBookInfomation);
            return;
        }

        // Else the book's next page would open on this hero, whichever was asked for.
        Player.playerSceneData.skillPreviewUnitTableID = 0;
        Player.SetLoadingToNextScene(ESceneModeType.Scene_HeroInformation, $"{SceneName.HeroInfomation}");
    }
}

/// <summary>The stage's HUD without opening, clock, progress and automatic play.</summary>
public class UGameplayHUD_SkillPreview : UGameplayHUD_Adventrue
{
    public override void PostAwake_Initialize()
    {
        if (UGameplayInfo.instance is UGameplayInfo_Adventrue { MODERESOURCE_ADVENTRUE: { } templates })
            gameplayHUDLinkObj = PlacePanel(templates.panel_playerHUD)?.Get<UGamePlayHUDLinkObject>();
        skillSlowTimer = gameplayHUDLinkObj?.skillSlowTimerBar;
        uiObjects_Adventrue = gameplayHUDLinkObj?.adventureUIObject?.Get<UIObjects_Adventrue>();
        uiObjects_Adventrue?.PostAwake_Initialize();
        bossIntroCtrl = UIBossIntroCtrl.instance;
        BasePostAwake_Initialize();
        // Hidden only after the initialisation above, so that nothing done there can show these
        // parts again.
        uiObjects_Adventrue?.autoSkillButton?.Object.SetActive(false);
        uiObjects_Adventrue?.adventrueLimitTimeLabelRoot?.SetActive(false);

        // The plate of the clock would stay behind, empty.
        uiObjects_Adventrue?.adventureLimitTimeAnim?.Object.SetActive(false);
    }

    public override void PreStart_Initialize()
    {
        SetUpChainGauge();
        // A stage without a boss at this index yields null, and the boss's display is left out.
        if (UGameplayInfo.instance?.SceneSpawnBoss.ElementAtOrDefault(currentBossArray) is { } boss)
        {
            SettingBossHUD(boss);
            SettingBreakTimeMsg(boss);
        }
        uiObjects_Adventrue?.rootStageProgress?.SetActive(false);
        uiObjects_Adventrue?.autoPlayButton?.Object.SetActive(false);
        BasePreStart_Initialize();
    }

    /// <summary>
    /// Reports that no opening scene was started and clears the flag, so nothing waits for one to
    /// end.
    /// </summary>
    public override bool StartCinemaBeginScene()
    {
        IsPlayingCinematic = false;
        return false;
    }

    /// <summary>
    /// Goes to BaseUpdate and not to base.OnFrame, so the adventure HUD's own override is passed
    /// over.
    /// </summary>
    public override void OnFrame() => BaseUpdate();
}
