/*
 * Plays short battles and checks what heroes pass on to one another, to the next zone and to the
 * display. Enter fills the team slots in the order of its arguments: a 0 leaves a slot empty, and
 * the sixth argument is the tag hero in slot 5. Rows, client data and enlisted records are changed
 * before Enter, because the heroes are built from them there. Time passes only through helpers
 * such as Steps and RunUntil, so each test decides how long the game runs between an action and
 * its check.
 */
using System.Numerics;
using Kestrin.Client.Battle;
using Kestrin.Data;
using static Kestrin.Client.Battle.EVuzuAIState;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

public class HeroPawnTests : HeroFixture
{
    /// <summary>
    /// Each digit is a slot that one call reached, and a space parts the different outcomes. "02
    /// 12" therefore means that every call reached two heroes, either slots 0 and 2 or slots 1 and
    /// 2. The caster stands in slot 1, and the tag hero in slot 5 is in none of the outcomes.
    /// </summary>
    [Theory]
    [InlineData(EInstantTarget.Self, "1")]
    [InlineData(EInstantTarget.Random1, "0 1 2")]
    [InlineData(EInstantTarget.Random2, "02 12")]
    [InlineData(EInstantTarget.Self_Random1, "0 2")]
    [InlineData(EInstantTarget.Ally, "02")]
    [InlineData(EInstantTarget.All, "012")]
    public void AnInstantBuffReachesTheseSlots(EInstantTarget target, string outcomes)
    {
        Enter(Fighter, Healer, 131, 0, 0, 141);
        // Fifty calls make it practically certain that each random outcome turns up. With three
        // equally likely outcomes, one would be missing in about 5 of a billion runs.
        var seen = Enumerable
            .Range(0, 50)
            .Select(_ => string.Concat(Hero(1).GetInstantApplyRemotes(target).Select(hero => (int)hero.TeamSlotType)));
        Assert.Equal(outcomes, string.Join(' ', seen.Distinct().Order()));
    }

    [Fact]
    public void ABrokenMonsterTakesMoreButNotFromTheTagHero()
    {
        SetRow("monster", Mossling, "guard_brake_damage=3");
        SetClientData(EClientGameDataID.TAG_AddDamage_None, 1.5f);
        Enter(Fighter, 0, 0, 0, 0, Healer);
        var dummy = Dummy();
        // The base rate of 2 stays 2 until the break. Then the leader gets 2 × 3 = 6 from the
        // monster's row, while the tag hero gets 2 × 1.5 = 3 from the client data alone.
        Assert.Equal(2, Leader.GetAbilityFinalRate(2, dummy));
        dummy.MyActiveSkillBuff!.IsFullBreakTime = true;
        dummy.StackOverBreakCount = 0;
        Assert.Equal(6, Leader.GetAbilityFinalRate(2, dummy));
        Assert.Equal(3, Hero(TagSlot).GetAbilityFinalRate(2, dummy));
    }

    [Fact]
    public void TheTagHeroStrikesWithTheLevelOfItsChainSkill()
    {
        Enlist(TagSlot, Fighter).skillLevels[(int)ESkillEnumType.ChainSkill] = 3;
        Enter(Healer);
        var skill = SkillsOf(TagSlot).ChainSkill.table!;
        var third = Tables.GetRemoteSkillLevelTable(skill.level3)!.Skill_Abilitys1[0];
        Assert.Equal(third, SkillsOf(TagSlot).GetProperties_ActiveAbilityTableID(skill.id, EAbilityGroupType.Group1));
    }

    [Fact]
    public void HealthGaugeCooldownsAndAReservationGoOnInTheNextZone()
    {
        Enter(Fighter, Healer, 0, 0, 0, 131);
        Leader.Union_HealthPoint = Leader.Union_HealthPointMax / 2;
        var health = HealthOf(Leader);
        Leader.SetChainGauge(33, false);
        SkillsOf(1).MainSkill.SettingCooltime(4, 0);
        MakeReady(SkillsOf(1).SubSkill);
        Hero(1).ReserveSkill(ESkillEnumType.Sub, false);

        var before = Leader;
        Stage.SaveInGameplayData();
        Load(FirstStage);
        // The same stage is loaded again, so only a different Leader object shows that the new
        // zone stands. The gauge's maximum must be filled in too before the values can be
        // compared.
        RunUntil(() => Leader != before && Leader.ChainGaugeMax > 0);
        Assert.InRange(HealthOf(Leader), health, health + 1);
        Assert.Equal(33, Leader.CurrChainGauge);
        Assert.Equal(4, SkillsOf(1).MainSkill.remainingCoolTime, 0.1);
        Assert.Equal(ESkillArrayType.Second1_Skill_Sub, ARemotePawn.AlreadyLocalReserveSkillArrayType());
    }

    [Fact]
    public void WhoStandsBetweenCameraAndHeroIsHiddenForAsLong()
    {
        Enter(Fighter);
        var dummy = Dummy();
        HoldStill();
        // With its agent off, the dummy stays exactly where the test puts it.
        dummy.MyMovementForNav!.MyNavAgent!.Enabled = false;
        var aside = dummy.ActorPosition;
        var between = Vector3.Lerp(Leader.ActorCenterPosition, Battle.localCamera!.Transform.Position, 0.3f);
        bool IsShownAt(Vector3 place)
        {
            dummy.ActorPosition = place;
            Steps(2);
            return dummy.mySkinnedMeshRenderer!.IsActive;
        }

        Leader.StartPickingHidden();
        // The point on the line is meant for the middle of the body, so the position is lowered by
        // half the dummy's height.
        var onLine = between - Vector3.UnitY * dummy.HitHalfHeight;
        // The elements are evaluated from left to right: hidden on the line, shown beside it,
        // hidden again on return.
        Assert.Equal([false, true, false], [IsShownAt(onLine), IsShownAt(aside), IsShownAt(onLine)]);
        Leader.EndPickingHidden();
        Assert.True(IsShownAt(onLine));
    }

    [Fact]
    public void WinnersOfAMatchWalkToTheirMarksEvenTwoToOne()
    {
        Enter(Fighter, Healer, 0, 131);
        foreach (var slot in new[] { 1, 3 })
            Hero(slot).MyVuzuAI!.ForceNextAIState = VuzuAI_MatchOverTargetMove;
        RunUntil(() => IsIn(1, VuzuAI_MatchOverIdle) && IsIn(3, VuzuAI_MatchOverIdle), 30);
        // The hero in slot 3 is alone on its side, and its mark is the one of the first secondary.
        Assert.InRange(Vector3.Distance(Hero(3).ActorPosition, Battle.secondary1VictoryTarget!.Position), 0, 1.5);
    }

    [Fact]
    public void TheGaugesEdgeFollowsOnlyAGrowingFillAndItsPercentIsCutOff()
    {
        Enter(Fighter, 0, 0, 0, 0, Healer);
        var gauge = Leader.ChainGaugeUI!;
        var edge = gauge.followGaugeLine!.Transform;
        gauge.SetProgressBar(0.999f, false);
        // 99.9 percent must not be rounded up to a full gauge.
        Assert.Equal("99%", gauge.inactivePercentLabel!.Text);
        gauge.SetProgressBar(0.25f, false);
        // The same fill of 0.25 leaves the edge 48 up when the flag is false and puts it 48 to the
        // side when it is true, a quarter turn on a circle of radius 48.
        Assert.Equal(48, edge.LocalPosition.Y, 0.1);
        gauge.SetProgressBar(0.25f, true);
        Assert.Equal(48, edge.LocalPosition.X, 0.1);
    }
}
