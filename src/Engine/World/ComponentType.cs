using System.Reflection;

namespace Kestrin.Engine;

/// <summary>What the world must know of a component class, found once by reflection.</summary>
public sealed class ComponentType
{
    static readonly Dictionary<Type, ComponentType> types = [];
    static readonly Dictionary<Type, List<ComponentType>> heirs = [];

    /// <summary>All components of exactly this class in the world, in no order.</summary>
    internal readonly List<Component> Living = [];

    public Type Type { get; }
    public int Order { get; }
    internal bool HasFrame { get; }
    internal bool HasLate { get; }
    internal bool HasOverlay { get; }
    internal bool HasContacts { get; }
    internal bool ContactsNeedBody { get; }

    ComponentType(Type type)
    {
        if (type.IsAbstract || type.GetConstructor(Type.EmptyTypes) == null)
            throw new ArgumentException($"{type.Name} can't be added to an object: it is abstract or has no plain constructor.");
        Type = type;
        Order = (int)(type.GetCustomAttribute<OrderAttribute>(inherit: true)?.Step ?? HookOrder.Usual);
        HasFrame = Overrides(nameof(Component.OnFrame));
        HasLate = Overrides(nameof(Component.OnLate));
        HasOverlay = Overrides(nameof(Component.OnOverlay));
        HasContacts =
            Overrides(nameof(Component.OnTriggerEnter))
            || Overrides(nameof(Component.OnTriggerStay))
            || Overrides(nameof(Component.OnTriggerExit));
        ContactsNeedBody = type.IsDefined(typeof(ContactsNeedBodyAttribute), inherit: true);
    }

    public static ComponentType Of(Type type)
    {
        if (types.TryGetValue(type, out var known))
            return known;
        known = new ComponentType(type);
        types.Add(type, known);
        foreach (var (wanted, list) in heirs)
            if (type.IsAssignableTo(wanted))
                list.Add(known);
        return known;
    }

    /// <summary>The classes that are, derive from or implement the given one, as far as they have been used.</summary>
    internal static List<ComponentType> HeirsOf(Type wanted) =>
        heirs.TryGetValue(wanted, out var list) ? list : FindHeirs(wanted);

    // On its own, because the query's closure would cost garbage at every call.
    static List<ComponentType> FindHeirs(Type wanted)
    {
        var list = types.Values.Where(t => t.Type.IsAssignableTo(wanted)).ToList();
        heirs.Add(wanted, list);
        return list;
    }

    // Hundreds of classes are needed at the start, so a compiled factory for each would take longer than it saves.
    internal Component Make() => (Component)Activator.CreateInstance(Type)!;

    public bool Overrides(string hook) =>
        Type.GetMethod(hook, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)!.DeclaringType
        != typeof(Component);
}
