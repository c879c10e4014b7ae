using System.Diagnostics;
using Kestrin.Client;
using Kestrin.Engine;

namespace Kestrin;

/// <summary>
/// Measures every frame and says at the end how the run went, as one line of JSON: in a window whole pictures, which are drawn
/// only after the world's step, and steps without one.
/// </summary>
sealed class FrameStats
{
    readonly Window? window;
    readonly StageRun? battle;
    readonly List<float> milliseconds = new(1 << 16);

    /// <summary>Time on all cores together, which other programs on a busy machine hardly change.</summary>
    readonly List<float> processor = new(1 << 16);
    readonly List<int> bytes = new(1 << 16);
    readonly Dictionary<string, double> shown = [],
        longest = [];

    /// <summary>For each screen that came behind the black mask: seconds from the mask's fall until it was gone again.</summary>
    readonly Dictionary<string, double> openings = [];
    long? maskedSince;

    /// <summary>For each button that a script clicks: seconds from then until the player can go on, of every time.</summary>
    readonly Dictionary<string, List<double>> answers = [];
    string? answered;
    long clicked;
    TimeSpan processorBefore;
    long begun,
        allocated;

    public FrameStats(Window? window, StageRun? battle = null)
    {
        this.window = window;
        this.battle = battle;
        if (window != null)
            window.Shown = Note;
        World.AddWork(Stage.Arrivals, Begin);
        World.AddWork(Stage.FrameEnd, End);
    }

    void Begin()
    {
        begun = Stopwatch.GetTimestamp();
        allocated = GC.GetAllocatedBytesForCurrentThread();
    }

    void End()
    {
        bytes.Add((int)Math.Min(int.MaxValue, GC.GetAllocatedBytesForCurrentThread() - allocated));
        if (window == null)
            Note(Stopwatch.GetElapsedTime(begun).TotalMilliseconds);
        foreach (var scene in World.Scenes)
            if (scene.Roots.Count > 0 && scene.Name != "" && !shown.ContainsKey(scene.Name))
                shown[scene.Name] = Math.Round((DateTime.Now - Process.GetCurrentProcess().StartTime).TotalSeconds, 3);
        NoteOpening();
        if (Input.ButtonUp())
            clicked = begun;
    }

    /// <summary>What this button leads to can be used from the picture on that is being drawn.</summary>
    public void NoteAnswer(string button)
    {
        answered = button;
        if (window == null)
            TakeAnswer();
    }

    void TakeAnswer()
    {
        if (answered == null)
            return;
        if (!answers.TryGetValue(answered, out var times))
            answers[answered] = times = [];
        times.Add(Math.Round(Stopwatch.GetElapsedTime(clicked).TotalSeconds, 3));
        answered = null;
    }

    void NoteOpening()
    {
        if (UISystemDialog.instance is { blackMaskCtrl.IsVisible: true })
            maskedSince ??= begun;
        else if (maskedSince is { } since)
        {
            maskedSince = null;
            if (World.Find<ULocalPlayer>()?.loadingToNextSceneName is { Length: > 0 } screen)
                openings[screen] = Math.Round(Stopwatch.GetElapsedTime(since).TotalSeconds, 3);
        }
    }

    void Note(double taken)
    {
        TakeAnswer();
        milliseconds.Add((float)taken);
        var used = Environment.CpuUsage.TotalTime;
        processor.Add((float)(used - processorBefore).TotalMilliseconds);
        processorBefore = used;
        if (World.Active is { } active && taken > longest.GetValueOrDefault(active.Name))
            longest[active.Name] = Math.Round(taken, 1);
    }

    public override string ToString()
    {
        using var process = Process.GetCurrentProcess();
        var figures = new JsonMap
        {
            ["frames"] = milliseconds.Count,
            ["medianMs"] = Share(milliseconds, 0.5),
            ["p99Ms"] = Share(milliseconds, 0.99),
            ["medianProcessorMs"] = Share(processor, 0.5),
            // The usual frame, not one that loads something.
            ["steadyFrameBytes"] = Share(bytes, 0.5),
            ["heapMB"] = (int)(GC.GetTotalMemory(forceFullCollection: true) >> 20),
            ["memoryMB"] = (int)(process.WorkingSet64 >> 20),
            ["peakMemoryMB"] = (int)(process.PeakWorkingSet64 >> 20),
            ["sceneShownSeconds"] = shown,
            ["sceneOpeningSeconds"] = openings,
            ["secondsFromClick"] = answers,
            ["longestFrameMs"] = longest,
        };
        if (battle != null)
            figures["battle"] = battle.Figures;
        return Json.Write(figures);
    }

    static T? Share<T>(List<T> values, double share)
        where T : struct
    {
        if (values.Count == 0)
            return null;
        var sorted = values.Order().ToArray();
        return sorted[(int)(share * (sorted.Length - 1))];
    }
}
