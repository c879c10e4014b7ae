/*
 * Checks how two kinds of singleton find their instance. One takes the first component in the
 * scenes and makes its own when there is none, the other only takes an enabled one that has been
 * placed. Each test fills the world, reads Instance and compares.
 */
using Kestrin.Engine;

namespace Kestrin.Client.Tests;

public class SingletonTests : WorldTest
{
    sealed class Manager : Singleton<Manager>;

    sealed class Placed : SingletonForGameObject<Placed>;

    [Fact]
    public void It_is_made_when_first_asked_for_and_stays()
    {
        var manager = Manager.Instance;
        Assert.Same(manager, Manager.Instance);
        Assert.Equal($"(singleton) {typeof(Manager).FullName}", manager.Name);
        Assert.Same(World.Survivors, manager.Object.Scene);
    }

    [Fact]
    public void The_first_in_the_scenes_is_taken_instead()
    {
        var first = new SceneObject().Add<Manager>();
        new SceneObject().Add<Manager>();
        Assert.Same(first, Manager.Instance);
        Assert.Equal(2, World.FindAll<Manager>().Count);
    }

    [Fact]
    public void After_a_reset_the_old_one_is_gone_at_once()
    {
        var old = Manager.Instance;
        Manager.ReinstanceSingleton();
        Assert.False(old.Lives());
        Assert.NotSame(old, Manager.Instance);
        Assert.Single(World.FindAll<Manager>());
    }

    [Fact]
    public void A_placed_one_must_be_enabled_to_count()
    {
        var off = new SceneObject();
        // The object is inactive while the component is added, so the component is already
        // disabled when the object becomes active.
        off.SetActive(false);
        off.Add<Placed>().Enabled = false;
        off.SetActive(true);
        // Null shows that this kind makes nothing by itself.
        Assert.Null(Placed.Instance);
        var on = new SceneObject().Add<Placed>();
        new SceneObject().Add<Placed>();
        Assert.Same(on, Placed.Instance);
        Assert.Same(World.Survivors, on.Object.Scene);
    }
}
