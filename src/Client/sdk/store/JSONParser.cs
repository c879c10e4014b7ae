using System.Globalization;
using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

/// <summary>
/// Reads what is about money. Here 0 means success, so nothing counts as 0 by default: what is missing or no number throws a
/// <see cref="FormatException"/>.
/// </summary>
static class JSONParser
{
    public static JsonMap Object(string text) => Json.ReadMap(text) ?? throw new FormatException("The text is no JSON object.");

    public static bool hasKey(this JsonMap data, string token) => data.ContainsKey(token);

    public static string Text(this JsonMap data, string key) =>
        data.GetValueOrDefault(key) != null ? data.GetString(key) : throw new FormatException($"'{key}' is missing.");

    public static int Int(this JsonMap data, string key) =>
        int.TryParse(data.Text(key), CultureInfo.InvariantCulture, out var number) ? number : throw NoNumber(key);

    public static long Long(this JsonMap data, string key) =>
        long.TryParse(data.Text(key), CultureInfo.InvariantCulture, out var number) ? number : throw NoNumber(key);

    public static List<T> List<T>(this JsonMap data, string key, Func<JsonMap, T> read) =>
        data.GetList(key, read) ?? throw new FormatException($"'{key}' is no list.");

    static FormatException NoNumber(string key) => new($"'{key}' is no number.");
}
