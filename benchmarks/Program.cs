using BenchmarkDotNet.Configs;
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
        // Each one is built with the whole game first, which takes a busy machine longer than the usual two minutes.
        var config = ManualConfig.Create(DefaultConfig.Instance).WithBuildTimeout(TimeSpan.FromMinutes(10));
        BenchmarkSwitcher.FromAssembly(typeof(Fuzz).Assembly).Run(args, config);
        return 0;
}
