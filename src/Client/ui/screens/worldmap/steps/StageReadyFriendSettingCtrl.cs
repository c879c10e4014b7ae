/*
 * Lists the friends whose heroes can be borrowed, sorts them and marks the hero that is borrowed
 * now. MakeContents rebuilds the rows from the friend data, restores the mark from
 * Player.joinFriendUnitData and begins a wait for the next day, which ends in another rebuild. The
 * order on screen comes from the rows' names, which Arrange assigns for a fresh list and for a
 * sorted one. A click on a hero stores its number in the row and opens the preview with that row;
 * the team step's RegFriendUnit reads the number from there.
 */
using System.Collections;
using Kestrin.Client.Growth;
using Kestrin.Client.Preview;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Preview.TeamAndBuddyUnitPreview;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.WorldMap;

/// <summary>The last step before a battle: a friend's hero can be borrowed as the tag hero. The popup is its sort window.</summary>
public abstract partial class StageReadyFriendSettingCtrl : UIBasePopupCtrl
{
    /// <summary>
    /// The values are indices into orders, so both must keep the same sequence.
    /// </summary>
    public enum SORT_TYPE
    {
        AccountLevel,
        LoginTime,
        FriendGrade,
    }

    /// <summary>Rows are sorted by name: the built-in friend, free friends, the divider, then those who have helped today.</summary>
    const int DividerName = 10000;

    /// <summary>By <see cref="SORT_TYPE"/>; the highest key comes first.</summary>
    static readonly (int Name, Func<UIAdventureFriendSlot, long> Key)[] orders =
    [
        (TextKey.Account_Level, row => row.FriendLevel),
        (TextKey.Connect_Day, row => row.friendData.friendLastLoginTime.Ticks),
        (TextKey.FriendShip_Rank, row => row.FriendRank),
    ];

    public SceneObject teamSettingRoot,
        friendRoot;

    /// <summary>The templates of the rows.</summary>
    public SceneObject experienceFriendSlot,
        friendSlot;

    /// <summary>The divider, which stands in the table.</summary>
    public SceneObject friendDescSlot;
    public Table table;
    public ScrollView scrollView;
    public SceneObject sortWindow;
    public Label sortLabel,
        staminaCountLabel;

    /// <summary>For a player without friends.</summary>
    public SceneObject buddyLinkRoot;

    /// <summary>
    /// Destroyed and made anew by each MakeRows, so a row must not be kept across a rebuild.
    /// </summary>
    readonly List<UIAdventureFriendSlot> friendSlotList = [];

    public SORT_TYPE selectSortType { get; private set; }

    public void MakeContents(StageInfoBase inSlot)
    {
        selectStageSlot = inSlot;
        teamSettingRoot.SetActive(true);
        friendRoot.SetActive(true);
        var friends = Player.friendDataManage.GetFriendListByType(eFriendState.FRIEND);
        MakeRows(friends);
        // Comes after MakeRows, because the lender is looked for among the new rows.
        UpdateResistUnit();
        // A rebuilt list stands in the order of the friend data again, so the label no longer
        // names a sort key.
        sortLabel.Text = Text(TextKey.Sort);
        staminaCountLabel.Text = $"{inSlot.StaminaCost}";
        buddyLinkRoot.SetActive(friends.Count == 0);
        // WatchHelpers calls MakeContents itself, so this also begins the wait for the day after.
        RestartTask(nameof(WatchHelpers));
    }

    /// <summary>Friends who have helped can help again from midnight on.</summary>
    IEnumerator WatchHelpers()
    {
        yield return DailyEvents.NextDay(DailyEvents.ServerDay);
        // If the step was closed meanwhile, nothing is rebuilt and no further wait begins until
        // MakeContents runs again.
        if (friendRoot.ActiveSelf)
            MakeContents(selectStageSlot);
    }

    public override void OnDisabled() => OnBtnCloseWindow();

    public void OnBtnCloseWindow()
    {
        CloseWindow();
        teamSettingRoot.SetActive(false);
        friendRoot.SetActive(false);
    }

    void MakeRows(List<UFriendData> friends)
    {
        friendSlotList.DestroyCells();
        // The built-in friend is offered until it has helped, and gets no row if it has no heroes.
        if (!UFriendDataManage.HasExperienceFriendHelped)
        {
            Player.friendDataManage.MakeExperienceFriendData();
            if (Player.friendDataManage.GetExperienceFriendData() is { unitDatas.Count: > 0 } builtIn)
                AddRow(experienceFriendSlot, builtIn);
        }
        foreach (var friend in friends)
            AddRow(friendSlot, friend);
        friendDescSlot.Name = $"{DividerName:0000000}";
        Arrange(friendSlotList);
    }

    void AddRow(SceneObject template, UFriendData friend)
    {
        var row = friendSlotList.AddSlot(table, template);
        row.MakeSlot(friend);
        foreach (var (place, button) in row.unitButtons.Index())
            button.Clicked.Set(() => OnBtnFriendUnit(row, place));
    }

    void Arrange(IEnumerable<UIAdventureFriendSlot> rows)
    {
        foreach (var (position, row) in rows.Index())
        {
            // For a free friend, a helper and the built-in friend at positions 0, 1 and 2, the
            // names are 0000001, 0010002 and 0000000. With the divider at 0010000 the helper falls
            // below it. Gaps in the numbers do no harm, but a free friend's number has to stay
            // under DividerName. The built-in friend is told by its FriendNO of 0.
            var name =
                row.UseFriendUnit ? DividerName + position + 1
                : row.FriendNO != 0 ? position + 1
                : 0;
            row.Name = $"{name:0000000}";
        }
        table.Reposition();
        scrollView.ResetPosition();
    }

    void UpdateResistUnit()
    {
        var borrowed = Player.joinFriendUnitData;
        // A lender without a row just leaves the list unmarked; the borrowing itself is not
        // touched.
        if (!borrowed.IsValid() || friendSlotList.Find(row => row.FriendNO == borrowed.friendUserNo) is not { } lender)
            return;
        // Set first, because SetSelectMark takes the hero to mark from the row.
        lender.selectFriendUnitNo = borrowed.friendUnitNo;
        SetSelectMark(lender);
    }

    public void SetSelectMark(UIAdventureFriendSlot inSlot)
    {
        AllSlotUnSelectMark();
        inSlot.SetSelectMark(true);
        inSlot.SetResistMark(inSlot.selectFriendUnitNo);
    }

    public void AllSlotUnSelectMark()
    {
        foreach (var row in friendSlotList)
        {
            row.DisableResistMark();
            row.SetSelectMark(false);
        }
    }

    static void OnBtnFriendUnit(UIAdventureFriendSlot row, int place)
    {
        // A friend who has helped already stays listed, but the heroes can't be opened.
        if (row.UseFriendUnit)
            return;
        row.selectFriendUnitNo = row.friendSlotUnitNOs[place];
        if (row.unitInforms[place].UnitData is not { } hero)
            return;
        var borrowed = Player.joinFriendUnitData;
        // Both numbers must match: another hero of the same friend counts as not borrowed and is
        // offered for registering.
        var isBorrowed = borrowed.friendUserNo == row.FriendNO && borrowed.friendUnitNo == row.selectFriendUnitNo;
        UIPreviewPopupManager.instance?.OpenWindowTeamAndBuddyUnit(
            hero,
            isBorrowed ? BTN_TYPE.OnlyUnReg : BTN_TYPE.OnlyReg,
            WINDOW_CALL_TYPE.BuddyUnit,
            row,
            -1
        );
    }

    public void OnBtnSort()
    {
        // CloseWindow releases this again, so the sort window should be closed through it.
        SetActivePopupID();
        sortWindow.SetActive(true);
    }

    public void OnBtnSortAccount() => Sort(SORT_TYPE.AccountLevel);

    public void OnBtnSortLoginTime() => Sort(SORT_TYPE.LoginTime);

    public void OnBtnFriendGrade() => Sort(SORT_TYPE.FriendGrade);

    void Sort(SORT_TYPE type)
    {
        selectSortType = type;
        // The sort is stable and leaves friendSlotList as it is, so rows with equal keys keep the
        // list's order whichever sort came before. Helpers still land below the divider, as their
        // names put them there.
        Arrange(friendSlotList.OrderByDescending(orders[(int)type].Key));
        sortLabel.Text = Text(orders[(int)type].Name);
        CloseWindow();
    }

    /// <summary>
    /// Closes the sort window alone; OnBtnCloseWindow hides the step as well.
    /// </summary>
    public override void CloseWindow()
    {
        SetReleasePoupID();
        sortWindow.SetActive(false);
    }

    public void OnBtnBuddy()
    {
        // With None, the stage list finds no row to go back to, unlike after the team step's
        // LeaveFor, which sets Retry.
        Progress.stageReturnType = UPlayerSceneData.EReturnLobbyType.None;
        Player.currentBuddyDetailType = BUDDY_DETAIL_TYPE.Request;
        Menus.GoTo(SceneName.Buddy);
    }
}
