/*
 * Plays a versus battle between the simulator's parties without reporting a result to a server. On
 * entry both sides get the tactics from GameMaster, then the base class runs the battle, while
 * PlaysByItself decides for each side whether skills are chosen automatically. The end goes
 * straight to the result display, and retry, visit and leaving all meet in OnRetryGameplay, which
 * loads the scene again. The overlay and the HUD class add control over the opponent's side.
 */
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Simulator.SimulatorPanel;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Simulator;

/// <summary>A versus battle of the simulator's two parties. Its result is shown at once, and every way out begins it anew.</summary>
public sealed class UGameplayInfo_PVPSimulation : UGameplayInfo_PVP
{
    const float ChainSkillDelay = 2;

    /// <summary>
    /// Concerns the opponent alone; the player's side follows the stage's own setting. The
    /// overlay's button changes it.
    /// </summary>
    public EBattleGameAutoType matchUnitAutoSkill { get; private set; } = EBattleGameAutoType.Auto;

    /// <summary>The opening's bonus has been over for a moment.</summary>
    public bool isEnableChainSkill { get; private set; }

    protected override UNetworkTeamData? PlayerTeam => GameMaster.VersusTeamOf(Player.netPlayerData);
    /// <summary>
    /// An opponent without a team gets an empty one, as this property, unlike the player's, must
    /// not be null.
    /// </summary>
    protected override UNetworkTeamData OpponentTeam => GameMaster.VersusTeamOf(Opponent) ?? new();
    protected override bool HasFourPartners => true;

    public override void OnEnterStage()
    {
        var simulator = GameMaster.Instance;
        // Set before the base enters the stage, so whatever it does there already meets these
        // tactics. Without a simulator both sides get an empty text. The player's own strategy
        // text is overwritten.
        Player.netPlayerData.pvpTeamStrategy.StrategyInfo = simulator?.localTacticsData.OutData() ?? "";
        Opponent.pvpDefenseTeamStrategy.StrategyInfo = simulator?.matchTacticsData.OutData() ?? "";
        base.OnEnterStage();
        // The passive buffs follow once the base has entered the stage.
        simulator?.SetPVPPassiveBuffList();
    }

    public override void Complete_PostAwake()
    {
        ShowsOverlay = true;
        base.Complete_PostAwake();
        StageData?.CreateMatchDraggableSkillSystem();
    }

    /// <summary>
    /// The empty body keeps the base's reaction to a change of focus from running.
    /// </summary>
    public override void OnFocus(bool focused) { }

    public override void EndSubtractBonusCoolTime()
    {
        base.EndSubtractBonusCoolTime();
        // The method is named by text, and nameof keeps that text right when the method is
        // renamed.
        CallLater(nameof(SetEnableChainSkill), ChainSkillDelay);
    }

    public void SetEnableChainSkill() => isEnableChainSkill = true;

    // --- skills ---

    public override void OnPressAutoButton() => SetChangeAutoType(GameMaster.NextAutoType(SavedAutoType));

    /// <summary>
    /// Without stage data the player's side doesn't play by itself. For the opponent, any type
    /// other than Auto leaves the skills to the developer's hand.
    /// </summary>
    bool PlaysByItself(ARemoteLeaderPawn leader) =>
        leader.IsLocalPlayer ? StageData is { isAutoReserveSkill: true } : matchUnitAutoSkill == EBattleGameAutoType.Auto;

    protected override void ChooseSkill(ARemoteLeaderPawn leader)
    {
        if (PlaysByItself(leader))
            base.ChooseSkill(leader);
    }

    /// <summary>The chain skill comes at once, whatever the tactics say of it, unless a subclass has them decide.</summary>
    public override void FullChainGauge(ARemoteLeaderPawn inLeader)
    {
        // The base's handling of a full gauge runs for both sides, even if the skill is then left
        // to the hand.
        Base_FullChainGauge(inLeader);
        if (!PlaysByItself(inLeader))
            return;
        // Each side has its own switch for custom tactics. Without them the hero in the tag slot
        // reserves the chain skill; if that hero is missing, nothing happens.
        if (inLeader.IsLocalPlayer ? IsLocalAutoSkillCustomControl : IsMatchAutoSkillCustomControl)
            OnUpdatePVPAutoSkillCustom(inLeader, ETeamSlotType.TeamSlot_TagForLeader);
        else
            GetRemotePawn(inLeader, ETeamSlotType.TeamSlot_TagForLeader)?.ReserveSkill(ESkillEnumType.ChainSkill, false);
    }

    // --- the end ---

    public override void ConnectServer_PVPResult() => SuccessConnectServer_PVPResult(null);

    /// <summary>
    /// The response isn't used, so null will do; the outcome comes from the battle itself.
    /// </summary>
    public override void SuccessConnectServer_PVPResult(object? inResponse) =>
        GAMEPLAYHUD_PVP?.OnActiveResultUI(isLocalplayerVictory, isSendLog: false, null);

    /// <summary>
    /// Must call the base's LeaveTo: the override below leads back here, and calling that would
    /// never end. The scene is the present one, or else the stage table's.
    /// </summary>
    public override void OnRetryGameplay() =>
        base.LeaveTo(ESceneModeType.Scene_InGamePVPSimulation, Object.Scene?.Name ?? StageSceneTable?.scene_file ?? "");

    public override void OnVisit() => OnRetryGameplay();

    /// <summary>
    /// Drops the requested mode and scene, so no path through here leaves the simulation.
    /// </summary>
    protected override void LeaveTo(ESceneModeType mode, string scene) => OnRetryGameplay();

    // --- the panel ---

    public override void OnOverlay()
    {
        if (UDebuggingGUI.IsScreenCovered)
            return;
        if (Pressed(120, "다시 시작"))
            OnRetryGameplay();
        if (Pressed(180, $"PVP 상대 스킬사용 - {matchUnitAutoSkill}"))
            matchUnitAutoSkill = GameMaster.NextAutoType(matchUnitAutoSkill);
        if (Pressed(215, "아군 스킬 쿨타임 초기화"))
            ResetCoolTimes(GetLocalGameplayingRemotes());
        if (Pressed(250, "상대방 스킬 쿨타임 초기화"))
            ResetCoolTimes(matchRemotes);
        // The second box follows the first: a height of 40 puts it at 285 + 40 + 5 = 330. Without
        // a player's leader it starts at 290.
        var top = 285f;
        top += DrawHealth(PlayerLeaderRemote, top, "아군 정보\n현재 체력 비율 : ") + 5;
        DrawHealth(MatchLeaderRemote, top, "적군 정보\n현재 체력 HP: ");
    }

    /// <summary>Gives the height of the box; 0 without a leader.</summary>
    static float DrawHealth(ARemoteLeaderPawn? leader, float top, string heading)
    {
        if (leader?.MyActorStat is not { } stat)
            return 0;
        // The ratio is a fraction, so 0.5 reads "50.00%".
        var text = $"{heading}{stat.Union_HealthRatio * 100:0.00}%\n";
        // Measured in the style it is drawn in, so that the box fits the text and the returned
        // height can place the next box.
        var size = Overlay.Measure(text, BoxStyle);
        Overlay.Box(new ScreenRect(Left, top, size.X, size.Y), text, BoxStyle);
        return size.Y;
    }
}

/// <summary>Unlike in a real match, the opponent's skills can be used by hand.</summary>
public sealed class UGameplayHUD_PVPSimulation : UGameplayHUD_PVP
{
    public override void PostAwake_Initialize()
    {
        base.PostAwake_Initialize();
        Move(besidePanel, UIBuffSortIconsComp?.Transform);
    }

    public override void PreStart_Initialize()
    {
        base.PreStart_Initialize();
        // Comes after the base's setup. The opponent's chain gauge needs its collider to take
        // touches.
        Widgets?.chainGaugeMatchPlayer?.EnableCollider = true;
    }

    public override void BuildMatchUserSkillHUD()
    {
        base.BuildMatchUserSkillHUD();
        // Heroes and skill slots are paired by position up to the shorter list; a place without a
        // hero has its slots switched off.
        foreach (var (hero, skills) in (Controller?.matchRemotes ?? []).Zip(matchUserSkillHUD))
            skills?.SetEnableSlots(hero != null);
    }
}
