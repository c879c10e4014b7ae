/*
 * Covers instant buffs, the short effects that come from their own table and are kept apart from
 * ordinary skill buffs. Instant writes a table row and returns its id, which is handed to
 * ApplyInstantBuff or carried by a hit. Most methods read a value, apply buffs and, where duration
 * matters, run the clock past their one second to see the value return.
 */
using Kestrin.Client.Battle;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

public class InstantBuffTests : CombatFixture
{
    /// <summary>Its kind and values, as "AtkUp 20 5"; it lasts a second.</summary>
    int Instant(string buff, string cells = "")
    {
        var words = buff.Split(' ');
        var values = string.Join(';', words.Skip(1).Select((value, i) => $"ivalue{i + 1}={value}"));
        // Values are numbered from one, so "AtkUp 20 5" becomes ivalue1=20 and ivalue2=5. The
        // extra cells stand last so that they can replace the defaults, as time_value=0 does for a
        // buff that must outlast its second.
        return NewRow("instant_ability", $"ability={words[0]}; {values}; time_value=1000; percent_value=100; {cells}");
    }

    [Theory]
    [InlineData("AtkUp 10 3, AtkUp 20, AtkDown 5 1", "Strength", 127)]
    [InlineData("AtkUp 10 0 0 0 1, AtkUp 5, AtkUp 20 0 0 0 1", "Strength", 125)]
    [InlineData("DefUp 0 30, DefDown 0 10", "Defence", 20)]
    [InlineData("AtkSpdUp 30", "RateAttackSpeed_Inst", 1.3)]
    [InlineData("AtkSpdUp 30, AtkSpdDown 150", "RateAttackSpeed_Inst", 0.0001)]
    [InlineData("CritUp 30, CriDown 10", "CriticalChance", 20)]
    [InlineData("CritDmgUp 30", "CriticalDamageRate", 1.8)]
    [InlineData("AccuUp 30, AccuDown 10", "Percent_Accu", 20)]
    [InlineData("FinalDmgUp 30 4, FinalDmgDown 10 1", "Damage", 123)]
    public void TheyAddUpUntilTheyRunOut(string buffs, string value, float expected)
    {
        // Percentages are summed, then flat values added: 100 × (1 + 0.1 + 0.2 - 0.05) + 3 - 1 is
        // 127. Two raises with the same fifth value don't add up, so 10, 5 and 20 give 25 percent.
        // Attack speed stops at 0.0001 instead of turning negative.
        Begin();
        var before = Read();
        foreach (var buff in buffs.Split(", "))
            Foe.ApplyInstantBuff(Other, Instant(buff));
        Assert.Equal(expected, Read(), 0.00005);
        Run(1.1);
        Assert.Equal(before, Read());
        Assert.Equal(0, Foe.MyInstantBuff!.ApplidCount.Sum());

        float Read() =>
            value switch
            {
                "Damage" => Hit(Foe, Other, "Damage Damage 100"),
                "Percent_Accu" => APawn.GetAccuracyRate(Foe, 1),
                _ => Value(Foe, value),
            };
    }

    [Fact]
    public void TheyArriveWithAHitThatFailsButNotThroughAnInvalid()
    {
        Begin();
        Give(Foe, "DeBuff Invalid 3");
        Hit(
            Leader,
            Foe,
            Row("Damage Damage 100"),
            hit =>
            {
                // Zero percent makes the hit's abilities fail, yet its instant buffs are still
                // handed over. Their invalid_value decides whether they pass the foe's Invalid.
                hit.abilityTotalPercent = 0;
                hit.bInstAbilityIndex_1 = hit.bInstAbilityIndex_2 = hit.bInstAbilityIndex_3 = true;
                hit.instantAbilityID_1 = Instant("AtkDown 10");
                hit.instantAbilityID_2 = Instant("AddAnim", "invalid_value=1; time_value=0");
                hit.instantAbilityID_3 = Instant("ChgNormalAtk", "invalid_value=1");
            }
        );
        Run(2);
        Assert.Equal([EInstantBuff.AddAnim], Foe.MyInstantBuff!.TickBuffs.Select(buff => buff.Table!.ability));
    }

    [Theory]
    [InlineData("Self", 200, 300, 200)]
    [InlineData("Ally", 300, 200, 300)]
    [InlineData("All", 300, 300, 300)]
    public void HeroesReceiveThemAroundTheGiver(string target, params int[] strengths)
    {
        Begin();
        // The call is made on the leader, but the target is reckoned from the giver in slot 1:
        // Self reaches that slot alone, and Ally the two others. Fifty percent lifts 200 to 300.
        Leader.ApplyInstantBuff(Hero(1), Instant("AtkUp 50", $"target={target}"));
        Assert.Equal(strengths, Enumerable.Range(0, 3).Select(slot => (int)Hero(slot).MyActorStat!.Strength));
    }

    [Fact]
    public void TheyShiftCooldownsOnceAndSwapTheNormalAttackForAWhile()
    {
        Begin();
        var main = Leader.MySkillSystemForRemote!.MainSkill;
        var before = main.remainingCoolTime;
        Leader.ApplyInstantBuff(Leader, Instant("CoolAdd 1000 1"));
        Leader.ApplyInstantBuff(Leader, Instant("CoolSubt 300 0"));
        // The shifts are in milliseconds: 1000 added and 300 taken off leave 0.7 seconds more. No
        // time runs in between, so the cooldown itself doesn't blur the result.
        Assert.Equal(before + 0.7, main.remainingCoolTime, 0.001);

        var usual = Leader.GetNormalAttackAbility(EAbilityGroupType.Group1);
        // The buff's second value, 2, picks the level2 cell, so this row must hold the new ability
        // before the buff is applied.
        SetRow("remote_skill", 1110, "level2=11111");
        Leader.ApplyInstantBuff(Leader, Instant($"ChgNormalAtk {Trio[0]} 2"));
        Assert.Equal(11111, Leader.GetNormalAttackAbility(EAbilityGroupType.Group1));
        Run(1.1);
        Assert.Equal(usual, Leader.GetNormalAttackAbility(EAbilityGroupType.Group1));
    }
}
