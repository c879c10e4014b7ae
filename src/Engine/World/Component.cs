using System.Collections;

namespace Kestrin.Engine;

/// <summary>
/// A behaviour or property of a scene object. Hooks run in the order that <see cref="World.Step"/> describes; an error in
/// one is logged with its object and ends that call only.
/// </summary>
public abstract class Component : EngineObject, IRostered
{
    internal ComponentType Kind = null!;
    internal bool Created,
        Started,
        Running;
    internal int FramePlace,
        LatePlace,
        OverlayPlace,
        LivingPlace = -1;
    internal bool Doomed;
    internal List<TaskHandle>? Tasks;
    bool enabled = true;

    /// <summary>The object that this component belongs to.</summary>
    public SceneObject Object { get; internal set; } = null!;

    public Transform Transform => Object.Transform;

    /// <summary>The name of its object.</summary>
    public override string Name
    {
        get => Object.Name;
        set => Object.Name = value;
    }

    public int Order => Kind.Order;
    public long Sequence { get; internal set; }

    /// <summary>Whether frame and enabled hooks may run; tasks go on while it is off.</summary>
    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value)
                return;
            Object?.RefuseOtherThreads();
            enabled = value;
            if (Object == null || !Object.ActiveInHierarchy)
                return;
            if (value)
                World.Enable(this);
            else
                World.Disable(this);
        }
    }

    /// <summary>Enabled, on an active object.</summary>
    public bool IsActive => enabled && Object.ActiveInHierarchy && !Object.Dying && !Doomed;

    /// <summary>
    /// For parts of the engine: whether it takes part in the frame changed or may have changed. Off from the call that destroys
    /// it on. Runs before the hooks, whatever subclasses do in theirs.
    /// </summary>
    internal virtual void Attend(bool present) { }

    /// <summary>Once, when the object is first active in the hierarchy, also while the component is disabled.</summary>
    public virtual void OnCreated() { }

    public virtual void OnEnabled() { }

    /// <summary>Once, before the first frame hook, never inside the call that made the component.</summary>
    public virtual void OnStarted() { }

    public virtual void OnFrame() { }

    /// <summary>After movement, clips and contacts of this frame.</summary>
    public virtual void OnLate() { }

    public virtual void OnDisabled() { }

    public virtual void OnDestroyed() { }

    /// <summary>Draws with <see cref="Overlay"/> above everything else, once a frame.</summary>
    public virtual void OnOverlay() { }

    /// <summary>Switches its part of the overlay alone.</summary>
    public bool ShowsOverlay { get; set; } = true;

    /// <summary>The window gained or lost the focus.</summary>
    public virtual void OnFocus(bool focused) { }

    public virtual void OnQuit() { }

    /// <summary>Another collider has begun to overlap one of this object; one of the two is a trigger.</summary>
    public virtual void OnTriggerEnter(Collider other) { }

    /// <summary>Every frame while they overlap, the first one included.</summary>
    public virtual void OnTriggerStay(Collider other) { }

    public virtual void OnTriggerExit(Collider other) { }

    /// <summary>
    /// Starts the method of this name that returns an iterator; its first slice runs inside this call. Does nothing on an
    /// inactive object, and then counts as ended.
    /// </summary>
    public TaskHandle StartTask(string name, params object?[] args) =>
        Object.ActiveInHierarchy && !Object.Dying ? StartTask(Named(name, args).Steps, name) : TaskHandle.Nothing;

    public TaskHandle StartTask(IEnumerator steps, string name = "") => TaskHandle.Start(this, steps, name);

    /// <summary>
    /// The iterator of this name, to be waited for inside another task: it ends with its waiter, and can be stopped by name.
    /// </summary>
    public NamedSteps Named(string name, params object?[] args)
    {
        if (Methods.Find(GetType(), name, args.Length) is { } method && method.Invoke(this, args) is IEnumerator steps)
            return new NamedSteps(name, steps);
        Log.Error($"{Object.Path}: {GetType().Name} has no task '{name}'");
        return new NamedSteps(name, Array.Empty<object>().GetEnumerator());
    }

    /// <summary>Ends every running task of this name on this component; the slice that is running finishes first.</summary>
    public void StopTask(string name) => TaskHandle.StopNamed(this, name);

    public void StopTask(TaskHandle? task) => task?.Stop();

    public TaskHandle RestartTask(string name, params object?[] args)
    {
        StopTask(name);
        return StartTask(name, args);
    }

    public void StopAllTasks() => TaskHandle.StopAll(this);

    /// <summary>Calls the method once after this scaled time, at least a frame later, also when the object is off by then.</summary>
    public void CallLater(string method, double seconds) => DelayedCalls.Add(this, method, seconds);

    public void CancelCalls(string? method = null) => DelayedCalls.Cancel(this, method);

    public T? Get<T>()
        where T : class => Object.Get<T>();

    public T? Below<T>(bool inactive = false)
        where T : class => Object.Below<T>(inactive);

    public T? Above<T>()
        where T : class => Object.Above<T>();

    public override string ToString() => Object == null ? GetType().Name : $"{Object.Path} ({GetType().Name})";
}
