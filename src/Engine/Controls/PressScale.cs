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

    /// <summary>Where it is on the way to. The size itself says nothing yet when a touch ends in the frame after its start.</summary>
    Vector3 goal;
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
        if (plain == null)
            plain = goal = shown.Transform.LocalScale;
        var wanted =
            plain.Value
            * (
                pressed && !left ? Pressed
                : hovered ? Hovered
                : 1
            );
        if (wanted == goal)
            return;
        goal = wanted;
        TweenScale.Begin(shown, Duration, goal);
    }
}
