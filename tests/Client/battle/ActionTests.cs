/*
 * Tests how an actor's actions follow each other and when their notifies take effect, also for
 * loops, pauses, missing clips and clips that carry the actor. Each test adds its actions, starts
 * an actor and steps the world a known number of frames before it compares names, times or calls.
 * Player writes the callbacks it gets into Heard, in order, so that a test can count windows and
 * changes. The last test needs no actor and asks a URootMotionHolder directly.
 */
using System.Numerics;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Tests;

public class ActionTests : ActionFixture
{
    sealed class Player : AAnimActor
    {
        public readonly List<string> Heard = [];

        public override void OnNextAction(string currentName, ENextActionType type) => Heard.Add($"next in {currentName}");

        protected override void OnChangeAnim(string endedName, string currentName)
        {
            base.OnChangeAnim(endedName, currentName);
            Heard.Add($"{endedName} to {currentName}");
        }
    }

    static T At<T>(int start, int end)
        where T : AnimSetNotifyData, new() => NotifyKinds.Create<T>(start, end);

    [Fact]
    public void An_actor_that_preloads_starts_some_frames_later()
    {
        Add("Idle", "Idle", 0.1f, 30);
        var actions = Start<Player>(preloads: true).MyAnimComp!;
        // Without preloading, the actions would be ready as soon as Start returns; here they need
        // steps first.
        Assert.False(actions.IsInitialize);
        Step(3);
        Assert.Equal((true, "Idle"), (actions.IsInitialize, actions.PlayingAnimName));
    }

    /// <summary>The frames after which the window is open, and how often it has opened.</summary>
    [Theory]
    [InlineData(0, 0, 1, "1")]
    [InlineData(3, 5, 1, "3 4 5")]
    [InlineData(3, 5, 2, "4")]
    [InlineData(4, 5, 3, "6")]
    [InlineData(28, 99, 1, "28 29 30 31 32 33 34 35 36 37 38 39 40")]
    public void Windows_open_even_when_a_frame_steps_over_them(int start, int end, int framesAStep, string expected)
    {
        // Both notifies share one window: the first shows in which steps it is open, the second
        // how often it opens. For the window 4 to 5 in steps of 3, the world only sees frames 3
        // and 6, so the window must still show at 6.
        Add("Idle", "", 0, 30, At<NotifyNotHittable>(start, end), At<NotifyNextAction>(start, end));
        var player = Start<Player>();
        var open = new List<int>();
        for (var frame = framesAStep; frame <= 40; frame += framesAStep)
        {
            // The notify turns this off, so it is set again before each step; where it stays true,
            // the window is shut.
            player.isNotifyHittable = true;
            World.Step(Frame * framesAStep);
            if (!player.isNotifyHittable)
                open.Add(frame);
        }
        Assert.Equal(expected, string.Join(' ', open));
        Assert.Single(player.Heard, "next in Idle");
    }

    [Fact]
    public void A_loop_opens_its_windows_in_every_round_but_not_frame_0()
    {
        Add("Idle", "Idle", 0.1f, 30, At<NotifyNextAction>(0, 0), At<NotifyNextAction>(5, 8));
        var player = Start<Player>();
        Step(70);
        // The window at frame 0 is heard once, at the very start. Seventy frames reach frame 5 of
        // a third round, which gives the other 3.
        Assert.Equal(1 + 3, player.Heard.Count(heard => heard == "next in Idle"));
        Assert.InRange(player.MyAnimComp!.CurrentAnimTime, 0, 1);
    }

    [Fact]
    public void A_chain_begins_before_the_clip_ends()
    {
        Add("Idle", "Idle", 0.1f, 30);
        Add("Blow", "Idle", 0.2f, 30);
        var player = Start<Player>();
        Step(2);
        player.PlayAnim("Blow", 0.1f);
        // PlayAnim only leaves a request, which a later step takes up.
        Assert.Equal("Idle", player.GetPlayingAnimName());
        Step(23);
        Assert.Equal("Blow", player.GetPlayingAnimName());
        Assert.True(player.IsStateType(UGameDefine.EStateType.State_Skill));
        Step(2);
        // Blow is 30 frames long and its blend time of 0.2 seconds is 6 frames, so Idle takes over
        // near frame 24, between the checks after 23 and 25 steps.
        Assert.Equal("Idle", player.GetPlayingAnimName());
        Assert.Equal(["Blow to Idle"], player.Heard[^1..]);
    }

    [Fact]
    public void Actions_play_without_garbage()
    {
        Add("Idle", "Idle", 0.1f, 30, At<NotifyHittable>(3, 20));
        Start<Player>();
        // Two rounds go by first, so that what is allocated once, at first use, isn't counted. The
        // 300 frames after them hold many changes and windows.
        Step(70);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Step(300);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void Without_a_clip_an_action_runs_at_30_frames_a_second()
    {
        Add("Idle", "Blow", 0.1f, 15);
        Add("Blow", "", 0, 30);
        var player = Start<Player>(withClips: false);
        // Idle has 15 frames and a blend of 3, so Blow is due near frame 12, between the checks at
        // 11 and 14.
        Step(11);
        Assert.True(player.IsPlayingAnim("Idle"));
        Step(3);
        Assert.True(player.IsPlayingAnim("Blow"));
        Assert.Equal(0, player.MyAnimComp!.GetAnimationTime("Blow"));
    }

    [Fact]
    public void A_pause_holds_the_pose_and_forgets_what_was_asked_for()
    {
        // Asking for Jump, which was never added, logs an error that the test has to announce.
        ExpectError("Action: Jump");
        Add("Idle", "Idle", 0.1f, 30);
        Add("Blow", "Idle", 0.1f, 30);
        var player = Start<Player>();
        Step(5);
        player.PlayAnim("Blow", 0);
        // The pause comes before a step could take up Blow, so the request is dropped and Idle is
        // still playing after ResumePauseAnim.
        player.PauseAnim();
        var time = player.MyAnimComp!.CurrentAnimTime;
        Step(5);
        Assert.Equal((time, "Idle"), (player.MyAnimComp.CurrentAnimTime, player.GetPlayingAnimName()));
        player.ResumePauseAnim();
        player.PlayAnim("Jump", 0);
        Step();
        Assert.Equal("Idle", player.GetPlayingAnimName());
        Assert.True(player.MyAnimComp.CurrentAnimTime > time);
    }

    [Fact]
    public void Clips_that_carry_the_actor_leave_its_root_bone_in_place()
    {
        Add("Idle", "", 0, 4).isApplyRootMotion = true;
        var way = new MemoryStream();
        using (var writer = new BinaryWriter(way))
        {
            // The layout is the number of ways, then for each its name, its number of keys and
            // three floats a key. This way goes 1 along Z in each frame.
            writer.Write(1);
            writer.Write("Idle");
            writer.Write(3);
            for (var i = 1; i <= 3; i++)
                foreach (var part in (float[])[0, 0, i])
                    writer.Write(part);
        }
        var player = Start<Player>(way.ToArray());
        var root = player.GetBoneTransform("Bip001")!;
        root.LocalPosition = new Vector3(1, 2, 3);
        Step(2);
        // The way replaces the bone's movement over the ground: X and Z become 0, while the height
        // of 2 stays.
        Assert.Equal(new Vector3(0, 2, 0), root.LocalPosition);
        Assert.Equal(1, player.MyAnimComp!.GetRootMotionDelta().Z, 0.001);
    }

    [Theory]
    [InlineData(1, 2.5f, 1.5f)]
    [InlineData(2.5f, 0.5f, 1)]
    [InlineData(2, 7, 1)]
    [InlineData(2, 2, 0)]
    public void A_way_goes_on_over_the_clips_end(float from, float to, float expected)
    {
        // Key i lies at i on X, so a frame's number is also its place. From 2.5 to 0.5 the clip
        // has begun again: 0.5 to the end at 3 and 0.5 from the start make 1. From 2 to 7 there is
        // no new round, and the way stops at 3.
        var way = new URootMotionHolder();
        var bytes = new MemoryStream();
        using (var writer = new BinaryWriter(bytes))
        {
            writer.Write(2);
            writer.Write("Run");
            writer.Write(3);
            for (var i = 1; i <= 3; i++)
                foreach (var part in (float[])[i, 0, 0])
                    writer.Write(part);
            // The second way promises far more keys than follow. Load must return false without
            // trying to hold them all, and still keep Run, which was read before.
            writer.Write("Cut off");
            writer.Write(int.MaxValue);
        }
        Assert.False(way.Load(bytes.ToArray()));
        Assert.Equal(expected, way.GetRootMotionDelta("Run", from, to).X, 0.001);
        Assert.Equal(Vector3.Zero, way.GetRootMotionDelta("Cut off", from, to));
    }
}
