/*
 * Plays battles frame by frame and checks where pawns stand, which AI state they are in and which
 * animation they play. A test usually enters with a party, adds a monster whose AI is stopped,
 * waits for a state, then displaces a pawn or sends input and lets the game run before it
 * measures. Places are compared as distances or as dot products along a direction, within ranges,
 * since the pawns steer themselves. Table edits come before the Enter or Dummy call that is to use
 * them.
 */
using System.Numerics;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Battle.EVuzuAIState;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

public class HeroMovementTests : HeroFixture
{
    /// <summary>
    /// Logs the calls of the state hooks: a plus for entering, a minus for leaving, the bare name
    /// for an update. Entering Anim forces Delay at once, which tests a change of state from within
    /// a hook.
    /// </summary>
    sealed class Recorder : UVuzuAI_Pawn
    {
        public List<string> Calls { get; } = [];

        protected override void Update_Idle() => Calls.Add("idle");

        protected override void Enter_Anim(EVuzuAIState inPrevState)
        {
            Calls.Add("+anim");
            ForceNextAIState = VuzuAI_Delay;
        }

        protected override void Leave_Anim(EVuzuAIState inNextState) => Calls.Add("-anim");

        protected override void Enter_Delay(EVuzuAIState inPrevState) => Calls.Add("+delay");

        protected override void Update_Delay() => Calls.Add("delay");
    }

    [Fact]
    public void StatesChangeAtTheNextUpdateAndRunAtTheOneAfter()
    {
        Enter(Fighter);
        var ai = Leader.Object.Add<Recorder>();
        ai.PreStart();
        ai.RestartAI();
        string Update()
        {
            ai.Calls.Clear();
            ai.UpdateAI();
            return string.Join(' ', ai.Calls);
        }

        Assert.Equal("idle", Update());
        // The later request replaces the earlier one, so Attack is never entered.
        ai.NextAIState = VuzuAI_Attack;
        ai.NextAIState = VuzuAI_Anim;
        // The three updates run from left to right. Delay is entered together with Anim and once
        // more after Anim is left, and only the third update runs it; an enter hook reached by
        // force must therefore bear being called twice.
        Assert.Equal(["+anim +delay", "-anim +delay", "delay"], [Update(), Update(), Update()]);
        ai.StopAI();
        Assert.Equal("", Update());
    }

    [Fact]
    public void ThePartyFightsTheNearestMonsterThenTheNextAndFormsUpAgain()
    {
        Enter(Fighter, Healer, 131);
        // The farther monster comes first and has less health, so neither order of spawning nor
        // weakness can pass for nearness.
        var far = Dummy(ahead: 7, right: 1, health: 100);
        var near = Dummy(ahead: 5, health: 300);
        RunUntil(() => Hero(2).GetEnemy() == near, 3);
        RunUntil(() => near.IsDeath, 20);
        RunUntil(() => far.IsDeath, 20);
        Run(4);
        Assert.InRange(UGameStatices.GetDistance2D(Hero(1).ActorPosition, Leader.followRemotePosition1), 0, 0.3);
        var second = Leader.followRemotePosition2 - Leader.ActorDirection * 0.9f; // not before the first, as the camera sees them
        Assert.InRange(UGameStatices.GetDistance2D(Hero(2).ActorPosition, second), 0, 0.3);
    }

    [Fact]
    public void APartnerFarFromTheOthersJoinsThemAtADash()
    {
        Enter(Fighter, Healer);
        Run(1);
        // Coming back over some 12 m in 1.2 s takes about 10 m/s, twice the 2.5 m per half second
        // at which a steered leader walks.
        Hero(1).ActorPosition = Leader.ActorPosition + Leader.ActorDirection * 12;
        Run(1.2);
        Assert.InRange(UGameStatices.GetDistance2D(Hero(1).ActorPosition, Leader.followRemotePosition1), 0, 0.5);
        var usual = Tables.GetClientDataToFloat(EClientGameDataID.GAME_Secondary_MoveSpeed);
        // The dash must also end: the speed has to be back at its table value once the partner has
        // arrived.
        Assert.Equal(usual, ((UNavMovement)Hero(1).MyMovement!).groundSpeed);
    }

    [Fact]
    public void PartnersDontDashWhenTheirLeaderTurnsRound()
    {
        Enter(Fighter, 121, 131, 141, 151);
        var usual = Tables.GetClientDataToFloat(EClientGameDataID.GAME_Secondary_MoveSpeed);
        foreach (var key in (Key[])[Key.D, Key.A, Key.D, Key.A])
        {
            Hand.Then(events => events.Press(key));
            // The speed is checked after every frame, as a dash of a few frames would be missed by
            // a check at the end.
            for (var i = 0; i < 60; i++)
            {
                Steps(1);
                for (var slot = 1; slot < 5; slot++)
                    Assert.Equal(usual, ((UNavMovement)Hero(slot).MyMovement!).groundSpeed);
            }
            Hand.Then(events => events.Release(key));
        }
    }

    [Fact]
    public void HeroesFightFromTheirOwnSideAndDontHideEachOther()
    {
        Enter(Fighter, 121, 131);
        var monster = Dummy(ahead: 4);
        var road = Leader.ActorDirection;
        RunUntil(() => IsIn(0, VuzuAI_Attack), 5);
        // Puts the leader 1 m beyond the monster. No key is held, so the place doesn't count as
        // the player's choice and the leader has to return to its own side.
        Leader.ActorPosition = monster.ActorPosition + road;
        Run(8);
        foreach (var hero in (ARemotePawn[])[Leader, Hero(1), Hero(2)])
        {
            Assert.True(Vector3.Dot(hero.ActorPosition - monster.ActorPosition, road) < -0.5f, $"{hero.Name} is on the far side");
            foreach (var other in (ARemotePawn[])[Leader, Hero(1), Hero(2)])
                Assert.True(hero == other || UGameStatices.GetDistance2D(hero.ActorPosition, other.ActorPosition) > 1);
        }
    }

    [Fact]
    public void WhoIsMovedWhileStandingTakesSteps()
    {
        Enter(Fighter);
        for (var i = 0; i < 20; i++)
        {
            // A push of 1.5 m/s at 60 frames a second, half a metre over the 20 frames. It comes
            // from outside the AI, so the animation has to follow the actual movement.
            Leader.MyMovement!.ApplyRootMotion(new Vector3(1.5f / 60, 0, 0));
            Steps(1);
        }
        Assert.Equal("Step", Leader.GetPlayingAnimName());
        Run(0.5);
        Assert.Equal("Idle", Leader.GetPlayingAnimName());
        // A jump of 2 m within one frame is a change of place, not a walk, and must not start the
        // step animation.
        Leader.ActorPosition += new Vector3(2, 0, 0);
        Steps(3);
        Assert.Equal("Idle", Leader.GetPlayingAnimName());
    }

    [Fact]
    public void AMonsterThatIsShovedWalks()
    {
        Enter(Fighter);
        var monster = Dummy(ahead: 5);
        for (var i = 0; i < 20; i++)
        {
            // The monster's AI is stopped, so this push is its only movement; unlike a hero, it
            // answers with Run.
            monster.MyMovement!.ApplyRootMotion(new Vector3(1.5f / 60, 0, 0));
            Steps(1);
        }
        Assert.Equal("Run", monster.GetPlayingAnimName());
        Run(0.5);
        Assert.Equal("Idle", monster.GetPlayingAnimName());
    }

    [Fact]
    public void APartnerWhoComesRoundFightsOnInPlaceOfRunningToItsLeader()
    {
        Enter(Fighter, Healer);
        var monster = Dummy(ahead: 4);
        RunUntil(() => Hero(1).GetEnemy() == monster && IsIn(0, VuzuAI_Attack), 5);
        // A requested state is taken up at a later update, hence the wait after each request. The
        // enemy is checked one frame after the debuff ends, before the partner could have run back
        // to its leader.
        Hero(1).MyVuzuAI!.NextAIState = VuzuAI_UncontrolDebuffState;
        RunUntil(() => IsIn(1, VuzuAI_UncontrolDebuffState), 1);
        Hero(1).MyVuzuAI!.NextAIState = VuzuAI_Idle;
        RunUntil(() => !IsIn(1, VuzuAI_UncontrolDebuffState), 1);
        Steps(1);
        Assert.Equal(monster, Hero(1).GetEnemy());
    }

    [Fact]
    public void AHeroDoesntCastInsideAnEnemy()
    {
        Enter(Fighter);
        var monster = Dummy();
        Cast(0, ESkillEnumType.Main);
        // Both pawns now share one spot in the middle of a cast. The leader must be moved out to
        // 0.8 to 1.5 m while its skill goes on, but may stay where it is once the monster is in
        // ghost mode.
        Leader.ActorPosition = monster.ActorPosition;
        Run(0.4);
        Assert.True(Leader.IsActiveSkill);
        Assert.InRange(UGameStatices.GetDistance2D(Leader.ActorPosition, monster.ActorPosition), 0.8, 1.5);
        monster.IsGhostMode = true;
        Leader.ActorPosition = monster.ActorPosition;
        Run(0.1);
        Assert.InRange(UGameStatices.GetDistance2D(Leader.ActorPosition, monster.ActorPosition), 0, 0.3);
    }

    [Theory]
    [InlineData(Fighter, 211, 2011, 221)]
    [InlineData(Fighter, Healer, 131, 211)]
    [InlineData(Fighter, Fighter, Fighter, Fighter, Fighter)]
    public void NobodyIsCrowdedOutOfAFight(params int[] party)
    {
        Enter(party);
        Dummy(ahead: 4);
        Dummy(ahead: 4.5f, right: 1.2f);
        RunUntil(() => IsIn(0, VuzuAI_Attack), 10);
        var blows = new int[party.Length];
        var isStriking = new bool[party.Length];
        for (var i = 0; i < 1200; i++)
        {
            Steps(1);
            for (var slot = 0; slot < party.Length; slot++)
            {
                // Counts entries into the attack state, not the frames spent in it. A hero that is
                // already striking in the first frame counts as one blow, since the flags start as
                // false.
                if (IsIn(slot, VuzuAI_Attack) && !isStriking[slot])
                    blows[slot]++;
                isStriking[slot] = IsIn(slot, VuzuAI_Attack);
            }
        }
        // The lower bound catches a hero that finds no place to strike from, the upper one a state
        // that flickers.
        Assert.All(blows, count => Assert.InRange(count, 4, 12));
    }

    [Fact]
    public void APartnerPassesItsLeaderInsteadOfHidingIt()
    {
        Enter(Fighter, 121);
        Dummy(ahead: 4);
        RunUntil(() => IsIn(0, VuzuAI_Attack) && IsIn(1, VuzuAI_Attack), 10);
        var towardsCamera = Vector3.UnitX;
        // Places the partner between the leader and the camera. It has to end at least 0.5 m on
        // the other side, which gives a negative dot product.
        Hero(1).ActorPosition = Leader.ActorPosition + 1.2f * towardsCamera;
        Run(6);
        Assert.InRange(Vector3.Dot(Hero(1).ActorPosition - Leader.ActorPosition, towardsCamera), -3, -0.5);
    }

    [Fact]
    public void AGiantStandsBehindItsNeighboursWhateverItsPlace()
    {
        // Stands in slot 3, so its place behind the leader can't come from being the first
        // partner.
        const int alder = 151;
        Enter(Fighter, 121, 131, alder);
        Dummy(ahead: 4);
        RunUntil(() => IsIn(0, VuzuAI_Attack) && IsIn(3, VuzuAI_Attack), 10);
        Run(8);
        var towardsCamera = Vector3.UnitX;
        Assert.InRange(Vector3.Dot(Hero(3).ActorPosition - Leader.ActorPosition, towardsCamera), -5, -0.5);
    }

    [Fact]
    public void ABossDoesntHideTheLeader()
    {
        Enter(Fighter, 121);
        // This edit has to come before Dummy, whose own row is copied from Mossling when it is
        // first made; a later change would not reach the boss.
        SetRow("monster", Mossling, "monster_grade=Boss");
        var boss = Dummy(ahead: 4);
        RunUntil(() => IsIn(0, VuzuAI_Attack) && IsIn(1, VuzuAI_Attack), 10);
        Run(8);
        var towardsCamera = Vector3.UnitX;
        // The order from the camera is leader, then boss, with the partner also behind the leader.
        Assert.InRange(Vector3.Dot(Leader.ActorPosition - boss.ActorPosition, towardsCamera), 0.5, 5);
        Assert.True(Vector3.Dot(Hero(1).ActorPosition - Leader.ActorPosition, towardsCamera) < -0.5);
    }

    /// <summary>A boss that rushes past the party stands where the field ends, with no room behind it.</summary>
    [Fact]
    public void ABossAtThePartysEndOfTheFieldIsFoughtFromItsOtherSide()
    {
        Enter(Fighter, 121);
        SetRow("monster", Mossling, "monster_grade=Boss");
        var boss = Dummy(ahead: 4);
        var onward = Leader.ActorDirection;
        // The ray runs 100 m back from the boss, against the party's direction, to find where the
        // field ends. The boss is then set 0.2 m inside that point, which leaves no room for
        // anyone behind it.
        Navigation.Ray(boss.ActorPosition, boss.ActorPosition - onward * 100, out var end);
        boss.ActorPosition = end + onward * 0.2f;
        RunUntil(() => IsIn(0, VuzuAI_Attack) && IsIn(1, VuzuAI_Attack), 20);
        Run(8);
        Assert.All(
            [Leader, Hero(1)],
            hero => Assert.InRange(Vector3.Dot(hero.ActorPosition - boss.ActorPosition, onward), 0.8, 5)
        );
    }

    [Fact]
    public void APartnerFightsAnotherMonsterBesideACorneredBoss()
    {
        Enter(Fighter, 121);
        SetRow("monster", Mossling, "monster_grade=Boss");
        var boss = Dummy(ahead: 4);
        // The boss keeps its grade, because its row is a separate copy made by Dummy above.
        SetRow("monster", Mossling, "monster_grade=Normal; health=1000000");
        var onward = Leader.ActorDirection;
        Navigation.Ray(boss.ActorPosition, boss.ActorPosition - onward * 100, out var end);
        boss.ActorPosition = end + onward * 0.2f;
        RunUntil(() => IsIn(0, VuzuAI_Attack) && IsIn(1, VuzuAI_Attack), 20);
        var servant = Spawn(ahead: 0.5f, right: 1);
        servant.MyVuzuAI!.StopAI();
        // The partner is given the servant by hand. After 2 s both targets must be unchanged, so
        // the cornered boss may not draw the partner back.
        Hero(1).SetEnemy(servant);
        Run(2);
        Assert.Equal((boss, servant), (Leader.GetEnemy(), Hero(1).GetEnemy()));
    }

    [Fact]
    public void ALeaderStaysWhereThePlayerHasSteeredIt()
    {
        Enter(Fighter);
        var monster = Dummy(ahead: 4);
        // On the far side of the monster, with half a metre between the two bodies.
        var behind = monster.ActorPosition + Leader.ActorDirection * (Leader.NavRadius + monster.NavRadius + 0.5f);
        Hand.Then(events => events.Press(Key.D));
        Run(0.2);
        // The leader is moved while the key is still down, and one frame passes before the
        // release, so that the spot counts as steered. Without the key it would go back to its own
        // side.
        Leader.ActorPosition = behind;
        Steps(1);
        Hand.Then(events => events.Release(Key.D));
        Run(4);
        Assert.True(IsIn(0, VuzuAI_Attack));
        Assert.InRange(UGameStatices.GetDistance2D(behind, Leader.ActorPosition), 0, 0.5);
    }

    [Fact]
    public void ACombinationGoesRoundItsBlows()
    {
        SetRow("remote_ai", Fighter, "attack_anim_2=None");
        Enter(Fighter);
        Dummy();
        List<string?> blows = [];
        RunUntil(() =>
        {
            // A blow is noted only if it differs from the last one noted, so an animation seen
            // over many frames, or again after an idle pause, counts once. With the second attack
            // set to None, the round is 01, 03, 01.
            if (Leader.GetPlayingAnimName() is { } action && action.StartsWith("Attack") && action != blows.LastOrDefault())
                blows.Add(action);
            return blows.Count == 3;
        });
        Assert.Equal(["Attack_01", "Attack_03", "Attack_01"], blows);
    }

    [Fact]
    public void APartnerBacksAwayButNotTwiceWithinItsDelay()
    {
        SetRow("remote_ai", Healer, "escape_range=2.5; escape_delay=3000; escape_distance=2; escape_time=300");
        Enter(Fighter, Healer);
        var dummy = Dummy();
        List<double> escapes = [];
        while (escapes.Count < 2)
        {
            RunUntil(() =>
            {
                // Runs at each check, so the monster keeps at 2.5 m, the edge of the escape range,
                // until the partner gives way. An escape of 2 m then makes the distance about 4.5.
                dummy.ActorPosition = Hero(1).ActorPosition - Battle.GameplayDirection * 2.5f;
                return IsIn(1, VuzuAI_SecondEacape);
            });
            escapes.Add(Clock.GameTime);
            RunUntil(() => !IsIn(1, VuzuAI_SecondEacape), 1);
            Assert.InRange(UGameStatices.GetDistance2D(Hero(1).ActorPosition, dummy.ActorPosition), 4, 5.5);
        }
        // The shortest gap is the 0.3 s of the escape plus the 3 s of delay.
        Assert.InRange(escapes[1] - escapes[0], 3.3, 6);
    }

    [Fact]
    public void AStunInTheLastFrameOfAnEscapeHolds()
    {
        SetRow("remote_ai", Healer, "escape_range=9");
        Enter(Fighter, Healer);
        Dummy();
        RunUntil(() => IsIn(1, VuzuAI_SecondEacape));
        // The debuff is requested before the move is ended, so whatever the end of the escape asks
        // for comes second and must not replace it.
        Hero(1).MyVuzuAI!.NextAIState = VuzuAI_UncontrolDebuffState;
        Hero(1).MyMovement!.EndForceMoving(false);
        Steps(2);
        Assert.True(IsIn(1, VuzuAI_UncontrolDebuffState));
    }

    /// <summary>
    /// Covers a push over many frames, one that is shorter than a single frame and one that takes
    /// no time. Each must land on the goal without overshooting and report its end exactly once,
    /// though the steps go on long after it.
    /// </summary>
    [Theory]
    [InlineData(0.5f, Frame)]
    [InlineData(0.05f, 0.1)] // one frame twice as long as the move
    [InlineData(0, Frame)]
    public void APushEndsAtItsGoal(float seconds, double frame)
    {
        Enter(Fighter);
        var goal = Leader.ActorPosition + Leader.ActorDirection * 3;
        var ends = 0;
        Leader.MyMovement!.StartForceMoving(goal, seconds, () => ends++);
        Steps(40, frame);
        Assert.Equal(1, ends);
        Assert.Equal(0, UGameStatices.GetDistance2D(goal, Leader.ActorPosition), 0.01);
    }

    [Fact]
    public void OthersPassAHeroAsLongAsAnyReasonForItLasts()
    {
        Enter(Fighter);
        Dummy(ahead: 7);
        Leader.SetPassable(EPassableType.BattleOver, true);
        Cast(0, ESkillEnumType.Main);
        // Action is set and taken back while a skill is running, and then the skill ends.
        // BattleOver was set before all that and must alone keep the leader passable.
        Leader.SetPassable(EPassableType.Action, true);
        Leader.SetPassable(EPassableType.Action, false);
        RunUntil(() => !Leader.IsActiveSkill);
        Run(1);
        Assert.False(Leader.ActiveBlocking);

        Leader.SetPassable(EPassableType.BattleOver, false);
        Assert.True(Leader.ActiveBlocking);
    }

    /// <summary>Metres on the ground that the leader covers in half a second: to the right of the screen, and into it.</summary>
    static Vector2 WayOnScreen()
    {
        // Measuring moves the game on by half a second, so each call, also through AssertWalks, is
        // a step of the test. The axes are read before the run, and a result of (2.5, 0) means 5
        // m/s to the right.
        UGameStatices.GetMainCameraAxes(out var forward, out var right);
        var start = Leader.ActorPosition;
        Run(0.5);
        var way = Leader.ActorPosition - start;
        return new Vector2(Vector3.Dot(way, right), Vector3.Dot(way, forward));
    }

    static void AssertWalks(float right, float forward) =>
        Assert.InRange(Vector2.Distance(new(right, forward), WayOnScreen()), 0, 0.4);

    [Theory]
    [InlineData(Key.D, 2.5f, 0)]
    [InlineData(Key.Right, 2.5f, 0)]
    [InlineData(Key.W, 0, 2.5f)]
    public void KeysSteerTheLeaderAsSeenOnTheScreen(Key key, float right, float forward)
    {
        Enter(Fighter);
        Run(2);
        Hand.Then(events => events.Press(key));
        Steps(1);
        AssertWalks(right, forward);
        Assert.True(IsIn(0, VuzuAI_JoystickMoving));

        Hand.Then(events => events.Release(key));
        Run(0.2);
        AssertWalks(0, 0);
        // Letting go of the key must also return the leader to the priority it has when it moves
        // by itself.
        Assert.Equal(UNavMovement.CNav_LeaderAutoPriority, Leader.BlockingPriority);
    }

    [Fact]
    public void ADragOnTheFieldBreaksOffTheLeadersBlows()
    {
        Enter(Fighter);
        Dummy(ahead: 7);
        RunUntil(() => IsIn(0, VuzuAI_Attack));
        // A drag of 5 is still too short to steer. Moving on to 100 left of the press starts the
        // walk, which ends the attack and drops the enemy.
        Hand.MoveTo(new(500, 400)).Press().MoveTo(new(505, 400));
        Run(0.2);
        Assert.False(Battle.IsJoystickMoving());

        Hand.MoveTo(new(400, 400));
        Steps(4);
        AssertWalks(-2.5f, 0);
        Assert.Null(Leader.GetEnemy());
    }

    [Fact]
    public void TheFadingKnobKeepsItsSide()
    {
        Enter(Fighter);
        var pointer = World.Find<UIJoystick>()!.target;
        Hand.Then(events => events.Press(Key.A));
        Run(0.3);
        Hand.Then(events => events.Release(Key.A));
        // Two frames after the release the pointer must still face left, not swing back to a
        // neutral direction.
        Steps(2);
        Assert.True(pointer.Right.X < -0.9f);
    }

    /// <summary>
    /// Receives the joystick's double tap, which is sent to a scene object by method name; nameof
    /// in the test keeps that name in step with the method.
    /// </summary>
    sealed class TapCounter : Component
    {
        public int Count { get; private set; }

        public void OnDoubleTap() => Count++;
    }

    [Theory]
    [InlineData(0.2, 1)]
    [InlineData(0.7, 0)]
    public void OnlyAQuickSecondTapIsADoubleTap(double pause, int expected)
    {
        Enter(Fighter);
        var counter = new SceneObject("Counter").Add<TapCounter>();
        var joystick = World.Find<UIJoystick>()!;
        joystick.doubleTapMessageTarget = counter.Object;
        joystick.doubleTabMethodeName = nameof(TapCounter.OnDoubleTap);
        for (var tap = 0; tap < 2; tap++)
        {
            Hand.MoveTo(new(500, 400)).Press().Release();
            // The pause also follows the second tap, which gives the message time to arrive before
            // the count is read.
            Run(pause);
        }
        Assert.Equal(expected, counter.Count);
    }

    [Fact]
    public void AKeyThatIsHeldThroughAChainSkillSteersAfterIt()
    {
        Enter(Fighter);
        Battle.isTagChainSkill = true;
        // The key goes down during the chain skill and is not pressed again, so steering
        // afterwards must come from the key's held state and not from a new press.
        Hand.Then(events => events.Press(Key.D));
        AssertWalks(0, 0);
        Battle.isTagChainSkill = false;
        Run(0.2);
        Assert.True(IsIn(0, VuzuAI_JoystickMoving));
    }
}
