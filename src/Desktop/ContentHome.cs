using Kestrin.Engine;
using Kestrin.Studio;

namespace Kestrin;

/// <summary>
/// Finds the content: beside the program once that is installed; in a checkout the workshop's output, brought up to date first,
/// with the authored scenes over it so that a saved one shows at once.
/// </summary>
static class ContentHome
{
    const string Mark = "Kestrin.slnx";

    static readonly string? checkout = FindCheckout();

    /// <summary>False when something of the content can't be built; it says what.</summary>
    public static bool Prepare()
    {
        if (checkout == null) return true;
        var result = Workshop.Build(Path.Combine(checkout, "content"), Output, new ProgressLine());
        foreach (var mistake in result.Mistakes) Console.Error.WriteLine(mistake);
        return result.Mistakes.Count == 0;
    }

    /// <summary>Makes the content known to the world that has just started.</summary>
    public static IDisposable? Open()
    {
        Resources.Add(new FolderSource(Output));
        World.AddScenes(new SceneFiles());
        return checkout == null ? null : new LiveScenes(Path.Combine(checkout, "content"));
    }

    /// <summary>What the game loads.</summary>
    public static string Output => checkout == null ? Path.Combine(AppContext.BaseDirectory, "content") : Path.Combine(checkout, "out", "content");

    static string? FindCheckout()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
            if (File.Exists(Path.Combine(folder.FullName, Mark))) return folder.FullName;
        return null;
    }

    /// <summary>One line that is written over; a line now and then where nobody watches.</summary>
    sealed class ProgressLine : IProgress<BuildProgress>
    {
        readonly long start = Environment.TickCount64;
        long next;

        public void Report(BuildProgress value)
        {
            lock (this)
            {
                var now = Environment.TickCount64;
                // A quick look that finds nothing to do stays silent.
                if (now - start < 1500 || now < next && value.Done < value.Total) return;
                next = now + (Console.IsErrorRedirected ? 5000 : 100);
                var text = $"Building the content: {value.Done} of {value.Total}";
                if (Console.IsErrorRedirected) Console.Error.WriteLine(text);
                else Console.Error.Write($"\r{text}{(value.Done == value.Total ? "\n" : "")}");
            }
        }
    }
}
