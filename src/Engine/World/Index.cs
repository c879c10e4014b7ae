/*
 * Keeps the world's objects findable by name and tag, and components by kind, without walking the
 * scenes. Every entry remembers its own slot in its list, so joining and leaving need no search.
 * Removal fills the gap with the last entry, so the lists lose their order; the comparer below can
 * sort objects or components back into hierarchy order. It reads the present parents and sibling
 * places, so the tree must not change during a sort.
 */
namespace Kestrin.Engine;

/// <summary>Objects of the world by name and tag, components by type, kept up to date instead of searched.</summary>
static class Index
{
    internal static readonly ByText Names = new NameIndex(),
        Tags = new TagIndex();

    /// <summary>
    /// Called when an object becomes part of the world, active or not. Children are not entered
    /// here: they come through their own flags.
    /// </summary>
    internal static void Enter(SceneObject o)
    {
        Names.Add(o);
        Tags.Add(o);
        foreach (var component in o.Components)
            Enter(component);
    }

    internal static void Leave(SceneObject o)
    {
        Names.Remove(o);
        Tags.Remove(o);
        foreach (var component in o.Components)
            Leave(component);
    }

    internal static void Enter(Component component)
    {
        if (component.LivingPlace >= 0 || component.Doomed)
            return;
        var living = component.Kind.Living;
        component.LivingPlace = living.Count;
        living.Add(component);
    }

    internal static void Leave(Component component)
    {
        var place = component.LivingPlace;
        if (place < 0)
            return;
        // The last one takes the freed slot: from [a, b, c] without a remains [c, b], and c now
        // remembers 0. The -1 has to be written last, because the leaving component may itself be
        // the last one.
        var living = component.Kind.Living;
        living[place] = living[^1];
        living[place].LivingPlace = place;
        living.RemoveAt(living.Count - 1);
        component.LivingPlace = -1;
    }

    internal static void Clear()
    {
        Names.Clear();
        Tags.Clear();
    }

    internal abstract class ByText
    {
        readonly Dictionary<string, List<SceneObject>> lists = [];

        protected abstract string Key(SceneObject o);
        protected abstract ref int Place(SceneObject o);

        internal void Add(SceneObject o)
        {
            // An empty name or tag is not listed; its place stays -1, so a later removal does
            // nothing.
            var key = Key(o);
            if (key.Length == 0 || Place(o) >= 0)
                return;
            if (!lists.TryGetValue(key, out var list))
                lists.Add(key, list = []);
            Place(o) = list.Count;
            list.Add(o);
        }

        internal void Remove(SceneObject o)
        {
            var place = Place(o);
            if (place < 0)
                return;
            // Looks under the present key, so a name or tag may only change between removal and
            // adding, as the setters of SceneObject do.
            var list = lists[Key(o)];
            list[place] = list[^1];
            Place(list[place]) = place;
            list.RemoveAt(list.Count - 1);
            Place(o) = -1;
        }

        /// <summary>
        /// The live list, not a copy; null for a key never listed, but possibly empty once its
        /// objects have left.
        /// </summary>
        internal List<SceneObject>? this[string key] => lists.GetValueOrDefault(key);

        internal void Clear() => lists.Clear();
    }

    sealed class NameIndex : ByText
    {
        protected override string Key(SceneObject o) => o.Name;

        protected override ref int Place(SceneObject o) => ref o.NamePlace;
    }

    sealed class TagIndex : ByText
    {
        protected override string Key(SceneObject o) => o.Tag;

        protected override ref int Place(SceneObject o) => ref o.TagPlace;
    }
}

/// <summary>Survivors first, then scenes in load order; parents before children, depth first.</summary>
sealed class HierarchyOrder : IComparer<SceneObject>, IComparer<Component>
{
    internal static readonly HierarchyOrder Instance = new();

    public int Compare(Component? a, Component? b) =>
        a!.Object == b!.Object
            ? a.Object.Components.IndexOf(a).CompareTo(b.Object.Components.IndexOf(b))
            : Compare(a.Object, b.Object);

    public int Compare(SceneObject? a, SceneObject? b)
    {
        if (a == b)
            return 0;
        int depthA = Depth(a!),
            depthB = Depth(b!);
        SceneObject x = a!,
            y = b!;
        // Lifts the deeper one to the other's depth. If both then meet, one stands above the
        // other, and the smaller depth comes first.
        for (var i = depthA; i > depthB; i--)
            x = x.Parent!;
        for (var i = depthB; i > depthA; i--)
            y = y.Parent!;
        if (x == y)
            return depthA.CompareTo(depthB);
        // Climbs in step until both are siblings below one parent, or both are roots.
        while (x.Parent != y.Parent)
            (x, y) = (x.Parent!, y.Parent!);
        if (x.Parent is { } parent)
            return Place(parent, x).CompareTo(Place(parent, y));
        if (x.Home != y.Home)
            return World.PlaceOf(x.Home).CompareTo(World.PlaceOf(y.Home));
        return x.Home == null ? 0 : x.Home.RootList.IndexOf(x).CompareTo(x.Home.RootList.IndexOf(y));
    }

    static int Depth(SceneObject o)
    {
        var depth = 0;
        for (var at = o.Parent; at != null; at = at.Parent)
            depth++;
        return depth;
    }

    /// <summary>
    /// Numbers all siblings at once, and again only after a change has reset the flag, so a long
    /// sort does not search the child list at each comparison.
    /// </summary>
    static int Place(SceneObject parent, SceneObject child)
    {
        if (!parent.SiblingsNumbered)
        {
            for (var i = 0; i < parent.ChildList.Count; i++)
                parent.ChildList[i].SiblingPlace = i;
            parent.SiblingsNumbered = true;
        }
        return child.SiblingPlace;
    }
}
