/*
 * Checks the life of objects and components: copying, hooks, destroying, searching, loading
 * scenes, messages and placement. Probe components write each hook call to a static list, and
 * Calls returns that log as one line and empties it, so a test compares only what has happened
 * since the last read. Tree builds templates from probes, and World.Copy turns them into live
 * objects. Copying runs the created and enabled hooks at once, while the started hooks, the end of
 * destroyed objects and the change of scene wait for the next step.
 */
using System.Runtime.CompilerServices;

namespace Kestrin.Engine.Tests;

using World = Kestrin.Engine.World;

public class ObjectTests : WorldTest
{
    /// <summary>
    /// The log is static and would otherwise still hold the calls of an earlier test.
    /// </summary>
    public ObjectTests() => Probe.Calls.Clear();

    /// <summary>
    /// Reading it clears the log, so a second read gives only newer calls. Tests also read it just
    /// to throw away what the preparation has logged.
    /// </summary>
    static string Calls
    {
        get
        {
            var calls = string.Join(" ", Probe.Calls);
            Probe.Calls.Clear();
            return calls;
        }
    }

    /// <summary>
    /// The first name is the root and the others become its direct children, in the order given. As
    /// these are templates, their probes log nothing until a copy is made.
    /// </summary>
    static SceneObject Tree(params string[] names)
    {
        var root = SceneObject.Template(names[0]);
        root.Add<Probe>();
        foreach (var name in names[1..])
        {
            var child = SceneObject.Template(name);
            child.SetParent(root, keepWorld: false);
            child.Add<Probe>();
        }
        return root;
    }

    [Fact]
    public void A_handler_shows_or_hides_an_object()
    {
        var window = new SceneObject("window");
        // The handler holds target, method name and argument, and calls the method only on Invoke.
        new Handler(window, nameof(SceneObject.SetActive), false).Invoke();
        Assert.False(window.ActiveSelf);
        new Handler(window, nameof(SceneObject.SetActive), true).Invoke();
        Assert.True(window.ActiveSelf);
    }

    /// <summary>Goes as soon as it is there.</summary>
    sealed class Passing : Component
    {
        public override void OnCreated() => World.DestroyNow(this);
    }

    [Fact]
    public void The_copy_of_a_component_is_its_own_although_others_leave_at_once()
    {
        var template = SceneObject.Template("template");
        template.Add<Passing>();
        Probe[] probes = [template.Add<Probe>(), template.Add<Probe>(), template.Add<Probe>()];
        // Only the middle probe has an entry, which marks it. On the copy, Passing removes itself
        // while hooks run and the probes behind it move up by one, so finding the copied component
        // by its old index would give the third probe.
        probes[1].Others = [template];
        Assert.Single(World.Copy(probes[1]).Others);
    }

    /// <summary>
    /// The handler's target lies within the copied object and has to be turned to the copy.
    /// Otherwise firing the copy's event would hide the first window.
    /// </summary>
    [Fact]
    public void What_a_component_has_wired_to_itself_its_copy_does_by_itself()
    {
        var window = new SceneObject("window").Add<Window>();
        window.Closed.Set(window.Hide);
        var copy = World.Copy(window);
        copy.Closed.Fire();
        Assert.Equal((true, false), (window.Object.ActiveSelf, copy.Object.ActiveSelf));
    }

    sealed class Window : Component
    {
        public EventList Closed = new();

        public void Hide() => Object.SetActive(false);
    }

    /// <summary>
    /// Only Marks is reported: a public set that can be assigned is not copied by itself, so both
    /// components would share it. The readonly set and the list next to it must raise no complaint.
    /// </summary>
    sealed class Marked : Component
    {
        public HashSet<int> Marks = [];
        public readonly HashSet<int> Own = [];
        public List<int> Copied = [];
    }

    [Fact]
    public void A_field_that_copies_would_share_is_named()
    {
        ExpectError("Marked.Marks");
        World.Copy(new SceneObject("list").Add<Marked>());
        Assert.Single(Errors);
    }

    /// <summary>What a continuation may try while the game goes on.</summary>
    static readonly Dictionary<string, Action<SceneObject>> changes = new()
    {
        ["make"] = _ => new SceneObject("new"),
        ["make below"] = o => new SceneObject("new", o),
        ["copy"] = o => World.Copy(o),
        ["rename"] = o => o.Name = "new",
        ["switch off"] = o => o.SetActive(false),
        ["disable"] = o => o.Get<Probe>()!.Enabled = false,
        ["move"] = o => o.SetParent(null),
        ["add"] = o => o.Add<Probe>(),
        ["destroy"] = o => World.Destroy(o),
        ["keep"] = o => World.KeepOverLoads(o),
        ["load"] = _ => World.Load("scene"),
        ["unload"] = o => World.Unload(o),
        ["call later"] = o => o.Get<Probe>()!.CallLater(nameof(Probe.OnFrame), 1),
        ["quit"] = _ => World.Quit(),
    };

    /// <summary>
    /// Gives the names only; the test looks the action up itself, so every new entry in the
    /// dictionary becomes a case of its own.
    /// </summary>
    public static IEnumerable<TheoryDataRow<string>> Changes => changes.Keys.Select(name => new TheoryDataRow<string>(name));

    [Theory, MemberData(nameof(Changes))]
    public void Another_thread_can_not_change_the_world(string change)
    {
        var child = new SceneObject("child", new SceneObject("parent"));
        child.Add<Probe>();
        // Adding the probe has logged hooks already, and the log has to be empty for the check
        // that the other thread caused none.
        Probe.Calls.Clear();
        Exception? refusal = null;
        ExpectError("Another thread");
        // Record.Exception catches the refusal inside the thread, where an unhandled one would end
        // the process. Join makes sure that it is there before it is read.
        var other = new Thread(() => refusal = Record.Exception(() => changes[change](child)));
        other.Start();
        other.Join();
        Assert.Contains("World.Post", refusal?.Message);
        Assert.Equal("", Calls);
        // A change that had gone through before the refusal would show here: a made, copied or
        // moved object is one more root, and a new child is one more in the last check.
        Assert.Equal(["parent"], World.Active!.Roots.Select(root => root.Name));
        Assert.Single(child.Parent!.Children);
    }

    /// <summary>
    /// The broken counter stands in the middle, so the last one shows that the round goes on after
    /// an exception.
    /// </summary>
    [Fact]
    public void An_error_in_a_frame_names_its_object_and_ends_that_turn_only()
    {
        Counter Make(string name) => new SceneObject(name).Add<Counter>();
        Counter[] all = [Make("first"), Make("broken"), Make("last")];
        all[1].Fails = true;
        ExpectError("broken (Counter), OnFrame");
        Steps(1);
        Assert.Equal([1, 0, 1], all.Select(counter => counter.Frames));
    }

    sealed class Counter : Component
    {
        public bool Fails;
        public int Frames;

        public override void OnFrame()
        {
            // Throws before counting, so a failed turn leaves Frames at 0.
            if (Fails)
                throw new InvalidOperationException();
            Frames++;
        }
    }

    [Fact]
    public void A_copy_is_created_and_enabled_within_the_call_but_started_later()
    {
        var template = Tree("a", "b");
        Assert.Equal("", Calls);
        World.Copy(template);
        // The hooks run in passes over the whole tree: b is created before the root is enabled.
        // Only the root's name gets the suffix.
        Assert.Equal("a(Clone).created b.created a(Clone).enabled b.enabled", Calls);
        World.Step();
        Assert.Equal("a(Clone).started b.started", Calls);
    }

    [Fact]
    public void A_template_does_not_keep_its_copies_in_memory()
    {
        var template = Tree("a", "b");
        var copy = CopyAndDestroy(template);
        // Destroying is completed at the end of the frame, so until this step the world itself
        // still refers to the copy.
        Steps(1);
        GC.Collect();
        Assert.False(copy.IsAlive);
        // Keeps the template reachable up to here. Without it the template could be collected as
        // well, and the test would pass even if the template held on to its copy.
        GC.KeepAlive(template);
    }

    // Never inlined, so that no variable of the test's keeps the copy alive.
    [MethodImpl(MethodImplOptions.NoInlining)]
    static WeakReference CopyAndDestroy(SceneObject template)
    {
        var copy = World.Copy(template);
        World.Destroy(copy);
        return new WeakReference(copy);
    }

    /// <summary>
    /// Friend and the first entry lie in the template's tree and must turn into their counterparts
    /// in the copy. The outside object has none and stays the same. The list itself has to be a new
    /// one, or changes to it would reach the template.
    /// </summary>
    [Fact]
    public void References_within_a_copy_point_into_it_and_others_stay()
    {
        var outside = new SceneObject("outside");
        var template = Tree("a", "b");
        var probe = template.Get<Probe>()!;
        probe.Friend = template.Children[0].Get<Probe>();
        probe.Others = [template.Children[0], outside];
        var copy = World.Copy(template).Get<Probe>()!;
        Assert.Same(copy.Object.Children[0].Get<Probe>(), copy.Friend);
        Assert.Same(copy.Object.Children[0], copy.Others[0]);
        Assert.Same(outside, copy.Others[1]);
        Assert.NotSame(probe.Others, copy.Others);
    }

    [Fact]
    public void A_created_hook_that_hides_its_object_holds_the_hooks_below_back()
    {
        var template = Tree("a", "b");
        // The reference points to the template's root, so in the copy it points to the copy's
        // root, and that is what the hook hides.
        template.Get<Probe>()!.Hides = template;
        var copy = World.Copy(template);
        Assert.Equal("a(Clone).created", Calls);
        copy.Get<Probe>()!.Hides = null;
        copy.SetActive(true);
        // The root's created hook doesn't run a second time; b gets the one it missed before
        // either of them is enabled.
        Assert.Equal("b.created a(Clone).enabled b.enabled", Calls);
    }

    /// <summary>
    /// Without order numbers the parent would come first, as in a plain copy. Here the child does,
    /// in the created pass and again in the enabled pass.
    /// </summary>
    [Fact]
    public void Order_numbers_sort_the_hooks_of_one_call()
    {
        var template = SceneObject.Template("late");
        template.Add<LateProbe>();
        var child = Tree("early");
        child.SetParent(template, keepWorld: false);
        World.Copy(template);
        Assert.Equal("early.created late(Clone).created early.enabled late(Clone).enabled", Calls);
    }

    [Fact]
    public void A_destroyed_object_is_missing_at_once_and_its_reference_at_the_end_of_the_frame()
    {
        var parent = new SceneObject("parent");
        var doomed = new SceneObject("doomed", parent);
        doomed.Add<Probe>();
        var saved = new SceneObject("saved", doomed);
        saved.Add<Probe>();
        // From here the object and all below it are out of the searches and the parent's list, but
        // it counts as living until the frame ends.
        World.Destroy(doomed);
        Assert.Empty(parent.Children);
        Assert.Null(World.Find("doomed"));
        Assert.Null(World.Find<Probe>());
        Assert.True(doomed.Lives());
        // A child moved out before the end of the frame escapes the destruction of its old parent.
        saved.SetParent(parent);
        Calls.ToString();
        World.Step();
        Assert.False(doomed.Lives());
        Assert.Equal("doomed", doomed.Name);
        Assert.True(saved.Lives());
        Assert.Same(saved, World.Find("saved"));
        // The rescued child is started in this step before the end of the frame finishes the
        // doomed one. The doomed object was never started, so it has only the two closing hooks.
        Assert.Equal("saved.started doomed.disabled doomed.destroyed", Calls);
    }

    [Fact]
    public void Off_and_on_runs_both_hooks_and_keeps_the_flags_of_children()
    {
        var parent = World.Copy(Tree("a", "b", "c"));
        // c is off by its own flag, so switching the parent logs nothing for it and doesn't turn
        // it on again.
        parent.Children[1].SetActive(false);
        Calls.ToString();
        parent.SetActive(false);
        parent.SetActive(true);
        Assert.Equal("a(Clone).disabled b.disabled a(Clone).enabled b.enabled", Calls);
        Assert.False(parent.Children[1].ActiveSelf);
    }

    [Fact]
    public void Searches_skip_inactive_objects_and_keep_the_order_of_the_hierarchy()
    {
        var second = new SceneObject("x");
        var first = new SceneObject("x");
        first.SetSiblingIndex(0);
        var inner = new SceneObject("x", second);
        // The probes are added in the reverse of the expected order, so a search by age would
        // fail.
        foreach (var o in new[] { inner, second, first })
            o.Add<Probe>();
        Assert.Same(first, World.Find("x"));
        Assert.Equal([first, second, inner], World.FindAll<Probe>().Select(probe => probe.Object));
        first.SetActive(false);
        Assert.Same(second, World.Find("x"));
        // Child looks only below the object, so second does not find itself although it has the
        // same name.
        Assert.Same(inner, second.Child("x"));
    }

    [Fact]
    public void Marking_an_inner_object_keeps_its_whole_tree_over_a_load()
    {
        // Registered as Next and loaded as next: names are compared without regard to case.
        World.AddScenes(new SceneList { ["Next"] = _ => { } });
        var root = new SceneObject("root");
        var inner = new SceneObject("inner", root);
        var other = new SceneObject("other");
        // Only the inner object is marked, yet its root must survive, as the child could not stay
        // in its place without it.
        World.KeepOverLoads(inner);
        World.Load("next");
        // Load only notes the wish; the old scene is still whole until the step.
        Assert.Same(other, World.Find("other"));
        World.Step();
        Assert.Same(root, World.Find("root"));
        Assert.False(other.Lives());
    }

    /// <summary>
    /// The disabled hearer still gets the message, and the failing one doesn't keep it from the
    /// third. The child is left out, because Send does not go down the hierarchy.
    /// </summary>
    [Fact]
    public void A_message_reaches_private_methods_of_one_object_only_and_an_error_stops_nobody()
    {
        ExpectError("deaf");
        ExpectError("nobody has the method 'Nobody'");
        var o = new SceneObject("o");
        var child = new SceneObject("child", o);
        o.Add<Hearer>().Enabled = false;
        o.Add<Hearer>().Fails = true;
        o.Add<Hearer>();
        child.Add<Hearer>();
        o.Send("Hear", 5);
        Assert.Equal([5, 0, 5], o.GetAll<Hearer>().Select(hearer => hearer.Heard));
        Assert.Equal(0, child.Get<Hearer>()!.Heard);
        Assert.Single(Errors);
        o.Send("Nobody");
        // A method that nobody has is ignored unless it is required, so the count stays at one
        // here and becomes two only after the next call.
        Assert.Single(Errors);
        o.Send("Nobody", null, required: true);
        Assert.Equal(2, Errors.Count);
    }

    sealed class Hearer : Component
    {
        public int Heard;
        public bool Fails;

        /// <summary>
        /// Private on purpose of the test: Send finds it by name, so renaming it means changing the
        /// string as well.
        /// </summary>
        void Hear(int value)
        {
            if (Fails)
                throw new InvalidOperationException("deaf");
            Heard = value;
        }
    }

    [Fact]
    public void A_child_keeps_its_place_in_the_world_or_its_local_one()
    {
        var parent = new SceneObject("parent");
        parent.Transform.LocalPosition = new(1, 2, 3);
        parent.Transform.LocalAngles = new(0, 90, 0);
        parent.Transform.LocalScale = new(2, 2, 2);
        var child = new SceneObject("child");
        child.Transform.Position = new(5, 0, 0);
        child.SetParent(parent);
        Assert.Equal(5, child.Transform.Position.X, 4);
        // The child keeps its size in the world, so under a parent scaled by 2 its own scale
        // becomes 0.5.
        Assert.Equal(0.5f, child.Transform.LocalScale.X, 4);
        child.SetParent(null);
        // Now the local 5, 0, 0 is kept and the place in the world changes. Scaled by 2 it is 10
        // along X, and a quarter turn about Y points that to -Z, so from the parent's 1, 2, 3 it
        // lands at X 1 and Z 3 - 10 = -7.
        child.SetParent(parent, keepWorld: false);
        Assert.Equal(5, child.Transform.LocalPosition.X, 4);
        Assert.Equal(1 - 10 * 0, child.Transform.Position.X, 3);
        Assert.Equal(-7, child.Transform.Position.Z, 3);
    }

    [Theory]
    [InlineData(10, 20, 30)]
    [InlineData(300, 200, 100)]
    [InlineData(90, 45, 0)]
    public void Angles_read_back_as_the_same_turn(float x, float y, float z)
    {
        var turn = Angles.Turn(x, y, z);
        // The turns are compared and not the angles, because different angles can describe the
        // same turn. With 90 about X, for example, the other two are no longer independent.
        Assert.True(Angles.Between(turn, Angles.Turn(Angles.Of(turn))) < 0.1f);
        // Fixes the sense of rotation: 90 about Y takes +Z to +X.
        var forward = System.Numerics.Vector3.Transform(System.Numerics.Vector3.UnitZ, Angles.Turn(0, 90, 0));
        Assert.Equal(1, forward.X, 4);
    }
}

/// <summary>
/// Lets a test list its scenes with a collection initialiser and hand them to the world as a
/// source.
/// </summary>
sealed class SceneList : Dictionary<string, SceneBuild>, ISceneSource
{
    public SceneList()
        : base(StringComparer.OrdinalIgnoreCase) { }

    /// <summary>
    /// Gives null for an unknown name, where the indexer would throw.
    /// </summary>
    public SceneBuild? Read(string name) => this.GetValueOrDefault(name);
}
