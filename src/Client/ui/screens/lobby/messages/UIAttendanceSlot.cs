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
    public Label label_Date;
    public UIItemStatInform itemStatInform;

    /// <summary>On days that are over, and on today's.</summary>
    public SceneObject receiptBG,
        object_ReceiptMark;

    public void SetAttendanceSlot(AttendanceReward reward, int groupId, int today)
    {
        var day = reward.attendanceDay;
        var isWeek = reward.attendanceDay % DaysOfWeek == 0;
        label_Date.Text = isWeek ? string.Format(Tables.GetGameStringTableText(TextKey.DayDesc), day) : $"{day}";
        label_Date.Color =
            isWeek || day == today ? Palette.BrassLight
            : day < today ? Palette.Quiet
            : Palette.Parchment;
        background.SpriteName =
            day < today ? "day-past"
            : day == today ? "day-today"
            : isWeek ? "day-special"
            : "day-normal";
        itemStatInform.SetItemStat(reward.rewardType, reward.attendanceRewardId, reward.attendanceRewardCount);
        itemStatInform.Object.SetActive(day >= today);
        receiptBG.SetActive(day < today);
        object_ReceiptMark.SetActive(false);
        if (day == today)
            StartTask(Stamp(groupId, day));
    }

    IEnumerator Stamp(int groupId, int day)
    {
        yield return Wait.Seconds(1);
        object_ReceiptMark.Transform.LocalScale = new Vector3(2);
        object_ReceiptMark.SetActive(true);
        TweenScale.Begin(object_ReceiptMark, 0.5f, Vector3.One).Method = TweenMethod.BounceIn;
        UGameStatices.Play2DSound(ESoundID.UI_DailyStamp);
        yield return Wait.Seconds(0.5);
        var tables = Tables;
        if (
            tables.GetAttendanceRewardTableList().Find(row => row.attendance_group == groupId && row.attendance_date == day)
                is { notice_popup_id: not 0 } row
            && tables.GetContentsLockTable(row.notice_popup_id) is { } notice
        )
            UISystemDialog.ContentsLockPopupOpen(notice);
    }
}
