/*
 * Checks single components and UGameStatices helpers in a small scene built by hand: tab groups,
 * draw order of ground rings, billboards, ground rays, crossing lines and the way between world
 * and widget places. Each test makes its own objects and sets them up first. Where a component
 * does its work during the frame, World.Step has to run before the result is read.
 */
using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Tests;

public class ComponentTests : WorldTest
{
    [Fact]
    public void Choosing_a_tab_puts_the_others_out()
    {
        AGToggleEvent Make(int group)
        {
            var o = new SceneObject("Tab");
            // The object stays inactive until its group and light are set, so the component does
            // not become active with unset fields.
            o.SetActive(false);
            var tab = o.Add<AGToggleEvent>();
            tab.group = group;
            tab.activationRoot = new SceneObject("Light");
            return tab;
        }
        AGToggleEvent[] tabs = [Make(1), Make(1), Make(1), Make(2)];
        foreach (var tab in tabs)
            tab.Object.SetActive(true);
        // Choosing the last tab of group 1 puts out the two before it; the tab of group 2 stays
        // lit.
        tabs[2].OnSelectToggle();
        Assert.Equal([false, false, true, true], tabs.Select(tab => tab.activationRoot!.ActiveSelf));
    }

    [Fact]
    public void A_ring_on_the_ground_can_be_drawn_over_the_others()
    {
        var camera = new SceneObject("Eye").Add<Camera>();
        camera.Transform.LookAt(Vector3.UnitZ);
        var list = new DrawList();
        var shared = new Material(Shaders.Blended);
        Decal[] rings = [new SceneObject("Upper").Add<Decal>(), new SceneObject("Lower").Add<Decal>()];
        foreach (var ring in rings)
        {
            ring.SharedMaterials = [shared];
            ring.Transform.Position = new Vector3(0, 0, 5);
        }
        // The first ring alone gets the component. It then has a material of its own and must come
        // last after sorting, though it is drawn into the list first and lies at the same place.
        rings[0].Object.Add<K6RenderQ>();
        World.Step();
        foreach (var ring in rings)
            ring.Draw(camera, list);
        list.Sort();
        Assert.Equal([shared, rings[0].Material], list.Items.ToArray().Select(item => item.Material));
    }

    [Fact]
    public void Effects_turn_to_the_camera_about_their_axis()
    {
        var camera = new SceneObject("Eye") { Tag = "MainCamera" };
        camera.Add<Camera>();
        // The camera is to the side and above. Turning about Y leaves the height out, so the
        // effect must face straight along X.
        camera.Transform.Position = new Vector3(3, 5, 0);
        var effect = new SceneObject("Glow").Add<EF_Billboard>();
        effect.Axis = Billboard_type.Y;
        World.Step();
        Assert.Equal(1, effect.Transform.Forward.X, 0.001);
    }

    [Fact]
    public void The_ground_under_a_point_is_the_highest()
    {
        // The highest floor is neither the first nor the last made, and a ray from below meets the
        // floor at 0 first. Taking the first hit or the newest floor would fail.
        foreach (var height in (float[])[0, 2, 1])
        {
            var floor = new SceneObject("Floor") { Layer = Layers.Named(UGameStatices.CONST_LAYER_BASEGROUND) };
            floor.Transform.Position = new Vector3(0, height, 0);
            floor.Add<BoxCollider>().Size = new Vector3(10, 0.01f, 10);
        }
        Assert.True(UGameStatices.RaycastBestBaseCollider(new Vector3(0, -5, 0), Vector3.UnitY, 100, out var hit));
        Assert.Equal(2, hit.Point.Y, 0.02);
        Assert.False(UGameStatices.RaycastBestBaseCollider(new Vector3(0, 9, 0), Vector3.UnitY, 100, out _));
    }

    [Fact]
    public void Lines_cross_where_they_end_but_not_side_by_side()
    {
        Vector3 a = new(0, 0, 0),
            b = new(2, 2, 0),
            c = new(4, 0, 0);
        Assert.True(UGameStatices.GetIntersectLocation2D(a, b, c, b, out var point));
        Assert.Equal(b, point);
        // Moving both ends by the same step makes the lines parallel; there is no crossing, and
        // the point is reset to zero.
        Assert.False(UGameStatices.GetIntersectLocation2D(a, b, a + Vector3.UnitX, b + Vector3.UnitX, out point));
        Assert.Equal(Vector3.Zero, point);
    }

    [Fact]
    public void A_widget_lies_over_a_place_and_the_place_under_the_widget()
    {
        var world = new SceneObject("World").Add<Camera>();
        world.Transform.Position = new Vector3(-6, 5, -6);
        world.Transform.LookAt(Vector3.Zero);
        var ui = new SceneObject("UI").Add<Camera>();
        ui.Orthographic = true;
        ui.Near = -100;
        ui.Far = 100;
        var place = new Vector3(1, 0, 0.5f);
        var root = new SceneObject("Root");
        // At this scale one unit of local position is a 360th of a world unit, so whole local
        // numbers form a fine grid.
        root.Transform.LocalScale = new Vector3(1 / 360f);
        var widget = new SceneObject("Mark", root).Transform;
        Assert.True(UGameStatices.GetWorldToWidgetLocation(world, ui, place, widget));
        Assert.Equal(MathF.Round(widget.LocalPosition.X), widget.LocalPosition.X);
        Assert.True(UGameStatices.GetUILocationToWorldLocation(world, ui, widget, out var found, 0));
        // The widget's place is rounded to whole units on the way there, so the way back meets the
        // start only within a small tolerance.
        Assert.Equal(0, Vector3.Distance(place, found), 0.05);
    }
}
