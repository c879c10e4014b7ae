using System.Numerics;

namespace Kestrin.Engine.Tests;

/// <summary>A screen of widgets with a camera and a pointer to touch them.</summary>
public abstract class ScreenTest : WorldTest
{
    protected readonly ScriptedInput Hand = new();
    protected readonly SceneObject Screen;
    protected readonly UICamera Eye;

    protected ScreenTest()
    {
        Input.Source = Hand;
        Screen = new SceneObject("screen");
        Screen.Add<UIRoot>();
        Screen.Add<Panel>();
        Eye = AddCamera("eye", 1);
    }

    protected static UICamera AddCamera(string name, float depth)
    {
        var camera = new SceneObject(name).Add<Camera>();
        camera.Orthographic = true;
        camera.Size = 1;
        camera.Near = -100;
        camera.Far = 100;
        camera.Depth = depth;
        return camera.Object.Add<UICamera>();
    }

    /// <summary>A widget that can be touched, placed from the middle of the screen.</summary>
    protected T Place<T>(
        string name,
        float x,
        float y,
        int width = 100,
        int height = 50,
        int depth = 0,
        SceneObject? parent = null
    )
        where T : Component, new()
    {
        var o = new SceneObject(name, parent ?? Screen);
        o.Transform.LocalPosition = new(x, y, 0);
        var widget = o.Add<Widget>();
        widget.Resize(width, height);
        widget.Depth = depth;
        o.Add<BoxCollider>().Size = new(width, height, 0);
        return o.Add<T>();
    }

    /// <summary>From the middle of the screen, as widgets count, to the pointer's position.</summary>
    protected static Vector2 At(float x, float y) => new(640 + x, 360 + y);

    /// <summary>Steps until the hand has done everything.</summary>
    protected void Play()
    {
        while (Hand.Pending > 0)
            Steps(1);
    }
}
