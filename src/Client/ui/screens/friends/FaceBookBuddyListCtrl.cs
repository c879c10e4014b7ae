/*
 * Joins two answers into one list: the channel names the player's friends, then the game server
 * names the players behind those profiles. The channel's answer creates hidden slots, and the
 * server's answer fills and shows the ones it matches by player id. Selecting the tab, linking the
 * channel and each successful invitation, cancellation or refusal lead to
 * CreateFacebookFriendList, which fetches both again instead of changing single slots. Answers may
 * arrive after the tab has gone, so MakeSlots checks for that and OnDisabled clears the rows and
 * the remembered slots.
 */
using Kestrin.Client.HalvornS;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Friends.MainCtrl;

namespace Kestrin.Client.Friends;

/// <summary>The player's friends on the social channel who play the game, or the way to link that channel.</summary>
public sealed class FaceBookBuddyListCtrl : FriendTab
{
    public SceneObject preFaceBookFriendSlot,
        noMessageObj,
        faceBookObj,
        faceBookFrinedCountObj;
    public Label noMessageLabel,
        faceBookLabel,
        faceBookFrinedCountLabel;
    public ScrollView scrollView;
    public Grid grid;

    /// <summary>The slots whose request is under way, for the game event.</summary>
    FaceBookFriendSlot? logInviteSlotBase,
        logInviteCancelSlotBase;

    /// <summary>
    /// One slot for each profile of the last channel answer, including the hidden ones without a
    /// matching player.
    /// </summary>
    public List<FaceBookFriendSlot> FriendSlotList { get; } = [];

    public override void Init()
    {
        foreach (var label in (Label[])[faceBookFrinedCountLabel, noMessageLabel, faceBookLabel])
            label.Text = "";
        ShowNotice(false);
        faceBookFrinedCountObj.SetActive(false);
    }

    public override void MakeContent()
    {
        // The swap comes before the request because it activates this tab's root, and MakeSlots
        // drops an answer that finds the tab inactive.
        mainCtrl.SetSwapView(TOP_TOGGLE_TYPE.FaceBookBuddyList);
        CreateFacebookFriendList();
        // Selecting the tab scrolls back to the start; the rebuilds after a button press skip this
        // step.
        scrollView.ResetPosition();
    }

    public void CreateFacebookFriendList()
    {
        SetLabel();
        MakeSlot();
    }

    public void SetLabel()
    {
        // Chosen before the friends are known: for a linked channel this is the empty-list text,
        // which stays hidden unless the server's answer has no friends.
        noMessageLabel.Text = Tables.GetGameStringTableText(
            !CanLinkChannel ? TextKey.FriendsElsewhereNotAvailable
            : IsChannelLinked ? TextKey.FaceBook_Friend_Is_Empty
            : TextKey.FaceBook_Login_Not
        );
        faceBookLabel.Text = Tables.GetGameStringTableText(IsChannelLinked ? TextKey.FaceBook_Invite : TextKey.FaceBook_Login);
    }

    void ShowNotice(bool isShown)
    {
        noMessageObj.SetActive(isShown);
        faceBookObj.SetActive(isShown && CanLinkChannel);
    }

    public void MakeSlot()
    {
        ShowNotice(!IsChannelLinked);
        if (!IsChannelLinked)
            return;
        UISystemDialog.ShowDelayUI(true);
        // A missing list counts as an empty one, so it ends in the empty-list notice and a count
        // of 0.
        Facebook.RequestFriends((_, profiles) => MakeSlots(profiles ?? []));
    }

    /// <summary>The slots stay hidden until the server has named the players behind them.</summary>
    void MakeSlots(List<FacebookProfile> profiles)
    {
        // Lifted before the check below, so that the mask also goes when the player has left the
        // tab meanwhile.
        UISystemDialog.ShowDelayUI(false);
        if (!this.Lives() || !Object.ActiveInHierarchy)
            return;
        // The old rows stay until the new profiles are here, and clearing them now keeps a
        // repeated answer from doubling the list.
        DestroyRows(FriendSlotList);
        foreach (var profile in profiles)
        {
            var slot = UGameStatices.AddWidgetChild<FaceBookFriendSlot>(grid.Object, preFaceBookFriendSlot)!;
            slot.Object.SetActive(false);
            slot.MakeSlot(profile);
            // The slot is declared inside the loop, so each handler keeps its own row.
            slot.friendRequestBtn.Clicked.Set(() => OnBtnFriendInvite(slot));
            slot.friendRequestCancelBtn.Clicked.Set(() => OnBtnFriendInviteCancel(slot));
            slot.friendRecevieCancelBtn.Clicked.Set(() => OnBtnFriendReceiveCancel(slot));
            FriendSlotList.Add(slot);
        }
        // With no profiles there is nobody to ask about, so an empty answer takes the same path to
        // the notice and the count.
        if (profiles.Count == 0)
            OnResponseFaceBookFriendGameInfoSuccess(new FriendOutGameUserInfoRes());
        else
            Server.RequestFaceBookFriendGameInfo(
                OnResponseFaceBookFriendGameInfoSuccess,
                null,
                profiles.ConvertAll(profile => profile.PlayerID)
            );
    }

    public void OnResponseFaceBookFriendGameInfoSuccess(object response)
    {
        if (response is not FriendOutGameUserInfoRes answer)
            return;
        foreach (var slot in FriendSlotList)
        {
            // Five profiles with three players among them give three visible rows; the other two
            // slots stay hidden.
            if (answer.Friends.Find(slot.IsEqualPlayerID) is not { } player)
                continue;
            slot.Object.SetActive(true);
            slot.AddMakeSlotData(player);
        }
        // Runs after the rows are shown, so that the grid lays out the visible ones.
        grid.Reposition();
        ShowNotice(answer.Friends.Count == 0);
        faceBookFrinedCountObj.SetActive(true);
        SetFaceBookFriendCount(answer.Friends.Count);
    }

    public void SetFaceBookFriendCount(int count) => faceBookFrinedCountLabel.Text = $"{count}";

    public void OnBtnFaceBooK()
    {
        if (!IsChannelLinked)
            HVSDKController.Instance.TryConnectChannel(HalvornChannelType.Facebook, OnFaceBookChannelConnectSuccess);
    }

    public void OnFaceBookChannelConnectSuccess(bool isSuccess)
    {
        if (isSuccess)
            CreateFacebookFriendList();
    }

    public void OnBtnFriendInvite(FaceBookFriendSlot slot)
    {
        // ServerData is null until the server's answer is matched; the pattern refuses that as
        // well as any state but NONE.
        if (slot.ServerData is not { StateType: eFriendState.NONE } player)
            return;
        // The success callback has no parameter, so the slot is kept here for the event.
        logInviteSlotBase = slot;
        Server.Req_FriendInviteReq(OnResponseFriendInviteSuccess, null, player.UserNo, eFriend.FACEBOOK);
    }

    public void OnResponseFriendInviteSuccess()
    {
        // Logged before the rebuild replaces the slots. If the tab was disabled meanwhile, the
        // field is null and no event is written.
        if (logInviteSlotBase?.ServerData is { } player)
            KestrinLogAPI.FacebookInvitation(Player.netPlayerData.userNo, player.UserNo);
        logInviteSlotBase = null;
        CreateFacebookFriendList();
    }

    public void OnBtnFriendInviteCancel(FaceBookFriendSlot slot)
    {
        if (slot.ServerData is not { StateType: eFriendState.REQUEST } player)
            return;
        logInviteCancelSlotBase = slot;
        Server.Req_FriendRemoveReq(OnResponseFriendRequestCancelSuccess, null, player.UserNo);
    }

    public void OnResponseFriendRequestCancelSuccess()
    {
        if (logInviteCancelSlotBase?.ServerData is { } player)
            KestrinLogAPI.FacebookDelete(Player.netPlayerData.userNo, player.UserNo);
        logInviteCancelSlotBase = null;
        CreateFacebookFriendList();
    }

    public void OnBtnFriendReceiveCancel(FaceBookFriendSlot slot)
    {
        // Refusing sends the same removal request as cancelling; the state check tells the two
        // apart. No event follows, so no slot is remembered.
        if (slot.ServerData is { StateType: eFriendState.WAIT_ACCEPT } player)
            Server.Req_FriendRemoveReq(OnResponseFriendReceiveCancelSuccess, null, player.UserNo);
    }

    public void OnResponseFriendReceiveCancelSuccess()
    {
        mainCtrl.receiveListCtrl.SetReceiveMark();
        CreateFacebookFriendList();
    }

    /// <summary>The result of an invitation through the channel. The invited ids are personal, so they stay out of the log.</summary>
    public void FaceBookInviteBuddy(Result result, List<string> inviteeFacebookIDList)
    {
        Engine.Log.Info(result.IsSuccess ? "InviteFriends Success." : "InviteFriends Failed.");
        mainCtrl.faceBookInviteCtrl.FaceBookInviteBuddy(result, inviteeFacebookIDList);
    }

    public override void OnDisabled()
    {
        DestroyRows(FriendSlotList);
        logInviteSlotBase = null;
        logInviteCancelSlotBase = null;
    }
}
