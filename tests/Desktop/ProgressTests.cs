/*
 * Opens a screen with a chosen progress or tutorial through the helpers of ScreenTest, then
 * compares the client's state in Player with the server's or with the game tables. Each test that
 * uses a world must call Open before it reads Player.
 */
using Kestrin.Data;
using Kestrin.Server;

namespace Kestrin.Desktop.Tests;

/// <summary>What developers' options and steps make of an account.</summary>
public sealed class ProgressTests : ScreenTest
{
    [Theory]
    [InlineData(10011, 1)]
    [InlineData(20051, 4)]
    [InlineData(50091, 20)]
    [InlineData(30151, 32)]
    [InlineData(50191, 41)]
    [InlineData(50291, 60)]
    public void An_account_with_progress_is_as_strong_as_its_next_stage_asks(int stage, int level)
    {
        Open("Lobby", progress: stage);
        Play("sleep 2");

        // The tag hero comes on top of what the stages are measured for.
        List<long> team = [];
        OnServer(call => team.AddRange(call.Info._listTeamInfo.Take(3).Select(slot => slot.UnitNo)));
        // Title 0 is left out because several heroes may carry it; any other title may be worn by
        // one hero only.
        OnServer(call => Assert.Distinct(call.Info._listUnitInfo.Select(hero => hero._nTitleId).Where(title => title != 0)));
        var power = team.Sum(no => Player.GetFightingPower(Player.netPlayerData.FindUnitData(no)));
        // The bounds are relative to the stage: a needed strength of 2 gives 17400, so the team
        // must total between 18270 and 23490.
        var needed = 8700 * HeadStart.NeededStrength(AdventureRules.StepOf(Server.Game.Tables, stage));
        Assert.InRange(power / needed, 1.05, 1.35);
        Assert.Equal(level, Player.netPlayerData.userLevel);
        Assert.Equal(stage, Player.playerSceneData.GetFarAwayWorldMapStage());
    }

    [Fact]
    public void A_tutorial_can_be_current_from_the_start()
    {
        Open("Preparing", tutorial: 112);
        Assert.Equal((112, 11201), (Player.currentTutorialID, Player.currentTutorialFlowID));
    }

    /// <summary>
    /// A null means that no stage has to be cleared before the tutorial.
    /// </summary>
    [Theory]
    [InlineData(1, null)]
    [InlineData(111, null)]
    [InlineData(112, 10011)]
    [InlineData(131, 10021)]
    [InlineData(231, 20051)]
    [InlineData(5007, 20061)]
    public void A_tutorial_begins_where_players_meet_it(int tutorial, int? cleared) =>
        Assert.Equal(cleared, TutorialRun.StageBefore(Server.Game.Tables, tutorial));

    [Fact]
    public void Later_moves_the_game_and_its_server_alike()
    {
        // Both clocks are read before anything is played, and only their advances are compared, so
        // a constant offset between them would not matter.
        Open("Preparing");
        var before = Player.GetNowTime();
        var serverBefore = Server.Game.Now;
        Play("later 7d\nsleep 30");
        // Seven days and 30 seconds are about 7.00035 days, so the range proves that the skip and
        // the sleep both counted.
        Assert.InRange((Player.GetNowTime() - before).TotalDays, 7.0003, 7.0004);
        Assert.Equal(Player.GetNowTime() - before, Server.Game.Now - serverBefore);
    }
}
