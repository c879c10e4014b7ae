/*
 * Builds the battle HUD from the mode's templates and hands what pawns, skills and the battle ask
 * for on to its widgets. PostAwake_Initialize has to come first, as it places the player's panel
 * and the result screens and finds uiObjects_Adventrue. PreStart_Initialize then hides the results
 * and sets up the chain gauge, stage progress, boss bar and repeat button. Later calls reach the
 * widgets through fields that may be null, so they do nothing when a panel was not placed or
 * OnDestroyed has cleared the fields. Subclasses can override PlaceResults to place other result
 * screens.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;
using EStageType = Kestrin.Data.UTable_ThemaGroup.EStageType;

namespace Kestrin.Client.Battle;

/// <summary>The HUD of stages, and of all battles that go like one. It places the player's panel and the result screens.</summary>
public partial class UGameplayHUD_Adventrue : UGameplayHUD
{
    public UIObjects_Adventrue? uiObjects_Adventrue { get; protected set; }
    protected UISkillSlowTimer? skillSlowTimer { get; set; }

    // A stage has the first two, a raid its own one.
    public UIStageClearCtrl? StageClearCtrl { get; protected set; }
    public UIStageFailCtrl? StageFailCtrl { get; protected set; }
    public UIGuildRaid_Result? GuildRaidResultUI { get; protected set; }
    public UIRegionRaid_Result? RegionRaidResultUI { get; protected set; }

    /// <summary>
    /// Looked up at each use instead of being kept, so it follows whichever instance is current.
    /// </summary>
    static UGameplayInfo? Controller => UGameplayInfo.instance;
    static UInGamePlayerData? StageData => UInGamePlayerData.instance;
    static UTable_StageEnter? StageRow => Tables.GetStageEnterTable(StageData?.FirstStageSceneTableID ?? 0);
    /// <summary>
    /// Gives an empty array without a controller, so callers can read Length or an element without
    /// a null check.
    /// </summary>
    static ABossMonsterPawn[] Bosses => Controller?.SceneSpawnBoss ?? [];

    // --- setting up ---

    public override void PostAwake_Initialize()
    {
        // Matches only if the running mode is a UGameplayInfo_Adventrue and its resources are not
        // null. Otherwise no panel is placed, and the steps below still run on whatever is there.
        if (Controller is UGameplayInfo_Adventrue { MODERESOURCE_ADVENTRUE: { } templates })
        {
            gameplayHUDLinkObj = PlacePanel(templates.panel_playerHUD)?.Get<UGamePlayHUDLinkObject>();
            PlaceResults(templates);
            enterStageCamAnim = templates.enterStageCinematic;
            bossCinematicAnimName = templates.bossCinematicAnimName;
            spawnBossCamAnim = UGameplayInfo_Adventrue.LoadTemplate(Controller.StageSceneTable?.boss_camanim_prefab);
            skillSlowTimer = gameplayHUDLinkObj?.skillSlowTimerBar;
        }
        // Has to follow the placing of the panel, because the widgets are found through
        // gameplayHUDLinkObj.
        uiObjects_Adventrue = gameplayHUDLinkObj?.adventureUIObject?.Get<UIObjects_Adventrue>();
        uiObjects_Adventrue?.PostAwake_Initialize();
        bossIntroCtrl = UIBossIntroCtrl.instance;
        base.PostAwake_Initialize();
    }

    /// <summary>
    /// Gives null if either the template or the anchor is missing, so callers go on with a
    /// null-conditional call and leave their field null.
    /// </summary>
    protected SceneObject? PlacePanel(SceneObject? template) =>
        template == null || defaultModeRootAnchor == null
            ? null
            : UGameStatices.AddWidgetChild(defaultModeRootAnchor.Object, template, isApplyPrefabPos: true);

    protected virtual void PlaceResults(UGameplayAdventruePrefabs templates)
    {
        // Without stage data the value is null, which falls to the default case and places the
        // stage's screens.
        switch (StageData?.stageModeType)
        {
            case EStageType.RAID:
                GuildRaidResultUI = PlacePanel(templates.panel_GuildRaidResult)?.Below<UIGuildRaid_Result>();
                break;
            case EStageType.RAIDBOSS:
                RegionRaidResultUI = PlacePanel(templates.panel_RegionRaidResult)?.Below<UIRegionRaid_Result>();
                break;
            default:
                // The clear and the fail screen are both looked for below one panel, so the panel
                // is placed only once.
                var panel = PlacePanel(templates.panel_StageResult);
                StageClearCtrl = panel?.Below<UIStageClearCtrl>();
                StageFailCtrl = panel?.Below<UIStageFailCtrl>();
                break;
        }
    }

    public override void PreStart_Initialize()
    {
        SetUpChainGauge();
        // Each screen starts out inactive. Those that PlaceResults did not place are null and are
        // skipped.
        GuildRaidResultUI?.OnChangeState(UIGuildRaid_Result.EStageResultState.EState_Inactive, false);
        RegionRaidResultUI?.OnChangeState(UIRegionRaid_Result.EStageResultState.EState_Inactive, false);
        StageClearCtrl?.OnChangeState(UIStageClearCtrl.EStageClearState.EState_Inactive);
        StageFailCtrl?.OnChangeState(UIStageFailCtrl.EStageFailState.EState_Inactive);

        var isTower = StageData?.stageModeType == EStageType.INFINITYTOWER;
        if (!isTower)
            ShowStageProgress();
        // An index outside the array gives null here instead of throwing, and then no boss bar is
        // set up.
        if (Bosses.ElementAtOrDefault(currentBossArray) is { } boss)
        {
            SettingBossHUD(boss);
            SettingBreakTimeMsg(boss);
        }
        // The progress display is for stages without a boss: one boss in the array, or a tower,
        // turns it off.
        uiObjects_Adventrue?.rootStageProgress?.SetActive(Bosses.Length == 0 && !isTower);
        // A tower leaves the button as the panel has it. Elsewhere it is shown only while autoplay
        // is on, and a click asks before stopping.
        if (!isTower && uiObjects_Adventrue?.autoPlayButton is { } repeating)
        {
            if (Player.playerSceneData.isAutoPlay)
                repeating.Clicked.Set(Question_OffLoopStageAutoplay);
            repeating.Object.SetActive(Player.playerSceneData.isAutoPlay);
        }
        ShowTime();
        base.PreStart_Initialize();
    }

    protected void SetUpChainGauge()
    {
        if (uiObjects_Adventrue?.chainGaugePlayer is not { } gauge)
            return;
        var leader = Controller?.GetLocalLeaderRemote();
        if (leader != null)
        {
            leader.ChainGaugeUI = gauge;
            gauge.PreStart_Initialize(leader, leader.OnLock_ChainGauge);
        }
        // Also runs after the gauge was started above: a leader with nobody in the TagForLeader
        // slot keeps the link to the gauge, but the gauge is disabled.
        if (leader == null || Controller?.GetRemotePawn(leader, ETeamSlotType.TeamSlot_TagForLeader) == null)
            gauge.OnDisableChainGauge();
    }

    void ShowStageProgress()
    {
        if (StageData is not { } stage)
            return;
        var zones = UTable_StageScene.GetLinkSceneIDs(stage.FirstStageSceneTableID);
        // The bar is chosen by the number of zones, and without one for that number no progress is
        // shown.
        if (uiObjects_Adventrue?.ProgressBarFor(zones.Length) is not { } bar)
            return;
        // Counts the zones ahead of the current one. With zones 11, 12, 13 and 12 being played,
        // one zone lies before it, so the bar is set up as 2 of 3.
        var zonesBefore = zones.TakeWhile(zone => zone != stage.CurrPlayingSceneTableID).Count();
        bar.SetupProgressUI(zonesBefore + 1, zones.Length);
        bar.Object.SetActive(true);
    }

    public override void OnDestroyed()
    {
        base.OnDestroyed();
        uiObjects_Adventrue = null;
        skillSlowTimer = null;
        StageClearCtrl = null;
        StageFailCtrl = null;
        GuildRaidResultUI = null;
        RegionRaidResultUI = null;
        bossIntroCtrl = null;
        firstSceneMoveTargetObj = null;
        enterStageCamAnim = spawnBossCamAnim = null;
    }

    // --- what pawns and skills ask for ---

    public override UIBossTopHUD? GetBossHUD() => uiObjects_Adventrue?.bossHUD;

    /// <summary>
    /// The link goes both ways: the bar shows this boss, and the boss keeps the bar in bossHud.
    /// Without a bar the boss's bossHud is left untouched.
    /// </summary>
    public override void SettingBossHUD(ABossMonsterPawn inBoss)
    {
        if (GetBossHUD() is not { } bar)
            return;
        bar.ShowGaugeBar(inBoss);
        inBoss.bossHud = bar;
        bar.InitGuardBreak();
    }

    /// <summary>
    /// The assignment is skipped when there is no message instance.
    /// </summary>
    public override void SettingBreakTimeMsg(ABossMonsterPawn inBoss) => UIBreakTimeMsg.instance?.bossPawn = inBoss;

    public override LockNoticeWidgets? LockNotice => uiObjects_Adventrue;

    /// <summary>
    /// The pawn passed in makes no difference, as all remote pawns share the player's one bar.
    /// </summary>
    public override UIHealthGaugeBar? GetRemoteHealthHUD(ARemotePawn inRemote) => PlayerHealthBar;

    public override UISkillSlowTimer? SkillSlowTimer() => skillSlowTimer;

    public override void StartSkillSlowTime()
    {
        // The pattern covers a missing timer as well as one whose isAbleSkillSlow is false.
        if (skillSlowTimer is { isAbleSkillSlow: true })
            skillSlowTimer.StartSkillSlowTime();
    }

    public override void EndSkillSlowTime()
    {
        if (skillSlowTimer is { isAbleSkillSlow: true })
            skillSlowTimer.EndSkillSlowTime();
    }

    /// <summary>
    /// Only the local player's buffs get an icon here. For other pawns the result is null, which
    /// callers must expect.
    /// </summary>
    public override UISkillBuffIcon? AddBuffIcon(APawn inTarget, int inBuffVisualID, float inBuffTime) =>
        inTarget.IsLocalPlayer ? UIBuffSortIconsComp?.AddBuffIcon(inBuffVisualID, inBuffTime) : null;

    public override void ReleaseEntry(APawn inTarget, UISkillBuffIcon inReleaseBuff, bool isForceRelease)
    {
        if (inTarget.IsLocalPlayer)
            UIBuffSortIconsComp?.ReleaseEntry(inReleaseBuff, isForceRelease);
    }

    // --- repeated battles ---

    public void Question_OffLoopStageAutoplay() =>
        UISystemDialog.ShowPopupDialog_Two(
            UStringDefine.EStrID.Str_Notification,
            UStringDefine.EStrID.Off_Loop_StageMission,
            UStringDefine.EStrID.Stop,
            UStringDefine.EStrID.Cancel,
            OffLoopStageAutoplay
        );

    /// <summary>The next battle may have begun since the question.</summary>
    public void OffLoopStageAutoplay()
    {
        // The button below is found through the current UGameplayInfo and not through this
        // object's own field, which OnDestroyed may have set to null by the time the dialog is
        // answered.
        Player.playerSceneData.isAutoPlay = false;
        (UGameplayInfo.instance?.gameplayHUD as UGameplayHUD_Adventrue)?.uiObjects_Adventrue?.autoPlayButton?.Object.SetActive(
            false
        );
    }

    /// <summary>In the game's time the arrows stand still during a pause.</summary>
    public void RotateAutoPlayButton(bool isRotate) =>
        uiObjects_Adventrue?.autoPlayButton?.Below<TweenRotation>()?.RealTime = isRotate;

    // --- sliding in and out ---

    public void AppearEffect()
    {
        SlideTopBar(shown: true);
        uiObjects_Adventrue?.AppearEffect();
        AppearBottomEffect();
    }

    public void DisAppearEffect()
    {
        SlideTopBar(shown: false);
        uiObjects_Adventrue?.DisAppearAllEffect();
        HideMarks();
    }

    public void AppearBottomEffect()
    {
        uiObjects_Adventrue?.AppearBottomEffect();
        // HideMarks turns this off whatever the setting is, so the setting is read again to decide
        // whether it comes back.
        UIAutoButtonAnim?.Object.SetActive(UClientGameDataUtil.clientData.battleGameAutoType == EBattleGameAutoType.Auto);
    }

    public void DisAppearBottomEffect()
    {
        uiObjects_Adventrue?.DisAppearBottomEffect();
        HideMarks();
    }

    /// <summary>They don't slide with the panels.</summary>
    void HideMarks()
    {
        UIAutoButtonAnim?.Object.SetActive(false);
        EnemyTargetAim?.EndAimTarget();
    }

    protected void SlideTopBar(bool shown)
    {
        // The same tweens serve both directions, told apart by the flag. Without a TopObject the
        // loop runs over an empty list.
        foreach (var tween in TopObject?.AllBelow<TweenPosition>() ?? [])
            tween.Play(shown);
    }

    public void ShowBossTopHud() => StartTask(StartBossTopHudAnim());

    IEnumerator StartBossTopHudAnim()
    {
        uiObjects_Adventrue?.AppearBossHUDEffect();
        yield return Wait.Seconds(1);
        // The bar is looked up only after the wait, since the HUD may have been destroyed during
        // that second.
        GetBossHUD()?.StartGaurdStackAnim();
    }

    // --- for kinds of battle that leave out a step of the stage ---

    protected void BasePostAwake_Initialize() => base.PostAwake_Initialize();

    /// <summary>
    /// Calls the parent's version directly. A subclass that used its own base call would run this
    /// class's override, with its gauge, progress and boss steps.
    /// </summary>
    protected void BasePreStart_Initialize() => base.PreStart_Initialize();

    protected void BaseUpdate() => base.OnFrame();
}
