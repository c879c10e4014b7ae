using System.Collections;
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Battle.UQuorvinGameSpeed;

namespace Kestrin.Client.Battle;

/// <summary>
/// Runs the battle of one scene. It links the scene's holders, HUD, cameras and joystick and owns none of them. It has no party and
/// no course of its own: each kind of battle derives from it and fills the hooks.
/// </summary>
public partial class UGameplayInfo : Component
{
    const string VictoryRootName = "Root_VictoryCinemaTarget";

    static UGameplayInfo? current;

    /// <summary>Nothing outside a battle.</summary>
    public static UGameplayInfo? instance => current;

    /// <summary>The bootstrap sets it.</summary>
    public BattleKind Kind { get; internal set; }

    // The holders; a scene without them never has an instance.
    public UGameplayResourceDatas gameplayRes { get; private set; }
    public UGameplayUIDatas gameplayUIRes { get; private set; }
    public UGameplayModePrefabs? modeGameResources { get; set; }

    public UGameplayHUD? gameplayHUD { get; private set; }
    public ALocalPlayerCamera? localCamera { get; private set; }
    public Camera? uiMainCamera { get; private set; }
    public UIJoystick? joystickInput { get; private set; }
    public ASpraySkillDecalManager? spraySkillDecalMng { get; private set; }
    public AudioSource? skillVoice { get; private set; }

    /// <summary>The skill that the player is aiming.</summary>
    public ADraggableSkill? draggableSkill { get; set; }

    /// <summary>The zone that is being played.</summary>
    public UTable_StageScene? StageSceneTable { get; protected set; }

    /// <summary>The portal, which is hidden until the zone's monsters have fallen.</summary>
    public Transform? SceneMoveDestination { get; protected set; }
    public Vector3 PlayerSpawnPosition { get; protected set; }

    /// <summary>On the ground, from where the party begins to the portal.</summary>
    public Vector3 GameplayDirection { get; protected set; }

    // Where the heroes stand after a victory. The third and fourth partners share the places of the first two.
    public SceneObject? rootVictoryMoveTarget { get; protected set; }
    public Transform? leaderVictoryTarget { get; protected set; }
    public Transform? secondary1VictoryTarget { get; protected set; }
    public Transform? secondary2VictoryTarget { get; protected set; }
    public Transform? secondary3VictoryTarget { get; protected set; }
    public Transform? secondary4VictoryTarget { get; protected set; }

    /// <summary>Off: skills cool down by their bonus time only, as in the opening of a battle between players.</summary>
    public bool IsUpdateSkillCoolTimeSpeed { get; set; } = true;

    // --- starting, in the order of the calls ---

    public override void OnCreated()
    {
        localCamera = UGameStatices.FindComponentWithTag<ALocalPlayerCamera>(UGameStatices.CONST_TAG_MainCamera);
        localCamera?.Initialize();
        uiMainCamera = World.FindByTag(UGameStatices.CONST_TAG_UIRoot)?.Below<Camera>();
        skillVoice ??= Object.Add<AudioSource>();
    }

    /// <summary>The bootstrap calls it. A kind of battle does its own steps around it, and then calls <see cref="Complete_PostAwake"/>.</summary>
    public virtual void PostAwake()
    {
        ShowsOverlay = false;
        Device.SleepTimeout = -1;
        Tables.LoadFullCSV();

        var holders = World.FindByTag(UGameStatices.CONST_TAG_GameController);
        if (holders?.Get<UGameplayResourceDatas>() is not { } resources || holders.Get<UGameplayUIDatas>() is not { } uiResources)
            return;
        gameplayRes = resources;
        gameplayUIRes = uiResources;
        current = this;

        gameplayHUD = World.Find<UGameplayHUD>();
        Observers = [.. World.FindAll<NavAgent>()];
        if (UInGamePlayerData.instance == null)
            OnEnterStage();
        spraySkillDecalMng = ASpraySkillDecalManager.CreateSpraySkillDecalMng();
        StageSceneTable = Tables.GetStageScene(UInGamePlayerData.instance?.CurrPlayingSceneTableID ?? 0);

        gameplayHUD?.PostAwake_Initialize();
        joystickInput = World.Find<UIJoystick>();
        secondaryRemoteMovingOffsetAngle = Tables.GetClientDataToFloat(EClientGameDataID.GAME_Secondary_Angle);
        secondaryRemoteMovingOffset = Tables.GetClientDataToFloat(EClientGameDataID.GAME_Secondary_MoveOffset);
        FindVictoryTargets();
    }

    void FindVictoryTargets()
    {
        rootVictoryMoveTarget = World.Find(VictoryRootName);
        leaderVictoryTarget = UGameStatices.FindChildrenGameObject(rootVictoryMoveTarget, "GameObject (Leader)");
        secondary1VictoryTarget = UGameStatices.FindChildrenGameObject(rootVictoryMoveTarget, "GameObject (Secondary1)");
        secondary2VictoryTarget = UGameStatices.FindChildrenGameObject(rootVictoryMoveTarget, "GameObject (Secondary2)");
    }

    /// <summary>When the heroes stand.</summary>
    public virtual void Complete_PostAwake()
    {
        if (StageSceneTable != null)
            localCamera?.SetChangeViewMode(StageSceneTable.camera_mode, false);
        Zoom(BeginsZoomedOut, immediately: true);
        UInGamePlayerData.instance?.CreateDraggableSkillSystem();
        Object.Send(nameof(PreStart));
    }

    public virtual void PreStart()
    {
        gameplayHUD?.PreStart_Initialize();
        SetGameSpeedByTable();
        SetGameSpeed(EPriorityType.DefaultGame, true);
        SetChangeGameSpeedButtonImage(UClientGameDataUtil.clientData.battleGameSpeedType);
    }

    /// <summary>The HUD calls it when the opening has ended.</summary>
    public virtual void OnStartBattleScane() => RestartTask(nameof(ProcessHideLevelObject));

    public override void OnFrame()
    {
        UpdateRemainingWorldSpeed();
        CheckInputBackButton();
        PauseWhileAway();
        EndPauseWithBattle();
    }

    public override void OnDestroyed()
    {
        modeGameResources = null;
        gameplayHUD = null;
        localCamera = null;
        uiMainCamera = null;
        joystickInput = null;
        draggableSkill = null;
        spraySkillDecalMng = null;
        skillVoice = null;
        StageSceneTable = null;
        rootVictoryMoveTarget = null;
        leaderVictoryTarget =
            secondary1VictoryTarget =
            secondary2VictoryTarget =
            secondary3VictoryTarget =
            secondary4VictoryTarget =
                null;
        SceneSpawnMonsters = [];
        SceneSpawnBoss = [];
        ClearSkillLists();
        if (current == this)
            current = null;
    }

    // --- a stage's first and last moment ---

    public virtual void OnEnterStage()
    {
        UInGamePlayerData.CreateInGameDatas();
        Player.gameplayBattleLog.Clear();
        var progress = Player.playerSceneData;
        progress.ResetIngameStartUnitLevel();
        progress.isUnitLevelMax = false;
        progress.ResetInGameStageAbilityList();
        progress.ResetInGamePVPPassiveBuffList();
    }

    public virtual void OnLeaveStage()
    {
        Player.joinFriendUnitData.ClearFollowInfo();
        UInGamePlayerData.instance?.dmgInfo.Clear();
        UInGamePlayerData.DestroyInGameDatas();
        UClientGameDataUtil.SaveClientData();
    }

    // --- the course of a battle ---

    /// <summary>The zone's script has run to its end.</summary>
    public virtual void OnFinishedSpawnKismet() { }

    /// <summary>The zone is won.</summary>
    public virtual void OnInGameScene_Finish()
    {
        draggableSkill.Alive()?.OnFinishDraggableDecal(true);
        draggableSkill = null;
        CloseChatAndPreviews();
    }

    /// <summary>The picture has gone dark, and the next zone may come.</summary>
    public virtual void NextSceneGameplay() { }

    public virtual void OnInGameScene_DeathLeader()
    {
        gameplayHUD?.isEnableGameplayTime = false;
        UInGamePlayerData.instance?.IsGameplayOver = true;
        CloseChatAndPreviews();
    }

    public static void CloseChat() => OpenChat?.CloseAtOnce();

    protected static void CloseChatAndPreviews()
    {
        CloseChat();
        World.Find<Preview.UIPreviewPopupManager>()?.CloseWindow();
        World.Find<ToolTipCtrl>()?.OnBtnClose();
    }

    /// <summary>Searched for, because asking the manager for its instance would make one.</summary>
    static Chat.UIChattingManager? OpenChat => World.Find<Chat.UIChattingManager>() is { IsOpen: true } chat ? chat : null;

    /// <summary>The leader of the winners has reached its mark, in a stage and in a battle of two parties.</summary>
    public virtual void OnFinished_MoveOver() { }

    public virtual void OnFinished_MatchOverMove() { }

    public virtual void OnTimeOver() { }

    public virtual void OnUserGiveupGameplay() { }

    public virtual void OnReviviePlayer() { }

    public virtual void OnRetryGameplay() { }

    public virtual void OnNextStage() { }

    public virtual void AppearChainUnit(ARemotePawn inChainRemote) { }

    public virtual void OnRemoteStartedSkill(ARemotePawn inRemote, FSkillDateRemote inSkillData) { }

    public virtual void OnTagStartedSkill(ARemotePawn inRemote, FSkillDateRemote inSkillData) { }

    /// <summary>The leader's chain gauge has just become full.</summary>
    public virtual void FullChainGauge(ARemoteLeaderPawn inLeader) { }

    /// <summary>A party's health is multiplied by it.</summary>
    public virtual int GetHealthCorrection() => 1;

    /// <summary>Words above each of its heroes would bury the field.</summary>
    public virtual bool HasLargeParty => false;

    /// <summary>Minutes of real time after which no result counts any more, whatever the pauses; nothing without such a limit.</summary>
    public virtual int? LongestMinutes => null;

    protected bool IsTooLate =>
        LongestMinutes is { } limit && (Clock.UtcNow - Player.playerSceneData.ingameStartDateTime).TotalMinutes > limit;

    /// <summary>Sets the battle's clock when the party enters.</summary>
    public virtual void StartClock(UInGamePlayerData stage) { }

    /// <summary>Stands above the progress of the zones.</summary>
    public virtual string Title =>
        Tables.GetStageEnterTable(UInGamePlayerData.instance?.FirstStageSceneTableID ?? 0) is { } row
            ? Tables.GetGameStringTableText(row.ui_string)
            : "";

    /// <summary>Nobody is hurt, and skills are ready again in a moment.</summary>
    public virtual bool IsTrial => false;

    /// <summary>After any pawn's health has been set.</summary>
    public virtual void SetHPbyGameMode(APawn inPawn) { }

    /// <summary>While a camera plays its film, all who live wait.</summary>
    public void OnCinematicMode(bool active)
    {
        foreach (var pawn in World.FindAll<APawn>())
            if (!pawn.IsDeath)
                pawn.OnSetCinematicMode(active);
    }

    [Obsolete(Uncalled.SoFar)]
    public IEnumerator CreateAdditiveScene(string sceneName)
    {
        UResourceDelegator.Instance.StartTask(UResourceDelegator.LoadSceneAdditiveLevelCoroutine(sceneName));
        yield break;
    }
}
