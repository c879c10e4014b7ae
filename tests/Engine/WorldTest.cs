/*
 * Gives tests a started World, a list of logged errors and a component that records its hooks.
 * World and Log are static, so Dispose has to quit the one and unsubscribe from the other.
 * Probe.Calls is static too and nothing here empties it, so earlier entries stay until a test
 * clears them.
 */
using Kestrin.Engine;

namespace Kestrin.Engine.Tests;

/// <summary>A fresh world for each test, and what the log said meanwhile.</summary>
public abstract class WorldTest : IDisposable
{
    protected const double Frame = 1 / 60.0;
    protected readonly List<string> Errors = [];

    protected WorldTest()
    {
        // Runs before the constructor of a derived test, which can therefore create objects at
        // once.
        Engine.World.Start();
        Log.Written += Note;
    }

    void Note(LogLine line)
    {
        if (line.Level == LogLevel.Error)
            Errors.Add(line.Text);
    }

    protected static void Steps(int count, double seconds = Frame)
    {
        for (var i = 0; i < count; i++)
            Engine.World.Step(seconds);
    }

    public virtual void Dispose()
    {
        // Errors logged while quitting are still collected, because Note is removed afterwards.
        Engine.World.Quit();
        Log.Written -= Note;
        GC.SuppressFinalize(this);
    }
}

/// <summary>Writes down which of its hooks ran, in order, over all probes.</summary>
public class Probe : Component
{
    public static readonly List<string> Calls = [];

    public Component? Friend;
    public SceneObject? Hides;
    public SceneObject[] Others = [];

    protected void Say(string what) => Calls.Add($"{Name}.{what}");

    public override void OnCreated()
    {
        Say("created");
        Hides?.SetActive(false);
    }

    public override void OnEnabled() => Say("enabled");

    public override void OnStarted() => Say("started");

    public override void OnDisabled() => Say("disabled");

    public override void OnDestroyed() => Say("destroyed");
}

[Order(10)]
public class LateProbe : Probe;
