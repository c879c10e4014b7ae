/*
 * Plays the stages of the map's reverse world: an island opens a list of stages, followed by the
 * team step, the friend step and the battle. OpenIsland reaches the list and ToTeamStep goes on
 * from there, so the second only works after the first or after a link that opened the list. Tests
 * then check which step and stage the map returns to, and that no window is left blocking it.
 * Daily limits are prepared on the server before the map opens, or are used up by playing.
 */
using Kestrin.Client;
using Kestrin.Client.WorldMap;
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Server;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Desktop.Tests;

public sealed class ReverseWorldTests : MapTest
{
    const int AllOpen = 50291;
    /// <summary>
    /// Starts at the open list and takes its first stage. It ends with a line break, so that
    /// further steps can be appended directly.
    /// </summary>
    const string ToTeamStep = "click reward001/selectBtn\nclick nextStepBtn\nsleep 1\n";

    /// <summary>
    /// Looked up at each use, because a battle in between loads the map anew and an older reference
    /// would no longer be the one on screen.
    /// </summary>
    static ReverseStageIntermissionCtrl Reverse => World.Find<ReverseStageIntermissionCtrl>()!;
    /// <summary>
    /// Needs a selected stage, so it is read from the team step onwards.
    /// </summary>
    static int Stage => Reverse.teamSettingCtrl.selectStageSlot.StageID;

    void OpenIsland(string island, int progress = AllOpen, Action<Call>? given = null)
    {
        OpenMap(progress, given);
        Play($"click reverseWorldBtn\nsleep 3\nclick Button ({island})\nsleep 0.5");
    }

    static void UseUpToday(Call call)
    {
        var progress = call.Get<StageProgress>();
        // Turning to today comes first, so that the counts below are written for the current day.
        progress.TurnTo(call.Now);
        // Fills the groups 10, 20 and so on up to 70 with three clears each, so whichever of them
        // the day offers has none left.
        for (var group = 10; group <= 70; group += 10)
            progress.ClearsToday[group] = 3;
    }

    [Theory]
    [InlineData("Weekly")]
    [InlineData("Event")]
    [InlineData("Giant")]
    [InlineData("Advent")]
    public void EachKindIsPlayedAndTheBackKeyLeavesEveryStep(string island)
    {
        OpenIsland(island);
        Play(
            "check texts\nclick reward002/selectBtn\nexpect Clear the stage before this one first.\n" + ToTeamStep + "check texts"
        );
        var first = Stage;
        Play("click nextBtn\nclick enterBtn\nwait retryButton 400\nsleep 1\nclick retryButton\nwait GameLoading");
        WaitForMap();
        // The retry leads back to the team step with the same stage, which now counts as cleared.
        // That is why the second stage, refused above, can be selected below.
        Assert.True(Player.playerSceneData.IsClearStage(first));
        Assert.Equal((INTERMISSION_STEP.TeamSetting, first), (Reverse.currentStep, Stage));

        Play("click nextBtn\nkey escape\nsleep 0.5\nkey escape\nsleep 0.5\nclick reward002/selectBtn\nwait nextStepBtn 1");
        Play("key escape\nexpect Back of the map\nsleep 0.5\nkey escape\nsleep 3\nexpect World map");
        AssertNothingBlocks();
    }

    [Fact]
    public void ALinkToAnotherWorldOfTheMapAddsNoPressOnTheWayBack()
    {
        OpenIsland("Giant");
        Play(
            ToTeamStep + "click riruVivCallBtn\nwait shortCutBtn\nsleep 1\nclick shortCutBtn\nsleep 1\nclick Region raid\nsleep 4"
        );
        // One press leads from the raid to the world map and the next one leaves it. A link that
        // had added a step of its own would leave the map on screen after the second.
        Play("click btnGoBack\nsleep 4\nexpect World map\nclick btnGoBack\nsleep 2\nexpect not World map\nexpect Adventure");
        AssertNothingBlocks();
    }

    [Fact]
    public void AutoPlayEndsWithTheLastClearOfTheDay()
    {
        OpenIsland("Weekly");
        Play(ToTeamStep + "click nextBtn\nclick enterBtn\nwait retryButton 400\nsleep 1\nclick retryButton\nwait GameLoading");
        WaitForMap();
        // The first clear was made by hand, and auto play repeats the stage until the day's clears
        // run out. The long waits leave time for whole battles.
        Play("click autoPlayBtn\nclick startBtn\nwait countDownCloseBtn 400\nwait GameLoading 5\nwait oneBtn_Dialog 400");
        Play("expect as often as today allows");
        CloseMessages();
        // Both must be reset: a step left open would cover the map, and auto play left on would
        // carry over to the next stage.
        Assert.Equal((INTERMISSION_STEP.None, false), (Reverse.currentStep, Player.playerSceneData.isAutoPlay));
        Play("key escape\nsleep 3\nexpect World map");
        AssertNothingBlocks();
    }

    [Fact]
    public void AClosedIslandOpensNoList()
    {
        // With this earlier progress the island is still closed, so the click must not open a
        // step.
        OpenIsland("Advent", progress: 10021);
        Assert.Equal(INTERMISSION_STEP.None, Reverse.currentStep);
    }

    [Theory]
    [InlineData(MISS_KIM_LINK_SCENE_DETAIL.Scene_WorldMap_Weekly, "Daily stages")]
    [InlineData(MISS_KIM_LINK_SCENE_DETAIL.Scene_WorldMap_advent, "Advent stages")]
    [InlineData(MISS_KIM_LINK_SCENE_DETAIL.Scene_WorldMap_EventStage_ClassUp_Ragoon, "Event stages")]
    public void EachLinkOpensItsOwnIsland(MISS_KIM_LINK_SCENE_DETAIL link, string island)
    {
        Open("Preparing", progress: AllOpen);
        // Set before the map is opened, because the map follows the link on arrival. The level
        // text shows that the list has stages, not only a title.
        Player.currentRiruVivSceneDetail = link;
        Menus.GoTo(SceneName.WorldMap);
        WaitForMap();
        Play($"expect {island}\nexpect Lv.");
        AssertNothingBlocks();
    }

    [Fact]
    public void ALinkOpensItsIslandAndTheHeroesLeadBackToTheFriendStep()
    {
        Open("Preparing", progress: AllOpen);
        Player.currentRiruVivSceneDetail = MISS_KIM_LINK_SCENE_DETAIL.Scene_WorldMap_Giant;
        Menus.GoTo(SceneName.WorldMap);
        WaitForMap();
        Play(ToTeamStep + "click nextBtn\nclick teamManagerBtn\nwait teamInform\nsleep 0.5\nkey escape\nwait enterBtn");
        // The visit to the heroes must come back to the friend step, not to the list or the team,
        // and with the giant stage still selected.
        Assert.Equal(INTERMISSION_STEP.FriendSetting, Reverse.currentStep);
        Assert.IsType<GiantSlot>(Reverse.teamSettingCtrl.selectStageSlot);
    }

    [Fact]
    public void UsedUpClearsAreBoughtBack()
    {
        OpenIsland("Weekly", given: call => call.Info.Exp = call.Tables.GetAccountTable(50)!.exp_max);
        // Kept from before the battle, since its group, limit and price are compared later on.
        // After the first stage the next button must select the second one: group 10 gives stage
        // 12.
        var group = Reverse.selectStageCtrl.SlotList[0].StageData;
        Play(
            ToTeamStep
                + "click nextBtn\nclick enterBtn\nwait nextStageButton 400\nsleep 1\nclick nextStageButton\nwait GameLoading"
        );
        WaitForMap();
        Assert.Equal(group.openStageGroupID + 2, Stage);
        Assert.Equal(INTERMISSION_STEP.TeamSetting, Reverse.currentStep);
        Play("key escape\nsleep 0.5\n" + ToTeamStep);
        // The next clear brings a level, which is told at once.
        OnServer(call => call.Info.Exp = call.Tables.GetAccountTable(call.Level)!.exp_max);
        // Begins at 1 because the battle above used one clear. With a limit of three, two quick
        // plays follow, and only the first brings the level prepared above.
        for (var clears = 1; clears < group.maxClearCount; clears++)
        {
            Play("click quickPlayBtn\nclick YesButton\nwait acceptBtn\nclick acceptBtn");
            if (clears == 1)
                Play("wait levelUpWindow");
            CloseMessages();
        }
        // Taken just before the purchase, so that the difference is the price of the reset alone.
        var rubies = Rubies;
        Play(
            "key escape\nexpect as often as today allows\ncheck texts\nclick resetBtn\nclick Yes\nexpect The stage is fresh again."
        );
        Play("key escape\nwait reward001 1");
        Assert.Equal(rubies - group.needResetRubyCount, Rubies);
    }

    /// <summary>The link leads to the same screen, where the list lay over the linked page.</summary>
    [Fact]
    public void WhereToGetRubiesLeadsFromTheListToTheMap()
    {
        OpenIsland(
            "Weekly",
            given: call =>
            {
                UseUpToday(call);
                // Both kinds of rubies are emptied, so the reset can't be paid and offers the ways
                // to get some instead.
                call.Info.FreeRuby = call.Info.Ruby = 0;
            }
        );
        Play("click resetBtn\nsleep 0.5\nclick go2\nsleep 1");
        WaitForMap();
        Assert.False(Reverse.selectStageCtrl.rootWindow.ActiveInHierarchy);
        // Another island must take the click, which a list still lying over the map would prevent.
        Play("click Button (InfinityTower)\nwait enterBtn1");
    }

    [Fact]
    public void AnIslandWithoutClearsLeftShowsNoScrollBar()
    {
        OpenIsland("Weekly", given: UseUpToday);
        Play("expect as often as today allows");
        Assert.False(Reverse.selectStageCtrl.stageScrollView.VerticalBar!.Object.ActiveSelf);
    }

    [Fact]
    public void AMapThatStaysOpenOverMidnightOffersTheNewDaysStages()
    {
        OpenIsland("Weekly");
        // Reads the list again at each call, so the three comparisons see what is shown at that
        // moment.
        int Group() => Reverse.selectStageCtrl.SlotList[0].StageData.openStageGroupID;
        var first = Group();
        // The first midnight passes with the list open, which must change by itself. The second
        // passes with the list closed, so the island must offer the new stages when it is opened
        // again.
        Play("later 24h\nsleep 3");
        var second = Group();
        Assert.NotEqual(first, second);

        Play("key escape\nsleep 0.5\nlater 24h\nclick Button (Weekly)\nsleep 2");
        Assert.NotEqual(second, Group());
        // Entering the battle shows that the new stage can be played, not only displayed.
        Play(ToTeamStep + "click nextBtn\nclick enterBtn\nwait buttonPauseMenu");
    }

    [Fact]
    public void TheSlotsThatNoScreenBuildsCanBeFilled()
    {
        Open("GroupSlots");
        Play("click Fill\nsleep 1\nexpect Stage - 1");
        Assert.True(World.Find<WeeklyStageListInSlot>()!.fold.ChildSlotList[0].selectMark.ActiveSelf);
        var rows = World.Find<WeeklyStageListInSlot>()!.fold.ChildSlotList.ConvertAll(row => row.Transform.LocalPosition.Y);
        // Heights fall down the list, so each difference is the space between two rows. Rows at 0,
        // -200 and -300 give 200 and 100 and pass, as the chosen first row has more than 50 extra.
        Assert.True(rows[0] - rows[1] > rows[1] - rows[2] + 50, "The chosen stage has no room for its rewards.");
    }
}
