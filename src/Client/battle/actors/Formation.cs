using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>
/// Keeps a fight readable. Heroes run into the midst of their enemies and would end up in one heap, so between its skills each edges
/// towards a post: on its party's side, the partners on the flanks, and as far from its enemy as its weapon reaches.
/// </summary>
sealed class Formation
{
    /// <summary>Heroes who stand a little beyond their enemies show their faces to the camera.</summary>
    public static readonly Formation Stage = new(leader: 5, fighters: [38, 74, -55, 110, -92], shooters: [10, -8, 25, -20, 40]);

    /// <summary>From the other side, against a boss that has pressed the party back to its own end of the field.</summary>
    static readonly Formation Cornered = new(leader: -5, fighters: [-38, -74, 55, -110, 92], shooters: [-10, 8, -25, 20, -40])
    {
        Hand = -1,
    };

    /// <summary>Two parties face each other along the field, with room for both leaders between their partners.</summary>
    public static readonly Formation Versus = OfTwoParties(1),
        VersusOpponents = OfTwoParties(-1);

    /// <summary>Metres a second for each metre that a hero is off its post.</summary>
    const float Edging = 1.8f;

    /// <summary>Metres a second: small steps on guard.</summary>
    const float FastestEdging = 1.6f;

    /// <summary>Metres between the middles of two heroes, so that neither hides the other.</summary>
    const float Apart = 1.5f;

    /// <summary>So near to each other, in metres, two heroes hide one another unless they stand so far apart along the road.</summary>
    const float Hiding = 3,
        Beside = 1.2f;

    // Metres between the bodies of a hero who shoots and its enemy.
    const float NearestShot = 3.4f,
        FarthestShot = 4.2f;

    /// <summary>In degrees, as the enemy sees it.</summary>
    const float WidestTurn = 40;

    /// <summary>A partner that is this near to its post gives way to others, in degrees.</summary>
    const float Settled = 20;

    /// <summary>So many metres before it can strike, a partner passes between the others: they may leave no gap for it.</summary>
    const float LastSteps = 1.5f;

    /// <summary>Metres between the bodies of a hero who casts a skill and its enemies.</summary>
    const float SkillGap = 0.3f;

    /// <summary>Metres a second for each metre of overlap.</summary>
    const float SteppingOut = 8;

    /// <summary>The radius of a hero's body in metres, from which it hides whoever stands behind it.</summary>
    const float Giant = 0.5f;

    /// <summary>In degrees, on the side that is turned away from the camera.</summary>
    const float GiantsPost = 90;

    /// <summary>A boss leans over who stands before it, and would hide them from the camera: they fight on its near side.</summary>
    const float BossLeadersPost = -40;

    /// <summary>In metres. With less of it the party would stand between the boss and the camera, one behind the other.</summary>
    const float RoomBehindBoss = 1.5f;

    static readonly float[] bossFightersPosts = [5, 40, -90, 70, -115];

    /// <summary>The share of its slack that a hero keeps, so that it needn't follow at every step of its enemy.</summary>
    const float KeptSlack = 0.3f;

    readonly float leader;

    /// <summary>By partner, in degrees from the party's side, as the enemy sees them. A region raid has five.</summary>
    readonly float[] fighters,
        shooters;

    /// <summary>
    /// The camera looks across the field, from where the negative angles are. For a party that comes from the other end this is -1:
    /// it has the camera on its other hand.
    /// </summary>
    float Hand { get; init; } = 1;

    Formation(float leader, float[] fighters, float[] shooters)
    {
        this.leader = leader;
        this.fighters = fighters;
        this.shooters = shooters;
    }

    static Formation OfTwoParties(float hand) =>
        new(leader: 0, fighters: [60, -60, 38, -38, -38], shooters: [20, -20, 10, -10, -10]) { Hand = hand };

    /// <param name="home">On the ground, towards the party's own end of the field.</param>
    public void Keep(ARemotePawn?[] party, AAIPawn?[] foes, Vector3 home)
    {
        foreach (var hero in party)
        {
            if (hero is not { IsTagRemote: false, MyMovementForNav: { IsBound: false } movement })
                continue;
            if (hero.MyVuzuAI?.currentAIState == EVuzuAIState.VuzuAI_Skill && !movement.isSkillRush)
                StepOutOf(foes, hero, movement, home);
            else if (hero.GetEnemy() is not AAIPawn enemy)
                continue;
            else if (IsExchangingBlows(hero) && IsCornered(enemy, home))
                Cornered.EdgeToPost(hero, enemy, party, movement, -home);
            else if (IsExchangingBlows(hero))
                EdgeToPost(hero, enemy, party, movement, home);
            else if (hero is { IsLeaderRemote: false, MyVuzuAI.currentAIState: EVuzuAIState.VuzuAI_EnemyFollow })
                movement.SetPassable(EPassableType.Moving, movement.TargetDistance(enemy) <= ReachOf(hero) + LastSteps);
        }
    }

    static bool IsCornered(AAIPawn enemy, Vector3 home) =>
        enemy is AMonsterPawn { IsBossMonster: true }
        && Navigation.Ray(enemy.ActorPosition, enemy.ActorPosition + home * RoomBehindBoss, out _);

    /// <summary>
    /// Where a partner walks and waits. They go in pairs, one on each side of their leader. The one on the camera's side keeps back, or
    /// it would hide the other all the way. Opponents have the camera on their other hand.
    /// </summary>
    public static Vector3 WalkingPlace(ARemoteLeaderPawn leader, ETeamSlotType slot)
    {
        const float kept = 0.9f;
        var isOnTheRight = slot is ETeamSlotType.TeamSlot_Secondary_2 or ETeamSlotType.TeamSlot_Secondary_4;
        var place = leader.FollowPositionOf(slot);
        return isOnTheRight == leader.IsLocalPlayer ? place - leader.ActorDirection * kept : place;
    }

    void EdgeToPost(ARemotePawn hero, AAIPawn enemy, ARemotePawn?[] party, UNavMovement movement, Vector3 home)
    {
        var place = PostOf(hero, enemy, home, out var turn);
        // A partner on the wrong side passes between the others: if it gave way, it would stay there and hide its leader.
        var isSettled = hero.IsLeaderRemote || MathF.Abs(turn) < Settled;
        if (isSettled)
            place = WithinReach(hero, enemy, place + Elbow(hero, party, home));
        var way = (place - hero.ActorPosition).Flat();
        movement.SetPassable(EPassableType.Moving, !isSettled);
        var speed = Math.Min(FastestEdging, Edging * way.Length());
        movement.ApplyRootMotion(Vectors.Unit(way) * (speed * hero.InGameActorDeltaTime));
    }

    /// <summary>Who was elbowed farther away would run back to its enemy, again and again, and never strike.</summary>
    static Vector3 WithinReach(ARemotePawn hero, AAIPawn enemy, Vector3 place)
    {
        var farthest = RangeOf(hero, enemy);
        var between = (place - enemy.ActorPosition).Flat();
        return between.Length() > farthest ? enemy.ActorPosition + Vectors.Unit(between) * farthest : place;
    }

    /// <summary>
    /// A hero who casts a skill isn't pushed by others. Two who run at each other with one would meet in one place, and stay there.
    /// </summary>
    static void StepOutOf(AAIPawn?[] foes, ARemotePawn hero, UNavMovement movement, Vector3 home)
    {
        foreach (var foe in foes)
        {
            if (foe is not { IsDeath: false, IsGhostMode: false })
                continue;
            var between = (hero.ActorPosition - foe.ActorPosition).Flat();
            var overlap = hero.HitRadius + foe.HitRadius + SkillGap - between.Length();
            if (overlap <= 0)
                continue;
            var way = between.Length() > 0.1f ? Vectors.Unit(between) : home;
            movement.ApplyRootMotion(way * Math.Min(overlap, SteppingOut * overlap * hero.InGameActorDeltaTime));
        }
    }

    /// <summary>A leader stays where the player has steered it.</summary>
    static bool IsExchangingBlows(ARemotePawn hero) =>
        hero.MyVuzuAI?.currentAIState is EVuzuAIState.VuzuAI_Attack or EVuzuAIState.VuzuAI_AttackWait
        && hero.MyMovement is not UInputNavMovement { IsPlacedByPlayer: true };

    static float ReachOf(AAIPawn pawn) =>
        pawn.MyVuzuAI is { } ai ? ai.distanceMaintenanceEnemy + ai.slackEnemyDistance * (1 - KeptSlack) : 0;

    static bool Shoots(ARemotePawn hero) => ReachOf(hero) > FarthestShot;

    /// <summary>From middle to middle, in metres.</summary>
    static float RangeOf(ARemotePawn hero, AAIPawn enemy) =>
        hero.NavRadius + enemy.NavRadius + Math.Min(ReachOf(hero), FarthestShot);

    float AngleOf(ARemotePawn hero, AAIPawn enemy)
    {
        var isBeforeBoss = enemy is AMonsterPawn { IsBossMonster: true };
        if (hero.IsLeaderRemote)
            return isBeforeBoss ? Hand * BossLeadersPost : leader;
        // The camera follows the leader, so a leader keeps its post even if it is a giant.
        if (hero.HitRadius >= Giant)
            return Hand * GiantsPost;
        var partner = hero.TeamSlotType - ETeamSlotType.TeamSlot_Secondary_1;
        return Shoots(hero) ? shooters[partner]
            : isBeforeBoss ? Hand * bossFightersPosts[partner]
            : fighters[partner];
    }

    /// <param name="turn">Degrees round the enemy that are still to go.</param>
    Vector3 PostOf(ARemotePawn hero, AAIPawn enemy, Vector3 home, out float turn)
    {
        var bodies = hero.NavRadius + enemy.NavRadius;
        var gap = UGameStatices.GetDistance2D(hero.ActorPosition, enemy.ActorPosition) - bodies;
        var reach = ReachOf(hero);
        var wanted = Shoots(hero) ? Math.Clamp(gap, NearestShot, FarthestShot) : reach;
        // Nobody backs out of a monster's reach, nor a leader out of the other's: they would chase each other over the field.
        if (wanted > gap && (hero.IsLeaderRemote || enemy.IsMonsterActor))
            wanted = Math.Max(gap, Math.Min(wanted, ReachOf(enemy)));
        var from = Vectors.Unit((hero.ActorPosition - enemy.ActorPosition).Flat());
        var to = Vector3.Transform(home, Angles.Turn(0, AngleOf(hero, enemy), 0));
        turn = MathF.Atan2(to.X * from.Z - to.Z * from.X, Vector3.Dot(from, to)) / Angles.ToRadians;
        // Only a little at once: the way leads round the enemy, not through it.
        var side = Vector3.Transform(from, Angles.Turn(0, Math.Clamp(turn, -WidestTurn, WidestTurn), 0));
        return enemy.ActorPosition + side * (bodies + wanted);
    }

    /// <summary>The way out of the room of others, and from before or behind them as the camera sees it.</summary>
    Vector3 Elbow(ARemotePawn hero, ARemotePawn?[] party, Vector3 home)
    {
        var way = Vector3.Zero;
        foreach (var other in party)
            if (other is { IsDeath: false, IsTagRemote: false } && other != hero)
            {
                var between = (hero.ActorPosition - other.ActorPosition).Flat();
                var distance = between.Length();
                way += Vectors.Unit(between) * Math.Max(0, Apart - distance);
                if (distance > Hiding)
                    continue;
                // Whose post lies farther back steps back. By their places, two in the wrong order would hold each other there.
                var order = DepthOf(hero, home).CompareTo(DepthOf(other, home));
                var side = order != 0 ? order : hero.TeamSlotType.CompareTo(other.TeamSlotType);
                var missing = Math.Max(0, Beside - side * Vector3.Dot(between, home));
                way += home * (side * missing * Math.Min(1, Hiding - distance));
            }
        return way;
    }

    /// <summary>How far towards its own end of the field a hero's post lies.</summary>
    float DepthOf(ARemotePawn hero, Vector3 home) =>
        hero.GetEnemy() is AAIPawn enemy
            ? Vector3.Dot(enemy.ActorPosition, home) + MathF.Cos(AngleOf(hero, enemy) * Angles.ToRadians) * RangeOf(hero, enemy)
            : Vector3.Dot(hero.ActorPosition, home);
}
