namespace Kestrin.Data;

/// <summary>Changes to an account, collected by the kind of record.</summary>
public sealed class _USER_MOD_INFO
{
    public readonly Dictionary<Type, object> modDic = [];

    /// <summary>The changes of one kind; none when something else is kept under that kind.</summary>
    [Obsolete(Uncalled.SoFar)]
    public _MOD_INFO<T>? Mod<T>()
        where T : class
    {
        if (!modDic.TryGetValue(typeof(T), out var changes))
            modDic[typeof(T)] = changes = new _MOD_INFO<T>();
        return changes as _MOD_INFO<T>;
    }
}

/// <summary>Changes to records of one kind. The lists come into being with their first entry, and reading an empty one gives none.</summary>
public sealed class _MOD_INFO<T>
    where T : class
{
    List<T>? insert,
        update,
        result,
        deleteClass;
    List<long>? deleteLong,
        deleteResult;

    public int InsertCount => insert?.Count ?? 0;

    public List<T>? Insert() => insert;

    public List<T>? Update() => update;

    /// <summary>Records to report back.</summary>
    public List<T>? Result() => NotEmpty(result);

    public List<T>? Delete() => deleteClass;

    public List<long>? DeleteLong() => deleteLong;

    /// <summary>Numbers to report back as deleted.</summary>
    public List<long>? DeleteResult() => NotEmpty(deleteResult);

    public void Insert(T record) => (insert ??= []).Add(record);

    public void Update(T record) => AddOnce(update ??= [], record);

    public void Delete(T record) => AddOnce(deleteClass ??= [], record);

    public void Delete(long number)
    {
        deleteLong ??= [];
        if (!deleteLong.Contains(number))
            deleteLong.Add(number);
    }

    public void Result(T record) => (result ??= []).Add(record);

    public void Result(List<T> records) => (result ??= []).AddRange(records);

    public void DeleteResult(long number) => (deleteResult ??= []).Add(number);

    public void DeleteResult(List<long> numbers) => (deleteResult ??= []).AddRange(numbers);

    static void AddOnce(List<T> records, T record)
    {
        if (!records.Exists(known => ReferenceEquals(known, record)))
            records.Add(record);
    }

    static List<TItem>? NotEmpty<TItem>(List<TItem>? items) => items is { Count: > 0 } ? items : null;
}
