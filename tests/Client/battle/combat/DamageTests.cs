/*
 * Pins down how a blow becomes lost health, from the bare formula up to buffs, shields, critical
 * rolls and counters. The two formula theories call the calculator directly through Calculate and
 * compare its result record, by way of Check and Passing, with figures worked out independently
 * here. The other methods send whole hits through the fixture's Hit, whose result is the net
 * health that the target lost. A battle has to be begun first, since the fighters and totals
 * belong to it, and many expected numbers depend on hits and buffs coming in the order written.
 */
using Kestrin.Client.Battle;
using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

public class DamageTests : CombatFixture
{
    /// <summary>
    /// Its 100 is a percentage of the attacker's attack, so it costs an undefended target 100 from
    /// Other and 200 from the leader.
    /// </summary>
    const string Blow = "Damage Damage 100";

    /// <summary>Gives each value that a formula may read another size.</summary>
    void BeginWithDistinctValues()
    {
        // The battle comes first because the stats written below belong to its fighters. Differing
        // sizes make a formula that reads the wrong stat miss its expected number, for instance
        // the leader's own 120 defence instead of the party's 330.
        Begin();
        var stat = Leader.MyActorStat!;
        stat.Defence = 120;
        stat.CriticalDamageRate = 2;
        Leader.Ave_Defence = 330;
        Leader.Union_HealthPoint = 2400;
        Foe.MyActorStat!.Defence = 500;
        Foe.MyActorStat.HealthPoint = 8000;
    }

    /// <summary>
    /// Needs five values, since indexes 0 to 4 are read without a check. The critical roll is
    /// forced through BackupCritical, so no chance enters. The result lives on the foe, which is
    /// why it is disposed before the calculation and has to be read before the next call.
    /// </summary>
    FHitResult Calculate(string name, bool isCritical, int place, params float[] values)
    {
        var ability = new FSkillAbilityData
        {
            category = ESkillAbilityCategory.Damage,
            stringEffectType = name,
            iValue1 = values[0],
            iValue2 = values[1],
            iValue3 = values[2],
            iValue4 = values[3],
            iValue5 = values[4],
        };
        Leader.BackupCritical = isCritical ? 1 : 0;
        Foe.HitResultData.Dispose();
        // The 1.5 is a multiplier on the blow, and it returns as the last factor of the expected
        // damage in both formula theories.
        UCalculateDamage.AbilityDamage(Leader.MyActorStat, Foe.MyActorStat, ability, 1.5f, place);
        return Foe.HitResultData;
    }

    /// <summary>The share of a blow that passes 500 defence.</summary>
    static double Passing(string name, double amount, bool isCritical) =>
        name.Contains("PierceFix_") ? 500 / (1000 - amount)
        : name.Contains("Pierce_") && (isCritical || !name.Contains("CritPierce_")) ? 500 / (1000 - 5 * amount)
        : 0.5;

    /// <summary>
    /// Damage may lie up to one point above the exact figure because fractions are rounded up,
    /// while stolen health may differ by half a point either way. The added critical chance has to
    /// match exactly, and be zero for kinds without CritUp_ in their name.
    /// </summary>
    static void Check(string name, FHitResult hit, double damage, double amount)
    {
        Assert.True(hit.finalDamage - damage is > -0.01 and < 1.01, $"{name} does {hit.finalDamage}, not {damage}");
        var stolen =
            name.Contains("VampFix_") ? amount
            : name.Contains("Vamp_") ? damage * amount / 100
            : 0;
        Assert.True(Math.Abs(hit.fromVampHP - stolen) < 0.51, $"{name} steals {hit.fromVampHP}, not {stolen}");
        Assert.True(
            hit.finalCriPercent == (name.Contains("CritUp_") ? amount : 0),
            $"{name} adds {hit.finalCriPercent} to the chance"
        );
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void EveryPlainKindFollowsItsFormula(bool isCritical)
    {
        // Passing counts on the foe's 500 defence: 500 / (500 + 500) lets half through. Piercing
        // 40 points gives 500 / 960, and piercing 40 percent takes off 200 and gives 500 / 800. A
        // CritPierce_ name pierces on a critical blow alone.
        BeginWithDistinctValues();
        // With the values 10, 2, 50: half of the hero's 120 defence is added to all but the first.
        var bases = new Dictionary<string, (double Power, double Undefended)>
        {
            // Here 20 is 10 percent of 200 attack, 2.4 is 2 percent of 120 defence and 500 is 50
            // percent of 1000 health. Undefended holds the part taken from the enemy's health, 10
            // percent of 10000 or of the present 8000, which defence doesn't reduce.
            ["Damage"] = (20 + 2.4 + 500, 0),
            ["TeamDefPer"] = (33 + 60, 0),
            ["TeamMaxHPPer"] = (300 + 60, 0),
            ["TeamHPPer"] = (240 + 60, 0),
            ["MaxHPPer"] = (100 + 60, 0),
            ["EnemyMaxHPPer"] = (60, 1000),
            ["EnemyHPPer"] = (60, 800),
        };
        // Going through the enum makes a new kind take part by itself. If its last word is missing
        // from the table, the lookup throws, so a new base needs an entry there.
        foreach (var name in Enum.GetNames<EDamageApplyType>().Except(["Fake_Damage", "TeamHPDown", "Max"]))
        {
            var (power, undefended) = bases[name.Split('_')[^1]];
            // Kinds that read the enemy's health don't gain from a critical blow, and that health
            // share also stays outside the 1.5.
            var factor = isCritical && undefended == 0 ? 2 : 1;
            // Pierce_Damage without a critical blow: 522.4 × 0.625 is 326.5, plus the flat 7 is
            // 333.5, times 1.5 is 500.25. The flat 7 skips defence but is multiplied along with
            // the rest.
            var damage = undefended + (power * Passing(name, 40, isCritical) + 7) * factor * 1.5;
            Check(name, Calculate(name, isCritical, 0, 10, 2, 50, 7, 40), damage, 40);
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void EveryListKindFollowsItsFormula(bool isCritical)
    {
        BeginWithDistinctValues();
        // Keys are compared without regard to case, so the enum's spelling of a stat need not
        // match them exactly.
        var stats = new Dictionary<string, double>(StringComparer.OrdinalIgnoreCase)
        {
            ["AtkPer"] = 200,
            ["DefPer"] = 120,
            ["TeamDefPer"] = 330,
            ["MaxHPPer"] = 1000,
            ["FixDamage"] = 100,
        };
        foreach (var name in Enum.GetNames<EListDamageType>())
        {
            // The list place 3 picks the third value, 30, as the power and leaves the fifth, 80,
            // as the extra amount. Names ending in _R swap the two roles, and their stat is then
            // the last word but one.
            var isReversed = name.EndsWith("_R");
            var amount = isReversed ? 30 : 80;
            var power = stats[name.Split('_')[isReversed ? ^2 : ^1]] * (isReversed ? 0.8 : 0.3);
            var damage = power * Passing(name, amount, isCritical) * (isCritical ? 2 : 1) * 1.5;
            Check(name, Calculate(name, isCritical, 3, 10, 20, 30, 40, 80), damage, amount);
        }
    }

    [Theory]
    [InlineData("Aerial", "Uncontrol Aerial 0 0 0 0 -1")]
    [InlineData("Down", "Uncontrol Down 0 0 0 0 -1")]
    [InlineData("Knockback", "Uncontrol Knockback 1 400 0 0 -1")]
    [InlineData("Stun", "Uncontrol Stun 0 0 0 0 -1")]
    [InlineData("Freezing", "DeBuff SpeedDown 30")]
    [InlineData("Burning", "DeBuff_Dot Burn 0 0 0 3")]
    [InlineData("Poisoning", "DeBuff_Dot Poison 0 0 0 3")]
    [InlineData("Bleeding", "DeBuff_Dot Bleed 0 0 0 3")]
    [InlineData("ElectricShock", "DeBuff_Dot Shock 0 0 0 3")]
    public void SomeDamageNeedsAState(string state, string debuff)
    {
        Begin();
        // One row serves both hits, so the state laid on between them is the sole difference. Once
        // it holds, 150 percent of the leader's 200 attack gives 300.
        var inPercent = Row($"ConditionDamage {state}AddDamagePer 150 1");
        Assert.Equal(0, Hit(Leader, Foe, inPercent));
        Hit(Leader, Foe, debuff);
        Assert.Equal(300, Hit(Leader, Foe, inPercent));
        Assert.Equal(350, Hit(Leader, Foe, $"ConditionDamage {state}AddDamage 150 1"));
    }

    /// <summary>
    /// Percentages of both sides are summed before flat amounts: 100 × (1 + 0.3 - 0.1) + 5 is 125,
    /// and 100 × (1 - 0.2 + 0.5) - 5 + 2 is 127. A weak point supplies the critical chance and
    /// lifts the rate from 1.5 to 2, giving 200, while a rate pushed down to 0.6 counts as 1.
    /// Defence can't be pierced below zero. Hit_Damage 1 50 rounds 49.5 down to 49, though an
    /// ordinary 100.25 rounds up to 101. TeamHPDown passes by final damage and health shields, and
    /// leaves one health.
    /// </summary>
    [Theory]
    [InlineData("", "", "Damage Damage 100.25", 101)]
    [InlineData("", "", "Damage Fake_Damage 100", 0)]
    [InlineData("", "", "List_Damage List_AtkPer 100", 1)]
    [InlineData("", "", "PureDamage TeamHPDown 0 0 25", 2500)]
    [InlineData("", "", "PureDamage TeamHPDown 1 0 99999", FullHealth - 1)]
    [InlineData("Buff FinalDmgUp 30 5", "Buff TakenDmgDown 10", Blow, 125)]
    [InlineData("DeBuff FinalDmgDown 20 5", "DeBuff TakenDmgUp 50 2", Blow, 127)]
    [InlineData("", "Buff TakenDmgDown 150", Blow, 1)]
    [InlineData("Buff FinalDmgUp 30", "Shield Shield_HP 7 50", "PureDamage TeamHPDown 1 0 70", 70)]
    [InlineData("", "DeBuff WeakPoint 100 50", Blow, 200)]
    [InlineData("Buff CritUp 100, DeBuff CritDmgDown 90", "", Blow, 100)]
    [InlineData("", "Buff DefUp 0 500", Blow, 50)]
    [InlineData("", "Buff DefUp 0 500", "Damage PierceFix_Damage 100 0 0 0 900", 100)]
    [InlineData("", "Buff DefUp 0 500, Shield Shield_HP 1 30 0 0 10", Blow, 60)]
    [InlineData("", "Shield Shield_HP 1 100", Blow, 0)]
    [InlineData("", "Shield Shield_Invincible 0", Blow, 0)]
    [InlineData("", "Shield Shield_Invincible 1", Blow, 100)]
    [InlineData("", "Shield Shield_Resurrection", Blow, 0)]
    [InlineData("", "Shield Shield_Resurrection", "PureDamage TeamHPDown 1 0 70", 70)]
    [InlineData("Buff FinalDmgUp 30", "Buff Hit_Damage 0 7", Blow, 7)]
    [InlineData("", "Buff Hit_Damage 1 50", "Damage Damage 99", 49)]
    [InlineData("", "DeBuff Invalid 2", Blow, 0)]
    [InlineData("", "DeBuff Invalid 3", Blow, 100)]
    [InlineData("", "DeBuff Invalid 1", Blow + " invalid=1", 100)]
    [InlineData("DeBuff Blind 100", "", Blow, 100)]
    public void BuffsOfBothSidesChangeABlow(string ofAttacker, string ofTarget, string ability, int loss)
    {
        Begin();
        Give(Other, ofAttacker);
        Give(Foe, ofTarget);
        Assert.Equal(loss, Hit(Other, Foe, ability));
    }

    [Fact]
    public void AHitCanBeLostBeforeItsAbilities()
    {
        Begin();
        var blow = Row(Blow);
        Assert.Equal(0, Hit(Leader, Foe, blow, hit => hit.abilityTotalPercent = 0));
        // Both hits are added up, so the zero proves that neither target lost health. The god
        // state also turns away the debuff below but lets the buff through.
        Foe.IsGod = Other.IsGhostMode = true;
        Assert.Equal(0, Hit(Leader, Foe, blow) + Hit(Leader, Other, blow));
        Give(Foe, "Buff AtkUp 1", "DeBuff AtkDown 1");
        Assert.Equal("AtkUp", Buffs(Foe));

        // The foe has to be vulnerable again, or the last zero would say nothing about blindness.
        Foe.IsGod = false;
        Give(Leader, "DeBuff Blind 100");
        Assert.Equal(0, Hit(Leader, Foe, blow));
    }

    [Fact]
    public void AbilitiesOfOneHitShareItsCriticalRoll()
    {
        Begin();
        // The first ability's 100 percent chance makes both blows critical: 2 × 100 × 1.5 is 300.
        // The plain hit after it does 100, so the raise ends with its hit.
        Assert.Equal(300, Hit(Other, Foe, "Damage CritUp_Damage 100 0 0 0 100", Blow));
        Assert.Equal(100, Hit(Other, Foe, Blow));
    }

    [Fact]
    public void ResistLowersTheChanceOfAnEnemysSkill()
    {
        Begin();
        // Resist is 70 - 10 = 60, and the 40 percent chance becomes 40 + 30 - 10 = 60. For skill
        // 0, or with Other as the giver, the chance stays at 40.
        Give(Foe, "Buff ResUp 70", "DeBuff ResDown 10");
        Give(Leader, "Buff AccuUp 30", "DeBuff AccuDown 10");

        Assert.Equal(30, Chance(skill: 1, Leader)); // 60 × 60 / (60 + 60)
        Assert.Equal(40, Chance(skill: 0, Leader));
        Assert.Equal(40, Chance(skill: 1, Other));
        Assert.Equal(30, APawn.GetAccuracyRate(Leader, 1));

        int Chance(int skill, APawn from)
        {
            List<int> trace = [];
            APawn.IsApplyAbilityPercent(skill, 40, from, Foe, 0, trace);
            // The worked-out chance is read from the second trace entry and the outcome of the
            // roll is ignored, so the result doesn't depend on luck.
            return trace[1];
        }
    }

    [Fact]
    public void AMirrorReturnsDamageAndStolenHealthIgnoresABan()
    {
        Begin();
        Leader.SubtractHealthPoint(500);
        Give(Leader, "DeBuff BanHeal 0");
        // The leader's blow is worth 200. The numbers fit 50 percent returned, 30 percent taken
        // and 10 percent healed: the foe loses 60 and regains 20, while the leader takes 100 and
        // steals 20 despite the ban.
        Give(Foe, "Shield Shield_DmgReflection 50 30 10");

        Assert.Equal(60 - 20, Hit(Leader, Foe, "Damage Vamp_Damage 100 0 0 0 10"));
        Assert.Equal(2500 + 20 - 100, Health(Leader));
        Assert.Equal((60, 100, 20), (Totals.total_attack, Totals.total_damage, Totals.total_vamp_damage));

        Give(Leader, "Shield Shield_Invincible");
        Hit(Leader, Foe, Blow);
        Assert.Equal((2420, 100), (Health(Leader), Totals.total_shield_invincible));
    }

    [Fact]
    public void TwoShieldsOfRevengeDontAnswerEachOtherForEver()
    {
        Begin();
        var revenge = Row("Damage Damage 30");
        Give(Foe, $"Shield Shield_Avenge {revenge} -1");
        Give(Other, $"Shield Shield_DeBuff {revenge} -1");
        // The foe's shield answers with 30, but that answer doesn't wake Other's shield, or the
        // foe would have lost more than 100. The second blow goes the other way: 100 from the
        // first, plus 30 as the answer, makes 130.
        Assert.Equal(100, Hit(Other, Foe, Blow));
        Assert.Equal(FullHealth - 30, Health(Other));
        Hit(Foe, Other, Blow);
        Assert.Equal(FullHealth - 130, Health(Foe));
    }

    [Fact]
    public void AHeroesReductionIsCappedAndItsShieldCounted()
    {
        SetRow("define", (int)DEFINE_VALUE.MAX_LIMIT_DAMAGE_SUB_VALUE, "value=80");
        Begin();
        Give(Leader, "Buff TakenDmgDown 150", "Shield Shield_HP 1 15");
        // The reduction of 150 is cut to 80, so each blow is worth 20. The shield holds 30 and
        // takes 20, then 10, then nothing. The damage total counts the full 60, including what the
        // shield took.
        Assert.Equal([0, 10, 20], [Hit(Foe, Leader, Blow), Hit(Foe, Leader, Blow), Hit(Foe, Leader, Blow)]);
        Assert.Equal((30, 60), (Totals.total_shield_hp, Totals.total_damage));
    }

    [Fact]
    public void TheDeadTakeNothingAndNobodyIsHurtAfterTheEnd()
    {
        Begin();
        Foe.SetHealthPoint(1);
        // The first blow kills, so neither the second blow nor the heal takes effect. The total
        // rises by the blow's full 200, not by the one health that was left.
        Hit(Leader, Foe, Blow, Blow, "Heal Heal 0 0 0 0 500");
        Assert.True(Foe.IsDeath);
        Assert.Equal(200, Totals.total_attack);

        Stage.IsGameplayOver = true;
        Assert.Equal(0, Hit(Leader, Other, Blow));
        Assert.Equal(200, Totals.total_attack);
    }

    [Fact]
    public void ADefenceConstantOfZeroLeavesTheLeastDamage()
    {
        Begin();
        // Share of a blow that passes is constant / (constant + defence), and the foe has no
        // defence, so this makes it 0 / 0. The blow still has to cost one health.
        UCalculateDamage.CDamageCalcValue = 0;
        Assert.Equal(1, Hit(Leader, Foe, Blow));
    }

    [Fact]
    public void AMisspeltEffectCostsALineInTheLogAndNothingElse()
    {
        Begin();
        // Announced before the hit that logs it. The good ability after the misspelt one still
        // lands.
        ExpectError("unknown effect 'Damge'");
        Assert.Equal(100, Hit(Other, Foe, "Damage Damge 100", Blow));
    }
}
