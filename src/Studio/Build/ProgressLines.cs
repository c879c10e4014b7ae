namespace Kestrin.Studio;

/// <summary>A line now and then: often enough to see that the build is alive, not one for each of a thousand steps.</summary>
sealed class ProgressLines : IProgress<BuildProgress>
{
    long next = Environment.TickCount64 + 1000;

    public void Report(BuildProgress value)
    {
        lock (this)
        {
            if (Environment.TickCount64 < next)
                return;
            next = Environment.TickCount64 + 1000;
            Console.WriteLine($"{value.Done}/{value.Total} {value.Step}");
        }
    }
}
