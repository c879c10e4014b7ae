/*
 * Sums up the buffs in force into modifiers for the pawn's values, speeds and cool-downs. An
 * update for a value reads the buffs through ValueOf or Net, stores the sum and only then calls
 * the stat's Reflash method, so that the new sum is in place by that time. Speeds are written
 * straight to the pawn, and cool-down rates are only stored. Without a buff of a kind its part is
 * 0.
 */
using static Kestrin.Client.Battle.Amounts;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UGameDefine.EOnceApplyType;

namespace Kestrin.Client.Battle;

/// <summary>What the buffs in force add up to. Each update sums anew and lets the owner's value follow.</summary>
public sealed partial class AActiveSkillBuff
{
    /// <summary>Actions never stand quite still, or they wouldn't end.</summary>
    public const float SlowestAction = 0.0001f;
    const float SlowestCooldown = 0.001f;

    /// <summary>
    /// The Percent values are in whole percents and the Fix values in points. Both can fall below 0
    /// when the lowering buff is the stronger one.
    /// </summary>
    public float Percent_HealthMax { get; private set; }
    public float Percent_Strength { get; private set; }
    public float Fix_Strength { get; private set; }
    public float Percent_Defence { get; private set; }
    public float Fix_Defence { get; private set; }
    public float Percent_Resist { get; private set; }
    public float Percent_Critical { get; private set; }
    public float Percent_CriDmg { get; private set; }

    /// <summary>Factors; 1 is the usual speed.</summary>
    public float Rate_MainCoolSpeed { get; private set; } = 1;
    public float Rate_SubCoolSpeed { get; private set; } = 1;

    AStatBase? Stat => OwnerPawn?.MyActorStat;

    /// <summary>
    /// Only sets the sums back. The owner's stat isn't told, so its values follow with the next
    /// updates.
    /// </summary>
    void ResetModifiers()
    {
        Percent_HealthMax =
            Percent_Strength =
            Fix_Strength =
            Percent_Defence =
            Fix_Defence =
            Percent_Critical =
            Percent_CriDmg =
            Percent_Resist =
                0;
        Rate_MainCoolSpeed = Rate_SubCoolSpeed = 1;
    }

    /// <param name="place">Which of the buff's values, from 1 to 4.</param>
    float ValueOf(EOnceApplyType kind, int place = 1) => InForce(kind)?.GetListBuffToIValue(place) ?? 0;

    float Net(EOnceApplyType up, EOnceApplyType down, int place = 1) => ValueOf(up, place) - ValueOf(down, place);

    public void UpdateStrength()
    {
        Percent_Strength = Net(AtkUp, AtkDown);
        // The same two buffs carry the percent in their first value and the points in their
        // second.
        Fix_Strength = Net(AtkUp, AtkDown, 2);
        Stat?.ReflashStrength();
    }

    public void UpdateDefenceRate()
    {
        Percent_Defence = Net(DefUp, DefDown);
        Fix_Defence = Net(DefUp, DefDown, 2);
        Stat?.ReflashDefence();
    }

    public void UpdateResistPercent()
    {
        Percent_Resist = Net(ResUp, ResDown);
        // Each valid stack of poison takes its own share: with 20 from ResUp and two stacks of 5,
        // 10 remain.
        foreach (var stack in OverlapBuffDatas)
            if (stack is { IsValid: true, OverlapType: EOverlapApplyType.Poison })
                Percent_Resist -= stack.IValue3;
        Stat?.ReflashResistPercent();
        // Poison changes it too, and isn't followed by new sums of all the party's values.
        if (OwnerPawn is ARemoteLeaderPawn leader)
            leader.MyActorStatForRemote?.ReflashSumResistPercent();
    }

    public void UpdateCriticalChancePercent()
    {
        Percent_Critical = Net(CritUp, CritDown);
        Stat?.ReflashCriticalChancePercent();
    }

    public void UpdateCriDamageRate()
    {
        Percent_CriDmg = Net(CritDmgUp, CritDmgDown);
        Stat?.ReflashCriticalDamageRate();
    }

    public void UpdateHealthMax()
    {
        Percent_HealthMax = ValueOf(HPMaxPer);
        Stat?.ReflashHealthMax();
    }

    /// <summary>
    /// One pair of buffs holds three speeds: place 1 is moving, 2 attacking and 3 skills. Only
    /// moving may stop entirely.
    /// </summary>
    public void UpdateMovingSpeedRate() => OwnerPawn?.RateMoveSpeed = Math.Max(0, Speed(1));

    public void UpdateAttackSpeedRate() => OwnerPawn?.RateAttackSpeed = Math.Max(SlowestAction, Speed(2));

    public void UpdateSkillSpeedRate() => OwnerPawn?.RateSkillSpeed = Math.Max(SlowestAction, Speed(3));

    /// <summary>
    /// SpeedUp of 30 against SpeedDown of 50 gives 80 percent, a factor of 0.8.
    /// </summary>
    float Speed(int place) => Percent(100 + Net(SpeedUp, SpeedDown, place));

    public void Update_CooltimeSpeed()
    {
        // Main and sub skills are summed apart, since a buff may act on only one of them.
        Rate_MainCoolSpeed = CoolSpeed(CoolChange(CoolAcc, ESkillEnumType.Main) - CoolChange(CoolDeacc, ESkillEnumType.Main));
        Rate_SubCoolSpeed = CoolSpeed(CoolChange(CoolAcc, ESkillEnumType.Sub) - CoolChange(CoolDeacc, ESkillEnumType.Sub));
    }

    /// <summary>For a monster's cool-downs, which can be sped up but not slowed.</summary>
    public float GetImmuneCoolTimeSpeed() => CoolSpeed(ValueOf(CoolAcc));

    /// <summary>
    /// A buff that is missing, of another class or meant for the other slot changes nothing.
    /// </summary>
    float CoolChange(EOnceApplyType kind, ESkillEnumType slot) =>
        InForce(kind) is UActiveBuffOnce_CoolAcc buff && buff.ActsOn(slot) ? buff.IValue1 : 0;

    /// <summary>
    /// A change of 50 gives 1.5, one of -40 gives 0.6, and one of -150 gives SlowestCooldown
    /// instead of a negative rate.
    /// </summary>
    static float CoolSpeed(float change) => change < -100 ? SlowestCooldown : Percent(100 + change);
}
