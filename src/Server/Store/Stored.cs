using System.Reflection;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>Marks a class that <see cref="Owner.Get{T}"/> keeps.</summary>
/// <param name="name">What its rows are called in the file. It never changes, whatever the class is called later.</param>
[AttributeUsage(AttributeTargets.Class)]
public sealed class StoredAttribute(string name) : Attribute
{
    public string Name => name;
}

/// <summary>
/// Turns what is stored into JSON and back, member by member. A member that a row lacks keeps its initial value, so adding one is
/// safe. A member that the class lacks makes the row unreadable, so renaming or removing one can't lose its value unnoticed.
/// </summary>
static class Stored
{
    public static readonly JsonSerializerOptions Json = new()
    {
        IncludeFields = true,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { LeaveOutComputed } },
    };

    public static readonly Dictionary<string, Type> Classes = typeof(Stored)
        .Assembly.GetTypes()
        .Where(type => type.IsDefined(typeof(StoredAttribute)))
        .ToDictionary(type => type.GetCustomAttribute<StoredAttribute>()!.Name);

    static readonly Dictionary<Type, string> Names = Classes.ToDictionary(named => named.Value, named => named.Key);

    public static string NameOf(Type type) =>
        Names.GetValueOrDefault(type) ?? throw new InvalidOperationException($"{type.Name} needs [Stored(\"{type.Name}\")]");

    /// <exception cref="JsonException">No class has this name.</exception>
    public static Type ClassOf(string name) =>
        Classes.GetValueOrDefault(name) ?? throw new JsonException("this version stores nothing under that name");

    public static byte[] Write(object value) => JsonSerializer.SerializeToUtf8Bytes(value, value.GetType(), Json);

    /// <exception cref="JsonException">The row is damaged, or holds a member that the class lacks.</exception>
    public static object Read(byte[] row, Type type) =>
        JsonSerializer.Deserialize(row, type, Json) ?? throw new JsonException("it is empty");

    /// <summary>Whether a row says the same as no row.</summary>
    public static bool IsNew(string name, byte[]? row) =>
        Classes.TryGetValue(name, out var type) && row.AsSpan().SequenceEqual(Write(Activator.CreateInstance(type)!));

    /// <summary>
    /// Writes and reads an empty object of every class. The first time takes some hundredths of a second each, for which a player
    /// would otherwise wait when a menu is first opened.
    /// </summary>
    public static void Prepare()
    {
        foreach (var type in Classes.Values)
            Read(Write(Activator.CreateInstance(type)!), type);
    }

    static void LeaveOutComputed(JsonTypeInfo type)
    {
        foreach (var member in type.Properties.Where(member => member.Set is null).ToList())
        {
            if (member.Get is not null && HoldsValue(member))
                throw new InvalidOperationException($"{type.Type.Name}.{member.Name} is stored, so it must be settable");
            type.Properties.Remove(member);
        }
    }

    /// <summary>Whether a member has a value of its own, which is lost unless the member can be set.</summary>
    static bool HoldsValue(JsonPropertyInfo member) =>
        member.DeclaringType != typeof(Protocol)
        && (
            member.AttributeProvider is FieldInfo
            || member.DeclaringType.GetField($"<{member.Name}>k__BackingField", BindingFlags.Instance | BindingFlags.NonPublic)
                is not null
        );
}

/// <summary>A row of the file can't be read. It stays there as it is.</summary>
public sealed class DamagedRowException(long owner, string kind, string why)
    : IOException($"the row {kind} of {owner} can't be read: {why}");
