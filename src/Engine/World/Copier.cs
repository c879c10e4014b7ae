/*
 * Clones a tree of scene objects in two passes. Shape builds the whole copy first and notes each
 * source's counterpart in its Twin; Fill then walks both trees side by side and copies the fields.
 * As all Twins are set before any field is read, a reference to a later sibling resolves as well
 * as one to a parent. Field copying is compiled per class on first use and kept. Twin and the
 * paired list hold for one Copy only, so a second must not start inside the first.
 */
using System.Collections;
using System.Linq.Expressions;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Kestrin.Engine;

/// <summary>
/// Copies object trees. Carried over are public fields, those marked <see cref="AuthoredAttribute"/>, and what stands behind
/// public automatic properties; references into the copied tree point into the copy, others stay.
/// </summary>
public static class Copier
{
    static readonly Dictionary<Type, Action<object, object>> copiers = [];
    static readonly List<EngineObject> paired = [];

    internal static SceneObject Copy(SceneObject source)
    {
        try
        {
            var copy = Shape(source);
            Fill(source, copy);
            return copy;
        }
        finally
        {
            // A template stays for long, and would keep its last copy with the whole scene around it.
            foreach (var original in paired)
                original.Twin = null;
            paired.Clear();
        }
    }

    static SceneObject Shape(SceneObject source)
    {
        var copy = SceneObject.Template(source.Name);
        copy.Tag = source.Tag;
        copy.Layer = source.Layer;
        if (!source.ActiveSelf)
            copy.SetActive(false);
        Pair(source, copy);
        Pair(source.Transform, copy.Transform);
        copy.Transform.CopyFrom(source.Transform);
        foreach (var component in source.Components)
        {
            if (component is Transform)
                continue;
            // Attached in the source's order, because Fill matches components by index.
            var twin = copy.Attach(component.Kind);
            // CarriedFields stops before Component, which stores this flag, so it is handed over
            // here.
            twin.Enabled = component.Enabled;
            Pair(component, twin);
        }
        foreach (var child in source.ChildList)
        {
            var twin = Shape(child);
            twin.Parent = copy;
            copy.ChildList.Add(twin);
        }
        return copy;
    }

    static void Pair(EngineObject source, EngineObject copy)
    {
        source.Twin = copy;
        paired.Add(source);
    }

    static void Fill(SceneObject source, SceneObject copy)
    {
        for (var i = 0; i < source.Components.Count; i++)
            if (source.Components[i] is not Engine.Transform)
                CopyFields(source.Components[i], copy.Components[i]);
        for (var i = 0; i < source.ChildList.Count; i++)
            Fill(source.ChildList[i], copy.ChildList[i]);
    }

    static void CopyFields(object source, object copy)
    {
        var type = source.GetType();
        if (!copiers.TryGetValue(type, out var copier))
            copiers.Add(type, copier = Compile(type));
        copier(source, copy);
    }

    /// <summary>The fields that scene files set and copies carry, of this class and its bases.</summary>
    public static IEnumerable<FieldInfo> CarriedFields(Type type)
    {
        // Goes up class by class, because reflection on a derived class doesn't return the private
        // fields of its bases. Readonly fields and delegates are left out: a copy keeps what its
        // own construction put there.
        for (
            var at = type;
            at != null && at != typeof(Component) && at != typeof(EngineObject) && at != typeof(object);
            at = at.BaseType
        )
            foreach (
                var field in at.GetFields(
                    BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly
                )
            )
                if (!field.IsInitOnly && !field.FieldType.IsAssignableTo(typeof(Delegate)) && IsCarried(field))
                    yield return field;
    }

    static bool IsCarried(FieldInfo field)
    {
        if (field.IsPublic || field.IsDefined(typeof(AuthoredAttribute)))
            return true;
        if (!field.IsDefined(typeof(CompilerGeneratedAttribute)) || !field.Name.StartsWith('<'))
            return false;
        // The field behind an automatic property Speed starts with that name in angle brackets;
        // cutting it out finds the property. With { get; set; } it is carried, with { get; private
        // set; } it is not.
        var property = field.DeclaringType!.GetProperty(field.Name[1..field.Name.IndexOf('>')]);
        return property?.SetMethod is { IsPublic: true };
    }

    static Action<object, object> Compile(Type type)
    {
        var source = Expression.Parameter(typeof(object));
        var copy = Expression.Parameter(typeof(object));
        var lines = new List<Expression>();
        foreach (var field in CarriedFields(type))
        {
            // Reported once per class, when its copier is compiled; the field is still assigned
            // below.
            if (IsSharedCollection(field.FieldType))
                Log.Error(
                    $"{type.Name}.{field.Name}: all copies would share one {field.FieldType.Name}. Make it a list, or readonly when each fills its own."
                );
            var from = Expression.Field(Expression.Convert(source, field.DeclaringType!), field);
            var to = Expression.Field(Expression.Convert(copy, field.DeclaringType!), field);
            // Value types and strings are assigned directly, so a reference inside a struct is
            // taken over as it is. Everything else goes through Value, which may exchange it, and
            // is cast back to the field's type.
            var plain = field.FieldType.IsValueType || field.FieldType == typeof(string);
            lines.Add(
                Expression.Assign(
                    to,
                    plain
                        ? from
                        : Expression.Convert(
                            Expression.Call(typeof(Copier), nameof(Value), null, Expression.Convert(from, typeof(object))),
                            field.FieldType
                        )
                )
            );
        }
        return lines.Count == 0
            ? static (_, _) => { }
            : Expression.Lambda<Action<object, object>>(Expression.Block(lines), source, copy).Compile();
    }

    /// <summary>Only arrays and lists are copied with their component.</summary>
    static bool IsSharedCollection(Type type) =>
        type.IsAssignableTo(typeof(IEnumerable)) && !type.IsAssignableTo(typeof(IList)) && type != typeof(string);

    /// <summary>What a component does by itself, its copy does by itself, too.</summary>
    static Action Own(Action code) =>
        code.Target is EngineObject { Twin: { } twin } ? code.Method.CreateDelegate<Action>(twin) : code;

    /// <summary>
    /// Decides by the runtime value, not the field's type, and calls itself for elements. From a
    /// list [a, b], with a in the copied tree and b outside it, comes a new list [twin of a, b]. An
    /// object of another class without AuthoredRecord is shared.
    /// </summary>
    static object? Value(object? value)
    {
        switch (value)
        {
            case null or string:
                return value;
            case EngineObject o:
                return o.Twin ?? o;
            case Array array:
            {
                var copy = (Array)array.Clone();
                // Clone has already duplicated plain elements; others are still the source's and
                // are exchanged one by one, in arrays of one dimension.
                if (!IsPlain(array.GetType().GetElementType()!) && array.Rank == 1)
                    for (var i = 0; i < copy.Length; i++)
                        copy.SetValue(Value(array.GetValue(i)), i);
                return copy;
            }
            case IList list when list.GetType().IsGenericType:
            {
                var copy = (IList)Activator.CreateInstance(list.GetType())!;
                foreach (var item in list)
                    copy.Add(Value(item));
                return copy;
            }
        }
        var type = value.GetType();
        if (!type.IsDefined(typeof(AuthoredRecordAttribute)))
            return value;
        // A handler's code sits in a readonly field, which CopyFields leaves out, so it goes in
        // through the constructor, bound to the twin if its target has one. A lambda that captures
        // locals has a closure as target and stays as it is.
        var record = value is Handler { Code: { } code } ? new Handler(Own(code)) : Activator.CreateInstance(type)!;
        CopyFields(value, record);
        return record;
    }

    static bool IsPlain(Type type) => type.IsValueType || type == typeof(string);
}
