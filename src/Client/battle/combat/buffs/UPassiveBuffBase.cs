using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Battle.Amounts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>One ability of a passive skill. Resistances and the giant's hide need no more than this: others ask for them.</summary>
public class UPassiveBuffBase
{
    protected readonly FAbilityData abilityData = new();
    protected APassiveSkillBuff? owner;
    SceneObject? loopFX;

    public UTable_BuffVisual? BuffVisualTable { get; private set; }
    public UTable_PassiveSkillAbility? AbilityTable => abilityData.table;
    public EPassiveAbilityType AbilityType => abilityData.abilityType;
    public EArrayPassiveAbility ArrayType => abilityData.arrayType;
    protected APawn? OwnerPawn => owner?.OwnerPawn.Alive();

    public virtual void Initialize(
        APassiveSkillBuff inOwner,
        UTable_PassiveSkillAbility inTable,
        EArrayPassiveAbility inArrayType,
        bool PlayingApply,
        float regionRaidBuffValue
    )
    {
        owner = inOwner;
        abilityData.SettingData(inTable, inArrayType, regionRaidBuffValue);
        BuffVisualTable = Tables.GetBuffVisualTable(abilityData.buffVisualTableID);
    }

    public virtual void OnEnter()
    {
        if (BuffVisualTable is not { } look || OwnerPawn is not { IsRemoteTagActor: false } pawn)
            return;
        BuffVisuals.ShowWord(pawn, look);
        BuffVisuals.PlayStart(pawn, look);
        OnReflashBuffVisual();
    }

    public virtual void OnReflashBuffVisual()
    {
        HideLoopFX();
        ShowLoopFX();
    }

    void ShowLoopFX()
    {
        if (BuffVisualTable is { } look && OwnerPawn is { } pawn)
            loopFX = BuffVisuals.PlayLoop(pawn, look, look.ignore_scale_loop_effect);
    }

    void HideLoopFX()
    {
        World.Destroy(loopFX);
        loopFX = null;
    }

    public virtual void OnTick() { }

    public virtual void OnActiveCycle() => ApplyCycle();

    public virtual void ApplyCycle()
    {
        if (BuffVisualTable is { } look && OwnerPawn is { } pawn)
            BuffVisuals.PlayCycle(pawn, look);
    }

    public virtual void OnShutdown() => OnLeave();

    public virtual void OnLeave()
    {
        if (BuffVisualTable is { } look && OwnerPawn is { } pawn)
            BuffVisuals.PlayEnd(pawn, look);
        OnDestroy();
    }

    public virtual void OnDestroy() => Dispose();

    public virtual void Dispose()
    {
        HideLoopFX();
        abilityData.Clear();
        BuffVisualTable = null;
        owner = null;
    }
}

/// <summary>Adds its first value to the owner's sum of its kind.</summary>
public class UPassiveBuff_Stat : UPassiveBuffBase
{
    public float StatValue => abilityData._1iValue;

    public override void OnEnter()
    {
        base.OnEnter();
        OnUpdateStat(true);
    }

    public override void OnLeave()
    {
        OnUpdateStat(false);
        base.OnLeave();
    }

    public virtual void OnUpdateStat(bool isEnter) => owner?.UpdateSum(AbilityType);
}

/// <summary>Heals at once, and again whenever the second value's milliseconds have passed.</summary>
public class UPassiveBuff_Cycle : UPassiveBuffBase
{
    float cycleTime,
        flowCycleTime;

    public override void OnEnter()
    {
        base.OnEnter();
        cycleTime = abilityData._2iValue / 1000;
        OnApplyCycle();
    }

    public override void OnTick()
    {
        if (cycleTime > 0 && (flowCycleTime += UGameplayInfo.instance?.ActorDeltaTime ?? 0) > cycleTime)
            OnApplyCycle();
    }

    public virtual void OnApplyCycle()
    {
        flowCycleTime = 0;
        ApplyCycle();
        if (OwnerPawn is not { MyActorStat: { } stat } pawn)
            return;
        var value = abilityData._1iValue;
        var heal = AbilityType switch
        {
            EPassiveAbilityType.HealAttackPer => stat.Strength * value / 100,
            EPassiveAbilityType.HealPer => stat.Union_HealthPointMax * value / 100,
            _ => value,
        };
        pawn.HealForHealthPoint(pawn, heal, out _, false);
    }
}

/// <summary>No blow does more than the second value: as points when the first is 1, in percent of the maximum health when it is 2.</summary>
public sealed class UPassiveBuff_DamageLimit : UPassiveBuffBase
{
    public int CalculateDamage(int inFinalDamage)
    {
        var limit = Nearest(abilityData._2iValue);
        return Nearest(abilityData._1iValue) switch
        {
            1 => Math.Min(inFinalDamage, limit),
            2 => Math.Min(inFinalDamage, Nearest(Percent(limit) * (OwnerPawn?.MyActorStat?.Union_HealthPointMax ?? 0))),
            _ => inFinalDamage,
        };
    }
}

/// <summary>Is counted for the two kinds that its values name while it lasts; 0 and unknown kinds are none.</summary>
public abstract class UPassiveBuff_Counted : UPassiveBuffBase
{
    protected abstract int[]? Counts { get; }
    protected abstract int resistType1 { get; }
    protected abstract int resistType2 { get; }

    public override void OnEnter()
    {
        base.OnEnter();
        Count(1);
    }

    public override void OnDestroy()
    {
        Count(-1);
        base.OnDestroy();
    }

    void Count(int change)
    {
        foreach (var kind in (ReadOnlySpan<int>)[resistType1, resistType2])
            if (kind > 0 && kind < Counts?.Length)
                Counts[kind] += change;
    }
}

/// <summary>Sends back two kinds of <see cref="EPassiveReflectDebuffType"/>.</summary>
public sealed class UPassiveBuff_ReflectDebuff : UPassiveBuff_Counted
{
    protected override int[]? Counts => owner?.debuffReflect;
    protected override int resistType1 => Nearest(abilityData._1iValue);
    protected override int resistType2 => Nearest(abilityData._2iValue);
}

/// <summary>Resists two kinds of <see cref="EPassiveUncontrolResistType"/>.</summary>
public sealed class UPassiveBuff_UncontrolResist : UPassiveBuff_Counted
{
    protected override int[]? Counts => owner?.unControlResist;
    protected override int resistType1 => (int)abilityData._1iValue;
    protected override int resistType2 => (int)abilityData._2iValue;
}

/// <summary>Gives its owner the buffs in the row of active abilities that its first value names, and ends.</summary>
public sealed class UPassiveBuff_SetActive : UPassiveBuffBase
{
    public override void OnEnter()
    {
        base.OnEnter();
        OnTick();
    }

    /// <summary>A party has no health until all its heroes are set up, and would refuse the buffs as the dead do.</summary>
    public override void OnTick()
    {
        if (OwnerPawn is not { IsDeath: false } pawn)
            return;
        var row = Tables.GetActiveSkillAbility(Ceiling(abilityData._1iValue));
        for (var group = EArraySkillAbility.EArray_1; group < EArraySkillAbility.Max; group++)
        {
            var ability = FSkillAbilityData.GetUseSkillAbilityData(row, 0, group);
            var result = EApplyAbilityResult.None;
            pawn.MyActiveSkillBuff?.OnApplyBuffForPassiveSkill(pawn, ability, pawn.ActorPosition, ref result);
            ability?.UnuseSkillAbilityData();
        }
        OnShutdown();
    }
}
