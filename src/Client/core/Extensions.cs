namespace Kestrin.Client;

/// <summary>Reads values out of what the JSON reader gives. What is missing is 0, false, nothing or the first member.</summary>
public static class Extensions
{
    /// <exception cref="InvalidCastException">The value is of another kind.</exception>
    public static T? Get<T>(this IDictionary<string, object?> dic, string key) =>
        As<T>(dic.TryGetValue(key, out var value) ? value : null);

    public static T? Get<T>(this IList<object?> lst, int idx) => As<T>(idx >= 0 && idx < lst.Count ? lst[idx] : null);

    /// <summary>A list whose places are the members of an enumeration.</summary>
    public static T? Get<T>(this IList<object?> lst, Enum e) => lst.Get<T>(Convert.ToInt32(e));

    public static T GetEnum<T>(this IDictionary<string, object?> dic, string key)
        where T : struct, Enum => AsEnum<T>(dic.Get<string>(key));

    public static T GetEnum<T>(this IList<object?> lst, Enum e)
        where T : struct, Enum => AsEnum<T>(lst.Get<string>(e));

    /// <summary>Adds the value, or replaces the one that the key has.</summary>
    public static void Add_ex(this IDictionary<string, object?> dic, string key, object? obj) => dic[key] = obj;

    static T? As<T>(object? value) =>
        value switch
        {
            null => default,
            // The reader gives the smallest whole number that fits.
            _ when typeof(T) == typeof(uint) || typeof(T) == typeof(long) => (T)Convert.ChangeType(value, typeof(T)),
            _ => (T)value,
        };

    static T AsEnum<T>(string? name)
        where T : struct, Enum => string.IsNullOrEmpty(name) ? default : Enum.Parse<T>(name);
}
