using System.Numerics;

namespace Kestrin.Engine;

/// <summary>Keys, pointer and fingers as they are in this frame; what is told of a frame is true for all of it.</summary>
public static class Input
{
    const int KeyCount = 512,
        ButtonCount = 8;

    /// <summary>Seconds for which a key is held before it repeats, and from then on between two repeats.</summary>
    const double RepeatsAfter = 0.5,
        RepeatsEvery = 0.033;

    [Flags]
    enum State : byte
    {
        None = 0,
        Held = 1,
        Down = 2,
        Up = 4,
        Repeated = 8,
    }

    static readonly State[] keys = new State[KeyCount],
        buttons = new State[ButtonCount];
    static readonly List<int> changedKeys = [];
    static readonly List<Touch> touches = [];
    static readonly InputEvents events = new();
    static bool pinching;

    /// <summary>The one that was pressed last: only this one repeats.</summary>
    static Key repeating;
    static double nextRepeat;

    public static IInputSource Source { get; set; } = new ScriptedInput();

    /// <summary>In the logical screen, origin bottom left; outside of it when the pointer is.</summary>
    public static Vector2 Pointer { get; private set; }

    /// <summary>The pointer's way since the last frame.</summary>
    public static Vector2 Movement { get; private set; }

    /// <summary>The window has lost the focus in this frame: it was not the player who let go of a button.</summary>
    public static bool HasLostFocus { get; private set; }

    /// <summary>In notches, up above 0.</summary>
    public static float Wheel { get; private set; }

    /// <summary>A wheel that tips, or two fingers that swipe across a touchpad: in notches, left above 0.</summary>
    public static float WheelAcross { get; private set; }

    /// <summary>What was typed since the last frame.</summary>
    public static string Text { get; private set; } = "";

    /// <summary>Fingers on the screen; a mouse is none.</summary>
    public static int TouchCount => touches.Count;
    public static IReadOnlyList<Touch> Touches => touches;
    internal static List<Touch> TouchList => touches;

    /// <summary>The device has a touch screen. False on a desktop, where mouse and wheel do the work.</summary>
    public static bool HasTouch { get; set; }

    /// <summary>Pressed in this frame.</summary>
    public static bool Down(Key key) => Is(keys, (int)key, State.Down);

    public static bool Held(Key key) => Is(keys, (int)key, State.Held);

    public static bool Up(Key key) => Is(keys, (int)key, State.Up);

    /// <summary>Pressed in this frame, or held long enough to repeat: for editing texts.</summary>
    public static bool Typed(Key key) => Is(keys, (int)key, State.Down | State.Repeated);

    /// <summary>0 is the left button, 1 the right, 2 the middle one.</summary>
    public static bool ButtonDown(int button = 0) => Is(buttons, button, State.Down);

    public static bool ButtonHeld(int button = 0) => Is(buttons, button, State.Held);

    public static bool ButtonUp(int button = 0) => Is(buttons, button, State.Up);

    static bool Is(State[] states, int index, State state) => (uint)index < states.Length && (states[index] & state) != 0;

    internal static void Reset()
    {
        Array.Clear(keys);
        Array.Clear(buttons);
        changedKeys.Clear();
        touches.Clear();
        events.Clear();
        Pointer = Movement = default;
        Wheel = WheelAcross = 0;
        Text = "";
        HasTouch = HasLostFocus = false;
    }

    internal static void Step()
    {
        foreach (var key in changedKeys)
            keys[key] &= State.Held;
        changedKeys.Clear();
        for (var i = 0; i < buttons.Length; i++)
            buttons[i] &= State.Held;

        Source.Read(events);
        foreach (var (key, down) in events.Keys)
        {
            if ((uint)key >= KeyCount)
                continue;
            Change(ref keys[(int)key], down);
            changedKeys.Add((int)key);
            if (!down)
                continue;
            repeating = key;
            nextRepeat = Clock.RealTime + RepeatsAfter;
        }
        Repeat();
        foreach (var (button, down) in events.Buttons)
            if ((uint)button < ButtonCount)
                Change(ref buttons[button], down);
        var pointer = events.Pointer ?? Pointer;
        Movement = pointer - Pointer;
        Pointer = pointer;
        Wheel = events.Rolled;
        WheelAcross = events.RolledAcross;
        Text = events.Typed;
        HasLostFocus = events.HasLostFocus;
        StepFingers();
        events.Clear();
    }

    /// <summary>In the world's own time: the system's repeats would fill the queue of a slow game, and later keys would wait behind them.</summary>
    static void Repeat()
    {
        if (!Held(repeating) || Clock.RealTime < nextRepeat)
            return;
        nextRepeat = Math.Max(nextRepeat + RepeatsEvery, Clock.RealTime);
        Change(ref keys[(int)repeating], down: true);
        changedKeys.Add((int)repeating);
    }

    static void Change(ref State state, bool down)
    {
        if (down)
            state |= (state & State.Held) != 0 ? State.Repeated : State.Down | State.Held;
        else if ((state & State.Held) != 0)
            state = state & ~State.Held | State.Up;
    }

    static void StepFingers()
    {
        if (pinching)
            touches.Clear();
        pinching = false;
        if (touches.Count == 0 && events.Fingers.Count == 0)
            return;
        touches.RemoveAll(touch => touch.Phase is TouchPhase.Ended or TouchPhase.Canceled);
        for (var i = 0; i < touches.Count; i++)
            touches[i] = touches[i] with { Phase = TouchPhase.Stationary, Movement = default };
        foreach (var (id, phase, at) in events.Fingers)
        {
            var known = touches.FindIndex(touch => touch.Id == id);
            if (known < 0)
            {
                if (phase == TouchPhase.Began)
                    touches.Add(new Touch(id, phase, at, default));
                continue;
            }
            var touch = touches[known];
            // One that begins in this frame is still told as beginning when it moves at once.
            touches[known] = new Touch(
                id,
                touch.Phase == TouchPhase.Began && phase == TouchPhase.Moved ? TouchPhase.Began : phase,
                at,
                touch.Movement + at - touch.Position
            );
        }
    }

    /// <summary>Tells for this frame of two fingers about the pointer whose distance grows by this much.</summary>
    internal static void Pinch(float growth)
    {
        const float apart = 200;
        if (touches.Count > 0)
            return;
        pinching = true;
        for (var i = 0; i < 2; i++)
        {
            var side = new Vector2(i == 0 ? -0.5f : 0.5f, 0);
            touches.Add(new Touch(i, TouchPhase.Moved, Pointer + side * (apart + growth), side * growth));
        }
    }
}
