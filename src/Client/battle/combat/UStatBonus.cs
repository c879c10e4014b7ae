using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UGameDefine.EItemAbilityType;

namespace Kestrin.Client.Battle;

/// <summary>What something that a hero wears adds to its values. Worked out when it is made; without a hero it is 0.</summary>
public abstract class UStatBonus(UNetworkUnitData? unit)
{
    readonly float[] sums = new float[(int)Max];

    // Points.
    public float final_Add_HP => Points(HPMax, HPMaxPer, unit?.health);
    public float final_Add_Attack => Points(AtkUp, AtkUpPer, unit?.strengthPower);
    public float final_Add_Defence => Points(DefUp, DefUpPer, unit?.defencePower);

    // Percent.
    public float final_Add_CritPercent => sums[(int)CritUp];
    public float final_Add_CritDmgPercent => sums[(int)CritDmgUp];
    public float final_CoolAccPercent => sums[(int)CoolAcc];
    public float final_ResistPercent => sums[(int)ResUp];
    public float final_AccuPercent => sums[(int)AccuUp];
    public float final_deBuffTimePercent => sums[(int)DeBuffTimePer];
    public float final_buffTimePercent => sums[(int)BuffTimePer];
    public float final_TakeCritDmgPercent => sums[(int)TakenCritDmgDown];
    public float final_unControlTimePercent => sums[(int)UncontrolTimePer];

    float Points(EItemAbilityType fix, EItemAbilityType percent, int? value) =>
        sums[(int)fix] + sums[(int)percent] * 0.01f * (value ?? 0);

    /// <summary>A kind that this version doesn't know gives nothing.</summary>
    protected void Add(EItemAbilityType kind, float amount)
    {
        if (IsKnown(kind))
            sums[(int)kind] += amount;
    }

    protected static bool IsKnown(EItemAbilityType kind) => kind is >= None and < Max;

    protected float SumOf(EItemAbilityType kind) => IsKnown(kind) ? sums[(int)kind] : 0;

    /// <summary>Forgets all that it adds.</summary>
    public virtual void InitData() => Array.Clear(sums);
}
