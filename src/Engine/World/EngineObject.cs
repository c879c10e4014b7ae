using System.Diagnostics.CodeAnalysis;

namespace Kestrin.Engine;

/// <summary>
/// What can be destroyed: scene objects, components, assets. References outlive the thing itself, so a stored one is
/// tested with <c>x.Lives()</c> or <c>x.Alive()</c>, never with <c>== null</c>.
/// </summary>
public abstract class EngineObject
{
    internal bool Destroyed;

    /// <summary>What stands for this object in the copy that is being made: see <see cref="Copier"/>.</summary>
    internal EngineObject? Twin;

    public virtual string Name { get; set; } = "";
}

public static class Living
{
    /// <summary>False for nothing and, from the end of its last frame on, for a destroyed object.</summary>
    public static bool Lives([NotNullWhen(true)] this EngineObject? x) => x is { Destroyed: false };

    /// <summary>The object itself, or nothing when it is missing or destroyed: <c>target.Alive()?.Hit()</c>.</summary>
    public static T? Alive<T>(this T? x)
        where T : EngineObject => x is { Destroyed: false } ? x : null;
}
