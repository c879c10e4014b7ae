/*
 * Casts single hero skills on a motionless monster and compares the damage, attack pace, cooldown
 * or healing that follows with fixed numbers. Each case calls Face first: it sets the table row
 * and the hero's stats before Enter starts the battle, then leaves the monster in the shared
 * target field, on which Cast and Give work. With 100 attack, a point of damage is one percent of
 * attack.
 */
using Kestrin.Client.Battle;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

/// <summary>Skills with conditions, instant buffs and linked abilities do what their texts say, cast with the game's own rows and actions.</summary>
public class SkillComboTests : CombatFixture
{
    const int Sorrel = 131,
        Percy = 211,
        Oomo = 311,
        Saali = 351,
        Garam = 411,
        Greta = 531,
        Torva = 551,
        Ida = 2011;
    const string Burn = "DeBuff_Dot Burn 0 0 0 3 time_value=60000";

    AMonsterPawn target = null!;

    /// <summary>The hero stands alone, with 100 attack, before a monster that does nothing.</summary>
    void Face(int unit, int criticalChance = 0)
    {
        SetRow("remote_stat", unit, "leader_skill_id=0");
        var record = Enlist(0, unit);
        record.health = 1000;
        record.strengthPower = 100;
        record.criticalChance = criticalChance;
        Enter();
        target = Spawn(Dummy, ahead: 2);
        target.MyVuzuAI!.StopAI();
    }

    /// <summary>Answers the damage of the skill.</summary>
    int Cast(ESkillEnumType slot = ESkillEnumType.Sub)
    {
        // Takes sixty seconds off the cooldown, so that the skill can be reserved within the five
        // seconds allowed below.
        Leader.MySkillSystemForRemote!.SubtractCooltime(slot, 60);
        RunUntil(() => Leader.ReserveSkill(slot, false), 5);
        RunUntil(() => Leader.IsActiveSkill, 5);
        // Read only once the skill is active, and compared when it ends, so damage outside that
        // span doesn't count.
        var before = Health(target);
        RunUntil(() => !Leader.IsActiveSkill, 5);
        return before - Health(target);
    }

    /// <summary>
    /// Garam's two burns add 50 each to his 200, so 300 to 302 passes and 299 fails.
    /// </summary>
    [Theory]
    [InlineData(Garam, ESkillEnumType.Main, "", 200)]
    [InlineData(Garam, ESkillEnumType.Main, $"{Burn}, {Burn}", 200 + 2 * 50)]
    [InlineData(Saali, ESkillEnumType.Sub, "", 100)]
    [InlineData(Saali, ESkillEnumType.Sub, "DeBuff SpeedDown 30", 100 + 70)]
    [InlineData(Ida, ESkillEnumType.Sub, "", 160)]
    [InlineData(Ida, ESkillEnumType.Sub, "PureDamage TeamHPDown 0 0 75", 160 + 100)]
    [InlineData(Torva, ESkillEnumType.Sub, $"{Burn}, {Burn}", 130 + 2 * 60)]
    public void TheTargetsStateAddsDamage(int hero, ESkillEnumType slot, string state, int damage)
    {
        Face(hero);
        Give(target, state);
        Assert.InRange(Cast(slot), damage, damage + 2);
    }

    [Theory]
    [InlineData(Percy, 1.2, 1)]
    [InlineData(Greta, 1, 0.8)]
    public void AttacksChangeTheirPace(int hero, float own, float targets)
    {
        Face(hero);
        Cast();
        Assert.Equal(own, Leader.RateAttackSpeed_Inst, 0.001);
        Assert.Equal(targets, target.RateAttackSpeed_Inst, 0.001);
    }

    [Fact]
    public void ACriticalArrowBringsTheMainSkillBack()
    {
        Face(Sorrel, criticalChance: 100);
        Cast();
        RunUntil(() => Totals.total_cool_subt > 0, 2);
        Assert.Equal(2, Totals.total_cool_subt, 0.001);
    }

    [Fact]
    public void AShieldHealsWhenItBreaks()
    {
        Face(Oomo);
        // Makes room for the healing, which full health would hide.
        Leader.SubtractHealthPoint(500);
        Cast();
        // Negative, because the hero ends the hit with 10 more health than before it.
        Assert.Equal(-10, Hit(target, Leader, "Damage Damage 100"));
    }
}
