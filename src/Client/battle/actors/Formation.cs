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
    /// <summary>Two parties face each other along the field.</summary>
    public static readonly Formation Versus = new(
        leader: 0,
        fighters: [38, -38, -38, -38, -38],
        shooters: [10, -10, -10, -10, -10]
    );

    /// <summary>The camera of a stage looks across the road: heroes who stand a little beyond their enemies show their faces.</summary>
    public static readonly Formation Stage = new(leader: 5, fighters: [35, 65, -55, 90, -80], shooters: [10, -8, 25, -20, 40])
    {
        IsSeenFromTheSide = true,
    };

    /// <summary>Metres a second for each metre that a hero is off its post.</summary>
    const float Edging = 1.8f;

    /// <summary>Metres a second. Nobody takes steps for it, so it must pass for shifting one's weight.</summary>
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

    static readonly float[] bossFightersPosts = [5, 40, -90, 70, -115];

    /// <summary>The share of its slack that a hero keeps, so that it needn't follow at every step of its enemy.</summary>
    const float KeptSlack = 0.3f;

    readonly float leader;

    /// <summary>By partner, in degrees from the party's side, as the enemy sees them. A region raid has five.</summary>
    readonly float[] fighters,
        shooters;

    /// <summary>The camera stands where the negative angles are.</summary>
    bool IsSeenFromTheSide { get; init; }

    Formation(float leader, float[] fighters, float[] shooters)
    {
        this.leader = leader;
        this.fighters = fighters;
        this.shooters = shooters;
    }

    /// <param name="home">On the ground, towards the party's own end of the field.</param>
    public void Keep(ARemotePawn?[] party, AAIPawn?[] foes, Vector3 home)
    {
        foreach (var hero in party)
        {
            if (hero is not { IsTagRemote: false, MyMovementForNav: { IsBound: false } movement })
                continue;
            if (hero.MyVuzuAI?.currentAIState == EVuzuAIState.VuzuAI_Skill && !movement.isSkillRush)
                StepOutOf(foes, hero, movement, home);
            else if (IsExchangingBlows(hero) && hero.GetEnemy() is AAIPawn enemy)
                EdgeToPost(hero, enemy, party, movement, home);
        }
    }

    /// <summary>
    /// The partners walk in pairs, one on each side of their leader. The one on the camera's side keeps so many metres back, or it
    /// would hide the other all the way.
    /// </summary>
    public static float LagOf(ETeamSlotType slot) =>
        slot is ETeamSlotType.TeamSlot_Secondary_2 or ETeamSlotType.TeamSlot_Secondary_4 ? 0.9f : 0;

    void EdgeToPost(ARemotePawn hero, AAIPawn enemy, ARemotePawn?[] party, UNavMovement movement, Vector3 home)
    {
        var way = (PostOf(hero, enemy, home, out var turn) - hero.ActorPosition).Flat();
        // A partner on the wrong side passes between the others: if it gave way, it would stay there and hide its leader.
        var isSettled = hero.IsLeaderRemote || MathF.Abs(turn) < Settled;
        if (isSettled)
            way += Elbow(hero, party, home);
        if (movement.ActiveBlocking != isSettled)
            movement.ActiveBlocking = isSettled;
        var speed = Math.Min(FastestEdging, Edging * way.Length());
        movement.ApplyRootMotion(Vectors.Unit(way) * (speed * hero.InGameActorDeltaTime));
    }

    /// <summary>
    /// A hero who casts a skill isn't pushed by others. Two who run at each other with one would meet in one place, and stay there.
    /// </summary>
    static void StepOutOf(AAIPawn?[] foes, ARemotePawn hero, UNavMovement movement, Vector3 home)
    {
        foreach (var foe in foes)
        {
            if (foe is not { IsDeath: false })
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

    /// <param name="turn">Degrees round the enemy that are still to go.</param>
    Vector3 PostOf(ARemotePawn hero, AAIPawn enemy, Vector3 home, out float turn)
    {
        var bodies = hero.NavRadius + enemy.NavRadius;
        var gap = UGameStatices.GetDistance2D(hero.ActorPosition, enemy.ActorPosition) - bodies;
        var reach = ReachOf(hero);
        var shoots = reach > FarthestShot;
        var wanted = shoots ? Math.Clamp(gap, NearestShot, FarthestShot) : reach;
        // Nobody backs out of a monster's reach, nor a leader out of the other's: they would chase each other over the field.
        if (wanted > gap && (hero.IsLeaderRemote || enemy.IsMonsterActor))
            wanted = Math.Max(gap, Math.Min(wanted, ReachOf(enemy)));
        var partner = hero.TeamSlotType - ETeamSlotType.TeamSlot_Secondary_1;
        var isBeforeBoss = IsSeenFromTheSide && enemy is AMonsterPawn { IsBossMonster: true };
        var angle =
            hero.IsLeaderRemote ? (isBeforeBoss ? BossLeadersPost : leader)
            : shoots ? shooters[partner]
            : (isBeforeBoss ? bossFightersPosts : fighters)[partner];
        // The camera follows the leader, so a leader keeps its post even if it is a giant.
        if (IsSeenFromTheSide && !hero.IsLeaderRemote && hero.HitRadius >= Giant)
            angle = GiantsPost;
        var from = Vectors.Unit((hero.ActorPosition - enemy.ActorPosition).Flat());
        var to = Vector3.Transform(home, Angles.Turn(0, angle, 0));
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
                way += Vectors.Unit(between) * Math.Max(0, Apart - between.Length());
                if (!IsSeenFromTheSide || between.Length() > Hiding)
                    continue;
                var behind = Vector3.Dot(between, home);
                var side = MathF.Abs(behind) > 0.05f ? MathF.Sign(behind) : hero.TeamSlotType.CompareTo(other.TeamSlotType);
                way += home * (side * Math.Max(0, Beside - MathF.Abs(behind)));
            }
        return way;
    }
}
