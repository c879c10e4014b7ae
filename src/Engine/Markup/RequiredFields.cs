using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;

namespace Kestrin.Engine;

/// <summary>
/// A scene must set a field whose type has no <c>?</c>, unless the field has an initial value. Code can then use it without
/// asking whether it is there.
/// </summary>
static class RequiredFields
{
    /// <param name="MayBeEmpty">A list with an initial value needs no entries.</param>
    /// <param name="MayHaveGaps">The entries' type has a <c>?</c>.</param>
    sealed record Field(FieldInfo Info, bool IsRequired, bool MayBeEmpty, bool MayHaveGaps);

    static readonly ConcurrentDictionary<Type, Field[]> known = [];

    /// <summary>What a component, or a record within one, still lacks after its scene has been read.</summary>
    public static IEnumerable<string> Missing(object owner)
    {
        foreach (var field in known.GetOrAdd(owner.GetType(), FieldsOf))
        {
            var value = field.Info.GetValue(owner);
            var name = $"{owner.GetType().Name}.{field.Info.Name}";
            if (value == null && field.IsRequired)
                yield return $"{name} is not set (a field that may stay unset has a '?'; one that code fills is a property)";
            else if (value is IList { Count: 0 } && field.IsRequired && !field.MayBeEmpty)
                yield return $"{name} has no entries (a list that may be empty begins as [])";
            else if (value is IList list && !field.MayHaveGaps && list.Contains(null))
                yield return $"{name} has an empty entry (its entries' type has no '?')";
            foreach (var record in RecordsIn(value))
            foreach (var missing in Missing(record))
                yield return missing;
        }
    }

    static IEnumerable<object> RecordsIn(object? value) =>
        (value as IList ?? (object?[])[value]).OfType<object>().Where(item => IsRecord(item.GetType()));

    static bool IsRecord(Type type) => type.IsDefined(typeof(AuthoredRecordAttribute));

    /// <summary>The engine's own components are left out: there the compiler sees to it that such fields have a value.</summary>
    static Field[] FieldsOf(Type type)
    {
        var nullability = new NullabilityInfoContext();
        var fields = new List<Field>();
        object? fresh = null;
        foreach (var field in Copier.CarriedFields(type))
        {
            if (field.Name.StartsWith('<') || field.DeclaringType!.Assembly == typeof(Component).Assembly)
                continue;
            if (!CanBeWritten(field.FieldType))
                continue;
            fresh ??= Activator.CreateInstance(type);
            var declared = nullability.Create(field);
            var entry = declared.ElementType ?? declared.GenericTypeArguments.FirstOrDefault();
            fields.Add(
                new Field(
                    field,
                    IsRequired: declared.ReadState == NullabilityState.NotNull,
                    MayBeEmpty: field.GetValue(fresh) != null,
                    MayHaveGaps: entry?.ReadState != NullabilityState.NotNull
                )
            );
        }
        return [.. fields];
    }

    /// <summary>A field of any other type, such as a table's row, can only be filled by code.</summary>
    static bool CanBeWritten(Type type)
    {
        if (type.IsArray || MarkupValues.IsList(type))
            return MarkupValues.ItemOf(type).IsValueType || CanBeWritten(MarkupValues.ItemOf(type));
        if (type.IsValueType)
            return false;
        return type == typeof(string)
            || type.IsAssignableTo(typeof(EngineObject))
            || type.Assembly == typeof(Component).Assembly
            || IsRecord(type);
    }
}
