/*
 * Keeps two lists: the sent requests, built from the friend entries in the REQUEST state, and
 * other players, built from a server answer. Opening the tab asks for recommendations, and their
 * arrival fills both lists, while a search by name changes the players alone. An invitation
 * remembers the pressed row until the answer comes; success removes that row and rebuilds the
 * requests, failure forgets it and reloads the friends. The count from the last rebuild decides
 * whether another invitation may go out.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Friends.MainCtrl;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Friends;

/// <summary>The requests that the player has sent, beside players who are recommended or were found by name.</summary>
public sealed class RequestBuddyCtrl : FriendTab
{
    public SceneObject preRequestSlot,
        preRecommendSlot;
    public ScrollView scrollViewRequest,
        scrollViewRecommend;
    public Grid gridRequest,
        gridRecommend;
    public Label requestCountLabel;

    /// <summary>Fills the room below a short list of requests.</summary>
    public SceneObject requestHint;
    public TextInput playerSearchInputFiled;

    const int MostRowsAboveHint = 3;

    readonly List<UIFriendRequestItem> requestList = [];
    readonly List<UIFriendSearchItem> recommendList = [];
    /// <summary>
    /// Taken from the REQUEST entries at each CreateRequestList, so it is as fresh as the last
    /// rebuild. The label and the limit check both read it.
    /// </summary>
    int currentBuddyRequestCount;
    /// <summary>
    /// The callbacks of an invitation get no argument, so the row they concern is kept here. Null
    /// means that no answer is awaited.
    /// </summary>
    UIFriendSearchItem? recommendBuddyRequestSlot;

    public override void Init()
    {
        playerSearchInputFiled.Value = "";
        playerSearchInputFiled.Submitted.Set(OnSubmitSearchUser);
        requestCountLabel.Text = "";
    }

    public override void MakeContent()
    {
        mainCtrl.SetSwapView(TOP_TOGGLE_TYPE.RequestBuddy);
        playerSearchInputFiled.Value = "";
        // This also brings the sent requests: they are built in ResponseRecommendListSuccess, not
        // here, so they appear once the answer has arrived.
        RequestRecommendList();
        scrollViewRequest.ResetPosition();
        scrollViewRecommend.ResetPosition();
    }

    public void OnBtnRecommendListRefresh() => RequestRecommendList();

    public void RequestRecommendList() => Server.Req_FriendSearchReq(ResponseRecommendListSuccess, null);

    public void ResponseRecommendListSuccess(object? response)
    {
        if (response is not FriendSearchRes answer)
            return;
        ShowPlayers([.. answer.RecommendUser.OrderByDescending(player => player.LoginDateTime)]);
        // Comes after ShowPlayers because it also calls ShowRequestButton on the players' rows,
        // which must be the new ones by then.
        CreateRequestList();
    }

    void ShowPlayers(List<_FRIEND_SEARCH_INFO> players)
    {
        Fill(recommendList, players, gridRecommend, preRecommendSlot, Bind);
        scrollViewRecommend.ResetPosition();

        void Bind(UIFriendSearchItem row, _FRIEND_SEARCH_INFO player)
        {
            row.SetFriendSearchItem(player);
            SetRemovingClick(row.friendReqeustButton, () => OnBtnBuddyRequest(row));
            row.friendVisitButton.Clicked.Set(() => OnBtnVisit(row));
        }
    }

    public void CreateRequestList()
    {
        var requests = Entries(eFriendState.REQUEST).OrderByDescending(request => request.friendLastLoginTime).ToList();
        Fill(requestList, requests, gridRequest, preRequestSlot, Bind);
        currentBuddyRequestCount = requests.Count;
        SetBuddyRequestCount();
        // Three requests still leave the hint visible; the fourth hides it.
        requestHint.SetActive(requests.Count <= MostRowsAboveHint);
        recommendList.ForEach(row => row.ShowRequestButton());

        void Bind(UIFriendRequestItem row, UFriendData request)
        {
            row.SetFriendRequestItem(request);
            SetRemovingClick(row.deleteButton, () => OnBtnRequestDelete(row));
        }
    }

    public override void ShowNews() => CreateRequestList();

    public void SetBuddyRequestCount() =>
        WriteCount(requestCountLabel, currentBuddyRequestCount, DEFINE_VALUE.FRIEND_INVITE_MAX_COUNT);

    public void OnBtnBuddyRequest(UIFriendSearchItem row)
    {
        // Checked before anything is sent. If the table allowed 20, a count of 19 would still let
        // the twentieth request out, and at 20 the message appears instead.
        if (currentBuddyRequestCount >= Tables.GetDefineTableValue(DEFINE_VALUE.FRIEND_INVITE_MAX_COUNT))
        {
            UISystemDialog.ShowSlideMessage(TextKey.Error_Over_Friend_Request_Count);
            return;
        }
        recommendBuddyRequestSlot = row;
        Server.Req_FriendInviteReq(ResponseBuddyRequestSuccess, ResponseBuddyRequestFail, row.friendUserNo, eFriend.INGAME);
    }

    public void ResponseBuddyRequestSuccess()
    {
        // OnDisabled clears the field, so an answer that comes after the tab was left ends here
        // and does not reach for a destroyed row.
        if (recommendBuddyRequestSlot is not { } row)
            return;
        recommendBuddyRequestSlot = null;
        KestrinLogAPI.FriendInvitation(Player.netPlayerData.userNo, row.friendUserNo);
        // The row leaves the list before its object is destroyed, because CreateRequestList below
        // calls a method on each row that is still listed.
        recommendList.Remove(row);
        DestroyRow(row);
        gridRecommend.Reposition();
        CreateRequestList();
        // Asking somebody who has asked already answers that request.
        mainCtrl.receiveListCtrl.SetReceiveMark();
    }

    public void ResponseBuddyRequestFail()
    {
        recommendBuddyRequestSlot = null;
        ReloadFriends();
    }

    public void OnBtnRequestDelete(UIFriendRequestItem row) =>
        Server.Req_FriendRemoveReq(ResponseRequestDeleteSuccess, ReloadFriends, row.friendUserNo);

    public void ResponseRequestDeleteSuccess() => CreateRequestList();

    public void OnSubmitSearchUser()
    {
        // An empty field and the player's own name are not sent.
        var name = playerSearchInputFiled.Value;
        // To the server, upper and lower case letters are the same in names.
        if (name != "" && !name.Equals(Player.netPlayerData.userNick, StringComparison.OrdinalIgnoreCase))
            Server.SearchUserRequest(ResponsePlayerSearchSuccess, null, name);
    }

    public void ResponsePlayerSearchSuccess(object? response)
    {
        // The one player found is shown through the same list as the recommendations, and the sent
        // requests stay untouched. An answer of another type changes nothing.
        if (response is UserSearchRes answer)
            ShowPlayers([answer.User]);
    }

    public override void OnDisabled()
    {
        recommendBuddyRequestSlot = null;
        currentBuddyRequestCount = 0;
        DestroyRows(requestList);
        DestroyRows(recommendList);
    }
}
