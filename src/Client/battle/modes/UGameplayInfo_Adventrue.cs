/*
 * Drives a stage battle from the loading of a zone to leaving it, through overrides of the hooks
 * of UGameplayInfo. PostAwake finds the spawn point and the portal and goes straight on into
 * Complete_PostAwake, which places the zone's script and then the party. PreStart, OnStarted and
 * OnStartBattleScane set up timers, music, the auto mode and the leader's goal. OnFrame then runs
 * the countdown to the clear, the auto skills and the formation. What has to outlast a zone comes
 * from UInGamePlayerData and the player's scene data, as the controller serves one zone.
 */
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>Runs a stage: a party against the monsters of one zone after another. Each zone has a controller of its own.</summary>
public partial class UGameplayInfo_Adventrue : UGameplayInfo
{
    public ARemoteSpawnPoint? RemoteSpawnPoint { get; private set; }
    /// <summary>
    /// Null while the HUD is missing or of another kind, so callers reach it with a null check.
    /// </summary>
    public UGameplayHUD_Adventrue? GAMEPLAYHUD_ADVENTRUE => gameplayHUD as UGameplayHUD_Adventrue;
    public virtual UGameplayAdventruePrefabs? MODERESOURCE_ADVENTRUE => modeGameResources as UGameplayAdventruePrefabs;

    static UInGamePlayerData? StageData => UInGamePlayerData.instance;

    /// <summary>
    /// The table holds milliseconds: an entry of 1500 gives 1.5 seconds.
    /// </summary>
    static float Seconds(EClientGameDataID milliseconds) => Tables.GetClientDataToFloat(milliseconds) / 1000;

    /// <summary>The zone's row names a script that isn't there. No script will end the zone, so it counts as cleared.</summary>
    bool lacksScript;

    // --- starting, in the order of the calls ---

    public override void PostAwake()
    {
        RemoteSpawnPoint = World.Find<ARemoteSpawnPoint>();
        // Without a spawn point the party starts at the world's origin. This has to be set before
        // the portal is handled below, because GameplayDirection is measured from it.
        PlayerSpawnPosition = RemoteSpawnPoint?.Transform.Position ?? Vector3.Zero;
        base.PostAwake();
        if (World.Find<APortalPoint>() is { } portal)
        {
            // The transform is kept as the goal although the object is hidden next.
            // OnFinishedSpawnKismet shows it again if the zone's row leads on to another zone.
            SceneMoveDestination = portal.Transform;
            portal.Object.SetActive(false);
            GameplayDirection = UGameStatices.GetDirection2D(PlayerSpawnPosition, portal.Transform.Position);
        }
        Complete_PostAwake();
    }

    public override void OnEnterStage()
    {
        base.OnEnterStage();
        var account = Player.netPlayerData;
        var progress = Player.playerSceneData;
        var team = account.CurrStageTeamData;
        StageData?.PostAwake(team, progress.firstStageSceneTableID);
        for (var slot = ETeamSlotType.TeamSlot_Leader; slot < ETeamSlotType.TeamSlot_Max; slot++)
        {
            // A friend's slot gets -1 in place of a level. A slot whose hero isn't found in the
            // account keeps the value it had.
            if (Player.joinFriendUnitData.IsFollowFriendSlot(account.currStageTeamType, slot))
                progress.ingameStartUnitLevel[(int)slot] = -1;
            else if (account.FindUnitData(team[slot]) is { } hero)
                progress.ingameStartUnitLevel[(int)slot] = hero.unitLevel;
        }
        progress.CollectStageAbilityData(progress.firstStageSceneTableID, team);
    }

    public override void StartClock(UInGamePlayerData stage) => stage.StartStageClock();

    public override void Complete_PostAwake()
    {
        // The script comes first, so the monsters that stand there from the beginning are spawned
        // before the party is placed.
        PostAwake_BuildMonsters();
        PlaceParty(PlayerSpawnPosition, RemoteSpawnPoint?.Transform.Rotation ?? Quaternion.Identity);
        base.Complete_PostAwake();
    }

    /// <summary>Places the zone's script, which at once spawns the monsters that stand there from the beginning.</summary>
    protected void PostAwake_BuildMonsters()
    {
        var path = StageSceneTable?.spawn_prefeb;
        if (LoadTemplate(path) is not { } template)
        {
            // An empty cell leaves this false, so OnStartBattleScane ends a zone by itself if a
            // script was named and couldn't be loaded, but not if none was named.
            lacksScript = path != null && !UGameStatices.IsNullString(path);
            if (lacksScript)
                Log.Error($"The zone's script {path} is missing");
            return;
        }
        var script = World.Copy(template);
        script.Name = $"Root_{script.Name}";
        ASpawnKismet.instance?.OnInitialize();
    }

    /// <summary>By the path in a table's cell, which may be empty.</summary>
    internal static SceneObject? LoadTemplate(string? path) =>
        path == null || UGameStatices.IsNullString(path) ? null : UResourceDelegator.LoadResource<SceneObject>(path);

    public override void PreStart()
    {
        base.PreStart();
        LeaderRemotePawn?.Object.Send(nameof(ARemoteLeaderPawn.PreStart_LeaderRemote));
        SetUpAutoSkillTimes();
        // IsSavingData says that the last zone left a slow timer to carry over. It is cleared at
        // the end of this method; cleared before this line, the timer would not be restored.
        if (StageData is { IsSavingData: true } saved)
            gameplayHUD?.SkillSlowTimer()?.SetSlowTimer(saved.RemainSkillSlowTime, saved.IsOverloadTime);
        PlayZoneMusic(immediately: false);
        localCamera?.SetChangeTarget(LeaderRemotePawn?.Transform, true);
        StageData?.IsSavingData = false;
    }

    /// <summary>
    /// The limits are set even without a leader. The leader's break skill timer copies
    /// breakSkillAutoReserveTime, so that field has to be filled before it.
    /// </summary>
    protected void SetUpAutoSkillTimes()
    {
        MinAutoReserveTime = Seconds(EClientGameDataID.Adventure_PostRandomSkillTime_Min);
        MaxAutoReserveTime = Seconds(EClientGameDataID.Adventure_PostRandomSkillTime_Max);
        breakSkillAutoReserveTime = Seconds(EClientGameDataID.Adventure_PostBreakSkillTime);
        if (LeaderRemotePawn is not { } leader)
            return;
        // The first wait is drawn from a range of its own, apart from MinAutoReserveTime and
        // MaxAutoReserveTime.
        leader.RemainingAutoSkill = Rng.Float(
            Seconds(EClientGameDataID.Adventure_BeginRandomSKillTime_Min),
            Seconds(EClientGameDataID.Adventure_BeginRandomSkillTime_Max)
        );
        leader.RemainingAutoBreakSkill = breakSkillAutoReserveTime;
    }

    protected virtual void PlayZoneMusic(bool immediately)
    {
        if (StageSceneTable != null)
            ABGMModuleComponent.instance?.OnPlayBGM(StageSceneTable.scene_bgm_id, isLoop: true, immediately);
    }

    public override void OnStarted()
    {
        gameplayHUD?.Start_Initialize();
        var settings = UClientGameDataUtil.clientData;
        // Until the stage named by AutoSkillEnableStageID is cleared, semi-auto is forced. It is
        // written into the client settings themselves, so it replaces the player's choice, and it
        // has to happen before SetChangeAutoType reads the setting.
        if (!Player.playerSceneData.IsClearStage(Tables.GetClientDataToInt(EClientGameDataID.AutoSkillEnableStageID)))
            settings.battleGameAutoType = EBattleGameAutoType.SemiAuto;
        SetChangeAutoType(settings.battleGameAutoType, isForce: true);
        Attack_Chaingauge_Recovery = Tables.GetClientDataToInt(EClientGameDataID.TAG_Chain_Gauge_Attk_Recovery);
        Damage_Chaingauge_Recovery = Tables.GetClientDataToInt(EClientGameDataID.TAG_Chain_Gauge_Dmg_Recovery);
    }

    public override void OnStartBattleScane()
    {
        base.OnStartBattleScane();
        var leader = LeaderRemotePawn;
        leader?.MoveGoalTarget = SceneMoveDestination;
        leader?.MyVuzuAI?.NextAIState = EVuzuAIState.VuzuAI_Idle;
        // Once per stage and not per zone: in a later zone the cooldowns would be shortened and
        // the bonus applied again.
        if (StageData is { IsFirstStageScene: true })
        {
            GiveSkillsHeadStart();
            foreach (var hero in AllRemotePawns)
                hero?.SetActiveStageMasterBonus();
        }
        foreach (var boss in SceneSpawnBoss)
            boss.StopAnim(true);
        leader?.ChainGaugeUI?.OnAllFadeOutGaugeUI();
        // Stands in for the call that the missing script would have made. It either opens the
        // portal or, in the last zone, ends the fight, so it comes after the rest of the start.
        if (lacksScript)
            OnFinishedSpawnKismet();
    }

    /// <summary>
    /// Takes a fixed time off the cooldowns of the main and the sub skill of the local heroes. An
    /// entry of 5000 takes off 5 seconds, and 0 turns the advantage off. Missing heroes and invalid
    /// skills are passed over.
    /// </summary>
    void GiveSkillsHeadStart()
    {
        var seconds = Seconds(EClientGameDataID.IngameBattle_AdvantageSkillCoolTime);
        if (seconds == 0)
            return;
        foreach (var hero in GetLocalGameplayingRemotes())
        {
            Shorten(hero?.MySkillSystemForRemote?.MainSkill);
            Shorten(hero?.MySkillSystemForRemote?.SubSkill);
        }

        void Shorten(FSkillDateRemote? skill)
        {
            if (skill is not { IsValid: true })
                return;
            skill.SubtractCooltime(seconds, true);
            skill.UpdateCooltime();
        }
    }

    // --- fighting ---

    public override void OnFrame()
    {
        base.OnFrame();
        // Stays outside the IsGameplayOver checks below: BeginClearDelay sets that flag when it
        // starts the countdown, so behind such a check the countdown would stand still and
        // OnStageClear would not follow.
        CountClearDelay();
        if (StageData is { IsGameplayOver: false, isAutoReserveSkill: true } && LeaderRemotePawn?.GetEnemy() != null)
            OnUpdateAutoSkill(LeaderRemotePawn);
        // Home points away from the portal, opposite to the direction of the advance.
        if (StageData is { IsGameplayOver: false })
            Formation.Stage.Keep(AllRemotePawns, SceneSpawnMonsters, home: -GameplayDirection);
    }

    public override void StartChainSkill(ARemotePawn inActuator)
    {
        base.StartChainSkill(inActuator);
        // The alarm is silent for the length of a chain skill; EndChainSkill starts it again.
        GAMEPLAYHUD_ADVENTRUE?.StopAlarm();
    }

    public override void EndChainSkill(ARemoteLeaderPawn inLeader)
    {
        base.EndChainSkill(inLeader);
        GAMEPLAYHUD_ADVENTRUE?.PlayAlarm();
    }

    /// <summary>
    /// Once the player has given up or the time is over, pausing is refused, whatever the base
    /// would allow.
    /// </summary>
    protected override bool MayPause => !HasGivenUpOrTimedOut && base.MayPause;

    public override void OnShowPauseMenu()
    {
        base.OnShowPauseMenu();
        GAMEPLAYHUD_ADVENTRUE?.RotateAutoPlayButton(false);
    }

    public override void OnContinueGameplay()
    {
        // If this refuses, neither the base's continuing nor the button's rotation takes place.
        if (RefuseLateGuildRaid())
            return;
        base.OnContinueGameplay();
        GAMEPLAYHUD_ADVENTRUE?.RotateAutoPlayButton(true);
    }

    // --- leaving ---

    public override void OnRetryGameplay() =>
        UGameProtocol.instance.Req_StageEnterReq(
            LoadStageAnew,
            null,
            Player.playerSceneData.firstStageSceneTableID,
            Player.currentSceneMode
        );

    /// <summary>
    /// Loads whatever stage firstStageSceneTableID names at this moment, without the server request
    /// that a retry makes first.
    /// </summary>
    public override void OnNextStage() => LoadStageAnew();

    /// <summary>
    /// Begins at the stage's first zone, not at the present one. Without a row for that zone
    /// nothing is loaded.
    /// </summary>
    void LoadStageAnew()
    {
        OnLeaveStage();
        if (Tables.GetStageScene(Player.playerSceneData.firstStageSceneTableID) is { } zone)
            Player.SetLoadingToNextScene(Player.currentSceneMode, zone.scene_file);
    }

    public override void OnDestroyed()
    {
        base.OnDestroyed();
        RemoteSpawnPoint = null;
        ClearParty();
    }

    // --- for kinds of battle that leave out a step of the stage ---

    protected void BaseComplate_PostAwake() => base.Complete_PostAwake();

    /// <summary>
    /// In C#, base reaches one level up, so a derived class can't skip the overrides of this class
    /// by itself. These methods lead past them to UGameplayInfo. This one leaves out the auto skill
    /// times, the restored slow timer, the music and the camera's target.
    /// </summary>
    protected void BasePreStart() => base.PreStart();

    protected void BaseStart() => base.OnStarted();

    /// <summary>
    /// Leaves out CountClearDelay as well, so a battle that uses this has to reach OnStageClear by
    /// a way of its own.
    /// </summary>
    protected void BaseUpdate() => base.OnFrame();

    protected void BaseOnEnterState() => base.OnEnterStage();

    /// <summary>
    /// Goes past the isZoneFinished check, so the caller has to see to it that a zone doesn't end
    /// twice.
    /// </summary>
    protected void Base_OnInGameScene_Finish() => base.OnInGameScene_Finish();

    protected void BaseOnShowPauseMenu() => base.OnShowPauseMenu();

    protected void BaseOnContinueGameplay() => base.OnContinueGameplay();

    protected void BaseOnUserGiveupGamePlay() => base.OnUserGiveupGameplay();

    protected void Base_OnTimeOver() => base.OnTimeOver();
}
