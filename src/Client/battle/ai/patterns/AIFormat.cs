using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>A key of an AI file that can't be used, and the object in which it stands.</summary>
public sealed class AIFormatException(JsonMap owner, string key, string reason) : FormatException($"\"{key}\" {reason}")
{
    public JsonMap Owner => owner;

    /// <summary>In the text that the tree was read from, counted from 1.</summary>
    public int LineIn(string text)
    {
        var at = text.IndexOf($"\"{key}\"", owner.Start, StringComparison.Ordinal);
        return text.AsSpan(0, at < 0 || !owner.ContainsKey(key) ? owner.Start : at).Count('\n') + 1;
    }
}

/// <summary>The kinds of values in an AI file. A missing key is 0 or nothing; a value of another kind is a mistake.</summary>
static class AIFormat
{
    /// <summary>Remembers which keys have been looked for while a checker reads a file.</summary>
    [ThreadStatic]
    static HashSet<(JsonMap, string)>? asked;

    /// <summary>The keys that the reading passes by: misspelt ones, and those at a wrong place.</summary>
    public static List<AIFormatException> FindUnused(JsonMap tree, List<AIFormatException> mistakes, Action read)
    {
        asked = [];
        try
        {
            read();
            return [.. Unused(tree, mistakes)];
        }
        finally
        {
            asked = null;
        }
    }

    static IEnumerable<AIFormatException> Unused(JsonMap map, List<AIFormatException> mistakes)
    {
        // After a mistake the rest of its object isn't read.
        var isRead = !mistakes.Exists(mistake => mistake.Owner == map);
        foreach (var (key, value) in map)
            if (asked!.Contains((map, key)))
            {
                foreach (var inner in (value as List<object?> ?? []).OfType<JsonMap>())
                foreach (var mistake in Unused(inner, mistakes))
                    yield return mistake;
            }
            else if (isRead)
                yield return new(map, key, "is nothing that is read here");
    }

    static object? Find(JsonMap map, string key)
    {
        asked?.Add((map, key));
        return map.GetValueOrDefault(key);
    }

    extension(JsonMap map)
    {
        public int Integer(string key) =>
            Find(map, key) switch
            {
                null => 0,
                int number => number,
                _ => throw new AIFormatException(map, key, "must be a whole number"),
            };

        public float Decimal(string key) =>
            Find(map, key) switch
            {
                null => 0,
                float number => number,
                _ => throw new AIFormatException(map, key, "must be a number with a decimal point"),
            };

        public string? Words(string key) =>
            Find(map, key) switch
            {
                null => null,
                string text => text,
                _ => throw new AIFormatException(map, key, "must be a text in quotes"),
            };

        public T Member<T>(string key)
            where T : struct, Enum => new AIArray(map, key, [map.Words(key) ?? ""]).Member<T>(0);

        public AIArray? Items(string key, int atLeast = 0) =>
            Find(map, key) switch
            {
                null => null,
                List<object?> items when items.Count >= atLeast => new AIArray(map, key, items),
                List<object?> => throw new AIFormatException(map, key, $"needs {atLeast} items"),
                _ => throw new AIFormatException(map, key, "must be a list"),
            };
    }
}

/// <summary>A list in an AI file. Its items are converted, whatever their kind.</summary>
public sealed class AIArray(JsonMap owner, string key, List<object?> items)
{
    public int Count => items.Count;

    public object? this[int index] => items[index];

    public int Integer(int index) => items[index] is int number ? number : (int)MathF.Round(Decimal(index));

    public float Decimal(int index) =>
        items[index] switch
        {
            int number => number,
            long number => number,
            float number => number,
            string text when float.TryParse(text, System.Globalization.CultureInfo.InvariantCulture, out var number) => number,
            _ => throw Wrong($"needs a number as item {index + 1}"),
        };

    public T Member<T>(int index)
        where T : struct, Enum
    {
        var text = items[index]?.ToString() ?? "";
        if (text == "")
            return default;
        return Enum.TryParse<T>(text, out var member) && Enum.IsDefined(member)
            ? member
            : throw Wrong($"knows no \"{text}\", only {string.Join(", ", Enum.GetNames<T>())}");
    }

    public JsonMap Object(int index) => items[index] as JsonMap ?? throw Wrong($"needs an object as item {index + 1}");

    AIFormatException Wrong(string reason) => new(owner, key, reason);
}
