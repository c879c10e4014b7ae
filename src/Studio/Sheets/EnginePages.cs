using Kestrin.Engine;

namespace Kestrin.Studio.Sheets;

/// <summary>Draws pages of built content as the game would show it. All share a hidden window, because opening one takes a while.</summary>
sealed class EnginePages(StepFolders folders) : IDisposable
{
    static readonly Color paper = Color.Hex("8B92A0"),
        ink = Color.Hex("181C2C");
    static readonly int widgets = Layers.Named("UI");

    readonly Window window = new("Pages", Graphics.Width * 2, Graphics.Height * 2, hidden: true);

    /// <param name="height">Of the page, in metres.</param>
    /// <param name="fill">Puts things into the world, and names (see <see cref="Write"/>) below the object that it is given.</param>
    /// <param name="age">Seconds until the picture is taken.</param>
    public void Draw(string file, float height, Action<SceneObject> fill, double age = 0)
    {
        World.Start();
        Resources.Add(new FolderSource(folders.Out("")));

        var camera = new SceneObject("Camera").Add<Camera>();
        camera.Clear = ClearKind.Color;
        camera.Background = paper;
        camera.Orthographic = true;
        camera.Size = height / 2;
        camera.Near = 1;
        camera.Far = 100;
        camera.CullingMask = ~(1 << widgets);
        camera.Transform.LocalAngles = new Vector3(8, 0, 0); // from slightly above
        camera.Transform.LocalPosition = -camera.Transform.Forward * 30;

        var front = new SceneObject("Names") { Layer = widgets };
        front.Add<UIRoot>();
        front.Add<Panel>();
        var labels = new SceneObject("Camera", front).Add<Camera>();
        labels.Depth = 1;
        labels.Orthographic = true;
        labels.Near = -100;
        labels.Far = 100;
        labels.CullingMask = 1 << widgets;
        labels.Transform.LocalScale = new Vector3(Graphics.Height / 2f);

        fill(front);
        do World.Step();
        while (Clock.GameTime < age);
        if (Graphics.Device.Capture()?.Halved() is { } page)
            File.WriteAllBytes(file, page.ToPng());
        World.Quit();
    }

    /// <param name="at">In widget units from the middle of the page.</param>
    public static void Write(SceneObject root, string text, Vector2 at, int size)
    {
        var label = new SceneObject(text, root) { Layer = widgets }.Add<Label>();
        label.Text = text;
        label.FontSize = size;
        label.Color = ink;
        label.Overflow = Overflow.Free;
        label.Transform.LocalPosition = new Vector3(at, 0);
    }

    /// <summary>A sheet of several pages: clips.png becomes clips-ida.png.</summary>
    public static string Page(string file, string name) => $"{Path.ChangeExtension(file, null)}-{name}.png";

    public void Dispose() => window.Dispose();
}
