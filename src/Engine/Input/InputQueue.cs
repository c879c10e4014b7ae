using System.Numerics;

namespace Kestrin.Engine;

/// <summary>
/// What the player did since the world last looked, in order. A step of the world gets one key press or one change of a mouse
/// button at most; the rest waits for the next steps. So a click, a double click or Ctrl+A that fits between two slow pictures
/// reaches the game as it would at full speed.
/// </summary>
public sealed class InputQueue
{
    readonly record struct Entry(Action<InputEvents> Tell, bool EndsStep);

    readonly Queue<Entry> waiting = [];

    /// <summary>Where the pointer is now, in the logical screen.</summary>
    public Vector2 Pointer { get; set; }

    /// <param name="text">What the key writes, if anything.</param>
    public void Press(Key key, string text = "")
    {
        Type(text);
        waiting.Enqueue(new(events => events.Press(key), EndsStep: true));
    }

    public void Release(Key key) => waiting.Enqueue(new(events => events.Release(key), EndsStep: false));

    public void Type(string text) => waiting.Enqueue(new(events => events.Type(text), EndsStep: false));

    public void Roll(float notches, float across = 0) =>
        waiting.Enqueue(new(events => events.Roll(notches, across), EndsStep: false));

    /// <param name="at">Where the pointer was at that moment.</param>
    public void ChangeButton(int button, bool isDown, Vector2 at)
    {
        waiting.Enqueue(new(events => events.MoveTo(at), EndsStep: false));
        waiting.Enqueue(
            new(isDown ? events => events.PressButton(button) : events => events.ReleaseButton(button), EndsStep: true)
        );
    }

    /// <summary>Lets go of a button, because the window has lost the focus.</summary>
    public void TakeButton(int button, Vector2 at)
    {
        waiting.Enqueue(new(events => events.LoseFocus(), EndsStep: false));
        ChangeButton(button, isDown: false, at);
    }

    /// <summary>Tells what belongs to one step.</summary>
    public void Read(InputEvents events)
    {
        events.MoveTo(Pointer);
        while (waiting.TryDequeue(out var entry))
        {
            entry.Tell(events);
            if (entry.EndsStep)
                return;
        }
    }
}
