namespace Kestrin.Studio;

/// <summary>A line now and then: often enough to see that the build is alive, not one for each of a thousand steps.</summary>
/// <param name="pause">Milliseconds between two lines.</param>
sealed class ProgressLines(int pause) : IProgress<BuildProgress>
{
    long next = Environment.TickCount64 + pause;

    public void Report(BuildProgress value)
    {
        lock (this)
        {
            if (Environment.TickCount64 < next && value.Done < value.Total)
                return;
            next = Environment.TickCount64 + pause;
            Console.WriteLine($"{value.Done}/{value.Total} {value.Step}");
        }
    }
}
