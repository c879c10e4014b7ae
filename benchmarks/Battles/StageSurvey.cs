using Kestrin.Client;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Server;

namespace Kestrin.Benchmarks;

/// <summary>Plays stages on automatic, each with the team that <c>--progress</c> gives before it, and prints how they went.</summary>
sealed class StageSurvey
{
    const string Help = """
        stages [IDS ...] [options]      ids like 10091 or 1001-1030; without any, every stage
          --bosses       only stages with a boss
          --seeds N      plays each with the seeds 1 to N
          --weaker N     the heroes have N % less health and attack
          --share K/N    only the K-th of every N stages: a sample, or one of N processes
        Ends with status 1 when a stage hung or logged an error.
        """;

    /// <summary>The seconds that a battle is meant to take.</summary>
    const int Shortest = 60,
        Longest = 150;

    static readonly eStageType[] smallKinds =
    [
        eStageType.InfinityTower,
        eStageType.Daily,
        eStageType.Weekly,
        eStageType.Gigant,
        eStageType.Secret,
        eStageType.Event,
    ];

    sealed record Outcome(bool HasBoss, bool IsWon, float Seconds, string? Error);

    readonly List<(int First, int Last)> ranges = [];
    bool onlyBosses;
    double strength = 1;
    int seeds = 1;
    int share = 1;
    int shares = 1;

    static UGameTableManager Tables => UGameTableManager.Instance;

    public static int Run(string[] options)
    {
        var survey = new StageSurvey();
        if (survey.Read(options))
            return survey.Run();
        Console.Error.WriteLine(Help);
        return 2;
    }

    bool Read(string[] options)
    {
        var words = new Queue<string>(options);
        while (words.TryDequeue(out var word))
            switch (word)
            {
                case "--bosses":
                    onlyBosses = true;
                    break;
                case "--weaker" when NextNumbers() is [> 0 and < 100 and var percent]:
                    strength = 1 - percent / 100.0;
                    break;
                case "--seeds" when NextNumbers() is [> 0 and var count]:
                    seeds = count;
                    break;
                case "--share" when NextNumbers() is [> 0 and var own, var all] && own <= all:
                    share = own;
                    shares = all;
                    break;
                case var _ when Numbers(word) is { Length: <= 2 } ids && ids.All(id => id > 0):
                    ranges.Add((ids[0], ids[^1]));
                    break;
                default:
                    return false;
            }
        return true;

        int[] NextNumbers() => words.TryDequeue(out var next) ? Numbers(next) : [];
        static int[] Numbers(string text) => [.. text.Split('-', '/').Select(part => int.TryParse(part, out var n) ? n : 0)];
    }

    int Run()
    {
        using var playground = new Playground();
        Console.WriteLine("  stage kind          level boss seed power result seconds stars lowest     damage");
        var outcomes = (
            from stage in ChosenStages()
            from seed in Enumerable.Range(1, seeds)
            select Play(playground, stage, seed)
        ).ToList();
        Console.WriteLine();
        foreach (var kind in outcomes.GroupBy(outcome => outcome.HasBoss).OrderBy(kind => kind.Key))
        {
            var won = kind.Where(outcome => outcome.IsWon).ToList();
            var inTime = won.Count(outcome => outcome.Seconds is >= Shortest and <= Longest);
            Console.WriteLine(
                $"{(kind.Key ? "Bosses" : "Ordinary stages")}: {won.Count} of {kind.Count()} won, {inTime} of them in {Shortest} to {Longest} s"
            );
        }
        var faults = outcomes.Count(outcome => outcome.Error != null);
        Console.WriteLine($"Hung or logged an error: {faults}");
        return faults == 0 && outcomes.Count > 0 ? 0 : 1;
    }

    IEnumerable<UTable_StageAttribute> ChosenStages() =>
        Tables
            .GetStageAttributeTableList()
            .Where(CanBeEntered)
            .Where(stage => ranges.Count == 0 || ranges.Exists(range => range.First <= stage.id && stage.id <= range.Last))
            .Where(stage => !onlyBosses || HasBoss(stage.id))
            .Where((_, index) => index % shares == share - 1);

    public static bool CanBeEntered(UTable_StageAttribute stage) =>
        AdventureRules.StepOf(Tables, stage.id) > 0 || smallKinds.Contains((eStageType)stage.stage_type);

    static bool HasBoss(int stage) => Tables.GetStageEnterTable(stage)!.boss_guide_string != 0;

    Outcome Play(Playground playground, UTable_StageAttribute stage, int seed)
    {
        using var errors = new ErrorWatch();
        playground.SignInBefore(stage.id, seed);
        foreach (var hero in Playground.Team)
        {
            hero.health = (int)(hero.health * strength);
            hero.strengthPower = (int)(hero.strengthPower * strength);
        }
        var door = Tables.GetStageEnterTable(stage.id)!;
        // The needed power is that of three heroes; the tag hero comes on top.
        var power = Playground.Team.Take(3).Sum(hero => ULocalPlayer.Instance.GetFightingPower(hero));
        var lowestHealth = 1.0;
        var run = Playground.Enter(stage.id);
        Playground.Finish(run, NoteHealth);

        var outcome = new Outcome(HasBoss(stage.id), run.IsWon, run.Seconds, errors.Verdict);
        Console.WriteLine(
            $"{stage.id, 7} {(eStageType)stage.stage_type, -13} {door.boss_lv, 5} {(outcome.HasBoss ? "yes" : "no"), -4} {seed, 4} "
                + $"{(double)power / door.fighting_power, 5:0.00} {(run.IsWon ? "won" : "lost"), -6} {run.Seconds, 7:0} {run.Stars, 5} "
                + $"{lowestHealth * 100, 5:0}% {run.Damage, 10} {outcome.Error?.Split('\n')[0]}"
        );
        return outcome;

        void NoteHealth()
        {
            if (UGameplayInfo.instance is UGameplayInfo_Adventrue { LeaderRemotePawn: { Union_HealthPointMax: > 0 } leader })
                lowestHealth = Math.Min(lowestHealth, (double)leader.Union_HealthPoint / leader.Union_HealthPointMax);
        }
    }
}
