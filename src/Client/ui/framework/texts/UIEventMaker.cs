using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Turns what a pointer does to its object into calls.</summary>
public class UIEventMaker : Component, IPress, IClick
{
    public virtual void PressUp() { }

    public virtual void PressDown() { }

    public virtual void Click() { }

    void IPress.OnPress(bool pressed)
    {
        if (!Enabled)
            return;
        if (pressed)
            PressDown();
        else
            PressUp();
    }

    void IClick.OnClick()
    {
        if (Enabled)
            Click();
    }
}
