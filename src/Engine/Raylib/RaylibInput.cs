using System.Numerics;
using Raylib_cs;

namespace Kestrin.Engine;

/// <summary>Keys and mouse of the window. What each look at the system finds waits in a queue for the steps of the world.</summary>
sealed class RaylibInput(RaylibGraphics graphics) : IInputSource
{
    const int Buttons = 3;

    /// <summary>Beside the logical screen, in every shape of the window.</summary>
    static readonly Vector2 Away = new(-1000, -1000);

    readonly InputQueue queue = new();
    readonly List<Key> held = [];
    readonly bool[] isDown = new bool[Buttons];
    readonly bool hearsEveryButton = X11Buttons.Listen();
    Vector2 place;
    bool wasInside;

    public string Clipboard
    {
        get => Raylib.GetClipboardText_() ?? "";
        set => Raylib.SetClipboardText(value);
    }

    /// <summary>After the system has been asked for events.</summary>
    internal void Poll()
    {
        FollowPointer();
        PollKeys();
        PollButtons();
        // The library keeps only the last notch of those that came since the last look.
        var wheel = hearsEveryButton ? X11Buttons.TakeNotches() : Raylib.GetMouseWheelMoveV();
        if (wheel != Vector2.Zero)
            queue.Roll(wheel.Y, wheel.X);
    }

    public void Read(InputEvents events) => queue.Read(events);

    /// <summary>
    /// The library keeps the last place of a pointer that has left the window, which lies on nothing there any more. What is held still
    /// follows it.
    /// </summary>
    void FollowPointer()
    {
        place = ToScreen(Raylib.GetMousePosition());
        var isInside = (bool)Raylib.IsCursorOnScreen();
        wasInside |= isInside;
        queue.Pointer = isInside || !wasInside || Raylib.IsMouseButtonDown(MouseButton.Left) ? place : Away;
    }

    /// <summary>The system lists presses and characters apart, and releases not at all: their common order is pieced together.</summary>
    void PollKeys()
    {
        for (int struck; (struck = Raylib.GetKeyPressed()) > 0; )
        {
            var key = (Key)struck;
            if (held.Remove(key))
                queue.Release(key);
            queue.Press(key, Writes(key) ? NextCharacter() : "");
            held.Add(key);
            // A modifier that is up by now was down for the key that follows it.
            if (!IsModifier(key))
                ReleaseKeysThatAreUp();
        }
        ReleaseKeysThatAreUp();
        while (NextCharacter() is not "" and var text)
            queue.Type(text);
    }

    void ReleaseKeysThatAreUp()
    {
        for (var i = held.Count - 1; i >= 0; i--)
        {
            if (Raylib.IsKeyDown((KeyboardKey)held[i]))
                continue;
            queue.Release(held[i]);
            held.RemoveAt(i);
        }
    }

    static bool IsModifier(Key key) => (KeyboardKey)key is >= KeyboardKey.LeftShift and <= KeyboardKey.RightSuper;

    bool Writes(Key key) =>
        (KeyboardKey)key is >= KeyboardKey.Space and <= KeyboardKey.Grave or >= KeyboardKey.Kp0 and <= KeyboardKey.KpAdd
        && !held.Contains(Key.LeftControl)
        && !held.Contains(Key.RightControl);

    static string NextCharacter() => Raylib.GetCharPressed() is > 0 and var sign ? char.ConvertFromUtf32(sign) : "";

    void PollButtons()
    {
        if (hearsEveryButton)
        {
            // The library scales the pointer's place on a dense screen; the system's own events count in pixels.
            var scale = Raylib.GetScreenWidth() / (float)Math.Max(1, Raylib.GetRenderWidth());
            while (X11Buttons.TryTake(out var change))
                ChangeButton(change.Button, change.IsDown, ToScreen(change.At * scale));
            // A window that loses the focus may never hear of the release; the library lets go of all buttons then.
            for (var button = 0; button < Buttons; button++)
                if (isDown[button] && !Raylib.IsMouseButtonDown((MouseButton)button))
                {
                    isDown[button] = false;
                    Release(button);
                }
            return;
        }
        for (var button = 0; button < Buttons; button++)
        {
            if (Raylib.IsMouseButtonPressed((MouseButton)button))
                queue.ChangeButton(button, isDown: true, place);
            if (Raylib.IsMouseButtonReleased((MouseButton)button))
                Release(button);
        }
    }

    /// <summary>Whoever changes to another program with a button held presses nothing here.</summary>
    void Release(int button)
    {
        if (Raylib.IsWindowFocused())
            queue.ChangeButton(button, isDown: false, place);
        else
            queue.TakeButton(button, place);
    }

    void ChangeButton(int button, bool down, Vector2 at)
    {
        if (!down && !isDown[button])
            return;
        isDown[button] = down;
        queue.ChangeButton(button, down, at);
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
