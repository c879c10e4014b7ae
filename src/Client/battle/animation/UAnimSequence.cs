using Kestrin.Data;

namespace Kestrin.Client.Battle;

/// <summary>One action with its notifies, in stored order until it is edited.</summary>
public sealed class UAnimSequence
{
    /// <summary>Seconds of the cross-fade that a new action begins with.</summary>
    const float NewBlendTime = 0.1f;

    /// <summary>The action's own copy of its stored values, without the notifies.</summary>
    public AnimSetSequenceData Data { get; private set; } = new() { blendTime = NewBlendTime };

    public List<UAnimNotify> Notifies { get; } = [];

    public string Name => Data.name;

    /// <summary>The action follows itself.</summary>
    public bool Loops => Data.nextActionName == Data.name;

    public void LoadAnimSequenceValue(AnimSetSequenceData record) => Data = record.WithoutNotifies();

    public int GetNotifyCount() => Notifies.Count;

    public UAnimNotify? GetNotifyByIndex(int index) => Notifies.ElementAtOrDefault(index);

    public void ReserveNotifyCountForLoad(int count) => Notifies.EnsureCapacity(count);

    /// <summary>Appends without sorting.</summary>
    public void AddNotifyForLoad(UAnimNotify notify) => Notifies.Add(notify);

    /// <summary>Adds in sorted order. False for a notify that the action has already.</summary>
    [Obsolete(Uncalled.SoFar)]
    public bool AddNotify(UAnimNotify notify)
    {
        if (Notifies.Contains(notify))
            return false;
        Notifies.Add(notify);
        Sort();
        return true;
    }

    public bool RemoveNotify(UAnimNotify notify) => Notifies.Remove(notify);

    public void Sort()
    {
        Notifies.Sort();
        CalcActionStartStates();
    }

    /// <summary>Takes how the action begins from its sorted notifies: the state comes first, then moving, then being hit.</summary>
    public void CalcActionStartStates()
    {
        if (Notifies.Count == 0)
            return;
        Data.startActionState = Notifies[0] is UNotify_State state ? (int)state.Data.stateType : 0;
        var moving = Notifies.FindIndex(1, notify => notify is UNotify_Movable or UNotify_NotMovable);
        if (moving < 0)
            return;
        Data.startMovable = Notifies[moving] is UNotify_Movable;
        var hit = Notifies.FindIndex(moving, notify => notify is UNotify_Hittable or UNotify_NotHittable);
        if (hit >= 0)
            Data.startHittable = Notifies[hit] is UNotify_Hittable;
    }

    public void Dispose()
    {
        for (var i = Notifies.Count - 1; i >= 0; i--)
            Notifies[i].Dispose();
        Notifies.Clear();
    }
}
