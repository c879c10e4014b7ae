using System.Numerics;

namespace Kestrin.Engine;

/// <summary>
/// Input that a test or a drive script writes: a queue of frames, each with what happens in it. Between them the pointer stays.
/// </summary>
public sealed class ScriptedInput : IInputSource
{
    readonly Queue<Action<InputEvents>> frames = new();

    public string Clipboard { get; set; } = "";

    /// <summary>Frames that have not been played yet.</summary>
    public int Pending => frames.Count;

    public void Read(InputEvents events)
    {
        if (frames.TryDequeue(out var frame))
            frame(events);
    }

    /// <summary>Adds a frame.</summary>
    public ScriptedInput Then(Action<InputEvents> frame)
    {
        frames.Enqueue(frame);
        return this;
    }

    public ScriptedInput Wait(int count = 1)
    {
        for (var i = 0; i < count; i++)
            Then(static _ => { });
        return this;
    }

    public ScriptedInput MoveTo(Vector2 to) => Then(events => events.MoveTo(to));

    public ScriptedInput Press(int button = 0) => Then(events => events.PressButton(button));

    public ScriptedInput Release(int button = 0) => Then(events => events.ReleaseButton(button));

    public ScriptedInput Click(Vector2 at) => MoveTo(at).Press().Release();

    /// <summary>Pulls what lies at the first point, in a straight line over some frames.</summary>
    /// <param name="hold">Frames for which it is only held at first.</param>
    public ScriptedInput Drag(Vector2 from, Vector2 to, int steps = 10, int hold = 0) =>
        MoveTo(from).Press().Wait(hold).Glide(from, to, steps).Release();

    /// <summary>Moves the pointer in a straight line over some frames.</summary>
    public ScriptedInput Glide(Vector2 from, Vector2 to, int steps)
    {
        for (var i = 1; i <= steps; i++)
            MoveTo(Vector2.Lerp(from, to, i / (float)steps));
        return this;
    }

    public ScriptedInput Roll(float notches, float across = 0) => Then(events => events.Roll(notches, across));

    public ScriptedInput Type(string text) => Then(events => events.Type(text));

    /// <summary>Strikes a key, with others held meanwhile.</summary>
    public ScriptedInput Strike(Key key, params Key[] held) =>
        Then(events =>
            {
                foreach (var other in held)
                    events.Press(other);
                events.Press(key);
            })
            .Then(events =>
            {
                events.Release(key);
                foreach (var other in held)
                    events.Release(other);
            });
}
