using BenchmarkDotNet.Running;
using Kestrin.Benchmarks;

switch (args)
{
    case ["fuzz", ..]:
        return Fuzz.Run(args.Length > 1 ? int.Parse(args[1]) : 10_000_000);
    case ["breaks", .. var stages]:
        return BreakSurvey.Run(stages);
    case ["stages", .. var options]:
        return StageSurvey.Run(options);
    case ["random", .. var options]:
        return RandomSurvey.Run(options);
    case ["missions", .. var options]:
        return MissionSurvey.Run(options);
    case ["versus", .. var count]:
        return VersusSurvey.Run(count is [var matches] ? int.Parse(matches) : 200);
    case ["battle", .. var figures]:
        return BattleSpeed.Run(figures);
    default:
        BenchmarkSwitcher.FromAssembly(typeof(Fuzz).Assembly).Run(args);
        return 0;
}
