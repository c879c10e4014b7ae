/*
 * Fills the rows of the achievements screen and the dots on its group toggles. A row's Init reads
 * the table and the player's record, shows the row as in progress, claimable or cleared, and
 * starts its bar. Clicks then go to the caller's claim action or, by way of GoalLinks, along the
 * row's shortcut.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Achievements.GoalProgress;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Achievements;

/// <summary>On the toggle of a group of achievements: the dot that says something can be claimed there.</summary>
public sealed class AchieveGroupItem : Component
{
    public eAchieveGroupType groupID;
    public SceneObject noticeObject;

    /// <summary>
    /// One claimable row of this group is enough. IDs without a table row are passed over, and only
    /// the IDs handed in count.
    /// </summary>
    public void Init(List<int> shownIDs) =>
        noticeObject.SetActive(
            shownIDs.Exists(id =>
                Tables.GetAchieveTable(id) is { } row && row.achieve_group_id == (int)groupID && IsClaimable(row)
            )
        );
}

/// <summary>A row of the achievements screen.</summary>
public sealed class AchieveItem : UIBaseCtrl
{
    public ClipPlayer slotAni;
    public Sprite iconAchieve;
    public Label titleLabel,
        guidLabel,
        progressCount;
    public ProgressBar progressBar;

    /// <summary>Item, hero or pieces, with amount and tooltip.</summary>
    public AchievePopupItem reward;
    public SceneObject achieveProgessMark,
        achieveClearMark,
        lockMark;
    public Button takeRewardButton,
        directLinkBtn;

    Action<int>? onclickDelegate;

    public int TableID { get; private set; }
    public UTable_Achieve? Table { get; private set; }

    /// <summary>
    /// Zero while the player has no record of it.
    /// </summary>
    int Count => RecordOf(TableID)?.qty ?? 0;

    public void Init(int tableID, Action<int> onTakeReward)
    {
        Table = Tables.GetAchieveTable(tableID);
        if (Table is not { } row)
            return;
        TableID = tableID;
        Tables.GetGameImgTable(row.achieve_icon)?.SettingSpriteImg(iconAchieve);
        titleLabel.Text = Tables.GetGameStringTableText(row.achieve_name);
        guidLabel.Text = GuideText(row);
        progressCount.Text = CountText(Count, row);
        reward.MakeSlotExtend(row);
        // Elsewhere a title has no tooltip.
        var sender = reward.icon.toolTipSender;
        sender.toolTipBtn.Clicked.Set(sender.OnBtnToolTip);
        var isCleared = RecordOf(tableID).IsCleared();
        var isClaimable = IsClaimable(row);
        // In progress is what remains when neither of the other two states holds.
        achieveProgessMark.SetActive(!isCleared && !isClaimable);
        achieveClearMark.SetActive(isCleared);
        takeRewardButton.Object.SetActive(isClaimable);
        // Null makes OnClickTakeReward do nothing while there is nothing to claim.
        onclickDelegate = isClaimable ? onTakeReward : null;
        slotAni.Play();
        SetDirectLinkBtn();
        // Called by hand, because a row that was enabled before Table was set has not started its
        // bar.
        OnEnabled();
    }

    /// <summary>
    /// Runs the bar again whenever the row is enabled, but not before Init or under a hidden
    /// parent.
    /// </summary>
    public override void OnEnabled()
    {
        if (Table is { } row && Object.ActiveInHierarchy)
            StartProgressValue(progressBar, Share(Count, row), BarTime);
    }

    public void OnClickTakeReward() => onclickDelegate?.Invoke(TableID);

    public void SetDirectLinkBtn()
    {
        var isShown = Table is { } row && !RecordOf(TableID).IsCleared() && GoalLinks.HasShortcut(row);
        directLinkBtn.Object.SetActive(isShown);
        // The lock is checked only for a button that is shown, and the click gets its action only
        // when CheckLock returns true.
        if (isShown && SetContentLock())
            directLinkBtn.Clicked.Set(OnBtnDirectLink);
    }

    public bool SetContentLock() => Table is { } row && GoalLinks.CheckLock(this, row, directLinkBtn, lockMark);

    public void OnBtnDirectLink()
    {
        if (Table is not { } row)
            return;
        // Written on each followed click, so that a true from another row doesn't linger, and
        // before Follow, which may leave this screen.
        Player.isDirectLinkGoBackAchieve =
            GoalLinks.Mode(row.operator_short_cut) == ESceneModeType.Scene_InfinityTowerInterMission;
        GoalLinks.Follow(this, row, backTo: SceneName.Achievements);
    }
}
