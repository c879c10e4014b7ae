/*
 * Builds protocol messages by reflection, for tests that send a server odd requests. Learn takes
 * answers apart and files their numbers and texts in `seen` under keys made from field names. Make
 * then fills a whole message field by field from those values, plain defaults or the hostile
 * lists, while Variants starts from a given message and changes one value per copy. Before Learn
 * has been fed, Make has only defaults and hostile values to draw on. Choices are drawn from the
 * Random handed in.
 */
using System.Collections;
using System.Reflection;
using System.Text.RegularExpressions;
using Kestrin.Data;

namespace Kestrin.Server.Tests;

/// <summary>
/// Fills messages with a mix of hostile values and of those that the server has named in its answers, so that many get past the
/// first checks.
/// </summary>
sealed class RequestMaker(Random random)
{
    static readonly long[] HostileNumbers =
    [
        0,
        -1,
        -1000,
        255,
        32767,
        65536,
        int.MaxValue,
        int.MinValue,
        long.MaxValue,
        long.MinValue,
    ];
    static readonly double[] HostileFractions = [double.NaN, double.PositiveInfinity, double.NegativeInfinity, -1, 1e-9, 1e30];
    /// <summary>
    /// The last text has one character and then pairs of UTF-16 units, 161 units in all, so cutting
    /// it to an even length such as 20 splits a pair.
    /// </summary>
    static readonly string[] HostileTexts =
    [
        "",
        "{0}{9}",
        "a/b;c\0\n",
        "' OR 1=1 --",
        new('가', 3000),
        "x" + string.Concat(Enumerable.Repeat("😀", 80)),
    ];

    /// <summary>The latest values by the last words of their fields' names: nTargetUnitNo is found under "unitno" and "no".</summary>
    readonly Dictionary<string, List<object>> seen = [];

    /// <summary>
    /// Items of a list are filed under the name of the list's field. Null, 0, empty texts and other
    /// types, enums and dates among them, match no case and are dropped.
    /// </summary>
    public void Learn(object? value, string name = "")
    {
        switch (value)
        {
            case Protocol record:
                foreach (var field in Fields(record.GetType()))
                    Learn(field.GetValue(record), field.Name);
                break;
            case IList list:
                foreach (var item in list.Cast<object>().OrderBy(_ => random.Next()).Take(6))
                    Learn(item, name);
                break;
            case int and not 0 or long and not 0L or string and not "":
                // Newest first, without duplicates and at most twelve: the new value and eleven
                // old ones. A one-word name gives the same key twice, which does no harm.
                foreach (var key in Keys(name))
                    seen[key] = [value, .. seen.GetValueOrDefault(key, []).Where(old => !old.Equals(value)).Take(11)];
                break;
        }
    }

    /// <param name="hostility">Share of the values that no client would send.</param>
    public Protocol Make(Type type, double hostility) => (Protocol)Value(type, "", hostility);

    /// <summary>Copies of a message that differ from it in one value each, at any depth.</summary>
    public IEnumerable<object> Variants(object? value, Type type)
    {
        if (value is Protocol record)
            return Fields(record.GetType())
                .SelectMany(field =>
                    Variants(field.GetValue(record), field.FieldType).Select(variant => With(record, field, variant))
                );
        // A list of three yields an empty one, one of six, and one for each variant of its first
        // item. Arrays can't grow by Add, so they go to the last line with empty lists and nulls.
        if (value is IList { Count: > 0 } list && !type.IsArray)
        {
            var items = list.Cast<object>().ToList();
            return
            [
                ListOf(type, []),
                ListOf(type, [.. items, .. items]),
                .. Variants(items[0], items[0].GetType()).Select(first => ListOf(type, [first, .. items.Skip(1)])),
            ];
        }
        if (value is bool flag)
            return [!flag];
        if (value is string)
            return HostileTexts;
        if (value is float or double)
            return HostileFractions.Select(number => Convert.ChangeType(number, type));
        // Distinct comes after the cut, since many numbers then coincide: unchecked, a byte keeps
        // only 0, 255 and 24 of the ten.
        if (type.IsPrimitive)
            return HostileNumbers.Select(number => Cut(number, type)).Distinct();
        return type.IsAbstract ? [] : [Value(type, "", 1), Value(type, "", 0.5), Value(type, "", 0)];
    }

    /// <summary>
    /// The copy shares its unchanged nested objects with the original, so neither may be altered in
    /// place afterwards.
    /// </summary>
    static object With(Protocol record, FieldInfo changed, object value)
    {
        var copy = Activator.CreateInstance(record.GetType())!;
        foreach (var field in Fields(record.GetType()))
            field.SetValue(copy, field == changed ? value : field.GetValue(record));
        return copy;
    }

    static IList ListOf(Type type, List<object> items)
    {
        var list = (IList)Activator.CreateInstance(type)!;
        items.ForEach(item => list.Add(item));
        return list;
    }

    static FieldInfo[] Fields(Type type) => Array.FindAll(type.GetFields(), field => !field.IsInitOnly && !field.IsStatic);

    /// <summary>
    /// "ItemIds" gives "itemid" and "id": the trimmed s lets a list's name match the name of a
    /// single value. An empty name gives two empty keys.
    /// </summary>
    static string[] Keys(string name)
    {
        var words = Regex
            .Matches(name, "[A-Z]+[a-z]*|[a-z]+")
            .Select(word => word.Value.ToLowerInvariant().TrimEnd('s'))
            .ToList();
        return [string.Concat(words.TakeLast(2)), words.LastOrDefault("")];
    }

    /// <summary>
    /// Each nested value rolls again, so a hostile message may hold harmless fields and the
    /// reverse. Hostility 0 never hits and 1 always does.
    /// </summary>
    object Value(Type type, string name, double hostility)
    {
        var isHostile = random.NextDouble() < hostility;
        if (type == typeof(bool))
            return random.Next(2) == 0;
        if (type == typeof(DateTime))
            return isHostile ? DateTime.MaxValue : new DateTime(2026, 3, 2);
        if (type == typeof(string))
            return isHostile ? Any(HostileTexts) : Seen(name) as string ?? $"Word{random.Next(100)}";
        if (type == typeof(float) || type == typeof(double))
            return Convert.ChangeType(isHostile ? Any(HostileFractions) : 60.0, type);
        if (type.IsEnum)
            return isHostile ? Enum.ToObject(type, Any(HostileNumbers)) : Any([.. Enum.GetValues(type).Cast<object>()]);
        if (type.IsPrimitive)
            return Cut(
                isHostile
                    ? Any(HostileNumbers)
                    : (random.Next(6) == 0 ? 0 : Seen(name)) switch
                    {
                        int number => number,
                        long number => number,
                        _ => random.Next(5),
                    },
                type
            );
        if (type.IsArray)
            return Array.CreateInstance(type.GetElementType()!, 4);

        var made = Activator.CreateInstance(type)!;
        var parts = type.GetGenericArguments();
        // A hostile list is empty or has 40 items, about half of them repeats of the first. A map
        // may end up smaller than count, as equal keys overwrite each other.
        var count = isHostile ? Any([0, 40]) : random.Next(1, 4);
        if (made is IList list)
            for (var n = 0; n < count; n++)
                list.Add(isHostile && n > 0 && random.Next(2) == 0 ? list[0] : Value(parts[0], name, hostility));
        else if (made is IDictionary map)
            for (var n = 0; n < count; n++)
                map[Value(parts[0], "", hostility)] = Value(parts[1], name, hostility);
        else
            foreach (var field in Fields(type))
                field.SetValue(made, Value(field.FieldType, field.Name, hostility));
        return made;
    }

    /// <summary>Mostly the latest value of that name, which suits tokens; else an earlier one, or one of a similar name.</summary>
    object? Seen(string name)
    {
        var keys = Keys(name);
        var values = (random.Next(6) > 0 ? seen.GetValueOrDefault(keys[0]) : null) ?? seen.GetValueOrDefault(keys[1]);
        return values is null ? null
            : values[0] is string || random.Next(2) == 0 ? values[0]
            : Any([.. values]);
    }

    /// <summary>
    /// The cast to object keeps each arm boxed in its own type. Without it all arms would widen to
    /// long, and reflection refuses to put a boxed long into an int field.
    /// </summary>
    static object Cut(long number, Type type) =>
        Type.GetTypeCode(type) switch
        {
            TypeCode.Byte => (byte)number,
            TypeCode.Int16 => (short)number,
            TypeCode.UInt16 => (ushort)number,
            TypeCode.Int32 => (int)number,
            TypeCode.UInt32 => (uint)number,
            _ => (object)number,
        };

    T Any<T>(T[] choices) => choices[random.Next(choices.Length)];
}
