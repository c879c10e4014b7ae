namespace Kestrin.Engine;

/// <summary>Calls into the language in which the device's own system is written.</summary>
public interface INativeCalls
{
    /// <summary>A class by its full name; an empty handle when there is none.</summary>
    NativeHandle Class(string name);

    /// <summary>Calls a method of a class or of an object, or reads a field; nothing when there is none.</summary>
    object? Call(NativeHandle on, string member, object?[] args);
}

/// <summary>A class or an object of the device's system. An empty one answers every call with 0, false, no text, or an empty handle.</summary>
public sealed class NativeHandle(string name)
{
    public static readonly NativeHandle Empty = new("");

    public string Name { get; } = name;
    public bool IsEmpty => Name == "";

    public static NativeHandle Class(string name) => Device.Native.Class(name);

    public void Call(string method, params object?[] args) => Device.Native.Call(this, method, args);

    public bool AskFlag(string method, params object?[] args) => Device.Native.Call(this, method, args) is true;

    public int AskNumber(string method, params object?[] args) => Device.Native.Call(this, method, args) as int? ?? 0;

    public string AskText(string method, params object?[] args) => Device.Native.Call(this, method, args) as string ?? "";

    public NativeHandle AskHandle(string member, params object?[] args) =>
        Device.Native.Call(this, member, args) as NativeHandle ?? Empty;
}

/// <summary>
/// A desktop has nothing of the kind. Tests put answers in by the member's name; a class is there when its name has an answer. What
/// was asked last is written down.
/// </summary>
public sealed class NoNativeCalls : INativeCalls
{
    const int Most = 200;

    public Dictionary<string, object?> Answers { get; } = [];
    public List<(string On, string Member, object?[] Args)> Calls { get; } = [];

    public NativeHandle Class(string name) => Answers.ContainsKey(name) ? new NativeHandle(name) : NativeHandle.Empty;

    public object? Call(NativeHandle on, string member, object?[] args)
    {
        if (Calls.Count == Most)
            Calls.RemoveRange(0, Most / 2);
        Calls.Add((on.Name, member, args));
        return Answers.GetValueOrDefault(member);
    }
}
