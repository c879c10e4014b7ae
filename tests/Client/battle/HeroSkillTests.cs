/*
 * Casts heroes' skills in a live battle and checks their effects, aim, movement, and the rules by
 * which automatic play chooses them. Most tests edit rows first, then call Enter, bring a skill to
 * readiness with Cast or MakeReady, and run the game until a state shows that the skill has begun
 * or ended. EverySkillOfAHeroTakesEffect is the broadest: TracesOf turns a skill's rows into
 * conditions before the cast, and the test crosses them off frame by frame. The other tests each
 * pin down one rule with fixed numbers.
 */
using System.Numerics;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Battle.EVuzuAIState;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

public class HeroSkillTests : HeroFixture
{
    /// <summary>
    /// The ids come from the first column of the table, after two heading lines. Units without a
    /// stat row or without a main skill are left out. The test runner reads this list before it
    /// creates a test object, so it uses the shared tables and not those of a fixture.
    /// </summary>
    public static TheoryData<int> Heroes =>
        [
            .. File.ReadLines(Checkout.Path("content/tables/CSVTable/remote_ai.csv"))
                .Skip(2)
                .Select(line => int.Parse(line.Split(';')[0]))
                .Where(id => EditedTables.Shared.Manager.GetRemoteStatTable(id) is { main_skill_id: > 0 }),
        ];

    /// <summary>Each ability in a skill's row must leave its trace: less or more health, or its buff on somebody.</summary>
    [Theory, MemberData(nameof(Heroes))]
    public void EverySkillOfAHeroTakesEffect(int unit)
    {
        // Nothing but the skill may strike.
        SetRow("remote_ai", unit, "attack_anim_1=None; attack_anim_2=None; attack_anim_3=None");
        // The unit also stands in the tag slot, because its chain skill is cast from there.
        Enter(unit, 0, 0, 0, 0, unit);
        foreach (var type in new[] { ESkillEnumType.Main, ESkillEnumType.Sub, ESkillEnumType.ChainSkill })
        {
            var slot = type == ESkillEnumType.ChainSkill ? TagSlot : 0;
            var dummy = Dummy(ahead: 4);
            // Waiting until the hero stands ready before this dummy keeps the walk towards it out
            // of the measured time.
            RunUntil(() => Leader.GetEnemy() == dummy && IsIn(0, VuzuAI_AttackWait), 10);
            // At full health a heal would leave no trace.
            Leader.Union_HealthPoint = Leader.Union_HealthPointMax / 2;
            // The traces compare with the health at this moment, so they have to be made before
            // the cast.
            var missing = TracesOf(SkillsOf(slot).GetRemoteSkill(type)!, dummy);
            // With an empty list the loop below would prove nothing.
            Assert.NotEmpty(missing);

            if (slot == TagSlot)
                FillChainGauge();
            Cast(slot, type);
            for (var frame = 0; frame < 600 && (missing.Count > 0 || Hero(slot).IsActiveSkill || Battle.isTagChainSkill); frame++)
            {
                // A trace needs to be seen only once, so a buff that runs out before the skill
                // ends still counts. Each remaining condition is asked once per frame, which
                // HasCooledFaster relies on.
                missing.RemoveAll(trace => trace.IsThere());
                Steps(1);
            }
            Assert.True(missing.Count == 0, $"{type} left no trace of {string.Join(", ", missing.Select(trace => trace.Name))}");
            Assert.False(Hero(slot).IsActiveSkill || Battle.isTagChainSkill, $"{type} doesn't end");

            // Buffs left from this skill would pass for traces of the next one, so the leader's
            // are cleared and the monsters removed.
            Leader.MyActiveSkillBuff!.Shutdown();
            Leader.MyActiveSkillBuff.InitializeCSV(Leader);
            Battle.OnAllKillMonster(true, true);
            Run(2);
        }
    }

    /// <summary>
    /// Builds one condition for each ability whose effect can be foretold, up to three places in
    /// each of the two ability groups. The conditions are closures over the health noted here and
    /// are asked later, during the cast.
    /// </summary>
    static List<(string Name, Func<bool> IsThere)> TracesOf(FSkillDateRemote skill, AMonsterPawn dummy)
    {
        var partyHealth = HealthOf(Leader);
        var dummyHealth = HealthOf(dummy);
        // A skill with stacks uses the ability of its last stack: a cool_type_value of 3 gives
        // index 2. Tag heroes and skills without stacks use the first entry.
        var entry = skill.HasStacks && !skill.OwnerPawn!.IsTagRemote ? skill.table!.cool_type_value - 1 : 0;
        List<(string, Func<bool>)> traces = [];
        foreach (var ids in new[] { skill.levelTable!.Skill_Abilitys1, skill.levelTable.Skill_Abilitys2 })
        foreach (var place in new[] { EArraySkillAbility.EArray_1, EArraySkillAbility.EArray_2, EArraySkillAbility.EArray_3 })
        {
            var row = Tables.GetActiveSkillAbility(ids.ElementAtOrDefault(entry));
            if (FSkillAbilityData.GetUseSkillAbilityData(row, 0, place) is not { } ability)
                continue;
            // These are copied out because the ability is given back at the end of the pass, while
            // the conditions run later and must not read it any more.
            var once = ability.OnceForActiveBuffType;
            var stacking = ability.OverlapForActiveBuffType;
            // The order of the arms matters. Damage and immediate heals are expected whatever
            // their percentage, and only then are chances from 0 to 99 dropped: a stun at 30 is
            // not awaited, one at 100 is. An ability that fits no arm is left out as well.
            Func<bool>? isThere = ability switch
            {
                { IsDamageAbility: true } => () => HealthOf(dummy) < dummyHealth,
                { IsImmedForActiveBuff: true, category: ESkillAbilityCategory.Heal } => () => HealthOf(Leader) > partyHealth,
                { percentValue: >= 0 and < 100 } => null, // left to chance
                { IsOnceForActiveBuff: true } => () => dummy.HasOnceBuff(once) || Leader.HasOnceBuff(once),
                { IsOverlapForActiveBuff: true } => () =>
                    dummy.MyActiveSkillBuff!.Stacks(stacking) + Leader.MyActiveSkillBuff!.Stacks(stacking) > 0,
                { ImmedForActiveBuffType: EImmedApplyType.CoolSubt } => HasCooledFaster(SkillsOf(0), skill),
                _ => null,
            };
            if (isThere != null)
                traces.Add((ability.stringEffectType, isThere));
            ability.UnuseSkillAbilityData();
        }
        return traces;
    }

    /// <summary>One of the leader's other skills loses more in a frame than that frame lasts.</summary>
    static Func<bool> HasCooledFaster(USkillSystemRemote skills, FSkillDateRemote cast)
    {
        // A main skill is checked on the sub skill, and any other cast on the main skill.
        var other = cast == skills.MainSkill ? skills.SubSkill : skills.MainSkill;
        other.InitCoolTime();
        // The start value makes the first call report a huge negative loss, so it only takes a
        // first reading.
        var last = float.MinValue;
        return () =>
        {
            var lost = last - other.remainingCoolTime;
            last = other.remainingCoolTime;
            // An ordinary frame takes off its own small duration, far below 0.5, while a drop from
            // 8 to 6 gives 2 and counts.
            return lost > 0.5f;
        };
    }

    [Fact]
    public void BeesFlyAheadToWhereTheirKeepersSkillStrikes()
    {
        Enter(141);
        var dummy = Dummy(ahead: 6);
        RunUntil(() => Leader.GetEnemy() == dummy && IsIn(0, VuzuAI_AttackWait), 10);
        Cast(0, ESkillEnumType.Main);
        RunUntil(() => World.Find<ASpiritPawn>() != null, 2);
        var bees = World.Find<ASpiritPawn>()!;
        Assert.Equal((Leader, Leader.ActiveSkillTableID), (bees.Instigator, bees.ActiveSkillTableID));
        var way = Vector3.Distance(bees.ActorPosition, dummy.ActorPosition);
        Run(0.4);
        // After 0.4 the bees must be at least 2 nearer but not yet there. That rules out both a
        // swarm that stays with its keeper and one that appears at the target.
        Assert.InRange(Vector3.Distance(bees.ActorPosition, dummy.ActorPosition), 1, way - 2);
        RunUntil(() => !bees.Lives(), 0.2);
        // The poison has to follow the end of the flight closely, which ties the strike to the
        // bees' arrival.
        RunUntil(() => dummy.MyActiveSkillBuff!.Stacks(EOverlapApplyType.Poison) > 0, 0.2);
    }

    [Fact]
    public void AHealIsCastAtOnceButABlowWaitsForAnEnemy()
    {
        Enter(Healer);
        Cast(0, ESkillEnumType.Main);
        RunUntil(() => !Leader.IsActiveSkill);

        MakeReady(SkillsOf(0).SubSkill);
        Leader.ReserveSkill(ESkillEnumType.Sub, false);
        // With no enemy in the zone the reservation has to outlast this time. The dummy is only
        // added afterwards, and then the same reservation turns into a cast.
        Run(1);
        Assert.Equal(ESkillArrayType.Leader_Skill_Sub, ARemotePawn.AlreadyLocalReserveSkillArrayType());

        Dummy();
        RunUntil(() => Leader.IsActiveSkill, 2);
        Assert.Equal(ESkillArrayType.Invalid, ARemotePawn.AlreadyLocalReserveSkillArrayType());
        Assert.True(UInputNavMovement.DisableJoystickInput);
        Leader.ApplySkillSlotToBuff(0, false, Leader, out var others);
        // While the sub skill runs, the main skill is the only other one in this hero's slot.
        Assert.Equal([ESkillEnumType.Main], others);

        RunUntil(() => IsIn(0, VuzuAI_AttackWait));
        Assert.False(UInputNavMovement.DisableJoystickInput || SkillsOf(0).MainSkill.IsCurrentLockSkillIcon);
        // The first two counters belong to the leader's two skills, each used once.
        Assert.Equal([1, 1], Player.gameplayBattleLog.mySkillUseCount[..2]);
    }

    [Fact]
    public void TheEndOfTheLeadersSkillLeavesTheJoystickToAFilmThatHoldsIt()
    {
        Enter(Healer);
        Battle.LockJoystick(EJoystickLock.CutScene, true);
        Cast(0, ESkillEnumType.Main);
        // No enemy is present, so the hero may come to rest in either state.
        RunUntil(() => IsIn(0, VuzuAI_AttackWait) || IsIn(0, VuzuAI_Idle));
        // The skill's end gives up only its own hold on the joystick. The lock under CutScene
        // stays until it is released under the same name.
        Assert.True(UInputNavMovement.DisableJoystickInput);
        Battle.LockJoystick(EJoystickLock.CutScene, false);
        Assert.False(UInputNavMovement.DisableJoystickInput);
    }

    [Theory]
    [InlineData(8)]
    [InlineData(500)] // beyond the ground
    public void ASkillThatIsAimedAtTheGroundIsCastThere(float ahead)
    {
        SetMainSkill(Fighter, "drag_distance=2");
        Enter(Fighter);
        MakeReady(SkillsOf(0).MainSkill);
        var aim = Leader.ActorPosition + Leader.ActorDirection * ahead;
        Leader.ReserveDragSkill(ESkillEnumType.Main, null, aim);
        RunUntil(() => SkillsOf(0).IsDragActiveSkill, 20);
        Assert.Equal(1, Stage.Achieve_DraggableSkillCount);
        // The hero stops where the remaining way, less its own radius, lies within the drag
        // distance of 2. The far aim lies beyond the ground and can't be reached, so there only
        // the cast itself is checked.
        if (ahead < 100)
            Assert.InRange(UGameStatices.GetDistance2D(Leader.ActorPosition, aim) - Leader.NavRadius, 1, 2);
    }

    [Theory]
    [InlineData("Skill_Loop", "Skill_End", 3)]
    [InlineData("Skill_Loop", "Missing", 3)]
    [InlineData("Missing", "Skill_End", 0)]
    public void ARushLastsAsLongAsItsLoopAndAMissingActionEndsTheSkill(string loop, string end, float metres)
    {
        // A loop of 500 ms at 6 metres a second covers 3 metres. Without the loop action there is
        // no rush, so the way is 0, while a missing end action leaves the 3 metres as they are.
        SetMainSkill(
            Fighter,
            "ai_type=Buff",
            $"start_anim1=Emotion; loop_anim={loop}; end_anim={end}; loop_time=500; rush_speed=6"
        );
        if (loop == "Missing" || end == "Missing")
            ExpectError("lacks the action 'Missing'");
        Enter(Fighter);
        Cast(0, ESkillEnumType.Main);
        var start = Leader.ActorPosition;
        // A skill that lacks an action may end without ever showing the end animation, so either
        // event stops the wait.
        RunUntil(() => !Leader.IsActiveSkill || SkillsOf(0).flowAnimState == EActiveSkillAnimType.EndAnim, 10);
        Assert.Equal(metres, Vector3.Distance(start, Leader.ActorPosition), 0.25);
        RunUntil(() => !Leader.IsActiveSkill, 10);
        Assert.False(Leader.MyMovement!.isSkillRush);
    }

    [Theory]
    [InlineData(211)]
    [InlineData(2011)]
    public void ARushStopsWhereItsWeaponReachesTheEndOfTheLineThatWasShown(int hero)
    {
        const float line = 6,
            weapon = 2.6f;
        Enter(hero);
        // The dummy stands on the way at 3, but the rush is measured against the line: 6 - 2.6 =
        // 3.4, give or take 0.6.
        Dummy(ahead: 3);
        Cast(0, ESkillEnumType.Main);
        var start = Leader.ActorPosition;
        RunUntil(() => SkillsOf(0).flowAnimState == EActiveSkillAnimType.EndAnim, 10);
        Assert.Equal(line - weapon, Vector3.Distance(start, Leader.ActorPosition), 0.6);
    }

    [Fact]
    public void AFilmThatBreaksOffASkillHoldsTheHero()
    {
        Enter(Healer);
        Cast(0, ESkillEnumType.Main);
        Battle.OnCinematicMode(true);
        Run(0.5);
        Assert.True(IsIn(0, VuzuAI_Cinematic));
        Assert.False(Leader.IsActiveSkill);
    }

    [Theory]
    [InlineData(50, true)]
    [InlineData(51, false)]
    public void AutomaticPlayHealsOnlyAPartyThatNeedsIt(int percent, bool heals)
    {
        SetMainSkill(Healer, "ai_type_value=50");
        Enter(Healer);
        Leader.Union_HealthPointMax = 1000;
        // Of 1000 points, 50 percent is 500. The limit of 50 is inclusive, so at 51 the heal is
        // passed over and the sub skill, ready as well, is taken.
        Leader.Union_HealthPoint = percent * 10;
        MakeReady(SkillsOf(0).MainSkill);
        MakeReady(SkillsOf(0).SubSkill);
        // At 0 the next automatic choice is due at once. The choice then sets a new pause, checked
        // below to lie between 0.5 and 1.5.
        Leader.RemainingAutoSkill = 0;
        Battle.OnUpdateAutoSkill(Leader);
        Assert.Equal(heals ? ESkillEnumType.Main : ESkillEnumType.Sub, Leader.GetReserveSkillEnumType());
        Assert.InRange(Leader.RemainingAutoSkill, 0.5, 1.5);
    }

    [Theory]
    [InlineData(SkillUseConditionType.MaxHP_Over, 30, true)]
    [InlineData(SkillUseConditionType.MaxHP_Over, 31, false)]
    [InlineData(SkillUseConditionType.MaxHP_Less, 30, true)]
    [InlineData(SkillUseConditionType.MaxHP_Less, 29, false)]
    [InlineData(SkillUseConditionType.CoolTime_Count, 2, true)]
    [InlineData(SkillUseConditionType.CoolTime_Count, 3, false)]
    [InlineData(SkillUseConditionType.Shield_Enable, 0, true)]
    [InlineData(SkillUseConditionType.OurDebuff_Count, 1, false)]
    [InlineData(SkillUseConditionType.EnemyDebuff_Count, 0, false)]
    [InlineData(SkillUseConditionType.SkillStack_Count, 0, false)]
    public void ATacticsConditionsMustHold(SkillUseConditionType condition, int value, bool holds)
    {
        Enter(Fighter, Healer);
        Leader.Union_HealthPointMax = 1000;
        // This is 30 percent. Both health conditions include their limit: Over holds at 30 and
        // fails at 31, Less holds at 30 and fails at 29.
        Leader.Union_HealthPoint = 300;
        MakeReady(SkillsOf(0).MainSkill);
        var tactic = new Unit_SkillUseControlData();
        // Only the third place is filled, which shows that a condition counts even when the places
        // before it are untouched.
        tactic.skillCondition_Main.conditionType[2] = condition;
        tactic.skillCondition_Main.conditionValue[2] = value;
        Assert.Equal(holds, SkillsOf(0).IsAutoEnableReserveSkill(ESkillEnumType.Main, tactic));
    }

    [Fact]
    public void AMonstersWeakMomentIsAnsweredWithASkillThatBreaks()
    {
        SetMainSkill(Fighter, "ai_type=Uncontrol");
        Enter(Healer, Fighter);
        var near = Dummy(ahead: 2);
        var weak = Dummy(ahead: 6);
        // The partner must first have chosen the nearer dummy, otherwise the last check couldn't
        // show that the weak one replaced it.
        RunUntil(() => Hero(1).GetEnemy() == near);
        MakeReady(SkillsOf(0).SubSkill);
        MakeReady(SkillsOf(1).MainSkill);
        weak.StartSpotNC(5);
        // Both timers have to be due, or the update might pass over the choice for lack of time.
        Leader.RemainingAutoSkill = Leader.RemainingAutoBreakSkill = 0;

        Battle.OnUpdateAutoSkill(Leader);
        // The leader's sub skill is ready too, but the partner's skill of the type Uncontrol goes
        // first.
        Assert.Equal(ESkillArrayType.Second1_Skill_Main, ARemotePawn.AlreadyLocalReserveSkillArrayType());
        RunUntil(() => Hero(1).IsActiveSkill, 5);
        Assert.Same(weak, SkillsOf(1).SkillTarget);
    }

    [Fact]
    public void TheAutoButtonGivesSkillsOnlyAfterTheirStageIsCleared()
    {
        Enter(Fighter);
        Battle.SetChangeAutoType(EBattleGameAutoType.SemiAuto);
        Battle.OnPressAutoButton();
        // From SemiAuto the button starts the walking without the skills. Setting Auto adds them,
        // and a press from Auto leads back to SemiAuto.
        Assert.True(Stage is { isPlayingAutoMoving: true, isAutoReserveSkill: false });

        Battle.SetChangeAutoType(EBattleGameAutoType.Auto);
        Assert.True(Stage.isAutoReserveSkill);
        Battle.OnPressAutoButton();
        Assert.Equal(EBattleGameAutoType.SemiAuto, Settings.battleGameAutoType);
    }
}
