using System.Text.Json;
using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>
/// All that is stored under one number: an account, a guild, or the world itself (0). Operations change it freely; the store
/// finds out what changed and writes that. An owner must not be kept beyond the operation that asked for it.
/// </summary>
public class Owner(long no)
{
    static readonly JsonSerializerOptions Json = new() { IncludeFields = true, IgnoreReadOnlyFields = true };

    readonly Dictionary<(string Kind, long Key), Row> rows = [];
    readonly Dictionary<Type, object> documents = [];
    readonly HashSet<Type> used = [];
    int pass;

    public long No => no;

    internal bool IsNew => rows.Count == 0;

    /// <summary>
    /// What a feature keeps for this owner, as an object of the feature's own class, new at first. Its public fields and
    /// properties are stored under the name of the class.
    /// </summary>
    public T Get<T>()
        where T : class, new()
    {
        used.Add(typeof(T));
        if (documents.TryGetValue(typeof(T), out var document))
            return (T)document;
        var found = rows.TryGetValue((typeof(T).Name, 0), out var row) ? JsonSerializer.Deserialize<T>(row.Data, Json) : null;
        documents[typeof(T)] = found ??= new T();
        return found;
    }

    /// <summary>Takes a row that was read from the file.</summary>
    internal void Load(string kind, long key, byte[] data) => rows[(kind, key)] = new Row(data);

    /// <summary>Called when all rows are there.</summary>
    internal virtual void Loaded() { }

    /// <summary>Adds what is no longer as it was stored; from then on it counts as stored.</summary>
    internal void CollectChanges(Changes changes)
    {
        pass++;
        WriteRows(changes);
        foreach (var type in used)
            Write(changes, type.Name, 0, JsonSerializer.SerializeToUtf8Bytes(documents[type], type, Json));
        used.Clear();
    }

    /// <summary>Writes what isn't kept in documents.</summary>
    private protected virtual void WriteRows(Changes changes) { }

    private protected IEnumerable<byte[]> Read(string kind) =>
        rows.Where(row => row.Key.Kind == kind).Select(row => row.Value.Data);

    private protected void Write(Changes changes, string kind, long key, ReadOnlySpan<byte> data)
    {
        if (!rows.TryGetValue((kind, key), out var row))
            rows[(kind, key)] = row = new Row([]);
        row.Pass = pass;
        if (row.Data.Length == data.Length && data.SequenceEqual(row.Data))
            return;
        row.Data = data.ToArray();
        changes.Rows.Add(new RowChange(No, kind, key, row.Data));
    }

    /// <summary>Writes a whole list of records, each in a row of its own; rows that are no longer in it go.</summary>
    private protected void Write<T>(Changes changes, string kind, List<T> list, Func<T, long> key)
        where T : Protocol
    {
        foreach (var record in list)
        {
            changes.Buffer.Clear();
            record.Fields(changes.Buffer);
            Write(changes, kind, key(record), changes.Buffer.Written);
        }
        foreach (var (gone, row) in rows)
        {
            if (gone.Kind != kind || row.Pass == pass)
                continue;
            rows.Remove(gone);
            changes.Rows.Add(new RowChange(No, kind, gone.Key, null));
        }
    }

    sealed class Row(byte[] data)
    {
        public byte[] Data = data;

        /// <summary>The last pass in which it was still there.</summary>
        public int Pass;
    }
}

/// <summary>What the store has to write, and the bytes in which records are compared with what is stored.</summary>
sealed class Changes
{
    public readonly List<RowChange> Rows = [];
    public readonly Wire Buffer = Wire.Writer(1 << 14);
}

/// <param name="Data">Null when the row is gone.</param>
readonly record struct RowChange(long Owner, string Kind, long Key, byte[]? Data);
