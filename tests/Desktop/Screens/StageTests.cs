/*
 * Plays whole battles against the server and checks what the player sees, wins, pays and can do on
 * the way out. A test opens a scene, `Enter` builds the `StageRun` and waits for the opening
 * scene, and `PlayUntil` then steps the world and lets `run` watch after each step. So `Enter`
 * must come before `PlayUntil`, or `run` is still null. Outcomes are read from `run`, from
 * `Answer` and from the wallet, often once more after `Restart`, so that they also cover what the
 * server has kept.
 */
using System.Runtime.CompilerServices;
using Kestrin.Client;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Server;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Desktop.Tests;

/// <summary>Stages from door to door, with the real server.</summary>
public class StageTests : ScreenTest
{
    const int FirstStage = 10011,
        LastStage = 50291;

    StageRun run = null!;

    /// <summary>
    /// Looked up again at each use, so after a retry it gives the new battle and not the one that
    /// was left. Outside a battle the cast lets null through, and the first member access fails.
    /// </summary>
    static UGameplayInfo_Adventrue Battle => (UGameplayInfo_Adventrue)UGameplayInfo.instance!;
    static int Gold => Player.playerWallet.GetUserReource(EWalletType.Gold);
    static int Rubies => Player.playerWallet.GetUserReource(EWalletType.Cash);
    static StageClearRes Answer => World.Find<Clear_ResultCtrl>()!.protocolRes!;

    /// <summary>
    /// Returns as soon as the opening scene plays, not when the fight begins. Whoever wants to
    /// touch the leader has to wait until that scene is over, as `Fall` does.
    /// </summary>
    void Enter(int stage, bool playsAlone = true)
    {
        run = new StageRun(stage, playsAlone);
        run.Enter();
        PlayUntil(() => UGameplayInfo.instance is { gameplayHUD.IsPlayingCinematic: true });
    }

    /// <summary>
    /// A null `progress` is for tests of a new player; the default has already got as far as 10021,
    /// the stage after the first.
    /// </summary>
    void EnterFirstStage(int? progress = 10021, bool playsAlone = true)
    {
        Open("Preparing", progress: progress);
        Enter(FirstStage, playsAlone);
    }

    void PlayUntil(Func<bool> condition)
    {
        // The limit is 400 seconds of `Clock.RealTime`, counted anew for each call. A condition
        // that already holds returns without a step, and `run.Watch` comes after each step, before
        // the condition is asked again.
        for (var end = Clock.RealTime + 400; !condition(); run.Watch())
        {
            Assert.True(Clock.RealTime < end, "The stage doesn't go on");
            World.Step();
        }
    }

    void Fall()
    {
        // The pattern is also false while there is no HUD yet, so a battle that is still loading
        // is waited for. The blow comes after the opening scene, and `int.MaxValue` exceeds
        // whatever health the leader can have left.
        PlayUntil(() => Battle.gameplayHUD is { IsPlayingCinematic: false });
        Battle.LeaderRemotePawn!.SubtractHealthPoint(int.MaxValue, false, true);
    }

    int StageOfKind(eStageType kind)
    {
        var stages = UGameTableManager.Instance.GetStageAttributeTableList().FindAll(row => (eStageType)row.stage_type == kind);
        if (kind == eStageType.Secret)
        {
            // The server gets a door for the group of the first secret stage, open for one hour
            // from now, so this kind doesn't depend on a door being open by chance.
            var door = new _SECRET_STAGE_INFO { StageGroupId = stages[0].stage_group_id, EndDateTime = Clock.UtcNow.AddHours(1) };
            OnServer(call => call.Get<SecretStages>().Open.Add(door));
            return stages[0].stage_id;
        }
        // Taken before the request and watched afterwards, so the answer has to fill this same
        // list; a list put in its place would leave the wait below without an end of its own.
        var open = Player.playerSceneData.openWeekStageDatas;
        UGameProtocol.instance.Req_DynamicStageListReq(null, null);
        Until(() => open.Count > 0);
        // Takes the first stage whose group the server has opened. `First` throws when none is
        // open, which fails the test here and not later in the battle.
        return stages.First(row => open.Exists(group => group.openStageGroupID == row.stage_group_id)).stage_id;
    }

    /// <summary>
    /// Rows without a number pass 0 and let `StageOfKind` look for a stage that is open at the
    /// time; the adventure and the tower name theirs.
    /// </summary>
    [Theory]
    [InlineData(eStageType.Adventure, 10091)]
    [InlineData(eStageType.InfinityTower, 1001)]
    [InlineData(eStageType.Daily)]
    [InlineData(eStageType.Event)]
    [InlineData(eStageType.Gigant)]
    [InlineData(eStageType.Weekly)]
    [InlineData(eStageType.Secret)]
    public void EveryKindOfStageIsPlayedToItsReward(eStageType kind, int stage = 0)
    {
        Open("Preparing", progress: LastStage);
        var gold = Gold;
        Enter(stage == 0 ? StageOfKind(kind) : stage);
        PlayUntil(() => run.IsOver);
        Assert.True(run.IsWon);
        // The wallet has to grow by at least the gold in the answer. It may grow by more, so this
        // is a range: with 300 in the answer, a gain of 300 or 350 passes and one of 250 fails.
        Assert.InRange(Answer.Gold, 1, Gold - gold);
        Play($"check texts\nexpect {(kind == eStageType.InfinityTower ? "Next floor" : "Play again")}");
    }

    [Fact]
    public void ANewPlayerWinsTheFirstStageSkipsTheCountingAndReturnsToTheLobby()
    {
        EnterFirstStage(progress: null);
        Play(
            """
            wait skipButton 120
            expect Within 3:00 min
            check texts
            click skipButton
            wait skipBtn
            click skipBtn
            wait nextStageButton 3
            sleep 0.3
            click goLobbyButton
            wait Lobby
            """
        );
        Assert.True(Player.playerSceneData.IsClearStage(FirstStage));
        // The lobby alone doesn't prove that the battle is over for the client; its data must be
        // gone too.
        Assert.Null(UInGamePlayerData.instance);
    }

    [Fact]
    public void ABattleAndTheLobbyGoFromMemoryWhenTheyAreLeft()
    {
        EnterFirstStage();
        PlayUntil(() => run.IsOver);
        // Only a weak reference is kept, because a plain variable would itself keep the battle
        // alive and spoil the check after the lobby has come.
        var battle = Present<UGameplayInfo>();
        Play("click goLobbyButton\nwait Lobby\nsleep 3");
        AssertGone(battle);
        var lobby = Present<Client.Lobby.MainCtrl>();
        Enter(FirstStage);
        AssertGone(lobby);
    }

    // Never inlined, so that no variable of the test's keeps it alive.
    [MethodImpl(MethodImplOptions.NoInlining)]
    static WeakReference Present<T>()
        where T : class => new(World.Find<T>()!);

    static void AssertGone(WeakReference left)
    {
        // Collects first, because an object that nobody refers to still counts as alive until the
        // collector has run.
        UResourceDelegator.GC_Collect();
        Assert.False(left.IsAlive, $"Something that lives on refers to {left.Target}");
    }

    /// <summary>
    /// The back key does the same as the retry button: both lead to the first stage again, while
    /// the next button leads to 10021.
    /// </summary>
    [Theory]
    [InlineData("click retryButton", FirstStage)]
    [InlineData("click nextStageButton", 10021)]
    [InlineData("key escape", FirstStage)]
    public void TheRoadGoesOnOverTheWorldMap(string step, int next)
    {
        EnterFirstStage();
        PlayUntil(() => run.IsOver);
        Play($"{step}\nwait nextBtn\nsleep 2\nclick nextBtn\nsleep 1\nclick enterBtn\nwait titleName");
        Assert.Equal(next, UInGamePlayerData.instance!.FirstStageSceneTableID);
        Assert.Null(World.Find("btnGoBack"));
    }

    [Fact]
    public void RepeatedBattlesIgnoreTheWaysOutAndRetryByThemselves()
    {
        EnterFirstStage();
        Player.playerSceneData.isAutoPlay = true;
        PlayUntil(() => run.IsOver);
        // The click on the lobby button must do nothing: after 2 seconds the battle is still
        // there, and 1.2 seconds later it has gone by itself to make room for the next one.
        Play("click goLobbyButton\nsleep 2");
        Assert.NotNull(UGameplayInfo.instance);
        Play("sleep 1.2");
        Assert.Null(UGameplayInfo.instance);
        Play("wait titleName\nsleep 4\nclick autoPlayButton\nsleep 0.3\nclick Stop\nsleep 0.3\nexpect not Repeating");
        Assert.False(Player.playerSceneData.isAutoPlay);
    }

    [Fact]
    public void RevivalsCostMoreEachTimeAndRunOut()
    {
        Open("Preparing", progress: 10021);
        // Just the sum of the three revivals, 5 + 10 + 15. It is given before the stage is
        // entered, and `rubies` is read after that.
        OnServer(call => call.Purse.AddFreeRuby(30));
        Enter(FirstStage, playsAlone: false);
        Player.remainTutorialConditionTypeList.Clear();
        var rubies = Rubies;
        for (var used = 0; used < 3; used++)
        {
            Fall();
            Play(
                $"wait reviveButton\nexpect Revives used: {used} of 3\nexpect Gold\nexpect not Ruby\ncheck texts\nclick reviveButton\nsleep 0.3\nclick Yes"
            );
            // The next round strikes the leader again, so he must stand first; otherwise `Fall`
            // would hit someone already dead and no new offer would come.
            PlayUntil(() => !Battle.LeaderRemotePawn!.IsDeath);
        }
        Assert.Equal(rubies - 5 - 10 - 15, Rubies);
        // The fourth fall comes after all three revivals are used, so the offer must stay away and
        // the defeat goes straight on to its consolation.
        Fall();
        Play("sleep 2\nexpect not Help them up?\nwait Consolation\ncheck texts");
    }

    [Fact]
    public void OnlyTheFirstDefeatIsConsoledAndLaterOnesGetAdvice()
    {
        EnterFirstStage(playsAlone: false);
        Player.remainTutorialConditionTypeList.Clear();
        // Read after the stage has been entered, so what the entry cost is already gone and a
        // higher count later can only have been added since.
        var stamina = Player.playerWallet.GetStaminaCount(EStaminaType.Stamina_Stage);
        Fall();
        Play("wait giveupButton\nclick giveupButton\nwait Consolation");
        Assert.True(Player.playerWallet.GetStaminaCount(EStaminaType.Stamina_Stage) > stamina);

        Battle.OnRetryGameplay();
        // Two waits are needed. The old battle's opening scene is long over, so the second
        // condition alone would hold at once and the keys would go to the battle that is being
        // left.
        PlayUntil(() => UGameplayInfo.instance is { gameplayHUD.IsPlayingCinematic: true });
        PlayUntil(() => Battle.gameplayHUD is { IsPlayingCinematic: false });
        Play(
            """
            key escape
            sleep 0.3
            click Button (Quit)
            wait Guide
            expect Give every hero orbs
            click heroToggle
            expect Reinforce your heroes
            check texts
            click heroView/Go
            wait team1
            """
        );
    }

    [Fact]
    public void TheChatNoLongerOpensOverAVictory()
    {
        EnterFirstStage();
        // Waits only for the end of play and not for `run.IsOver`, so the click falls into the
        // time before the result is complete.
        PlayUntil(() => UInGamePlayerData.instance is { IsGameplayOver: true });
        Play("click chattingButton\nsleep 0.3");
        Assert.False(Client.Chat.UIChattingManager.instance!.IsOpen);
    }

    [Fact]
    public void BothResultsAreLegibleInKorean()
    {
        ChooseLanguage("Korean");
        EnterFirstStage(progress: null);
        Play(
            "sleep 1\ncheck texts\nwait skipButton 120\nsleep 4\nexpect 걸린 시간\ncheck texts\nwait retryButton\nsleep 0.5\ncheck texts"
        );
        // As the server answers when the orb box is full.
        World
            .Find<RewardCard>()!
            .Show(new() { TableType = eTableType.ORB, ItemID = UGameTableManager.Instance.GetOrbAllList()[0].id });
        Play("expect 자리가 없어서 우편함에 넣어 두었어요.\ncheck texts");
        // One test sees both results: the stage is won first, then retried and lost. The wait for
        // the new opening scene keeps `Fall` from striking in the old battle.
        Battle.OnRetryGameplay();
        PlayUntil(() => UGameplayInfo.instance is { gameplayHUD.IsPlayingCinematic: true });
        Player.remainTutorialConditionTypeList.Clear();
        Fall();
        Play("wait giveupButton\nsleep 0.3\ncheck texts\nclick giveupButton\nwait Consolation\nsleep 0.3\ncheck texts");
    }

    [Fact]
    public void NoPhaseIsHeldUpByTheBackKeyOrALostFocus()
    {
        Open("Preparing", progress: 10091);
        Enter(10091);
        var pauses = 0;
        var next = Clock.RealTime;
        // The condition does work of its own: about every 0.3 seconds it disturbs the battle, by
        // turns with a lost focus (even counts) and the back key (odd counts). It stops once the
        // result buttons are there, since the back key then leaves the stage.
        PlayUntil(() =>
        {
            if (Clock.RealTime > next && UGameplayInfo.instance is { } battle && World.Find<ResultButtons>() == null)
            {
                if (pauses++ % 2 == 0)
                    battle.OnFocus(false);
                else
                    Play("key escape");
                // A disturbance may open the pause menu, which would hold the battle until the
                // time limit. A second back key closes it again.
                if (battle.gameplayHUD?.uiPauseMenu is { IsShow: true })
                    Play("sleep 0.1\nkey escape");
                next = Clock.RealTime + 0.3;
            }
            return run.IsOver;
        });
        // Makes sure that the battle was disturbed at least 101 times, so a quick end can't pass
        // for a proof. The scale below must not be 0, or the game would be left standing still.
        Assert.True(pauses > 100);
        Assert.NotEqual(0, Clock.Scale);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheRewardComesOnceThoughTheServerIsKilled(bool isStillDownAtTheEnd)
    {
        EnterFirstStage();
        var gold = Gold;
        // The server is down from here until the returned action is called. One case calls it at
        // once, the other only after the victory has failed to get through.
        var startAgain = StopServer();
        if (isStillDownAtTheEnd)
        {
            AWebClientModule.instance!.client.TimeOut = 50; // milliseconds of each attempt
            PlayUntil(() => World.Find("clearTitle") != null);
            Until(() => UIBaseCtrl.GetActivePopup() == UISystemDialog.instance);
            // Gives the attempts two seconds again before the server is back; with 50 milliseconds
            // a good answer could come too late.
            AWebClientModule.instance.client.TimeOut = 2000;
            startAgain();
            // The back key must not throw the victory away.
            Play("sleep 0.3\nexpect its rewards may be lost\ncheck texts\nkey escape");
        }
        else
            startAgain();
        PlayUntil(() => run.IsOver);
        var paid = Answer.Gold;
        Assert.True(paid > 0);
        Restart("Preparing");
        // Compared after `Restart`. With 500 gold before and 120 paid it must be 620; a reward
        // booked twice would give 740 and a lost one 500.
        Assert.Equal(gold + paid, Gold);
    }

    /// <summary>
    /// The price is what the choice costs in rubies: 5 for the first revival, nothing for giving
    /// up.
    /// </summary>
    [Theory]
    [InlineData("click reviveButton\nsleep 0.3\nclick Yes", 5)]
    [InlineData("click giveupButton", 0)]
    public void ARevivalOrADefeatGoesOnWhenTheKilledServerIsBack(string choice, int price)
    {
        Open("Preparing", progress: 10021);
        Enter(FirstStage, playsAlone: false);
        Player.remainTutorialConditionTypeList.Clear();
        var rubies = Rubies;
        Fall();
        Play("wait reviveButton");
        var startAgain = StopServer();
        var client = AWebClientModule.instance!.client;
        client.TimeOut = 50;
        Play($"{choice}\nwait Try again 60\nexpect its rewards may be lost");
        client.TimeOut = 2000;
        startAgain();
        Play("sleep 0.3\nclick Try again");
        if (price > 0)
            PlayUntil(() => !Battle.LeaderRemotePawn!.IsDeath);
        else
            Play("wait Consolation");
        Restart("Preparing");
        Assert.Equal(rubies - price, Rubies);
    }

    [Fact]
    public void WhoGivesAResultUpIsNotToldThatAllIsSavedWhileTheServerIsStillDown()
    {
        EnterFirstStage();
        // The returned action is dropped on purpose of this case: the server stays down, so no
        // later attempt can save the result.
        StopServer();
        AWebClientModule.instance!.client.TimeOut = 50; // milliseconds of each attempt
        PlayUntil(() => World.Find("clearTitle") != null);
        Play(
            "wait Give up 60\nsleep 0.3\nclick Give up\nwait To the title 60\nexpect This battle may not have been written down."
        );
    }

    /// <summary>While the test has the server's turn, every copy of the report arrives and waits until nobody listens any more.</summary>
    void LoseAnswersToResult()
    {
        EnterFirstStage();
        var client = AWebClientModule.instance!.client;
        PlayUntil(() => World.Find("clearTitle") != null);
        client.TimeOut = 50;
        Server.Game.Run(() => Until(() => UIBaseCtrl.GetActivePopup() == UISystemDialog.instance));
        // The short limit was only there to make the client give up while the server was held.
        // What the callers click next needs time to be answered.
        client.TimeOut = 2000;
    }

    [Fact]
    public void AResultThatWasGivenUpIsNotSaidToBeLostWhenOnlyItsAnswersWere()
    {
        LoseAnswersToResult();
        // The client has had no answer yet, so its wallet is still without the reward. The rise
        // seen after `Restart` shows that the server did write the victory down.
        var gold = Gold;
        Play("sleep 0.3\nclick Give up\nsleep 1\nexpect This battle may not have been written down.\ncheck texts");
        Restart("Preparing");
        Assert.True(Gold > gold);
    }

    [Fact]
    public void TheRewardComesOnceThoughOnlyTheAnswersAreLost()
    {
        LoseAnswersToResult();
        var gold = Gold;
        Play("sleep 0.3\nclick Try again");
        PlayUntil(() => run.IsOver);
        var paid = Answer.Gold;
        Assert.True(paid > 0);
        Restart("Preparing");
        Assert.Equal(gold + paid, Gold);
    }

    [Fact]
    public void ABossIntroCanBeSkippedForAsLongAsItsButtonShows()
    {
        Open("Preparing", progress: LastStage);
        Enter(10091);
        PlayUntil(() => World.Find("skipOpening") != null);
        var skip = World.Find("skipOpening")!.Get<Button>()!;
        var shown = Clock.RealTime;
        // Ends when the button vanishes or loses its handlers, whichever comes first. If the
        // handlers go first, the button is still active and the next check fails: it would be
        // visible but dead.
        PlayUntil(() => !skip.IsActive || skip.Clicked.Count == 0);
        Assert.False(skip.IsActive);
        Assert.True(Clock.RealTime - shown > 0.8, $"The button showed for {Clock.RealTime - shown} s");
    }

    [Fact]
    public void RepeatedBattlesGoOnAfterADefeatWithoutOfferingARevival()
    {
        EnterFirstStage(playsAlone: false);
        Player.remainTutorialConditionTypeList.Clear();
        Player.playerSceneData.isAutoPlay = true;
        Fall();
        Play("wait Consolation\nwait titleName");
        // `Battle` is now the repeated battle, with a leader of its own, so a living one shows
        // that the next round has really begun.
        Assert.False(Battle.LeaderRemotePawn!.IsDeath);
        Assert.True(Player.playerSceneData.isAutoPlay);
    }

    [Fact]
    public void AVictoryWithoutRewardsEndsOnItsCountingWithTheButtons()
    {
        EnterFirstStage();
        PlayUntil(() => run.IsWon);
        // Must happen between the victory and the end of its counting: before that there may be no
        // answer to empty, and afterwards the rewards have been shown.
        Answer.Rewards.Clear();
        PlayUntil(() => run.IsOver);
        Play("expect Clear the stage\ncheck texts\nclick goLobbyButton\nwait Lobby");
    }
}
