namespace Kestrin.Client.Battle;

/// <summary>One actor's view of a shared set. When the set is disposed, the actor's actions still play, without notifies.</summary>
public sealed class UAnimSetInstance
{
    readonly Dictionary<string, UAnimSequenceInstance> byName = [];

    public UAnimSetInstance(UAnimSet set)
    {
        actionSeqInstances = [.. set.ActionSequences.Select(action => new UAnimSequenceInstance(action))];
        foreach (var action in actionSeqInstances)
            byName.TryAdd(action.ActionSeq.Name, action);
    }

    /// <summary>In the set's order.</summary>
    public IReadOnlyList<UAnimSequenceInstance> actionSeqInstances { get; }

    public int GetSequenceCount() => actionSeqInstances.Count;

    public UAnimSequenceInstance? GetActionSequenceByIndex(int index) => actionSeqInstances.ElementAtOrDefault(index);

    public UAnimSequenceInstance? GetActionSequenceByName(string name) => name == "" ? null : byName.GetValueOrDefault(name);
}

/// <summary>An action as one actor plays it: it knows which notifies are open for that actor.</summary>
public sealed class UAnimSequenceInstance(UAnimSequence action)
{
    /// <summary>Enough for most actions, so that nothing grows during a battle.</summary>
    const int UsualNotifies = 5;

    List<UAnimNotify> currentLiveNotifies = new(UsualNotifies),
        prevLiveNotifies = new(UsualNotifies);

    /// <summary>What all actors of the set share.</summary>
    public UAnimSequence ActionSeq => action;

    /// <summary>The actor begins the action.</summary>
    public void OnEnterAnim(AAnimActor owner)
    {
        currentLiveNotifies.Clear();
        prevLiveNotifies.Clear();
    }

    /// <summary>The actor leaves the action: what is still open ends now.</summary>
    public void OnLeaveAnim(AAnimActor owner)
    {
        foreach (var notify in currentLiveNotifies)
            notify.NotifyEnd(owner);
        currentLiveNotifies.Clear();
        prevLiveNotifies.Clear();
    }

    /// <summary>Opens, continues and closes the notifies whose windows lie between two frames; a smaller second one has wrapped.</summary>
    public void IssueNotifies(AAnimActor owner, float prevFrame, float currentFrame)
    {
        (currentLiveNotifies, prevLiveNotifies) = (prevLiveNotifies, currentLiveNotifies);
        currentLiveNotifies.Clear();
        var isWrapped = prevFrame > currentFrame;
        foreach (var notify in action.Notifies)
        {
            var isOpen = isWrapped
                ? CheckNotifyFrame(notify, prevFrame, action.Data.frameLength) || CheckNotifyFrame(notify, 0, currentFrame)
                : CheckNotifyFrame(notify, prevFrame, currentFrame);
            if (!isOpen)
                continue;
            if (isWrapped || !prevLiveNotifies.Contains(notify))
                notify.Notify(owner);
            notify.NotifyTick(owner, prevFrame, currentFrame);
            currentLiveNotifies.Add(notify);
        }
        foreach (var notify in prevLiveNotifies)
            if (!currentLiveNotifies.Contains(notify))
                notify.NotifyEnd(owner);
        prevLiveNotifies.Clear();
    }

    /// <summary>The frame stands in the window, or has passed over all of it.</summary>
    static bool CheckNotifyFrame(UAnimNotify notify, float prevFrame, float currentFrame) =>
        (prevFrame != 0 || currentFrame != 0)
        && (
            notify.StartFrame <= currentFrame && currentFrame <= notify.EndFrame
            || prevFrame <= notify.StartFrame && currentFrame >= notify.EndFrame
        );
}
