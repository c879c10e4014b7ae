using Kestrin.Engine;
using Kestrin.Studio;
using Kestrin.Tests;

namespace Kestrin.Benchmarks;

/// <summary>
/// <c>missions [CHAPTERS] [--from MISSION] [--trace]</c>: plays the guide missions with real deeds, from a new account on or from
/// one that has come as far as this mission.
/// </summary>
static class MissionSurvey
{
    public static int Run(string[] options)
    {
        Log.Printed = LogLevel.Error + 1;
        Device.Languages = ["English"];
        ContentPipeline.Build(Checkout.Path("content"), ContentHome.Output);
        var from = Array.IndexOf(options, "--from");
        using var errors = new ErrorWatch();
        using var game = new GuideGame(new FolderSource(ContentHome.Output), errors, seed: 1)
        {
            Trace = options.Contains("--trace") ? Console.WriteLine : null,
        };
        if (from >= 0)
            game.BeginWith(int.Parse(options[from + 1]));
        Console.WriteLine(GuidePlayer.Heading);
        try
        {
            new GuidePlayer(game, Console.WriteLine).Play(
                int.TryParse(options.FirstOrDefault(), out var chapters) ? chapters : 15
            );
            return 0;
        }
        catch (DeadEnd e)
        {
            Console.WriteLine(e.Message);
            return 1;
        }
    }
}
