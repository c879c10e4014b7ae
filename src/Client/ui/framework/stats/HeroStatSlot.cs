/*
 * Fills one line of a stat list with a title, a value and a tooltip for a given ability type.
 * MakeSlot picks all three in a single switch, taking the value from the orb and title bonuses
 * that the caller passes in. Cooldown and chances are formatted by helpers here, because they are
 * capped differently than on the sheet of HeroStatCtrl; the rest uses StatText directly.
 */
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UStringDefine;

namespace Kestrin.Client;

/// <summary>A line of a list of values: one that equipment gives in percent, with its tooltip.</summary>
public sealed class HeroStatSlot : UIBaseCtrl
{
    public Label? titleLabel,
        valueLabel,
        addValueLabel;
    public ToolTipSender? toolTipSender;

    public void MakeSlot(EItemAbilityType inAbilitType, UOrbStatData inOrbData, UTitleItemStatData inTitleData)
    {
        // Only orbs and title count here, while HeroStatCtrl.TextsOf adds costumes as well, so the
        // two can show different sums for the same hero.
        float Sum(Func<UStatBonus, float> value) => value(inOrbData) + value(inTitleData);
        // A type without a case gets the default title ID, an empty value and tooltip 0.
        var (title, tip, text) = inAbilitType switch
        {
            EItemAbilityType.CritDmgUp => (
                EStrID.CriticalDamagePercent,
                66,
                StatText.Percent(HeroStatCtrl.CriticalDamage, Sum(bonus => bonus.final_Add_CritDmgPercent))
            ),
            EItemAbilityType.CoolAcc => (EStrID.CoolAcc, 67, CoolTime(Sum(bonus => bonus.final_CoolAccPercent))),
            EItemAbilityType.ResUp => (EStrID.ResUp, 68, Chance(Sum(bonus => bonus.final_ResistPercent))),
            EItemAbilityType.AccuUp => (EStrID.AccuUp, 69, Chance(Sum(bonus => bonus.final_AccuPercent))),
            EItemAbilityType.DeBuffTimePer => (
                EStrID.DeBuffTimePer,
                70,
                StatText.Bonus(Sum(bonus => bonus.final_deBuffTimePercent))
            ),
            EItemAbilityType.BuffTimePer => (EStrID.BuffTimePer, 71, StatText.Bonus(Sum(bonus => bonus.final_buffTimePercent))),
            EItemAbilityType.TakenCritDmgDown => (
                EStrID.TakenCritDmgDown,
                72,
                StatText.Bonus(Sum(bonus => bonus.final_TakeCritDmgPercent))
            ),
            EItemAbilityType.UncontrolTimePer => (
                EStrID.UncontrolTimePer,
                73,
                StatText.Bonus(Sum(bonus => bonus.final_unControlTimePercent))
            ),
            _ => (default(EStrID), 0, new StatText("")),
        };
        // Only a value beyond its limit says what it would be.
        Write(titleLabel, Tables.GetGameStringTableText(title));
        Write(valueLabel, text.Value);
        // StatText.Percent and StatText.Bonus fill Added for a gain too, so without this test
        // critical damage, for one, would show its gain in brackets.
        Write(addValueLabel, inAbilitType == EItemAbilityType.CoolAcc ? text.Added : "");
        if (toolTipSender.Lives())
            toolTipSender.toolTipID = tip;
    }

    /// <summary>
    /// With a limit of 40, a bonus of 45 gives 40.0% and, in the warning colour, 45.0%. A bonus of
    /// exactly 40 is still within the limit and leaves Added empty.
    /// </summary>
    static StatText CoolTime(float bonus) =>
        HeroStatCtrl.MostCoolTime is var most && bonus > most
            ? new($"{most:N1}%", $"{Palette.Warning.Code}{bonus:N1}%[-]")
            : new($"{bonus:N1}%");

    /// <summary>
    /// From 100 on the text is fixed, so 120 shows as 100% and the excess is dropped.
    /// </summary>
    static StatText Chance(float bonus) => bonus >= 100 ? new("100%") : new($"{bonus:N1}%");
}
