/*
 * Draws single triangles into a small raster and judges them by the red of its middle pixel.
 * RedInTheMiddle makes a new raster for each drawing, so nothing carries over between two orders
 * of drawing, and Face puts a triangle over that pixel at a chosen depth.
 */
using System.Numerics;
using Kestrin.Studio.Pictures;
using SkiaSharp;

namespace Kestrin.Studio.Tests.Pictures;

public sealed class RasterTests
{
    private static readonly StageCamera camera = StageCamera.LookAt(new(0, 0, 10), Vector3.Zero, 45, 64, 64);

    private static Corner At(float x, float y, float z, float red) =>
        new(new(x, y, z), StageLight.Studio.Towards, new(red, 0, 0, .8f));

    private static byte RedInTheMiddle(Action<Raster> draw)
    {
        var raster = new Raster(64, 64);
        draw(raster);
        using SKBitmap picture = raster.ToBitmap();
        return picture.GetPixel(32, 32).Red;
    }

    /// <summary>Seen from the camera it runs against the clock, as the faces of models do.</summary>
    private static void Face(Raster raster, float z, float red, bool turned = false, bool fromBehind = false)
    {
        // Left, right, top runs against the clock for a camera at positive z; swapping b and c
        // turns the face's back to it.
        Corner a = At(-3, -3, z, red),
            b = At(3, -3, z, red),
            c = At(0, 4, z, red);
        raster.Triangle(camera, a, turned ? c : b, turned ? b : c, StageLight.Studio, Surface.Figure, fromBehind);
    }

    [Fact]
    public void TheNearerFaceIsSeenWhateverComesFirst()
    {
        // The camera stands at z = 10, so the face at 2 is nearer than the one at 0. Drawn alone
        // it gives the value that both orders must repeat.
        byte near = RedInTheMiddle(r => Face(r, 2, .4f));
        Assert.Equal(
            near,
            RedInTheMiddle(r =>
            {
                Face(r, 2, .4f);
                Face(r, 0, .9f);
            })
        );
        Assert.Equal(
            near,
            RedInTheMiddle(r =>
            {
                Face(r, 0, .9f);
                Face(r, 2, .4f);
            })
        );
        Assert.InRange(near, 90, 130);
    }

    [Fact]
    public void BacksAreOnlyDrawnAsLines()
    {
        Assert.Equal(0, RedInTheMiddle(r => Face(r, 0, .9f, turned: true)));
        // A face of red .9 seen from the front would be far brighter than 60, so this range tells
        // a dark line from a filled face.
        Assert.InRange(RedInTheMiddle(r => Face(r, 0, .9f, turned: true, fromBehind: true)), 1, 60);
    }

    [Fact]
    public void GroundThatReachesBehindTheCameraIsCutOff() =>
        Assert.NotEqual(
            0,
            RedInTheMiddle(r =>
            {
                // Two corners have z = 20, behind the camera at 10, and can't be projected as they
                // are. The triangle has to be cut in front of the camera for its visible part to
                // appear.
                Corner far = At(0, -.5f, -40, .9f),
                    left = At(-30, -.5f, 20, .9f),
                    right = At(30, -.5f, 20, .9f);
                r.Triangle(
                    camera with
                    {
                        Up = Vector3.UnitY,
                        Middle = new(32, 16),
                    },
                    far,
                    left,
                    right,
                    StageLight.Studio,
                    Surface.Ground
                );
            })
        );
}
