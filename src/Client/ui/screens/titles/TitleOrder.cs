/*
 * Sorts the titles of the book by one of the fixed orders. Sort looks the order up in a table of
 * rules and then goes either by ownership, for the two orders whose rule has no bonus, or by group
 * and bonus value. NameOf reads the same table for the order's text.
 */
using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Titles;

public enum ETitleSortType
{
    Health,
    Attack,
    Armor,
    CriticalRate,
    CriticalDamage,
    SkillCoolTime,
    ResUp,
    AccuUp,
    DebuffTime,
    BuffTime,
    TakenCritDmgDown,
    Acquire,
    NonAcquire,
    /// <summary>
    /// Has no rule, so Sort hands the titles back as they came and NameOf gives the general text.
    /// </summary>
    Max,
}

/// <summary>How the title book is sorted.</summary>
public static class TitleOrder
{
    /// <param name="Name">Text of the order.</param>
    /// <param name="Kind">Titles with this bonus come first, the highest before all.</param>
    /// <param name="Points">Then those that give the same in points.</param>
    readonly record struct Rule(int Name, EItemAbilityType Kind, EItemAbilityType Points = EItemAbilityType.None);

    static readonly Dictionary<ETitleSortType, Rule> rules = new()
    {
        [ETitleSortType.Health] = new(21, EItemAbilityType.HPMaxPer, EItemAbilityType.HPMax),
        [ETitleSortType.Attack] = new(20, EItemAbilityType.AtkUpPer, EItemAbilityType.AtkUp),
        [ETitleSortType.Armor] = new(22, EItemAbilityType.DefUpPer, EItemAbilityType.DefUp),
        [ETitleSortType.CriticalRate] = new(23, EItemAbilityType.CritUp),
        [ETitleSortType.CriticalDamage] = new(TextKey.CriticalDamagePercent, EItemAbilityType.CritDmgUp),
        [ETitleSortType.SkillCoolTime] = new(TextKey.Skill_CoolTime, EItemAbilityType.CoolAcc),
        [ETitleSortType.ResUp] = new(TextKey.ResUp, EItemAbilityType.ResUp),
        [ETitleSortType.AccuUp] = new(TextKey.AccuUp, EItemAbilityType.AccuUp),
        [ETitleSortType.DebuffTime] = new(TextKey.DeBuffTime, EItemAbilityType.DeBuffTimePer),
        [ETitleSortType.BuffTime] = new(TextKey.BuffTime, EItemAbilityType.BuffTimePer),
        [ETitleSortType.TakenCritDmgDown] = new(TextKey.TakenCritDmgDown, EItemAbilityType.TakenCritDmgDown),
        [ETitleSortType.Acquire] = new(TextKey.Acquire_2, EItemAbilityType.None),
        [ETitleSortType.NonAcquire] = new(TextKey.NonAcquire, EItemAbilityType.None),
    };

    public static int NameOf(ETitleSortType order) =>
        rules.TryGetValue(order, out var rule) ? rule.Name : (int)UStringDefine.EStrID.Sort;

    public static IEnumerable<UTable_UnitTitle> Sort(IEnumerable<UTable_UnitTitle> titles, ETitleSortType order)
    {
        if (!rules.TryGetValue(order, out var rule))
            return titles;
        if (rule.Kind == EItemAbilityType.None)
        {
            var owned = Player.netPlayerData.titleDatas;
            // The comparison turns round with the order: an owned title gives true == true and so
            // 0 for Acquire, but true == false and so 1 for NonAcquire. Within both halves the ids
            // rise.
            return titles
                .OrderBy(title => owned.ContainsKey(title.id) == (order == ETitleSortType.Acquire) ? 0 : 1)
                .ThenBy(title => title.id);
        }
        // Equal bonuses keep the book's order.
        return titles
            .OrderBy(Group)
            .ThenByDescending(title =>
                Group(title) switch
                {
                    0 => title.GetAbilityValue(rule.Kind),
                    1 => title.GetAbilityValue(rule.Points),
                    _ => -title.id,
                }
            );

        // For Health, a title with HPMaxPer is in group 0 even if it has HPMax too, one with only
        // HPMax is in 1 and the rest are in 2. The rest sort by the negative id in descending
        // order, so id 7 (-7) precedes id 9 (-9).
        int Group(UTable_UnitTitle title) =>
            title.HasAbilityType(rule.Kind) ? 0
            : rule.Points != EItemAbilityType.None && title.HasAbilityType(rule.Points) ? 1
            : 2;
    }
}
