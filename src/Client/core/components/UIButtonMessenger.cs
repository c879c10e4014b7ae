using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Tells code when its widget is pressed and let go.</summary>
public sealed class UIButtonMessenger : Component, IPress
{
    Action? onPressOn,
        onPressOnWhithParameter,
        onPressOut;

    public void SetPressEvent(Action? press, Action? release)
    {
        onPressOn = press;
        onPressOut = release;
    }

    /// <summary>A press without a parameter that was set before is told as well.</summary>
    public void SetPressEvent<T>(Action<T> press, Action? release, T parameter)
    {
        onPressOnWhithParameter = () => press(parameter);
        onPressOut = release;
    }

    public void OnPress(bool down)
    {
        if (!Enabled)
            return;
        if (!down)
        {
            onPressOut?.Invoke();
            return;
        }
        onPressOn?.Invoke();
        onPressOnWhithParameter?.Invoke();
    }
}
