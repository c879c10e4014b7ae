/*
 * Checks that InputQueue loses and reorders nothing when many events arrive before the world
 * steps. The test class is itself the input source and passes each Read on to the queue, so events
 * queued by a test reach Input during Steps, spread over several of them.
 */
using System.Numerics;

namespace Kestrin.Engine.Tests;

/// <summary>Everything happens between two steps of the world, as on a slow machine.</summary>
public class InputQueueTests : WorldTest, IInputSource
{
    readonly InputQueue queue = new();

    public InputQueueTests() => Input.Source = this;

    string IInputSource.Clipboard { get; set; } = "";

    void IInputSource.Read(InputEvents events) => queue.Read(events);

    [Fact]
    public void EveryTapCountsWhereItWasMade()
    {
        // Two taps at the same place must still count as two.
        Vector2[] taps = [new(10, 10), new(10, 10), new(500, 300)];
        foreach (var at in taps)
        {
            queue.ChangeButton(0, isDown: true, at);
            queue.ChangeButton(0, isDown: false, at);
        }
        queue.Pointer = new(900, 0);

        List<Vector2> pressed = [];
        for (var i = 0; i < 10; i++)
        {
            Steps(1);
            if (Input.ButtonDown())
                pressed.Add(Input.Pointer);
        }
        Assert.Equal(taps, pressed);
        // Once the taps are used up, Input shows the latest pointer position.
        Assert.Equal((false, queue.Pointer), (Input.ButtonHeld(), Input.Pointer));
    }

    [Fact]
    public void KeysAndTextsKeepTheirOrder()
    {
        var field = new SceneObject("field").Add<TextInput>();
        field.Value = "old";
        field.Focus();
        var submitted = "";
        field.Submitted.Set(() => submitted = field.Value);

        queue.Press(Key.LeftControl);
        // With Control held this selects "old", so the next "a" replaces it. Two of "axx" are then
        // deleted, and "b" makes "ab".
        Strike(Key.A);
        queue.Release(Key.LeftControl);
        Strike(Key.A, "a");
        Strike(Key.X, "x");
        Strike(Key.X, "x");
        Strike(Key.Backspace);
        Strike(Key.Backspace);
        Strike(Key.B, "b");
        Strike(Key.Enter);
        Steps(12);
        Assert.Equal("ab", submitted);
    }

    void Strike(Key key, string text = "")
    {
        queue.Press(key, text);
        queue.Release(key);
    }
}
