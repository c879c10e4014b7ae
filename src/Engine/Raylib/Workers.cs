namespace Kestrin.Engine;

/// <summary>
/// Runs one piece of work for many indices on all cores and returns when all are done; allocates nothing, unlike the
/// framework's own loops.
/// </summary>
public sealed class Workers : IDisposable
{
    readonly Thread[] threads;
    readonly SemaphoreSlim wake = new(0);
    readonly ManualResetEventSlim done = new();
    Action<int> work = _ => { };
    int next,
        count,
        busy;
    volatile bool ends;

    public Workers()
        : this(Math.Clamp(Environment.ProcessorCount - 1, 0, 7)) { }

    /// <param name="helpers">Threads beside the one that asks; none on a machine with one processor.</param>
    public Workers(int helpers)
    {
        threads = new Thread[helpers];
        for (var i = 0; i < threads.Length; i++)
        {
            threads[i] = new Thread(Serve) { IsBackground = true, Name = "Drawing" };
            threads[i].Start();
        }
    }

    public void Run(int howMany, Action<int> action)
    {
        var helpers = Math.Min(threads.Length, howMany - 1);
        work = action;
        next = -1;
        count = howMany;
        busy = helpers;
        done.Reset();
        if (helpers > 0)
            wake.Release(helpers);
        Take();
        if (helpers > 0)
            done.Wait();
    }

    void Serve()
    {
        while (true)
        {
            wake.Wait();
            if (ends)
                return;
            Take();
            if (Interlocked.Decrement(ref busy) == 0)
                done.Set();
        }
    }

    void Take()
    {
        while (Interlocked.Increment(ref next) is var i && i < count)
            work(i);
    }

    public void Dispose()
    {
        ends = true;
        if (threads.Length > 0)
            wake.Release(threads.Length);
    }
}
