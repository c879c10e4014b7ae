using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>How a battle of two parties is decided, how the winners are shown, and the way out.</summary>
public abstract partial class PartyBattle
{
    // Seconds after the decision, and after the winners have reached their marks.
    const float LosersVanishDelay = 2,
        VictoryCameraDelay = 1,
        VictoryPoseDelay = 2;

    const float PoseBlend = 0.1f,
        WideningSeconds = 0.5f;

    /// <summary>A second press must not load a second scene.</summary>
    bool isLeaving;

    // Nothing until a leader has fallen.
    public ARemoteLeaderPawn? victoryLeader { get; protected set; }
    public ARemotePawn? loserLeader { get; protected set; }
    public bool isProcessingPostMatch { get; protected set; }

    protected bool HasPlayerWon => victoryLeader is { IsLocalPlayer: true };

    /// <summary>The winners go on to the next round instead of to their marks.</summary>
    protected virtual bool HasAnotherRound => false;

    protected abstract SceneObject? VictoryRig { get; }
    protected abstract string? VictoryPose { get; }

    // --- the decision ---

    /// <summary>The first party whose health is gone has lost, also while a chain skill puts off its fall.</summary>
    public override void SetHPbyGameMode(APawn inPawn)
    {
        if (inPawn is ARemotePawn { MyActorStat.Union_HealthPoint: < 1 })
            (inPawn.IsLocalPlayer ? MatchLeaderRemote : PlayerLeaderRemote)?.IsGod = true;
    }

    /// <summary>With equal shares of health the player wins.</summary>
    protected ARemoteLeaderPawn? WeakerLeader =>
        PlayerLeaderRemote?.MyActorStat?.Union_HealthRatio < MatchLeaderRemote?.MyActorStat?.Union_HealthRatio
            ? PlayerLeaderRemote
            : MatchLeaderRemote;

    protected static void StrikeDown(ARemoteLeaderPawn? leader, bool ignoresPassives = true) =>
        leader?.SubtractHealthPoint(leader.MyActorStat?.Union_HealthPointMax ?? 0, false, ignoresPassives);

    public override void OnUserGiveupGameplay()
    {
        UGameStatices.Stop2dSound(USoundDefine.ESoundID.UI_PVP_SkilCoolTime_01_Loop);
        Player.playerSceneData.SetDisableAutoPlay();
        if (PlayerLeaderRemote is { } leader)
        {
            leader.IsGod = false;
            leader.IsGhostMode = false;
            StopChainSkill();
            StrikeDown(leader);
        }
        OnContinueGameplay();
    }

    public override void OnInGameScene_DeathLeader()
    {
        if (loserLeader != null)
            return;
        base.OnInGameScene_DeathLeader();
        StageData?.isAutoReserveSkill = false;
        var isLost = PlayerLeaderRemote is { IsDeath: true };
        victoryLeader = isLost ? MatchLeaderRemote : PlayerLeaderRemote;
        loserLeader = isLost ? PlayerLeaderRemote : MatchLeaderRemote;

        foreach (var hero in FightersOf(isLost ? matchRemotes : playerRemotes))
            hero.MyActiveSkillBuff?.Shutdown();
        if (!HasAnotherRound)
            victoryLeader?.MoveGoalTarget = null;
        foreach (var hero in FightersOf(isLost ? playerRemotes : matchRemotes))
            hero.OnDieForRemote();
        if (localCamera is { } camera)
        {
            camera.SetChangeTarget(victoryLeader?.Transform, false);
            camera.targetForward = camera.targetHeight = camera.targetFowardOffset = 0;
        }
        if (UClientGameDataUtil.clientData.isClearVibration)
            Device.Vibrate();
        playerRemotes[TagSlot]?.MyActorMatColor?.PushHiddenMesh();
        matchRemotes[TagSlot]?.MyActorMatColor?.PushHiddenMesh();
    }

    // --- the winners ---

    /// <summary>They may end the skills that they have begun.</summary>
    void WatchWinners()
    {
        if (victoryLeader == null || isProcessingPostMatch)
            return;
        if (Array.Exists(GetRemotes(victoryLeader), static hero => hero is { IsTagRemote: false, IsAISkillState: true }))
            return;
        isProcessingPostMatch = true;
        StartTask(CorLoserTeamHidden());
    }

    public IEnumerator CorLoserTeamHidden()
    {
        gameplayHUD?.PlayerHealthBar?.DisableHpWarningHud();
        yield return Wait.Seconds(LosersVanishDelay);
        if (victoryLeader == null || loserLeader == null)
            yield break;
        foreach (var hero in GetRemotes(loserLeader))
        {
            hero?.OnCreateRemoteDieFXPrefab();
            hero?.Object.SetActive(false);
        }
        OnAllKillMonster(isKillBoss: false, isIgnoreGameOver: true);
        foreach (var hero in FightersOf(GetRemotes(victoryLeader)))
        {
            hero.MyActiveSkillBuff?.Shutdown();
            PlayIfKnown(hero, "Idle");
            // Their marks lie closer together than heroes that avoid each other could stand.
            hero.SetPassable(EPassableType.BattleOver, true);
            if (!HasAnotherRound)
                hero.MyVuzuAI?.ForceNextAIState = EVuzuAIState.VuzuAI_MatchOverTargetMove;
        }
        if (HasAnotherRound)
            SceneMoveDestination?.Object.SetActive(true);
        else
            // Seen from the side, their marks lie one behind the other.
            localCamera?.SetChangeViewMode(EFollowViewModeType.CenterBack, false);
    }

    static void PlayIfKnown(ARemotePawn hero, string? action)
    {
        if (action != null && hero.IsExistAnim(action))
            hero.PlayAnim(action, PoseBlend);
    }

    public override void OnFinished_MatchOverMove()
    {
        Hud?.HideForResult();
        StartTask(CorDelayVictoryCameraAnim());
        StartTask(CorDelayVictoryCHAAnim());
    }

    IEnumerator CorDelayVictoryCameraAnim()
    {
        yield return Wait.Seconds(VictoryCameraDelay);
        PlayResultMusic();
        StartTask(WidenNarrowView());
        var rig = localCamera?.CameraAnimMod.AddCameraAnim(
            rootVictoryMoveTarget?.Transform,
            isAttach: true,
            isTraceGround: true,
            VictoryRig,
            onStartBlendOut: OnFinished_MatchOverCamAnim,
            timeScale: true
        );
        if (rig == null)
            OnFinished_MatchOverCamAnim();
    }

    /// <summary>In a narrow window, too, the winners stand clear of the panels beside them.</summary>
    IEnumerator WidenNarrowView()
    {
        if (localCamera is not { } camera)
            yield break;
        var usual = camera.CameraTransData.fov;
        var wide = Clear_MoveCtrl.FieldOfViewFor(usual, camera.WorldCamera.Aspect);
        for (var share = 0f; share < 1; )
        {
            yield return null;
            share = MathF.Min(1, share + (float)Clock.RealDelta / WideningSeconds);
            camera.CameraTransData.fov = Vectors.Lerp(usual, wide, share);
        }
    }

    IEnumerator CorDelayVictoryCHAAnim()
    {
        yield return Wait.Seconds(VictoryPoseDelay);
        foreach (var hero in FightersOf(victoryLeader == null ? [] : GetRemotes(victoryLeader)))
        {
            hero.ShowBottomRing(false);
            PlayIfKnown(hero, VictoryPose);
        }
    }

    protected virtual void PlayResultMusic() { }

    /// <summary>The camera stays before the winners; each kind of battle goes on to report its outcome.</summary>
    public virtual void OnFinished_MatchOverCamAnim() => localCamera?.isDisableUpdate = true;

    // --- leaving ---

    public override bool IsEnableBackButton() => Hud?.IsButtonAnimationEnd() == true;

    /// <summary>Takes the place of the dialog that the request may have opened, so that its button leads on.</summary>
    protected static void ShowRefusal(object code, Action confirmed) =>
        UISystemDialog.ShowPopupDialog_ErrorCode(AWebClientModule.GetServerErrorCodeToStringID((ResultCode)code), confirmed);

    public override void OnGotoLobbyMenu() => LeaveToMenu(ESceneModeType.Scene_Lobby, UGameStatices.CONST_LobbySceneName);

    protected void LeaveToMenu(ESceneModeType mode, string scene)
    {
        if (isLeaving)
            return;
        Player.currentNetworkType = EUnitNetworkType.Player;
        Player.currentFriendMatchSceneMode = ESceneModeType.Scene_None;
        Player.playerSceneData.stageReturnType = UPlayerSceneData.EReturnLobbyType.None;
        LeaveTo(mode, scene);
    }

    protected virtual void LeaveTo(ESceneModeType mode, string scene)
    {
        if (isLeaving)
            return;
        isLeaving = true;
        OnLeaveStage();
        Player.SetLoadingToNextScene(mode, scene);
    }

    /// <summary>From a menu, through the loading page.</summary>
    protected static void Load(ESceneModeType mode, int group, int stage)
    {
        if (Tables.GetStageScene(stage) is not { } zone)
            return;
        Player.playerSceneData.stageGroupID = group;
        Player.playerSceneData.firstStageSceneTableID = stage;
        Player.SetLoadingToNextScene(mode, zone.scene_file);
        CommonSceneManager.Instance.HideScenes();
    }
}
