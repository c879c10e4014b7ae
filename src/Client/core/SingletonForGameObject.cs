using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>A manager that stands in a scene: the first enabled one that wakes up is the instance.</summary>
public abstract class SingletonForGameObject<T> : Component
    where T : SingletonForGameObject<T>
{
    static T? _instance;

    /// <summary>False: it stays over scene loads.</summary>
    public bool destroyOnLoad;

    public static T? Instance => _instance.Alive();

    protected virtual void Initialize() { }

    /// <summary>Runs when the game quits.</summary>
    protected virtual void Terminate() { }

    public override void OnCreated()
    {
        if (!Enabled || _instance.Lives())
            return;
        _instance = (T)this;
        Initialize();
        if (!destroyOnLoad)
            World.KeepOverLoads(Object);
    }

    public override void OnQuit()
    {
        if (_instance == this)
            Terminate();
    }
}
