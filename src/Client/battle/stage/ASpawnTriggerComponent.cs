using System.Collections;
using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>The triggers of a zone in the order in which they take their turns.</summary>
public class ASpawnTriggerGroup : Component
{
    public ASpawnTriggerComponent?[] triggerComps = [];

    /// <summary>For the author's overview; each trigger names its second one itself.</summary>
    public ASecondTriggerComponent?[] secondTriggerComps = [];
}

/// <summary>One wave of a zone: it waits for its condition, spawns its groups once, and waits until the next may follow.</summary>
public class ASpawnTriggerComponent : ABaseTriggerComponent
{
    public enum ENextConditionType
    {
        /// <summary><see cref="nextDelayTime"/> after its spawn.</summary>
        SpawnedDelayTime,
        AllDeadMonster,

        /// <summary>None of <see cref="nextDeadUniqueKey"/> lives.</summary>
        DeadMonster,

        /// <summary>All of <see cref="eventCheckList"/> have shut down.</summary>
        EventCheckList,
    }

    public enum EKismetOperateType
    {
        AND,
        OR,
    }

    public int[] delegateSpawnGroupIDs = [];
    public ASpawnTypeInfo spawnTypeInfo = new();

    /// <summary>Seconds between the summon circles and the monsters.</summary>
    public float SpawnedTriggerDelayTime;
    public ENextConditionType nextCondition = ENextConditionType.AllDeadMonster;
    public float nextDelayTime = 1;
    public int[] nextDeadUniqueKey = [];
    public ASpawnEventComponent?[] eventCheckList = [];
    public ASecondTriggerComponent? attachSecondTrigger;
    public EKismetOperateType triggerOperate;
    public SceneObject? SummonCircle_Start,
        SummonCircle_End;

    /// <summary>The end circle takes its size from the monster, whatever its scale says.</summary>
    public Vector3 SummonCircle_Start_Scale = Vector3.One,
        SummonCircle_End_Scale = Vector3.One;

    /// <summary>Its groups have been asked for.</summary>
    bool hasOrdered;

    /// <summary>Its condition has been met and its spawn has begun.</summary>
    public bool IsSpawnedTrigger { get; private set; }

    static ASpawnKismet? Director => ASpawnKismet.instance;

    public override void OnEnterState(bool isInitialize)
    {
        if (IsSpawnedTrigger)
            return;
        base.OnEnterState(isInitialize);
        attachSecondTrigger?.masterTriggerComp = this;
        attachSecondTrigger?.OnEnterState(isInitialize);
        switch (spawnCondition)
        {
            case ESpawnConditionType.DelayTime:
                StartTask(DelaySpawnTime());
                break;
            case ESpawnConditionType.Immed:
                IsSuccessSpawnCondition = true;
                ResultSpawnCondition(isInitialize);
                Director?.IsSpawnTriggetSpawned = true;
                break;
            case ESpawnConditionType.InBound:
                MyCollider?.Enabled = true;
                break;
        }
        OnEventCompShutdown(null);
    }

    public override void OnLeaveState()
    {
        // A late report would count for the next trigger, or end the script a second time.
        CancelCalls(nameof(SetKismetSpawn));
        IsSpawnedTrigger = hasOrdered = false;
        attachSecondTrigger?.OnLeaveState();
        base.OnLeaveState();
    }

    // --- waiting for the condition ---

    IEnumerator DelaySpawnTime()
    {
        yield return Wait.Seconds(spawnDelayTime);
        IsSuccessSpawnCondition = true;
        ResultSpawnCondition(false);
    }

    public override void OnMonsterBattle(int inSpawnUniqueKey)
    {
        attachSecondTrigger?.OnMonsterBattle(inSpawnUniqueKey);
        base.OnMonsterBattle(inSpawnUniqueKey);
        ResultSpawnCondition(false);
    }

    public override void OnMonsterHealth()
    {
        attachSecondTrigger?.OnMonsterHealth();
        base.OnMonsterHealth();
        ResultSpawnCondition(false);
    }

    public override void OnAllMonsterHP()
    {
        attachSecondTrigger?.OnAllMonsterHP();
        base.OnAllMonsterHP();
        ResultSpawnCondition(false);
    }

    public override void OnAllMonsterCurrentHP()
    {
        attachSecondTrigger?.OnAllMonsterCurrentHP();
        base.OnAllMonsterCurrentHP();
        ResultSpawnCondition(false);
    }

    public override void OnTriggerMonsterHP()
    {
        attachSecondTrigger?.OnTriggerMonsterHP();
        base.OnTriggerMonsterHP();
        ResultSpawnCondition(false);
    }

    public override void OnTriggerEnter(Collider other)
    {
        base.OnTriggerEnter(other);
        ResultSpawnCondition(false);
    }

    /// <summary>Begins the spawn, once, when its own condition and the second one say so.</summary>
    public void ResultSpawnCondition(bool isInitialize)
    {
        var isMet = StageScript.Combine(
            IsSuccessSpawnCondition,
            attachSecondTrigger?.IsSuccessSpawnCondition,
            needsBoth: triggerOperate == EKismetOperateType.AND
        );
        if (isMet && !IsSpawnedTrigger)
            StartTask(CorSpawnMonster(isInitialize));
    }

    // --- spawning ---

    IEnumerator CorSpawnMonster(bool isInitialize)
    {
        IsSpawnedTrigger = true;
        if (!isInitialize)
        {
            yield return null;
            yield return null;
        }
        Director?.SpawnGroups(
            spawnTypeInfo,
            delegateSpawnGroupIDs,
            new SpawnOrder(
                triggerUniqueKey,
                isInitialize,
                SpawnedTriggerDelayTime,
                SummonCircle_Start,
                SummonCircle_Start_Scale,
                SummonCircle_End
            )
        );
        hasOrdered = true;
        CancelCalls(nameof(SetKismetSpawn));
        CallLater(nameof(SetKismetSpawn), SpawnedTriggerDelayTime);
        if (spawnCondition == ESpawnConditionType.InBound)
            MyCollider?.Enabled = false;
        if (nextCondition == ENextConditionType.AllDeadMonster)
            OnDeadMonster(0);
        else if (nextCondition == ENextConditionType.SpawnedDelayTime)
            StartTask(CorLeaveTime());
    }

    /// <summary>Tells the director that the monsters have come.</summary>
    public void SetKismetSpawn()
    {
        if (Director is not { } director)
            return;
        director.IsSpawnTriggetSpawned = true;
        if (director.IsNextActiveTrigger)
            director.OnNextActiveTrigger(false);
        else
            LeaveIfNobodyIsLeft();
    }

    // --- giving way to the next ---

    IEnumerator CorLeaveTime()
    {
        if (nextDelayTime > 0)
            yield return Wait.Seconds(nextDelayTime);
        Director?.OnNextActiveTrigger(false);
    }

    public override void OnDeadMonster(int inSpawnUniqueKey)
    {
        if (!IsSpawnedTrigger)
        {
            attachSecondTrigger?.OnDeadMonster(inSpawnUniqueKey);
            base.OnDeadMonster(inSpawnUniqueKey);
            ResultSpawnCondition(false);
        }
        if (Director is not { } director)
            return;
        var isOver = nextCondition switch
        {
            ENextConditionType.DeadMonster => nextDeadUniqueKey.Length > 0
                && !Array.Exists(nextDeadUniqueKey, director.IsKeyAlive),
            ENextConditionType.AllDeadMonster => director.IsSpawnTriggetSpawned && StageScript.Monsters.Length == 0,
            _ => false,
        };
        if (isOver)
            director.OnNextActiveTrigger(false);
    }

    /// <summary>
    /// A wave that has fallen before it was reported, or of which nobody could be spawned, has no further death to end it.
    /// </summary>
    internal void LeaveIfNobodyIsLeft()
    {
        if (hasOrdered && nextCondition == ENextConditionType.AllDeadMonster && Director is { IsSummoning: false })
            OnDeadMonster(0);
    }

    public void OnEventCompShutdown(ASpawnEventComponent? inEventComp)
    {
        if (nextCondition == ENextConditionType.EventCheckList && !Array.Exists(eventCheckList, StageScript.IsLive))
            Director?.OnNextActiveTrigger(false);
    }
}

/// <summary>A second condition, which its trigger combines with its own.</summary>
public class ASecondTriggerComponent : ABaseTriggerComponent
{
    /// <summary>Set by the trigger when its turn comes.</summary>
    public ASpawnTriggerComponent? masterTriggerComp;

    public override void OnEnterState(bool isInitialize)
    {
        if (masterTriggerComp == null)
            return;
        base.OnEnterState(false);
        switch (spawnCondition)
        {
            case ESpawnConditionType.DelayTime:
                StartTask(DelaySpawnTime());
                break;
            case ESpawnConditionType.Immed:
                IsSuccessSpawnCondition = true;
                break;
            case ESpawnConditionType.InBound:
                MyCollider?.Enabled = true;
                break;
        }
    }

    IEnumerator DelaySpawnTime()
    {
        yield return Wait.Seconds(spawnDelayTime);
        IsSuccessSpawnCondition = true;
        masterTriggerComp?.ResultSpawnCondition(false);
    }

    public override void OnTriggerEnter(Collider other)
    {
        base.OnTriggerEnter(other);
        masterTriggerComp?.ResultSpawnCondition(false);
    }
}
