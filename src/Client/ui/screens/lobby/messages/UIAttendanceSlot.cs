/*
 * Fills one cell of an attendance calendar and plays the stamping of its present.
 * SetAttendanceSlot has to come first: it keeps the reward and its group and hides the marks of an
 * earlier use. The calendar then calls SetReceiptMark for a day before the current one, starts
 * Cor_StartDirection for the current one, and leaves a later day as it is.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.USoundDefine;

namespace Kestrin.Client.Lobby;

/// <summary>One day of an attendance event. Today's present is stamped before the player's eyes.</summary>
public sealed class UIAttendanceSlot : UIBaseCtrl
{
    const int DaysOfWeek = 7;

    public Sprite background;
    public Label label_Date,
        label_itemCount;
    public UIItemStatInform itemStatInform;

    /// <summary>On days that are over, and on today's.</summary>
    public SceneObject receiptBG,
        object_ReceiptMark;

    AttendanceReward rewardData;
    int groupId;

    public void SetAttendanceSlot(AttendanceReward reward, int inGroupId)
    {
        rewardData = reward;
        groupId = inGroupId;
        // Days 7, 14 and 21 leave no remainder and get the special plate and the worded date. That
        // plate stays only on days to come, since the other two states dress the slot again.
        var isWeek = reward.attendanceDay % DaysOfWeek == 0;
        label_Date.Text = isWeek
            ? string.Format(Tables.GetGameStringTableText(TextKey.DayDesc), reward.attendanceDay)
            : $"{reward.attendanceDay}";
        label_itemCount.Text = $"x{reward.attendanceRewardCount:N0}";
        itemStatInform.SetItemStat(reward.rewardType, reward.attendanceRewardId, 1);
        Dress(isWeek ? "day-special" : "day-normal", isWeek ? Palette.BrassLight : Palette.Parchment);
        receiptBG.SetActive(false);
        object_ReceiptMark.SetActive(false);
    }

    void Dress(string plate, Color date)
    {
        background.SpriteName = plate;
        label_Date.Color = date;
    }

    /// <summary>A day that is over.</summary>
    public void SetReceiptMark()
    {
        Dress("day-past", Palette.Quiet);
        receiptBG.SetActive(true);
    }

    /// <summary>Today.</summary>
    public IEnumerator Cor_StartDirection()
    {
        Dress("day-today", Palette.BrassLight);
        yield return Wait.Seconds(1);
        // The stamp shrinks from double to normal size in half a second. The wait below is just as
        // long, so a notice opens only after that.
        object_ReceiptMark.Transform.LocalScale = new Vector3(2);
        object_ReceiptMark.SetActive(true);
        TweenScale.Begin(object_ReceiptMark, 0.5f, Vector3.One).Method = TweenMethod.BounceIn;
        UGameStatices.Play2DSound(ESoundID.UI_DailyStamp);
        yield return Wait.Seconds(0.5);
        var tables = Tables;
        // Looks up the day's table row by the kept group and day, to learn its notice. An id of 0,
        // a missing row or a missing notice opens nothing.
        if (
            tables
                .GetAttendanceRewardTableList()
                .Find(row => row.attendance_group == groupId && row.attendance_date == rewardData.attendanceDay)
                is { notice_popup_id: not 0 } row
            && tables.GetContentsLockTable(row.notice_popup_id) is { } notice
        )
            UISystemDialog.ContentsLockPopupOpen(notice);
    }
}
