/*
 * Copies, destroys and searches what lives in the world. Destruction has two halves: Doom takes an
 * object or component out of the lists it hangs in at once, and Finish later stops tasks,
 * disables, calls OnDestroyed and marks everything Destroyed. Destroy leaves the second half to
 * StepDestruction by way of doomed, a timed Destroy waits in laterDoomed first, and DestroyNow
 * does both in one call. Searches pass over inactive and dying objects and go by hierarchy order,
 * save Gather, which takes active components as they come.
 */
using System.Numerics;

namespace Kestrin.Engine;

public static partial class World
{
    static readonly List<EngineObject> doomed = [];
    static readonly List<(EngineObject What, double Due, bool IsTrueTime)> laterDoomed = [];

    /// <summary>
    /// A copy of a template or of a living object, with everything below it; created and enabled hooks have run when this
    /// returns. Without a parent it joins the active scene where the source stands.
    /// </summary>
    public static SceneObject Copy(
        SceneObject source,
        SceneObject? parent = null,
        Vector3? position = null,
        Quaternion? rotation = null
    )
    {
        RefuseOtherThreads();
        var copy = Copier.Copy(source);
        Place(copy, source, parent, position, rotation);
        return copy;
    }

    /// <summary>The copy of this component, on a copy of its whole object.</summary>
    public static T Copy<T>(T source, SceneObject? parent = null)
        where T : Component
    {
        RefuseOtherThreads();
        // The copy's components stand in the source's order, so the index alone finds the twin:
        // index 2 there is index 2 here.
        var copy = Copier.Copy(source.Object);
        // Looked up before the hooks run, which may remove others beside it.
        var twin = copy.Components[source.Object.Components.IndexOf(source)];
        Place(copy, source.Object, parent);
        return (T)twin;
    }

    /// <summary>
    /// Name and pose are set before the copy joins a scene or parent, since its hooks run on
    /// joining. Position and rotation are world values, turned into the parent's space: x = 12
    /// under an unturned, unscaled parent at x = 10 becomes 2. When they are left out, the copy's
    /// own local values stand.
    /// </summary>
    static void Place(
        SceneObject copy,
        SceneObject source,
        SceneObject? parent,
        Vector3? position = null,
        Quaternion? rotation = null
    )
    {
        copy.Name = source.Name + "(Clone)";
        if (position is { } place)
            copy.Transform.LocalPosition = parent == null ? place : parent.Transform.FromWorld(place);
        if (rotation is { } turn)
            copy.Transform.LocalRotation = parent == null ? turn : Quaternion.Inverse(parent.Transform.Rotation) * turn;
        if (parent == null)
            (Active ?? Survivors).Take(copy);
        else
            copy.SetParent(parent, keepWorld: false);
    }

    /// <summary>
    /// From now on nothing of it runs or is drawn and no search finds it; at the end of the frame it is gone. References to it
    /// live until then.
    /// </summary>
    public static void Destroy(EngineObject? x)
    {
        if (!x.Lives())
            return;
        RefuseOtherThreads();
        // Doom says no to what is doomed already, so an object or component is listed only once.
        if (Doom(x))
            doomed.Add(x);
    }

    /// <param name="inTrueTime">The seconds pass as on the wall, however fast the game runs: sounds.</param>
    public static void Destroy(EngineObject? x, double seconds, bool inTrueTime = false)
    {
        if (!x.Lives())
            return;
        RefuseOtherThreads();
        // The deadline is fixed now, on the chosen clock: 3 seconds asked at game time 12 fall due
        // at 15. Nothing is doomed until then.
        laterDoomed.Add((x, (inTrueTime ? Clock.SinceStart : Clock.GameTime) + seconds, inTrueTime));
    }

    public static void DestroyNow(EngineObject? x)
    {
        if (!x.Lives())
            return;
        RefuseOtherThreads();
        // The answer is ignored: what an earlier Destroy doomed must still go now, and then leaves
        // the list.
        Doom(x);
        doomed.Remove(x);
        Finish(x);
    }

    static bool Doom(EngineObject x)
    {
        switch (x)
        {
            case SceneObject { Doomed: false } o:
                o.Doomed = true;
                if (o.Parent is { } parent)
                {
                    parent.ChildList.Remove(o);
                    parent.SiblingsNumbered = false;
                }
                else
                    o.Home?.RootList.Remove(o);
                o.Refresh();
                return true;
            // A transform isn't doomed by itself, as every object has exactly one; it gets false
            // below.
            case Component { Doomed: false } component and not Engine.Transform:
                component.Doomed = true;
                component.Object.Components.Remove(component);
                Index.Leave(component);
                Enroll(component);
                return true;
            case SceneObject or Component:
                return false;
            default:
                // Other kinds carry no Doomed mark, so a repeated Destroy lists them again; the
                // Destroyed check in Finish lets only the first through.
                return true;
        }
    }

    static void StepDestruction()
    {
        for (var i = 0; i < laterDoomed.Count; i++)
        {
            var (what, due, isTrueTime) = laterDoomed[i];
            if ((isTrueTime ? Clock.SinceStart : Clock.GameTime) < due)
                continue;
            Destroy(what);
            // Stepping back keeps the next entry from being skipped: once index 0 is removed its
            // successor stands there, and i goes to -1 and back to 0.
            laterDoomed.RemoveAt(i--);
        }
        // Hooks that run here may destroy more.
        for (var i = 0; i < doomed.Count; i++)
            Finish(doomed[i]);
        doomed.Clear();
    }

    static void Finish(EngineObject x)
    {
        if (x.Destroyed)
            return;
        if (x is Component component)
            Finish([component], []);
        else if (x is SceneObject o)
        {
            // The tree is listed before any hook runs, so hooks that move children don't change
            // what is finished.
            var components = new List<Component>();
            CollectAll(o, components);
            var objects = new List<SceneObject>();
            CollectObjects(o, objects);
            Finish(components, objects);
        }
        else
        {
            x.Destroyed = true;
            (x as IDisposable)?.Dispose();
        }
    }

    /// <summary>
    /// Each phase covers the whole batch before the next begins, so an OnDestroyed hook finds its
    /// neighbours' tasks stopped and Disable already called on them, while this pass has marked
    /// none of them Destroyed yet.
    /// </summary>
    static void Finish(List<Component> components, List<SceneObject> objects)
    {
        foreach (var component in components)
            TaskHandle.StopAll(component);
        foreach (var component in components)
            Disable(component);
        foreach (var component in components)
        {
            if (!component.Created || component.Destroyed)
                continue;
            // Cleared before the call, so a hook that destroys its own component isn't called a
            // second time.
            component.Created = false;
            try
            {
                component.OnDestroyed();
            }
            catch (Exception e)
            {
                Report(component, nameof(Component.OnDestroyed), e);
            }
        }
        foreach (var component in components)
        {
            component.Destroyed = true;
            Index.Leave(component);
            DelayedCalls.Cancel(component, null);
        }
        foreach (var o in objects)
        {
            o.Destroyed = true;
            Index.Leave(o);
        }
    }

    static void CollectObjects(SceneObject o, List<SceneObject> into)
    {
        into.Add(o);
        foreach (var child in o.ChildList)
            CollectObjects(child, into);
    }

    // --- searches: active objects only ---

    /// <summary>The first active object of this name.</summary>
    public static SceneObject? Find(string name) => First(Index.Names[name]);

    public static SceneObject? FindByTag(string tag, Predicate<SceneObject>? fits = null) => First(Index.Tags[tag], fits);

    public static List<SceneObject> FindAllByTag(string tag)
    {
        var found = Index.Tags[tag]?.Where(IsThere).ToList() ?? [];
        found.Sort(HierarchyOrder.Instance);
        return found;
    }

    public static T? Find<T>()
        where T : class
    {
        // One pass keeps the earliest in the hierarchy, with no list to build or sort. Only the
        // object is checked, not whether the component itself is enabled.
        Component? first = null;
        foreach (var type in ComponentType.HeirsOf(typeof(T)))
        foreach (var component in type.Living)
            if (IsThere(component.Object) && (first == null || HierarchyOrder.Instance.Compare(component, first) < 0))
                first = component;
        return first as T;
    }

    public static List<T> FindAll<T>()
        where T : class
    {
        var found = new List<Component>();
        foreach (var type in ComponentType.HeirsOf(typeof(T)))
        foreach (var component in type.Living)
            if (IsThere(component.Object))
                found.Add(component);
        found.Sort(HierarchyOrder.Instance);
        // The cast goes through object because C# allows none straight from Component to T.
        return found.ConvertAll(component => (T)(object)component);
    }

    /// <summary>Everything of a kind that is active and enabled, in no order, without garbage: for parts of the engine, each frame.</summary>
    internal static void Gather<T>(List<T> into)
        where T : class
    {
        into.Clear();
        foreach (var type in ComponentType.HeirsOf(typeof(T)))
        foreach (var component in type.Living)
            if (component.IsActive)
                into.Add((T)(object)component);
    }

    static bool IsThere(SceneObject o) => o.ActiveInHierarchy && !o.Dying;

    /// <summary>
    /// Without a filter the call on fits yields null, which differs from false, so the object
    /// passes.
    /// </summary>
    static SceneObject? First(List<SceneObject>? list, Predicate<SceneObject>? fits = null)
    {
        SceneObject? first = null;
        if (list != null)
            foreach (var o in list)
                if (IsThere(o) && fits?.Invoke(o) != false && (first == null || HierarchyOrder.Instance.Compare(o, first) < 0))
                    first = o;
        return first;
    }
}
