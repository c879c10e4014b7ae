using Kestrin.Client;
using Kestrin.Client.Battle;
using Kestrin.Engine;
using Kestrin.Server;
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

    /// <summary>The second try is that of a player who comes back so many stages later.</summary>
    const int Later = 9;
    const int LastStep = 135;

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

    /// <param name="stages">Ids of the adventure.</param>
    public static int Run(string[] stages)
    {
        var steps = stages.Select(word => int.TryParse(word, out var id) ? HeadStart.StepOf(id) : 0).ToList();
        if (steps.Count == 0 || steps.Exists(step => step <= 0))
        {
            Console.Error.WriteLine("breaks IDS ...      stages of the adventure, like 10031 10091");
            return 2;
        }
        using var playground = new Playground();
        Console.WriteLine("  stage team of result seconds spots breaks rank blows damage");
        foreach (var step in steps)
        foreach (var progress in (int[])[step, Math.Min(step + Later, LastStep)])
            new BreakSurvey().Play(playground, Neighbours.Stage(step), Neighbours.Stage(progress));
        return 0;
    }

    void Play(Playground playground, int stage, int teamOf)
    {
        playground.SignInBefore(teamOf);
        var run = Playground.Enter(stage);
        Playground.Finish(run, AfterFrame);
        Console.WriteLine(
            $"{stage, 7} {teamOf, 7} {(run.IsWon ? "won" : "lost"), -6} {run.Seconds, 7:0} "
                + $"{spots, 5} {breaks, 6} {rank, -4} {blows, 5} {percent, 5:0}%"
        );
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
