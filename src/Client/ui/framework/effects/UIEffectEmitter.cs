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
        if (renderQ != 0)
            SettingRenderQ(renderQ);
        else
            PanelRenderQ(panel);
    }

    void PanelRenderQ(Panel around)
    {
        if (around.DrawCalls is [.., var last])
            SettingRenderQ(last.Queue);
    }

    void SettingRenderQ(int queue)
    {
        foreach (var system in systems)
            system.Queue = queue + 1;
    }
}
