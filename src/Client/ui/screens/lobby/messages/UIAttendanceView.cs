/*
 * Runs the windows of attendance events, one at a time, for the UISystemMessage_Attendance above
 * them. A derived window's Show method goes through Open, which claims the popup id and starts the
 * wait for the next day; CloseWindow gives the id back and reports to the owner. The calendars add
 * OpenCalendar, which fills the day slots from the event and starts today's stamp, and then write
 * their own texts and large presents.
 */
using System.Collections;
using Kestrin.Client.Growth;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Lobby;

/// <summary>The window of one attendance event. When it closes, the next event's follows.</summary>
public abstract class UIAttendanceView : UIBasePopupCtrl
{
    public override bool IsNotice => true;

    public SceneObject object_Root;
    public Label label_Title;

    public override void OnCreated() => object_Root.SetActive(false);

    /// <summary>
    /// Each kind of window has to open through here: CloseWindow and TurnPage both do nothing
    /// unless the popup id is held.
    /// </summary>
    protected void Open(AttendanceEventInfo running)
    {
        object_Root.SetActive(true);
        SetActivePopupID();
        Write(label_Title, Tables.GetGameStringTableText(running.TitleId));
        RestartTask(nameof(TurnPage));
    }

    /// <summary>At midnight the next day's presents take the place of those that are shown.</summary>
    IEnumerator TurnPage()
    {
        yield return DailyEvents.NextDay(DailyEvents.ServerDay, window: this);
        // The player may have closed the window during the wait, and then no next day may be shown
        // in it.
        if (IsActivePopup())
            Above<UISystemMessage_Attendance>()!.ShowNextDay(this);
    }

    public override void CloseWindow()
    {
        // A second call must not reach the owner, which would take it for the confirmation of
        // another event. The id is released before the owner is told, so that the next window can
        // claim it.
        if (!IsActivePopup())
            return;
        SetReleasePoupID();
        object_Root.SetActive(false);
        Above<UISystemMessage_Attendance>()!.OnConfirmAttendance();
    }
}

/// <summary>A window with a calendar of the event's days and what each of them brings.</summary>
public abstract class UIAttendanceCalendar : UIAttendanceView
{
    public Label label_CurrentDate,
        label_RemainDate;

    /// <summary>In the order of the days. Days without a place are left out.</summary>
    public UIAttendanceSlot[] days;

    protected void OpenCalendar(AttendanceEventInfo running)
    {
        Open(running);
        label_CurrentDate.Text = string.Format(
            Tables.GetGameStringTableText(TextKey.AttendanceRewardSendMailBox),
            running.CheckDay
        );
        var left =
            DaysLeft(running) == 1
                ? Tables.GetGameStringTableText(TextKey.OneDayLeft)
                : $"{DaysLeft(running)}{Tables.GetGameStringTableText(TextKey.DeleteAttendanceDate)}";
        label_RemainDate.Text =
            running.AttendanceType == eAttendanceType.ATTENDANCE_RELAY ? $"※ {Palette.Deadline.Code}{left}" : "";
        // Slots beyond the event's rewards are hidden. CheckDay counts from 1 and the index from
        // 0: with a CheckDay of 3, slots 0 and 1 are past, slot 2 gets the stamp, and slot 3
        // onwards stay plain.
        for (var i = 0; i < days.Length; i++)
        {
            var slot = days[i];
            slot.Object.SetActive(i < running.listAttendanceReward.Count);
            if (i >= running.listAttendanceReward.Count)
                continue;
            slot.SetAttendanceSlot(running.listAttendanceReward[i], running.Id);
            if (i + 1 < running.CheckDay)
                slot.SetReceiptMark();
            else if (i + 1 == running.CheckDay)
                slot.StartTask(slot.Cor_StartDirection());
        }
    }

    /// <summary>
    /// Counts whole days and drops the rest: 36 hours give 1, and 20 hours give 0. The wording for
    /// one day therefore covers anything from 24 to just under 48 hours.
    /// </summary>
    protected static int DaysLeft(AttendanceEventInfo running) =>
        (Player.GetServerUtcTimeToNow(running.EndDateTime) - Player.GetNowTime()).Days;
}

public sealed class UIAttendanceTypeWeek : UIAttendanceCalendar
{
    public Label label_Content;

    public void ShowWeekTypeAttendance(AttendanceEventInfo running)
    {
        OpenCalendar(running);
        // Here the content ids are text keys, one line each; the month calendar hands the same
        // list to its reward slots instead.
        label_Content.Text = string.Join('\n', running.ContentIds.Select(text => Tables.GetGameStringTableText(text)));
    }
}

public sealed class UIAttendanceTypeMonth : UIAttendanceCalendar
{
    /// <summary>The large presents on the way.</summary>
    public UIWeeklyRewardSlot[] weeklyRewards;

    /// <summary>What the figure beside the calendar says.</summary>
    public Label label_Greeting;

    public void ShowMonthTypeAttendance(AttendanceEventInfo running)
    {
        OpenCalendar(running);
        label_Greeting.Text = StoryCaption.IsDue
            ? Tables.GetGameStringTableText(TextKey.PipitWelcomes)
            : string.Format(Tables.GetGameStringTableText(TextKey.AttendanceGreeting), running.CheckDay);
        // Content ids and main dates are matched by index. Where the list of dates is shorter,
        // ElementAtOrDefault yields a default instead of throwing, and a slot without a reward row
        // keeps only what its content id has set.
        for (var i = 0; i < weeklyRewards.Length; i++)
        {
            var isKnown = i < running.ContentIds.Count;
            weeklyRewards[i].Object.SetActive(isKnown);
            if (!isKnown)
                continue;
            weeklyRewards[i].SetWeeklyRewardSlot(running.ContentIds[i]);
            if (Tables.GetAttendanceRewardTable(running.AttendanceMainDate.ElementAtOrDefault(i)) is { } row)
                weeklyRewards[i].ShowReward(row, running.CheckDay, DaysLeft(running));
        }
    }
}
