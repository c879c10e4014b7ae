/*
 * Runs the developers' simulator scenes without a server: stage battles, versus battles, mazes,
 * the stored party presets and the log viewer. Most battle tests load a scene, wait until
 * GameMaster or the wanted zone is there, change settings or call the battle directly, and then
 * wait for the outcome. UGameplayInfo.instance is replaced when a zone or battle begins anew, so
 * the tests read it again after a change or compare it with the earlier object. The preset tests
 * work on the managers and the storage alone.
 */
using System.Text;
using Kestrin.Client;
using Kestrin.Client.Battle;
using Kestrin.Client.Simulator;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Battle.UGameplayInfo_Maze;

namespace Kestrin.Desktop.Tests;

/// <summary>The developers' battles, which need no server.</summary>
public sealed class SimulatorTests : GameTest
{
    /// <summary>Seconds for a way through every cell of the maze.</summary>
    const int LongestWalk = 400;

    /// <summary>
    /// Null while no battle runs or one of another kind does. It is looked up at each use, so it
    /// follows the move to another zone.
    /// </summary>
    static UGamePlayInfo_AdventureSimulation? Stage => UGameplayInfo.instance as UGamePlayInfo_AdventureSimulation;

    /// <summary>
    /// The zone counts as reached only when its opening scene is over as well, since a test would
    /// otherwise act while the game is still showing it.
    /// </summary>
    static void WaitForZone(int zone) =>
        Until(() => Stage is { gameplayHUD.IsPlayingCinematic: false } stage && stage.StageSceneTable?.id == zone);

    void WalkUntil(Func<bool> isThere)
    {
        // The condition is tried before each second of play, so nothing is played when it already
        // holds. The check after the loop also accepts what came true in the last second.
        for (var second = 0; second < LongestWalk && !isThere(); second++)
            Play("sleep 1");
        Assert.True(isThere());
    }

    [Fact]
    public void AStageIsFoughtSteppedThroughAndRevived()
    {
        World.Load("Simulator");
        WaitForZone(10091);
        // It goes on while the developer reads its log elsewhere.
        World.SetFocus(false);
        Until(() => Stage!.AllRemotePawns.Any(hero => hero?.LogTotalAttack > 0));
        World.SetFocus(true);
        var leader = Stage!.LeaderRemotePawn!.NetUnitData!;
        Assert.Equal([2, 1, 1], leader.skillLevels);
        Assert.Equal(10, leader.unitLevel);
        // The orb that the leader wears must also be found among the player's own orbs, not just
        // as a number on the hero.
        Assert.NotNull(ULocalPlayer.Instance.netPlayerData.FindOrbData(leader.EquipOrb[0]));
        Assert.Contains(GameMaster.Instance!.battleLogMessages, line => line.message.Contains("님에게"));

        // The next zone's number is read before the click, because Stage belongs to another zone
        // afterwards. The button's Korean text means "go to the next scene"; the ones below mean
        // "revive" and "go to the previous scene".
        var second = Stage.StageSceneTable!.next_scene;
        Play("click 다음 씬으로 이동");
        WaitForZone(second);
        Play("sleep 1");
        Stage.OnTimeOver();
        Play("sleep 1\nclick 부활\nsleep 0.5");
        Assert.False(Stage.LeaderRemotePawn!.IsDeath);
        Play("click 이전 씬으로 이동");
        WaitForZone(10091);

        // The leader loses three quarters of the health first. Without that, the last check would
        // pass even if clearing the stage and moving on restored nothing.
        Stage.LeaderRemotePawn!.SubtractHealthPoint(Stage.LeaderRemotePawn.MyActorStat!.Union_HealthPoint * 3 / 4);
        UInGamePlayerData.instance!.IsGameplayOver = true;
        Stage.OnStageClear();
        Assert.True(Stage.clearTypeData.HasFlag(UGameDefine.STAGE_CLEAR_TYPE_ORDER.First));
        Play("sleep 3\nclick 다음 씬으로 이동");
        WaitForZone(second);
        Assert.InRange(Stage.LeaderRemotePawn!.MyActorStat!.Union_HealthRatio, 0.9f, 1);
    }

    [Fact]
    public void AFieldWithoutAPartyHasNoOpeningAndNoChainSkill()
    {
        World.Load("Simulator");
        Until(() => GameMaster.Instance != null);
        // Table number 0 leaves the first place of the party empty. It has to be set as soon as
        // GameMaster exists, before the battle is built from these settings.
        GameMaster.Instance!.startUnitStatus[0].unitTableID = 0;
        Until(() =>
        {
            // Checked at each poll, so a single moment with the clock held back fails the test.
            // While there is no stage yet, the pattern doesn't match and the wait goes on.
            Assert.False(Stage is { gameplayHUD.isEnableGameplayTime: false });
            return UInGamePlayerData.instance is { playTime: > 0 };
        });
        Assert.Null(World.Find<UIChainGauge>());
    }

    [Fact]
    public void AGuildRaidsBossIsUnhurtAndThePauseMayLastForHours()
    {
        const int raid = 300001;
        World.Load("Simulator");
        Until(() => GameMaster.Instance != null);
        var player = ULocalPlayer.Instance;
        // The raid and its theme are written to the player's scene data before the scene is
        // loaded, because the new battle takes its zone from there.
        player.playerSceneData.firstStageSceneTableID = raid;
        player.playerSceneData.stageGroupID = (int)UGameDefine.STAGE_THEME_GROUP_ID.Guild_Raid;
        player.SetLoadingToNextScene(
            UGameDefine.ESceneModeType.Scene_InGameAdventureSimulation,
            UGameTableManager.Instance.GetStageScene(raid)!.scene_file
        );
        WaitForZone(raid);
        Until(() => Stage!.SceneSpawnMonsters.Any(monster => monster.IsBossMonster));
        // The tolerance accepts a ratio down to 0.8, as the party may have landed its first blows
        // by now.
        Assert.Equal(1, Stage!.SceneSpawnMonsters.Single(monster => monster.IsBossMonster).MyActorStat!.Union_HealthRatio, 0.2f);
        // The battle now seems to have begun an hour ago; continuing from the pause must still
        // close the menu and let the battle go on.
        player.playerSceneData.ingameStartDateTime = Clock.UtcNow.AddHours(-1);
        Stage!.OnShowPauseMenu();
        Stage.OnContinueGameplay();
        Assert.False(Stage.gameplayHUD!.uiPauseMenu!.IsShow);
        Stage.OnUserGiveupGameplay();
        Assert.True(Stage.LeaderRemotePawn!.IsDeath);
    }

    [Fact]
    public void AVersusBattleShowsItsResultAndBeginsAnew()
    {
        World.Load("SimulatorVersus");
        Until(() => GameMaster.Instance != null);
        GameMaster.Instance!.matchTacticsData.basicAIData.skillRemainTime = 5;
        // Health below 0 can't occur, so this condition keeps the last unit from using its skill
        // by tactics. That gives the reservation checked at the end its meaning.
        var never = GameMaster.Instance.localTacticsData.basicAIData.unitSkillUseControlData[^1].skillCondition_Main;
        never.isEnable = true;
        never.SetData(0, UGameDefine.SkillUseConditionType.MaxHP_Less, 0, isDisableSameType: false);
        Until(() => UGameplayInfo.instance is UGameplayInfo_PVPSimulation { isEnableChainSkill: true });
        var battle = (UGameplayInfo_PVPSimulation)UGameplayInfo.instance!;
        // An empty place counts as 0, so three heroes stand in the first, third and sixth of six
        // places, each numbered by its place.
        Assert.Equal([1, 0, 3, 0, 0, 6], battle.matchRemotes.Select(hero => hero?.NetUnitData?.unitNo ?? 0));
        Assert.Equal(5, battle.MatchTacticsData.basicAIData.skillRemainTime);
        Assert.Equal(1006, battle.PlayerLeaderRemote!.NetUnitData!.EquipEmblem[0]);
        Assert.Equal(217, battle.GetLocalRemotes()[1]!.UnitVisualTable!.id);
        battle.MatchLeaderRemote!.SubtractHealthPoint(int.MaxValue);
        Play("wait button_Go_PVPLobby\nsleep 1\nexpect Victory\nclick 다시 시작");
        // The old battle may still be the current one right after the click, so the wait asks for
        // a different object whose enemy leader lives.
        Until(() =>
            UGameplayInfo.instance is UGameplayInfo_PVPSimulation { MatchLeaderRemote.IsDeath: false } next && next != battle
        );

        // The simulator tries a chain skill as soon as it can, also against the tactics.
        battle = (UGameplayInfo_PVPSimulation)UGameplayInfo.instance!;
        // The gauge is filled only when chain skills are allowed and the leader has an enemy, as
        // the skill needs both to be tried.
        Until(() => battle.isEnableChainSkill && battle.PlayerLeaderRemote!.GetEnemy() != null);
        battle.PlayerLeaderRemote!.SetChainGauge(battle.PlayerLeaderRemote.ChainGaugeMax, true);
        Assert.True(battle.playerRemotes[5]!.MySkillSystemForRemote!.IsReserveSkill);
    }

    [Fact]
    public void ThePresetsNameOrbsAndOfferCostumes()
    {
        World.Load("Simulator");
        Until(() => GameMaster.Instance != null);
        var orb = UGameTableManager.Instance.GetOrbTable(1011)!;
        Assert.Matches(@"^[\w ']+ \+3 \[[\w ]+\]$", GameMaster_OrbDataManager.GetOrbName(orb, 3, isShowGrade: true));
        // The sign of the number matters: the same ability, positive and negative, must give two
        // different texts.
        Assert.NotEqual(
            GameMaster_OrbDataManager.GetOrb_PrefixAbility(1051),
            GameMaster_OrbDataManager.GetOrb_PrefixAbility(-1051)
        );
        List<int> costumes = [];
        // The result is the number of costume places, and the list receives their ids, with 0 for
        // a place without one. Unit 1 has none, so the result is 0.
        Assert.Equal(3, GameMaster_UnitPresetDataManager.GetCostumeData(211, costumes, []));
        Assert.Equal([0, 0, 217], costumes);
        Assert.Equal(0, GameMaster_UnitPresetDataManager.GetCostumeData(1, costumes, []));
    }

    [Fact]
    public void APresetThatIsAddedTwiceIsKeptAsTwoCopies()
    {
        var presets = new GameMaster_UnitPresetDataManager();
        var party = new GameMaster_UnitPresetData();
        party.unitStatus[0].orbDatas[0].enchantCount = 3;
        presets.AddPresetData(party);
        presets.AddPresetData(party);
        // The stored presets must not share data with the party: this change alone reaches
        // neither. The update then finds the copy added last, so the first keeps 3 and the second
        // gets 5.
        party.unitStatus[0].orbDatas[0].enchantCount = 5;
        Assert.True(presets.SetUpdatePresetData(party));
        Assert.Equal([3, 5], presets.PresetDatas.Select(preset => preset.unitStatus[0].orbDatas[0].enchantCount));

        presets.SaveData();
        // A second manager starts empty, so what it holds after loading can only come from the
        // saved file.
        var later = new GameMaster_UnitPresetDataManager();
        later.LoadData();
        Assert.Equal(presets.PresetDatas.Select(preset => preset.guid), later.PresetDatas.Select(preset => preset.guid));
        Assert.Equal(5, later.PresetDatas[1].unitStatus[0].orbDatas[0].enchantCount);
    }

    /// <summary>
    /// Only the last case is broken JSON. The others parse, but hold a null or a number where an
    /// object or list belongs, so reading has to check the content as well.
    /// </summary>
    [Theory]
    [InlineData("null")]
    [InlineData("[null]")]
    [InlineData("""[{"unitStatus":[null]}]""")]
    [InlineData("""[{"unitStatus":[{"orbDatas":[null]}]}]""")]
    [InlineData("""[{"unitStatus":3}]""")]
    [InlineData("[{")]
    public void ADamagedFileOfPresetsIsNamedAndChangesNothing(string stored)
    {
        const string file = "Assets/Editor/BattleSimulation/Data/UnitPresetData.json";
        Storage.Data.Write(file, Encoding.UTF8.GetBytes(stored));
        var presets = new GameMaster_UnitPresetDataManager();
        // This preset must survive the failed load; an empty list or a half-read one would show
        // that the load had already changed something. The expected error is announced before the
        // load that reports it.
        presets.AddPresetData(new());
        ExpectError($"{file} can't be read");
        presets.LoadData();
        Assert.Single(presets.PresetDatas);
    }

    [Fact]
    public void TheListOfLogLinesOpensOverEverythingAndCloses()
    {
        World.Load("DebugOverlays");
        Play("click Log\nexpect Info: Line 1 of 1000\nsleep 2");
        // What is being read doesn't run away from the newest lines.
        Play(
            "drag 600,500 600,200\nsleep 0.1\nexpect Info: Line 110 of 1000\nsleep 1\nexpect Info: Line 110 of 1000\nclick Hide"
        );
        Assert.False(UDebuggingGUI.IsShowInGameLog);
        Play("click Bundles\nexpect Loaded AssetBundle Count : 0\nclick Hide\nexpect Start");
    }

    [Fact]
    public void TheLinesOfALogGrowWithTheScreen()
    {
        Assert.Equal(35, LogViewer.text_height);
        Graphics.FitTo(4, 3);
        // 46 is the whole part of 35 * 4 / 3, the growth from a screen 720 units high to one of
        // 960.
        Assert.Equal(46, LogViewer.text_height);
    }

    [Fact]
    public void APartyFightsInAMazeAndFindsItsPortal()
    {
        World.Load("MazeBattle");
        WaitForZone(10021);
        var battle = Stage!;
        var maze = World.Find<UGameplayInfo_Maze>()!;
        var portal = battle.SceneMoveDestination!;
        // The distance from the start, counted in walls, gives the cell. Rows run towards negative
        // Z, so an offset of 2 walls in X and -3 in Z means grid[2, 3]. Rounding absorbs small
        // differences in position.
        var cell = (portal.Position - battle.PlayerSpawnPosition) / maze.wallSize;
        Assert.True(portal.Object.ActiveSelf);
        Assert.True(maze.grid[(int)MathF.Round(cell.X), (int)MathF.Round(-cell.Z)].HasFlag(Direction.S | Direction.E));
        Assert.All(maze.navObservers, observer => Assert.Contains(observer.Get<NavAgent>(), battle.Observers));
        // No wall may stand between the leader and another hero at the start. OfType leaves out
        // the empty places of the party.
        Assert.All(
            battle.GetLocalRemotes().OfType<ARemotePawn>(),
            hero => Assert.False(Navigation.Ray(battle.LeaderRemotePawn!.ActorPosition, hero.ActorPosition, out _))
        );

        // The way to the portal need not pass the monsters, so the party is sent to them first.
        UInGamePlayerData.instance!.saveInGameplayRemainTime = LongestWalk * 2;
        // With the portal switched off, a party that happens to cross it can't leave before it has
        // fought.
        portal.Object.SetActive(false);
        battle.SetChangeAutoType(UGameDefine.EBattleGameAutoType.Auto, isForce: true);
        battle.LeaderRemotePawn!.MoveGoalTarget = battle.SceneSpawnMonsters[0].Transform;
        WalkUntil(() => ULocalPlayer.Instance.gameplayBattleLog.total_attack > 0);
        portal.Object.SetActive(true);
        battle.LeaderRemotePawn.MoveGoalTarget = portal;
        // Going through the portal replaces the battle object, so the walk ends when Stage is no
        // longer the one remembered.
        WalkUntil(() => Stage != battle);
        WaitForZone(10022);
        Assert.Null(World.Find("MazeWall"));
    }

    [Fact]
    public void AMazeReachesEveryCellByOneWay()
    {
        World.Load("Maze");
        Until(() => World.Find<UGameplayInfo_Maze>() != null);
        var maze = World.Find<UGameplayInfo_Maze>()!;
        Assert.DoesNotContain((Direction)0, maze.grid.Cast<Direction>());
        // Ten by ten cells have 2 * 10 * 11 = 220 places for a wall. Joining 100 cells by exactly
        // one way opens 99 of them and leaves 121; a loop would leave fewer, a cell shut off would
        // leave more.
        Assert.Equal(121, maze.obstacles.Count);
        Assert.Equal(100, maze.Observers.Length);
        // Ten walls in one line close a whole side of the maze, so the party can't walk out there.
        Assert.Equal(10, maze.obstacles.Count(wall => wall.Transform.Position.X == -8));
    }
}
