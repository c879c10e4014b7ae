/*
 * Rates a hero by adding the bonuses of its orbs, title and costume to its own stats and weighing
 * the result with factors from the client data table. Orbs and costumes are looked up in the
 * account that Shown selects, so the hero must belong to that account.
 */
using Kestrin.Client.Battle;
using Kestrin.Data;

namespace Kestrin.Client;

public sealed partial class ULocalPlayer
{
    /// <summary>One number for how strong a hero of the shown account is, with everything that it wears.</summary>
    public int GetFightingPower(UNetworkUnitData? unit)
    {
        if (unit == null)
            return 0;
        UStatBonus[] worn =
        [
            new UOrbStatData(unit, Shown.orbDatas),
            new UTitleItemStatData(unit, unit.EquipTitle),
            new UCostumeStatData(unit, Shown.costumeDatas),
        ];
        var health = unit.health + MathF.Round(Sum(bonus => bonus.final_Add_HP));
        var attack = unit.strengthPower + MathF.Round(Sum(bonus => bonus.final_Add_Attack));
        var defence = unit.defencePower + MathF.Round(Sum(bonus => bonus.final_Add_Defence));
        // Percent to fraction: a bonus of 5 and an own chance of 15 give 0.2. There is no cap at
        // 1.
        var criticals = (Sum(bonus => bonus.final_Add_CritPercent) + unit.criticalChance) / 100;
        var points =
            attack
            + criticals * (Sum(bonus => bonus.final_Add_CritDmgPercent) + UGameDefine.Const_CriticalDamageBaseRate) * attack
            + Weight(EClientGameDataID.Health) * health
            + Weight(EClientGameDataID.Armor) * defence;

        var grade = Tables.GetUnitTable(unit.unitTableID)?.grade ?? 0;
        // Relies on the weights for grades 1 to 5 being consecutive enum members after Bone1Star.
        // A hero without a table row has grade 0 and gets no grade bonus.
        var born = grade is >= 1 and <= 5 ? Weight(EClientGameDataID.Bone1Star + grade - 1) : 0;
        // The grade scales only the points; the percentages are added unscaled. The cast drops the
        // fraction.
        return (int)(
            points * (1 + born)
            + Sum(bonus => bonus.final_ResistPercent) * Weight(EClientGameDataID.ResUp)
            + Sum(bonus => bonus.final_AccuPercent) * Weight(EClientGameDataID.AccuUp)
            + Sum(bonus => bonus.final_CoolAccPercent) * Weight(EClientGameDataID.CoolAcc)
            + Sum(bonus => bonus.final_buffTimePercent) * Weight(EClientGameDataID.BuffTimePer)
            + Sum(bonus => bonus.final_deBuffTimePercent) * Weight(EClientGameDataID.DeBuffTimePer)
            + Sum(bonus => bonus.final_TakeCritDmgPercent) * Weight(EClientGameDataID.TakenCritDmgDown)
            + Sum(bonus => bonus.final_unControlTimePercent) * Weight(EClientGameDataID.UncontrolTimePer)
        );

        float Sum(Func<UStatBonus, float> value) => worn.Sum(value);
        static float Weight(EClientGameDataID id) => Tables.GetClientDataToFloat(id);
    }
}
