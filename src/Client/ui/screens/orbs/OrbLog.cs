using Kestrin.Data;

namespace Kestrin.Client.Orbs;

/// <summary>How game events describe an orb or an emblem.</summary>
public static class OrbLog
{
    public static string ItemText(_ORB_INFO orb) =>
        $"{orb.OrbNo}-{orb.OrbID}-{Tables.GetOrbTable(orb.OrbID)?.grade}-{orb.EnchantGrade}";

    /// <summary>Main value, options and prefix. Empty options are named only before a prefix, which must stand sixth.</summary>
    public static string AbilityText(_ORB_INFO orb, UTable_OrbPrefixTable? prefix)
    {
        var ability = Tables.GetOrbTable(orb.OrbID)?.GetAbilityTable();
        List<string> values = [$"{ability?.id}-{ability?.GetPoint(orb.EnchantGrade)}"];
        foreach (var option in orb.Option)
            if (option != 0)
                values.Add($"{Math.Abs(option)}-{Tables.GetOrbPrefixTable(Math.Abs(option))?.GetTrueValueString(option < 0)}");
            else if (prefix != null)
                values.Add("0-0");
        if (prefix != null)
            values.Add($"{prefix.id}-{prefix.GetTrueValueString(false)}");
        return string.Join(", ", values);
    }
}
