/*
 * Waits for a condition, alone or combined with a second event's, and answers it with spawned
 * groups or a monster's skill. A report that meets the condition sets IsSuccessEvent, and
 * ResultSpawnCondition then picks the skill, a loop or a single delayed spawn. The spawning paths
 * meet in SpawnGroup, which gives the director its order and checks whether the event is finished.
 * isActiveDelayTime mutes reports other than calls while a spawn is pending. OnEnterEvent has to
 * come first, so that the second event can call back.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>Spawns groups, or makes a monster cast a skill, when its condition is met; once or again and again.</summary>
public class ASpawnEventComponent : ABaseEventComponent
{
    public enum EActiveEvent
    {
        Spawn,
        MonsterSkill,
    }

    /// <summary>When the event shuts down.</summary>
    public enum EEventDeactiveCondition
    {
        Once,

        /// <summary>When all of <see cref="deadUniqueKey"/> have died.</summary>
        MonsterDead,

        /// <summary>After <see cref="repeatCount"/> spawns, each for a new meeting of its condition.</summary>
        Repeat,

        /// <summary>After a loop of spawns by the clock.</summary>
        TimeLoop,

        /// <summary>After a loop of spawns, each when its monsters have thinned out.</summary>
        MonsterCountLoop,
    }

    public EActiveEvent activeEventType;

    /// <summary>Seconds between the summon circles and the monsters; the event is deaf meanwhile.</summary>
    public float spawnDelayTime = 1;
    public int[] spawnGroupIDs = [];
    public ASpawnTypeInfo spawnTypeInfo = new();

    /// <summary>Who casts, and which skill.</summary>
    public int monsterUniqueKey,
        skillSlot;

    /// <summary>The monster casts only with this set, and then breaks off what it does.</summary>
    public bool bImmediate;
    public EEventDeactiveCondition deactiveCondition;
    public int[] deadUniqueKey = [];
    public int repeatCount = 1;
    public ASecondEventComponent? attachSecondEvent;
    public ASpawnTriggerComponent.EKismetOperateType eventOperate;
    public SceneObject? SummonCircle_Start,
        SummonCircle_End;

    /// <summary>The end circle takes its size from the monster, whatever its scale says.</summary>
    public Vector3 SummonCircle_Start_Scale = Vector3.One,
        SummonCircle_End_Scale = Vector3.One;

    int repeatFlow,
        timeLoopFlow;
    bool isSuccessLoopEvent,
        isActiveDelayTime;

    public override void OnEnterEvent()
    {
        // The second event calls ResultSpawnCondition through this link when the leader enters its
        // collider; without it the meeting is noted but not acted on.
        attachSecondEvent?.masterEventComp = this;
        attachSecondEvent?.OnEnterEvent();
    }

    public override void OnBattleMonster(int inSpawnUniqueKey)
    {
        if (isActiveDelayTime)
            return;
        // The second event hears the report first, so both results are current when they are
        // combined below.
        attachSecondEvent?.OnBattleMonster(inSpawnUniqueKey);
        base.OnBattleMonster(inSpawnUniqueKey);
        ResultSpawnCondition();
    }

    public override void OnMonsterHealth(AMonsterPawn inMonster)
    {
        if (isActiveDelayTime)
            return;
        attachSecondEvent?.OnMonsterHealth(inMonster);
        base.OnMonsterHealth(inMonster);
        ResultSpawnCondition();
    }

    /// <summary>A call is heard during the spawn's delay, too.</summary>
    public override void OnResponse()
    {
        // The second event gets the call whatever its own uniqueKey is; it checks just that its
        // condition is Response.
        attachSecondEvent?.OnResponse();
        base.OnResponse();
        ResultSpawnCondition();
    }

    public override void OnTriggerEnter(Collider other)
    {
        if (isActiveDelayTime || !IsAwaitedLeader(other))
            return;
        IsSuccessEvent = true;
        ResultSpawnCondition();
    }

    public void ResultSpawnCondition()
    {
        var needsBoth = eventOperate == ASpawnTriggerComponent.EKismetOperateType.AND;
        if (!StageScript.Combine(IsSuccessEvent, attachSecondEvent?.IsSuccessEvent, needsBoth))
            return;
        if (activeEventType == EActiveEvent.MonsterSkill)
        {
            // Lowered so that this event's own condition has to be met anew. A cast doesn't pass
            // through SpawnGroup, so Once and Repeat don't shut the event down.
            IsSuccessEvent = false;
            PlayMonsterSkill();
        }
        else if (deactiveCondition is EEventDeactiveCondition.TimeLoop or EEventDeactiveCondition.MonsterCountLoop)
            StartLoop();
        else
        {
            IsSuccessEvent = false;
            StartTask(SpawnDelayTime());
        }
    }

    void PlayMonsterSkill() =>
        StageScript.FindLiving(monsterUniqueKey)?.Get<UVuzuAI_Monster>()?.OnPlaySkillForKismet(skillSlot, bImmediate);

    void StartLoop()
    {
        // A loop leaves IsSuccessEvent set, so later reports come here again; this keeps them from
        // starting a second loop.
        if (isSuccessLoopEvent)
            return;
        isSuccessLoopEvent = true;
        if (deactiveCondition == EEventDeactiveCondition.TimeLoop)
        {
            CallLater(nameof(TimeLoop), 0);
            return;
        }
        // Counts the first spawn here, as OnDeadMonster counts the later ones.
        timeLoopFlow++;
        CallLater(nameof(MonsterCountLoop), 0);
    }

    IEnumerator SpawnDelayTime()
    {
        isActiveDelayTime = true;
        StartTask(SpawnGroup());
        // With a delay of 0 or less the event hears reports again at once.
        if (spawnDelayTime > 0)
            yield return Wait.Seconds(spawnDelayTime);
        isActiveDelayTime = false;
    }

    void TimeLoop()
    {
        CancelCalls(nameof(TimeLoop));
        // With timeLoopCount 2 the first two runs each queue another and the third, finding the
        // flow at 2, queues none: three spawns, and the flow ends at 3.
        if (timeLoopFlow++ < timeLoopCount)
            CallLater(nameof(TimeLoop), timeLoopDelay);
        StartTask(SpawnGroup());
    }

    void MonsterCountLoop()
    {
        CancelCalls(nameof(MonsterCountLoop));
        StartTask(SpawnGroup());
        isActiveDelayTime = false;
    }

    IEnumerator SpawnGroup()
    {
        yield return null;
        yield return null;
        // Without a director nothing spawns and the check for the end is skipped, so the event
        // stays open.
        if (ASpawnKismet.instance is not { } director)
            yield break;
        director.SpawnGroups(
            spawnTypeInfo,
            spawnGroupIDs,
            new SpawnOrder(
                triggerUniqueKey,
                false,
                spawnDelayTime,
                SummonCircle_Start,
                SummonCircle_Start_Scale,
                SummonCircle_End
            )
        );
        // Repeat counts before it compares, so a repeatCount of 2 ends with the second spawn, and
        // 0 or 1 with the first. MonsterDead is left to OnDeadMonster, and both loops end once the
        // flow exceeds timeLoopCount.
        var isDone = deactiveCondition switch
        {
            EEventDeactiveCondition.Once => true,
            EEventDeactiveCondition.Repeat => ++repeatFlow >= repeatCount,
            EEventDeactiveCondition.MonsterDead => false,
            _ => timeLoopFlow > timeLoopCount,
        };
        if (isDone)
            OnShutdown();
    }

    public void OnDeadMonster(int inSpawnUniqueKey)
    {
        if (deactiveCondition == EEventDeactiveCondition.MonsterDead && StageScript.HaveAllDied(deadUniqueKey))
            OnShutdown();
        if (deactiveCondition != EEventDeactiveCondition.MonsterCountLoop || isActiveDelayTime || !isSuccessLoopEvent)
            return;
        // Just this event's own monsters count. With monterCount 1 and three alive, the second
        // death queues the next spawn.
        var living = StageScript.Monsters.Count(monster => monster.triggerUniqueKey == triggerUniqueKey && !monster.IsDeath);
        if (timeLoopFlow > timeLoopCount || living > monterCount)
            return;
        timeLoopFlow++;
        CallLater(nameof(MonsterCountLoop), timeLoopDelay);
        // Further deaths during the wait mustn't queue more spawns; MonsterCountLoop lifts the
        // flag.
        isActiveDelayTime = true;
    }

    public void OnStopEvent() => OnShutdown();

    public void OnShutdown()
    {
        attachSecondEvent?.Object.SetActive(false);
        // Drops loop steps that are still queued, so that none of them spawns after the end.
        CancelCalls();
        Object.SetActive(false);
        ASpawnKismet.instance?.OnEventCompShutdown(this);
    }
}
