using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>A component of which the battle has one at a time: the one that was created last.</summary>
public abstract class BattleSingle<T> : Component
    where T : BattleSingle<T>
{
    static T? current;

    /// <summary>Nothing from the moment at which its object is told to go.</summary>
    public static T? instance => current.Lives() && !current.Object.Dying ? current : null;

    public override void OnCreated() => current = (T)this;

    public override void OnDestroyed()
    {
        if (current == this)
            current = null;
    }
}

public interface IPooledRecord
{
    /// <summary>Makes it ready for its next use.</summary>
    void Dispose();
}

/// <summary>Records that are lent and given back, so that a fight makes no garbage.</summary>
sealed class RecordPool<T>(int initCapacityCount)
    where T : class, IPooledRecord, new()
{
    readonly HashSet<T> active = [];
    readonly Stack<T> free = new(Enumerable.Range(0, initCapacityCount).Select(_ => new T()));

    public int ActiveCount => active.Count;
    public int FreeCount => free.Count;

    public T Take()
    {
        var record = free.TryPop(out var used) ? used : new T();
        active.Add(record);
        return record;
    }

    /// <summary>One that isn't lent is ignored: given back twice, it would be lent to two at once.</summary>
    public void Release(T record)
    {
        if (!active.Remove(record))
            return;
        record.Dispose();
        free.Push(record);
    }

    public void Clear()
    {
        foreach (var record in active.Concat(free))
            record.Dispose();
        active.Clear();
        free.Clear();
    }
}

/// <summary>Lends the records of hits. It lives as long as the stage.</summary>
public sealed class AHitDataPool : BattleSingle<AHitDataPool>
{
    readonly RecordPool<FHitData> records = new(initCapacityCount: 5);

    public int ActiveCount => records.ActiveCount;
    public int FreeCount => records.FreeCount;

    public FHitData GetHitDataEntry()
    {
        var hit = records.Take();
        hit.Dispose();
        return hit;
    }

    public void ReleaseHitDataEntry(FHitData inEntry) => records.Release(inEntry);

    public override void OnDestroyed()
    {
        records.Clear();
        base.OnDestroyed();
    }
}

/// <summary>Lends the records of abilities. It lives as long as the stage.</summary>
public sealed class ASkillAbilityDataPool : BattleSingle<ASkillAbilityDataPool>
{
    readonly RecordPool<FSkillAbilityData> records = new(initCapacityCount: 10);

    public int ActiveCount => records.ActiveCount;

    public FSkillAbilityData GetSkillAbilityEntry() => records.Take();

    public void ReleaseSkillAbilityEntry(FSkillAbilityData inEntry) => records.Release(inEntry);

    public override void OnDestroyed()
    {
        records.Clear();
        base.OnDestroyed();
    }
}
