/*
 * Runs the iterators of components, each task as a stack of levels. Start steps a new task at once
 * up to its first wait; after that StepAll or StepEndOfFrame takes it on, both by way of Advance,
 * which moves the innermost iterator. Take turns what was yielded into a nested level or a wait,
 * and MustWait asks whether that wait still holds. Stop marks a task done at once, but its levels
 * are disposed only when no step is running.
 */
using System.Collections;

namespace Kestrin.Engine;

/// <summary>
/// A task of a component: an iterator that goes on frame by frame. Switching its object off ends it for good; one that was
/// stopped or failed counts as ended for whoever waits.
/// </summary>
public sealed class TaskHandle : IRostered
{
    /// <summary>
    /// Already done, so Stop returns at once and waiters go straight on. Its owner is null: don't
    /// ask it for Order.
    /// </summary>
    internal static readonly TaskHandle Nothing = new(null!, "") { IsDone = true };
    static readonly TaskRoster running = new();
    /// <summary>
    /// A pass moves the tasks into ending first, so one that asks for the end of the frame again
    /// waits for the next pass and doesn't grow the list being walked.
    /// </summary>
    static readonly List<TaskHandle> endOfFrame = [],
        ending = [];

    sealed class Level(string name, IEnumerator steps)
    {
        public readonly string Name = name;
        public readonly IEnumerator Steps = steps;
        public bool Stopped;
    }

    readonly Component owner;
    readonly List<Level> levels = new(1);
    object? wait;
    double due;
    /// <summary>
    /// Set while Advance runs: a task that stops itself in mid-step has its levels disposed by
    /// Advance afterwards, not under the running iterator.
    /// </summary>
    bool busy;
    internal int Place;

    TaskHandle(Component owner, string name)
    {
        this.owner = owner;
        Name = name;
    }

    public string Name { get; }
    public bool IsDone { get; private set; }
    public int Order => owner.Order;
    public long Sequence { get; private init; }

    internal static TaskHandle Start(Component owner, IEnumerator steps, string name)
    {
        if (!owner.Object.ActiveInHierarchy || owner.Object.Dying || owner.Doomed)
            return Nothing;
        World.RefuseOtherThreads();
        var task = new TaskHandle(owner, name) { Sequence = World.NextNumber() };
        task.levels.Add(new Level(name, steps));
        (owner.Tasks ??= []).Add(task);
        // The task is already listed with its owner, so StopAll reaches it even during this first
        // stretch.
        task.Advance();
        if (!task.IsDone)
            running.Add(task);
        return task;
    }

    public void Stop()
    {
        if (IsDone)
            return;
        World.RefuseOtherThreads();
        IsDone = true;
        running.Remove(this);
        owner.Tasks?.Remove(this);
        if (!busy)
            Dispose();
    }

    /// <summary>
    /// The first level of that name goes with all that is nested in it, and its waiter goes on:
    /// with levels Run, Fade and an unnamed one, stopping Fade flags indexes 1 and 2, then Advance
    /// drops both and resumes Run. A match at index 0 ends the whole task.
    /// </summary>
    internal static void StopNamed(Component owner, string name)
    {
        if (owner.Tasks == null)
            return;
        foreach (var task in owner.Tasks.ToArray())
        {
            var level = task.levels.FindIndex(at => at.Name == name);
            if (level == 0)
                task.Stop();
            else if (level > 0)
            {
                for (var i = level; i < task.levels.Count; i++)
                    task.levels[i].Stopped = true;
                task.wait = null;
            }
        }
    }

    internal static void StopAll(Component owner)
    {
        if (owner.Tasks is not { Count: > 0 } tasks)
            return;
        foreach (var task in tasks.ToArray())
            task.Stop();
    }

    internal static void StepAll() => running.Walk();

    internal static void StepEndOfFrame()
    {
        if (endOfFrame.Count == 0)
            return;
        ending.AddRange(endOfFrame);
        endOfFrame.Clear();
        foreach (var task in ending)
        {
            // Stop doesn't take a task out of endOfFrame, so ended ones turn up here.
            if (task.IsDone || task.owner.Object.Dying || task.owner.Doomed)
                continue;
            // MustWait never lets go of EndOfFrame by itself, so the wait is cleared here.
            task.wait = null;
            task.Advance();
        }
        ending.Clear();
    }

    internal static void Reset()
    {
        running.Clear();
        endOfFrame.Clear();
    }

    void Advance()
    {
        if (busy)
            return;
        busy = true;
        try
        {
            while (!IsDone && !MustWait())
            {
                var level = levels[^1];
                // Stopped is asked again after the step, which may itself have stopped this level
                // by name; what it yielded is then ignored.
                if (!level.Stopped && level.Steps.MoveNext() && !level.Stopped)
                {
                    if (Take(level.Steps.Current))
                        break;
                    continue;
                }
                levels.Remove(level);
                (level.Steps as IDisposable)?.Dispose();
                if (levels.Count == 0)
                    Stop();
            }
        }
        catch (Exception e)
        {
            Log.Error($"{owner}, task {Name}", e);
            Stop();
        }
        busy = false;
        if (IsDone)
            Dispose();
    }

    /// <summary>Accepts what the iterator asks to wait for; true when that takes at least until the next frame.</summary>
    bool Take(object? asked)
    {
        switch (asked)
        {
            case IEnumerator steps:
                levels.Add(new Level("", steps));
                return false;
            case NamedSteps named:
                levels.Add(new Level(named.Name, named.Steps));
                return false;
            case Wait w when w == Wait.EndOfFrame:
                endOfFrame.Add(this);
                wait = w;
                return true;
            case Wait w:
                // Wait.Seconds shares its instances between tasks, so the end is kept per task:
                // half a second asked at game time 10 gives 10.5.
                due = Clock.GameTime + w.Time;
                wait = w;
                return true;
            case TaskHandle or Operation or IKeepWaiting:
                wait = asked;
                return MustWait();
            default:
                return true;
        }
    }

    bool MustWait()
    {
        // The 1e-9 lets a clock that rounding leaves just short of due end the wait now, not a
        // frame later.
        var waits = wait switch
        {
            null => false,
            Wait w => w == Wait.EndOfFrame || Clock.GameTime < due - 1e-9,
            TaskHandle task => !task.IsDone,
            Operation operation => !operation.IsDone,
            IKeepWaiting other => other.KeepWaiting,
            _ => false,
        };
        if (!waits)
            wait = null;
        return waits;
    }

    void Dispose()
    {
        // Innermost first, as nested finally blocks would run; each has its own try, so one
        // failure doesn't keep the outer levels from being disposed.
        for (var i = levels.Count - 1; i >= 0; i--)
            try
            {
                (levels[i].Steps as IDisposable)?.Dispose();
            }
            catch (Exception e)
            {
                Log.Error($"{owner}, end of task {Name}", e);
            }
        levels.Clear();
    }

    sealed class TaskRoster() : Roster<TaskHandle>("task")
    {
        protected override ref int Place(TaskHandle task) => ref task.Place;

        protected override void Turn(TaskHandle task)
        {
            if (!task.owner.Object.Dying && !task.owner.Doomed)
                task.Advance();
        }
    }
}
