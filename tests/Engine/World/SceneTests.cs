/*
 * Checks how World loads, holds, replaces and unloads scenes, and that a steady frame allocates no
 * memory. A scene is a name in a SceneList with a callback that fills it. Asking for a load or an
 * unload only notes the wish, and a later step carries it out, so the tests step the world before
 * they look at the result. Finder records what World.Find saw at the moment of its creation hook.
 */
using System.Collections;

namespace Kestrin.Engine.Tests;

using World = Kestrin.Engine.World;

public class SceneTests : WorldTest
{
    [Fact]
    public void The_first_created_hook_finds_all_objects_of_the_scene()
    {
        World.AddScenes(
            new SceneList
            {
                ["Pair"] = scene =>
                {
                    foreach (var name in new[] { "first", "last" })
                    {
                        var o = SceneObject.Template(name);
                        // The two look for each other, so whichever is created first succeeds only
                        // if the other is already in the scene.
                        o.Add<Finder>().Wanted = name == "first" ? "last" : "first";
                        scene.Take(o);
                    }
                },
            }
        );
        // Registered as "Pair", loaded as "PAIR" and unloaded as "pair": the case of a scene's
        // name doesn't matter. With the clock's scale at 0, the load still has to finish in one
        // step.
        var load = World.LoadAdditive("PAIR");
        Clock.Scale = 0;
        World.Step();
        Assert.True(load.IsDone);
        Assert.All(World.FindAll<Finder>(), finder => Assert.True(finder.Found));
        World.Unload("pair");
        World.Step();
        Assert.Null(World.Find("first"));
    }

    [Fact]
    public void What_is_kept_while_its_scene_is_put_together_is_active()
    {
        World.AddScenes(new SceneList { ["Keeper"] = _ => World.KeepOverLoads(new SceneObject("manager")) });
        World.Load("Keeper");
        Until(() => World.LoadsPending == 0);
        Assert.True(World.Find("manager")?.ActiveInHierarchy);
    }

    [Fact]
    public void A_scene_asked_for_in_the_last_frame_is_not_looked_for()
    {
        World.Load("Next");
        // No scene called "Next" is registered. The posted Quit runs in a step, and the load must
        // not be left pending after it.
        World.Post(World.Quit);
        Steps(2);
        Assert.Equal(0, World.LoadsPending);
    }

    sealed class Finder : Component
    {
        public string Wanted = "";
        public bool Found;

        public override void OnCreated() => Found = World.Find(Wanted) != null;
    }

    [Fact]
    public void Old_objects_are_gone_before_the_new_scene_wakes_and_a_missing_scene_ends_its_load()
    {
        ExpectError("There is no scene 'Nowhere'");
        World.AddScenes(
            new SceneList
            {
                ["New"] = scene =>
                {
                    var o = SceneObject.Template("new");
                    o.Add<Finder>().Wanted = "old";
                    scene.Take(o);
                },
            }
        );
        _ = new SceneObject("old");
        World.Load("New");
        var missing = World.LoadAdditive("Nowhere");
        // Load leaves the old object in place until the step. Finder then looks for it while the
        // new scene is created, and must not find it any more.
        Assert.NotNull(World.Find("old"));
        World.Step();
        Assert.False(World.Find<Finder>()!.Found);
        Assert.Equal("New", World.Active!.Name);
        Assert.True(missing.IsDone);
        Assert.Contains(Errors, error => error.Contains("Nowhere"));
    }

    [Fact]
    public void A_held_load_waits_at_nine_tenths()
    {
        World.AddScenes(new SceneList { ["Big"] = _ => { } });
        var load = World.LoadAsync("Big");
        load.AllowActivation = false;
        Steps(3);
        Assert.False(load.IsDone);
        // The load stops at this value until activation is allowed, and then needs one more step.
        Assert.Equal(0.9f, load.Progress);
        load.AllowActivation = true;
        Steps(1);
        Assert.True(load.IsDone);
    }

    [Fact]
    public void A_steady_frame_allocates_nothing()
    {
        for (var i = 0; i < 100; i++)
        {
            var walker = new SceneObject("walker").Add<Walker>();
            walker.StartTask("Walk");
        }
        // Work that happens once, such as compiling methods and growing lists, is done in these
        // frames and so stays out of the measurement.
        Steps(100);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Steps(100);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    sealed class Walker : Component
    {
        int steps;

        public override void OnFrame() => Transform.LocalPosition += new System.Numerics.Vector3(0, 0, 0.1f);

        public override void OnLate() => steps++;

        IEnumerator Walk()
        {
            // An even count waits for a frame, an odd one for 0.02 seconds, which is longer than a
            // frame of about 0.0167. Both kinds of wait have to do without allocations.
            while (true)
                yield return steps % 2 == 0 ? null : Wait.Seconds(0.02);
        }
    }
}
