using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>Beside an <see cref="AProj_Homing"/>: how it flies, steers and looks once it is near its target.</summary>
public sealed class HomingApproach : Component
{
    public float check_distance = 3;
    public SceneObject? fly_fx_prefab;
    public Vector3 fly_fx_scale = Vector3.One;
    public float exact_delay_time = 230,
        exact_Percent = 60,
        exact_add_time = 1000,
        exact_add_Percent = 5;
    public float speed = 3,
        acceleration = 1,
        min_speed = 1,
        max_speed = 10;

    /// <summary>It has taken over.</summary>
    public bool isActive { get; set; }

    public override void OnDestroyed() => fly_fx_prefab = null;
}

/// <summary>Steers towards where it last saw its target, and ends there. Unlike the others it has to meet pawns in height too.</summary>
public sealed class AProj_Homing : AProjectile
{
    /// <summary>Where it looks for a target of its own.</summary>
    public enum RandomType
    {
        None,
        Angle_180,
        Angle_360,
    }

    /// <summary>It flies straight at first.</summary>
    public float homing_delay_time = 1000;

    /// <summary>It stops steering for good; 0 for never.</summary>
    public float homing_end_time;

    /// <summary>It corrects its course so often, by this share of the turn.</summary>
    public float exact_delay_time = 230,
        exact_Percent = 60;

    /// <summary>The share grows so often, by so much; a time of 0 for never.</summary>
    public float exact_add_time = 1000,
        exact_add_Percent = 5;
    public RandomType search_type;
    public float search_distance = 5;

    HomingApproach? homingApproach;
    bool enableCalcHoming;
    float groundPosY;

    // Seconds left.
    float delayDuration,
        endDuration,
        exactDuration,
        exactAddDuration;

    public Vector3 lastDestination { get; private set; }

    public override void FireProjectile(AAnimActor inInsitigator, Vector3 newDirection, AActor? inTarget, FHitData inHitData)
    {
        base.FireProjectile(inInsitigator, newDirection, inTarget, inHitData);
        delayDuration = homing_delay_time * Millisecond;
        endDuration = homing_end_time * Millisecond;
        exactAddDuration = exact_add_time * Millisecond;
        if (instigatorPawn is { } pawn && search_type != RandomType.None)
            SetTarget(SearchAngle(pawn, search_type == RandomType.Angle_180 ? 90 : 180));
        if (target != null)
            lastDestination = target.ActorCenterPosition;
        else if (instigatorPawn?.MySkillSystem is { IsActiveSkill: true } skills)
            lastDestination = skills.SkillTargetPosition;
        // With nowhere to go it flies on, instead of turning to the world's origin.
        enableCalcHoming = !Vectors.IsZero(lastDestination);
        groundPosY = inInsitigator.ActorPosition.Y;
        homingApproach = Get<HomingApproach>();
    }

    APawn? SearchAngle(APawn from, float inHalfAngle)
    {
        var candidates = new List<APawn>();
        foreach (var body in Physics.OverlapSphere(from.ActorPosition, search_distance, instigatorLayer))
            if (
                body.Get<APawn>() is { } pawn
                && pawn != from
                && IsTargetHit(pawn)
                && Vectors.Angle(from.ActorDirection, Vectors.Unit(pawn.ActorPosition - from.ActorPosition)) <= inHalfAngle
            )
                candidates.Add(pawn);
        return candidates.Count > 0 ? candidates[Rng.Int(0, candidates.Count)] : null;
    }

    protected override void UpdateVelocity()
    {
        if (endDuration > 0)
        {
            endDuration -= deltaTime;
            enableCalcHoming &= endDuration > 0;
        }
        if (enableCalcHoming)
            UpdateHoming();
        else
            fireDirection = fireDirection.Flat();
        // It speeds up twice in a frame: here for the test of arrival, and again for the step.
        Accelerate();
        var step = deltaTime * currentSpeed * stiffenSpeedRate;
        isGoal = enableCalcHoming && Vector3.Distance(Transform.Position, lastDestination) < step;
        if (isGoal)
            Transform.Position = lastDestination;
        else
            base.UpdateVelocity();
    }

    void UpdateHoming()
    {
        if (delayDuration > 0)
        {
            delayDuration -= deltaTime;
            return;
        }
        if (exact_add_time > 0 && (exactAddDuration -= deltaTime) < 0)
        {
            exactAddDuration = exact_add_time * Millisecond;
            exact_Percent = Math.Min(exact_Percent + exact_add_Percent, 100);
        }
        UpdateHomingApproach();
        exactDuration -= deltaTime;
        if (exactDuration > 0)
            return;
        exactDuration = exact_delay_time * Millisecond;
        lastDestination = IsTargetOn() ? target!.ActorCenterPosition : lastDestination with { Y = groundPosY };
        var wanted = Angles.Look(lastDestination - Transform.Position);
        Transform.Rotation = Angles.Blend(Angles.Look(fireDirection), wanted, exact_Percent / 100);
        fireDirection = Transform.Forward;
    }

    void UpdateHomingApproach()
    {
        if (homingApproach is not { isActive: false } approach || target == null)
            return;
        if (Vector3.Distance(Transform.Position, target.ActorCenterPosition) > approach.check_distance)
            return;
        approach.isActive = true;
        currentSpeed = speed = approach.speed;
        acceleration = approach.acceleration;
        min_speed = approach.min_speed;
        max_speed = approach.max_speed;
        exact_delay_time = approach.exact_delay_time;
        exact_Percent = approach.exact_Percent;
        exact_add_time = approach.exact_add_time;
        exact_add_Percent = approach.exact_add_Percent;
        if (!myFlyFX.Lives() || approach.fly_fx_prefab == null)
            return;
        World.Destroy(myFlyFX);
        AttachFlyFX(approach.fly_fx_prefab, approach.fly_fx_scale);
    }

    protected override List<Hit> PhysicsCastAll() => SweepDown(ColliderRadius, ColliderRadius);
}
