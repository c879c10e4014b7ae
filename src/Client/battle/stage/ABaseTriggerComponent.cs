using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>A condition for a wave of monsters. Once it has been met, it stays met.</summary>
public abstract class ABaseTriggerComponent : Component
{
    public enum ESpawnConditionType
    {
        Immed,

        /// <summary>After <see cref="spawnDelayTime"/>.</summary>
        DelayTime,

        /// <summary>The leader walks into its collider.</summary>
        InBound,

        /// <summary>The monster with <see cref="spawnBattleUniqueKey"/> begins to fight.</summary>
        MonsterBattle,

        /// <summary>A monster dies and at most <see cref="spawnMonsterCount"/> are left.</summary>
        MonsterCount,

        /// <summary>The monsters with the listed spawn keys are down to a share of their full health.</summary>
        HPPercentDown,

        /// <summary>Those who lived when the trigger's turn came, and still do, are down to a share of their full health.</summary>
        AllMonsterHP,

        /// <summary>Those who lived when the trigger's turn came are down to a share of the health that they had then.</summary>
        AllMonsterCurrentHP,

        /// <summary>The monsters of the listed triggers are down to a share of their full health, or have come and gone.</summary>
        TriggerMonsterHP,
    }

    /// <summary>Written into every monster that it spawns.</summary>
    public int triggerUniqueKey;
    public ESpawnConditionType spawnCondition;
    public float spawnDelayTime = 1;
    public int spawnBattleUniqueKey,
        spawnMonsterCount = 1;

    /// <summary>Spawn keys or trigger keys, as the condition says.</summary>
    public List<int> HPPercentUniqueKey = [];

    /// <summary>From 0 to 100.</summary>
    public float HPPercent;

    /// <summary>The serial numbers of those who lived when its turn came.</summary>
    readonly List<int> saveSpawnMonsterPawn = [];
    float totalMaxHP,
        currentMaxHP;
    bool isInitMonster;

    public bool IsSuccessSpawnCondition { get; protected set; }
    public Collider? MyCollider { get; private set; }

    public override void OnCreated() => MyCollider = StageScript.PrepareVolume(this, isOpen: false);

    public virtual void OnEnterState(bool isInitialize)
    {
        Object.SetActive(true);
        if (spawnCondition is ESpawnConditionType.AllMonsterHP or ESpawnConditionType.AllMonsterCurrentHP)
            saveSpawnMonsterPawn.AddRange(
                StageScript.Monsters.Where(monster => !monster.IsDeath).Select(monster => monster.spawnCountKey)
            );
        var watched = WatchedHealth();
        totalMaxHP += watched.Max;
        currentMaxHP += watched.Now;
        isInitMonster |= watched.Max > 0;
    }

    public virtual void OnLeaveState()
    {
        StopAllTasks();
        MyCollider?.Enabled = false;
        Object.SetActive(false);
    }

    public virtual void OnMonsterBattle(int inSpawnUniqueKey) =>
        IsSuccessSpawnCondition |=
            spawnCondition == ESpawnConditionType.MonsterBattle
            && spawnBattleUniqueKey > 0
            && spawnBattleUniqueKey == inSpawnUniqueKey;

    public virtual void OnDeadMonster(int inSpawnUniqueKey) =>
        IsSuccessSpawnCondition |=
            spawnCondition == ESpawnConditionType.MonsterCount && StageScript.Monsters.Length <= spawnMonsterCount;

    public virtual void OnMonsterHealth()
    {
        if (Awaits(ESpawnConditionType.HPPercentDown))
            IsSuccessSpawnCondition = IsDown(WatchedHealth().Now, totalMaxHP);
    }

    public virtual void OnAllMonsterHP()
    {
        if (Awaits(ESpawnConditionType.AllMonsterHP) && WatchedHealth() is var health)
            IsSuccessSpawnCondition = IsDown(health.Now, health.Max);
    }

    public virtual void OnAllMonsterCurrentHP()
    {
        if (Awaits(ESpawnConditionType.AllMonsterCurrentHP))
            IsSuccessSpawnCondition = IsDown(WatchedHealth().Now, currentMaxHP);
    }

    public virtual void OnTriggerMonsterHP()
    {
        if (!Awaits(ESpawnConditionType.TriggerMonsterHP))
            return;
        var health = WatchedHealth();
        isInitMonster |= health.Max > 0;
        IsSuccessSpawnCondition = isInitMonster && IsDown(health.Now, health.Max);
    }

    public override void OnTriggerEnter(Collider other) =>
        IsSuccessSpawnCondition |= spawnCondition == ESpawnConditionType.InBound && StageScript.IsLeader(other);

    bool Awaits(ESpawnConditionType condition) => spawnCondition == condition && !IsSuccessSpawnCondition;

    bool IsDown(double health, double full) => full == 0 || health * 100 <= HPPercent * full;

    /// <summary>Summed over the monsters that the condition watches. The dead have left the battle's list and don't count.</summary>
    (float Now, float Max) WatchedHealth()
    {
        float now = 0,
            max = 0;
        foreach (var monster in StageScript.Monsters)
            if (Watches(monster))
            {
                now += monster.MyActorStat?.HealthPoint ?? 0;
                max += monster.MyActorStat?.HealthPointMax ?? 0;
            }
        return (now, max);
    }

    bool Watches(AMonsterPawn monster) =>
        spawnCondition switch
        {
            ESpawnConditionType.HPPercentDown => HPPercentUniqueKey.Contains(monster.spawnUniqueKey),
            ESpawnConditionType.TriggerMonsterHP => HPPercentUniqueKey.Contains(monster.triggerUniqueKey),
            _ => saveSpawnMonsterPawn.Contains(monster.spawnCountKey),
        };
}
