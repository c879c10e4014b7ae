/*
 * Runs one measurement, chosen by a single word, and turns its figures into an exit status. Each
 * measurement builds its own world, brings a battle to the wanted point and only then starts to
 * count. AtLeast and AtMost compare a figure with its goal and pass it to Report, which prints it
 * and notes a miss in a static flag. Run reads that flag at the end, together with the errors
 * logged meanwhile.
 */
using System.Diagnostics;
using System.Numerics;
using Kestrin.Client;
using Kestrin.Client.Battle;
using Kestrin.Client.Simulator;
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Server;

namespace Kestrin.Benchmarks;

/// <summary>Measures real battles, and prints each figure beside its goal.</summary>
static class BattleSpeed
{
    const string Help = """
        battle speed      how much faster than real time a battle runs without a window
        battle crowd      time and garbage of a step with 6 heroes and 30 monsters
        battle versus     the same with two parties of six heroes
        battle memory     memory after 30 battles against that after 3
        battle window     in a window: the wait for the opening, and the pictures of a boss fight
        Ends with status 1 when a goal is missed or an error was logged.
        """;

    const int LastStage = 50291;

    /// <summary>
    /// Set by Report and not cleared again, so one missed goal decides the status whatever the
    /// later figures are.
    /// </summary>
    static bool hasMissed;

    /// <summary>
    /// Looked up anew at each use. It is null while there is no gameplay, or one of another class,
    /// and then IsOpening and IsFighting are both false.
    /// </summary>
    static UGameplayInfo_Adventrue? Battle => UGameplayInfo.instance as UGameplayInfo_Adventrue;
    /// <summary>
    /// The cinematic may already play behind the loading page, so the opening counts only once that
    /// page is gone.
    /// </summary>
    static bool IsOpening => Battle is { gameplayHUD.IsPlayingCinematic: true } && World.Find<GameLoadingPage>() == null;
    static bool IsFighting => Battle is { gameplayHUD.IsPlayingCinematic: false };
    /// <summary>
    /// User and system time of all threads of the process. Work spread over several cores adds up
    /// here and can exceed the time on the wall.
    /// </summary>
    static double ProcessorSeconds => Environment.CpuUsage.TotalTime.TotalSeconds;

    public static int Run(string[] figure)
    {
        // The pattern asks for exactly one word. None, two or an unknown one give the help and
        // status 2, which keeps a wrong call apart from a missed goal.
        Action? measure = figure switch
        {
            ["speed"] => Speed,
            ["crowd"] => Crowd,
            ["versus"] => Versus,
            ["memory"] => Memory,
            ["window"] => InWindow,
            _ => null,
        };
        if (measure == null)
        {
            Console.Error.WriteLine(Help);
            return 2;
        }
        // Made before the measurement, so that errors during the start and the loading count too.
        using var errors = new ErrorWatch();
        measure();
        return hasMissed || errors.Verdict != null ? 1 : 0;
    }

    /// <summary>
    /// From the opening to the end of the result, with the loading of further zones. The time is that of all threads together.
    /// </summary>
    static void Speed()
    {
        int[] stages = [10051, 20091, 30161, 40191, 50281];
        using var playground = new Playground();
        // The runtime compiles the battle's code to its final form during the first two rounds.
        PlayAll();
        PlayAll();
        AtLeast("Times real time", PlayAll(), 200);

        double PlayAll()
        {
            // Each stage subtracts the clock at its beginning and adds the clock at its end: from
            // 100 to 190 leaves 90. Signing in and loading up to the opening stay out of both
            // sums. With 450 seconds played for 2 of processor time the result is 225.
            var played = 0.0;
            var used = 0.0;
            foreach (var stage in stages)
            {
                playground.SignInBefore(stage);
                var run = Playground.Enter(stage);
                Playground.RunUntil(() => IsOpening);
                played -= Clock.RealTime;
                used -= ProcessorSeconds;
                Playground.Finish(run);
                played += Clock.RealTime;
                used += ProcessorSeconds;
            }
            return played / used;
        }
    }

    /// <summary>The heroes are so tough and so gentle that all go on fighting.</summary>
    static void Crowd()
    {
        const int Monsters = 30;
        int[] partners = [411, 551];
        int[] kinds = [1125, 2125, 4125, 5125, 7125, 10125, 12125, 15134];

        using var playground = new Playground();
        // The server gives the two heroes before the player signs in, so the client already knows
        // them when FillTheTeam looks for idle ones.
        playground.SignInBefore(LastStage, given: call => Array.ForEach(partners, unit => call.Gifts.AddHero(unit)));
        // Has to come before the loop, because Team lists only heroes who have a place. Later ones
        // would keep their usual health and strength.
        FillTheTeam();
        foreach (var hero in Playground.Team)
        {
            hero.health *= 1000;
            hero.strengthPower /= 100;
        }
        var run = Playground.Enter(LastStage);
        // The first monster's place is needed as the middle of the crowd, so the fight alone isn't
        // enough to wait for.
        Playground.RunUntil(() => IsFighting && Battle!.SceneSpawnMonsters.Length > 0);
        run.Watch();
        var middle = Battle!.SceneSpawnMonsters[0].ActorPosition;
        // Tops up what the stage has spawned: with 5 monsters there, 25 are added, and with 30 or
        // more none.
        for (var i = Battle.SceneSpawnMonsters.Length; i < Monsters; i++)
        {
            // Rows of five around the middle: number 7 stands at x 0 and z -2, number 29 at x 2
            // and z 2. The kinds repeat after eight.
            var place = middle + new Vector3(i % 5 - 2, 0, i / 5 - 3);
            Battle.AddMonsterList(
                AMonsterSpawnPool.instance!.OnLoadSpawnMonster(kinds[i % kinds.Length], place, Quaternion.Identity)!
            );
        }

        MeasureSteps();
        // Checked after the measuring, since a crowd that had shrunk would make the steps look
        // cheaper than they are.
        AtLeast("Heroes", Battle.AllRemotePawns.Count(hero => hero != null), 6);
        AtLeast("Monsters alive", Battle.SceneSpawnMonsters.Count(monster => !monster.IsDeath), Monsters);
    }

    /// <summary>
    /// Only the simulator fills all six slots of a party. Health and clock are refilled, so that the fight goes on, and each skill is
    /// pressed as soon as it is ready: the tactics would leave out the third and fourth partner.
    /// </summary>
    static void Versus()
    {
        using var playground = new Playground();
        World.Load("SimulatorTwelve");
        Playground.RunUntil(() => UGameplayInfo.instance is UGameplayInfo_PVPSimulation { isEnableChainSkill: true });
        var battle = (PartyBattle)UGameplayInfo.instance!;
        battle.ShowsOverlay = false;
        var stage = UInGamePlayerData.instance!;
        // Leaders and skills are collected once, before the steps, so that the work between the
        // steps stays small.
        ARemoteLeaderPawn[] leaders = [battle.PlayerLeaderRemote!, battle.MatchLeaderRemote!];
        FSkillDateRemote[] skills = [.. PartyBattle.SkillsOf(battle.playerRemotes), .. PartyBattle.SkillsOf(battle.matchRemotes)];

        MeasureSteps(between: () =>
        {
            // Set back before each step, or the battle would run out of time during the 10,800
            // steps.
            stage.saveInGameplayRemainTime = stage.inGameplayRemainTimeInitValue;
            foreach (var leader in leaders)
                leader.Union_HealthPoint = leader.Union_HealthPointMax;
            // Skips a skill whose owner is missing or already has one reserved, then asks the
            // system whether this one is ready.
            foreach (var skill in skills)
                if (skill.OwnerPawn is { MySkillSystemForRemote: { IsReserveSkill: false } system } hero)
                    if (system.IsEnableReserveSkill(skill.enumType))
                        hero.ReserveSkill(skill.enumType, false);
        });
        AtLeast("Heroes alive", battle.playerRemotes.Concat(battle.matchRemotes).Count(hero => hero is { IsDeath: false }), 12);
        var log = ULocalPlayer.Instance.gameplayBattleLog;
        // Counts the skills used at least once on either side, not how often. It shows that the
        // measured fight really had skills in it.
        AtLeast("Skills used", log.mySkillUseCount.Concat(log.enemySkillUseCount).Count(uses => uses > 0), 22);
    }

    /// <param name="between">Runs before each step, and isn't measured.</param>
    static void MeasureSteps(Action? between = null)
    {
        const int Steps = 3600;

        // Each round overwrites the values of the one before, so the medians cover only the third
        // round.
        var milliseconds = new double[Steps];
        var bytes = new double[Steps];
        // The first two minutes are for the runtime's compiler.
        for (var round = 0; round < 3; round++)
        for (var i = 0; i < Steps; i++)
        {
            between?.Invoke();
            // Counts what this thread has ever allocated, so a collection during the step doesn't
            // lower it. Garbage made by other threads isn't included.
            var allocated = GC.GetAllocatedBytesForCurrentThread();
            var begun = Stopwatch.GetTimestamp();
            World.Step();
            milliseconds[i] = Stopwatch.GetElapsedTime(begun).TotalMilliseconds;
            bytes[i] = GC.GetAllocatedBytesForCurrentThread() - allocated;
        }
        AtMost("Median step, ms", Median(milliseconds), 0.5);
        AtMost("Median garbage of a step, bytes", Median(bytes), 1024);
    }

    static void FillTheTeam()
    {
        var account = ULocalPlayer.Instance.netPlayerData;
        // Heroes who are owned but have no place yet, so that none stands in two. At least two are
        // needed, or Dequeue throws; Crowd has them given beforehand.
        var idle = new Queue<long>(account.unitDatas.Keys.Except(account.CurrStageTeamData.AllUnitNos));
        account.CurrStageTeamData[3] = idle.Dequeue();
        account.CurrStageTeamData[4] = idle.Dequeue();
    }

    /// <summary>Thirty different stages in one sitting, with the lobby between them.</summary>
    static void Memory()
    {
        using var playground = new Playground();
        playground.SignInBefore(LastStage);
        var heap = new List<double>();
        var process = new List<double>();
        for (var battle = 1; battle <= 30; battle++)
        {
            playground.RefillStamina();
            // The steps are 3, 6 and so on up to 90, so no step comes twice.
            Playground.Finish(Playground.Enter(AdventureRules.StageAt(UGameTableManager.Instance, battle * 3)));
            Playground.GoToLobby();
            // Runs in the lobby, when the battle is over. The aggressive mode also hands free
            // memory back to the system, without which the process figure would mostly show the
            // collector's reserves.
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
            heap.Add(GC.GetTotalMemory(forceFullCollection: false) / 1e6);
            process.Add(Environment.WorkingSet / 1e6);
            Console.WriteLine($"After battle {battle}: heap {heap[^1]:0.0} MB, process {process[^1]:0} MB");
        }
        // Index 2 is the third battle; the first two only warm up the caches. From 200 MB to 216
        // MB is a growth of 8 %.
        AtMost("Growth of the heap from battle 3 to 30, %", (heap[^1] / heap[2] - 1) * 100, 10);
        AtMost("Growth of the process from battle 3 to 30, %", (process[^1] / process[2] - 1) * 100, 10);
    }

    /// <summary>The first battle after the start, so that every skill is used for the first time.</summary>
    static void InWindow()
    {
        const int Giant = 1000022;
        const double LongestFight = 60;

        // Declared before the playground, and therefore disposed after it: the game quits while
        // its window still exists.
        using var window = new Window("Kestrin", 1280, 720);
        Graphics.FitTo(1280, 720);
        using var playground = new Playground();
        // A window keeps the date up with the real one, so the giant has to be open from today on.
        Clock.Skip(DateTime.UtcNow - Clock.UtcNow);
        playground.SignInBefore(Giant, isWatched: true);
        Playground.GoToLobby();
        var watch = Stopwatch.StartNew();
        // The window goes on while the condition holds, the reverse of RunUntil. These three
        // seconds let the lobby settle before the wait is timed.
        window.Run(() => watch.Elapsed.TotalSeconds < 3);

        watch.Restart();
        var run = Playground.Enter(Giant);
        // A run that ends early also stops the waiting, so a failed start can't keep the window
        // open forever.
        window.Run(() => !IsOpening && !run.IsOver);
        AtMost("From Start to the opening, s", watch.Elapsed.TotalSeconds, 2);
        window.Run(() => !IsFighting && !run.IsOver);

        List<double> pictures = [];
        // Set only now, so that pictures of the lobby, the loading and the opening don't count.
        window.Shown = pictures.Add;
        watch.Restart();
        var used = ProcessorSeconds;
        window.Run(() =>
        {
            run.Watch();
            return !run.IsOver && watch.Elapsed.TotalSeconds < LongestFight;
        });
        AtLeast("Pictures a second", pictures.Count / watch.Elapsed.TotalSeconds, 40);
        AtMost("Longest picture, ms", pictures.Max(), 100);
        // For information, without a goal: 30 seconds of processor time over 2,400 pictures are
        // 12.5 ms each.
        Console.WriteLine(
            $"Processor time of a picture on all cores, ms: {(ProcessorSeconds - used) * 1000 / pictures.Count:0.#}"
        );
    }

    /// <summary>
    /// For an even count this is the upper of the two middle values: of 3,600 the one at index
    /// 1,800. A few slow steps hardly move it. The array itself stays unsorted.
    /// </summary>
    static double Median(double[] values) => values.Order().ElementAt(values.Length / 2);

    /// <summary>
    /// A value equal to its goal meets it, here and in AtMost. One that isn't a number misses both.
    /// </summary>
    static void AtLeast(string figure, double value, double goal) => Report(figure, value, $"at least {goal}", value >= goal);

    static void AtMost(string figure, double value, double goal) => Report(figure, value, $"at most {goal}", value <= goal);

    static void Report(string figure, double value, string goal, bool isMet)
    {
        Console.WriteLine($"{figure}: {value:0.###} ({goal}){(isMet ? "" : " MISSED")}");
        hasMissed |= !isMet;
    }
}
