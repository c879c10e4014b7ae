/*
 * Checks the overlay that components draw in their OnOverlay hook: buttons, layout, scrolling,
 * text and drawing order. Each test puts its drawing code into the Draws action of one Tool, lets
 * a step pass, and reads the drawn parts from Overlay.Shown. Pointer input is queued on Hand and
 * carried out by Play. Overlay places count y from the top, the pointer counts it from the bottom
 * of a screen 720 high, so the two must be converted.
 */
using System.Numerics;

namespace Kestrin.Engine.Tests;

public class OverlayTests : ScreenTest
{
    sealed class Tool : Component
    {
        /// <summary>
        /// Empty by default, so that steps taken before a test sets its drawing code do nothing.
        /// </summary>
        public Action Draws = () => { };

        public override void OnOverlay() => Draws();
    }

    /// <summary>
    /// The test framework makes a new instance for every test, so this list and the tool start
    /// fresh.
    /// </summary>
    readonly List<string> said = [];
    readonly Tool tool;

    public OverlayTests() => tool = new SceneObject("tool").Add<Tool>();

    /// <summary>
    /// Single throws when the text is missing or shown twice, so the texts looked up in a test must
    /// differ.
    /// </summary>
    ScreenRect PlaceOf(string text) => Overlay.Shown().Single(part => part.Text == text).Place;

    /// <summary>As the pointer counts.</summary>
    static Vector2 Middle(ScreenRect rect) => new(rect.Middle.X, Graphics.Height - rect.Middle.Y);

    [Fact]
    public void A_button_is_true_once_when_it_is_released_and_shields_what_lies_below()
    {
        // This button fills the screen, so whatever the overlay does not catch ends up here.
        var below = Place<Button>("below", 0, 0, 1280, 720);
        below.Clicked.Add(() => said.Add("below"));
        tool.Draws = () =>
        {
            if (Overlay.Button(new ScreenRect(50, 100, 200, 30), "restart"))
                said.Add("restart");
            Overlay.Label(new ScreenRect(50, 200, 200, 30), "only a text");
        };
        Steps(1);
        // Pointer y = 610 is 110 from the top, inside the button's 100 to 130. Pressing and
        // holding must not report anything yet.
        Hand.MoveTo(new(60, 610)).Press().Wait(3);
        Play();
        Assert.Empty(said);
        Hand.Release().Wait(3);
        Play();
        Assert.Equal(["restart"], said);
        // A press on the button that is released elsewhere counts for neither button. The click at
        // 510 is 210 from the top, on the label, which lets it through to the button below.
        Hand.MoveTo(new(60, 610)).Press().MoveTo(new(600, 100)).Release().Click(new(60, 510));
        Play();
        Assert.Equal(["restart", "below"], said);
        // A hidden overlay shows no parts and catches nothing, so the same spot now reaches the
        // button below.
        tool.ShowsOverlay = false;
        Steps(1);
        Assert.Empty(Overlay.Shown());
        Hand.Click(new(60, 610));
        Play();
        Assert.Equal(["restart", "below", "below"], said);
    }

    [Fact]
    public void Rows_columns_and_flexible_space_share_an_area()
    {
        tool.Draws = () =>
        {
            Overlay.BeginArea(new ScreenRect(100, 50, 400, 300));
            Overlay.BeginRow();
            Overlay.Label("left");
            // Flexible space takes what is left in its direction: inside the row it pushes the
            // button to the right, and below, outside the row, it pushes the last label to the
            // bottom.
            Overlay.FlexibleSpace();
            if (Overlay.Button("right", height: 50))
                said.Add("right");
            Overlay.EndRow();
            Overlay.Space(20);
            Overlay.Label("next");
            Overlay.FlexibleSpace();
            Overlay.Label("bottom", height: 40);
            Overlay.EndArea();
        };
        Steps(1);
        Assert.Equal((100, 50), (PlaceOf("left").X, PlaceOf("left").Y));
        Assert.Equal((498, 50), (PlaceOf("right").Right, PlaceOf("right").Height));
        // The area starts at 50, the row is as high as its button, 50, and the space adds 20,
        // which makes 120; the other 4 are gaps.
        Assert.Equal(124, PlaceOf("next").Y);
        Assert.Equal(350, PlaceOf("bottom").Bottom);
        Hand.Click(Middle(PlaceOf("right")));
        Play();
        Assert.Equal(["right"], said);
    }

    [Fact]
    public void A_scroll_view_moves_with_the_wheel_and_hides_the_rest()
    {
        // The offset lives with the caller. BeginScroll takes the old one and returns the new one,
        // so without storing it the view would jump back.
        var offset = Vector2.Zero;
        tool.Draws = () =>
        {
            Overlay.BeginArea(new ScreenRect(0, 0, 200, 100));
            offset = Overlay.BeginScroll(offset);
            for (var i = 0; i < 10; i++)
                Overlay.Label($"line {i}", height: 50);
            Overlay.EndScroll();
            Overlay.EndArea();
        };
        Steps(2);
        Assert.Equal(["line 0", "line 1"], Overlay.Shown().Select(part => part.Text));
        // The pointer must be over the view for the wheel to count: y = 700 is 20 from the top.
        Hand.MoveTo(new(100, 700)).Roll(-1).Wait();
        Play();
        Assert.Equal(TouchLimits.ScrollPerNotch, offset.Y);
        Assert.Equal("line 1", Overlay.Shown().First().Text);
        Hand.Roll(-100).Wait();
        Play();
        // Ten lines of 50 make 500, the view shows 100, so the offset stops at 400 however far the
        // wheel turns.
        Assert.Equal(400, offset.Y);
    }

    [Fact]
    public void Texts_have_their_codes_and_sizes()
    {
        var style = Overlay.Style("Box") with { RichText = true, Alignment = Pivot.TopLeft };
        var size = Overlay.Measure("Erste\nZweite", style);
        var large = Overlay.Measure("Erste\nZweite", style with { FontSize = 28 });
        Assert.InRange(large.Y / size.Y, 1.6f, 2.1f);
        // Colour codes take up no room, and square brackets are ordinary text.
        Assert.Equal(Overlay.Measure("1. [x] done", style), Overlay.Measure("<color=yellow>1. [x] done</color>", style));
        // The lone "<" opens no code and must survive when the colour codes are removed.
        tool.Draws = () => Overlay.Box(new ScreenRect(0, 0, 300, 90), "<color=yellow>1. [-] a < b</color>", style);
        Steps(1);
        Assert.Equal("1. [-] a < b", Overlay.Shown().Single().Text);
    }

    [Fact]
    public void It_is_drawn_last_and_lines_stay_for_their_time()
    {
        var device = new NoGraphics { Draws = true };
        // The device is shared by the whole program, which is why the finally block puts a plain
        // one back even if an assertion fails.
        Graphics.Device = device;
        try
        {
            tool.Draws = () => Overlay.Box("text");
            // Half a second is 30 steps: the line is still there after 20 and gone after 40.
            DebugLines.Draw(default, Vector3.One, Color.Red, 0.5);
            Steps(20);
            Assert.Equal(1, DebugLines.Count);
            Assert.NotEmpty(device.Frame[^1].Items);
            Assert.True(device.Frame[^1].Items[0].Mesh.VertexCount > 12);
            Steps(20);
            Assert.Equal(0, DebugLines.Count);
        }
        finally
        {
            Graphics.Device = new NoGraphics();
        }
    }
}
