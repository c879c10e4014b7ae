/*
 * Fills and sorts every camera's list and shows it to the device before the first one is drawn.
 * The lists outlive the frame, and lists[i] serves whichever camera sorts to place i. While the
 * device doesn't draw, nothing is gathered.
 */
namespace Kestrin.Engine;

/// <summary>Lets every camera draw what it sees, by rising depth.</summary>
static class Drawing
{
    /// <summary>One for each camera.</summary>
    static readonly List<DrawList> lists = [];
    static readonly List<Camera> cameras = [];
    static readonly List<IDrawable> drawables = [];

    internal static void Step()
    {
        var device = Graphics.Device;
        if (!device.Draws)
            return;
        device.BeginFrame();
        World.Gather(cameras);
        // List.Sort isn't stable, so Sequence must settle equal depths.
        cameras.Sort(static (a, b) => a.Depth != b.Depth ? a.Depth.CompareTo(b.Depth) : a.Sequence.CompareTo(b.Sequence));
        World.Gather(drawables);
        for (var i = 0; i < cameras.Count; i++)
        {
            if (lists.Count == i)
                lists.Add(new DrawList());
            lists[i].Clear();
            foreach (var drawable in drawables)
                try
                {
                    drawable.Draw(cameras[i], lists[i]);
                }
                catch (Exception e)
                {
                    // A drawable that throws costs only itself; items it added before that stay in
                    // the list.
                    Log.Error($"{drawable}, {nameof(drawable.Draw)}", e);
                }
            lists[i].Sort();
            device.Ready(cameras[i], lists[i]);
        }
        for (var i = 0; i < cameras.Count; i++)
            device.Draw(cameras[i], lists[i]);
        // After a drop from 3 cameras to 2, lists[2] would otherwise keep its old meshes and
        // materials alive.
        for (var i = cameras.Count; i < lists.Count; i++)
            lists[i].Clear();
        Overlay.Draw(device);
        device.EndFrame();
    }
}
