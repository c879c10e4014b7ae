// UNBUILT(zones): the calls to pawns and to the battle controller follow as soon as those are there.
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
    public readonly HashSet<int> alreadyDeathMonsterKeys = [];

    /// <summary>Starts a tutorial; only the tutorial's battle sets it.</summary>
    public voidOneParamFn? onStartTutorial;

    ASpawnGroup[] mobSpawnGroups = [];

    public AEscapePointGroup? escapePointGroup { get; private set; }
    public int currentTriggeridx { get; private set; } = -1;

    /// <summary>The next trigger was asked for before the current one's monsters had come.</summary>
    public bool IsNextActiveTrigger { get; set; }

    /// <summary>The current trigger's monsters have come.</summary>
    public bool IsSpawnTriggetSpawned { get; set; }

    public override void OnCreated()
    {
        instance = this;
        mobSpawnGroups = [.. Object.AllBelow<ASpawnGroup>()];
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

    // --- the row of triggers ---

    public void OnInitialize()
    {
        OnNextActiveTrigger(true);
    }

    /// <param name="isInit">The zone is being set up: the monsters stand there at once, without effects.</param>
    public void OnNextActiveTrigger(bool isInit)
    {
        IsNextActiveTrigger = !IsSpawnTriggetSpawned && !isInit;
        if (IsNextActiveTrigger)
            return;
        IsSpawnTriggetSpawned = false;
        currentTriggeridx++;
        OnStopEventTrigger();
    }

    /// <summary>Takes the script up where it was stopped, or reports its end when no trigger is left.</summary>
    public void HasNextTriggerEvent() { }

    public void OnStopEventTrigger() { }

    public void OnStopSpawnTrigger() { }

    // --- what happens to the monsters ---

    /// <summary>A monster has found its first enemy.</summary>
    public void OnMonsterBattle(int spawnKey) { }

    /// <summary>A monster has lost health. The next three always follow this one, in their order.</summary>
    public void OnMonsterHealth(Component monster) { }

    public void OnAllMonsterHP() { }

    public void OnAllMonsterCurrentHP() { }

    public void OnTriggerMonsterHP() { }

    /// <summary>A monster has died and has left the battle's list.</summary>
    public void OnDeadMonster(int spawnKey)
    {
        if (spawnKey > 0)
            alreadyDeathMonsterKeys.Add(spawnKey);
    }

    /// <summary>A monster's action calls the events that have this key.</summary>
    public void OnEventResponse(int eventKey) { }

    public void OnMonsterSpawnGroup(int groupID) { }

    public void OnMonsterSkill(int spawnKey, int skillSlot) { }
}
