namespace Kestrin.Data;

/// <summary>The packages that pay over time: day by day, or at account levels.</summary>
public static class ParcelRules
{
    /// <summary>Each one's group among the goals with several rewards.</summary>
    public static readonly IReadOnlyDictionary<ePackageCate, int> Groups = new Dictionary<ePackageCate, int>
    {
        [ePackageCate.PACKAGE_14_DAY] = 4,
        [ePackageCate.PACKAGE_LEVEL_UP] = 5,
        [ePackageCate.PACKAGE_7_DAY] = 7,
        [ePackageCate.PACKAGE_10_DAY] = 8,
    };

    public static bool IsReward(UTable_ExAchieve row) => Groups.Values.Contains(row.exachieve_group_id);

    public static List<UTable_ExAchieve> Rewards(UGameTableManager tables, ePackageCate package) =>
        [.. tables.GetExAchieveTableList().Where(row => row.exachieve_group_id == Groups[package]).OrderBy(row => row.id)];

    /// <summary>The reward for coming on every day without a gap.</summary>
    public static bool CountsDaysInARow(UTable_ExAchieve row) => row.id is 1001 or 1301 or 1401;

    /// <summary>The seventh and the fourteenth day.</summary>
    public static bool EndsWeek(UTable_ExAchieve row) =>
        row.exachieve_group_id != Groups[ePackageCate.PACKAGE_LEVEL_UP] && row.exachieve_qty % 7 == 0;
}
