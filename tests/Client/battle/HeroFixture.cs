using Kestrin.Client.Battle;
using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

/// <summary>Heroes and a monster that neither moves, strikes nor falls.</summary>
public abstract class HeroFixture : BattleFixture
{
    protected const int TagSlot = 5;

    /// <summary>Strikes from nearby, with damage as its main skill.</summary>
    protected const int Fighter = 121;

    /// <summary>Strikes from afar and backs away; its main skill heals, its sub skill does damage.</summary>
    protected const int Healer = 111;

    const int DummyRow = 9001;

    protected static USkillSystemRemote SkillsOf(int slot) => Hero(slot).MySkillSystemForRemote!;

    protected static bool IsIn(int slot, EVuzuAIState state) => Hero(slot).MyVuzuAI!.IsAIState(state);

    protected static int HealthOf(APawn pawn) => pawn.MyActorStat!.Union_HealthPoint;

    protected static AMonsterPawn Dummy(float ahead = 3, float right = 0, int health = 1_000_000)
    {
        SetRow(
            "monster",
            DummyRow,
            $"health={health}; armor=0; resist=0; passive_skill_id_1=0; passive_skill_id_2=0",
            like: Mossling
        );
        var dummy = Spawn(DummyRow, ahead, right);
        dummy.MyVuzuAI!.StopAI();
        return dummy;
    }

    /// <summary>Changes a unit's main skill and the first level of it.</summary>
    protected static void SetMainSkill(int unit, string skillCells, string levelCells = "")
    {
        var id = Tables.GetRemoteStatTable(unit)!.main_skill_id;
        SetRow("remote_skill", id, skillCells);
        SetRow("remote_skill_level", Tables.GetRemoteSkillTable(id)!.level1, levelCells);
    }

    /// <summary>Ready, with all its stacks.</summary>
    protected static void MakeReady(FSkillDateRemote skill)
    {
        skill.SettingCooltime(-1, skill.table!.cool_type_value);
        skill.StopCooltime();
    }

    protected static void FillChainGauge() => Leader.SetChainGauge(Leader.ChainGaugeMax, false);

    protected static void Cast(int slot, ESkillEnumType type)
    {
        MakeReady(SkillsOf(slot).GetRemoteSkill(type)!);
        Assert.True(Hero(slot).ReserveSkill(type, false));
        RunUntil(() => Hero(slot).IsActiveSkill, 10);
    }
}
