namespace Kestrin.Engine;

/// <summary>
/// Whose created, started, frame and late hooks and whose tasks run before the others', from first to last. Within a step they run in
/// the order in which they were made. Most classes stand at <see cref="Usual"/>; one that must run before or after others names its
/// step with <see cref="OrderAttribute"/>. If none fits, it gets a step of its own here, with the reason.
/// </summary>
public enum HookOrder
{
    /// <summary>What others look for when they are created: ground to find paths on, the account of a proving scene.</summary>
    Ground = -2,

    /// <summary>Cameras that follow somebody. Late hooks place widgets over what such a camera sees, so it has to stand by then.</summary>
    Camera = -1,

    Usual = 0,

    /// <summary>Cameras that frame what others have placed in this frame.</summary>
    Framing,

    /// <summary>Makes what all scenes need, and wakes the scene's controllers: they have been created by then.</summary>
    Bootstrap,

    /// <summary>Changes the battle that the bootstrap has made.</summary>
    AfterBootstrap,

    /// <summary>Fits to the window, or to the length of a text, what others have placed and written in this frame.</summary>
    Fit,

    /// <summary>Places what depends on the size that other pages have been given.</summary>
    AfterFit,

    /// <summary>Writes texts in the player's language. The bootstrap loads the texts and chooses the language.</summary>
    Texts,
}

/// <summary>The class's step in the <see cref="HookOrder"/>; subclasses inherit it.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class OrderAttribute(HookOrder step) : Attribute
{
    public HookOrder Step { get; } = step;
}
