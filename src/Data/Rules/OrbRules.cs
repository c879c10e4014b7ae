namespace Kestrin.Data;

/// <summary>What it takes to build up orbs and emblems.</summary>
public static class OrbRules
{
    const int EmblemsPerGroup = 2;

    /// <summary>The tables count chances in hundredths of a percent.</summary>
    const double Whole = 10_000;

    /// <summary>A step's own chance, as a share of 1, with what world events add to it.</summary>
    public static double EnchantChance(UTable_OrbLevelProbabilityTable step, float boost) =>
        Math.Min(1, step.enchant_ratio / Whole * (1 + boost));

    /// <summary>What the misses before have added to an item's chance, as a share of 1.</summary>
    public static double BonusChance(_ORB_INFO orb) => orb.EnchantBonusRate / Whole;

    /// <summary>Awakening opens a hero's emblem slots, two at a time.</summary>
    public static int OpenEmblemSlots(UGameTableManager tables, int heroID, int awakening)
    {
        var step = awakening > 0 ? tables.GetRemoteStatTable(heroID)?.GetUnitUltimateUpTableID(awakening) : 0;
        return (tables.GetUnitUltimateUpTable(step ?? 0)?.slot_open ?? 0) * EmblemsPerGroup;
    }

    /// <summary>The steps of one kind and grade, a row for each level. The table counts the kinds from 0.</summary>
    public static List<UTable_OrbLevelProbabilityTable> EnchantSteps(UGameTableManager tables, eOrb kind, int grade) =>
        tables.GetOrblevelProbabilityTableList().FindAll(step => step.orb_type == (int)kind - 1 && step.orb_grade == grade);

    /// <summary>
    /// What a change of an option may bring: the group's options, without the kinds that the others have. Full enchantment lifts
    /// that limit: for the option that has it, and for the kind that such an option has.
    /// </summary>
    /// <param name="slot">From 1; 0 while none is chosen.</param>
    public static List<UTable_OrbPrefixTable> OptionChoices(UGameTableManager tables, _ORB_INFO orb, int slot)
    {
        var steps = EnchantSteps(tables, orb.OrbType, tables.GetOrbTable(orb.OrbID)?.grade ?? 0);
        var group = steps.Find(step => step.prefix_group_id != 0)?.prefix_group_id;
        var isLimited = orb.Option.ElementAtOrDefault(slot - 1) >= 0;
        var taken = orb
            .Option.Where((id, i) => isLimited && i != slot - 1 && id > 0)
            .Select(id => tables.GetOrbPrefixTable(id)?.ability)
            .ToList();
        return [.. tables.GetOrbPrefixTableList().Rows.Where(row => row.group_id == group && !taken.Contains(row.ability))];
    }
}
