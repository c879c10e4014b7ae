using System.Collections;
using Kestrin.Client.Growth;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Achievements;

/// <summary>How far a goal has come, for all lists of goals.</summary>
public static class GoalProgress
{
    /// <summary>Seconds that a bar takes to fill.</summary>
    public const float BarTime = 0.5f;

    public static _ACHIEVE_INFO? RecordOf(int id) => Player.achieveManager.progressIDToInfo.GetValueOrDefault(id);

    public static bool IsCleared(this _ACHIEVE_INFO? record) => record?.progressType == (byte)eAchieveType.ACHIEVE_TYPE_CLEAR;

    public static bool IsReady(this _ACHIEVE_INFO? record) =>
        record?.progressType == (byte)eAchieveType.ACHIEVE_TYPE_READY_REWARD;

    /// <summary>The achievements screen goes by the count, whatever the record's state says.</summary>
    public static bool IsClaimable(UTable_Achieve row) =>
        RecordOf(row.id) is { } record && !record.IsCleared() && record.qty >= row.achieve_qty;

    public static float Share(int count, UTable_Achieve row) =>
        row.achieve_qty <= 0 ? 0 : Math.Min(1, (float)count / row.achieve_qty);

    public static string CountText(int count, UTable_Achieve row) => $"({count:N0} / {row.achieve_qty:N0})";

    public static string GuideText(UTable_Achieve row) =>
        Tables.GetGameStringTableText(row.achieve_guide).Replace("{0}", $"{row.achieve_qty:N0}");

    /// <summary>The next midnight, or the next one before a Monday.</summary>
    public static DateTime NextReset(DateTime now, bool isWeekly) =>
        now.Date.AddDays(isWeekly ? 7 - ((int)now.DayOfWeek + 6) % 7 : 1);

    /// <summary>
    /// Shows the time until the goals start again, and ends with the server's day. Then the screen needs the new list whatever it
    /// shows: the daily goals are one press away, and the server would refuse yesterday's rewards.
    /// </summary>
    /// <param name="listedDay">The <see cref="DailyEvents.ServerDay"/> to which the list belongs.</param>
    public static IEnumerator CountDown(Label label, bool isWeekly, DateTime listedDay)
    {
        var reset = NextReset(Player.GetNowTime(), isWeekly);
        while (DailyEvents.ServerDay == listedDay)
        {
            var left = Math.Max(0, (reset - Player.GetNowTime()).TotalSeconds);
            label.Text = UIBaseCtrl.MakeTimeStrFromSeconds(left, true, true, true, true).Trim();
            yield return Wait.Seconds(1);
        }
    }
}
