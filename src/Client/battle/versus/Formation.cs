using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>
/// Keeps two parties readable. All heroes go for the other leader and would end up in one heap, so between its skills each edges
/// towards a post: on its party's side, the partners on the flanks, and as far from its enemy as its weapon reaches.
/// </summary>
static class Formation
{
    /// <summary>Metres a second for each metre that a hero is off its post.</summary>
    const float Edging = 1.8f;

    // Degrees between a partner and its leader, as the enemy sees them.
    const float FlankAngle = 38,
        ShooterAngle = 10;

    // Metres between the bodies of a hero who shoots and its enemy.
    const float NearestShot = 3.4f,
        FarthestShot = 4.2f;

    /// <summary>The share of its slack that a hero keeps, so that it needn't follow at every step of its enemy.</summary>
    const float KeptSlack = 0.3f;

    /// <param name="home">On the ground, towards the party's own end of the field.</param>
    public static void Keep(ARemotePawn?[] party, Vector3 home)
    {
        foreach (var hero in party)
            if (hero is { IsTagRemote: false, MyMovementForNav: { IsBound: false } movement } && IsExchangingBlows(hero))
                if (hero.GetEnemy() is ARemotePawn enemy)
                {
                    var way = (PostOf(hero, enemy, home) - hero.ActorPosition).Flat();
                    movement.ApplyRootMotion(way * Math.Min(1, Edging * hero.InGameActorDeltaTime));
                }
    }

    static bool IsExchangingBlows(ARemotePawn hero) =>
        hero.MyVuzuAI?.currentAIState is EVuzuAIState.VuzuAI_Attack or EVuzuAIState.VuzuAI_AttackWait;

    static float ReachOf(ARemotePawn hero) =>
        hero.MyVuzuAI is { } ai ? ai.distanceMaintenanceEnemy + ai.slackEnemyDistance * (1 - KeptSlack) : 0;

    static Vector3 PostOf(ARemotePawn hero, ARemotePawn enemy, Vector3 home)
    {
        var bodies = hero.NavRadius + enemy.NavRadius;
        var gap = UGameStatices.GetDistance2D(hero.ActorPosition, enemy.ActorPosition) - bodies;
        var reach = ReachOf(hero);
        var shoots = reach > FarthestShot;
        var wanted = shoots ? Math.Clamp(gap, NearestShot, FarthestShot) : reach;
        // A leader doesn't back out of the other's reach, or the two would chase each other over the field.
        if (hero.IsLeaderRemote && wanted > gap)
            wanted = Math.Max(gap, Math.Min(wanted, ReachOf(enemy)));
        var angle = hero.TeamSlotType switch
        {
            ETeamSlotType.TeamSlot_Leader => 0,
            ETeamSlotType.TeamSlot_Secondary_1 => shoots ? ShooterAngle : FlankAngle,
            _ => shoots ? -ShooterAngle : -FlankAngle,
        };
        return enemy.ActorPosition + Vector3.Transform(home, Angles.Turn(0, angle, 0)) * (bodies + wanted);
    }
}
