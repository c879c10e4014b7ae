namespace Kestrin.Engine;

/// <summary>Lets every camera draw what it sees, by rising depth.</summary>
static class Drawing
{
    static readonly DrawList list = new();
    static readonly List<Camera> cameras = [];
    static readonly List<IDrawable> drawables = [];

    internal static void Step()
    {
        var device = Graphics.Device;
        if (!device.Draws)
            return;
        device.BeginFrame();
        World.Gather(cameras);
        cameras.Sort(static (a, b) => a.Depth != b.Depth ? a.Depth.CompareTo(b.Depth) : a.Sequence.CompareTo(b.Sequence));
        World.Gather(drawables);
        foreach (var camera in cameras)
        {
            list.Clear();
            foreach (var drawable in drawables)
                drawable.Draw(camera, list);
            list.Sort();
            device.Draw(camera, list);
        }
        Overlay.Draw(device);
        device.EndFrame();
    }
}
