/*
 * Sends one random player after another through freshly built content and gathers their findings.
 * The list of scenes begins with all that PlayersScenes finds on disk, and each player strikes out
 * those it reached, so the rest is what nobody saw. Only findings decide the exit code; unreached
 * scenes are just printed.
 */
using Kestrin.Engine;
using Kestrin.Studio;
using Kestrin.Tests;

namespace Kestrin.Benchmarks;

/// <summary>
/// <c>random [FIRST_SEED [SEEDS [MINUTES]]] [--trace]</c>: random players, each for so many simulated minutes. Prints what they
/// found, and the scenes that none of them reached.
/// </summary>
static class RandomSurvey
{
    public static int Run(string[] options)
    {
        // The numbers count by their place: "5 20" plays the seeds 5 to 24 for 60 minutes each,
        // and no numbers play 0 to 99. Any other word makes the parser throw.
        var numbers = options.Where(option => option != "--trace").Select(int.Parse).ToArray();
        var first = numbers.ElementAtOrDefault(0);
        var seeds = numbers.Length > 1 ? numbers[1] : 100;
        var minutes = numbers.Length > 2 ? numbers[2] : 60;
        Log.Printed = LogLevel.Error + 1;
        Device.Languages = ["English", "Korean"];
        ContentPipeline.Build(Checkout.Path("content"), ContentHome.Output);
        var content = new FolderSource(ContentHome.Output);
        var unreached = PlayersScenes();
        var faults = 0;
        foreach (var seed in Enumerable.Range(first, seeds))
        {
            using var player = new RandomPlayer(seed, content) { Trace = options.Contains("--trace") ? Console.WriteLine : null };
            player.Play(minutes * 60);
            Console.WriteLine(
                $"Seed {seed}, {player.Account}: {player.ReachedScenes.Count} scenes, {player.Findings.Count} faults"
            );
            player.Findings.ForEach(Console.WriteLine);
            faults += player.Findings.Count;
            // The names must match the scene files' names without extension.
            unreached.RemoveAll(player.ReachedScenes.Contains);
        }
        Console.WriteLine($"{seeds * minutes / 60.0:0.#} hours, {faults} faults. Never reached: {string.Join(", ", unreached)}");
        return faults == 0 ? 0 : 1;
    }

    /// <summary>No player is meant to reach the proving scenes.</summary>
    static List<string> PlayersScenes() =>
        [
            .. Directory
                .EnumerateFiles(Checkout.Path("content/scenes"), "*.xml", SearchOption.AllDirectories)
                .Where(file => Path.GetFileName(Path.GetDirectoryName(file)) != "proving")
                .Select(file => Path.GetFileNameWithoutExtension(file))
                .Order(),
        ];
}
