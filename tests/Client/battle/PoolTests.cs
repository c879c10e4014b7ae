/*
 * Checks that pooled hit records, ability data, monsters and effects come back reset and are lent
 * to one borrower at a time. The tests set the table rows they need, borrow from a pool, give back
 * and borrow again, then compare object identity, counts and leftover values. A hit record draws
 * its ability data from ASkillAbilityDataPool, so giving the record back must return that data
 * too. The stage's pools are reached through a static instance, which is why one test swaps stages
 * without a frame in between.
 */
using System.Numerics;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

/// <summary>Hit records, and the pools that lend them, monsters and effects.</summary>
public class PoolTests : BattleFixture
{
    /// <summary>Tells what it was asked for: ability 9001 of the second group, instant abilities 10, 20 and 30.</summary>
    sealed class Attacker : APawn
    {
        public override int GetNormalAttackAbility(EAbilityGroupType inGroup) => inGroup == EAbilityGroupType.Group2 ? 9001 : 0;

        /// <summary>
        /// Makes the slot readable from the result: blow chooses slots 1 and 3, which give 10 and
        /// 30, and slot 2 stays 0 in the record.
        /// </summary>
        public override int GetNormalInstantAbilityID(int inArray) => 10 * inArray;

        /// <summary>
        /// Hands out both numbers at once. Since blow sets useCondition_2 alone, the record keeps 0
        /// and 6.
        /// </summary>
        public override void GetNormalAbilityConditionID(out int ref_ConditionID1, out int ref_ConditionID2)
        {
            ref_ConditionID1 = 5;
            ref_ConditionID2 = 6;
        }
    }

    static readonly NotifyTargetHit blow = new()
    {
        abilityGroup = (int)EAbilityGroupType.Group2,
        abilityIndex_2 = true,
        abilityIndex_3 = true,
        instAbilityIndex_1 = true,
        instAbilityIndex_3 = true,
        useCondition_2 = true,
        nonReflect = true,
        valueRate = 0.5f,
    };

    [Fact]
    public void A_hit_carries_the_chosen_abilities_and_gives_them_back()
    {
        SetRow(
            "active_skill_ability",
            9001,
            "total_percent=80; ability1_category=Damage; ability1=Damage; ability1_ivalue2=7; ability3_category=DeBuff_Dot; ability3=Burn; ability3_time_value=3000"
        );
        Enter(111);
        var attacker = new SceneObject().Add<Attacker>();
        var hit = FHitData.UseHitDataPool(attacker, Vector3.One, 0, blow);
        Assert.Equal((9001, 80, 0.5f), (hit.applyAbilityTableID, hit.abilityTotalPercent, hit.valueRate));
        Assert.Equal(
            (10, 0, 30, 0, 6),
            (hit.instantAbilityID_1, hit.instantAbilityID_2, hit.instantAbilityID_3, hit.conditionID1, hit.conditionID2)
        );
        Assert.True(hit._1data is { IsDamageAbility: true, IsActiveBuffAbility: false, iValue2: 7, nonReflection: true });
        // blow sets abilityIndex_2, but the row fills no ability2, so there is nothing to borrow
        // data for.
        Assert.Null(hit._2data);
        Assert.True(hit._3data is { IsDamageAbility: false, OverlapForActiveBuffType: EOverlapApplyType.Burn, timeValue: 3000 });

        // This overload takes its abilities from an earlier hit. It must borrow data of its own,
        // or giving back one record would take the data from the other. Two records with _1data
        // and _3data make an ActiveCount of 4.
        var burst = FHitData.UseHitDataPool(attacker, Vector3.Zero, hit);
        Assert.NotSame(hit._1data, burst._1data);
        Assert.Equal(
            (9001, 30, 4),
            (burst.applyAbilityTableID, burst.instantAbilityID_3, ASkillAbilityDataPool.instance!.ActiveCount)
        );
        burst.UnUseHitData();
        hit.UnUseHitData();
        Assert.Equal(0, ASkillAbilityDataPool.instance.ActiveCount);
        // nonReflection was true in the data just given back, so a value left over from the last
        // loan would show here.
        Assert.False(ASkillAbilityDataPool.instance.GetSkillAbilityEntry().nonReflection);
        Assert.Equivalent(new FHitData(), FHitData.UseHitDataPool(null, Vector3.Zero, 0));
    }

    [Fact]
    public void A_hit_whose_row_is_missing_does_nothing()
    {
        // Attacker asks for 9001 while the row that is set is 9002. The error is expected, and a
        // record is still lent, with no ability and a total percent of 0.
        ExpectError("the ability 9001");
        SetRow("active_skill_ability", 9002, "");
        var hit = FHitData.UseHitDataPool(new SceneObject().Add<Attacker>(), Vector3.Zero, 0, blow);
        Assert.True(hit is { _1data: null, abilityTotalPercent: 0 });
    }

    [Fact]
    public void A_record_that_is_given_back_twice_is_not_lent_twice()
    {
        var pool = new SceneObject().Add<AHitDataPool>();
        var hits = Enumerable.Range(0, 6).Select(_ => pool.GetHitDataEntry()).ToList();
        hits.ForEach(pool.ReleaseHitDataEntry);
        // Releases the sixth record again, this time through the record itself. Were it listed
        // twice, FreeCount would be 7 and two loans in a row could hand out the same object.
        hits[5].UnUseHitData();
        Assert.Equal(6, pool.FreeCount);
        Assert.NotSame(pool.GetHitDataEntry(), pool.GetHitDataEntry());
    }

    [Theory]
    [InlineData(10, 12, 7)]
    [InlineData(0, 0, 5)]
    [InlineData(-2, 0, 5)]
    public void The_region_raid_raises_a_passive_ability_that_has_a_first_value(float value, float first, float second)
    {
        var ability = new FAbilityData();
        // The raise is 2: a first value of 10 gives 12 and takes the second from 5 to 7. With 0 or
        // -2 the first ends as 0 and the second stays 5.
        ability.SettingData(new() { ability2_ivalue1 = value, ability2_ivalue2 = 5 }, EArrayPassiveAbility.EArray_2, 2);
        Assert.Equal((first, second), (ability._1iValue, ability._2iValue));
    }

    [Theory]
    [InlineData("Elite", typeof(AMonsterPawn), typeof(UVuzuAI_Monster))]
    [InlineData("Boss", typeof(ABossMonsterPawn), typeof(UVuzuAI_Monster))]
    [InlineData("Gigantes", typeof(AGigantesMonsterPawn), typeof(UVuzuAI_GigantesMonster))]
    public void The_grade_chooses_a_monsters_classes(string grade, Type pawn, Type ai)
    {
        SetRow("monster", 9001, $"monster_grade={grade}; scale=2", like: Mossling);
        Enter(111);
        var monster = Spawn(9001);
        Assert.Equal((pawn, ai, new Vector3(2)), (monster.GetType(), monster.MyVuzuAI!.GetType(), monster.ActorScale));
    }

    [Fact]
    public void A_parked_monster_comes_back_once_and_as_new()
    {
        Enter(111);
        var pool = AMonsterSpawnPool.instance!;
        pool.OnReservePool(Mossling, Vector3.Zero);
        pool.OnReservePool(Mossling, Vector3.Zero);
        // The second reservation of the same kind adds nothing. The search must include inactive
        // objects, because a reserved monster waits switched off.
        var reserved = Assert.Single(pool.Object.AllBelow<AMonsterPawn>(inactive: true));
        Assert.Same(reserved, Spawn());

        reserved.MyActorStat!.HealthPoint = 1;
        pool.OnReleaseMonsterPawn(reserved);
        // A second release must not park the monster twice, or the two spawns below would both
        // return it. The health of 1 set before must be full again by then.
        pool.OnReleaseMonsterPawn(reserved);
        Assert.False(reserved.Object.ActiveSelf);
        Assert.Same(reserved, Spawn());
        Assert.Equal(1, reserved.MyActorStat.HealthRatio);
        Assert.NotSame(reserved, Spawn());

        ExpectError("The monster 987654 can't be built");
        Assert.Null(pool.OnLoadSpawnMonster(987654, Vector3.Zero, Quaternion.Identity));
    }

    [Fact]
    public void A_stage_that_begins_in_the_last_ones_frame_has_pools_of_its_own()
    {
        Enter(111);
        var (old, monster) = (AHitDataPool.instance, Spawn());
        // Leaving and entering happen in one frame, so the end of the old pool can come after the
        // new one has set the static instance. The steps below give it time to, and the instance
        // must still be the new pool.
        Battle.OnLeaveStage();
        Battle.OnEnterStage();
        var fresh = AHitDataPool.instance;
        Battle.DeleteMonsterList(monster);
        Battle.Object.SetActive(false);
        Leader.Object.SetActive(false);
        Steps(2);
        Assert.NotSame(old, fresh);
        Assert.Same(fresh, Assert.IsType<AHitDataPool>(AHitDataPool.instance));
        Assert.False(monster.Lives());
    }

    [Fact]
    public void Eight_effects_of_a_kind_are_kept_and_play_again_with_all_their_parts()
    {
        var template = SceneObject.Template("Spark");
        template.Add<CurveAnimation>().Duration = 0.2f;
        var glint = new SceneObject("Glint", template).Add<CurveAnimation>();
        glint.Duration = 0.1f;
        glint.AutoDestruct = true;
        var pool = UResourceDelegator.Instance.Below<AEffectGameObjectPool>()!;

        var effects = Enumerable.Range(0, 9).Select(_ => pool.GetNcEffectGameObject(template)!).ToList();
        // 0.3 seconds outlast both the 0.2 of the effect and the 0.1 of its part. Of nine finished
        // effects eight are parked, and the ninth is not kept.
        Run(0.3);
        Assert.Equal(8, effects.Count(effect => effect.Lives() && !effect.ActiveSelf));
        var again = pool.GetNcEffectGameObject(template)!;
        Assert.Contains(again, effects);
        // Glint has AutoDestruct set, yet it must survive inside a pooled effect, or the second
        // playing would lack it.
        Assert.True(again.Child("Glint")!.ActiveInHierarchy && Effects.IsPlaying(again));

        // Clearing ends the parked effects and spares the one on loan. The frame after it lets the
        // destruction take effect.
        pool.ClearPool();
        Steps(1);
        Assert.Equal([again], effects.Where(effect => effect.Lives()));
    }
}
