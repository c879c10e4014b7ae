/*
 * Checks that Camera maps world points to the screen and back under both projections, first
 * looking straight ahead and then turned.
 */
using System.Numerics;

namespace Kestrin.Engine.Tests;

public class CameraTests : WorldTest
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Points_find_their_place_on_the_screen_and_back(bool orthographic)
    {
        var camera = new SceneObject("camera").Add<Camera>();
        camera.Orthographic = orthographic;
        camera.Transform.Position = new(0, 1, -5);
        // The point lies on the camera's axis, so it lands at 640, 360, and Z carries the
        // distance: 0 - (-5) = 5.
        Assert.Equal(new Vector3(640, 360, 5), camera.WorldToScreen(new(0, 1, 0)));
        Assert.True(camera.WorldToScreen(new(0.5f, 1.5f, 0)) is { X: > 640, Y: > 360 });
        Assert.True(camera.WorldToScreen(new(0, 1, -6)).Z < 0);
        camera.Transform.LocalAngles = new(20, 30, 0);
        var point = new Vector3(1, 0.5f, 3);
        var back = camera.ScreenToWorld(camera.WorldToScreen(point));
        Assert.True(Vector3.Distance(point, back) < 1e-3f);
        var ray = camera.ScreenRay(new Vector2(camera.WorldToScreen(point).X, camera.WorldToScreen(point).Y));
        Assert.True(Vector3.Cross(point - ray.Origin, ray.Direction).Length() < 1e-2f);
    }
}
