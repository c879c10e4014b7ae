/*
 * Tests stages by playing them in the engine. The first test loads each scene of the stage table
 * once and lets FaultsOf place every row's script in it, so that one run reports the faults of all
 * stages together. The other two enter a stage through the fixture: one moves heroes onto the
 * portal and watches a drag end, the other follows a material's colour while scenery fades.
 */
using System.Numerics;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Tests;

/// <summary>The scenes and scripts that the Studio makes for the stages.</summary>
public class ZoneTests : BattleFixture
{
    /// <summary>The farthest that a monster looks, with half a metre to spare.</summary>
    const float Sight = 14.5f;
    /// <summary>
    /// The row with this id is spared the sight check in FaultsOf; its ways are checked like the
    /// others.
    /// </summary>
    const int SkillPreview = 100003;

    static Vector3 Tagged(string tag) => World.FindByTag(tag)!.Transform.Position;

    [Fact]
    public void In_every_zone_a_way_leads_from_the_start_over_all_monsters_to_the_goal()
    {
        Tables.LoadFullCSV();
        var rows = Tables.All.OfType<CSVDataTable<UTable_StageScene>>().Single().Rows;
        var faults = new List<string>();
        foreach (var scene in rows.GroupBy(row => row.scene_file))
        {
            World.Load(scene.Key);
            Steps(2);
            Assert.Equal(scene.Key, World.Active!.Name);
            foreach (var row in scene)
                faults.AddRange(FaultsOf(row).Select(fault => $"{row.id} in {scene.Key}: {fault}"));
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    /// <summary>
    /// An iterator, so it works only while the caller's AddRange draws from it: the script is
    /// placed at the first step and destroyed after the last. A caller that stopped early would
    /// leave the script in the scene for the next row.
    /// </summary>
    static IEnumerable<string> FaultsOf(UTable_StageScene row)
    {
        var script = Templates.Place(row.spawn_prefeb)!;
        var triggers = script.Below<ASpawnTriggerGroup>()!.triggerComps;
        var waves = triggers
            .Select(trigger =>
                trigger!.delegateSpawnGroupIDs.SelectMany(id => ASpawnKismet.instance!.FindSpawnGroup(id)!.spawnPoins)
            )
            .Select(points => points.Select(point => point!.Transform.Position).ToArray())
            .ToArray();
        var opening = Tagged(UGameStatices.CONST_TAG_PlayerCinemaMoveTarget);
        var goal = waves.Length > 0 ? World.Find<APortalPoint>()!.Object : World.Find("FightPoint")!;
        // Each neighbouring pair becomes a leg to walk. With waves, the opening comes again after
        // the last monster, so a way back to it must exist too.
        Vector3[] stops =
        [
            World.Find<ARemoteSpawnPoint>()!.Transform.Position,
            opening,
            .. waves.SelectMany(wave => wave),
            waves.Length > 0 ? opening : Tagged(UGameStatices.CONST_TAG_MatchSpawnPoint),
            .. ASpawnKismet.instance!.escapePointGroup!.escapePoints.Select(point => point.Transform.Position),
            .. World.Find("Root_VictoryCinemaTarget")!.Children.Select(mark => mark.Transform.Position),
            goal.Transform.Position,
        ];
        // The first stop serves only as a start. A later one is at fault if it lies exactly at the
        // origin, if Nearest finds nothing within 0.05 of it, or if no path comes from the stop
        // before.
        foreach (var (from, to) in stops.Zip(stops.Skip(1)))
            if (to == Vector3.Zero || !Navigation.Nearest(to, out _, 0.05f) || !Navigation.FindPath(from, to, []))
                yield return $"no way to {to}";
        if (row.id != SkillPreview && waves is [var first, ..] && first.Any(spot => Vector3.Distance(spot, opening) < Sight))
            yield return "the first wave sees the party during the opening";
        World.DestroyNow(script);
    }

    [Fact]
    public void Only_the_leader_finishes_the_zone_at_the_portal_which_lights_once()
    {
        Enter(111, 121);
        HoldStill();
        var portal = World.Active!.Roots.Select(root => root.Get<APortalPoint>()).OfType<APortalPoint>().Single();
        foreach (var isOn in new[] { true, false, true })
            portal.Object.SetActive(isOn);
        Assert.Single(portal.Object.Children);
        // The end of a zone ends a drag, whatever else the kind of battle does then.
        Battle.draggableSkill = new SceneObject().Add<ADraggableSkill>();
        Hero(1).ActorPosition = portal.Transform.Position;
        Steps(2);
        Assert.NotNull(Battle.draggableSkill);
        Leader.ActorPosition = portal.Transform.Position;
        Steps(2);
        Assert.Null(Battle.draggableSkill);
    }

    [Fact]
    public void Tall_scenery_fades_in_real_time_and_gets_its_own_material_back()
    {
        Enter(111);
        var prop = World.Find<ATransparentLevelObject>()!;
        var renderer = prop.Get<Renderer>()!;
        var own = renderer.SharedMaterials;
        Clock.Scale = 0;
        prop.SetAlpha();
        Run(0.25);
        // From 1 down to 0.4 in half a second: 0.7 is the middle, reached although the game clock
        // stands still.
        Assert.Equal(0.7f, renderer.SharedMaterials[0].Color.A, 0.03f);
        Run(0.5);
        Assert.Equal(
            (Shaders.SeeThrough, 0.4f),
            (renderer.SharedMaterials[0].Shader, MathF.Round(renderer.SharedMaterials[0].Color.A, 3))
        );
        prop.RollbackAlpha();
        Run(0.6);
        Assert.Same(own, renderer.SharedMaterials);
        // Still opaque, so the fade has coloured another material than this one.
        Assert.Equal(1, own[0].Color.A);
    }
}
