/*
 * Exercises passive skills: those monsters are spawned with, and those that reach heroes through
 * the leader, a tag hero, the stage or the guild. Passive turns a short text into a skill id,
 * which is given to SpawnWith or written into a table row. Rows that shape the party are set
 * before Begin, because its heroes take up their skills while the battle starts. The plain Foe,
 * which has no such passive, serves as attacker, target or measure for the changed monster.
 */
using Kestrin.Client.Battle;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

public class PassiveTests : CombatFixture
{
    /// <summary>
    /// The monsters here have 100 attack, so an expected loss can be read directly as a percentage.
    /// </summary>
    const string Blow = "Damage Damage 100";

    [Theory]
    [InlineData("AttackPer 20, AttackPer 5", "Strength", 125)]
    [InlineData("ArmorPer 20", "Defence", 60)]
    [InlineData("HealthPer 25", "HealthPointMax", 12500)]
    [InlineData("CriPer 20", "CriticalChance", 20)]
    [InlineData("CriDamagePer 20", "CriticalDamageRate", 1.7)]
    [InlineData("ResUp 20", "ResistPercent", 20)]
    [InlineData("AccuUp 20", "Percent_Accu", 20)]
    [InlineData("CoolTimeAccelerate 20", "Rate_CoolTimeSpeed", 1.2)]
    public void AValueIsRaisedUntilTheSkillExpires(string abilities, string value, float expected)
    {
        // Set before the battle so that the foe and the monster share the same 50 armour. Twenty
        // percent then gives 60, and the foe's untouched value is the one to return to after
        // expiry.
        SetRow("monster", Dummy, "armor=50");
        Begin();
        var monster = SpawnWith(Passive(abilities, cells: "leader_skill_time_value=1"));
        Assert.Equal(expected, Value(monster, value), 0.001);
        Run(1.1);
        // Compared with the foe rather than a fixed number, since the foe shows the value without
        // the passive.
        Assert.Equal(Value(Foe, value), Value(monster, value));
        Assert.Empty(monster.MyPassiveSkillBuff!.PassiveDatas);
    }

    [Theory]
    [InlineData("FinalDamamgeUp 25", 125, 100)]
    [InlineData("FinalDamageDown 25", 100, 75)]
    [InlineData("DamageLimit 1 40", 100, 40)]
    [InlineData("DamageLimit 0 40", 100, 100)]
    [InlineData("Gigantes 0.255 2", 100, 25)]
    [InlineData("AgnstRCKDmgUp 25, AgnstRCKDmgDn 50", 125, 50)]
    [InlineData("AgnstRCKDmgUp 25, AgnstRCKDmgDn 50", 100, 100, EUnitBattleStyleType.Support)]
    [InlineData("AgnstSCSDmgUp 25, AgnstSCSDmgDn 50", 125, 50, EUnitBattleStyleType.Support)]
    [InlineData("AgnstPPRDmgUp 25, AgnstPPRDmgDn 50", 125, 50, EUnitBattleStyleType.Defence)]
    public void BlowsAreChanged(string abilities, int dealt, int taken, EUnitBattleStyleType style = EUnitBattleStyleType.Attack)
    {
        Begin();
        var monster = SpawnWith(Passive(abilities));
        // The style belongs to the foe, and the Agnst passives look at it both when the monster
        // strikes and when it is struck. With a style that doesn't match, both blows stay at 100.
        Foe.BattleType = style;
        Assert.Equal((dealt, taken), (Hit(monster, Foe, Blow), Hit(Foe, monster, Blow)));
    }

    [Fact]
    public void AGiantIsSoftWhileItBurnsAndLimitsGoByHealth()
    {
        Begin();
        var giant = SpawnWith(Passive("Gigantes 0.5 2 list=401, TakenCritDmgDown 25, DamageLimit 2 3"));
        Give(giant, "DeBuff_Dot Burn 0 0 0 1");
        // Softness of 100 percent more while burning doubles the blow: 100 × (1.5 - 0.25) × 2 is
        // 250, still under the limit.
        Assert.Equal(250, Hit(Foe, giant, "Damage CritUp_Damage 100 0 0 0 100"));
        // The blow would do 900 × 2 = 1800 but is cut to 300, which is 3 percent of the full 10000
        // and not of the 9750 left.
        Assert.Equal(300, Hit(Foe, giant, "Damage Damage 900"));
    }

    [Theory]
    [InlineData("DeBuffResist", "DeBuff AtkDown")]
    [InlineData("SilenceResist", "DeBuff Silence")]
    [InlineData("BlindResist", "DeBuff Blind")]
    [InlineData("BindingResist", "DeBuff Binding")]
    [InlineData("SpeedDownResist", "DeBuff SpeedDown")]
    [InlineData("TimeStopResist", "Uncontrol TimeStop 0 0 0 0 -1")]
    [InlineData("BurnResist", "DeBuff_Dot Burn 0 0 0 1")]
    [InlineData("PoisonResist", "DeBuff_Dot Poison 0 0 0 1")]
    [InlineData("BleedResist", "DeBuff_Dot Bleed 0 0 0 1")]
    [InlineData("ShockResist", "DeBuff_Dot Shock 0 0 0 1")]
    [InlineData("UncontrolResist1 4", "Uncontrol Stun 0 0 0 0 -1")]
    [InlineData("UncontrolResist2 0 1", "Uncontrol Aerial 0 0 0 0 -1")]
    [InlineData("UncontrolResist3 2 99", "Uncontrol Down 0 0 0 0 -1")]
    [InlineData("ReflectDeBuff1 1", "DeBuff Silence", true)]
    [InlineData("ReflectDeBuff2 0 2", "DeBuff SpeedDown", true)]
    [InlineData("ReflectDeBuff3 5", "DeBuff_Dot Bleed 0 0 0 1", true)]
    public void ADebuffIsResistedOrReflectedWhileTheSkillLasts(string passive, string debuff, bool isReflected = false)
    {
        Begin();
        var monster = SpawnWith(Passive(passive, cells: "leader_skill_time_value=1"));
        // The second word names the state, such as Stun in "Uncontrol Stun 0", and Buffs is
        // expected to give that same name.
        var kind = debuff.Split(' ')[1];
        Hit(Foe, monster, debuff);
        // A resisted debuff lies on nobody, and a reflected one lies on its giver. When the
        // passive has run out, the same debuff stays on the monster.
        Assert.Equal(("", isReflected ? kind : ""), (Buffs(monster), Buffs(Foe)));
        Run(1.1);
        Hit(Foe, monster, debuff);
        Assert.Equal(kind, Buffs(monster));
    }

    [Theory]
    [InlineData("BuffTimePer 20", "Buff AtkUp", 12)]
    [InlineData("BuffTimePer 20", "DeBuff AtkDown", 10)]
    [InlineData("DeBuffTimePer 20", "DeBuff AtkDown", 12)]
    [InlineData("UncontrolTimePer 20", "Uncontrol Stun 0 0 0 0 -1", 12)]
    public void ItsOwnersBuffsLastLonger(string passive, string buff, float seconds)
    {
        Begin();
        // The passive belongs to the giver and not to the one who carries the buff. Twenty percent
        // turns 10 seconds into 12, but BuffTimePer leaves a debuff at 10.
        Hit(SpawnWith(Passive(passive)), Foe, buff);
        Assert.Equal(seconds, Foe.MyActiveSkillBuff!.TickBuffDatas.Single().TimeValue, 0.001);
    }

    [Theory]
    [InlineData("Heal 30 1000", 60)]
    [InlineData("Heal 30 0", 0)]
    [InlineData("HealPer 2 1000", 400)]
    [InlineData("HealAttackPer 20 1000", 40)]
    public void HealsRepeat(string passive, int gain)
    {
        Begin();
        var monster = SpawnWith(Passive(passive));
        // Half health leaves room for the heals, which would otherwise be lost at the maximum.
        monster.SetHealthPoint(5000);
        // An interval of 1000 fits twice into 2.5 seconds: 2 × 30, 2 × 2 percent of 10000 health,
        // or 2 × 20 percent of 100 attack. An interval of zero heals nothing.
        Run(2.5);
        Assert.Equal(5000 + gain, Health(monster));
    }

    [Fact]
    public void ASkillForLowHealthHoldsOnce()
    {
        Begin();
        var monster = SpawnWith(Passive("AttackPer 50", "skill_condition=HealthPercent; ivalue1=0.25"));
        // A quarter of 10000 is 2500, and the skill holds strictly below it. Once health has
        // climbed back the skill is spent, so even 100 health doesn't wake it.
        int[] healths = [2500, 2499, 2500, 100];
        // Select is lazy: the health is set while ToArray walks the list, in order and once.
        // Walking it a second time would change the monster again.
        var strengths = healths.Select(health =>
        {
            monster.SetHealthPoint(health);
            return monster.MyActorStat!.Strength;
        });
        Assert.Equal([100, 150, 100, 100], strengths.ToArray());
    }

    [Fact]
    public void ALeadersLastStandSavesThePartyOnce()
    {
        var shield = Row("Shield Shield_Resurrection time_value=500");
        var skill = Passive($"SetActive2 {shield}", "skill_condition=LeaderHealthPercent; ivalue2=0.1");
        SetRow("remote_stat", Trio[0], $"leader_skill_id={skill}");
        Begin();
        // The first blow, worth 9000 against a shared 3000, would kill, but the skill leaves one
        // health. The second blow of the same hit then meets the shield.
        Hit(Foe, Leader, "Damage Damage 9000", Blow);
        Assert.Equal((1, "Shield_Resurrection"), (Health(Leader), Buffs(Leader)));
        // The shield lasts half a second, so it is gone here. The next blow kills, which shows
        // that the skill doesn't return.
        Run(1);
        Hit(Foe, Leader, Blow);
        Assert.True(Leader.IsDeath);
    }

    [Fact]
    public void ALeaderBeginsWithTheBuffOfItsSkillWhichCantBeCleared()
    {
        // Built from the inside out: the buff's row id goes into the passive, and the passive's id
        // into the leader's stats. Fifty percent on 200 gives 300, for the hero in slot 2 as well.
        SetRow("remote_stat", Trio[0], $"leader_skill_id={Passive($"SetActive1 {Row("Buff AtkUp 50 limit_value=1")}")}");
        Begin();
        Hit(Foe, Leader, "DeBuff BuffClear");
        Assert.Equal((300, 300), (Leader.MyActorStat!.Strength, Hero(2).MyActorStat!.Strength));
    }

    // The trio is support, defence and attack, all of the first realm.
    [Theory]
    [InlineData("skill_condition=Type; ivalue1=1", 0, 220, 220, 320)]
    [InlineData("skill_condition=DoubleType; ivalue1=0; ivalue2=2", 0, 320, 320, 220)]
    [InlineData("skill_condition=Group; ivalue1=1", 7, 300, 300, 300)]
    [InlineData("skill_condition=Group; ivalue1=2", 0, 220, 220, 220)]
    [InlineData("skill_condition=Master; ivalue1=3", 0, 220, 220, 220)]
    [InlineData("skill_condition=Master; ivalue1=2", 0, 320, 320, 320)]
    public void TheSkillsOfLeaderAndTagHeroReachThoseWhoMeetTheirCondition(string condition, int group, params int[] strengths)
    {
        const int tag = 141;
        // The leader's 50 percent depends on the condition and the tag hero's 10 percent doesn't:
        // 200 × 1.6 is 320 where both count, and 220 where the tag hero's counts alone. Sharing
        // overlap group 7 lets just the 50 through, hence 300.
        SetRow("remote_stat", Trio[0], $"leader_skill_id={Passive("AttackPer 50", condition, $"prevent_overlap={group}")}");
        SetRow("remote_stat", tag, $"leader_skill_id={Passive("AttackPer 10", cells: $"prevent_overlap={group}")}");
        // Keeps the stage's own mastery bonus out of the strengths.
        SetRow("stage_enter", FirstStage, "master_ability=0");
        // Two flags are set. The Master condition goes by their number: 2 is met, while 3 is not,
        // although the third flag is among them.
        Player.playerSceneData.selectStageClearTypeData = STAGE_CLEAR_TYPE_ORDER.First | STAGE_CLEAR_TYPE_ORDER.Third;
        Enlist(5, tag);
        Begin();
        // Rounded before the cast, which would otherwise cut a value just under 320 down to 319.
        Assert.Equal(strengths, Enumerable.Range(0, 3).Select(slot => (int)MathF.Round(Hero(slot).MyActorStat!.Strength)));
    }

    [Fact]
    public void AMonsterFromThePoolKeepsNothingOfItsLastLife()
    {
        Begin();
        var first = SpawnWith(Passive("AttackPer 50, UncontrolResist1 4", "skill_condition=HealthPercent; ivalue1=0.5"));
        first.SetHealthPoint(10);
        Give(first, "Buff AtkUp 30", "DeBuff_Dot Burn 0 0 0 1");
        first.ApplyInstantBuff(Leader, NewRow("instant_ability", "ability=AtkSpdDown; ivalue1=50; percent_value=100"));
        // Noted while the monster is alive, so that the second spawn asks for the same row.
        var row = first.monsterTableID;
        Hit(Leader, first, Blow);
        // Gives the dead monster time to go back to the pool, and AssertSame below depends on
        // that.
        Run(5);

        var second = Spawn(row);
        Assert.Same(first, second);
        Assert.Equal((100, 1, ""), (second.MyActorStat!.Strength, second.RateAttackSpeed_Inst, Buffs(second)));
        // The row still grants this resistance below half health. The new life starts with full
        // health, so the resistance must not be held over from the first.
        Assert.False(second.MyPassiveSkillBuff!.IsUncontrolResist(EOnceApplyType.Stun));
    }

    [Fact]
    public void BonusesOfStageAndGuildCountOnce()
    {
        SetRow(
            "stage_enter",
            FirstStage,
            $"master_ability={Passive("AttackPer 25, HealthPer 10", "skill_condition=Master; ivalue1=1")}"
        );
        Player.playerSceneData.selectStageClearTypeData = STAGE_CLEAR_TYPE_ORDER.First;
        Player.playerGuildDominionData.playerPassvieSkillTableIdList.Add(Passive("AttackPer 50, HealthPer 20"));
        Begin();
        // The stage's 10 percent is already in after the start, making 3000 into 3300. The guild's
        // 20 percent joins in the loop below.
        Assert.Equal((3300, 3300), PartyHealth());
        // Both bonuses are set twice on each hero and must count once: 200 × (1 + 0.25 + 0.5) is
        // 350, and 3000 × (1 + 0.1 + 0.2) is 3900.
        for (var time = 0; time < 2; time++)
            foreach (var hero in new[] { Hero(0), Hero(1), Hero(2) })
            {
                hero.SetActiveStageMasterBonus();
                hero.SetActiveGuildDominionBonus(ESpawnActorType.Spawn_LocalRemote);
            }
        Assert.Equal(350, Leader.MyActorStat!.Strength);
        Assert.Equal((3900, 3900), PartyHealth());

        static (int, int) PartyHealth() => (Leader.Union_HealthPoint, Leader.Union_HealthPointMax);
    }
}
