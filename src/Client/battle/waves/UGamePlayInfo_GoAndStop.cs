/*
 * Drives a wave from the placing of the team to its end. OnInGameScene_Finish reports a clear, and
 * the server's answer opens the choice between playing on, through StartNextScene and
 * NextSceneGameplay, and stopping. OnStageFail moves the team index on, then either starts
 * StartNextTeamDelay, which swaps the party within the same scene, or opens the fail panel. What
 * must last longer than a scene is kept in Player and UInGamePlayerData. IsCalledClear and
 * IsGameplayOver keep a wave from being reported as cleared twice or after its end.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Client.GoAndStop;
using Kestrin.Client.GoAndStop.InGame;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;
using NextTeamInfo = Kestrin.Client.GoAndStop.InGame.NextTeamInfo;

namespace Kestrin.Client.Battle;

/// <summary>
/// Runs one wave of the festival. When a team falls, the next one takes over the same monsters; at the portal the player chooses
/// between the next wave and the rewards.
/// </summary>
public class UGamePlayInfo_GoAndStop : UGameplayInfo_Adventrue
{
    const float PortalDelay = 1;

    /// <summary>No monster's value grows beyond it.</summary>
    const int HighestValue = 2_000_000_000;

    UTable_StageScene? nextStageScene;

    /// <summary>The wave's clear is reported.</summary>
    public bool IsCalledClear { get; set; }
    public StageWaveEndRes? ClearServerData { get; private set; }

    /// <summary>The skills that the team which fell last has used, as game events tell them.</summary>
    public string LogMyUseSkillInfo { get; private set; } = "";

    static UInGamePlayerData? Run => UInGamePlayerData.instance;

    // --- starting ---

    public override void Complete_PostAwake()
    {
        PostAwake_BuildMonsters();
        PlaceTeam();
        // The panel is loaded once and lasts for the run, so later waves only hide it, which also
        // refreshes its level. The first load fills in the waiting team through
        // GoAndStopNextTeamInit.
        if (Run?.nextTeamMainCtrl is { } panel)
            panel.SetShow(false);
        else
            StartTask(WavePanel.Load<NextTeamInfo.MainCtrl>(UGameStatices.CONST_GoAndStopNextTeamInfo, GoAndStopNextTeamInit));
        Run?.saveFlowInGameRoundPlayTime = Clock.UtcNow;
        Run?.goandstopBonusMonsterHistory.Clear();
        // This must follow PlaceTeam, because the report reads the party set that is filled there.
        WaveReports.WaveStart(Player.currentGoCount == 0 ? WaveReports.Start.FirstWave : WaveReports.Start.AfterGo);
    }

    /// <summary>
    /// Serves both the start of a wave and a change of teams. As the battle log is cleared here,
    /// the totals in the reports count for one team in one wave, and anything needed from the old
    /// team's log must be read before.
    /// </summary>
    void PlaceTeam()
    {
        Run?.enterInGameplayPartySet.SetUnits(WaveRun.Team ?? new());
        PlaceParty(PlayerSpawnPosition, RemoteSpawnPoint?.Transform.Rotation ?? Quaternion.Identity);
        BaseComplate_PostAwake();
        Player.gameplayBattleLog.Clear();
    }

    static void GoAndStopNextTeamInit(NextTeamInfo.MainCtrl panel)
    {
        Run?.nextTeamMainCtrl = panel;
        panel.UpdateNextTeamUnit();
    }

    /// <summary>One piece plays through the whole run.</summary>
    protected override void PlayZoneMusic(bool immediately)
    {
        // The flag lies in Player, so the scenes of later waves find it set and leave the music
        // alone. It is set only once a music player exists, so an early call without one does not
        // use up the start.
        if (StageSceneTable == null || Player.isPlayingGoAndStopBGM || ABGMModuleComponent.instance is not { } music)
            return;
        Player.isPlayingGoAndStopBGM = true;
        music.OnPlayBGM(music.captinJackBattleID, isLoop: true);
    }

    // --- the monsters' strength ---

    public override bool AddMonsterList(AMonsterPawn? inMonster)
    {
        // The check comes before the base method adds the monster to the list. Strengthening
        // builds on the current values, so a second pass at 150 percent would turn 100 into 150
        // and then 225.
        if (inMonster.Lives() && !SceneSpawnMonsters.Contains(inMonster))
            UpdateMonsterBattlePower(inMonster);
        return base.AddMonsterList(inMonster);
    }

    static void UpdateMonsterBattlePower(AMonsterPawn monster)
    {
        IEnumerable<int> waves = Player.goAndStopWaveHistory;
        // If levels add up, each one in the history is applied in turn to the result of the one
        // before. Otherwise the monster is reset and only the latest level counts.
        if (Tables.GetDefineTableValue(DEFINE_VALUE.WAVE_LEVELS_ADD_UP) == 0)
        {
            monster.MonsterBattlePowerReset();
            waves = waves.TakeLast(1);
        }
        if (monster.MyActorStat is { } stat)
            foreach (var level in WaveRun.Levels(waves))
                Strengthen(stat, level);
    }

    public static void Strengthen(AStatBase stat, UTable_GoAndStopBattleLevel level)
    {
        // The current health is worked out before the maxima change and written after them, so it
        // rests on the old value whatever the new maxima do to it. At least 1 remains, or a
        // weakening level could leave a monster without health.
        var health = Math.Max(1, Raised(stat.HealthPoint, level.health));
        stat.BaseHealthPointMax = Math.Max(1, Raised(stat.BaseHealthPointMax, level.health));
        stat.HealthPointMax = Math.Max(1, Raised(stat.HealthPointMax, level.health));
        stat.HealthPointForced(health);
        stat.BaseStrength = Raised(stat.BaseStrength, level.attack);
        stat.Strength = Raised(stat.Strength, level.attack);
        stat.BaseDefence = Raised(stat.BaseDefence, level.armor);
        stat.Defence = Raised(stat.Defence, level.armor);

        // A percent level gives the new share, not the increase: 150 turns 200 into 300, and 100
        // changes nothing. Other levels add their value, so 150 turns 200 into 350. The clamp
        // comes before the cast, so that a large product cannot overflow an int.
        int Raised(double value, float by) =>
            (int)Math.Clamp(level.value_type == WaveRun.PercentLevel ? value * by / 100 : value + (int)by, 0, HighestValue);
    }

    /// <summary>Counts those that bring a bonus.</summary>
    public override void UpdateMonsterDelete(AMonsterPawn inMonster)
    {
        if (Run is not { } run)
            return;
        var isGold = inMonster.BonusOfDrop == AMonsterPawn.BonusKind.Gold;
        var isRuby = inMonster.BonusOfDrop == AMonsterPawn.BonusKind.Ruby;
        if (isGold)
            run.GoandstopGoldMonsterKillCount++;
        if (isRuby)
            run.GoandstopRubyMonsterKillCount++;
        // Once set, these stay set for later monsters, while the counters above tell how many
        // there were.
        run.isGetGoldMonster |= isGold;
        run.isGetRubyMonster |= isRuby;
        if (isGold || isRuby)
            Remember();
        if (Tables.GetDefineTableValue(DEFINE_VALUE.FESTIVALGOANDSTOP_SPEICAL_CLAER_MONSTER) == inMonster.monsterTableID)
            Remember();

        // Builds a list such as 12,12,40 in the order of the kills. It goes into the report of the
        // wave's end and is emptied when the next wave starts.
        void Remember() =>
            run
                .goandstopBonusMonsterHistory.Append(run.goandstopBonusMonsterHistory.Length > 0 ? "," : "")
                .Append(inMonster.monsterTableID);
    }

    // --- a cleared wave ---

    public override void OnFinishedSpawnKismet() => CallLater(nameof(ActivePortal), PortalDelay);

    void ActivePortal() => SceneMoveDestination?.Object.SetActive(true);

    public override void OnInGameScene_Finish()
    {
        // The pattern also refuses when there is no run data at all.
        if (IsCalledClear || Run is not { IsGameplayOver: false })
            return;
        // Set before the request goes out, so that a second call during the wait sends nothing.
        // Only OfferPortalAgain takes it back.
        IsCalledClear = true;
        // A poison must not end a wave that is won.
        LeaderRemotePawn?.IsGod = true;
        SceneMoveDestination?.Object.SetActive(false);
        UGameProtocol.instance.RequestGoAndStopCheck(
            OnResponseClearCheckSuccess,
            OnResponseClearCheckFail,
            isClear: true,
            Player.goAndStopStageToken ?? ""
        );
    }

    /// <summary>Not while the clear is on its way: a run that is given up then would be lost and won at once.</summary>
    protected override bool MayPause =>
        !IsCalledClear
        && Run
            is not (
                { waveStartMainCtrl.IsShown: true }
                or { goAndStopFailMainCtrl.IsShown: true }
                or { goAndStopConfirmAndResultMainCtrl.IsShown: true }
            )
        && base.MayPause;

    void OnResponseClearCheckSuccess(object answer)
    {
        ClearServerData = (StageWaveEndRes)answer;
        // The question counts down, and would end the run unseen.
        CloseChatAndPreviews();
        Run?.goAndStopConfirmAndResultMainCtrl?.Make(ClearServerData);
    }

    void OnResponseClearCheckFail(object code)
    {
        // A token that does not match cannot be helped by another try, so the dialog leads to the
        // lobby. Any other code brings the portal back.
        if (code is ResultCode.eSTAGE_TOKEN_NOT_MATCHING and ResultCode refusal)
            UISystemDialog.ShowPopupDialog_ErrorCode(
                AWebClientModule.GetServerErrorCodeToStringID(refusal),
                OnResponeFailGoToLobby
            );
        else
            StartTask(OfferPortalAgain());
    }

    IEnumerator OfferPortalAgain()
    {
        // At least one frame passes before the first check, which gives a popup about the failure
        // time to open. The portal then waits until none is left.
        do yield return null;
        while (UIBaseCtrl.GetActivePopup() != null);
        // Undoes what OnInGameScene_Finish did. Without this the next report would be refused and
        // the leader would stay invulnerable.
        IsCalledClear = false;
        LeaderRemotePawn?.IsGod = false;
        OnFinishedSpawnKismet();
    }

    void OnResponeFailGoToLobby() => LeaveTo(UPlayerSceneData.EReturnLobbyType.GoAndStopLobby);

    public void LeaveTo(UPlayerSceneData.EReturnLobbyType screen)
    {
        // Both values are set before the call that leaves the scene, so that they are in place
        // when the lobby opens.
        Player.isReturnLobbyOrWorldMapEnter = true;
        Player.playerSceneData.stageReturnType = screen;
        OnGotoLobbyMenu();
    }

    /// <summary>The player has chosen to play on, and the run has counted the next wave.</summary>
    public void StartNextScene()
    {
        if (HasGivenUpOrTimedOut)
            return;
        Base_OnInGameScene_Finish();
        if (StageSceneTable != null && Run?.clearSceneIDs is { } cleared && !cleared.Contains(StageSceneTable.id))
            cleared.Add(StageSceneTable.id);
        // Kept in a field because NextSceneGameplay moves there later. If no scene was drawn,
        // there is no fade and that method does nothing.
        nextStageScene = WaveRun.DrawScene();
        if (nextStageScene != null && !UGameStatices.IsNullString(nextStageScene.scene_file))
            gameplayHUD?.SceneFadeOut();
    }

    public override void NextSceneGameplay()
    {
        if (nextStageScene == null)
            return;
        Run?.OnChangeNextScene(nextStageScene.id, nextStageScene.scene_file);
        Run?.ReSetTime();
    }

    // --- a fallen team ---

    public override void OnStageFail()
    {
        // The index moves first, so WaveRun.Team now means the successor, and null means that no
        // team is left. TeamChange relies on this order too.
        Player.goAndStopcurrentTeamIndex++;
        if (WaveRun.Team != null)
        {
            WaveReports.TeamChange();
            RestartTask(nameof(StartNextTeamDelay));
        }
        else
        {
            // The fail panel sends this text when the server has answered, so it is taken now,
            // while the party is still there.
            LogMyUseSkillInfo = WaveReports.UsedSkillsOfAllSlots(AllRemotePawns);
            Run?.goAndStopFailMainCtrl?.SetShow(true);
        }
        // The party shares its health, so the partners fall with the leader.
        foreach (var hero in GetLocalGameplayingRemotes())
            hero?.OnDieForRemote();
    }

    IEnumerator StartNextTeamDelay()
    {
        yield return Wait.Seconds(2);
        var panel = Run?.nextTeamMainCtrl;
        panel?.SetShow(true);
        panel?.ShowNextTeamLoading(true);
        // The fallen team leaves the field before the new one is loaded, while the loading sign is
        // shown.
        StartCurrentUnitDead();
        foreach (var unitNo in WaveRun.Team?.AllUnitNos ?? [])
            if (Player.netPlayerData.FindUnitData(unitNo) is { } unit)
                yield return UResourceDelegator.Instance.PreLoad_ResourcesForInGameRemote(
                    unit.unitTableID,
                    UGameStatices.GetUnitVisualTableID(unit, true)
                );
        yield return Wait.Seconds(1);

        // The index already points to the team that is about to enter, so the panel now shows the
        // one after it.
        panel?.UpdateNextTeamUnit();
        gameplayHUD?.ResetSkill();
        UpdateNextTeam();
        NextTeamSetting();
        panel?.ShowNextTeamLoading(false);
        OnStartBattleScane();
        UGameStatices.Play2DSound(USoundDefine.ESoundID.CarollBattle_10);

        yield return Wait.Seconds(1);
        // The field may be empty when the new team arrives. No monster's death could then set off
        // the next event, so the spawner is asked directly.
        if (SceneSpawnMonsters.Length == 0 && SceneSpawnBoss.Length == 0)
            ASpawnKismet.instance?.HasNextTriggerEvent();
    }

    void StartCurrentUnitDead()
    {
        // Needs the heroes and the battle log, so it must run before the party is destroyed and
        // before PlaceTeam clears the log.
        LogMyUseSkillInfo = WaveReports.UsedSkillsOfAllSlots(AllRemotePawns);
        // When a team has fallen its heroes are already dead and are skipped. After giving up they
        // still live and must die here first.
        foreach (var hero in GetLocalGameplayingRemotes())
            if (hero is { IsDeath: false })
                hero.OnDieForRemote();
        foreach (var hero in AllRemotePawns)
            World.Destroy(hero?.Object);
        ClearParty();
        (gameplayHUD?.PlayerHealthBar as UIRemoteHealthGaugeBar)?.ShowEmpty();
    }

    void UpdateNextTeam()
    {
        SceneMoveDestination?.Object.SetActive(false);
        // The slots' buffs and values outlast their heroes, and the new team must inherit none.
        Run?.DeleteLocalRemoteSystem();
        // Like the clean-up above, this has to come before PlaceTeam, so that the new heroes do
        // not start with the fallen team's health.
        Run?.saveHealthRate = 1;
        PlaceTeam();
        foreach (var hero in GetLocalGameplayingRemotes().OfType<ARemotePawn>())
            ShowRevival(hero);
        WaveReports.WaveStart(WaveReports.Start.NextTeam);
    }

    void NextTeamSetting()
    {
        // The leader comes last: its values are summed from the others'.
        foreach (var hero in GetLocalGameplayingRemotes().OfType<ARemotePawn>().Reverse())
            Refresh(hero);
        // OnInGameScene_Finish refuses to report a clear while this is true, so the new team could
        // not finish the wave without it.
        Run?.IsGameplayOver = false;
        if (LeaderRemotePawn is { } leader)
        {
            leader.Object.Send(nameof(ARemoteLeaderPawn.PreStart_LeaderRemote));
            Protect(leader);
        }
        Run?.ReSetTime();
        // The play time in the reports is measured from here, so it covers this team alone and not
        // the whole wave.
        Run?.saveFlowInGameRoundPlayTime = Clock.UtcNow;
        GAMEPLAYHUD_ADVENTRUE?.StopAlarm();
        gameplayHUD?.isEnableGameplayTime = true;
    }

    public override void OnTimeOver()
    {
        // Time that runs out while the player is choosing costs nothing. If the panel is hidden or
        // not loaded, the leader dies and the team falls with it.
        if (Run?.goAndStopConfirmAndResultMainCtrl is not { IsShown: true })
            KillLeader();
    }

    public override void OnUserGiveupGameplay()
    {
        if (Player.goAndStopGameGiveUp)
            return;
        // The chain skill goes first, as it still needs its heroes.
        StopChainSkill();
        OnContinueGameplay();
        // From here on a clear can no longer be reported, even if the portal is reached.
        Run?.IsGameplayOver = true;
        StartCurrentUnitDead();
        // Must be set before the fail panel asks the server, as the panel reads it to report the
        // run as given up and not as lost. It also stops a second call at the top.
        Player.goAndStopGameGiveUp = true;
        Run?.goAndStopFailMainCtrl?.SetShow(true);
    }

    /// <summary>For developers: the team falls at once.</summary>
    public void FailTest()
    {
        // A reported clear makes the leader invulnerable, so the protections come off before the
        // blow.
        LeaderRemotePawn?.IsGod = false;
        LeaderRemotePawn?.IsGhostMode = false;
        KillLeader();
    }

    /// <summary>Not before the player can see what is kept and what is lost.</summary>
    public override bool IsEnableBackButton() =>
        Run?.goAndStopFailMainCtrl is { IsShown: true } defeat && !defeat.animationRoot.IsPlaying()
        || Run?.goAndStopConfirmAndResultMainCtrl is { IsShown: true, isSelectedStop: true } result
            && !result.animationRoot.IsPlaying();

    public override void OnGotoBackButtonMenu() => LeaveTo(UPlayerSceneData.EReturnLobbyType.GoAndStopLobby);
}
