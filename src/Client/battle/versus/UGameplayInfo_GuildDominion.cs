/*
 * Carries an attack on a tile through its defending teams, with one scene load per round. Enter
 * loads the tile's stage; Complete_PostAwake moves on to the next defender and builds both
 * parties, and the later start calls set waits, bonuses and the clock. After a victory with
 * defenders left, OnInGameScene_Finish fades the scene out and NextSceneGameplay closes the round
 * in the log and loads the same stage again. What must outlast a load, such as the round number
 * and the skill counts, is kept in the player's war data and battle log. Giving up, also forced by
 * the time limit, breaks that chain.
 */
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>
/// Runs one round of an attack in the territory war: the player's team against one of a tile's defending teams. Each round loads the
/// scene anew, and the player's heroes go on as they are.
/// </summary>
public partial class UGameplayInfo_GuildDominion : PartyBattle
{
    /// <summary>The script of the monsters that some tiles send to help their guild.</summary>
    public const string GuildDominion_SpawnKismetPrefabName = "(Pre)Guild_War_Gimmick";
    public const string GimmickPath = $"templates/{GuildDominion_SpawnKismetPrefabName}";

    const int StageGroup = 1510000;

    public bool isGiveUp { get; private set; }

    /// <summary>The attack as a whole has been found to last too long.</summary>
    public bool isCheckedLimitTimeOver { get; private set; }

    public UGameplayHUD_GuildDominion? GAMEPLAYHUD_GUILDDOMINION => gameplayHUD as UGameplayHUD_GuildDominion;
    public UGameplayGuildDominionPrefabs? MODERESOURCE_GUILDDOMINION => modeGameResources as UGameplayGuildDominionPrefabs;

    static UPlayerGuildDominionData War => Player.playerGuildDominionData;
    /// <summary>
    /// 0 when there is no tile or no row for it. The first load and those of later rounds both take
    /// the stage from here.
    /// </summary>
    static int TileStage => Tables.GetDominionTileTable(War.mapData?.TileId ?? 0)?.map_id ?? 0;

    /// <summary>From 1.</summary>
    static int Round => War.curEnemyUserDataIndex;

    public override UNetworkUserData? Opponent => War.GetEnemyUserData();
    protected override UNetworkTeamData? OpponentTeam => Opponent?.CurrGuildDominionTeamData;
    protected override UNetworkTeamData PlayerTeam => Player.netPlayerData.CurrGuildDominionTeamData;

    /// <summary>
    /// With three defenders, a victory in round 1 or 2 leads on and one in round 3 ends the attack;
    /// a defeat ends it in any round.
    /// </summary>
    protected override bool HasAnotherRound => HasPlayerWon && Round < War.enemyUserDataDic.Count;
    protected override SceneObject? VictoryRig => MODERESOURCE_GUILDDOMINION?.resultCamAnim;
    protected override string? VictoryPose => MODERESOURCE_GUILDDOMINION?.victoryAnimName;

    public override int? LongestMinutes => Tables.GetGuildTableValue(GUILD_VALUE.DOMINION_INGAME_TOTAL_LIMIT_TIME);

    protected override float? ClockSeconds => MODERESOURCE_GUILDDOMINION?.fallBackTime;

    public override string Title => OpponentTitle;

    /// <summary>For the progress bar: "guild / nickname" of the present opponent; empty for none and for a bot.</summary>
    public string OpponentTitle =>
        Opponent is { pvpData.isBot: false } user ? $"{War.enemyGuildInfo?.GuildName} / {user.userNick}" : "";

    /// <summary>
    /// Setting it doesn't save the client data; OnStarted does that with a call of its own.
    /// </summary>
    public override EBattleGameAutoType SavedAutoType
    {
        get => UClientGameDataUtil.clientData.battleGameAutoTypeGuildDominion;
        protected set => UClientGameDataUtil.clientData.battleGameAutoTypeGuildDominion = value;
    }

    /// <summary>From a menu, when the tile, the token and the defenders of the server's answer stand in the war's data.</summary>
    public static void Enter() => Load(ESceneModeType.Scene_InGameGuildDominion, StageGroup, TileStage);

    // --- starting, in the order of the calls ---

    public override void Complete_PostAwake()
    {
        // The meeting point is also the way into the next round.
        SceneMoveDestination?.Object.SetActive(false);
        // Without a stage row the round isn't counted and no party is built.
        if (StageSceneTable == null)
            return;
        // Must come before BuildParties, since Opponent and Round follow this index. The first
        // scene has to raise it from 0 to 1, so it must stand at 0 when Enter is called.
        War.curEnemyUserDataIndex++;
        BuildParties();
        SpawnGimmick();
        base.Complete_PostAwake();
    }

    public ARemotePawn? PostAwake_GuildDominion_CreateRemotePawn(
        Vector3 inPosition,
        Quaternion inRotation,
        UNetworkUnitData? inUnit,
        ESpawnActorType inSpawnType,
        ETeamSlotType inTeamSlot,
        string inNameSuffix
    ) => CreateHero(inPosition, inRotation, inUnit, inSpawnType, inTeamSlot, inNameSuffix);

    public void SpawnGimmick()
    {
        // A missing template only leaves the round without this script; the start goes on.
        if (UResourceDelegator.LoadResource<SceneObject>(GimmickPath) is not { } template)
            return;
        var script = World.Copy(template);
        script.Name = $"Root_{script.Name}";
        ASpawnKismet.instance?.OnInitialize();
    }

    public override void PreStart()
    {
        base.PreStart();
        // One draw serves both leaders, so neither side gets its first skill earlier by luck.
        var firstWait = Rng.Float(
            Seconds(EClientGameDataID.PVP_BeginRandomSKillTime_Min),
            Seconds(EClientGameDataID.PVP_BeginRandomSKillTime_Max)
        );
        PlayerLeaderRemote?.RemainingAutoSkill = firstWait;
        MatchLeaderRemote?.RemainingAutoSkill = firstWait;
        MinAutoReserveTime = Seconds(EClientGameDataID.PVP_PostRandomSkillTime_Min);
        MaxAutoReserveTime = Seconds(EClientGameDataID.PVP_PostRandomSkillTime_Max);
        // The heroes of a bot get a diffuse power of their own; empty places in the party are
        // skipped.
        if (Opponent is { pvpData.isBot: true })
            foreach (var hero in matchRemotes)
                hero?.MyActorMatColor?.DefaultDiffusePower = gameplayRes.guildDominionMonsterDiffusePower;
    }

    public override void OnStarted()
    {
        // Nobody steers in this battle.
        if (SavedAutoType == EBattleGameAutoType.Manual)
        {
            // Changed before the base call, so that the battle starts with the new type, and
            // saved, so that Manual isn't met again next time.
            SavedAutoType = EBattleGameAutoType.SemiAuto;
            UClientGameDataUtil.SaveClientData();
        }
        base.OnStarted();
    }

    public override void OnStartBattleScane()
    {
        base.OnStartBattleScane();
        StageData?.IsGameplayOver = false;
        // The heroes go on as they are, so in a later round they would get the head start a second
        // time.
        if (Round == 1)
            GiveSkillsHeadStart();
        foreach (var hero in playerRemotes.Concat(matchRemotes))
            hero?.SetActiveGuildDominionBonus(hero.InGameSpawnType);
        SendLeadersToMeet();
        // The bonus on the cooling times belongs to the first round as well; later rounds end it
        // explicitly.
        if (Round == 1)
            StartSubtractBonusCoolTime();
        else
            EndSubtractBonusCoolTime();
        if (StageData is { } stage)
            StartClock(stage);
    }

    // --- fighting ---

    static bool ChoosesByItself(ARemoteLeaderPawn leader) => !leader.IsLocalPlayer || StageData is { isAutoReserveSkill: true };

    /// <summary>
    /// The opponent's leader chooses in any auto type, the player's only while the stage data has
    /// isAutoReserveSkill set. Without stage data the player's leader doesn't choose.
    /// </summary>
    protected override void ChooseSkill(ARemoteLeaderPawn leader)
    {
        if (ChoosesByItself(leader))
            OnUpdateAutoSkill(leader);
    }

    /// <summary>
    /// The chain skill is reserved for the hero found in TeamSlot_TagForLeader; if nobody is found
    /// there, nothing happens.
    /// </summary>
    public override void FullChainGauge(ARemoteLeaderPawn inLeader)
    {
        if (ChoosesByItself(inLeader))
            GetRemotePawn(inLeader, ETeamSlotType.TeamSlot_TagForLeader)?.ReserveSkill(ESkillEnumType.ChainSkill, false);
    }

    /// <summary>
    /// Going back to SemiAuto is free, while going to Auto needs a certain stage to be cleared.
    /// Until then a press in SemiAuto only opens the popup.
    /// </summary>
    public override void OnPressAutoButton()
    {
        var stage = Tables.GetClientDataToInt(EClientGameDataID.AutoSkillEnableStageID);
        if (SavedAutoType == EBattleGameAutoType.Auto)
            SetChangeAutoType(EBattleGameAutoType.SemiAuto);
        else if (Player.playerSceneData.IsClearStage(stage))
            SetChangeAutoType(EBattleGameAutoType.Auto);
        else
            GAMEPLAYHUD_GUILDDOMINION?.uiObjects_GuildDominion?.AutoSkillLockPopup();
    }

    public override void SetChangeAutoType(EBattleGameAutoType inType, bool isForce = false, bool isNotSave = false)
    {
        // The base call comes first, because FullChainGauge asks whether the leader now chooses by
        // itself. A gauge that was already full at the switch is dealt with here, without waiting
        // for it to fill again.
        base.SetChangeAutoType(inType, isForce, isNotSave);
        if (PlayerLeaderRemote is { CanChainSkill: false } leader && leader.CurrChainGauge == leader.ChainGaugeMax)
            FullChainGauge(leader);
    }

    /// <summary>
    /// Strikes at the weaker leader to bring the round to a decision, without overriding passives.
    /// </summary>
    public override void OnTimeOver() => StrikeDown(WeakerLeader, ignoresPassives: false);

    public override void OnUserGiveupGameplay()
    {
        // Set before the base call, so that whatever it sets off already finds the attack given
        // up. OnInGameScene_Finish and the log ask for it.
        isGiveUp = true;
        base.OnUserGiveupGameplay();
    }

    /// <summary>A pause doesn't stop the limit of the whole attack.</summary>
    public override void OnContinueGameplay()
    {
        // The limit is acted on once: after a surrender or an earlier finding the game simply
        // continues.
        if (isGiveUp || isCheckedLimitTimeOver || !IsTooLate)
        {
            base.OnContinueGameplay();
            return;
        }
        // Keeps the cause, as isGiveUp alone looks the same as a surrender by the player.
        isCheckedLimitTimeOver = true;
        OnUserGiveupGameplay();
    }

    // --- the next round ---

    bool isRoundLeft;

    public override void OnInGameScene_Finish()
    {
        // Lets the fade begin once, and not at all after a surrender.
        if (isGiveUp || isRoundLeft)
            return;
        isRoundLeft = true;
        base.OnInGameScene_Finish();
        gameplayHUD?.SceneFadeOut();
    }

    public override void NextSceneGameplay()
    {
        // Without stage data or a scene row nothing is changed and no scene is loaded.
        if (StageData is not { } stage || Tables.GetStageScene(TileStage) is not { } zone)
            return;
        // Each round gets the full time again, not what the last one left over.
        stage.saveInGameplayRemainTime = stage.inGameplayRemainTimeInitValue;
        stage.IsGameplayOver = false;
        // Has to come before the scene change, as it reads the skills of this scene's defenders.
        CloseRoundInLog();
        // The lists of summoned monsters start empty in the next round, whereas the skill counts
        // are kept for all rounds.
        Player.gameplayBattleLog.guildDominionOurGimmickMonsterSummonInfo.Clear();
        Player.gameplayBattleLog.guildDominionEnemyGimmickMonsterSummonInfo.Clear();
        stage.OnChangeNextScene(zone.id, zone.scene_file);
    }

    /// <summary>
    /// Stores the defenders' skill IDs with the round's counts. NextSceneGameplay calls it between
    /// rounds, the handler of the server's answer after the last.
    /// </summary>
    void CloseRoundInLog() => Player.gameplayBattleLog.SetGuildDominionUseSkillCountNextRound(TeamReport.SkillIDs(matchRemotes));

    // --- leaving ---

    public void OnGotoGuildDominionField() =>
        LeaveToMenu(ESceneModeType.Scene_GuildDominionField, UGameStatices.CONST_GuildDominionField);

    /// <summary>
    /// The connection and the war data are kept for the field, unlike in OnGotoGuildLobby.
    /// </summary>
    public override void OnGotoBackButtonMenu() => OnGotoGuildDominionField();

    /// <summary>Leaves the war, too.</summary>
    public void OnGotoGuildLobby()
    {
        // The connection and its callbacks go before the war data, so that a late message has no
        // handler left to work on cleared data.
        AGuildDominionModule.instance?.Disconnect();
        AGuildDominionModule.instance?.ClearCallBack();
        War.Clear();
        // Back from the guild leads to the lobby, not to the war's.
        var menus = UIBaseCtrl.GetLobbyMenuData();
        menus.DeleteSceneTopStack(true);
        menus.DeleteTopMenuStack(true);
        LeaveToMenu(ESceneModeType.Scene_Guild, UGameStatices.CONST_Guild);
    }
}
