/*
 * Finds pawns around the owner of an action and strikes them directly, or lets the skill react to
 * them. UNotify_Hit and UNotify_TargetCheck search on every tick of their window: physics collects
 * bodies in a static list, and HitSector narrows a sphere down to a sector. UNotify_TargetHit
 * strikes a single pawn at one frame, and UNotify_TargetPosition only sets the skill's target
 * anew. A hit comes from the FHitData pool, is passed to OnTakeHitted and goes back in the same
 * call.
 */
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>A piece of a ring on the ground, between two distances from its centre and to both sides of a direction.</summary>
/// <param name="HalfAngle">In degrees.</param>
readonly record struct HitSector(Vector3 Centre, float Near, float Far, Vector3 Aim, float HalfAngle)
{
    /// <summary>The pawn's middle lies in it, or a corner of the box around its body.</summary>
    public bool Touches(APawn pawn, Collider body)
    {
        // Min, Max and the two mixed points are the four corners of the box seen from above;
        // height doesn't matter, since Holds flattens every point.
        var box = body.Bounds;
        var radius = pawn.HitRadius;
        return Holds(pawn.ActorPosition, radius)
            || Holds(box.Min, radius)
            || Holds(box.Max, radius)
            || Holds(box.Min with { Z = box.Max.Z }, radius)
            || Holds(box.Max with { Z = box.Min.Z }, radius);
    }

    bool Holds(Vector3 point, float radius)
    {
        // The radius widens the ring at both edges but not the angle: with Near 2, Far 5 and a
        // radius of 0.5, distances from 1.5 to 5.5 count. A HalfAngle of 45 covers 90 degrees in
        // all.
        var way = (point - Centre).Flat();
        var distance = way.Length();
        return distance - radius <= Far && distance + radius >= Near && Vectors.Angle(Aim, Vectors.Unit(way)) <= HalfAngle;
    }
}

/// <summary>Strikes whoever is in a zone before the attacker while the window is open, each once in an action.</summary>
public sealed class UNotify_Hit : UAnimNotify<NotifyHit>
{
    const float BoxHalfHeight = 2;

    static readonly List<Collider> bodies = [];
    /// <summary>
    /// Filled by FindStruck and emptied by NotifyTick. All instances share it, so OnTakeHitted must
    /// not lead into another tick of this class: changing a list while it is being enumerated
    /// throws.
    /// </summary>
    static readonly List<APawn> struck = [];

    public override void NotifyTick(AAnimActor owner, float prevFrame, float currentFrame)
    {
        if (StrikerOf(owner) is not { } instigator)
            return;
        var origin = owner.ActorPosition;
        var rotation = owner.ActorRotation;
        var facing = owner.ActorDirection;
        // The zone follows the head sideways and in its turn, but keeps the owner's height, so
        // that it stays at the level of the ground.
        if (Data.bUseHeadRotation && owner.MyAnimComp is { RotateTargetBone: { } head } player)
        {
            origin = head.Position with { Y = origin.Y };
            rotation = player.RotateTargetRotation;
            facing = Vectors.Unit(player.RotateTargetDirectionCurrent);
        }
        var scale = owner.ActorScale;
        // The offset is turned first and then scaled by axis; both distances take the X scale, and
        // the angle none. At scale 2, a FarDistance of 3 reaches 6.
        var zone = new HitSector(
            origin + Vector3.Transform(new Vector3(Data.offsetX, Data.offsetY, Data.offsetZ), rotation) * scale,
            Data.NearDistance * scale.X,
            Data.FarDistance * scale.X,
            Vector3.Transform(facing, Angles.Turn(0, Data.CenterAngle, 0)),
            Data.Angle
        );
        FindStruck(owner, instigator, zone);
        if (struck.Count == 0)
            return;

        // Drawn only once somebody is struck. All of them share this one hit, and hitCount is set
        // before the loop so that each sees the full number: with three struck, the first already
        // reads 3.
        var hit = FHitData.UseHitDataPool(instigator, origin, owner.ActiveSkillTableID, Data);
        hit.hitCount = struck.Count;
        foreach (var pawn in struck)
            pawn.OnTakeHitted(hit);
        struck.Clear();
        // Asked once for the whole tick, however many pawns were struck.
        if (hit is { isStiffenTiming: true, targetType: ETargetType.Target_Enemy })
            instigator.StartHitStop();
        // Must come after the last use of the hit, since the pool may hand the same object out
        // again.
        hit.UnUseHitData();
    }

    void FindStruck(AAnimActor owner, APawn instigator, in HitSector zone)
    {
        var layer = APawn.StrikeLayersOf(owner);
        if (Data.bCollisionBoxShape)
        {
            // A box takes the angle for half its width, in metres.
            var halfLength = (zone.Aim * (zone.Far - zone.Near)).Length() / 2;
            // With Near 1, Far 5 and an Aim of length 1, the half length is 2 and the middle lies
            // 3 ahead of the centre, so the box spans 1 to 5.
            var middle = zone.Centre + zone.Aim * (zone.Near + halfLength);
            Physics.OverlapBox(middle, new Vector3(Data.Angle, BoxHalfHeight, halfLength), Angles.Look(zone.Aim), layer, bodies);
        }
        else
            Physics.OverlapSphere(zone.Centre, zone.Far, layer, bodies);

        struck.Clear();
        foreach (var body in bodies)
        {
            if (body.Get<APawn>() is not { } pawn || !MayStrike(owner, instigator, pawn))
                continue;
            // The overlap alone decides for a box. The sphere reaches all round and ignores Near,
            // so its bodies still have to pass the sector test.
            if (!Data.bCollisionBoxShape && !zone.Touches(pawn, body))
                continue;
            owner.IsHitted = true;
            // Noted before the next body is looked at, so a pawn with several colliders is struck
            // once, and later ticks pass it over through MayStrike.
            owner.AddHitNotifyToActor(this, pawn);
            struck.Add(pawn);
        }
        bodies.Clear();
    }

    bool MayStrike(AAnimActor owner, APawn instigator, APawn pawn)
    {
        // The attacker is ruled out here only when enemies are the target; for other kinds
        // TargetTypeCondition decides whether it may strike itself.
        var targets = (ETargetType)Data.targetType;
        return (targets != ETargetType.Target_Enemy || pawn != instigator)
            && pawn.IsTakeHittable
            && instigator.TargetTypeCondition(targets, pawn)
            && !owner.IsHitNotifyToHittedActor(this, pawn);
    }
}

/// <summary>Strikes the pawn's target when it is within reach, or the pawn itself.</summary>
public sealed class UNotify_TargetHit : UAnimNotify<NotifyTargetHit>
{
    public override void Notify(AAnimActor owner)
    {
        if (owner is not APawn || StrikerOf(owner) is not { } pawn)
            return;
        // Other target types strike nobody. The pawn itself is taken without the tests of
        // EnemyInReach.
        var target = (ETargetType)Data.targetType switch
        {
            ETargetType.Target_Our => pawn,
            ETargetType.Target_Enemy => EnemyInReach(pawn),
            _ => null,
        };
        if (target == null)
            return;
        var hit = FHitData.UseHitDataPool(pawn, pawn.ActorPosition, pawn.ActiveSkillTableID, Data);
        hit.hitCount = 1;
        target.OnTakeHitted(hit);
        if (hit is { isStiffenTiming: true, targetType: ETargetType.Target_Enemy })
            pawn.StartHitStop();
        hit.UnUseHitData();
    }

    APawn? EnemyInReach(APawn pawn)
    {
        // A remote actor in the middle of a skill uses the target of that skill; in every other
        // case the pawn's current enemy is taken.
        var target = pawn is { IsRemoteActor: true, IsActiveSkill: true } ? pawn.MySkillSystem?.SkillTarget : pawn.GetEnemy();
        if (!target.Lives() || !target.IsTakeHittable)
            return null;
        // A negative hitDistance means no limit. Otherwise it grows with the pawn: 3 at scale 2
        // reaches 6.
        var reach = Data.hitDistance * pawn.ActorScale.X;
        var isInReach = Data.hitDistance < 0 || UGameStatices.GetDistanceActor2D(pawn, target, useHitRadius: true) <= reach;
        return isInReach ? target : null;
    }
}

/// <summary>Cuts the loop of a skill short, once in a window, when enough pawns of a kind stand in a zone.</summary>
public sealed class UNotify_TargetCheck : UAnimNotify<NotifyTargetCheck>
{
    static readonly List<Collider> bodies = [];

    /// <summary>
    /// The flag lives on the pawn, not in the notify. Opening a window clears it, and until then a
    /// check that was met silences every other check on that pawn.
    /// </summary>
    public override void Notify(AAnimActor owner) => (owner as APawn)?.IsNotify_TargetCheck = false;

    public override void NotifyTick(AAnimActor owner, float prevFrame, float currentFrame)
    {
        if (owner is not APawn { IsDeath: false, IsNotify_TargetCheck: false } pawn)
            return;
        var scale = pawn.ActorScale;
        // The zone turns the other way than that of a hit.
        var zone = new HitSector(
            pawn.ActorPosition + pawn.Transform.DirectionToWorld(new Vector3(Data.offsetX, Data.offsetY, Data.offsetZ)) * scale,
            Data.NearDistance * scale.X,
            Data.FarDistance * scale.X,
            Vector3.Transform(pawn.ActorDirection, Angles.Turn(0, -Data.CenterAngle, 0)),
            Data.Angle
        );
        // Searches only the pawn's own layer, unlike a hit, which asks StrikeLayersOf.
        Physics.OverlapSphere(zone.Centre, zone.Far, 1 << pawn.Object.Layer, bodies);
        // One met condition is enough. HasEnough reads the shared list, so it may be cleared only
        // after all three.
        var isMet =
            HasEnough(pawn, zone, Data.target_1, Data.count_1)
            || HasEnough(pawn, zone, Data.target_2, Data.count_2)
            || HasEnough(pawn, zone, Data.target_3, Data.count_3);
        bodies.Clear();
        if (!isMet)
            return;
        pawn.MySkillSystem?.OnNotify_TargetCheckImmedEndAnim(Data.animName);
        pawn.IsNotify_TargetCheck = true;
    }

    static bool HasEnough(APawn owner, in HitSector zone, int kind, int needed)
    {
        // A count below 1 marks an unused condition. Without this test it would be met at once and
        // end the loop on the first tick.
        if (needed < 1)
            return false;
        foreach (var body in bodies)
            if (body.Get<APawn>() is { IsGhostMode: false } pawn && IsOfKind(owner, pawn, kind) && zone.Touches(pawn, body))
                needed--;
        return needed <= 0;
    }

    /// <summary>
    /// The switch binds tighter than the &amp;&amp;, so the owner is left out for every kind. Kinds
    /// not listed match nobody, and OnlyTarget matches a single pawn at most.
    /// </summary>
    static bool IsOfKind(APawn owner, APawn pawn, int kind) =>
        pawn != owner
        && (ETargetCheckNotifyType)kind switch
        {
            ETargetCheckNotifyType.Emeny => owner.IsEnemy(pawn),
            ETargetCheckNotifyType.OnlyTarget => pawn == owner.MySkillSystem?.SkillTarget,
            _ => false,
        };
}

/// <summary>What the skill fires from now on aims where its target stands now.</summary>
public sealed class UNotify_TargetPosition : UAnimNotify<NotifyTargetPosition>
{
    public override void Notify(AAnimActor owner)
    {
        if (owner is not APawn { IsDeath: false, MySkillSystem: { IsActiveSkill: true } skills })
            return;
        // Setting the target notes its position.
        if (skills.SkillTarget.Alive() is { IsDeath: false } target && skills.IsSameTarget())
            skills.SkillTarget = target;
    }
}
