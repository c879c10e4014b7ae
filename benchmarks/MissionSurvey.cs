using Kestrin.Engine;
using Kestrin.Studio;
using Kestrin.Tests;

namespace Kestrin.Benchmarks;

/// <summary>
/// <c>missions [CHAPTERS] [--from MISSION or FOLDER] [--save FOLDER] [--trace]</c>: plays the guide missions with real deeds, from a
/// new account on, from one that has come as far as this mission, or from a saved one. Saves each chapter's end and the last visit.
/// </summary>
static class MissionSurvey
{
    public static int Run(string[] options)
    {
        Log.Printed = LogLevel.Error + 1;
        Device.Languages = ["English"];
        ContentPipeline.Build(Checkout.Path("content"), ContentHome.Output);
        var from = ValueOf(options, "--from");
        var isMission = int.TryParse(from, out var mission);
        using var errors = new ErrorWatch();
        using var game = new GuideGame(new FolderSource(ContentHome.Output), errors, seed: 1, isMission ? null : from)
        {
            Trace = options.Contains("--trace") ? Console.WriteLine : null,
        };
        if (isMission)
            game.BeginWith(mission);
        Console.WriteLine(GuidePlayer.Heading);
        try
        {
            new GuidePlayer(game, Console.WriteLine) { SavesTo = ValueOf(options, "--save") }.Play(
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

    static string? ValueOf(string[] options, string name) =>
        Array.IndexOf(options, name) is >= 0 and var place ? options[place + 1] : null;
}
