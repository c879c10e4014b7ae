/*
 * Builds test messages by reflection, so that a new message class is covered without a test of its
 * own. Value picks content by the type of a field and calls itself for list items, map entries and
 * the fields of records. The caller passes the Random, so a fixed seed gives the same samples
 * again. The order of the checks in Value matters, as several types would fit more than one.
 */
using System.Collections;
using System.Reflection;

namespace Kestrin.Data.Tests;

/// <summary>Makes messages and records with random content in every field.</summary>
static class Samples
{
    static readonly string[] Texts =
    [
        "",
        "Ada",
        "é",
        "키스트린",
        "a longer text of more than one hundred and twenty-seven bytes, "
            + "so that its length takes two bytes where lengths are written seven bits at a time",
    ];

    /// <summary>All classes that can be written and read by themselves.</summary>
    public static IEnumerable<Type> Types =>
        typeof(Protocol)
            .Assembly.GetTypes()
            .Where(type => type.IsSubclassOf(typeof(Protocol)) && !type.IsAbstract && type != typeof(ReTransmissionRes));

    public static Protocol Random(Type type, Random random) => (Protocol)Value(type, random);

    /// <summary>
    /// Leaves out readonly fields, which belong to the object and are not to be replaced.
    /// </summary>
    public static IEnumerable<FieldInfo> FieldsOf(Type type) =>
        type.GetFields(BindingFlags.Public | BindingFlags.Instance).Where(field => !field.IsInitOnly);

    public static object Value(Type type, Random random)
    {
        if (type == typeof(bool))
            return random.Next(2) == 1;
        if (type == typeof(string))
            return Texts[random.Next(Texts.Length)];
        // Gives UTC or unspecified dates, not local ones.
        if (type == typeof(DateTime))
            return new DateTime(random.NextInt64(DateTime.MaxValue.Ticks), random.Next(2) == 1 ? DateTimeKind.Utc : default);
        // The number need not have a name in the enum. It stays below 256 so that it fits an enum
        // sent as one byte; message ids need two.
        if (type.IsEnum)
            return Enum.ToObject(type, random.Next(type == typeof(Packet) ? 60000 : 256));
        if (type == typeof(float) || type == typeof(double))
            return Convert.ChangeType(random.Next(), type);
        // The upper limit is excluded and nothing is negative: a byte gets 0 to 254. Floating
        // types are handled before this, as their limits exceed a long.
        if (type.IsPrimitive)
            return Convert.ChangeType(
                random.NextInt64(Math.Min(long.MaxValue, (long)Convert.ToDouble(type.GetField("MaxValue")!.GetValue(null)))),
                type
            );
        // Must stand before the IList check: an array is an IList too, but has no generic argument
        // to take the item type from.
        if (type == typeof(int[]))
            return Enumerable.Range(0, 4).Select(_ => random.Next()).ToArray();
        if (type == typeof(Protocol))
            return Random(random.Next(2) == 1 ? typeof(EmptyRes) : typeof(SummonRes), random);
        if (typeof(IList).IsAssignableFrom(type))
        {
            var list = (IList)Activator.CreateInstance(type)!;
            for (var count = random.Next(4); count > 0; count--)
                list.Add(Value(type.GenericTypeArguments[0], random));
            return list;
        }
        if (typeof(IDictionary).IsAssignableFrom(type))
        {
            var map = (IDictionary)Activator.CreateInstance(type)!;
            for (var count = random.Next(4); count > 0; count--)
                map[Value(type.GenericTypeArguments[0], random)] = Value(type.GenericTypeArguments[1], random);
            return map;
        }
        var item = Activator.CreateInstance(type)!;
        foreach (var field in FieldsOf(type))
            field.SetValue(item, Value(field.FieldType, random));
        return item;
    }
}
