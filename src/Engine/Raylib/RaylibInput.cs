using System.Numerics;
using Raylib_cs;

namespace Kestrin.Engine;

/// <summary>
/// Keys and mouse of the window. What happened between two looks at the system is kept until the next step of the world, and
/// told once, however many steps follow.
/// </summary>
sealed class RaylibInput(RaylibGraphics graphics) : IInputSource
{
    static readonly Key[] keys = [.. Enum.GetValues<Key>().Where(key => key != Key.None)];

    readonly List<Action<InputEvents>> waiting = [];
    Vector2 pointer;

    public string Clipboard
    {
        get => Raylib.GetClipboardText_() ?? "";
        set => Raylib.SetClipboardText(value);
    }

    /// <summary>After the system has been asked for events.</summary>
    internal void Poll()
    {
        foreach (var key in keys)
        {
            var number = (KeyboardKey)key;
            if (Raylib.IsKeyPressed(number) || Raylib.IsKeyPressedRepeat(number))
                waiting.Add(events => events.Press(key));
            if (Raylib.IsKeyReleased(number))
                waiting.Add(events => events.Release(key));
        }
        // A key that was struck and let go since the last look is told of by this queue alone.
        for (int struck; (struck = Raylib.GetKeyPressed()) > 0; )
        {
            var key = (Key)struck;
            if (Raylib.IsKeyDown((KeyboardKey)struck))
                continue;
            waiting.Add(events => events.Press(key));
            waiting.Add(events => events.Release(key));
        }
        for (int sign; (sign = Raylib.GetCharPressed()) > 0; )
        {
            var text = char.ConvertFromUtf32(sign);
            waiting.Add(events => events.Type(text));
        }
        for (var button = 0; button < 3; button++)
        {
            var number = button;
            if (Raylib.IsMouseButtonPressed((MouseButton)button))
                waiting.Add(events => events.PressButton(number));
            if (Raylib.IsMouseButtonReleased((MouseButton)button))
                waiting.Add(events => events.ReleaseButton(number));
        }
        var wheel = Raylib.GetMouseWheelMoveV().Y;
        if (wheel != 0)
            waiting.Add(events => events.Roll(wheel));
        pointer = ToScreen(Raylib.GetMousePosition());
    }

    public void Read(InputEvents events)
    {
        events.MoveTo(pointer);
        foreach (var tell in waiting)
            tell(events);
        waiting.Clear();
    }

    /// <summary>From the window, counted from its upper left, to the logical screen within it.</summary>
    Vector2 ToScreen(Vector2 at)
    {
        var (x, y, width, height) = graphics.Area;
        float across = Raylib.GetRenderWidth() / (float)Math.Max(1, Raylib.GetScreenWidth());
        float down = Raylib.GetRenderHeight() / (float)Math.Max(1, Raylib.GetScreenHeight());
        var fromBottom = Raylib.GetRenderHeight() - at.Y * down;
        return new Vector2(
            (at.X * across - x) / Math.Max(1, width) * Graphics.Width,
            (fromBottom - y) / Math.Max(1, height) * Graphics.Height
        );
    }
}
