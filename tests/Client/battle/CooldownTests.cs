/*
 * Pins down how a main skill's cooldown timer and stack count move together, and when the skill
 * may be used. Skill edits the fighter's table rows, enters a battle with it and sets a known
 * number of stacks and seconds left. The tests then shift the time directly, let frames run or
 * cast, and compare stacks and remaining time. Tables give times in milliseconds while the skill
 * counts seconds, and -1 means that no timer is running.
 */
using Kestrin.Client.Battle;
using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

public class CooldownTests : HeroFixture
{
    /// <summary>
    /// The table rows are changed before Enter, so that the hero starts with them. The times become
    /// one cell pair per stack, such as skill_cool_time2=4000 with start_anim2=Attack_02, which
    /// lets a cast show by its animation which stack count it used.
    /// </summary>
    static FSkillDateRemote Skill(string kind, int stacks, float remaining, string times = "4000 4000 4000")
    {
        var cells = times.Split(' ').Select((time, i) => $"skill_cool_time{i + 1}={time}; start_anim{i + 1}=Attack_0{i + 1}");
        SetMainSkill(Fighter, $"cool_type={kind}; cool_type_value=3", string.Join(';', cells));
        Enter(Fighter);
        var skill = SkillsOf(0).MainSkill;
        skill.SettingCooltime(remaining, stacks);
        return skill;
    }

    /// <summary>
    /// With 4 s per stack, taking 3 s from one stack with 2 s left completes the second and spends
    /// 1 s on the third, which leaves 3. Taking too much stops at 0.01, short of the last stack.
    /// Adding 5 s to a full skill costs one whole stack and leaves 1 s to run at one stack; with no
    /// stack left, the time is capped at 4.
    /// </summary>
    [Theory]
    [InlineData("Normal", 0, 3, -1, 0, 2)]
    [InlineData("Normal", 0, 3, -10, 0, 0.01)]
    [InlineData("Normal", 0, -1, -10, 0, -1)]
    [InlineData("Stack", 1, 2, -3, 2, 3)]
    [InlineData("Stack", 0, 2, -60, 2, 0.01)]
    [InlineData("Normal", 0, 3, 0.5, 0, 3.5)]
    [InlineData("Normal", 0, 3, 9, 0, 4)]
    [InlineData("Normal", 0, -1, 2, 0, 2)]
    [InlineData("Stack", 3, -1, 2, 2, 2)]
    [InlineData("Stack", 3, -1, 5, 1, 1)]
    [InlineData("Stack", 2, 3, 2, 1, 1)]
    [InlineData("Stack", 0, 3, 9, 0, 4)]
    public void TimeThatIsTakenOrAddedRollsOverStacks(
        string kind,
        int stacks,
        float remaining,
        float change,
        int stacksThen,
        float remainingThen
    )
    {
        var skill = Skill(kind, stacks, remaining);
        if (change < 0)
            skill.SubtractCooltime(-change, false);
        else
            skill.AddCooltime(change, false);
        Assert.Equal(stacksThen, skill.currentCooltimeStack);
        Assert.Equal(remainingThen, skill.remainingCoolTime, 0.001);
    }

    [Fact]
    public void EachStackTakesItsOwnTimeAndTheLastOneStopsTheTimer()
    {
        var skill = Skill("Stack", 0, 1, "1000 2000 3000");
        // Stacks are due after 1, 1 + 2 and 1 + 2 + 3 s; the checks fall just before and after
        // each, at 0.9, 1.1, 2.9, 3.1, 5.9 and 6.2 s.
        foreach (var (seconds, stacks) in new[] { (0.9, 0), (0.2, 1), (1.8, 1), (0.2, 2), (2.8, 2), (0.3, 3) })
        {
            Run(seconds);
            Assert.Equal(stacks, skill.currentCooltimeStack);
        }
        Assert.Equal(-1, skill.remainingCoolTime);
    }

    [Fact]
    public void ASkillLooksSpentUntilItsFirstStackHasCome()
    {
        SetMainSkill(Fighter, "cool_type=Stack; cool_type_value=3", "skill_cool_time1=20000; skill_cool_time2=20000");
        Enter(Fighter);
        var skill = SkillsOf(0).MainSkill;
        var icon = skill.HUD!.main.iconSkillTex;
        Assert.Equal((0, 0.5f), (skill.currentCooltimeStack, icon.Color.R));
        Run(20);
        Assert.Equal((1, 1f), (skill.currentCooltimeStack, icon.Color.R));
    }

    [Theory]
    [InlineData("Stack", "Attack_01", 1, 3)] // 2 s of the way to the third stack count towards the second
    [InlineData("Charge", "Attack_02", 0, 2)]
    public void ACastSpendsOneStackOrAllChargesAndCarriesWhatThatManyDo(string kind, string action, int left, float remaining)
    {
        // This ability cell survives the second edit inside Skill, because SetRow changes only the
        // cells it is given.
        SetMainSkill(Fighter, "", "skill_ability1=11101/11111/11121");
        var skill = Skill(kind, 2, 4, "4000 5000 6000");
        Leader.ReserveSkill(ESkillEnumType.Main, false);
        Assert.True(Leader.StartSkill(null));

        // Progress is carried as seconds, not as a share: 2 of 6 s are done, so the second stack
        // needs 5 - 2 = 3 and the first charge 4 - 2 = 2.
        Assert.Equal(left, skill.currentCooltimeStack);
        Assert.Equal(remaining, skill.remainingCoolTime, 0.001);
        Assert.Equal(11111, SkillsOf(0).GetProperties_ActiveAbilityTableID(skill.table!.id, EAbilityGroupType.Group1));
        Steps(1);
        Assert.Equal(action, Leader.GetPlayingAnimName());
    }

    [Fact]
    public void InTheOpeningOfAMatchOnlyTheBonusRuns()
    {
        var skill = Skill("Normal", 0, 9, "10000");
        Battle.IsUpdateSkillCoolTimeSpeed = false;
        Run(1);
        Assert.Equal(9, skill.remainingCoolTime);

        Battle.StartTask(skill.PlaySubtractBonusCoolTimeAnim(5));
        Run(1);
        // The bonus takes 5 of the 9 s; the range leaves room for up to 17 frames of further
        // cooling.
        Assert.InRange(skill.remainingCoolTime, 4 - 17 * Frame, 4);
        Assert.Equal(-1, skill.remainingBonusCoolTime);
    }

    [Fact]
    public void ASkillStaysLockedUntilEveryReasonHasGone()
    {
        var skill = Skill("Normal", 0, -1);
        // Releasing a reason that isn't held must not offset the lock that follows for the same
        // reason.
        skill.UnlockSkillIcon(EPriorityLockSkillIconType.Silence);
        skill.LockSkillIcon(EPriorityLockSkillIconType.PlayingSkill);
        skill.LockSkillIcon(EPriorityLockSkillIconType.Silence);
        Assert.Equal(EPriorityLockSkillIconType.Silence, skill.currentLockType);

        skill.UnlockSkillIcon(EPriorityLockSkillIconType.PlayingSkill);
        Assert.False(SkillsOf(0).IsEnableReserveSkill(ESkillEnumType.Main));
        skill.UnlockSkillIcon(EPriorityLockSkillIconType.Silence);
        Assert.True(SkillsOf(0).IsEnableReserveSkill(ESkillEnumType.Main));
    }
}
