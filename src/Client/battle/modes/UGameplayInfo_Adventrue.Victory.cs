using System.Collections;
using System.Diagnostics.CodeAnalysis;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Battle.UQuorvinGameSpeed;

namespace Kestrin.Client.Battle;

/// <summary>From a zone's end to the next zone, or to the title of the victory.</summary>
public partial class UGameplayInfo_Adventrue
{
    /// <summary>Real seconds for which the last blow is slowed.</summary>
    const float ClearDelay = 2;

    const float CheerDelay = 2,
        CheerBlend = 0.1f;

    protected virtual string? VictoryPose => MODERESOURCE_ADVENTRUE?.victoryAnimName;

    /// <summary>Real seconds until the clear; not above 0 while none is due.</summary>
    protected float stageClearDelayTime { get; set; } = -1;

    /// <summary>A zone ends once, however often its script or its portal say so.</summary>
    bool isZoneFinished;

    /// <summary>The step of the zone's end that came while the battle was lost.</summary>
    Action? afterRevival;

    /// <summary>Also while a chain skill still puts the death off.</summary>
    bool IsLeaderDead => LeaderRemotePawn is { IsDeath: true } or { IsChainSkillToDie: true };

    /// <summary>A row that names itself ends the chain, too.</summary>
    UTable_StageScene? NextZone =>
        StageSceneTable is { next_scene: >= 1 } zone
        && zone.next_scene != zone.id
        && Tables.GetStageScene(zone.next_scene) is { } next
        && !UGameStatices.IsNullString(next.scene_file)
            ? next
            : null;

    public override void OnFinishedSpawnKismet()
    {
        if (StageSceneTable is not { } zone)
            return;
        if (zone.next_scene >= 1 && zone.next_scene != zone.id)
        {
            SceneMoveDestination?.Object.SetActive(true);
            return;
        }
        OnAllKillMonster(isKillBoss: false, isIgnoreGameOver: false);
        OnInGameScene_Finish();
    }

    public override void OnInGameScene_Finish()
    {
        if (isZoneFinished)
            return;
        // A defeat can't turn into a victory, but who is revived after it has no monster left to end the zone.
        if (IsLeaderDead || HasGivenUpOrTimedOut)
        {
            afterRevival = OnInGameScene_Finish;
            return;
        }
        isZoneFinished = true;
        base.OnInGameScene_Finish();
        if (StageSceneTable != null && StageData?.clearSceneIDs is { } cleared && !cleared.Contains(StageSceneTable.id))
            cleared.Add(StageSceneTable.id);
        if (NextZone == null)
        {
            BeginClearDelay();
            return;
        }
        gameplayHUD?.SceneFadeOut();
        foreach (var drop in World.FindAll<ADropItem>())
            drop.DestroyApplyDrop();
    }

    public override void NextSceneGameplay()
    {
        // The party may have fallen while the picture went dark. It comes back for the result, and goes dark again after a revival.
        if (IsLeaderDead)
        {
            gameplayHUD?.SceneFadeIn();
            afterRevival = () => gameplayHUD?.SceneFadeOut();
        }
        else if (NextZone is { } next)
            StageData?.OnChangeNextScene(next.id, next.scene_file);
    }

    void BeginClearDelay()
    {
        ASpawnKismet.instance?.Object.SetActive(false);
        ABGMModuleComponent.instance?.OnStopBGM(isImmedStop: false);
        SetGameSpeed(EPriorityType.StageClearDelay, true);
        stageClearDelayTime = ClearDelay;
        StageData?.isPlayingAutoMoving = false;
        LockJoystick(EJoystickLock.Victory, true);
        joystickInput?.Object.SetActive(false);
        gameplayHUD?.PlayerHealthBar?.DisableHpWarningHud();
        StageData?.IsGameplayOver = true;
        ClearEffect();
        if (UClientGameDataUtil.clientData.isClearVibration)
            Device.Vibrate();
    }

    void CountClearDelay()
    {
        if (stageClearDelayTime <= 0)
            return;
        stageClearDelayTime -= (float)Clock.RealDelta;
        if (stageClearDelayTime <= 0)
            OnStageClear();
    }

    public virtual void OnStageClear()
    {
        SetGameSpeed(EPriorityType.StageClearDelay, false);
        foreach (var hero in GetLocalGameplayingRemotes())
        {
            if (hero is { IsActiveSkill: true })
                hero.MySkillSystemForRemote?.EndSkill(true);
            else
                hero?.UnReserveSkill(false);
        }
        ShowClearResult();
        GAMEPLAYHUD_ADVENTRUE?.DisAppearEffect();
        if (ABGMModuleComponent.instance is { } music)
            music.OnPlayBGM(music.adventrueClearBGM_ID, isLoop: false);
        ClearEffect();
    }

    /// <summary>Nothing of the fight may show in the victory's picture.</summary>
    protected void ClearEffect()
    {
        foreach (var hero in GetLocalGameplayingRemotes())
        {
            hero?.UnReserveSkill(false);
            hero?.OnBuffSystemShutdown();
            hero?.SetLayer(UGameStatices.CONST_LAYER_ACTOR);
        }
        gameplayHUD?.ShowChainSkillBG(false);
        localCamera?.DisableSkillCamera();
        UIRootCHAStateText.instance?.AllReleaseEntry();
    }

    /// <summary>The leader's AI calls it when the heroes stand on their marks behind the black mask.</summary>
    public override void OnFinished_MoveOver()
    {
        UISystemDialog.instance?.blackMaskCtrl.StartFadeOut(gameplayUIRes.fadeOutTIme, gameplayUIRes.fadeOutCurve);
        StartTask(CorDelayVictoryCameraAnim());
        StartTask(CorDelayVictoryCHAAnim());
        StartTask(nameof(CorPlayClearTitleAnimation));
    }

    public virtual IEnumerator CorDelayVictoryCameraAnim()
    {
        if (rootVictoryMoveTarget == null)
        {
            OnFinished_MoveOverCamAnim();
            yield break;
        }
        localCamera?.CameraAnimMod.AddCameraAnim(
            leaderVictoryTarget,
            isAttach: true,
            isTraceGround: true,
            MODERESOURCE_ADVENTRUE?.victoryStageCinematic,
            onStartBlendOut: OnFinished_MoveOverCamAnim
        );
    }

    public virtual IEnumerator CorDelayVictoryCHAAnim()
    {
        yield return Wait.Seconds(CheerDelay);
        foreach (var hero in GetLocalGameplayingRemotes())
            Cheer(hero);
    }

    /// <summary>For results that leave the heroes where they have fought.</summary>
    public void CheerOnTheSpot()
    {
        foreach (var hero in GetLocalGameplayingRemotes())
            if (Cheer(hero) && localCamera != null)
                hero.ActorDirection = UGameStatices.GetDirection2D(hero.ActorPosition, localCamera.Transform.Position);
        if (ABGMModuleComponent.instance is { } music)
            music.OnPlayBGM(music.adventrueClearBGM_ID, isLoop: false);
    }

    bool Cheer([NotNullWhen(true)] ARemotePawn? hero)
    {
        if (VictoryPose is not { } pose || hero?.IsExistAnim(pose) != true)
            return false;
        hero.PlayAnim(pose, CheerBlend);
        return true;
    }

    public virtual void OnFinished_MoveOverCamAnim() => localCamera?.isDisableUpdate = true;

    public virtual IEnumerator CorPlayClearTitleAnimation()
    {
        yield return Wait.Seconds(gameplayUIRes.waitTimeForTitle);
        ShowResultTitle();
    }
}
