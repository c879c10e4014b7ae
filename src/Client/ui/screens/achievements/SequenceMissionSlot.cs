using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.WorldMap.MapParts;

namespace Kestrin.Client.Achievements;

// UNBUILT(missions): only what the region raid's achievements need.
/// <summary>One of a numbered row of achievements: its goal, how far it has come, and its reward.</summary>
public sealed class SequenceMissionSlot : UIBaseCtrl
{
    public Label numberLabel,
        titleLabel,
        progressLabel;
    public ProgressBar progressBar;
    public AchievePopupItem reward;
    public Button rewardBtn;

    /// <summary>Covers the button while the goal isn't reached.</summary>
    public SceneObject disableObj;
    public SceneObject completeObj;

    public _ACHIEVE_INFO? AchieveInfo { get; private set; }

    /// <param name="isCreated">The row is shown anew, so its bar fills from empty.</param>
    public void MakeSlotFromRegionRaid(int listNumber, _ACHIEVE_INFO? info, UTable_Achieve row, bool isCreated)
    {
        AchieveInfo = info;
        var state = (eAchieveType)(info?.progressType ?? 0);
        var done = Math.Min(info?.qty ?? 0, row.achieve_qty);
        numberLabel.Text = $"{listNumber}";
        titleLabel.Text = Text(row.achieve_guide, $"{row.achieve_qty:N0}");
        progressLabel.Text = $"{done:N0} / {row.achieve_qty:N0}";
        var share = (float)done / Math.Max(1, row.achieve_qty);
        progressBar.Value = isCreated ? 0 : share;
        if (isCreated)
            StartProgressValue(progressBar, share, 0.25f);
        reward.MakeSlotExtend(row);
        disableObj.SetActive(state == eAchieveType.ACHIEVE_TYPE_PROGRESS);
        completeObj.SetActive(state == eAchieveType.ACHIEVE_TYPE_CLEAR);
        rewardBtn.Object.SetActive(state != eAchieveType.ACHIEVE_TYPE_CLEAR);
    }
}
