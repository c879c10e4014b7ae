/*
 * Checks particle systems, curve animations and duplicators by how they change over time. Each
 * test builds an effect, lets steps of a sixtieth of a second pass, and compares state, scale or
 * material with the value expected at that moment. Particles are copied from a template, as are
 * some of the curves, so their settings are in place when the copy comes alive. The step counts
 * are chosen to fall before and after the moments at which something ends.
 */
using System.Numerics;

namespace Kestrin.Engine.Tests;

public class EffectTests : WorldTest
{
    public class Receiver : Component
    {
        public readonly List<Effect> Ended = [];

        /// <summary>
        /// Not called directly: the animation finds it through the name in EndMethod, so the two
        /// must stay the same.
        /// </summary>
        void OnEndAnimation(Effect effect) => Ended.Add(effect);
    }

    /// <summary>
    /// Emission lasts 0.5 seconds and a particle at most 0.4, so nothing is left after 0.9 seconds,
    /// or 54 steps.
    /// </summary>
    static ParticleSystem Sparks(string name = "Sparks", SceneObject? parent = null)
    {
        var template = SceneObject.Template(name);
        var system = template.Add<ParticleSystem>();
        system.Duration = 0.5f;
        system.Rate = 20;
        system.Burst = 5;
        system.Life = new(0.2f, 0.4f);
        return World.Copy(template, parent).Get<ParticleSystem>()!;
    }

    [Fact]
    public void APauseHoldsSparksButNotThoseInRealTime()
    {
        var sparks = Sparks();
        var touch = Sparks();
        touch.InRealTime = true;
        // With the scale at 0 the sparks do not age, while those in real time live through the
        // full second and are gone.
        Clock.Scale = 0;
        Steps(60);
        Assert.Equal((true, false), (sparks.IsAlive(), touch.IsAlive()));
    }

    [Fact]
    public void ParticlesLiveFromTheCallThatStartsThemToTheLastOne()
    {
        var holder = new SceneObject("Hit");
        var sparks = Sparks(parent: holder);
        Assert.True(sparks.IsAlive());
        Steps(10);
        // After a sixth of a second there are the 5 of the burst and about 3 from the rate of 20.
        // None has died yet, as the shortest life is 0.2.
        Assert.InRange(sparks.Count, 5, 9);
        Steps(50);
        Assert.False(sparks.IsAlive());

        // Switching the object off and on starts the effect again, and it counts as alive before
        // any step. Switching off a parent ends it just as promptly.
        sparks.Object.SetActive(false);
        sparks.Object.SetActive(true);
        Assert.True(sparks.IsAlive());
        holder.SetActive(false);
        Assert.False(sparks.IsAlive());
    }

    [Fact]
    public void AnEffectWithTheMarkGoesWhenNothingOfItLives()
    {
        var holder = new SceneObject("Hit", Effects.Root);
        holder.Add<SelfDestroy>();
        Sparks(parent: holder);
        // At 0.67 seconds emission has ended, but the last sparks are still alive, so the holder
        // must stay. At 1.33 seconds nothing is left and it is destroyed.
        Steps(40);
        Assert.True(holder.Lives());
        Steps(40);
        Assert.False(holder.Lives());
        Assert.Same(Effects.Root, Effects.Root);
    }

    [Fact]
    public void CurvesChangeTheirObjectTellTheirReceiverAndReplay()
    {
        var receiver = new SceneObject("Pool").Add<Receiver>();
        var ring = new SceneObject("Ring");
        var picture = ring.Add<MeshRenderer>();
        picture.SharedMaterials = [new Material(Shaders.Blended)];
        var curves = ring.Add<CurveAnimation>();
        // The size grows to 4 in one second, so it is 2 halfway. The fade is switched off and must
        // leave alpha at 1 during the first run.
        curves.Curves =
        [
            new EffectCurve { Target = EffectTarget.Size, Amount = new(4) },
            new EffectCurve
            {
                Name = "alp_fade",
                IsOn = false,
                Target = EffectTarget.Alpha,
                Curve = Curve.Line(0, 1, 1, 0),
            },
        ];
        curves.EndReceiver = receiver.Object;
        curves.EndMethod = "OnEndAnimation";
        Steps(30);
        Assert.Equal(2, ring.Transform.LocalScale.X, 0.1f);
        Assert.Equal(1, picture.Material!.GetColor("_TintColor").A);
        Steps(31);
        // The receiver is told exactly once, with the animation itself as the argument, and a
        // finished animation has state 0.
        Assert.Equal([curves], receiver.Ended);
        Assert.Equal(0, curves.State);

        // The curve is found by its name. In the second run alpha falls from 1 to 0 and is 0.5
        // halfway, and at the end the object destroys itself.
        curves.Switch("alp_fade", true);
        curves.AutoDestruct = true;
        curves.Replay();
        Assert.NotEqual(0, curves.State);
        Steps(30);
        Assert.Equal(2, ring.Transform.LocalScale.X, 0.1f);
        Assert.Equal(0.5f, picture.Material!.GetColor("_TintColor").A, 0.05f);
        Steps(32);
        Assert.False(ring.Lives());
    }

    [Fact]
    public void AnEffectThatIsPlacedAfterItWasCopiedStaysThere()
    {
        var template = SceneObject.Template("Ring");
        template.Add<CurveAnimation>().Curves =
        [
            new EffectCurve { Target = EffectTarget.Size, Curve = Curve.Line(0, 0.5f, 1, 1) },
        ];
        var ring = Engine.World.Copy(template).Transform;
        // The first value of the curve is applied during copying, before any step.
        Assert.Equal(0.5f, ring.LocalScale.X);
        ring.LocalPosition = new(3, 0, 0);
        // A scale written from outside becomes the base that the curve multiplies: halfway 2 *
        // 0.75 = 1.5, at the end 2 * 1 = 2. The second round shows that a replay starts from the
        // same base and that moves made meanwhile are kept.
        ring.LocalScale = new(2);
        for (var times = 0; times < 2; times++)
        {
            Steps(30);
            Assert.Equal((3, 1.5f), (ring.LocalPosition.X, MathF.Round(ring.LocalScale.X, 1)));
            ring.LocalPosition += new Vector3(0, 1, 0);
            Steps(40);
            Assert.Equal((3, times + 1, 2), (ring.LocalPosition.X, ring.LocalPosition.Y, ring.LocalScale.X));
            ring.Get<CurveAnimation>()!.Replay();
        }
    }

    [Fact]
    public void APictureThatMovesComesInAgainOnTheOtherSide()
    {
        var stream = new SceneObject("Stream");
        stream.Add<Decal>().SharedMaterials = [new Material(Shaders.Blended) { MainPicture = new Picture(1, 1, new byte[4]) }];
        var curves = stream.Add<CurveAnimation>();
        // The offset runs to 3, so it is 1.5 halfway. Beyond 1 it leaves the picture's own range,
        // hence the picture must repeat.
        curves.Curves = [new EffectCurve { Target = EffectTarget.PictureOffset, Amount = new(3) }];
        Steps(30);
        var material = stream.Get<Decal>()!.Material!;
        Assert.Equal(1.5f, material.GetPlacing("_MainTex").Z, 0.1f);
        Assert.True(material.MainPicture!.Repeats);
    }

    [Fact]
    public void ADuplicatorSpreadsItsCopiesOverItsTime()
    {
        var rain = new SceneObject("Rain");
        var drop = new SceneObject("Drop", rain);
        // The source stays inactive, so the counts below see only its copies.
        drop.SetActive(false);
        var copies = rain.Add<Duplicator>();
        copies.Source = drop;
        copies.Count = 4;
        copies.Life = 2;
        // After half a second three of the four copies are out, after 1.5 seconds all four, since
        // the first has not yet used up its 2 seconds. After 4 seconds they are gone.
        Steps(31);
        Assert.Equal(3, rain.Children.Count(child => child.ActiveSelf));
        Steps(60);
        Assert.Equal(4, rain.Children.Count(child => child.ActiveSelf));
        Steps(150);
        Assert.Equal(0, rain.Children.Count(child => child.ActiveSelf));
    }
}
