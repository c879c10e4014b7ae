using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Switches an effect off when the last of its particles is gone.</summary>
public sealed class UITouchEffectCtrl : Component
{
    readonly List<ParticleSystem> systems = [];

    public override void OnStarted() => Object.AllBelow(systems);

    public override void OnFrame()
    {
        foreach (var system in systems)
            if (system.Lives() && system.IsAlive())
                return;
        Object.SetActive(false);
    }
}
