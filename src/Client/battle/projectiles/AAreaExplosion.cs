/*
 * Runs a blast from firing to removal. FireAreaExplosion takes over the hit data and sets the
 * timers; OnFrame then resizes, turns and moves it, strikes, and counts down its life, in that
 * order. Without a Body it searches a sphere itself; with one, OnTriggerStay strikes while OnFrame
 * keeps the timers, and OnLate closes a single blow. Both ways go through Take, which notes each
 * pawn in hittedActors so that it is not struck again too early. Buff zones use enter and exit
 * contacts instead. Shutdown takes back the buffs, and OnDestroyed hands back the hit data.
 */
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>
/// A blast, or a zone that lasts: it carries a hit to the pawns in its sphere collider. With a <see cref="Body"/> it goes by the
/// contacts of its collider instead of searching. Times in the template are milliseconds.
/// </summary>
public class AAreaExplosion : Component
{
    const float Millisecond = 0.001f;

    /// <summary>
    /// None and InOutBuff never strike. Once has a single search, or one frame of contacts. TimeHit
    /// clears its list of struck pawns at each interval. Any other type strikes a pawn once in the
    /// whole life of the explosion.
    /// </summary>
    public EAreaExplosionHitType hit_type = EAreaExplosionHitType.Once;
    public float life_time = 3;

    /// <summary>It stops striking after so many pawns; 0 or less for no limit.</summary>
    public int hit_count = -1;

    /// <summary>It ends as soon as it stops striking.</summary>
    public bool is_shutdown_hitdone;
    public EAreaExplosionPositionType position_type;

    /// <summary>It grows by this much, times the curve over the seconds of its life.</summary>
    public float life_scale_add;
    public Curve curveLaneLifeScale = new();

    /// <summary>It turns by so many degrees, times the curve.</summary>
    public float life_rotate_add;
    public Curve curveLaneLifeRotate = new();
    public Vector3 curveRotateAxis = Vector3.UnitY;

    public float hit_start_delay_time;

    /// <summary>How often a <see cref="EAreaExplosionHitType.TimeHit"/> strikes the same pawn.</summary>
    public float hit_time = 500;

    public SceneObject? explosion_fx_prefab,
        hit_fx_prefab,
        shutDown_fx_prefab;
    public Vector3 explosion_fx_scale = Vector3.One,
        hit_fx_scale = Vector3.One,
        shutDown_fx_scale = Vector3.One;
    public Vector3 explosion_fx_offset,
        hit_fx_offset,
        shutDown_fx_offset;
    public Vector3 explosion_fx_rotation,
        hit_fx_rotation,
        shutDown_fx_rotation;

    /// <summary>Its effect is turned in the world's axes, not in its own.</summary>
    public bool explosion_fx_fixedRotation;

    /// <summary>Its effect hangs on it, and goes with it.</summary>
    public bool effect_delete;
    public AudioClip? explosion_sound,
        hit_sound;

    /// <summary>
    /// Shared by all explosions and empty between searches. Nothing called while struck is walked
    /// may lead into another ProcessTraceHit, which would change the list under the loop.
    /// </summary>
    static readonly List<Collider> bodies = [];
    static readonly List<APawn> struck = [];

    readonly List<APawn> hittedActors = [],
        hittedInOutBuffPawns = [];
    Body? myRigidbody;
    FHitData? hitData;
    AAnimActor? instigator;
    APawn? targetPawn;
    Vector3 default_localscale;
    Quaternion default_localrotatation;
    float colliderRadius,
        default_localscale_rate = 1,
        life_scale_add_current;
    /// <summary>
    /// The -1 stays until an instigator fires it, so without one the explosion ends in its first
    /// OnFrame.
    /// </summary>
    float elapsedTime,
        remainingLifeTime = -1,
        remainingHitTime,
        hit_start_delay_remainTime;
    int currentHitCount;
    bool isTraceHit,
        hasSearched,
        isShutDown;

    /// <summary>Whom it follows.</summary>
    public EAreaExplosionPositionType PositionType
    {
        get => position_type;
        set => position_type = value;
    }

    /// <summary>Marks the buffs that it gives.</summary>
    public int areaExUniqueID { get; private set; }

    APawn? instigatorPawn => instigator.Alive() as APawn;
    bool IsWaiting => hit_start_delay_remainTime > 0;
    /// <summary>
    /// Buffs are given on entry alone, so only a pawn that enters after the start delay gets them.
    /// </summary>
    bool IsBuffZone => hit_type == EAreaExplosionHitType.InOutBuff && !IsWaiting;

    /// <summary>Of its reach and its end effect.</summary>
    float SizeFactor => default_localscale_rate + life_scale_add_current;

    public override void OnCreated()
    {
        default_localscale = Transform.LocalScale;
        default_localrotatation = Transform.LocalRotation;
        myRigidbody = Get<Body>();
        if (Get<SphereCollider>() is not { } sphere)
            return;
        sphere.IsTrigger = true;
        // Kept as the template has it; the search multiplies it by SizeFactor. Radius 2 with a
        // custom rate of 1.5 and a growth of 0.5 reaches 2 * 2 = 4.
        colliderRadius = sphere.Radius;
    }

    public override void OnDestroyed()
    {
        // A zone that ends with its scene must not leave its buffs on heroes, who carry them into the next one.
        if (!World.IsQuitting)
            OnHittedPawnToDeleteBuffs();
        hitData?.UnUseHitData();
        hitData = null;
        instigator = null;
        targetPawn = null;
        hittedActors.Clear();
    }

    /// <param name="inHitData">Belongs to the explosion from now on.</param>
    public virtual void FireAreaExplosion(AAnimActor? inInstigator, AActor? inTargetActor, FHitData inHitData)
    {
        // Taken before the test for an instigator, so that OnDestroyed hands it back even when the
        // firing goes no further.
        hitData = inHitData;
        if (inInstigator == null)
            return;
        areaExUniqueID = (int)Sequence;
        instigator = inInstigator;
        targetPawn = inTargetActor as APawn;
        isTraceHit = hit_type is not (EAreaExplosionHitType.None or EAreaExplosionHitType.InOutBuff);
        inHitData.hitPosition = Transform.Position;
        // The start delay is not added to the life: 1000 with a delay of 400 leaves about 0.6 s
        // for striking.
        remainingLifeTime = life_time * Millisecond;
        remainingHitTime = hit_time * Millisecond;
        hit_start_delay_remainTime = hit_start_delay_time * Millisecond;
        PlayEffect();
        if (!inHitData.isCustomScale)
            return;
        default_localscale_rate = inHitData.customScaleRate;
        Transform.LocalScale *= default_localscale_rate;
        // The new scale becomes the base for growth; without this, the next frame of growth would
        // drop back to the template's scale.
        default_localscale = Transform.LocalScale;
    }

    // --- a frame ---

    public override void OnFrame()
    {
        // The instigator's own clock counts first, then the battle's, then the world's, so a zone
        // still ages and ends after its instigator is gone.
        var passed = instigator.Alive()?.InGameActorDeltaTime ?? UGameplayInfo.instance?.ActorDeltaTime ?? (float)Clock.Delta;
        elapsedTime += passed;
        if (life_scale_add != 0)
        {
            // A total and not a step, so growth does not pile up: with life_scale_add 2 and the
            // curve at 0.5, each axis is the base plus 1.
            life_scale_add_current = life_scale_add * curveLaneLifeScale.At(elapsedTime);
            Transform.LocalScale = default_localscale + new Vector3(life_scale_add_current);
        }
        if (life_rotate_add != 0)
        {
            var angle = life_rotate_add * curveLaneLifeRotate.At(elapsedTime) * Angles.ToRadians;
            Transform.LocalRotation =
                default_localrotatation * Quaternion.CreateFromAxisAngle(Vectors.Unit(curveRotateAxis), angle);
        }
        hit_start_delay_remainTime = Math.Max(0, hit_start_delay_remainTime - passed);
        ProcessUpdatePosition();
        if (isTraceHit)
            ProcessTraceHit(passed);
        remainingLifeTime -= passed;
        // Comes after striking, so the last frame still counts, and a search that has just stopped
        // the striking can end it in this same frame.
        if (remainingLifeTime < 0 || isShutDown)
            Shutdown();
    }

    public override void OnLate()
    {
        // For a single blow with a Body: the contacts of a whole frame are let through before it
        // stops. Without a Body the search has already stopped it.
        if (hit_type == EAreaExplosionHitType.Once && isTraceHit && hasSearched)
            StopStriking();
    }

    void ProcessUpdatePosition()
    {
        var followed = position_type switch
        {
            EAreaExplosionPositionType.TraceInstigator => instigatorPawn,
            EAreaExplosionPositionType.TraceTarget => targetPawn.Alive(),
            _ => null,
        };
        if (followed is not { IsDeath: false })
        {
            // For good: a fallen monster may come out of the pool again somewhere else.
            position_type = EAreaExplosionPositionType.None;
            return;
        }
        Transform.Position = followed.ActorCenterPosition;
        hitData?.hitPosition = Transform.Position;
    }

    // --- striking ---

    void ProcessTraceHit(float passed)
    {
        // Waiting returns before hasSearched is set, so a Once is not used up during its delay.
        if (!instigator.Lives() || IsWaiting || hitData is not { } hit)
            return;
        // No contacts are reported during a pause.
        hasSearched |= Clock.Scale != 0;
        // Counts down only after the delay. The list starts empty, so the first strike comes at
        // once and the next about 0.5 s later with hit_time 500; what a frame overshoots is not
        // carried over.
        if (hit_type == EAreaExplosionHitType.TimeHit && (remainingHitTime -= passed) < 0)
        {
            hittedActors.Clear();
            remainingHitTime = hit_time * Millisecond;
        }
        // From here on OnTriggerStay does the striking; it depends on the timers above as well.
        if (myRigidbody != null)
            return;

        struck.Clear();
        foreach (
            var body in Physics.OverlapSphere(
                Transform.Position,
                SizeFactor * colliderRadius,
                APawn.StrikeLayersOf(instigator),
                bodies
            )
        )
            if (isTraceHit && body.Get<APawn>() is { } pawn && Take(pawn))
                struck.Add(pawn);
        bodies.Clear();
        if (hit_type == EAreaExplosionHitType.Once)
            StopStriking();
        if (struck.Count == 0)
            return;
        // Set before the first OnTakeHitted, which is why the pawns are gathered first: with three
        // struck, each of them sees 3.
        hit.hitCount = struck.Count;
        foreach (var pawn in struck)
            pawn.OnTakeHitted(hit);
        struck.Clear();
        StopInstigator(hit);
    }

    public override void OnTriggerStay(Collider other)
    {
        if (myRigidbody == null || !isTraceHit || IsWaiting || hitData is not { } hit || !instigator.Lives())
            return;
        // The shift binds before the &, so layer 9 tests bit 512. Contacts are not limited to
        // these layers beforehand, as the search is.
        if ((APawn.StrikeLayersOf(instigator) & 1 << other.Object.Layer) == 0)
            return;
        if (other.Get<APawn>() is not { } pawn || !Take(pawn))
            return;
        pawn.OnTakeHitted(hit);
        StopInstigator(hit);
    }

    public bool IsTargetHittable(APawn inTargetPawn) =>
        inTargetPawn.IsTakeHittable && IsMeant(inTargetPawn) && !hittedActors.Contains(inTargetPawn);

    /// <summary>
    /// Once the instigator is gone, or if it is no pawn, nobody is meant; AProjectile.IsTargetHit
    /// decides this the other way.
    /// </summary>
    bool IsMeant(APawn pawn) => hitData != null && instigatorPawn?.TargetTypeCondition(hitData.targetType, pawn) == true;

    /// <summary>Notes and shows that it strikes this pawn, unless it may not.</summary>
    bool Take(APawn pawn)
    {
        if (!IsTargetHittable(pawn))
            return false;
        hittedActors.Add(pawn);
        PlayHitEffect(pawn);
        // Counts strikes, not different pawns, since TimeHit clears the list but not this number.
        // With hit_count 3 the third pawn is still struck, and the cleared isTraceHit keeps out
        // the fourth.
        if (hit_count > 0 && ++currentHitCount >= hit_count)
            StopStriking();
        return true;
    }

    void StopStriking()
    {
        isTraceHit = false;
        isShutDown |= is_shutdown_hitdone;
    }

    void StopInstigator(FHitData hit)
    {
        if (hit is { isStiffenTiming: true, targetType: ETargetType.Target_Enemy })
            instigatorPawn?.StartHitStop();
    }

    // --- a zone that gives its buffs to who stands in it ---

    public override void OnTriggerEnter(Collider other)
    {
        if (!IsBuffZone || hitData is not { } hit || other.Get<APawn>() is not { IsTakeHittable: true } pawn)
            return;
        // The other heroes get their buffs from their leader.
        if (pawn is { IsRemoteActor: true, IsRemoteLeader: false } || !IsMeant(pawn))
            return;
        foreach (var ability in (ReadOnlySpan<FSkillAbilityData?>)[hit._1data, hit._2data, hit._3data])
            if (ability is { IsActiveBuffAbility: true })
                pawn.ApplyAreaExplosionToActiveBuff(instigatorPawn, hit.valueRate, ability, areaExUniqueID, Transform.Position);
        hittedInOutBuffPawns.Add(pawn);
    }

    public override void OnTriggerExit(Collider other)
    {
        // Remove answers true only for a pawn noted on entry, so this needs no further test of the
        // zone's kind.
        if (other.Get<APawn>() is { } pawn && hittedInOutBuffPawns.Remove(pawn))
            pawn.MyActiveSkillBuff?.OnDeleteUniqueIDForBuff(areaExUniqueID);
    }

    void OnHittedPawnToDeleteBuffs()
    {
        foreach (var pawn in hittedInOutBuffPawns)
            if (pawn.Lives() && !pawn.IsDeath)
                pawn.MyActiveSkillBuff?.OnDeleteUniqueIDForBuff(areaExUniqueID);
        hittedInOutBuffPawns.Clear();
    }

    public virtual void Shutdown()
    {
        PlayShutdownEffect();
        // Also empties the list, so the later call from OnDestroyed finds nothing left to take
        // back.
        OnHittedPawnToDeleteBuffs();
        isTraceHit = false;
        isShutDown = false;
        Object.SetActive(false);
        World.Destroy(Object);
    }

    // --- what is seen and heard ---

    protected virtual void PlayEffect()
    {
        var turn = Angles.Turn(explosion_fx_rotation);
        if (!explosion_fx_fixedRotation)
            turn = Transform.Rotation * turn;
        if (effect_delete && explosion_fx_prefab.Lives())
        {
            var scale = explosion_fx_prefab.Transform.LocalScale * explosion_fx_scale;
            UGameStatices.SpawnAttachEffect(explosion_fx_prefab, Object, Name, explosion_fx_offset, turn, scale);
        }
        else
            SpawnLoose(explosion_fx_prefab, Transform.Position, explosion_fx_offset, turn, explosion_fx_scale);
        if (explosion_sound != null)
            Object.GetOrAdd<AudioSource>().PlayOnce(explosion_sound, UClientGameDataUtil.clientData.effectVolume);
    }

    protected virtual void PlayHitEffect(APawn inHitPawn)
    {
        if (hit_fx_prefab.Lives())
        {
            // A pawn right at the centre gives no direction; the effect then faces against the way
            // the pawn looks.
            var outwards = UGameStatices.GetDirection2D(Transform.Position, inHitPawn.ActorPosition);
            var turn =
                Angles.Look(Vectors.IsZero(outwards) ? -inHitPawn.ActorDirection : outwards) * Angles.Turn(hit_fx_rotation);
            SpawnLoose(hit_fx_prefab, inHitPawn.ActorCenterPosition, hit_fx_offset, turn, hit_fx_scale);
            // Take runs before OnTakeHitted, so the flag is already down when the pawn receives
            // the hit.
            hitData?.isDrawDefaultHitEffect = false;
        }
        UGameStatices.Play2DSound(hit_sound);
    }

    void PlayShutdownEffect()
    {
        var turn = Transform.Rotation * Angles.Turn(shutDown_fx_rotation);
        SpawnLoose(shutDown_fx_prefab, Transform.Position, shutDown_fx_offset, turn, shutDown_fx_scale * SizeFactor);
    }

    /// <param name="offset">In the explosion's axes; it grows with the effect.</param>
    void SpawnLoose(SceneObject? template, Vector3 origin, Vector3 offset, Quaternion turn, Vector3 scale)
    {
        if (!template.Lives())
            return;
        scale *= template.Transform.LocalScale;
        // The offset is turned to the world first and then multiplied axis by axis: (0, 0, 1) on
        // an unturned explosion at scale 2 lies 2 metres off.
        UGameStatices.SpawnEffect(template, origin + Transform.DirectionToWorld(offset) * scale, turn, scale);
    }
}
