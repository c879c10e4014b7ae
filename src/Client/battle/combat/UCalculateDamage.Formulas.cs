/*
 * Works out how strong a blow is from an ability's values and those of attacker and defender. The
 * two ability formulas share their steps: RollCritical, a power that grows with some value,
 * Defended, Amplified, and Settle, which writes the amount into the hit. The roll has to come
 * first, since Defended and Amplified ask whether the blow is critical. Fake damage and cuts in
 * health leave this path after the roll. CalcCriticalDamage and CalcDefaultDamage do the sum for a
 * plain attack and return it without touching a hit.
 */
using Kestrin.Data;
using static Kestrin.Client.Battle.Amounts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>The formulas. A kind of damage is a base, which says what it grows with, and a twist.</summary>
public static partial class UCalculateDamage
{
    /// <summary>Each takes one amount: the percent or the points of defence that are passed, of added chance, or of stolen health.</summary>
    enum Twist
    {
        None,
        Pierce,
        PierceFix,
        CritUp,
        Vamp,
        VampFix,

        /// <summary>Pierces with critical blows only.</summary>
        CritPierce,
    }

    /// <summary>
    /// Spell finds these members and those of Twist by their names. Renaming one here alone gives
    /// no error: the lookup fails and the kind falls back to None.
    /// </summary>
    enum Base
    {
        None,
        Damage,
        TeamDefPer,
        TeamMaxHPPer,
        TeamHPPer,
        MaxHPPer,
        EnemyMaxHPPer,
        EnemyHPPer,
    }

    /// <summary>By <see cref="EDamageApplyType"/>, whose names are a twist and a base: "Pierce_TeamDefPer".</summary>
    static readonly (Twist Twist, Base Base)[] Kinds = [.. Enum.GetNames<EDamageApplyType>().Select(Spell)];

    /// <summary>
    /// The first word gives the twist, the last one the base, and a word that fits neither gives
    /// None. "Damage" is first and last word at once, so it becomes None and Damage. Kinds is
    /// indexed by enum value, which works only while the values run from 0 without gaps.
    /// </summary>
    static (Twist, Base) Spell(string name)
    {
        var words = name.Split('_');
        return (
            Enum.TryParse<Twist>(words[0], out var twist) ? twist : Twist.None,
            Enum.TryParse<Base>(words[^1], out var from) ? from : Base.None
        );
    }

    /// <summary>
    /// An EListDamageType divided by this gives the row in ListFamilies, and the remainder what the
    /// blow grows with: 7 is row 1, Pierce, with remainder 2. The rows must therefore keep the
    /// order of the enum.
    /// </summary>
    const int KindsInListFamily = 5;

    /// <summary>The families of <see cref="EListDamageType"/>. The list gives the blow's strength or, reversed, the twist's amount.</summary>
    static readonly (Twist Twist, bool IsReversed)[] ListFamilies =
    [
        (Twist.None, false),
        (Twist.Pierce, false),
        (Twist.PierceFix, false),
        (Twist.Pierce, true),
        (Twist.PierceFix, true),
        (Twist.CritUp, false),
        (Twist.Vamp, false),
        (Twist.VampFix, false),
        (Twist.Vamp, true),
        (Twist.VampFix, true),
        (Twist.CritPierce, false),
    ];

    public static void CalculateAbilityDamage(
        FHitResult inHitResult,
        AStatBase inAttStat,
        AStatBase inDefStat,
        FSkillAbilityData inAbilityData,
        float inValueRate
    )
    {
        var type = inAbilityData.AbilityForDefaultDamageType;
        var (twist, from) = Kinds[(int)type];
        var amount = inAbilityData.iValue5;
        // These bases skip the roll, so they also leave the result that the attacker's pawn keeps
        // for the whole hit as it is.
        if (from is Base.EnemyMaxHPPer or Base.EnemyHPPer)
            inHitResult.bCritical = false;
        else
            RollCritical(inHitResult, inAttStat, inDefStat, twist == Twist.CritUp ? amount : 0);

        if (type == EDamageApplyType.Fake_Damage)
            inHitResult.finalDamage = FHitResult.FakeDamage;
        else if (type == EDamageApplyType.TeamHPDown)
        {
            // A cut passes by defence, critical factor, value rate and the minimum in Settle, so
            // it comes to 0 when the defender has 1 point left.
            inHitResult.isFixedDamage = EDamageFixedType.PureDamage;
            inHitResult.finalDamage = Ceiling(HealthCut(inDefStat, inAbilityData));
        }
        else
        {
            var share = Percent(inAbilityData.iValue1);
            // This part is added past defence, amplification and inValueRate: 10 percent of 5000
            // health adds 500, however well the defender is protected.
            var undefended = from switch
            {
                Base.EnemyMaxHPPer => share * inDefStat.Union_HealthPointMax,
                Base.EnemyHPPer => share * inDefStat.Union_HealthPoint,
                _ => 0,
            };
            var power = Power(from, inAttStat, inAbilityData);
            // iValue4 is in points and joins after defence, which can't lower it, but the critical
            // factor, the style rate and inValueRate still multiply it.
            var damage = Defended(power, inDefStat, twist, amount, inHitResult.bCritical) + inAbilityData.iValue4;
            Settle(
                inHitResult,
                undefended + Amplified(damage, inAttStat, inDefStat, inHitResult.bCritical) * inValueRate,
                twist,
                amount
            );
        }
    }

    /// <summary>
    /// Gives the blow before defence. For Base.Damage iValue2 is a percent of the attacker's
    /// defence; for the other bases it is the index of one of the attacker's values, and iValue3
    /// the percent of it to add. There, 2 and 50 add half the defence.
    /// </summary>
    static float Power(Base from, AStatBase attacker, FSkillAbilityData ability)
    {
        var first = Percent(ability.iValue1);
        var third = Percent(ability.iValue3);
        // The index is a float and is rounded in two ways: 1.2 picks 2, defence, for these three
        // bases, but 1, attack, for the others.
        var roundsUp = from is Base.MaxHPPer or Base.EnemyMaxHPPer or Base.EnemyHPPer;
        var own = GetStatIndexValue(attacker, roundsUp ? Ceiling(ability.iValue2) : Nearest(ability.iValue2)) * third;
        return from switch
        {
            Base.Damage => attacker.Strength * first
                + attacker.Defence * Percent(ability.iValue2)
                + attacker.HealthPointMax * third,
            Base.TeamDefPer => attacker.AVE_Defence * first + own,
            Base.TeamMaxHPPer => attacker.Original_Union_HealthPointMax * first + own,
            Base.TeamHPPer => attacker.Original_Union_HealthPoint * first + own,
            Base.MaxHPPer => attacker.HealthPointMax * first + own,
            Base.EnemyMaxHPPer or Base.EnemyHPPer => own,
            _ => 0,
        };
    }

    /// <summary>A share of the defender's health or a fixed amount, but never its last point.</summary>
    static float HealthCut(AStatBase defender, FSkillAbilityData ability)
    {
        // With a maximum of 1000, 200 points left and a cut of 30 percent, an iValue2 of 0 gives
        // 300, held to 199 below; any other value gives 60.
        var health = ability.iValue2 != 0 ? defender.Original_Union_HealthPoint : defender.Original_Union_HealthPointMax;
        var cut = ability.iValue1 switch
        {
            0 => Percent(ability.iValue3) * health,
            1 => ability.iValue3,
            _ => 0,
        };
        return Math.Min(cut, defender.Union_HealthPoint - 1);
    }

    public static void CalculateAbilityListDamage(
        FHitResult inHitResult,
        AStatBase inAttStat,
        AStatBase inDefStat,
        FSkillAbilityData inAbilityData,
        float inValueRate,
        int inArrayIdx
    )
    {
        var (family, stat) = Math.DivRem((int)inAbilityData.AbilityForListDamageType, KindsInListFamily);
        var (twist, isReversed) = ListFamilies[family];
        var listed = GetListValue(inArrayIdx, inAbilityData);
        var strength = isReversed ? inAbilityData.iValue5 : listed;
        var amount = isReversed ? listed : inAbilityData.iValue5;
        RollCritical(inHitResult, inAttStat, inDefStat, twist == Twist.CritUp ? amount : 0);

        // The remainder is read as a member of the first family, whatever the family is. One
        // without a case here means that the strength is in points, not percent.
        var power = (EListDamageType)stat switch
        {
            EListDamageType.List_AtkPer => inAttStat.Strength * Percent(strength),
            EListDamageType.List_DefPer => inAttStat.Defence * Percent(strength),
            EListDamageType.List_TeamDefPer => inAttStat.AVE_Defence * Percent(strength),
            EListDamageType.List_MaxHPPer => inAttStat.HealthPointMax * Percent(strength),
            _ => strength,
        };
        var damage = Defended(power, inDefStat, twist, amount, inHitResult.bCritical);
        Settle(inHitResult, Amplified(damage, inAttStat, inDefStat, inHitResult.bCritical) * inValueRate, twist, amount);
    }

    /// <summary>A plain attack with its critical roll and the rate of the two styles.</summary>
    public static float CalcCriticalDamage(AStatBase inAttStat, AStatBase inDefStat, float inValueRate, out bool out_Critical)
    {
        var damage = CalcDefaultDamage(inAttStat, inDefStat, inValueRate);
        out_Critical = IsCritical(inAttStat.OwnerPawn, inAttStat.CriticalChance);
        return Math.Max(1, Amplified(damage, inAttStat, inDefStat, out_Critical));
    }

    /// <summary>A plain attack after defence.</summary>
    public static float CalcDefaultDamage(AStatBase? inAttStat, AStatBase? inDefStat, float inValueRate) =>
        inAttStat == null || inDefStat == null
            ? FHitResult.NoDamage
            : Math.Max(1, Defended(inAttStat.Strength, inDefStat, Twist.None, 0, false) * inValueRate);

    /// <summary>The same between values of an earlier moment, which know of no shield.</summary>
    public static float CalcDefaultDamage(FFinalStatData? inAttStat, FFinalStatData? inDefStat, float inValueRate) =>
        inAttStat == null || inDefStat == null
            ? FHitResult.NoDamage
            : Math.Max(1, AfterDefence(inAttStat.Strength, inDefStat.AveDefencePower) * inValueRate);

    /// <summary>1 is attack, 2 defence, 3 maximum health.</summary>
    public static float GetStatIndexValue(AStatBase inStat, int inIndex) =>
        Listed(inIndex, inStat.Strength, inStat.Defence, inStat.HealthPointMax);

    public static float GetListValue(int inArray, FSkillAbilityData inAbilityData) =>
        Listed(inArray, inAbilityData.iValue1, inAbilityData.iValue2, inAbilityData.iValue3, inAbilityData.iValue4);

    // --- the steps that all formulas share ---

    static void RollCritical(FHitResult hit, AStatBase attacker, AStatBase defender, float bonus)
    {
        bonus += defender.OwnerPawn?.OnceBuff(EOnceApplyType.WeakPoint)?.IValue1 ?? 0;
        hit.finalCriPercent = attacker.CriticalChance + Ceiling(bonus);
        hit.bCritical = IsCritical(attacker.OwnerPawn, hit.finalCriPercent);
    }

    /// <summary>One roll holds for all abilities of a hit.</summary>
    static bool IsCritical(APawn? attacker, int chance)
    {
        // The first ability to ask rolls with its own chance. Later ones take the stored 0 or 1,
        // even if their chance differs, until BackupCritical is NotRolled again. Without an
        // attacker no blow is critical.
        if (attacker?.BackupCritical == APawn.NotRolled)
            attacker.BackupCritical = chance >= 1 && Roll() < chance ? 1 : 0;
        return attacker?.BackupCritical == 1;
    }

    /// <summary>A shield takes a blow as it comes, without the help of its bearer's defence.</summary>
    static float Defended(float power, AStatBase defender, Twist twist, float amount, bool isCritical)
    {
        if (defender.OwnerPawn?.HasOnceBuff(EOnceApplyType.Shield_HP) == true)
            return power;
        var defence = defender.AVE_Defence;
        // Piercing by percent takes a share of the defence, so 25 percent of 400 leaves 300, while
        // fixed piercing takes points and stops at 0.
        if (twist == Twist.Pierce || twist == Twist.CritPierce && isCritical)
            defence -= defence * Percent(amount);
        else if (twist == Twist.PierceFix)
            defence = Math.Max(0, defence - amount);
        return AfterDefence(power, defence);
    }

    /// <summary>
    /// With a CDamageCalcValue of 500, a power of 1000 becomes 500 against 500 defence and 250
    /// against 1500. A result that isn't finite, as after a division by 0, counts as 0.
    /// </summary>
    static float AfterDefence(float power, float defence) =>
        power * CDamageCalcValue / (defence + CDamageCalcValue) is var damage && float.IsFinite(damage) ? damage : 0;

    /// <summary>With the critical factor, which never lowers damage, and the rate of the two styles.</summary>
    static float Amplified(float damage, AStatBase attacker, AStatBase defender, bool isCritical)
    {
        var pawn = defender.OwnerPawn;
        if (isCritical)
        {
            // For example, a rate of 1.5, less 10 percent from items, plus 20 for a weak point,
            // less 70 from a passive skill gives 0.9, which is then raised to 1.
            var factor = attacker.CriticalDamageRate - Percent((defender as AStatRemote)?.ItemTakenCriDmgPercent ?? 0);
            factor += Percent(pawn?.OnceBuff(EOnceApplyType.WeakPoint)?.IValue2 ?? 0);
            factor -= Percent(pawn?.MyPassiveSkillBuff?.Percent_TakenCritDmgDown ?? 0);
            damage *= Math.Max(1, factor);
        }
        return damage * UGameStatices.GetAttributeDamageRate(attacker.OwnerPawn, pawn);
    }

    static void Settle(FHitResult hit, float damage, Twist twist, float amount)
    {
        // The minimum comes first, so a stolen share is taken from at least 1. It is taken before
        // rounding: 250.4 with 10 percent steals 25 and deals 251.
        damage = Math.Max(1, damage);
        if (twist == Twist.Vamp)
            hit.fromVampHP = Nearest(damage * Percent(amount));
        else if (twist == Twist.VampFix)
            hit.fromVampHP = Nearest(amount);
        hit.finalDamage = Ceiling(damage);
    }
}
