using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Tells code when its widget is pressed and let go.</summary>
public sealed class UIButtonMessenger : Component, IPress
{
    Action? onPressOn,
        onPressOut;

    public void SetPressEvent(Action? press, Action? release)
    {
        onPressOn = press;
        onPressOut = release;
    }

    public void SetPressEvent<T>(Action<T> press, Action? release, T parameter) => SetPressEvent(() => press(parameter), release);

    public void OnPress(bool down)
    {
        if (Enabled)
            (down ? onPressOn : onPressOut)?.Invoke();
    }
}
