using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UGameDefine.EOnceApplyType;

namespace Kestrin.Client.Battle;

/// <summary>
/// A pawn's buffs and debuffs. Of a once buff it holds one of each kind, overlap buffs stack, and immediate ones act and are over.
/// Entering and leaving a buff may begin and end others, so lists are walked by index.
/// </summary>
public sealed partial class AActiveSkillBuff : Component
{
    const int LastOverlapID = 65535;

    // Which kind counts when several are in force.
    static readonly EOnceApplyType[] ShieldOrder =
    [
        Shield_Resurrection,
        Shield_Avenge,
        Shield_EffReflection,
        Shield_HP,
        Shield_Invincible,
        Shield_DmgReflection,
        Shield_DeBuff,
    ];
    static readonly EOnceApplyType[] UncontrolOrder = [Aerial, Down, Knockback, Stun, Pull, TimeStop];

    /// <summary>A slot keeps its object for all buffs of its kind.</summary>
    readonly UActiveBuffOnce?[] onceBuffDatas = new UActiveBuffOnce?[(int)Max];
    int nextOverlapID;

    /// <summary>The party's health from before a buff of its maximum was replaced.</summary>
    int? oldHealthPointCurrent;

    public APawn? OwnerPawn { get; private set; }
    public bool IsActiveTick { get; private set; } = true;

    /// <summary>Once and overlap buffs in the order of their arrival. Overlap buffs that have ended stay until the next tick.</summary>
    public List<UActiveBuffBase> TickBuffDatas { get; } = [];
    public List<UActiveBuffOverlap> OverlapBuffDatas { get; } = [];
    public int[] Count_OverlapType { get; } = new int[(int)EOverlapApplyType.Max];
    public UActiveBuffImmed? ImmedBuffData { get; private set; }

    // A monster's states in which it shrugs off a loss of control.
    public bool IsBreakTime { get; set; }
    public bool IsFullBreakTime { get; set; }
    public bool IsNotifySkillImmune { get; set; }

    /// <summary>A new one at each reading.</summary>
    public int GetNextOverlapID => nextOverlapID = nextOverlapID % LastOverlapID + 1;

    // --- life ---

    /// <summary>Buffs that it still holds, from the last zone, are shown on the new pawn.</summary>
    public void InitializeCSV(APawn inOwner)
    {
        OwnerPawn = inOwner;
        oldHealthPointCurrent = null;
        listBuffLoopFXs.Clear();
        if (TickBuffDatas.Count == 0)
        {
            ResetModifiers();
            nextOverlapID = 0;
            Array.Clear(Count_OverlapType);
            IsFullBreakTime = IsNotifySkillImmune = false;
        }
        for (var i = 0; i < TickBuffDatas.Count; i++)
            TickBuffDatas[i].OnReflashBuffVisual();
    }

    public override void OnFrame()
    {
        if (!IsActiveTick || UGameplayInfo.instance is not { } battle || !OwnerPawn.Lives())
            return;
        for (var i = 0; i < TickBuffDatas.Count; )
        {
            var buff = TickBuffDatas[i];
            if (!buff.IsShutDown)
                buff.OnTick();
            if (!buff.IsShutDown)
            {
                i++;
                continue;
            }
            TickBuffDatas.Remove(buff);
            if (buff is UActiveBuffOverlap stack)
                OverlapBuffDatas.Remove(stack);
        }
        CountDownStartFXs(battle.ActorDeltaTime);
    }

    /// <summary>Drops all buffs without their end effects and linked abilities.</summary>
    public void Shutdown()
    {
        foreach (var buff in onceBuffDatas)
            if (buff is { IsValid: true })
                buff.Dispose();
        for (var i = 0; i < OverlapBuffDatas.Count; i++)
            if (OverlapBuffDatas[i].IsValid)
                OverlapBuffDatas[i].Dispose();
        OverlapBuffDatas.Clear();
        TickBuffDatas.Clear();
        Array.Clear(Count_OverlapType);
    }

    public override void OnDestroyed()
    {
        IsActiveTick = false;
        Shutdown();
        ImmedBuffData?.Dispose();
        ImmedBuffData = null;
        ReleaseEffects();
        OwnerPawn = null;
        oldHealthPointCurrent = null;
    }

    // --- applying ---

    /// <summary>The buff, or nothing and the reason when the ability doesn't take hold.</summary>
    public UActiveBuffBase? OnApplyBuff(
        APawn? inInstigator,
        FSkillAbilityData? inAbilityData,
        Vector3 inHitPosition,
        ref EApplyAbilityResult ref_ResultType,
        int inUniqueID,
        int inListValue
    )
    {
        if (inAbilityData == null || !IsApplyAbility(inAbilityData, ref ref_ResultType, inInstigator))
            return null;
        if (ProcessBuffData(inInstigator, inAbilityData, inHitPosition) is not { } buff)
            return null;
        Enter(buff, inUniqueID, inListValue);
        if (buff is UActiveBuffOnce_Stat && OwnerPawn is ARemoteLeaderPawn { MyActorStatForRemote: { } stat } leader)
        {
            stat.UnionReflashAllStat(false, true);
            if (buff.applyType == HPMaxPer)
            {
                stat.Union_HealthPoint = oldHealthPointCurrent ?? stat.Union_HealthPoint;
                oldHealthPointCurrent = null;
                UGameplayInfo.instance?.gameplayHUD?.GetRemoteHealthHUD(leader)?.ReflashGauge(true);
            }
        }
        return buff;
    }

    public UActiveBuffBase? OnApplyBuffForPassiveSkill(
        APawn? inInstigator,
        FSkillAbilityData? inAbilityData,
        Vector3 inHitPosition,
        ref EApplyAbilityResult ref_ResultType
    )
    {
        var buff = OnApplyBuff(inInstigator, inAbilityData, inHitPosition, ref ref_ResultType, 0, 0);
        buff?.isOriginPassiveBuff = true;
        return buff;
    }

    /// <summary>Gives a partner its copy of the leader's buff.</summary>
    public UActiveBuffBase? OnApplyBuff_RemoteSecondary(UActiveBuffBase inLeaderBuffData, FSkillAbilityData? inAbilityData)
    {
        if (
            inAbilityData == null
            || ProcessBuffData(inLeaderBuffData.instigator, inAbilityData, inLeaderBuffData.hitPostion) is not { } copy
        )
            return null;
        (copy as UActiveBuffOverlap)?.SetOverlapID(inLeaderBuffData.OverlapID);
        Enter(copy, inLeaderBuffData.UniqueID, inLeaderBuffData.ListValue);
        return copy;
    }

    /// <summary>Gives the tag hero the leader's shield. The copy doesn't tick.</summary>
    public void SetCopyOnceBuffData(UActiveBuffOnce orgData)
    {
        if (GetBuffOncePool(orgData.applyType) is not { } copy)
            return;
        copy.Copy(this, orgData);
        copy.OnEnter();
        if (copy is UActiveBuffOnce_ShieldHP shield && orgData is UActiveBuffOnce_ShieldHP original)
            shield.ShieldHP = original.ShieldHP;
    }

    void Enter(UActiveBuffBase buff, int uniqueID, int listValue)
    {
        if (!buff.IsImmedBuff)
            AddTickBuffDatas(buff);
        buff.SetUniqueID(uniqueID);
        buff.ListValue = listValue;
        buff.OnEnter();
    }

    UActiveBuffBase? ProcessBuffData(APawn? inInstigator, FSkillAbilityData inAbilityData, Vector3 inHitPosition)
    {
        UActiveBuffBase? buff = null;
        if (inAbilityData.IsOnceForActiveBuff)
            buff = GetBuffOncePool(inAbilityData.OnceForActiveBuffType);
        else if (
            inAbilityData.IsOverlapForActiveBuff && UActiveBuffOverlap.Create(inAbilityData.OverlapForActiveBuffType) is { } stack
        )
        {
            OverlapBuffDatas.Add(stack);
            buff = stack;
        }
        else if (inAbilityData.IsImmedForActiveBuff)
            buff = ImmedBuffData = UActiveBuffImmed.Create(inAbilityData.ImmedForActiveBuffType);
        buff?.hitPostion = inHitPosition;
        buff?.Initialize(this, inAbilityData, inInstigator);
        return buff;
    }

    /// <summary>The slot's object, free for a new buff.</summary>
    UActiveBuffOnce? GetBuffOncePool(EOnceApplyType inType)
    {
        if (inType is <= None or >= Max)
            return null;
        ref var slot = ref onceBuffDatas[(int)inType];
        slot?.OnShutdown(true);
        // An object that still has an owner is in the midst of leaving, and what follows it is of its own kind.
        if (slot is not { owner: null })
            slot = UActiveBuffOnce.Create(inType, OwnerPawn is { IsMonsterActor: true });
        return slot;
    }

    public void AddTickBuffDatas(UActiveBuffBase inData) => TickBuffDatas.Add(inData);

    public void DeleteTickBuffDatas(UActiveBuffBase inData) => TickBuffDatas.Remove(inData);

    // --- ending ---

    /// <summary>Ends a partner's copy as the leader's buff has ended.</summary>
    public void OnDeleteBuff_RemoteSecondary(UActiveBuffBase inBuffData)
    {
        // What followed its end may have given the party a new buff of the same kind already.
        if (inBuffData.IsOnceBuff && inBuffData.owner?.IsAppliedOnceBuff(inBuffData.applyType) != true)
            InForce(inBuffData.applyType)?.OnShutdown(inBuffData.IsForcedClear);
        else if (inBuffData.IsOverlapBuff)
            FindStack(inBuffData.OverlapID)?.OnShutdown(inBuffData.IsForcedClear);
    }

    UActiveBuffOverlap? FindStack(int overlapID)
    {
        foreach (var stack in OverlapBuffDatas)
            if (stack.IsValid && stack.OverlapID == overlapID)
                return stack;
        return null;
    }

    /// <summary>The pawn has control of itself again.</summary>
    public void EndUncontrol() => InForce(GetAppliedUncontrolType())?.OnShutdown(true);

    /// <summary>Ends what an explosion's zone gave.</summary>
    public void OnDeleteUniqueIDForBuff(int inUniqueID)
    {
        foreach (var buff in onceBuffDatas)
            if (buff is { IsValid: true } && buff.UniqueID == inUniqueID)
                buff.OnShutdown(false);
        for (var i = 0; i < OverlapBuffDatas.Count; i++)
            if (OverlapBuffDatas[i].UniqueID == inUniqueID)
                OverlapBuffDatas[i].OnShutdown(false);
    }

    // --- what is in force ---

    /// <summary>The slot's object, which may have ended.</summary>
    public UActiveBuffOnce? GetAppliedOnceBuff(EOnceApplyType inType) =>
        inType is > None and < Max ? onceBuffDatas[(int)inType] : null;

    UActiveBuffOnce? InForce(EOnceApplyType kind) => GetAppliedOnceBuff(kind) is { IsValid: true } buff ? buff : null;

    public bool IsAppliedOnceBuff(EOnceApplyType inType) => InForce(inType) != null;

    public bool IsAppliedOnceBuff(EOverlapApplyType inType) => Stacks(inType) > 0;

    public int Stacks(EOverlapApplyType kind) => kind < EOverlapApplyType.Max ? Count_OverlapType[(int)kind] : 0;

    /// <param name="isSkipUnclearType">Leaves out the shields of resurrection and revenge, which can't be cleared.</param>
    public EOnceApplyType GetAppliedShieldType(bool isSkipUnclearType) =>
        FirstApplied(ShieldOrder.AsSpan(isSkipUnclearType ? 2 : 0));

    /// <summary>The shield that a new one takes the place of; that of resurrection stands beside any other.</summary>
    public EOnceApplyType GetReplacementAppliedShieldType() => FirstApplied(ShieldOrder.AsSpan(1));

    public EOnceApplyType GetAppliedUncontrolType() => FirstApplied(UncontrolOrder);

    public EOnceApplyType FirstApplied(ReadOnlySpan<EOnceApplyType> kinds)
    {
        foreach (var kind in kinds)
            if (IsAppliedOnceBuff(kind))
                return kind;
        return None;
    }

    /// <summary>Stacks of one kind count once.</summary>
    public int GetAppliedDebuffCount()
    {
        var count = 0;
        for (var kind = AtkDown; kind <= SkillCancel; kind++)
            if (IsAppliedOnceBuff(kind))
                count++;
        for (var kind = EOverlapApplyType.LagDebuff; kind <= EOverlapApplyType.Shock; kind++)
            if (IsAppliedOnceBuff(kind))
                count++;
        return count;
    }

    // --- buffs that wait for something ---

    /// <summary>The owner attacks. True when a shock strikes it, and the attack is lost.</summary>
    public bool AttackProcessingShock()
    {
        if (OwnerPawn is not { IsGod: false })
            return false;
        for (var i = 0; i < OverlapBuffDatas.Count; i++)
            if (OverlapBuffDatas[i] is UActiveBuffOverlap_Shock { IsValid: true, IsRemainingActiveShock: false } shock)
            {
                shock.OnActiveCycle();
                return true;
            }
        return false;
    }

    /// <summary>A leader's buff has run out.</summary>
    public void SetNotifyLagBuff(UActiveBuffBase target)
    {
        if (target is UActiveBuffOverlap_LagBuff)
            return;
        for (var i = 0; i < OverlapBuffDatas.Count; i++)
            if (OverlapBuffDatas[i] is UActiveBuffOverlap_LagBuff { IsValid: true } waiting)
                waiting.Check_ActiveBuff(target);
    }
}
