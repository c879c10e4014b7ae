using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Draws the particles on and below its object above all widgets of the panel around it, and below the next panel.</summary>
public sealed class UIEffectEmitter : Component
{
    /// <summary>Draws them behind this place of the drawing order instead.</summary>
    public int renderQ;

    readonly List<ParticleSystem> systems = [];
    Panel? panel;

    public override void OnEnabled()
    {
        panel = Above<Panel>();
        systems.Clear();
        if (panel == null)
            return;
        Object.AllBelow(systems);
        foreach (var system in systems)
            system.Object.Layer = panel.Object.Layer;
    }

    public override void OnLate()
    {
        if (!panel.Lives())
            return;
        var queue =
            renderQ != 0 ? renderQ
            : panel.DrawCalls is [.., var last] ? last.Queue
            : 0;
        if (queue == 0)
            return;
        foreach (var system in systems)
            system.Queue = queue + 1;
    }
}
