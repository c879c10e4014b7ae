/*
 * Checks that a tactic with a condition on the enemy holds back the leader's main skill until the
 * enemy bears the matching buff, by asking the same question before and after Give.
 */
using Kestrin.Client.Battle;
using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

public class HeroTacticTests : CombatFixture
{
    [Theory]
    [InlineData(SkillUseConditionType.EnemyShield_Enable, "Shield Shield_HP 100")]
    [InlineData(SkillUseConditionType.EnemyDebuff_Uncontrol, "Uncontrol Stun 0 0 0 0 -1")]
    [InlineData(SkillUseConditionType.EnemyDebuff_Bleeding, "DeBuff_Dot Bleed 1 0 0 3")]
    [InlineData(SkillUseConditionType.EnemyDebuff_Burn, "DeBuff_Dot Burn 1 0 0 3")]
    [InlineData(SkillUseConditionType.EnemyDebuff_Freeze, "DeBuff SpeedDown 30")]
    public void ATacticWaitsForWhatTheEnemyBears(SkillUseConditionType condition, string ability)
    {
        Begin();
        Leader.SetEnemy(Foe);
        var skills = Leader.MySkillSystemForRemote!;
        // Cooldowns are dealt with before the first question, so that only the buff differs
        // between the two answers.
        skills.InitAllSkillCoolTime();
        var tactic = new Unit_SkillUseControlData();
        tactic.skillCondition_Main.conditionType[0] = condition;
        // Without this check, a condition that is simply ignored would pass.
        Assert.False(skills.IsAutoEnableReserveSkill(ESkillEnumType.Main, tactic));
        Give(Foe, ability);
        Assert.True(skills.IsAutoEnableReserveSkill(ESkillEnumType.Main, tactic));
    }
}
