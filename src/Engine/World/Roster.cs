namespace Kestrin.Engine;

/// <summary>What a <see cref="Roster{T}"/> sorts by: the order number first, then who came first.</summary>
public interface IRostered
{
    int Order { get; }
    long Sequence { get; }
}

/// <summary>
/// Everything that gets a turn in one step of the frame, in order. An item that leaves during a walk is skipped, one that joins
/// waits for the next walk. Joining and leaving cost nothing until then, and a walk without changes allocates nothing. An error in
/// a turn is logged with its item and ends that turn only.
/// </summary>
/// <param name="turn">What an item does in its turn, for the log.</param>
public abstract class Roster<T>(string turn)
    where T : class, IRostered
{
    T?[] items = new T?[64];
    int count,
        holes;
    readonly List<T?> joined = [];

    /// <summary>
    /// Where an item remembers its place in this roster: 0 none, n its slot n - 1, -n its place n - 1 among the joined.
    /// </summary>
    protected abstract ref int Place(T item);

    protected abstract void Turn(T item);

    public int Count => count - holes + joined.Count;

    public void Add(T item)
    {
        ref var place = ref Place(item);
        if (place != 0)
            return;
        joined.Add(item);
        place = -joined.Count;
    }

    public void Remove(T item)
    {
        ref var place = ref Place(item);
        if (place > 0)
        {
            items[place - 1] = null;
            holes++;
        }
        else if (place < 0)
            joined[-place - 1] = null;
        place = 0;
    }

    public void Walk()
    {
        if (joined.Count > 0 || holes > 32 && holes > count / 4)
            Settle();
        var end = count;
        for (var i = 0; i < end; i++)
            if (items[i] is { } item)
                try
                {
                    Turn(item);
                }
                catch (Exception e)
                {
                    Log.Error($"{item}, {turn}", e);
                }
    }

    public void Clear()
    {
        foreach (var item in items)
            if (item != null)
                Place(item) = 0;
        foreach (var item in joined)
            if (item != null)
                Place(item) = 0;
        Array.Clear(items);
        joined.Clear();
        count = holes = 0;
    }

    void Settle()
    {
        var kept = 0;
        for (var i = 0; i < count; i++)
            if (items[i] is { } item)
                items[kept++] = item;
        Array.Clear(items, kept, count - kept);
        holes = 0;

        joined.RemoveAll(item => item == null);
        joined.Sort(Compare!);
        count = kept + joined.Count;
        if (count > items.Length)
            Array.Resize(ref items, Math.Max(count, items.Length * 2));

        // Merged from the back, so that the usual case, newcomers behind all others, moves nothing.
        for (int old = kept - 1, young = joined.Count - 1, to = count - 1; young >= 0; to--)
            items[to] = old >= 0 && Compare(items[old]!, joined[young]!) > 0 ? items[old--] : joined[young--];
        joined.Clear();
        for (var i = 0; i < count; i++)
            Place(items[i]!) = i + 1;
    }

    static int Compare(T a, T b)
    {
        var byOrder = a.Order.CompareTo(b.Order);
        return byOrder != 0 ? byOrder : a.Sequence.CompareTo(b.Sequence);
    }
}
