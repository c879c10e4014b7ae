/*
 * Tests which section of an ability_condition row a blow chooses. Section does the work for most
 * tests: it writes such a row, lets Other strike Foe with the row's number in the hit, and reads
 * the section from the health that the follow-up gives back to Other. The last test reads the
 * buffs on Foe instead, to see whether a follow-up came at all.
 */
using Kestrin.Client.Battle;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

public class ConditionTests : CombatFixture
{
    const string Blow = "Damage Damage 100";
    const string Deadly = "Damage Damage 99999";
    const string CriticalBlow = "Damage CritUp_Damage 100 0 0 0 100";
    const string Burn = "DeBuff_Dot Burn 0 0 0 9";
    const string Regeneration = "Heal Heal_Dot";

    /// <summary>The section that the condition chooses, told by a follow-up that heals the attacker by as much.</summary>
    int Section(string condition, string thresholds, string[] abilities, bool isSecond = false)
    {
        var limits = string.Join(';', thresholds.Split(' ').Select((limit, i) => $"ivalue{i + 1}={limit}"));
        // The four values are their own places, so a gain of 3 means section 3, and no gain means
        // that no section was chosen.
        var follow = $"ability_type2=Buff; ability2_target=Target_Our; avalue2={Row("Heal List_Heal_Fix 1 2 3 4")}";
        var id = NewRow("ability_condition", $"condition={condition}; {limits}; {follow}");
        // 40 % of the maximum: room for the heal, and the figure that the TeamHP rows are measured
        // against, so "40 50" fits and "41 50" does not.
        Other.SetHealthPoint(4000);
        Hit(
            Other,
            Foe,
            Row(abilities),
            hit =>
            {
                // Hit_Array compares this count: with limits 1 2 3 4 it gives section 3, with 4 5
                // 6 7 none.
                hit.hitCount = 3;
                (isSecond ? ref hit.conditionID2 : ref hit.conditionID1) = id;
            }
        );
        return Health(Other) - 4000;
    }

    /// <summary>
    /// In an array the last limit that is reached gives the section: 30 % critical chance against 0
    /// 30 60 90 gives 2. EnemyHP_Array looks at the health before the blow, so even a deadly one
    /// finds 100 %. EnemyHP_Lag_Section looks afterwards: a loss of 5000 leaves 50 %, which still
    /// fits 0 to 50, while 4900 leaves 51 %. Critical_Array and Death_Array give 1 for no and 2 for
    /// yes.
    /// </summary>
    [Theory]
    [InlineData("Hit", "0", Blow, 1)]
    [InlineData("Spot_Check", "0", Blow, 1)]
    [InlineData("Hit_Array", "1 2 3 4", Blow, 3)]
    [InlineData("Hit_Array", "4 5 6 7", Blow, 0)]
    [InlineData("SelfCrit_Array", "0 30 60 90", "Damage CritUp_Damage 100 0 0 0 30", 2)]
    [InlineData("EnemyHP_Array", "0 30 60 100", Deadly, 4)]
    [InlineData("EnemyHP_Lag_Section", "0 50", "Damage Damage 5000", 1)]
    [InlineData("EnemyHP_Lag_Section", "0 50", "Damage Damage 4900", 0)]
    [InlineData("TeamHP_Array", "0 30 60 90", Blow, 2)]
    [InlineData("TeamHP_Lag_Section", "40 50", Blow, 1)]
    [InlineData("TeamHP_Lag_Section", "41 50", Blow, 0)]
    [InlineData("Critical", "0", Blow, 0)]
    [InlineData("Critical", "0", CriticalBlow, 1)]
    [InlineData("Critical_Array", "0", CriticalBlow, 2)]
    [InlineData("Death", "0", Blow, 0)]
    [InlineData("Death", "0", Deadly, 1)]
    [InlineData("Death_Array", "0", Blow, 1)]
    [InlineData("Death_Array", "0", Deadly, 2)]
    public void TheHitChoosesASection(string condition, string thresholds, string ability, int section)
    {
        Begin();
        Assert.Equal(section, Section(condition, thresholds, [ability]));
    }

    /// <summary>
    /// The limits 1 2 3 4 turn a count into a section: DefDown and two burns give 3, or 2 where
    /// only the burns count. Kinds with 1 and 2 have a section for the absence as well.
    /// Enemy_AllDeBuff_Array is fed by debuffs on the attacker, whatever its name says.
    /// </summary>
    [Theory]
    [InlineData("AllBuff_Array", true, "Buff AtkUp, " + Regeneration, 0, 2)]
    [InlineData("Buff_Array", true, "Buff AtkUp, " + Regeneration, 0, 1)]
    [InlineData("Enemy_AllDeBuff_Array", true, "DeBuff DefDown, " + Burn, 0, 2)]
    [InlineData("Enemy_DeBuff_Array", false, $"DeBuff DefDown, {Burn}, {Burn}", 0, 3)]
    [InlineData("Enemy_DeBuff_Dot_Array", false, $"DeBuff DefDown, {Burn}, {Burn}", 0, 2)]
    [InlineData("Enemy_Heal_Array", false, "Buff AtkUp, " + Regeneration, 0, 1)]
    [InlineData("Enemy_Uncontrol", false, "Uncontrol Stun 0 0 0 0 -1", 1, 2)]
    [InlineData("Enemy_Shield", false, "Shield Shield_Avenge", 1, 2)]
    [InlineData("Enemy_Frost", false, "Uncontrol TimeStop 1 0 0 0 -1", 0, 1)]
    [InlineData("Enemy_Frost", false, "Uncontrol TimeStop 0 0 0 0 -1", 0, 0)]
    [InlineData("Enemy_Frost_Array", false, "DeBuff SpeedDown", 1, 2)]
    [InlineData("Enemy_Burn_Array", false, $"{Burn}, {Burn}", 0, 2)]
    [InlineData("Enemy_Bleed_Array", false, $"{Burn}, DeBuff_Dot Bleed 0 0 0 9", 0, 1)]
    [InlineData("Enemy_Poison_Array", false, "DeBuff_Dot Poison 0 0 0 9", 0, 1)]
    [InlineData("Enemy_Shock_Array", false, "DeBuff_Dot Shock 0 0 0 9", 0, 1)]
    [InlineData("Enemy_Silence", false, "DeBuff Silence", 0, 1)]
    [InlineData("Enemy_Silence_Array", false, "DeBuff Silence", 1, 2)]
    [InlineData("Enemy_Blind", false, "DeBuff Blind", 0, 1)]
    [InlineData("Enemy_Blind_Array", false, "DeBuff Blind", 1, 2)]
    public void BuffsChooseASection(string condition, bool onAttacker, string buffs, int without, int with)
    {
        Begin();
        // The same blow without the buffs comes first, to show that the change is due to them.
        Assert.Equal(without, Section(condition, "1 2 3 4", [Blow]));
        Give(onAttacker ? Other : Foe, buffs);
        Assert.Equal(with, Section(condition, "1 2 3 4", [Blow]));
    }

    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 1)]
    public void OnlyTheSecondConditionSeesALateKill(bool isSecond, int section)
    {
        Begin();
        // Blow is the first ability and Deadly the second. The first condition is settled while
        // Foe still lives, the second once the kill has happened.
        Assert.Equal(section, Section("Death", "0", [Blow, Deadly], isSecond));
    }

    [Theory]
    [InlineData(0, -1, "")]
    [InlineData(-1, 0, "")]
    [InlineData(100, 0, "Blind")]
    public void ASpotCheckRollsTheRowsChanceInPlaceOfTheAbilities(int ofRow, int ofAbility, string buffs)
    {
        Begin();
        var follow = Row($"DeBuff Blind percent_value={ofAbility}");
        // Replaces the -1 that Row has written. With 100 here Blind comes although the ability's
        // own chance is 0, and with 0 it stays away although the ability's -1 would let it
        // through.
        SetRow("active_skill_ability", follow, $"total_percent={ofRow}");
        var id = NewRow("ability_condition", $"condition=Spot_Check; ability_type1=Buff; avalue1={follow}");
        Hit(Leader, Foe, Row(Blow), hit => hit.conditionID1 = id);
        Assert.Equal(buffs, Buffs(Foe));
    }
}
