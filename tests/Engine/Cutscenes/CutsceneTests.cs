/*
 * Plays cutscenes on a simulated clock and checks in which order clips begin, end and are taken
 * back. Put hangs a track with one Note below the story object, and the note logs its calls in a
 * static list. Reading Said returns that log and empties it, so the order of the reads matters.
 * Steps moves the time on, by a given number of seconds per frame where a test wants long ones.
 * Later tests use clips that move, show, film or sound, and the last one loads a scene from text.
 */
using System.Numerics;

namespace Kestrin.Engine.Tests;

public class CutsceneTests : WorldTest
{
    public class Note : CutsceneClip
    {
        public static readonly List<string> Said = [];
        public string Does = "";

        public override void OnEnter()
        {
            Said.Add($"{Name} enter");
            // These orders run inside the clip's own entry, so the cutscene has to cope with being
            // paused, stopped or destroyed while it is still working through a frame.
            if (Does == "pause")
                Cutscene.Pause();
            if (Does == "stop")
                Cutscene.Stop();
            if (Does == "unload")
                Engine.World.DestroyNow(Cutscene.Object);
        }

        public override void OnUpdate(float time) => Last = time;

        public override void OnExit() => Said.Add($"{Name} exit");

        public override void OnReverse() => Said.Add($"{Name} reverse");

        /// <summary>
        /// Time within the clip at its last update; -1 means there has been none yet.
        /// </summary>
        public float Last = -1;
    }

    readonly Cutscene scene;

    public CutsceneTests()
    {
        // The list is static and outlives the test object, so entries from an earlier test have to
        // go.
        Note.Said.Clear();
        scene = new SceneObject("Story").Add<Cutscene>();
    }

    Note Put(string name, float start, float length, string order = "")
    {
        var track = new SceneObject(name, scene.Object);
        track.Add<CutsceneTrack>();
        var note = track.Add<Note>();
        note.Start = start;
        note.Length = length;
        note.Does = order;
        return note;
    }

    static string Said
    {
        get
        {
            var all = string.Join(", ", Note.Said);
            Note.Said.Clear();
            return all;
        }
    }

    [Fact]
    public void ClipsBeginAndEndInOrderAlsoWithinOneLongFrameWhileTheGameStands()
    {
        Clock.Scale = 0;
        // Put in before the earlier clip on purpose: the start times must decide the order, not
        // the order of creation.
        var late = Put("late", 0.06f, 0.01f);
        var early = Put("early", 0.02f, 0.04f);
        var first = Put("first", 0, 1);
        first.BlendIn = 0.5f;
        scene.Finished.Set(() => Note.Said.Add("finished"));
        scene.Play();
        Assert.Equal("first enter", Said);
        Steps(1, 0.1);
        // One frame of 0.1 covers both short clips. Early ends at 0.02 + 0.04 = 0.06, exactly
        // where late begins, and its exit comes first. Each still gets an update at its full
        // length.
        Assert.Equal("early enter, early exit, late enter, late exit", Said);
        Assert.Equal((0.04f, 0.01f), (early.Last, late.Last));
        Assert.Equal(0.1f, first.Last, 0.0001f);
        // A fifth of the blend has passed: 0.1 / 0.5 = 0.2.
        Assert.Equal(0.2f, first.Weight(first.Last), 0.001f);
        Steps(9, 0.1);
        Assert.Equal("first exit, finished", Said);
        Assert.False(scene.IsPlaying);
    }

    [Fact]
    public void AClipMayPauseAndTheRestWaitsForItsTurn()
    {
        var ask = Put("ask", 0.05f, 0.1f, "pause");
        Put("voice", 0.05f, 0.1f);
        Put("next", 0.06f, 0.1f);
        scene.Play();
        Steps(2, 0.1);
        Assert.Equal("ask enter", Said);
        // The pause takes hold within the frame: time stops at 0.05 instead of running on to 0.1,
        // and voice has to wait although it begins at the same moment.
        Assert.Equal(0.05f, scene.Time);
        Steps(10);
        Assert.Equal(0, ask.Last);
        scene.Resume();
        // One normal frame leads from 0.05 to about 0.067, past the start of next at 0.06.
        Steps(1);
        Assert.Equal("voice enter, next enter", Said);
        scene.Stop();
        Assert.Equal("ask exit, voice exit, next exit", Said);
    }

    [Theory]
    [InlineData("stop", "end enter, end exit")]
    [InlineData("unload", "end enter, end exit")]
    public void AClipMayEndItsOwnCutscene(string order, string said)
    {
        Put("end", 0.05f, 1, order);
        // It would begin within the same long frame, so it shows that nothing more is entered once
        // the cutscene has ended.
        Put("never", 0.06f, 1);
        scene.Play();
        Steps(3, 0.1);
        Assert.Equal(said, Said);
    }

    [Fact]
    public void SectionsAndSkipsJumpOverWhatLiesBetween()
    {
        var hero = new SceneObject("Hero");
        var group = new SceneObject("Actors", scene.Object).Add<CutsceneGroup>();
        group.Actor = hero;
        var walk = new SceneObject("Walk", group.Object).Add<MoveClip>();
        walk.Start = 1;
        walk.Length = 1;
        walk.Path = [new(0, 0, 0), new(0, 0, 4)];
        Put("between", 1, 2);
        Put("region", 4, 4);
        Put("after", 8, 1);
        scene.Sections = [new CutsceneSection { Name = "second", Time = 5 }];
        // Starting at 5 enters region, which runs from 4 to 8, and says nothing of between. The
        // walk that ended at 2 still counts, so the hero stands at the end of its path.
        scene.Play(scene.FindSection("second")!.Time);
        Assert.Equal("region enter", Said);
        Assert.Equal(new Vector3(0, 0, 4), hero.Transform.Position);

        scene.Pause();
        // The skip works even while paused and lifts the pause. At 8 region ends and after begins.
        scene.isSkip = true;
        scene.skipTime = 8;
        Steps(2);
        Assert.Equal("region exit, after enter", Said);
        Assert.False(scene.isSkip || scene.IsPaused);

        // Three seconds reach the end of between at 3. Three more touch 4, where region is entered
        // and taken back as the direction turns, and then run back to 2, into between from its far
        // end.
        scene.Play(0, 4, CutsceneWrap.PingPong);
        Assert.Equal("after reverse", Said);
        Steps(30, 0.1);
        Assert.Equal("between enter, between exit", Said);
        Steps(30, 0.1);
        Assert.Equal("region enter, region reverse, between enter", Said);
    }

    [Fact]
    public void AfterAJumpBackThingsStandAsTheyDidThere()
    {
        var lamp = new SceneObject("Lamp");
        var group = new SceneObject("Lamps", scene.Object).Add<CutsceneGroup>();
        group.Actor = lamp;
        foreach (var (start, length) in ((float, float)[])[(0, 1), (2, 3)])
        {
            var shown = new SceneObject("Shown", group.Object).Add<ActiveClip>();
            shown.Start = start;
            shown.Length = length;
        }
        scene.Play(4);
        Assert.True(lamp.ActiveSelf);
        scene.Play(3);
        Assert.True(lamp.ActiveSelf);
        // At 1.5 neither clip runs, since they cover 0 to 1 and 2 to 5, so the lamp must go dark
        // again.
        scene.Play(1.5f);
        Assert.False(lamp.ActiveSelf);
    }

    [Fact]
    public void ADisabledTrackIsSilentAndTheOthersStay()
    {
        Put("subtitles", 0.1f, 1);
        Put("voice", 0.1f, 1);
        scene.Prepare();
        scene.DisableTrack("subtitles");
        scene.Play();
        Steps(10, 0.1);
        Assert.Equal("voice enter", Said);
        // Switching off a track whose clip is running ends that clip properly, with an exit.
        scene.DisableTrack("voice");
        Steps(10, 0.1);
        Assert.Equal("voice exit", Said);
    }

    [Fact]
    public void SoundsFollowTheCutscene()
    {
        var clip = Put("music", 0, 0).Object.Add<SoundClip>();
        clip.Clip = new AudioClip(new short[AudioClip.Rate * 2 * 4]);
        clip.Length = 3;
        clip.Offset = 0.5f;
        clip.BlendOut = 1;
        scene.Play(1);
        Steps(31);
        // 31 frames after 1 the scene stands near 1.5, and the offset of 0.5 puts the sound at 2.
        Assert.Equal(2, clip.Speaker.Time, 0.03f);
        scene.Pause();
        Steps(30);
        Assert.False(clip.Speaker.IsPlaying);
        scene.Resume();
        Steps(62);
        Assert.True(clip.Speaker.IsPlaying);
        // The scene is now near 2.5 of 3, halfway through the fade of one second. The effect
        // volume below acts on top of that fade from the next frame on.
        Assert.Equal(0.5f, clip.Speaker.Volume, 0.05f);
        Audio.EffectVolume = 0;
        Steps(1);
        Assert.Equal(0, clip.Speaker.Volume);
        Steps(60);
        Assert.False(clip.Speaker.IsPlaying);
    }

    [Fact]
    public void ACutsceneIsWrittenAsText()
    {
        Resources.Add(
            new MemorySource(
                (
                    "scenes/story.xml",
                    """
                    <scene>
                      <object id="ida" />
                      <camera id="eye" active="false" />
                      <cutscene id="story" director="#eye" playAutomatically="true">
                        <Cutscene><sections><section name="Harbour" time="1.5" /></sections></Cutscene>
                        <group actor="#ida">
                          <track name="Ways">
                            <MoveClip start="0" length="1" path="0 0 0; 2 0 0" turns="0 0 0; 0 90 0" ease="smooth" />
                            <MoveClip start="1" length="1" path="2 0 0; 2 0 6" />
                          </track>
                        </group>
                        <track name="Shots"><CameraClip start="0.5" length="0.5" path="0 2 -4" lookAt="#ida" fieldOfView="40 20" /></track>
                      </cutscene>
                    </scene>
                    """
                )
            )
        );
        Engine.World.AddScenes(new SceneFiles());
        var load = Engine.World.Load("story");
        Steps(1);
        var hero = load.Scene!.Roots[0].Transform;
        var eye = load.Scene.Roots[1];
        Assert.False(eye.ActiveSelf);
        Steps(31);
        // About half a second in, the first walk is halfway: x is 1 of 2 and the turn 45 of 90.
        // The shot begins at 0.5 and has just switched the camera on.
        Assert.Equal(1, hero.Position.X, 0.05f);
        Assert.Equal(45, hero.LocalAngles.Y, 3f);
        Assert.True(eye.ActiveSelf);
        Steps(15);
        // Near 0.75 the shot is halfway, between 40 and 20. The camera looks to the right, because
        // it follows the hero.
        Assert.Equal(30, eye.Get<Camera>()!.FieldOfView, 1f);
        Assert.InRange(eye.Transform.Forward.X, 0.2f, 0.6f);
        Steps(60);
        // Near 1.75 the second walk has covered three quarters of 6, which is 4.5. The shot ended
        // at 1, so the camera is off again.
        Assert.Equal(new Vector3(2, 0, 4.5f), hero.Position, (a, b) => (a - b).Length() < 0.2f);
        Assert.False(eye.ActiveSelf);
    }
}
