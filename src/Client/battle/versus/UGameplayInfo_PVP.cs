/*
 * Sets up and steers a battle between two teams that both fight by themselves. Two TacticsPlayer
 * objects, one per side, are loaded with the owners' strategies in OnEnterStage, give the first
 * waits in PreStart and are asked in ChooseSkill for as long as the battle runs. Whether a special
 * league is selected decides the teams and the stamina, and several properties here branch on it.
 * The auto type is fixed to Auto, so the button only explains this. The long list of properties at
 * the end passes through to the same two objects and holds no copies.
 */
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Battle.PVP_SkillSequenceData;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>Runs a versus battle: the player's team against another player's defence, each steered by its owner's tactics.</summary>
public partial class UGameplayInfo_PVP : PartyBattle
{
    /// <summary>The row of the stage scene in which all versus battles are fought.</summary>
    public const int Court = 100000;

    /// <summary>
    /// Made on first use and kept from then on, since an initializer couldn't hand over this
    /// battle. SideOf picks between the two.
    /// </summary>
    TacticsPlayer Local => field ??= new(this);
    TacticsPlayer Match => field ??= new(this);

    public UGameplayHUD_PVP? GAMEPLAYHUD_PVP => gameplayHUD as UGameplayHUD_PVP;
    public UGameplayPVPPrefabs? MODERESOURCE_PVP => modeGameResources as UGameplayPVPPrefabs;

    /// <summary>Nothing in a ranked or a friendly match.</summary>
    public static UTable_SpecialPVP? SpecialLeague => Player.selectSpecialPVPTable is { } row && row.IsSpecialPVP() ? row : null;
    /// <summary>
    /// Read from the opponent's data, which must therefore be in place before the battle or its
    /// result asks.
    /// </summary>
    public static bool IsFriendMatch => Player.netOtherPVPUserData.pvpData.isFriendMatch;
    /// <summary>
    /// Also decides which stamina a retry checks and the start log names.
    /// </summary>
    public static EStaminaType StaminaType => SpecialLeague == null ? EStaminaType.Stamina_PVP : EStaminaType.StaminaSpecialPVP;

    /// <summary>A friendly match can be fought before a versus team is set: the stage team stands in then.</summary>
    public static UNetworkTeamData AttackTeam =>
        Player.netPlayerData.CurrPVPTeamData is { } team && team.IsValid() ? team : Player.netPlayerData.CurrStageTeamData;

    /// <summary>
    /// League numbers start at 1 and the teams at 0, so league 1 takes team 0. Outside a special
    /// league the ordinary defence is used.
    /// </summary>
    public static UNetworkTeamData DefenceTeam =>
        SpecialLeague is { } league
            ? Player.netOtherPVPUserData.GetSpecialPVPDefenseTeam(league.sp_league_number - 1)
            : Player.netOtherPVPUserData.pvpDefenseTeamData;

    public override UNetworkUserData Opponent => Player.netOtherPVPUserData;
    protected override UNetworkTeamData OpponentTeam => DefenceTeam;
    protected override UNetworkTeamData? PlayerTeam =>
        SpecialLeague == null ? AttackTeam : Player.netPlayerData.CurrSpecialPVPTeamData;

    protected override SceneObject? VictoryRig => MODERESOURCE_PVP?.matchOverCamAnimPrefab;
    protected override string? VictoryPose => MODERESOURCE_PVP?.victoryAnimName;

    protected override float? ClockSeconds => MODERESOURCE_PVP?.pvpFallBackMinute;

    /// <summary>
    /// Kept apart from the type of the territory war, so that forcing Auto here leaves the player's
    /// choice there alone.
    /// </summary>
    public override EBattleGameAutoType SavedAutoType
    {
        get => UClientGameDataUtil.clientData.battleGameAutoTypePvP;
        protected set => UClientGameDataUtil.clientData.battleGameAutoTypePvP = value;
    }

    /// <summary>From a menu, when the server has answered the request for a ranked, special or friendly match.</summary>
    public static void Enter() => Load(ESceneModeType.Scene_InGamePVP, group: 0, Court);

    // --- starting, in the order of the calls ---

    public override void OnEnterStage()
    {
        base.OnEnterStage();
        var account = Player.netPlayerData;
        // Passives are collected for each side with its own account, then the tactics are loaded.
        // The player attacks with pvpTeamStrategy while the opponent answers with
        // pvpDefenseTeamStrategy, so the two must not be swapped. The loading has to precede
        // PreStart, which asks for the first waits.
        Player.playerSceneData.CollectPVPLocalTeamPassiveAbility(PlayerTeam, account);
        Player.playerSceneData.CollectPVPMatchTeamPassiveAbility(OpponentTeam, Opponent);
        Local.Load(account.pvpTeamStrategy.StrategyInfo, account, PlayerTeam);
        Match.Load(Opponent.pvpDefenseTeamStrategy.StrategyInfo, Opponent, OpponentTeam);
    }

    public override void Complete_PostAwake()
    {
        // Without a stage row no party is built and the base start is left out as well.
        if (StageSceneTable == null)
            return;
        BuildParties();
        base.Complete_PostAwake();
    }

    public ARemotePawn? PostAwake_PVP_CreateRemotePawn(
        Vector3 inPosition,
        Quaternion inRotation,
        UNetworkUnitData? inUnit,
        ESpawnActorType inSpawnType,
        ETeamSlotType inTeamSlot,
        string inObjectName
    ) => CreateHero(inPosition, inRotation, inUnit, inSpawnType, inTeamSlot, inObjectName);

    public override void PreStart()
    {
        base.PreStart();
        // Each side waits as its own tactics say, so one leader may use a skill well before the
        // other. A missing leader is skipped.
        PlayerLeaderRemote?.RemainingAutoSkill = Local.FirstWait;
        MatchLeaderRemote?.RemainingAutoSkill = Match.FirstWait;
    }

    public override void OnStarted()
    {
        // Set before the base call, so that the battle starts in Auto whatever was saved.
        SavedAutoType = EBattleGameAutoType.Auto;
        base.OnStarted();
    }

    public override void OnStartBattleScane()
    {
        base.OnStartBattleScane();
        // Given without asking for a round, as a versus battle has just one scene; the territory
        // war must limit this to its first round.
        GiveSkillsHeadStart();
        SendLeadersToMeet();
        StartSubtractBonusCoolTime();
    }

    // --- fighting ---

    public override void OnPressAutoButton()
    {
        // The press can't change anything: the popup tells why, and Auto is set again.
        GAMEPLAYHUD_PVP?.uiObjects_PVP?.AutoSkillLockPopup((int)UStringDefine.EStrID.NotChangeAutoSkillInPVP);
        SetChangeAutoType(EBattleGameAutoType.Auto);
    }

    /// <summary>
    /// When the clock runs out the weaker leader is struck, so that the battle comes to a decision.
    /// </summary>
    public override void OnTimeOver() => StrikeDown(WeakerLeader);

    /// <summary>
    /// Leaders are told apart by IsLocalPlayer alone, so the whole choice of skills relies on that
    /// being right for both.
    /// </summary>
    TacticsPlayer SideOf(ARemoteLeaderPawn leader) => leader.IsLocalPlayer ? Local : Match;

    /// <summary>
    /// A side without a running sequence chooses among all its heroes by rank. A side that follows
    /// one first serves the hero in TeamSlot_TagForLeader by itself and then takes the next step of
    /// the sequence. FollowsSequence is asked at each call, so a side can change from one way to
    /// the other during the battle.
    /// </summary>
    protected override void ChooseSkill(ARemoteLeaderPawn leader)
    {
        if (!SideOf(leader).FollowsSequence)
        {
            OnUpdatePVPAutoSkillCustom(leader, ETeamSlotType.TeamSlot_Max);
            return;
        }
        OnUpdatePVPAutoSkillCustom(leader, ETeamSlotType.TeamSlot_TagForLeader);
        OnUpdatePVPAutoSkillPreset(leader);
    }

    /// <summary>
    /// Doesn't ask whether the leader chooses by itself, as both sides do in this battle.
    /// </summary>
    public override void FullChainGauge(ARemoteLeaderPawn inLeader) =>
        OnUpdatePVPAutoSkillCustom(inLeader, ETeamSlotType.TeamSlot_TagForLeader);

    /// <param name="inSelectTeamSlot">One hero at once; <see cref="ETeamSlotType.TeamSlot_Max"/> for all, after the side's wait.</param>
    public virtual void OnUpdatePVPAutoSkillCustom(ARemoteLeaderPawn inLeaderPawn, ETeamSlotType inSelectTeamSlot)
    {
        // TeamSlot_Max names no hero here but stands for the whole team, so it must not reach
        // ChooseFor as a slot.
        if (inSelectTeamSlot == ETeamSlotType.TeamSlot_Max)
            SideOf(inLeaderPawn).ChooseByRank(inLeaderPawn);
        else
            SideOf(inLeaderPawn).ChooseFor(inLeaderPawn, inSelectTeamSlot);
    }

    /// <summary>
    /// Called for a side that follows its sequence; it doesn't check this itself, so a caller of
    /// its own has to.
    /// </summary>
    public virtual void OnUpdatePVPAutoSkillPreset(ARemoteLeaderPawn inLeaderPawn) =>
        SideOf(inLeaderPawn).ChooseBySequence(inLeaderPawn);

    // --- both sides' tactics, for a subclass that brings its own ---

    public bool IsLocalAutoSkillCustomControl { get; protected set; }
    public bool IsMatchAutoSkillCustomControl { get; protected set; }
    /// <summary>
    /// These hand out the side's own objects, so what a subclass reads here is what ChooseSkill
    /// works with.
    /// </summary>
    public PVP_TacticsData LocalTacticsData => Local.Tactics;
    public PVP_TacticsData MatchTacticsData => Match.Tactics;
    public List<SequenceParam> LocalSkillSeqParams => Local.Steps;
    public List<SequenceParam> MatchSkillSeqParams => Match.Steps;
    /// <summary>
    /// Tells whether the side follows its sequence at present, which is what ChooseSkill asks. It
    /// can't be set from here; IsUseLocalAutoSkillPreset, close in name, is the one with a setter.
    /// </summary>
    public bool IsUsingLocalAutoSkillPreset => Local.FollowsSequence;
    public bool IsUsingMatchAutoSkillPreset => Match.FollowsSequence;

    /// <summary>
    /// Whether the side has a sequence at all. A subclass can set it, and the value goes straight
    /// to the TacticsPlayer.
    /// </summary>
    public bool IsUseLocalAutoSkillPreset
    {
        get => Local.HasSequence;
        protected set => Local.HasSequence = value;
    }

    public bool IsUseMatchAutoSkillPreset
    {
        get => Match.HasSequence;
        protected set => Match.HasSequence = value;
    }

    public SkillSequenceApplyType LocalAutoSkillPresetApplyType
    {
        get => Local.ApplyType;
        protected set => Local.ApplyType = value;
    }

    public SkillSequenceApplyType MatchAutoSkillPresetApplyType
    {
        get => Match.ApplyType;
        protected set => Match.ApplyType = value;
    }

    /// <summary>
    /// The setter is public, unlike those above, so code outside the class can change the count
    /// during a battle.
    /// </summary>
    public int LocalAutoSkillPresetLoopCompleteCount
    {
        get => Local.Passes;
        set => Local.Passes = value;
    }

    public int MatchAutoSkillPresetLoopCompleteCount
    {
        get => Match.Passes;
        set => Match.Passes = value;
    }

    /// <summary>
    /// Also open to writing from outside; the value belongs to the player's side alone, and the
    /// opponent's has its own.
    /// </summary>
    public ESkillArrayType LocalAutoSkillPresetLastUseSkillArrayType
    {
        get => Local.LastSkill;
        set => Local.LastSkill = value;
    }

    public ESkillArrayType MatchAutoSkillPresetLastUseSkillArrayType
    {
        get => Match.LastSkill;
        set => Match.LastSkill = value;
    }
}
