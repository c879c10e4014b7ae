using Kestrin.Client;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Benchmarks;

/// <summary>
/// Shows whether the stars that ask for a break can be won. It plays as a person can: saves the skills that break for a strong
/// monster's weak moment, and those that hurt for the time in which it is down. The heroes walk by themselves.
/// </summary>
sealed class BreakSurvey
{
    /// <summary>Seconds that a person needs to see the ring, and from one skill to the next.</summary>
    const double Reaction = 0.5;

    /// <summary>A player tries twice, then comes back so many stages later.</summary>
    static readonly (int Later, int Seed)[] tries = [(0, 1), (0, 2), (9, 1), (18, 1)];

    static readonly ESkillEnumType[] fightersSkills = [ESkillEnumType.Main, ESkillEnumType.Sub];
    static readonly ESkillEnumType[] tagHerosSkills = [ESkillEnumType.ChainSkill];

    double nextSkillAt;
    bool wasWeak;
    int spots;
    int breaks;
    BREAK_RANK rank;

    // The most that one break has counted.
    int blows;
    double percent;

    /// <param name="ids">Without any, all stages that have a star for breaks.</param>
    public static int Run(string[] ids)
    {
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
        var missed = stages.FindAll(stage => !tries.Any(attempt => new BreakSurvey().Wins(playground, stage, attempt)));
        Console.WriteLine(
            $"Stars won: {stages.Count - missed.Count} of {stages.Count}; not: {string.Join(' ', missed.Select(row => row.id))}"
        );
        return missed.Count == 0 && stages.Count > 0 ? 0 : 1;
    }

    bool Wins(Playground playground, UTable_StageEnter stage, (int Later, int Seed) attempt)
    {
        playground.SignInBefore(stage.id, attempt.Seed, later: attempt.Later);
        var run = Playground.Enter(stage.id);
        Playground.Finish(run, AfterFrame);
        Console.WriteLine(
            $"{stage.id, 7} {attempt.Later, 5} {attempt.Seed, 4} {(run.IsWon ? "won" : "lost"), -6} {run.Seconds, 7:0} "
                + $"{spots, 5} {breaks, 6} {rank, -4} {blows, 5} {percent, 5:0}%"
        );
        var reached = (STAGE_CLEAR_TYPE)stage.clear3_type == STAGE_CLEAR_TYPE.BreakCount ? breaks : (int)rank;
        return run.IsWon && reached >= stage.clear3_value;
    }

    void AfterFrame()
    {
        if (UGameplayInfo.instance is not UGameplayInfo_Adventrue battle || UInGamePlayerData.instance is not { } stage)
            return;
        var strong = Array.FindAll(battle.SceneSpawnMonsters, monster => monster.GuardStackMaxPoint > 0);
        var weak = Array.Find(strong, monster => monster.IsSpotNCState || monster.IsBreakSpotState);
        var broken = Array.Find(strong, monster => monster.MyActiveSkillBuff is { IsFullBreakTime: true });
        Note(stage, broken);
        if (weak != null && !wasWeak)
        {
            spots++;
            nextSkillAt = Clock.RealTime + Reaction;
        }
        wasWeak = weak != null;

        stage.isAutoReserveSkill = strong.Length == 0;
        var mayPress = battle is { isTagChainSkill: false, gameplayHUD.IsPlayingCinematic: false } && !stage.IsGameplayOver;
        if (strong.Length > 0 && mayPress && Clock.RealTime >= nextSkillAt && UseOneSkill(battle, weak, broken))
            nextSkillAt = Clock.RealTime + Reaction;
    }

    void Note(UInGamePlayerData stage, AMonsterPawn? broken)
    {
        breaks = Math.Max(breaks, stage.breakCount);
        if (stage.breakRank > rank)
            rank = stage.breakRank;
        if (broken?.MyActorStat is not { } stat || UIBreakTimeMsg.instance is not { } panel)
            return;
        blows = Math.Max(blows, panel.comboCnt);
        percent = Math.Max(percent, panel.damage * 100.0 / stat.HealthPointMax);
    }

    static bool UseOneSkill(UGameplayInfo_Adventrue battle, AMonsterPawn? weak, AMonsterPawn? broken)
    {
        foreach (var hero in battle.AllRemotePawns.OfType<ARemotePawn>())
        foreach (var type in hero.IsTagRemote ? tagHerosSkills : fightersSkills)
        {
            if (hero.MySkillSystemForRemote is not { } skills || !skills.IsAutoEnableReserveSkill(type))
                continue;
            var kind = skills.GetRemoteSkill(type)?.SkillAIType;
            if (kind is ESkillAIType.Heal or ESkillAIType.Buff)
                return hero.ReserveSkill(type, false);
            // The chain skill is the hardest blow, and worth more on a broken monster than against its guard.
            var strikesGuard = kind == ESkillAIType.Uncontrol && !hero.IsTagRemote;
            if ((broken ?? (strikesGuard ? weak : null)) is { } target)
                return hero.ReserveDragSkill(type, target, target.ActorPosition);
        }
        return false;
    }
}
