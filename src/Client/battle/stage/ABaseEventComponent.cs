using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>The condition of an event, which watches for the whole battle, beside the row of triggers.</summary>
public abstract class ABaseEventComponent : Component
{
    public enum EEventSpawnCondition
    {
        /// <summary>The leader walks into its collider.</summary>
        InBound,

        /// <summary>The watched monster begins to fight.</summary>
        MonsterBattle,

        /// <summary>The watched monster is down to <see cref="checkHPPercent"/>.</summary>
        HPPercentDown,

        /// <summary>A monster's action calls <see cref="uniqueKey"/>.</summary>
        Response,
    }

    /// <summary>Written into every monster that it spawns; by this it also counts them.</summary>
    public int triggerUniqueKey;
    public EEventSpawnCondition spawnCondition;
    public int checkHPPercent = 50;
    public int uniqueKey;

    /// <summary>The spawn key of the watched monster.</summary>
    public int spawnBattleUniqueKey;

    /// <summary>Loops spawn so many times after their first.</summary>
    public int timeLoopCount;
    public float timeLoopDelay;

    /// <summary>A loop that counts spawns again when at most so many of its monsters live.</summary>
    public int monterCount;

    public bool IsSuccessEvent { get; protected set; }

    public override void OnCreated() => StageScript.PrepareVolume(this, isOpen: spawnCondition == EEventSpawnCondition.InBound);

    public virtual void OnEnterEvent() { }

    public virtual void OnBattleMonster(int inSpawnUniqueKey) =>
        IsSuccessEvent |= spawnCondition == EEventSpawnCondition.MonsterBattle && Watches(inSpawnUniqueKey);

    public virtual void OnMonsterHealth(AMonsterPawn inMonster) =>
        IsSuccessEvent |=
            spawnCondition == EEventSpawnCondition.HPPercentDown
            && Watches(inMonster.spawnUniqueKey)
            && inMonster.MyActorStat?.Union_HealthRatio <= checkHPPercent / 100f;

    public virtual void OnResponse() => IsSuccessEvent |= spawnCondition == EEventSpawnCondition.Response;

    bool Watches(int spawnKey) => spawnBattleUniqueKey > 0 && spawnBattleUniqueKey == spawnKey;

    protected bool IsAwaitedLeader(Collider other) =>
        spawnCondition == EEventSpawnCondition.InBound && StageScript.IsLeader(other);
}

/// <summary>A second condition, which its event combines with its own.</summary>
public class ASecondEventComponent : ABaseEventComponent
{
    /// <summary>Set by the event when the script starts.</summary>
    public ASpawnEventComponent? masterEventComp;

    public override void OnTriggerEnter(Collider other)
    {
        if (!IsAwaitedLeader(other))
            return;
        IsSuccessEvent = true;
        masterEventComp?.ResultSpawnCondition();
    }
}
