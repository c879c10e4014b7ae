namespace Kestrin.Engine;

/// <summary>
/// All panels at work. Once a frame widgets find their panels, panels arrange their draw calls, and the calls get rising render
/// queues: per camera, by panel depth, from <see cref="FirstQueue"/>.
/// </summary>
static class Panels
{
    internal const int FirstQueue = 3000;

    internal static readonly List<Widget> Displaced = [];
    internal static bool Unsorted;

    static readonly List<Panel> panels = [];
    static readonly List<Camera> cameras = [];

    /// <summary>Each hierarchy with a camera, and the layers that it sees.</summary>
    static readonly List<(SceneObject Root, int Mask)> homes = [];
    static readonly int[] counters = new int[32],
        hosts = new int[32],
        queues = new int[128];
    static int seen,
        taken,
        glyphs;
    static float scale = 1;

    internal static void Add(Panel panel)
    {
        if (panels.Contains(panel))
            return;
        panels.Add(panel);
        Unsorted = true;
    }

    internal static void Remove(Panel panel) => panels.Remove(panel);

    /// <summary>By rising depth, equal ones in the order of the hierarchy.</summary>
    internal static List<Panel> Sorted
    {
        get
        {
            if (Unsorted)
                panels.Sort(
                    static (a, b) => a.Depth != b.Depth ? a.Depth.CompareTo(b.Depth) : HierarchyOrder.Instance.Compare(a, b)
                );
            Unsorted = false;
            return panels;
        }
    }

    internal static void Step()
    {
        House();
        foreach (var panel in panels)
            panel.Arrange();
        MatchLayers();
        queues.AsSpan().Fill(FirstQueue);
        taken = 0;
        foreach (var panel in Sorted)
        {
            panel.Number(ref queues[CounterOf(panel.Object)]);
            taken |= 1 << panel.Object.Layer;
        }
        if (Graphics.Device.Draws)
            Fill();
    }

    /// <summary>Brings all that some camera sees up to date, once more when the labels' glyphs have moved meanwhile.</summary>
    static void Fill()
    {
        for (var tries = 0; tries < 3; tries++)
        {
            if (glyphs != GlyphSheet.Version || scale != Graphics.Scale)
                foreach (var panel in panels)
                    panel.RefillLabels();
            glyphs = GlyphSheet.Version;
            scale = Graphics.Scale;
            foreach (var panel in panels)
                if (Layers.Holds(seen, panel.Object.Layer))
                    panel.Fill();
            if (glyphs == GlyphSheet.Version)
                break;
        }
    }

    /// <summary>
    /// Screens that lie over each other bring their cameras along, often for the same layers: what stands below one top object with
    /// a camera is that camera's alone, also while it is off. Cameras with a target of their own see everything.
    /// </summary>
    internal static bool IsShownBy(Camera camera, SceneObject o)
    {
        if (!camera.Sees(o.Layer))
            return false;
        if (camera.Target.Lives())
            return true;
        var root = o.Root;
        return camera.Object.Root == root || HomeOf(root, o.Layer) < 0;
    }

    /// <summary>The panel among whose widgets something else lies, such as an effect: the nearest above it, on the same layer.</summary>
    internal static Panel? Around(SceneObject o)
    {
        if (!Layers.Holds(taken, o.Layer))
            return null;
        for (var at = o; at != null; at = at.Parent)
            if (at.Get<Panel>() is { IsActive: true } panel)
                return panel.Object.Layer == o.Layer ? panel : null;
        return null;
    }

    static int HomeOf(SceneObject root, int layer)
    {
        for (var i = 0; i < homes.Count; i++)
            if (homes[i].Root == root && Layers.Holds(homes[i].Mask, layer))
                return i;
        return -1;
    }

    /// <summary>
    /// Panels that the same camera shows count their queues together, also with those that another screen has lifted to its layer.
    /// </summary>
    static int CounterOf(SceneObject o)
    {
        var home = HomeOf(o.Root, o.Layer);
        if (home < 0 && HasCamera(o.Root))
            home = hosts[o.Layer];
        return home >= 0 ? Math.Min(32 + home, queues.Length - 1) : counters[o.Layer];
    }

    static bool HasCamera(SceneObject root)
    {
        foreach (var home in homes)
            if (home.Root == root)
                return true;
        return false;
    }

    /// <summary>For panels without a camera of their own the highest one that sees their layer counts.</summary>
    static void MatchLayers()
    {
        homes.Clear();
        foreach (var type in ComponentType.HeirsOf(typeof(Camera)))
        foreach (var component in type.Living)
            if (component is Camera camera && !camera.Target.Lives())
                homes.Add((camera.Object.Root, camera.CullingMask));
        World.Gather(cameras);
        seen = 0;
        for (var layer = 0; layer < 32; layer++)
        {
            var best = -1;
            for (var i = 0; i < cameras.Count; i++)
                if (cameras[i].Sees(layer) && (best < 0 || cameras[i].Depth > cameras[best].Depth))
                    best = i;
            if (best >= 0)
                seen |= 1 << layer;
            counters[layer] = Math.Clamp(best, 0, 31);
            hosts[layer] = best < 0 ? -1 : HomeOf(cameras[best].Object.Root, layer);
        }
        cameras.Clear();
    }

    /// <summary>Gives widgets that are new or were moved in the hierarchy to their panels.</summary>
    internal static void House()
    {
        for (var i = 0; i < Displaced.Count; i++)
        {
            var widget = Displaced[i];
            widget.Displaced = false;
            if (widget.Running && widget.IsActive)
                PanelOf(widget.Object).Take(widget);
        }
        Displaced.Clear();
    }

    /// <summary>The nearest at work above an object; where there is none, the top of the hierarchy becomes one.</summary>
    static Panel PanelOf(SceneObject o)
    {
        for (var at = o; at != null; at = at.Parent)
            if (at.Get<Panel>() is { IsActive: true } panel)
                return panel;
        return (o.Above<UIRoot>()?.Object ?? o.Root).Add<Panel>();
    }
}
