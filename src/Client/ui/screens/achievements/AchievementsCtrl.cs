/*
 * Shows the goals of one group, chosen by toggle, and claims their rewards singly or together.
 * SetUp requests the list from the server; its arrival notes the server's day and runs
 * ReflashAchieve, which rebuilds the group badges and rows and restarts two tasks, the countdown
 * and the hiding of distant rows. When the server's day changes, the countdown requests the list
 * again, and the circle starts anew. A claim's answer rebuilds the rows the same way. Until a list
 * has arrived, a toggle only notes the chosen group.
 */
using System.Collections;
using Kestrin.Client.Growth;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Achievements.GoalProgress;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Achievements;

/// <summary>The achievements of one group at a time, and their rewards.</summary>
public sealed class AchievementsCtrl : UIScreenCtrl
{
    /// <summary>Rows further beyond the view's height are hidden.</summary>
    const float CullingMargin = 400;

    public Toggle dayToggle,
        weeklyToggle,
        achievementToggle,
        continueToggle,
        titleToggle;
    public SceneObject resetTimeLeftTitle;
    public Label resetTimeLeftLabel,
        resetTimeLeftDescLabel;
    public SceneObject receiveAllButtonDisableObj;
    public Button receiveAllButton;
    public SceneObject sourceAchievementItem;
    public AchievePopupMenu completePopupMenu;
    public ScrollView itemScrollView;
    public Grid itemGrid;

    /// <summary>As high as all rows, so that hidden ones still count for scrolling.</summary>
    public Widget listExtent;

    readonly List<AchieveItem> achievementItems = [];
    /// <summary>
    /// Claimable goals of the selected group alone, so claiming all leaves the other groups'
    /// rewards where they are.
    /// </summary>
    readonly List<int> readyRewardTableIDs = [];
    readonly SingleRequest claim = new();
    eAchieveGroupType selectedGroupID = eAchieveGroupType.DAILY;
    /// <summary>
    /// True from the list's arrival until the screen is hidden or set up again. Answers that come
    /// outside that span must not build rows.
    /// </summary>
    bool isListed;

    /// <summary>The server's day to which the goals belong.</summary>
    DateTime listedDay;

    protected internal override int TitleKey => TextKey.Achievements;

    IEnumerable<AchieveGroupItem> Groups =>
        new[] { dayToggle, weeklyToggle, achievementToggle, continueToggle, titleToggle }.Select(toggle =>
            toggle.Get<AchieveGroupItem>()!
        );

    protected override IEnumerator SetUp()
    {
        if (ABGMModuleComponent.instance is { } music)
            music.OnPlayBGM(music.lobbyBGM_ID);
        // Cleared before the toggles are set below: should that raise OnClickGroup, it notes the
        // group without drawing rows from an older list.
        isListed = false;
        foreach (var group in Groups)
            group.Init([]);
        resetTimeLeftTitle.SetActive(false);
        receiveAllButtonDisableObj.SetActive(true);
        var isWeekly = Player.currentRiruVivSceneDetail == MISS_KIM_LINK_SCENE_DETAIL.Scene_Achievements_Weekly;
        (isWeekly ? weeklyToggle : dayToggle).Value = true;
        selectedGroupID = isWeekly ? eAchieveGroupType.WEEKLY : eAchieveGroupType.DAILY;
        yield return RequestList();
    }

    IEnumerator RequestList()
    {
        var isGood = false;
        // The callback only raises a flag, so the list is handled in this task once the request
        // has ended. Without success the rows stay as they are.
        yield return UGameProtocol.instance.Req_AchieveList(() => isGood = true, null);
        if (isGood)
            OnSuccess_AchieveList();
    }

    void OnSuccess_AchieveList()
    {
        isListed = true;
        // Taken together with the list, because the countdown runs only while the server's day
        // equals this one.
        listedDay = DailyEvents.ServerDay;
        ReflashAchieve(selectedGroupID);
    }

    public override void OnDisabled()
    {
        base.OnDisabled();
        achievementItems.DestroyCells();
        readyRewardTableIDs.Clear();
        selectedGroupID = eAchieveGroupType.DAILY;
        isListed = false;
    }

    public void OnClickGroup()
    {
        // A toggle that is being switched off is ignored; only the one switched on names the new
        // group.
        if (Toggle.Current is not { Value: true } toggle || toggle.Get<AchieveGroupItem>() is not { } group)
            return;
        selectedGroupID = group.groupID;
        if (isListed)
            ReflashAchieve(selectedGroupID);
    }

    // --- the list ---

    public void ReflashAchieve(eAchieveGroupType group)
    {
        // Ids without a table row drop out here, which is what allows the null-forgiving table
        // lookups on these ids further down. A goal whose predecessor is 12 appears only when 12
        // is cleared; one with predecessor 0 appears at once.
        var shown = Player.achieveManager.allAchieveIDs.FindAll(id => Tables.GetAchieveTable(id) is { } row && IsShown(row));
        // Looks at the goals of all shown groups, not only the selected one.
        Player.achieveManager.isNoticeLobby = shown.Exists(id => IsClaimable(Tables.GetAchieveTable(id)!));
        CreateAchieveGroupItems(shown);
        SelectedAchieveGroup(group, shown);
        // ShowResetTime reads selectedGroupID, not the argument, so callers must pass the selected
        // group. ProcessScrollView has to start after the rows exist, since it ends at once on an
        // empty list.
        RestartTask(nameof(ShowResetTime));
        RestartTask(nameof(ProcessScrollView));
    }

    /// <summary>The groups from the events on have screens of their own.</summary>
    static bool IsShown(UTable_Achieve row) =>
        row is { id: > 0, achieve_group_id: < (int)eAchieveGroupType.EVENT }
        && (row.precede_achieve_id < 1 || RecordOf(row.precede_achieve_id).IsCleared())
        && !(row.complete_hide && RecordOf(row.id).IsCleared());

    void CreateAchieveGroupItems(List<int> shown)
    {
        foreach (var group in Groups)
            group.Init(shown);
    }

    void SelectedAchieveGroup(eAchieveGroupType group, List<int> shown)
    {
        var ids = shown.FindAll(id => Tables.GetAchieveTable(id)!.achieve_group_id == (int)group);
        readyRewardTableIDs.Clear();
        readyRewardTableIDs.AddRange(ids.Where(id => IsClaimable(Tables.GetAchieveTable(id)!)));
        var running = ids.Except(readyRewardTableIDs).Where(id => RecordOf(id) is { } record && !record.IsCleared());
        // Claimable goals come first, then running ones, then those without a record, then cleared
        // ones. The four conditions exclude each other and cover every case, so no goal is lost or
        // listed twice; a change to one must keep that.
        int[] ordered =
        [
            .. readyRewardTableIDs,
            .. running.Order(Comparer<int>.Create(SortByProgress)),
            .. ids.Where(id => RecordOf(id) == null).Order(Comparer<int>.Create(SortByTableID)),
            .. ids.Where(id => RecordOf(id).IsCleared()),
        ];

        achievementItems.DestroyCells();
        foreach (var id in ordered)
            achievementItems.AddCell(itemGrid.Object, sourceAchievementItem).Init(id, OnClickTakeReward);
        itemGrid.Reposition();
        // The height follows from the count, not from visible rows: 12 rows in cells 150 high make
        // 1800. It is set before the scroll position is reset.
        listExtent.Resize(2, (int)(ordered.Length * itemGrid.CellSize.Y));
        itemScrollView.ResetPosition();
        receiveAllButtonDisableObj.SetActive(!CanReceive());
    }

    /// <summary>
    /// Larger counts first, by the bare count and not the share: 30 of 100 stands before 5 of 6. A
    /// missing record counts as -1 and so falls behind a count of 0.
    /// </summary>
    public static int SortByProgress(int a, int b) => (RecordOf(b)?.qty ?? -1).CompareTo(RecordOf(a)?.qty ?? -1);

    public static int SortByTableID(int a, int b) => b.CompareTo(a);

    IEnumerator ProcessScrollView()
    {
        var limit = (itemScrollView.Panel?.ViewSize.Y ?? 0) + CullingMargin;
        while (achievementItems.Count > 0)
        {
            // The sum of both positions is the row's place relative to the view. With a view 800
            // high the limit is 1200: a row at -1500 is hidden while the scroll view stands at 200
            // (1300 away) and shown at 300 (1200 away).
            foreach (var row in achievementItems)
                row.Object.SetActive(Math.Abs(row.Transform.LocalPosition.Y + itemScrollView.Transform.LocalPosition.Y) <= limit);
            yield return null;
        }
    }

    // --- the time until the goals start again ---

    IEnumerator ShowResetTime()
    {
        var isWeekly = selectedGroupID == eAchieveGroupType.WEEKLY;
        resetTimeLeftTitle.SetActive(isWeekly || selectedGroupID == eAchieveGroupType.DAILY);
        resetTimeLeftDescLabel.Text = Tables.GetGameStringTableText(
            isWeekly ? TextKey.Achievement_Week_Reset_Desc : TextKey.Achievement_Day_Reset_Desc
        );
        yield return CountDown(resetTimeLeftLabel, isWeekly, listedDay);
        // Started as a task of its own: the new list leads to ReflashAchieve, which restarts
        // ShowResetTime and would cut off a request that ran inside it.
        RestartTask(nameof(RequestList));
    }

    // --- claims ---

    public bool CanReceive() => readyRewardTableIDs.Count > 0;

    public void OnClickTakeReward(int tableID)
    {
        if (Tables.GetAchieveTable(tableID) != null)
            Claim([tableID]);
    }

    public void OnClickReceiveAll()
    {
        if (CanReceive())
            Claim([.. readyRewardTableIDs]);
        else
            UISystemDialog.ShowSlideMessage(TextKey.Err_Popup_Msg_No_AchieveCount);
    }

    void Claim(List<int> ids)
    {
        // One hero among the rewards is enough for the check, and if it fails nothing is sent, not
        // even the claims for other rewards.
        var bringsHero = ids.Exists(id => Tables.GetAchieveTable(id)?.achieve_reward_type == (int)eTableType.UNIT);
        if (bringsHero && !IsValidUnitInventoryCount())
            return;
        var report = new ClaimReport();
        claim.Send<AchieveRewardRes>(
            (done, refused) => UGameProtocol.instance.Req_AchieveReward(ids, done, refused),
            answer => OnSuccess_AchieveReward(answer, report)
        );
    }

    void OnSuccess_AchieveReward(AchieveRewardRes answer, ClaimReport report)
    {
        report.Send(answer);
        RunningSceneInPlayerResourceUpdate();
        // The report and the resource display are handled even if the screen was hidden meanwhile;
        // the popup and the rows need a listed screen.
        if (!isListed)
            return;
        completePopupMenu.ShowPopupMenu(answer.listRewardAchieve);
        ReflashAchieve(selectedGroupID);
    }
}
