/*
 * Plays chosen stages without a hand on the controls and prints a line for each battle, then a
 * summary. Read turns the options into fields, ChosenStages filters the table by them, and Run
 * crosses the stages with the leads and seeds. Play signs in a new player for each battle, adjusts
 * the team, and collects its figures in Note, which runs after each frame. A lost battle doesn't
 * change the exit status; errors do, and so does an empty choice.
 */
using Kestrin.Client;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Server;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Benchmarks;

/// <summary>Plays stages on automatic, each with the team that <c>--progress</c> gives before it, and prints how they went.</summary>
sealed class StageSurvey
{
    const string Help = """
        stages [IDS ...] [options]      ids like 10091 or 1001-1030; without any, every stage
          --bosses       only stages with a boss
          --seeds N      plays each with the seeds 1 to N
          --weaker N     the heroes have N % less health and attack
          --later N      each stage also by the same player who has come N stages farther, and returns
          --tag ID       the tag hero is this one, 111 for the first whom a new player gets
          --share K/N    only the K-th of every N stages: a sample, or one of N processes
        "chain" is the second in which the chain gauge was first full, "used" counts the chain skills, and "skills" are the seconds
        in which each hero's first skill was ready.
        Ends with status 1 when a stage hung or logged an error.
        """;

    /// <summary>The seconds that a battle is meant to take, and an ordinary one in the first realm, where players are new.</summary>
    static readonly (int Shortest, int Longest) usual = (60, 150),
        first = (25, 60);

    /// <summary>
    /// A stage group, compared with stage_group_id and not with the id of a stage.
    /// </summary>
    const int FirstRealm = 10000;

    static readonly eStageType[] smallKinds =
    [
        eStageType.InfinityTower,
        eStageType.Daily,
        eStageType.Weekly,
        eStageType.Gigant,
        eStageType.Secret,
        eStageType.Event,
    ];

    sealed record Outcome(bool HasBoss, bool IsWon, bool IsInTime, string? Error);

    /// <summary>
    /// Both ends belong to the range. A single id is stored as a range from itself to itself.
    /// </summary>
    readonly List<(int First, int Last)> ranges = [];
    bool onlyBosses;
    /// <summary>
    /// Factor on the heroes' health and attack; "--weaker 20" makes it 0.8.
    /// </summary>
    double strength = 1;
    int seeds = 1;
    int later;
    int tagHero;
    int share = 1;
    int shares = 1;

    static ULocalPlayer Player => ULocalPlayer.Instance;
    static UGameTableManager Tables => UGameTableManager.Instance;

    public static int Run(string[] options)
    {
        var survey = new StageSurvey();
        if (survey.Read(options))
            return survey.Run();
        Console.Error.WriteLine(Help);
        return 2;
    }

    /// <summary>
    /// Gives up at the first word it can't use. Fields set before that don't matter, because Run
    /// then drops this survey.
    /// </summary>
    bool Read(string[] options)
    {
        var words = new Queue<string>(options);
        while (words.TryDequeue(out var word))
            switch (word)
            {
                case "--bosses":
                    onlyBosses = true;
                    break;
                // The list pattern wants exactly one number from 1 to 99, so that some strength is
                // always left.
                case "--weaker" when NextNumbers() is [> 0 and < 100 and var percent]:
                    strength = 1 - percent / 100.0;
                    break;
                case "--seeds" when NextNumbers() is [> 0 and var count]:
                    seeds = count;
                    break;
                case "--later" when NextNumbers() is [> 0 and var stages]:
                    later = stages;
                    break;
                case "--tag" when NextNumbers() is [> 0 and var unit]:
                    tagHero = unit;
                    break;
                case "--share" when NextNumbers() is [> 0 and var own, var all] && own <= all:
                    share = own;
                    shares = all;
                    break;
                // "1001-1030" becomes two numbers and "10091" one, which then serves as both ends.
                // An option with a bad value also arrives here: "--seeds" splits into three parts
                // and is refused.
                case var _ when Numbers(word) is { Length: <= 2 } ids && ids.All(id => id > 0):
                    ranges.Add((ids[0], ids[^1]));
                    break;
                default:
                    return false;
            }
        return true;

        // Takes the next word from the queue even if it turns out wrong. Without a next word the
        // array is empty and fits none of the patterns.
        int[] NextNumbers() => words.TryDequeue(out var next) ? Numbers(next) : [];
        // Text that isn't a number, or is too large for an int, becomes 0, which the callers
        // refuse.
        static int[] Numbers(string text) => [.. text.Split('-', '/').Select(part => int.TryParse(part, out var n) ? n : 0)];
    }

    int Run()
    {
        // Has to exist before the stages are chosen, as it loads the tables they come from.
        using var playground = new Playground();
        Console.WriteLine(
            "  stage kind          level boss later seed power result seconds chain used skills     stars lowest     damage"
        );
        // A lead is always compared with none: 10 stages with "--later 9 --seeds 2" make 40
        // battles. ToList plays them here and once; without it each count below would play them
        // all again.
        var outcomes = (
            from stage in ChosenStages()
            from lead in later > 0 ? new[] { 0, later } : [0]
            from seed in Enumerable.Range(1, seeds)
            select Play(playground, stage, lead, seed)
        ).ToList();
        Console.WriteLine();
        // False sorts before true, so ordinary stages come first. A group without battles isn't
        // printed.
        foreach (var kind in outcomes.GroupBy(outcome => outcome.HasBoss).OrderBy(kind => kind.Key))
        {
            var won = kind.Where(outcome => outcome.IsWon).ToList();
            Console.WriteLine(
                $"{(kind.Key ? "Bosses" : "Ordinary stages")}: {won.Count} of {kind.Count()} won, {won.Count(outcome => outcome.IsInTime)} of them in the time they should take"
            );
        }
        var faults = outcomes.Count(outcome => outcome.Error != null);
        Console.WriteLine($"Hung or logged an error: {faults}");
        return faults == 0 && outcomes.Count > 0 ? 0 : 1;
    }

    /// <summary>
    /// The share is taken last, from what the other filters leave: "2/4" takes the indexes 1, 5, 9
    /// and so on. Processes with the same other options and a different K therefore never play the
    /// same stage.
    /// </summary>
    IEnumerable<UTable_StageAttribute> ChosenStages() =>
        Tables
            .GetStageAttributeTableList()
            .Where(CanBeEntered)
            .Where(stage => ranges.Count == 0 || ranges.Exists(range => range.First <= stage.id && stage.id <= range.Last))
            .Where(stage => !onlyBosses || HasBoss(stage.id))
            .Where((_, index) => index % shares == share - 1);

    /// <summary>
    /// Also used by BreakSurvey. It reads the shared tables, so a Playground has to exist by then.
    /// </summary>
    public static bool CanBeEntered(UTable_StageAttribute stage) =>
        AdventureRules.StepOf(Tables, stage.id) > 0 || smallKinds.Contains((eStageType)stage.stage_type);

    static bool HasBoss(int stage) => Tables.GetStageEnterTable(stage)!.boss_guide_string != 0;

    Outcome Play(Playground playground, UTable_StageAttribute stage, int lead, int seed)
    {
        // One watch for each battle, made before signing in, so that errors while loading are
        // charged to this stage.
        using var errors = new ErrorWatch();
        playground.SignInBefore(stage.id, seed, later: lead);
        var team = Player.netPlayerData.CurrStageTeamData;
        // A player without a tag hero borrows one, and "--tag" then has no effect. Otherwise the
        // own hero is turned into the wanted one before the stage is entered.
        if (Player.netPlayerData.FindUnitData(team[ETeamSlotType.TeamSlot_TagForLeader]) is not { } tag)
            Playground.BorrowTagHero();
        else if (tagHero > 0)
            tag.unitTableID = tagHero;
        foreach (var hero in Playground.Team)
        {
            // The cast drops the fraction: 1,001 at 0.8 gives 800.
            hero.health = (int)(hero.health * strength);
            hero.strengthPower = (int)(hero.strengthPower * strength);
        }
        var door = Tables.GetStageEnterTable(stage.id)!;
        // The needed power is that of three heroes; the tag hero comes on top.
        var power = Playground.Team.Take(3).Sum(hero => Player.GetFightingPower(hero));
        // Starts at full health, so a battle in which no leader was seen shows 100 %.
        var lowestHealth = 1.0;
        float? fullGauge = null;
        var chainSkills = 0;
        var firstSkills = new float?[3];
        var run = Playground.Enter(stage.id);
        Playground.Finish(run, Note);

        var hasBoss = HasBoss(stage.id);
        // The shorter times hold only for stages of the first realm without a boss; a boss there
        // is measured like the rest.
        var (shortest, longest) = stage.stage_group_id == FirstRealm && !hasBoss ? first : usual;
        // Both limits count as in time, so 60 seconds fit either pair.
        var isInTime = shortest <= run.Seconds && run.Seconds <= longest;
        var outcome = new Outcome(hasBoss, run.IsWon, isInTime, errors.Verdict);
        // Power is the team's divided by the stage's, so 1.00 means just enough. Only the first
        // line of an error is printed, which keeps each battle on one line.
        Console.WriteLine(
            $"{stage.id, 7} {(eStageType)stage.stage_type, -13} {door.boss_lv, 5} {(hasBoss ? "yes" : "no"), -4} {lead, 5} {seed, 4} "
                + $"{(double)power / door.fighting_power, 5:0.00} {(run.IsWon ? "won" : "lost"), -6} {run.Seconds, 7:0} "
                + $"{SecondOf(fullGauge), 5} {chainSkills, 4} {string.Join('/', firstSkills.Select(SecondOf)), -10} {run.Stars, 5} "
                + $"{lowestHealth * 100, 5:0}% {run.Damage, 10} {outcome.Error?.Split('\n')[0]}"
        );
        return outcome;

        void Note()
        {
            // Leaves out frames without such a battle or leader, and those where the full health
            // is still 0, by which the next step would divide.
            if (
                UGameplayInfo.instance
                is not UGameplayInfo_Adventrue { LeaderRemotePawn: { Union_HealthPointMax: > 0 } leader } battle
            )
                return;
            lowestHealth = Math.Min(lowestHealth, (double)leader.Union_HealthPoint / leader.Union_HealthPointMax);
            // Keeps the last count when the stage's data is gone, as the line is printed after the
            // end.
            chainSkills = UInGamePlayerData.instance?.useChainCount ?? chainSkills;
            // The gauge can fill repeatedly; only the first time is kept.
            if (leader.ChainGaugeRatio >= 1)
                fullGauge ??= run.Seconds;
            // A hero's time is noted once at least one of the two skills isn't spent. A missing
            // hero keeps null.
            for (var slot = 0; slot < firstSkills.Length; slot++)
                if (
                    battle.AllRemotePawns[slot]?.MySkillSystemForRemote is { } skills
                    && !(skills.MainSkill.IsSpent && skills.SubSkill.IsSpent)
                )
                    firstSkills[slot] ??= run.Seconds;
        }
    }

    /// <summary>
    /// Rounds to whole seconds, and shows a dash for what never happened.
    /// </summary>
    static string SecondOf(float? time) => time is { } second ? $"{second:0}" : "-";
}
