/*
 * Checks which contact hooks are called, in which order, and that bodies fall. Ears write what
 * they hear into one shared list; Step empties it, runs one step and returns the lines as text, so
 * order counts as well as content. The colliders made here lie at the origin and therefore touch
 * from the start.
 */
namespace Kestrin.Engine.Tests;

public class ContactTests : WorldTest
{
    /// <summary>
    /// Static, because the components are created by the engine and know nothing of the test. It
    /// outlives a test, so the constructor clears it.
    /// </summary>
    static readonly List<string> heard = [];

    class Ear : Component
    {
        public override void OnTriggerEnter(Collider other) => heard.Add($"{Name} enter {other.Name}");

        public override void OnTriggerStay(Collider other) => heard.Add($"{Name} stay {other.Name}");

        public override void OnTriggerExit(Collider other) => heard.Add($"{Name} exit {other.Name}");

        public override void OnLate() => heard.Add($"{Name} late");
    }

    [ContactsNeedBody]
    sealed class HeavyEar : Ear;

    public ContactTests() => heard.Clear();

    static SphereCollider Put<T>(string name)
        where T : Component, new()
    {
        var o = new SceneObject(name);
        var collider = o.Add<SphereCollider>();
        collider.IsTrigger = true;
        o.Add<T>();
        return collider;
    }

    static string Step()
    {
        heard.Clear();
        Steps(1);
        // The late lines come with every step and would only clutter the comparison.
        return string.Join(", ", heard.Where(line => !line.EndsWith("late")));
    }

    [Fact]
    public void Both_triggers_hear_of_each_other_until_they_part()
    {
        var a = Put<Ear>("a");
        Put<Ear>("b");
        Assert.Equal("a enter b, b enter a, a stay b, b stay a", Step());
        Assert.Equal("a stay b, b stay a", Step());
        // Off and on between two steps still counts as parting: both hear the exit before the new
        // enter.
        a.Object.SetActive(false);
        a.Object.SetActive(true);
        Assert.Equal("a exit b, b exit a, a enter b, b enter a, a stay b, b stay a", Step());
        // An object that is switched off no longer hears anything, so only b is told.
        a.Object.SetActive(false);
        Assert.Equal("b exit a", Step());
        a.Object.SetActive(true);
        Steps(1);
        // Unlike switching off, destroying a sends b no exit.
        Engine.World.Destroy(a.Object);
        Assert.Equal("", Step());
    }

    [Fact]
    public void The_late_hook_knows_the_first_contact()
    {
        Put<Ear>("a");
        new SceneObject("b").Add<SphereCollider>();
        Steps(1);
        // Enter and stay both come in the first step, before the late hook.
        Assert.Equal(["a enter b", "a stay b", "a late"], heard);
    }

    [Fact]
    public void Some_hear_only_with_a_body()
    {
        var a = Put<HeavyEar>("a");
        new SceneObject("b").Add<SphereCollider>();
        Assert.Equal("", Step());
        // The contact already existed when the body was added, so only stay is heard and no enter.
        a.Object.Add<Body>().IsKinematic = true;
        Assert.Equal("a stay b", Step());
    }

    [Fact]
    public void Bodies_fall_unless_time_stands()
    {
        var body = new SceneObject("block").Add<Body>();
        Steps(60);
        // Half of 9.81 times one second squared is 4.9 metres; the range allows for the error of
        // adding up single steps.
        Assert.InRange(body.Transform.Position.Y, -5.1f, -4.8f);
        Clock.Scale = 0;
        var height = body.Transform.Position.Y;
        Steps(10);
        Assert.Equal(height, body.Transform.Position.Y);
    }
}
