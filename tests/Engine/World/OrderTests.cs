/*
 * Runs small scenes for a frame or a few and compares what one component saw with what another did
 * in that same frame. Tests about creation build a template, let World.Copy run the creation hooks
 * and read the copy. Tests about frames create objects directly, call Steps and then read a
 * component, a panel's draw calls or the frame kept by the graphics device. That device and
 * SceneTexts.Find are static, so the tests share them and CleanUp puts them back.
 */
using System.Numerics;
using System.Xml.Linq;

namespace Kestrin.Engine.Tests;

using World = Kestrin.Engine.World;

/// <summary>What has to run before what within one frame. Whoever depends on another is made first here, so that only the order helps.</summary>
public class OrderTests : WorldTest
{
    /// <summary>
    /// Held under its own type, because the tests read the cameras and items of a frame from it,
    /// which they couldn't do through Graphics.Device without a cast.
    /// </summary>
    readonly NoGraphics graphics = new() { Draws = true };

    public OrderTests() => Graphics.Device = graphics;

    protected override void CleanUp()
    {
        // Both values are static and would outlive the test. A leftover Find would go on answering
        // "Hello" to whatever id it is given.
        Graphics.Device = new NoGraphics();
        SceneTexts.Find = null;
    }

    sealed class Walker : Component
    {
        public bool FoundWay;

        /// <summary>
        /// Asks once, while it is being created. If the ground came later, FoundWay would stay
        /// false, because nothing asks again.
        /// </summary>
        public override void OnCreated() => FoundWay = Navigation.Nearest(new(0, 0, 1), out _);
    }

    [Fact]
    public void Whoever_is_created_with_the_ground_finds_ways_on_it()
    {
        var scene = SceneObject.Template("scene");
        scene.Add<Walker>();
        // The strip spans x from -1 to 1 and z from 0 to 3, so the point (0, 0, 1) that Walker
        // asks about lies well inside it.
        scene.Add<NavMesh>().Strip = [new(-1, 0, 0), new(1, 0, 0), new(-1, 0, 3), new(1, 0, 3)];
        Assert.True(World.Copy(scene).Get<Walker>()!.FoundWay);
    }

    /// <summary>
    /// Find ignores the id it is given, so the test shows when the lookup ran, not which id it
    /// used.
    /// </summary>
    [Order(HookOrder.Bootstrap)]
    sealed class TextLoader : Component
    {
        public override void OnCreated() => SceneTexts.Find = _ => "Hello";
    }

    [Fact]
    public void Texts_are_written_once_the_bootstrap_has_loaded_them()
    {
        var scene = SceneObject.Template("scene");
        var label = scene.Add<Label>();
        label.Text = "@Greeting";
        scene.Add<TextIds>().Texts =
        [
            new TextId
            {
                Owner = label,
                Member = "text",
                Id = "Greeting",
            },
        ];
        scene.Add<TextLoader>();
        Assert.Equal("Hello", World.Copy(scene).Get<Label>()!.Text);
    }

    /// <summary>Moves its object to the left in each frame, as late as most do.</summary>
    sealed class Slider : Component
    {
        /// <summary>
        /// The move comes in the late hook, so whatever reads the corner before the late hooks sees
        /// it one unit too far to the right.
        /// </summary>
        public override void OnLate() => Transform.LocalPosition -= Vector3.UnitX;
    }

    [Fact]
    public void A_viewport_follows_its_corners_in_the_same_frame()
    {
        var eye = new SceneObject("eye").Add<Camera>();
        eye.Orthographic = true;
        eye.Size = 10;
        var window = new SceneObject("window").Add<Viewport>();
        var camera = window.Object.Add<Camera>();
        window.SourceCamera = eye;
        window.TopLeft = new SceneObject("corner");
        window.TopLeft.Transform.Position = new(0, 5, 5);
        window.BottomRight = new SceneObject("corner");
        window.BottomRight.Transform.Position = new(5, 0, 5);
        window.TopLeft.Add<Slider>();
        // One step takes the corner from x = 0 to x = -1. The expected edge is worked out from the
        // position after the step, so a viewport laid out before the slide would be one unit off
        // on the screen.
        Steps(1);
        Assert.Equal(eye.WorldToScreen(window.TopLeft.Transform.Position).X / Graphics.Width, camera.Viewport.X, 0.001f);
    }

    /// <summary>Gives its page the height of what a screen has put there.</summary>
    sealed class PageHeight : ScreenFit
    {
        /// <summary>
        /// The middle of a chain: Content sets the widget's height, this passes it on to the page,
        /// and the camera's angle follows from the page.
        /// </summary>
        protected override void Fit() => Get<UIRoot>()!.DesignHeight = Get<Widget>()!.Height;
    }

    sealed class Content : Component
    {
        public override void OnLate() => Get<Widget>()!.Height = 960;
    }

    [Fact]
    public void A_page_is_fitted_to_its_content_and_its_camera_to_the_page_in_the_same_frame()
    {
        var page = new SceneObject("page");
        var root = page.Add<UIRoot>();
        var camera = new SceneObject("camera", page).Add<Camera>();
        camera.Object.Add<DeepPage>().Distance = 480;
        page.Add<PageHeight>();
        page.Add<Widget>();
        page.Add<Content>();
        Steps(1);
        // Half of 960 is 480, the same as the camera's distance, so half the angle is 45 degrees
        // and the whole is 90. An angle taken from an earlier height would differ.
        Assert.Equal((960, 90), (root.DesignHeight, camera.FieldOfView));
    }

    [Fact]
    public void A_grid_that_is_laid_out_anew_is_drawn_so_in_the_same_frame()
    {
        new SceneObject("camera").Add<Camera>().Orthographic = true;
        var panel = new SceneObject("page").Add<Panel>();
        var grid = new SceneObject("grid", panel.Object).Add<Grid>();
        var cell = new SceneObject("cell", grid.Object).Add<Sprite>();
        cell.Atlas = Atlas.Make("kit", new Picture(4, 4, new byte[64]), "box 0 0 4 4 0 0 0 0 4 4\n");
        cell.SpriteName = "box";
        // Reads the mesh anew at each call, so the comparison is about what was drawn and not
        // about where the cell's transform stands.
        float Drawn() => panel.DrawCalls[0].Mesh.Positions[0].X;

        Steps(1);
        var home = Drawn();
        // Moving the cell by hand first proves that the grid doesn't pull it back unasked: it is
        // drawn 500 further on. Once RepositionPending is set, a single step has to both lay it
        // out and draw it at home again.
        cell.Transform.LocalPosition = new(500, 0, 0);
        Steps(1);
        Assert.Equal(home + 500, Drawn());
        grid.RepositionPending = true;
        Steps(1);
        Assert.Equal(home, Drawn());
    }

    sealed class Note : Component
    {
        public string Text = "";

        public override void OnOverlay() => Overlay.Box(Text);
    }

    [Fact]
    public void The_overlay_is_drawn_as_it_is_in_this_frame()
    {
        // Sums the vertices over the items of all cameras. A longer text needs more of them, so a
        // higher count means that the new text was drawn.
        int Drawn() => graphics.Frame.Sum(camera => camera.Items.Sum(item => item.Mesh.VertexCount));
        var note = new SceneObject("note").Add<Note>();
        Steps(2);
        var before = Drawn();
        note.Text = "Something";
        Steps(1);
        Assert.True(Drawn() > before);
        World.Quit();
        Assert.Empty(Overlay.Shown());
    }

    sealed class Gate : Component
    {
        public bool WasEntered;

        public override void OnTriggerEnter(Collider other) => WasEntered = true;
    }

    [Fact]
    public void Who_walks_into_a_trigger_is_noticed_in_the_same_frame()
    {
        new SceneObject("ground").Add<NavMesh>().Strip = [new(-1, 0, 0), new(1, 0, 0), new(-1, 0, 30), new(1, 0, 30)];
        var gate = new SceneObject("gate").Add<Gate>();
        gate.Transform.Position = new(0, 0, 20);
        gate.Object.Add<SphereCollider>().IsTrigger = true;
        var agent = new SceneObject("agent").Add<NavAgent>();
        var body = agent.Object.Add<SphereCollider>();
        agent.Speed = agent.Acceleration = 60;
        agent.Destination = gate.Transform.Position;

        // Two spheres touch when their centres are as far apart as both radii together. Neither
        // radius is changed here, so twice the one serves for both.
        var touch = body.Radius * 2;
        while (Vector3.Distance(agent.Transform.Position, gate.Transform.Position) > touch)
        {
            // While the two are apart the gate must not have noticed anything. The loop ends right
            // after the step that brings them together, with no further step before the last
            // assertion, so the hook must have run in that very frame.
            Assert.False(gate.WasEntered);
            Steps(1);
        }
        Assert.True(gate.WasEntered);
    }

    [Fact]
    public void Sparks_leave_from_where_a_clip_has_moved_their_source_in_this_frame()
    {
        new SceneObject("camera").Add<Camera>();
        var source = new SceneObject("source");
        var sparks = source.Add<ParticleSystem>();
        // With a point as shape and no speed, a spark stays where it was born. At 600 a second,
        // ten are due in a frame of 1/60 second, so the newest one shows where the source was in
        // the last frame.
        sparks.Rate = 600;
        sparks.Shape = EmitShape.Point;
        sparks.Speed = Vector2.Zero;
        var player = source.Add<ClipPlayer>();
        player.AddClip(
            ClipFile.Read(
                XElement.Parse("""<clip name="Fly" length="1"><move position="0: 0 0 0; 1: 60 0 0" ease="linear" /></clip>""")
            )!
        );
        player.Play("Fly");
        // The clip moves 60 units in a second, thus one unit a frame. Sparks born before the clip
        // has moved the source would lie a whole unit behind, far beyond the tolerance of 0.01.
        Steps(5);
        // A spark has four vertices, so the last of 50 would use 196 to 199. Vertices 0 and 2 are
        // opposite corners, and their mean is the centre.
        var last = graphics.Frame[0].Items[0].Mesh.Positions.AsSpan((sparks.Count - 1) * 4, 4);
        Assert.Equal(source.Transform.Position.X, (last[0].X + last[2].X) / 2, 0.01f);
    }
}
