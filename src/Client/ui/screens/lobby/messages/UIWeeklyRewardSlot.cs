using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Lobby;

/// <summary>A large present on the way through the month, and how far off it is.</summary>
public sealed class UIWeeklyRewardSlot : UIBaseCtrl
{
    public UIItemStatInform reward;
    public Label label_Desc,
        stateLabel;

    /// <summary>For a picture of its own in place of the present's.</summary>
    public Sprite? sprite_Icon;

    public void SetWeeklyRewardSlot(int textId) => label_Desc.Text = Tables.GetGameStringTableText(textId);

    public void SetIcon(int imageId) => Tables.GetGameImgTable(imageId)?.SettingSpriteImg(sprite_Icon);

    /// <param name="daysLeft">Until the calendar ends. It makes no promise that the player can't reach any more.</param>
    public void ShowReward(UTable_AttendanceReward row, int today, int daysLeft)
    {
        reward.SetItemStat((eTableType)row.attendance_reward_type, row.attendance_reward_id, row.attendance_reward_count);
        var daysToGo = row.attendance_date - today;
        var state = daysToGo switch
        {
            <= 0 => TextKey.Received,
            _ when daysToGo > daysLeft => TextKey.DayDesc,
            1 => TextKey.AttendanceTomorrow,
            _ => TextKey.InDays,
        };
        stateLabel.Text = string.Format(
            Tables.GetGameStringTableText(state),
            state == TextKey.DayDesc ? row.attendance_date : daysToGo
        );
    }
}
