using Kestrin.Data;

namespace Kestrin.Client.Battle;

/// <summary>
/// Something that happens while an action is within a window of frames. All actors that play a set share its notifies: what
/// belongs to one actor is kept on the actor.
/// </summary>
public abstract class UAnimNotify : IComparable<UAnimNotify>
{
    public int StartFrame { get; private protected set; }
    public int EndFrame { get; private protected set; }

    /// <summary>Where it is sorted in when an action is edited; the smaller comes first.</summary>
    public int Priority { get; private protected set; }

    /// <summary>The window opens.</summary>
    public virtual void Notify(AAnimActor owner) { }

    /// <summary>Every frame while the window is open, the first included. Frames are those of the action, with fractions.</summary>
    public virtual void NotifyTick(AAnimActor owner, float prevFrame, float currentFrame) { }

    /// <summary>The window has closed, or the action has been left.</summary>
    public virtual void NotifyEnd(AAnimActor owner) { }

    /// <summary>The set is given up: lets go of what the notify has loaded.</summary>
    public virtual void Dispose() { }

    public int CompareTo(UAnimNotify? other) =>
        other == null ? 1 : (Priority, StartFrame).CompareTo((other.Priority, other.StartFrame));

    internal abstract void Load(AnimSetNotifyData record);
}

/// <summary>
/// A kind of notify: a class named as <see cref="NotifyKinds"/> says, UNotify_Hit for <see cref="NotifyHit"/>. It is found by its
/// record.
/// </summary>
public abstract class UAnimNotify<T> : UAnimNotify
    where T : AnimSetNotifyData
{
    /// <summary>As it is stored.</summary>
    protected internal T Data { get; private set; } = null!;

    internal override void Load(AnimSetNotifyData record)
    {
        Data = (T)record;
        StartFrame = record.startFrame;
        EndFrame = record.endFrame;
        Priority = record.priority;
    }
}
