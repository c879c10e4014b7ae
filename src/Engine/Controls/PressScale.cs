using System.Numerics;

namespace Kestrin.Engine;

/// <summary>Makes an object a little smaller while it is pressed and a little larger below the mouse.</summary>
public sealed class PressScale : Component, IPress, IHover
{
    public float Pressed = 0.95f,
        Hovered = 1;
    public float Duration = 0.08f;

    /// <summary>Its own object when there is none.</summary>
    public SceneObject? Target;

    Vector3? plain;
    bool pressed,
        hovered,
        left;

    public void OnPress(bool down)
    {
        pressed = down;
        left = false;
        Show();
    }

    public void OnHover(bool over)
    {
        hovered = over;
        left = !over;
        Show();
    }

    public override void OnDisabled()
    {
        pressed = hovered = false;
        if (plain is { } scale)
        {
            var shown = Target.Alive() ?? Object;
            if (shown.Get<TweenScale>() is { Group: 0 } tween)
                tween.Enabled = false;
            shown.Transform.LocalScale = scale;
        }
        plain = null;
    }

    void Show()
    {
        if (!IsActive)
            return;
        var shown = Target.Alive() ?? Object;
        var scale = plain ??= shown.Transform.LocalScale;
        var goal =
            scale
            * (
                pressed && !left ? Pressed
                : hovered ? Hovered
                : 1
            );
        if (goal != shown.Transform.LocalScale)
            TweenScale.Begin(shown, Duration, goal);
    }
}
