/*
 * Plays a zone's opening and then hands the battle to the player. StartCinemaBeginScene decides
 * whether there is one, hides the panel, stops the clock and prepares either the boss introduction
 * or the party's entry; CorBeginRendering then starts the camera. Bosses are visited in turn
 * through currentBossArray, and the first boss's title follows after a delay. The camera's end,
 * the skip button and the title's end all lead to OnFinishedFirstSceneCameraAnim, which undoes the
 * preparations and starts the battle.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>The opening of a zone: the party's entry in the first one, or the introduction of its bosses.</summary>
public partial class UGameplayHUD_Adventrue
{
    /// <summary>Seconds for which the camera stays at a boss, beside those that its guard marks need.</summary>
    const float BossCameraStay = 2.3f;

    /// <summary>
    /// The delay is used only when the scene's table gives none.
    /// </summary>
    const float UsualBossIntroDelay = 3.6f,
        BossPoseBlend = 0.1f;

    protected UIBossIntroCtrl? bossIntroCtrl { get; set; }
    protected SceneObject? firstSceneMoveTargetObj { get; set; }

    // Camera rigs.
    protected SceneObject? enterStageCamAnim { get; set; }
    protected SceneObject? spawnBossCamAnim { get; set; }
    protected string bossCinematicAnimName { get; set; } = "";

    /// <summary>The boss whom the camera visits next.</summary>
    protected int currentBossArray { get; set; }

    /// <summary>The boss whose title is on the screen, while all monsters stand still.</summary>
    ABossMonsterPawn? titledBoss;

    public override bool StartCinemaBeginScene()
    {
        var hasBosses = Bosses.Length > 0;
        // With bosses, only the boss rig counts; without them, only whether this is the first
        // zone. A boss zone that lacks the rig therefore has no opening, even if it is the first.
        IsPlayingCinematic = hasBosses ? spawnBossCamAnim != null : StageData is { IsFirstStageScene: true };
        if (!IsPlayingCinematic)
        {
            // An alarm that began in the zone before goes on.
            PlayAlarm();
            return false;
        }
        // This lock and the stopped clock below last until the opening's end, which has to release
        // both.
        SetHideDefaultUI(EPanelLock.Opening, true);
        StageData?.isPlayingAutoMoving = true;
        firstSceneMoveTargetObj = World.FindByTag(UGameStatices.CONST_TAG_PlayerCinemaMoveTarget);
        if (CinematicFirstScene is { } overlay)
        {
            // The end of the top border's tween is what clears the borders and the leader skills
            // away.
            UGameStatices.SetDelegateTweener(overlay.topBorder, 0, OnFinishedRemoteCinematicUI);
            overlay.backgroundNoTouch?.Object.SetActive(true);
        }
        isEnableGameplayTime = false;
        if (hasBosses)
            BeginBossIntro();
        else
            BeginStageEntry();
        StartTask(CorBeginRendering());
        return true;
    }

    /// <summary>
    /// Keeps the borders' position tweens from running and moves the top bar and the mode's widgets
    /// out of sight. OnFinishedFirstSceneCameraAnim brings them back under the same condition, that
    /// there are bosses.
    /// </summary>
    protected virtual void BeginBossIntro()
    {
        CinematicFirstScene?.topBorder?.Get<TweenPosition>()?.Enabled = false;
        CinematicFirstScene?.bottomBorder?.Get<TweenPosition>()?.Enabled = false;
        TopObject?.Transform.LocalPosition = UIObjects_Adventrue.OffScreen;
        uiObjects_Adventrue?.SetHideUI(true);
    }

    void BeginStageEntry()
    {
        ShowStageTitle();
        if (firstSceneMoveTargetObj != null)
            Controller?.localCamera?.SetChangeTarget(firstSceneMoveTargetObj.Transform, true);
        StartTask(Cor_TopObjApper());
    }

    /// <summary>The borders, the stage's name and what the party gains in it.</summary>
    protected virtual void ShowStageTitle()
    {
        if (CinematicFirstScene is { } overlay)
        {
            overlay.ShowBorders(true);
            overlay.titleName?.Object.SetActive(true);
            overlay.titleName?.Text = StageRow?.GetStageNameGrade() ?? "";
            if (StageRow is { } row && HasMasterBonus(row))
                overlay.ShowStageMaster(UGameStatices.IsReverseStageType(row.id, true));
        }
        // At most two skills are shown, as the overlay has one place for the main leader and one
        // for the chain leader. Entries without a table row are passed over.
        foreach (var skill in Controller?.GetLocalLeaderRemote()?.MyPassiveSkillBuff?.PassiveDatas.Take(2) ?? [])
            if (skill.passiveTable != null)
                ShowLeaderSkillUI(skill.passiveTable, skill.bChainLeader);
    }

    /// <summary>
    /// Both must hold: the ability's condition is of the Master kind, and the stage data grants the
    /// bonus now. A missing ability is looked up as condition 0.
    /// </summary>
    static bool HasMasterBonus(UTable_StageEnter row) =>
        Tables.GetPassiveSkillCondition(Tables.GetPassiveSkillTable(row.master_ability)?.leader_skill_condition ?? 0)
            is { skill_condition: EPassiveSkillConditionType.Master }
        && StageData?.IsEnableStageMasterBonus() == true;

    protected IEnumerator Cor_TopObjApper()
    {
        uiObjects_Adventrue?.DisAppearEffect();
        yield return Wait.Seconds(Controller?.gameplayUIRes.skillIconShowDelayTime ?? 0);
        SlideTopBar(shown: true);
        uiObjects_Adventrue?.AppearEffect();
    }

    IEnumerator CorBeginRendering()
    {
        yield return Wait.EndOfFrame;
        yield return Wait.Seconds(0.1);
        // Only the party's entry slides the borders in; for bosses BeginBossIntro has switched
        // their tweens off.
        if (Bosses.Length == 0)
        {
            UGameStatices.ReplayTweeners(CinematicFirstScene?.topBorder);
            UGameStatices.ReplayTweeners(CinematicFirstScene?.bottomBorder);
        }
        // Before the camera: an opening without a rig ends at once, and then the portal must stay the goal.
        Controller?.GetLocalLeaderRemote()?.MoveGoalTarget = firstSceneMoveTargetObj?.Transform;
        PlayCinematicCameraAnim();
    }

    public virtual void PlayCinematicCameraAnim()
    {
        if (Bosses.Length > 0)
        {
            // Must be reset before the first visit, which reads it as the index of the boss to
            // show.
            currentBossArray = 0;
            BossLoopingCameraAnim();
            CinematicFirstScene?.OnActiveSkipButton(OnFinishedFirstSceneCameraAnim);
            return;
        }
        var rigs = Controller?.localCamera?.CameraAnimMod;
        var rig = rigs?.AddCameraAnim(
            firstSceneMoveTargetObj?.Transform,
            isAttach: true,
            isTraceGround: true,
            enterStageCamAnim,
            onFinished: OnFinishedFirstSceneCameraAnim,
            timeScale: true
        );
        // Without a rig no callback would ever come, so the opening is ended directly. Otherwise
        // the rig is shortened by the tuning's time.
        if (rig == null)
            OnFinishedFirstSceneCameraAnim();
        else if (Controller is { } battle)
            rigs?.AddCameraAnimDuration(-battle.gameplayUIRes.disableUncontrolStackDelayTime);
    }

    /// <summary>Visits one boss; the next one follows when the rig blends out.</summary>
    protected void BossLoopingCameraAnim()
    {
        // Also the way the round ends: after the last boss the index lies past the array, the
        // lookup gives null and no further rig is added.
        if (Bosses.ElementAtOrDefault(currentBossArray) is not { } boss || Controller is not { } battle)
            return;
        var rigs = battle.localCamera?.CameraAnimMod;
        var rig = rigs?.AddCameraAnim(
            boss.Transform,
            isAttach: true,
            isTraceGround: false,
            spawnBossCamAnim,
            onStartBlendOut: BossLoopingCameraAnim,
            onStartDelay: HideBossLetterBox,
            timeScale: true
        );
        var tuning = battle.gameplayRes;
        // Long enough for every guard mark to appear. With a delay of 0.5, 0.2 per mark and 5
        // marks, the camera stays 0.5 + 2.3 + 1.0 = 3.8 seconds.
        rigs?.AddCameraAnimDelay(
            tuning.guardStackDelayTIme + BossCameraStay + tuning.guardStackCreateTime * boss.GuardStackMaxPoint
        );
        rig?.eventAnimActor = boss;
        // Moved on now because the rig's blend-out calls this method again. A value above zero
        // also tells the opening's end that a boss was visited.
        currentBossArray++;
        boss.PlayAnim(bossCinematicAnimName, BossPoseBlend);
        // Restarted at each visit, so the wait for the title counts from the latest one.
        RestartTask(nameof(BossIntroAnimationDelay));
    }

    /// <summary>It is too late to skip. The button goes too, as it would do nothing.</summary>
    public void HideBossLetterBox()
    {
        CinematicFirstScene?.skipButton?.Clicked.Clear();
        CinematicFirstScene?.HideSkipButton();
    }

    IEnumerator BossIntroAnimationDelay()
    {
        if (Controller is not { } battle)
            yield break;
        var isTutorial = Player.isTutorialRunning && UIGTutoMgr.Instance is not { IsGuideMission: true };
        yield return Wait.Seconds(
            isTutorial
                ? battle.gameplayUIRes.tutorialJuliang
                : battle.StageSceneTable?.boss_intro_animation_delay ?? UsualBossIntroDelay
        );
        HideBossLetterBox();
        if (Bosses is [var boss, ..])
        {
            ShowBossTitle(boss);
            yield return Wait.Seconds(battle.gameplayUIRes.bossIntroUIShowTime);
        }
        // Has to come last, since it stops this very task.
        OnFinishedFirstSceneCameraAnim();
    }

    /// <summary>The boss stands sharp before a blurred picture of all else.</summary>
    void ShowBossTitle(ABossMonsterPawn boss)
    {
        // Tells HideBossTitle that there is something to undo, and which monster kept its layer.
        titledBoss = boss;
        Controller?.localCamera?.isShakeStop = true;
        Controller?.localCamera?.SplitAndBlurEffect();
        // Every monster is paused, the boss included, but only the others change layer; that
        // difference keeps the boss out of the blur.
        foreach (var monster in Controller?.SceneSpawnMonsters ?? [])
        {
            monster.PauseAnim();
            if (monster != boss)
                monster.SetLayer(UGameStatices.CONST_LAYER_BASEGROUND);
        }
        bossIntroCtrl?.OpenWindow(boss.UnitTable);
    }

    void HideBossTitle()
    {
        // An opening skipped before the title has touched neither the camera's effects nor the
        // monsters, so there is nothing to restore.
        if (titledBoss == null)
            return;
        Controller?.localCamera?.isShakeStop = false;
        Controller?.localCamera?.UndoSplitAndBlurEffect();
        foreach (var monster in Controller?.SceneSpawnMonsters ?? [])
        {
            monster.ResumePauseAnim();
            if (monster != titledBoss)
                monster.SetLayer(UGameStatices.CONST_LAYER_ACTOR);
        }
        bossIntroCtrl?.CloseWindow();
        titledBoss = null;
    }

    /// <summary>The opening has ended, or is skipped.</summary>
    public void OnFinishedFirstSceneCameraAnim()
    {
        // Comes first, so that a delay still running cannot show the title or end the opening a
        // second time after a skip.
        StopTask(nameof(BossIntroAnimationDelay));
        HideBossTitle();
        CinematicFirstScene?.HideSkipButton();
        if (Bosses.Length > 0)
        {
            TopObject?.Transform.LocalPosition = Vector3.Zero;
            SlideTopBar(shown: true);
            uiObjects_Adventrue?.SetHideUI(false);
        }
        var camera = Controller?.localCamera;
        // The rig is stopped before the camera is given back to the leader, so the two do not
        // compete for it.
        camera?.CameraAnimMod.StopCameraAnim(force: true);
        camera?.SetChangeTarget(Controller?.GetLocalLeaderRemote()?.Transform, true);
        // Must be read before the reset below. It is zero after a party's entry, whose borders
        // leave through their own tween instead.
        if (currentBossArray > 0)
        {
            GetBossHUD()?.StartGaurdStackAnim();
            CinematicFirstScene?.ShowBorders(false);
        }
        OnFinishedCinematicFadeOut();
        currentBossArray = 0;
        SetHideDefaultUI(EPanelLock.Opening, false);
    }

    /// <summary>
    /// Lifts what StartCinemaBeginScene imposed: the touch blocker, the cinematic speed and the
    /// stopped clock. The alarm resumes only if it was already due.
    /// </summary>
    public virtual void OnFinishedCinematicFadeOut()
    {
        CinematicFirstScene?.backgroundNoTouch?.Object.SetActive(false);
        CinematicFirstScene?.skipFadeOut?.Object.SetActive(false);
        IsPlayingCinematic = false;
        isEnableGameplayTime = true;
        PlayAlarm();
        // Called here because CorGameplayHUDFadeIn stops early when an opening plays and so does
        // not start the battle itself.
        Controller?.OnStartBattleScane();
    }

    /// <summary>The borders have left the screen.</summary>
    public void OnFinishedRemoteCinematicUI()
    {
        CinematicFirstScene?.ShowBorders(false);
        CinematicFirstScene?.rootMainLeaderSkill?.SetActive(false);
        CinematicFirstScene?.rootChainLeaderSkill?.SetActive(false);
    }
}
