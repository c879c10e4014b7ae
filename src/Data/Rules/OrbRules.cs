namespace Kestrin.Data;

/// <summary>What it takes to build up orbs and emblems.</summary>
public static class OrbRules
{
    /// <summary>The steps of one kind and grade, a row for each level. The table counts the kinds from 0.</summary>
    public static List<UTable_OrbLevelProbabilityTable> EnchantSteps(UGameTableManager tables, eOrb kind, int grade) =>
        tables.GetOrblevelProbabilityTableList().FindAll(step => step.orb_type == (int)kind - 1 && step.orb_grade == grade);
}
