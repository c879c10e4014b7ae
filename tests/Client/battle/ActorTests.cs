/*
 * Tests single actors outside a battle: their size, timed effects, guards against a skill, a
 * spirit's flight, the box of rewards, the airship and the light on a body. Where actions matter,
 * the actor comes from the fixture's Add and Start and the world is stepped; elsewhere the
 * component is put on a bare scene object and asked at once.
 */
using System.Numerics;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Tests;

public class ActorTests : ActionFixture
{
    [Fact]
    public void Its_size_follows_its_scale()
    {
        var o = new SceneObject();
        o.Add<UGameUnitPackage>().navRadius = 0.5f;
        o.Add<CapsuleCollider>().Radius = 0.4f;
        var actor = o.Add<AActor>();
        actor.ActorScale = new Vector3(2, 1, 1);
        // Both radii grow with the scale of 2 on X: 0.5 becomes 1 and 0.4 becomes 0.8.
        Assert.Equal((1f, 2f, 0.8f, 2f), (actor.NavRadius, actor.NavHalfHeight, actor.HitRadius, actor.HitHalfHeight));
        actor.ActorDirection = Vector3.UnitX;
        // A direction of zero length points nowhere, so the actor must keep the one before.
        actor.ActorDirection = Vector3.Zero;
        Assert.Equal(1, actor.ActorDirection.X, 0.001);
    }

    [Fact]
    public void A_timed_effect_that_comes_again_stays_longer()
    {
        Add("Idle", "Idle", 0.1f, 30);
        var actor = Start<AAnimActor>();
        SceneObject first = new("Glow"),
            second = new("Glow");
        actor.OnNotifyEffectTimeLife(7, first, 0.1f);
        Step(2);
        // The time of 0.1 seconds is 3 frames. The first would end at frame 3, but the same key
        // comes again at frame 2 and moves its end to about frame 5, so it lives at frame 4 and is
        // gone at 6. The second object isn't taken over and lives on.
        actor.OnNotifyEffectTimeLife(7, second, 0.1f);
        Step(2);
        Assert.True(first.Lives());
        Step(2);
        Assert.Equal((false, true), (first.Lives(), second.Lives()));
        Assert.False(actor.EffectTimeLifeContainsKey(7));
    }

    [Fact]
    public void One_use_of_a_skill_takes_each_guard_once()
    {
        AAnimActor actor = new SceneObject().Add<AAnimActor>(),
            target = new SceneObject().Add<AAnimActor>();
        actor.AddSubtractBreakStack(target, 1);
        actor.AddSubtractBreakStack(target, 2);
        actor.ClearSubtractBreakStack(1);
        // An entry belongs to a pair of target and number: clearing 1 leaves 2, and the number 2
        // says nothing about another target.
        Assert.Equal(
            (false, true, false),
            (actor.IsSubtractBreakStack(target, 1), actor.IsSubtractBreakStack(target, 2), actor.IsSubtractBreakStack(actor, 2))
        );
    }

    [Fact]
    public void A_spirit_flies_until_it_has_struck_and_then_ends_at_once()
    {
        var speed = NotifyKinds.Create<NotifySpiritSpeed>(0, 0);
        speed.speed = 3;
        // The notify that ends the spirit lies at frame 50, far beyond the 11 steps taken, so only
        // the strike can have ended it.
        Add("Idle", "", 0, 60, speed, NotifyKinds.Create<NotifyDie>(50, 50));
        var spirit = Start<ASpiritPawn>();
        spirit.FireSpiritPawn(null, 0, inEnableHittedStop: true);
        Step(10);
        // A speed of 3 over 10 frames, a third of a second, makes 1.
        Assert.Equal(1, spirit.ActorPosition.Z, 0.01);
        spirit.IsHitted = true;
        Step();
        Assert.False(spirit.Lives());
    }

    [Fact]
    public void The_box_of_rewards_opens_once()
    {
        // The action follows itself, so 40 steps pass its window several times, yet the callback
        // may run only once.
        Add("BoxOpen01", "BoxOpen01", 0.1f, 10, NotifyKinds.Create<NotifyResultBoxOpen>(4, 5));
        var box = Start<AResultBoxActor>();
        var opened = 0;
        box.StartBoxAnimation(() => opened++);
        Step(40);
        Assert.Equal(1, opened);
    }

    [Theory]
    [InlineData(true, true, "Idle")]
    [InlineData(false, true, "LobbyA_Loop")]
    [InlineData(false, false, "LobbyB_Loop")]
    public void The_airship_begins_where_the_lobby_looks(bool launcher, bool swipeA, string expected)
    {
        foreach (var name in (string[])["Idle", "LobbyA_Loop", "LobbyB_Loop"])
            Add(name, name, 0.1f, 30);
        var ship = Start<AAirshipWorldActor>();
        // In the first case swipeA is set as well, and the launcher goes before it.
        ship.StartLobbyCinema(launcher, swipeA);
        Step();
        Assert.Equal(expected, ship.GetPlayingAnimName());
    }

    [Fact]
    public void Light_on_a_unit_can_be_taken_away_again()
    {
        var body = new SceneObject("Body").Add<SkinnedRenderer>();
        Material own = new(Shaders.RimLight),
            glass = new(Shaders.Blended);
        // The glass stands in front, to show that the light finds the material with the rim shader
        // and doesn't just take the first.
        body.SharedMaterials = [glass, own];
        var light = body.Object.Add<ULobbyMaterialColor>();
        light.SetColor(new Color(0.5f, 0.5f, 0.5f, 0.25f), Color.White, Color.Red, 3, 5, 1);
        Assert.Equal((0.25f, 5f), (body.Materials[1].Color.A, body.Materials[1].GetFloat("_Rim_Amp")));
        Assert.Equal(Color.White, body.Materials[0].Color);
        light.SetReleaseColor();
        Assert.Equal((Color.White, 0f), (body.Materials[1].Color, body.Materials[1].GetFloat("_Rim_Amp")));
    }
}
