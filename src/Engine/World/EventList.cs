using System.Reflection;

namespace Kestrin.Engine;

/// <summary>The present value of a field or property, read each time it is handed on.</summary>
[AuthoredRecord]
public sealed class Reading
{
    public EngineObject? Source;
    public string Member = "";

    public Reading() { }

    public Reading(EngineObject source, string member)
    {
        Source = source;
        Member = member;
    }

    public object? Value()
    {
        if (!Source.Lives())
            return null;
        switch (Find(Source.GetType(), Member))
        {
            case FieldInfo field:
                return field.GetValue(Source);
            case PropertyInfo property:
                return property.GetValue(Source);
        }
        Log.Error($"{Source} has no member '{Member}'");
        return null;
    }

    /// <summary>The member's own name; scene files may write its first letter small.</summary>
    internal static string? NameIn(Type type, string member) =>
        (Find(type, member) ?? Find(type, char.ToUpperInvariant(member[0]) + member[1..]))?.Name;

    static MemberInfo? Find(Type? type, string member)
    {
        const BindingFlags any = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        for (; type != null; type = type.BaseType)
            if (((MemberInfo?)type.GetField(member, any) ?? type.GetProperty(member, any)) is { } found)
                return found;
        return null;
    }
}

/// <summary>A method to call when something happens: by name, with at most one parameter, or as code.</summary>
[AuthoredRecord]
public sealed class Handler
{
    public object? Target;
    public string Method = "";

    /// <summary>A fixed value, or a <see cref="Reading"/>.</summary>
    public object? Parameter;
    readonly Action? code;

    public Handler() { }

    public Handler(Action code)
    {
        this.code = code;
        Target = code.Target;
        Method = code.Method.Name;
    }

    public Handler(object target, string method, object? parameter = null)
    {
        Target = target;
        Method = method;
        Parameter = parameter;
    }

    internal Action? Code => code;

    public void Invoke()
    {
        if (Target is EngineObject owner && !owner.Lives())
            return;
        try
        {
            if (code != null)
                code();
            else if (Target is SceneObject shown && Method == nameof(SceneObject.SetActive))
                shown.SetActive(Argument() is true);
            else if (Target is SceneObject receiver)
                receiver.Send(Method, Argument(), required: true);
            else if (Target != null && Methods.Find(Target.GetType(), Method, Parameter == null ? 0 : 1) is { } method)
                method.Invoke(Target, Parameter == null ? [] : [Argument()]);
            else
                Log.Error($"{Target ?? "Nothing"} has no method '{Method}'");
        }
        catch (Exception e)
        {
            Log.Error($"{Target}, {Method}", e);
        }
    }

    object? Argument() => Parameter is Reading reading ? reading.Value() : Parameter;
}

/// <summary>
/// Handlers of one event. They may change the list while it runs: that counts from the next time on. Handlers whose target is
/// destroyed are skipped.
/// </summary>
[AuthoredRecord]
public sealed class EventList
{
    public Handler[] Handlers = [];

    public int Count => Handlers.Length;

    /// <summary>Leaves exactly this one.</summary>
    public void Set(Handler handler) => Handlers = [handler];

    public void Set(Action code) => Set(new Handler(code));

    public void Set(object target, string method, object? parameter = null) => Set(new Handler(target, method, parameter));

    public void Add(Handler handler) => Handlers = [.. Handlers, handler];

    public void Add(Action code) => Add(new Handler(code));

    public void Add(object target, string method, object? parameter = null) => Add(new Handler(target, method, parameter));

    public void Remove(Action code) => Handlers = Handlers.Where(handler => handler.Code != code).ToArray();

    public void Clear() => Handlers = [];

    public void Fire()
    {
        foreach (var handler in Handlers)
            handler.Invoke();
    }
}
