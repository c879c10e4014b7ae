/*
 * Loads the first stage with the ambush script in place of its own spawns and checks the traps,
 * monsters, light and barrier along its way. In AmbushTests the constructor prepares the battle
 * with one hero; each test then sets the leader down at a distance along Z, which sets off the
 * event there, and runs until the effect shows or the time is up. ZoneLightTests loads the same
 * script with two heroes and only compares the colours of their materials.
 */
using System.Numerics;
using Kestrin.Client.Battle;
using Kestrin.Engine;

namespace Kestrin.Client.Tests;

/// <summary>The proving script <c>proving/ambush</c>, played as the first stage's own.</summary>
public class AmbushTests : BattleFixture
{
    /// <summary>
    /// Standing here sets off both the shade and the barrier.
    /// </summary>
    static readonly Vector3 Tripwire = new(0, 0, 9);

    public AmbushTests()
    {
        // The row must be changed before Load, which takes the stage's spawns from it.
        SetRow("stage_scene", FirstStage, "spawn_prefeb=templates/proving/ambush");
        Load(FirstStage, 111);
        WaitForOpening();
        HoldStill();
    }

    static float Health => Leader.MyActorStat!.Union_HealthRatio;

    [Theory]
    [InlineData(6.5f)] // the bolt
    [InlineData(9)] // the arrow
    [InlineData(11.5f)] // the shot that swerves
    [InlineData(14.5f)] // the fire that is thrown
    [InlineData(16.2f)] // the hunter
    [InlineData(26)] // the hunter, who also waits behind the keeper
    [InlineData(18.5f)] // the frost
    [InlineData(21.5f)] // the mire, which poisons
    public void A_fire_point_strikes_the_leader_who_sets_off_its_event(float along)
    {
        Run(2);
        // Health must still be full after a while at the start, so that the loss below can only
        // come from the new place.
        Assert.Equal(1, Health);
        Leader.ActorPosition = new Vector3(0, 0, along);
        RunUntil(() => Health < 1, 3);
    }

    [Fact]
    public void Help_comes_to_the_keeper_when_the_leader_stands_behind_it()
    {
        Run(3);
        Leader.ActorPosition = new Vector3(0, 0, 29);
        // Gives null until the script has spawned a monster with this key, so it can be asked
        // again and again.
        AMonsterPawn? Monster(int key) => World.FindAll<AMonsterPawn>().FirstOrDefault(pawn => pawn.spawnUniqueKey == key);
        RunUntil(() => Monster(102) != null, 4);
        Assert.Equal(2, Vector3.Distance(Monster(101)!.ActorPosition, Monster(102)!.ActorPosition), 0.3);
    }

    [Fact]
    public void The_shade_tints_the_leader_and_the_barrier_closes_the_way_back()
    {
        var skin = Leader.mySkinnedMeshRenderer!.Material!;
        var start = Leader.ActorPosition with { Z = -2 };
        // Searches a way from the tripwire back to a point behind the start. The barrier counts as
        // closed when no path is left.
        bool IsOpen() => Navigation.FindPath(Tripwire, start, []);
        Assert.True(IsOpen());

        Leader.ActorPosition = Tripwire;
        RunUntil(() => skin.Color == World.Find<AAmbientLight_Collider>()!.mainColor, 1);
        RunUntil(() => !IsOpen(), 4);

        Leader.ActorPosition = new Vector3(0, 0, 15);
        // Further on, outside the shade, the leader must get the scene's own colour back.
        RunUntil(() => skin.Color == World.Find<AAmbientLight_Scene>()!.mainColor, 2);
    }
}

/// <summary>The same script's light, on two heroes.</summary>
public class ZoneLightTests : BattleFixture
{
    [Fact]
    public void The_zones_light_tints_everybody_but_her_who_brings_a_lamp()
    {
        SetRow("stage_scene", FirstStage, "spawn_prefeb=templates/proving/ambush");
        Load(FirstStage, 111, 701);
        WaitForOpening();
        var light = World.Find<AAmbientLight_Scene>()!.mainColor;
        var tinted = World
            .FindAll<ARemotePawn>()
            .Where(hero => hero.mySkinnedMeshRenderer!.Material!.Color == light)
            .Select(hero => hero.UnitTableID);
        // Both heroes stand in the same light; 701 must keep another colour than the scene's.
        Assert.Equal([111], tinted);
    }
}
