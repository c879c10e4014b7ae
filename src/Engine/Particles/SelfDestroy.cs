namespace Kestrin.Engine;

/// <summary>The mark of effects that nobody removes: they go when nothing of them lives any more, or after a set time.</summary>
public class SelfDestroy : Component
{
    /// <summary>In seconds; 0 waits for particles, curves and clips to end.</summary>
    public float After;

    float time;

    public override void OnEnabled() => time = 0;

    public override void OnFrame()
    {
        time += (float)Clock.Delta;
        if (After > 0 ? time >= After : time > 0 && !Effects.IsPlaying(Object))
            World.Destroy(Object);
    }
}

/// <summary>Effects that hang on nobody.</summary>
public static class Effects
{
    const string RootName = "Effects";
    static SceneObject? root;

    /// <summary>
    /// The object that loose effects, projectiles and explosions hang below, made when it is first needed in a scene. Its layer is
    /// changed, and its children are destroyed, as a whole.
    /// </summary>
    public static SceneObject Root => root.Lives() && !root.Dying ? root : root = new SceneObject(RootName);

    /// <summary>Whether something on this object or below it still moves: particles, effect parts, clips that play once.</summary>
    public static bool IsPlaying(SceneObject o)
    {
        if (!o.ActiveSelf)
            return false;
        foreach (var component in o.Components)
            if (
                component.Enabled && component is ParticleSystem system && system.IsAlive(false)
                || component is Effect { State: not 0 }
                || component is ClipPlayer player && player.IsPlaying()
            )
                return true;
        foreach (var child in o.ChildList)
            if (IsPlaying(child))
                return true;
        return false;
    }
}
