namespace Kestrin.Engine;

/// <summary>Where pictures go: a window, or nowhere. Called on the main thread only.</summary>
public interface IGraphics
{
    /// <summary>False when nobody sees anything: cameras then collect nothing but when they are asked to.</summary>
    bool Draws { get; }

    void BeginFrame();

    /// <summary>Told of every list before the first is drawn.</summary>
    void Ready(Camera camera, DrawList list) { }

    /// <summary>Draws a sorted list through a camera, into its target or the logical screen.</summary>
    void Draw(Camera camera, DrawList list);

    void EndFrame();

    /// <summary>The screen has changed: what only the screens before it showed need not wait for long.</summary>
    void SpareMemory() { }

    /// <summary>The last finished frame in the size of the logical screen or larger; nothing without a window.</summary>
    Picture? Capture();
}

/// <summary>
/// The device in use, and the logical screen that the window shows as a whole. That is always 1280 units wide; its height follows
/// the window's shape from 16:9 to 4:3. Wider and taller windows have free margins.
/// </summary>
public static class Graphics
{
    public const int Width = 1280;

    /// <summary>The height that scenes are laid out for, and the least that the logical screen has.</summary>
    public const int DesignHeight = 720;
    const int GreatestHeight = 960;

    public static int Height { get; private set; } = DesignHeight;

    /// <summary>Gives the logical screen the shape of a window of this size.</summary>
    public static void FitTo(int windowWidth, int windowHeight) =>
        Height = Math.Clamp((int)MathF.Round(Width * windowHeight / (float)windowWidth), DesignHeight, GreatestHeight);

    /// <summary>The window's pixels for each unit of the logical screen. The device keeps it up to date.</summary>
    public static float Scale { get; set; } = 1;

    public static IGraphics Device { get; set; } = new NoGraphics();
}

/// <summary>Draws nothing and remembers what it was given last, for tests.</summary>
public sealed class NoGraphics : IGraphics
{
    /// <summary>Lets cameras collect what they see although nobody looks.</summary>
    public bool Draws { get; set; }

    public List<(Camera Camera, DrawItem[] Items)> Frame { get; } = [];

    public void BeginFrame() => Frame.Clear();

    public void Draw(Camera camera, DrawList list) => Frame.Add((camera, list.Items.ToArray()));

    public void EndFrame() { }

    public Picture? Capture() => null;
}
