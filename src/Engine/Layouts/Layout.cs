namespace Kestrin.Engine;

/// <summary>
/// Places its children. Those count whose own flag is on and that are not being destroyed; the layout itself may be hidden.
/// Names, flags and sizes are read in the call, and positions are final when it returns.
/// </summary>
public abstract class Layout : Component
{
    static readonly List<Layout> pending = [];

    /// <summary>By name (<see cref="NameOrder"/>), else as they stand.</summary>
    public bool Sorted = true;

    bool isPending;

    /// <summary>Asks for a new layout before this frame is drawn.</summary>
    public bool RepositionPending
    {
        get => isPending;
        set
        {
            if (value && !isPending)
                pending.Add(this);
            isPending = value;
        }
    }

    public override void OnStarted() => Reposition();

    public abstract void Reposition();

    /// <summary>What is to be placed, in order.</summary>
    public List<Transform> GetChildList()
    {
        var list = new List<Transform>();
        foreach (var child in Object.Children)
            if (child.ActiveSelf)
                list.Add(child.Transform);
        return Sorted ? [.. list.OrderBy(child => child.Name, NameOrder.Instance)] : list;
    }

    internal static void Step()
    {
        for (var i = 0; i < pending.Count; i++)
        {
            var layout = pending[i];
            if (!layout.isPending || !layout.Lives() || layout.Object.Dying)
                continue;
            layout.isPending = false;
            World.Guard(layout, nameof(Reposition), layout.Reposition);
        }
        pending.Clear();
    }
}
