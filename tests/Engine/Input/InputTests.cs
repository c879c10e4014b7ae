/*
 * Checks what Input reports in each frame for keys, mouse buttons and fingers. A ScriptedInput is
 * installed as the source; each Then holds the events of one frame and Wait leaves a frame without
 * any. Tests queue these first, then step the world and read the static Input after each step.
 */
using System.Numerics;

namespace Kestrin.Engine.Tests;

public class InputTests : WorldTest
{
    readonly ScriptedInput script = new();

    public InputTests() => Input.Source = script;

    [Fact]
    public void Keys_are_down_and_up_for_one_frame_each()
    {
        // The second press comes without a release, as the system repeats a held key: it types
        // again but is not a new "down".
        script.Then(e => e.Press(Key.A)).Then(e => e.Press(Key.A)).Wait().Then(e => e.Release(Key.A));
        var seen = new List<string>();
        for (var i = 0; i < 5; i++)
        {
            Steps(1);
            seen.Add(
                $"{(Input.Down(Key.A) ? "d" : "")}{(Input.Typed(Key.A) ? "t" : "")}{(Input.Held(Key.A) ? "h" : "")}{(Input.Up(Key.A) ? "u" : "")}"
            );
        }
        Assert.Equal(["dth", "th", "h", "u", ""], seen);
    }

    [Theory, InlineData(30), InlineData(60)]
    public void A_held_key_repeats_alike_at_every_rate_until_another_is_pressed(int stepsPerSecond)
    {
        int Typed(Key key, double seconds)
        {
            var times = 0;
            // The number of steps follows the rate: 0.4 s are 12 steps at 30 a second and 24 at
            // 60.
            for (var i = 0; i < seconds * stepsPerSecond; i++)
            {
                Steps(1, 1.0 / stepsPerSecond);
                times += Input.Typed(key) ? 1 : 0;
            }
            return times;
        }
        script.Then(e => e.Press(Key.Backspace));
        // Only the press itself types; the pause before repeating is longer than 0.4 s.
        Assert.Equal(1, Typed(Key.Backspace, seconds: 0.4));
        Assert.InRange(Typed(Key.Backspace, seconds: 1.1), 28, 32);
        script.Then(e => e.Press(Key.A));
        // Backspace was not released, but the newly pressed key ends its repeating.
        Assert.Equal(0, Typed(Key.Backspace, seconds: 1));
    }

    [Fact]
    public void A_click_within_one_frame_is_not_lost()
    {
        script.Then(e =>
        {
            e.PressButton(0);
            e.ReleaseButton(0);
        });
        Steps(1);
        // Down and up are both reported for the frame, although the button is no longer held when
        // it is read.
        Assert.Equal((true, false, true), (Input.ButtonDown(), Input.ButtonHeld(), Input.ButtonUp()));
        Steps(1);
        Assert.Equal((false, false, false), (Input.ButtonDown(), Input.ButtonHeld(), Input.ButtonUp()));
    }

    [Fact]
    public void Fingers_keep_their_ids_and_tell_their_way()
    {
        script
            .Then(e => e.Touch(7, TouchPhase.Began, new(10, 10)))
            .Then(e =>
            {
                e.Touch(8, TouchPhase.Began, new(50, 50));
                e.Touch(7, TouchPhase.Moved, new(13, 14));
            })
            .Then(e => e.Touch(7, TouchPhase.Ended, new(13, 14)));
        // Finger 7 went from 10,10 to 13,14, so its way in this frame is 3,4. A finger that has
        // just begun has none.
        Steps(2);
        Assert.Equal(
            [new Touch(7, TouchPhase.Moved, new(13, 14), new(3, 4)), new Touch(8, TouchPhase.Began, new(50, 50), default)],
            Input.Touches
        );
        Steps(1);
        // Finger 8 sent no event and counts as stationary. An ended finger stays listed for this
        // one frame.
        Assert.Equal([TouchPhase.Ended, TouchPhase.Stationary], Input.Touches.Select(t => t.Phase));
        Steps(1);
        Assert.Equal(8, Assert.Single(Input.Touches).Id);
    }
}
