/*
 * Builds, fills and recycles the record of a single hit. Every UseHitDataPool overload starts from
 * the plain one, which takes a blank record from AHitDataPool, or makes a new one while there is
 * no pool. Those given a notify or another hit then copy its choices, which only say which slots
 * are wanted. ProcessAbilityData and ProcessInstantAbility turn them into ids and ability records
 * by asking the attacker, so attacker, skill id and flags must be set before they run. The hit
 * owns the ability records that it takes, and Dispose returns them when the hit is given back.
 */
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>
/// What one hit carries, from the notify, projectile or explosion that strikes until its damage and buffs are applied. Take one
/// with <c>UseHitDataPool</c> and give it back with <see cref="UnUseHitData"/>.
/// </summary>
public sealed class FHitData : IPooledRecord
{
    /// <summary>
    /// All ability and condition ids are looked up through this pawn; without it they stay 0 and
    /// the hit carries no abilities.
    /// </summary>
    public APawn? fromPawn;

    /// <summary>0 for a normal attack.</summary>
    public int skillTableID;
    public ETargetType targetType;
    public Vector3 hitPosition;

    /// <summary>Factor on its damage.</summary>
    public float valueRate;

    /// <summary>The attacker stops for a moment when it lands.</summary>
    public bool isStiffenTiming;

    /// <summary>Counted by those who strike several times.</summary>
    public int hitCount;

    // Which of the skill's two rows of abilities it carries, and which of the three abilities in it.
    public EAbilityGroupType abilityGroup;
    /// <summary>
    /// Only the chosen slots get a record below, even if the row has abilities in the others.
    /// </summary>
    public bool bAbilityIndex_1,
        bAbilityIndex_2,
        bAbilityIndex_3;
    /// <summary>
    /// Set before the row is looked up, so an id here doesn't prove that the records below were
    /// filled.
    /// </summary>
    public int applyAbilityTableID;
    /// <summary>
    /// Owned by this hit alone. Each can be null on its own, when its slot isn't chosen or the row
    /// has nothing there.
    /// </summary>
    public FSkillAbilityData? _1data,
        _2data,
        _3data;

    /// <summary>The chance that its abilities take effect at all.</summary>
    public int abilityTotalPercent;

    /// <summary>Its abilities can't be reflected.</summary>
    public bool isNonReflect;

    /// <summary>
    /// Choose among the attacker's instant abilities, which are plain ids and need no pooled
    /// record.
    /// </summary>
    public bool bInstAbilityIndex_1,
        bInstAbilityIndex_2,
        bInstAbilityIndex_3;
    public int instantAbilityID_1,
        instantAbilityID_2,
        instantAbilityID_3;

    /// <summary>
    /// Decide whether the ids below are filled; the attacker supplies both candidates either way.
    /// </summary>
    public bool useCondition1,
        useCondition2;
    public int conditionID1,
        conditionID2;

    public int soundFXTableID;
    /// <summary>
    /// One instance for the whole life of the record: it is reset in place, never replaced.
    /// </summary>
    public readonly FHitFXData hitFX = new();

    /// <summary>Without an effect of its own it shows the battle's usual one.</summary>
    public bool isDrawDefaultHitEffect;

    // For the explosions and projectiles that it is handed to.
    public bool isCustomRotation,
        isCustomScale;
    public Quaternion customRotation;
    public float customScaleRate;

    /// <summary>
    /// Shares the reset with the pool, so that a record made without a pool starts with the same
    /// values, such as a valueRate of 1 instead of 0.
    /// </summary>
    public FHitData() => Dispose();

    // --- taking one ---

    /// <summary>Without abilities: the caller fills it.</summary>
    public static FHitData UseHitDataPool(APawn? inFromPawn, Vector3 inHitPosition, int inSkillTableID)
    {
        // A record made here because there is no pool is never counted as lent, so giving it back
        // later has no effect on any pool.
        var hit = AHitDataPool.instance?.GetHitDataEntry() ?? new FHitData();
        hit.fromPawn = inFromPawn;
        hit.hitPosition = inHitPosition;
        hit.skillTableID = inSkillTableID;
        return hit;
    }

    /// <summary>For a blow into an area or at a target.</summary>
    public static FHitData UseHitDataPool(APawn? inFromPawn, Vector3 inHitPosition, int inSkillTableID, HitNotifyData notify)
    {
        var hit = UseHitDataPool(inFromPawn, inHitPosition, inSkillTableID);
        hit.soundFXTableID = notify.soundFXTableID;
        // Must come before Select, because each ability record copies this flag at the moment it
        // is taken.
        hit.isNonReflect = notify is NotifyTargetHit { nonReflect: true };
        hit.hitFX.Take(notify);
        return hit.Select(notify);
    }

    /// <summary>
    /// For a projectile. The sound comes from the caller, and hitFX keeps its blank state, so it is
    /// not enabled.
    /// </summary>
    public static FHitData UseHitDataPool(
        APawn? inFromPawn,
        Vector3 inHitPosition,
        int inSkillTableID,
        NotifyFireProjectile notify,
        int inSoundFXID
    )
    {
        var hit = UseHitDataPool(inFromPawn, inHitPosition, inSkillTableID);
        hit.soundFXTableID = inSoundFXID;
        return hit.Select(notify);
    }

    /// <summary>
    /// For an explosion that uses its own rotation and scale. Neither a sound nor a hit effect is
    /// set here.
    /// </summary>
    public static FHitData UseHitDataPool(
        APawn? inFromPawn,
        Vector3 inHitPosition,
        int inSkillTableID,
        NotifyFireAreaExplosion notify
    ) => UseHitDataPool(inFromPawn, inHitPosition, inSkillTableID).Select(notify);

    /// <summary>
    /// For an explosion whose rotation or scale the caller may override; each value counts only
    /// together with its flag.
    /// </summary>
    public static FHitData UseHitDataPool(
        APawn? inFromPawn,
        Vector3 inHitPosition,
        int inSkillTableID,
        NotifyFireAreaExplosion notify,
        bool inIsCustomRotation,
        Quaternion inCustomRotation,
        bool inIsCustomScale,
        float inCustomScaleRate
    )
    {
        var hit = UseHitDataPool(inFromPawn, inHitPosition, inSkillTableID, notify);
        hit.isCustomRotation = inIsCustomRotation;
        hit.customRotation = inCustomRotation;
        hit.isCustomScale = inIsCustomScale;
        hit.customScaleRate = inCustomScaleRate;
        return hit;
    }

    /// <summary>The same choice of abilities as another hit's, for the explosion of a projectile.</summary>
    public static FHitData UseHitDataPool(APawn? inFromPawn, Vector3 inHitPosition, FHitData source)
    {
        var hit = UseHitDataPool(inFromPawn, inHitPosition, source.skillTableID);
        hit.soundFXTableID = source.soundFXTableID;
        hit.isStiffenTiming = source.isStiffenTiming;
        hit.valueRate = source.valueRate;
        hit.targetType = source.targetType;
        hit.abilityGroup = source.abilityGroup;
        hit.bAbilityIndex_1 = source.bAbilityIndex_1;
        hit.bAbilityIndex_2 = source.bAbilityIndex_2;
        hit.bAbilityIndex_3 = source.bAbilityIndex_3;
        hit.bInstAbilityIndex_1 = source.bInstAbilityIndex_1;
        hit.bInstAbilityIndex_2 = source.bInstAbilityIndex_2;
        hit.bInstAbilityIndex_3 = source.bInstAbilityIndex_3;
        hit.useCondition1 = source.useCondition1;
        hit.useCondition2 = source.useCondition2;
        // The ability records are taken anew instead of shared with the source. With shared ones,
        // whichever hit was given back first would return them to the pool while the other still
        // used them.
        hit.ProcessAbilityData();
        hit.ProcessInstantAbility();
        return hit;
    }

    /// <summary>
    /// Copies the notify's choices first and resolves them last, since both Process methods read
    /// the flags and the group set here.
    /// </summary>
    FHitData Select(AbilityNotifyData notify)
    {
        isStiffenTiming = notify.stiffenTiming;
        valueRate = notify.valueRate;
        targetType = (ETargetType)notify.targetType;
        abilityGroup = (EAbilityGroupType)notify.abilityGroup;
        bAbilityIndex_1 = notify.abilityIndex_1;
        bAbilityIndex_2 = notify.abilityIndex_2;
        bAbilityIndex_3 = notify.abilityIndex_3;
        bInstAbilityIndex_1 = notify.instAbilityIndex_1;
        bInstAbilityIndex_2 = notify.instAbilityIndex_2;
        bInstAbilityIndex_3 = notify.instAbilityIndex_3;
        useCondition1 = notify.useCondition_1;
        useCondition2 = notify.useCondition_2;
        ProcessAbilityData();
        ProcessInstantAbility();
        return this;
    }

    // --- what the attacker's skill or normal attack puts into it ---

    public void ProcessAbilityData()
    {
        // Ids stay 0 when there is no attacker, or when a skill is named but the attacker has no
        // skill system; then no ability is taken.
        int abilityID = 0,
            first = 0,
            second = 0;
        // A skill id of 0 means a normal attack, whose abilities belong to the pawn itself and not
        // to its skill system.
        if (skillTableID != 0 && fromPawn?.MySkillSystem is { } skills)
        {
            abilityID = skills.GetProperties_ActiveAbilityTableID(skillTableID, abilityGroup);
            skills.GetProperties_AbilityConditionID(skillTableID, out first, out second);
        }
        else if (skillTableID == 0 && fromPawn != null)
        {
            abilityID = fromPawn.GetNormalAttackAbility(abilityGroup);
            fromPawn.GetNormalAbilityConditionID(out first, out second);
        }
        if (abilityID != 0)
            TakeAbilities(abilityID);
        // Done even when no ability was found: a condition can be carried by a hit without
        // abilities.
        if (useCondition1)
            conditionID1 = first;
        if (useCondition2)
            conditionID2 = second;
    }

    /// <summary>
    /// Replaces the three records with those of the given row. If the row is missing, the records
    /// and the total chance stay as they were.
    /// </summary>
    void TakeAbilities(int abilityID)
    {
        applyAbilityTableID = abilityID;
        if (Tables.GetActiveSkillAbility(abilityID) is not { } row)
        {
            Log.ErrorOnce($"The hit of {fromPawn?.Name} names the ability {abilityID}, which has no row");
            return;
        }
        // Returns what an earlier call took, since overwriting the fields would leave those
        // records lent for good.
        ReleaseAbilities();
        _1data = bAbilityIndex_1 ? TakeAbility(row, EArraySkillAbility.EArray_1) : null;
        _2data = bAbilityIndex_2 ? TakeAbility(row, EArraySkillAbility.EArray_2) : null;
        _3data = bAbilityIndex_3 ? TakeAbility(row, EArraySkillAbility.EArray_3) : null;
        abilityTotalPercent = row.total_percent;
    }

    /// <summary>
    /// Null when the row has no ability in that slot. The flag is stamped on the record because the
    /// record is what gets applied, apart from the hit.
    /// </summary>
    FSkillAbilityData? TakeAbility(UTable_ActiveSkillAbility row, EArraySkillAbility array)
    {
        var ability = FSkillAbilityData.GetUseSkillAbilityData(row, skillTableID, array);
        ability?.nonReflection = isNonReflect;
        return ability;
    }

    /// <summary>
    /// Fills only the chosen ids; the others keep the 0 from the last reset.
    /// </summary>
    public void ProcessInstantAbility()
    {
        if (bInstAbilityIndex_1)
            instantAbilityID_1 = InstantAbilityID(1);
        if (bInstAbilityIndex_2)
            instantAbilityID_2 = InstantAbilityID(2);
        if (bInstAbilityIndex_3)
            instantAbilityID_3 = InstantAbilityID(3);
    }

    /// <summary>
    /// The number runs from 1 to 3. A missing attacker or skill system gives 0, the same as no
    /// ability.
    /// </summary>
    int InstantAbilityID(int number) =>
        (
            skillTableID == 0
                ? fromPawn?.GetNormalInstantAbilityID(number)
                : fromPawn?.MySkillSystem?.GetProperties_InstantAbilityID(skillTableID, number)
        ) ?? 0;

    // --- giving it back ---

    public void UnUseHitData() => AHitDataPool.instance?.ReleaseHitDataEntry(this);

    /// <summary>Makes it as new; its abilities go back to their pool.</summary>
    public void Dispose()
    {
        // Runs both when the hit is given back and when it is lent again; the second time there is
        // nothing left to release.
        ReleaseAbilities();
        hitFX.Dispose();
        fromPawn = null;
        targetType = ETargetType.Target_Enemy;
        abilityGroup = EAbilityGroupType.Group1;
        hitPosition = Vector3.Zero;
        customRotation = Quaternion.Identity;
        // Both are factors, so 1 leaves damage and size unchanged.
        valueRate = customScaleRate = 1;
        skillTableID = applyAbilityTableID = abilityTotalPercent = soundFXTableID = hitCount = 0;
        instantAbilityID_1 = instantAbilityID_2 = instantAbilityID_3 = conditionID1 = conditionID2 = 0;
        bAbilityIndex_1 = bAbilityIndex_2 = bAbilityIndex_3 = false;
        bInstAbilityIndex_1 = bInstAbilityIndex_2 = bInstAbilityIndex_3 = false;
        useCondition1 = useCondition2 = isStiffenTiming = isNonReflect = isCustomRotation = isCustomScale = false;
        isDrawDefaultHitEffect = true;
    }

    /// <summary>
    /// Clearing the fields matters as much as the release: a second call would otherwise give back
    /// records that may by then be lent to another hit.
    /// </summary>
    void ReleaseAbilities()
    {
        _1data?.UnuseSkillAbilityData();
        _2data?.UnuseSkillAbilityData();
        _3data?.UnuseSkillAbilityData();
        _1data = _2data = _3data = null;
    }
}

/// <summary>The effect that a hit shows on its target.</summary>
public sealed class FHitFXData
{
    /// <summary>
    /// Null when the notify names no effect; the other values are copied even then, so ask Enable
    /// before using them.
    /// </summary>
    public SceneObject? prefab;
    public string boneName = "";

    /// <summary>It hangs on the bone and moves with it.</summary>
    public bool bAttach;
    public Vector3 offset,
        scale;
    public Quaternion rotation;

    /// <summary>
    /// Needed because an untouched struct would have a scale of 0 and a rotation that is not the
    /// identity.
    /// </summary>
    public FHitFXData() => Dispose();

    /// <summary>
    /// Asks whether the prefab still lives and not just whether it was set, as the object may go
    /// while the hit is under way.
    /// </summary>
    public bool Enable => prefab.Lives();

    /// <summary>
    /// Overwrites every field, so nothing of an earlier effect remains.
    /// </summary>
    internal void Take(HitNotifyData notify)
    {
        prefab = string.IsNullOrEmpty(notify.hitDirFXPrefabName)
            ? null
            : Templates.Find(UGameStatices.SubStringAssetsPath(notify.hitDirFXPrefabName));
        boneName = notify.hitDirBoneName;
        bAttach = notify.hitDirFXAttach;
        offset = new Vector3(notify.hitDirOffSetX, notify.hitDirOffSetY, notify.hitDirOffSetZ);
        scale = new Vector3(notify.hitDirFxScaleX, notify.hitDirFxScaleY, notify.hitDirFxScaleZ);
        rotation = Angles.Turn(notify.hitDirFxRotateX, notify.hitDirFxRotateY, notify.hitDirFxRotateZ);
    }

    /// <summary>
    /// Drops the reference to the prefab, so that a record waiting in the pool doesn't hold on to
    /// it.
    /// </summary>
    public void Dispose()
    {
        prefab = null;
        boneName = "";
        bAttach = false;
        offset = Vector3.Zero;
        scale = Vector3.One;
        rotation = Quaternion.Identity;
    }
}
