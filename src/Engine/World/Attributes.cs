namespace Kestrin.Engine;

/// <summary>
/// Sorts the created, started, frame and late hooks and the tasks of a class; 0 without it, equal numbers keep creation
/// order.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class OrderAttribute(int number) : Attribute
{
    public int Number { get; } = number;
}

/// <summary>
/// A field that is not public but is set in scene files and carried over to copies, as public fields are without this mark.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class AuthoredAttribute : Attribute;

/// <summary>A plain class that stands inside a component's field, written in scene files and copied with the component.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class AuthoredRecordAttribute : Attribute;
