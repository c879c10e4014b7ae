using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>
/// The director of a zone's script, at the root of its spawn template. It runs the triggers one after another, tells them and the
/// events what happens to the monsters, and tells the battle when the script has ended.
/// </summary>
public partial class ASpawnKismet : Component
{
    public delegate void voidOneParamFn(int id);

    public static ASpawnKismet? instance { get; private set; }

    /// <summary>The first monster that was spawned under each key.</summary>
    public readonly Dictionary<int, AMonsterPawn> uniqueKeyMonsters = [];
    public readonly HashSet<int> alreadyDeathMonsterKeys = [];

    /// <summary>Starts a tutorial; only the tutorial's battle sets it.</summary>
    public voidOneParamFn? onStartTutorial;

    ASpawnGroup[] mobSpawnGroups = [];
    ASpawnTriggerGroup? triggerGroup;
    ASpawnEventGroup? eventGroup;
    ATutorialEventGroup? tutoEventGroup;
    int spawnCountKey;

    public AEscapePointGroup? escapePointGroup { get; private set; }
    public int currentTriggeridx { get; private set; } = -1;
    public ASpawnTriggerComponent? currentTriggerComp { get; private set; }

    /// <summary>The next trigger was asked for before the current one's monsters had come.</summary>
    public bool IsNextActiveTrigger { get; set; }

    /// <summary>The current trigger's monsters have come.</summary>
    public bool IsSpawnTriggetSpawned { get; set; }

    public override void OnCreated()
    {
        instance = this;
        mobSpawnGroups = [.. Object.AllBelow<ASpawnGroup>()];
        triggerGroup = Below<ASpawnTriggerGroup>();
        eventGroup = Below<ASpawnEventGroup>();
        tutoEventGroup = Below<ATutorialEventGroup>();
        escapePointGroup = Below<AEscapePointGroup>();
    }

    public override void OnDestroyed()
    {
        // The next zone's director may be there already.
        if (instance == this)
            instance = null;
    }

    public AEscapePointGroup? GetEscapePointGroup() => escapePointGroup;

    public void SetEventCallback(voidOneParamFn? callback) => onStartTutorial = callback;

    public int GetAllMonsterSpawnCount() => Object.AllBelow<ASpawnMonsterPoint>().Count;

    /// <summary>A pooled monster comes back under another key, and is then no longer the one that was meant.</summary>
    internal bool IsKeyAlive(int spawnKey) =>
        uniqueKeyMonsters.TryGetValue(spawnKey, out var monster) && !monster.IsDeath && monster.spawnUniqueKey == spawnKey;

    // --- the row of triggers ---

    public void OnInitialize()
    {
        foreach (var point in Object.AllBelow<ASpawnMonsterPoint>())
            AMonsterSpawnPool.instance?.OnReservePool(point.levelMonsterTableID, point.Transform.Position);
        OnNextActiveTrigger(true);
        eventGroup?.OnEnterEvent();
    }

    /// <param name="isInit">The zone is being set up: the monsters stand there at once, without effects.</param>
    public void OnNextActiveTrigger(bool isInit)
    {
        IsNextActiveTrigger = !IsSpawnTriggetSpawned && !isInit;
        if (IsNextActiveTrigger)
            return;
        IsSpawnTriggetSpawned = false;
        currentTriggerComp?.OnLeaveState();
        currentTriggeridx++;
        if (TakeCurrentTrigger() is { } trigger)
        {
            trigger.OnEnterState(isInit);
            return;
        }
        OnStopEventTrigger();
        UGameplayInfo.instance?.OnFinishedSpawnKismet();
    }

    /// <summary>Takes the script up where it was stopped, or reports its end when no trigger is left.</summary>
    public void HasNextTriggerEvent()
    {
        if (TakeCurrentTrigger() == null)
            UGameplayInfo.instance?.OnFinishedSpawnKismet();
    }

    ASpawnTriggerComponent? TakeCurrentTrigger() =>
        currentTriggerComp = triggerGroup?.triggerComps.ElementAtOrDefault(currentTriggeridx);

    public void OnStopEventTrigger() => eventGroup?.OnStopEventTrigger();

    public void OnStopSpawnTrigger()
    {
        currentTriggerComp?.OnLeaveState();
        currentTriggerComp = null;
    }

    // --- what happens to the monsters ---

    /// <summary>A monster has found its first enemy.</summary>
    public void OnMonsterBattle(int spawnKey)
    {
        currentTriggerComp?.OnMonsterBattle(spawnKey);
        eventGroup?.OnMonsterBattle(spawnKey);
        tutoEventGroup?.OnMonsterBattle(spawnKey);
    }

    /// <summary>A monster has lost health. The next three always follow this one, in their order.</summary>
    public void OnMonsterHealth(AMonsterPawn monster)
    {
        currentTriggerComp?.OnMonsterHealth();
        eventGroup?.OnMonsterHealth(monster);
        tutoEventGroup?.OnMonsterHealth(monster);
    }

    public void OnAllMonsterHP() => currentTriggerComp?.OnAllMonsterHP();

    public void OnAllMonsterCurrentHP() => currentTriggerComp?.OnAllMonsterCurrentHP();

    public void OnTriggerMonsterHP() => currentTriggerComp?.OnTriggerMonsterHP();

    /// <summary>A monster has died and has left the battle's list.</summary>
    public void OnDeadMonster(int spawnKey)
    {
        if (spawnKey > 0)
            alreadyDeathMonsterKeys.Add(spawnKey);
        currentTriggerComp?.OnDeadMonster(spawnKey);
        eventGroup?.OnDeadMonster(spawnKey);
        eventGroup?.endTrigger.OnDeadMonster(spawnKey);
        tutoEventGroup?.OnDeadMonster(spawnKey);
    }

    /// <summary>A monster's action calls the events that have this key.</summary>
    public void OnEventResponse(int eventKey) => eventGroup?.OnEventResponse(eventKey);

    public void OnMonsterSpawnGroup(int groupID) => tutoEventGroup?.OnMonsterSpawnGroup(groupID);

    public void OnMonsterSkill(int spawnKey, int skillSlot) => tutoEventGroup?.OnMonsterSkill(spawnKey, skillSlot);

    public void OnEventCompShutdown(ASpawnEventComponent shutDown) => currentTriggerComp?.OnEventCompShutdown(shutDown);
}
