/*
 * Records its lifecycle hooks as "name.hook" in one static list shared by all probes, so that the
 * order can be compared across objects.
 */
using Kestrin.Engine;

namespace Kestrin.Engine.Tests;

/// <summary>Writes down which of its hooks ran, in order, over all probes.</summary>
public class Probe : Component
{
    /// <summary>
    /// Static, so entries outlive the probes and stay until something clears the list.
    /// </summary>
    public static readonly List<string> Calls = [];

    public Component? Friend;
    public SceneObject? Hides;
    public SceneObject[] Others = [];

    protected void Say(string what) => Calls.Add($"{Name}.{what}");

    public override void OnCreated()
    {
        Say("created");
        // Runs after "created" is noted, while this object is still inside its own hook.
        Hides?.SetActive(false);
    }

    public override void OnEnabled() => Say("enabled");

    public override void OnStarted() => Say("started");

    public override void OnDisabled() => Say("disabled");

    public override void OnDestroyed() => Say("destroyed");
}

[Order(HookOrder.Fit)]
public class LateProbe : Probe;
