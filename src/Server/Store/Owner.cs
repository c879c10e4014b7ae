using System.Text.Json;

namespace Kestrin.Server;

/// <summary>
/// All that is stored under one number: an account, a guild, or the world itself (0). Operations change it freely; the store
/// finds out what changed and writes that. An owner must not be kept beyond the operation that asked for it.
/// </summary>
public class Owner(long no)
{
    readonly Dictionary<(string Kind, long Key), byte[]> rows = [];
    readonly Dictionary<Type, object> documents = [];
    readonly HashSet<Type> used = [];

    public long No => no;

    /// <summary>
    /// One of the stored rows can't be read, and this empty owner stands in for them in the lists of other players. It is never
    /// written: nobody plays such an account, and such a guild is closed.
    /// </summary>
    public bool IsDamaged { get; internal init; }

    /// <summary>
    /// What a feature keeps for this owner, as an object of the feature's own class, new at first. Its public fields and
    /// properties are stored under the name in the class's <see cref="StoredAttribute"/>.
    /// </summary>
    public T Get<T>()
        where T : class, new()
    {
        if (!documents.TryGetValue(typeof(T), out var document))
            documents[typeof(T)] = document = Read<T>(Stored.NameOf(typeof(T))).FirstOrDefault() ?? new T();
        used.Add(typeof(T));
        return (T)document;
    }

    /// <summary>Takes a row that was read from the file.</summary>
    internal void Load(string kind, long key, byte[] data) => rows[(kind, key)] = data;

    /// <summary>Reads all rows now, where <see cref="Get{T}"/> would read each when it is first asked for.</summary>
    /// <exception cref="DamagedRowException">One of them can't be read.</exception>
    internal virtual void ReadAll() => ReadDocuments(except: []);

    /// <summary>Adds what is no longer as it was stored; from then on it counts as stored.</summary>
    internal virtual void CollectChanges(List<RowChange> changes)
    {
        if (IsDamaged)
            return;
        foreach (var type in used)
            Write(changes, Stored.NameOf(type), 0, documents[type]);
        used.Clear();
    }

    private protected void ReadDocuments(ICollection<string> except)
    {
        foreach (var ((kind, _), data) in rows.Where(row => !except.Contains(row.Key.Kind)))
        {
            var document = Parse(kind, data, null);
            documents[document.GetType()] = document;
        }
    }

    private protected List<T> Read<T>(string kind) =>
        [.. rows.Where(row => row.Key.Kind == kind).Select(row => (T)Parse(kind, row.Value, typeof(T)))];

    private protected void Write(List<RowChange> changes, string kind, long key, object value)
    {
        var data = Stored.Write(value);
        if (rows.TryGetValue((kind, key), out var stored) && data.AsSpan().SequenceEqual(stored))
            return;
        rows[(kind, key)] = data;
        changes.Add(new RowChange(No, kind, key, data));
    }

    /// <summary>Writes a whole list of records, each in a row of its own; rows that are no longer in it go.</summary>
    private protected void Write<T>(List<RowChange> changes, string kind, List<T> list, Func<T, long> keyOf)
        where T : class
    {
        foreach (var record in list)
            Write(changes, kind, keyOf(record), record);
        var kept = list.Select(keyOf).ToHashSet();
        foreach (var gone in rows.Keys.Where(row => row.Kind == kind && !kept.Contains(row.Key)).ToList())
        {
            rows.Remove(gone);
            changes.Add(new RowChange(No, kind, gone.Key, null));
        }
    }

    /// <param name="type">Without one, the class that is stored under the row's name.</param>
    object Parse(string kind, byte[] data, Type? type)
    {
        try
        {
            return Stored.Read(data, type ?? Stored.ClassOf(kind));
        }
        catch (JsonException e)
        {
            throw new DamagedRowException(No, kind, e.Message);
        }
    }
}

/// <param name="Data">Null when the row is gone.</param>
readonly record struct RowChange(long Owner, string Kind, long Key, byte[]? Data);
