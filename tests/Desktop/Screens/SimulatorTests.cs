using Kestrin.Client;
using Kestrin.Client.Battle;
using Kestrin.Client.Simulator;
using Kestrin.Engine;
using static Kestrin.Client.Battle.UGameplayInfo_Maze;

namespace Kestrin.Desktop.Tests;

/// <summary>The developers' battles, which need no server.</summary>
public sealed class SimulatorTests : GameTest
{
    static UGamePlayInfo_AdventureSimulation? Stage => UGameplayInfo.instance as UGamePlayInfo_AdventureSimulation;

    static void WaitForZone(int zone) =>
        Until(() => Stage is { gameplayHUD.IsPlayingCinematic: false } stage && stage.StageSceneTable?.id == zone);

    [Fact]
    public void AStageIsFoughtSteppedThroughAndRevived()
    {
        World.Load("Simulator");
        WaitForZone(10091);
        Until(() => Stage!.AllRemotePawns.Any(hero => hero?.LogTotalAttack > 0));
        var leader = Stage!.LeaderRemotePawn!.NetUnitData!;
        Assert.Equal([2, 1, 1], leader.skillLevels);
        Assert.Equal(10, leader.unitLevel);
        Assert.NotNull(ULocalPlayer.Instance.netPlayerData.FindOrbData(leader.EquipOrb[0]));
        Assert.Contains(GameMaster.Instance!.battleLogMessages, line => line.message.Contains("님에게"));

        var second = Stage.StageSceneTable!.next_scene;
        Play("click 다음 씬으로 이동");
        WaitForZone(second);
        Play("sleep 1");
        Stage.OnTimeOver();
        Play("sleep 1\nclick 부활\nsleep 0.5");
        Assert.False(Stage.LeaderRemotePawn!.IsDeath);
        Play("click 이전 씬으로 이동");
        WaitForZone(10091);

        Stage.OnStageClear();
        Assert.True(Stage.clearTypeData.HasFlag(Data.UGameDefine.STAGE_CLEAR_TYPE_ORDER.First));
        Play("sleep 3");
    }

    [Fact]
    public void AVersusBattleShowsItsResultAndBeginsAnew()
    {
        World.Load("SimulatorVersus");
        Until(() => UGameplayInfo.instance is UGameplayInfo_PVPSimulation { isEnableChainSkill: true });
        var battle = (UGameplayInfo_PVPSimulation)UGameplayInfo.instance!;
        Assert.Equal([1, 0, 3, 0, 0, 6], battle.matchRemotes.Select(hero => hero?.NetUnitData?.unitNo ?? 0));
        battle.MatchLeaderRemote!.SubtractHealthPoint(int.MaxValue);
        Play("wait button_Go_PVPLobby\nsleep 1\nexpect Victory\nclick 다시 시작");
        Until(() =>
            UGameplayInfo.instance is UGameplayInfo_PVPSimulation { MatchLeaderRemote.IsDeath: false } next && next != battle
        );
    }

    [Fact]
    public void APresetThatIsAddedTwiceIsKeptAsTwoCopies()
    {
        var presets = new GameMaster_UnitPresetDataManager();
        var party = new GameMaster_UnitPresetData();
        party.unitStatus[0].orbDatas[0].enchantCount = 3;
        presets.AddPresetData(party);
        presets.AddPresetData(party);
        party.unitStatus[0].orbDatas[0].enchantCount = 5;
        Assert.True(presets.SetUpdatePresetData(party));
        Assert.Equal([3, 5], presets.PresetDatas.Select(preset => preset.unitStatus[0].orbDatas[0].enchantCount));
    }

    [Fact]
    public void AMazeReachesEveryCellByOneWay()
    {
        World.Load("Maze");
        Until(() => World.Find<UGameplayInfo_Maze>() != null);
        var maze = World.Find<UGameplayInfo_Maze>()!;
        Assert.DoesNotContain((Direction)0, maze.grid.Cast<Direction>());
        Assert.Equal(121, maze.obstacles.Count);
        Assert.Equal(100, maze.Observers.Length);
        Assert.Equal(10, maze.obstacles.Count(wall => wall.Transform.Position.X == -8));
    }
}
