/*
 * Builds two parties of heroes at their spawn points, sends their leaders towards a common meeting
 * point and drives the fight frame by frame. Both parties live in arrays indexed by team slot,
 * which StaticVar_AddRemotePawn fills; the views beside them are copies that must be rebuilt after
 * a change. PostAwake looks up the places, BuildParties needs them, and PreStart needs the leaders
 * that were built. Before the fight StartSubtractBonusCoolTime stops clock and heroes until the
 * HUD calls EndSubtractBonusCoolTime. OnFrame lets each side choose skills, keeps the formations
 * and watches for an end.
 */
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>
/// Runs a battle of two parties, as versus and the territory war have it: both walk to the meeting point and fight against the clock,
/// until the health of one is gone.
/// </summary>
public abstract partial class PartyBattle : UGameplayInfo
{
    const string MeetingPointName = "FightPoint";
    const int SlotCount = (int)ETeamSlotType.TeamSlot_Max;
    /// <summary>
    /// Serves both as the index of the tag hero and as the number of fighters, so the tag slot must
    /// stay behind the leader's and all the partners' slots.
    /// </summary>
    const int TagSlot = (int)ETeamSlotType.TeamSlot_TagForLeader;

    /// <summary>Metres from the player's leader to the middle of the fight.</summary>
    const float CameraLookAhead = 1.6f;

    // Views of the parties, which are asked for in every frame.
    ARemotePawn?[] playerFighters = new ARemotePawn?[TagSlot];
    ARemotePawn[] playerPartners = [],
        matchPartners = [];

    /// <summary>The film of the player's chain skill has put them out of sight.</summary>
    bool areOpponentsHidden;

    public ARemoteSpawnPoint? PlayerSpawnPoint { get; private set; }
    public Transform? MatchSpawnPoint { get; private set; }

    // By team slot.
    public ARemotePawn?[] playerRemotes { get; } = new ARemotePawn?[SlotCount];
    public ARemotePawn?[] matchRemotes { get; } = new ARemotePawn?[SlotCount];
    public ARemotePawn?[] AllPlayerRemotes => playerRemotes;
    public ARemotePawn?[] AllMatchRemotes => matchRemotes;
    /// <summary>
    /// Null while slot 0 is empty, and also if the pawn in it is no leader, so callers have to test
    /// it.
    /// </summary>
    public ARemoteLeaderPawn? PlayerLeaderRemote => playerRemotes[0] as ARemoteLeaderPawn;
    public ARemoteLeaderPawn? MatchLeaderRemote => matchRemotes[0] as ARemoteLeaderPawn;

    public abstract override UNetworkUserData? Opponent { get; }
    protected abstract UNetworkTeamData? PlayerTeam { get; }
    protected abstract UNetworkTeamData? OpponentTeam { get; }

    /// <summary>Real matches have two partners a side, whatever the team holds.</summary>
    protected virtual bool HasFourPartners => false;

    protected PartyBattleHUD? Hud => gameplayHUD as PartyBattleHUD;
    protected static UInGamePlayerData? StageData => UInGamePlayerData.instance;

    /// <summary>
    /// The tables hold milliseconds: 1500 gives 1.5.
    /// </summary>
    internal static float Seconds(EClientGameDataID milliseconds) => Tables.GetClientDataToFloat(milliseconds) / 1000;

    // --- the parties ---

    static ARemotePawn? InSlot(ARemotePawn?[] party, ETeamSlotType slot) =>
        slot is >= 0 and < ETeamSlotType.TeamSlot_Max ? party[(int)slot] : null;

    /// <summary>All but the tag hero.</summary>
    internal static IEnumerable<ARemotePawn> FightersOf(ARemotePawn?[] party) => party.Take(TagSlot).OfType<ARemotePawn>();

    /// <summary>The main and sub skills of a party's fighters.</summary>
    public static IEnumerable<FSkillDateRemote> SkillsOf(ARemotePawn?[] party) =>
        from hero in FightersOf(party)
        from kind in (ESkillEnumType[])[ESkillEnumType.Main, ESkillEnumType.Sub]
        select hero.MySkillSystemForRemote?.GetRemoteSkill(kind) into skill
        where skill is { IsValid: true }
        select skill;

    /// <summary>
    /// A slot outside the array gives null through InSlot, the same answer as for an empty slot.
    /// </summary>
    public override ARemotePawn? GetLocalRemotePawn(ETeamSlotType inTeamSlot) => InSlot(playerRemotes, inTeamSlot);

    public override ARemoteLeaderPawn? GetLocalLeaderRemote() => PlayerLeaderRemote;

    public override ARemotePawn?[] GetLocalRemotes() => playerRemotes;

    /// <summary>
    /// Leaves out the tag hero but keeps the gaps, so the index is still the team slot. The array
    /// is replaced when a hero is added; a caller that holds on to an old one misses the newcomer.
    /// </summary>
    public override ARemotePawn?[] GetLocalGameplayingRemotes() => playerFighters;

    public override ARemotePawn? GetRemotePawn(ARemotePawn inBelongToRemote, ETeamSlotType inTeamSlot) =>
        InSlot(GetRemotes(inBelongToRemote), inTeamSlot);

    public override ARemotePawn?[] GetRemotes(ARemotePawn inBelongToRemote) =>
        inBelongToRemote.IsLocalPlayer ? playerRemotes : matchRemotes;

    public override ARemotePawn[] GetRemoteSecondarys(ARemotePawn inBelongToRemote) =>
        inBelongToRemote.IsLocalPlayer ? playerPartners : matchPartners;

    public override ARemotePawn?[] GetMatchRemotes() => matchRemotes;

    /// <summary>
    /// The pawn must already know its side and slot, since both pick the place where it is stored.
    /// A second hero for the same slot replaces the first. BuildParty reads the party back from
    /// these arrays, so a hero that is not entered here gets none of its start messages.
    /// </summary>
    public override void StaticVar_AddRemotePawn(ARemotePawn inRemote)
    {
        GetRemotes(inRemote)[(int)inRemote.TeamSlotType] = inRemote;
        RefreshPartyViews();
    }

    /// <summary>
    /// Has to follow every write to the two arrays, as the views are copies. With a leader and only
    /// the second partner, playerFighters keeps a null at index 1, whereas playerPartners holds
    /// that partner at index 0: its index is not a slot.
    /// </summary>
    void RefreshPartyViews()
    {
        playerFighters = playerRemotes[..TagSlot];
        playerPartners = [.. FightersOf(playerRemotes).Where(hero => hero.IsSecondaryRemote)];
        matchPartners = [.. FightersOf(matchRemotes).Where(hero => hero.IsSecondaryRemote)];
    }

    // --- starting, in the order of the calls ---

    public override void PostAwake()
    {
        base.PostAwake();
        PlayerSpawnPoint = World.Find<ARemoteSpawnPoint>();
        PlayerSpawnPosition = PlayerSpawnPoint?.Transform.Position ?? Vector3.Zero;
        MatchSpawnPoint = World.FindByTag(UGameStatices.CONST_TAG_MatchSpawnPoint)?.Transform;
        SceneMoveDestination = World.Find(MeetingPointName)?.Transform;
        // Points from the player's start to the meeting point. OnFrame uses it with both signs to
        // tell each party where home lies. Without a meeting point it keeps the value it had.
        if (SceneMoveDestination != null)
            GameplayDirection = UGameStatices.GetDirection2D(PlayerSpawnPosition, SceneMoveDestination.Position);
        // Comes last, so that an override finds the spawn points, the destination and the
        // direction already set.
        Complete_PostAwake();
    }

    public override void OnEnterStage()
    {
        base.OnEnterStage();
        StageData?.PostAwake(PlayerTeam, Player.playerSceneData.firstStageSceneTableID);
    }

    /// <summary>
    /// Null leaves the clock unstarted. Only null does so: a limit of zero is still passed on.
    /// </summary>
    protected abstract float? ClockSeconds { get; }

    public override void StartClock(UInGamePlayerData stage)
    {
        if (ClockSeconds is { } limit)
            stage.StartVersusClock(limit);
    }

    /// <summary>
    /// Needs the spawn points from PostAwake. Each side is built by itself, so one that lacks its
    /// owner, team or starting place is left out without stopping the other.
    /// </summary>
    protected void BuildParties()
    {
        BuildParty(Opponent, OpponentTeam, MatchSpawnPoint, ESpawnActorType.Spawn_MatchRemote);
        BuildParty(Player.netPlayerData, PlayerTeam, PlayerSpawnPoint?.Transform, ESpawnActorType.Spawn_LocalRemote);
    }

    /// <summary>Without a leader there is no party.</summary>
    void BuildParty(UNetworkUserData? owner, UNetworkTeamData? team, Transform? start, ESpawnActorType spawnType)
    {
        if (owner == null || team == null || start == null)
            return;
        var side = spawnType == ESpawnActorType.Spawn_LocalRemote ? "Local" : "Match";
        // The leader comes first because the partners' places are reckoned from it and the tag
        // hero is put where it stands. An empty leader slot ends the building here, before any
        // other hero is made.
        if (Create(ETeamSlotType.TeamSlot_Leader, start.Position, "Leader") is not ARemoteLeaderPawn leader)
            return;
        CalculateFollowPosition(leader);
        CreatePartner(ETeamSlotType.TeamSlot_Secondary_1, "Secondary1");
        CreatePartner(ETeamSlotType.TeamSlot_Secondary_2, "Secondary2");
        if (HasFourPartners)
        {
            CreatePartner(ETeamSlotType.TeamSlot_Secondary_3, "Secondary3");
            CreatePartner(ETeamSlotType.TeamSlot_Secondary_4, "Secondary4");
        }
        Create(ETeamSlotType.TeamSlot_TagForLeader, leader.ActorPosition, "Tag_for_Leader");

        // All are wired before the first reads its tables: a hero's values depend on the others.
        var party = GetRemotes(leader);
        // Runs over the whole array, so the tag hero is included and empty slots are passed over.
        foreach (var hero in party)
            hero?.Object.Send(nameof(AActor.PreStart));
        // Counts leader and partners but not the tag hero: a leader, two partners and a tag hero
        // give 3. It is set between the two rounds of messages, so it is there when the heroes
        // initialize from their tables.
        leader.GameplayingRemoteCount = FightersOf(party).Count();
        foreach (var hero in party)
            hero?.Object.Send(nameof(AActor.PreStart_InitializeCSV));

        // Put elsewhere, it would walk off at once and turn its back to the opening film.
        void CreatePartner(ETeamSlotType slot, string role) => Create(slot, Formation.WalkingPlace(leader, slot), role);

        // Takes owner, team, start and side from the enclosing call, so that only slot, place and
        // role differ from hero to hero. All face as the spawn point does; a name reads, for
        // example, (Match_Secondary1).
        ARemotePawn? Create(ETeamSlotType slot, Vector3 place, string role) =>
            CreateHero(place, start.Rotation, owner.FindUnitData(team[slot]), spawnType, slot, $"({side}_{role})");
    }

    /// <summary>With a ring in its side's colour; nothing for an empty slot.</summary>
    protected ARemotePawn? CreateHero(
        Vector3 position,
        Quaternion rotation,
        UNetworkUnitData? unit,
        ESpawnActorType spawnType,
        ETeamSlotType slot,
        string objectName
    )
    {
        // A missing unit and one whose table ID is zero or less both count as an empty slot.
        if (unit is not { unitTableID: > 0 })
            return null;
        // The look depends on the user who owns the unit, so an opposing hero is looked up with
        // the opponent's data. If there is no opponent, the player's data stand in.
        var visualID =
            spawnType == ESpawnActorType.Spawn_MatchRemote && Opponent is { } opponent
                ? UGameStatices.GetUnitVisualTableID(unit, opponent)
                : UGameStatices.GetUnitVisualTableIDWithNonUltimateOption(unit, Player.netPlayerData);
        var hero = CreateRemotePawn(unit, visualID, position, rotation, spawnType, slot, objectName);
        if (hero != null)
            TintRing(hero);
        return hero;
    }

    void TintRing(ARemotePawn hero)
    {
        var look = hero.IsLeaderRemote ? gameplayRes.pvpLeaderRemoteMaterial : gameplayRes.pvpRemoteMaterial;
        // The colour goes into a clone, because the material in gameplayRes is the same for both
        // sides: tinting it directly would let the last hero decide the colour for all.
        if (hero.BottomRingObj?.Below<MeshRenderer>() is not { } ring || look?.Clone() is not { } own)
            return;
        own.SetColor("_TintColor", hero.IsLocalPlayer ? gameplayRes.pvpPlayerUnitRingColor : gameplayRes.pvpEnemyUnitRingColor);
        ring.SharedMaterials = [own];
    }

    public override void PreStart()
    {
        base.PreStart();
        localCamera?.targetFowardOffset = CameraLookAhead;
        // The leaders are read from their slots, so the parties have to be built before this runs.
        // A side without a leader is skipped.
        PlayerLeaderRemote?.Object.Send(nameof(ARemoteLeaderPawn.PreStart_LeaderRemote));
        MatchLeaderRemote?.Object.Send(nameof(ARemoteLeaderPawn.PreStart_LeaderRemote));
    }

    public override void SetGameSpeedByTable() => SetGameSpeeds(usual: EClientGameDataID.PVP_GameSpeed);

    public override int GetHealthCorrection() => Tables.GetDefineTableValue(DEFINE_VALUE.PVP_HEALTH_CORRECTION);

    public override void OnStarted()
    {
        // A stage's step that was left on the map would open again at this battle's place.
        Player.playerSceneData.stageReturnType = UPlayerSceneData.EReturnLobbyType.None;
        // Cooldowns do not run yet; SetFighting switches them on when the bonus is over.
        IsUpdateSkillCoolTimeSpeed = false;
        gameplayHUD?.Start_Initialize();
        if (Tables.GetStageScene(Player.playerSceneData.firstStageSceneTableID) is { } zone)
            ABGMModuleComponent.instance?.OnPlayBGM(zone.scene_bgm_id);
        SetChangeAutoType(SavedAutoType, isForce: true);
        Attack_Chaingauge_Recovery = Tables.GetClientDataToInt(EClientGameDataID.TAG_Chain_Gauge_Attak_Recovery_PVP);
        Damage_Chaingauge_Recovery = Tables.GetClientDataToInt(EClientGameDataID.TAG_Chain_gauge_Dmg_Recovery_PVP);
    }

    protected void GiveSkillsHeadStart()
    {
        var seconds = Seconds(EClientGameDataID.PVP_BeginSubtractCooltime);
        // A table value of zero means that there is no head start. Otherwise every skill gets the
        // full amount, unlike the bonus in the HUD, which is shared out from a budget.
        if (seconds == 0)
            return;
        foreach (var skill in SkillsOf(playerRemotes).Concat(SkillsOf(matchRemotes)))
        {
            // Hidden for the opponent's skills and also for a skill without an owner, since the
            // pattern fails on null.
            skill.SubtractCooltime(seconds, isHide: skill.OwnerPawn is not { IsLocalPlayer: true });
            skill.UpdateCooltime();
        }
    }

    protected void SendLeadersToMeet()
    {
        localCamera?.SetChangeTarget(PlayerLeaderRemote?.Transform, true);
        foreach (var leader in (ARemoteLeaderPawn?[])[PlayerLeaderRemote, MatchLeaderRemote])
        {
            // Replaces the goal that the opening gave the player's leader, so this must run after
            // the opening has set its own.
            leader?.MoveGoalTarget = SceneMoveDestination;
            leader?.MyVuzuAI?.NextAIState = EVuzuAIState.VuzuAI_Idle;
            leader?.ChainGaugeUI?.OnAllFadeOutGaugeUI();
        }
    }

    /// <summary>Heroes and clock wait while the HUD takes time off some skills that it draws.</summary>
    public void StartSubtractBonusCoolTime()
    {
        // Stops everything before the HUD begins, as the HUD's waiting task is what later calls
        // EndSubtractBonusCoolTime.
        SetFighting(false);
        UGameStatices.Play2DSound(USoundDefine.ESoundID.UI_PVP_SkilCoolTime_01_Loop, isLoop: true);
        Hud?.StartSubtractBonusCoolTime(playerRemotes, matchRemotes);
    }

    /// <summary>
    /// Called by the HUD once no skill has bonus time left. It undoes both things that the start
    /// did, the looped sound and the standstill; an override that drops this call leaves the battle
    /// waiting.
    /// </summary>
    public virtual void EndSubtractBonusCoolTime()
    {
        UGameStatices.Stop2dSound(USoundDefine.ESoundID.UI_PVP_SkilCoolTime_01_Loop);
        SetFighting(true);
    }

    /// <summary>
    /// The three flags belong to different objects but have to change together: cooldowns, the
    /// heroes' own movement and the HUD's clock. If one were left out, time would run for one of
    /// them during the bonus.
    /// </summary>
    void SetFighting(bool isOn)
    {
        IsUpdateSkillCoolTimeSpeed = isOn;
        StageData?.isPlayingAutoMoving = isOn;
        gameplayHUD?.isEnableGameplayTime = isOn;
    }

    // --- fighting ---

    public override void OnFrame()
    {
        base.OnFrame();
        if (StageData != null)
        {
            // Each side is asked on its own, so one leader may already choose skills while the
            // other has no enemy yet.
            if (PlayerLeaderRemote is { } own && own.GetEnemy() != null)
                ChooseSkill(own);
            if (MatchLeaderRemote is { } other && other.GetEnemy() != null)
                ChooseSkill(other);
        }
        // Once a loser is known the formations are no longer kept, while WatchWinners below still
        // runs in every frame.
        if (loserLeader == null)
        {
            // Home is the way each party came from. If the player starts at x = 0 and the meeting
            // point is at x = 10, the direction is +x, so the player's home lies towards -x and
            // the opponent's towards +x.
            Formation.Versus.Keep(playerRemotes, matchRemotes, home: -GameplayDirection);
            Formation.VersusOpponents.Keep(matchRemotes, playerRemotes, home: GameplayDirection);
        }
        WatchWinners();
    }

    /// <summary>The parties seek each other, never a monster that stands by.</summary>
    public override AMonsterPawn? FindBestEnemy(Vector3 inPosition) => null;

    /// <summary>Every frame, for each side that has met the other.</summary>
    protected abstract void ChooseSkill(ARemoteLeaderPawn leader);

    public override void EndChainSkill(ARemoteLeaderPawn inLeader)
    {
        base.EndChainSkill(inLeader);
        matchRemotes[TagSlot]?.OnBuffSystemShutdown();
    }

    /// <summary>The opponent's chain skills leave the camera alone.</summary>
    public override void OnStartChainSkillCamera(ARemotePawn inRemote)
    {
        if (inRemote.IsLocalPlayer)
            base.OnStartChainSkillCamera(inRemote);
    }

    public override void OnStartChainSkillHiddenCharacter(ARemotePawn inRemote)
    {
        if (!inRemote.IsLocalPlayer)
            return;
        base.OnStartChainSkillHiddenCharacter(inRemote);
        HideOpponents(true);
    }

    public override void OnFinishedChainSkillCamera()
    {
        base.OnFinishedChainSkillCamera();
        // This call does not say whose skill has ended. That does no harm, as HideOpponents
        // returns at once if nothing is hidden.
        HideOpponents(false);
    }

    void HideOpponents(bool isHidden)
    {
        // Keeps pushes and pops in pairs. Without this test, two starts followed by one finish
        // would push twice and pop once.
        if (areOpponentsHidden == isHidden)
            return;
        areOpponentsHidden = isHidden;
        foreach (var hero in matchRemotes)
        {
            if (isHidden)
                hero?.MyActorMatColor?.PushHiddenMesh();
            else
                hero?.MyActorMatColor?.PopHiddenMesh();
            hero?.ShowBottomShadow(!isHidden);
            hero?.SetLayer(isHidden ? UGameStatices.CONST_LAYER_ACTOR_SKILL : UGameStatices.CONST_LAYER_ACTOR);
        }
    }

    public override void OnDestroyed()
    {
        base.OnDestroyed();
        PlayerSpawnPoint = null;
        MatchSpawnPoint = null;
        victoryLeader = null;
        loserLeader = null;
        // Emptied in place, so whoever still holds one of these arrays sees the heroes gone as
        // well. The views are copies and would keep the old pawns, hence the refresh at the end.
        Array.Clear(playerRemotes);
        Array.Clear(matchRemotes);
        RefreshPartyViews();
    }

    // --- for kinds of battle that leave out a step ---

    protected void BaseComplate_PostAwake() => base.Complete_PostAwake();

    /// <summary>
    /// A subclass cannot reach past its direct base class, so these methods do it for it. This one
    /// enters the stage without setting up StageData.
    /// </summary>
    protected void Base_OnEnterStage() => base.OnEnterStage();

    protected void Base_FullChainGauge(ARemoteLeaderPawn inLeader) => base.FullChainGauge(inLeader);

    /// <summary>
    /// Runs the frame without choosing skills, keeping formations or watching for winners; a
    /// subclass that uses it must do what it needs of these itself.
    /// </summary>
    protected void Base_Update() => base.OnFrame();
}
