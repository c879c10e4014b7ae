using System.Numerics;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Simulator.SimulatorPanel;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Simulator;

/// <summary>A stage with the simulator's party. It ends without a result or a request, and stays for the developer's panel.</summary>
public sealed partial class UGamePlayInfo_AdventureSimulation : UGameplayInfo_Adventrue
{
    /// <summary>Seconds, for a scene that is no stage's first one.</summary>
    const float UsualLimit = 300,
        UsualAlarm = 30;

    const int LongestChain = 100;

    public bool isStageClear { get; private set; }

    /// <summary>The bits of the conditions that the clear has met.</summary>
    public STAGE_CLEAR_TYPE_ORDER clearTypeData { get; private set; }

    static UInGamePlayerData? Stage => UInGamePlayerData.instance;
    static int FirstScene => Player.playerSceneData.firstStageSceneTableID;
    static UTable_StageEnter? StageRow => Tables.GetStageEnterTable(FirstScene);

    public override void OnEnterStage()
    {
        base.OnEnterStage();
        if (StageRow != null || Stage is not { } stage)
            return;
        stage.inGameplayRemainTimeInitValue = stage.saveInGameplayRemainTime = UsualLimit;
        stage.inGameplayAlarmTime = UsualAlarm;
        stage.isPlayingAlarm = false;
    }

    public override void Complete_PostAwake()
    {
        ShowsOverlay = true;
        base.Complete_PostAwake();
    }

    public override ARemotePawn? PostAwake_Adventrue_CreateRemotePawn(
        Vector3 inPosition,
        Quaternion inRotation,
        long inUnitNo,
        ESpawnActorType inSpawnType,
        ETeamSlotType inTeamSlot,
        string inObjectName
    ) =>
        GameMaster.Instance?.startUnitStatus.ElementAtOrDefault((int)inTeamSlot) is { unitTableID: not 0 } status
            ? PostAwake_CreateRemotePawn(inPosition, inRotation, status, inSpawnType, inTeamSlot, inObjectName)
            : null;

    public ARemotePawn? PostAwake_CreateRemotePawn(
        Vector3 inPosition,
        Quaternion inRotation,
        GameMaster_UnitStatus unitStatus,
        ESpawnActorType inSpawnType,
        ETeamSlotType inTeamSlot,
        string inObjectName
    )
    {
        var unit = unitStatus.ToUnit((int)inTeamSlot + 1);
        var visualID = UGameStatices.GetUnitVisualTableID(unit, Player.netPlayerData);
        return CreateRemotePawn(unit, visualID, inPosition, inRotation, inSpawnType, inTeamSlot, inObjectName);
    }

    /// <summary>The simulator's account has cleared no stage, which would bar automatic play.</summary>
    public override void OnStarted()
    {
        var chosen = UClientGameDataUtil.clientData.battleGameAutoType;
        base.OnStarted();
        SetChangeAutoType(chosen, isForce: true);
    }

    public override void OnPressAutoButton() =>
        SetChangeAutoType(GameMaster.NextAutoType(UClientGameDataUtil.clientData.battleGameAutoType));

    public override void OnFocus(bool focused) { }

    // --- the end ---

    protected override void ShowClearResult()
    {
        isStageClear = true;
        clearTypeData = STAGE_CLEAR_TYPE_ORDER.None;
        if (StageRow is not { } row)
            return;
        Judge(STAGE_CLEAR_TYPE_ORDER.First, row.clear1_type, row.clear1_value);
        Judge(STAGE_CLEAR_TYPE_ORDER.Second, row.clear2_type, row.clear2_value);
        Judge(STAGE_CLEAR_TYPE_ORDER.Third, row.clear3_type, row.clear3_value);

        void Judge(STAGE_CLEAR_TYPE_ORDER star, int type, int value)
        {
            if (Clear_TitleCtrl.IsAchieveStageClearType((STAGE_CLEAR_TYPE)type, value))
                clearTypeData |= star;
        }
    }

    protected override void ShowFailResult() { }

    protected override void TellResultTimeOver() { }

    protected override void TellResultGiveUp() { }

    /// <summary>There is no server whose time could run out.</summary>
    protected override bool RefuseLateGuildRaid() => false;

    public override void OnFinished_MoveOver() { }

    // --- going from scene to scene ---

    /// <param name="isCheckValid">Nothing for the first scene, which otherwise stands for itself.</param>
    public static UTable_StageScene? GetPrevStageScene(int currentSceneTableID, bool isCheckValid)
    {
        var first = Tables.GetStageScene(FirstScene);
        if (currentSceneTableID == FirstScene)
            return isCheckValid ? null : first;
        var zone = first;
        for (var step = 0; step < LongestChain && zone is { next_scene: > 0 } && zone.next_scene != currentSceneTableID; step++)
            zone = Tables.GetStageScene(zone.next_scene);
        return zone ?? first;
    }

    /// <param name="isCheckValid">Nothing for the last scene, which otherwise stands for itself.</param>
    public UTable_StageScene? GetNextStageScene(bool isCheckValid) =>
        Tables.GetStageScene(StageSceneTable?.next_scene ?? 0) ?? (isCheckValid ? null : StageSceneTable);

    /// <param name="goesOn">The party keeps its health and cool-downs. Otherwise clock and statistics begin anew, too.</param>
    void SwitchTo(UTable_StageScene? zone, bool goesOn)
    {
        if (zone == null || Stage is not { } stage)
            return;
        // Also after a victory: the party begins the next fight fresh.
        if (stage.IsGameplayOver)
            OnGUI_RevivePlayer();
        // The script would take the dead monsters for a won zone.
        ASpawnKismet.instance?.OnStopSpawnTrigger();
        OnAllKillMonster(isKillBoss: true, isIgnoreGameOver: true);
        stage.OnChangeNextScene(zone.id, zone.scene_file);
        stage.IsSavingData = goesOn;
        stage.IsGameplayOver = false;
        if (goesOn)
            return;
        stage.saveInGameplayRemainTime = stage.inGameplayRemainTimeInitValue;
        stage.isPlayingAlarm = false;
        Player.gameplayBattleLog.Clear();
    }

    void OnGUI_RevivePlayer()
    {
        UIStageFailCtrl.bTimeOver = false;
        UIGuildRaid_Result.bTimeOver = false;
        OnReviviePlayer();
        Stage?.isPlayingAlarm = false;
        GAMEPLAYHUD_ADVENTRUE?.StopAlarm();
    }
}

/// <summary>A simulated stage looks like any other, but for the room that the developer's panel needs.</summary>
public sealed class UGameplayHUD_AdventureSimulation : UGameplayHUD_Adventrue
{
    public override void PostAwake_Initialize()
    {
        base.PostAwake_Initialize();
        var scene = UGamePlayUILinkObject.Instance;
        Move(besidePanel, PlayerHealthBar?.Transform.Parent, UIBuffSortIconsComp?.Transform);
        Move(
            belowFrameRate,
            UiGameSpeedButton?.Transform,
            UIZoomButton?.Transform,
            UiChatting?.Transform,
            scene?.buttonPauseMenu?.Transform,
            scene?.buttonPauseMenuPVP?.Transform
        );
    }

    /// <summary>A field without a party has nobody to introduce.</summary>
    public override bool StartCinemaBeginScene() =>
        UGameplayInfo.instance?.GetLocalLeaderRemote() != null && base.StartCinemaBeginScene();
}

/// <summary>Says where a scene has room for a boss's skills.</summary>
public sealed class UGameplayHUD_DebugBossTopUI : Component
{
    public SceneObject? bossSkillSlotParent;
    public UIRemoteBossSkillHUD? prefabBossSkillSlot;
    public Vector3 slot_add_position;

    public override void OnDestroyed()
    {
        bossSkillSlotParent = null;
        prefabBossSkillSlot = null;
    }
}
