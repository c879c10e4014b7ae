/*
 * Drives buttons, toggles, bars and scrolling lists with simulated pointer input and checks what
 * they report and where they end up. Hand queues moves, presses, waits and wheel turns; they take
 * effect while Play or Steps runs frames, so a test has to run one of these before it reads the
 * result. Handlers write into the shared list said, and Said() joins and empties it, so a second
 * call shows what came since the first. AddToggle, AddBar and AddList build the fixtures, and the
 * numbers in the list tests follow from the layout in AddList.
 */
using System.Numerics;

namespace Kestrin.Engine.Tests;

public class ControlTests : ScreenTest
{
    readonly List<string> said = [];

    Toggle AddToggle(string name, float x, int group, bool hidden = false)
    {
        var toggle = Place<Toggle>(name, x, 0);
        toggle.Group = group;
        // Toggle.Current is read inside the handler, so the entry shows which toggle counts as the
        // reporting one at that moment, beside the one whose list runs.
        toggle.Changed.Add(() => said.Add($"{name} {(toggle.Value ? "on" : "off")} {Toggle.Current!.Name}"));
        if (hidden)
            toggle.Object.SetActive(false);
        return toggle;
    }

    string Said()
    {
        var all = string.Join(", ", said);
        said.Clear();
        return all;
    }

    [Fact]
    public void A_button_runs_its_list_unless_it_is_off()
    {
        var button = Place<Button>("go", 0, 0);
        button.Target = button.Get<Widget>();
        button.Clicked.Add(() => said.Add(Button.Current!.Name));
        Hand.MoveTo(At(0, 0)).Press();
        Play();
        Assert.NotEqual(Color.White, button.Target!.Color);
        // The press is still held here. Leaving the button takes the tint away, coming back
        // restores it, and letting go over the button then counts as one click.
        Hand.MoveTo(At(90, 0));
        Play();
        Assert.Equal(Color.White, button.Target.Color);
        Hand.MoveTo(At(0, 0));
        Play();
        Assert.NotEqual(Color.White, button.Target.Color);
        Hand.Release();
        Play();
        Assert.Equal("go", Said());
        Assert.Null(Button.Current);
        Assert.Equal(Color.White, button.Target.Color);
        // Switching the button off also disables its collider, so the click at the same spot runs
        // nothing and said stays empty.
        button.IsEnabled = false;
        Assert.False(button.Get<Collider>()!.Enabled);
        Hand.Click(At(0, 0));
        Play();
        button.IsEnabled = true;
        Assert.Equal(Color.White, button.Target.Color);
        Assert.Equal("", Said());
    }

    [Theory]
    [InlineData(0)]
    [InlineData(20)]
    public void What_shrinks_while_it_is_pressed_grows_back_however_short_the_touch(int frames)
    {
        var shown = Place<PressScale>("card", 0, 0).Transform;
        var smallest = 1f;
        Hand.MoveTo(At(0, 0)).Press().Wait(frames).Release().Wait(20);
        // Runs one frame at a time instead of calling Play, since the smallest scale on the way
        // would otherwise go unseen. The wait of 20 frames after the release leaves time to grow
        // back to exactly 1.
        while (Hand.Pending > 0)
        {
            Steps(1);
            smallest = Math.Min(smallest, shown.LocalScale.X);
        }
        // With 20 held frames the scale has to fall below 0.96; with 0 it must not get that far.
        Assert.Equal(frames > 0, smallest < 0.96f);
        Assert.Equal(1, shown.LocalScale.X);
    }

    [Theory]
    [InlineData(false, 0.1, "go, go")]
    [InlineData(true, 0.1, "go")]
    [InlineData(true, 0.5, "go, go")]
    public void A_double_click_presses_twice_unless_the_button_is_meant_once(bool once, double pause, string expected)
    {
        var button = Place<Button>("go", 0, 0);
        button.Once = once;
        button.Clicked.Add(() => said.Add("go"));
        // The pause is in seconds at 60 frames each: 0.1 gives 6 frames and 0.5 gives 30. With
        // Once set, a second click after 6 frames is swallowed, while one after 30 counts again.
        Hand.Click(At(0, 0)).Wait((int)(pause * 60)).Click(At(0, 0));
        Play();
        Assert.Equal(expected, Said());
    }

    [Fact]
    public void A_grey_button_fades_its_face_and_still_says_why()
    {
        var button = Place<Button>("go", 0, 0);
        button.Clicked.Add(() => said.Add("not yet"));
        var face = new SceneObject("Face", button.Object).Add<Widget>();
        button.Face = face.Object;
        var cover = new SceneObject("Cover", face.Object);
        // The GreyButton stands on a child of the face. Once it has run, the face is at half
        // alpha, but the button still takes the click and runs its list.
        cover.Add<GreyButton>();
        Play();
        Assert.Equal(0.5f, face.Alpha);
        Hand.Click(At(0, 0));
        Play();
        Assert.Equal("not yet", Said());
        // Hiding the cover gives the face its full alpha back at once, without a frame in between.
        cover.SetActive(false);
        Assert.Equal(1, face.Alpha);
    }

    [Fact]
    public void Controls_show_their_state_by_the_sprite_s_family()
    {
        // Writes one line per state, named row- plus the state. The first number runs 0, 4, 8, 12
        // across a picture that is 16 wide.
        var sheet = string.Join(
            '\n',
            new[] { "normal", "hover", "pressed", "selected" }.Select((state, i) => $"row-{state} {i * 4} 0 4 4 0 0 0 0 4 4")
        );
        var atlas = Atlas.Make("kit", new Picture(16, 4, new byte[16 * 4 * 4]), sheet);
        var button = Place<Button>("row", 0, 0);
        // The placed button already carries a Widget. It is destroyed at once, before the Sprite
        // takes over as the Target whose name shows the state.
        Engine.World.DestroyNow(button.Get<Widget>());
        var sprite = button.Object.Add<Sprite>();
        sprite.Atlas = atlas;
        sprite.SpriteName = "row-normal";
        button.Target = sprite;
        List<string> seen = [];
        void Look()
        {
            Play();
            seen.Add(sprite.SpriteName);
        }
        Hand.MoveTo(At(0, 0));
        Look();
        Hand.Press();
        Look();
        Assert.Equal("row-normal", button.NormalSprite);
        // The handler changes the sprite itself during the click. The button has to respect that:
        // neither the release nor the pointer leaving may put row-hover or row-normal back.
        button.Clicked.Add(() => sprite.SpriteName = "row-selected");
        Hand.Release();
        Look();
        Hand.MoveTo(At(0, 300));
        Look();
        Assert.Equal(["row-hover", "row-pressed", "row-selected", "row-selected"], seen);
        // Adding the Toggle sets the sprite by the toggle's own value straight away, so off yields
        // row-normal although the click had left row-selected.
        var toggle = button.Object.Add<Toggle>();
        Assert.Equal("row-normal", sprite.SpriteName);
        toggle.Value = true;
        Assert.Equal("row-selected", sprite.SpriteName);
    }

    [Fact]
    public void In_a_group_the_old_toggle_reports_before_the_new_one()
    {
        var (a, b) = (AddToggle("a", -200, 1), AddToggle("b", 0, 1));
        var hidden = AddToggle("hidden", 200, 1, hidden: true);
        a.Value = true;
        // Setting the value a toggle already has reports nothing, so Said() returns a single
        // entry.
        a.Value = true;
        Assert.Equal("a on a", Said());
        // The second click leaves b on: a click cannot switch off the toggle that is on in its
        // group. Code can, as hidden.Value = false shows further down.
        Hand.Click(At(0, 0)).Click(At(0, 0));
        Play();
        Assert.Equal("a off a, b on b", Said());
        // A toggle on an inactive object still belongs to its group: it switches b off first and
        // then reports itself.
        hidden.Value = true;
        Assert.Equal("b off b, hidden on hidden", Said());
        hidden.Value = false;
        Assert.Equal("hidden off hidden", Said());
        Assert.Null(Toggle.Current);
    }

    [Fact]
    public void The_reporting_toggle_is_known_again_after_a_nested_change()
    {
        var (a, b) = (AddToggle("a", 0, 0), AddToggle("b", 0, 0));
        // Set replaces the list from AddToggle, so a adds just the name it finds in Current. While
        // b reports, Current is b; afterwards it must be a again, or the second entry would read
        // wrong. Group 0 ties the two to nothing, so b coming on leaves a on.
        a.Changed.Set(() =>
        {
            b.Value = !b.Value;
            said.Add(Toggle.Current!.Name);
        });
        a.Value = true;
        Assert.Equal("b on b, a", Said());
    }

    [Fact]
    public void A_toggle_that_stands_on_in_its_template_reports_once_when_it_starts()
    {
        var template = Engine.World.Copy(AddToggle("a", 0, 0).Object, Screen);
        var toggle = template.Get<Toggle>()!;
        toggle.Value = true;
        // Throws away what the template itself reported, so that the checks below see the copies
        // alone.
        Said();
        // A copy takes the value over as a scene file would set it.
        toggle.Changed.Set(() => said.Add("told"));
        var copy = Engine.World.Copy(template, Screen);
        Assert.True(copy.Get<Toggle>()!.Value);
        Assert.Equal("", Said());
        // Copying alone reports nothing, although the value is on. The report comes when the copy
        // starts during these frames, and just once.
        Steps(3);
        Assert.Equal("told", Said());
        copy = Engine.World.Copy(template, Screen);
        // Here code changes the value before the copy has started. Said() drops what these two
        // changes reported, and the later start must add nothing, even though the toggle stands
        // on.
        copy.Get<Toggle>()!.Value = false;
        copy.Get<Toggle>()!.Value = true;
        Said();
        Steps(3);
        Assert.Equal("", Said());
    }

    Slider AddBar<T>(float x, float y)
        where T : Slider, new()
    {
        var bar = Place<T>("bar", x, y, 200, 20);
        var fill = new SceneObject("fill", bar.Object).Add<Widget>();
        // The fill gets its full size before it becomes Foreground, so that the bar scales from
        // 200: at a value of 0.25 the fill is 50 wide.
        fill.Resize(200, 20);
        bar.Foreground = fill;
        return bar;
    }

    [Fact]
    public void A_bar_holds_its_value_between_0_and_1_and_a_slider_follows_the_pointer()
    {
        var bar = AddBar<Slider>(100, 0);
        bar.Changed.Add(() => said.Add($"{ProgressBar.Current!.Value}"));
        // Values are held to 0 to 1 and NaN becomes 0. After that each differs from the one before
        // it (1, 0, 0.5, 0, 0.25), so each one reports.
        foreach (var value in new[] { 1.5f, -1, 0.5f, float.NaN, 0.25f })
            bar.Value = value;
        Assert.Equal("1, 0, 0.5, 0, 0.25", Said());
        // A quarter of 200 is 50. The fill stays at the left end, so its centre lies at -100 + 25
        // = -75.
        Assert.Equal((50, -75f), (bar.Foreground!.Width, bar.Foreground.Transform.LocalPosition.X));
        // The bar is centred at 100 and runs from 0 to 200, so letting go at 150 gives 0.75. The
        // pointer's height plays no part once the drag has begun.
        Hand.Drag(At(50, 0), At(150, 100), 2);
        Play();
        Assert.Equal(0.75f, bar.Value, 1e-3f);
        Assert.Equal(150, bar.Foreground.Width);
        // Three steps allow 0, 0.5 and 1. The click at 120 would give 0.6 and snaps to 0.5, and
        // one notch of the wheel then moves a whole step, to 1.
        bar.Steps = 3;
        Hand.Click(At(120, 0));
        Play();
        Assert.Equal(0.5f, bar.Value);
        Hand.MoveTo(At(20, 0)).Roll(1).Wait();
        Play();
        Assert.Equal(1, bar.Value);
        // Without steps a notch is worth 0.05, so four notches down lead from 1 to 0.8.
        bar.Steps = 0;
        Hand.Roll(-4).Wait();
        Play();
        Assert.Equal(0.8f, bar.Value, 1e-3f);
    }

    /// <summary>Ten cells of 100 units in a region 300 high, with a bar.</summary>
    ScrollView AddList()
    {
        var holder = new SceneObject("list", Screen);
        var panel = holder.Add<Panel>();
        panel.Clipping = Clipping.Hard;
        panel.ClipRegion = new(0, 0, 200, 300);
        var view = holder.Add<ScrollView>();
        view.VerticalBar = (ScrollBar)AddBar<ScrollBar>(300, 0);
        view.VerticalBar.Direction = BarDirection.TopToBottom;
        // Cell centres run from 500 down to -400, so the content spans 550 to -450, while the
        // region shows 150 to -150. The list therefore stands at -400 with its first cell at the
        // top (550 - 400 = 150) and at 300 with its last cell at the bottom (-450 + 300 = -150), a
        // way of 700 units.
        for (var i = 0; i < 10; i++)
            Place<DragScroll>($"cell{i}", 0, 500 - i * 100, 200, 100, parent: holder);
        return view;
    }

    [Fact]
    public void A_list_is_pulled_goes_on_and_comes_back()
    {
        var view = AddList();
        view.ResetPosition();
        // The clip offset is the negative of the position, which keeps the visible window in place
        // on the screen while the content moves beneath it.
        Assert.Equal((-400, 400), (view.Transform.LocalPosition.Y, view.Panel!.ClipOffset.Y));
        var bar = view.VerticalBar!;
        // The thumb's share is the visible part of the content: 300 of 1000.
        Assert.Equal((0, 0.3f), (bar.Value, bar.BarSize));
        Assert.Equal("cell0", UICamera.At(At(0, 140))?.Name);

        // Resting 60 frames before the release lets the speed die away, so the list stays exactly
        // 100 further on and the bar shows 100 of 700.
        Hand.MoveTo(At(0, 0)).Press().MoveTo(At(0, 100)).Wait(60).Release();
        Play();
        Assert.Equal(-300, view.Transform.LocalPosition.Y, 0.1f);
        Assert.Equal(100 / 700f, bar.Value, 1e-3f);

        // This drag ends while still moving, so the list must travel at least 20 units further by
        // itself.
        Hand.Drag(At(0, 0), At(0, 100), 5);
        Play();
        var thrown = view.Transform.LocalPosition.Y;
        Steps(120);
        Assert.InRange(view.Transform.LocalPosition.Y, thrown + 20, 300);

        // Two pulls of 280 downwards bring the list past its upper end at -400. It is still beyond
        // that end right after the release and springs back during the following 200 frames.
        Hand.MoveTo(At(0, 140))
            .Press()
            .MoveTo(At(0, -140))
            .Release()
            .Wait(5)
            .MoveTo(At(0, 140))
            .Press()
            .MoveTo(At(0, -140))
            .Wait(20)
            .Release();
        Play();
        Assert.True(view.Transform.LocalPosition.Y < -400);
        Steps(200);
        Assert.Equal(-400, view.Transform.LocalPosition.Y, 0.1f);
        Assert.Equal(400, view.Panel.ClipOffset.Y, 0.1f);
    }

    [Fact]
    public void A_list_goes_where_code_bar_and_wheel_send_it()
    {
        var view = AddList();
        view.SetDragAmount(0, 1);
        Assert.Equal(300, view.Transform.LocalPosition.Y);
        Assert.Equal(1, view.VerticalBar!.Value);
        // The link works both ways: moving the list set the bar to 1, and setting the bar to 0 now
        // moves the list back to -400.
        view.VerticalBar.Value = 0;
        Assert.Equal(-400, view.Transform.LocalPosition.Y);
        Hand.MoveTo(At(0, 0)).Roll(-1).Wait(30);
        Play();
        // A wheel turn across does nothing to an upright list, so the position below accounts for
        // a single notch.
        Hand.Roll(0, across: -1).Wait(30);
        Play();
        Assert.Equal(-400 + TouchLimits.ScrollPerNotch, view.Transform.LocalPosition.Y, 0.1f);
        Assert.Equal(0, Input.TouchCount);
        // The spring has to carry the clip offset along with the position, or the window would
        // drift away from the content.
        SpringPanel.Begin(view.Object, new(0, 0, 0), 10);
        Steps(90);
        Assert.Equal((0, 0), (view.Transform.LocalPosition.Y, view.Panel!.ClipOffset.Y));
    }

    [Fact]
    public void The_wheel_and_a_swipe_across_both_move_a_flat_list()
    {
        var view = AddList();
        view.Movement = ScrollMovement.Horizontal;
        // The cells are as wide as the region, 200, which leaves no room to move sideways while
        // the list is held within its panel.
        view.RestrictWithinPanel = false;
        Hand.MoveTo(At(0, 0)).Roll(-1).Wait(30).Roll(0, across: -1).Wait(30);
        Play();
        Assert.Equal(-2 * TouchLimits.ScrollPerNotch, view.Transform.LocalPosition.X, 0.1f);
    }

    [Fact]
    public void A_list_can_be_pulled_between_its_cells()
    {
        var view = AddList();
        view.ResetPosition();
        // Only cell0 keeps its collider, so the drag starts where no cell can be hit and the list
        // itself has to take it.
        foreach (var cell in view.Object.Children)
            cell.Get<Collider>()!.Enabled = cell.Name == "cell0";
        Hand.Drag(At(0, -100), At(0, 0), 3);
        Play();
        Assert.InRange(view.Transform.LocalPosition.Y, -310, -200);
        // The list can be touched as far as its region reaches: -140 lies inside the lower edge at
        // -150, and -160 lies outside.
        Assert.Equal("list", UICamera.At(At(0, -140))?.Name);
        Assert.Null(UICamera.At(At(0, -160)));
    }

    [Fact]
    public void A_list_can_be_pulled_at_a_button_in_it()
    {
        var view = AddList();
        view.ResetPosition();
        // At 400 in a list that stands at -400, the button appears at the middle of the screen.
        var button = Place<Button>("button", 0, 400, 80, 40, parent: view.Object);
        button.Clicked.Add(() => said.Add("clicked"));
        Assert.Equal("button", UICamera.At(At(0, 0))?.Name);
        // The pointer stays with the button, which moves 100 up along with the list, and yet this
        // pull must not count as a click. The short press afterwards must.
        Hand.MoveTo(At(0, 0)).Press().MoveTo(At(0, 100)).Wait(60).Release();
        Play();
        Assert.Equal(-300, view.Transform.LocalPosition.Y, 0.1f);
        Assert.Empty(said);
        Hand.MoveTo(At(0, 100)).Press().Release();
        Play();
        Assert.Equal(["clicked"], said);
    }

    [Fact]
    public void A_scroll_bar_is_pulled_where_it_is_grasped_and_takes_the_wheel()
    {
        var view = AddList();
        view.ResetPosition();
        // The bar lies upright, and its thumb covers the upper part.
        var bar = view.VerticalBar!;
        bar.Foreground!.Resize(20, 200);
        // Assigned again after the resize, so that the bar takes 200 as its full length. The
        // widget and the collider have to be brought to the same upright shape.
        bar.Foreground = bar.Foreground;
        bar.Get<Widget>()!.Resize(20, 200);
        bar.Get<BoxCollider>()!.Size = new(20, 200, 0);
        view.UpdateBars();
        // The bar spans 100 to -100 and the thumb covers the top 60 units, so 95 is on the thumb
        // and pressing there moves nothing. Pulling 70 down is 0.35 of the length; the thumb can
        // travel just 0.7 of it, which gives 0.35 / 0.7 = 0.5.
        Hand.MoveTo(At(300, 95)).Press();
        Play();
        Assert.Equal(0, bar.Value);
        Hand.MoveTo(At(300, 25)).Release();
        Play();
        Assert.Equal(0.35f / (1 - bar.BarSize), bar.Value, 1e-3f);
        var before = view.Transform.LocalPosition.Y;
        Hand.Roll(-1).Wait();
        Play();
        Assert.Equal(before + TouchLimits.ScrollPerNotch, view.Transform.LocalPosition.Y, 0.1f);
    }

    [Fact]
    public void Who_stops_a_flying_list_clicks_nothing()
    {
        var view = AddList();
        view.ResetPosition();
        foreach (var cell in view.Object.Children)
            cell.Add<Button>().Clicked.Add(() => said.Add("clicked"));
        // The click lands 3 frames after the throw, while the list still flies. It stops the list
        // and is used up by that, so the button under it stays silent.
        Hand.Drag(At(0, -100), At(0, 100), 5).Wait(3).Click(At(0, 0));
        Play();
        var stopped = view.Transform.LocalPosition.Y;
        Steps(10);
        Assert.Equal("", Said());
        Assert.Equal(stopped, view.Transform.LocalPosition.Y, 0.1f);
        Hand.Wait(30).Click(At(0, 0));
        Play();
        Assert.Equal("clicked", Said());
    }

    [Fact]
    public void A_list_that_is_filled_anew_while_it_is_pulled_goes_on_and_comes_back()
    {
        var view = AddList();
        view.ResetPosition();
        Hand.MoveTo(At(0, 0)).Press().MoveTo(At(0, -50));
        Play();
        // The cell under the pointer vanishes in mid-pull. The list must keep following the
        // pointer, and beyond its end it gives way by less than the full 100 units.
        Engine.World.Destroy(UICamera.At(At(0, -50))!);
        Hand.MoveTo(At(0, -100)).Wait(30);
        Play();
        Assert.InRange(view.Transform.LocalPosition.Y, -500, -460);
        Hand.Release();
        Play();
        Steps(120);
        Assert.Equal(-400, view.Transform.LocalPosition.Y, 0.1f);
    }

    [Fact]
    public void A_list_that_is_hidden_while_it_is_pulled_is_let_go()
    {
        var view = AddList();
        view.ResetPosition();
        Hand.MoveTo(At(0, 0)).Press().MoveTo(At(0, -50));
        Play();
        view.Object.SetActive(false);
        // The release arrives while the list is hidden. Shown again, it must not believe it is
        // still being pulled, and it has to return to -400.
        Hand.Release();
        Play();
        view.Object.SetActive(true);
        Steps(120);
        Assert.False(view.IsDragged);
        Assert.Equal(-400, view.Transform.LocalPosition.Y, 0.1f);
    }

    [Fact]
    public void The_wheel_turns_pages_one_by_one()
    {
        var view = AddList();
        view.VerticalBar = null;
        var pages = new SceneObject("pages", view.Object);
        // ToArray takes a copy first, because SetParent changes the children being walked through.
        // The holder is left out, as it cannot become its own child.
        foreach (var cell in view.Object.Children.Where(cell => cell != pages).ToArray())
            cell.SetParent(pages, keepWorld: true);
        var center = pages.Add<CenterOnChild>();
        Steps(60);
        center.CenterOn(Screen.FindBelow("cell4"));
        Steps(60);
        // Counts from cell4: two notches lead to cell6, one back to cell5, and two halves together
        // make one page, to cell6. The turns come 5 frames apart, so each must count from the page
        // aimed at, even if the list is still moving.
        Hand.MoveTo(At(0, 0)).Roll(-1).Wait(5).Roll(-1).Wait(5).Roll(1).Wait(5).Roll(-0.5f).Wait(5).Roll(-0.5f).Wait(90);
        Play();
        Assert.Equal("cell6", center.CenteredObject?.Name);
        Assert.Equal("cell6", UICamera.At(At(0, 0))?.Name);
    }

    [Fact]
    public void A_cell_whose_link_is_cut_scrolls_nothing()
    {
        var view = AddList();
        view.ResetPosition();
        var cell = Screen.FindBelow("cell1")!.Get<DragScroll>()!;
        // Without a View the cell still catches the pull but passes it to nobody, so the list
        // behind must not take it up.
        cell.View = null;
        Hand.Drag(At(0, 50), At(0, 100), 3).Wait(10);
        Play();
        Assert.Equal(-400, view.Transform.LocalPosition.Y);
        cell.View = view;
        Hand.Drag(At(0, 50), At(0, 100), 3);
        Play();
        Assert.True(view.Transform.LocalPosition.Y > -400);
    }

    [Fact]
    public void What_is_held_is_let_go_when_it_disappears_or_the_mouse_leaves_it()
    {
        var button = Place<HoldButton>("hold", 0, 0);
        button.Pressed.Add(() => said.Add("down"));
        button.Released.Add(() => said.Add("up"));
        Hand.MoveTo(At(0, 0)).Press();
        Play();
        // Hiding the held button reports "up" at once, without a frame in between. The true
        // release that follows must not report a second time.
        button.Object.SetActive(false);
        Assert.Equal("down, up", Said());
        Hand.Release();
        Play();
        Assert.Equal("", Said());
        button.Object.SetActive(true);
        Hand.Press().MoveTo(At(0, 100));
        Play();
        Assert.Equal("down, up", Said());
    }
}
