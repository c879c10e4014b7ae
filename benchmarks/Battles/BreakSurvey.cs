/*
 * Plays the stages whose third star asks for breaks and tells which of these stars can be won. Run
 * goes through the tries for a stage until one succeeds, with a new BreakSurvey for each, so that
 * hand and records start empty. Wins plays one battle, and after each of its frames AfterFrame
 * lets the hand act and Note keeps the best values. The battle's line and the verdict come from
 * those records.
 */
using Kestrin.Client;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Tests;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Benchmarks;

/// <summary>
/// Shows whether the stars that ask for a break can be won. A skilled hand presses the skills; the heroes walk by themselves.
/// </summary>
sealed class BreakSurvey
{
    /// <summary>A player tries twice, then comes back so many stages later.</summary>
    static readonly (int Later, int Seed)[] tries = [(0, 1), (0, 2), (9, 1), (18, 1)];

    readonly SkilledHand hand = new();
    int breaks;
    BREAK_RANK rank;

    // The most that one break has counted.
    int blows;
    double percent;

    /// <param name="ids">Without any, all stages that have a star for breaks.</param>
    public static int Run(string[] ids)
    {
        // Comes first because it loads the tables that the query below reads.
        using var playground = new Playground();
        var stages = UGameTableManager
            .Instance.GetStageAttributeTableList()
            .Where(StageSurvey.CanBeEntered)
            .Select(stage => UGameTableManager.Instance.GetStageEnterTable(stage.id))
            .OfType<UTable_StageEnter>()
            .Where(row => (STAGE_CLEAR_TYPE)row.clear3_type is STAGE_CLEAR_TYPE.BreakCount or STAGE_CLEAR_TYPE.BreakTimeRank)
            .Where(row => ids.Length == 0 || ids.Contains($"{row.id}"))
            .ToList();
        Console.WriteLine("  stage later seed result seconds spots breaks rank blows damage");
        // Any stops at the first try that wins, so a stage won at the second try prints two lines,
        // and a missed one four.
        var missed = stages.FindAll(stage => !tries.Any(attempt => new BreakSurvey().Wins(playground, stage, attempt)));
        Console.WriteLine(
            $"Stars won: {stages.Count - missed.Count} of {stages.Count}; not: {string.Join(' ', missed.Select(row => row.id))}"
        );
        // No matching stage also gives 1, so that a mistyped id doesn't pass for a success.
        return missed.Count == 0 && stages.Count > 0 ? 0 : 1;
    }

    bool Wins(Playground playground, UTable_StageEnter stage, (int Later, int Seed) attempt)
    {
        playground.SignInBefore(stage.id, attempt.Seed, later: attempt.Later);
        var run = Playground.Enter(stage.id);
        Playground.Finish(run, AfterFrame);
        Console.WriteLine(
            $"{stage.id, 7} {attempt.Later, 5} {attempt.Seed, 4} {(run.IsWon ? "won" : "lost"), -6} {run.Seconds, 7:0} "
                + $"{hand.Spots, 5} {breaks, 6} {rank, -4} {blows, 5} {percent, 5:0}%"
        );
        // The star's value is a number of breaks or a rank, depending on its type. Two breaks
        // don't reach a value of 3, even in a won battle.
        var reached = (STAGE_CLEAR_TYPE)stage.clear3_type == STAGE_CLEAR_TYPE.BreakCount ? breaks : (int)rank;
        return run.IsWon && reached >= stage.clear3_value;
    }

    void AfterFrame()
    {
        // Frames of the loading or the result may have no battle. They are skipped and the records
        // stay.
        if (UGameplayInfo.instance is not UGameplayInfo_Adventrue || UInGamePlayerData.instance is not { } stage)
            return;
        hand.AfterFrame();
        Note(stage, hand.Broken);
    }

    void Note(UInGamePlayerData stage, AMonsterPawn? broken)
    {
        // Kept before the check below, since breaks and rank need neither a broken monster nor the
        // panel.
        breaks = Math.Max(breaks, stage.breakCount);
        if (stage.breakRank > rank)
            rank = stage.breakRank;
        if (broken?.MyActorStat is not { } stat || UIBreakTimeMsg.instance is not { } panel)
            return;
        blows = Math.Max(blows, panel.comboCnt);
        // Damage as a share of the monster's full health: 300 of 1,200 is 25.
        percent = Math.Max(percent, panel.damage * 100.0 / stat.HealthPointMax);
    }
}
