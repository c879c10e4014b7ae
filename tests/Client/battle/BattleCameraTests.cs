/*
 * Tests the battle's camera: where it stands, how it glides and zooms, the skill layers, the rigs
 * that take it over and the shakes, and then four small cameras. Most tests call Follow, which
 * places the camera and gives it a target at the origin; those that need heroes call Enter and
 * take the battle's own camera. One of these must come before Rigs or StepShake, which use the
 * camera field. The world is then stepped by exact times, and places, times and callbacks are
 * compared.
 */
using System.Numerics;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Tests;

/// <summary>The battle's camera with its rigs and shakes, and the small cameras that drive themselves.</summary>
public class BattleCameraTests : BattleFixture
{
    /// <summary>
    /// Null until Follow has run or the test has taken the battle's camera.
    /// </summary>
    ALocalPlayerCamera camera = null!;
    Transform target = null!;

    UCameraModifier_Anim Rigs => camera.CameraAnimMod;

    /// <summary>A camera that follows an object at the origin from (5, 10, 4).</summary>
    void Follow()
    {
        camera = Templates.Place("battle/camera")!.Get<ALocalPlayerCamera>()!;
        target = new SceneObject("Target").Transform;
        camera.Initialize();
        camera.targetFowardOffset = 2;
        camera.SetChangeTarget(target, true);
    }

    /// <summary>
    /// Allows a hundredth, for what rounding leaves.
    /// </summary>
    static void Near(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 0.01f, $"{actual} is not {expected}");

    [Theory]
    [InlineData(EFollowViewModeType.RightSide, 0, 5, 10, 4, 4)]
    [InlineData(EFollowViewModeType.LeftSide, 0, -5, 10, 0, 0)]
    [InlineData(EFollowViewModeType.CenterBack, 0, -1, 10, -1, 4)]
    [InlineData(EFollowViewModeType.RightSide, 11.18f, 10, 20, 4, 4)]
    public void Each_view_has_its_place(EFollowViewModeType view, float distance, float x, float y, float z, float lookZ)
    {
        Follow();
        camera.SetChangeViewMode(view, false);
        // In the last case the distance 11.18 is the length of (5, 10), so the camera goes back as
        // far again along its line of sight, from (5, 10) to (10, 20).
        camera.SetChangeOffset(5, 1, 10, 2, 0, distance, true);
        Near(new Vector3(x, y, z), camera.Transform.Position);
        // The camera looks at the point (0, 0, lookZ), so its direction is that point less its own
        // place.
        Near(Vector3.Normalize(new Vector3(-x, -y, lookZ - z)), camera.Transform.Forward);
    }

    [Fact]
    public void It_glides_in_real_time_and_can_hold_its_picture()
    {
        Follow();
        // The battle's time stands still, so whatever moves now moves in real time.
        Clock.Scale = 0;
        target.Position = new Vector3(0, 0, 10);
        World.Step(0.1);
        // With the target at 10 the camera is bound for Z 14. A step of 0.1 covers three tenths of
        // what is left: from 4 to 7, and in the next step from 7 to 9.1.
        Near(new Vector3(5, 10, 7), camera.Transform.Position);
        camera.isShakeStop = true;
        World.Step(0.1);
        Near(new Vector3(5, 10, 7), camera.Transform.Position);
        // Only the picture is held. The place reckoned for the camera goes on, so it is there when
        // the hold ends.
        Near(new Vector3(5, 10, 9.1f), camera.CameraTransData.position);
    }

    [Fact]
    public void A_zoom_that_interrupts_another_has_only_that_ones_time_left()
    {
        Follow();
        camera.SetChangeOffset(15, 0, 10, 2, 0, 0, false, 1);
        Steps(3, 0.1);
        // The offset goes from 5 to 15 in one second, and after 0.3 seconds it has done 3 of the
        // 10.
        Assert.Equal(8, camera.camOffset, 0.01f);
        camera.SetChangeOffset(18, 0, 10, 2, 0, 0, false, 1);
        Steps(1, 0.1);
        // One step brings it from 8 to 16, eight tenths of the way to 18. That fits a start at
        // 0.7, the share the first zoom had still to run, and not at 0.
        Assert.Equal(16, camera.camOffset, 0.01f);
        camera.SetChangeOffset(3, 0, 10, 2, 0, 0, false, 0);
        // A zoom with no duration is done at the next step, even one that takes no time.
        Steps(1, 0);
        Assert.Equal(3, camera.camOffset);
    }

    [Fact]
    public void Skill_layers_are_counted_and_the_split_picture_comes_back()
    {
        Follow();
        var ground = Layers.Named("BaseGroundMesh");
        camera.ActiveSkillLayer();
        camera.ActiveSkillLayer();
        camera.SetBgColor(1, 0, 0, 1);
        camera.DeactiveSkillLayer();
        // Two calls switched the layer on, so the first call to switch it off must leave the
        // ground hidden. The second also gives back the black background.
        Assert.False(camera.WorldCamera.Sees(ground));
        camera.DeactiveSkillLayer();
        Assert.Equal((true, Color.Black), (camera.WorldCamera.Sees(ground), camera.WorldCamera.Background));

        float[] Depths() => [.. World.FindAll<Camera>().Where(one => one.IsActive).Select(one => one.Depth).Order()];
        // Twice, because undoing must leave a camera that can be split again: three cameras at -3
        // to -1 while it lasts, and the one at 0 afterwards.
        for (var boss = 0; boss < 2; boss++)
        {
            camera.SplitAndBlurEffect();
            Steps(1);
            Assert.Equal([-3, -2, -1], Depths());
            camera.UndoSplitAndBlurEffect();
            Steps(1);
            Assert.Equal([0], Depths());
        }
    }

    [Fact]
    public void A_rig_passes_through_its_phases_and_hands_back()
    {
        Follow();
        var heard = new List<(string, double)>();
        // Makes a callback that writes down its name and the time, rounded to tenths since the
        // steps are hundredths.
        Action Note(string what) => () => heard.Add((what, Math.Round(Clock.RealTime, 1)));
        var rig = Rigs.AddCameraAnim(
            target,
            true,
            false,
            Templates.Find("camera/boss_intro"),
            Note("end"),
            Note("out"),
            Note("delay")
        )!;
        var length = rig.cameraAnimDuration;
        // Brings the rig to 1.5 seconds, whatever the template's length. With a delay of 1 and a
        // blend of 0.5, the phases begin or end at 1.5, 2.5 and 3.
        Rigs.AddCameraAnimDuration(1.5f - length);
        Rigs.AddCameraAnimDelay(1);
        rig.cameraAnimBlendOutTime = 0.5f;
        // This is 2 seconds, in the middle of the delay. The 110 steps below lead to 3.1, just
        // past the end.
        Steps(200, 0.01);
        Assert.Equal(ECameraAnimState.CameraDelay, Rigs.cameraAnimState);
        Near(rig.CameraBoneWorldPosition, camera.Transform.Position);
        Steps(110, 0.01);
        Assert.Equal([("delay", 1.5), ("out", 2.5), ("end", 3)], heard);
        Assert.False(rig.Lives() || Rigs.IsActiveCameraAnim);
        Near(new Vector3(5, 10, 4), camera.Transform.Position);
    }

    /// <summary>At double speed the camera stayed behind, and a hero who leapt left the picture.</summary>
    [Fact]
    public void A_film_in_battle_time_shows_the_same_at_each_speed()
    {
        Follow();
        var views = new List<Vector3>();
        foreach (var speed in new[] { 1, 1.4 })
        {
            Clock.Scale = speed;
            var rig = Rigs.AddCameraAnim(target, true, false, Templates.Find("camera/chain_skill"), timeScale: true)!;
            // Both runs stop with the same 0.2 of the film left. The steps are tiny so that the
            // faster run can't overshoot by much, since one step is worth 1.4 times as much there.
            while (Rigs.CameraAnimTimeRemaining > 0.2f)
                World.Step(0.001);
            views.Add(rig.CameraBoneWorldPosition);
            Rigs.StopCameraAnim(true);
        }
        Assert.True(Vector3.Distance(views[0], views[1]) < 0.05f, $"{views[1]} is not {views[0]}");
    }

    [Fact]
    public void Callbacks_may_replace_and_stop_the_rig_and_a_lost_parent_ends_it()
    {
        Follow();
        var template = Templates.Find("camera/victory");
        var ends = 0;
        void End()
        {
            ends++;
            // Stopping the rig inside its own end callback must not call End a second time.
            Rigs.StopCameraAnim(true);
        }
        // The first rig starts its successor when it begins to blend out. Its own End then stays
        // silent, so two rigs give one call.
        Rigs.AddCameraAnim(target, true, false, template, End, () => Rigs.AddCameraAnim(target, true, false, template, End));
        RunUntil(() => !Rigs.IsActiveCameraAnim, 10);
        Assert.Equal(1, ends);
        Assert.True(Clock.RealTime > 3.9);

        Rigs.AddCameraAnim(target, true, false, template, End);
        // The rig hangs on the target, so it can't go on without it, but its End is still called.
        World.Destroy(target.Object);
        Steps(2);
        Assert.Equal(2, ends);
        Assert.Null(Rigs.AddCameraAnim(camera.Transform, false, false, Templates.Find("camera/shake_death")));
    }

    [Fact]
    public void A_rig_that_a_callback_starts_goes_on_from_the_picture_that_is_shown()
    {
        Follow();
        var template = Templates.Find("camera/boss_intro");
        UCameraAnim? Start(Action? atEnd, Action? atDelay) =>
            Rigs.AddCameraAnim(target, true, false, template, atEnd, onStartDelay: atDelay);
        UCameraAnim? second = null,
            third = null;
        // The first rig starts the second from its delay, and the second starts the third from its
        // end, so each new rig begins while the old one is still handling a callback.
        Start(null, () => second = Start(() => third = Start(null, null), null));
        var before = camera.Transform.Position;
        while (third == null)
        {
            var isFirst = second == null;
            World.Step(0.01);
            // Looks only at the step in which the second rig takes over: there the picture may not
            // jump by more than half a unit.
            if (isFirst && second != null)
                Assert.True(Vector3.Distance(before, camera.Transform.Position) < 0.5f);
            before = camera.Transform.Position;
        }
        // What the second rig does after its end callback must not clear away the third, which was
        // started inside it.
        Assert.True(third.Lives() && Rigs.IsActiveCameraAnim);
    }

    [Theory]
    [InlineData("stage_entry", 1.5f)]
    [InlineData("boss_intro", 5.5f)]
    [InlineData("victory", 1.8f)]
    [InlineData("versus_start", 1.8f)]
    [InlineData("versus_end", 1.8f)]
    [InlineData("chain_skill", 1.8f)]
    public void Every_rig_moves_and_ends_with_its_figure_in_the_picture(string name, float height)
    {
        Follow();
        var rig = Rigs.AddCameraAnim(target, true, false, Templates.Find($"camera/{name}"))!;
        var first = rig.CameraBoneWorldPosition;
        // The delay begins when the rig's own movement is over, so this is its last view.
        RunUntil(() => Rigs.cameraAnimState == ECameraAnimState.CameraDelay, 5);
        Assert.True(Vector3.Distance(first, camera.Transform.Position) > 1);
        // The feet at the origin and the head at the given height must both lie in front of the
        // camera and away from the picture's edges.
        foreach (var spot in new[] { Vector3.Zero, Vector3.UnitY * height })
            Assert.True(camera.WorldCamera.WorldToViewport(spot) is { X: > 0.2f and < 0.8f, Y: > 0.05f and < 0.95f, Z: > 0 });
    }

    [Fact]
    public void A_plain_rig_releases_the_pawns_that_a_cinematic_one_held()
    {
        Enter(111);
        camera = Battle.localCamera!;
        var film = Templates.Place("camera/victory")!;
        // Set on a placed object that is handed over as the template; the one found by name below
        // is still a plain one.
        film.Get<UCameraAnim>()!.isCinematic = true;
        Rigs.AddCameraAnim(Leader.Transform, false, true, film);
        Assert.True(Leader.MyVuzuAI!.isPlayCinematicMode);
        Rigs.AddCameraAnim(Leader.Transform, false, true, Templates.Find("camera/victory"));
        Assert.False(Leader.MyVuzuAI.isPlayCinematicMode);
    }

    [Fact]
    public void Skipping_a_chain_skills_camera_moves_the_action_on()
    {
        Enter(111, 121);
        camera = Battle.localCamera!;
        var hero = Hero(1);
        hero.PlayAnim("Chain_Film", 0);
        Steps(1);
        var effect = new SceneObject("Effect");
        hero.chainCameraEffect.Add(effect);
        var rig = Rigs.AddCameraAnim(hero.Transform, true, false, Templates.Find("camera/chain_skill"))!;
        rig.cameraAnimDuration = 0.5f;
        // No chain skill is under way yet, so this call must leave the rig running.
        Rigs.SkipChainSkillCamera();
        Assert.True(Rigs.IsActiveCameraAnim);

        // For the skip to work, the battle must be in a tag chain skill with its camera and know
        // which pawn performs it.
        Battle.isTagChainSkill = Battle.isChainSkillCamera = true;
        Battle.ActuatorChainSkillPawn = hero;
        camera.SetChangeTarget(hero.Transform, true);
        Rigs.SkipChainSkillCamera();
        // The action jumps to the end of the rig's 0.5 seconds, which is frame 15 at 30 a second.
        Assert.Equal(
            (0.5f, 15, true),
            (hero.MyAnimComp!.CurrentAnimTime, hero.chainCameraSkipFrame, hero.isChainSkillCameraSkip)
        );
        Assert.True(effect.Dying && !Rigs.IsActiveCameraAnim);
        Assert.Same(Leader.Transform, camera.FollowTarget);
    }

    /// <summary>A shake of the field of view, so slow that it stands at its crest from the first step on.</summary>
    static UCameraShake Shake(float amplitude)
    {
        var shake = new SceneObject().Add<UCameraShake>();
        // The first step of 0.05 turns the wave by a quarter, and the sine of that is 1. This
        // needs a wave that begins at zero.
        shake.fovOscillation = new()
        {
            amplitude = amplitude,
            frequency = MathF.PI / 2 / 0.05f,
            initialOffsetType = EInitOscillatorOffset.EOO_OffsetZero,
        };
        return shake;
    }

    float StepShake(UCameraShake shake)
    {
        World.Step(0.05);
        // Without a frequency the wave stays at its crest, so later steps show only how the shake
        // blends in and out.
        shake.fovOscillation.frequency = 0;
        // The field of view in CameraTransData is without the shake, so the difference is the
        // shake alone.
        return MathF.Round(camera.WorldCamera.FieldOfView - camera.CameraTransData.fov, 2);
    }

    [Fact]
    public void A_shake_rises_holds_and_falls_and_a_single_one_starts_anew()
    {
        Follow();
        var shake = Shake(4);
        shake.isSingleInstance = true;
        camera.CameraShakeMod.AddCameraShake(shake, 2);
        // Amplitude 4 at scale 2 makes 8. The first step is half blended in, and at the end each
        // step takes a quarter away: 6, then 4.
        Assert.Equal([4, 8, 8, 8, 8, 8, 6, 4], Enumerable.Range(0, 8).Select(_ => StepShake(shake)).ToArray());
        camera.CameraShakeMod.AddCameraShake(shake, 1);
        // The same shake starts over at scale 1, so its full strength is 4. It was still half
        // blended in, and the first step adds the other half, so it is at full strength at once.
        Assert.Equal([4, 4, 4, 4, 4, 4, 3, 2, 1, 0, 0], Enumerable.Range(0, 11).Select(_ => StepShake(shake)).ToArray());
    }

    [Fact]
    public void Only_the_newest_shake_shows()
    {
        Follow();
        var (first, second) = (Shake(1), Shake(3));
        // Long enough to be still running when the second shake is over.
        first.OscillationDuration = 5;
        camera.CameraShakeMod.AddCameraShake(first, 1);
        StepShake(first);
        camera.CameraShakeMod.AddCameraShake(second, 1);
        // Half of 3 after one step, with nothing of the first shake added.
        Assert.Equal(1.5f, StepShake(second));
        camera.CameraShakeMod.AddCameraShake(second, 0);
        Steps(12, 0.05);
        // With the second shake over, the first shows again at its full strength of 1.
        Assert.Equal(1, StepShake(first));
    }

    [Fact]
    public void The_small_cameras_find_their_targets()
    {
        var goal = new SceneObject("Goal");
        var behind = new SceneObject().Add<UIsometricVertCamera>();
        var beside = new SceneObject().Add<UIsometricHorizonCamera>();
        var watcher = new SceneObject().Add<ATargetViewCamera>();
        var rider = new SceneObject().Add<ATargetViewOutSideCamera>();
        behind.TargetObject = beside.TargetObject = watcher.target = rider.target = goal;
        // The rider sits on the horizon camera, so its view depends on where that one goes.
        rider.parentBone = beside.Object;
        Steps(1);
        // This is 5 away from the goal at a slope of 36 degrees: 5 times the sine is 2.939, 5
        // times the cosine 4.045.
        Near(new Vector3(0, 2.939f, -4.045f), behind.Transform.Position);
        Near(new Vector3(36, 0, 0), behind.Transform.WorldAngles);
        Assert.True(behind.IsCamDistanceLerping());
        goal.Transform.Position = new Vector3(100, 0, 0);
        Steps(1);
        Near(new Vector3(8, 10, 0), beside.Transform.Position);
        Near(Vector3.UnitX, watcher.Transform.Forward);
        // The rider stands at (8, 10, 0) with the horizon camera, so the goal at 100 lies 92
        // further along X and 10 below.
        Near(Vector3.Normalize(new Vector3(92, -10, 0)), rider.Transform.Forward);
    }
}
