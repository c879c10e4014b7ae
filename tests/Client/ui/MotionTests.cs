/*
 * Checks things that move or count over time: tween steps, shakes, running numbers and a centred
 * row. Each test builds its objects by hand, steps the world by frames and compares positions or
 * texts with values worked out beforehand. The dialogs of MenuFixture are needed only for the
 * running numbers.
 */
using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Tests;

public sealed class MotionTests : MenuFixture
{
    [Fact]
    public void StepsOfTweensFollowEachOther()
    {
        var player = new SceneObject("Player").Add<UITweenerPlayer>();
        var box = new SceneObject("Box", player.Object);
        foreach (var group in new[] { 1, 2 })
        {
            var tween = box.Add<TweenPosition>();
            tween.Group = group;
            tween.Duration = 0.5f;
            tween.To = new Vector3(group, 0, 0);
            // The tween must not run by itself; the player switches it on when its step's turn
            // comes.
            tween.Enabled = false;
            player.stepInstances.Add(
                new TwStepInstance
                {
                    stepKey = $"step{group}",
                    finishedSeqInstObjName = "Box",
                    finishedTwGroupNumber = group,
                    stepDatas = [new TwStepData { playingObjName = "Box", groupNum = group }],
                }
            );
        }
        // An empty step, without key or tweens, must not keep the player from finishing.
        player.stepInstances.Add(new TwStepInstance());
        var isDone = false;
        Assert.True(player.PlayTweenerPlayer(() => isDone = true));
        Assert.Equal("step1", player.CurrentStepKey);
        // Each tween lasts 0.5 seconds, so 0.6 ends the first and begins the second; 1.2 in all
        // ends both and leaves the box at X 2.
        Step(0.6);
        Assert.Equal("step2", player.CurrentStepKey);
        Step(0.6);
        Assert.Equal((true, 2f), (isDone, box.Transform.LocalPosition.X));
    }

    [Fact]
    public void AShakeSwellsFadesAndEnds()
    {
        var shake = new SceneObject("Shake").Add<UUIObjectShake>();
        shake.isSingleInstance = true;
        shake.y = new FOscillator
        {
            amplitude = 10,
            frequency = 400,
            initialOffsetType = EInitOscillatorOffset.EOO_OffsetZero,
        };
        var modifier = new SceneObject("Thing").Add<UUIObjectModifier_Shake>();
        modifier.AddCameraShake(shake, 1);
        // A single-instance shake is replaced, not added to: the peak is 10 * 2 = 20, where both
        // together could reach 30.
        modifier.AddCameraShake(shake, 2);
        var ways = new List<float>();
        for (var i = 0; i < 31; i++)
        {
            Step();
            ways.Add(Math.Abs(modifier.OnUpdateShake(Quaternion.Identity).Y));
        }
        // The swing swells over several frames, so the first may show at most about a sixth of the
        // peak. Frames 7 to 18 must come near the full 20, and the last of the 31 must be still.
        Assert.InRange(ways[0], 0, 20 / 6f + 0.1f);
        Assert.InRange(ways.Skip(6).Take(12).Max(), 15, 20);
        Assert.Equal(0, ways[^1]);
    }

    [Theory]
    [InlineData("12,345/500,000", 12345, "10,000/500,000")]
    [InlineData("75%", 75, "10,000%")]
    [InlineData("x1,500", 1500, "x10,000")]
    [InlineData("2,000", 2000, "10,000")]
    public void NumbersCountWithinTheirTextAndEndAsTheyWere(string text, int number, string first)
    {
        var label = new SceneObject("Label").Add<Label>();
        label.Text = text;
        Dialogs.StartNumberingOnceWithString(number, 10_000, label, 5);
        // No frame has passed yet, so the text shows the start value of 10,000 within the frame of
        // the old text. Three characters are enough to tell it, such as "10," or "x10".
        Assert.StartsWith(first[..3], label.Text);
        // Hiding the dialogs cuts the count short, and the label must still end with its exact
        // text, not with a number from halfway.
        Dialogs.Object.SetActive(false);
        Assert.Equal(text, label.Text);
    }

    [Fact]
    public void APriceStandsInTheMiddleWithTheMarkThatIsShown()
    {
        var row = new SceneObject("Button").Add<CentredRow>();
        row.row = [Part(-36, 28), Part(-50, 28), Part(0, 40)];
        row.row[1].Object.SetActive(false);
        Step();
        // The shown parts reach from -36 - 14 = -50 to 0 + 20 = 20, with their middle at -15, so
        // both move by 15.
        Assert.Equal([-21, 15], [X(0), X(2)]);
        row.row[1].Object.SetActive(true);
        Step();
        // With all three shown the starting places reach from -64 to 20, the middle is -22 and
        // everything moves by 22. The part that was hidden has thus kept its distance from the
        // others.
        Assert.Equal([-14, -28, 22], [X(0), X(1), X(2)]);

        float X(int part) => row.row[part].Transform.LocalPosition.X;

        Widget Part(float x, int width)
        {
            var part = new SceneObject("Part", row.Object).Add<Sprite>();
            part.Resize(width, 28);
            part.Transform.LocalPosition = new Vector3(x, 0, 0);
            return part;
        }
    }
}
