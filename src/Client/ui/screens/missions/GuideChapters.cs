using Kestrin.Client.Achievements;
using Kestrin.Data;

namespace Kestrin.Client.Missions;

/// <summary>The chapters of the guide missions, and where the player stands in them.</summary>
public static class GuideChapters
{
    /// <summary>Six goals and the chapter's reward.</summary>
    public const int CHAPTER_MAX_COUNT = 7;

    static IEnumerable<UTable_Achieve> Rows =>
        Tables.GetAchieveTableList().Where(row => row.achieve_group_id == (int)eAchieveGroupType.GUIDE);

    public static List<_ACHIEVE_INFO> Sorted(GuideAchieveRes answer) =>
        [.. answer.GuideAchieveList.OrderBy(record => record.achieveId)];

    public static List<UTable_Achieve> GetAchieveTableListInGroupSort(int chapter) =>
        [.. Rows.Where(row => row.achieve_group_sort == chapter).OrderBy(row => row.id)];

    /// <summary>The last chapter.</summary>
    public static int GetGroupSortMaxCount() => Rows.Select(row => row.achieve_group_sort).DefaultIfEmpty().Max();

    /// <summary>The chapter in progress; 0 when the table doesn't know the records.</summary>
    public static int GetGroupSort(List<_ACHIEVE_INFO> records)
    {
        if (records.Count == 0)
            return 1;
        var isWhole = records.Count == CHAPTER_MAX_COUNT;
        var record = isWhole ? records[^1] : records[0];
        if (Tables.GetAchieveTable(record.achieveId) is not { } row)
            return 0;
        var next =
            isWhole && record.IsCleared() ? Tables.GetAchieveTableList().Find(other => other.precede_achieve_id == row.id) : null;
        return (next ?? row).achieve_group_sort;
    }

    /// <summary>The place of the mission to do next, from 0.</summary>
    public static int GetCurrentIngIndex(List<_ACHIEVE_INFO> records) =>
        records.Take(CHAPTER_MAX_COUNT).TakeWhile(record => record.IsCleared()).Count() % CHAPTER_MAX_COUNT;
}
