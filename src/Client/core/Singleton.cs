using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>A manager of which there is one, reached through <see cref="Instance"/>; it stays over scene loads.</summary>
public abstract class Singleton<T> : Component
    where T : Singleton<T>, new()
{
    static T? _instance;

    /// <summary>
    /// The one in the scenes, or a new one. While the game quits none is made any more, and what was destroyed before is missing.
    /// </summary>
    public static T Instance
    {
        get
        {
            if (_instance.Lives())
                return _instance;
            _instance = World.Find<T>();
            if (_instance != null || World.IsQuitting)
                return _instance!;
            var holder = new SceneObject($"(singleton) {typeof(T).FullName}");
            World.KeepOverLoads(holder);
            return _instance = holder.Add<T>();
        }
    }

    /// <summary>Destroys the present one with its object at once; the next <see cref="Instance"/> begins anew.</summary>
    public static void ReinstanceSingleton()
    {
        World.DestroyNow(_instance.Alive()?.Object);
        _instance = null;
    }
}
