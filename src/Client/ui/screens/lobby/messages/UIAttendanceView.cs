using System.Collections;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Lobby;

/// <summary>The window of one attendance event: its days with what they bring, or a picture.</summary>
public sealed class UIAttendanceView : UISystemMessage
{
    const int LargestPicture = 4 << 20; // bytes

    public Label label_Title;
    public Label? label_CurrentDate,
        label_RemainDate,
        label_Content;

    /// <summary>In the order of the days. Days without a place are left out.</summary>
    public UIAttendanceSlot[] days = [];

    /// <summary>Large presents on the way, with a caption each.</summary>
    public UIItemStatInform[] weeklyRewards = [];
    public Label[] weeklyCaptions = [];

    /// <summary>How far off each of these presents is.</summary>
    public Label[] weeklyStates = [];

    /// <summary>What the figure beside the calendar says.</summary>
    public Label? label_Greeting;

    public TextureWidget? tex_SpecialAttendence;

    public IEnumerator Show(AttendanceEventInfo running)
    {
        Open();
        Write(label_Title, Tables.GetGameStringTableText(running.TitleId));
        Write(
            label_CurrentDate,
            string.Format(Tables.GetGameStringTableText(TextKey.AttendanceRewardSendMailBox), running.CheckDay)
        );
        Write(label_Greeting, string.Format(Tables.GetGameStringTableText(TextKey.AttendanceGreeting), running.CheckDay));
        Write(label_RemainDate, DaysLeft(running));
        Write(label_Content, string.Join('\n', running.ContentIds.Select(text => Tables.GetGameStringTableText(text))));
        for (var i = 0; i < days.Length; i++)
        {
            days[i].Object.SetActive(i < running.listAttendanceReward.Count);
            if (i < running.listAttendanceReward.Count)
                days[i].SetAttendanceSlot(running.listAttendanceReward[i], running.Id, running.CheckDay);
        }
        for (var i = 0; i < weeklyRewards.Length; i++)
            ShowWeek(running, i);
        if (tex_SpecialAttendence.Lives())
            StartTask(LoadPicture(running.Url));
        yield return UntilClosed();
    }

    static string DaysLeft(AttendanceEventInfo running) =>
        running.AttendanceType != eAttendanceType.ATTENDANCE_RELAY
            ? ""
            : $"{(Player.GetServerUtcTimeToNow(running.EndDateTime) - Player.GetNowTime()).Days}{Tables.GetGameStringTableText(TextKey.DeleteAttendanceDate)}";

    void ShowWeek(AttendanceEventInfo running, int week)
    {
        var row =
            week < running.AttendanceMainDate.Count ? Tables.GetAttendanceRewardTable(running.AttendanceMainDate[week]) : null;
        weeklyRewards[week].Object.Parent?.SetActive(row != null);
        if (row == null)
            return;
        weeklyRewards[week]
            .SetItemStat((eTableType)row.attendance_reward_type, row.attendance_reward_id, row.attendance_reward_count);
        var daysToGo = row.attendance_date - running.CheckDay;
        var state = daysToGo switch
        {
            <= 0 => TextKey.Received,
            1 => TextKey.AttendanceTomorrow,
            _ => TextKey.InDays,
        };
        Write(weeklyStates[week], string.Format(Tables.GetGameStringTableText(state), daysToGo));
        if (week < running.ContentIds.Count)
            Write(weeklyCaptions[week], Tables.GetGameStringTableText(running.ContentIds[week]));
    }

    IEnumerator LoadPicture(string address)
    {
        tex_SpecialAttendence!.Picture = null;
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || uri.Scheme is not ("http" or "https"))
            yield break;
        using var transfer = Transfer.Get(address);
        yield return transfer;
        if (transfer.Error == null && transfer.Bytes.Length <= LargestPicture && tex_SpecialAttendence.Lives())
            tex_SpecialAttendence.Picture = transfer.Picture;
    }
}
