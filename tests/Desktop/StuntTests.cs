/*
 * Steps through a scene frame by frame, notes which of an actor's four effects appear, and checks
 * that its own look returns.
 */
using Kestrin.Client.Battle;
using Kestrin.Engine;

namespace Kestrin.Desktop.Tests;

public sealed class StuntTests : GameTest
{
    [Fact]
    public void An_actor_leaves_images_fades_borrows_a_material_and_gets_its_own_back()
    {
        World.Load("Cameras");
        Steps(2);
        var actor = World.Find<AAutoAnimActor>()!;
        var body = actor.mySkinnedMeshRenderer!;
        var own = body.Material!.MainPicture;
        var seen = new HashSet<string>();
        // The effects come at different times, so they are collected over at most 300 steps. The
        // loop ends early only when all four were seen and the actor runs again.
        for (var i = 0; i < 300; i++)
        {
            Steps(1);
            if (World.Find<MotionShotComponent>() != null)
                seen.Add("image");
            if (body.Material.Color.A < 0.3f)
                seen.Add("faded");
            if (body.Material.MainPicture != own)
                seen.Add("statue");
            if (
                World.Find<UScrollingUVAnimation>()?.Get<Renderer>()!.Material is { MainPicture.Repeats: true } stream
                && stream.GetPlacing("_MainTex").W < -1
            )
                seen.Add("stream");
            if (seen.Count == 4 && actor.IsPlayingAnim("Run"))
                break;
        }
        Assert.Equal(4, seen.Count);
        // Gives the last effects two more steps to clear away.
        Steps(2);
        Assert.Null(World.Find<UScrollingUVAnimation>());
        Assert.Same(own, body.Material.MainPicture);
        Assert.Equal(1, body.Material.Color.A);
    }
}
