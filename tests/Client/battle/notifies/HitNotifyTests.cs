/*
 * Checks whom the hitting and targeting notifies reach, and what a blow does to both sides. A
 * battle is entered for each case, pawns are placed relative to the leader's feet, and Open runs a
 * notify's start and first tick, after which the dummies' hit lists or the leader's state are
 * read. Dummies record hits without losing health, so tests of flashes, recoil or damage use a
 * real monster instead.
 */
using System.Numerics;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

public class HitNotifyTests : NotifyFixture
{
    public HitNotifyTests() => Begin();

    /// <summary>
    /// The dummy reaches 0.5 m from its middle, so a far distance of 3 strikes at 3.4 and misses at
    /// 3.6. Angle counts to each side: 180 also covers what is behind. At 2.4 right and 2 ahead the
    /// best corner is (1.9, 2.5), at 37 degrees, outside 30. In the box rows Angle acts as metres
    /// to each side: at 1.4 the body begins at 0.9, within 1, but at 1.6 it begins at 1.1. A
    /// CenterAngle of 90 points right.
    /// </summary>
    [Theory]
    [InlineData("FarDistance='3' Angle='30'", 0, 3.4f, true)] // its body reaches into the zone
    [InlineData("FarDistance='3' Angle='30'", 0, 3.6f, false)]
    [InlineData("FarDistance='3' Angle='30'", 0, -2, false)]
    [InlineData("FarDistance='3' Angle='180'", 0, -2, true)]
    [InlineData("FarDistance='4' Angle='30'", 1.6f, 2, true)] // its middle is at 39 degrees, a corner at 24
    [InlineData("FarDistance='4' Angle='30'", 2.4f, 2, false)]
    [InlineData("NearDistance='3' FarDistance='5' Angle='60'", 0, 1.5f, false)]
    [InlineData("FarDistance='3' Angle='20' CenterAngle='90'", 2, 0, true)]
    [InlineData("FarDistance='3' Angle='20' CenterAngle='90'", -2, 0, false)]
    [InlineData("bCollisionBoxShape='true' FarDistance='6' Angle='1'", 1.4f, 5.5f, true)]
    [InlineData("bCollisionBoxShape='true' FarDistance='6' Angle='1'", 1.6f, 3, false)]
    [InlineData("bCollisionBoxShape='true' NearDistance='3' FarDistance='6' Angle='1'", 0, 2, false)]
    [InlineData("FarDistance='3' Angle='30' targetType='Target_Our'", 0, 2, false)]
    [InlineData("FarDistance='3' Angle='30' targetType='Target_All'", 0, 2, true)]
    public void A_hit_strikes_who_is_in_its_zone(string zone, float right, float ahead, bool isStruck)
    {
        var dummy = Place(right, ahead);
        Open(Write("Hit", zone));
        Assert.Equal(isStruck, dummy.Hits.Count == 1);
    }

    [Fact]
    public void A_head_turns_after_its_focus_and_a_hit_may_go_where_it_looks()
    {
        var ahead = Place(0, 3);
        var aside = Place(3, 0);
        Leader.FocusActor = aside;
        Open(Write("RotateTarget", "rotateSpeedRate='10'"));
        // Time for the head to come round by a quarter turn; the body's own facing would still
        // have the zone strike the dummy ahead.
        Run(3);
        Open(Write("Hit", "FarDistance='4' Angle='20' bUseHeadRotation='true'"));
        Assert.Equal((0, 1), (ahead.Hits.Count, aside.Hits.Count));
    }

    [Fact]
    public void Each_pawn_is_struck_once_in_an_action_and_ghosts_and_other_layers_never()
    {
        // In order: two within reach, one too far off, and two within reach that become a ghost
        // and a pawn on another layer.
        var dummies = new[] { Place(0, 1), Place(0, 2), Place(0, 9), Place(1, 2), Place(-1, 2) };
        dummies[3].IsGhostMode = true;
        dummies[4].Object.Layer = 0;
        var hit = Open(Write("Hit", "FarDistance='3' Angle='60'"));
        dummies[2].ActorPosition = At(0, 3);
        // A later tick of the same window: it strikes only the dummy that has just moved in, so
        // that one notes a count of 1, while the first two keep their single hit with a count of
        // 2.
        hit.NotifyTick(Leader, 0, 1);
        Assert.Equal(["2", "2", "1", "", ""], dummies.Select(dummy => string.Join(' ', dummy.Hits)));

        // Ending the action clears the memory of who was struck. The same notify then hits all
        // three in reach, so the first dummy notes 2 and then 3.
        Leader.StopAnim(immediate: true);
        Steps(1);
        Open(hit);
        Assert.Equal([2, 3], dummies[0].Hits);
    }

    [Fact]
    public void A_landed_blow_stops_its_striker_and_flashes_sparks_and_pushes_its_target()
    {
        var tuning = Battle.gameplayRes;
        tuning.stiffenBlendInTime = 0.04f;
        tuning.stiffenDuration = 0.1f;
        tuning.stiffenSpeedRate = 0.2f;
        tuning.recoilTime = 0.2f;
        tuning.recoilScale = 0.5f;
        var blow = Write("Hit", "FarDistance='4' Angle='60' stiffenTiming='true'");
        Open(blow);
        Steps(2);
        // Nobody stood in the zone yet, and a blow that lands on no one must not slow its striker.
        Assert.Equal(1, Leader.RateStiffenSpeed); // into the air

        var monster = Still();
        var root = monster.Object.Child(tuning.recoilBoneName)!.Transform;
        Open(blow);
        Assert.Null(monster.mySkinnedMeshRenderer!.Material!.MainPicture);
        Assert.Contains(Effects.Root.Children, effect => effect.Name.StartsWith("hit_light"));
        Steps(1, 0.02);
        // One step of 0.02 is half of the 0.04 blend, so the speed is halfway from 1 to 0.2, which
        // is 0.6.
        Assert.Equal(0.6f, Leader.RateStiffenSpeed, 0.001f);
        Steps(4, 0.02);
        Assert.Equal(0.2f, Leader.RateStiffenSpeed, 0.001f);
        // After five steps, 0.1 seconds, the recoil is at the middle of its 0.2 and at its peak: 1
        // + 0.5.
        Assert.Equal(1.5f, root.LocalScale.X, 0.1f);
        Steps(6, 0.02);
        // At 0.22 seconds the slowdown, the recoil and the flash have all run out.
        Assert.Equal((1, false), (Leader.RateStiffenSpeed, monster.MyActorRecoil!.IsPlayingRecoil));
        Assert.Equal(1, root.LocalScale.X, 0.1f);
        Assert.NotNull(monster.mySkinnedMeshRenderer.Material.MainPicture);
    }

    /// <summary>
    /// A hitDistance of -1 lifts the limit, so even 30 m is reached. Target_All strikes nobody
    /// here, though the same value makes a Hit strike an enemy.
    /// </summary>
    [Theory]
    [InlineData("", 3.4f, true)]
    [InlineData("", 4.5f, false)]
    [InlineData("hitDistance='-1'", 30, true)]
    [InlineData("targetType='Target_All'", 1, false)]
    public void A_target_hit_reaches_from_body_to_body(string values, float ahead, bool isStruck)
    {
        var dummy = Place(0, ahead);
        Leader.SetEnemy(dummy);
        Open(Write("TargetHit", values));
        Assert.Equal(isStruck, dummy.Hits.Count == 1);
    }

    /// <summary>
    /// Two enemies count: the ghost does not, as asking for 3 fails although it stands in the zone.
    /// A required count of 0 does not fire, and the leader is not counted among Our.
    /// </summary>
    [Theory]
    [InlineData("Angle='180' target_1='Emeny' count_1='2'", true)]
    [InlineData("Angle='180' target_2='Emeny' count_2='3'", false)]
    [InlineData("Angle='180' target_1='Emeny' count_1='0'", false)]
    [InlineData("Angle='180' target_1='Our' count_1='1'", false)]
    [InlineData("Angle='20' CenterAngle='90' target_3='OnlyTarget' count_3='1'", true)] // to the left, unlike a hit
    [InlineData("Angle='20' CenterAngle='-90' target_3='OnlyTarget' count_3='1'", false)]
    public void A_target_check_counts_the_pawns_in_its_zone(string values, bool fires)
    {
        Leader.MySkillSystem!.SkillTarget = Place(-2, 0);
        Place(2, 0);
        Place(0, 2).IsGhostMode = true;
        Open(Write("TargetCheck", "FarDistance='3' " + values));
        Assert.Equal(fires, Leader.IsNotify_TargetCheck);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_instant_buff_adds_an_action_to_a_skill(bool hasBuff)
    {
        // The row must exist before the buff is applied, since the buff is asked for by this id.
        SetRow("instant_ability", 9001, "ability=AddAnim; time_value=60000; percent_value=100");
        if (hasBuff)
            Leader.ApplyInstantBuff(Leader, 9001);
        // Reserving can be refused at first, so it is tried again as time runs.
        RunUntil(() => Leader.ReserveSkill(ESkillEnumType.Main, false));
        Assert.True(Leader.StartSkill(null));
        Steps(2);
        Open(Write("BuffAddAnim", "addAnimName='Attack_02'"));
        Steps(3);
        Assert.Equal(hasBuff, Leader.IsPlayingAnim("Attack_02"));
    }

    [Fact]
    public void During_a_skill_hits_effects_and_explosions_go_to_its_target()
    {
        var enemy = Place(0, 2);
        var target = Still(ahead: 3);
        RunUntil(() => Leader.ReserveSkill(ESkillEnumType.Main, false));
        Assert.True(Leader.StartSkill(null));
        var skills = Leader.MySkillSystem!;
        skills.SkillTarget = target;
        skills.SetUpdateTargetSpawnCountKey();
        // The enemy is deliberately someone other than the skill's target, so a notify that
        // followed the enemy would be caught.
        Leader.SetEnemy(enemy);

        Open(Write("TargetHit"));
        Assert.Empty(enemy.Hits);
        // The target is a real monster, so the blow shows in its health rather than in a list.
        Assert.True(target.MyActorStat!.HealthPoint < target.MyActorStat.HealthPointMax);

        var effect = Open(Write("TargetEffect", "effectPrefab='fx/burning' bAttachToBoneDirectly='true'"));
        Assert.True(Leader.targetLoopEffect!.IsBelow(target.Object));
        effect.NotifyEnd(Leader);
        Assert.Null(Leader.targetLoopEffect);

        target.ActorPosition = At(1, 5);
        Open(Write("TargetPosition"));
        Open(Write("FireAreaExplosion", "areaExplosion='fx/burst_fire' isAutoTarget='true'", "<spawnOffset z='1' />"));
        // The target was moved to 1 right and 5 ahead before the notifies opened; the offset of 1
        // along z makes that 6.
        AssertNear(At(1, 6, 0.1f), World.Find<AAreaExplosion>()!.Transform.Position, 0.1f);
    }
}
