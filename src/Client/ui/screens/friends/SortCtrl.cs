/*
 * Puts the rows of the friend list or of the received requests in order, depending on the selected
 * tab; on other tabs no row is touched. SortList settles the direction and the type, has the rows
 * arranged and writes the order's name on the labels. A choice in the window goes through Choose,
 * which then stores both settings for the selected tab in MainCtrl. The received requests call
 * SortList after a rebuild to get their order back.
 */
using Kestrin.Engine;
using static Kestrin.Client.Friends.MainCtrl;

namespace Kestrin.Client.Friends;

/// <summary>Orders the friend list and the received requests. It names the rows by their places; the grid does the rest.</summary>
public sealed class SortCtrl : UIPopupCtrl
{
    public enum SORT_TYPE
    {
        None,
        AccountLevel,
        ConnectTime,
        FriendShip,
        FriendRankExp,
    }

    public MainCtrl mainCtrl;
    public Label[] sortLabel;
    public Button sortFriendShipBtn;

    public SORT_TYPE currentSortType { get; private set; }
    public bool IsSortReverse { get; set; }

    bool ShowsFriends => mainCtrl.selectToggleType == TOP_TOGGLE_TYPE.BuddyList;

    public void Init()
    {
        CloseWindow();
        // None arranges no rows; it resets the direction and puts the general sort text on the
        // labels.
        SortList(SORT_TYPE.None, false);
    }

    /// <param name="isIgnoreSortReverse">Otherwise the same order chosen again turns round.</param>
    public void SortList(SORT_TYPE inSortType, bool isIgnoreSortReverse)
    {
        // AccountLevel chosen after ConnectTime gives false, so the largest leads; chosen again it
        // gives true, and a third time false. FriendRankExp leaves the flag alone, since its order
        // has one direction.
        if (inSortType != SORT_TYPE.FriendRankExp && !isIgnoreSortReverse)
            IsSortReverse = inSortType == currentSortType && !IsSortReverse;
        // Must follow the comparison above, which needs the type that was chosen before.
        currentSortType = inSortType;
        var name = TextKey.Sort;
        switch (inSortType)
        {
            case SORT_TYPE.None:
                IsSortReverse = false;
                break;
            case SORT_TYPE.AccountLevel:
                SortAccountLevel(IsSortReverse);
                name = TextKey.Account_Level;
                break;
            case SORT_TYPE.ConnectTime:
                SortConnectTime(IsSortReverse);
                name = TextKey.Connect_Day;
                break;
            case SORT_TYPE.FriendShip:
                SortFriendShip(IsSortReverse);
                name = TextKey.FriendShip_Rank;
                break;
            case SORT_TYPE.FriendRankExp:
                SortFriendRankExp();
                break;
        }
        foreach (var label in sortLabel)
            label.Text = Tables.GetGameStringTableText(name);
    }

    /// <summary>Among requests of one level the earliest login leads, among friends the latest.</summary>
    public void SortAccountLevel(bool inSortReverse) =>
        Arrange(inSortReverse, who => (who.userLevel, ShowsFriends ? Login(who) : -Login(who), who.friendRankLevel));

    /// <summary>
    /// Tuples compare part by part: the level matters only between equal login times, and the rank
    /// only if both are equal.
    /// </summary>
    public void SortConnectTime(bool inSortReverse) =>
        Arrange(inSortReverse, who => (Login(who), who.userLevel, who.friendRankLevel));

    public void SortFriendShip(bool inSortReverse)
    {
        if (ShowsFriends)
            Arrange(inSortReverse, who => (who.friendRankLevel, who.userLevel, Login(who)));
    }

    /// <summary>
    /// Orders by the share of the way to the next rank, largest first, whatever IsSortReverse
    /// holds.
    /// </summary>
    public void SortFriendRankExp()
    {
        if (ShowsFriends)
            Arrange(false, UIFriendMineItem.ProgressOf);
    }

    /// <summary>
    /// A plain number can be negated, which is how SortAccountLevel turns the login order round for
    /// requests.
    /// </summary>
    static long Login(UFriendData who) => who.friendLastLoginTime.Ticks;

    /// <summary>The largest key leads, unless the order is reversed. Rows with equal keys keep the account's order.</summary>
    void Arrange<TKey>(bool isReversed, Func<UFriendData, TKey> key)
    {
        // Rows must be bound to their entries before sorting, since the keys read the entry
        // without a null check.
        if (ShowsFriends)
            Arrange(mainCtrl.buddyListCtrl.BuddyList, mainCtrl.buddyListCtrl.grid, isReversed, row => key(row.friendData!));
        else if (mainCtrl.selectToggleType == TOP_TOGGLE_TYPE.Receive)
            Arrange(mainCtrl.receiveListCtrl.ReceiveList, mainCtrl.receiveListCtrl.grid, isReversed, row => key(row.FriendData!));
    }

    static void Arrange<TRow, TKey>(List<TRow> rows, Grid grid, bool isReversed, Func<TRow, TKey> key)
        where TRow : FriendRow
    {
        // The first place becomes 001 and the tenth 010, so that order by text equals order by
        // number up to 999. Inactive rows use up a number but keep their old name. The sort is
        // stable and leaves the list itself as it was, so ties fall back to the list's own order
        // each time.
        foreach (var (index, row) in (isReversed ? rows.OrderBy(key) : rows.OrderByDescending(key)).Index())
            if (row.Object.ActiveSelf)
                row.Object.Name = $"{index + 1:000}";
        grid.Reposition();
    }

    public void OnBtnOpenWindow()
    {
        Open();
        // The friendship order has no effect on requests, so its button is shown for friends
        // alone.
        sortFriendShipBtn.Object.SetActive(ShowsFriends);
        SortChoice.Show(rootObj, currentSortType);
    }

    public void OnBtnCloseWindow() => CloseWindow();

    public void OnBtnSortAccountLevel() => Choose(SORT_TYPE.AccountLevel);

    public void OnBtnConnectTime() => Choose(SORT_TYPE.ConnectTime);

    public void OnBtnSortFriendShip() => Choose(SORT_TYPE.FriendShip);

    void Choose(SORT_TYPE order)
    {
        // Goes first, because it sets the type and direction that are stored for the tab below.
        SortList(order, false);
        var tab = (int)mainCtrl.selectToggleType;
        mainCtrl.SubTapSortType[tab] = currentSortType;
        mainCtrl.SubTapSortReverse[tab] = IsSortReverse;
        CloseWindow();
    }
}
