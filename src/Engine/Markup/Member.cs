using System.Collections.Concurrent;
using System.Reflection;

namespace Kestrin.Engine;

/// <summary>A field or property that scene files may set, by its name; the case of the first letter does not count.</summary>
public sealed class Member
{
    static readonly ConcurrentDictionary<(Type, string), Member?> known = new();
    readonly MemberInfo info;

    Member(MemberInfo info, Type type)
    {
        this.info = info;
        Type = type;
    }

    public Type Type { get; }
    public string Name => info.Name;

    public void Set(object owner, object? value)
    {
        if (info is PropertyInfo property)
            property.SetValue(owner, value);
        else
            ((FieldInfo)info).SetValue(owner, value);
    }

    public object? Get(object owner) =>
        info is PropertyInfo property ? property.GetValue(owner) : ((FieldInfo)info).GetValue(owner);

    /// <summary>
    /// A field comes before the property that guards it: what is authored was so from the beginning, and nobody is told of a
    /// change.
    /// </summary>
    public static Member? Find(Type type, string name) =>
        known.GetOrAdd((type, name), static key => Search(key.Item1, key.Item2));

    /// <summary>What can be set, for messages: as scene files write it.</summary>
    public static IEnumerable<string> NamesOf(Type type) =>
        Properties(type)
            .Select(p => p.Name)
            .Concat(Copier.CarriedFields(type).Where(f => !f.Name.StartsWith('<')).Select(f => f.Name))
            .Select(name => char.ToLowerInvariant(name[0]) + name[1..])
            .Distinct();

    static Member? Search(Type type, string name)
    {
        var properties = Properties(type).ToArray();
        var fields = Copier.CarriedFields(type).Where(field => !field.Name.StartsWith('<')).ToArray();
        foreach (var fits in (Func<string, bool>[])[n => n == name, n => SameButFirst(n, name)])
            if (Array.Find(fields, f => fits(f.Name)) is { } field)
                return new Member(field, field.FieldType);
        foreach (var fits in (Func<string, bool>[])[n => n == name, n => SameButFirst(n, name)])
            if (Array.Find(properties, p => fits(p.Name)) is { } property)
                return new Member(property, property.PropertyType);
        return null;
    }

    static IEnumerable<PropertyInfo> Properties(Type type) =>
        type.GetProperties(BindingFlags.Instance | BindingFlags.Public)
            .Where(p => p.SetMethod is { IsPublic: true } && p.GetIndexParameters().Length == 0);

    static bool SameButFirst(string a, string b) =>
        a.Length == b.Length
        && a.Length > 0
        && char.ToUpperInvariant(a[0]) == char.ToUpperInvariant(b[0])
        && a.AsSpan(1).SequenceEqual(b.AsSpan(1));
}
