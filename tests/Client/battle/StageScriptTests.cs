/*
 * Checks the scripted spawning of a stage by writing small templates as text and watching which
 * monsters appear. Play wraps the trigger lines and a fixed set of groups into one template,
 * enters a zone, places the template and starts its director; PlayEvent adds a single event on top
 * of that. The tests then push the script forward by killing or wounding monsters, moving the
 * leader, reporting to the director directly or letting time pass. They read the outcome from the
 * unique keys of the monsters in the scene and from the index of the current trigger. Director can
 * be used only once Play has placed the script.
 */
using System.Numerics;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

/// <summary>Triggers, events and groups, in a real zone with real monsters.</summary>
public class StageScriptTests : BattleFixture
{
    /// <summary>Group 1 has the keys 11 and 12, group 2 has 21 to 23, group 3 has 31. They stand far from the party.</summary>
    const string Groups = """
        <object><ASpawnGroup groupID="1" spawnPoins="#a*" />
          <repeat count="2"><object id="a{i}" at="{i} 0 30"><ASpawnMonsterPoint levelMonsterTableID="1001" monsterUniqueKey="{10 + i}" /></object></repeat>
        </object>
        <object><ASpawnGroup groupID="2" spawnPoins="#b*" />
          <repeat count="3"><object id="b{i}" at="{i - 2} 0 35"><ASpawnMonsterPoint levelMonsterTableID="1001" monsterUniqueKey="{20 + i}" /></object></repeat>
        </object>
        <object><ASpawnGroup groupID="3" spawnPoins="#c" />
          <object id="c" at="0 0 40"><ASpawnMonsterPoint levelMonsterTableID="1001" monsterUniqueKey="31" /></object>
        </object>
        """;

    /// <summary>Spawns group 1 and gives way at once.</summary>
    const string Opening =
        """triggerUniqueKey="7" delegateSpawnGroupIDs="1" nextCondition="SpawnedDelayTime" nextDelayTime="0" """;

    static ASpawnKismet Director => ASpawnKismet.instance!;
    /// <summary>
    /// Sorted, so that comparisons don't depend on the order of spawning. A monster without a key
    /// of its own shows up as 0, and a key appears once for each living monster that bears it.
    /// </summary>
    static int[] Keys => [.. Battle.SceneSpawnMonsters.Select(monster => monster.spawnUniqueKey).Order()];

    /// <summary>Starts a script of these triggers. One more that never fires keeps the zone from ending.</summary>
    static void Play(string[] triggers, string more = "")
    {
        // The objects are numbered from t0, so currentTriggeridx equals the position in the array
        // that the test passes. Every trigger gets the same box, which reaches from z 10 to z 14
        // and matters to those with the condition InBound.
        var row = triggers
            .Append("""spawnCondition="MonsterBattle" """)
            .Select(
                (values, i) =>
                    $"""<object id="t{i}"><ASpawnTriggerComponent {values} /><BoxCollider center="0 0 12" size="20 9 4" /></object>"""
            );
        // Groups, extra objects and triggers all lie below the object with the ASpawnKismet. The
        // pattern #t* gathers the triggers, so an object in the extra text must not have an id
        // that begins with t.
        var script = $"""
            <template><object><ASpawnKismet />{Groups}{more}<object><ASpawnTriggerGroup triggerComps="#t*" />{string.Concat(
                row
            )}</object></object></template>
            """;
        // The order counts: the zone is entered first, the resource has to be known before it is
        // placed by name, and Director finds its instance only after that. A first trigger without
        // condition or delay has already spawned its group when OnInitialize returns, which is why
        // some tests read Keys straight away.
        Enter(111);
        HoldStill();
        Resources.Add(new MemorySource(("templates/script.xml", script)));
        Templates.Place("script");
        Director.OnInitialize();
    }

    /// <summary>
    /// Trigger 0 brings the monsters 11 and 12 at once, and the event with the key 5 brings 31
    /// without delay. The values join attributes that are already written, so they must not repeat
    /// one of these. The end text becomes the content of the event group.
    /// </summary>
    static void PlayEvent(string values, string end = "") =>
        Play(
            ["""delegateSpawnGroupIDs="1" """],
            $"""
            <object id="e"><ASpawnEventComponent triggerUniqueKey="9" uniqueKey="5" spawnGroupIDs="3" spawnDelayTime="0" {values} /></object>
            <object><ASpawnEventGroup eventComps="#e">{end}</ASpawnEventGroup></object>
            """
        );

    /// <summary>
    /// Throws if no monster in the scene has the key, so a test that names a missing one fails
    /// here. Among several with the same key it takes the first.
    /// </summary>
    static AMonsterPawn Monster(int key) => Battle.SceneSpawnMonsters.First(monster => monster.spawnUniqueKey == key);

    /// <summary>
    /// The monsters die one after another, and each has left the scene's list before the next is
    /// looked up. The wait is for this very monster and not for its key, so a successor with the
    /// same key doesn't prolong it.
    /// </summary>
    static void Kill(params int[] keys)
    {
        foreach (var key in keys)
        {
            var monster = Monster(key);
            monster.SubtractHealthPoint(int.MaxValue / 2, true, true);
            RunUntil(() => !Battle.SceneSpawnMonsters.Contains(monster), 10);
        }
    }

    /// <summary>
    /// The health is written directly and not through a hit, so the director is told by hand. The
    /// four reports serve the four kinds of health condition that the tests use, and a test needn't
    /// know which one its script listens to.
    /// </summary>
    static void SetHealth(int key, int percent)
    {
        var monster = Monster(key);
        monster.MyActorStat!.HealthPoint = monster.MyActorStat.HealthPointMax * percent / 100;
        Director.OnMonsterHealth(monster);
        Director.OnAllMonsterHP();
        Director.OnAllMonsterCurrentHP();
        Director.OnTriggerMonsterHP();
    }

    /// <summary>Seconds on the clock that the script's waits count.</summary>
    static void Pass(double seconds)
    {
        // The goal is set once before running, so the wait ends with the first frame that reaches
        // it and may overshoot by a part of a frame.
        var end = Clock.GameTime + seconds;
        RunUntil(() => Clock.GameTime >= end);
    }

    [Fact]
    public void The_second_wave_rises_from_its_circles_when_the_first_has_fallen_and_the_leader_has_come()
    {
        Play([
            """triggerUniqueKey="7" delegateSpawnGroupIDs="1" """,
            """spawnCondition="InBound" delegateSpawnGroupIDs="2" spawnedTriggerDelayTime="1" summonCircle_Start="fx/summon_circle" """,
        ]);
        // Both monsters carry the key 7 of the trigger that spawned them, and the second number
        // counts them within the wave from 0.
        Assert.Equal(
            [(11, 0, 7), (12, 1, 7)],
            Battle.SceneSpawnMonsters.Select(one => (one.spawnUniqueKey, one.spawnCountKey, one.triggerUniqueKey))
        );
        // The first trigger names no condition for the next one, so it has to stay current as long
        // as 12 is alive.
        Kill(11);
        Assert.Equal(0, Director.currentTriggeridx);
        Kill(12);
        Spawn(ahead: 15.5f).Get<NavAgent>()!.Enabled = false;
        HoldStill();
        Run(2);
        Assert.Equal([0], Keys); // a monster in the volume starts nothing

        // This is inside the box of the second trigger, whose delay is one second. After 0.2 s
        // there is one circle for each of the three points of group 2 but no monster; after 1.2 s
        // the monsters have come and the circles are gone.
        Leader.ActorPosition = new Vector3(1, 0, 12);
        Run(0.2);
        // The first letter is left out because the comparison heeds case, and the name may be
        // written with a capital.
        Assert.Equal(3, Effects.Root.Children.Count(effect => effect.Name.Contains("ummon")));
        Assert.Equal([0], Keys);
        Run(1);
        Assert.Equal([0, 21, 22, 23], Keys);
        Assert.DoesNotContain(Effects.Root.Children, effect => effect.Name.Contains("ummon"));
        Assert.Equal([11, 12], Director.alreadyDeathMonsterKeys.Order());
    }

    /// <summary>Monster 11 is hurt to one percent above the threshold, then to the threshold; 12 stays whole.</summary>
    [Theory]
    [InlineData("""spawnCondition="HPPercentDown" hPPercentUniqueKey="11" hPPercent="30" """, 30)]
    [InlineData("""spawnCondition="HPPercentDown" hPPercentUniqueKey="11 12" hPPercent="60" """, 20)]
    [InlineData("""spawnCondition="AllMonsterHP" hPPercent="75" """, 50)]
    [InlineData("""spawnCondition="AllMonsterCurrentHP" hPPercent="70" """, 40)]
    [InlineData("""spawnCondition="TriggerMonsterHP" hPPercentUniqueKey="7" hPPercent="55" """, 10)]
    public void A_trigger_watches_health(string condition, int threshold)
    {
        // Where a condition covers both monsters, it goes by their average. With 12 at 100 percent
        // and 11 at 50, the average is 75 and just meets the 75 of AllMonsterHP; with 11 at 51 it
        // is 75.5 and doesn't. Likewise 20 gives 60, 40 gives 70 and 10 gives 55. TriggerMonsterHP
        // names the 7 of Opening, a trigger's key and not a monster's.
        Play([Opening, condition + """delegateSpawnGroupIDs="3" """]);
        // Opening needs these steps to hand over, so that the watching trigger is current before
        // any health changes.
        Steps(2);
        SetHealth(11, threshold + 1);
        Steps(4);
        Assert.Equal([11, 12], Keys);
        SetHealth(11, threshold);
        Steps(4);
        Assert.Equal([11, 12, 31], Keys);
    }

    /// <summary>
    /// The two conditions treat an absence differently. No trigger has the key 8, and its condition
    /// stays unmet even at 100 percent; no monster has the key 99, and that counts as being down.
    /// </summary>
    [Theory]
    [InlineData("""spawnCondition="TriggerMonsterHP" hPPercentUniqueKey="8" hPPercent="100" """, false)]
    [InlineData("""spawnCondition="HPPercentDown" hPPercentUniqueKey="99" """, true)]
    public void Watched_monsters_that_were_never_there(string condition, bool fires)
    {
        Play([Opening, condition + """delegateSpawnGroupIDs="3" """]);
        Steps(2);
        SetHealth(11, 99);
        Steps(4);
        Assert.Equal(fires, Keys.Contains(31));
    }

    /// <summary>
    /// The first condition wants monster 12 in battle, so the report about 11 must change nothing.
    /// The second wants one monster left, which is true only after 11 has died. AND therefore fires
    /// at that death, while OR has fired before it and must not bring a second 31.
    /// </summary>
    [Theory]
    [InlineData("AND", false)]
    [InlineData("OR", true)]
    public void A_second_condition_is_combined_with_the_first(string operate, bool oneWillDo)
    {
        Play(
            [
                Opening,
                $"""spawnCondition="MonsterBattle" spawnBattleUniqueKey="12" delegateSpawnGroupIDs="3" attachSecondTrigger="#second" triggerOperate="{operate}" """,
            ],
            """<object id="second"><ASecondTriggerComponent spawnCondition="MonsterCount" spawnMonsterCount="1" /></object>"""
        );
        Steps(2);
        Director.OnMonsterBattle(11);
        Steps(4);
        Assert.Equal([11, 12], Keys);
        Director.OnMonsterBattle(12);
        Steps(4);
        Assert.Equal(oneWillDo, Keys.Contains(31));
        Kill(11);
        Steps(4);
        Assert.Equal([12, 31], Keys);
    }

    /// <summary>
    /// The trigger fires after 1 s and its monsters come 2 s later, at 3 s. The 0.5 s for the next
    /// trigger run from the firing, so at 2.8 s the way is free but the index is still 0. At 3.3 s
    /// it is 1; had the 0.5 s begun with the monsters' arrival, it would change only at 3.5 s.
    /// </summary>
    [Fact]
    public void The_next_trigger_waits_until_the_monsters_of_this_one_have_come()
    {
        Play([
            """spawnCondition="DelayTime" spawnDelayTime="1" delegateSpawnGroupIDs="1" spawnedTriggerDelayTime="2" nextCondition="SpawnedDelayTime" nextDelayTime="0.5" """,
        ]);
        Pass(2.8);
        Assert.Equal((0, true), (Director.currentTriggeridx, Director.IsNextActiveTrigger));
        Pass(0.5);
        Assert.Equal(1, Director.currentTriggeridx);
        Assert.Equal([11, 12], Keys);
    }

    /// <summary>
    /// Neither 11 nor the living 31 is named in nextDeadUniqueKey, so the death of 12 alone
    /// decides, with 99 already taken as fulfilled.
    /// </summary>
    [Fact]
    public void A_key_that_was_never_spawned_counts_as_dead()
    {
        Play(["""delegateSpawnGroupIDs="1 3" nextCondition="DeadMonster" nextDeadUniqueKey="12 99" """]);
        Kill(11);
        Assert.Equal(0, Director.currentTriggeridx);
        Kill(12);
        Assert.Equal(1, Director.currentTriggeridx);
    }

    /// <summary>
    /// The trigger is stopped while its delay of one second is running, and the flag is cleared by
    /// hand. After 1.5 s that delay would be over, so a wait that had survived the stop would have
    /// set the flag again.
    /// </summary>
    [Fact]
    public void A_trigger_that_was_left_reports_no_more()
    {
        Play(["""delegateSpawnGroupIDs="1" spawnedTriggerDelayTime="1" """]);
        Director.OnStopSpawnTrigger();
        Director.IsSpawnTriggetSpawned = false;
        Pass(1.5);
        Assert.False(Director.IsSpawnTriggetSpawned);
    }

    /// <summary>
    /// Group 4 holds a monster that no table knows, and group 77 isn't in the script at all. The
    /// second trigger has to get its turn nevertheless, which the lone 31 proves.
    /// </summary>
    [Fact]
    public void A_wave_that_cannot_be_built_costs_a_log_line_and_not_the_battle()
    {
        ExpectError("The monster 424242");
        Play(
            ["""delegateSpawnGroupIDs="4 77" """, """delegateSpawnGroupIDs="3" """],
            """<object id="bad"><ASpawnGroup groupID="4" spawnPoins="- #bad" /><ASpawnMonsterPoint levelMonsterTableID="424242" /></object>"""
        );
        Steps(6);
        Assert.Equal([31], Keys);
    }

    /// <summary>
    /// The groups 1, 2 and 3 have 2, 3 and 1 points, 6 together, and the 0 in the list is no group.
    /// Asking for 9 groups still gives 6 monsters. Values are matched by place, so "0 100 100"
    /// leaves only group 2 with its 3. In "9 1 2 0" the 9 is capped at the two points of group 1,
    /// and with 2 from group 2 and none from group 3 that makes 4.
    /// </summary>
    [Theory]
    [InlineData("""spawnType="Normal" """, 6)]
    [InlineData("""spawnType="RandomGroup" randomGroupSpawnCount="9" """, 6)]
    [InlineData("""spawnType="RandomExecute" randomExecuteValue="0 100 100" """, 3)]
    [InlineData("""spawnType="RandomSpawn" randomSpawnMonsterCount="9 1 2 0" """, 4)]
    public void Groups_and_points_are_chosen_without_repetition(string rule, int count)
    {
        // The text ends the trigger's element early to give it a child, and then opens another
        // element. The closing sign that Play appends belongs to that last one, so the template
        // stays well formed.
        Play([$"""delegateSpawnGroupIDs="1 0 2 3"><spawnTypeInfo {rule}/></ASpawnTriggerComponent><ASpawnFireGroupBase """]);
        Assert.Equal((count, count), (Keys.Length, Keys.Distinct().Count()));
    }

    /// <summary>
    /// Point p1 is placed relative to the player, p2 somewhere in its box. The inactive p3 and the
    /// fire spirit's p4 must add nothing to the list of monsters, or a third key would appear.
    /// </summary>
    [Fact]
    public void A_monster_comes_where_its_circle_was_and_as_its_point_says()
    {
        Play(
            ["""delegateSpawnGroupIDs="4" spawnedTriggerDelayTime="1" nextCondition="DeadMonster" """],
            """
            <object><ASpawnGroup groupID="4" spawnPoins="#p*" />
              <object id="p1">
                <ASpawnPositionChange targetType="Player" add_position="30 0 0" />
                <ASpawnMonsterPoint levelMonsterTableID="1001" monsterUniqueKey="41" searchArea="2" isEnableCustomRelationType="true" customRelationType="Neutrality" />
              </object>
              <object id="p2" at="0 0 30"><BoxCollider size="2 1 2" /><ASpawnMonsterPoint levelMonsterTableID="1001" monsterUniqueKey="42" /></object>
              <object id="p3" active="false"><ASpawnMonsterPoint levelMonsterTableID="1001" /></object>
              <object id="p4"><ASpawnFireSpiritPawnPoint /></object>
            </object>
            """
        );
        // The leader walks 10 m on during the delay of one second. Monster 41 must still come at
        // the old z, so its place is settled when the trigger fires and not when the monster
        // appears.
        var was = Leader.ActorPosition;
        Leader.ActorPosition += new Vector3(0, 0, 10);
        RunUntil(() => Keys.Length > 0, 2);
        Assert.Equal([41, 42], Keys);
        var beside = Monster(41);
        Assert.Equal(was.Z, beside.ActorPosition.Z, 0.3f);
        Assert.InRange(beside.ActorPosition.X, 3, 5); // the road's edge, not 30 m out
        Assert.Equal((ERelationType.Neutrality, 2), (beside.RelationType, beside.MyVuzuAI!.findEnemyRadius));
        // The box reaches 1 m from its centre to each side, so a corner is about 1.41 m away. The
        // lower limit rules out the exact centre, where a point that ignored its box would put the
        // monster.
        Assert.InRange(Vector3.Distance(Monster(42).ActorPosition, new Vector3(0, 0, 30)), 0.001f, 1.5f);
    }

    [Fact]
    public void A_time_loop_spawns_by_the_clock_and_then_lets_its_trigger_go()
    {
        Play(
            ["""nextCondition="EventCheckList" eventCheckList="#e" """],
            """
            <object id="e"><ASpawnEventComponent spawnCondition="Response" uniqueKey="5" spawnGroupIDs="3" spawnDelayTime="0" deactiveCondition="TimeLoop" timeLoopCount="2" timeLoopDelay="5" /></object>
            <object><ASpawnEventGroup eventComps="#e" /></object>
            """
        );
        // Only the key 5 belongs to the event, so a response with 4 must leave the scene empty.
        Director.OnEventResponse(4);
        Pass(1);
        Assert.Empty(Keys);
        // The right key arrives through an animation notify this time, which has to reach the same
        // event as a direct response.
        var call = NotifyKinds.Create<NotifyCall>(0, 0);
        call.kismetEventUniqueKey = 5;
        UAnimNotifySystem.CreateNotify(call)!.Notify(Leader);
        // The first monster comes at once and the two loops follow after 5 and 10 s, three in all.
        // The checks fall at 0.2, 4.7, 5.3, 10.3 and 16.3 s. The trigger's check list holds it at
        // 0 until the last loop is done, and the final check shows that no fourth monster comes.
        foreach (var (seconds, count, trigger) in new[] { (0.2, 1, 0), (4.5, 1, 0), (0.6, 2, 0), (5, 3, 1), (6, 3, 1) })
        {
            Pass(seconds);
            HoldStill();
            Assert.Equal((count, trigger), (Keys.Length, Director.currentTriggeridx));
        }
    }

    /// <summary>
    /// Five responses are sent, and monster 11 dies just before the fifth. Nobody kills the 31s, so
    /// their number is the number of answers: MonsterDead answers the four calls before the death,
    /// Repeat stops at its count of 3.
    /// </summary>
    [Theory]
    [InlineData("Once", 1)]
    [InlineData("Repeat", 3)]
    [InlineData("MonsterDead", 4)]
    [InlineData("MonsterCountLoop", 1)]
    public void An_event_answers_until_it_shuts_down(string rule, int spawns)
    {
        PlayEvent($"""spawnCondition="Response" deactiveCondition="{rule}" repeatCount="3" deadUniqueKey="11" """);
        for (var call = 0; call < 5; call++)
        {
            if (call == 4)
                Kill(11);
            Director.OnEventResponse(5);
            Steps(6);
        }
        Assert.Equal(spawns, Keys.Count(key => key == 31));
    }

    /// <summary>
    /// In both cases monster 12 stands 3 m from the leader and has the leader as its enemy, so
    /// bImmediate is the only difference.
    /// </summary>
    [Theory]
    [InlineData("true", true)]
    [InlineData("false", false)]
    public void An_event_makes_its_monster_cast_only_when_it_is_immediate(string immediate, bool casts)
    {
        PlayEvent(
            $"""spawnCondition="Response" activeEventType="MonsterSkill" monsterUniqueKey="12" bImmediate="{immediate}" """
        );
        var monster = Monster(12);
        monster.ActorPosition = Leader.ActorPosition + new Vector3(0, 0, 3);
        monster.MyVuzuAI!.RestartAI();
        Steps(2);
        monster.SetEnemy(Leader);
        Director.OnEventResponse(5);
        Steps(4);
        Assert.Equal(casts, monster.IsActiveSkill);
    }

    [Fact]
    public void A_counting_loop_refills_its_own_monsters()
    {
        PlayEvent(
            """spawnCondition="HPPercentDown" spawnBattleUniqueKey="12" deactiveCondition="MonsterCountLoop" timeLoopCount="1" timeLoopDelay="1" """
        );
        // The script gives no percentage, so this also pins the default: 51 isn't low enough, 50
        // is.
        SetHealth(12, 51);
        Steps(6);
        Assert.Equal([11, 12], Keys);
        SetHealth(12, 50);
        Steps(6);
        // Monster 11 belongs to the trigger and not to the event, so its death brings no refill.
        // The first death of 31 is made good after a second; the next one isn't, because
        // timeLoopCount is 1.
        Kill(11);
        Pass(1.5);
        Assert.Equal([12, 31], Keys);
        Kill(31);
        Pass(1.5);
        Kill(31);
        Pass(1.5);
        Assert.Equal([12], Keys);
    }

    /// <summary>
    /// Monster 11 is never killed by the test, and the event is called after the end. An empty
    /// scene thus shows both that 11 was taken along and that the event no longer answers.
    /// </summary>
    [Fact]
    public void The_end_monsters_death_takes_all_others_and_the_rest_of_the_script()
    {
        PlayEvent("""spawnCondition="Response" """, """<endTrigger stageClearBattleUniqueKey="12" />""");
        Kill(12);
        Director.OnEventResponse(5);
        Run(1);
        Assert.Empty(Keys);
        Assert.Null(Director.currentTriggerComp);
    }

    /// <summary>
    /// Here 50 percent isn't enough and 49 is, unlike the stage's own events. Falling further to 48
    /// must not start tutorial 1 again. Tutorial 2 is reported first but waits a second, so it
    /// comes after 1. Tutorial 4 has its battle reported too, yet it carries a tutorialConditionId
    /// and must stay out of the list.
    /// </summary>
    [Fact]
    public void Tutorial_events_fire_once_and_only_with_a_starter()
    {
        Play(
            ["""delegateSpawnGroupIDs="1" """],
            """
            <object id="u1"><ATutorialEventComponent tutorialID="1" condition="HPPercentDown" eventBattleUniqueKey="11" /></object>
            <object id="u2"><ATutorialEventComponent tutorialID="2" condition="MonsterSkill" skillMonsterUniqueKey="12" skillSlot="1" spawnDelayTime="1" /></object>
            <object id="u3"><ATutorialEventComponent tutorialID="3" condition="SpawnGroup" spawnGroupId="1" deactiveCondition="MonsterDead" deadUniqueKey="11" /></object>
            <object id="u4"><ATutorialEventComponent tutorialID="4" condition="MonsterBattle" eventBattleUniqueKey="12" tutorialConditionId="8" /></object>
            <object><ATutorialEventGroup eventComps="#u*" /></object>
            """
        );
        var started = new List<int>();
        Director.SetEventCallback(started.Add);
        Director.OnMonsterBattle(12);
        Director.OnMonsterSkill(12, 1);
        SetHealth(11, 50);
        Assert.Empty(started);
        SetHealth(11, 49);
        SetHealth(11, 48);
        Pass(1.1);
        Kill(11);
        Assert.Equal([1, 2, 3], started);
    }

    /// <summary>
    /// With All, one of the two demands on role type 1 holds and the other doesn't, so OR accepts
    /// the point and AND rejects it.
    /// </summary>
    [Theory]
    [InlineData(ASpawnMonsterPoint.CheckConditionOperateType.OR, ASpawnMonsterPoint.CheckTileOwnedType.All, false)]
    [InlineData(ASpawnMonsterPoint.CheckConditionOperateType.AND, ASpawnMonsterPoint.CheckTileOwnedType.All, true)]
    [InlineData(ASpawnMonsterPoint.CheckConditionOperateType.OR, ASpawnMonsterPoint.CheckTileOwnedType.EnemyOwned, true)]
    public void In_the_territory_war_a_point_depends_on_the_tiles(
        ASpawnMonsterPoint.CheckConditionOperateType operate,
        ASpawnMonsterPoint.CheckTileOwnedType owner,
        bool isInvalid
    )
    {
        var point = new SceneObject().Add<ASpawnMonsterPoint>();
        point.levelMonsterTableID = Mossling;
        point.isEnableGuildDominionRoleType = true;
        point.checkOperationType = operate;
        point.tileOwnedType = owner;
        point.guildDominionRoleTypeList =
        [
            new() { roleType = 1, countValue = 2 },
            new()
            {
                roleType = 1,
                countValue = 2,
                checkCountType = ASpawnMonsterPoint.CheckCountType.High,
            },
        ];
        Player.playerGuildDominionData.dominionEnemyTileCounts[1] = 3;
        // Outside the territory war the same point is valid in each of the cases, so the tile
        // conditions count only in that scene mode.
        Assert.False(point.IsInvalidData());
        Player.currentSceneMode = ESceneModeType.Scene_InGameGuildDominion;
        Assert.Equal(isInvalid, point.IsInvalidData());
    }

    /// <summary>
    /// Both points name monster 11, but group 4 has its turn before group 1 has brought it. Its
    /// notify therefore keeps the zero position and skill 0, while that of group 5 receives the
    /// place and the skill.
    /// </summary>
    [Fact]
    public void A_fire_point_hands_its_place_and_skill_to_its_notify_while_its_monster_lives()
    {
        var skill = Tables.GetMonsterTable(Mossling)!.skill_id_1;
        // With two dollar signs, single braces stay in the text for the template's own repeat,
        // which counts i from 4 to 5, and only the doubled ones are filled in here.
        Play(
            ["""delegateSpawnGroupIDs="4 1 5" """],
            $$"""
            <repeat count="2" from="4"><object id="f{i}" at="1 0 20">
              <ASpawnGroup groupID="{i}" spawnPoins="#f{i}" />
              <ASpawnFireAreaExplosionPoint monsterUniqueKey="11" activeSkillTableID="{{skill}}"><notifyFireAreaExplosion useCustomPosition="true" /></ASpawnFireAreaExplosionPoint>
            </object></repeat>
            """
        );
        var notifies = Director.Object.AllBelow<ASpawnFireAreaExplosionPoint>().Select(point => point.NotifyFireAreaExplosion!);
        Assert.Equal(
            [(Vector3.Zero, 0), (new Vector3(1, 0, 20), skill)],
            notifies.Select(one => (one.CustomSpawnPosition, one.CustomActiveSkillTableID))
        );
    }

    /// <summary>
    /// The wall begins 3 m below the ground, inactive. When its time of one second is up it starts
    /// to rise, and the road must still be open then. Only at its destination, the parent's origin,
    /// does it cut the path to z 30.
    /// </summary>
    [Fact]
    public void A_barrier_rises_after_its_time_and_then_blocks_the_road()
    {
        Play(
            [],
            """
            <object at="0 0 20">
              <ANavObstacle activeTime="1" navMeshObstacle="#wall" visualObject="#wall" destination="#up" />
              <object id="wall" at="0 -3 0"><NavObstacle size="30 2 1" /></object><object id="up" />
            </object>
            """
        );
        var barrier = Director.Below<ANavObstacle>()!;
        bool IsOpen() => Navigation.FindPath(Leader.ActorPosition, new Vector3(0, 0, 30), []);
        Run(0.5);
        Assert.False(barrier.visualObject!.ActiveSelf);
        RunUntil(() => barrier.isTriggerEnter, 1);
        Assert.True(IsOpen());
        Run(2.5);
        Assert.Equal(Vector3.Zero, barrier.visualObject.Transform.LocalPosition);
        Assert.False(IsOpen());
    }
}
