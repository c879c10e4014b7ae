/*
 * Flies a shot frame by frame. FireProjectile stores who fired it, the target and the hit data,
 * and sets the timers; OnFrame then moves it, strikes what its downward sweep meets, and checks
 * ground, goal and end of life. Strike and those checks leave their verdict in bShutdown and
 * isCreateAreaEX, which OnFrame acts on at its end, so several hits in one frame give one
 * explosion. Subclasses change the flight through UpdateVelocity and the search through
 * PhysicsCastAll. FireProjectile has to run before the first frame, since without hit data OnFrame
 * shuts the projectile down.
 */
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>
/// Something that flies and carries a hit to the pawns in its way; by itself it flies straight. Its template also has a sphere
/// collider, which is its size. Times in the template are milliseconds.
/// </summary>
public class AProjectile : Component
{
    protected const float Millisecond = 0.001f;

    /// <summary>It strikes pawns up to so far above and below it: only the way over the ground has to be aimed.</summary>
    const float SweepHeight = 50;

    /// <summary>
    /// Once strikes a pawn a single time, TickTime again after each tick_time. Overlap counts pawns
    /// and shows the hit but does not hand it to them; NonHit does not look for pawns at all.
    /// </summary>
    public ProjHitType hitType = ProjHitType.Once;
    public float tick_time = 500;
    public ProjLifeType lifeType;
    /// <summary>
    /// life_distance counts only for the lifeType Distance, life_time for the rest. During
    /// begin_delay_time it neither flies nor strikes nor ages.
    /// </summary>
    public float life_distance = 10,
        life_time = 5000,
        begin_delay_time;

    /// <summary>It passes through all but the target that it was fired at.</summary>
    public bool is_only_target;

    public float speed = 3,
        acceleration = 1,
        min_speed = 1,
        max_speed = 10;

    /// <summary>It ends after so many pawns; with 0 or less it pierces.</summary>
    public int hit_count = -1;

    /// <summary>It ends on the ground.</summary>
    public bool is_trace_ground = true;

    /// <summary>Its speed follows a curve over the seconds of its flight instead of growing.</summary>
    public bool isUsingCurveSpeed;
    public float curveSpeedRate = 1;
    public Curve curveLaneSpeed = new();

    public SceneObject? fly_fx_prefab,
        hit_fx_prefab,
        shutdown_fx_prefab;
    public Vector3 fly_fx_scale = Vector3.One,
        hit_fx_scale = Vector3.One,
        shutdown_fx_scale = Vector3.One;
    public AudioClip? fly_sound,
        hit_sound,
        shutdown_sound;

    /// <summary>Where on a pawn the hit shows; without a bone it shows at the projectile.</summary>
    public string hit_target_bone = "";

    /// <summary>Goes off wherever it strikes a pawn, the ground or its goal.</summary>
    public SceneObject? area_explosion_prefab;
    public bool is_create_areaex_ground = true;

    /// <summary>The explosion goes off once instead, when the projectile ends.</summary>
    public bool is_create_areaex_shutdown;

    /// <summary>It also strikes pawns that stand between who fires it and where it starts.</summary>
    public bool is_check_instigator_collision;
    public float check_instigator_collision_width = 0.5f,
        check_instigator_collision_height = 5;

    /// <summary>
    /// Shared by all projectiles; Strike empties both. Nothing called from OnTakeHitted may lead
    /// into another Strike, which would change struck under the loop.
    /// </summary>
    static readonly List<Hit> swept = [];
    static readonly List<APawn> struck = [];

    readonly List<APawn> hittedActors = [];
    AudioSource? myAudio;
    /// <summary>
    /// is_enable_instigator_collision tells that the check near the instigator has been made, not
    /// that it is wanted.
    /// </summary>
    bool is_enable_instigator_collision,
        isDrawShutdownFX;
    int currentHitCount,
        spawnCountKey;
    float lifeElapsedTime,
        remainingLifeTime = -1,
        remainingBeginTime = -1,
        currentTickTime;
    float stiffenBlendInTime,
        stiffenFlowBlendInTime,
        stiffenDuration = -1;
    float defaultScaleRate = 1;

    /// <summary>What the present frame has come to.</summary>
    bool bShutdown,
        isCreateAreaEX;

    public APawn? instigatorPawn => instigator as APawn;
    public APawn? targetPawn => target as APawn;
    public float currentSpeed { get; protected set; }
    public float currentDistance { get; private set; }
    public Vector3 fireDirection { get; protected set; }
    public bool IsActiveStiffen => stiffenDuration > 0;

    protected AAnimActor? instigator
    {
        // An actor that is no longer alive as an object reads as null, so plain null tests are
        // enough in the rest of the class.
        get => field.Alive();
        private set;
    }
    protected AActor? target
    {
        get => field.Alive();
        private set;
    }
    protected FHitData? hitData { get; private set; }
    protected SceneObject? myFlyFX { get; set; }
    protected Vector3 firePosition { get; private set; }
    protected int instigatorLayer { get; private set; }
    protected float deltaTime { get; private set; }
    protected float stiffenSpeedRate { get; private set; } = 1;

    /// <summary>It has arrived where it was steering to.</summary>
    protected bool isGoal { get; set; }

    /// <summary>As in the template.</summary>
    protected float ColliderRadius { get; private set; }

    /// <summary>
    /// ColliderRadius is not touched by the transform's scale, so the custom rate comes in here:
    /// 0.25 at rate 2 sweeps with 0.5.
    /// </summary>
    float Radius => ColliderRadius * defaultScaleRate;

    public override void OnCreated()
    {
        if (Get<SphereCollider>() is { } sphere)
        {
            sphere.IsTrigger = true;
            ColliderRadius = sphere.Radius;
        }
        if (Get<Body>() is { } body)
        {
            body.IsKinematic = true;
            body.UseGravity = false;
        }
        myAudio = Get<AudioSource>();
    }

    public override void OnDestroyed()
    {
        hitData?.UnUseHitData();
        hitData = null;
        instigator = null;
        target = null;
        hittedActors.Clear();
    }

    /// <param name="inHitData">Belongs to the projectile from now on.</param>
    public virtual void FireProjectile(AAnimActor inInsitigator, Vector3 newDirection, AActor? inTarget, FHitData inHitData)
    {
        instigator = inInsitigator;
        fireDirection = newDirection;
        hitData = inHitData;
        SetTarget(inTarget);
        firePosition = Transform.Position;
        currentSpeed = speed;
        // The shift binds before the |, so this is the bit of the instigator's own layer together
        // with the skill layer. It only narrows the sweep; IsTargetHit decides who is struck.
        instigatorLayer = 1 << inInsitigator.Object.Layer | Layers.Mask(UGameStatices.CONST_LAYER_ACTOR_SKILL);
        remainingLifeTime = life_time * Millisecond;
        remainingBeginTime = begin_delay_time * Millisecond;
        AttachFlyFX(fly_fx_prefab, fly_fx_scale);
        if (fly_sound != null)
        {
            myAudio ??= Object.Add<AudioSource>();
            myAudio.Clip = fly_sound;
            myAudio.Loop = true;
            myAudio.Volume = UClientGameDataUtil.clientData.effectVolume;
            myAudio.Play();
        }
        if (!inHitData.isCustomScale)
            return;
        defaultScaleRate = inHitData.customScaleRate;
        Transform.LocalScale *= defaultScaleRate;
    }

    protected void AttachFlyFX(SceneObject? template, Vector3 scale)
    {
        if (!template.Lives())
            return;
        scale *= template.Transform.LocalScale;
        myFlyFX = UGameStatices.SpawnAttachEffect(template, Object, Name, Vector3.Zero, Quaternion.Identity, scale);
    }

    // --- its target ---

    protected void SetTarget(AActor? newTarget)
    {
        target = newTarget;
        spawnCountKey = (newTarget as AMonsterPawn)?.spawnCountKey ?? 0;
    }

    /// <summary>A monster that has come out of the pool again since is another one.</summary>
    public bool IsSameTarget() =>
        targetPawn is AMonsterPawn monster ? monster.spawnCountKey == spawnCountKey : targetPawn != null;

    public bool IsTargetOn() => targetPawn is { IsDeath: false } && IsSameTarget();

    /// <summary>
    /// With the instigator gone the condition gives null, and null != false is true, so a shot in
    /// flight keeps striking. A pawn in hittedActors stays out until UpdateTickTime clears the
    /// list.
    /// </summary>
    public virtual bool IsTargetHit(APawn inHitPawn) =>
        inHitPawn.IsTakeHittable
        && hitData != null
        && instigatorPawn?.TargetTypeCondition(hitData.targetType, inHitPawn) != false
        && !hittedActors.Contains(inHitPawn);

    // --- a frame ---

    public override void OnFrame()
    {
        var battle = UGameplayInfo.instance;
        // The && binds first: it gives up without hit data, or when neither instigator nor battle
        // is left. From here on battle is not null whenever instigator is, and the choice of
        // deltaTime below relies on that.
        if (hitData == null || instigator == null && battle == null)
        {
            Shutdown();
            return;
        }
        if (Clock.Scale == 0)
            return;
        deltaTime = instigator?.InGameActorDeltaTime ?? battle!.ActorDeltaTime;
        if (remainingBeginTime > 0)
        {
            remainingBeginTime -= deltaTime;
            return;
        }
        if (IsActiveStiffen)
            UpdateStiffen();

        // A leftover isCreateAreaEX would set off an explosion in every later frame.
        bShutdown = false;
        isCreateAreaEX = false;
        FlyAndStrike();
        // Skipped when the hit count has ended it, so isDrawShutdownFX stays false and the end
        // effect shows only after landing, arriving or running out of life.
        if (!bShutdown)
        {
            var hasLanded = is_trace_ground && TraceGround() || isGoal;
            isCreateAreaEX |= hasLanded;
            bShutdown = hasLanded || CheckShutdown();
            isDrawShutdownFX = bShutdown;
        }
        if (isCreateAreaEX && !is_create_areaex_shutdown)
            SpawnAreaExplosion();
        if (bShutdown)
            Shutdown();
        else if (hitType == ProjHitType.TickTime && tick_time > 0)
            UpdateTickTime();
    }

    void FlyAndStrike()
    {
        var strikes = hitType != ProjHitType.NonHit;
        // Made once, in the first frame of flight and before the first step.
        if (strikes && is_check_instigator_collision && !is_enable_instigator_collision)
        {
            is_enable_instigator_collision = true;
            TraceHitFirstInstigatorDistance();
        }
        UpdateVelocity();
        if (strikes && !bShutdown)
            TraceHit();
    }

    void UpdateTickTime()
    {
        currentTickTime += deltaTime;
        // The tick starts again at 0 and loses what was overshot, so with tick_time 500 the same
        // pawn is struck a little less often than twice a second.
        if (currentTickTime <= tick_time * Millisecond)
            return;
        hittedActors.Clear();
        currentTickTime = 0;
    }

    /// <summary>Only the first stop of a projectile waits for its blend.</summary>
    protected virtual void UpdateStiffen()
    {
        // stiffenFlowBlendInTime is not set back, hence the single wait. The slow rate already
        // holds meanwhile: with a blend of 0.05, a duration of 0.1 and frames of 0.02 s, three
        // frames wait (0.02, 0.04, 0.06) and about five more count down.
        if (stiffenFlowBlendInTime <= stiffenBlendInTime)
        {
            stiffenFlowBlendInTime += deltaTime;
            return;
        }
        stiffenDuration -= deltaTime;
        if (!IsActiveStiffen)
            stiffenSpeedRate = 1;
    }

    // --- flying ---

    protected virtual void UpdateVelocity() => Transform.Position += fireDirection * Advance();

    /// <summary>Brings speed and distance up to date, and answers the metres of this frame.</summary>
    protected float Advance()
    {
        // Each call speeds up and adds distance, so a second call in a frame would count double. A
        // slowed step counts as slowed: speed 10 over 0.02 s at rate 0.01 adds 0.002, not 0.2.
        UpdateCurrentSpeed();
        var step = currentSpeed * deltaTime * stiffenSpeedRate;
        currentDistance += step;
        return step;
    }

    protected virtual void UpdateCurrentSpeed()
    {
        if (!isUsingCurveSpeed)
        {
            Accelerate();
            return;
        }
        // Held at the curve's end, so a longer flight keeps the last speed. min_speed and
        // max_speed do not bind a curve.
        lifeElapsedTime = Math.Min(lifeElapsedTime + deltaTime, curveLaneSpeed.Length);
        currentSpeed = curveSpeedRate * curveLaneSpeed.At(lifeElapsedTime);
    }

    protected void Accelerate()
    {
        // Speed 3 with acceleration 1 over 0.5 s gives 3.5. The cap is tested first, so a
        // min_speed above max_speed still gives an answer, where Math.Clamp would throw.
        var wanted = currentSpeed + acceleration * deltaTime;
        currentSpeed = wanted > max_speed ? max_speed : Math.Max(wanted, min_speed);
    }

    protected virtual bool TraceGround() => Physics.CheckSphere(Transform.Position, Radius, UGameStatices.global_BaseMapLayer);

    protected virtual bool CheckShutdown()
    {
        if (lifeType == ProjLifeType.Distance)
            return currentDistance > life_distance;
        remainingLifeTime -= deltaTime;
        return remainingLifeTime < 0;
    }

    // --- striking ---

    protected virtual List<Hit> PhysicsCastAll() => SweepDown(Radius, SweepHeight);

    /// <summary>All that a sphere touches from so far above the projectile to so far below it.</summary>
    protected List<Hit> SweepDown(float radius, float height) =>
        Physics.SweepSphere(
            Transform.Position + Vector3.UnitY * height,
            radius,
            -Vector3.UnitY,
            2 * height,
            instigatorLayer,
            swept
        );

    protected virtual void TraceHit() => Strike(PhysicsCastAll());

    protected virtual void TraceHitFirstInstigatorDistance()
    {
        if (instigatorPawn is not { } pawn)
            return;
        // The box reaches from the start back to the instigator. At 2 metres apart, with the
        // starting width and height, it is 0.5 by 5 by 2, centred 1 metre along the way, lifted by
        // 50 and swept down by 100; SweepBox is given half the size.
        var way = pawn.ActorCenterPosition - firePosition;
        var size = new Vector3(check_instigator_collision_width, check_instigator_collision_height, way.Length());
        var above = firePosition + way / 2 + Vector3.UnitY * SweepHeight;
        Strike(Physics.SweepBox(above, size / 2, Angles.Look(way), -Vector3.UnitY, 2 * SweepHeight, instigatorLayer, swept));
    }

    void Strike(List<Hit> found)
    {
        if (hitData is not { } hit)
            return;
        struck.Clear();
        foreach (var met in found)
        {
            // Under is_only_target a target that is missing or gone matches no pawn, so nothing is
            // struck.
            if (met.Collider.Get<APawn>() is not { } pawn || !IsTargetHit(pawn) || is_only_target && pawn != target)
                continue;
            hit.hitPosition = Transform.Position;
            if (hitType != ProjHitType.Overlap)
                struck.Add(pawn);
            hittedActors.Add(pawn);
            PlayHitFX(pawn);
            isCreateAreaEX = true;
            // With hit_count 2 the first pawn gives 1 >= 2, which is false, and the second ends
            // it; the break leaves later finds unstruck. The count runs over the whole flight.
            bShutdown = hit_count > 0 && ++currentHitCount >= hit_count;
            if (bShutdown)
                break;
        }
        found.Clear();
        if (struck.Count == 0)
            return;
        hit.hitCount = struck.Count;
        foreach (var pawn in struck)
            pawn.OnTakeHitted(hit);
        struck.Clear();
        if (!bShutdown && hit is { isStiffenTiming: true, targetType: ETargetType.Target_Enemy })
            StartStiffen();
    }

    void StartStiffen()
    {
        // No battle, no tuning, or a duration of 0 or less means no stop.
        if (UGameplayInfo.instance?.gameplayRes is not { stiffenDuration: > 0 } tuning)
            return;
        stiffenBlendInTime = tuning.stiffenBlendInTime;
        stiffenDuration = tuning.stiffenDuration;
        stiffenSpeedRate = tuning.stiffenSpeedRate;
    }

    protected virtual void PlayHitFX(APawn? inHitTarget)
    {
        if (hit_fx_prefab.Lives())
        {
            // Without a name, or when the pawn yields no such bone, the effect falls back to the
            // projectile's own position.
            var bone = UGameStatices.IsNullString(hit_target_bone) ? null : inHitTarget?.GetBoneTransform(hit_target_bone);
            var scale = Transform.LocalScale * hit_fx_prefab.Transform.LocalScale * hit_fx_scale;
            UGameStatices.SpawnEffect(hit_fx_prefab, (bone ?? Transform).Position, Transform.Rotation, scale);
            hitData?.isDrawDefaultHitEffect = false;
        }
        UGameStatices.Play2DSound(hit_sound);
    }

    // --- its end ---

    protected virtual void SpawnAreaExplosion()
    {
        if (instigatorPawn is not { } pawn || !area_explosion_prefab.Lives() || hitData == null)
            return;
        // Otherwise it goes off at the front edge: radius 0.5 puts it 0.5 ahead. A goal is already
        // the exact place.
        var place = isGoal ? Transform.Position : Transform.Position + fireDirection * Radius;
        // The explosion gets hit data of its own, because the projectile gives its own back in
        // OnDestroyed, perhaps while the explosion still lasts.
        var hit = FHitData.UseHitDataPool(pawn, place, hitData);
        var isSpawned = pawn.SpawnAreaExplosion(
            area_explosion_prefab,
            place,
            Vector3.Zero,
            hit,
            isAutoTarget: false,
            is_create_areaex_ground,
            isNotifyCall: false,
            EAreaExplosionPositionType.None
        );
        // Nobody has taken it over, so it is handed back here.
        if (!isSpawned)
            hit.UnUseHitData();
    }

    public virtual void Shutdown()
    {
        myAudio?.Stop();
        if (isDrawShutdownFX && shutdown_fx_prefab.Lives())
        {
            var scale = shutdown_fx_prefab.Transform.LocalScale * shutdown_fx_scale;
            UGameStatices.SpawnEffect(shutdown_fx_prefab, Transform.Position, Transform.Rotation, scale);
        }
        UGameStatices.Play2DSound(shutdown_sound);
        // Has to come before the object is destroyed, as OnDestroyed gives up the hit data and the
        // instigator that the explosion needs.
        if (is_create_areaex_shutdown)
            SpawnAreaExplosion();
        World.Destroy(Object);
    }
}

/// <summary>
/// Adds nothing to the base: the plain straight flight as a type of its own.
/// </summary>
public sealed class AProj_Straight : AProjectile;
