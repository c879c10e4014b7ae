/*
 * Plays each AI file that the monster table names in a loaded stage, one theory case per file, to
 * show that its actions can all be reached and that a stun spares a monster neither cool time nor
 * death. Kinds chooses a table row per file, Meet spawns a copy of it before an idle party, and
 * the tests then step the battle frame by frame, shifting the monster's distance and health until
 * the awaited state comes. Limits count simulated seconds, not real ones. The boss test needs no
 * battle and reads animation data only.
 */
using Kestrin.Client.Battle;
using Kestrin.Data;
using static Kestrin.Client.Battle.EVuzuAIState;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

public sealed class EveryMonsterTests : CombatFixture
{
    const int Trial = 99200,
        FramesAtOneGap = 200;

    /// <summary>
    /// Taken in turn for 200 frames each: frame 0 gives 10, frame 200 gives 0.5, frame 800 gives 10
    /// again.
    /// </summary>
    static readonly float[] gaps = [10, 0.5f, 5, 2];

    /// <summary>The strongest grade that uses each AI file.</summary>
    public static TheoryData<string, int> Kinds()
    {
        var rows = File.ReadLines(Checkout.Path("content/tables/CSVTable/monster.csv")).Select(line => line.Split(';')).ToArray();
        var file = Array.IndexOf(rows[0], "monster_ai");
        var grade = Array.IndexOf(rows[0], "monster_grade");
        return
        [
            .. rows.Skip(2)
                .GroupBy(row => row[file])
                .Select(users => (users.Key, int.Parse(users.MaxBy(row => Enum.Parse<EMonsterGradeType>(row[grade]))![0]))),
        ];
    }

    /// <summary>Such a monster before a party that does nothing.</summary>
    AMonsterPawn Meet(int row, string cells = "")
    {
        SetRow("monster", Trial, $"first_attack=true; attack=1; health=1000000; {cells}", like: row);
        foreach (var (slot, unit) in Trio.Index())
            Enlist(slot, unit).health = 1000000;
        // The first stage's own script brings the escape points, but no waves.
        Load(FirstStage);
        WaitForOpening();
        Battle.SetChangeAutoType(EBattleGameAutoType.Manual, true);
        Stage.isPlayingAutoMoving = false;
        ASpawnKismet.instance!.OnStopSpawnTrigger();
        HoldStill();
        return Spawn(Trial, ahead: 11);
    }

    [Theory, MemberData(nameof(Kinds))]
    public void Every_action_of_its_file_is_played_and_strong_ones_warn_first(string file, int row)
    {
        var monster = Meet(row);
        var patterns = monster.Patterns!;
        var waiting = patterns.AllActions.ToHashSet();
        HashSet<int> cast = [],
            withSpot = [],
            withGround = [];

        // Goes on after the last action has been seen until its skill ends, so that the marks of
        // that skill are still collected.
        for (var frame = 0; waiting.Count > 0 || monster.IsActiveSkill; frame++)
        {
            var seconds = frame * Frame;
            Assert.True(
                seconds < 150,
                $"{file} never played {string.Join(", ", waiting.Select(act => $"{act.ActType} {act.Slot}"))}"
            );
            if (frame % FramesAtOneGap == 0)
                Provoke(monster, waiting, gaps[frame / FramesAtOneGap % gaps.Length]);
            // The step comes first, so that an action begun in this very frame is struck off and
            // its marks are read below.
            Steps(1);
            waiting.Remove(patterns.CurAction!);
            if (!monster.IsActiveSkill)
                continue;
            cast.Add(monster.ActiveSkillTableID);
            if (monster.IsSpotNCState || monster.IsBreakSpotState)
                withSpot.Add(monster.ActiveSkillTableID);
            if (Battle.spraySkillDecalMng!.IsUsedDecal(monster))
                withGround.Add(monster.ActiveSkillTableID);
        }

        if (monster.MonsterGradeType == EMonsterGradeType.Normal)
            return;
        // One marked frame during a skill is enough to count; both sides are sets, sorted only to
        // be compared.
        Assert.Equal(cast.Order(), withSpot.Order());
        Assert.Equal(cast.Where(skill => Tables.GetMonsterSkillTable(skill)!.drag_decal_id1 != 0).Order(), withGround.Order());
    }

    [Theory, MemberData(nameof(Kinds))]
    public void A_stun_spares_a_monster_neither_the_cool_time_of_a_skill_nor_its_death(string file, int row)
    {
        var monster = Meet(row, "passive_skill_id_1=0; passive_skill_id_2=0");
        var (patterns, ai) = (monster.Patterns!, monster.MyVuzuAI!);
        // Some skills wait for that.
        monster.SetHealthPoint(monster.MyActorStat!.HealthPoint / 2);
        if (patterns.AllActions.Any(act => act.ActType == AIActBase.Type.Assault))
        {
            // Waits until the monster is on the move late enough in its pattern, so that the stun
            // falls into a run.
            PlayUntil(() => patterns.PrecessTime > 6 && (ai.IsAIState(VuzuAI_EnemyFollow) || ai.IsAIState(VuzuAI_Escape)));
            Stun(monster, 10);
            patterns.SubCoolTimeAll(99);
            RunUntil(() => !monster.IsAIUncontrolState);
        }
        if (patterns.SkillInfos.FirstOrDefault() is { } skill)
        {
            // The middle of the skill's range, so that distance doesn't keep it from being chosen.
            StandApart(monster, (skill.RangeMin + skill.RangeMax) / 2);
            PlayUntil(CastsSkill);
            PlayUntil(() => !monster.IsActiveSkill);
            NeedsCoolTime("after a stun in its run");

            PlayUntil(CastsSkill);
            while (monster.IsActiveSkill)
                Stun(monster, 1);
            NeedsCoolTime("that a stun has cut short");
        }

        // The stun of 60 s outlasts the 8 s allowed for dying, so death can't have waited for its
        // end.
        Stun(monster, 60);
        monster.SubtractHealthPoint(monster.MyActorStat!.HealthPoint);
        RunUntil(() => monster.IsDeath, 8);

        bool CastsSkill() => monster.IsActiveSkill && patterns.SkillInfos.Contains(patterns.CurAction!);

        void NeedsCoolTime(string when)
        {
            Steps(2);
            Assert.True(patterns.skillCools.ContainsKey(patterns.CurAction!.ID), $"{file} has its skill back at once {when}");
            // Clears the cool time and the use count, or the next PlayUntil could wait in vain for
            // the same skill.
            patterns.SubCoolTimeAll(99);
            patterns.CurAction.curUseCount = 0;
        }

        void PlayUntil(Func<bool> condition)
        {
            for (var frame = 0; !condition(); frame++)
            {
                Assert.True(frame * Frame < 100, $"{file} never came so far");
                // The first move comes only after 199 frames, which leaves the caller's own
                // placement time to work.
                if (frame % FramesAtOneGap == FramesAtOneGap - 1 && !monster.IsActiveSkill)
                    StandApart(monster, gaps[frame / FramesAtOneGap % gaps.Length]);
                Steps(1);
            }
        }
    }

    void Stun(AMonsterPawn monster, int seconds)
    {
        Apply(Leader, monster, $"Uncontrol Stun 0 0 0 0 -1 time_value={seconds * 1000}");
        Steps(2);
    }

    [Fact]
    public void A_boss_gathers_itself_for_three_seconds_and_leaps_at_full_speed()
    {
        const int bear = 9191;
        var skill = AnimSetDataManager
            .Instance.GetAnimSet(AnimSetType.Monster, bear)!
            .sequenceDataList.Find(a => a.name == "Skill_01")!;
        var slow = skill.notifyList.OfType<NotifyAnimSpeed>().Single();
        var leap = skill.notifyList.OfType<AbilityNotifyData>().Min(blow => blow.startFrame) - slow.endFrame;
        Assert.InRange(leap, 10, 20);
        // Frames run at 30 a second and the slowed part is stretched by its speed: 30 frames at
        // 0.4 take 75, and a leap of 15 makes 90, or 3 s.
        Assert.Equal(3, (slow.endFrame / slow.animSpeed + leap) / 30, 0.1f);
    }

    /// <summary>Brings about what an action that hasn't been played may be waiting for: less health, another distance, death.</summary>
    static void Provoke(AMonsterPawn monster, HashSet<AIActBase> waiting, float gap)
    {
        if (waiting.FirstOrDefault() is not { } act)
            return;
        var stat = monster.MyActorStat!;
        // Just under the action's upper health limit: 0.5 gives 49% of the maximum. This may also
        // heal the monster for the next action.
        stat.HealthPoint = (int)(stat.HealthPointMax * Math.Min(1, act.HpRangeMax - 0.01f));
        // Killing is left to the very last action, as the others could no longer be played after
        // it.
        if (waiting.Count == 1 && act.ActName == "Skill_01" && monster.Patterns!.IsEnableDeathAct)
            monster.SubtractHealthPoint(stat.HealthPoint);
        else
            StandApart(monster, gap);
    }

    static void StandApart(AMonsterPawn monster, float gap)
    {
        var enemy = monster.GetEnemy() ?? Leader;
        // The gap lies between the two edges, not the centres: 2 with radii of 0.5 and 1 puts the
        // centres 3.5 apart.
        monster.ActorPosition = enemy.ActorPosition + Leader.ActorDirection * (gap + enemy.NavRadius + monster.NavRadius);
    }
}
