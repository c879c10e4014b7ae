/*
 * Checks how tweens, springs and shakes move, fade and scale an object while the world is stepped
 * frame by frame. Each test puts its components on an object built anew for it, advances the world
 * with Steps and then reads position, alpha or the Enabled flag. The expected numbers rest on 60
 * steps making one second, so 60 units in one second are one unit a step. Tweens are made in two
 * ways: Add sets up a position tween by hand, while the static Begin methods start from where the
 * object stands.
 */
using System.Collections;
using System.Numerics;

namespace Kestrin.Engine.Tests;

public class TweenTests : WorldTest
{
    readonly SceneObject o;

    /// <summary>
    /// The base constructor has finished when this body runs; an initialiser on the field would run
    /// before it.
    /// </summary>
    public TweenTests() => o = new SceneObject("o");

    float X => o.Transform.LocalPosition.X;

    /// <summary>
    /// The tween is left enabled, so it plays in the next steps without a call to Play.
    /// </summary>
    TweenPosition Add(float from, float to, float duration, float delay = 0)
    {
        var tween = o.Add<TweenPosition>();
        tween.From = new(from, 0, 0);
        tween.To = new(to, 0, 0);
        tween.Duration = duration;
        tween.Delay = delay;
        return tween;
    }

    sealed class Waiter : Component
    {
        public TweenAlpha? Tween;
        /// <summary>
        /// A fade to 0 never passes -1, so a task that did not resume can be told from one that
        /// read 0.
        /// </summary>
        public float Seen = -1;

        /// <summary>
        /// Fade and wait both last 0.15 seconds, so the read finds 0 only if the tween is advanced
        /// before the task resumes.
        /// </summary>
        IEnumerator Fade()
        {
            Tween = TweenAlpha.Begin(Object, 0.15f, 0);
            yield return Wait.Seconds(0.15);
            Seen = Get<Widget>()!.Alpha;
        }

        /// <summary>
        /// 0.01 seconds is less than one step of 1/60, so the fade must be over when the task
        /// resumes in the next frame.
        /// </summary>
        IEnumerator Blink()
        {
            TweenAlpha.Begin(Object, 0.01f, 0);
            yield return null;
            Seen = Get<Widget>()!.Alpha;
        }
    }

    /// <summary>
    /// StartTask finds the private methods of Waiter by these names, so a renamed method needs its
    /// string changed too.
    /// </summary>
    [Theory]
    [InlineData("Fade")]
    [InlineData("Blink")]
    public void A_wait_that_begins_with_a_tween_finds_its_end(string task)
    {
        o.Add<Widget>();
        var waiter = o.Add<Waiter>();
        waiter.StartTask(task);
        Steps(12);
        Assert.Equal(0, waiter.Seen);
    }

    [Fact]
    public void Reset_goes_to_the_start_of_the_last_direction_and_play_to_that_of_the_next()
    {
        var tween = Add(0, 60, 1);
        Steps(62);
        Assert.Equal((60, false), (X, tween.Enabled));
        tween.Play(false);
        Steps(30);
        Assert.Equal(30, X, 1e-2f);
        tween.Play();
        Steps(10);
        Assert.Equal(40, X, 1e-2f);
        tween.Play(false);
        Steps(90);
        Assert.Equal(0, X);
        // The last direction was backwards, so its start is To, which is 60, although the tween
        // has just arrived at 0.
        tween.Reset();
        Assert.Equal(60, X);
        tween.Play(false);
        Steps(30);
        Assert.Equal(30, X, 1e-2f);
        tween.Reset();
        // Reset has put X at 60, but the first forward step gives 1: after a Reset, Play starts
        // from the beginning of its own direction.
        tween.Play();
        Steps(1);
        Assert.Equal(1, X, 1e-2f);
    }

    /// <summary>
    /// The later tween is added first, so the result can't hang on the order of adding. After 15
    /// steps it still waits and must not write its 100 over the 50; after 45 it is 0.25 seconds
    /// past its delay, halfway from 100 to 200.
    /// </summary>
    [Fact]
    public void Two_on_one_object_follow_each_other()
    {
        var second = Add(100, 200, 0.5f, 0.5f);
        var first = Add(0, 100, 0.5f);
        Steps(15);
        Assert.Equal(50, X, 1e-2f);
        Steps(30);
        Assert.Equal(150, X, 1e-2f);
        Assert.Equal((false, true), (first.Enabled, second.Enabled));
    }

    [Fact]
    public void Begin_uses_the_tween_again_and_forgets_its_end()
    {
        var ends = 0;
        var tween = TweenPosition.Begin(o, 1, new(60, 0, 0));
        tween.Finished.Add(() => ends++);
        Steps(30);
        // The second Begin starts at the current 30, so 30 of its 60 steps bring X to 15. It also
        // drops the first handler, which is why ends comes to 10 and not 11.
        Assert.Same(tween, TweenPosition.Begin(o, 1, Vector3.Zero));
        Steps(30);
        Assert.Equal(15, X, 1e-2f);
        // Read on arrival, not at the start.
        tween.Finished.Add(() => ends += 10);
        Steps(60);
        Assert.Equal((0, 10), (X, ends));
        // A duration of 0 sets the value within the call, without a step.
        TweenPosition.Begin(o, 0, new(5, 0, 0));
        Assert.Equal(5, X);
    }

    [Fact]
    public void Menus_move_while_the_game_stands()
    {
        var game = Add(0, 1, 0.1f);
        game.RealTime = false;
        var menu = TweenScale.Begin(o, 0.1f, Vector3.Zero);
        Clock.Scale = 0;
        Steps(20);
        Assert.Equal((0, Vector3.Zero), (X, o.Transform.LocalScale));
        Assert.True(game.Enabled);
        Assert.False(menu.Enabled);
    }

    /// <summary>
    /// 75 steps are 1.25 rounds, so X is 15. Another second as ping-pong goes up to 60 and back to
    /// 45, and the next goes down to 0 and up to 15.
    /// </summary>
    [Fact]
    public void Loops_begin_again_and_ping_pong_turns_back()
    {
        var tween = Add(0, 60, 1);
        tween.Style = TweenStyle.Loop;
        Steps(75);
        Assert.Equal(15, X, 0.1f);
        tween.Style = TweenStyle.PingPong;
        Steps(60);
        Assert.Equal(45, X, 0.1f);
        Steps(60);
        Assert.Equal(15, X, 0.1f);
    }

    [Fact]
    public void A_group_is_played_together_and_tells_its_last_end()
    {
        foreach (var (length, group) in new[] { (0.1f, 1), (0.3f, 1), (0.9f, 2) })
        {
            var tween = Add(0, 1, length);
            tween.Group = group;
            // Switched off so that only the player can set them going.
            tween.Enabled = false;
        }
        var player = new SceneObject("player").Add<PlayTween>();
        player.Target = o;
        player.Group = 1;
        var frames = 0;
        player.Finished.Add(() => frames = (int)Clock.Frame);
        player.Play();
        Steps(60);
        // The longest tween of group 1 takes 0.3 seconds, or 18 steps. Reporting the first end
        // would give 6, and counting group 2 would give 54.
        Assert.Equal(18, frames);
    }

    [Fact]
    public void Springs_land_exactly_and_shakes_end_where_they_began()
    {
        var ended = false;
        SpringPosition.Begin(o, new(300, 0, 0), 10).Finished.Add(() => ended = true);
        Steps(6);
        Assert.InRange(X, 100, 299);
        Steps(60);
        Assert.Equal((300, true), (X, ended));
        ShakePosition.Begin(o, new(10, 0, 0), 0.5f);
        var farthest = 0f;
        for (var i = 0; i < 35; i++)
        {
            Steps(1);
            farthest = MathF.Max(farthest, MathF.Abs(X - 300));
        }
        Assert.InRange(farthest, 4, 10);
        // Compared without a tolerance: the shake, over after 30 of the 35 steps, must put back
        // the exact position.
        Assert.Equal(300, X);
    }

    [Theory]
    [InlineData(TweenMethod.Linear)]
    [InlineData(TweenMethod.EaseIn)]
    [InlineData(TweenMethod.EaseOut)]
    [InlineData(TweenMethod.EaseInOut)]
    [InlineData(TweenMethod.BounceIn)]
    public void Every_method_begins_at_0_and_ends_at_1(TweenMethod method)
    {
        Assert.Equal(0, Tween.Ease(0, method), 1e-5f);
        Assert.Equal(1, Tween.Ease(1, method), 1e-5f);
    }
}
