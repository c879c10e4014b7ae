using System.Collections;

namespace Kestrin.Engine;

/// <summary>Something a task waits for, asked once a frame.</summary>
public interface IKeepWaiting
{
    bool KeepWaiting { get; }
}

/// <summary>
/// What a task may <c>yield return</c>: nothing for the next frame, one of these, an iterator (part of the waiter), a started
/// task, an operation, or anything that <see cref="IKeepWaiting"/>.
/// </summary>
public sealed class Wait
{
    static readonly Dictionary<double, Wait> known = [];

    internal double Time { get; }

    Wait(double time) => Time = time;

    /// <summary>After everything has been drawn, before this frame's destroyed objects go.</summary>
    public static readonly Wait EndOfFrame = new(-1);

    /// <summary>Scaled time; never ends before the next frame.</summary>
    public static Wait Seconds(double time)
    {
        time = Math.Max(0, time);
        if (known.TryGetValue(time, out var wait))
            return wait;
        if (known.Count > 1000)
            known.Clear();
        return known[time] = new Wait(time);
    }

    public static IKeepWaiting Until(Func<bool> condition) => new Condition(condition);

    sealed class Condition(Func<bool> condition) : IKeepWaiting
    {
        public bool KeepWaiting => !condition();
    }
}

/// <summary>An iterator that can be stopped by its name while another task runs it.</summary>
public sealed record NamedSteps(string Name, IEnumerator Steps);

/// <summary>Work that goes on beside the frames: a load, a transfer. Tasks can wait for it.</summary>
public class Operation
{
    public virtual bool IsDone { get; protected internal set; }
    public virtual float Progress { get; protected internal set; }
    public string? Error { get; protected internal set; }

    /// <summary>While false a scene that is loading waits at 0.9.</summary>
    public bool AllowActivation { get; set; } = true;

    protected internal void Finish(string? error = null)
    {
        Error = error;
        Progress = 1;
        IsDone = true;
    }
}
