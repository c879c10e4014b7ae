/*
 * Checks how a ClipPlayer moves objects, component values and bones over time, and when it fires
 * events. The constructor builds a box with two clips: "Open" runs once along X, "Turn" loops
 * along Y. Tests start clips, advance the world and compare positions with the share of the clip
 * that should have passed, at 60 steps a second. Figure builds a separate object with two bones
 * for tests of rest poses, sampling and blending.
 */
using System.Numerics;
using System.Xml.Linq;

namespace Kestrin.Engine.Tests;

public class ClipTests : WorldTest
{
    /// <summary>Hears events, and may restart the clip from within one.</summary>
    public class Listener : Component
    {
        public readonly List<string> Heard = [];
        public string? Restarts;
        /// <summary>
        /// Moved by the alpha track of "Open", which finds this field by its name on the same
        /// object.
        /// </summary>
        public float Alpha = 1;

        /// <summary>
        /// Called by name from the clips' events, with the text of their "with" attribute.
        /// </summary>
        void Note(string? what)
        {
            Heard.Add(what ?? "");
            if (what != Restarts)
                return;
            // Cleared before playing again, so that only the first matching event restarts the
            // clip and the second pass can end.
            Restarts = null;
            Get<ClipPlayer>()!.Stop();
            Get<ClipPlayer>()!.Play();
        }
    }

    readonly SceneObject o;
    readonly Listener listener;
    readonly ClipPlayer player;

    /// <summary>
    /// "Open" is added first, which makes it the clip that plays by default when the box appears.
    /// </summary>
    public ClipTests()
    {
        o = new SceneObject("Box");
        listener = o.Add<Listener>();
        player = o.Add<ClipPlayer>();
        player.AddClip(
            Read(
                """
                <clip name="Open" length="1"><move position="0: 0 0 0; 1: 10 0 0" alpha="0: 0; 1: 1" ease="linear" />
                  <event at="0" call="Note" with="start" /><event at="1" call="Note" with="end" /></clip>
                """
            )
        );
        player.AddClip(
            Read(
                """<clip name="Turn" length="1" wrap="loop"><move position="0: 0 0 0; 1: 0 10 0" ease="linear" /><event at="0.5" call="Note" with="half" /></clip>"""
            )
        );
    }

    static Clip Read(string text) => ClipFile.Read(XElement.Parse(text))!;

    [Fact]
    public void PlayingAgainDoesNotRewindAndBackwardsStartsAtTheEnd()
    {
        // 30 and 15 steps make 0.75 s, so X is 7.5. Had the second Play rewound the clip, X would
        // be 2.5.
        player.Play("Open");
        Steps(30);
        player.Play("Open");
        Steps(15);
        Assert.Equal(7.5f, o.Transform.LocalPosition.X, 0.01f);
        Assert.Equal(0.75f, listener.Alpha, 0.01f);

        player.Stop();
        // Backwards from the end at 1 s, 15 steps lead to 0.75 s and again to 7.5.
        player["Open"]!.Speed = -1;
        player.Play("Open");
        Steps(15);
        Assert.Equal(7.5f, o.Transform.LocalPosition.X, 0.01f);
    }

    [Fact]
    public void IsPlayingFromTheCallThatStartsToTheEnd()
    {
        Assert.False(player.IsPlaying());
        Assert.False(player.Play("None"));
        player.Play("Open");
        Assert.True(player.IsPlaying("Open"));
        // After 59 steps the clip is just short of its 1 s; two more carry it over the end, where
        // X stays at exactly 10.
        Steps(59);
        Assert.True(player.IsPlaying());
        Steps(2);
        Assert.False(player.IsPlaying());
        Assert.Equal(10, o.Transform.LocalPosition.X);
    }

    [Fact]
    public void AClipInRealTimeKeepsItsPaceWhenTheGameRunsFaster()
    {
        player.RealTime = true;
        // At double speed, 30 steps would finish the clip if it followed the game's clock; in real
        // time it is half way.
        Clock.Scale = 2;
        player.Play("Open");
        Steps(30);
        Assert.Equal(5, o.Transform.LocalPosition.X, 0.01f);
    }

    [Fact]
    public void EventsFireOnceAPassAndMayRestartTheClip()
    {
        listener.Restarts = "end";
        player.Play("Open");
        World.Step(0.1);
        // 0.1 s at speed 100 is 10 s of clip time, far beyond its length of 1. The end event must
        // still fire, and the restart made within it must survive the rest of that frame.
        player["Open"]!.Speed = 100;
        World.Step(0.1); // one long frame passes the end
        Assert.Equal(["start", "end"], listener.Heard);
        Assert.True(player.IsPlaying("Open"));
        // The restarted clip keeps its speed of 100, so this single step fires both its start and
        // its end.
        World.Step(0.1);
        Assert.Equal(["start", "end", "start", "end"], listener.Heard);
        Assert.False(player.IsPlaying());

        listener.Heard.Clear();
        player.Play("Turn");
        // 155 steps are about 2.58 s, which pass the half mark at 0.5, 1.5 and 2.5 s.
        Steps(155);
        Assert.Equal(["half", "half", "half"], listener.Heard);
    }

    [Fact]
    public void AWrittenTimeIsShownExactlyAndHeldPastTheEnd()
    {
        player.Play("Open");
        for (var i = 0; i < 5; i++)
        {
            // The frame that follows shows the written time without adding its own. Otherwise X
            // would be about 2.67.
            player["Open"]!.Time = 0.25f;
            World.Step();
            Assert.Equal(2.5f, o.Transform.LocalPosition.X, 0.001f);
        }
        // Beyond the length of 1 the last position is held, not wrapped or dropped.
        player["Open"]!.Time = 3;
        World.Step();
        Assert.Equal(10, o.Transform.LocalPosition.X);

        player.Stop();
        // A time written while the clip is stopped is kept by Play, which starts from there.
        player["Open"]!.NormalizedTime = 0.99f;
        player.Play("Open");
        World.Step();
        Assert.Equal(9.9f, o.Transform.LocalPosition.X, 0.01f);
    }

    [Fact]
    public void AStateMayBeDrivenByHandWhileTheGameStandsStill()
    {
        Steps(90);
        player.Stop();
        // With the clock at rest only the written times move the box. The state needs to be
        // enabled and to have weight, since nobody calls Play.
        Clock.Scale = 0;
        var state = player["Turn"]!;
        state.NormalizedTime = 0;
        state.Enabled = true;
        state.Weight = 1;
        for (var i = 1; i <= 3; i++)
        {
            state.NormalizedTime = i * 0.2f;
            World.Step();
            // A fifth of the clip is 2 units of Y, so the steps give 2, 4 and 6.
            Assert.Equal(i * 2, o.Transform.LocalPosition.Y, 0.01f);
        }
    }

    [Fact]
    public void QueuedClipsFollowAndSamplesPoseAtOnce()
    {
        player.Play("Open");
        player.Queue("Turn");
        // "Open" ends after 60 steps, so by 70 the queued clip has taken over.
        Steps(70);
        Assert.True(player.IsPlaying("Turn"));
        player.Stop();
        // Sample poses the box within the call, without a step and without starting the clip.
        player.Sample("Open", 0.5f);
        Assert.Equal(5, o.Transform.LocalPosition.X);
        Assert.False(player.IsPlaying());
    }

    [Fact]
    public void ADefaultClipNeedNotBeListed()
    {
        var lamp = new SceneObject("Lamp");
        // Switched off first, so that the default clip is already set when the lamp appears. It
        // was not given through AddClip.
        lamp.SetActive(false);
        lamp.Add<ClipPlayer>().DefaultClip = player.Clips[0];
        lamp.SetActive(true);
        Assert.True(lamp.Get<ClipPlayer>()!.IsPlaying(player.Clips[0].Name));
    }

    [Fact]
    public void TheDefaultClipPlaysWheneverTheObjectAppears()
    {
        o.SetActive(false);
        o.SetActive(true);
        Assert.True(player.IsPlaying("Open"));
        Steps(90);
        Assert.False(player.IsPlaying());
        o.SetActive(false);
        // Play on a hidden object starts nothing yet, but the choice is remembered for when it
        // appears.
        player.Play("Turn");
        Assert.False(player.IsPlaying());
        o.SetActive(true);
        Assert.True(player.IsPlaying("Turn"));
        o.SetActive(false);
        o.SetActive(true);
        World.Step();
        // "Open" left X at 10, so a value below 1 shows that a clip is writing the position again.
        Assert.True(o.Transform.LocalPosition.X < 1);
    }

    /// <summary>A figure of two bones whose clips turn the second one by 90 degrees.</summary>
    static SceneObject Figure()
    {
        var root = new SceneObject("Figure");
        var hips = new SceneObject("hips", root);
        var arm = new SceneObject("arm", hips);
        arm.Transform.LocalPosition = new Vector3(0, 1, 0);
        var figure = root.Add<Figure>();
        figure.Bones = [hips.Transform, arm.Transform];
        // Each placement belongs to the bone at the same index, so both lists must keep one order.
        figure.Rest = [Placement.None, new Placement(new Vector3(0, 1, 0), Quaternion.Identity, Vector3.One)];
        var player = root.Add<ClipPlayer>();
        // A clip without tracks: while it plays, the bones go to their rest.
        player.AddClip(
            new Clip
            {
                Name = "Still",
                Length = 1,
                Wrap = WrapMode.Loop,
            }
        );
        // The single key holds the arm at 90 degrees for the whole clip. No bone is called "tail";
        // such a track must do no harm.
        player.AddClip(
            new Clip
            {
                Name = "Wave",
                Length = 1,
                Bones = [new BoneTrack("arm", null, [Angles.Turn(0, 0, 90)], null), new BoneTrack("tail", null, null, null)],
            }
        );
        return root;
    }

    [Fact]
    public void BonesReturnToTheirRestInEveryFrameAlsoAtSpeedZero()
    {
        var figure = Figure();
        var arm = figure.FindBelow("arm")!.Transform;
        figure.Get<ClipPlayer>()!.Play("Wave");
        figure.Get<ClipPlayer>()!["Wave"]!.Speed = 0;
        for (var i = 0; i < 3; i++)
        {
            World.Step();
            Assert.Equal(new Vector3(0, 1, 0), arm.LocalPosition);
            // Without the return to rest this would add up, and the next round would find X at 1.
            arm.LocalPosition += Vector3.UnitX; // as late hooks do
        }
        Assert.Equal(90, arm.LocalAngles.Z, 0.01f);
    }

    [Fact]
    public void ASampledPoseStaysUntilSomethingPlays()
    {
        var figure = Figure();
        var player = figure.Get<ClipPlayer>()!;
        player.Play("Still");
        player.Stop();
        player.Sample("Wave", 0.5f);
        // Nothing plays, so these steps must not put the arm back to its rest.
        Steps(3);
        Assert.Equal(90, figure.FindBelow("arm")!.Transform.LocalAngles.Z, 0.01f);
        player.Play("Still");
        World.Step();
        Assert.Equal(0, figure.FindBelow("arm")!.Transform.LocalAngles.Z, 0.01f);
    }

    [Fact]
    public void ClipsBlendFromTheHeldPose()
    {
        // The copy's player has to find and turn the arm of the copy, not that of its template.
        var figure = World.Copy(Figure());
        var player = figure.Get<ClipPlayer>()!;
        player.Play("Wave");
        Steps(90);
        Assert.False(player.IsPlaying());
        Assert.Equal(90, figure.FindBelow("arm")!.Transform.LocalAngles.Z, 0.01f);
        player.CrossFade("Still", 0.5f);
        // 15 steps are half of the 0.5 s fade, so the arm is near 45 degrees; 16 more pass the
        // fade's end.
        Steps(15);
        Assert.InRange(figure.FindBelow("arm")!.Transform.LocalAngles.Z, 40, 50);
        Steps(16);
        Assert.Equal(0, figure.FindBelow("arm")!.Transform.LocalAngles.Z, 0.01f);
    }

    [Fact]
    public void ClipsThatMoveTheSameValueBlend()
    {
        player.Play("Turn");
        World.Step();
        player.Play("Open");
        Steps(90);
        player.CrossFade("Turn", 0.5f);
        // "Open" ended at X 10 and "Turn" wants 0, so half way through the fade X is about 5.
        Steps(15);
        Assert.InRange(o.Transform.LocalPosition.X, 4, 6);
    }
}
