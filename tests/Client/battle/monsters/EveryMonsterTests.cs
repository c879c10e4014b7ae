using Kestrin.Client.Battle;
using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

public sealed class EveryMonsterTests : BattleFixture
{
    const int Trial = 99200,
        FramesAtOneGap = 200;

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

    [Theory, MemberData(nameof(Kinds))]
    public void Every_action_of_its_file_is_played_and_strong_ones_warn_first(string file, int row)
    {
        SetRow("monster", Trial, "first_attack=true; attack=1; health=1000000", like: row);
        foreach (var (slot, unit) in Trio.Index())
            Enlist(slot, unit).health = 1000000;
        // The first stage's own script brings the escape points, but no waves.
        Load(FirstStage);
        WaitForOpening();
        Battle.SetChangeAutoType(EBattleGameAutoType.Manual, true);
        Stage.isPlayingAutoMoving = false;
        ASpawnKismet.instance!.OnStopSpawnTrigger();
        HoldStill();
        var monster = Spawn(Trial, ahead: 11);
        var patterns = monster.Patterns!;
        var waiting = patterns.AllActions.ToHashSet();
        HashSet<int> cast = [],
            withSpot = [],
            withGround = [];

        for (var frame = 0; waiting.Count > 0 || monster.IsActiveSkill; frame++)
        {
            var seconds = frame * Frame;
            Assert.True(
                seconds < 150,
                $"{file} never played {string.Join(", ", waiting.Select(act => $"{act.ActType} {act.Slot}"))}"
            );
            if (frame % FramesAtOneGap == 0)
                Provoke(monster, waiting, gaps[frame / FramesAtOneGap % gaps.Length]);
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
        Assert.Equal(cast.Order(), withSpot.Order());
        Assert.Equal(cast.Where(skill => Tables.GetMonsterSkillTable(skill)!.drag_decal_id1 != 0).Order(), withGround.Order());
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
        Assert.Equal(3, (slow.endFrame / slow.animSpeed + leap) / 30, 0.1f);
    }

    /// <summary>Brings about what an action that hasn't been played may be waiting for: less health, another distance, death.</summary>
    static void Provoke(AMonsterPawn monster, HashSet<AIActBase> waiting, float gap)
    {
        if (waiting.FirstOrDefault() is not { } act)
            return;
        var stat = monster.MyActorStat!;
        stat.HealthPoint = (int)(stat.HealthPointMax * Math.Min(1, act.HpRangeMax - 0.01f));
        if (waiting.Count == 1 && act.ActName == "Skill_01" && monster.Patterns!.IsEnableDeathAct)
            monster.SubtractHealthPoint(stat.HealthPoint);
        else
        {
            var enemy = monster.GetEnemy() ?? Leader;
            monster.ActorPosition = enemy.ActorPosition + Leader.ActorDirection * (gap + enemy.NavRadius + monster.NavRadius);
        }
    }
}
