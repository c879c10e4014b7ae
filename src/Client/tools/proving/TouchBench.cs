using Kestrin.Engine;

namespace Kestrin.Client.Proving;

/// <summary>Shows what the widgets of its scene tell when they are touched.</summary>
public sealed class TouchBench : Component
{
    /// <summary>The first is only told that it is held, the others with what.</summary>
    public UIButtonMessenger[] lamps;
    public Label told;
    public Collider chest;

    public override void OnCreated()
    {
        foreach (var (place, lamp) in lamps.Index())
        {
            var widget = lamp.Get<Widget>()!;
            var off = widget.Color;
            void Release() => Tell(widget, off, $"{lamp.Name} let go");
            if (place == 0)
                lamp.SetPressEvent(() => Tell(widget, Color.White, "Held"), Release);
            else
                lamp.SetPressEvent(name => Tell(widget, Color.White, $"{name} held"), Release, lamp.Name);
        }
    }

    void Tell(Widget widget, Color color, string text)
    {
        widget.Color = color;
        told.Text = text;
    }

    public void TellSender() => told.Text = $"{UISimpleTouchMessage.current?.Name} clicked";

    public void Lock(bool locked) => chest.Enabled = !locked;
}
