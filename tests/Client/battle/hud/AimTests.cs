/*
 * Drags the main skill's button in a running battle and checks where the aim lies, whom it counts
 * or marks, and what is left after a release or a cancel. EnterWith shapes the aim by changing
 * table rows before EnterReady starts the battle. AimAt presses the button and moves to a point on
 * the ground but doesn't let go, so each case decides how the drag ends.
 */
using System.Numerics;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Tests;

public sealed class AimTests : HudFixture
{
    const int Decal = 9001;
    const string Circle = "hit_check=Area; drag_type=Touch; area_far_distance=2; area_angle=360",
        Sector = "hit_check=Area; drag_type=Character; area_far_distance=5; area_angle=60",
        Strip = "hit_check=Linear; drag_type=Character; linear_distance=6; linear_width=1",
        Box = "hit_check=LinearBox; drag_type=Character; linear_distance=2; linear_width=1; drag_effect_offset=0/0/2";

    /// <summary>
    /// Only there during a drag: releasing sets the battle's field back to null, so cases that need
    /// the aim afterwards keep it in a local.
    /// </summary>
    static ADraggableSkill Aim => Battle.draggableSkill!;
    static USkillSystemRemote Skills => Leader.MySkillSystemForRemote!;

    /// <summary>The leader's main skill is aimed in this way.</summary>
    static void EnterWith(string decal, string kind = "Area", string use = "Damage")
    {
        // Adds a decal row of the tests' own, copied from row 6, so that a case only names the
        // columns that matter to it. The skill's level row then points to it.
        SetRow("drag_decal", Decal, decal, like: 6);
        SetRow("remote_skill_level", 11111, $"drag_type={kind}; drag_decal_id1={Decal}");
        SetRow("remote_skill", 1111, $"ai_type={use}");
        EnterReady();
    }

    static AMonsterPawn Standing(float ahead, float right = 0)
    {
        var monster = Spawn(Mossling, ahead, right);
        HoldStill();
        // Waits until the monster can be hit, so that a count of 0 is due to the shape and not to
        // a monster still appearing.
        RunUntil(() => monster.IsTakeHittable);
        return monster;
    }

    static void AimAt(float ahead, float right = 0)
    {
        Press(0, Main);
        MoveTo(OnScreen(Ground(ahead, right)));
    }

    /// <summary>
    /// The circle has a radius of 2 around the aimed point: a monster at 4.5 ahead and 1 aside is
    /// about 1.8 from it and counts, one at 6.5 is 3.5 away and doesn't. The sector opens 30
    /// degrees to either side of the hero, so 2 ahead and 3 aside, about 56 degrees, falls outside.
    /// </summary>
    [Theory]
    [InlineData(Circle, 4.5f, 1, 1)]
    [InlineData(Circle, 6.5f, 0, 0)]
    [InlineData(Sector, 3, 0, 1)]
    [InlineData(Sector, 2, 3, 0)]
    [InlineData(Sector, -2, 0, 0)]
    [InlineData(Sector, 6.5f, 0, 0)]
    [InlineData(Sector + "; area_near_distance=2.5", 1.2f, 0, 0)]
    [InlineData(Strip, 5, 0.4f, 1)]
    [InlineData(Strip, 5, 1.5f, 0)]
    [InlineData(Strip, -2, 0, 0)]
    [InlineData(Strip, 7.5f, 0, 0)]
    [InlineData(Box, 3.8f, 0.4f, 1)]
    [InlineData(Box, 5.5f, 0, 0)]
    [InlineData(Box, 3, 2, 0)]
    public void AnAimThreeMetresAheadCountsWhoIsInItsShape(string shape, float ahead, float right, int count)
    {
        EnterWith(shape);
        Standing(ahead, right);
        AimAt(3);
        Assert.Equal(count, Aim.InBoundMonster);
    }

    [Fact]
    public void ReleasingReservesTheSkillAtTheAimedPoint()
    {
        EnterWith(Circle);
        AimAt(3, 1);
        // Heights are left out of the comparison; only the place on the ground matters here.
        Assert.Equal(0, Vector3.Distance(Ground(3, 1).Flat(), Aim.Object.FindBelow("effect1")!.Transform.Position.Flat()), 0.2);
        Release();
        Assert.Null(Battle.draggableSkill);
        Assert.True(Leader.IsDragReserveSkill);
        Assert.Equal(0, Vector3.Distance(Ground(3, 1).Flat(), Skills.SkillTargetPosition.Flat()), 0.2);
    }

    [Theory]
    [InlineData("back on the button")]
    [InlineData("pause")]
    [InlineData("another window")]
    [InlineData("battle over")]
    public void AnAimIsCancelled(string how)
    {
        EnterWith(Circle);
        AimAt(3);
        // Makes sure that there was an aim to cancel, or the null below would prove nothing.
        Assert.NotNull(Battle.draggableSkill);
        if (how == "back on the button")
            MoveTo(OnScreen(Panel().main_Slot));
        else if (how == "pause")
            Escape();
        else if (how == "another window")
            Hand.Then(events =>
            {
                events.LoseFocus();
                events.ReleaseButton(0);
            });
        else
            Stage.IsGameplayOver = true;
        // Letting go would normally reserve the skill; after any of these ways it must not.
        Release();
        Steps(1);

        Assert.Null(Battle.draggableSkill);
        Assert.False(Leader.IsReserveSkill);
        Assert.False(Shown(Panel().main.markReserveSkill));
    }

    [Fact]
    public void AnAimThatHelpsThePartyLightsAllOfItUpAndItsLineStaysOnTheHero()
    {
        EnterWith("hit_check=None; drag_type=Character", "Buff", "Buff");
        AimAt(3);
        Assert.Equal(3, LitUp());
        // Kept in a local, as the line is followed through the aim object itself.
        var aim = Aim;
        var line = aim.Object.FindBelow("LineMesh")!.Transform;
        UISlot_Skill.draggingPosition = new(640, 5000); // the sky
        Leader.ActorPosition = Ground(0, 2);
        Steps(1);
        // The line's centre lies halfway between hero and aimed point: with the hero at 2 and the
        // point at 6, it is at 4. Moving the hero alone must therefore move the line.
        Assert.Equal(0, Vector3.Distance((Leader.ActorPosition + aim.tracePosition).Flat() / 2, line.Position.Flat()), 0.01);
        Release();
        Assert.Equal((0, true), (LitUp(), Leader.IsDragReserveSkill));

        // Slots without a hero are null and aren't counted.
        static int LitUp() =>
            Battle.AllRemotePawns.Count(hero => hero?.MyActorMatColor!.currImpactType == EMatPriorityImpactType.InBufRange);
    }

    [Fact]
    public void AReadyChainSkillsMarkFollowsTheAim()
    {
        // The chain skill needs a tag hero, who comes after two empty places behind the three
        // fighters.
        EnterReady([.. Trio, 0, 0, 711]);
        var leader = (ARemoteLeaderPawn)Leader;
        leader.SetChainGauge(leader.ChainGaugeMax, true);
        leader.OnLock_ChainGauge();
        AimAt(3);
        var mark = leader.TagUI!;
        Assert.True(mark.ActiveInHierarchy);
        // The mark floats near the aimed point on the screen, not on it, hence a lower limit as
        // well.
        Assert.InRange(Vector2.Distance(OnScreen(Ground(3)), OnScreen(mark.Transform)), 30, 60);
        Release();
        Assert.False(mark.ActiveSelf);
    }

    [Fact]
    public void TheTagHerosCircleLiesJustAboveItsPoint()
    {
        EnterReady();
        var decal = Stage.DraggableTagDecal!;
        Assert.False(Shown(decal));
        decal.OnActiveDraggableDecal(Ground(1));
        // Moves on from the first point, so that the position checked below can only come from the
        // update.
        decal.UpdateDecal(Ground(3));
        var circle = decal.Object.FindBelow("RoundMesh")!.Transform;
        Assert.True(Shown(circle));
        Assert.Equal(0, Vector3.Distance(Ground(3) + new Vector3(0, 0.08f, 0), circle.Position), 0.001);
        decal.OnFinishDraggableDecal();
        Assert.False(Shown(circle));
    }

    [Fact]
    public void ThePointStaysInRangeAndWhereOneCanWalk()
    {
        EnterWith(Circle);
        AimAt(3);
        var far = Ground(40);
        // Answers whether the point can be used and, through the ref, moves it to where it can: 40
        // ahead comes back to 15 at most.
        Assert.True(Aim.EnableTracePosition(ref far));
        Assert.InRange(UGameStatices.GetDistance2D(Leader.ActorPosition, far), 5, 15.001);

        var beside = Ground(0, 14);
        Assert.True(Aim.EnableTracePosition(ref beside));
        // The point is drawn back to the very edge of the walkable ground: not reachable itself,
        // but reachable 0.2 nearer to the leader.
        Assert.False(Battle.IsReachedNavPositionToObserver(beside));
        Assert.True(Battle.IsReachedNavPositionToObserver(Vectors.Towards(beside, Leader.ActorPosition, 0.2f)));

        // A point 5 above the ground is refused.
        var above = Ground(3) + new Vector3(0, 5, 0);
        Assert.False(Aim.EnableTracePosition(ref above));
    }

    [Fact]
    public void ASingleTargetAimLocksTheNearestAndLeavesItsMarkToFade()
    {
        EnterWith(Circle, "SingleTarget");
        var near = Standing(2);
        var far = Standing(4);
        // At 2.5 the monster at 2 is 0.5 away and the other 1.5, so the near one is locked. At 3.6
        // the distances are 1.6 and 0.4, and the lock changes over.
        AimAt(2.5f);
        var aim = Assert.IsType<ADraggableSkill_SingleTarget>(Aim);
        Assert.Same(near, aim.lockonTarget);
        MoveTo(OnScreen(Ground(3.6f)));
        Assert.Same(far, aim.lockonTarget);
        // Just one mark may remain after the change of target. On release it leaves this list for
        // the monster's object, where it disappears within a second.
        var mark = Assert.Single(UGamePlayUILinkObject.Instance!.draggableSkillMarkListParent!.Children);

        Run(1.5);
        Release();
        Assert.Same(far, Skills.SkillTarget);
        Assert.Same(far.Object, mark.Parent);
        Run(1);
        Assert.False(mark.Lives());
    }

    /// <summary>
    /// An enemy at 8 is too far from the point at 3 to be locked, and a skill that helps the party
    /// doesn't lock the enemy standing right on it.
    /// </summary>
    [Theory]
    [InlineData("Damage", 8)]
    [InlineData("Buff", 3)]
    public void ASingleTargetAimWithoutALockReservesNothing(string use, float enemyAhead)
    {
        EnterWith(Circle, "SingleTarget", use);
        Standing(enemyAhead);
        AimAt(3);
        Release();
        Assert.False(Leader.IsReserveSkill);
        Assert.Null(Battle.draggableSkill);
    }

    [Fact]
    public void AMissingEffectCostsOneLineAndTheSkillCanStillBeAimed()
    {
        SetRow("remote_skill_level", 11111, "drag_type=SingleTarget; drag_decal_id1=9999");
        // Announced before the battle starts, so that the error is expected whenever the missing
        // row is looked up.
        ExpectError("drag_decal 9999");
        EnterReady();
        AimAt(3);
        Assert.NotNull(Battle.draggableSkill);
        Release();
    }
}
