/*
 * Shows one other player at a time, and userNo says which. SetUserPreviewWindow fills the popup
 * and asks the server for the friend list; the two button methods send an invitation or start a
 * visit. Answers come later, when the popup may show somebody else, so each callback compares
 * userNo with the number that it was sent for.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Preview;

/// <summary>The popup for another player, with buttons for a friend request and a visit.</summary>
public sealed class UIChattingPreview_User : UIBaseCtrl
{
    /// <summary>
    /// The key of the limit in the define table, not the limit itself.
    /// </summary>
    const int MostOpenInvitations = 46,
        TooManyInvitations = TextKey.Error_Over_Friend_Request_Count;

    public Label userNickNameLabel;
    public Button inviteBtn,
        visitBtn;
    public SceneObject inviteDisableMark;

    long userNo;

    /// <summary>Its chat is open, too, and a visit would end the battle.</summary>
    static bool IsInBattle => UGameStatices.IsInGameScene(Player.loadingToNextSceneMode);

    bool IsMyself => userNo == NetGlobalData.Suid;

    public void SetUserPreviewWindow(string inName, long inUserNo)
    {
        userNo = inUserNo;
        Write(userNickNameLabel, inName);
        // The button starts out usable, and the answer below locks it if an invitation is already
        // open.
        SetInvited(false);
        visitBtn.IsEnabled = !IsInBattle;
        UGameProtocol.instance.Req_FriendListReq(
            () =>
            {
                if (userNo == inUserNo && Player.friendDataManage.IsInvited(inUserNo))
                    SetInvited(true);
            },
            null
        );
    }

    void SetInvited(bool done)
    {
        inviteDisableMark.SetActive(done);
        inviteBtn.IsEnabled = !done;
    }

    public void OnBtnBuddyInvite()
    {
        if (IsMyself)
            return;
        // Counts the requests still open. With a limit of 20, the twentieth goes out and the next
        // one only brings the message.
        if (
            Player.friendDataManage.GetFriendListByType(eFriendState.REQUEST).Count
            >= Tables.GetDefineTableValue(MostOpenInvitations)
        )
        {
            UISystemDialog.ShowSlideMessage(TooManyInvitations);
            return;
        }
        // Kept for the callback, which marks the popup only if it still shows this player but logs
        // the invitation in either case.
        var invited = userNo;
        UGameProtocol.instance.Req_FriendInviteReq(
            () =>
            {
                if (userNo == invited)
                    SetInvited(true);
                KestrinLogAPI.FriendInvitation(NetGlobalData.Suid, invited);
            },
            null,
            invited,
            eFriend.INGAME
        );
    }

    public void OnBtnBuddyVisit()
    {
        if (!IsMyself && !IsInBattle)
            VisitLobby(userNo, isAllStackRemove: true);
    }
}
