/*
 * Walks through the tutorials in the menus and in battle, and checks which rows were shown and
 * what the server saved. Begin signs in and starts a tutorial, WalkUntil plays the steps the
 * follower hands out until a condition holds, and Flow lists the rows a tutorial should show, to
 * be compared with those the follower has seen. Tests of special cases change table rows in memory
 * or call the battle's methods directly. The client's progress is read from Player, while
 * AssertSaved asks the server, which may learn of it later.
 */
using System.Numerics;
using Kestrin.Client;
using Kestrin.Client.Battle;
using Kestrin.Client.Summon;
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Server;
using static Kestrin.Client.Battle.UIGTutoMgr;
using static Kestrin.Data.UGameDefine;
using Overlay = Kestrin.Client.Tutorial.MainCtrl;

namespace Kestrin.Desktop.Tests;

/// <summary>Plays the tutorials as a newcomer does: by using what is pointed at.</summary>
public sealed class TutorialWalkTests : ScreenTest
{
    const int FiveStarHero = 351,
        SpareHero = 711;

    /// <summary>On the server.</summary>
    const int TagSlot = 3;

    /// <summary>
    /// The test framework makes a new instance for each test case, so the seen rows start empty.
    /// Within one case they add up over all tutorials played.
    /// </summary>
    readonly TutorialFollower follower = new();

    HashSet<int> seen => follower.Seen;
    static UGameTableManager Tables => UGameTableManager.Instance;
    /// <summary>
    /// Null while no battle lesson is running; the tests use this to tell that a lesson has begun
    /// or ended.
    /// </summary>
    static UIGTutoMgr? Teaching => TutorialFollower.Teaching;

    /// <summary>
    /// With a progress, the account is created at that stage before signing in; without one, that
    /// step is left out. It returns only once the step key is on, which the tests that press q
    /// depend on.
    /// </summary>
    void Begin(int tutorial, int? progress = null)
    {
        if (progress is { } stage)
            HeadStart.CreateAccount(Server.Game, Name, stage);
        SignIn.Run(Name, () => TutorialRun.Begin(tutorial), tutorial);
        Until(() => Player.isTutorialStepKeyOn);
    }

    /// <summary>
    /// Follows next_step_id from the first row until it is 0. Rows with one of the three named
    /// scripts are passed through but not returned: for 1, 2, 3 with CheckMove on row 2, the result
    /// is 1 and 3. A missing row throws, and a chain that loops would never end. The tables are
    /// read only while the result is enumerated.
    /// </summary>
    static IEnumerable<int> Flow(int first)
    {
        for (var id = first; id != 0; id = Tables.GetTutorialFlowTable(id)!.next_step_id)
            if (
                (TutoState)Tables.GetTutorialFlowTable(id)!.event_script
                is not (TutoState.ResetSkillCool or TutoState.FillChaninCool or TutoState.CheckMove)
            )
                yield return id;
    }

    void WalkUntil(Func<bool> isDone)
    {
        // Each piece is played before the next is asked for, so the follower can choose it by what
        // is on the screen by then.
        foreach (var piece in follower.WalkUntil(isDone))
        {
            Play(piece);
            // The server works on, while the game's time runs as fast as it can.
            if (UGameplayInfo.instance == null)
                Thread.Sleep(1);
        }
    }

    [Fact]
    public void TheFirstTutorialsLeadANewPlayerFromTheIntroToTheMap()
    {
        Begin(1);
        WalkUntil(() => Player.currentTutorialID == (int)TUTORIAL_ID.InGame_2);
        // Except leaves the expected rows that were never shown, so the list must be empty. Rows
        // seen beyond these five flows do no harm.
        Assert.Empty(new[] { 1, 21, 141, 41, 201 }.SelectMany(Flow).Except(seen));
        Assert.NotNull(World.Find<Client.WorldMap.MainCtrl>());
        Assert.False(Player.isTutorialRunning);
    }

    /// <summary>The second tutorial begins on the battle's result.</summary>
    [Theory]
    [InlineData(111, null, 112, new[] { 11101 })]
    [InlineData(131, 10021, 132, new[] { 13101 })]
    [InlineData(191, 10031, 252, new[] { 19101, 19111 })]
    [InlineData(211, 10041, 212, new[] { 21101 })]
    [InlineData(251, 10051, 161, new[] { 25101 })]
    public void ABattleIsTaughtAndWonAndTheMenusFollow(int battle, int? progress, int menus, int[] flows)
    {
        Begin(battle, progress);
        var then = Tables.GetTutorialConditionTable(menus)!;
        // Waits for the tutorial after the one in the menus, so both have ended by then. In the
        // first case the battle is 111, the menus' tutorial is 112, and the walk stops at whatever
        // the table names as next after 112.
        WalkUntil(() => Player.currentTutorialID == then.tutorial_next_id);
        // The first argument is the set that must be contained in the second, so further rows may
        // have been seen.
        Assert.Superset(flows.Append(then.tutorial_flow).SelectMany(Flow).ToHashSet(), seen);
        Assert.True(Player.playerSceneData.IsClearStage(then.tutorial_condition_value));
        AssertSaved(battle);
        AssertSaved(menus);
    }

    /// <summary>
    /// Polls, because the save reaches the server some time after the client has moved on. A
    /// tutorial without an entry counts as step 0.
    /// </summary>
    void AssertSaved(int tutorial) =>
        Until(() =>
        {
            var step = 0;
            OnServer(call => step = call.Get<TutorialProgress>().Steps.GetValueOrDefault(tutorial));
            return step == TutorialProgress.Done;
        });

    [Theory]
    [InlineData(null, new[] { 121, 5002 })]
    [InlineData(30061, new[] { 141, 221, 231, 262, 331, 361, 391, 431, 461, 561, 591, 5003, 5004, 5005, 5006, 5007 })]
    public void TheOtherTutorialsOfTheMenusCanBeFollowed(int? progress, int[] tutorials)
    {
        foreach (var tutorial in tutorials)
        {
            // Without the lobby's button there is no lobby to go on from, as in the first round,
            // so the game is started anew. Otherwise the running game is used again.
            if (World.Find("adventureBtn") == null)
            {
                StartWorld();
                Begin(tutorial, progress);
            }
            else
                BeginAgainInLobby(tutorial);
            var rows = Flow(Tables.GetTutorialConditionTable(tutorial)!.tutorial_flow).ToList();
            WalkUntil(() => seen.Contains(rows[^1]));
            // The first row isn't demanded, because BeginAgainInLobby passes over it when it has a
            // target. For rows a, b and c, only b and c must have been seen.
            Assert.Superset(rows.Skip(1).ToHashSet(), seen);
            Assert.False(Player.isTutorialRunning);
            AssertSaved(tutorial);
            // The hero is put into the team by an answer that may come after the tutorial's end,
            // so this waits for the slot to be filled.
            if (tutorial == (int)TUTORIAL_ID.SummonAndTeamSetting)
                Until(() => Player.netPlayerData.CurrStageTeamData[ETeamSlotType.TeamSlot_TagForLeader] != 0);
        }
    }

    /// <summary>Spares a new start of the game.</summary>
    static void BeginAgainInLobby(int tutorial)
    {
        // The answer to the last save must not be taken for the one that brings the gifts.
        new Driver().Settle();
        var first = Tables.GetTutorialFlowTable(Tables.GetTutorialConditionTable(tutorial)!.tutorial_flow)!;
        Player.currentTutorialID = tutorial;
        // A first row with a target would point at a control, so the tutorial enters at the row
        // after it; otherwise it enters at the first row itself. Both ids have to be set before
        // AdditiveTutorial is called.
        Player.currentTutorialFlowID = first.HasTarget ? first.next_step_id : first.id;
        World.Find<CommonTopMenuCtrl>()!.AdditiveTutorial();
    }

    [Theory]
    [InlineData("click Change")]
    [InlineData("click CloseButton\nsleep 1\nclick CloseButton")]
    public void TheTutorialOnOrbsGoesOnAfterTheQuestionAboutAWornOne(string answer)
    {
        Begin(212, 20031);
        WalkUntil(() => seen.Contains(21207));
        // One case agrees to the change, the other closes the question and then the window beneath
        // it. Either way the tutorial must go on to row 21208.
        Play($"expect What is worn now will be lost\nsleep 1\n{answer}");
        WalkUntil(() => !Player.isTutorialRunning);
        Assert.Contains(21208, seen);
    }

    [Fact]
    public void TheAssistantsFirstVisitIsATutorial()
    {
        Open("HeroManagement1", tutorial: 5004);
        // Nothing has begun the tutorial's steps yet: the click on the button does that, and the
        // walk takes over from there.
        Play("wait riruvivTutoNewMark\nsleep 2\nclick riruVivCallBtn");
        WalkUntil(() => seen.Contains(500401));
        AssertSaved(5004);
        Assert.Null(World.Find("riruvivTutoNewMark"));
    }

    [Theory]
    [InlineData(231, "unitBtn")]
    [InlineData(121, "tag")]
    public void TheBoxAndTheCopiesStayOnTheirControlsInAWindowOfAnotherShape(int tutorial, string copied)
    {
        Begin(tutorial);
        // Waits for both the pointed-at control and its copy, since either may appear first and
        // both are compared below.
        WalkUntil(() => TutorialFollower.Shown is { Target: not null } && World.Find($"{copied}(Clone)") != null);
        var overlay = TutorialFollower.Shown!;
        // The overlay was laid out for the former window. At 1024 by 768, a ratio of 4 to 3, the
        // box and the copy have to move along with their controls.
        Graphics.FitTo(1024, 768);
        Play("sleep 0.1");
        // The middle of what can be touched: a hero's name belongs to the card above it.
        var middle = overlay.Target!.Get<BoxCollider>()!.Bounds.Center;
        // The distance is compared with 0 within a tolerance, because the two positions are worked
        // out separately and may differ by rounding.
        Assert.Equal(0, Vector3.Distance(middle, overlay.Box!.Transform.Position), 0.001f);
        Assert.Equal(TutorialFollower.At(World.Find(copied)!), TutorialFollower.At(World.Find($"{copied}(Clone)")!));
    }

    /// <summary>The message goes with the back key, and the menus under the waiting tutorial can be used, also with that key.</summary>
    [Fact]
    public void ATutorialGoesOnWhenTheMapWasRefusedAndIsOpenedAgain()
    {
        Begin(252, 10031);
        // The map's answer is the one refused, so this walk ends at the error dialog. The later
        // click on adventureBtn is outside the refusal and can succeed.
        RefuseRequest(() => WalkUntil(() => UISystemDialog.instance?.IsActivePopup() == true), Packet.StageWorldMapRes);
        Play("wait skipTutorialBtn\nsleep 1\nclick rubyChargeBtn\nwait spot1\nsleep 4\nkey escape\nsleep 0.3\nkey escape");
        Play("wait adventureBtn\nsleep 4\nclick adventureBtn");
        WalkUntil(() => Player.currentTutorialID != 252);
        AssertSaved(252);
    }

    [Fact]
    public void ARareSummonWaitsForItsTutorialTwice()
    {
        Begin(5001);
        Play("wait btnGoBack\nsleep 1");
        SummonCinematic.Show(default, [FiveStarHero], SceneName.HeroSummon);
        // Nothing was seen before this test, so a count of 2 means that two rows were shown before
        // the summon's confirm button came.
        WalkUntil(() => seen.Count == 2 && World.Find("confirmBtn") != null);
        Assert.False(Player.CheckCondtionTypeTutorial(TUTORIAL_ID.ConditionTutoFourStarHeroSummon));
    }

    [Fact]
    public void ATutorialCanBeSkippedAlsoWhenItsControlIsMissing()
    {
        Begin(132);
        // No control has this name, so the step after the first Next has nothing to point at.
        Tables.GetTutorialFlowTable(13203)!.next_step_condition = "nowhere";
        // The first round tries the skip question while Next is shown, the second after Next,
        // where the control is missing. Each round declines it once with NoButton and once with
        // the escape key.
        foreach (var way in (string[])["wait Next", "click Next\nsleep 4"])
        {
            Play($"{way}\nclick skipTutorialBtn\nclick NoButton\nclick skipTutorialBtn\nsleep 0.5\nkey escape");
            Assert.False(World.Find<Overlay>()!.skipConfirmRoot.ActiveSelf);
        }
        Play("click skipTutorialBtn\nclick YesButton");
        Assert.Equal(191, Player.currentTutorialID);
        AssertSaved(132);
        Play("expect Tock has written it down");
        Assert.Null(World.Find<Overlay>());
    }

    [Fact]
    public void ARowsCutsceneEndsItsStep()
    {
        Begin(231);
        var row = Tables.GetTutorialFlowTable(23102)!;
        row.cutscene_scene = "CutScene_Selvas";
        row.cutscene_section = "Day";
        // The row was changed before it was reached. Nobody follows the tutorial here, so the test
        // just waits until the cutscene runs.
        Until(() => UCutSceneManager.isActive);
        Play("sleep 2\nclick Skip\nexpect Here.");
    }

    /// <summary>The story goes first. The tutorial leads to it: its next row plays it.</summary>
    [Fact]
    public void AStoryOfATutorialsStageIsOfferedWithinTheTutorial()
    {
        Begin(111);
        var story = Tables.GetChronicleStoryTableList()[0];
        story.start_event_stage_id = 10011;
        story.tutorial_condition_id = 112;
        // The row gets the same cutscene as the story, so the story offered on the result is the
        // very one the tutorial would play next.
        var row = Tables.GetTutorialFlowTable(11202)!;
        row.cutscene_scene = story.direct_cutscene_scene_name;
        row.cutscene_section = story.direct_cutscene_section;
        WalkUntil(() => World.Find("goLobbyButton") is { } way && Driver.CanClick(way));
        Play("click goLobbyButton\nwait playBtn\nsleep 0.5\nclick playBtn");
        Until(() => UCutSceneManager.isActive);
        // While the story plays, the tutorial must stand on its own row for it and not be one step
        // further.
        Assert.Equal(row.id, Player.currentTutorialFlowID);
        Play("sleep 2\nclick Skip");
        Until(() => !UCutSceneManager.isActive);
        WalkUntil(() => Player.currentTutorialID != 112);
        AssertSaved(112);
    }

    [Fact]
    public void AMissedDragIsShownAgainAndTheKeyQLeavesNothingBehind()
    {
        Begin(111);
        // The battle's earlier steps run by themselves until the one that asks for a drag.
        Until(() => Teaching?.state == TutoState.DragSkillBothSides);
        Play("sleep 0.5");
        Play(TutorialFollower.Drag(World.Find<TButtonEventListner>()!.Object, "60,380"));
        Play("sleep 8\nkey escape\nexpect not Give up");
        // Each showing of the aim takes its mark along.
        foreach (var monster in UGameplayInfo.instance!.SceneSpawnMonsters)
            Assert.Empty(monster.Object.AllBelow<CurveAnimation>());
        // The battle must still be halted, with its message and its skill in place, after the
        // missed drag and the refused escape.
        Assert.Equal(0, Clock.Scale);
        Assert.IsType<UIBreakTimeMsg_Tuto>(UIBreakTimeMsg.Instance);
        Assert.NotNull(UGameplayInfo.instance!.draggableSkill);

        // With the step key off, q must leave the lesson alone. Switched on, the same key ends it,
        // and the skill, the clock and the skill's slot have to be free again.
        Player.isTutorialStepKeyOn = false;
        Play("key q");
        Assert.NotNull(Teaching);
        Player.isTutorialStepKeyOn = true;
        Play("key q");
        Assert.Null(Teaching);
        Assert.Null(UGameplayInfo.instance.draggableSkill);
        Assert.NotEqual(0, Clock.Scale);
        Assert.True(UGameplayInfo.instance.gameplayHUD!.PlayerSkillHUDs[0]!.main_Slot.IsEnable);
    }

    [Fact]
    public void AMissionIsNotEndedByTheOneThatWasCutShort()
    {
        Begin(111);
        Until(() => Teaching != null);
        Play("key q");
        var battle = (UGameplayInfo_Tutorial)UGameplayInfo.instance!;
        var row = Tables.GetTutorialFlowTableList().First(row => (TutoState)row.event_script == TutoState.GuideMission);
        // Makes the mission a flow of one row, so that nothing follows when it is done.
        row.next_step_id = 0;
        battle.OnStartTutoral(row.id);
        var task = Tables.GetTutorialEventTable(row.event_value)!;
        // Reports the task as often as the table asks: with a count of 3, the third call fulfils
        // the mission.
        for (var i = 0; i < task.tutorial_task_count; i++)
            Teaching!.QuestCheck((TutoGuide.TutoQuestTYpe)task.tutorial_task);
        // Started again at once, while the end of the fulfilled mission may still be under way.
        // The four seconds below give that end time to come, and it must not close the new one.
        battle.OnStartTutoral(row.id);
        Play("sleep 4");
        Assert.Equal(TutoState.GuideMission, Teaching?.state);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ATalkHoldsUpNeitherVictoryNorDefeat(bool isWon)
    {
        const int talk = 25101;
        Begin(111);
        Until(() => Teaching != null);
        // The server believes nobody who wins at once.
        Play("key q\nsleep 3");
        var battle = (UGameplayInfo_Tutorial)UGameplayInfo.instance!;
        battle.OnStartTutoral(talk);
        Play("sleep 1");
        // The talk has stopped the clock, so the result below can appear only if the battle's end
        // gets past the talk.
        Assert.Equal(0, Clock.Scale);
        if (isWon)
            battle.OnInGameScene_Finish();
        else
            Play("key escape\nsleep 0.5\nclick Button (Quit)");
        Play("wait goLobbyButton 60");
        Assert.Null(Teaching);

        // Nor may a talk come over the result.
        battle.OnStartTutoral(talk);
        Assert.Null(Teaching);
    }

    [Fact]
    public void TheEndOfABattlesTutorialIsSentAgainAfterALoss()
    {
        Begin(111);
        Until(() => Teaching != null);
        Play("key q");
        // With the request lost, the tutorial must stay at 111. It moves to 112 only after Try
        // again.
        LoseRequest(((UGameplayInfo_Tutorial)UGameplayInfo.instance!).OnStageClear);
        Assert.Equal(111, Player.currentTutorialID);
        Play("click Try again");
        Until(() => Player.currentTutorialID == 112);
    }

    [Fact]
    public void WithoutATagHeroTheTutorialAboutItIsLeftOut()
    {
        HeadStart.CreateAccount(Server.Game, Name, 10021);
        // Taken from the server's account before the game is opened, so the client loads a team
        // without a tag hero.
        OnServer(call => call.Info._listTeamInfo.RemoveAll(place => place.TeamSlot == TagSlot));
        Open("WorldMap", tutorial: 131);
        foreach (var button in (string[])["goOnBtn", "nextStepBtn", "nextBtn", "enterBtn"])
            Play($"wait {button}\nsleep 1\nclick {button}");
        Until(() => UGameplayInfo.instance != null);
        Assert.Equal(ESceneModeType.Scene_InGameStage, Player.currentSceneMode);
        // The battle has begun with 132 as the current tutorial, so 131 was passed over without a
        // step.
        Assert.Equal(132, Player.currentTutorialID);
    }

    [Fact]
    public void ReinforcingInTheTutorialSparesHeroesWhoCanFight()
    {
        Open("Lobby", call => call.Gifts.Give(eTableType.UNIT, SpareHero, 1), tutorial: 132);
        BeginAgainInLobby(132);
        WalkUntil(() => seen.Contains(13209));
        // Counted on the server, where a hero used up by the reinforcing would be gone. Both
        // copies have to be there.
        OnServer(call => Assert.Equal(2, call.Info._listUnitInfo.Count(hero => hero._nUnitId == SpareHero)));
    }

    [Fact]
    public void TheFirstBattlesScriptsCanHoldAPartnerBackAndHaltAChainSkill()
    {
        Begin(1);
        Until(() => Teaching != null);
        var battle = (UGameplayInfo_Tutorial)UGameplayInfo.instance!;
        // Kept before JoinEventSetting, which changes the slots: afterwards slot 1 is empty and
        // this pawn is switched off. The join in row 21103 fills slot 1 and leaves slot 2 empty.
        var second = battle.AllRemotePawns[2]!;
        battle.joinType = UGameplayInfo_Tutorial.JoinEventType.JoinSec_1;
        battle.JoinEventSetting();
        Assert.Null(battle.AllRemotePawns[1]);
        Assert.False(second.Object.ActiveSelf);
        battle.OnStartTutoral(21103);
        Until(() => Teaching == null);
        Assert.Same(battle.LeaderRemotePawn, battle.AllRemotePawns[1]!.LeaderPawn);
        Assert.Null(battle.AllRemotePawns[2]);

        battle.ReserveSkillAll();
        battle.StartTask(battle.TutorialChainSkillAction(battle.LeaderRemotePawn!));
        // Both waits are needed: the camera counts as free before the skill starts too, so the
        // second alone would pass at once.
        Until(() => battle.localCamera!.isDisableUpdate);
        Until(() => !battle.localCamera!.isDisableUpdate);
    }

    [Fact]
    public void ALoopDoesNotStartAHeroJoinsAndACutsceneEndsItsStep()
    {
        Begin(111);
        Until(() => Teaching != null);
        Play("key q");
        var battle = (UGameplayInfo_Tutorial)UGameplayInfo.instance!;
        var row = Tables.GetTutorialFlowTable(25101)!;
        // A row that leads to itself would never end, so the battle has to report an error and
        // start no lesson.
        row.next_step_id = row.id;
        ExpectError("25101 doesn't start");
        battle.OnStartTutoral(row.id);
        Assert.Null(Teaching);

        battle.joinType = UGameplayInfo_Tutorial.JoinEventType.JoinSec_2;
        battle.JoinEventSetting();
        Assert.Null(battle.AllRemotePawns[2]);
        battle.OnStartTutoral(21103);
        Until(() => Teaching == null);
        Assert.Same(battle.LeaderRemotePawn, battle.AllRemotePawns[2]!.LeaderPawn);
        battle.joinType = UGameplayInfo_Tutorial.JoinEventType.Travel;
        // Unlike a joining hero, a travelling one keeps its slot: the same pawn is switched off
        // and later on again, which needs this reference to check.
        var traveller = battle.AllRemotePawns[2]!;
        battle.JoinEventSetting();
        Assert.False(traveller.Object.ActiveSelf);
        battle.OnStartTutoral(21103);
        Until(() => Teaching == null);
        Assert.True(traveller.Object.ActiveSelf);
        Assert.Same(traveller, battle.AllRemotePawns[2]);

        // Undoes the loop made above, so that the row can start again and is the only step of its
        // flow.
        row.next_step_id = 0;
        row.img_icon_left = 0;
        row.freeze_check = 1;
        row.cutscene_scene = "CutScene_Selvas";
        row.cutscene_section = "Day";
        battle.OnStartTutoral(row.id);
        Until(() => UCutSceneManager.isActive);
        Play("sleep 2\nclick Skip");
        Until(() => Teaching == null);
        Assert.False(UInputNavMovement.DisableJoystickInput);

        ExpectError("There is no cut-scene Nowhere");
        row.cutscene_scene = "Nowhere";
        battle.OnStartTutoral(row.id);
        // A cutscene that can't be found must still end the step, and leave neither the joystick
        // locked nor the clock stopped.
        Until(() => Teaching == null);
        Assert.False(UInputNavMovement.DisableJoystickInput);
        Assert.Equal(1, Clock.Scale);

        // The dialog about a refusal has one way on: to send it again.
        RefuseRequest(battle.OnStageClear);
        Until(() => Player.currentTutorialID == 112);
    }
}
