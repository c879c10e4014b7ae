using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Battle.UQuorvinGameSpeed;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>The back key, the pause, and the ways out of a battle.</summary>
public partial class UGameplayInfo
{
    // --- the joystick ---

    readonly Locks<EJoystickLock> joystickLocks = new();

    public bool IsJoystickLocked => !joystickLocks.IsFree;

    /// <summary>The player steers the leader while no reason holds the joystick. A new scene begins without any.</summary>
    public void LockJoystick(EJoystickLock reason, bool isLocked) => joystickLocks.Set(reason, isLocked);

    public bool IsJoystickMoving() => joystickInput?.IsDragMoved == true;

    public virtual void InputPressJoystick() { }

    public virtual void NonInputPressJoystick() { }

    public virtual void ClickInputJoystick() { }

    // --- the back key ---

    /// <summary>Whether it leaves a battle that is over.</summary>
    public virtual bool IsEnableBackButton() => false;

    static bool IsOver => UInGamePlayerData.instance is { IsGameplayOver: true };

    public virtual void CheckInputBackButton()
    {
        if (!BackKey.IsPressed || BackKey.CloseToolTip())
            return;
        if (UIBaseCtrl.GetActivePopup() is { } popup)
            popup.CloseWindow();
        else if (gameplayHUD is not { IsPlayingCinematic: true } && IsOver && IsEnableBackButton())
            OnGotoBackButtonMenu();
        else if (Player.isTutorialRunning || UCutSceneManager.isActive)
            BackKey.AskToLeave();
        else if (gameplayHUD?.uiPauseMenu is { IsShow: true })
            OnContinueGameplay();
        else
        {
            OnShowPauseMenu();
            if (gameplayHUD?.uiPauseMenu is not { IsShow: true })
                return;
        }
        BackKey.Sound();
    }

    public void ExitGameOK() => Device.Quit();

    // --- the pause ---

    /// <summary>The battle waits for the player to come back and say so.</summary>
    public override void OnFocus(bool focused)
    {
        if (!focused)
            OnShowPauseMenu();
    }

    /// <summary>Who looked away during the loading or a film, when there is no pause, finds the battle at its beginning.</summary>
    void PauseWhileAway()
    {
        if (!World.HasFocus && gameplayHUD?.uiPauseMenu is { IsShow: false })
            OnFocus(false);
    }

    public virtual void OnShowPauseMenu()
    {
        if (gameplayHUD is not { uiPauseMenu: { IsShow: false } menu, IsPlayingCinematic: false } hud || !MayPause)
            return;
        menu.UpdateFlowTime();
        menu.IsShow = true;
        SetGameSpeed(EPriorityType.GamePause, true);
        if (draggableSkill.Lives())
            hud.OnRemoteCTRL_PressUP(null);
        // The skill's own camera would draw the tag hero above the menu.
        ChainSkillTagHero?.SetLayer(UGameStatices.CONST_LAYER_ACTOR);
        UGameStatices.Stop2dSound(USoundDefine.ESoundID.UI_PVP_SkilCoolTime_01_Loop);
    }

    protected virtual bool MayPause => OpenChat == null && !IsOver && !UCutSceneManager.isActive;

    ARemotePawn? ChainSkillTagHero =>
        ActuatorChainSkillPawn.Lives() ? GetRemotePawn(ActuatorChainSkillPawn, ETeamSlotType.TeamSlot_TagForLeader) : null;

    public virtual void OnContinueGameplay() => EndPause();

    /// <summary>Who pauses in the very moment of the last blow must not wait for ever: the result covers the menu.</summary>
    void EndPauseWithBattle()
    {
        if (IsOver && gameplayHUD?.uiPauseMenu is { IsShow: true })
            EndPause();
    }

    void EndPause()
    {
        if (gameplayHUD?.uiPauseMenu is not { } menu)
            return;
        menu.IsShow = false;
        SetGameSpeed(EPriorityType.GamePause, false);
        if (gameplayHUD.IsEnableChainSkillSprite)
            ChainSkillTagHero?.SetLayer(UGameStatices.CONST_LAYER_ACTOR_SKILL);
    }

    public virtual void OnGameOption() =>
        Overlays.OpenWindowOnce(UGameStatices.CONST_Option, UGameStatices.CONST_TAG_GameOptionCtrl);

    public virtual void OnShowGameOptionMenu() { }

    // --- leaving ---

    /// <summary>The next scene is on its way. The result's buttons no longer change where it leads.</summary>
    public bool IsLeaving { get; private set; }

    /// <summary>To the screen that the result has chosen. When a story is offered first, that calls here again.</summary>
    public virtual void OnGotoLobbyMenu()
    {
        var isLost = World.Find<UIStageFailCtrl>() != null && UIStageFailCtrl.isGameOver;
        if (!isLost && World.Find<UIBaseCtrl>()?.CheckChronicleStory() == true)
            return;
        IsLeaving = true;
        OnLeaveStage();
        LoadReturnScene();
    }

    public virtual void OnGotoBackButtonMenu()
    {
        OnLeaveStage();
        Player.isReturnLobbyOrWorldMapEnter = true;
        Player.playerSceneData.stageReturnType = UPlayerSceneData.EReturnLobbyType.Retry;
        LoadReturnScene();
    }

    static void LoadReturnScene()
    {
        var (mode, scene) = ReturnScene(
            Player.playerSceneData.stageReturnType,
            (STAGE_THEME_GROUP_ID)Player.playerSceneData.stageGroupID
        );
        Player.SetLoadingToNextScene(mode, scene);
    }

    static (ESceneModeType Mode, string Scene) ReturnScene(UPlayerSceneData.EReturnLobbyType type, STAGE_THEME_GROUP_ID group) =>
        (type, group) switch
        {
            (
                UPlayerSceneData.EReturnLobbyType.Retry
                    or UPlayerSceneData.EReturnLobbyType.NextStage,
                STAGE_THEME_GROUP_ID.Infinity
            ) => (ESceneModeType.Scene_InfinityTowerInterMission, UGameStatices.CONST_InfinityTowerInterMission),
            (
                UPlayerSceneData.EReturnLobbyType.Retry
                    or UPlayerSceneData.EReturnLobbyType.NextStage,
                STAGE_THEME_GROUP_ID.Guild_Raid
            )
            or (UPlayerSceneData.EReturnLobbyType.GuildRaidRetry, _) => (
                ESceneModeType.Scene_GuildIntermission,
                UGameStatices.CONST_GuildRaidIntermission
            ),
            (
                UPlayerSceneData.EReturnLobbyType.Retry
                    or UPlayerSceneData.EReturnLobbyType.NextStage
                    or UPlayerSceneData.EReturnLobbyType.World,
                _
            ) => (ESceneModeType.Scene_WorldMap, UGameStatices.CONST_WorldMap),
            (UPlayerSceneData.EReturnLobbyType.Summon, _) => (ESceneModeType.Scene_Summon, UGameStatices.CONST_Summon),
            (UPlayerSceneData.EReturnLobbyType.HeroManage, _) => (
                ESceneModeType.Scene_HeroManagement_TeamSetting,
                UGameStatices.CONST_HeroManagement
            ),
            (UPlayerSceneData.EReturnLobbyType.GuildRaid, _) => (ESceneModeType.Scene_Guild, UGameStatices.CONST_Guild),
            (UPlayerSceneData.EReturnLobbyType.GoAndStopLobby, _) => (
                ESceneModeType.Scene_GoAndStopLobby,
                UGameStatices.CONST_GoAndStopLobby
            ),
            (UPlayerSceneData.EReturnLobbyType.UnitBook, _) => (ESceneModeType.Scene_HeroBook, UGameStatices.CONST_HeroBook),
            _ => (ESceneModeType.Scene_Lobby, UGameStatices.CONST_LobbySceneName),
        };
}
