using System.Numerics;

namespace Kestrin.Engine;

/// <summary>Where keys and pointers come from: a window, or a script.</summary>
public interface IInputSource
{
    /// <summary>Once a frame: tells what happened since the last call, in the order in which it happened.</summary>
    void Read(InputEvents events);

    /// <summary>Text that is shared with other programs.</summary>
    string Clipboard { get; set; }
}

/// <summary>What a source tells of one frame. Positions are in the logical screen, origin bottom left.</summary>
public sealed class InputEvents
{
    internal readonly List<(Key Key, bool Down)> Keys = [];
    internal readonly List<(int Button, bool Down)> Buttons = [];
    internal readonly List<(int Id, TouchPhase Phase, Vector2 At)> Fingers = [];
    internal bool HasLostFocus;
    internal string Typed = "";
    internal Vector2? Pointer;
    internal float Rolled,
        RolledAcross;

    /// <summary>A key that is pressed again while it is held repeats.</summary>
    public void Press(Key key) => Keys.Add((key, true));

    public void Release(Key key) => Keys.Add((key, false));

    /// <summary>0 is the left button, 1 the right, 2 the middle one.</summary>
    public void PressButton(int button) => Buttons.Add((button, true));

    public void ReleaseButton(int button) => Buttons.Add((button, false));

    /// <summary>The window has lost the focus, and with it the buttons that were held.</summary>
    public void LoseFocus() => HasLostFocus = true;

    public void MoveTo(Vector2 pointer) => Pointer = pointer;

    /// <summary>In notches, up and away from the player above 0; across, left above 0.</summary>
    public void Roll(float notches, float across = 0)
    {
        Rolled += notches;
        RolledAcross += across;
    }

    public void Type(string text) => Typed += text;

    /// <summary>Fingers that stay where they are need not be told.</summary>
    public void Touch(int id, TouchPhase phase, Vector2 at) => Fingers.Add((id, phase, at));

    internal void Clear()
    {
        Keys.Clear();
        Buttons.Clear();
        Fingers.Clear();
        HasLostFocus = false;
        Typed = "";
        Pointer = null;
        Rolled = RolledAcross = 0;
    }
}
