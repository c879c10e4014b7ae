namespace Kestrin.Engine;

/// <summary>
/// A field that is not public but is set in scene files and carried over to copies, as public fields are without this mark.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class AuthoredAttribute : Attribute;

/// <summary>A plain class that stands inside a component's field, written in scene files and copied with the component.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class AuthoredRecordAttribute : Attribute;
