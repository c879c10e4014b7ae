/*
 * Builds the stat sheet of a hero and shows it in a popup. TextsOf does the calculation: it adds
 * up the bonuses of orbs, title and costumes and formats each sum through StatText, without
 * touching the window. OpenWindow writes the results into two parallel rows of labels, matched by
 * position alone. CloseWindow gives back the popup ID that OpenWindow took and destroys the
 * window.
 */
using System.Numerics;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>All values of a hero, with what orbs, emblems, title and costumes add to them.</summary>
public sealed class HeroStatCtrl : UIBasePopupCtrl
{
    /// <summary>
    /// The base rate as a percentage, cut to a whole number by the cast: a rate of 1.5 would give
    /// 150.
    /// </summary>
    public const int CriticalDamage = (int)(Const_CriticalDamageBaseRate * 100);

    public SceneObject root;
    public Label nameLabel;

    /// <summary>Health, attack, defence, critical chance and damage, cooldown, resistance, accuracy, debuff and buff time, critical damage taken, control time.</summary>
    public Label?[] valueLabels,
        addLabels;

    public void OpenWindow(Vector3 inPosition, UNetworkUnitData inUnitData)
    {
        SetActivePopupID();
        root.Transform.LocalPosition = inPosition;
        UGameStatices.SetUnitName(inUnitData.unitTableID, nameLabel, UnitNameColorUse.None);
        var texts = TextsOf(inUnitData);
        // Stops at the shorter of the two arrays, so a window may have fewer labels than there are
        // values. The same index is used for addLabels, which must reach as far.
        for (var i = 0; i < texts.Length && i < valueLabels.Length; i++)
        {
            // A line needs both of its labels; if one is missing, neither is written.
            if (valueLabels[i].Alive() is not { } value || addLabels[i].Alive() is not { } added)
                continue;
            value.Text = texts[i].Value;
            added.Text = texts[i].Added;
        }
    }

    public static StatText[] TextsOf(UNetworkUnitData hero)
    {
        var player = Player;
        UStatBonus[] worn =
        [
            new UOrbStatData(hero, player.GetCurrentNetWorkTypeInOrbDatas()),
            new UTitleItemStatData(hero, hero.EquipTitle),
            new UCostumeStatData(hero, player.GetCurrentNetworkTypeInCostumeDatas()),
        ];
        float Sum(Func<UStatBonus, float> value) => worn.Sum(value);
        // The order is that of valueLabels and addLabels, so a value moved here must move in the
        // window too. Cooldown is capped at MostCoolTime: 45 against a limit of 40 shows 40.0%
        // with (45.0%) beside it. Resistance of 120 shows 100% with (120.0%), accuracy of 120
        // shows 100% with (100%).
        return
        [
            StatText.Whole(hero.health, Sum(bonus => bonus.final_Add_HP)),
            StatText.Whole(hero.strengthPower, Sum(bonus => bonus.final_Add_Attack)),
            StatText.Whole(hero.defencePower, Sum(bonus => bonus.final_Add_Defence)),
            StatText.Percent(hero.criticalChance, Sum(bonus => bonus.final_Add_CritPercent)),
            StatText.Percent(CriticalDamage, Sum(bonus => bonus.final_Add_CritDmgPercent)),
            StatText.Limited(Sum(bonus => bonus.final_CoolAccPercent), MostCoolTime),
            StatText.Chance(Sum(bonus => bonus.final_ResistPercent), showsExcess: true),
            StatText.Chance(Sum(bonus => bonus.final_AccuPercent), showsExcess: false),
            StatText.Bonus(Sum(bonus => bonus.final_deBuffTimePercent)),
            StatText.Bonus(Sum(bonus => bonus.final_buffTimePercent)),
            StatText.Bonus(Sum(bonus => bonus.final_TakeCritDmgPercent)),
            StatText.Bonus(Sum(bonus => bonus.final_unControlTimePercent)),
        ];
    }

    /// <summary>Percent.</summary>
    internal static float MostCoolTime => Tables.GetDefineTableValue(DEFINE_VALUE.MAX_LIMIT_COOLTIME_SUB_VALUE);

    public override void CloseWindow()
    {
        SetReleasePoupID();
        World.Destroy(Object.Root);
    }
}
