namespace Kestrin.Engine;

/// <summary>Where in a frame the parts of the engine do their work; the order is that of <see cref="World.Step"/>.</summary>
public enum Stage
{
    Arrivals,
    Input,
    Tweens,
    Clips,
    Contacts,
    Layout,
    Drawing,
    FrameEnd,
}

public sealed record WorldSettings
{
    /// <summary>
    /// Background work ends within the step that waits for it, so that every run with the same seed and script is the same.
    /// </summary>
    public bool Repeatable { get; init; } = true;
    public int Seed { get; init; } = 1;

    /// <summary>The device's time at the start.</summary>
    public DateTime StartsAt { get; init; } = new(2026, 1, 1, 12, 0, 0, DateTimeKind.Utc);
    public ISceneSource[] Scenes { get; init; } = [];
}

/// <summary>
/// The game world: scenes, objects, and one step after another. One thread owns it; other threads hand their results over
/// with <see cref="Post"/>.
/// </summary>
public static partial class World
{
    static readonly List<Action>[] work = Enum.GetValues<Stage>().Select(_ => new List<Action>()).ToArray();
    static readonly FrameRoster frameHooks = new();
    static readonly LateRoster lateHooks = new();
    static readonly List<Component> toStart = [],
        starting = [];
    static readonly List<Action> posted = [];
    static long numbers;
    static int ownThread;

    public static WorldSettings Settings { get; private set; } = new();

    /// <summary>From the call of <see cref="Quit"/> on.</summary>
    public static bool IsQuitting { get; private set; }

    /// <summary>Begins an empty world; what a former one held is gone.</summary>
    public static void Start(WorldSettings? settings = null)
    {
        if (scenes.Count > 0)
            Quit();
        ownThread = Environment.CurrentManagedThreadId;
        Settings = settings ?? new WorldSettings();
        IsQuitting = false;
        HasFocus = true;
        Clock.Reset(Settings.StartsAt);
        Rng.Seed(Settings.Seed);
        Log.ForgetToldErrors();
        foreach (var list in work)
            list.Clear();
        lock (posted)
            posted.Clear();
        StartScenes();
        EngineParts.Start();
    }

    /// <summary>Tells every component, then destroys everything.</summary>
    public static void Quit()
    {
        if (IsQuitting || scenes.Count == 0)
            return;
        RefuseOtherThreads();
        IsQuitting = true;
        foreach (var component in Everything())
            Guard(component, nameof(Component.OnQuit), component.OnQuit);
        foreach (var scene in scenes.ToArray())
            End(scene);
        // What was told to go in this frame has left its scene already.
        StepDestruction();
        scenes.Clear();
        loads.Clear(); // the frame in which the world ends still runs on
        Active = null;
        EngineParts.Stop();
        toStart.Clear();
        frameHooks.Clear();
        lateHooks.Clear();
        TaskHandle.Reset();
        DelayedCalls.Reset();
        Index.Clear();
        doomed.Clear();
        laterDoomed.Clear();
    }

    /// <summary>Adds a part of the engine to its stage of every frame, until the world ends.</summary>
    public static void AddWork(Stage stage, Action action) => work[(int)stage].Add(action);

    /// <summary>Runs this on the main thread, early in the next frame. May be called from any thread.</summary>
    public static void Post(Action action)
    {
        lock (posted)
            posted.Add(action);
    }

    /// <summary>
    /// Comes first wherever the world is changed. Two threads that change it at the same time damage its lists, and the error
    /// would show much later, in code that has done nothing wrong.
    /// </summary>
    internal static void RefuseOtherThreads()
    {
        if (Environment.CurrentManagedThreadId == ownThread)
            return;
        const string refusal =
            "Another thread tried to change the world. Hand the change over with World.Post, which runs it in the next frame.";
        // Mostly it is a task whose exceptions nobody looks at.
        Log.Error($"{refusal}\n{Environment.StackTrace}");
        throw new InvalidOperationException(refusal);
    }

    /// <summary>One whole frame.</summary>
    public static void Step(double seconds = 1 / 60.0)
    {
        Clock.Advance(seconds);
        RunPosted();
        Run(Stage.Arrivals);
        StepScenes();
        Run(Stage.Input);
        RunStarted();
        frameHooks.Walk();
        Run(Stage.Tweens);
        DelayedCalls.Step();
        TaskHandle.StepAll();
        Run(Stage.Clips);
        if (Clock.Scale != 0)
            Run(Stage.Contacts);
        RunStarted();
        lateHooks.Walk();
        RunStarted();
        Run(Stage.Layout);
        Run(Stage.Drawing);
        TaskHandle.StepEndOfFrame();
        StepDestruction();
        Run(Stage.FrameEnd);
    }

    static void Run(Stage stage)
    {
        foreach (var action in work[(int)stage])
            try
            {
                action();
            }
            catch (Exception e)
            {
                Log.Error($"{stage}", e);
            }
    }

    static void RunPosted()
    {
        Action[] actions;
        lock (posted)
        {
            if (posted.Count == 0)
                return;
            actions = posted.ToArray();
            posted.Clear();
        }
        foreach (var action in actions)
            try
            {
                action();
            }
            catch (Exception e)
            {
                Log.Error("Arrival", e);
            }
    }

    /// <summary>Runs code of a component; an error is logged with its object and ends this call only.</summary>
    public static void Guard(Component component, string what, Action action)
    {
        try
        {
            action();
        }
        catch (Exception e)
        {
            Report(component, what, e);
        }
    }

    internal static void Report(Component component, string what, Exception e) => Log.Error($"{component}, {what}", e);

    internal static long NextNumber() => ++numbers;

    /// <summary>False while the player looks at another window.</summary>
    public static bool HasFocus { get; private set; } = true;

    /// <summary>Tells every component that the window gained or lost the focus.</summary>
    public static void SetFocus(bool focused)
    {
        HasFocus = focused;
        foreach (var component in Everything())
            if (component.Object.ActiveInHierarchy)
                Guard(component, nameof(Component.OnFocus), () => component.OnFocus(focused));
    }

    // --- hooks ---

    /// <summary>An object has become active with all that is below it: created hooks first, then enabled ones.</summary>
    internal static void Wake(SceneObject root)
    {
        var woken = Borrow();
        Collect(root, woken);
        Wake(woken);
        GiveBack(woken);
    }

    internal static void Wake(List<Component> woken)
    {
        InOrder(woken, Create);
        InOrder(woken, Enable);
    }

    /// <summary>By their classes' order, equal ones as they stand. Lists that scroll wake cells in every frame, so without garbage.</summary>
    static void InOrder(List<Component> components, Action<Component> hook)
    {
        var passed = long.MinValue;
        while (true)
        {
            var next = long.MaxValue;
            foreach (var component in components)
                if (component.Order > passed)
                    next = Math.Min(next, component.Order);
            if (next == long.MaxValue)
                return;
            foreach (var component in components)
                if (component.Order == next)
                    hook(component);
            passed = next;
        }
    }

    /// <summary>Lists for one call. Hooks may switch other objects meanwhile, so there are several.</summary>
    static readonly Stack<List<Component>> lists = [];

    static List<Component> Borrow() => lists.TryPop(out var list) ? list : [];

    static void GiveBack(List<Component> list)
    {
        list.Clear();
        lists.Push(list);
    }

    internal static void Wake(Component component)
    {
        Create(component);
        Enable(component);
    }

    static void Create(Component component)
    {
        if (component.Created || !component.Object.ActiveInHierarchy || component.Object.Dying || component.Doomed)
            return;
        component.Created = true;
        try
        {
            component.OnCreated();
        }
        catch (Exception e)
        {
            Report(component, nameof(Component.OnCreated), e);
        }
    }

    internal static void Enable(Component component)
    {
        if (component.Running || !component.Created || !component.IsActive)
            return;
        component.Running = true;
        Enroll(component);
        if (!component.Started)
            toStart.Add(component);
        try
        {
            component.OnEnabled();
        }
        catch (Exception e)
        {
            Report(component, nameof(Component.OnEnabled), e);
        }
    }

    internal static void Disable(Component component)
    {
        if (!component.Running)
            return;
        component.Running = false;
        Enroll(component);
        try
        {
            component.OnDisabled();
        }
        catch (Exception e)
        {
            Report(component, nameof(Component.OnDisabled), e);
        }
    }

    /// <summary>An object that was active no longer is: tasks below it end, disabled hooks run.</summary>
    internal static void Sleep(SceneObject root)
    {
        var slept = Borrow();
        CollectAll(root, slept);
        foreach (var component in slept)
            if (!component.Object.ActiveInHierarchy)
                TaskHandle.StopAll(component);
        foreach (var component in slept)
            if (!component.Object.ActiveInHierarchy)
                Disable(component);
        GiveBack(slept);
    }

    /// <summary>Puts a component's hooks into the frame, or takes them out, as its state asks.</summary>
    internal static void Enroll(Component component)
    {
        var runs = component.Running && !component.Object.Dying && !component.Doomed;
        if (component.Kind.HasFrame)
            if (runs)
                frameHooks.Add(component);
            else
                frameHooks.Remove(component);
        if (component.Kind.HasLate)
            if (runs)
                lateHooks.Add(component);
            else
                lateHooks.Remove(component);
        if (component.Kind.HasOverlay)
            Overlay.Enroll(component, runs);
        component.Attend(runs);
    }

    static void RunStarted()
    {
        if (toStart.Count == 0)
            return;
        starting.AddRange(toStart);
        toStart.Clear();
        if (starting.Exists(component => component.Order != 0))
        {
            var sorted = starting.OrderBy(component => component.Order).ToArray();
            starting.Clear();
            starting.AddRange(sorted);
        }
        for (var i = 0; i < starting.Count; i++)
        {
            var component = starting[i];
            if (component.Started || !component.Running || !component.IsActive)
                continue;
            component.Started = true;
            try
            {
                component.OnStarted();
            }
            catch (Exception e)
            {
                Report(component, nameof(Component.OnStarted), e);
            }
        }
        starting.Clear();
    }

    static void Collect(SceneObject o, List<Component> into)
    {
        if (!o.ActiveInHierarchy)
            return;
        into.AddRange(o.Components);
        foreach (var child in o.ChildList)
            Collect(child, into);
    }

    static void CollectAll(SceneObject o, List<Component> into)
    {
        into.AddRange(o.Components);
        foreach (var child in o.ChildList)
            CollectAll(child, into);
    }

    static List<Component> Everything()
    {
        var all = new List<Component>();
        foreach (var scene in scenes)
        foreach (var root in scene.RootList)
            CollectAll(root, all);
        return all;
    }

    sealed class FrameRoster() : Roster<Component>(nameof(Component.OnFrame))
    {
        protected override ref int Place(Component component) => ref component.FramePlace;

        protected override void Turn(Component component) => component.OnFrame();
    }

    sealed class LateRoster() : Roster<Component>(nameof(Component.OnLate))
    {
        protected override ref int Place(Component component) => ref component.LatePlace;

        protected override void Turn(Component component) => component.OnLate();
    }
}
