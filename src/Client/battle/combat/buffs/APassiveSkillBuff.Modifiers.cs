/*
 * Keeps the totals of a pawn's passive skills and answers questions about them. UpdateSum walks
 * PassiveDatas, stores the total of one ability kind in sums and then has the owner's matching
 * stat worked out again, while the properties just read that array. Resistances and reflections
 * are counts, so that when two skills give the same one, the end of the first need not take it
 * away. Nothing is added up on reading, so UpdateSum has to run again whenever a stat buff starts,
 * ends or changes its value.
 */
using Kestrin.Data;
using static Kestrin.Client.Battle.Amounts;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UGameDefine.EPassiveAbilityType;

namespace Kestrin.Client.Battle;

/// <summary>What the passive skills in force add up to, and what they resist and reflect.</summary>
public sealed partial class APassiveSkillBuff
{
    /// <summary>By <see cref="EPassiveAbilityType"/>.</summary>
    readonly float[] sums = new float[(int)Max];

    /// <summary>How many skills resist each <see cref="EPassiveUncontrolResistType"/>.</summary>
    public int[] unControlResist { get; } = new int[(int)EPassiveUncontrolResistType.TimeStop + 1];

    /// <summary>How many skills reflect each <see cref="EPassiveReflectDebuffType"/>.</summary>
    public int[] debuffReflect { get; } = new int[(int)EPassiveReflectDebuffType.ElectricShock + 1];

    /// <summary>
    /// These stay in percent, as summed: skills that raise armour by 10 and 15 read 25 here.
    /// Without such a skill the value is 0.
    /// </summary>
    public float Percent_Defence => sums[(int)ArmorPer];
    public float Percent_Strength => sums[(int)AttackPer];
    public float Percent_HealthMax => sums[(int)HealthPer];
    public float Percent_Critical => sums[(int)CriPer];
    public float Percent_CriAddDamage => sums[(int)CriDamagePer];
    public float Percent_FinalDamageUp => sums[(int)FinalDamamgeUp];
    public float Percent_FinalDamageDown => sums[(int)FinalDamageDown];
    public float Percent_Resist => sums[(int)ResUp];
    public float Percent_Accu => sums[(int)AccuUp];
    public float Percent_AddBuffTime => sums[(int)BuffTimePer];
    public float Percent_AddDebuffTime => sums[(int)DeBuffTimePer];
    public float Percent_AddUncontrolTime => sums[(int)UncontrolTimePer];
    public float Percent_TakenCritDmgDown => sums[(int)TakenCritDmgDown];

    // These are factors, and shares that are added to a factor.
    public float Rate_CoolTimeSpeed => Percent(100 + sums[(int)CoolTimeAccelerate]);
    /// <summary>
    /// From here on the sum is turned into a share: 20 reads as 0.2, where Rate_CoolTimeSpeed,
    /// which adds 100 first, would give 1.2.
    /// </summary>
    public float Percent_AddAgainstDefenceDmgUp => Percent(sums[(int)AgnstPPRDmgUp]);
    public float Percent_AddAgainstAttackDmgUp => Percent(sums[(int)AgnstRCKDmgUp]);
    public float Percent_AddAgainstSupportDmgUp => Percent(sums[(int)AgnstSCSDmgUp]);
    public float Percent_AddAgainstDefenceDmgDown => Percent(sums[(int)AgnstPPRDmgDn]);
    public float Percent_AddAgainstAttackDmgDown => Percent(sums[(int)AgnstRCKDmgDn]);
    public float Percent_AddAgainstSupportDmgDown => Percent(sums[(int)AgnstSCSDmgDn]);

    /// <summary>Sums this kind anew, and lets the owner's value follow.</summary>
    public void UpdateSum(EPassiveAbilityType kind)
    {
        // Starting from zero instead of adding a difference means that repeated calls can't count
        // a buff twice and that rounding errors don't pile up. A skill that still waits or has
        // been shut down adds nothing.
        var sum = 0f;
        foreach (var skill in PassiveDatas)
        foreach (var buff in skill.activeAbilitys)
            if (skill.IsActive && buff is UPassiveBuff_Stat raise && raise.AbilityType == kind)
                sum += raise.StatValue;
        // Stored before the stat is refreshed, so that a refresh that reads the percentage finds
        // the new one. The sum is kept even when there is no owner or no stat, and kinds without a
        // branch below are just stored.
        sums[(int)kind] = sum;

        var stat = OwnerPawn?.MyActorStat;
        if (kind == ArmorPer)
            stat?.ReflashDefence();
        else if (kind == AttackPer)
            stat?.ReflashStrength();
        else if (kind == HealthPer)
            stat?.ReflashHealthMax();
        else if (kind == CriPer)
            stat?.ReflashCriticalChancePercent();
        else if (kind == CriDamagePer)
            stat?.ReflashCriticalDamageRate();
        else if (kind == ResUp)
            stat?.ReflashResistPercent();
    }

    public bool IsUncontrolResist(EOnceApplyType inUncontrolType)
    {
        // A type without an arm here falls to None, and the answer then rests on the count in that
        // slot.
        var kind = inUncontrolType switch
        {
            EOnceApplyType.Aerial => EPassiveUncontrolResistType.Aerial,
            EOnceApplyType.Down => EPassiveUncontrolResistType.Down,
            EOnceApplyType.Knockback => EPassiveUncontrolResistType.Knockback,
            EOnceApplyType.Stun => EPassiveUncontrolResistType.Stun,
            EOnceApplyType.Pull => EPassiveUncontrolResistType.Pull,
            EOnceApplyType.TimeStop => EPassiveUncontrolResistType.TimeStop,
            _ => EPassiveUncontrolResistType.None,
        };
        return unControlResist[(int)kind] > 0;
    }

    /// <summary>Whether a skill with these abilities would leave the owner in control.</summary>
    [Obsolete(Uncalled.SoFar)]
    public bool IsUncontrolResistByTable(UTable_ActiveSkillAbility inActiveSkillTable)
    {
        var name = inActiveSkillTable switch
        {
            { ability1_category: ESkillAbilityCategory.Uncontrol } row => row.ability1,
            { ability2_category: ESkillAbilityCategory.Uncontrol } row => row.ability2,
            { ability3_category: ESkillAbilityCategory.Uncontrol } row => row.ability3,
            _ => null,
        };
        // The first ability in the Uncontrol category decides, and later ones aren't looked at.
        // Without one the answer is true, as there is nothing to resist; a name that isn't an
        // EOnceApplyType gives false.
        return name == null || Enum.TryParse<EOnceApplyType>(name, out var kind) && IsUncontrolResist(kind);
    }

    public bool IsDebuffReflect(EOnceApplyType inOnceDebuff, EOverlapApplyType inOverlapDebuff)
    {
        // The arms are tried from the top, so the once debuff goes before the overlapping one:
        // Silence together with Burn asks for Silence.
        var kind = (inOnceDebuff, inOverlapDebuff) switch
        {
            (EOnceApplyType.Silence, _) => EPassiveReflectDebuffType.Silence,
            (EOnceApplyType.SpeedDown, _) => EPassiveReflectDebuffType.SpeedDown,
            (_, EOverlapApplyType.Burn) => EPassiveReflectDebuffType.Burning,
            (_, EOverlapApplyType.Poison) => EPassiveReflectDebuffType.Poisoning,
            (_, EOverlapApplyType.Bleed) => EPassiveReflectDebuffType.Bleeding,
            (_, EOverlapApplyType.Shock) => EPassiveReflectDebuffType.ElectricShock,
            _ => EPassiveReflectDebuffType.None,
        };
        return debuffReflect[(int)kind] > 0;
    }
}
