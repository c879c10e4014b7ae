/*
 * Plays ranked, friendly and territory battles from the first click to the scene that follows, and
 * compares the screen with the player's data and the server's answers. Every test starts with
 * Begin, which returns only once the fight's clock runs. From there a test can decide the fight,
 * by felling a leader outright or by giving up, and wait for the result. The static properties
 * read shared state: Battle is usable only while a battle is loaded, and WaitForExit takes its
 * disappearance as the sign that the way out has begun.
 */
using System.Numerics;
using Kestrin.Client;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Desktop.Tests;

/// <summary>Versus and territory battles through the server's requests.</summary>
public sealed class PartyBattleTests : ScreenTest
{
    /// <summary>
    /// Ends with a line break, so that callers can append their next command directly.
    /// </summary>
    const string GiveUp = "click buttonPauseMenuPVP\nclick Button (Quit)\n";

    static PartyBattle Battle => (PartyBattle)UGameplayInfo.instance!;
    static UPlayerGuildDominionData War => Player.playerGuildDominionData;

    /// <summary>
    /// The callback runs when the loading screen has appeared but before the fight is awaited.
    /// Player data changed there is therefore in place before the first blow, and after whatever
    /// the click itself has set.
    /// </summary>
    void Begin(string kind, Action? beforeLoading = null)
    {
        Open("PartyBattles", call => call.Info.Gold = 50_000, progress: 30091);
        Play($"click {kind}\nwait GameLoading");
        beforeLoading?.Invoke();
        WaitForFight();
    }

    /// <summary>
    /// Asking for no loser matters when one fight follows another: the battle just won still has
    /// its loserLeader, so it can't be mistaken for the next one. While no battle is loaded the
    /// pattern doesn't match either, and the wait goes on.
    /// </summary>
    static void WaitForFight() =>
        Until(() => UGameplayInfo.instance is PartyBattle { gameplayHUD.isEnableGameplayTime: true, loserLeader: null });

    /// <summary>
    /// The damage is the largest int, so a single blow is enough whatever health the leader has
    /// left.
    /// </summary>
    static void Win() => Battle.MatchLeaderRemote!.SubtractHealthPoint(int.MaxValue);

    /// <summary>
    /// Turns a request with callbacks into a plain call by stepping the game until the answer is
    /// there. No handler is given for a refusal, so a refused request leaves the answer null and
    /// shows up as a wait that isn't met.
    /// </summary>
    static T Ask<T>(Action<UGameProtocol.OnParamDelegate?, UGameProtocol.OnParamDelegate?> request)
    {
        object? answer = null;
        request(given => answer = given, null);
        Until(() => answer != null);
        return (T)answer!;
    }

    /// <summary>
    /// Checks which scene is about to be loaded, not that it has arrived. The caller must already
    /// have done whatever leads out of the battle.
    /// </summary>
    static void WaitForExit(ESceneModeType mode, string scene)
    {
        Until(() => UGameplayInfo.instance == null);
        Steps(2);
        Assert.Equal(mode, Player.loadingToNextSceneMode);
        Assert.Equal(scene, Player.loadingToNextSceneName);
    }

    [Fact]
    public void ARankedVictoryShowsWhatTheServerHasCounted()
    {
        Begin("Ranked");
        // Taken before the win, because the result screen has to show the difference as well as
        // the new score.
        var before = Player.netPlayerData.pvpData.pvpScore;
        Play("sleep 1\nclick buttonAuto\nexpect In versus the heroes decide\ncheck texts");
        Win();
        Until(() => Battle.victoryLeader?.MyVuzuAI?.currentAIState == EVuzuAIState.VuzuAI_MatchOverIdle);
        Steps(30);
        // The camera has come round by the time they stand side by side.
        var places = Battle
            .GetRemotes(Battle.victoryLeader!)
            .Take(3)
            .Select(hero => Battle.localCamera!.WorldCamera!.WorldToScreen(hero!.ActorPosition).X)
            .Order()
            .ToList();
        // The sorted places are paired with their right-hand neighbours: 100, 150 and 200 give
        // (100, 150) and (150, 200), both 50 apart, which passes. Heroes hiding one another on the
        // screen would fail.
        Assert.All(places.Zip(places.Skip(1)), pair => Assert.True(pair.Second - pair.First > 40, string.Join(", ", places)));
        Play("wait button_Go_PVPLobby\nsleep 1\nexpect Victory\ncheck texts");
        Play($"expect {Player.netOtherPVPUserData.userNick}");
        // Asked of the server instead of being read from the player's data, so the screen is held
        // against the real count. A rise from 1000 to 1012 must read as 1,012 points and (+12).
        var score = Ask<PvpUserRes>((done, refused) => UGameProtocol.instance.Req_PvpUserReq(done, refused)).Pvp.Score;
        Assert.True(score > before);
        Play($"expect {score:N0} points\nexpect (+{score - before})\nexpect not Play again\nkey escape");
        WaitForExit(ESceneModeType.Scene_PVPInterMission, "PVPInterMission");
        Assert.Null(UInGamePlayerData.instance);
    }

    [Fact]
    public void GivingUpLosesAndEndsRepeatedMatches()
    {
        Begin("Ranked", () => Player.playerSceneData.isAutoPlay = true);
        Play("sleep 1\n" + GiveUp + "wait button_Go_PVPLobby\nsleep 1\nexpect Defeat\ncheck texts");
        Assert.Equal((1, false), (Player.netPlayerData.pvpData.loseCount, Player.playerSceneData.isAutoPlay));
        // The winners stand on their marks, closer together than in the fight.
        Transform?[] marks = [Battle.leaderVictoryTarget, Battle.secondary1VictoryTarget, Battle.secondary2VictoryTarget];
        // Winners and marks are paired by position, the leader first. Zip stops at the shorter
        // list, so a winner beyond the third mark isn't looked at.
        foreach (var (winner, mark) in Battle.GetRemotes(Battle.victoryLeader!).Zip(marks))
            Assert.InRange(Vector3.Distance(winner!.ActorPosition, mark!.Position), 0, 0.2f);
    }

    [Fact]
    public void TheCountdownOfRepeatedMatchesCanBeStoppedInKorean()
    {
        ChooseLanguage("Korean");
        Begin("Ranked", () => Player.playerSceneData.isAutoPlay = true);
        Play("sleep 1\ncheck texts");
        Win();
        // Four seconds after the countdown was stopped the result's button must still be there,
        // which it wouldn't be if another match had begun.
        Play("wait playCancelBtn\nsleep 1\ncheck texts\nclick 멈추기\nsleep 4\nwait button_Go_PVPLobby 1");
        Assert.False(Player.playerSceneData.isAutoPlay);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ADefeatEndsRepeatedMatchesWhenThePlayerHasAskedForThat(bool isAsked)
    {
        Begin(
            "Ranked",
            () =>
            {
                Player.playerSceneData.isAutoPlay = true;
                Player.playerSceneData.isPvPDefeatCheck = isAsked;
            }
        );
        Battle.PlayerLeaderRemote!.SubtractHealthPoint(int.MaxValue);
        // Only a player who asked for the stop gets a dialog to confirm. Otherwise nothing is
        // pressed: the battle leads out by itself and repeating stays on.
        if (isAsked)
            Play("wait confirmButton\nexpect Auto play stopped\nsleep 4\nclick confirmButton\nsleep 1\nclick button_Go_PVPLobby");
        WaitForExit(ESceneModeType.Scene_PVPInterMission, "PVPInterMission");
        Assert.Equal(!isAsked, Player.playerSceneData.isAutoPlay);
    }

    [Fact]
    public void AFriendlyMatchCountsForNothingAndLeadsBack()
    {
        Begin("Friendly", () => Player.currentFriendMatchSceneMode = ESceneModeType.Scene_Buddy);
        Win();
        Play("wait button_Fast_Matching\nsleep 1\nclick button_Fast_Matching\nwait Enter_PVP_Preview");
        WaitForFight();
        Win();
        Play("wait button_Fast_Matching\nsleep 1\nexpect not Your season\nexpect Friends\nclick button_Go_PVPLobby");
        WaitForExit(ESceneModeType.Scene_Buddy, "Buddy");
        // Two matches have been won by now, and neither may appear in the versus record.
        Assert.Equal(0, Player.netPlayerData.pvpData.winCount);
    }

    /// <summary>The map would open it again, at this battle's place.</summary>
    [Theory]
    [InlineData("Ranked")]
    [InlineData("Territory")]
    public void AStageThatWasLeftAtItsTeamIsForgotten(string kind)
    {
        Begin(kind, () => Player.playerSceneData.stageReturnType = UPlayerSceneData.EReturnLobbyType.Retry);
        Assert.Equal(UPlayerSceneData.EReturnLobbyType.None, Player.playerSceneData.stageReturnType);
    }

    [Theory]
    [InlineData("Ranked", ESceneModeType.Scene_Lobby, "Lobby")]
    [InlineData("Territory", ESceneModeType.Scene_Guild, "Guild")]
    public void ARefusedReportLeadsOut(string kind, ESceneModeType exit, string scene)
    {
        Begin(kind);
        // Ranked and territory battles keep their tokens in different places, so both are spoilt
        // and the same test serves either kind. It must happen before the win, which sets off the
        // report.
        Player.netPlayerData.pvpData.token = War.battleToken = "stale";
        Win();
        Play("wait oneBtn_Dialog\nsleep 0.5\nkey escape");
        WaitForExit(exit, scene);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ATileIsTakenOnlyWhenAllItsTeamsAreBeaten(bool winsLastRound)
    {
        Begin("ThreeRounds");
        // Half the leader's health is taken in the first round so that the later rounds can show
        // that wounds are carried over.
        Battle.PlayerLeaderRemote!.SubtractHealthPoint(Battle.PlayerLeaderRemote.Union_HealthPointMax / 2);
        // Wins rounds one and two; the third is decided below. The enemy's index must pass the
        // round's number, so round one waits for at least 2 and round two for at least 3.
        for (var round = 1; round < 3; round++)
        {
            Play("sleep 4");
            foreach (var skill in PartyBattle.SkillsOf(Battle.playerRemotes))
                skill.StopCooltime();
            Win();
            Until(() => War.curEnemyUserDataIndex > round);
            WaitForFight();
            // The next team doesn't find its skills as ready as the player has kept the own ones.
            Assert.All(PartyBattle.SkillsOf(Battle.matchRemotes), skill => Assert.InRange(skill.CooltimeRatio, 0.9, 1));
            Assert.InRange(Battle.PlayerLeaderRemote!.MyActorStat!.Union_HealthRatio, 0.2, 0.7);
            // Every round has its own 80 seconds. Time carried over would lack at least the four
            // seconds slept above and fall below 79.
            Assert.InRange(UInGamePlayerData.instance!.saveInGameplayRemainTime, 79, 80);
        }
        if (winsLastRound)
            Win();
        else
            Play("sleep 1\n" + GiveUp);
        Play($"wait {(winsLastRound ? "label_Stage_Score" : "hero1")}\nsleep 1\nexpect [Stand-ins]\ncheck texts");
        var map = Ask<GuildDominationMapRes>(
            (done, refused) => UGameProtocol.instance.Req_GuildDominationMap(done, refused)
        ).listMap;
        // Single also fails if the server lists the tile twice or not at all.
        var owner = map.Single(tile => tile.X == War.mapData!.X && tile.Y == War.mapData.Y).GuildNo;
        Assert.Equal(winsLastRound, owner == Player.netPlayerData.guildNo);
        Assert.Equal(winsLastRound ? "1" : "0", LastEvent("DominionAttackEnd")["SeizeSuccess"]);
        WaitForExit(ESceneModeType.Scene_GuildDominionField, "GuildDominionField");
    }

    [Fact]
    public void ShrinesHelpTheirGuildAndALongPauseGivesUp()
    {
        Begin("ThreeRounds");
        Assert.Equal(2, Battle.SceneSpawnMonsters.Length);
        var (own, other) = (Battle.PlayerLeaderRemote!, Battle.MatchLeaderRemote!);
        own.RemainingAutoSkill = other.RemainingAutoSkill = 60;
        Until(() => own.HasOnceBuff(EOnceApplyType.Shield_DmgReflection));
        Steps(10);
        Assert.True(other.HasOnceBuff(EOnceApplyType.TimeStop));
        // Neither side may hold the other's effect: the shield belongs to the player's leader
        // alone and the time stop to the opponent's.
        Assert.False(own.HasOnceBuff(EOnceApplyType.TimeStop) || other.HasOnceBuff(EOnceApplyType.Shield_DmgReflection));

        // Moving the start back an hour stands for a long pause. Continuing must then end in
        // hero1, the same sign as after giving up a territory battle.
        Player.playerSceneData.ingameStartDateTime = Clock.UtcNow.AddHours(-1);
        Play("click buttonPauseMenuPVP\nclick Button (Continue)\nwait hero1");
    }
}
