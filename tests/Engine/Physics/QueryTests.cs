/*
 * Checks rays, overlaps and sweeps against colliders, mostly by working out the expected answer
 * independently. Put creates a collider at a place, and the queries follow without a step, so
 * changes to colliders must take effect at once. Random cases use fixed seeds and so repeat from
 * run to run. The last tests cover what queries must leave out, and scenes that are asked while
 * they are still being created.
 */
using System.Numerics;

namespace Kestrin.Engine.Tests;

public class QueryTests : WorldTest
{
    static T Put<T>(string name, Vector3 at, SceneObject? parent = null)
        where T : Collider, new()
    {
        var o = new SceneObject(name, parent);
        o.Transform.LocalPosition = at;
        return o.Add<T>();
    }

    /// <summary>
    /// Keeps the order of the results, so comparing the text also checks the order.
    /// </summary>
    static string Names(IEnumerable<Collider> found) => string.Join(" ", found.Select(c => c.Name));

    /// <summary>
    /// A random direction times an even random length, so the points crowd towards the centre.
    /// </summary>
    static Vector3 Within(float reach) => Vector3.Transform(Vector3.UnitZ, Rng.Rotation()) * Rng.Float(0, reach);

    [Fact]
    public void Rays_meet_every_kind_at_its_surface()
    {
        Put<SphereCollider>("sphere", new(0, 0, 5)).Radius = 1;
        Put<BoxCollider>("box", new(0, 0, 10)).Size = new(4, 4, 2);
        Put<CapsuleCollider>("capsule", new(0, 0, 15)).Height = 6;
        var wall = Put<MeshCollider>("wall", new(0, 0, 20));
        wall.Mesh = new Mesh
        {
            Positions = [new(-9, -9, 0), new(9, -9, 0), new(0, 9, 0)],
            Indices = [0, 1, 2],
            VertexCount = 3,
            IndexCount = 3,
        };
        var hits = Engine.Physics.RayAll(new Ray(default, Vector3.UnitZ));
        Assert.Equal("sphere box capsule wall", Names(hits.Select(h => h.Collider)));
        // Each distance is the centre less half the depth: 5 - 1, 10 - 1, 15 - 0.5, and the flat
        // wall at 20.
        Assert.Equal([4, 9, 14.5f, 20], hits.Select(h => MathF.Round(h.Distance, 3)));
        Assert.All(hits, hit => Assert.True(Vector3.Distance(-Vector3.UnitZ, hit.Normal) < 1e-3f));
        // The limit lies just behind the front of the capsule at 14.5 and cuts off the wall.
        Assert.Equal(3, Engine.Physics.RayAll(new Ray(default, Vector3.UnitZ), 14.6f).Count);
        // At a height of 2.9 the ray passes over the sphere, which reaches 1, and the box, which
        // reaches 2, but still meets the capsule, which reaches 3.
        Assert.True(Engine.Physics.Ray(new Ray(new(0, 2.9f, 0), Vector3.UnitZ), out var nearest));
        Assert.Equal("capsule", nearest.Object.Name);
    }

    [Fact]
    public void Overlaps_agree_with_the_distance_to_a_turned_box()
    {
        var box = Put<BoxCollider>("box", new(1, 2, 3));
        box.Size = new(2, 1, 4);
        box.Transform.LocalAngles = new(20, 70, 10);
        Rng.Seed(3);
        var met = 0;
        for (var i = 0; i < 2000; i++)
        {
            var center = new Vector3(1, 2, 3) + Within(4);
            var radius = Rng.Float(0.1f, 1.5f);
            var local = box.Transform.FromWorld(center);
            // In the box's own space the nearest point is the centre clamped to the half sizes.
            // The box is not scaled, so distances there equal those in the world.
            var distance = Vector3.Distance(local, Vector3.Clamp(local, -box.Size / 2, box.Size / 2));
            // Near-exact touches are left out, since rounding could decide them either way.
            if (MathF.Abs(distance - radius) < 1e-3f)
                continue;
            Assert.Equal(distance < radius, Engine.Physics.CheckSphere(center, radius));
            if (distance < radius)
                met++;
            else
            {
                // A sweep straight at the nearest point covers exactly the gap.
                var goal = box.Transform.ToWorld(Vector3.Clamp(local, -box.Size / 2, box.Size / 2));
                // The direction is not of length 1, yet the distance comes back in metres. The
                // reach of 10 exceeds any gap, as the centres lie within 4 of the box.
                var hit = Assert.Single(Engine.Physics.SweepSphere(center, radius, goal - center, 10));
                Assert.Equal(distance - radius, hit.Distance, 0.002);
            }
        }
        // Makes sure that both branches were really tried often enough.
        Assert.InRange(met, 200, 1900);
    }

    [Fact]
    public void Boxes_meet_boxes_and_ground_by_their_turned_shape()
    {
        Put<BoxCollider>("box", default).Size = new(2, 2, 2);
        var turned = Angles.Turn(0, 45, 0);
        // Size is the full width, but the extents of a query are half widths. Turned by 45 degrees
        // the box reaches 1.41 towards the other, so from 2.3 it gets to 0.89, inside the edge at
        // 1. Unturned it only gets to 1.3, and from 2.5 to 1.09.
        Assert.Single(Engine.Physics.OverlapBox(new(2.3f, 0, 0), Vector3.One, turned));
        Assert.Empty(Engine.Physics.OverlapBox(new(2.3f, 0, 0), Vector3.One, Quaternion.Identity));
        Assert.Empty(Engine.Physics.OverlapBox(new(2.5f, 0, 0), Vector3.One, turned));
        // The gap is 5 - 1 - 1 = 3, and a turn about the upright axis does not change it.
        Assert.Single(Engine.Physics.SweepBox(new(0, 5, 0), Vector3.One, turned, -Vector3.UnitY, 3.1f));
        Assert.Empty(Engine.Physics.SweepBox(new(0, 5, 0), Vector3.One, turned, -Vector3.UnitY, 2.9f));
    }

    [Fact]
    public void A_sweep_of_boxes_ends_exactly_where_they_touch()
    {
        var box = Put<BoxCollider>("box", default);
        Rng.Seed(5);
        for (var i = 0; i < 5000; i++)
        {
            box.Transform.LocalRotation = Rng.Rotation();
            // Every seventh box is flat, a case in which one of its axes has no depth.
            box.Size = new(Rng.Float(0.1f, 3), Rng.Float(0.1f, 3), i % 7 == 0 ? 0 : Rng.Float(0.1f, 3));
            var extents = new Vector3(Rng.Float(0.1f, 1.5f), 0.5f, Rng.Float(0.1f, 1.5f));
            var turn = Rng.Rotation();
            var from = Within(6);
            // The sweep aims at the centre of the box and is long enough to reach it, so there
            // must be exactly one hit.
            var hit = Assert.Single(Engine.Physics.SweepBox(from, extents, turn, -from, from.Length()));
            // Distance 0 means that the boxes overlap at the start, so there is no free stretch to
            // check.
            if (hit.Distance == 0)
                continue;
            var way = Vector3.Normalize(-from);
            // Just before the reported distance the box must be free, and a little beyond it must
            // overlap.
            Assert.Empty(Engine.Physics.OverlapBox(from + way * (hit.Distance - 0.01f), extents, turn));
            Assert.Single(Engine.Physics.OverlapBox(from + way * (hit.Distance + 0.1f), extents, turn));
        }
    }

    [Fact]
    public void A_large_ground_is_met_where_it_lies()
    {
        const int side = 30;
        var ground = Put<MeshCollider>("ground", default);
        var mesh = new Mesh { Positions = new Vector3[(side + 1) * (side + 1)], VertexCount = (side + 1) * (side + 1) };
        // A row holds 31 points, one more than its quads. The ground rises by 0.5 for each metre
        // along x and is level along z.
        for (var i = 0; i < mesh.VertexCount; i++)
            mesh.Positions[i] = new(i % (side + 1), i % (side + 1) * 0.5f, i / (side + 1));
        mesh.Indices = Enumerable
            .Range(0, side * side)
            .Select(i => i / side * (side + 1) + i % side)
            .SelectMany(i => new[] { i, i + side + 1, i + 1, i + 1, i + side + 1, i + side + 2 })
            .ToArray();
        mesh.IndexCount = mesh.Indices.Length;
        ground.Mesh = mesh;
        for (var x = 0.5f; x < side; x += 3.7f)
        {
            Assert.True(Engine.Physics.Ray(new Ray(new(x, 100, x), -Vector3.UnitY), out var hit));
            Assert.Equal(x / 2, hit.Point.Y, 1e-3f);
            // On this slope the distance to the ground is 0.894 times the height above it: 0.4
            // gives 0.36, within the radius of 0.5, and 0.6 gives 0.54, outside it.
            Assert.True(Engine.Physics.CheckSphere(new(x, x / 2 + 0.4f, x), 0.5f));
            Assert.False(Engine.Physics.CheckSphere(new(x, x / 2 + 0.6f, x), 0.5f));
        }
        Assert.False(Engine.Physics.Ray(new Ray(new(-1, 100, 1), -Vector3.UnitY), out _));
    }

    [Fact]
    public void Queries_see_triggers_and_present_layers_but_nothing_hidden()
    {
        var first = Put<SphereCollider>("first", new(0, 0, 1));
        first.IsTrigger = true;
        var second = Put<SphereCollider>("second", default);
        Assert.Equal("first second", Names(Engine.Physics.OverlapSphere(default, 2)));
        // The sphere already touches both at its start, which counts as a hit at distance 0.
        Assert.Equal([0, 0], Engine.Physics.SweepSphere(default, 1, Vector3.UnitX, 5).Select(h => h.Distance));
        first.Object.Layer = Layers.Named("Actor");
        Assert.Equal("first", Names(Engine.Physics.OverlapSphere(default, 2, Layers.Mask("Actor"))));
        second.Enabled = false;
        Assert.Equal("first", Names(Engine.Physics.OverlapSphere(default, 2)));
        second.Enabled = true;
        Engine.World.Destroy(first.Object);
        Assert.Equal("second", Names(Engine.Physics.OverlapSphere(default, 2)));
        second.Object.SetActive(false);
        Assert.Empty(Engine.Physics.OverlapSphere(default, 2));
        // Asking the collider directly does not get round its object being switched off.
        Assert.False(second.Raycast(new Ray(new(0, 0, -5), Vector3.UnitZ), out _));
    }

    sealed class Screen : Component, IWidgetSpace;

    [Fact]
    public void The_world_never_meets_widgets_but_a_cameras_pointer_does()
    {
        var screen = new SceneObject("screen").Add<Screen>();
        // Being below an object with a widget space is what takes the button out of the world's
        // queries. Its own Raycast still finds it.
        var button = Put<BoxCollider>("button", new(0, 0, 5), screen.Object);
        button.Size = new(1, 1, 0);
        Assert.False(Engine.Physics.Ray(new Ray(default, Vector3.UnitZ), out _));
        Assert.Empty(Engine.Physics.OverlapSphere(new(0, 0, 5), 1));
        Assert.True(button.Raycast(new Ray(default, Vector3.UnitZ), out var hit));
        Assert.Equal(5, hit.Distance);
        var camera = new SceneObject("camera").Add<Camera>();
        // The point is the middle of the screen, where the camera looks straight at the button.
        // The button's layer must also be in the camera's mask.
        Assert.True(Engine.Physics.Pick(camera, new(640, 360), out _));
        camera.CullingMask = Layers.Mask("Actor");
        Assert.False(Engine.Physics.Pick(camera, new(640, 360), out _));
    }

    [Order(HookOrder.Fit)]
    sealed class Bootstrap : Component
    {
        /// <summary>
        /// Static, because copying the scene creates the instance and the test has no reference to
        /// it.
        /// </summary>
        internal static bool FoundGround,
            FoundWay;

        public override void OnCreated()
        {
            FoundGround = Engine.Physics.Ray(new Ray(new(0, 5, 0), -Vector3.UnitY), out _);
            FoundWay = Navigation.Nearest(new(0, 0, 1), out _);
        }
    }

    [Fact]
    public void A_scene_can_be_asked_while_its_last_objects_are_created()
    {
        var scene = SceneObject.Template("Battle");
        scene.Add<Bootstrap>();
        var ground = SceneObject.Template("Ground");
        // As a child the ground is copied together with the scene, whose Bootstrap asks for it in
        // its creation hook. No step follows, so collider and mesh must already answer during the
        // copy.
        ground.SetParent(scene);
        ground.Add<BoxCollider>();
        ground.Add<NavMesh>().Strip = [new(-1, 0, 0), new(1, 0, 0), new(-1, 0, 3), new(1, 0, 3)];
        Engine.World.Copy(scene);
        Assert.True(Bootstrap.FoundGround && Bootstrap.FoundWay);
    }
}
