/*
 * Tests how buffs, debuffs, shields and heals take hold, act, combine and end on monsters and on
 * the party. Each test calls Begin for a fresh battle, brings abilities in and then reads values,
 * health or the list of buffs, often after running the clock. Give and Apply hand an ability
 * straight to a pawn, while Hit sends it through a whole blow and answers the health lost. Rows
 * changed with SetRow are set before Begin, because Begin enters the stage and spawns the
 * monsters. The numbers rest on the fixture's plain stats: 100 attack for a monster, 200 for a
 * hero, and 3000 health that the three heroes share.
 */
using System.Numerics;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

public class BuffTests : CombatFixture
{
    /// <summary>
    /// A tick takes 10 % of the giver's attack and 5 more: 25 from a hero with 200 attack, 15 from
    /// a monster with 100.
    /// </summary>
    const string Burn = "DeBuff_Dot Burn 1 10 5 2 1000";
    const string Regeneration = "Heal Heal_Dot 0 0 1 0 1000";
    const string Stun = "Uncontrol Stun 0 0 0 0 -1";

    /// <summary>
    /// Percentages of one value are summed before they act, and flat amounts come on top: 100
    /// attack + 50 - 20 + 7 - 2 = 135. Two buffs of the same kind don't add up; the later one
    /// counts, so AtkUp 50 and then 10 give 110. SpeedUp and SpeedDown hold one percentage each for
    /// moving, attacking and skills: attack speed is 1 + 0.2 - 0.5 = 0.7. A slowdown of 150 % stops
    /// at 0.0001 instead of going below zero.
    /// </summary>
    [Theory]
    [InlineData("Buff AtkUp 50 7, DeBuff AtkDown 20 2", "Strength", 135)]
    [InlineData("Buff DefUp 50 7, DeBuff DefDown 20 2", "Defence", 5)]
    [InlineData("Buff AtkUp 50, Buff AtkUp 10", "Strength", 110)]
    [InlineData("Buff HPMaxPer 50", "HealthPointMax", 15000)]
    [InlineData("Buff CritUp 50, DeBuff CritDown 20", "CriticalChance", 30)]
    [InlineData("Buff CritDmgUp 50, DeBuff CritDmgDown 20", "CriticalDamageRate", 1.8)]
    [InlineData("Buff ResUp 50, DeBuff_Dot Poison 0 0 5 3, DeBuff_Dot Poison 0 0 5 3", "ResistPercent", 40)]
    [InlineData("Buff SpeedUp 10 20 30", "RateMoveSpeed", 1.1)]
    [InlineData("Buff SpeedUp 10 20 30, DeBuff SpeedDown 1 50 1", "RateAttackSpeed", 0.7)]
    [InlineData("DeBuff SpeedDown 0 0 150", "RateSkillSpeed", 0.0001)]
    public void AValueChangesUntilTheBuffRunsOut(string buffs, string value, float expected)
    {
        Begin();
        var before = Value(Foe, value);
        Give(Foe, buffs);
        Run(9.9);
        // The tolerance is half the smallest rate expected, so a rate of zero would still fail.
        // The two runs end at 9.9 s and 10.1 s, on either side of the 10 s that a buff lasts.
        Assert.Equal(expected, Value(Foe, value), 0.00005);
        Run(0.2);
        Assert.Equal(before, Value(Foe, value));
        Assert.Empty(Foe.MyActiveSkillBuff!.TickBuffDatas);
    }

    /// <summary>
    /// The first value of a clearing ability gives the direction, the second the number: of three
    /// debuffs, "1 2" takes the two oldest and "0 2" the two newest, and a number of 0 sets no
    /// limit. An ability with clear=false outlasts the plain clears; the God_ kinds remove it when
    /// their third value fits. Of three equal burns two stay.
    /// </summary>
    [Theory]
    // What refuses.
    [InlineData("DeBuff BanBuff", "Buff AtkUp, Shield Shield_HP 1 1, DeBuff Binding", "BanBuff Binding")]
    [InlineData("Shield Shield_Invincible 1", "DeBuff AtkDown, Buff AtkUp, " + Stun, "Shield_Invincible AtkUp")]
    [InlineData("Shield Shield_Invincible", "DeBuff Invalid 3", "Shield_Invincible Invalid")]
    [InlineData("DeBuff Invalid 3", "DeBuff AtkDown, DeBuff DefDown invalid=1", "Invalid DefDown")]
    [InlineData("DeBuff Invalid 2", "DeBuff AtkDown", "Invalid AtkDown")]
    [InlineData("", $"{Burn}, {Burn}, {Burn}", "Burn Burn")]
    [InlineData("", "DeBuff_Dot AtkDown 1 0 0 3, DeBuff StealStat, Uncontrol Stun", "")]
    // What replaces.
    [InlineData("Shield Shield_Resurrection, Shield Shield_HP 1 1", "Shield Shield_Avenge", "Shield_Resurrection Shield_Avenge")]
    [InlineData("Shield Shield_Resurrection", "Shield Shield_Resurrection", "Shield_Resurrection")]
    [InlineData("", Stun + ", Uncontrol Down 0 0 0 0 -1", "Down")]
    // What clears.
    [InlineData($"DeBuff AtkDown clear=false, {Burn}, Buff AtkUp, {Stun}", "Buff DeBuffClear", "AtkDown AtkUp")]
    [InlineData("DeBuff AtkDown, DeBuff DefDown, DeBuff Blind", "Buff DeBuffClear 1 2", "Blind")]
    [InlineData("DeBuff AtkDown, DeBuff DefDown, DeBuff Blind", "Buff DeBuffClear 0 2", "AtkDown")]
    [InlineData("DeBuff AtkDown", "Buff DeBuffClear 0 2 percent_value=0", "AtkDown")]
    [InlineData($"Buff AtkUp, {Regeneration}, Shield Shield_HP 1 1", "DeBuff BuffClear", "Shield_HP")]
    [InlineData($"Buff AtkUp, {Regeneration}", "DeBuff BuffClear 1 0 2", "AtkUp")]
    [InlineData("Buff AtkUp clear=false, Buff DefUp", "DeBuff BuffClear 1 1", "AtkUp DefUp")]
    [InlineData("Buff AtkUp clear=false, Buff DefUp", "DeBuff God_BuffClear 1 0 3", "DefUp")]
    [InlineData("Buff AtkUp clear=false, Buff DefUp", "DeBuff God_BuffClear 1 0 4", "")]
    [InlineData("Shield Shield_Invincible", "DeBuff ShieldClear", "")]
    [InlineData("Shield Shield_Avenge", "DeBuff ShieldClear", "Shield_Avenge")]
    [InlineData("Shield Shield_Avenge", "DeBuff God_ShieldClear 1 0 2", "")]
    [InlineData("Shield Shield_Avenge", "DeBuff God_ShieldClear 1 0 1", "Shield_Avenge")]
    public void AbilitiesTakeHoldReplaceAndClear(string held, string arriving, string left)
    {
        Begin();
        Give(Foe, held);
        // Each ability comes as a blow of its own, so it meets what the ones before it have left
        // behind.
        foreach (var ability in arriving.Split(", "))
            Hit(Leader, Foe, ability);
        Assert.Equal(left, Buffs(Foe));
    }

    /// <summary>For the third value 0, 1, 2 and so on: which of the buffs it removes or prolongs.</summary>
    [Theory]
    [InlineData("BuffClear", "AtkUp CoolAcc Heal_Dot", "AtkUp CoolAcc", "Heal_Dot", "")]
    [InlineData(
        "ChangeBuff",
        "AtkUp CoolAcc Heal_Dot Shield_HP",
        "AtkUp CoolAcc",
        "Heal_Dot",
        "Shield_HP",
        "AtkUp CoolAcc Heal_Dot"
    )]
    [InlineData("BuffTimeAdd", "AtkUp Heal_Dot Shield_HP", "AtkUp", "Shield_HP", "Heal_Dot", "AtkUp Heal_Dot")]
    [InlineData("ChangeDebuff", "AtkDown SpeedDown Burn", "AtkDown SpeedDown", "Burn", "")]
    [InlineData("BurstDebuff", "AtkDown SpeedDown Burn", "AtkDown SpeedDown", "Burn", "Stun", "SpeedDown")]
    [InlineData("DeBuffTimeAdd", "AtkDown SpeedDown Burn Stun", "AtkDown SpeedDown", "Stun", "Burn", "AtkDown SpeedDown Burn")]
    public void TheThirdValueSaysWhichBuffsAreMeant(string kind, params string[] meant)
    {
        Begin();
        // The place in the list is the third value to try, starting at 0, and each value gets a
        // fresh pawn with the same eight buffs. Select is lazy: the pawns are spawned only when
        // the comparison at the end draws the results.
        var found = meant.Select(
            (_, number) =>
            {
                var pawn = Spawn(Dummy, ahead: 8);
                Give(pawn, "Buff AtkUp", "Buff CoolAcc", Regeneration, "Shield Shield_HP 1 1");
                Give(pawn, "DeBuff AtkDown", "DeBuff SpeedDown", Burn, Stun);
                // The durations are copied here, since the buff objects themselves change when the
                // ability arrives. No time runs in between, so a longer duration can only come
                // from that ability.
                var buffs = pawn.MyActiveSkillBuff!.TickBuffDatas.Select(buff => (buff, buff.Duration)).ToArray();
                Give(pawn, $"Buff {kind} 1 0 {number}");
                return string.Join(
                    ' ',
                    buffs
                        .Where(old => !old.buff.IsValid || old.buff.Duration > old.Duration)
                        .Select(old => old.buff.stringEffectType)
                );
            }
        );
        Assert.Equal(meant, found);
    }

    [Fact]
    public void DebuffsAreTradedBurstAndReflected()
    {
        Begin();
        Give(Foe, Burn, Burn, "DeBuff AtkDown");
        // The 2 picks the burns and passes over AtkDown. Each of the two burns sets off the linked
        // blow of 50 % of 200 attack, so 2 * 100 = 200 are lost, and AtkDown remains to be traded
        // in the next step.
        Assert.Equal(200, Hit(Leader, Foe, $"DeBuff BurstDebuff 1 0 2 linked_ability={Linked("Damage Damage 50")}"));
        Give(Foe, $"Buff ChangeDebuff linked_ability={Row("Buff AtkUp")}");
        Assert.Equal("AtkUp", Buffs(Foe));
        Hit(Leader, Foe, $"DeBuff ChangeBuff linked_ability={Row("DeBuff Blind")}");
        Assert.Equal("Blind", Buffs(Foe));

        Give(Foe, "Shield Shield_EffReflection");
        Give(Other, "Shield Shield_EffReflection");
        Hit(Leader, Foe, "DeBuff DefDown");
        Hit(Other, Foe, "DeBuff DefDown");
        // The leader gets his own DefDown back. Other's comes back too, but Other reflects as
        // well, and there it ends: it lands on neither of the two instead of going to and fro.
        Assert.Equal(
            ("DefDown", "Blind Shield_EffReflection", "Shield_EffReflection"),
            (Buffs(Leader), Buffs(Foe), Buffs(Other))
        );
    }

    /// <summary>
    /// Place 2 means the second value of a list, counted from 1: List_Heal_Fix 10 20 30 40 heals
    /// 20. Heal_Dot with 0 in fourth place heals at once and after 1 s and 2 s, three times in all;
    /// with 700 there it manages two. Burn first acts after a full second. Bleed ends at 1.5 s and
    /// so acts once, and Shock takes nothing by the clock alone. BanHeal 25 cuts a heal by a
    /// quarter, BanHeal 0 stops it altogether.
    /// </summary>
    [Theory]
    [InlineData("", "Heal Heal 1 20 3 5 100", 40 + 50 + 100)]
    [InlineData("", "Heal Heal 8 10 7 1", 500 + 100)]
    [InlineData("", "Heal List_Heal 10 20 30 40 5", 600)]
    [InlineData("", "Heal List_Heal_Fix 10 20 30 40", 20)]
    [InlineData("DeBuff BanHeal 25", "Heal Heal 0 0 0 0 100", 75)]
    [InlineData("DeBuff BanHeal 0", "Heal Heal 0 0 0 0 100", 0)]
    [InlineData("", "Heal Heal_Dot 1 10 5 0 1000", 3 * 25)]
    [InlineData("", "Heal Heal_Dot 1 10 5 700 1000", 2 * 25)]
    [InlineData("", "Heal List_TeamMaxHp_Heal_Dot 1 2 3 4 1000", 3 * 200)]
    [InlineData("", Burn, 2 * -25)]
    [InlineData("", "DeBuff_Dot Bleed 1 10 5 2 1000 time_value=1500", -25)]
    [InlineData("", "DeBuff_Dot Poison 1 0.2 50 2 1000", 2 * -1)]
    [InlineData("", "DeBuff_Dot Shock 1 10 5 2 1000", 0)]
    public void HealthChangesWithinTwoAndAHalfSeconds(string held, string ability, int gain)
    {
        Begin();
        // Half of the maximum leaves room for the gains as well as the losses.
        Foe.SetHealthPoint(5000);
        Give(Foe, held);
        Apply(Leader, Foe, ability, place: 2);
        Run(2.5);
        Assert.Equal(5000 + gain, Health(Foe));
    }

    [Fact]
    public void AnInvincibleShieldStopsABurnAndABurnMayKill()
    {
        Begin();
        Give(Foe, Burn, Burn, "Shield Shield_Invincible time_value=1500");
        Foe.SetHealthPoint(10);
        // The burns tick at 1 s, under the shield. It ends at 1.5 s, and at 2 s the next tick of
        // 15 for each burn is more than the 10 health left.
        Run(1.4);
        Assert.Equal(10, Health(Foe));
        Run(1);
        Assert.True(Foe.IsDeath);
    }

    [Fact]
    public void AShockStrikesOnAttacksWithAPause()
    {
        Begin();
        Hit(Leader, Foe, "DeBuff_Dot Shock 1 10 5 2 1000");
        var buffs = Foe.MyActiveSkillBuff!;
        // The first attack sets the shock off, the second falls into the pause of 1 s, and the one
        // after 1.1 s strikes again: 2 * 25 = 50 in all. The blow that brought the shock costs no
        // health itself.
        Assert.True(buffs.AttackProcessingShock());
        Assert.False(buffs.AttackProcessingShock());
        Run(1.1);
        Assert.True(buffs.AttackProcessingShock());
        Assert.Equal(FullHealth - 50, Health(Foe));
    }

    [Fact]
    public void APartyLosesWhatAShockTakesFromEachOfItsHeroes()
    {
        Begin();
        // The 300 are split among the three heroes, 100 for each. The pause is kept for each hero
        // apart, or the second hero's shock would be refused right after the first one's.
        Hit(Foe, Leader, "DeBuff_Dot Shock 0 0 300 2 1000");
        for (var slot = 0; slot < Trio.Length; slot++)
        {
            var before = Health(Leader);
            Assert.True(Hero(slot).MyActiveSkillBuff!.AttackProcessingShock());
            Assert.Equal(100, before - Health(Leader));
        }
    }

    [Fact]
    public void TimeIsAddedUpToAHeroesLimit()
    {
        SetRow("define", (int)DEFINE_VALUE.MAX_LIMIT_DEBUFF_ADDTIME_VALUE, "value=15");
        Begin();
        Give(Foe, "Buff AtkUp", "Buff CoolAcc", "Buff DefUp limit_value=1", "DeBuff Blind", "Buff BuffTimeAdd time_value=3000");
        Hit(Leader, Foe, "DeBuff DeBuffTimeAdd");
        // AtkUp gains 3 s. CoolAcc gets none, nor does DefUp with its limit_value. Blind would
        // reach 20 s with the leader's 10 more, but the limit set above holds it at 15.
        Assert.Equal([13, 10, 10, 15], Foe.MyActiveSkillBuff!.TickBuffDatas.Select(buff => MathF.Round(buff.Duration)));
        // From a monster the limit doesn't count: Blind goes from 15 s to 25 s and outlasts the 20
        // s. DefUp is still there as well, because with limit_value=1 it doesn't run out with
        // time.
        Hit(Other, Foe, "DeBuff DeBuffTimeAdd");
        Run(20);
        Assert.Equal("DefUp Blind", Buffs(Foe));
    }

    [Fact]
    public void ALinkedAbilityFollowsANaturalEndOnly()
    {
        Begin();
        // On Foe the first AtkUp runs out after 0.5 s and the linked one follows, so attack is 100
        // + 70. On Other it is cleared beforehand, and nothing follows.
        var again = $"Buff AtkUp 10 time_value=500 linked_ability={Linked("Buff AtkUp 70")}";
        Give(Foe, again, $"DeBuff LagDebuff time_value=500 linked_ability={Linked("DeBuff Blind")}");
        Give(Other, again, "DeBuff BuffClear");
        Run(1);
        Assert.Equal(("AtkUp Blind", ""), (Buffs(Foe), Buffs(Other)));
        Assert.Equal(170, Foe.MyActorStat!.Strength, 0.01);

        Apply(Leader, Other, $"Buff List_ApplyAbility 0 {Row("Buff DefUp")}", place: 2);
        Assert.Equal("DefUp", Buffs(Other));
    }

    [Theory]
    [InlineData(1, 2000, "DefUp")]
    [InlineData(1, 0, "")]
    [InlineData(2, 2000, "")]
    public void ALagBuffWaitsForAnothersEnd(int mode, int wound, string left)
    {
        // After 0.3 s AccuUp has ended, which isn't the awaited row, so LagBuff still waits. After
        // 0.6 s AtkUp has ended too. In mode 1 DefUp then comes for a party at 1000 of 3000 health
        // but not for a full one; in mode 2 the same wound brings nothing.
        Begin();
        var awaited = Row("Buff AtkUp 10 time_value=500");
        Give(Leader, $"Buff LagBuff {mode} {awaited} 1 0 50 linked_ability={Linked("Buff DefUp")}", "Buff AccuUp time_value=100");
        // The blow must carry the very row that LagBuff names. Give would write a new row with
        // another number, and the wait would never end.
        Hit(Leader, Leader, awaited);
        Leader.SubtractHealthPoint(wound);
        Run(0.3);
        Assert.Equal("LagBuff AtkUp", Buffs(Leader));
        Run(0.3);
        Assert.Equal(left, Buffs(Leader));
    }

    [Fact]
    public void PartnersMirrorTheLeadersBuffsWhichActOnce()
    {
        Begin();
        // Only Hero(1) is hit, yet the leader and Hero(2) hold both debuffs. The count of 2 and
        // the loss of 15 show that they act once for the party: three burns would have taken 45
        // from the shared health.
        Hit(Foe, Hero(1), Burn + " time_value=1500", "DeBuff AtkDown 25 time_value=1500");
        Assert.Equal(("Burn AtkDown", "Burn AtkDown"), (Buffs(Leader), Buffs(Hero(2))));
        Assert.Equal(150, Hero(2).MyActorStat!.Strength);
        Assert.Equal(2, Leader.MyActiveSkillBuff!.GetAppliedDebuffCount());
        Run(2);
        Assert.Equal((3000 - 15, "", 200), (Health(Leader), Buffs(Hero(2)), Hero(2).MyActorStat!.Strength));
    }

    /// <summary>
    /// A monster's health rises along with its maximum: 9800 of 10000 becomes 14800 of 15000. The
    /// party's does not: it stays at 3000 under a maximum of 4500, the heal brings it to 4000, and
    /// the second buff replaces the first and lifts only the maximum, to 6000.
    /// </summary>
    [Fact]
    public void MoreMaximumHealthKeepsTheWound()
    {
        Begin();
        Foe.SubtractHealthPoint(200);
        Give(Foe, "Buff HPMaxPer 50");
        Assert.Equal(14800, Health(Foe));

        Give(Leader, "Buff HPMaxPer 50", "Heal Heal 0 0 0 0 1000", "Buff HPMaxPer 100");
        Assert.Equal((4000, 6000), (Health(Leader), Leader.Union_HealthPointMax));
    }

    [Fact]
    public void AZonesBuffsEndWithIt()
    {
        Begin();
        Give(Foe, "Buff DefUp");
        foreach (var ability in new[] { "Buff AtkUp percent_value=0", Regeneration })
        {
            var data = FSkillAbilityData.GetUseSkillAbilityData(
                Tables.GetActiveSkillAbility(Row(ability)),
                0,
                EArraySkillAbility.EArray_1
            );
            // The 7 marks both buffs as coming from one zone, and deleting that number takes them
            // away together. DefUp came without it and stays. AtkUp lands in spite of its
            // percent_value of 0.
            Foe.ApplyAreaExplosionToActiveBuff(Other, 1, data!, 7, Vector3.Zero);
        }
        Assert.Equal("DefUp AtkUp Heal_Dot", Buffs(Foe));
        Foe.MyActiveSkillBuff!.OnDeleteUniqueIDForBuff(7);
        Assert.Equal("DefUp", Buffs(Foe));
    }

    [Fact]
    public void BuffsActOnTheChosenSkillsOfEachHero()
    {
        Begin();
        // The last value picks the skills: 1 the main one, 2 the sub skill, 0 both. So the main
        // skill cools at 1 + 0.5 - 0.2 = 1.3 and the sub skill at 0.8.
        Give(Leader, "Buff CoolAcc 50 1", "DeBuff CoolDeacc 20 0", "DeBuff Silence 2");
        var partner = Hero(1);
        Assert.Equal(1.3, Value(partner, "Rate_MainCoolSpeed"), 0.001);
        Assert.Equal(0.8, Value(partner, "Rate_SubCoolSpeed"), 0.001);
        Assert.True(
            partner.OnceBuff(EOnceApplyType.Silence) is UActiveBuffOnce_Silence { isApplied_Main: false, isApplied_Sub: true }
        );

        var skills = partner.MySkillSystemForRemote!;
        var (main, sub) = (skills.MainSkill.remainingCoolTime, skills.SubSkill.remainingCoolTime);
        Give(Leader, "DeBuff CoolAdd 1000 0", "Buff CoolSubt 500 1");
        Assert.Equal(main + 0.5, skills.MainSkill.remainingCoolTime, 0.001);
        Assert.Equal(sub + 1, skills.SubSkill.remainingCoolTime, 0.001);
        // The totals count each skill of each hero: 3 heroes * 2 skills * 1 s = 6 added, and 3
        // main skills * 0.5 s = 1.5 taken off.
        Assert.Equal((6, 1.5f), (Totals.total_cool_add, Totals.total_cool_subt));
    }

    [Fact]
    public void GuardPointsComeBackUpToTheirMaximum()
    {
        SetRow("monster", Dummy, "monster_grade=Elite; guard_stack=5");
        Begin();
        Foe.CurrentGuardStackPoint = 2;
        Give(Foe, "Buff Brake_Recovery 2");
        Assert.Equal(4, Foe.CurrentGuardStackPoint);
        Give(Foe, "Buff Brake_Recovery 2");
        Assert.Equal(5, Foe.CurrentGuardStackPoint);
    }

    [Fact]
    public void BuffsThatLookAlikeShareTheirEffects()
    {
        const int shieldLook = 45;
        Begin();
        Give(Foe, $"Buff AtkUp time_value=300 buff_visual_id={shieldLook}", $"Buff DefUp buff_visual_id={shieldLook}");
        // Two buffs with one look show a single start and a single lasting effect. When AtkUp ends
        // after 0.3 s the end effect plays, but the lasting one stays for DefUp. Clearing DefUp
        // removes it without another end effect.
        Assert.Equal((1, 1), (Shown("fx/shield_start"), Shown("fx/shield")));
        Run(0.35);
        Assert.Equal((1, 1), (Shown("fx/shield_end"), Shown("fx/shield")));

        Run(4);
        Give(Foe, "DeBuff BuffClear");
        Steps(1);
        Assert.Equal((0, 0), (Shown("fx/shield_end"), Shown("fx/shield")));

        int Shown(string effect) => Count(Foe.Object, Templates.Find(effect)!.Name);
        // A placed copy may carry a suffix in brackets after its template's name, so only the part
        // before the bracket is compared. The search doesn't go below a match.
        static int Count(SceneObject parent, string name) =>
            parent.Children.Sum(child => child.Name.Split('(')[0].Trim() == name ? 1 : Count(child, name));
    }

    [Fact]
    public void BuffsGoOnInTheNextZoneWithTheirIcons()
    {
        Begin();
        Give(Leader, "Buff SpeedUp 50 buff_visual_id=42", "Buff AtkUp 50 buff_visual_id=41");
        Leader.ApplyInstantBuff(Leader, NewRow("instant_ability", "ability=AtkSpdUp; ivalue1=50; percent_value=100"));
        // Kept to tell the next zone's UGameplayInfo from this one; the wait below also bears a
        // time when there is none.
        var first = Battle;
        Stage.OnChangeNextScene(FirstStage, Stage.currThemaSceneName);
        RunUntil(() => UGameplayInfo.instance is { } next && next != first);
        WaitForOpening();

        Assert.Equal((1.5f, 1.5f, 300), (Hero(1).RateMoveSpeed, Leader.RateAttackSpeed_Inst, Hero(1).MyActorStat!.Strength));
        // Two icons for three boosts: the instant ability has none.
        Assert.Equal(2, Battle.gameplayHUD!.UIBuffSortIconsComp!.Icons.Count);
        Run(12);
        Assert.Equal((1, 200), (Hero(1).RateMoveSpeed, Hero(1).MyActorStat!.Strength));
        Assert.Empty(Battle.gameplayHUD.UIBuffSortIconsComp.Icons);
    }

    [Fact]
    public void EachSkillLengthensAFullBreakOnce()
    {
        SetClientData(EClientGameDataID.GUARDBREAK_Full_Break_Recovery_Time, 1);
        Begin();
        const string down = "Uncontrol Down 0 0 0 0 -1";
        Hit(Leader, Foe, Stun);
        var stun = Foe.OnceBuff(EOnceApplyType.Stun)!;
        // A value other than the row's 10 s, so that a second stun that started the time afresh
        // would show.
        stun.Duration = 5;
        Hit(Leader, Foe, Stun);
        Assert.Equal(5, stun.Duration);

        Foe.MyActiveSkillBuff!.IsFullBreakTime = true;
        // Two downs in one blow add the 1 s once, and the other hero's blow adds it again: 5 + 1 +
        // 1 = 7. During a full break Down doesn't replace Stun, as it does otherwise.
        Hit(Hero(1), Foe, down, down);
        Hit(Hero(2), Foe, down);
        Assert.Equal(("Stun", 7), (Buffs(Foe), stun.Duration));

        Other.MyActiveSkillBuff!.IsNotifySkillImmune = true;
        Hit(Leader, Other, down);
        Assert.Equal("", Buffs(Other));
    }

    [Fact]
    public void AStunThatEndsDuringAFilmLeavesItsVictimWaiting()
    {
        Begin();
        Give(Foe, Stun);
        Run(1);
        Battle.OnCinematicMode(true);
        // The stun had 9 s left and runs out while the film goes on; its end must not take the
        // pawn out of the cinematic state.
        Run(10);
        Assert.Equal("", Buffs(Foe));
        Assert.True(Foe.MyVuzuAI!.IsAIState(EVuzuAIState.VuzuAI_Cinematic));
    }

    [Fact]
    public void AStunThatOutlastsAFilmGoesOnAfterIt()
    {
        Begin();
        Give(Foe, Stun);
        Run(1);
        Battle.OnCinematicMode(true);
        Run(1);
        Assert.True(Foe.MyVuzuAI!.IsAIState(EVuzuAIState.VuzuAI_Cinematic));
        // About 8 s of the stun are left here, so the end of the film must lead back to the
        // uncontrolled state and not to normal behaviour.
        Battle.OnCinematicMode(false);
        Run(1);
        Assert.True(Foe.MyVuzuAI.IsAIState(EVuzuAIState.VuzuAI_UncontrolDebuffState));
        Run(10);
        Assert.Equal(("", false), (Buffs(Foe), Foe.IsAIUncontrolState));
    }

    [Fact]
    public void ACopiedShieldHasThePointsThatAreLeft()
    {
        Begin();
        Give(Foe, "Shield Shield_HP 1 150");
        Hit(Other, Foe, "Damage Damage 100");
        Other.MyActiveSkillBuff!.SetCopyOnceBuffData(Foe.OnceBuff(EOnceApplyType.Shield_HP)!);
        // The first blow of 100 left 50 of the 150 points. The copy takes up only those 50, so 50
        // get through; a full copy would have let none pass.
        Assert.Equal(50, Hit(Foe, Other, "Damage Damage 100"));
    }
}
