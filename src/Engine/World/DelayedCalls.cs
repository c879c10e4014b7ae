/*
 * Keeps calls by method name until their game time has come. Add notes the due time and the
 * current frame, Step runs what is ripe, earliest due first, and Cancel and Reset drop what still
 * waits.
 */
namespace Kestrin.Engine;

/// <summary>Calls by method name after some scaled time; only their name or the component's end cancels them.</summary>
static class DelayedCalls
{
    sealed record Call(Component Owner, string Method, double Due, long Frame);

    static readonly List<Call> calls = [],
        ripe = [];

    internal static void Add(Component owner, string method, double seconds)
    {
        World.RefuseOtherThreads();
        calls.Add(new Call(owner, method, Clock.GameTime + Math.Max(0, seconds), Clock.Frame));
    }

    internal static void Cancel(Component owner, string? method)
    {
        World.RefuseOtherThreads();
        for (var i = calls.Count - 1; i >= 0; i--)
            if (calls[i].Owner == owner && (method == null || calls[i].Method == method))
                calls.RemoveAt(i);
    }

    internal static void Step()
    {
        if (calls.Count == 0)
            return;
        // Summed frame times can end a hair below the due time, hence the tolerance. The frame
        // check holds back a call with 0 seconds until the next frame.
        foreach (var call in calls)
            if (call.Frame != Clock.Frame && Clock.GameTime >= call.Due - 1e-9)
                ripe.Add(call);
        if (ripe.Count == 0)
            return;
        // A call that ran before may have cancelled this one, and Remove then finds nothing.
        // Removed before it runs, a call can add itself again.
        foreach (var call in ripe.OrderBy(call => call.Due).ToArray())
            if (calls.Remove(call))
                Run(call);
        ripe.Clear();
    }

    static void Run(Call call)
    {
        if (call.Owner.Doomed || call.Owner.Object.Dying || !call.Owner.Lives())
            return;
        if (Methods.Find(call.Owner.GetType(), call.Method, 0) is { } method)
            World.Guard(call.Owner, call.Method, () => method.Invoke(call.Owner));
        else
            Log.Error($"{call.Owner} has no method '{call.Method}'");
    }

    internal static void Reset() => calls.Clear();
}
