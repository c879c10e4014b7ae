/*
 * Calls methods by name with loosely typed arguments, as SceneObject.Send does for components. A
 * lookup walks the class and its bases by reflection once for a type, name and argument count, and
 * remembers the result. The found method then converts the arguments it is given to its parameter
 * types before the call. A value that can't be converted becomes the type's default instead of
 * stopping the call.
 */
using System.Collections.Concurrent;
using System.Globalization;
using System.Reflection;

namespace Kestrin.Engine;

/// <summary>A method that can be called by its name, with arguments fitted to its parameters.</summary>
public sealed class NamedMethod
{
    readonly MethodInvoker invoker;
    readonly ParameterInfo[] parameters;

    public MethodInfo Method { get; }

    internal NamedMethod(MethodInfo method)
    {
        Method = method;
        parameters = method.GetParameters();
        invoker = MethodInvoker.Create(method);
    }

    /// <summary>Missing arguments arrive as 0, false or nothing, surplus ones are dropped.</summary>
    public object? Invoke(object target, params ReadOnlySpan<object?> args)
    {
        // Send always hands over one argument, even a null one; a method without parameters drops
        // it here.
        if (parameters.Length == 0)
            return invoker.Invoke(target);
        var fitted = new object?[parameters.Length];
        // A missing argument takes the default declared in the method's signature first, and only
        // without one the default of its type.
        for (var i = 0; i < fitted.Length; i++)
            fitted[i] =
                i < args.Length ? Values.Fit(args[i], parameters[i].ParameterType)
                : parameters[i].HasDefaultValue ? parameters[i].DefaultValue
                : Values.Default(parameters[i].ParameterType);
        return invoker.Invoke(target, fitted.AsSpan());
    }
}

/// <summary>
/// Methods by name, whatever their visibility, the most derived class first. Of several with one name the one with the given
/// number of parameters is taken. With one argument the name of a property sets it.
/// </summary>
public static class Methods
{
    /// <summary>
    /// Failed searches are kept too, as null, so asking again for a name that a type lacks costs no
    /// reflection.
    /// </summary>
    static readonly ConcurrentDictionary<(Type, string, int), NamedMethod?> known = new();

    public static NamedMethod? Find(Type type, string name, int arguments) =>
        known.GetOrAdd((type, name, arguments), static key => Search(key.Item1, key.Item2, key.Item3));

    static NamedMethod? Search(Type type, string name, int arguments)
    {
        MethodInfo? other = null;
        for (var at = type; at != null && at != typeof(object); at = at.BaseType)
            foreach (
                var method in at.GetMethods(
                    BindingFlags.Instance
                        | BindingFlags.Static
                        | BindingFlags.Public
                        | BindingFlags.NonPublic
                        | BindingFlags.DeclaredOnly
                )
            )
            {
                if (method.Name != name || method.ContainsGenericParameters)
                    continue;
                // The right count wins even from a base class: for one argument, Hit(int) in the
                // base is taken before Hit() in the derived class. The most derived method with
                // another count is only the fallback.
                if (method.GetParameters().Length == arguments)
                    return new NamedMethod(method);
                other ??= method;
            }
        if (other != null)
            return new NamedMethod(other);
        // Reached only when no method has the name. The prefix check ends the recursion, which
        // would otherwise go on with set_set_ and so forth.
        return arguments == 1 && !name.StartsWith("set_", StringComparison.Ordinal) ? Search(type, $"set_{name}", 1) : null;
    }
}

/// <summary>Values handed on by name, fitted to the type that is expected.</summary>
public static class Values
{
    public static object? Default(Type type) => type.IsValueType ? Activator.CreateInstance(type) : null;

    public static object? Fit(object? value, Type wanted)
    {
        if (value == null)
            return Default(wanted);
        if (wanted.IsInstanceOfType(value))
            return value;
        // Nullable types count neither as enums nor as primitives, so the checks below need the
        // type inside.
        wanted = Nullable.GetUnderlyingType(wanted) ?? wanted;
        switch (value)
        {
            // An object stands for its component of the wanted type, and a component for its
            // object or a neighbour on it; null if there is none.
            case SceneObject o when wanted.IsAssignableTo(typeof(Component)) || wanted.IsInterface:
                return o.Get(wanted);
            case Component c when wanted == typeof(SceneObject):
                return c.Object;
            case Component c when wanted.IsAssignableTo(typeof(Component)) || wanted.IsInterface:
                return c.Object.Get(wanted);
        }
        try
        {
            if (wanted.IsEnum)
                return value is string name ? Enum.Parse(wanted, name) : Enum.ToObject(wanted, value);
            if (wanted == typeof(string))
                return Convert.ToString(value, CultureInfo.InvariantCulture);
            // The invariant culture reads "1.5" alike on every system. 300 for a byte overflows:
            // it is logged and arrives as 0.
            if (value is IConvertible && wanted.IsPrimitive)
                return Convert.ChangeType(value, wanted, CultureInfo.InvariantCulture);
        }
        catch (Exception e) when (e is FormatException or OverflowException or InvalidCastException or ArgumentException)
        {
            Log.Error($"'{value}' ({value.GetType().Name}) is no {wanted.Name}");
        }
        return Default(wanted);
    }
}
