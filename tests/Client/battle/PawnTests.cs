/*
 * Checks the rules for pawns of either kind, heroes and monsters: who is an enemy, how rates
 * change speeds, when movement is held, and how values are built from rows and records. The tests
 * on sides need only bare pawns, while the others enter a zone first. The tests on values set rows
 * and records before the pawn appears, or call a recalculation afterwards, because a value takes
 * in such changes only at those moments. The expected numbers are small, so that each can be
 * worked out by hand.
 */
using System.Numerics;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UGameDefine.ERelationType;

namespace Kestrin.Client.Tests;

/// <summary>What all pawns share: sides, speeds, values.</summary>
public class PawnTests : BattleFixture
{
    /// <summary>
    /// Makes a pawn with nothing but a side, which is enough because the checks on sides need no
    /// tables and no zone.
    /// </summary>
    static APawn BarePawn(ERelationType side)
    {
        var pawn = new SceneObject().Add<APawn>();
        pawn.RelationType = side;
        return pawn;
    }

    [Theory]
    [InlineData(PlayerOur, PlayerOur, false)]
    [InlineData(PlayerOur, PlayerEnemy, true)]
    [InlineData(Neutrality, PlayerEnemy, false)]
    [InlineData(Neutrality, AllEnemy, true)]
    [InlineData(AllEnemy, AllEnemy, true)]
    public void Sides_decide_who_is_an_enemy(ERelationType first, ERelationType second, bool expected)
    {
        var (a, b) = (BarePawn(first), BarePawn(second));
        // The answer has to be the same from both sides. Target_Our is its exact opposite, so a
        // neutral pawn counts as "our" for an enemy of the player. Pawns of AllEnemy are enemies
        // even among themselves.
        Assert.Equal((expected, expected), (a.IsEnemy(b), b.IsEnemy(a)));
        Assert.Equal(expected, a.TargetTypeCondition(ETargetType.Target_Enemy, b));
        Assert.Equal(!expected, a.TargetTypeCondition(ETargetType.Target_Our, b));
    }

    [Fact]
    public void A_pawn_without_rows_stays_unprepared_and_harms_nothing()
    {
        var pawn = new SceneObject().Add<AAIPawn>();
        // The start messages are sent by hand to a pawn that was given no unit. The colour object
        // stays null, and the steps show that it can be updated in this state.
        pawn.Object.Send("PreStart");
        pawn.Object.Send("PreStart_InitializeCSV");
        Steps(2);
        Assert.Null(pawn.MyActorMatColor);
    }

    /// <summary>The weatherman's cloud rains on him wherever he is.</summary>
    [Fact]
    public void What_a_unit_always_wears_hangs_on_it_in_battle_and_lobby()
    {
        const int weatherman = 2521;
        // The three parts of the cell are the scale on x, y and z, checked below as (1, 2, 1).
        SetRow("unit_visual", weatherman, "fx_scale=1/2/1");
        Enter(weatherman);
        var lobby = new SceneObject { Tag = UGameStatices.CONST_TAG_LobbyMenuData }.Add<LobbyMenuData>();
        var shown = UGameUnitPackage.PlaceLobbyUnit(weatherman, weatherman, lobby.Object, 0)!;
        shown.Object.SetActive(true);
        foreach (var body in new AAnimActor[] { Leader, shown })
        {
            // Single fails on none and on more than one, so it also catches an effect that was
            // attached twice.
            var rain = body.GetBoneTransform("Fx_Center")!.Object.Children.Single();
            Assert.Equal(
                (new Vector3(0, 0.75f, 0), new Vector3(1, 2, 1)),
                (rain.Transform.LocalPosition, rain.Transform.LocalScale)
            );
            // The effect must share the body's layer, or a camera that shows only certain layers
            // could draw one without the other.
            Assert.Equal(body.mySkinnedMeshRenderer!.Object.Layer, rain.Children.Single().Layer);
        }
    }

    [Fact]
    public void Rates_change_the_speed_of_walks_and_of_their_own_kind_of_action()
    {
        Enter(111);
        var monster = Spawn();
        foreach (var pawn in new APawn[] { Leader, monster })
        {
            pawn.RateAISpeed = 0.5f;
            pawn.RateMoveSpeed = 2;
        }
        // Both pawns have the same rates, but only the monster's walk takes in the AI rate: 0.5 ×
        // 2 = 1, against 2 for the hero.
        Assert.Equal((2, 1), (Leader.GetActorMoveSpeedRate(), monster.GetActorMoveSpeedRate()));

        Leader.RateAttackSpeed = 2;
        Leader.RateAttackSpeed_Inst = 3;
        Leader.RateStiffenSpeed = 0.5f;
        // Outside an attack the two attack rates don't count. During one, the rate is 3, which
        // equals 2 × 3 × 0.5, and with the flag set it falls back to 0.5.
        Assert.Equal(0.5f, Leader.GetActorAnimSpeedRate());
        HoldStill();
        Leader.PlayAnim(Tables.GetRemoteAITable(111)!.attack_anim_1, 0);
        Steps(1);
        // It is set again once the attack runs, so that the check doesn't depend on what the start
        // of the action does to it.
        Leader.RateStiffenSpeed = 0.5f;
        Assert.Equal((EStateType.State_Attack, 3), (Leader.StateType, Leader.GetActorAnimSpeedRate()));
        Leader.bIgnoreStausAnimSpeed = true;
        Assert.Equal(0.5f, Leader.GetActorAnimSpeedRate());
    }

    [Fact]
    public void An_enemy_that_turns_ghost_is_dropped_from_view()
    {
        Enter(111);
        var monster = Spawn();
        // Everyone is held still, so that the monster's enemy is the one set here and not one it
        // has chosen itself.
        HoldStill();
        monster.SetEnemy(Leader);
        Assert.Same(Leader, monster.FocusActor);
        Assert.Same(monster, Battle.FindMonsterAtRemoteEnemy());
        Leader.IsGhostMode = true;
        Steps(1);
        Assert.Null(monster.GetEnemy());
        Assert.Null(monster.FocusActor);
    }

    [Fact]
    public void A_loss_of_control_holds_a_pawn_before_it_has_begun()
    {
        Enter(111);
        var monster = Spawn();
        monster.isNotifyMoveable = true;
        Assert.False(monster.IsDisableMovement);
        // No step follows: the state that is only waiting to begin must already hold the pawn.
        monster.MyVuzuAI!.NextAIState = EVuzuAIState.VuzuAI_UncontrolDebuffState;
        Assert.True(monster.IsDisableMovement);
    }

    /// <summary>Values without a passive skill in them.</summary>
    const string Plain =
        "passive_skill_id_1=0; passive_skill_id_2=0; passive_skill_id_3=0; passive_skill_id_4=0; passive_skill_id_5=0";

    [Fact]
    public void A_monster_has_the_values_of_its_row_and_a_lower_maximum_takes_health_along()
    {
        SetRow("monster", 9001, $"health=500; attack=40; armor=7; critical=140; resist=12; {Plain}", like: Mossling);
        Enter(111);
        var stat = Spawn(9001).MyActorStat!;
        // A critical chance of 140 in the row is cut to 100.
        Assert.Equal(
            (500, 40, 7, 100, 1.5f, 12),
            (
                stat.Union_HealthPoint,
                stat.Strength,
                stat.AVE_Defence,
                stat.CriticalChance,
                stat.CriticalDamageRate,
                stat.Union_ResistPercent
            )
        );
        // Lowering the maximum cuts the health to 200 at once. The recalculation brings the
        // maximum back to the row's 500 but gives no health back.
        stat.HealthPointMax = 200;
        stat.ReflashAllStat(false);
        Assert.Equal((200, 500), (stat.HealthPoint, stat.HealthPointMax));
    }

    [Fact]
    public void A_heros_critical_values_have_limits()
    {
        SetRow("define", (int)DEFINE_VALUE.MAX_LIMIT_CRITICAL_RATE_VALUE, "value=60");
        SetRow("define", (int)DEFINE_VALUE.MAX_LIMIT_CRITICAL_DAMAGE_VALUE, "value=200");
        var record = Enlist(0, 111);
        record.criticalChance = 90;
        record.criticalDemage = 500;
        Enter();
        var stat = Leader.MyActorStat!;
        // The base values keep what the record says, with 500 percent as 5. Only the final values
        // are limited, to 60 and to 200 percent, which is 2.
        Assert.Equal((90, 5), (stat.BaseCriticalChance, stat.BaseCriDamageRate));
        Assert.Equal((60, 2), (stat.CriticalChance, stat.CriticalDamageRate));
    }

    [Fact]
    public void The_party_resists_by_what_all_its_heroes_have_from_the_start()
    {
        Enlist(0, 111).resist = 30;
        Enlist(1, 121).resist = 5;
        Enter();
        // The party's resistance is a sum, 30 + 5, not an average.
        Assert.Equal(35, Leader.MyActorStat!.Union_ResistPercent);
    }

    [Fact]
    public void A_party_shares_its_health_and_the_tag_hero_adds_nothing()
    {
        Enter(111, 121, 131, 0, 0, 141);
        foreach (var slot in new[] { 0, 1, 2, 5 })
        {
            var stat = Hero(slot).MyActorStat!;
            stat.HealthPointMax = 100 * (slot + 1);
            stat.Defence = 10 * (slot + 1);
            stat.ResistPercent = 20;
            stat.BaseResistPercent = 3;
        }
        var partner = Hero(2).MyActorStatForRemote!;
        partner.UnionReflashAllStat(true, false);
        // Health is the sum 100 + 200 + 300 = 600, and defence the mean of 10, 20 and 30. The
        // resistance of 26 is 20 + 3 + 3. The tag hero's 600 health and 60 defence are in none of
        // them.
        Assert.Equal(
            (600, 600, 20, 26),
            (partner.Union_HealthPoint, partner.Original_Union_HealthPointMax, partner.AVE_Defence, partner.Union_ResistPercent)
        );

        partner.HealthPointMax = 50;
        // The tag hero's recalculation leaves the shared values alone, so the partner's new
        // maximum isn't counted yet. The partner's own call takes it in: 100 + 200 + 50 = 350.
        Hero(5).MyActorStatForRemote!.UnionReflashAllStat(true, true);
        Assert.Equal(600, Leader.Union_HealthPointMax);
        partner.UnionReflashAllStat(false, true);
        Assert.Equal((350, 350), (Leader.Union_HealthPoint, Leader.Union_HealthPointMax));
        partner.Union_HealthPoint = 9999;
        // Health beyond the maximum is cut off, so the ratio can't pass 1.
        Assert.Equal(1, partner.Union_HealthRatio);
    }

    [Fact]
    public void What_the_guild_has_bought_counts_in_its_raid_only()
    {
        SetRow("stage_advantage", 9001, $"ability_type={(int)EItemAbilityType.AtkUp}; ability_value=25");
        SetRow("stage_advantage", 9002, $"ability_type={(int)EItemAbilityType.CoolAcc}; ability_value=7");
        // This test sets no row for 9003, and the expected values come from the other two alone.
        Player.playerSceneData.ingameStartGuildRaidBuffTableIDList = [9001, 9002, 9003];
        Enlist(0, 111).strengthPower = 100;
        Enter();
        var stat = Leader.MyActorStatForRemote!;
        Assert.Equal((100, 0), (stat.BaseStrength, stat.ItemCooltimePercent));
        Player.playerSceneData.stageGroupID = (int)STAGE_THEME_GROUP_ID.Guild_Raid;
        // The group alone changes nothing until the values are built again. Then strength is 100
        // plus 25 percent, and the cooldown gets its 7.
        stat.InitializeCSV(Leader);
        Assert.Equal((125, 7), (stat.BaseStrength, stat.ItemCooltimePercent));
    }
}
