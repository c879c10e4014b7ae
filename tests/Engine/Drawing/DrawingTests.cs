/*
 * Checks that one failing drawable leaves the others in the frame, and that Workers runs each
 * index exactly once. The constructor puts a drawing NoGraphics into the static Graphics.Device
 * and adds the camera that a picture needs; CleanUp replaces that device again.
 */
namespace Kestrin.Engine.Tests;

public class DrawingTests : WorldTest
{
    readonly NoGraphics screen = new() { Draws = true };

    public DrawingTests()
    {
        Graphics.Device = screen;
        new SceneObject("camera").Add<Camera>();
    }

    protected override void CleanUp() => Graphics.Device = new NoGraphics();

    [Fact]
    public void What_can_not_be_drawn_is_named_and_leaves_all_else_in_the_picture()
    {
        new SceneObject("first").Add<Spot>();
        new SceneObject("broken").Add<Spot>().Fails = true;
        new SceneObject("last").Add<Spot>();
        ExpectError("broken (Spot), Draw");
        Steps(1);
        // Of three spots, the broken one throws before it adds its item, so two remain.
        Assert.Equal(2, screen.Frame[0].Items.Length);
    }

    [Theory, InlineData(0), InlineData(1), InlineData(3)]
    public void Work_is_shared_by_as_many_threads_as_there_are(int helpers)
    {
        // One slot per index: a skipped index leaves 0, a repeated one 2. With 0 helpers the work
        // must still get done.
        var done = new int[100];
        using (var workers = new Workers(helpers))
            workers.Run(done.Length, i => done[i]++);
        Assert.All(done, times => Assert.Equal(1, times));
    }

    sealed class Spot : Component, IDrawable
    {
        public bool Fails;

        public void Draw(Camera camera, DrawList list)
        {
            if (Fails)
                throw new InvalidOperationException("It has no shape.");
            list.Add(new DrawItem { Mesh = new Mesh(), Material = new Material(Shaders.Additive) });
        }
    }
}
