using System.Globalization;
using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

/// <summary>Reads the SDK's answers. Values count by their text, missing ones as empty, 0 or false; the log names them.</summary>
static class DicExtension
{
    public static string GetString(this JsonMap map, string key)
    {
        if (!map.TryGetValue(key, out var value))
            Engine.Log.Info($"key not found : {key}");
        return Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";
    }

    public static int GetInt(this JsonMap map, string key) =>
        int.TryParse(map.GetString(key), CultureInfo.InvariantCulture, out var number) ? number : 0;

    public static bool GetBool(this JsonMap map, string key) => bool.TryParse(map.GetString(key), out var flag) && flag;

    /// <summary>Whom an answer is for.</summary>
    public static int GetHandlerNum(this JsonMap map) => map.GetInt("handlerNum");

    public static JsonMap? GetDictionary(this JsonMap map, string key) => map.Find(key) as JsonMap;

    /// <summary>The objects of a list, each read into a record; nothing without the list.</summary>
    public static List<T>? GetList<T>(this JsonMap map, string key, Func<JsonMap, T> read) =>
        (map.Find(key) as List<object?>)?.OfType<JsonMap>().Select(read).ToList();

    static object? Find(this JsonMap map, string key)
    {
        if (!map.ContainsKey(key) && !map.IsRefusal())
            Log.Warning($"[CallbackMessage] Key not found : {key}");
        return map.GetValueOrDefault(key);
    }

    /// <summary>A refusal need not hold more than its reason.</summary>
    static bool IsRefusal(this JsonMap map) =>
        map.GetValueOrDefault("result") is JsonMap result && result.GetInt("code") != Result.SUCCESS;

    /// <summary>An answer without an outcome is a failure.</summary>
    public static Result GetResult(this JsonMap map) =>
        map.GetDictionary("result") is { } result
            ? new(result.GetString("domain"), result.GetInt("code"), result.GetInt("detailCode"), result.GetString("message"))
            : new("", Result.UNKNOWN, "The answer holds no result.");
}
