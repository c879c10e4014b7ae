namespace Kestrin.Engine;

/// <summary>
/// A named node of a scene with its components and children. It lives in the world when its root belongs to a scene;
/// otherwise it is a template: readable, copyable, found by no search, and without running hooks.
/// </summary>
public sealed class SceneObject : EngineObject
{
    internal readonly List<Component> Components = new(2);
    internal readonly List<SceneObject> ChildList = [];

    /// <summary>Rises whenever what stands above an object may have changed.</summary>
    internal static int Moves;

    internal int NamePlace = -1,
        TagPlace = -1,
        SiblingPlace;
    internal bool SiblingsNumbered;
    internal bool Doomed;
    internal Scene? Home;

    /// <summary>The scene file that this root stands in. It lasts when the object is kept over loads.</summary>
    internal string? File;
    string name,
        tag = "";
    bool activeSelf = true;

    /// <summary>A new object in the active scene, or below the given parent.</summary>
    public SceneObject(string name = "New Object", SceneObject? parent = null)
        : this(name, (object?)null)
    {
        if (parent != null)
            SetParent(parent, keepWorld: false);
        else
            (World.Active ?? World.Survivors).Take(this);
    }

    SceneObject(string name, object? _)
    {
        this.name = name;
        Transform = (Transform)Attach(ComponentType.Of(typeof(Transform)));
    }

    /// <summary>An object outside the world: the root of a template, or of a scene that is being put together.</summary>
    public static SceneObject Template(string name) => new(name, (object?)null);

    public Transform Transform { get; }
    public SceneObject? Parent { get; internal set; }
    public IReadOnlyList<SceneObject> Children => ChildList;
    public IReadOnlyList<Component> AllComponents => Components;
    public SceneObject Root => Parent?.Root ?? this;
    public Scene? Scene => Root.Home;

    /// <summary>From 0 to 31: see <see cref="Layers"/>.</summary>
    public int Layer { get; set; }

    /// <summary>Its root belongs to a scene.</summary>
    public bool InWorld { get; private set; }

    /// <summary>Destroyed, or below something destroyed, but still there until the end of the frame.</summary>
    public bool Dying { get; private set; }

    /// <summary>Its own flag and those of all its ancestors are on, and it is part of the world.</summary>
    public bool ActiveInHierarchy { get; private set; }

    public bool ActiveSelf => activeSelf;

    public override string Name
    {
        get => name;
        set
        {
            if (name == value)
                return;
            RefuseOtherThreads();
            if (InWorld)
                Index.Names.Remove(this);
            name = value ?? "";
            if (InWorld)
                Index.Names.Add(this);
        }
    }

    public string Tag
    {
        get => tag;
        set
        {
            if (tag == value)
                return;
            RefuseOtherThreads();
            if (InWorld)
                Index.Tags.Remove(this);
            tag = value ?? "";
            if (InWorld)
                Index.Tags.Add(this);
        }
    }

    /// <summary>The names from the root down, for logs and for drive scripts.</summary>
    public string Path => Parent == null ? name : $"{Parent.Path}/{name}";

    public void SetActive(bool on)
    {
        if (activeSelf == on)
            return;
        RefuseOtherThreads();
        activeSelf = on;
        Refresh();
    }

    /// <summary>Moves it below another object, or to the top of its scene. Templates stay templates below nothing.</summary>
    public void SetParent(SceneObject? parent, bool keepWorld = true)
    {
        if (Parent == parent)
            return;
        RefuseOtherThreads();
        parent?.RefuseOtherThreads();
        for (var above = parent; above != null; above = above.Parent)
            if (above == this)
            {
                Log.Error($"{Path} can't be moved below itself");
                return;
            }
        var scene = Scene;
        var (position, rotation, scale) = keepWorld ? (Transform.Position, Transform.Rotation, Transform.WorldScale) : default;
        Leave();
        Moves++;
        Parent = parent;
        if (parent != null)
        {
            parent.ChildList.Add(this);
            parent.SiblingsNumbered = false;
        }
        else if (scene != null)
        {
            Home = scene;
            scene.RootList.Add(this);
        }
        Transform.Touch();
        if (keepWorld)
            Transform.Place(position, rotation, scale);
        if (ActiveInHierarchy)
            Transform.TellRehung();
        Refresh();
    }

    /// <summary>Changes the order among its siblings.</summary>
    public void SetSiblingIndex(int index)
    {
        RefuseOtherThreads();
        var list = Parent?.ChildList ?? Home?.RootList;
        if (list == null || !list.Remove(this))
            return;
        list.Insert(Math.Clamp(index, 0, list.Count), this);
        if (Parent != null)
            Parent.SiblingsNumbered = false;
        if (ActiveInHierarchy)
            Transform.TellRehung();
    }

    /// <summary>Templates belong to nobody: whoever makes one may change it.</summary>
    internal void RefuseOtherThreads()
    {
        if (InWorld)
            World.RefuseOtherThreads();
    }

    internal void Leave()
    {
        if (Parent != null)
        {
            Parent.ChildList.Remove(this);
            Parent.SiblingsNumbered = false;
        }
        Home?.RootList.Remove(this);
        Home = null;
    }

    public T Add<T>()
        where T : Component, new() => (T)Add(typeof(T));

    public Component Add(Type type)
    {
        RefuseOtherThreads();
        var component = Attach(ComponentType.Of(type));
        Moves++;
        if (InWorld)
            Index.Enter(component);
        if (ActiveInHierarchy)
            World.Wake(component);
        return component;
    }

    internal Component Attach(ComponentType kind)
    {
        var component = kind.Make();
        component.Kind = kind;
        component.Object = this;
        component.Sequence = World.NextNumber();
        Components.Add(component);
        return component;
    }

    public T? Get<T>()
        where T : class
    {
        foreach (var component in Components)
            if (component is T wanted)
                return wanted;
        return null;
    }

    public Component? Get(Type type)
    {
        foreach (var component in Components)
            if (type.IsInstanceOfType(component))
                return component;
        return null;
    }

    public List<T> GetAll<T>()
        where T : class
    {
        var found = new List<T>();
        foreach (var component in Components)
            if (component is T wanted)
                found.Add(wanted);
        return found;
    }

    public T GetOrAdd<T>()
        where T : Component, new() => Get<T>() ?? Add<T>();

    /// <summary>The first on this object or below it, parents before children. Inactive ones, judged from here down, only when asked.</summary>
    public T? Below<T>(bool inactive = false)
        where T : class
    {
        if (!inactive && !activeSelf)
            return null;
        if (Get<T>() is { } here)
            return here;
        foreach (var child in ChildList)
            if (child.Below<T>(inactive) is { } found)
                return found;
        return null;
    }

    public List<T> AllBelow<T>(bool inactive = false)
        where T : class
    {
        var found = new List<T>();
        AllBelow(found, inactive);
        return found;
    }

    public void AllBelow<T>(List<T> into, bool inactive = false)
        where T : class
    {
        if (!inactive && !activeSelf)
            return;
        foreach (var component in Components)
            if (component is T wanted)
                into.Add(wanted);
        foreach (var child in ChildList)
            child.AllBelow(into, inactive);
    }

    /// <summary>The nearest on this object or above it, whatever is active.</summary>
    public T? Above<T>()
        where T : class
    {
        for (var at = this; at != null; at = at.Parent)
            if (at.Get<T>() is { } found)
                return found;
        return null;
    }

    /// <summary>A child by its path of names ("Icon/Sprite"), inactive ones included.</summary>
    public SceneObject? Child(string path)
    {
        var at = this;
        foreach (var part in path.Split('/'))
        {
            at = at.ChildList.Find(child => child.name == part);
            if (at == null)
                return null;
        }
        return at;
    }

    /// <summary>The first below this object with this name, depth first, inactive ones included.</summary>
    public SceneObject? FindBelow(string wanted)
    {
        foreach (var child in ChildList)
            if (child.name == wanted)
                return child;
            else if (child.FindBelow(wanted) is { } found)
                return found;
        return null;
    }

    public bool IsBelow(SceneObject other)
    {
        for (var at = Parent; at != null; at = at.Parent)
            if (at == other)
                return true;
        return false;
    }

    public void SetLayerBelow(int layer)
    {
        Layer = layer;
        foreach (var child in ChildList)
            child.SetLayerBelow(layer);
    }

    /// <summary>Calls the method of this name on every component of this one object that has it, whatever is active.</summary>
    public void Send(string method, object? arg = null, bool required = false)
    {
        var received = false;
        foreach (var component in Components.ToArray())
        {
            if (Methods.Find(component.GetType(), method, arg == null ? 0 : 1) is not { } found)
                continue;
            received = true;
            World.Guard(component, method, () => found.Invoke(component, [arg]));
        }
        if (required && !received)
            Log.Error($"{Path}: nobody has the method '{method}'");
    }

    /// <summary>Brings the cached flags of the subtree up to date, then runs the hooks that follow from the change.</summary>
    internal void Refresh()
    {
        var was = ActiveInHierarchy;
        var changed = Flags();
        if (!changed)
            return;
        if (ActiveInHierarchy && !was)
            World.Wake(this);
        else if (was && !ActiveInHierarchy)
            World.Sleep(this);
    }

    /// <summary>Brings the flags up to date without running hooks.</summary>
    internal void Announce() => Flags();

    bool Flags()
    {
        var inWorld = Parent?.InWorld ?? Home != null;
        var dying = Doomed || Parent is { Dying: true };
        var active = inWorld && activeSelf && (Parent?.ActiveInHierarchy ?? true);
        if (inWorld == InWorld && dying == Dying && active == ActiveInHierarchy)
            return false;
        if (inWorld != InWorld)
        {
            InWorld = inWorld;
            if (inWorld)
                Index.Enter(this);
            else
                Index.Leave(this);
        }
        ActiveInHierarchy = active;
        if (dying != Dying)
        {
            Dying = dying;
            foreach (var component in Components)
                World.Enroll(component);
        }
        foreach (var child in ChildList)
            child.Flags();
        return true;
    }

    public override string ToString() => Path;
}
