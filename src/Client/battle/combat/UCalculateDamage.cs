/*
 * Decides what an ability's blow does to a defender and leaves the amount and its kind in the hit
 * result. AbilityDamage first asks the buffs that can cancel the blow, then lets ApplyFormula
 * choose the formula, and after that applies fixed damage, revenge and reflection in this order.
 * Each step works on the amount that the one before it left, so their order changes the outcome.
 * The condition formulas do damage only if the defender is in the needed state, and a giant's
 * share is taken off after any formula.
 */
using Kestrin.Data;
using static Kestrin.Client.Battle.Amounts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>Turns one ability into an amount of damage, and leaves that in the hit result of the defender's pawn.</summary>
public static partial class UCalculateDamage
{
    /// <summary>
    /// Shared by all pawns and set only while Avenge applies its ability. Damage from that ability
    /// can come back through AbilityDamage, and finds the flag set.
    /// </summary>
    static bool isAvenging;

    /// <summary>With this much defence a blow does half its damage. The kind of battle sets it.</summary>
    public static float CDamageCalcValue { get; set; } = 500;

    /// <param name="inArrayIdx">Which of its values an ability with a list takes, from 1 to 4.</param>
    public static void AbilityDamage(
        AStatBase? inAttStat,
        AStatBase? inDefStat,
        FSkillAbilityData inAbilityData,
        float inValueRate,
        int inArrayIdx
    )
    {
        if (inAttStat?.OwnerPawn is not { } attacker || inDefStat?.OwnerPawn is not { } defender)
            return;
        // The result object belongs to the pawn and may still hold an earlier blow, so the ways
        // out below set damage and stolen health to 0 themselves.
        var hit = defender.HitResultData;
        hit.resultDamageType = EApplyAbilityResult.Damage;

        if (
            defender.OnceBuff(EOnceApplyType.Invalid) is UActiveBuffOnce_Invalid invalid
            && invalid.IsInvalidAbility(inAbilityData, attacker, ref hit.resultDamageType)
        )
        {
            hit.finalDamage = hit.fromVampHP = 0;
            return;
        }
        if (defender.BlockingShield is { } shield && shield.IsIgnore_Ability(inAbilityData, ref hit.resultDamageType))
        {
            // The formula runs here only for the battle log, and its amount is dropped again
            // below. It still makes the critical roll, which then holds for the rest of the hit.
            if (shield is UActiveBuffOnce_ShieldInvincible && (attacker.IsLocalPlayer || defender.IsLocalPlayer))
            {
                ApplyFormula(hit, inAttStat, inDefStat, inAbilityData, inValueRate, inArrayIdx);
                // A marker below 0, such as fake damage, mustn't lower the totals.
                CountBlocked(Math.Max(0, hit.finalDamage), attacker, defender);
            }
            hit.finalDamage = hit.fromVampHP = 0;
            return;
        }

        ApplyFormula(hit, inAttStat, inDefStat, inAbilityData, inValueRate, inArrayIdx);
        // Kept from here on, because the marker must reach the end unchanged: neither fixed damage
        // nor reflection may calculate with it.
        var isFake = hit.finalDamage == FHitResult.FakeDamage;
        if (!isFake && defender.OnceBuff(EOnceApplyType.Hit_Damage) is UActiveBuffOnce_HitDamage fixing)
        {
            hit.finalDamage = fixing.CalculateDamage(attacker, hit.finalDamage);
            hit.isFixedDamage = EDamageFixedType.FixedDamage;
        }
        // Fake damage is avenged too, but a blow that was cancelled above never gets this far.
        Avenge(attacker, defender, inAbilityData.category);
        if (
            !isFake
            && !inAbilityData.nonReflection
            && defender.OnceBuff(EOnceApplyType.Shield_DmgReflection) is UActiveBuffOnce_ShieldDmgReflection mirror
        )
            mirror.DmgReflection(hit.finalDamage, out hit.fromDamage, out hit.finalDamage, out hit.recHP);
    }

    static void ApplyFormula(
        FHitResult hit,
        AStatBase attack,
        AStatBase defence,
        FSkillAbilityData ability,
        float rate,
        int place
    )
    {
        // The first kind that fits wins. The first two formulas write into the hit themselves,
        // while the condition formulas return their amount.
        if (ability.IsAbilityForDefaultDamage)
            CalculateAbilityDamage(hit, attack, defence, ability, rate);
        else if (ability.IsAbilityForListDamage)
            CalculateAbilityListDamage(hit, attack, defence, ability, rate, place);
        else if (ability.IsAbilityForConditionDamage)
            hit.finalDamage = CalcSkillConditionDamage(attack, defence, ability, rate, out hit.bCritical);
        else if (ability.IsAbilityForConditionDebuffDamage)
            hit.finalDamage = CalcSkillConditionDebuffDamage(attack, defence, ability, rate, out hit.bCritical);
        hit.finalDamage = CalcSkillConditionGigantesamage(hit.finalDamage, attack, defence);
    }

    static void CountBlocked(int damage, APawn attacker, APawn defender)
    {
        if (defender.IsLocalPlayer)
            Player.gameplayBattleLog.total_shield_invincible += damage;
        if (attacker.IsLocalPlayer)
            Player.gameplayBattleLog.total_attack += damage;
    }

    /// <summary>A revenge isn't avenged: two such shields would answer each other without end.</summary>
    static void Avenge(APawn attacker, APawn defender, ESkillAbilityCategory category)
    {
        // The second slot is looked at only if the first is empty. A buff of another class in the
        // first one therefore means no revenge.
        var shield = defender.OnceBuff(EOnceApplyType.Shield_Avenge) ?? defender.OnceBuff(EOnceApplyType.Shield_DeBuff);
        if (isAvenging || shield is not UActiveBuffOnce_ShieldAvenge avenger || !avenger.IsRevengeAbility(category))
            return;
        isAvenging = true;
        // If the ability throws, the flag must still be cleared, or no pawn could avenge anything
        // afterwards.
        try
        {
            UActiveBuffBase.ToTargetApplyAbility(defender, attacker, avenger.RevengeActiveAbilityID, 0, false, true);
        }
        finally
        {
            isAvenging = false;
        }
    }

    // --- damage that needs the defender in a certain state ---

    /// <summary>In the order of <see cref="EDamageForConditionApplyType"/>: first the kinds in percent, then those with a fixed bonus.</summary>
    static readonly EOnceApplyType[] NeededStates =
    [
        EOnceApplyType.Aerial,
        EOnceApplyType.Down,
        EOnceApplyType.Knockback,
        EOnceApplyType.Stun,
        EOnceApplyType.SpeedDown,
    ];

    /// <summary>The same for <see cref="EDamageForConditionDebuffApplyType"/>.</summary>
    static readonly EOverlapApplyType[] NeededStacks =
    [
        EOverlapApplyType.Burn,
        EOverlapApplyType.Poison,
        EOverlapApplyType.Bleed,
        EOverlapApplyType.Shock,
    ];

    public static int CalcSkillConditionDamage(
        AStatBase inAttStat,
        AStatBase inDefStat,
        FSkillAbilityData inAbilityData,
        float inValueRate,
        out bool out_Critical
    )
    {
        out_Critical = false;
        // The quotient tells percent from fixed bonus, the remainder which state is needed: 7
        // divided by 5 is form 1, fixed, and state 2, Knockback.
        var (form, state) = Math.DivRem((int)inAbilityData.AbilityForConditionDamageType, NeededStates.Length);
        // Without the state there is no damage at all, not even that of a plain attack, and no
        // critical roll is made.
        if (form > 1 || inDefStat.OwnerPawn?.HasOnceBuff(NeededStates[state]) != true)
            return 0;
        return WithBonus(
            CalcCriticalDamage(inAttStat, inDefStat, inValueRate, out out_Critical),
            form == 0,
            inAbilityData.iValue1
        );
    }

    public static int CalcSkillConditionDebuffDamage(
        AStatBase inAttStat,
        AStatBase inDefStat,
        FSkillAbilityData inAbilityData,
        float inValueRate,
        out bool out_Critical
    )
    {
        out_Critical = false;
        // Works as in CalcSkillConditionDamage, but with four kinds: 6 is form 1, fixed, and kind
        // 2, Bleed.
        var (form, kind) = Math.DivRem((int)inAbilityData.AbilityForConditionDebuffDamageType, NeededStacks.Length);
        var stacks = inDefStat.OwnerPawn?.MyActiveSkillBuff?.Stacks(NeededStacks[kind]) ?? 0;
        // iValue2 is the least number of stacks. At 0 the condition holds even for a defender
        // without any.
        if (form > 1 || stacks < Nearest(inAbilityData.iValue2))
            return 0;
        return WithBonus(
            CalcCriticalDamage(inAttStat, inDefStat, inValueRate, out out_Critical),
            form == 0,
            inAbilityData.iValue1
        );
    }

    /// <summary>
    /// The percent replaces the damage and isn't added to it: 300 with 120 gives 360 as a percent
    /// and 420 as a fixed bonus. A percent of 100 changes nothing. Fractions are dropped here,
    /// whereas Settle rounds up.
    /// </summary>
    static int WithBonus(float damage, bool isPercent, float bonus) =>
        Floor(isPercent ? damage * Percent(bonus) : damage + bonus);

    /// <summary>A giant takes a share of each blow, and another share while one of the listed buffs lies on it.</summary>
    public static int CalcSkillConditionGigantesamage(int inFinalDamage, AStatBase inAttStat, AStatBase inDefStat)
    {
        // Amounts below 0 are markers.
        if (
            inFinalDamage < 0
            || inDefStat.OwnerPawn is not { MyPassiveSkillBuff: { } passives } giant
            || !passives.IsAppliedAbility(EPassiveAbilityType.Gigantes, out var passive)
            || passive.AbilityTable is not { } row
        )
            return inFinalDamage;

        float damage = inFinalDamage;
        // The three abilities of the row are checked one by one, and those of the giant's kind
        // multiply. Their values are factors, not percents: two of 0.5 turn 1000 into 250. The
        // second value counts while a listed buff is on the giant, otherwise the first.
        if (row.ability1 == EPassiveAbilityType.Gigantes)
            damage *= IsAppliedAbility(giant, row.onceApplyTypes1, row.overlapApplyTypes1)
                ? row.ability1_ivalue2
                : row.ability1_ivalue1;
        if (row.ability2 == EPassiveAbilityType.Gigantes)
            damage *= IsAppliedAbility(giant, row.onceApplyTypes2, row.overlapApplyTypes2)
                ? row.ability2_ivalue2
                : row.ability2_ivalue1;
        if (row.ability3 == EPassiveAbilityType.Gigantes)
            damage *= IsAppliedAbility(giant, row.onceApplyTypes3, row.overlapApplyTypes3)
                ? row.ability3_ivalue2
                : row.ability3_ivalue1;
        // Rounding down has no minimum after it, so a blow of 1 with a factor of 0.5 ends at 0.
        return Floor(damage);
    }

    /// <summary>Whether the pawn holds any of these buffs.</summary>
    public static bool IsAppliedAbility(
        APawn inPawn,
        List<EOnceApplyType> inOnceApplyType,
        List<EOverlapApplyType> inOverlapApplyTypes
    )
    {
        // One buff from either list is enough. With both lists empty the answer is false.
        foreach (var kind in inOnceApplyType)
            if (inPawn.HasOnceBuff(kind))
                return true;
        foreach (var kind in inOverlapApplyTypes)
            if (inPawn.MyActiveSkillBuff?.IsAppliedOnceBuff(kind) == true)
                return true;
        return false;
    }
}
