/*
 * Shows the player's friends as reusable rows and sends what their buttons ask for.
 * CreateBuddyList is the centre: it binds a row to each friend, sorts the rows and refreshes the
 * count and the button for all gifts, and most answers from the server end in it. Between a
 * request and its answer, sendFriendShipUserNo, rankRewardBuddySlot and deleteBuddySlot remember
 * whom it concerns. MakeContent starts the list and a task that refreshes the gifts; OnDisabled
 * drops the rows and the remembered requests.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Friends.MainCtrl;
using static Kestrin.Client.Friends.SortCtrl;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Friends;

/// <summary>The friend list: gifts, rank rewards, visits, friendly matches and removal.</summary>
public sealed class BuddyListCtrl : FriendTab
{
    public enum BUDDY_LIST_TYPE
    {
        Normal,
        Edit,
    }

    /// <summary>The ranks as the game event names them, in the order of their icons.</summary>
    static readonly string[] rankLetters = ["C", "B", "A", "S", "SS", "SSS"];
    /// <summary>
    /// The icon number of the first letter in rankLetters; the others follow by one each.
    /// </summary>
    const int FirstRankIcon = 3601;

    public SceneObject preBuddySlot,
        noBuddyRoot,
        enBG,
        twBG,
        allFriendPointSendDisable;
    public ScrollView scrollView;
    public Grid grid;
    public Label buddyCountLabel,
        editBtnLabel;
    public UIFriendRewardWindow rankRewardWindow;

    BUDDY_LIST_TYPE buddyListType;
    /// <summary>
    /// The friend whose gift is on its way, or 0 for none. CreateBuddyList reads it to choose the
    /// row that fills.
    /// </summary>
    long sendFriendShipUserNo;
    /// <summary>
    /// The rows whose removal or reward is being asked for. Rows are bound anew by CreateBuddyList,
    /// so these must be read before it runs.
    /// </summary>
    UIFriendMineItem? deleteBuddySlot,
        rankRewardBuddySlot;

    /// <summary>Rows beyond the number of friends are hidden and keep what they showed last.</summary>
    public List<UIFriendMineItem> BuddyList { get; } = [];

    bool IsEditing => buddyListType == BUDDY_LIST_TYPE.Edit;

    public override void Init()
    {
        noBuddyRoot.SetActive(false);
        ShowBackground(enBG, twBG);
        allFriendPointSendDisable.SetActive(false);
        buddyCountLabel.Text = "";
        SetEditBtnLabel();
        rankRewardWindow.CloseWindow();
    }

    public override void MakeContent()
    {
        mainCtrl.SetSwapView(TOP_TOGGLE_TYPE.BuddyList);
        // Cleared before the list is made, or else only one friend's row would fill.
        sendFriendShipUserNo = 0;
        CreateBuddyList(true, true);
        SetEditBtnLabel();
        scrollView.ResetPosition();
        RestartTask(nameof(WatchGifts));
    }

    /// <summary>Midnight opens the gifts again while the list is shown.</summary>
    IEnumerator WatchGifts()
    {
        while (true)
        {
            yield return Wait.Seconds(1);
            // The rows come first, because the button below counts the gifts that the rows hold
            // open.
            BuddyList.ForEach(row => row.ShowGift());
            SetFriendShipAllBtn(Entries(eFriendState.FRIEND).Count);
        }
    }

    /// <summary>
    /// Binds and sorts the whole list anew. The first flag lets the rows fill, unless a single gift
    /// is pending; the second keeps the order chosen last, and without it, or with none chosen yet,
    /// the rows go by FriendRankExp.
    /// </summary>
    public void CreateBuddyList(bool inUseStartProgress, bool inUseLastSortType)
    {
        var friends = Entries(eFriendState.FRIEND);
        Fill(BuddyList, friends, grid, preBuddySlot, Bind);
        var sort = mainCtrl.sortCtrl;
        if (inUseLastSortType && sort.currentSortType != SORT_TYPE.None)
            sort.SortList(sort.currentSortType, true);
        else
            sort.SortList(SORT_TYPE.FriendRankExp, false);
        SetBuddyCount(friends.Count);
        // Has to follow Fill, since it counts open gifts on the shown rows and not in the friends'
        // data.
        SetFriendShipAllBtn(friends.Count);
        noBuddyRoot.SetActive(friends.Count == 0);

        void Bind(UIFriendMineItem row, UFriendData friend)
        {
            // With no gift pending the caller's flag holds for each row. With one pending for
            // friend 42, row 42 alone fills, whatever the flag says.
            var fills = sendFriendShipUserNo == 0 ? inUseStartProgress : friend.userNo == sendFriendShipUserNo;
            row.SetFriendMineItem(friend, fills, IsEditing);
            // The handlers get the row, not the friend, and read its number only when clicked.
            row.rankRewardButton.Clicked.Set(() => OnBtnBuddyReward(row));
            row.pointSendButton.Clicked.Set(() => OnBtnSendFriendShipPoint(row));
            row.visitButton.Clicked.Set(() => OnBtnVisit(row));
            row.battleButton.Clicked.Set(() => OnBtnBattle(row));
            row.deleteButton.Clicked.Set(() => OnBtnBuddyDelete(row));
        }
    }

    public override void ShowNews() => CreateBuddyList(false, true);

    public void SetBuddyCount(int count) => WriteCount(buddyCountLabel, count, DEFINE_VALUE.FRIEDN_MAX_COUNT);

    /// <summary>
    /// The cover lies over the button when there are no friends or when no shown row has a gift
    /// left to send.
    /// </summary>
    public void SetFriendShipAllBtn(int count) => allFriendPointSendDisable.SetActive(count == 0 || !CanSendToFriendShipPoint());

    /// <summary>A hidden row still holds a friend who has gone.</summary>
    int OpenGifts => BuddyList.Count(row => row.Object.ActiveSelf && row.isAbleSendPoint);

    public bool CanSendToFriendShipPoint() => OpenGifts > 0;

    public void SetEditBtnLabel() =>
        editBtnLabel.Text = Tables.GetGameStringTableText(IsEditing ? TextKey.Complete : TextKey.Edit);

    public void OnBtnEdit()
    {
        buddyListType = IsEditing ? BUDDY_LIST_TYPE.Normal : BUDDY_LIST_TYPE.Edit;
        // The rows learn of the edit mode only when they are bound, so the list is made again.
        CreateBuddyList(false, true);
        SetEditBtnLabel();
    }

    public void OnBtnRequestShortCut() => mainCtrl.SetSwapToggle(TOP_TOGGLE_TYPE.RequestBuddy);

    // --- the reward of a rank ---

    public void OnBtnBuddyReward(UIFriendMineItem row)
    {
        // Points equal to the rank's exp_ are enough: at 100, 99 are refused and 100 are sent. A
        // row without a rank table is refused as well.
        if (row.friendRankTable is not { } rank || row.friendData?.friendRankExp < rank.exp_)
        {
            UISystemDialog.ShowSlideMessage(TextKey.Point_Short);
            return;
        }
        // Kept for the answer, which needs the friend's number to look up the new rank level.
        rankRewardBuddySlot = row;
        Server.Req_FriendPointRewardReq(ResponseBuddyRewardSuccess, ResponseBuddyRewardFail, row.friendUserNo);
    }

    public void ResponseBuddyRewardSuccess(object response)
    {
        if (response is FriendPointRewardRes answer)
        {
            // The new data goes in first, as the lookup and the list below read from the same
            // store.
            Player.friendDataManage.ModifyFriendData(answer.Friend);
            // The reward comes by mail, and only the mark on the bar tells where it is.
            Player.netPlayerData.isHasMail = true;
            if (Player.friendDataManage.FindFriendUserNo(rankRewardBuddySlot?.friendUserNo ?? 0) is { } friend)
            {
                rankRewardWindow.SetRankRewardWindow(answer.TableType, answer.ItemID, answer.ItemQty, friend.friendRankLevel);
                CreateBuddyList(false, true);
            }
        }
        // Forgotten even when the answer was of another kind or the friend wasn't found.
        rankRewardBuddySlot = null;
    }

    public void ResponseBuddyRewardFail()
    {
        rankRewardBuddySlot = null;
        // A refusal may mean that the list shown is out of date, so it is fetched again.
        ReloadFriends();
    }

    // --- gifts ---

    /// <summary>The giver gets points for each gift, too. Says so when they would not fit.</summary>
    static bool HasRoomForPoints(int gifts)
    {
        // The points of the whole batch are checked at once: if a gift brought 10, three gifts
        // would need room for 30.
        var points = gifts * Tables.GetDefineTableValue(DEFINE_VALUE.FRIENDSHIP_POINT);
        if (FriendshipRules.HasRoom(Tables, Player.playerWallet.GetUserReource(EWalletType.FriendShip), points))
            return true;
        UISystemDialog.ShowSlideMessage(TextKey.FriendShip_Point_Full_Charged_In_Friend);
        return false;
    }

    public void OnBtnSendFriendShipPoint(UIFriendMineItem row)
    {
        // The row gives the reason itself, so the player learns why this gift can't go.
        if (!row.isAbleSendPoint)
            UISystemDialog.ShowSlideMessage(row.GiftRefusal);
        else if (HasRoomForPoints(1))
        {
            // Set before the request, because the answer's CreateBuddyList reads it.
            sendFriendShipUserNo = row.friendUserNo;
            Server.Req_FriendSendPointReq(ResponseFirendShipPointSendSuccess, ResponseFirendShipPointSendFail, row.friendUserNo);
        }
    }

    public void ResponseFirendShipPointSendSuccess()
    {
        // Must run before the number is cleared: it makes this friend's row fill and no other.
        CreateBuddyList(false, false);
        sendFriendShipUserNo = 0;
    }

    public void ResponseFirendShipPointSendFail()
    {
        sendFriendShipUserNo = 0;
        ReloadFriends();
    }

    /// <summary>
    /// All or nothing: when the points for the open gifts don't fit together, none is sent.
    /// </summary>
    public void OnBtnAllFriendShipPointSend()
    {
        if (Entries(eFriendState.FRIEND).Count == 0 || !CanSendToFriendShipPoint())
            UISystemDialog.ShowSlideMessage(TextKey.Err_Popup_Msg_No_More_Friend_Send_To_FriendShipPoint);
        else if (HasRoomForPoints(OpenGifts))
            Server.EveryFriendShipPointSendRequest(EveryFriendShipPointSendRequestResult, ReloadFriends);
    }

    /// <summary>
    /// No single gift is pending here as a rule, so the flag lets all the rows fill.
    /// </summary>
    public void EveryFriendShipPointSendRequestResult(object response) => CreateBuddyList(true, false);

    // --- a friendly match ---

    public void OnBtnBattle(UIFriendMineItem row) =>
        Server.Req_PvPFriendMatchReq(ResponsePvpFriendMatch_Success, ResponsePvPFriendMatch_Fail, row.friendUserNo);

    public void ResponsePvpFriendMatch_Success(object response)
    {
        // Noted before the scene changes, so that the match's scenes can tell it was started from
        // the friend list.
        Player.currentFriendMatchSceneMode = ESceneModeType.Scene_Buddy;
        DestroyDontDestroyObject();
        ChangeScene(ESceneModeType.Scene_PVPEnterPreview, UGameStatices.CONST_TAG_PVPEnterPreview, null);
    }

    public void ResponsePvPFriendMatch_Fail(object code)
    {
        // This code alone is answered here; closing its dialog leads to the lobby.
        if (code is ResultCode.eINVALID_PVP_OPPONENT_USER)
            UISystemDialog.ShowPopupDialog_ErrorCode(TextKey.ErrorInvalidPvpOpponentUser, GoToLobby);
    }

    public void GoToLobby()
    {
        Player.currentNetworkType = EUnitNetworkType.Player;
        ChangeScene(ESceneModeType.Scene_Lobby, UGameStatices.CONST_LobbySceneName, UGameStatices.CONST_LobbySceneName, true);
    }

    // --- removal ---

    public void OnBtnBuddyDelete(UIFriendMineItem row)
    {
        // Remembered until the player confirms. After a cancel it stays, and the next click on a
        // delete button replaces it.
        deleteBuddySlot = row;
        UISystemDialog.ShowPopupDialog_Two(
            TextKey.Friend_Delete,
            Tables.GetGameStringTableText(TextKey.Friend_Delete_Confirm).Replace("{0}", row.friendData?.userNick),
            TextKey.Delete,
            TextKey.Cancel,
            RequestBuddyDelete
        );
    }

    public void RequestBuddyDelete()
    {
        if (deleteBuddySlot != null)
            Server.Req_FriendRemoveReq(ResponseBuddyDeleteSuccess, ResponseBuddyDeleteFail, deleteBuddySlot.friendUserNo);
    }

    public void ResponseBuddyDeleteSuccess()
    {
        // The log comes before the list is made again, for by then this row may show another
        // friend. The letter is found by distance from the first icon: 3604 less 3601 is 3, which
        // gives "S". A number outside the range is logged as an empty text.
        if (deleteBuddySlot.Alive() is { friendRankTable: { } rank } row)
            KestrinLogAPI.FriendDelete(
                Player.netPlayerData.userNo,
                row.friendUserNo,
                rankLetters.ElementAtOrDefault(rank.grade_icon - FirstRankIcon) ?? ""
            );
        CreateBuddyList(false, true);
        deleteBuddySlot = null;
    }

    public void ResponseBuddyDeleteFail()
    {
        deleteBuddySlot = null;
        ReloadFriends();
    }

    /// <summary>
    /// Leaving the tab forgets pending requests before the rows they point to are destroyed, and
    /// ends the edit mode, so the list next opens in its normal form.
    /// </summary>
    public override void OnDisabled()
    {
        sendFriendShipUserNo = 0;
        deleteBuddySlot = null;
        rankRewardBuddySlot = null;
        DestroyRows(BuddyList);
        buddyListType = BUDDY_LIST_TYPE.Normal;
    }
}
