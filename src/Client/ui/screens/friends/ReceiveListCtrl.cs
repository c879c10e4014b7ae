/*
 * Builds the list of incoming friend requests from the entries in the WAIT_ACCEPT state, and
 * builds it anew when news arrives or the server confirms an answer. Each build binds the rows'
 * buttons, refreshes the mark, the count and the notice for an empty list, and sorts last, because
 * sorting works on the rows just made. Accepting or deleting sends a request and leaves the list
 * to the callbacks: success rebuilds it, failure reloads the friends.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Friends.MainCtrl;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Friends;

/// <summary>The requests that the player has received.</summary>
public sealed class ReceiveListCtrl : FriendTab
{
    public SceneObject preReciveSlot,
        receiveNewMark,
        noReceiveRoot,
        enBG,
        twBG;
    public ScrollView scrollView;
    public Grid grid;
    public Label receiveCountLabel;

    public List<UIFriendReciveItem> ReceiveList { get; } = [];

    public override void Init()
    {
        receiveCountLabel.Text = "";
        ShowBackground(enBG, twBG);
    }

    public override void MakeContent()
    {
        mainCtrl.SetSwapView(TOP_TOGGLE_TYPE.Receive);
        CreateReceiveList(true);
        scrollView.ResetPosition();
    }

    public void CreateReceiveList(bool inUseLastSortType)
    {
        var requests = Entries(eFriendState.WAIT_ACCEPT);
        Fill(ReceiveList, requests, grid, preReciveSlot, Bind);
        SetReceiveMark();
        SetReceiveCount(requests.Count);
        noReceiveRoot.SetActive(requests.Count == 0);
        // The argument true keeps the present direction. With false, applying the same sort type
        // at each rebuild would turn the order round every time.
        if (requests.Count > 0 && inUseLastSortType)
            mainCtrl.sortCtrl.SortList(mainCtrl.sortCtrl.currentSortType, true);
    }

    public override void ShowNews() => CreateReceiveList(true);

    void Bind(UIFriendReciveItem row, UFriendData request)
    {
        row.SetRecieveItem(request);
        SetRemovingClick(row.acceptButton, () => OnBtnAccept(row));
        row.visitButton.Clicked.Set(() => OnBtnVisit(row));
        SetRemovingClick(row.deleteButton, () => OnBtnRequestDelete(row));
    }

    public void SetReceiveCount(int count) => WriteCount(receiveCountLabel, count, DEFINE_VALUE.FRIEND_WAITING_MAX_COUNT);

    /// <summary>
    /// Asks for the entries itself and does not look at the rows, so RequestBuddyCtrl can call it
    /// without this list being built.
    /// </summary>
    public void SetReceiveMark() => receiveNewMark.SetActive(Entries(eFriendState.WAIT_ACCEPT).Count > 0);

    public void OnBtnAccept(UIFriendReciveItem row) =>
        Server.Req_FriendInviteAcceptReq(ResponseAcceptSuccess, ReloadFriends, row.friendUserNo);

    public void ResponseAcceptSuccess() => CreateReceiveList(true);

    public void OnBtnRequestDelete(UIFriendReciveItem row) =>
        Server.Req_FriendRemoveReq(ResponseRequestDeleteSuccess, ReloadFriends, row.friendUserNo);

    public void ResponseRequestDeleteSuccess() => CreateReceiveList(true);

    public override void OnDisabled() => DestroyRows(ReceiveList);
}
