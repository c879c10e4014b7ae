using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>A projectile whose whole way is known when it is fired. It ends at the finish, not by distance or time.</summary>
public abstract class APathProjectile : AProjectile
{
    /// <summary>At the height of the feet of who fired it.</summary>
    protected Vector3 finishPosition { get; private set; }
    protected bool bFinished { get; set; }

    public override void FireProjectile(AAnimActor inInsitigator, Vector3 newDirection, AActor? inTarget, FHitData inHitData)
    {
        base.FireProjectile(inInsitigator, newDirection, inTarget, inHitData);
        finishPosition = ChooseFinish() with { Y = inInsitigator.ActorPosition.Y };
    }

    protected virtual Vector3 ChooseFinish() => firePosition + fireDirection * life_distance;

    /// <summary>Flies on, and answers the share of the way over the ground that lies behind it.</summary>
    protected float AdvanceOnPath()
    {
        Advance();
        var length = UGameStatices.GetDistance2D(firePosition, finishPosition);
        if (length > 0 && currentDistance <= length)
            return currentDistance / length;
        bFinished = true;
        return 1;
    }

    protected void MoveTo(Vector3 position, bool looksAhead)
    {
        var step = position - Transform.Position;
        Transform.Position = position;
        if (!looksAhead || Vectors.IsZero(step))
            return;
        fireDirection = Vector3.Normalize(step);
        Transform.Rotation = Angles.Look(fireDirection);
    }

    protected override bool CheckShutdown() => bFinished;
}

/// <summary>Swerves sideways and up along curves over the share of its way.</summary>
public sealed class AProj_Curve : APathProjectile
{
    public Curve curveLaneWidth = new(),
        curveLaneHeight = new();
    public float widthRate,
        heightRate;

    /// <summary>It turns along its way.</summary>
    public bool isUpdateRotation;

    Vector3 orgFireDirection;

    public override void FireProjectile(AAnimActor inInsitigator, Vector3 newDirection, AActor? inTarget, FHitData inHitData)
    {
        base.FireProjectile(inInsitigator, newDirection, inTarget, inHitData);
        orgFireDirection = newDirection;
    }

    protected override void UpdateVelocity()
    {
        var share = AdvanceOnPath();
        var left = new Vector3(-orgFireDirection.Z, 0, orgFireDirection.X);
        // The height at which it was fired counts a second time; templates are drawn with that in mind.
        var height = firePosition.Y + curveLaneHeight.At(share) * heightRate;
        var offset = left * (curveLaneWidth.At(share) * widthRate) + Vector3.UnitY * height;
        MoveTo(Vector3.Lerp(firePosition, finishPosition, share) + offset, isUpdateRotation);
    }
}

/// <summary>Is thrown in an arc to a point on the ground. Its explosion goes off once, where it ends.</summary>
public sealed class AProj_Parabola : APathProjectile
{
    /// <summary>Over the share of its way: 0 is the first height above its start, 1 the second.</summary>
    public Curve animationCurve = new();
    public float fromHeight,
        toHeight = 3;

    /// <summary>It comes down where the skill was aimed, or on the enemy.</summary>
    public bool isTargetPosition = true;

    public override void FireProjectile(AAnimActor inInsitigator, Vector3 newDirection, AActor? inTarget, FHitData inHitData)
    {
        base.FireProjectile(inInsitigator, newDirection, inTarget, inHitData);
        is_create_areaex_shutdown = area_explosion_prefab != null;
    }

    protected override Vector3 ChooseFinish()
    {
        if (!isTargetPosition || instigatorPawn is not { } pawn)
            return base.ChooseFinish();
        return pawn.MySkillSystem is { IsActiveSkill: true } skills
            ? skills.SkillTargetPosition
            : pawn.GetEnemy().Alive()?.ActorPosition ?? base.ChooseFinish();
    }

    protected override void UpdateVelocity()
    {
        var share = AdvanceOnPath();
        var height = firePosition.Y + fromHeight + (toHeight - fromHeight) * animationCurve.At(share);
        if (height <= finishPosition.Y)
        {
            bFinished = true;
            height = finishPosition.Y;
        }
        MoveTo(Vector3.Lerp(firePosition, finishPosition, share) with { Y = height }, looksAhead: true);
    }
}
