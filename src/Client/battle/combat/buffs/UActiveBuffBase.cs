using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Battle.Amounts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>
/// A buff or debuff on a pawn. It is initialised, entered, ticked while it lasts, and left once. What its five values mean is up to
/// its kind.
/// </summary>
public partial class UActiveBuffBase
{
    /// <summary>The limit value of a buff that doesn't run out.</summary>
    public const int Endless = 1;

    /// <summary>Nothing once it is disposed.</summary>
    public AActiveSkillBuff? owner;
    public APawn? instigator;
    public int instigatorSkillTableID;
    public ESkillAbilityCategory category;
    public EArraySkillAbility arrayAbilityType = EArraySkillAbility.Max;

    /// <summary>
    /// The kind of a once buff. A monster's loss of control may turn into a stagger and stay in its slot, so whoever needs the slot asks
    /// <see cref="AActiveSkillBuff.GetAppliedUncontrolType"/>.
    /// </summary>
    public EOnceApplyType applyType = EOnceApplyType.Max;
    public string stringEffectType = "";
    public int linkedAbilityTableID;
    public Vector3 hitPostion;

    /// <summary>A passive skill gave it, so it can't be cleared.</summary>
    public bool isOriginPassiveBuff;

    // The values of both pawns when it began.
    protected readonly FFinalStatData ownerFinalStat = new(),
        instigatorFinalStat = new();

    public APawn? OwnerPawn => owner?.OwnerPawn.Alive();
    public UTable_ActiveSkillAbility? SkillAbilityTable { get; private set; }
    public int SkillTableID { get; private set; }
    public float IValue1 { get; set; }
    public float IValue2 { get; set; }
    public float IValue3 { get; set; }
    public float IValue4 { get; set; }
    public float IValue5 { get; set; }

    /// <summary>Seconds in all, and seconds left.</summary>
    public float TimeValue { get; set; }
    public float Duration { get; set; }
    public int LimitValue { get; set; }

    /// <summary>Abilities that clear buffs may remove it.</summary>
    public bool IsClear { get; set; }
    public float PercentValue { get; private set; }

    /// <summary>Which of its values a kind with a list takes, from 1 to 4.</summary>
    public int ListValue { get; set; }
    public int InvalidValue { get; private set; }

    /// <summary>Of the explosion whose zone gave it; else 0.</summary>
    public int UniqueID { get; private set; }

    /// <summary>It was replaced or cleared, and so ends without its end effect and its linked ability.</summary>
    public bool IsForcedClear { get; set; }
    public bool IsShutDown { get; set; }

    public virtual bool IsImmedBuff => false;
    public virtual bool IsOnceBuff => false;
    public virtual bool IsOverlapBuff => false;
    public virtual int OverlapID => -1;
    public virtual bool IsValid => category != ESkillAbilityCategory.None && !IsShutDown;

    /// <summary>The battle's seconds since the last frame.</summary>
    protected static float DeltaTime => UGameplayInfo.instance?.ActorDeltaTime ?? 0;

    public void SetUniqueID(int inUniqueID) => UniqueID = inUniqueID;

    // --- its life ---

    public virtual void Initialize(AActiveSkillBuff inOwner, FSkillAbilityData inAbilityData, APawn? inInstigator)
    {
        Begin(inOwner, inInstigator, inAbilityData.skillTableID);
        SkillAbilityTable = inAbilityData.abilityTable;
        category = inAbilityData.category;
        arrayAbilityType = inAbilityData.arrayAbility;
        stringEffectType = inAbilityData.stringEffectType;
        if (inAbilityData.IsOnceForActiveBuff)
            applyType = inAbilityData.OnceForActiveBuffType;
        IValue1 = inAbilityData.iValue1;
        IValue2 = inAbilityData.iValue2;
        IValue3 = inAbilityData.iValue3;
        IValue4 = inAbilityData.iValue4;
        IValue5 = inAbilityData.iValue5;
        IsClear = inAbilityData.clear;
        LimitValue = inAbilityData.limitValue;
        InvalidValue = inAbilityData.invalidValue;
        PercentValue = inAbilityData.percentValue;
        linkedAbilityTableID = inAbilityData.linkedAbilityTableID;
        BuffVisualTable = Tables.GetBuffVisualTable(inAbilityData.buffVisualTableID);
        Duration = TimeValue = Lengthened(Seconds(inAbilityData.timeValue));
    }

    /// <summary>Takes over another pawn's buff with the time that it has left.</summary>
    public virtual void Copy(AActiveSkillBuff inOwner, UActiveBuffBase orgData)
    {
        Begin(inOwner, orgData.instigator, orgData.SkillTableID);
        SkillAbilityTable = orgData.SkillAbilityTable;
        category = orgData.category;
        arrayAbilityType = orgData.arrayAbilityType;
        stringEffectType = orgData.stringEffectType;
        applyType = orgData.applyType;
        IValue1 = orgData.IValue1;
        IValue2 = orgData.IValue2;
        IValue3 = orgData.IValue3;
        IValue4 = orgData.IValue4;
        IValue5 = orgData.IValue5;
        IsClear = orgData.IsClear;
        LimitValue = orgData.LimitValue;
        PercentValue = orgData.PercentValue;
        linkedAbilityTableID = orgData.linkedAbilityTableID;
        BuffVisualTable = orgData.BuffVisualTable;
        TimeValue = orgData.TimeValue;
        Duration = orgData.Duration;
        UniqueID = orgData.UniqueID;
        ListValue = orgData.ListValue;
    }

    void Begin(AActiveSkillBuff holder, APawn? giver, int skill)
    {
        owner = holder;
        instigator = giver;
        instigatorSkillTableID = SkillTableID = skill;
        IsForcedClear = IsShutDown = isOriginPassiveBuff = false;
        ownerFinalStat.ReflashFinalAllStat(holder.OwnerPawn);
        instigatorFinalStat.ReflashFinalAllStat(giver);
    }

    /// <summary>By what the instigator wears, and on top of that by its passive skills.</summary>
    float Lengthened(float time)
    {
        var items = instigator?.MyActorStat as AStatRemote;
        var passives = instigator?.MyPassiveSkillBuff;
        return category switch
        {
            ESkillAbilityCategory.Buff or ESkillAbilityCategory.Heal or ESkillAbilityCategory.Shield => By(
                items?.ItemBuffTimePercent,
                passives?.Percent_AddBuffTime
            ),
            ESkillAbilityCategory.DeBuff or ESkillAbilityCategory.DeBuff_Dot => By(
                items?.ItemDebuffTimePercent,
                passives?.Percent_AddDebuffTime
            ),
            ESkillAbilityCategory.Uncontrol => By(items?.ItemUncontrolTimePercent, passives?.Percent_AddUncontrolTime),
            _ => time,
        };

        float By(float? item, float? passive) => time * (1 + Percent(item ?? 0)) * (1 + Percent(passive ?? 0));
    }

    public virtual void OnEnter()
    {
        OwnerPawn?.OnNotifyAppliedActiveBuff(this);
        ShowStart();
        if (!IsImmedBuff)
            OnReflashBuffVisual();
    }

    /// <summary>Copies on partners don't count down: they end with the leader's buff.</summary>
    public virtual void OnTick()
    {
        if (IsShutDown || IsImmedBuff || LimitValue == Endless || Duration < 0)
            return;
        if (UGameplayInfo.instance == null || OwnerPawn is not { IsBuffHolder: true })
            return;
        Duration -= DeltaTime;
        buffIcon.Alive()?.UpdateTimer(Duration, TimeValue);
        if (Duration < 0)
            OnShutdown(false);
    }

    /// <summary>Ends it, unless it has ended.</summary>
    public void OnShutdown(bool bForceClear)
    {
        if (IsShutDown)
            return;
        IsForcedClear = bForceClear;
        IsShutDown = true;
        OnLeave();
    }

    public virtual void OnLeave()
    {
        if (OwnerPawn is not { } pawn)
            return;
        pawn.OnNotifyDeletedActiveBuff(this);
        if (!IsForcedClear && BuffVisualTable != null)
            BuffVisuals.PlayEnd(pawn, BuffVisualTable);
        if (this is not UActiveBuffOnce_Stat || pawn is not ARemoteLeaderPawn leader)
            return;
        leader.MyActorStatForRemote?.UnionReflashAllStat(false, true);
        if (applyType == EOnceApplyType.HPMaxPer)
            LeaderHealthGauge?.ReflashGauge(true);
    }

    public virtual void Dispose()
    {
        ReleaseVisuals();
        IsShutDown = true;
        owner = null;
        SkillAbilityTable = null;
        BuffVisualTable = null;
        instigator = null;
    }

    /// <summary>Gives it time back, up to what it began with.</summary>
    public virtual void RecoveryTime(float inTime) => Duration = Math.Min(Duration + inTime, TimeValue);

    /// <summary>Something outside sets it off: a blow on a shield, an attack under a shock.</summary>
    public virtual void OnActiveCycle() { }

    /// <summary>Whether it finds anything to work on.</summary>
    public virtual bool IsApplyBuff() => true;

    // --- what its effect is worked out from ---

    /// <summary>
    /// The instigator's 1 attack, 2 defence, 3 maximum health, 4 party's defence, 5 party's maximum and 6 present health; the owner's
    /// 7 maximum health and 8 health at this moment.
    /// </summary>
    public float GetBuffToStateValue(int Idx) =>
        Listed(
            Idx,
            instigatorFinalStat.Strength,
            instigatorFinalStat.Defence,
            instigatorFinalStat.HealthPointMax,
            instigatorFinalStat.AveDefencePower,
            instigatorFinalStat.Original_Union_HealthPointMax,
            instigatorFinalStat.Original_Union_HealthPoint,
            ownerFinalStat.HealthPointMax,
            OwnerPawn?.MyActorStat?.Union_HealthPoint ?? 0
        );

    public float GetListBuffToIValue(int Idx) => Listed(Idx, IValue1, IValue2, IValue3, IValue4);

    /// <summary>So many percent of the value with this number.</summary>
    protected float ShareOf(int source, float percent) => GetBuffToStateValue(source) * percent / 100;

    // --- further abilities ---

    /// <summary>What follows when it has run out.</summary>
    public void Process_LinkedAbility()
    {
        if (OwnerPawn is { } pawn)
            FireLinkedAbility(pawn, pawn);
    }

    /// <summary>On the target itself, or in an explosion where it stands.</summary>
    protected void FireLinkedAbility(APawn? from, APawn target)
    {
        if (
            !target.IsBuffHolder || Tables.GetLinkedAbility(linkedAbilityTableID) is not { ability1_type: EAbilityType.Buff } link
        )
            return;
        if (link.IsValidPrefabName())
            ToSpawnAreaExplosion(from, link.id, link.ability1_id, 0, true, target.ActorPosition);
        else
            ToTargetApplyAbility(from, target, link.ability1_id, 0, true, false);
    }

    /// <summary>Applies a row's abilities without a hit, as those of a normal attack.</summary>
    public static void ToTargetApplyAbility(
        APawn? inInstigator,
        APawn? inTarget,
        int inActiveAbilityTableID,
        int inSkillTableID,
        bool isUsingInstigatorPosition,
        bool isNonReflection
    )
    {
        if (!inInstigator.Lives() || inTarget is not { IsBuffHolder: true } || inActiveAbilityTableID == 0)
            return;
        var row = Tables.GetActiveSkillAbility(inActiveAbilityTableID);
        var position = (isUsingInstigatorPosition ? inInstigator : inTarget).ActorPosition;
        for (var group = EArraySkillAbility.EArray_1; group < EArraySkillAbility.Max; group++)
        {
            if (FSkillAbilityData.GetUseSkillAbilityData(row, 0, group) is not { } ability)
                continue;
            ability.nonReflection = isNonReflection;
            inTarget.ApplyAbility(inInstigator, 1, ability, position, 0);
            ability.UnuseSkillAbilityData();
        }
    }

    /// <summary>Lets the explosion of a linked ability's row carry a row's abilities.</summary>
    public static void ToSpawnAreaExplosion(
        APawn? inInstigator,
        int inAreaEXTableID,
        int inActiveAbilityTableID,
        int inSkillTableID,
        bool isUseCustomPosition,
        Vector3 customPosition
    )
    {
        if (
            !inInstigator.Lives()
            || Tables.GetLinkedAbility(inAreaEXTableID) is not { } link
            || Tables.GetActiveSkillAbility(inActiveAbilityTableID) is not { } row
            || Templates.Find(link.prefab) is not { } template
        )
            return;
        var hit = FHitData.UseHitDataPool(
            inInstigator,
            isUseCustomPosition ? customPosition : inInstigator.ActorPosition,
            inSkillTableID
        );
        hit._1data = FSkillAbilityData.GetUseSkillAbilityData(row, 0, EArraySkillAbility.EArray_1);
        hit._2data = FSkillAbilityData.GetUseSkillAbilityData(row, 0, EArraySkillAbility.EArray_2);
        hit._3data = FSkillAbilityData.GetUseSkillAbilityData(row, 0, EArraySkillAbility.EArray_3);
        hit.bAbilityIndex_1 = hit._1data != null;
        hit.bAbilityIndex_2 = hit._2data != null;
        hit.bAbilityIndex_3 = hit._3data != null;
        hit.abilityTotalPercent = row.total_percent;
        var isSpawned = inInstigator.SpawnAreaExplosion(
            template,
            inInstigator.ActorPosition,
            Vector3.Zero,
            hit,
            false,
            false,
            false,
            EAreaExplosionPositionType.None
        );
        if (!isSpawned)
            hit.UnUseHitData();
    }
}
