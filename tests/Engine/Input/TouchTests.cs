/*
 * Plays scripted moves, presses and touches on placed widgets and compares what the widgets heard
 * with an expected text. Most tests place a Feeler, queue actions on Hand and call Heard, which
 * plays the queue to its end, joins the lines that the feelers left in a static list and empties
 * it for the next round. Positions count from the middle of the screen, so a widget of the usual
 * 100 by 50 reaches 50 sideways and 25 up and down. Window and Turner change the screen when
 * clicked, which sets up the tests of quick second clicks.
 */
using System.Numerics;

namespace Kestrin.Engine.Tests;

public class TouchTests : ScreenTest
{
    /// <summary>
    /// Static because Place creates the components itself with new() and cannot hand them a list of
    /// the test.
    /// </summary>
    static readonly List<string> heard = [];

    sealed class Feeler : Component, IPress, IDrag, IClick, IHover
    {
        /// <summary>
        /// Cancels works on the press and on the release, HidesOnPress on the press alone.
        /// </summary>
        public bool Cancels,
            HidesOnPress;

        /// <summary>
        /// Asserts that a handler finds the current touch and camera set, then notes the event
        /// under the object's name.
        /// </summary>
        void Say(string what)
        {
            Assert.NotNull(UICamera.CurrentTouch);
            Assert.NotNull(UICamera.CurrentCamera);
            heard.Add($"{Name} {what}");
        }

        /// <summary>
        /// Notes the event first, so that the line is there even when the object then cancels the
        /// click or hides itself.
        /// </summary>
        public void OnPress(bool pressed)
        {
            Say(pressed ? "down" : "up");
            if (Cancels)
                UICamera.CurrentTouch!.CancelClick();
            if (HidesOnPress && pressed)
                Object.SetActive(false);
        }

        public void OnDrag(Vector2 delta) => Say($"drag {delta.X} {delta.Y}");

        public void OnClick() => Say("click");

        /// <summary>
        /// Speaks up just for the name "hover", so that the other tests need not list the hovering
        /// that their pointer causes.
        /// </summary>
        public void OnHover(bool over)
        {
            if (Name == "hover")
                Say(over ? "over" : "away");
        }
    }

    /// <summary>
    /// xUnit builds a new instance for each test, but the static list outlives it.
    /// </summary>
    public TouchTests() => heard.Clear();

    /// <summary>
    /// Needs no touch to be current once the hand is done, and empties the list, so a second call
    /// in a test returns just what came after the first.
    /// </summary>
    string Heard()
    {
        Play();
        Assert.Null(UICamera.CurrentTouch);
        var all = string.Join(", ", heard);
        heard.Clear();
        return all;
    }

    /// <summary>
    /// Focus goes before the button does, within one action: the release is told, the click is not.
    /// The second click shows that nothing of this is left over.
    /// </summary>
    [Fact]
    public void What_is_held_while_the_window_loses_the_focus_is_not_clicked()
    {
        Place<Feeler>("a", 0, 0);
        Hand.MoveTo(At(0, 0))
            .Press()
            .Then(events =>
            {
                events.LoseFocus();
                events.ReleaseButton(0);
            });
        Assert.Equal("a down, a up", Heard());
        Hand.Click(At(0, 0));
        Assert.Equal("a down, a up, a click", Heard());
    }

    /// <summary>
    /// Moving 3 gives no drag, 10 a drag and still a click, 13 a drag without a click, so the
    /// click's limit lies between 10 and 13. The start at -40 keeps 13 on the widget; 200 ends at
    /// 160, far outside, and the drag and release still go to the pressed one.
    /// </summary>
    [Theory]
    [InlineData(3, "a down, a up, a click")]
    [InlineData(10, "a down, a drag 10 0, a up, a click")]
    [InlineData(13, "a down, a drag 13 0, a up")]
    [InlineData(200, "a down, a drag 200 0, a up")]
    public void A_press_becomes_a_click_unless_it_strays(int way, string expected)
    {
        Place<Feeler>("a", 0, 0);
        Hand.MoveTo(At(-40, 0)).Press().Wait(60).MoveTo(At(-40 + way, 0)).Release();
        Assert.Equal(expected, Heard());
    }

    /// <summary>
    /// Deltas run from move to move: 20, then 1 - 20 = -19. The hand ends 1 from where it pressed,
    /// near enough for a click had it not strayed between.
    /// </summary>
    [Fact]
    public void Whoever_strayed_once_does_not_click_when_it_comes_back()
    {
        Place<Feeler>("a", 0, 0);
        Hand.MoveTo(At(0, 0)).Press().MoveTo(At(20, 0)).MoveTo(At(1, 0)).Release();
        Assert.Equal("a down, a drag 20 0, a drag -19 0, a up", Heard());
    }

    /// <summary>
    /// The button reaches 50 to the right, so 40 lets go on it and 60 beside it. A move of 40 would
    /// cost a Feeler its click.
    /// </summary>
    [Theory]
    [InlineData(40, 1)]
    [InlineData(60, 0)]
    public void A_button_takes_the_click_of_a_hand_that_still_moves_if_it_lets_go_on_it(int way, int expected)
    {
        var clicks = 0;
        Place<Button>("a", 0, 0).Clicked.Add(() => clicks++);
        Hand.MoveTo(At(0, 0)).Press().MoveTo(At(way, 0)).Release();
        Play();
        Assert.Equal(expected, clicks);
    }

    [Fact]
    public void The_pressed_object_is_told_of_the_release_even_when_hidden_and_a_handler_can_stop_the_click()
    {
        Place<Feeler>("a", 0, 0).HidesOnPress = true;
        Hand.Click(At(0, 0));
        Assert.Equal("a down, a up", Heard());
        Place<Feeler>("b", 200, 0).Cancels = true;
        Hand.Click(At(200, 0));
        Assert.Equal("b down, b up", Heard());
    }

    /// <summary>
    /// Closes the page that holds it, so whatever lies below is bare for the next click.
    /// </summary>
    sealed class Window : Component, IClick
    {
        public void OnClick() => Object.Parent!.SetActive(false);
    }

    /// <summary>
    /// The pauses are 6 and 30 steps. After 6 the click at the same place is swallowed, while one
    /// 40 away gets through, though it still falls on the same widget below.
    /// </summary>
    [Theory]
    [InlineData(0.1, 0, "")]
    [InlineData(0.5, 0, "below down, below up, below click")]
    [InlineData(0.1, 40, "below down, below up, below click")]
    public void The_second_half_of_a_double_click_does_not_pass_through_a_window_that_the_first_has_closed(
        double pause,
        int way,
        string expected
    )
    {
        Place<Feeler>("below", 0, 0);
        // The panel's depth of 1 puts the page in front, so the first click goes to the window and
        // the widget below hears nothing.
        var page = new SceneObject("page", Screen).Add<Panel>();
        page.Depth = 1;
        Place<Window>("ok", 0, 0, parent: page.Object);
        Hand.Click(At(0, 0));
        Assert.Equal("", Heard());
        Steps((int)(pause * 60));
        Hand.Click(At(way, 0));
        Assert.Equal(expected, Heard());
    }

    /// <summary>
    /// Swaps itself for Next under the pointer. Copying the local position works because the tests
    /// give both the same parent.
    /// </summary>
    sealed class Turner : Component, IClick
    {
        /// <summary>
        /// To be set before the first click, which uses it without a check.
        /// </summary>
        public SceneObject Next = null!;

        public void OnClick()
        {
            Object.SetActive(false);
            Next.SetActive(true);
            Next.Transform.LocalPosition = Transform.LocalPosition;
        }
    }

    /// <param name="isShown">Like the next row of a list, which moves up; the next page's button appears.</param>
    [Theory]
    [InlineData(false, 0.1, "")]
    [InlineData(false, 0.5, "next down, next up, next click")]
    [InlineData(true, 0.1, "")]
    [InlineData(true, 0.5, "next down, next up, next click")]
    public void The_second_half_of_a_double_click_does_not_reach_what_has_come_there_since(
        bool isShown,
        double pause,
        string expected
    )
    {
        // Starts 100 up, out of reach of a click in the middle, so even when shown it cannot hear
        // the first click.
        var next = Place<Feeler>("next", 0, 100).Object;
        next.SetActive(isShown);
        Place<Turner>("turner", 0, 0).Next = next;
        Hand.Click(At(0, 0));
        Assert.Equal("", Heard());
        Steps((int)(pause * 60));
        Hand.Click(At(0, 0));
        Assert.Equal(expected, Heard());
    }

    /// <summary>
    /// Two clicks at one place: with Once the second neither buys nor sounds, without it both do.
    /// The lines are counted in the shared list directly, since Heard would empty it.
    /// </summary>
    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 2)]
    public void A_button_sounds_for_the_clicks_that_it_takes(bool isOnce, int sounds)
    {
        var button = Place<Button>("buy", 0, 0);
        button.Once = isOnce;
        button.Clicked.Add(() => heard.Add("bought"));
        // Long enough that the voice of the first click is still there when the voices are
        // counted.
        button.Object.Add<ClickSound>().Clip = new AudioClip(new short[AudioClip.Rate * 10]);
        Hand.Click(At(0, 0)).Click(At(0, 0));
        Play();
        Assert.Equal((sounds, sounds), (heard.Count, Audio.Voices.Count));
    }

    /// <summary>
    /// A second press right after the click is not lost if it turns into a pull. The move to 8
    /// brings no drag of its own; its way is part of the first one, 8 + 12 = 20, and 10 more
    /// follow.
    /// </summary>
    [Fact]
    public void What_has_come_there_since_a_click_can_be_pulled_at_once()
    {
        var next = Place<Feeler>("next", 0, 0).Object;
        next.SetActive(false);
        Place<Turner>("turner", 0, 0).Next = next;
        Hand.Click(At(0, 0)).Press().MoveTo(At(8, 0)).MoveTo(At(20, 0)).MoveTo(At(30, 0)).Release();
        Assert.Equal("next down, next drag 20 0, next drag 10 0, next up", Heard());
    }

    /// <summary>
    /// TapsThrough lifts the guard against quick second clicks: the same swap without it leaves the
    /// next one unheard.
    /// </summary>
    [Fact]
    public void Whoever_taps_through_a_talk_may_be_quick()
    {
        var next = Place<Feeler>("next", 0, 0).Object;
        next.Add<Button>().TapsThrough = true;
        next.SetActive(false);
        Place<Turner>("turner", 0, 0).Next = next;
        Hand.Click(At(0, 0)).Click(At(0, 0));
        Assert.Equal("next down, next up, next click", Heard());
    }

    /// <summary>
    /// Removes one reason after another for being on top: panel depth first, then widget depth,
    /// then, at equal depth, the later one placed.
    /// </summary>
    [Fact]
    public void The_topmost_takes_the_touch()
    {
        Place<Feeler>("low", 0, 0, depth: 1);
        var high = Place<Feeler>("high", 0, 0, depth: 5);
        Place<Feeler>("later", 0, 0, depth: 1);
        var front = new SceneObject("front", Screen).Add<Panel>();
        front.Depth = 1;
        var top = Place<Feeler>("top", 0, 0, parent: front.Object);
        string Under() => UICamera.At(At(0, 0))?.Name ?? "";
        Steps(1);
        Assert.Equal("top", Under());
        // The physics pick has to name the same object as the UI camera.
        Assert.True(Engine.Physics.Pick(Eye.Camera!, At(0, 0), out var hit));
        Assert.Equal("top", hit.Object.Name);
        top.Get<Collider>()!.Enabled = false;
        Assert.Equal("high", Under());
        high.Object.SetActive(false);
        Assert.Equal("later", Under());
        // The clip region lies to the right of the middle, so the widget is cut away there and
        // takes no touch, although its collider is on again.
        front.Clipping = Clipping.Hard;
        front.ClipRegion = new(300, 0, 100, 100);
        top.Get<Collider>()!.Enabled = true;
        Assert.Equal("later", Under());
        // Clipping is lifted first, so that the culling mask alone keeps the widget from being
        // touched, until a second camera with its layer in the event mask finds it.
        top.Object.Layer = Layers.Named("UI Front");
        front.Clipping = Clipping.None;
        Eye.Camera!.CullingMask = ~Layers.Mask("UI Front");
        Assert.Equal("later", Under());
        AddCamera("second", 2).EventMask = Layers.Mask("UI Front");
        Steps(1);
        Assert.Equal("top", Under());
    }

    /// <summary>
    /// The point (40, 310) lies on the widget, which spans -50 to 50 and 275 to 325. It is carried
    /// through the tilted plane and the perspective to the screen, and the click there must hit.
    /// </summary>
    [Fact]
    public void Widgets_on_a_tilted_plane_are_touched_where_they_are_seen()
    {
        Screen.Transform.LocalAngles = new(50, 0, 0);
        Screen.Transform.Position = new(0, 0, 5);
        Place<Feeler>("far", 0, 300);
        Eye.Camera!.Orthographic = false;
        // AddCamera sets a near plane of -100, which suits an orthographic view but no perspective
        // one.
        Eye.Camera.Near = 0.1f;
        var seen = Eye.Camera.WorldToScreen(Screen.Transform.ToWorld(new(40, 310, 0)));
        Hand.Click(new(seen.X, seen.Y));
        Assert.Equal("far down, far up, far click", Heard());
    }

    [Fact]
    public void The_mouse_hovers_over_what_it_could_press()
    {
        Place<Feeler>("hover", 0, 0);
        Hand.MoveTo(At(0, 0)).MoveTo(At(0, 100)).MoveTo(At(0, 0)).Wait();
        Assert.Equal("hover over, hover away, hover over", Heard());
    }

    /// <summary>
    /// The fingers come down in separate actions and leave in one. Without MultiTouch the second
    /// finger is ignored from its start to its end.
    /// </summary>
    [Fact]
    public void Fingers_press_on_their_own_unless_only_one_may()
    {
        Place<Feeler>("a", -200, 0);
        Place<Feeler>("b", 200, 0);
        void Both() =>
            Hand.Then(e => e.Touch(0, TouchPhase.Began, At(-200, 0)))
                .Then(e => e.Touch(1, TouchPhase.Began, At(200, 0)))
                .Then(e =>
                {
                    e.Touch(0, TouchPhase.Ended, At(-200, 0));
                    e.Touch(1, TouchPhase.Ended, At(200, 0));
                });
        Both();
        Assert.Equal("a down, b down, a up, a click, b up, b click", Heard());
        Eye.MultiTouch = false;
        Both();
        Assert.Equal("a down, a up, a click", Heard());
    }

    /// <summary>
    /// One notch shows up as two touches whose distance has grown by PinchPerNotch. Position minus
    /// Movement gives where each was before. They count as touches but not for HasTouch, and one
    /// step later they are gone.
    /// </summary>
    [Fact]
    public void The_wheel_parts_two_fingers_where_nothing_scrolls()
    {
        Place<Feeler>("a", 0, 0);
        Hand.MoveTo(At(0, 0)).Roll(1);
        Assert.Equal("a drag 0 1", Heard());
        Assert.Equal(2, Input.TouchCount);
        var first = Input.Touches[0];
        var second = Input.Touches[1];
        var before = Vector2.Distance(first.Position - first.Movement, second.Position - second.Movement);
        Assert.Equal(TouchLimits.PinchPerNotch, Vector2.Distance(first.Position, second.Position) - before, 1e-3f);
        Assert.False(Input.HasTouch);
        Steps(1);
        Assert.Equal(0, Input.TouchCount);
        Assert.Equal("", Heard());
    }
}
