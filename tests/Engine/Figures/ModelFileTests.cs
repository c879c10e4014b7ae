/*
 * Checks that a glTF model, read together with a few lines of notes, becomes a figure whose clips
 * play in the world's axes, and that many such figures step without allocating. File writes a
 * small model into memory; ModelFile.Read turns it into a template, and World.Copy makes the
 * figure that is tested.
 */
using System.Numerics;
using SharpGLTF.Schema2;
using SharpGLTF.Transforms;

namespace Kestrin.Engine.Tests;

public class ModelFileTests : WorldTest
{
    /// <summary>A file as artists' tools write it: two bones of which one turns, keys at times of their own.</summary>
    static Stream File()
    {
        var model = ModelRoot.CreateModel();
        var root = model.UseScene("scene").CreateNode("hero");
        var arm = root.CreateNode("Bip001").CreateNode("arm");
        arm.LocalTransform = new AffineTransform(Vector3.One, Quaternion.Identity, new Vector3(1, 2, 0));
        var clip = model.CreateAnimation("Wave");
        clip.CreateRotationChannel(
            arm,
            new Dictionary<float, Quaternion>
            {
                [0] = Quaternion.Identity,
                [0.5f] = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.PI / 2),
                [1] = Quaternion.Identity,
            }
        );
        var stream = new MemoryStream();
        model.WriteGLB(stream);
        // Writing leaves the stream at its end, where a reader would find nothing.
        stream.Position = 0;
        return stream;
    }

    [Fact]
    public void BonesAndClipsArriveInTheWorldsOwnAxes()
    {
        var figure = World.Copy(ModelFile.Read(File(), "clip Wave 30 loop\nglow 1 0.5 0\n", "hero")!);
        var arm = figure.FindBelow("arm")!.Transform;
        // X changes its sign on the way in. This mirrors turns about Z as well, so the 45 degrees
        // at 0.25 s become 360 - 45.
        Assert.Equal(new Vector3(-1, 2, 0), arm.LocalPosition);

        var player = figure.Get<ClipPlayer>()!;
        Assert.Equal(WrapMode.Loop, player["Wave"]!.Wrap);
        Assert.Equal(1, player["Wave"]!.Length);
        player.Sample("Wave", 0.25f);
        Assert.Equal(360 - 45, arm.LocalAngles.Z, 0.5f);
        player.Sample("Wave", 0.5f);
        Assert.Equal(360 - 90, arm.LocalAngles.Z, 0.5f);
        // The glow line names frame 1, which at 30 frames a second is this time.
        player.Sample("Wave", 1 / 30f);
        Assert.Equal(0.5f, figure.Get<Figure>()!.Dimmed);
    }

    [Fact]
    public void ManyFiguresStepWithoutGarbage()
    {
        var template = ModelFile.Read(File(), "clip Wave 30 loop", "hero")!;
        for (var i = 0; i < 20; i++)
            World.Copy(template).Get<ClipPlayer>()!.Play("Wave");
        // Lets first-time allocations happen before the measurement. The count covers this thread
        // only.
        Steps(200);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Steps(100);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
