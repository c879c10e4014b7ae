namespace Kestrin.Engine;

/// <summary>Tells when it is pressed and when it is let go: for what goes on as long as it is held.</summary>
public sealed class HoldButton : Component, IPress, IHover
{
    public EventList Pressed = new(),
        Released = new();
    bool held;

    public void OnPress(bool pressed)
    {
        if (pressed == held || pressed && !IsActive)
            return;
        held = pressed;
        (pressed ? Pressed : Released).Fire();
    }

    /// <summary>A mouse that leaves it releases it, too.</summary>
    public void OnHover(bool over)
    {
        if (!over)
            OnPress(false);
    }

    /// <summary>Hiding the button releases it.</summary>
    public override void OnDisabled() => OnPress(false);
}
