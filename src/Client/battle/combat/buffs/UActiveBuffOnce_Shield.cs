using static Kestrin.Client.Battle.Amounts;
using static Kestrin.Data.UGameDefine;
using Category = Kestrin.Data.UGameDefine.ESkillAbilityCategory;
using Result = Kestrin.Data.UGameDefine.EApplyAbilityResult;

namespace Kestrin.Client.Battle;

/// <summary>A buff that protects its owner. The fifth value is its resistance to being cleared.</summary>
public class UActiveBuffOnce_Shield : UActiveBuffOnce
{
    /// <summary>The shield's points after the blow; below 0 by as much as gets through.</summary>
    public virtual int CalculateDamageForShield(int inDamage) => inDamage;

    /// <summary>Whether it turns such an ability away.</summary>
    public virtual bool IsIgnore_Ability(Category inCheckCategory, ref Result ref_ResultType) => false;

    public virtual bool IsIgnore_Ability(FSkillAbilityData inAbilityData, ref Result ref_ResultType) => false;

    protected static bool IsDamage(Category category) =>
        category is Category.Damage or Category.List_Damage or Category.ConditionDamage or Category.ConditionDeBuff;

    /// <summary>Turns away all that harms, but for pure damage.</summary>
    protected static bool WardOff(Category category, ref Result result)
    {
        if (category is Category.Buff or Category.Heal or Category.Shield or Category.PureDamage)
            return false;
        result = IsDamage(category) ? Result.Damage_Resist : Result.Debuff_Resist;
        return true;
    }
}

/// <summary>Takes damage until its points are used up. They are shares of two values; the fifth also cuts each blow, in percent.</summary>
public sealed class UActiveBuffOnce_ShieldHP : UActiveBuffOnce_Shield
{
    public int ShieldHP { get; set; }
    public int ShieldHPMax { get; private set; }

    public override void OnEnter()
    {
        ShieldHP = ShieldHPMax = Floor(ShareOf(Ceiling(IValue1), IValue2) + ShareOf(Ceiling(IValue3), IValue4));
        base.OnEnter();
    }

    public override int CalculateDamageForShield(int inDamage)
    {
        ShieldHP -= inDamage;
        if (ShieldHP < 1)
            OnShutdown(false);
        else
            RefreshText();
        return ShieldHP;
    }

    public override bool IsIgnore_Ability(FSkillAbilityData inAbilityData, ref Result ref_ResultType)
    {
        if (inAbilityData.IsImmediate(EImmedApplyType.ShieldClear))
            ref_ResultType = Result.Debuff_Resist;
        return false;
    }

    public override void OnReflashBuffVisual()
    {
        base.OnReflashBuffVisual();
        RefreshText();
    }

    public override void OnLeave()
    {
        RefreshText();
        base.OnLeave();
    }

    void RefreshText()
    {
        LeaderHealthGauge?.Reflash_ShieldHPText();
        BossHud?.Reflash_ShieldHPText();
    }
}

/// <summary>Turns debuffs away, and damage too while the first value is 0.</summary>
public sealed class UActiveBuffOnce_ShieldInvincible : UActiveBuffOnce_Shield
{
    public override bool IsIgnore_Ability(Category inCheckCategory, ref Result ref_ResultType) =>
        (!IsDamage(inCheckCategory) || Nearest(IValue1) == 0) && WardOff(inCheckCategory, ref ref_ResultType);

    public override bool IsIgnore_Ability(FSkillAbilityData inAbilityData, ref Result ref_ResultType) =>
        !inAbilityData.IsImmediate(EImmedApplyType.ShieldClear) && IsIgnore_Ability(inAbilityData.category, ref ref_ResultType);
}

/// <summary>Protects those who have just been revived. It stands beside any other shield and can't be cleared.</summary>
public sealed class UActiveBuffOnce_ShieldResurrection : UActiveBuffOnce_Shield
{
    public UActiveBuffOnce_ShieldResurrection() => VisualEffecctGroupSecondIdx = 1;

    public override bool IsIgnore_Ability(Category inCheckCategory, ref Result ref_ResultType) =>
        WardOff(inCheckCategory, ref ref_ResultType);

    public override bool IsIgnore_Ability(FSkillAbilityData inAbilityData, ref Result ref_ResultType) =>
        WardOff(inAbilityData.category, ref ref_ResultType);
}

/// <summary>Splits each blow by its first three values, in percent: what returns, what is still taken, and what heals.</summary>
public sealed class UActiveBuffOnce_ShieldDmgReflection : UActiveBuffOnce_Shield
{
    public void DmgReflection(int inDamage, out int ref_ReflectDamage, out int ref_Damage, out int ref_Recovery)
    {
        ref_ReflectDamage = Nearest(Percent(IValue1) * inDamage);
        ref_Damage = Nearest(Percent(IValue2) * inDamage);
        ref_Recovery = Nearest(Percent(IValue3) * inDamage);
    }
}

/// <summary>Sends debuffs back.</summary>
public sealed class UActiveBuffOnce_ShieldEffReflection : UActiveBuffOnce_Shield
{
    public override bool IsIgnore_Ability(FSkillAbilityData inAbilityData, ref Result ref_ResultType)
    {
        if (
            inAbilityData is { nonReflection: false, category: Category.DeBuff or Category.DeBuff_Dot }
            && !inAbilityData.IsImmediate(EImmedApplyType.ShieldClear)
            && !inAbilityData.IsOnce(EOnceApplyType.Invalid)
        )
            ref_ResultType = Result.ReflectDebuff_Shield;
        return false;
    }
}

/// <summary>Answers blows with the row of abilities in its first value, by the chance in its second; -1 is always.</summary>
public class UActiveBuffOnce_ShieldAvenge : UActiveBuffOnce_Shield
{
    public int RevengeActiveAbilityID => Nearest(IValue1);

    public bool IsRevengeAbility(Category inCheckCategory) =>
        inCheckCategory is Category.Damage or Category.List_Damage or Category.ConditionDamage
        && (Roll() < Nearest(IValue2) || Nearest(IValue2) == -1);
}

/// <summary>The same, but it can be cleared.</summary>
public sealed class UActiveBuffOnce_ShieldDebuff : UActiveBuffOnce_ShieldAvenge;
