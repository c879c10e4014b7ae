/*
 * Checks how widgets are gathered into panels, joined into draw calls and handed to the cameras,
 * and how sprites and labels build their meshes. The constructor installs a graphics device that
 * records what each camera draws, then builds a camera and a UI root. Tests add objects through
 * the Widget and Panel helpers, step the world once or more and read graphics.Frame, which has one
 * entry for each camera that drew, or the panel's own lists. Draw calls are numbered by queue from
 * 3000 upwards in drawing order. Device and scale are static, so whatever changes them has to put
 * them back.
 */
using System.Numerics;

namespace Kestrin.Engine.Tests;

public class PanelTests : WorldTest
{
    readonly NoGraphics graphics = new() { Draws = true };
    readonly SceneObject root;
    /// <summary>
    /// The names in this text are the ones tests give to SpriteName: box for the sliced case, star
    /// for the others. The picture is blank because only shapes and order are looked at, never
    /// pixels.
    /// </summary>
    readonly Atlas atlas = Engine.Atlas.Make(
        "kit",
        new Picture(64, 64, new byte[64 * 64 * 4]),
        "box 0 0 32 32 8 8 8 8 32 32\nstar 32 0 16 16 0 0 0 0 16 16\n"
    );

    public PanelTests()
    {
        Graphics.Device = graphics;
        var camera = new SceneObject("camera").Add<Camera>();
        camera.Orthographic = true;
        root = new SceneObject("root");
        root.Add<UIRoot>();
    }

    protected override void CleanUp()
    {
        Graphics.Device = new NoGraphics();
    }

    /// <summary>
    /// Sprites get an atlas and a sprite name here because one without a picture yields no draw
    /// item, and counts of items would be off. Other widgets are left as they are made.
    /// </summary>
    T Widget<T>(string name, SceneObject parent, int depth = 0)
        where T : Widget, new()
    {
        var widget = new SceneObject(name, parent).Add<T>();
        widget.Depth = depth;
        if (widget is Sprite sprite)
        {
            sprite.Atlas = atlas;
            sprite.SpriteName = "star";
        }
        return widget;
    }

    Panel Panel(string name, int depth)
    {
        var panel = new SceneObject(name, root).Add<Panel>();
        panel.Depth = depth;
        return panel;
    }

    /// <summary>
    /// Panel depth comes first: b has depth 7 but lies in the panel of depth 1, so it is drawn
    /// before c. Within a panel depth decides, and equal depths follow the order of siblings, as
    /// with a and a2.
    /// </summary>
    [Fact]
    public void Widgets_are_drawn_by_panel_then_depth_then_hierarchy()
    {
        var above = Panel("above", 5);
        var below = Panel("below", 1);
        Widget<Sprite>("c", above.Object);
        Widget<Sprite>("b", below.Object, 7);
        Widget<Sprite>("a", below.Object);
        var moved = Widget<Sprite>("a2", below.Object);
        Engine.World.Step();
        Assert.Equal(["a", "a2", "b"], below.Widgets.Select(w => w.Name));
        // The three sprites of the two panels make two items, one for each panel, as widgets are
        // joined within a panel but not across panels.
        Assert.Equal([3000, 3001], graphics.Frame[0].Items.Select(item => item.Queue));
        moved.Object.SetSiblingIndex(0);
        // Index 2 is b, the last in drawing order; depth -1 brings it to the front of the list.
        below.Widgets[2].Depth = -1;
        Engine.World.Step();
        Assert.Equal(["b", "a2", "a"], below.Widgets.Select(w => w.Name));
        moved.Object.SetParent(above.Object);
        Engine.World.Step();
        Assert.Equal(["b", "a"], below.Widgets.Select(w => w.Name));
        Assert.Equal(2, above.Widgets.Count);
    }

    /// <summary>
    /// Sprite 1 interrupts the run of shared material, so 0 can't be joined with 2 and 3 without
    /// changing the drawing order. That leaves quads of 1, 1 and 2, at four vertices each, and the
    /// second call has queue 3001.
    /// </summary>
    [Fact]
    public void A_material_of_its_own_gives_a_widget_its_own_draw_call()
    {
        var panel = Panel("panel", 0);
        var widgets = Enumerable.Range(0, 4).Select(i => Widget<Sprite>($"{i}", panel.Object, i)).ToArray();
        widgets[1].OwnMaterial = new Material(Shaders.Widget);
        var queue = 0;
        widgets[1].BeforeDraw = call => queue = call.Queue;
        Engine.World.Step();
        Assert.Equal([1, 1, 2], panel.DrawCalls.Select(call => call.Mesh.VertexCount / 4));
        Assert.Equal(3001, queue);
    }

    /// <summary>
    /// A panel with no camera above it is drawn by both cameras, while the star below its own
    /// camera's screen is drawn by that one alone. That gives 1 and 2 items.
    /// </summary>
    [Fact]
    public void Each_screen_is_drawn_by_its_own_camera_only()
    {
        Widget<Sprite>("shared", Panel("without a camera of its own", 0).Object);
        var screen = new SceneObject("screen");
        var camera = new SceneObject("camera", screen).Add<Camera>();
        camera.Depth = 1;
        Widget<Sprite>("star", screen);
        Engine.World.Step();
        Assert.Equal([1, 2], graphics.Frame.Select(frame => frame.Items.Length));
        camera.Enabled = false;
        Engine.World.Step();
        // With its camera off the star is not taken over by the other camera, or this count would
        // be 2.
        Assert.Equal([1], graphics.Frame.Select(frame => frame.Items.Length));
    }

    [Fact]
    public void What_one_screen_lifts_to_anothers_layer_lies_among_its_panels()
    {
        SceneObject Screen(string name, int layer)
        {
            var screen = new SceneObject(name);
            var camera = new SceneObject("camera", screen).Add<Camera>();
            // The mask has one bit for each layer, so layer 2 gives 4 and the camera sees nothing
            // of layer 1.
            camera.CullingMask = 1 << layer;
            camera.Depth = layer;
            return screen;
        }

        var tutorial = Screen("tutorial", 2);
        Widget<Sprite>("dimming", tutorial);
        tutorial.SetLayerBelow(2);
        var carried = new SceneObject("carried", Screen("heroes", 1)).Add<Panel>();
        carried.Depth = 40;
        Widget<Sprite>("card", carried.Object);
        carried.Object.SetLayerBelow(2);
        Engine.World.Step();
        // Queue 3001 shows that the card is numbered after the dimming, in the tutorial's
        // sequence. Numbered within its own screen it would be the first, with 3000.
        Assert.Equal(3001, Assert.Single(carried.DrawCalls).Queue);
    }

    /// <summary>
    /// The separate materials give calls 3000, 3001 and 3002. Dust shares 3001 and must come just
    /// before the widget with that number, so the kinds read 0 for the first call, 2 for dust and 1
    /// for the later ones.
    /// </summary>
    [Fact]
    public void Particles_with_the_queue_of_a_draw_call_lie_just_below_it()
    {
        var panel = Panel("panel", 0);
        for (var i = 0; i < 3; i++)
            Widget<Sprite>($"{i}", panel.Object, i).OwnMaterial = new Material(Shaders.Widget);
        var dust = new SceneObject("dust").Add<Dust>();
        dust.Material.Queue = 3001;
        Engine.World.Step();
        Assert.Equal(
            [0, 2, 1, 1],
            graphics
                .Frame[0]
                .Items.Select(item =>
                    item.Material == dust.Material ? 2
                    : item.Queue == 3000 ? 0
                    : 1
                )
        );
    }

    /// <summary>
    /// Three cameras draw: the constructor's, then those of below and window by their depth. The
    /// sparks belong to a panel under below, so only the middle frame has them, and there they
    /// follow the list's star and precede the panel next.
    /// </summary>
    [Fact]
    public void Effects_lie_above_their_panel_and_below_whatever_covers_it()
    {
        SceneObject Screen(string name, int depth)
        {
            var screen = new SceneObject(name);
            var eye = new SceneObject("camera", screen).Add<Camera>();
            eye.Orthographic = true;
            eye.Depth = depth;
            screen.Add<UIRoot>();
            Widget<Sprite>("star", screen);
            return screen;
        }
        var below = Screen("below", 1);
        Screen("window", 2);
        var (list, next) = (Panel("list", 1), Panel("next", 2));
        foreach (var panel in new[] { list, next })
        {
            // The Panel helper puts its panels under root, so they are moved to the screen whose
            // camera is to draw them.
            panel.Object.SetParent(below);
            Widget<Sprite>("star", panel.Object);
        }
        list.Clipping = Clipping.Soft;
        list.ClipRegion = new(0, 0, 720, 360);
        var sparks = new SceneObject("sparks", list.Object).Add<ParticleSystem>();
        sparks.Burst = 3;
        // More than one step, so that the burst has particles to draw when the frame is read.
        for (var i = 0; i < 3; i++)
            Engine.World.Step();

        bool IsSpark(DrawItem item) => item.Material == sparks.SharedMaterials[0];
        Assert.Equal([0, 1, 0], graphics.Frame.Select(frame => frame.Items.Count(IsSpark)));
        var items = graphics.Frame[1].Items;
        Assert.Equal([false, false, true, false], items.Select(IsSpark));
        // The sparks are clipped to the region of their panel: 720 by 360 around the centre is 360
        // and 180 each way, and 360 units make 1 in the world.
        Assert.Equal(new Vector4(-1, -0.5f, 1, 0.5f), items[2].Clip);

        // A widget with BlurBehind in the same panel gets a draw call of its own that covers the
        // sparks, so the new item stands after them and before the star of next.
        Widget<Sprite>("cover", list.Object).Object.Add<BlurBehind>();
        Engine.World.Step();
        Assert.Equal([false, false, true, false, false], graphics.Frame[1].Items.Select(IsSpark));
    }

    /// <summary>
    /// Rows twice as high as the clip region can go on above or below but not at the sides. Where
    /// nothing follows, the drawn clip is pushed out by 8, and where rows go on it stays at the
    /// panel's edge. At the top only the lower edge stays, in the middle both do, and at the end
    /// only the upper one.
    /// </summary>
    [Fact]
    public void A_list_fades_only_where_it_goes_on()
    {
        var list = Panel("list", 1);
        list.Clipping = Clipping.Soft;
        list.ClipRegion = new(0, 0, 100, 100);
        Widget<Sprite>("rows", list.Object).Size = new(100, 200);
        var view = list.Object.Add<ScrollView>();

        // Steps the world first, so each call shows the clip that results from the last scroll.
        // The parts are left, bottom, right and top, and minus on the first two means outwards.
        Vector4? Beyond()
        {
            Engine.World.Step();
            return graphics.Frame[0].Items[0].Clip - list.ClipRect;
        }
        view.ResetPosition();
        Assert.Equal(new Vector4(-8, 0, 8, 8), Beyond());
        view.SetDragAmount(0, 0.5f);
        Assert.Equal(new Vector4(-8, 0, 8, 0), Beyond());
        view.SetDragAmount(0, 1);
        Assert.Equal(new Vector4(-8, -8, 8, 0), Beyond());
    }

    /// <summary>
    /// Puts one item with an empty mesh straight into the draw list, so its place depends on the
    /// material's queue and not on any panel.
    /// </summary>
    sealed class Dust : Component, IDrawable
    {
        public readonly Material Material = new(Shaders.Additive);
        readonly Mesh mesh = new();

        public void Draw(Camera camera, DrawList list) =>
            list.Add(
                new DrawItem
                {
                    Mesh = mesh,
                    Material = Material,
                    Matrix = Transform.Matrix,
                    Distance = 1,
                }
            );
    }

    /// <summary>
    /// Stands for a widget whose material can't be had: the exception comes up while its panel is
    /// being built.
    /// </summary>
    sealed class Broken : Widget
    {
        public override Material Material => throw new InvalidOperationException("It has no picture.");
    }

    [Fact]
    public void A_widget_without_a_picture_is_named_and_leaves_the_others_in_sight()
    {
        var panel = Panel("panel", 0);
        Widget<Broken>("broken", panel.Object);
        Widget<Sprite>("star", panel.Object);
        Widget<Sprite>("star", Panel("next", 1).Object);
        ExpectError("broken (Broken), Material");
        Steps(1);
        // The star in the same panel and the one in the next are both drawn, so one failing widget
        // costs neither its panel nor those after it.
        Assert.Equal(2, graphics.Frame[0].Items.Length);
    }

    [Fact]
    public void What_moves_fades_or_grows_shows_in_the_mesh_at_once()
    {
        var panel = Panel("panel", 0);
        var holder = Widget<Widget>("holder", panel.Object);
        var star = Widget<Sprite>("star", holder.Object);
        star.Size = new(10, 10);
        Engine.World.Step();
        // The mesh is kept in a variable and read again after later steps, so the test also
        // demands that the panel refills this mesh and doesn't swap it for a new one.
        var mesh = panel.DrawCalls[0].Mesh;
        Assert.Equal(new Vector3(-5, -5, 0), mesh.Positions[0]);

        holder.Transform.LocalPosition = new(100, 0, 0);
        star.Pivot = Pivot.BottomLeft;
        holder.Alpha = 0.5f;
        panel.Alpha = 0.5f;
        Engine.World.Step();
        Assert.Equal(new Vector3(100, 0, 0), mesh.Positions[0]);
        // The alphas of holder and panel multiply to 0.25, and 255 times that is 63.75, rounded to
        // 64 in the top byte of the colour.
        Assert.Equal(64u, mesh.Colors![0] >> 24);
        holder.Transform.LocalPosition = new(50, 0, 0);
        Engine.World.Step();
        Assert.Equal(new Vector3(50, 0, 0), mesh.Positions[0]);

        star.Object.SetActive(false);
        Engine.World.Step();
        Assert.Empty(graphics.Frame[0].Items);
        star.Object.SetActive(true);
        star.SpriteName = "no such sprite";
        Engine.World.Step();
        // An unknown sprite name makes the star vanish without an error.
        Assert.Empty(graphics.Frame[0].Items);
    }

    /// <summary>
    /// At a height of 10.4 the letters would fall between pixels. The vertex is in units, so it is
    /// multiplied by the scale to get pixels, and that must be whole to within 0.01 at each scale.
    /// </summary>
    [Fact]
    public void Letters_stay_on_whole_pixels_when_the_window_grows()
    {
        var label = Widget<Label>("text", Panel("panel", 0).Object);
        label.Text = "Deck";
        label.Transform.LocalPosition = new Vector3(0, 10.4f, 0);
        try
        {
            foreach (var scale in new[] { 1, 1.5f, 0.75f })
            {
                Graphics.Scale = scale;
                Engine.World.Step();
                var bottom = graphics.Frame[0].Items[0].Mesh.Positions[0].Y * scale;
                Assert.Equal(MathF.Round(bottom), bottom, 0.01f);
            }
        }
        finally
        {
            Graphics.Scale = 1;
        }
    }

    /// <summary>
    /// The scale climbs from 1 to 2.18 in 60 steps, so the letters are needed in many sizes one
    /// after another. The picture that holds them may grow to a width of 2048 but no further, which
    /// means sizes no longer in use have to make room.
    /// </summary>
    [Fact]
    public void Letters_of_a_window_drawn_larger_take_no_more_memory_for_ever()
    {
        var label = Widget<Label>("text", Panel("panel", 0).Object);
        label.FontSize = 60;
        label.Text = "Sphinx of black quartz, judge my vow 0123456789 ABCDEFGHIJKLMNOPRTUVWXYZ";
        try
        {
            for (var step = 0; step < 60; step++)
            {
                Graphics.Scale = 1 + step / 50f;
                Engine.World.Step();
            }
            Assert.InRange(label.Material!.MainPicture!.Width, 1024, 2048);
        }
        finally
        {
            Graphics.Scale = 1;
        }
    }

    /// <summary>
    /// Widgets belong to the nearest panel above them. Both changes happen between the star and
    /// outer, not at the star itself, so the panels must notice them without the widget being
    /// touched.
    /// </summary>
    [Fact]
    public void A_panel_added_or_removed_takes_or_gives_back_its_widgets()
    {
        var outer = Panel("outer", 0);
        var middle = new SceneObject("middle", outer.Object);
        Widget<Sprite>("star", middle);
        Engine.World.Step();
        Assert.Single(outer.Widgets);
        var inner = middle.Add<Panel>();
        Engine.World.Step();
        Assert.Empty(outer.Widgets);
        Assert.Single(inner.Widgets);
        Engine.World.Destroy(inner);
        Engine.World.Step();
        Assert.Single(outer.Widgets);
    }

    [Fact]
    public void Scrolling_moves_panel_and_clip_offset_assigning_only_one()
    {
        var panel = Panel("panel", 0);
        panel.Clipping = Clipping.Hard;
        panel.ClipRegion = new(0, 0, 200, 100);
        var told = 0;
        panel.ClipMoved = _ => told++;
        panel.Scroll(new(0, 30));
        // Scroll moves the panel up by 30 and the clip offset down by 30, so the visible window
        // stays in place, and reports once for both.
        Assert.Equal((30, -30, 1), (panel.Transform.LocalPosition.Y, panel.ClipOffset.Y, told));
        panel.Transform.LocalPosition = default;
        Assert.Equal(-30, panel.ClipOffset.Y);
        // With the offset kept at -30 the region reaches from -80 to 20 in height, so its lower
        // left corner is at -80, a point at 19 shows and one at 21 does not.
        Assert.Equal(new Vector3(-100, -80, 0) / 360, panel.Corners[0]);
        Assert.True(panel.Shows(new Vector3(0, 19, 0) / 360));
        Assert.False(panel.Shows(new Vector3(0, 21, 0) / 360));
    }

    /// <summary>
    /// Tiles are 16 wide, so 48 takes three, and 40 takes two and a half, which is three quads with
    /// the last one cut.
    /// </summary>
    [Theory]
    [InlineData(SpriteMode.Simple, "star", 48, 16, 1f, 1)]
    [InlineData(SpriteMode.Sliced, "box", 100, 50, 1f, 9)]
    [InlineData(SpriteMode.Tiled, "star", 48, 16, 1f, 3)]
    [InlineData(SpriteMode.Tiled, "star", 40, 16, 1f, 3)]
    [InlineData(SpriteMode.Filled, "star", 48, 16, 0f, 0)]
    [InlineData(SpriteMode.Filled, "star", 48, 16, 0.3f, 1)]
    public void Sprites_are_cut_as_their_mode_asks(SpriteMode mode, string name, int width, int height, float fill, int quads)
    {
        var sprite = Widget<Sprite>("sprite", root);
        sprite.SpriteName = name;
        sprite.Mode = mode;
        sprite.Size = new(width, height);
        sprite.FillAmount = fill;
        List<Vector3> vertices = [];
        List<Vector2> uvs = [];
        List<uint> colors = [];
        sprite.Fill(vertices, uvs, colors);
        Assert.Equal(quads, vertices.Count / 4);
        // Min and Max throw on an empty list, so the case without quads has to stop here.
        if (quads == 0)
            return;
        Assert.Equal(-width / 2f, vertices.Min(v => v.X));
        // A fill of 0.3 covers 14.4 of 48 from the left, so the right edge lies at -24 + 14.4 =
        // -9.6. A fill of 1 puts it at half the width.
        Assert.Equal(-width / 2f + width * fill, vertices.Max(v => v.X), 3);
    }

    [Theory]
    [InlineData(FillWay.Radial90)]
    [InlineData(FillWay.Radial180)]
    [InlineData(FillWay.Radial360)]
    public void Radial_fills_cover_their_share(FillWay way)
    {
        var sprite = Widget<Sprite>("sprite", root);
        sprite.Mode = SpriteMode.Filled;
        sprite.Size = new(10, 10);
        sprite.FillWay = way;
        foreach (var (fill, share) in new[] { (0.5f, 0.5f), (0.999f, 1f) })
        {
            sprite.FillAmount = fill;
            List<Vector3> v = [];
            sprite.Fill(v, [], []);
            var area = 0f;
            // Adds up the triangle of the first three corners in each group of four vertices. A
            // group with four distinct corners would be counted only in part, so the fill must
            // come as triangles for the sum to reach 50 and about 100 of the 10 by 10 sprite.
            for (var i = 0; i < v.Count; i += 4)
                area += Vector3.Cross(v[i + 1] - v[i], v[i + 2] - v[i]).Length() / 2;
            Assert.Equal(share * 100, area, 0.5f);
        }
    }
}
