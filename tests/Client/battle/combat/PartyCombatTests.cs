/*
 * Plays hits and buffs against the systems around them, such as titles, stage abilities, revival,
 * zone changes and record pools. Most cases begin a battle, alter one surrounding thing and read
 * the party's shared values or the leader's gauge. A zone change replaces the battle object, so
 * helpers look it up again instead of holding on to it. Values changed by hand reach the party's
 * shared figures through PreStart_LeaderRemote, which therefore follows such a change.
 */
using System.Numerics;
using Kestrin.Client.Battle;
using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

/// <summary>Hits and buffs together with what surrounds them: gear, the stage, a revival, the next zone.</summary>
public sealed class PartyCombatTests : CombatFixture
{
    const string Blow = "Damage Damage 100";

    /// <summary>
    /// Looked up anew at each use, because the gauge hangs on the current battle's HUD and that
    /// battle is replaced on the way to the next zone.
    /// </summary>
    static UIRemoteHealthGaugeBar Gauge => (UIRemoteHealthGaugeBar)Battle.gameplayHUD!.GetRemoteHealthHUD(Leader)!;

    /// <summary>Gives the leader a title with these cells, and reads its values anew.</summary>
    void Wear(string cells)
    {
        // The title must be in place before the stats are read again, and the stats before the
        // party's values are built from them. Buffs that should profit from the title are given
        // after this call.
        Leader.NetUnitData!.EquipTitle = NewRow("unit_title", cells);
        Leader.MyActorStat!.InitializeCSV(Leader);
        Leader.PreStart_LeaderRemote();
    }

    static void GoToNextZone()
    {
        // The old battle is remembered before the change is asked for. The wait passes through the
        // moment without any instance and ends at a different one, so the old battle can't be
        // taken for the new.
        var first = Battle;
        Stage.OnChangeNextScene(FirstStage, Stage.currThemaSceneName);
        RunUntil(() => UGameplayInfo.instance is { } next && next != first);
        WaitForOpening();
    }

    [Fact]
    public void AllModifiersOfOneBlowComeInTheirOrder()
    {
        Begin();
        // Attack is 200 × 1.5 + 20 = 320. The weak point adds 0.5 to the critical rate of 1.5,
        // which makes the doubling, and 30 percent up less 10 percent down leaves 20. In full:
        // (500 + 11) × 2 × 1.2 + 5 = 1231.4.
        Give(Leader, "Buff AtkUp 50 20", "Buff CritUp 100", "Buff FinalDmgUp 30 5");
        Give(Foe, "Buff DefUp 0 600", "DeBuff WeakPoint 0 50", "Buff TakenDmgDown 10");
        Leader.MyActorStat!.CriticalDamageRate = 1.5f;
        Leader.MyActorStat.CriticalChance = 100;

        // 320 attack at 250 % against half of 600 defence is 500; 11 are added, the critical blow doubles, then 20 % and 5 more.
        Assert.Equal(1231, Hit(Leader, Foe, "Damage Pierce_Damage 250 0 0 11 50"), 1.0);
    }

    [Fact]
    public void ABlindAttackerMissesAsOftenAsItsValueSays()
    {
        Begin();
        Give(Other, "DeBuff Blind 30");
        // One percent of 100 attack costs one health, so 500 taps can't use up the party's 3000
        // and a dead leader is never counted as a miss.
        var tap = Row("Damage Damage 1");
        // About 150 misses are expected with a spread near 10, so the bounds lie almost four
        // spreads away and chance rarely breaks them.
        Assert.InRange(Enumerable.Range(0, 500).Count(_ => Hit(Other, Leader, tap) == 0), 110, 190);
    }

    [Fact]
    public void ATitleLengthensBuffsAndSoftensCriticalBlows()
    {
        Begin();
        Wear(
            $"ability_1={(int)EItemAbilityType.BuffTimePer}; ability_1_value=20;"
                + $"ability_2={(int)EItemAbilityType.TakenCritDmgDown}; ability_2_value=30;"
                + $"ability_3={(int)EItemAbilityType.AccuUp}; ability_3_value=15"
        );
        // The usual 10 seconds grow by 20 percent to 12. The foe's critical blow falls from 100 ×
        // 1.5 to 100 × (1.5 - 0.3) = 120.
        Give(Leader, "Buff AtkUp 10");
        Give(Foe, "Buff CritUp 100");
        Assert.Equal(12, Leader.OnceBuff(EOnceApplyType.AtkUp)!.Duration, 0.001);
        Assert.Equal(15, APawn.GetAccuracyRate(Leader, 0));
        Assert.Equal(120, Hit(Foe, Leader, Blow), 1.0);
    }

    [Fact]
    public void PoisonLowersThePartysResistWhileItLasts()
    {
        Begin();
        Leader.MyActorStat!.BaseResistPercent = 30;
        Leader.PreStart_LeaderRemote();
        // The third value, 5, is what the poison takes from the party's resist: 30 becomes 25. It
        // lasts two seconds, so the run of 2.2 sees it end.
        Apply(Foe, Leader, "DeBuff_Dot Poison 0 0 5 3 time_value=2000");
        Assert.Equal(25, Leader.Union_ResistPercent);
        Run(2.2);
        Assert.Equal(30, Leader.Union_ResistPercent);
    }

    [Fact]
    public void ABonusOfAnUnknownKindIsSkipped()
    {
        Begin();
        // The valid bonus stands behind the two unknown kinds, so it also shows that reading goes
        // on after them. Ten percent of the leader's own 1000 lifts the shared 3000 to 3100.
        Wear($"ability_1=16; ability_1_value=5; ability_2=-1; ability_3={(int)EItemAbilityType.HPMaxPer}; ability_3_value=10");
        Assert.Equal(3100, Health(Leader));
    }

    [Theory]
    [InlineData("Random1", 1)]
    [InlineData("Random2", 2)]
    [InlineData("Self_Random1", 1)]
    public void AnInstantBuffReachesSoManyHeroes(string target, int count)
    {
        Begin();
        Leader.ApplyInstantBuff(
            Hero(1),
            NewRow("instant_ability", $"ability=AtkUp; ivalue1=50; percent_value=100; target={target}")
        );
        // Chance picks the heroes, so they are counted by their raised strength, 200 × 1.5, and
        // not named.
        Assert.Equal(count, Enumerable.Range(0, 3).Count(slot => Hero(slot).MyActorStat!.Strength == 300));
    }

    [Fact]
    public void AStagesAbilitiesReachTheirSide()
    {
        Begin();
        foreach (var (side, raise) in new[] { (StageAbilityTargetType.AllyAll, 50), (StageAbilityTargetType.EnemyAll, 20) })
            Player.playerSceneData.inGameStageAbilitys.Add(
                new() { target = (int)side, passive_id = Passive($"AttackPer {raise}") }
            );
        // This hero was already standing when the abilities were added, so its passives are taken
        // down and set again. The monster is spawned afterwards and picks up its ability by
        // itself.
        Hero(1).OnBuffSystemShutdown();
        Hero(1).SetPassiveBuffAll();
        Assert.Equal(300, Hero(1).MyActorStat!.Strength, 0.01);
        Assert.Equal(120, Spawn(Dummy).MyActorStat!.Strength, 0.01);
    }

    [Fact]
    public void ARevivedPartyKeepsNothingOfWhatLayOnIt()
    {
        Begin();
        Give(
            Leader,
            "Buff AtkUp 50, Buff HPMaxPer 50, DeBuff SpeedDown 50 50, DeBuff CoolDeacc 50, DeBuff BanBuff, DeBuff Silence"
        );
        Leader.ApplyInstantBuff(Leader, NewRow("instant_ability", "ability=DefUp; ivalue2=90; percent_value=100"));
        Hit(Foe, Leader, "Damage Damage 100000");
        Run(3);
        Assert.True(Leader.IsDeath);

        Battle.OnReviviePlayer();
        // The shared health is back at 3000, so the 50 percent raise of the maximum is gone too.
        Assert.Equal((3000, 0), (Health(Leader), Leader.Ave_Defence));
        Assert.False(Gauge.object_BuffDisableMark!.ActiveSelf);
        foreach (var hero in new[] { Leader, Hero(1) })
        {
            Assert.Equal((200, 1, 1), (hero.MyActorStat!.Strength, hero.RateAttackSpeed, Value(hero, "Rate_MainCoolSpeed")));
            // The pattern admits a single name, so one shield is all that a hero carries after the
            // revival.
            Assert.Matches(@"^Shield_\w+$", Buffs(hero));
        }
    }

    [Theory]
    [InlineData("Stun")]
    [InlineData("Down")]
    public void WhoWasStunnedWalksIntoTheNextZoneLikeTheOthers(string kind)
    {
        Begin();
        // Twenty seconds is far longer than the run before the change, so the state can't simply
        // have run out by then.
        Apply(Foe, Leader, $"Uncontrol {kind} 0 0 0 0 -1 time_value=20000");
        Run(1);
        GoToNextZone();
        foreach (var hero in new[] { Leader, Hero(1) })
            Assert.Equal(("", "Idle"), (Buffs(hero), hero.GetPlayingAnimName()));
        Assert.InRange(Leader.ActorPosition.Z, 0, 1);
    }

    [Fact]
    public void TheMarksOfDebuffsGoOnInTheNextZoneAndEndThere()
    {
        Begin();
        // Silence on the leader locks the main skills of the other heroes too, which is why
        // Hero(1) is among the marks.
        Give(Leader, "DeBuff BanBuff", "DeBuff BanHeal", "DeBuff Silence 1", "DeBuff Invalid 3");
        Assert.All(Marks(), Assert.True);
        GoToNextZone();
        Assert.All(Marks(), Assert.True);
        // These debuffs last 10 seconds by default, so 11 are enough for them to end in the new
        // zone.
        Run(11);
        Assert.All(Marks(), Assert.False);

        static bool[] Marks() =>
            [
                Gauge.object_BuffDisableMark!.ActiveSelf,
                Gauge.object_StatusGlow.ActiveSelf,
                Gauge.object_BuffInvalidEffect!.ActiveSelf,
                Leader.MySkillSystemForRemote!.MainSkill.IsCurrentLockSkillIcon,
                Hero(1).MySkillSystemForRemote!.MainSkill.IsCurrentLockSkillIcon,
            ];
    }

    [Fact]
    public void ABurnOutlivesTheZoneOfTheMonsterThatLitIt()
    {
        Begin();
        // A minute's duration keeps the burn alive through the zone change and the opening.
        Hit(Foe, Leader, "DeBuff_Dot Burn 1 50 0 3 1000 time_value=60000");
        GoToNextZone();
        var before = Health(Leader);
        // Stops at the first loss, so the next line measures a single tick of 50. The health was
        // read after the change to leave out earlier ticks.
        RunUntil(() => Health(Leader) < before);
        Assert.Equal(before - 50, Health(Leader));
    }

    [Fact]
    public void TheGiantOfARegionRaidCountsDamageAndKeepsItsHealth()
    {
        Begin();
        SetRow("monster", Dummy + 1, "monster_grade=Boss", like: Dummy);
        var giant = Spawn(Dummy + 1);
        Player.playerSceneData.stageGroupID = (int)STAGE_THEME_GROUP_ID.Region_Raid;
        // The blow takes no health, but its full 200 goes into the raid's own counter.
        Assert.Equal(0, Hit(Leader, giant, Blow));
        Assert.Equal(200, Totals.total_regionraid_attack_damage);
    }

    [Fact]
    public void ALinkedExplosionThatCantBeFiredGivesItsRecordsBack()
    {
        Begin();
        var link = NewRow("linked_ability", "prefab=fx/heal");
        ExpectError("it is no AAreaExplosion");
        UActiveBuffBase.ToSpawnAreaExplosion(Foe, link, Row(Blow), 0, false, Vector3.Zero);
        // Both pools have to count zero active records, or each failed explosion would use some up
        // for good.
        Assert.Equal((0, 0), (AHitDataPool.instance!.ActiveCount, ASkillAbilityDataPool.instance!.ActiveCount));
    }
}
